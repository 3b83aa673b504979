/*
 * Checks how figures walk, turn and hang on one another, and what a used copy brings into its next
 * life. The scene is a hill whose height equals x, so a walk along x shows in y too. Callbacks set
 * by MakeWalker fill two lists, which the walking tests compare with positions read from the
 * nodes. The later tests release figures and effects and look at the node that comes back; the
 * last writes the whole look of a sprite effect to a string in each of four lives.
 */
#include <gmock/gmock.h>

#include "core/questions/SceneProxy.h"
#include "engine/render/PrivateCopies.h"
#include "object/info/ObjectConfig.h"
#include "object/node/FastObjectFactory.h"
#include "object/registry/Figures.h"
#include "render/effectparts/SpriteLink.h"
#include "render/effectparts/TimedParts.h"
#include "render/ribbons/TrailBehaviour.h"
#include "resource/components/ScriptBehaviourConstructor.h"
#include "resource/components/Types.h"
#include "resource/template/TypedValue.h"

namespace object {
namespace {

using engine::Vector2;
using engine::Vector3;
using testing::ElementsAre;

/// The ground rises with x.
class Hill : public core::NoScene {
public:
    // The height is x itself, whatever z and the world are, so a place on the ground has equal x
    // and y, such as {2, 2, -1}.
    float GetHeight(core::WorldType, float x, float) const override { return x; }

private:
    core::Provided<core::SceneProxy> provided_{*this};
};

class MoveTest : public Figures {
protected:
    /// Walks and turns of a figure, as its callbacks tell them.
    std::shared_ptr<DisplayObject> MakeWalker() {
        const auto walker = MakeNow(kKeeper);
        walker->GetRootNode()->SetMoveCallbacks(
            [this](Vector3 place, int, const engine::Value&) { ends.push_back(place); }, {},
            [this](float direction) { turns.push_back(direction); });
        return walker;
    }
    static Vector3 Place(const DisplayObject& object) {
        return object.GetRootNode()->GetNode()->GetTransform().Position();
    }

