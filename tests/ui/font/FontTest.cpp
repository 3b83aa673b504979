/*
 * Checks glyph tables, the fit between a font and its atlas, chains of replacement fonts and
 * reading from a stream. The fixture builds fonts and atlases as components on nodes of their own
 * and clears the scene after each test. WriteFont lays out by hand what ReadFont has to take in,
 * so the two must agree on order and counts.
 */
#include <gtest/gtest.h>

#include "core/stream/QelmarStream.h"
#include "engine/graphics/Material.h"
#include "engine/log/Error.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "ui/font/Types.h"
#include "ui/font/UIFont.h"
#include "ui/sprite/UIAtlas.h"

namespace ui {
namespace {

class UIFontTest : public testing::Test {
protected:
    ~UIFontTest() override { engine::Frame::Clear(); }
    template <class T>
    static T* Add(const char* name) {
        return engine::Create<engine::Node>(name)->AddComponent<T>();
    }
    /// A sheet of 100 by 50 pixels.
    static UIAtlas* AddAtlas() {
        UIAtlas* atlas = Add<UIAtlas>("atlas");
        atlas->material = engine::Create<engine::Material>();
        atlas->material->SetMainTexture(engine::Create<engine::Texture2D>(100, 50));
        return atlas;
    }
    static UISpriteData& AddSprite(UIAtlas& atlas, const char* name, int x, int y, int width, int height) {
        auto sprite = std::make_shared<UISpriteData>();
        sprite->name = name;
        sprite->SetRect(x, y, width, height);
        // The list shares ownership of the sprite, so the returned reference stays good when later
        // sprites make the list grow.
        atlas.mSprites.push_back(sprite);
        return *sprite;
    }
};

TEST_F(UIFontTest, KnowsItsGlyphs) {
    BMFont font;
    EXPECT_EQ(font.GetGlyph('a', false), nullptr);
    BMGlyph* glyph = font.GetGlyph('a', true);
    EXPECT_EQ(font.GetGlyph('a', false), glyph);
    glyph->SetKerning('V', -3);
    glyph->SetKerning('V', -2);
    EXPECT_EQ(glyph->GetKerning('V'), -2);
    EXPECT_EQ(glyph->GetKerning('A'), 0);
    glyph->x = 2;
    glyph->width = 10;
    // The copy must own its glyphs: the Trim below narrows the original's to 6 and leaves the
    // copy's at 10.
    auto copy = std::static_pointer_cast<BMFont>(font.Clone(true));
    // The glyph spans 2 to 12 and the cut keeps 4 to 10, which leaves a width of 6. The 2 pixels
    // lost on the left go to offsetX, so the letter stays in its place.
    font.Trim(4, 0, 10, 100);
    EXPECT_EQ(glyph->x, 4);
    EXPECT_EQ(glyph->width, 6);
    EXPECT_EQ(glyph->offsetX, 2);
    EXPECT_EQ(copy->GetGlyph('a', false)->width, 10);
}

TEST_F(UIFontTest, FindsPicturesInItsAtlas) {
    UIAtlas* atlas = AddAtlas();
    UISpriteData& letters = AddSprite(*atlas, "letters", 20, 10, 40, 20);
    letters.paddingLeft = 10;  // cut off when the atlas was packed
    AddSprite(*atlas, "smile", 0, 0, 10, 10);
    UIFont* font = Add<UIFont>("font");
    font->mFont->mSpriteName = "letters";
    font->mFont->GetGlyph('a', true)->width = 15;
    font->SetAtlas(atlas);
    // The sprite starts at 20, less 10 of padding, so 10 of 100 pixels; its width is 40 + 10 of
    // 100. Counted from below, y is (50 - 10 - 20) / 50 = 0.4.
    EXPECT_FLOAT_EQ(font->uvRect().x, 0.1f) << "with the edge that was cut off";
    EXPECT_FLOAT_EQ(font->uvRect().width, 0.5f);
    EXPECT_FLOAT_EQ(font->uvRect().y, 0.4f) << "from below";
    // The glyph spans 0 to 15 and the padding takes the first 10, so 5 remain.
    EXPECT_EQ(font->mFont->GetGlyph('a', false)->width, 5);

    font->AddSymbol(":", "smile");
    font->AddSymbol(":)", "smile");
    // The atlas has no sprite of this name, so the symbol is listed but never matches.
    font->AddSymbol("?", "nothing");
    EXPECT_EQ(font->MatchSymbol(u"a:)", 1)->sequence, ":") << "the first in the list";
    EXPECT_EQ(font->MatchSymbol(u"a:)", 0), nullptr);
    EXPECT_EQ(font->MatchSymbol(u"?", 0), nullptr);
    EXPECT_EQ(font->MatchSymbol(u":", 0)->advance(), 10);
    EXPECT_TRUE(font->UsesSprite("smile"));
}

TEST_F(UIFontTest, NeverFollowsARingOfReplacements) {
    UIFont *a = Add<UIFont>("a"), *b = Add<UIFont>("b"), *c = Add<UIFont>("c");
    c->mFont->mSize = 30;
    a->SetReplacement(a);
    EXPECT_EQ(a->replacement(), nullptr);
    a->SetReplacement(b);
    b->SetReplacement(c);
    EXPECT_EQ(a->defaultSize(), 30);
    EXPECT_TRUE(UIFont::CheckIfRelated(c, a));
    // a already leads to c by way of b, so this link would close a ring and is refused.
    c->SetReplacement(a);
    EXPECT_EQ(c->replacement(), nullptr);
    // Here b points straight at c, and the new link wins: b gives up its own replacement.
    c->SetReplacement(b);
    EXPECT_EQ(b->replacement(), nullptr);
    EXPECT_EQ(c->replacement(), b);
}

void WriteFont(core::QelmarStream& out, int glyphs, bool hasReplacement) {
    out.WriteRect({0, 0, 1, 1});
    for (int value : {20, 0, 64, 32}) out.WriteInt(value);
    out.WriteString("letters");
    // One glyph follows whatever number is written here, so a large count promises more than the
    // stream holds.
    out.WriteInt(glyphs);
    for (int value : {97, 1, 2, 3, 4, 5, 6, 7, 15}) out.WriteInt(value);
    // Two numbers of kerning follow the 2: the letter 86, which is 'V', and its shift of -1.
    for (int value : {2, 86, -1}) out.WriteInt(value);
    out.WriteInt(-1);
    out.WriteBool(hasReplacement);
    // The replacement is a whole font inside the font, and passing false ends the nesting after
    // one level.
    if (hasReplacement) WriteFont(out, 1, false);
    out.WriteInt(1);
    out.WriteString(":)");
    out.WriteString("smile");
    for (int value : {18, -1, 0}) out.WriteInt(value);
}

TEST_F(UIFontTest, ReadsItself) {
    auto read = [](UIFont& font, int glyphs) {
        core::QelmarStream out;
        WriteFont(out, glyphs, true);
        core::QelmarStream in(*out.DetachMemoryStream());
        // Nothing may remain, or the reader and the layout above disagree somewhere, even if the
        // values looked right.
        return font.ReadFont(in, {}) && in.GetRemaining() == 0;
    };
    UIFont* font = Add<UIFont>("font");
    EXPECT_TRUE(read(*font, 1));
    EXPECT_EQ(font->mFont->GetGlyph('a', false)->GetKerning('V'), -1);
    EXPECT_EQ(font->replacement()->mSymbols[0]->sequence, ":)");
    EXPECT_THROW(read(*Add<UIFont>("broken"), 100000000), engine::DataError);
}

}  // namespace
}  // namespace ui
