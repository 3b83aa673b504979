/*
 * Draws floating numbers, pictures, bars, frame effects and texts into a small view and checks
 * pixels, counts and log lines. The fixture paints an atlas, registers its two pictures with a
 * FloatStringManager and leaves the rest to the tests, which fill holders or start flow effects.
 * Draw then moves the clock on, updates the manager and takes the picture whose points See and At
 * read. With the usual camera the world's origin lies at pixel (160, 90), y goes up and a unit is
 * 20 pixels, so expected points can be worked out by hand. A test that plays a named effect has to
 * call LoadClips first.
 */
#include <gmock/gmock.h>

#include "object/floating/FloatStringManager.h"
#include "object/floating/Types.h"
#include "object/quads/WorldPicture.h"

namespace object {
namespace {

using core::CombineType;
using core::eBoneName;
using engine::Color32;
using engine::Vector2;
using engine::Vector3;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

constexpr Color32 kRed(255, 0, 0, 255), kGreen(0, 255, 0, 255), kBlue(0, 0, 255, 255), kWhite(255, 255, 255, 255);

/// An atlas of 32 by 32 pixels with two pictures of 16 by 16: 1 is red above green, 2 is a frame of 4 pixels with
/// another colour in each corner, white in the middle.
class FloatingTest : public WorldPicture {
protected:
    FloatingTest() {
        RegisterFloatingTypes();
        floats.InitSingleton();
        auto* atlas = Filled({}, 32, 32);
        Paint(*atlas, 0, 0, 16, 8, kRed);
        Paint(*atlas, 0, 8, 16, 8, kGreen);
        // The white square goes down before its corners, because it would cover them if it were
        // painted later.
        Paint(*atlas, 16, 0, 16, 16, kWhite);
        Paint(*atlas, 16, 0, 4, 4, kRed);
        Paint(*atlas, 28, 0, 4, 4, kGreen);
        Paint(*atlas, 16, 12, 4, 4, kBlue);
        Paint(*atlas, 28, 12, 4, 4, {});
        atlas->Apply();
        look = engine::Create<engine::Material>(engine::Shader::Find("Unlit/Transparent Colored"));
        look->SetMainTexture(atlas);
        floats.SetImageSprites({Sprite(1, 0), Sprite(2, 16)}, look, CombineType::eCT_ImageTrans);
    }
    /// Rows from the top.
    static void Paint(engine::Texture2D& atlas, int x, int y, int width, int height, Color32 color) {
        // SetPixels counts rows from the bottom, so y is turned round: the red half with y 0 and
        // height 8 starts at row 32 - 0 - 8 = 24.
        atlas.SetPixels(x, atlas.Height() - y - height, width, height,
                        std::vector(static_cast<std::size_t>(width * height), color));
    }
    // The border of 4 is as wide as the painted corners, so a picture that is stretched between
    // its borders keeps each corner whole.
    static std::shared_ptr<FloatSpriteInfo> Sprite(int id, int x) {
        auto data = std::make_shared<ui::UISpriteData>();
        data->SetRect(x, 0, 16, 16);
        data->SetBorder(4, 4, 4, 4);
        auto info = std::make_shared<FloatSpriteInfo>();
        info->SetSprite(id, data, 32, 32);
        return info;
    }

    /// "rise" goes up by two units within a second.
    void LoadClips() {
        auto clip = std::make_shared<core::AnimClipData>();
        clip->name = "rising";
        // Besides the rise the clip holds a rotation that would tip the pictures over if it were
        // applied, and a curve without keys that must do no harm.
        core::AnimCurveData turn, rise;
        turn.propertyName = "m_LocalRotation.x";
        turn.keys = {{0, 9}, {1, 9}};
        rise.propertyName = "m_LocalPosition.y";
        rise.keys = {{0, 0}, {1, 2}};
        core::AnimCurveData empty = rise;
        empty.keys.clear();
        clip->curves = {turn, rise, empty};
        FlowEffectData data;
        data.clips = {clip};
        core::QelmarStream stream;
        data.Write(stream);
        // The compressed bytes have to lie under the resource's own URL before clips.Load asks for
        // 34.
        resource::s_files[Add(34, nullptr, "", resource::ResType::eFloatString)->GetFullUrl()] =
            core::ZlibUtil::CompressBuffer(*stream.GetMemoryStream());
        // The table links two names: tests ask for "rise", while the clip itself is called
        // "rising".
        EXPECT_EQ(tables.GetHolder(static_cast<int>(core::CsvKind::eFloatString))
                      ->LoadFromText("控制列,name,clip\n,name,clip\n,string,string\n,,\n,rise,rising\n"),
                  core::CsvLoadResult::eNone);
        clips.Load({.id = 34});
        // A failed ASSERT leaves only this method, so the calling test would still go on.
        ASSERT_TRUE(StepUntil([&] { return clips.IsThere(); }));
        floats.OnEngineInitedAndProLoadResLoaded();
    }
    // The clock starts at 1 and runs on through all draws of a test. Without seconds the manager
    // is updated but no time passes.
    void Draw(const char* name, float seconds = 0) {
        time += seconds;
        floats.Update(time, seconds);
        Take(name);
    }

