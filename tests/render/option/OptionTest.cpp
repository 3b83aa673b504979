/*
 * Checks how an option takes over a tree of engine nodes and changes what they show. Building lets
 * the first mesh stand for the whole object and files the other renderers by name; changes then go
 * to the root, to a name or to all nodes. The meshes begin with one shared material, so a change
 * has to give the object a material of its own, and several tests follow who ends which material.
 * Visibility, bounds, pick shapes, 2D colliders and merged effects come last.
 */
#include <bit>

#include <gmock/gmock.h>

#include "core/config/GameConfig.h"
#include "core/parallel/Waiting.h"
#include "core/service/RenderObjectVisiableMask.h"
#include "core/stream/QelmarStream.h"
#include "data/table/Bytes.h"
#include "data/types/MergedEffectData.h"
#include "engine/motion/Animation.h"
#include "engine/physics/Collider2D.h"
#include "engine/render/Graphics.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "render/graph/GraphManager.h"
#include "render/option/CustomAnimationController.h"
#include "render/option/GameObjectOption2D.h"
#include "render/picking/ColliderShape.h"
#include "render/picking/PickShape.h"
#include "resource/template/TemplateInstance.h"

namespace render {
namespace {

using engine::Color;
using engine::Handle;
using engine::Material;
using engine::Mesh;
using engine::MeshRenderer;
using engine::Node;
using engine::Shader;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::UnorderedElementsAre;

constexpr const char* kOpaque = "tessark/3d/normal/opaque/texture";
constexpr const char* kSprite = "tessark/2d/sprite";

/// One material, which everything shows that these tests make.
class OptionTest : public testing::Test {
protected:
    OptionTest() { graph_.InitSingleton(); }
    // Runs before the members go, so the scene ends while the graph manager is still there.
    ~OptionTest() override { engine::Frame::Clear(); }

    Node& AddNode(const char* name, Node* parent = nullptr) {
        Node* node = engine::Create<Node>(name);
        if (parent) node->GetTransform().SetParent(&parent->GetTransform());
        return *node;
    }
    MeshRenderer* AddMesh(const char* name, Node* parent = nullptr) {
        Node& node = AddNode(name, parent);
        node.AddComponent<engine::MeshFilter>()->SetSharedMesh(mesh);
        auto* renderer = node.AddComponent<MeshRenderer>();
        renderer->SetSharedMaterial(shared);
        return renderer;
    }
    // BuildNodes gathers the tree into records and CompactNodes then drops those left empty, so
    // the order matters. Copies of templates skip both and go through Attach.
    static GameObjectOption& Build(Node& root) {
        auto* option = root.AddComponent<GameObjectOption>();
        option->BuildNodes(root.GetTransform());
        option->CompactNodes();
        return *option;
    }
    static std::vector<std::string> Names(const GameObjectOption& option) {
        std::vector<std::string> names;
        for (const auto& node : option.Nodes()) names.push_back(node->nodeName);
        return names;
    }

