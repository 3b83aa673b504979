#pragma once

#include "ui/bars/UISlider.h"

namespace ui {

/// A slider whose foreground is a handle: as long as the part of the content that shows, and placed where that lies.
class UIScrollBar : public UISlider {
    ENGINE_TYPE(UIScrollBar);

public:
    float mSize = 1;  ///< of the handle, 0 to 1

    // Of older templates: used at the start unless `mDir` is eUpgraded.
    float mScroll = 0;
    ScrollBarDirection mDir = ScrollBarDirection::eUpgraded;

    float scrollValue() const { return Value(); }
    void SetScrollValue(float value) { SetValue(value); }
    float barSize() const { return mSize; }
    void SetBarSize(float size);

    float LocalPointToValue(Vector2 point) const override;
    void ForceUpdate() override;
    void OnDestroy() override;

protected:
    void UpgradeLegacySettings() override;
    void AfterStart() override;

private:
    engine::Handle<UIEventListener> handle_;
};

}  // namespace ui
