#pragma once

#include "ui/base/StreamDataBehaviour.h"
#include "ui/base/UIEnums.h"

/// For templates that place things without the anchors of UIRect. Both follow the nearest rectangle above their node:
/// a widget, a panel that clips, or else the screen.
namespace ui {

/// Keeps its node at a side or corner, or in the middle.
class UIAnchor : public StreamDataBehaviour {
    ENGINE_TYPE(UIAnchor);

public:
    AnchorSide side = AnchorSide::eCenter;

    void LateUpdate() override;
};

/// Gives the widget on its node the width or height of the rectangle, or both. Other styles keep its proportions:
/// `eFillKeepingRatio` covers the rectangle, `eFitInternalKeepingRatio` stays inside.
class UIStretch : public StreamDataBehaviour {
    ENGINE_TYPE(UIStretch);

public:
    StretchStyle style = StretchStyle::eNone;

    void Start() override;
    void LateUpdate() override;

private:
    float ratio_ = 1;  ///< width by height
};

}  // namespace ui
