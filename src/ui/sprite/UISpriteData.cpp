/*
 * Registers the stored fields of two kinds of picture records, and fills UISpriteData from another
 * record or from a stream. CopyFrom and CopyTo both end in the small setters, which take any
 * values without checking them.
 */
#include "ui/sprite/UISpriteData.h"

#include "core/stream/QelmarStream.h"

namespace ui {

ENGINE_DEFINE(UISpriteData, core::UIDataObject, "Tessark.CommonSystem.UICommon.UI.UISpriteData") {
    type.Stored("name", &UISpriteData::name)
        .Stored("spriteName", &UISpriteData::spriteName)
        .Stored("x", &UISpriteData::x)
        .Stored("y", &UISpriteData::y)
        .Stored("width", &UISpriteData::width)
        .Stored("height", &UISpriteData::height)
        .Stored("borderLeft", &UISpriteData::borderLeft)
        .Stored("borderRight", &UISpriteData::borderRight)
        .Stored("borderTop", &UISpriteData::borderTop)
        .Stored("borderBottom", &UISpriteData::borderBottom)
        .Stored("paddingLeft", &UISpriteData::paddingLeft)
        .Stored("paddingRight", &UISpriteData::paddingRight)
        .Stored("paddingTop", &UISpriteData::paddingTop)
        .Stored("paddingBottom", &UISpriteData::paddingBottom);
}

ENGINE_DEFINE(UIAtlasSprite, core::UIDataObject, "Tessark.CommonSystem.UICommon.UI.UIAtlasSprite") {
    type.Stored("name", &UIAtlasSprite::name)
        .Stored("outer", &UIAtlasSprite::outer)
        .Stored("inner", &UIAtlasSprite::inner)
        .Stored("rotated", &UIAtlasSprite::rotated)
        .Stored("paddingLeft", &UIAtlasSprite::paddingLeft)
        .Stored("paddingRight", &UIAtlasSprite::paddingRight)
        .Stored("paddingTop", &UIAtlasSprite::paddingTop)
        .Stored("paddingBottom", &UIAtlasSprite::paddingBottom);
}

// The position is in pixels of the atlas texture, with `newY` counted from the top, as
// UISprite::BuildGeometry expects.
void UISpriteData::SetRect(int newX, int newY, int newWidth, int newHeight) {
    x = newX;
    y = newY;
    width = newWidth;
    height = newHeight;
}

// The order left, bottom, right, top is that of SetBorder and UISprite::GetBorder. All four are
// ints, so a mix-up would compile unnoticed.
void UISpriteData::SetPadding(int left, int bottom, int right, int top) {
    paddingLeft = left;
    paddingBottom = bottom;
    paddingRight = right;
    paddingTop = top;
}

void UISpriteData::SetBorder(int left, int bottom, int right, int top) {
    borderLeft = left;
    borderBottom = bottom;
    borderRight = right;
    borderTop = top;
}

// Covers each field registered above; a new one has to be added here too, or copies would lose it.
void UISpriteData::CopyFrom(const UISpriteData& other) {
    name = other.name;
    spriteName = other.spriteName;
    SetRect(other.x, other.y, other.width, other.height);
    SetPadding(other.paddingLeft, other.paddingBottom, other.paddingRight, other.paddingTop);
    CopyBorderFrom(other);
}

// Leaves the rectangle, padding and names of this record alone.
void UISpriteData::CopyBorderFrom(const UISpriteData& other) {
    SetBorder(other.borderLeft, other.borderBottom, other.borderRight, other.borderTop);
}

bool UISpriteData::ReadFrom(core::QelmarStream& stream) {
    name = stream.ReadString();
    spriteName = stream.ReadString();
    // The order of this list is the order in the stream: left, right, top, bottom, unlike the
    // setters. Moving an entry would put values into the wrong fields.
    for (int* value : {&x, &y, &width, &height, &borderLeft, &borderRight, &borderTop, &borderBottom, &paddingLeft,
                       &paddingRight, &paddingTop, &paddingBottom})
        *value = stream.ReadInt();
    return true;
}

void UISpriteData::CopyTo(core::TrackedObject* target, bool copyFlag) const {
    // A null target or one of another type fails the cast and gets only what the base class
    // copies.
    if (auto* data = dynamic_cast<UISpriteData*>(target)) data->CopyFrom(*this);
    UIDataObject::CopyTo(target, copyFlag);
}

}  // namespace ui
