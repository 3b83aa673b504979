/*
 * Checks fonts that draw glyphs into a texture on request, and fonts that only look up the
 * characters they were given. Look asks for a glyph and reads its pixels back through the uv
 * corners, so two looks can be compared as text even after the texture was rebuilt. Listeners hear
 * of a rebuilt texture in Frame::Run, not in the call that caused it, and a full texture may need
 * another frame before it takes more glyphs.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/bundle/AssetBundle.h"
#include "engine/bundle/BundleWriter.h"
#include "engine/files/File.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "engine/scene/Frame.h"
#include "engine/text/Font.h"
#include "engine/text/Types.h"

namespace engine {
namespace {

class FontTest : public testing::Test {
protected:
    ~FontTest() override { Frame::Clear(); }

    /// What the font's texture shows for a character, a text line for each row from the top.
    static std::string Look(Font& font, char32_t character, int size) {
        CharacterInfo info;
        // This comes before MainTexture is read, because asking for a glyph can draw it and change
        // the texture.
        EXPECT_TRUE(font.GetCharacterInfo(character, info, size));
        auto& texture = static_cast<Texture2D&>(*font.MainTexture());
        auto pixel = [](float part, int whole) {
            // Rounds rather than cuts: a corner at pixel 64 of 256 may come back as 63.99 and must
            // not become 63.
            return static_cast<int>(std::lround(part * static_cast<float>(whole)));
        };
        int left = pixel(info.uvBottomLeft.x, texture.Width()), right = pixel(info.uvTopRight.x, texture.Width());
        int lower = pixel(info.uvBottomLeft.y, texture.Height()), upper = pixel(info.uvTopRight.y, texture.Height());
        EXPECT_EQ(right - left, info.maxX - info.minX);
        EXPECT_EQ(upper - lower, info.maxY - info.minY);
        std::string rows;
        // Pixel rows count upwards from the bottom, so the text starts with the row just below the
        // upper edge.
        for (int y = upper - 1; y >= lower; --y, rows += '\n')
            for (int x = left; x < right; ++x) rows += texture.GetPixel(x, y).a > 127 ? '#' : '.';
        return rows;
    }
};

TEST_F(FontTest, DrawsLatinAndChineseUpright) {
    Font& font = *Font::Default();
    EXPECT_TRUE(font.IsDynamic());
    std::string letter = Look(font, 'L', 20);
    // Rows are equally long and end in a line break, so the last one is the final first.size() + 1
    // characters, its break included.
    std::string first = letter.substr(0, letter.find('\n')), last = letter.substr(letter.size() - first.size() - 1);
    EXPECT_THAT(first, testing::EndsWith("....."));
    EXPECT_THAT(last, testing::HasSubstr("########"));

    CharacterInfo g, chinese, bold, blank, none;
    ASSERT_TRUE(font.GetCharacterInfo('g', g, 40));
    EXPECT_LT(g.minY, 0);  // hangs below the line
    ASSERT_TRUE(font.GetCharacterInfo(U'中', chinese, 40));
    EXPECT_EQ(chinese.advance, 40);
    ASSERT_TRUE(font.GetCharacterInfo(U'中', bold, 40, FontStyle::Bold));
    EXPECT_GT(bold.maxX - bold.minX, chinese.maxX - chinese.minX);
    ASSERT_TRUE(font.GetCharacterInfo(' ', blank, 40));
    EXPECT_GT(blank.advance, 0);
    EXPECT_EQ(blank.maxX, blank.minX);
    // Half of a surrogate pair is no character, and sizes of 0 or far too large are refused rather
    // than drawn.
    EXPECT_FALSE(font.GetCharacterInfo(0xDC00, none, 40));
    EXPECT_FALSE(font.GetCharacterInfo('a', none, 0));
    EXPECT_FALSE(font.GetCharacterInfo('a', none, 2000000000));
}

TEST_F(FontTest, TellsOfARebuiltTextureBeforeTheCamerasDraw) {
    Font& font = *Create<Font>();
    std::string before = Look(font, 'R', 30);
    int told = 0;
    int id = Font::AddRebuiltListener([&](Font* rebuilt) {
        EXPECT_EQ(rebuilt, &font);
        // The throw must not keep the second listener from its turn: 1 from here and 10 from there
        // make the 11 expected below.
        if (++told == 1) throw Error("a label fails");
    });
    int other = Font::AddRebuiltListener([&](Font*) { told += 10; });
    int width = font.MainTexture()->Width();
    // A new size needs new glyphs, so growing sizes fill the texture until it has to widen. The
    // loop ends only through that change of width.
    for (int size = 100; font.MainTexture()->Width() == width; ++size) font.RequestCharacters("中文", size);
    EXPECT_EQ(Look(font, 'R', 30), before);
    EXPECT_EQ(told, 0);
    Frame::Run();
    EXPECT_EQ(told, 11);
    Frame::Run();
    EXPECT_EQ(told, 11);
    Font::RemoveRebuiltListener(id);
    Font::RemoveRebuiltListener(other);
}

TEST_F(FontTest, StartsAnewWhenTheTextureIsFull) {
    Font& font = *Create<Font>();
    Frame::Run();
    constexpr int kSize = 1000;
    std::string before = Look(font, 'R', 30);
    CharacterInfo info;
    // More than twice what fits: after one fresh start in a frame the rest has to wait.
    int missing = 0;
    for (char32_t character = U'一'; character < U'一' + 45; ++character)
        missing += !font.GetCharacterInfo(character, info, kSize);
    EXPECT_GT(missing, 0);
    // At least 21 of the 45 glyphs must have been drawn, which shows that the fresh start happened
    // within the frame.
    EXPECT_LT(missing, 25);
    Frame::Run();
    EXPECT_TRUE(font.GetCharacterInfo(U'中', info, kSize));
    EXPECT_EQ(Look(font, 'R', 30), before);
}

TEST_F(FontTest, KeepsGivenCharacters) {
    Material* material = Create<Material>();
    CharacterInfo a{.index = 'a', .advance = 7}, b{.index = 'b', .style = FontStyle::Bold, .advance = 8};
    // With true as the last argument the corners are swapped across the diagonal: the top left
    // gets (0.5, 0.25), which is the bottom right of an upright glyph, and the bottom right gets
    // (0, 1).
    a.SetUv({0, 0.25f}, {0.5f, 1}, true);
    Font& font = *Create<Font>(std::vector<std::string>{"Numbers"}, material, std::vector{a, b});
    EXPECT_FALSE(font.IsDynamic());
    EXPECT_EQ(font.GetMaterial(), material);
    CharacterInfo found;
    // Size and style don't matter here: 'a' is found for 99 and italic, and 'b', given as bold, is
    // found without a style.
    ASSERT_TRUE(font.GetCharacterInfo('a', found, 99, FontStyle::Italic));
    EXPECT_EQ(found.advance, 7);
    EXPECT_EQ(found.uvTopLeft, (Vector2{0.5f, 0.25f}));
    EXPECT_EQ(found.uvBottomRight, (Vector2{0, 1}));
    ASSERT_TRUE(font.GetCharacterInfo('b', found, 99));
    EXPECT_EQ(found.advance, 8);
    EXPECT_FALSE(font.GetCharacterInfo('c', found, 99));
}

TEST_F(FontTest, ComesFromBundles) {
    RegisterTextTypes();
    BundleWriter writer;
    writer.Add("chinese", "font", File::ReadBytes("/usr/share/fonts-droid-fallback/truetype/DroidSansFallback.ttf"));
    writer.Add("broken", "font", "no font at all");
    AssetBundle* bundle = AssetBundle::LoadFromMemory(writer.Bytes());
    Font* font = bundle->LoadAsset<Font>("chinese");
    ASSERT_TRUE(font);
    EXPECT_THAT(font->FamilyNames(), testing::ElementsAre("Droid Sans Fallback"));
    CharacterInfo info;
    EXPECT_TRUE(font->GetCharacterInfo(U'中', info, 20));
    EXPECT_TRUE(font->GetCharacterInfo('a', info, 20));  // from another font
    EXPECT_FALSE(bundle->LoadAsset("broken"));
}

}  // namespace
}  // namespace engine