    Hill hill;
    std::vector<Vector3> ends;
    std::vector<float> turns;
};

TEST_F(MoveTest, WalksOnTheGroundAndTellsWhenItIsThere) {
    const auto walker = MakeWalker();
    EXPECT_TRUE(walker->GetRootNode()->MoveTo(2, 0, 4));
    EXPECT_FALSE(walker->GetRootNode()->MoveTo(9, 9, 4)) << "it walks already";
    // The numbers give a step of an eighth of a second: at speed 4 it covers 0.5, so two steps
    // lead from 0 to 1.
    Steps(2);
    EXPECT_EQ(Place(*walker), (Vector3{1, 1, 0}));
    // A new speed holds for the walk under way and moves nothing by itself. At 8 the next step
    // covers 1 and ends the walk at 2.
    walker->SetMoveSpeed(8);
    EXPECT_EQ(Place(*walker), (Vector3{1, 1, 0}));
    Step();
    EXPECT_THAT(ends, ElementsAre(Vector3{2, 2, 0}));
    // A walk of no length is accepted and still tells its end. Dividing by its distance of 0 would
    // give NaN, which equals nothing and would fail the comparison of the place.
    EXPECT_TRUE(walker->GetRootNode()->MoveTo(2, 0, 4)) << "nowhere";
    Step(0);
    EXPECT_EQ(ends.size(), 2u) << "at once, and no place but a number";
    EXPECT_EQ(Place(*walker), (Vector3{2, 2, 0}));
}

TEST_F(MoveTest, WhoHangsOnAnotherDoesntLookForTheGround) {
    const auto keeper = MakeNow(kKeeper, {4, 0});
    keeper->AttachByInfo(DisplayAttachInfo::Create(core::eBoneName::eWeapon_r, kGull, true));
    const auto gull = keeper->GetAttachFeature()->GetAnimatedPart(core::eBoneName::eWeapon_r);
    ASSERT_TRUE(StepUntil([&] { return gull->IsShowing(); }));
    objects->MarkAllPhysicsPosDirty();
    Steps(2);
    EXPECT_EQ(Place(*gull), (Vector3{5, 5, 0})) << "at the hand";
}

TEST_F(MoveTest, ACallbackStartsTheNextWalk) {
    const auto walker = MakeNow(kKeeper);
    int walks = 0;
    // MoveTo returns false during a walk, so the one just ended must no longer count as under way
    // when its callback runs. The chain goes to 1, 2 and 3; the third end starts nothing.
    walker->GetRootNode()->SetMoveCallbacks([&](Vector3, int, const engine::Value&) {
        if (++walks == 3) return;
        EXPECT_TRUE(walker->GetRootNode()->MoveTo(static_cast<float>(walks + 1), 0, 100));
    });
    walker->MoveTo({1, 0, 0}, 100);
    Steps(4);
    EXPECT_EQ(walks, 3);
    EXPECT_EQ(Place(*walker).x, 3);
}

TEST_F(MoveTest, FollowsAPathAndTurnsTheShortWay) {
    const auto walker = MakeWalker();
    walker->SetDirection(170);
    // The legs are 2 and 2 long and a step at speed 8 covers 1, so three steps lead round the
    // corner to z = -1 and the fourth ends the path. The points say y = 0, but the figure keeps to
    // the hill.
    walker->GetRootNode()->Go({{2, 0, 0}, {2, 0, -2}}, 8, 0.125f);
    EXPECT_EQ(walker->GetMovePath().size(), 3u);
    Steps(3);
    EXPECT_EQ(Place(*walker), (Vector3{2, 2, -1}));
    Steps(3);
    EXPECT_THAT(ends, ElementsAre(Vector3{2, 2, -2}));
    // Direction 90 looks along +x and 180 along -z, one turn for each leg.
    EXPECT_THAT(turns, ElementsAre(testing::FloatNear(90, 0.01f), testing::FloatNear(180, 0.01f)));
    EXPECT_TRUE(walker->GetMovePath().empty());

    turns.clear();
    walker->SetDirection(190);
    // The short way from 190 to 170 is 20 degrees down. The start counts as 190 - 360 = -170 and
    // the goal as 170 - 360 = -190, so half of the 0.25 seconds leads to -180, and the callback
    // tells -190, not 170.
    walker->RotateToDirection(170, 0.25f);
    EXPECT_FLOAT_EQ(walker->GetDirection(), -170);
    Step();
    EXPECT_FLOAT_EQ(walker->GetDirection(), -180);
    Step();
    EXPECT_THAT(turns, ElementsAre(testing::FloatEq(-190)));
}

TEST_F(MoveTest, AReleasedFigureStandsStill) {
    const auto walker = MakeWalker();
    const engine::Node* node = walker->GetRootNode()->GetNode();
    // Both are far from done when the figure is deleted. The test still holds the figure through
    // walker, so a walk or turn left running could go on moving the node under its new owner.
    walker->MoveTo({90, 0, 0}, 1);
    walker->RotateToDirection(90, 9);
    objects->DeleteDisplayObject(walker->GetDisplayHandle());
    Steps(2);
    const auto next = MakeNow(kKeeper, {5, 5});
    EXPECT_EQ(next->GetRootNode()->GetNode(), node) << "the same copy";
    Steps(5);
    EXPECT_EQ(Place(*next), (Vector3{5, 5, 5}));
    EXPECT_EQ(next->GetDirection(), 0);
    EXPECT_TRUE(ends.empty() && turns.empty());
}

TEST_F(Figures, TheCacheKeepsSomeAndGivesTheNewestFirst) {
    const std::shared_ptr<FastObjectFactory> models = objects->GetFactory(core::ObjectType::eModelObject);
    models->SetCacheMax(0);
    // Set before the limit: no machine has so much memory, so none counts as big here. The value
    // is static and outlives the test, hence the 2048 at the end.
    ObjectConfig::s_fBigMemoryMB = 1e9f;
    models->SetCacheMax(2);
    std::vector<engine::Handle<engine::Node>> nodes;
    std::vector<std::uint32_t> handles;
    for (int i = 0; i < 3; ++i) {
        const auto keeper = MakeNow(kKeeper);
        nodes.emplace_back(keeper->GetRootNode()->GetNode());
        handles.push_back(keeper->GetDisplayHandle());
    }
    // Deleted one by one with steps between, so the order is fixed: 0 and 1 fill the cache, and 2
    // finds it full and ends.
    for (const std::uint32_t handle : handles) {
        objects->DeleteDisplayObject(handle);
        Steps(2);
    }
    EXPECT_EQ(objects->ObjectCacheNums(), 2);
    EXPECT_FALSE(nodes[2]) << "there was no room";
    // The newer of the two comes first. Its figure lives on, which is why this node outlasts the
    // clearing below and nodes[0] doesn't.
    EXPECT_EQ(MakeNow(kKeeper)->GetRootNode()->GetNode(), nodes[1].Get());
    objects->OnLowMemoryCallback();
    Step();
    EXPECT_FALSE(nodes[0]);
    EXPECT_TRUE(nodes[1]) << "what lives stays";
    ObjectConfig::s_fBigMemoryMB = 2048;
}

TEST_F(Figures, WhatSoonEndsItselfIsNotUsedAgain) {
    resource::RegisterComponentTypes();
    // Raised after its last use in a pass, so the second part gets the id 414 and a template of
    // its own.
    int effect = 413;
    for (const resource::ScriptFields& part :
         {resource::ScriptFields{&engine::TypeOf<render::OnTimeDestroy>()},
          resource::ScriptFields{&engine::TypeOf<render::TrailBehaviour>(),
                                 {{.name = "AutoDestruct", .token = resource::TypedValue::kBool, .value = true}}}}) {
        resource::ScriptBehaviourConstructor component;
        component.script = part;
        resource::TemplateWriter writer;
        writer.AddComponent(writer.AddNode({.name = "flash"}), component);
        Loads::Add(effect, nullptr, "", resource::ResType::eEffect);
        resource::s_files[table->GetResInfo(effect)->GetFullUrl()] = writer.Write();
        const std::uint32_t id = objects->CreateFrameworkObject({}, objects->BuildResourceInfo(effect++, {}));
        Steps(3);
        ASSERT_TRUE(objects->GetFrameworkObject(id)->IsInited());
        objects->ReleaseFrameworkObject(id);
        // A copy with such a part could vanish while it waits in the cache or soon after its next
        // use, so it must not be kept.
        EXPECT_EQ(objects->ObjectCacheNums(), 0) << part.type->name;
    }
}

/// An effect with sprites of all kinds.
class SpriteEffectTest : public Figures {
protected:
    // Children take their places in the order they are added: spark 0, smoke 1, ribbon 2, ring 3,
    // late 4, glow 5, link 6. kLate counts on this, so a new sprite belongs behind late.
    SpriteEffectTest() {
        resource::RegisterComponentTypes();
        const int root = writer.AddNode({.name = "hit"});
        using Fields = std::vector<resource::ScriptFields::Field>;
        const Fields four{{.name = "m_iRowNum", .token = resource::TypedValue::kInt, .value = 2},
                          {.name = "m_iColNum", .token = resource::TypedValue::kInt, .value = 2}};
        const Fields part{{.name = "v_PixelNum", .token = resource::TypedValue::kVector2, .value = Vector2{64, 64}}};
        AddSprite<render::SpriteAni_n>({.name = "spark", .parent = root}, four);
        AddSprite<render::SpriteAni_s>({.name = "smoke", .parent = root}, four);
        AddSprite<render::SpriteSkinArea_o>({.name = "ribbon", .parent = root}, part);
        engine::Value::List corners;
        for (Vector3 corner : engine::SharedPrimitive(engine::Primitive::Quad)->Vertices()) corners.push_back(corner);
        AddSprite<render::MeshSize>({.name = "ring", .parent = root}, {{.name = "m_vVertex",
                                                                        .token = resource::ScriptFields::kList,
                                                                        .element = resource::TypedValue::kVector3,
                                                                        .value = corners}});
        AddSprite<render::SpriteArea_o>({.name = "late", .parent = root, .active = false}, part);
        // Node and component are added apart because the link needs the ids of both, and they must
        // exist before it is written.
        const int glow = writer.AddNode({.name = "glow", .parent = root});
        const int area = AddSprite<render::SpriteArea_o>(glow, part);
        AddSprite<render::SpriteLink_o>(
            {.name = "link", .parent = root},
            {{.name = "m_LinkObj", .token = resource::ScriptFields::kObject, .ids = {glow}},
             {.name = "m_SpriteArea", .token = resource::ScriptFields::kObject, .ids = {area}}});
        Add(kHit, nullptr, "", resource::ResType::eEffect)->m_ResExr = 1;
        resource::s_files[table->GetResInfo(kHit)->GetFullUrl()] = writer.Write();
    }
    template <class T>
    int AddSprite(int node, std::vector<resource::ScriptFields::Field> fields = {}) {
        const int paint = writer.AddMaterial({.name = "paint", .shaderId = resource::FakeRegistries::kShader});
        writer.AddRenderer(node, {.primitive = engine::Primitive::Quad, .material = paint});
        resource::ScriptBehaviourConstructor component;
        component.script = {&engine::TypeOf<T>(), std::move(fields)};
        return writer.AddComponent(node, component);
    }
    template <class T>
    int AddSprite(const resource::TemplateWriter::Node& node, std::vector<resource::ScriptFields::Field> fields = {}) {
        return AddSprite<T>(writer.AddNode(node), std::move(fields));
    }

