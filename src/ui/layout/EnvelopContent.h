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

    void OnEnable() override { due_ = 2; }
    void LateUpdate() override;

private:
    /// Frames: one for the first picture, and one since tables that stand further down are laid out after it.
    int due_ = 0;
};

}  // namespace ui
