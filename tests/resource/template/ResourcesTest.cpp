/*
 * Checks how textures, materials, windows and templates get from stored bytes to instances, and
 * who owns what they hand out. The ResourcesTest cases push single resources through their load
 * steps by hand, from a bundle or a plain stream. The Loads cases instead register kinds, put file
 * bytes into s_files under each resource's URL, ask for an id and run frames until the load
 * settles. On the WebGL platform, textures are read from plain streams and windows come out of one
 * shared data file.
 */
#include "core/language/LanguageManager.h"
#include "engine/bundle/AssetBundle.h"
#include "engine/bundle/BundleWriter.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Primitives.h"
#include "engine/objects/Kinds.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Time.h"
#include "resource/kinds/AssetKinds.h"
#include "resource/kinds/MaterialLoader.h"
#include "resource/kinds/MaterialResources.h"
#include "resource/kinds/StoredTree.h"
#include "resource/kinds/TextureLoader.h"
#include "resource/registry/Loads.h"
#include "resource/template/LanguageMarks.h"
#include "resource/template/Templates.h"
#include "resource/template/TextureResource.h"
#include "resource/template/Types.h"
#include "resource/template/UIDataResource.h"
#include "resource/template/UIWidgetResource.h"

namespace resource {
namespace {

using core::CameraLayer;
using core::PlatformHolder;
using core::PlatformType;
using engine::Node;
using testing::Contains;
using testing::HasSubstr;

// The kind is the one thing that differs between these infos; each resource in the hand-driven
// tests has the name "thing".
ResInfoPtr Info(ResType kind) {
    return std::make_shared<ResInfo>("thing", "", 0, kind, 0, 9);
}

class Poster : public engine::Component {
    ENGINE_TYPE(Poster);

public:
    engine::Handle<engine::Texture> picture, frame;
    std::vector<engine::Handle<engine::Material>> paints;
};
ENGINE_DEFINE(Poster, engine::Component, "Test.Poster") {
    // The names given here are how the stored tree refers to the fields, so the references in
    // picture, frame and paints can be restored on a loaded copy.
    type.Stored("picture", &Poster::picture).Stored("frame", &Poster::frame).Stored("paints", &Poster::paints);
}

class ResourcesTest : public TemplateFixture {
protected:
    ResourcesTest() { RegisterAssetKinds(); }