    static std::string Look(const engine::Node& node) {
        std::string look = "\n" + node.name;
        if (!node.ActiveSelf()) return look + " is off";
        if (const auto* renderer = node.GetComponent<engine::Renderer>()) {
            const engine::Mesh& mesh = *node.GetComponent<engine::MeshFilter>()->SharedMesh();
            const engine::Material& paint = *renderer->SharedMaterial();
            look += testing::PrintToString(std::tuple(renderer->IsEnabled(), mesh.Vertices(), mesh.UV(), mesh.Colors(),
                                                      paint.GetColor("_TintColor"), paint.GetTextureScale("_MainTex"),
                                                      paint.GetTextureOffset("_MainTex")));
        }
        for (const engine::Transform* child : node.GetTransform().Children()) look += Look(child->GetNode());
        return look;
    }
    // Tries the three fields on each component, also in nodes that are off, and ignores what
    // SetField returns, since a component needn't have them. The list is copied so that the loop
    // doesn't rest on it staying unchanged.
    static void Change(engine::Node& node) {
        for (engine::Component* part : std::vector(node.Components()))
            for (const auto& [field, value] : std::initializer_list<std::pair<const char*, engine::Value>>{
                     {"V_Color", engine::Color{1, 0, 0, 0.5f}}, {"V_Size", Vector3{3, 2, 1}}, {"m_CycleTime", 9}})
                engine::SetField(part->GetType(), part, field, value);
        for (const engine::Transform* child : node.GetTransform().Children()) Change(child->GetNode());
    }

