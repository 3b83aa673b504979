#pragma once

#include "ui/event/UIEventListener.h"
#include "ui/show/UILayers.h"
#include "ui/widget/UIRoot.h"
#include "ui/widget/UIWidget.h"

namespace ui {

/// How the interface fits the screen, and where the screen ends for it: its scale, and its edges without the notch.
/// Part of UIShowFacade.
class ScreenAnchors : public UILayers {
public:
    /// Null until the interface stands.
    engine::Handle<UIRoot> uirootComponent;
    engine::Handle<Node> leftAdaptNode, rightAdaptNode;

    int rootManualWidth() const { return uirootComponent->manualWidth; }
    int rootManualHeight() const { return uirootComponent->manualHeight; }
    engine::Vector3 GetUIRootPosition() const { return uirootComponent->GetTransform().Position(); }

    void MoveAnchors();
    void ResetAdaptNode();
    void ResetScreenInitInfo();
    void SetUseNotchView();

protected:
    void ApplyPixelAdapt();
    /// What catches the taps beside a window covers the whole screen.
    void FitEventLayer();

    engine::Handle<UIWidget> eventCollider_;
    engine::Handle<UIEventListener> eventListener_;
};

}  // namespace ui
