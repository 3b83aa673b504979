/*
 * Checks the plain data behind shown objects and the rules around it: how a DisplayInfo is copied,
 * reset and stored, which camera layer a world gets, how a DisplayElement reports its end and how
 * a PickResult chooses its best item. Nothing is rendered; the tests work on the objects directly,
 * with a memory stream for the stored form and a minimal element for the listeners.
 */
#include <gtest/gtest.h>

#include "core/stream/QelmarStream.h"
#include "engine/log/Error.h"
#include "object/info/DisplayCreateParam.h"
#include "object/info/DisplayElement.h"
#include "object/info/PickResult.h"
#include "render/graph/LightmapInfo.h"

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
    // The name goes along, but the colour stays white and the caller's object stays behind.
    info.CopyTo(&copy, false);
    EXPECT_EQ(copy.m_strResName, "keeper");
    EXPECT_EQ(copy.m_color, (engine::Color{1, 1, 1, 1})) << "a copy has its own colours";
    EXPECT_TRUE(copy.m_userObject.IsNone());

    info.Initialize();
    EXPECT_FALSE(info.m_strResName);
    EXPECT_FALSE(info.m_bUseCollider || info.m_bMergedEquip);
    // The empty value is -1 and not 0, so a reset that merely zeroed the fields would fail.
    EXPECT_EQ(info.m_nLightmapA, -1);
    EXPECT_TRUE(info.m_userObject.IsNone());
}

TEST(DisplayInfoTest, SceneFilesHoldIt) {
    DisplayInfo info;
    info.m_strName = "buoy";
    info.m_strResName = "buoy_red";
    info.m_uResID = 411;
    info.m_pos = {1, 2, 3};
    info.m_nShaderId = 200;
    info.m_eObjectType = core::ObjectType::eSceneObject3D;
    info.m_eResType = resource::ResType::eTex;
    info.m_eWorldType = WorldType::eCutSceneWorld;
    info.m_eCameraLayer = core::CameraLayer::eCL_SceneModel;
    info.m_nShowDelayMax = 900;
    info.m_lightmaps = {std::make_shared<render::LightmapInfo>(), std::make_shared<render::LightmapInfo>()};
    // Only the second entry is marked, which shows that the order of the list survives too.
    info.m_lightmaps[1]->lightmapIndex = 7;
    core::QelmarStream written;
    info.Transfer(written);
    const auto bytes = std::make_shared<core::Bytes>(*written.GetMemoryStream());

    DisplayInfo read;
    core::QelmarStream stream(bytes, true);
    // The same method reads or writes, depending on the stream, so both directions share one order
    // of fields.
    read.Transfer(stream);
    EXPECT_EQ(stream.GetRemaining(), 0u);
    ASSERT_EQ(read.m_lightmaps.size(), 2u);
    EXPECT_EQ(read.m_lightmaps[1]->lightmapIndex, 7);
    // Writing what was read must give the same bytes again. That covers the fields that aren't
    // compared one by one.
    core::QelmarStream again;
    read.Transfer(again);
    EXPECT_EQ(*again.GetMemoryStream(), *bytes);

    (*bytes)[bytes->size() - 2 * render::LightmapInfo::Length() - 1] = 0x7f;  // the highest byte of their number
    // The lightmaps end the data and their number stands right before them, lowest byte first.
    // With 0x7f on top the number is huge but not negative, and reading must throw instead of
    // trusting it.
    core::QelmarStream damaged(bytes, true);
    EXPECT_THROW(read.Transfer(damaged), engine::DataError);
    // An id of 200 was stored without complaint above; this one has to be refused on writing.
    info.m_nShaderId = 30402;
    EXPECT_THROW(info.Transfer(written), engine::DataError);
}

TEST(DisplayInfoTest, TheCameraLayerFollowsTheWorld) {
    // A fresh request has a world of its own by default, and there the flag alone decides between
    // the two layers.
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

// The least that makes a DisplayElement concrete. It never becomes ready, so its end is tested
// without anything loaded.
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
    // The first listener destroys the element again from within and then throws. The inner call
    // must not tell anyone a second time, and the throw must not keep the second listener from its
    // turn, so told ends at 2.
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
    // Both 30s beat the 20, but the later one doesn't replace the earlier, so an equal weight
    // isn't enough to become the best.
    for (const int weight : {20, 30, 30}) {
        items.push_back(std::make_shared<PickResultItem>());
        items.back()->PickWeight = weight;
        result.Add(items.back());
    }
    // Adding an item twice leaves the list at three entries.
    result.Add(items[1]);
    EXPECT_EQ(result.m_best, items[1]);
    EXPECT_EQ(result.m_items, items);
}

}  // namespace
}  // namespace object