    static constexpr int kHit = 430;
    static constexpr int kLate = 4;  ///< its place among the children
    resource::TemplateWriter writer;
};

TEST_F(SpriteEffectTest, SpritesBeginAnewWithEachUse) {
    std::string first;
    const engine::Node* copy = nullptr;
    std::size_t meshes = 0, materials = 0;
    for (int life = 1; life <= 4; ++life) {
        SCOPED_TRACE(life);
        const std::uint32_t id = objects->CreateFrameworkObject({}, objects->BuildResourceInfo(kHit, {}));
        const auto effect = std::dynamic_pointer_cast<ObjectWrapper>(objects->GetFrameworkObject(id));
        ASSERT_TRUE(effect && StepUntil([&] { return effect->IsInited(); }));
        engine::Node& node = *effect->GetNode();
        Step();
        // Taken while late is still off; the second half follows after it was switched on. In
        // later lives the text matches the first only if late is off again at the start.
        std::string look = Look(node);
        node.GetTransform().Child(kLate)->GetNode().SetActive(true);
        Steps(2);
        look += Look(node);
        if (life == 1) first = look, copy = &node;
        EXPECT_EQ(look, first);
        EXPECT_EQ(&node, copy);
        Change(node);
        Steps(3);
        EXPECT_NE(Look(node), look);
        objects->ReleaseFrameworkObject(id);
        Steps(2);
        engine::PrivateCopies::Sweep();
        // Counted after the second life, so what is made once doesn't look like growth. A mesh or
        // material left behind by each use would raise the number by 2 until the end.
        if (life == 2)
            meshes = engine::FindObjects<engine::Mesh>().size(),
            materials = engine::FindObjects<engine::Material>().size();
    }
    EXPECT_EQ(engine::FindObjects<engine::Mesh>().size(), meshes);
    EXPECT_EQ(engine::FindObjects<engine::Material>().size(), materials);
}

}  // namespace
}  // namespace object
