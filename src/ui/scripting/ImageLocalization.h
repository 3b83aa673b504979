#pragma once

#include <string>
#include <vector>

#include "core/language/ImageText.h"
#include "ui/base/StreamDataBehaviour.h"

namespace ui {

class UILabelExt;
class UISprite;
class UITexture;
class UIWidget;

/// The base of what lays translated texts over words that are painted into a picture.
class ImageTexts : public StreamDataBehaviour {
public:
    std::vector<engine::Handle<UILabelExt>> labels;

    void SetLabelsActive(bool active);

protected:
    /// By which the texts of a picture are found. Empty where it shows none.
    static std::string KeyOf(const UISprite& sprite);
    static std::string KeyOf(const UITexture& texture);
    /// Places the label over the picture and gives it the look that belongs to its text.
    static void Dress(UILabelExt& label, const UIWidget& image, const core::ImageTextStyle& style);
};

/// On a picture: shows its texts in the present language, in as many labels as they need.
class ImageLocalizationEx : public ImageTexts {
    ENGINE_TYPE(ImageLocalizationEx);

public:
    engine::Handle<UIWidget> targetImage;
    engine::Handle<engine::Transform> root;  ///< the top of the template, for the labels

    /// A sprite or a texture. Anything else hides the texts.
    void SetTargetImage(UIWidget* image);
    void LocalizeSprite(UISprite& sprite);
    void LocalizeTexture(UITexture& texture);
    void EnsureLabelCount(std::size_t count);

private:
    void ShowTexts(const std::string& key);
};

/// The older form, whose labels are in the template: its children "text0", "text1" and so on.
class ImageLocalization : public ImageTexts {
    ENGINE_TYPE(ImageLocalization);

public:
    engine::Handle<UITexture> uiTexture;
    engine::Handle<UISprite> uiSprite;

    /// Its own picture for none.
    void LocalizeSprite(UISprite* sprite = nullptr);
    void LocalizeTexture(UITexture* texture = nullptr);

    void Start() override;

private:
    void ShowTexts(const std::string& key);
};

}  // namespace ui
