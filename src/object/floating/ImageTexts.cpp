/*
 * Lays out strings as letters of one shared font and writes them as quads into sheets. A text
 * stores its letters when its string or font is set; the manager's Update first renews those that
 * the font's texture has outdated, then fills the sheets from all texts. The font may come late:
 * until then texts keep their string and have no letters, and SetFont then reaches those that are
 * already there.
 */
#include "object/floating/ImageTexts.h"

#include <utility>

#include "core/log/FrameworkLog.h"
#include "engine/log/Log.h"
#include "engine/strings/Utf8.h"
#include "ui/font/FontRegistry.h"

namespace object {

using core::FrameworkLog;
using engine::Vector2;
using ui::LabelEffect;

namespace {

// Anticlockwise from the top left, with y going up. Each corner holds the shader's position in x
// and y and the place in the font's texture in z and w.
UICombineWord::Corners CornersOf(const engine::CharacterInfo& letter, Vector2 place) {
    const auto corner = [place](int x, int y, Vector2 uv) -> engine::Vector4 {
        const Vector2 at = FloatScreenSize::ToShader(place + Vector2{static_cast<float>(x), static_cast<float>(y)});
        return {at.x, at.y, uv.x, uv.y};
    };
    return {corner(letter.minX, letter.maxY, letter.uvTopLeft), corner(letter.minX, letter.minY, letter.uvBottomLeft),
            corner(letter.maxX, letter.minY, letter.uvBottomRight),
            corner(letter.maxX, letter.maxY, letter.uvTopRight)};
}

}  // namespace

// ---- One text ----

void Image3DText::SetText(const std::string& text, int fontSize, engine::FontStyle style) {
    text_ = text;
    fontSize_ = fontSize;
    style_ = style;
    Rebuild();
}

void Image3DText::SetFont(engine::Handle<engine::Font> font) {
    font_ = font;
    Rebuild();
}

void Image3DText::Rebuild() {
    letters_.clear();
    if (!font_) return;
    // The whole string is requested before the first letter is looked up, so that the font can
    // take in what it lacks.
    font_->RequestCharacters(text_, fontSize_, style_);
    float pen = 0;
    for (char16_t character : engine::ToUtf16(text_)) {
        Letter letter{{}, pen};
        if (!font_->GetCharacterInfo(character, letter.info, fontSize_, style_)) {
            engine::Log::Error("the font has no character " + std::to_string(static_cast<int>(character)));
            // A missing letter leaves no gap, because the pen doesn't move.
            continue;
        }
        letters_.push_back(letter);
        // With a spacing of 1 and advances of 10 and 12, the letters stand at 0 and 11, and a
        // third would begin at 24. A changed SpacingX counts from the next Rebuild on.
        pen += static_cast<float>(SpacingX + letter.info.advance);
    }
    // Read after the request, which can itself change the texture. An earlier number would make
    // RefreshLetters rebuild for nothing.
    revision_ = font_->Revision();
}

void Image3DText::RefreshLetters() {
    if (font_ && font_->Revision() != revision_) Rebuild();
}

void Image3DText::SetEffect(LabelEffect effect, Vector2 distance, engine::Color color) {
    // A refused effect changes nothing: the former one stays, with its distance and colour.
    if (effect != LabelEffect::eNone && effect != LabelEffect::eOutline)
        return FrameworkLog::Warning("Image3DText::不支持的效果(只支持描边eOutline)");
    effect_ = effect;
    effectDistance_ = distance;
    effectColor_ = color;
}

int Image3DText::Width() {
    if (width_ == 0)
        width_ = static_cast<int>(effectDistance_.x) +
                 static_cast<int>(engine::ToUtf16(text_).size()) * (fontSize_ + SpacingX) + 2;
    return width_;
}
int Image3DText::Height() const {
    // Goes by the font size, not by the string: size 24 with a distance of 1 gives 1 + 24 + 2 =
    // 27.
    return static_cast<int>(effectDistance_.y) + fontSize_ + 2;
}

void Image3DText::FillBatches(CombineSheets<UICombineWord>& sheets, engine::Texture& texture) const {
    if (!IsSeen()) return;
    for (const Letter& letter : letters_) {
        // Letters store only their way from the start, so a text can move without a Rebuild.
        const Vector2 place = Position() + Vector2{letter.x, 0};
        const auto add = [&](Vector2 at, engine::Color color) {
            sheets.Next([&] { return std::make_unique<UICombineWord>(texture); })
                .Add(CornersOf(letter.info, at), {color.r, color.g, color.b, color.a});
        };
        // Four copies shifted to the corners, then the letter itself over them. An outlined letter
        // therefore takes five quads instead of one.
        if (effect_ == LabelEffect::eOutline)
            for (float x : {-effectDistance_.x, effectDistance_.x})
                for (float y : {-effectDistance_.y, effectDistance_.y}) add(place + Vector2{x, y}, effectColor_);
        add(place, color_);
    }
}

// ---- All texts ----

Image3DTextManager::~Image3DTextManager() {
    // Empty unless this manager asked for the load itself, so a font that was handed in or already
    // there isn't removed. The registry can be gone first.
    if (!loadedFont_.empty() && ui::FontRegistry::Instance) ui::FontRegistry::Instance->RemoveFont(loadedFont_);
}

void Image3DTextManager::LoadFont(const std::string& name) {
    ui::FontRegistry* fonts = ui::FontRegistry::Instance;
    if (font_ || !fonts) return;
    if (engine::Font* font = fonts->GetFont(name, 0)) return SetFont(font);
    // Kept before the load begins, because OnFontLoaded looks the font up by it.
    loadedFont_ = engine::ToLower(name);
    fonts->LoadFont(name, {this, &Image3DTextManager::OnFontLoaded});
}

void Image3DTextManager::OnFontLoaded(const resource::ResourcePtr&) {
    if (ui::FontRegistry::Instance) SetFont(ui::FontRegistry::Instance->GetFont(loadedFont_, 0));
}

void Image3DTextManager::SetFont(engine::Handle<engine::Font> font) {
    // The first font stays. One that finishes loading after another was set is ignored, and so is
    // null, which leaves the texts waiting.
    if (font_ || !font) return;
    font_ = font;
    sheets_.Drop();  // of one that is gone
    for (const auto& text : texts_) text->SetFont(font);
}

std::shared_ptr<Image3DText> Image3DTextManager::CreateText() {
    texts_.push_back(std::make_shared<Image3DText>());
    // May still be null. SetFont gives the font later to all in texts_.
    texts_.back()->SetFont(font_);
    return texts_.back();
}

// Say text B adds letters in the first round and the texture changes: in the second, text A, which
// came before it, sees a new revision and rebuilds.
void Image3DTextManager::Update() {
    engine::Texture* texture = font_ ? font_->MainTexture() : nullptr;
    if (!texture) return;
    // What one text adds to the texture can move the letters of those before it.
    for (int round = 0; round < 2; ++round)
        for (const auto& text : texts_) text->RefreshLetters();
    // Places in the texture are copied into the sheets from here on, so the letters have to be
    // renewed before.
    sheets_.Begin();
    for (const auto& text : texts_) text->FillBatches(sheets_, *texture);
    sheets_.Show();
}

}  // namespace object
