#pragma once

#include "ui/sprite/UIAtlas.h"
#include "ui/sprite/UIBasicSprite.h"

namespace ui {

/// Shows one picture of an atlas, by its name.
///
///     UISprite* lamp = UITools::AddWidget<UISprite>(panel->GetNode());
///     lamp->SetAtlas(atlas);
///     lamp->SetSpriteName("lamp_lit");
///
/// Without a name it takes the atlas's first picture; with one that the atlas lacks it shows nothing, and so when its
/// name is taken away.
class UISprite : public UIBasicSprite {
    ENGINE_TYPE(UISprite);

public:
    engine::Handle<UIAtlas> mAtlas;
    int nAtlasId = -1;  ///< of the resource, kept for templates
    mutable std::string mSpriteName;
    bool mFillCenter = true;  ///< of older templates, in place of `centerType`

    UIAtlas* atlas() const { return mAtlas.Get(); }
    void SetAtlas(UIAtlas* atlas);
    const std::string& spriteName() const { return mSpriteName; }
    void SetSpriteName(const std::string& name);
    /// Null where there is nothing to show.
    const std::shared_ptr<UISpriteData>& GetAtlasSprite() const;
    bool isValid() const { return GetAtlasSprite() != nullptr; }

    engine::Material* material() const override;
    engine::Texture* mainTexture() const override;
    engine::Texture* alphaTexture() const override;
    bool GetPremultipliedAlpha() const override;
    float GetPixelSize() const override { return mAtlas ? mAtlas->pixelSize() : 1; }
    engine::Vector4 GetBorder() const override;
    int GetMinWidth() const override;
    int GetMinHeight() const override;
    engine::Vector4 GetDrawingDimensions() const override;
    /// Also takes the picture's own size, unless it is sliced or tiled.
    void MakePixelPerfect() override;

    void Awake() override;

protected:
    void OnInitRect() override;
    void OnFrameUpdate() override;
    void BuildGeometry(UIGeometry& geometry) override;

private:
    void RefreshUVScrollFlag();
    int MinSize(int basic, float border, int padding) const;

    mutable std::shared_ptr<UISpriteData> sprite_;  ///< none until it is looked up again
    bool isEmptied_ = false;                        ///< its name was taken away, so it shows nothing
};

namespace UITools {

/// Sliced where the sprite has a border.
UISprite* AddSprite(engine::Node& parent, UIAtlas* atlas, const std::string& spriteName, int depth);

}  // namespace UITools
}  // namespace ui
