/*
 * Checks that an object of the scene can be made from a picture, without a model. Quarry makes
 * Stones, and a Stone asked for its copy only notes that it waits; the test delivers the node
 * later through Hew. The path runs from creation through waiting to failure or binding, and on to
 * release, after which a new stone takes the same node over.
 */
#include <gtest/gtest.h>

#include "engine/graphics/Texture.h"
#include "object/node/EffectObjectWrapper.h"
#include "object/registry/Figures.h"

namespace object {
namespace {

using core::ObjectType;

/// A stone, made of a picture some time after that is loaded.
class Stone : public SceneObjectWrapper {
public:
    Stone(std::uint32_t id, std::shared_ptr<render::DisplayInfo> info, DisplayCreateCallback onCreated)
        : SceneObjectWrapper(id, std::move(info), ObjectType::eSceneObject3D, std::move(onCreated)) {
        isSimple_ = true;
    }
    // Called here because virtual calls from the base destructor would no longer reach Stone's
    // ReturnCopy.
    ~Stone() override { Destroy(); }
    // An empty name binds no node at all, which counts as failure.
    void Hew(const std::string& name) { Bind(name.empty() ? nullptr : engine::Create<engine::Node>(name)); }
    bool isWaiting = false;

protected:
    // Returns without a copy, which leaves the stone waiting until Hew binds one.
    void MakeCopy(resource::ResourceItem& /*picture*/) override { isWaiting = true; }
    void ReturnCopy(resource::ResourceItem& /*picture*/, const engine::Handle<engine::Node>& copy) override {
        if (copy) engine::DestroyImmediate(copy.Get());
    }
};

class Quarry : public FastObjectFactory {
public:
    Quarry() : FastObjectFactory(ObjectType::eSceneObject3D, "stones") {}

protected:
    std::shared_ptr<DisplayElement> NewObject(std::uint32_t id, std::shared_ptr<render::DisplayInfo> info,
                                              const DisplayCreateCallback& onCreated) override {
        return std::make_shared<Stone>(id, std::move(info), onCreated);
    }
};

TEST_F(Figures, ThingsOfASceneNeedNoModel) {
    objects->SetFactory(ObjectType::eSceneObject3D, std::make_shared<Quarry>());
    int created = 0;
    const auto make = [&] {
        const auto info = render::DisplayInfo::Take();
        info->m_uResID = kLantern;
        info->m_eObjectType = ObjectType::eSceneObject3D;
        info->m_pos = {3, 0, 0};
        const std::uint32_t id = objects->CreateFrameworkObject(
            [&](DisplayElement&, int, const std::shared_ptr<engine::Record>&) { ++created; }, info);
        return std::dynamic_pointer_cast<Stone>(objects->GetFrameworkObject(id, true));
    };
    std::vector<std::shared_ptr<Stone>> stones;
    for (int i = 0; i < 9; ++i) stones.push_back(make());
    ASSERT_TRUE(StepUntil([&] { return stones.back()->isWaiting; }));
    // Two steps more give a wrong failure time to appear while the stones still wait.
    Steps(2);
    EXPECT_FALSE(stones[0]->HasFailed()) << "there is none yet";
    EXPECT_EQ(created, 0);
    stones[1]->Hew("");
    EXPECT_TRUE(stones[1]->HasFailed());

    stones[0]->Hew("stone");
    const engine::Handle<engine::Node> node = stones[0]->GetNode();
    ASSERT_TRUE(node);
    // Counts stone 0 alone: the failed stone 1 has not called back.
    EXPECT_EQ(created, 1);
    EXPECT_EQ(node->GetTransform().Position().x, 3);
    EXPECT_FALSE(stones[0]->GetOption());
    stones[0]->SetShow(false);
    EXPECT_FALSE(node->ActiveSelf());
    stones[0]->SetShow(true);
    EXPECT_TRUE(node->ActiveSelf());
    // What it doesn't have does no harm.
    stones[0]->SetVecColor(1, 0, 0);
    stones[0]->SetUpdateScale(2);
    stones[0]->SetGray(true);
    stones[0]->SetCastOutline(true, {});
    stones[0]->SetWorldType(core::WorldType::eCutSceneWorld);

    objects->ReleaseFrameworkObject(stones[0]->GetId(), true);
    EXPECT_FALSE(node->ActiveSelf());
    // No Hew is needed here: the node of stone 0 comes from the cache and counts as a second
    // creation, though seven other stones still wait for theirs.
    const std::shared_ptr<Stone> next = make();
    Step();
    EXPECT_EQ(next->GetNode(), node.Get()) << "a second life";
    EXPECT_TRUE(node->ActiveSelf());
    EXPECT_EQ(created, 2);
}

}  // namespace
}  // namespace object
