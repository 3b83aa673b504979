#pragma once

#include <string>

#include "core/objects/UIDataObject.h"

namespace ui {

/// One picture of an atlas, in pixels. Rows count from the top.
class UISpriteData : public core::UIDataObject {
    ENGINE_TYPE(UISpriteData);

public:
    std::string name = "Sprite";  ///< by which it is found; TrackedObject::name() is another one
    std::string spriteName = "sprite";
    int x = 0, y = 0, width = 0, height = 0;
    /// What keeps its size when a sliced sprite grows.
    int borderLeft = 0, borderRight = 0, borderTop = 0, borderBottom = 0;
    /// The transparent edge that was cut off when the atlas was packed.
    int paddingLeft = 0, paddingRight = 0, paddingTop = 0, paddingBottom = 0;

    bool hasBorder() const { return borderLeft != 0 || borderRight != 0 || borderTop != 0 || borderBottom != 0; }
    bool hasPadding() const { return paddingLeft != 0 || paddingRight != 0 || paddingTop != 0 || paddingBottom != 0; }
    void SetRect(int newX, int newY, int newWidth, int newHeight);
    void SetPadding(int left, int bottom, int right, int top);
    void SetBorder(int left, int bottom, int right, int top);

    void CopyFrom(const UISpriteData& other);
    void CopyBorderFrom(const UISpriteData& other);

    bool ReadFrom(core::QelmarStream& stream) override;
    void CopyTo(core::TrackedObject* target, bool copyFlag) const override;
    std::shared_ptr<core::TrackedObject> NewInstance() const override { return std::make_shared<UISpriteData>(); }
};

/// The form of older atlases. UIAtlas turns it into UISpriteData.
class UIAtlasSprite : public core::UIDataObject {
    ENGINE_TYPE(UIAtlasSprite);

public:
    std::string name;
    engine::Rect outer{0, 0, 1, 1}, inner{0, 0, 1, 1};
    bool rotated = false;
    /// Parts of the outer rectangle.
    float paddingLeft = 0, paddingRight = 0, paddingTop = 0, paddingBottom = 0;
};

}  // namespace ui
