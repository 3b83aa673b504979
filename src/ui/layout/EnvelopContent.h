#pragma once

#include "ui/base/StreamDataBehaviour.h"

namespace ui {

/// Sizes the widget on its node so that it encloses the widgets below another node, which must not be above it. It
/// does so each time that it is enabled.
class EnvelopContent : public StreamDataBehaviour {
    ENGINE_TYPE(EnvelopContent);

public:
    engine::Handle<engine::Transform> targetRoot;
    /// Added to the sides' places: a margin is negative at the left and at the bottom.
    int padLeft = 0, padRight = 0, padBottom = 0, padTop = 0;

    void Execute();

    void OnEnable() override { isDue_ = true; }
    void Update() override;

private:
    bool isDue_ = false;  ///< since nodes that stand further down come after it when a window opens
};

}  // namespace ui