    FloatStringManager floats;
    resource::ResourceRef clips;
    engine::Material* look;
    double time = 1;
};

TEST_F(FloatingTest, NumbersRiseUprightFromWhereTheTargetWas) {
    LoadClips();
    const auto keeper = MakeNow(kKeeper);
    keeper->GetRootNode()->SetShow(false);
    floats.SetFlowEffect({1, 1}, "rise", keeper.get(), eBoneName::eMax_Bone, {0, 1, 0});
    // See gives a letter for the colour at each point and a dot where nothing was drawn. The
    // offset of one unit puts the middle of the row at y 90 + 20 = 110, so red fills 110 to 118
    // and green 102 to 110.
    Draw("number");
    // The row is centred: two pictures of 16 pixels. One unit is 20 pixels.
    EXPECT_EQ(See({{147, 114}, {147, 106}, {172, 114}, {172, 106}}), "rgrg");
    EXPECT_EQ(See({{142, 110}, {178, 110}, {160, 120}, {160, 98}}), "....");
    // Five units are 100 pixels, so a number that followed its target would leave x 160.
    keeper->SetPosXYZ({5, 0, 0});
    // Half of the clip is one unit: the middle climbs from 110 to 130, red is now at 134 and green
    // at 126.
    Draw("number-risen", 0.5f);
    EXPECT_EQ(See({{160, 134}, {160, 126}, {160, 106}}), "rg.") << "it stays where the blow fell";
    Draw("number-last", 0.5f);
    EXPECT_EQ(See({{160, 154}}), "r");
    // This is 1.1 seconds in, past the last key at 1. The number vanishes in this update but is
    // still counted, and only the next update takes it off the list.
    Draw("number-over", 0.1f);
    EXPECT_EQ(See({{160, 154}}), ".");
    EXPECT_EQ(floats.GetActiveFloatStringCount(), 1);
    Draw("number-over", 0.1f);
    EXPECT_EQ(floats.GetActiveFloatStringCount(), 0);
}

TEST_F(FloatingTest, AHundredNumbersTakeAHandfulOfCalls) {
    LoadClips();
    core::LogLines log;
    // Picture 9 isn't in the atlas, which is logged. The next call names a clip that the table
    // doesn't have.
    floats.SetFlowEffect({1, 9}, "rise", nullptr);
    EXPECT_THAT(log.Take(), Contains(HasSubstr("图集中没有找到对应信息:9")));
    floats.SetFlowEffect({1}, "fall", nullptr);
    // The places form a grid inside the view. The row comes from a whole-number division before
    // the cast: i = 30 gives column 4 and row 2, so x is -2 and y is -3.
    for (int i = 0; i < 200; ++i)
        floats.SetFlowEffect({1, 2, 1, 2}, "rise", nullptr, eBoneName::eMax_Bone,
                             {static_cast<float>(i % 13) - 6, static_cast<float>(i / 13) / 2 - 4, 0});
    // Far fewer than the 200 calls of the loop stay active, so the manager doesn't grow with each
    // call.
    EXPECT_EQ(floats.GetActiveFloatStringCount(), 121);
    Draw("hundred");
    // Each sheet costs one draw call, however many numbers share it.
    EXPECT_EQ(floats.SheetCount(), 7);
    EXPECT_EQ(engine::Frame::Costs().drawCalls, 7);
}

TEST_F(FloatingTest, WhatIsBehindTheCameraIsNotSeen) {
    // Only a camera with perspective can tell this: a point behind it would be mirrored into the
    // view by the division by depth.
    cameras.GetMainCamera()->orthographic = false;
    const auto holder = floats.CreateHolder();
    const auto sprite = floats.CreateImageSprite();
    sprite->SetSpriteIndex(1);
    holder->AddSprite(sprite);
    holder->SetTarget(nullptr, eBoneName::eMax_Bone, {0, 0, 0});
    Draw("before");
    EXPECT_EQ(floats.SheetCount(), 1);
    holder->SetTarget(nullptr, eBoneName::eMax_Bone, {0, 0, -20});
    Draw("behind");
    EXPECT_EQ(floats.SheetCount(), 0);
}

TEST_F(FloatingTest, HoldersCarryPicturesAboveAFigure) {
    const auto keeper = MakeNow(kKeeper);
    keeper->GetRootNode()->SetShow(false);
    // The sliced picture grows from its lower left corner at (160, 90), so 40 by 30 covers x 160
    // to 200 and y 90 to 120.
    const auto holder = floats.CreateHolder();
    holder->SetTarget(keeper.get(), eBoneName::eMax_Bone, {});
    const auto sliced = floats.CreateSlicedSprite();
    sliced->SetSpriteIndex(2);
    sliced->SetWidth(8);
    EXPECT_EQ(sliced->Width(), 16) << "never smaller than its picture";
    sliced->SetWidth(40);
    sliced->SetHeight(30);
    holder->AddSprite(sliced);
    const auto plain = floats.CreateImageSprite();
    plain->SetSpriteIndex(1);
    // The second index replaces the first, so the frame has to appear here and not red above
    // green.
    plain->SetSpriteIndex(2);
    // The left edge lands at 160 - 40 = 120 and the middle at 90 + 8 = 98, so the picture covers x
    // 120 to 136 and y 90 to 106.
    plain->SetLocalPosition({-40, 8});
    holder->AddSprite(plain);
    Draw("sliced");
    // Corners keep size and place: red and green on top, blue below.
    EXPECT_EQ(See({{162, 118}, {198, 118}, {162, 92}, {180, 105}}), "rgbw");
    EXPECT_EQ(See({{166, 118}, {162, 112}, {202, 105}}), "ww.");
    EXPECT_EQ(See({{122, 104}, {134, 104}, {122, 92}, {128, 98}}), "rgbw");
    keeper->SetPosXYZ({-1, 0, 0});
    Draw("sliced-moved");
    EXPECT_EQ(See({{142, 118}, {198, 118}}), "r.");
    // A new model brings new bones, so the holder must find its place again once the keeper is
    // ready.
    keeper->ChangeModel(kGull);
    ASSERT_TRUE(StepUntil([&] { return keeper->IsInited(); }));
    keeper->SetPosXYZ({});
    Draw("sliced-again");
    EXPECT_EQ(See({{162, 118}, {198, 118}}), "rg") << "also as another model";
}

TEST_F(FloatingTest, BarsFillUpInTime) {
    const auto holder = floats.CreateHolder();
    const auto bar = floats.CreateProgressBar();
    holder->AddProgressBar(bar);
    bar->SetSpriteIndex(1);
    // With only one of its two pictures the bar draws nothing at all.
    Draw("bar-half-known");
    EXPECT_EQ(floats.SheetCount(), 0);
    bar->SetStrPreSprite(2);
    // Counts white pixels from the bar's left edge at x 160. A full bar gives 16, so each pixel is
    // a sixteenth of the value.
    const auto filled = [&](const char* name, float seconds = 0) {
        Draw(name, seconds);
        // Above the middle line the fill is white, what lies under it is red and green.
        int width = 0;
        while (width < 16 && At(160 + width, 98) == kWhite) ++width;
        return width;
    };
    EXPECT_EQ(filled("bar"), 16);
    bar->SetValue(0.5f);
    EXPECT_EQ(filled("bar-half"), 8);
    // The move starts from the 0.5 on show and takes a second. Half a second later the value is
    // 0.75, which is 12 of 16 pixels; the following draw overshoots the end and must stop at 16.
    bar->SetValue(1, 1, 1);
    EXPECT_EQ(filled("bar-moving", 0.5f), 12);
    EXPECT_EQ(filled("bar-there", 1), 16);
    bar->SetValue(0.75f, 1, 0);
    EXPECT_EQ(filled("bar-back"), 12) << "at once, and from where it was";
}

TEST_F(FloatingTest, FrameEffectsPlayTheirPictures) {
    const auto effect = floats.CreateFrameEffect();
    effect->SetClipData({1, 2, 1, 2});
    // A picture lasts 0.1 seconds. After 0.25 the index is 2 with 0.05 left over; 0.06 more makes
    // 0.11, enough for index 3. The next 0.1 passes the fourth picture and wraps to 0.
    effect->FPS = 10;
    effect->Update(1);
    EXPECT_EQ(effect->FrameIndex(), 0) << "it wasn't started";
    effect->Play();
    effect->Update(0.25f);
    EXPECT_EQ(effect->FrameIndex(), 2);
    effect->Update(0.06f);
    EXPECT_EQ(effect->FrameIndex(), 3) << "it keeps what was left over";
    effect->Update(0.1f);
    EXPECT_EQ(effect->FrameIndex(), 0);
    EXPECT_FALSE(effect->IsFinished);
    effect->MLoop = false;
    effect->Update(1);
    EXPECT_TRUE(effect->IsFinished);
    const auto holder = floats.CreateHolder();
    holder->AddFrameEffect(effect);
    holder->SetTarget(nullptr, eBoneName::eMax_Bone, {2, 0, 0});
    Draw("frame-effect");
    // Two units to the right is x 200. Red above green is picture 1; picture 2 would be white at
    // both points.
    EXPECT_EQ(See({{200, 94}, {200, 86}}), "rg") << "it follows on";
}

TEST_F(FloatingTest, TextsStandUprightWithTheirOutline) {
    const auto text = floats.CreateText();
    // The text is set before there is a font, so the font that comes later must still be picked
    // up.
    text->SetText("LL", 40);
    floats.SetTextFont(engine::Font::Default());
    text->SetTextColor({1, 1, 1, 1});
    text->SetLocalPosition({-40, 0});
    const auto holder = floats.CreateHolder();
    holder->AddText(text);
    Draw("text");
    // An L has its bar below, its stem at the left.
    const auto ink = [&](int fromX, int toX, int fromY, int toY) {
        int count = 0;
        for (int x = fromX; x < toX; ++x)
            for (int y = fromY; y < toY; ++y) count += At(x, y).r > 128;
        return count;
    };
    // The lower strip crosses the bars and the upper one only the stems, so text that stood on its
    // head would fail here.
    EXPECT_GT(ink(120, 180, 90, 96), 2 * ink(120, 180, 108, 114));
    EXPECT_GT(ink(120, 180, 108, 114), 0);
    EXPECT_EQ(ink(0, 320, 0, 88), 0);
    const int plain = ink(0, 320, 0, 180);
    text->SetEffect(ui::LabelEffect::eOutline, {3, 3}, {1, 0, 0, 1});
    Draw("text-outline");
    EXPECT_GT(ink(0, 320, 0, 180), plain * 1.5);
    core::LogLines log;
    text->SetEffect(ui::LabelEffect::eShadow, {}, {});
    EXPECT_THAT(log.Take(), Contains(HasSubstr("不支持的效果")));
    // The text was added to a holder that lives on, yet releasing it must be enough to remove it
    // from the view.
    floats.ReleaseText(text);
    Draw("text-gone");
    EXPECT_EQ(ink(0, 320, 0, 180), 0);
}

TEST_F(FloatingTest, OnlyTwoTypesHavePictures) {
    core::LogLines log;
    floats.SetImageSprites({Sprite(7, 0)}, look, CombineType::eCT_Shadow);
    EXPECT_THAT(log.Take(), testing::IsSupersetOf({HasSubstr("eCombineType不支持的数据"), HasSubstr("暂时没得支持")}));
    const FloatSpriteRegistry& sprites = *FloatSpriteRegistry::Instance;
    EXPECT_EQ(sprites.GetSpriteInfo(1, CombineType::eCT_Shadow), nullptr);
    const auto before = sprites.GetSpriteInfo(1, CombineType::eCT_ImageTrans);
    // Picture 1 was registered by the fixture already, so this call repeats the id with another
    // part of the atlas.
    floats.SetImageSprites({Sprite(1, 16)}, look, CombineType::eCT_ImageTrans);
    EXPECT_NE(sprites.GetSpriteInfo(1, CombineType::eCT_ImageTrans), before) << "the later one counts";
}

}  // namespace
}  // namespace object
