#include <gtest/gtest.h>

#include "engine/log/Error.h"
#include "object/info/DisplayCreateParam.h"
#include "object/info/DisplayElement.h"
#include "object/info/PickResult.h"

namespace object {
namespace {

using core::WorldType;
using render::DisplayInfo;

TEST(DisplayInfoTest, ASecondLifeKnowsNothingOfTheFirst) {
    DisplayInfo info;
    info.m_strResName = "keeper";
    info.m_bUseCollider = info.m_bMergedEquip = true;
    info.m_nLightmapA = 4;
    info.m_userObject = "caller";
    info.m_color = {1, 0, 0, 1};
    DisplayInfo copy;
    info.CopyTo(&copy, false);
    EXPECT_EQ(copy.m_strResName, "keeper");
    EXPECT_EQ(copy.m_color, (engine::Color{1, 1, 1, 1})) << "a copy has its own colours";
    EXPECT_TRUE(copy.m_userObject.IsNone());

    info.Initialize();
    EXPECT_FALSE(info.m_strResName);
    EXPECT_FALSE(info.m_bUseCollider || info.m_bMergedEquip);
    EXPECT_EQ(info.m_nLightmapA, -1);
    EXPECT_TRUE(info.m_userObject.IsNone());
}

TEST(DisplayInfoTest, TheCameraLayerFollowsTheWorld) {
    DisplayCreateParam request;
    EXPECT_EQ(request.GetCameraLayer(true), core::CameraLayer::eCL_Default);
    EXPECT_EQ(request.GetCameraLayer(false), core::CameraLayer::eCL_Transparent);
    const std::pair<WorldType, int> kLayers[] = {{WorldType::eUIWorld, 0},         {WorldType::eCutSceneWorld, 17},
                                                 {WorldType::eSmallPhotoWorld, 9}, {WorldType::eCustomWorld3, 16},
                                                 {WorldType::ePosteffectWorld, 0}, {WorldType::eDynamicSceneWorld, 8}};
    for (const auto& [world, layer] : kLayers) {
        request.m_eWorldType = world;
        EXPECT_EQ(static_cast<int>(request.GetCameraLayer(true)), layer) << static_cast<int>(world);
    }
}

class Lamp : public DisplayElement {
public:
    explicit Lamp(std::shared_ptr<DisplayInfo> info)
        : DisplayElement(1, std::move(info), core::ObjectType::eModelObject, {}) {}
    bool IsInited() const override { return false; }
    bool FrameUpdate(float, float) override { return true; }
    void ApplyPosition() override {}
};

TEST(DisplayElementTest, TellsOfItsEndOnceWhateverListenersDo) {
    Lamp lamp(std::make_shared<DisplayInfo>());
    int told = 0;
    lamp.AddRealDestroyListener([&](DisplayElement& element) {
        ++told;
        element.Destroy();
        throw engine::Error("a listener broke");
    });
    lamp.AddRealDestroyListener([&](DisplayElement&) { ++told; });
    lamp.Destroy();
    EXPECT_EQ(told, 2);
    EXPECT_FALSE(lamp.IsUpdateEnabled());
    EXPECT_FALSE(lamp.IsShow());
}

TEST(PickResultTest, TheFirstOfTheHeaviestIsTheBest) {
    PickResult result;
    result.Reset(WorldType::eTrueWorld, {});
    std::vector<std::shared_ptr<PickResultItem>> items;
    for (const int weight : {20, 30, 30}) {
        items.push_back(std::make_shared<PickResultItem>());
        items.back()->PickWeight = weight;
        result.Add(items.back());
    }
    result.Add(items[1]);
    EXPECT_EQ(result.m_best, items[1]);
    EXPECT_EQ(result.m_items, items);
}

}  // namespace
}  // namespace object
