#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/text/Font.h"
#include "object/floating/ImageObjects.h"
#include "resource/items/ResourceItem.h"
#include "ui/base/UIEnums.h"

namespace object {

/// A line of text that floats over the world. It begins at its place.
class Image3DText : public Image3DObject {
public:
    using Image3DObject::FillBatches;
    int SpacingX = 0;  ///< pixels between letters. Counts from the next change of text or font on

    void SetText(const std::string& text, int fontSize, engine::FontStyle style = engine::FontStyle::Normal);
    const std::string& GetText() const { return text_; }
    engine::Color TextColor() const { return color_; }
    void SetTextColor(engine::Color color) { color_ = color; }
    /// eNone or eOutline, with the outline's width; others are logged and change nothing.
    void SetEffect(ui::LabelEffect effect, engine::Vector2 distance, engine::Color color);
    /// A rough size in pixels. The width is that of the text that it had when somebody first asked.
    int Width();
    int Height() const;

    /// The manager's. Letters that have moved in the font's texture are looked up again.
    void SetFont(engine::Handle<engine::Font> font);
    void RefreshLetters();
    void FillBatches(CombineSheets<UICombineWord>& sheets, engine::Texture& texture) const;

private:
    void Rebuild();

    engine::Handle<engine::Font> font_;
    std::string text_;
    int fontSize_ = 16;
    engine::FontStyle style_ = engine::FontStyle::Normal;
    engine::Color color_ = engine::kBlack;
    ui::LabelEffect effect_ = ui::LabelEffect::eNone;
    engine::Vector2 effectDistance_{1, 1};
    engine::Color effectColor_ = engine::kBlack;

    struct Letter {
        engine::CharacterInfo info;
        float x;
    };
    std::vector<Letter> letters_;
    int revision_ = -1;  ///< of the font, when they were looked up
    int width_ = 0;
};

/// All floating texts. They share one font.
class Image3DTextManager {
public:
    ~Image3DTextManager();

    /// The first font stays. One that isn't there yet is loaded.
    void LoadFont(const std::string& name);
    void SetFont(engine::Handle<engine::Font> font);
    engine::Font* GetFont() const { return font_.Get(); }
    std::shared_ptr<Image3DText> CreateText();
    /// It isn't drawn any more.
    void ReleaseText(const std::shared_ptr<Image3DText>& text) { std::erase(texts_, text); }
    void Update();

private:
    void OnFontLoaded(const resource::ResourcePtr& file);

    engine::Handle<engine::Font> font_;
    std::string loadedFont_;  ///< that it has asked for
    std::vector<std::shared_ptr<Image3DText>> texts_;
    CombineSheets<UICombineWord> sheets_;
};

}  // namespace object
