#pragma once

#include "engine/scene/Component.h"

namespace ui {

class UITexture;
class UIWidget;

/// Darkens the screen except for a hole around one widget, which it follows: the guide that shows where to press.
class FilterScript : public engine::Component {
    ENGINE_TYPE(FilterScript);

public:
    float scaleVal = 1.2f;  ///< of the hole, by the widget's size
    engine::Handle<UITexture> m_Texutre;
    float texFilterW = 115, texFilterH = 115;  ///< the hole in the texture, in its pixels
    float texW = 128, texH = 128;
    engine::Handle<UIWidget> m_Filter;  ///< what the hole is to show

    float ScaleVal() const { return scaleVal; }
    void SetScaleVal(float scale);
    /// Does nothing without a widget that has a size.
    void UpdateFilter();

    void Start() override { UpdateFilter(); }
    void Update() override { UpdateFilter(); }
};

}  // namespace ui
