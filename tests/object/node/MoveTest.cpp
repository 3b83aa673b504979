#include <gmock/gmock.h>

#include "core/questions/SceneProxy.h"
#include "object/info/ObjectConfig.h"
#include "object/node/FastObjectFactory.h"
#include "object/registry/Figures.h"
#include "render/effectparts/SpriteAnimation.h"
#include "render/effectparts/TimedParts.h"
#include "render/ribbons/TrailBehaviour.h"
#include "resource/components/ScriptBehaviourConstructor.h"
#include "resource/components/Types.h"
#include "resource/template/TypedValue.h"

namespace object {
namespace {

using engine::Vector3;
using testing::ElementsAre;

/// The ground rises with x.
class Hill : public core::NoScene {
public:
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
    Steps(2);
    EXPECT_EQ(Place(*walker), (Vector3{1, 1, 0}));
    walker->SetMoveSpeed(8);
    EXPECT_EQ(Place(*walker), (Vector3{1, 1, 0}));
    Step();
    EXPECT_THAT(ends, ElementsAre(Vector3{2, 2, 0}));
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
    walker->GetRootNode()->Go({{2, 0, 0}, {2, 0, -2}}, 8, 0.125f);
    EXPECT_EQ(walker->GetMovePath().size(), 3u);
    Steps(3);
    EXPECT_EQ(Place(*walker), (Vector3{2, 2, -1}));
    Steps(3);
    EXPECT_THAT(ends, ElementsAre(Vector3{2, 2, -2}));
    EXPECT_THAT(turns, ElementsAre(testing::FloatNear(90, 0.01f), testing::FloatNear(180, 0.01f)));
    EXPECT_TRUE(walker->GetMovePath().empty());

    turns.clear();
    walker->SetDirection(190);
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
    ObjectConfig::s_fBigMemoryMB = 1e9f;
    models->SetCacheMax(2);
    std::vector<engine::Handle<engine::Node>> nodes;
    std::vector<std::uint32_t> handles;
    for (int i = 0; i < 3; ++i) {
        const auto keeper = MakeNow(kKeeper);
        nodes.emplace_back(keeper->GetRootNode()->GetNode());
        handles.push_back(keeper->GetDisplayHandle());
    }
    for (const std::uint32_t handle : handles) {
        objects->DeleteDisplayObject(handle);
        Steps(2);
    }
    EXPECT_EQ(objects->ObjectCacheNums(), 2);
    EXPECT_FALSE(nodes[2]) << "there was no room";
    EXPECT_EQ(MakeNow(kKeeper)->GetRootNode()->GetNode(), nodes[1].Get());
    objects->OnLowMemoryCallback();
    Step();
    EXPECT_FALSE(nodes[0]);
    EXPECT_TRUE(nodes[1]) << "what lives stays";
    ObjectConfig::s_fBigMemoryMB = 2048;
}

TEST_F(Figures, WhatSoonEndsItselfIsNotUsedAgain) {
    resource::RegisterComponentTypes();
    int effect = 413;
    for (const resource::ScriptFields& part :
         {resource::ScriptFields{&engine::TypeOf<render::OnTimeDestroy>()},
          resource::ScriptFields{&engine::TypeOf<render::SpriteAni_o>()},  // plays from its beginning only once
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
        EXPECT_EQ(objects->ObjectCacheNums(), 0) << part.type->name;
    }
}

}  // namespace
}  // namespace object
