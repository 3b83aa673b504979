/*
 * Checks how animation items rebuild their key curves for other values, times and speeds. Each
 * test fills an item with keys and scaling data, lets it build a curve and compares the keys as
 * text. In the second test one item sets the pace: its standard curve has to be built first and is
 * then handed to the item that follows it.
 */
#include <gtest/gtest.h>

#include "ui/tween/UIAnimationGroup.h"

namespace ui {
namespace {

std::string Show(const engine::Curve& curve) {
    std::string text;
    for (const engine::Keyframe& key : curve.Keys())
        text += std::to_string(std::lround(key.time * 10)) + ":" + std::to_string(std::lround(key.value * 10)) + " ";
    return text;
}

TEST(CurvesTest, ScriptsStretchCurves) {
    // The first row turns 0 to 1 into 10 to 30, and the time grows from 1 to 20 as the way does.
    // The second keeps its times. The third ends where it begins, so there is no way to stretch:
    // times and values are doubled by the factors instead, and 0.5 at 0.5 becomes 1 at 1.
    const struct {
        const char* what;
        MyUIAnimationItemScaleData scale;
        float end;  ///< of the curve, which begins with 0
        const char* built;
    } cases[] = {{"to other values", {}, 1, "0:100 100:200 200:300 "},
                 {"in the same time", {}, 1, "0:100 5:200 10:300 "},
                 {"a flat one by factors", {}, 0, "0:0 10:10 20:0 "}};
    int row = 0;
    for (const auto& [what, unused, end, built] : cases) {
        MyUIAnimationItemStruct item;
        item.isFix = false;
        item.isAllScale = true;
        item.scaleData = std::make_shared<MyUIAnimationItemScaleData>();
        item.scaleData->valFrom = 10;
        item.scaleData->valTo = 30;
        item.scaleData->isFixTime = row == 1;
        item.scaleData->timeScale = 2;
        item.scaleData->speedScale = 2;
        item.curves = std::make_shared<engine::Curve>(
            std::vector<engine::Keyframe>{{.time = 0}, {.time = 0.5f, .value = 0.5f}, {.time = 1, .value = end}});
        item.BuildTargetCurve(nullptr);
        EXPECT_EQ(Show(*item.targetCurve), built) << what;
        ++row;
    }
}

TEST(CurvesTest, OtherPropertiesFollowTheOneThatKeepsItsSpeed) {
    auto make = [](bool isStandard, std::vector<engine::Keyframe> keys) {
        auto item = std::make_shared<MyUIAnimationItemStruct>();
        item->isFix = false;
        item->isPartExtend = true;
        item->partExtendData = std::make_shared<MyAnimationItemPartExtendData>();
        item->partExtendData->isStandard = isStandard;
        auto section = std::make_shared<MyUIAnimationSectionStruct>();
        // The section ends at key 1, whose value becomes 3. Keys behind it are shifted, not
        // stretched.
        section->extendKey = 1;
        section->valTo = 3;
        section->isFixSpeed = isStandard;
        item->partExtendData->sections = {section};
        item->curves = std::make_shared<engine::Curve>(std::move(keys));
        return item;
    };
    const auto leader = make(true, {{.time = 0}, {.time = 1, .value = 1}, {.time = 2, .value = 2}});
    const auto standard = leader->BuildStandardCurve();
    // Up to key 1 the way grows from 1 to 3 and so does the time. The last key keeps its distance
    // of 1 in both and lands at 4.
    EXPECT_EQ(Show(*standard), "0:0 30:30 40:40 ") << "three times the way takes three times as long";
    const auto follower = make(false, {{.time = 0}, {.time = 1}, {.time = 2}, {.time = 3, .value = 1}});
    follower->BuildTargetCurve(standard);
    // Keys 1 and 2 take their times, 3 and 4, from the standard curve. The last has no partner
    // there and stays 1 second behind the one before it.
    EXPECT_EQ(Show(*follower->targetCurve), "0:0 30:30 40:30 50:40 ") << "it has a key more";
    const auto flat = make(true, {{.time = 0}, {.time = 1}});
    EXPECT_EQ(Show(*flat->BuildStandardCurve()), "0:0 10:30 ") << "without a way there is no speed";
}

}  // namespace
}  // namespace ui