    Handle<Mesh> mesh = engine::Create<Mesh>();
    Handle<Material> shared = engine::Create<Material>(Shader::Find(kOpaque));

private:
    GraphManager graph_;
};

// ---- Building ----

TEST_F(OptionTest, TheFirstMeshStandsForTheWholeObject) {
    Node& root = AddNode("ship");
    AddNode("bone", &root);
    MeshRenderer* hull = AddMesh("hull", &root);
    MeshRenderer* sail = AddMesh("sail", &root);
    // Lies below hull and so comes before the other sail in a walk that goes down first, though it
    // is added later.
    MeshRenderer* otherSail = AddMesh("sail", &hull->GetNode());
    hull->GetNode().AddComponent<engine::Animation>();
    GameObjectOption& option = Build(root);

    EXPECT_EQ(option.GetRenderer(), hull);
    EXPECT_EQ(option._rootName, "hull");
    EXPECT_FALSE(option.IsPureNode());
    // Counts the hull and both sails, although a single record is left: the second sail hangs in
    // sameName of the first, and the hull has moved into the record of the root.
    EXPECT_EQ(option._MeshNums, 3);
    EXPECT_THAT(Names(option), ElementsAre("sail")) << "what was left of the hull is gone";
    EXPECT_EQ(option._op->animation, hull->GetNode().GetComponent<engine::Animation>());
    EXPECT_EQ(option.FindNode("sail")->renderer, otherSail);  // it stands before the other one in the tree
    EXPECT_EQ(option.FindNode("sail")->sameName.at(0)->renderer, sail);
    EXPECT_EQ(option.FindBone("bone"), root.GetTransform().Child(0));
    EXPECT_EQ(option.FindBone("hull"), nullptr);
}

TEST_F(OptionTest, ASpriteBeforeTheMeshOfATemplateDoesNotStandForIt) {
    // The sprite sits on a node of its own, on one with the same name as the mesh, or on the root
    // itself. In each case the mesh must stand for the object, and the sprite must keep a record
    // under its node's name so that hiding reaches it.
    for (const char* place : {"shadow", "hull", "ship"}) {
        SCOPED_TRACE(place);
        Node& root = AddNode("ship");
        Node& shadow = place == root.name ? root : AddNode(place, &root);
        auto* sprite = shadow.AddComponent<engine::SpriteRenderer>();
        MeshRenderer* hull = AddMesh("hull", &root);
        resource::TemplateInstance instance{
            .root = &root, .hasAnimation = false, .parts = {}, .bones = {}, .attached = {}};
        instance.parts = {{&shadow, resource::NodeComponentType::eUnsupportComponent, sprite},
                          {&hull->GetNode(), resource::NodeComponentType::eMeshRenderer, hull}};
        GameObjectOption& option = GameObjectOption::Attach(instance);
        EXPECT_EQ(option.GetRenderer(), hull);
        EXPECT_THAT(Names(option), ElementsAre(place));
        option.SetVisible(false);
        EXPECT_FALSE(sprite->IsEnabled());
    }
}

TEST_F(OptionTest, ABoneThatIsThereTwiceIsLogged) {
    Node& root = AddNode("ship");
    AddNode("mast", &root);
    AddNode("mast", &root);
    core::LogLines log;
    Build(root);
    EXPECT_THAT(log.Take(), Contains(HasSubstr("重复的 bone mast in ship")));
}

TEST_F(OptionTest, AnOptionFurtherDownKeepsItsNodes) {
    Node& root = AddMesh("ship")->GetNode();
    MeshRenderer* lamp = AddMesh("lamp", &root);
    AddMesh("glass", &lamp->GetNode());
    // The lower option is built first, so the upper one finds it in place and lists its nodes as
    // well; after that the lower one no longer counts as a root.
    GameObjectOption& below = Build(lamp->GetNode());
    GameObjectOption& option = Build(root);
    EXPECT_FALSE(below.IsRoot());
    EXPECT_THAT(Names(option), ElementsAre("lamp", "glass"));
    option.SetColor("lamp", {1, 0, 0, 1});
    EXPECT_EQ(lamp->SharedMaterial()->MainColor().g, 0);
    engine::DestroyImmediate(&root);  // both options end, and each gives back its own
}

TEST_F(OptionTest, ACopyOfATemplateIsBuiltAlready) {
    Node& root = AddNode("ship");
    MeshRenderer* hull = AddMesh("hull", &root);
    Node& lamp = AddMesh("lamp", &root)->GetNode();
    GameObjectOption& below = Build(lamp);
    resource::TemplateInstance instance{.root = &root, .hasAnimation = false, .parts = {}, .bones = {}, .attached = {}};
    // The lamp is left out of the parts because it has an option of its own. It is named in
    // attached instead, and SetVisible(false) has to reach it that way.
    instance.parts = {{&hull->GetNode(), resource::NodeComponentType::eMeshRenderer, hull}};
    instance.attached = {&lamp};
    GameObjectOption& option = GameObjectOption::Attach(instance);
    EXPECT_EQ(option.GetRenderer("hull"), hull);
    EXPECT_EQ(option.GetRootMesh(), mesh.Get());
    option.SetVisible(false);
    EXPECT_FALSE(hull->IsEnabled());
    EXPECT_FALSE(below.visible());
    EXPECT_FALSE(below.GetRenderer()->IsEnabled());
}

// ---- Whose material it is ----

TEST_F(OptionTest, ChangesStayWithTheObject) {
    GameObjectOption& ship = Build(AddMesh("ship")->GetNode());
    GameObjectOption& other = Build(AddMesh("ship")->GetNode());
    // The first change gives this object its own copy of the shared material. Of {1, 0, 0, 0.2}
    // the red, green and blue are taken, while the alpha stays 1.
    ship.SetColorAll({1, 0, 0, 0.2f});
    EXPECT_EQ(ship.GetRenderer()->SharedMaterial()->MainColor(), (Color{1, 0, 0, 1})) << "the alpha stays";
    EXPECT_EQ(other.GetRenderer()->SharedMaterial(), shared.Get());
    EXPECT_EQ(shared->MainColor(), engine::kWhite);
    ship.ResetColor();
    EXPECT_EQ(ship.GetRenderer()->SharedMaterial()->MainColor(), engine::kWhite);
}

TEST_F(OptionTest, NoMaterialIsLeftOverAndNoneEndsTooEarly) {
    Handle<Material> gold = engine::Create<Material>(Shader::Find(kOpaque));
    std::size_t before = 0;
    for (int round = 0; round < 20; ++round) {
        Node& root = AddMesh("ship")->GetNode();
        AddMesh("sail", &root);
        GameObjectOption& option = Build(root);
        // These steps run through the cases in which a material could be left over or ended too
        // early: a copy made for the alpha, its replacement by gold, gold over gold, and a record
        // given the material that it already has.
        option.SetAlpha(0.5f);
        option.ReplaceMaterial("", gold);
        option.ReplaceMaterial("sail", gold);
        option.ReplaceMaterial("", gold);
        option._op->SetMtrl(option._op->Mtrl());
        Node* copy = root.Clone();
        engine::DestroyImmediate(&root);
        engine::Graphics::FreeUnused();
        EXPECT_TRUE(copy->GetComponent<MeshRenderer>()->SharedMaterial()) << "the copy still shows it";
        engine::DestroyImmediate(copy);
        engine::Graphics::FreeUnused();
        const std::size_t materials = engine::FindObjects<Material>().size();
        // Round 0 has nothing to compare with and checks against itself; from then on the number
        // of living materials must stay the same.
        EXPECT_EQ(materials, round ? before : materials);
        before = materials;
    }
    EXPECT_TRUE(gold);
    EXPECT_TRUE(shared);
}

TEST_F(OptionTest, AMaterialOfSomebodyElseOutlivesTheRecord) {
    Handle<Material> given = engine::Create<Material>(Shader::Find(kOpaque));
    Handle<Material> owned = engine::Create<Material>(Shader::Find(kOpaque));
    GameObjectOption& option = Build(AddMesh("ship")->GetNode());
    // The true marks the material as somebody else's, so replacing it leaves it alive. The
    // material owned is set without the mark and ends with its record.
    option._op->SetMtrl(given, true);
    option.ReplaceMaterial("", shared);
    option.AddNode("flag").SetMtrl(owned);
    engine::DestroyImmediate(&option.GetNode());
    engine::Graphics::FreeUnused();
    EXPECT_TRUE(given);
    EXPECT_FALSE(owned);
}

// ---- Changes ----

TEST_F(OptionTest, ShadersComeBack) {
    Node& root = AddMesh("ship")->GetNode();
    auto* bare = AddMesh("bare", &root);
    // Without a material there is no shader to remember, so RestoreShader later leaves this node
    // with the sprite shader.
    bare->SetSharedMaterial(nullptr);
    GameObjectOption& option = Build(root);
    option.ReplaceShader(Shader::Find(kSprite));
    EXPECT_EQ(option.GetShader()->name, kSprite);
    EXPECT_EQ(option.GetShader("bare")->name, kSprite) << "it had no material before";
    option.RestoreShader();
    EXPECT_EQ(option.GetShader()->name, kOpaque);
    EXPECT_EQ(option.GetShader("bare")->name, kSprite);
    EXPECT_EQ(shared->GetShader()->name, kOpaque);
}

TEST_F(OptionTest, EachChangeReachesItsNodes) {
    Node& root = AddMesh("ship")->GetNode();
    for (const char* name : {"sail", "sail", "flag"}) AddMesh(name, &root);
    GameObjectOption& option = Build(root);
    const Handle<engine::Texture2D> picture = engine::Create<engine::Texture2D>(1, 1);
    // Gives the positions of the children whose material passes the test; the root is not looked
    // at. Children 0 and 1 are the sails and 2 is the flag.
    auto changed = [&](auto isChanged) {
        std::vector<int> children;
        for (int i = 0; i < 3; ++i)
            if (isChanged(*root.GetTransform().Child(i)->GetNode().GetComponent<MeshRenderer>()->SharedMaterial()))
                children.push_back(i);
        return children;
    };
    auto isRed = [](const Material& material) { return material.MainColor().g == 0; };
    option.Tint(1, 0, 0, "sail");
    EXPECT_THAT(changed(isRed), ElementsAre(0, 1));
    option.SetColor("nothing", {1, 0, 0, 1});
    EXPECT_THAT(changed(isRed), ElementsAre(0, 1));
    option.SetPropertyColor("_Color", {1, 0, 0, 1});
    EXPECT_THAT(changed(isRed), ElementsAre(0, 1, 2));
    option.RestoreColor();
    EXPECT_THAT(changed(isRed), ElementsAre());

    auto hasPicture = [&](const Material& material) { return material.MainTexture() == picture.Get(); };
    // Without a name the root alone gets the texture, which is why no child shows it. TakeTexture
    // then hands it out and clears it, so the second call finds nothing.
    option.SetTexture(0, picture);
    EXPECT_THAT(changed(hasPicture), ElementsAre());
    EXPECT_EQ(option.TakeTexture("", "_MainTex"), picture);
    EXPECT_FALSE(option.TakeTexture("", "_MainTex"));
    option.SetTexture(0, picture, "flag");
    EXPECT_THAT(changed(hasPicture), ElementsAre(0, 1, 2)) << "any name means all but the root";

    option.SetMaterialValue("_Color", engine::Vector4{0, 0, 1, 1}, core::ShaderPropertyType::eFloat4, "flag");
    EXPECT_EQ(option.GetMaterialValue("flag", "_Color", core::ShaderPropertyType::eFloat4).AsVector().z, 1);
    // Text does not fit a property of four floats and is refused with an exception, whereas
    // reading the property as a float array just gives none.
    EXPECT_THROW(option.SetMaterialValue("_Color", "blue", core::ShaderPropertyType::eFloat4), engine::ArgumentError);
    EXPECT_TRUE(option.GetMaterialValue("flag", "_Color", core::ShaderPropertyType::eFloatArray).IsNone());
}

TEST_F(OptionTest, AHiddenKindOfObjectsStaysHidden) {
    GameObjectOption& option = Build(AddMesh("ship")->GetNode());
    option.SetCastsShadow(true);
    // The object is hidden while its mask shares a bit with the static mask, and ApplyVisibility
    // is called after each change so that the renderer follows. The static bit has to be cleared
    // again, or it would hide objects in other tests.
    option.SetROVMask(4);
    core::RenderObjectVisiableMask::SetMaskBits(4);
    option.ApplyVisibility();
    EXPECT_FALSE(option.GetRenderer()->IsEnabled());
    core::RenderObjectVisiableMask::ClearMaskBits(4);
    option.ApplyVisibility();
    EXPECT_TRUE(option.GetRenderer()->IsEnabled());
    EXPECT_EQ(option.GetRenderer()->shadowCastingMode, 1);
}

TEST_F(OptionTest, BoundsAndPickShapesTakeCorners) {
    GameObjectOption& option = Build(AddMesh("ship")->GetNode());
    option.SetMeshBounds({0, 0, 0}, {2, 4, 6});
    // The corners {0, 0, 0} and {2, 4, 6} become a centre of {1, 2, 3} and half sizes of {1, 2,
    // 3}.
    EXPECT_EQ(option.GetMeshBounds(), (engine::Bounds{{1, 2, 3}, {1, 2, 3}}));
    option.SetPickShape({0, 0, 0}, {2, 4, 6});
    EXPECT_EQ(dynamic_cast<PickBox&>(*option._op->pickShape).unitExtends(), (engine::Vector3{1, 2, 3}));
    // Game type 4 gets a sphere in place of a box, with the largest half size as its radius: 3 out
    // of 1, 2 and 3. The type is static, so it is put back right after the call.
    const int before = std::exchange(core::GameConfig::s_nGameType, 4);
    option.SetPickShape({0, 0, 0}, {2, 4, 6});
    core::GameConfig::s_nGameType = before;
    EXPECT_EQ(dynamic_cast<PickSphere&>(*option._op->pickShape).unitRadius(), 3);
    option.ReleasePickShape();
    EXPECT_FALSE(option._op->pickShape);
    EXPECT_EQ(option.GetColliderBounds().extents, (engine::Vector3{1, 2, 3})) << "a box as large as the mesh";
    option.SetMeshBoundsCube({1, 2, 3}, 0.5f);
    EXPECT_EQ(option.GetMeshBounds(), (engine::Bounds{{1, 2, 3}, engine::kOne * 0.5f}));
}

TEST_F(OptionTest, FlatObjectsGetTheColliderThatTheyDescribe) {
    auto* option = AddNode("crate").AddComponent<GameObjectOption2D>();
    option->BuildNodes(option->GetTransform());
    EXPECT_TRUE(option->_sg);
    CircleShapeData circle;
    circle.Radius = 3;
    circle.needsBody = true;
    // needsBody adds a rigid body next to the collider. The quad below does not ask for one, so
    // both the circle and the body must go.
    option->ApplyColliderShape(&circle);
    EXPECT_EQ(option->GetNode().GetComponent<engine::CircleCollider2D>()->radius, 3);
    EXPECT_TRUE(option->GetNode().GetComponent<engine::Rigidbody2D>());
    QuadShapeData quad;
    quad.size = {1, 2};
    option->ApplyColliderShape(&quad);
    // Removed components go with the frame, so one has to run before they are looked for.
    engine::Frame::Run();
    EXPECT_FALSE(option->GetNode().GetComponent<engine::CircleCollider2D>());
    EXPECT_EQ(option->GetNode().GetComponent<engine::BoxCollider2D>()->size, (engine::Vector2{1, 2}));
    EXPECT_FALSE(option->GetNode().GetComponent<engine::Rigidbody2D>());

    // All within one frame.
    for (const ShapeData* shape : {static_cast<const ShapeData*>(&circle), static_cast<const ShapeData*>(nullptr),
                                   static_cast<const ShapeData*>(&circle)})
        option->ApplyColliderShape(shape);
    // The circle and body taken away by the null shape may still be waiting to go when the last
    // shape asks for them again; their removal must not take the new ones along.
    engine::Frame::Run();
    EXPECT_TRUE(option->GetNode().GetComponent<engine::CircleCollider2D>());
    EXPECT_TRUE(option->GetNode().GetComponent<engine::Rigidbody2D>());
}

// ---- Merged effects ----

TEST_F(OptionTest, AMergedEffectFindsItsMeshesByNumber) {
    using data::Int, data::operator+;
    auto floats = [](std::initializer_list<float> values) {
        core::Bytes bytes;
        for (float value : values) bytes = bytes + Int(std::bit_cast<std::uint32_t>(value));
        return bytes;
    };
    // The sixteen floats are the matrix column by column, with the shift of 5 at element 12. Its
    // first row is made of elements 0, 4, 8 and 12, hence {1, 0, 0, 5} below.
    const core::Bytes instance = Int(0) + Int(0) + floats({1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 5, 0, 0, 1}) +
                                 floats({0, 0, 1, 1}) + floats({1, 1, 0, 1}) + floats({1, 1}) + Int(3000);
    core::QelmarStream stream(Int(1) + data::Text("sparks") + Int(1) + Int(4) + core::Bytes{0} +
                              data::Text("Tranform") + Int(1) + instance + Int(0));
    auto effect = std::make_shared<data::MergedEffectData>();
    effect->Read(stream);

    Node& root = AddNode("effect");
    auto* controller = root.AddComponent<CustomAnimationController>();
    // The number at the end of the name picks the part of the effect, and the node is found
    // although it lies a level further down.
    MeshRenderer* part = AddMesh("merger0", &AddNode("group", &root));
    AddMesh("merger7", &root);  // there is no such part
    controller->Bind(effect);
    engine::Frame::Run();
    EXPECT_THAT(part->SharedMaterial()->GetVectorArray("_TransRow0"), ElementsAre(engine::Vector4{1, 0, 0, 5}));
    EXPECT_FALSE(shared->Contains("_TransRow0"));

    core::LogLines log;
    // Ends the part at once, so that Restart meets a missing material; it must log the name of the
    // effect's node and carry on.
    engine::DestroyImmediate(&part->GetNode());
    engine::Graphics::FreeUnused();
    controller->Restart();
    EXPECT_THAT(log.Take(), Contains(HasSubstr("材质为空,该特效节kq点为:effect")));
}

}  // namespace
}  // namespace render