    // Takes a bundle through a whole load without a loader or frames. The order matters: the
    // bundle must be set before it is processed, and OnLoadFinished comes last, after which the
    // tests look at the load state.
    static void Load(ResourceItem& resource, const engine::BundleWriter& bundle) {
        resource.SetAssetBundle(engine::AssetBundle::LoadFromMemory(bundle.Bytes()));
        resource.ProcessAssetBundle();
        resource.Parse();
        resource.OnLoadFinished();
    }
    // One white pixel: 1 × 1 at four bytes each in Rgba32 needs exactly the 4 bytes of 255.
    const core::Bytes texture_ = Written([](auto& stream) {
        TextureLoader::Write(stream, {.name = "dot",
                                      .width = 1,
                                      .height = 1,
                                      .format = engine::TextureFormat::Rgba32,
                                      .pixels = core::Bytes(4, 255)});
    });
};

TEST_F(ResourcesTest, TexturesComeInBundlesOrAsTheyAre) {
    engine::BundleWriter bundle;
    bundle.Add("dot", "texture", texture_);
    auto shared = std::make_shared<TextureResource>(Info(ResType::eTex));
    Load(*shared, bundle);
    engine::Handle<engine::Texture2D> texture =
        engine::Handle<engine::Texture2D>::Cast(shared->CreateInstance().AsObject());
    ASSERT_TRUE(texture);
    // A second call gives the same texture, so it is shared and not copied for each caller. That
    // is why Destroy below ends it for everybody who holds a handle.
    EXPECT_EQ(shared->CreateInstance(), engine::Value(texture));
    shared->Destroy();
    EXPECT_FALSE(texture);

    // Without a file there is another picture, which outlives the resource.
    auto missing = std::make_shared<TextureResource>(Info(ResType::eTex));
    missing->OnAssetBundleFailed();
    missing->OnLoadFinished();
    EXPECT_EQ(missing->LoadState(), ResLoadState::eLoaded);
    EXPECT_EQ(missing->CreateInstance(), engine::Value(registries_.pink));
    missing->Destroy();
    EXPECT_TRUE(registries_.pink);

    PlatformHolder::SetEngineRuntimePlatform(PlatformType::eWebGLWindows);
    // The second input is 20 bytes of 1, which is no texture. Whether or not parsing throws,
    // OnLoadFinished still runs, and only the real texture may count as loaded.
    for (const core::Bytes& bytes : {texture_, core::Bytes(20, 1)}) {
        auto web = std::make_shared<TextureResource>(Info(ResType::eTex));
        web->SetStream(StreamOf(bytes));
        try {
            web->ParseInWorker();
        } catch (const std::exception&) {
        }
        web->OnLoadFinished();
        EXPECT_EQ(web->IsLoaded(), bytes == texture_);
    }
}

TEST_F(ResourcesTest, WindowsAreParkedBelowTheFirstOne) {
    Node* tree = engine::Create<Node>("window");
    engine::Create<Node>("title")->GetTransform().SetParent(&tree->GetTransform());
    tree->layer = 5;
    // Both bundles hold the same two assets and differ only in order. The one with the tree last
    // gives a window; the one with the texture last ends as eNoFile.
    engine::BundleWriter bundle, wrong;
    bundle.Add("picture", "texture", texture_);
    bundle.Add("window", "tree", StoredTree::Write(*tree));
    wrong.Add("window", "tree", StoredTree::Write(*tree));
    wrong.Add("picture", "texture", texture_);

    core::LanguageManager::s_bLabelLanguage = core::LanguageManager::s_bImageLanguage = true;
    struct Marks : LanguageMarks {
        void MarkLabels(Node& node) override { marked.push_back(&node); }
        void MarkImages(Node& node) override { marked.push_back(&node); }
        std::vector<Node*> marked;
        // Offers this object as the LanguageMarks, since the window is never handed it directly.
        // Being declared after the list, it is destroyed before it.
        core::Provided<LanguageMarks> provided{*this};
    } marks;
    auto window = std::make_shared<UIWidgetResource>(Info(ResType::eUIPanelResource));
    Load(*window, bundle);
    ASSERT_TRUE(window->IsLoaded());
    Node* first = ToNode(window->CreateInstance(CameraLayer::eCL_UI));
    EXPECT_TRUE(first->ActiveInHierarchy());
    EXPECT_TRUE(marks.marked.empty());
    // The first instance is active and unmarked. The next one becomes its child, is switched off,
    // and is passed once to MarkLabels and once to MarkImages, which is why the list below holds
    // it twice.
    Node* second = ToNode(window->CreateInstance(CameraLayer::eCL_Water));
    EXPECT_EQ(second->GetTransform().Parent(), &first->GetTransform());
    EXPECT_FALSE(second->ActiveSelf());
    EXPECT_EQ(second->name, "window");
    // The layer reaches the children too: the title is expected on 4 after a request for
    // eCL_Water, although the root was stored on 5.
    EXPECT_EQ(second->GetTransform().Find("title")->GetNode().layer, 4);
    EXPECT_EQ(marks.marked, (std::vector{second, second}));
    // Neither window is counted as an instance, though two were handed out.
    EXPECT_EQ(window->InstanceCount(), 0);
    // These switches are static and would otherwise stay on for the tests that run later.
    core::LanguageManager::s_bLabelLanguage = core::LanguageManager::s_bImageLanguage = false;

    auto broken = std::make_shared<UIWidgetResource>(Info(ResType::eUIPanelResource));
    Load(*broken, wrong);
    EXPECT_EQ(broken->LoadState(), ResLoadState::eNoFile);
}

TEST_F(ResourcesTest, WindowsFindWhatTheyNeedAndEndTheirOwn) {
    auto* tree = engine::Create<Node>("window");
    auto* poster = tree->AddComponent<Poster>();
    poster->picture = engine::Create<engine::Texture2D>();
    poster->frame = engine::Create<engine::Texture2D>();
    poster->paints = {engine::Create<engine::Material>()};
    // The texture and the material share a name on purpose: a lookup by name alone could put the
    // wrong kind of object into a field. The frame has its own name and lies in the window's own
    // bundle.
    poster->picture->name = poster->paints[0]->name = "dot";
    poster->frame->name = "frame";
    engine::BundleWriter bundle, dot;
    bundle.Add("frame", "texture", texture_);
    bundle.Add("window", "tree", StoredTree::Write(*tree));
    dot.Add("dot", "texture", texture_);

    // Both have the same name, and there is no open bundle with them.
    auto picture = std::make_shared<TextureResource>(Info(ResType::eTex));
    Load(*picture, dot);
    picture->UnloadBundleFile();
    auto paint = std::make_shared<MaterialResource>(Info(ResType::eMaterial));
    paint->SetStream(StreamOf(Written(
        [](auto& stream) { MaterialLoader::Write(stream, {.name = "dot", .shaderId = FakeRegistries::kShader}); })));
    paint->Parse();
    auto window = std::make_shared<UIWidgetResource>(Info(ResType::eUIPanelResource));
    // The material is added before the texture, so the first dependency called "dot" is the wrong
    // one for the picture field.
    window->Dependencies().AddDependency(paint);
    window->Dependencies().AddDependency(picture);
    Load(*window, bundle);
    poster = ToNode(window->CreateInstance(CameraLayer::eCL_UI))->GetComponent<Poster>();
    EXPECT_EQ(engine::Value(poster->picture), picture->CreateInstance());
    EXPECT_EQ(engine::Value(poster->paints.at(0)), paint->CreateInstance());

    EXPECT_TRUE(poster->frame);
    window->UnloadBundleFile();
    // Destroying the window ends what came from its own bundle, the frame. The picture belongs to
    // another resource and must live on.
    window->Destroy();
    EXPECT_FALSE(poster->frame);
    EXPECT_TRUE(poster->picture);
}

TEST_F(ResourcesTest, InterfaceTemplatesAreBuiltWhenSomebodyAsks) {
    PlatformHolder::SetEngineRuntimePlatform(PlatformType::eWebGLWindows);
    // The file is a count followed by an id, a size and that many bytes for each entry. The size
    // lets a reader step over entry 3, whose four bytes of 9 are no template, and still find entry
    // 4.
    core::Bytes file = Int(8);
    for (std::uint32_t id = 1; id <= 8; ++id) {
        TemplateWriter writer;
        writer.AddRenderer(writer.AddNode({.name = "window" + std::to_string(id)}), {.material = 44});
        const core::Bytes bytes = id == 3 ? core::Bytes(4, 9) : writer.Write();
        file = file + Int(id) + Int(static_cast<std::uint32_t>(bytes.size())) + bytes;
    }
    auto data = std::make_shared<UIDataResource>(Info(ResType::eUIData));
    UIDataEntry entry;
    EXPECT_FALSE(data->TryGetUIData(1, entry));
    data->SetStream(StreamOf(file));
    EXPECT_FALSE(data->TryGetUIData(70, entry));
    EXPECT_THAT(log_.Take(), Contains(HasSubstr("不存在的Id 70")));

    // Asking only puts the id in line, so each first answer is false. The single ParseStep below
    // builds what was asked for, and ids 7 and 8 are not requested.
    for (int id = 1; id <= 6; ++id) EXPECT_FALSE(data->TryGetUIData(id, entry));
    EXPECT_FALSE(data->ParseStep(engine::Time::RealSeconds(), 0));
    for (int id = 1; id <= 6; ++id) {
        // Of the six ids, 1, 2, 4 and 5 are ready after one step. Broken 3 is also dealt with,
        // which makes five, and 6 has to wait.
        EXPECT_EQ(data->TryGetUIData(id, entry), id != 3 && id != 6) << id << " is broken, or one too many";
        if (id == 6) continue;
        const auto& names = entry.context->root->name;
        // A failed call leaves entry as it was, so after asking for 3 it still holds the context
        // of window 2.
        EXPECT_EQ(names, "window" + std::to_string(id == 3 ? 2 : id));
    }
    // The map leads from the instance id of a built object to its number in the file; the root is
    // the first node.
    EXPECT_EQ(entry.instanceIdMap->at(entry.context->root->GetInstanceID()), TemplateWriter::NodeObject(0));
    EXPECT_EQ(data->UIDataLoadProgress(), 0);
}

// A material without a file: it is loaded from the start and hands out the one material it owns.
class Paint : public ResourceItem {
public:
    using ResourceItem::ResourceItem;
    bool HasFile() const override { return false; }
    bool ParseStep(double, float) override { return true; }
    bool IsLoaded() const override { return true; }
    engine::Value Instantiate(CameraLayer) override { return paint; }
    engine::Handle<engine::Material> paint = engine::Create<engine::Material>();
};
class WebWindow : public UIDataWidgetResource {
public:
    using UIDataWidgetResource::UIDataWidgetResource;
    // Each window needs material 503, so a dependency has to be loaded from within a window that
    // comes out of the shared file.
    std::vector<int> GetDependencyIds() override { return {503}; }
};

TEST_F(Loads, OnWebPlatformsWindowsComeOutOfOneFile) {
    PlatformHolder::SetEngineRuntimePlatform(PlatformType::eWebGLWindows);
    RegisterTemplateTypes();
    RegisterKind<WebWindow>({.kind = ResType::eUIPanelResource, .unloadDelay = 0});
    RegisterKind<Paint>({.kind = ResType::eMaterial, .unloadDelay = 0});
    Add(503, nullptr, "", ResType::eMaterial);
    TemplateWriter writer;
    writer.AddRenderer(writer.AddNode({.name = "window"}), {.primitive = engine::Primitive::Quad, .material = 503});
    const core::Bytes bytes = writer.Write();
    s_files[Add(18, nullptr, "", ResType::eUIData)->GetFullUrl()] =
        Int(1) + Int(501) + Int(static_cast<std::uint32_t>(bytes.size())) + bytes;
    // Neither window gets bytes in s_files. 501 is found inside the data file of 18; 502 is not in
    // it and must end as eNoFile instead of waiting without end.
    for (int id : {501, 502}) Add(id, nullptr, "", ResType::eUIPanelResource);
    resources->OnEngineInitedAndProLoadResLoaded();
    ResourcePtr window = resources->LoadResourceById(501), unknown = resources->LoadResourceById(502);
    ASSERT_TRUE(FramesUntil([&] { return window->IsLoaded() && unknown->LoadState() == ResLoadState::eNoFile; }));
    Node* instance = ToNode(window->CreateInstance());
    ASSERT_TRUE(instance);
    EXPECT_EQ(instance->name, "window");
    EXPECT_TRUE(instance->GetComponent<engine::MeshRenderer>()->SharedMaterial()) << "with what it needs itself";
    window->ReleaseInstance(instance);
    engine::Frame::Clear();
}

/// The whole road, from an id to a tree that has another one in its hand.
TEST_F(Loads, TemplatesComeWithWhatTheyNeed) {
    // Makes 501 depend on 502 and leaves 502 without dependencies. Only 501 is asked for below, so
    // the sword can only arrive through this list.
    class Model : public TemplateResource {
    public:
        using TemplateResource::TemplateResource;
        std::vector<int> GetDependencyIds() override { return ResID() == 501 ? std::vector{502} : std::vector<int>(); }
    };
    RegisterKind<Model>({.kind = ResType::eModel, .unloadDelay = 0});
    TemplateWriter man, sword;
    // Hangs template 502 below the man's node, so the sword's root turns up as a direct child of
    // the copy.
    man.AddTemplate(man.AddNode({.name = "man"}), 502);
    sword.AddNode({.name = "sword"});
    s_files[Add(501, nullptr, "", ResType::eModel)->GetFullUrl()] = man.Write();
    s_files[Add(502, nullptr, "", ResType::eModel)->GetFullUrl()] = sword.Write();

    ResourcePtr resource = resources->LoadResourceById(501);
    ASSERT_TRUE(FramesUntil([&] { return resource->IsLoaded(); }));
    Node* instance = ToNode(resource->CreateInstance());
    ASSERT_TRUE(instance);
    EXPECT_TRUE(instance->GetTransform().Find("sword"));
    resource->ReleaseInstance(instance);
    // The instance is released first, then the resource. With an unload delay of 0, running frames
    // is enough to destroy it.
    resources->UnloadResource(resource);
    Frames();
    EXPECT_TRUE(resource->IsDestroyed());
    engine::Frame::Clear();
}

}  // namespace
}  // namespace resource
