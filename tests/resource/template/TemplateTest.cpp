/*
 * Builds template files, with TemplateWriter or number by number, loads them and compares the
 * copies with what was stored. LoadTemplate takes the bytes, the resources they may refer to, and
 * a flag for the kind of template that finds textures, materials and clips in its own lists and
 * not by id. The first tests follow sound files through load, copy, release and destroy. The
 * others give wrong, impossible or damaged files and check that a load either fails with a message
 * or throws, and that later loads still work.
 */
#include "core/animation/AnimRecords.h"
#include "core/objects/QelmarBehaviour.h"
#include "engine/graphics/Primitives.h"
#include "engine/motion/Animation.h"
#include "engine/objects/Kinds.h"
#include "engine/render/MeshRenderer.h"
#include "resource/kinds/MaterialLoader.h"
#include "resource/kinds/TextureLoader.h"
#include "resource/template/StandardTemplateLoader.h"
#include "resource/template/TemplateInstance.h"
#include "resource/template/Templates.h"

namespace resource {
namespace {

using core::CameraLayer;
using engine::Node;
using engine::Transform;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class Spinner : public core::QelmarBehaviour {
    ENGINE_TYPE(Spinner);

public:
    void Awake() override { ++woken; }
    // Counts over all Spinners, so a test must reset it before the stretch it wants to measure.
    static inline int woken = 0;
    float speed = 0;
    std::string title;
    std::vector<int> turns;
    engine::Vector2 axis;
};
ENGINE_DEFINE(Spinner, core::QelmarBehaviour, "Test.Spinner") {
    type.Stored("speed", &Spinner::speed)
        .Stored("title", &Spinner::title)
        .Stored("turns", &Spinner::turns)
        .Stored("axis", &Spinner::axis);
}

core::Bytes Box() {
    TemplateWriter writer;
    writer.AddRenderer(writer.AddNode({.name = "box"}), {.primitive = engine::Primitive::Cube, .material = 12});
    return writer.Write();
}

class TemplateTest : public TemplateFixture {
protected:
    // Touches the type before a file is read, because the files know it only by the text
    // "Test.Spinner".
    TemplateTest() { engine::TypeOf<Spinner>(); }
    // Resource 12 is the material that Box and other renderers in these tests name by id.
    ResourcePtr bark_ = Given(12, ResType::eMaterial, engine::Create<engine::Material>());
};

TEST_F(TemplateTest, CopiesHaveAllThatWasStored) {
    std::shared_ptr<TemplateResource> box = LoadTemplate(Box(), {bark_});
    ASSERT_TRUE(box->IsLoaded());

    TemplateWriter writer;
    const int root = writer.AddNode({.name = "man", .position = {1, 2, 3}, .eulerAngles = {0, 90, 0}});
    const int body = writer.AddNode({.name = "body", .parent = root, .scale = {2, 2, 2}, .active = false});
    // Numbers go up by two for each node: root is 0, body 2 and this one 4, as checked at the end
    // of the test. The parent of a later node must be given as such a number, not as a count of
    // nodes.
    const int pelvis = writer.AddNode({.name = "bip001", .parent = root});
    for (int i = 0; i < 20; ++i) writer.AddNode({.name = "leaf", .parent = body});
    std::vector<BoneData> bones(3);
    bones[0].name = "bip001";
    bones[0].position = {0, 1, 0};
    // A bone's parent is its place in this list, so arm hangs below bip001 and hand below arm. The
    // first bone shares its name with the node pelvis, which takes over its position, while arm
    // and hand appear as new nodes below it.
    bones[1].name = "arm";
    bones[1].parent = 0;
    bones[2].name = "hand";
    bones[2].parent = 1;
    writer.SetBones(bones);
    auto* skin = engine::Create<engine::Mesh>();
    skin->name = "skin";
    skin->SetVertices(std::vector<engine::Vector3>(3));
    skin->SetTriangles(std::vector<int>{0, 1, 2});
    // The bones are places in the list above: 2 is hand, 0 is bip001, and 9 lies outside the
    // three. That last one must become null and keep its slot, so the order still fits the mesh.
    // rootBone is not counted the same way, as 1 is expected to give bip001.
    writer.AddRenderer(body, {.kind = TemplateWriter::Renderer::eSkinnedMesh,
                              .mesh = writer.AddMesh(*skin),
                              .material = 12,
                              .bones = {2, 0, 9},
                              .rootBone = 1,
                              .localBounds = {{0, 1, 0}, {1, 1, 1}}});
    const std::vector<int> clips{13};
    writer.AddAnimation(root, true, clips);
    // The three ways to hang template 7: along a path of bones below bip001, at a node by its
    // number, and with an empty path, which means bip001 itself.
    writer.AddTemplate({"arm", "hand"}, 7);
    writer.AddTemplate(body, 7);
    writer.AddTemplate(std::vector<std::string>(), 7);
    auto* wave = engine::Create<engine::AnimationClip>();
    wave->name = "wave";

    int steps = 0;
    std::shared_ptr<TemplateResource> man =
        LoadTemplate(writer.Write(), {bark_, box, Given(13, ResType::eAnim, wave)}, false, &steps);
    ASSERT_TRUE(man->IsLoaded());
    // There are 3 + 20 = 23 nodes, so more than 46 steps are needed if a node and its components
    // each take one of their own.
    EXPECT_GT(steps, 2 * 23) << "nodes and their components, one by one";
    EXPECT_THAT(log_.Take(), ElementsAre("Fail in bone searching ->(body)"));

    TemplateInstance made;
    // The hook is static and the lambda writes to a local, so it is set for one CreateInstance
    // only and cleared before made goes out of scope.
    TemplateInstance::OnMade = [&](const TemplateInstance& instance) { made = instance; };
    Node* copy = ToNode(man->CreateInstance(CameraLayer::eCL_SceneModel));
    TemplateInstance::OnMade = nullptr;
    ASSERT_TRUE(copy);
    EXPECT_TRUE(copy->ActiveInHierarchy());
    EXPECT_EQ(copy->name, "man");
    EXPECT_EQ(copy->layer, static_cast<int>(CameraLayer::eCL_SceneModel));
    EXPECT_EQ(copy->GetTransform().LocalPosition(), (engine::Vector3{1, 2, 3}));
    EXPECT_NEAR(copy->GetTransform().LocalEulerAngles().y, 90, 0.01);
    Transform* copiedBody = copy->GetTransform().Find("body");
    ASSERT_TRUE(copiedBody);
    EXPECT_FALSE(copiedBody->GetNode().ActiveSelf());
    EXPECT_EQ(copiedBody->LocalScale(), (engine::Vector3{2, 2, 2}));
    // Twenty leaves and the box that was hung here by node number.
    EXPECT_EQ(copiedBody->ChildCount(), 21) << "the leaves and a box";

    auto* renderer = copiedBody->GetNode().GetComponent<engine::SkinnedMeshRenderer>();
    ASSERT_TRUE(renderer);
    Transform* hand = copy->GetTransform().Find("bip001/arm/hand");
    Transform* hip = copy->GetTransform().Find("bip001");
    ASSERT_TRUE(hand && hip);
    // The copy must point into its own tree. Pointers left on the stored original would make each
    // copy's skin follow the same bones.
    EXPECT_THAT(renderer->Bones(), ElementsAre(hand, hip, nullptr)) << "the copy's own bones";
    EXPECT_EQ(renderer->rootBone, hip);
    EXPECT_EQ(renderer->SharedMesh()->name, "skin");
    EXPECT_EQ(renderer->SharedMaterial(), bark_->CreateInstance().AsObject().Peek());
    EXPECT_EQ(hip->LocalPosition(), (engine::Vector3{0, 1, 0}));
    EXPECT_TRUE(hand->Find("box")) << "hangs below the bone";
    EXPECT_TRUE(hip->Find("box")) << "without a path";
    EXPECT_TRUE(copy->GetComponent<engine::Animation>()->GetState("wave"));

    EXPECT_EQ(made.root, copy);
    EXPECT_TRUE(made.hasAnimation);
    EXPECT_EQ(made.attached.size(), 3u);
    EXPECT_EQ(made.bones.size(), 3u);
    ASSERT_EQ(made.parts.size(), 2u);
    EXPECT_EQ(made.parts[1].component, renderer);
    EXPECT_EQ(pelvis, 4);

    engine::Value second = man->CreateInstance();
    // The second copy is destroyed before it is released, so ReleaseInstance has to count down
    // even for an object that is already gone.
    engine::DestroyImmediate(ToNode(second));
    man->ReleaseInstance(second);
    man->ReleaseInstance(copy);
    EXPECT_EQ(man->InstanceCount(), 0);
    man->Destroy();
    // After Destroy there is nothing left to copy, and the result is null.
    EXPECT_FALSE(ToNode(man->CreateInstance()));
    box->Destroy();
}

TEST_F(TemplateTest, HoldsItsOwnTexturesMaterialsAndAnimations) {
    TemplateWriter writer;
    const int root = writer.AddNode({.name = "tree"});
    writer.AddTexture({.name = "bark",
                       .width = 1,
                       .height = 1,
                       .format = engine::TextureFormat::Rgba32,
                       .pixels = core::Bytes(4, 255)});
    StoredMaterial material{.name = "wood", .shaderId = FakeRegistries::kShader};
    material.properties.push_back({FakeRegistries::kTextureKey, StoredMaterial::Property::eTexture, {1, 1, 0, 0}, 0});
    // The material is the place that AddMaterial returned in the file's own list, not a resource
    // id.
    writer.AddRenderer(root, {.primitive = engine::Primitive::Quad, .material = writer.AddMaterial(material)});
    std::vector<core::AnimClipData> clips(7);
    for (std::size_t i = 0; i < clips.size(); ++i) clips[i].name = "clip" + std::to_string(i);
    writer.AddAnimation(root, false, clips);
    const core::Bytes bytes = writer.Write();

    std::shared_ptr<TemplateResource> tree = LoadTemplate(bytes, {}, true);
    ASSERT_TRUE(tree->IsLoaded()) << testing::PrintToString(log_.Take());
    // Held by a handle and not a plain pointer, so that the check after Destroy can tell whether
    // the copy still lives. The same goes for the texture below.
    engine::Handle<Node> copy = ToNode(tree->CreateInstance());
    const engine::Material* wood = copy->GetComponent<engine::MeshRenderer>()->SharedMaterial();
    EXPECT_EQ(wood->name, "wood");
    EXPECT_EQ(wood->MainTexture()->name, "bark");
    engine::Handle<engine::Texture> texture = wood->MainTexture();
    EXPECT_EQ(copy->GetComponent<engine::Animation>()->States().size(), 7u);
    EXPECT_THAT(log_.Take(), IsEmpty());

    tree->Destroy();
    EXPECT_FALSE(texture);
    EXPECT_TRUE(copy) << "instances are their owners'";

    // The other kind of template goes by ids.
    EXPECT_FALSE(LoadTemplate(bytes)->IsLoaded());
    EXPECT_FALSE(LoadTemplate(Box(), {}, true)->IsLoaded()) << "12 is no place in its list";
}

/// The records of a single node, between its number and the end of its list.
core::Bytes OneNode(int version, const core::Bytes& components, const core::Bytes& before = {}) {
    return Int(16) + Int(static_cast<std::uint32_t>(version)) + before + Int(404) + Int(1) + Int(0) + Int(1) +
           (version > 3 ? Int(77) : core::Bytes()) + Text("root") + data::Bytes({1}) + Floats({1, 2, 3}) +
           Floats({1, 1, 1}) + Floats({0, 0, 0}) + Int(static_cast<std::uint32_t>(-1)) + Int(405) + Int(0) +
           components + Int(599) + Int(499);
}

TEST_F(TemplateTest, ReadsAllVersionsOfBehaviours) {
    const core::Bytes turns = Int(2) + Int(4) + Int(5);
    // Here a field is its name, a type token and its value, while the old layout puts the token
    // before the name. "own" matches no field of Spinner, so its one byte must be read and dropped
    // or the title behind it would be misread.
    const core::Bytes fields = Text("speed") + Int(523) + Floats({1.5f}) + Text("turns") + Int(533) + turns +
                               Text("axis") + Int(527) + Floats({3, 4}) + Text("own") + Int(531) + data::Bytes({1}) +
                               Text("title") + Int(525) + Text("fast");
    const core::Bytes oldFields = Int(523) + Text("speed") + Floats({1.5f}) + Int(533) + Text("turns") + turns +
                                  Int(527) + Text("axis") + Floats({3, 4}) + Int(531) + Text("own") + data::Bytes({1}) +
                                  Int(525) + Text("title") + Text("fast") + Int(540);
    // Version 3 has no count and ends its fields with 540. Version 6 adds the node's name, a byte
    // that says whether the behaviour is enabled, and the count 5 before the fields.
    const core::Bytes cases[] = {
        OneNode(3, Int(520) + Int(1) + Int(9) + Text("Test.Spinner") + oldFields),
        OneNode(6,
                Int(520) + Int(1) + Int(9) + Text("Test.Spinner") + Text("wheel") + data::Bytes({0}) + Int(5) + fields),
    };
    for (const core::Bytes& bytes : cases) {
        // Compares addresses: only the first element lies where the array begins. It works because
        // bytes is a reference; a copy would never match.
        const bool isOld = &bytes == cases;
        std::shared_ptr<TemplateResource> resource = LoadTemplate(bytes);
        ASSERT_TRUE(resource->IsLoaded()) << testing::PrintToString(log_.Take());
        // Set to zero after the load, so the 1 expected below covers CreateInstance alone.
        Spinner::woken = 0;
        Node* copy = ToNode(resource->CreateInstance());
        EXPECT_EQ(copy->name, isOld ? "root" : "wheel") << "a behaviour names its node";
        EXPECT_EQ(Spinner::woken, 1) << "only the copy wakes";
        auto* spinner = copy->GetComponent<Spinner>();
        EXPECT_EQ(spinner->IsEnabled(), isOld);
        EXPECT_EQ(spinner->speed, 1.5f);
        EXPECT_EQ(spinner->title, "fast");
        EXPECT_EQ(spinner->axis, (engine::Vector2{3, 4}));
        EXPECT_THAT(spinner->turns, ElementsAre(4, 5));
    }
}

TEST_F(TemplateTest, SaysWhatIsWrong) {
    // The start that the renderer cases share. What follows it depends on the version: one byte
    // that tells whether it is skinned in version 1, a whole number for the kind in version 6.
    const core::Bytes renderer = Int(501) + Int(0) + Int(5) + Int(0);
    // Each entry pairs a broken file with a message its load must log. Two entries have the same
    // bytes, since that file has both an unknown mesh token and the renderer kind 3. The animation
    // entry asks for clip 12, which does exist among the dependencies but is a material.
    const struct {
        core::Bytes bytes;
        const char* message;
    } cases[] = {
        {Int(402) + Int(0), "未知Token 402 资源crate"},
        {Int(407) + Int(499) + Int(0), "未知Token 499 资源crate"},
        {OneNode(6, Int(598) + Int(0)), "未知Token 598 资源crate"},
        {OneNode(6, Int(514) + Int(0)), "合并数据kq丢失"},
        {OneNode(6, Int(543) + Int(549) + Int(0)), "Unkonw Token549"},
        {OneNode(6, renderer + Int(3) + Int(201) + Int(205)), "unknow mesh type token 205 in resource (crate)"},
        {OneNode(6, renderer + Int(3) + Int(201) + Int(205)), "错误的Renderer类型3"},
        {OneNode(1, renderer + data::Bytes({0}) + Int(201) + Int(202) + Int(0)), "Load Mesh fail in prefab(crate)"},
        {OneNode(1, renderer + data::Bytes({0}) + Int(505) + Int(0)), "不是Skin Renderer 却有骨kq骼数据"},
        {OneNode(1, renderer + data::Bytes({1}) + Int(511) + Int(0)), "未知的RendererToken 511"},
        {OneNode(6, renderer + Int(0) + Int(504) + Int(99)), "perfab has 99 resource but missing"},
        {OneNode(6, Int(512) + Int(1) + data::Bytes({1}) + Int(0) + Int(1) + Int(12)),
         "Load Animation Clip fail in prefab(crate)"},
        {OneNode(6, Int(520) + Int(1) + Int(9) + Text("Test.Spinner") + Text("") + data::Bytes({0}) + Int(1) +
                        Text("speed") + Int(613) + Int(0)),
         "读取反射脚本kq错误"},
    };
    for (const auto& each : cases) {
        // These loads fail without throwing. Each must log the special message and also the
        // general one with the resource's name, so a reader of the log learns both the cause and
        // the file.
        EXPECT_FALSE(LoadTemplate(each.bytes, {bark_})->IsLoaded()) << each.message;
        EXPECT_THAT(log_.Take(), AllOf(Contains(HasSubstr(each.message)), Contains("prefab加载失败 crate")));
    }
}

/// Trees that no engine could hold.
TEST_F(TemplateTest, RefusesImpossibleTrees) {
    auto chain = [](int count) {
        TemplateWriter writer;
        // Starting from -1, the first node is a root and each further one hangs below the one
        // before, so count is also the depth.
        for (int i = 0, parent = -1; i < count; ++i) parent = writer.AddNode({.name = "n", .parent = parent});
        return writer.Write();
    };
    EXPECT_TRUE(LoadTemplate(chain(100))->IsLoaded());
    TemplateWriter ring, empty;
    // The first node, number 0, has 2 as its parent, and number 2 has 0. There is no root, and
    // following the parents would go round for ever.
    ring.AddNode({.name = "a", .parent = 2});
    ring.AddNode({.name = "b", .parent = 0});
    core::Bytes nested;
    // Ten thousand openings with no end between them, so a reader that calls itself for each would
    // go that deep into the stack.
    for (int i = 0; i < 10000; ++i) nested = nested + Int(407) + Int(411) + Int(1);
    for (const core::Bytes& bytes : {chain(5000), ring.Write(), empty.Write()}) EXPECT_ANY_THROW(LoadTemplate(bytes));
    EXPECT_ANY_THROW(LoadTemplate(nested, {}, true));
}

/// Whatever a file holds, its load ends, and the next one works.
TEST_F(TemplateTest, BrokenFilesEndTheirLoadOnly) {
    TemplateWriter writer;
    const int root = writer.AddNode({.name = "bip001"});
    writer.SetBones(std::vector<BoneData>(1));
    auto* mesh = engine::Create<engine::Mesh>();
    mesh->SetVertices(std::vector<engine::Vector3>(3));
    mesh->SetTriangles(std::vector<int>{0, 1, 2});
    writer.AddRenderer(
        root,
        {.kind = TemplateWriter::Renderer::eSkinnedMesh, .mesh = writer.AddMesh(*mesh), .material = 12, .bones = {0}});
    const core::Bytes sound = writer.Write();

    // Thousands of loads fail below, and their messages would bury everything else. The switch is
    // static, so it is set back at the end.
    engine::Log::SetEnabled(false);
    std::uint32_t random = 1;
    int loaded = 0;
    // A file that loads is also copied and released, so damage that shows only while copying is
    // met too. Failing by a standard exception is allowed; anything else that gets out fails the
    // test.
    auto tryLoad = [&](const core::Bytes& bytes) {
        try {
            std::shared_ptr<TemplateResource> resource = LoadTemplate(bytes, {bark_});
            if (resource->IsLoaded()) {
                ++loaded;
                resource->ReleaseInstance(resource->CreateInstance());
            }
            resource->Destroy();
        } catch (const std::exception&) {
        }
    };
    // Tries each length from 0 up to one byte short of the whole. None may load, which means that
    // a cut is noticed wherever it falls.
    for (std::size_t length = 0; length < sound.size(); ++length)
        tryLoad(core::Bytes(sound.begin(), sound.begin() + static_cast<std::ptrdiff_t>(length)));
    EXPECT_EQ(loaded, 0);
    for (int i = 0; i < 3000; ++i) {
        core::Bytes bytes = sound;
        for (int changes = 0; changes < 3; ++changes) {
            // A fixed seed gives the same files in each run, so a failure can be repeated. The
            // unsigned product wraps at 32 bits. The first value is 1015568748: its top byte, 60,
            // is what gets written, and its bits from the eighth up choose the place.
            random = random * 1664525 + 1013904223;
            bytes[(random >> 8) % bytes.size()] = static_cast<std::uint8_t>(random >> 24);
        }
        tryLoad(bytes);
    }
    // Some changes hit bytes that do not matter for loading. With none loaded, the copying part of
    // tryLoad would not have been tried at all.
    EXPECT_GT(loaded, 0);
    engine::Log::SetEnabled(true);
    EXPECT_TRUE(LoadTemplate(sound, {bark_})->IsLoaded());
}

}  // namespace
}  // namespace resource
