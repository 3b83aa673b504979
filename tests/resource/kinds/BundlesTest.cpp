/*
 * Writes assets into bundles in memory, loads them back and compares what comes out, from single
 * textures and meshes to sprite animations and whole node trees. Entries refer to one another by
 * name, so one load can pull in others from the same bundle, and a tree can even reach into
 * another loaded bundle. Petal and Flower stand in for a client's own types in the tree test. The
 * fixture gathers everything logged, which lets a test demand silence for good data and a certain
 * message for a lost reference.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/animation/AnimRecords.h"
#include "engine/bundle/AssetBundle.h"
#include "engine/bundle/BundleWriter.h"
#include "engine/graphics/Mesh.h"
#include "engine/graphics/Picture.h"
#include "engine/log/Log.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Types.h"
#include "engine/objects/Kinds.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Node.h"
#include "engine/video/VideoPlayer.h"
#include "resource/kinds/AssetKinds.h"
#include "resource/kinds/MaterialLoader.h"
#include "resource/kinds/MeshLoader.h"
#include "resource/kinds/MotionAssets.h"
#include "resource/kinds/Stored.h"
#include "resource/kinds/StoredTree.h"
#include "resource/kinds/TextureLoader.h"

namespace resource {
namespace {

using engine::AssetBundle;
using engine::BundleWriter;
using engine::Handle;
using engine::Node;
using testing::ElementsAre;
using testing::HasSubstr;

// A record is held by a shared pointer rather than being a component. Its next field has its own
// type, so the writer has to follow a chain and stop at the null at its end.
struct Petal : engine::Record {
    ENGINE_TYPE(Petal);

public:
    std::string color;
    std::shared_ptr<Petal> next;
};
// The fields listed here are the ones a tree stores; a new field has to be added to this list to
// be kept.
ENGINE_DEFINE(Petal, engine::Record, "Test.Petal") {
    type.Stored("color", &Petal::color).Stored("next", &Petal::next);
}

// Has one field for each sort of value a tree must carry: plain numbers, a vector, a record, a
// list of nodes, an asset, another component and a curve.
class Flower : public engine::Component {
    ENGINE_TYPE(Flower);

public:
    bool open = false;
    int count = 0;
    double height = 0;
    engine::Vector3 place;
    std::shared_ptr<Petal> petal;
    std::vector<Handle<Node>> leaves;
    Handle<engine::Texture> picture;
    Handle<Flower> neighbour;
    std::shared_ptr<engine::Curve> growth;
    int wokenAs = 0;  ///< not stored

    // Notes the count seen on waking, which shows whether the stored fields were filled in before
    // Awake ran.
    void Awake() override { wokenAs = count; }
};
ENGINE_DEFINE(Flower, engine::Component, "Test.Flower") {
    type.Stored("open", &Flower::open)
        .Stored("count", &Flower::count)
        .Stored("height", &Flower::height)
        .Stored("place", &Flower::place)
        .Stored("petal", &Flower::petal)
        .Stored("leaves", &Flower::leaves)
        .Stored("picture", &Flower::picture)
        .Stored("neighbour", &Flower::neighbour)
        .Stored("growth", &Flower::growth);
}

class Bundles : public testing::Test {
protected:
    // The calls to TypeOf are made for their effect and their results dropped: a tree names its
    // types by text, such as Test.Flower, so they must be known before one is read.
    Bundles() {
        RegisterAssetKinds();
        engine::RegisterMotionTypes();
        engine::TypeOf<engine::Transform>();
        engine::TypeOf<Petal>();
        engine::TypeOf<Flower>();
    }
    // The listener holds a pointer to this fixture and must go before the fixture does. Clearing
    // the store keeps objects of one test out of the counts of the next.
    ~Bundles() override {
        engine::Log::RemoveListener(listener_);
        engine::ObjectStore::Clear();
    }
    // One pixel whose channels all differ, so that swapped channels would show.
    static core::Bytes Picture() {
        return engine::Picture::EncodePng(1, 1, std::vector{engine::Color32(9, 8, 7, 255)});
    }

    FakeRegistries registries_;
    // Stands before listener_ because members are set up in this order, and the listener appends
    // to this string.
    std::string logged_;
    int listener_ =
        engine::Log::AddListener([this](const engine::Log::Message& message) { logged_ += message.text + "\n"; });
};

TEST_F(Bundles, HoldWhatTheClientDrawsAndMoves) {
    auto* mesh = engine::Create<engine::Mesh>();
    mesh->SetVertices(std::vector<engine::Vector3>(3));
    mesh->SetTriangles(std::vector{0, 1, 2});
    // One pixel of Rgb24 takes three bytes, hence the size of pixels.
    const StoredTexture stored{
        .name = "raw", .width = 1, .height = 1, .format = engine::TextureFormat::Rgb24, .pixels = core::Bytes(3)};
    core::AnimClipData clip;
    clip.name = "wave";
    core::AnimCurveData& curve = clip.curves.emplace_back();
    curve.typeName = "Transform";
    curve.propertyName = "localPosition.x";
    // A single key at time 2 is enough to give the clip a length of 2.
    curve.keys = {{.time = 2}};

    BundleWriter writer;
    // The same picture goes in twice: once as a bare PNG, which says nothing of wrapping and comes
    // out as Clamp, and once through TextureLoader with Repeat.
    writer.Add("picture", "texture", Picture());
    writer.Add("tiled", "texture", Written([&](auto& stream) {
                   TextureLoader::Write(stream, {.wrap = engine::WrapMode::Repeat, .pixels = Picture()});
               }));
    writer.Add("raw", "texture", Written([&](auto& stream) { TextureLoader::Write(stream, stored); }));
    writer.Add("mesh", "mesh", Written([&](auto& stream) { MeshLoader::Write(stream, *mesh); }));
    writer.Add("bark", "material", Written([](auto& stream) {
                   MaterialLoader::Write(stream, {.name = "bark",
                                                  .shaderId = FakeRegistries::kShader,
                                                  .properties = {{.key = FakeRegistries::kTextureKey,
                                                                  .kind = StoredMaterial::Property::eTexture,
                                                                  .value = {1, 1, 0, 0},
                                                                  .texture = 0}}});
               }));
    writer.Add("Mobile/Diffuse", "shader", "");
    writer.Add("clip", "clip", Written([&](auto& stream) { clip.Write(stream); }));
    writer.Add("film", "video", "film");
    writer.Add("broken mesh", "mesh", "film");
    writer.Add("broken texture", "texture", "film");

    AssetBundle* bundle = AssetBundle::LoadFromMemory(writer.Bytes());
    auto* picture = bundle->LoadAsset<engine::Texture2D>("picture");
    ASSERT_TRUE(picture);
    EXPECT_EQ(picture->GetPixel(0, 0), engine::Color32(9, 8, 7, 255));
    EXPECT_EQ(picture->wrapMode, engine::WrapMode::Clamp);
    auto* tiled = bundle->LoadAsset<engine::Texture2D>("tiled");
    EXPECT_EQ(tiled->GetPixel(0, 0), engine::Color32(9, 8, 7, 255));
    EXPECT_EQ(tiled->wrapMode, engine::WrapMode::Repeat);
    EXPECT_EQ(bundle->LoadAsset<engine::Texture2D>("raw")->Format(), engine::TextureFormat::Rgb24);
    EXPECT_EQ(bundle->LoadAsset<engine::Mesh>("mesh")->VertexCount(), 3);
    // This compares pointers: the material must reach the very texture that was loaded by name,
    // not a second copy of it.
    EXPECT_EQ(bundle->LoadAsset<engine::Material>("bark")->MainTexture(), picture);
    EXPECT_EQ(bundle->LoadAsset<engine::AnimationClip>("clip")->Length(), 2);
    EXPECT_EQ(bundle->LoadAsset<engine::VideoClip>("film")->File()->size(), 4u);
    // Checked before the broken entries are asked for, so it speaks for the good ones alone.
    EXPECT_EQ(logged_, "");
    EXPECT_FALSE(bundle->LoadAsset("broken mesh"));
    EXPECT_FALSE(bundle->LoadAsset("broken texture"));

    auto* shader = bundle->LoadAsset<engine::Shader>("Mobile/Diffuse");
    ASSERT_TRUE(shader);
    // The bundle's shader is the common one found by name. Unloading with true destroys what the
    // bundle loaded, but this handle has to stay valid.
    const Handle<engine::Shader> common = engine::Shader::Find("Mobile/Diffuse");
    bundle->Unload(true);
    EXPECT_TRUE(common) << "others use it";
}

// Follows a chain of names: override to controller, controller to frames, frames to sprites,
// sprites to the sheet.
TEST_F(Bundles, HoldFlatFiguresThatMove) {
    BundleWriter writer;
    writer.Add("sheet", "texture", Picture());
    // The three sprites show the same part of the same sheet, so the checks below tell them apart
    // by object and not by looks.
    for (const char* name : {"left", "right", "up"})
        writer.Add(name, "sprite", WriteAsset(SpriteAsset{.texture = "sheet", .rect = {0, 0, 1, 1}, .pivot = {0, 1}}));
    writer.Add("walk", "frames", WriteAsset(FramesAsset{.framesPerSecond = 2, .sprites = {"left", "right"}}));
    writer.Add("fly", "frames", WriteAsset(FramesAsset{.sprites = {"up"}}));
    // State "45" names no clip, and the controller must load all the same.
    writer.Add(
        "gull", "controller",
        WriteAsset(ControllerAsset{{{.name = "base", .states = {{"0", "walk"}, {"45", ""}}, .transitions = {}}}}));
    writer.Add("gull flies", "override", WriteAsset(OverrideAsset{"gull", {{"0", "fly"}}}));
    // "walk" names frames and not a controller, so this override has nothing to build on and loads
    // as nothing.
    writer.Add("broken", "override", WriteAsset(OverrideAsset{"walk", {}}));
    AssetBundle* bundle = AssetBundle::LoadFromMemory(writer.Bytes());

    auto* node = engine::Create<Node>();
    auto* renderer = node->AddComponent<engine::SpriteRenderer>();
    auto* animator = node->AddComponent<engine::Animator>();
    animator->SetController(bundle->LoadAsset<engine::AnimatorController>("gull"));
    animator->Play("0");
    // At 2 frames per second each sprite lasts 0.5 s, so 0.6 s falls on the second one, "right".
    animator->Step(0.6f);
    EXPECT_EQ(renderer->sprite, bundle->LoadAsset("right"));
    EXPECT_EQ(renderer->sprite->pivot, (engine::Vector2{0, 1}));
    animator->SetController(bundle->LoadAsset<engine::AnimatorController>("gull flies"));
    // A step of no time is enough to show the sprite of the new controller, with no further call
    // to Play.
    animator->Step(0);
    EXPECT_EQ(renderer->sprite, bundle->LoadAsset("up"));
    EXPECT_EQ(logged_, "");
    EXPECT_FALSE(bundle->LoadAsset("broken"));
}

TEST_F(Bundles, TreesKeepWhatClonesKeep) {
    // A flower whose neighbour is another tree of another bundle.
    auto* garden = engine::Create<Node>("garden");
    // The number marks this flower, so the test can later tell that the reference found the right
    // one.
    garden->AddComponent<Flower>()->count = 77;
    auto* root = engine::Create<Node>("window");
    auto* leaf = engine::Create<Node>("leaf");
    leaf->GetTransform().SetParent(&root->GetTransform());
    leaf->GetTransform().SetLocalPosition({1, 2, 3});
    leaf->GetTransform().SetLocalScale({2, 2, 2});
    leaf->tag = "green";
    leaf->layer = 5;
    leaf->SetActive(false);
    auto* flower = root->AddComponent<Flower>();
    flower->open = true;
    flower->count = -5;
    // Small enough to vanish if the number were written with a few fixed decimals.
    flower->height = 1e-9;
    flower->place = {4, 5, 6};
    flower->petal = std::make_shared<Petal>();
    flower->petal->color = "红";
    flower->petal->next = std::make_shared<Petal>();
    // A child, the node itself and an empty place: the list must keep its order and its gaps.
    flower->leaves = {leaf, root, nullptr};
    flower->growth = std::make_shared<engine::Curve>(
        std::vector<engine::Keyframe>{{.time = 0}, {.time = 1, .value = 3, .weightedMode = 2}});
    auto* picture = engine::Create<engine::Texture2D>();
    // This texture never goes into the bundle. Its name is what ties the stored reference to the
    // entry "picture" added below.
    picture->name = "picture";
    flower->picture = picture;
    flower->neighbour = garden->GetComponent<Flower>();
    // Points from the child back up to the root, so the two nodes refer to each other.
    leaf->AddComponent<Flower>()->neighbour = flower;
    leaf->GetComponent<Flower>()->SetEnabled(false);

    BundleWriter gardens, windows;
    gardens.Add("garden", "tree", StoredTree::Write(*garden));
    const core::Bytes tree = StoredTree::Write(*root);
    windows.Add("picture", "texture", Picture());
    windows.Add("window", "tree", tree);
    // The originals are destroyed once they are written, so whatever is found later must come from
    // the bundles.
    engine::DestroyImmediate(garden);
    engine::DestroyImmediate(root);

    // Loaded before the window is asked for, since the reference to the garden is looked up among
    // the loaded bundles.
    AssetBundle* other = AssetBundle::LoadFromMemory(gardens.Bytes());
    AssetBundle* bundle = AssetBundle::LoadFromMemory(windows.Bytes());
    Node* stored = bundle->LoadAsset<Node>("window");
    ASSERT_TRUE(stored);
    // The stored tree itself has not woken. Its clone below wakes with -5, so the fields are in
    // place before Awake runs.
    EXPECT_EQ(stored->GetComponent<Flower>()->wokenAs, 0);
    Node* copy = stored->Clone();
    flower = copy->GetComponent<Flower>();
    EXPECT_EQ(flower->wokenAs, -5);
    EXPECT_TRUE(flower->open);
    EXPECT_EQ(flower->height, 1e-9);
    EXPECT_EQ(flower->place, (engine::Vector3{4, 5, 6}));
    ASSERT_EQ(flower->growth->Keys().size(), 2u);
    EXPECT_EQ(flower->growth->Keys()[1].value, 3);
    EXPECT_EQ(flower->growth->Keys()[1].weightedMode, 2);
    EXPECT_EQ(flower->petal->color, "红");
    ASSERT_TRUE(flower->petal->next);
    EXPECT_FALSE(flower->petal->next->next);
    // Taken from the clone: references inside the tree must lead to the clone's own nodes, not to
    // those of the stored tree.
    leaf = &copy->GetTransform().Child(0)->GetNode();
    EXPECT_THAT(flower->leaves, ElementsAre(Handle(leaf), Handle(copy), Handle<Node>()));
    EXPECT_EQ(flower->picture, bundle->LoadAsset("picture"));
    EXPECT_EQ(flower->neighbour->count, 77);
    EXPECT_EQ(flower->neighbour->GetNode().name, "garden");

    EXPECT_EQ(leaf->name, "leaf");
    EXPECT_EQ(leaf->tag, "green");
    EXPECT_EQ(leaf->layer, 5);
    EXPECT_FALSE(leaf->ActiveSelf());
    EXPECT_EQ(leaf->GetTransform().LocalPosition(), (engine::Vector3{1, 2, 3}));
    EXPECT_EQ(leaf->GetTransform().LocalScale(), (engine::Vector3{2, 2, 2}));
    EXPECT_FALSE(leaf->GetComponent<Flower>()->IsEnabled());
    EXPECT_EQ(leaf->GetComponent<Flower>()->neighbour, flower);
    EXPECT_EQ(logged_, "");

    // Without the other bundle the rest still comes.
    other->Unload(true);
    // The same bytes are loaded as a second bundle, because the window in the first one has
    // already found its neighbour.
    stored = AssetBundle::LoadFromMemory(windows.Bytes())->LoadAsset<Node>("window");
    ASSERT_TRUE(stored);
    EXPECT_FALSE(stored->GetComponent<Flower>()->neighbour);
    EXPECT_THAT(logged_, HasSubstr("window refers to garden Test.Flower, which no loaded bundle has"));

    // Cut off or damaged, it gives nothing or something, but never leaves half a tree behind.
    const std::size_t left = engine::FindObjects<Node>().size();
    // Each position is tried twice: with the tree cut off just before it, and whole but with that
    // byte inverted. At position 0 the first of these is an empty entry.
    for (std::size_t place = 0; place < tree.size(); ++place) {
        core::Bytes damaged = tree;
        damaged[place] ^= 0xFF;
        for (const core::Bytes& bytes :
             {core::Bytes(tree.begin(), tree.begin() + static_cast<std::ptrdiff_t>(place)), damaged}) {
            BundleWriter writer;
            writer.Add("window", "tree", bytes);
            // The result is left unchecked, because some damage still gives a readable tree.
            AssetBundle::LoadFromMemory(writer.Bytes())->LoadAsset("window");
            // Unloading takes along the trees that did load, so a node left over would be part of
            // a failed one. The first round also unloads the second window bundle from above,
            // whose nodes are in the count; that is why the total may end up lower and the check
            // is not for equality.
            for (AssetBundle* each : engine::FindObjects<AssetBundle>())
                if (each != bundle) each->Unload(true);
        }
    }
    EXPECT_LE(engine::FindObjects<Node>().size(), left);
}

}  // namespace
}  // namespace resource
