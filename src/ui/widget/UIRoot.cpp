/*
 * Works out how many units high the interface is and scales its node by 2 / that height, so that
 * the whole interface is two world units high. Start and Update both lead to UpdateScale, which
 * takes the height from activeHeight; the pixel size adjustment rests on the same settings.
 * Enabled roots stand in a shared list, which OnEnable and OnDisable keep and the broadcasts walk
 * through.
 */
#include "ui/widget/UIRoot.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/host/Screen.h"
#include "engine/log/Log.h"
#include "engine/objects/Value.h"
#include "engine/render/Camera.h"
#include "engine/scene/Node.h"
#include "ui/draw/MaterialPools.h"
#include "ui/widget/UIMath.h"
#include "ui/widget/UIOrthoCamera.h"
#include "ui/widget/UIView.h"

namespace ui {

ENGINE_DEFINE(UIRoot, StreamDataBehaviour, "Tessark.CommonSystem.UICommon.UI.UIRoot") {
    type.Stored("scalingStyle", &UIRoot::scalingStyle)
        .Stored("manualWidth", &UIRoot::manualWidth)
        .Stored("manualHeight", &UIRoot::manualHeight)
        .Stored("minimumHeight", &UIRoot::minimumHeight)
        .Stored("maximumHeight", &UIRoot::maximumHeight)
        .Stored("fitWidth", &UIRoot::fitWidth)
        .Stored("fitHeight", &UIRoot::fitHeight)
        .Stored("adjustByDPI", &UIRoot::adjustByDPI)
        .Stored("shrinkPortraitUI", &UIRoot::shrinkPortraitUI);
}

void UIRoot::Awake() {
    // FindCameraForLayer keeps its first find for all layers, so a new root has to make it search
    // again.
    UITools::ForgetCamera();
    UIDrawCallMaterialPool::ClearAll();
}

void UIRoot::OnEnable() {
    s_list.push_back(this);
}

void UIRoot::OnDisable() {
    // The list holds plain pointers, so a root has to be out of it before it goes away.
    std::erase(s_list, this);
    UIDrawCallMaterialPool::ClearAll();
}

void UIRoot::Start() {
    auto* other = GetNode().GetComponentInChildren<UIOrthoCamera>();
    if (!other) return UpdateScale();
    engine::Log::Warning("UIRoot should not be active at the same time as UIOrthoCamera. Disabling UIOrthoCamera." +
                         other->GetNode().name);
    other->SetEnabled(false);
    // Orthographic size is half the visible height, so 1 shows exactly the two world units that
    // UpdateScale makes of the interface.
    if (auto* camera = other->GetNode().GetComponent<engine::Camera>()) camera->orthographicSize = 1;
}

void UIRoot::Update() {
    UpdateScale();
}

Constraint UIRoot::constraint() const {
    if (fitWidth) return fitHeight ? Constraint::eFit : Constraint::eFitWidth;
    return fitHeight ? Constraint::eFitHeight : Constraint::eFill;
}

ScalingStyle UIRoot::activeScaling() const {
    return scalingStyle == ScalingStyle::eFlexible ? ScalingStyle::eFlexible : ScalingStyle::eConstrained;
}

// A flexible height is first kept within its limits and then stretched for upright screens. With
// the default limits, 800 by 1600 pixels give 1536, and with shrinkPortraitUI 1536 / 0.5 = 3072.
int UIRoot::activeHeight() const {
    auto width = static_cast<float>(engine::Screen::Width()), height = static_cast<float>(engine::Screen::Height());
    float aspect = width / height;
    if (activeScaling() == ScalingStyle::eFlexible) {
        height = std::max(static_cast<float>(minimumHeight), std::min(height, static_cast<float>(maximumHeight)));
        if (shrinkPortraitUI && aspect < 1) height /= aspect;
        int rounded = UIMath::RoundToEven(height);
        return adjustByDPI ? UIMath::ScaleForDpi(static_cast<float>(rounded)) : rounded;
    }
    float design = static_cast<float>(manualWidth) / static_cast<float>(std::max(manualHeight, 1));
    // The height at which manualWidth just fills the screen's width. For 1280 by 720 on a 4:3
    // screen it is 960: eFit takes that and shows the full width, while eFill keeps 720 and lets
    // the sides run out.
    int fittingWidth = UIMath::RoundToEven(static_cast<float>(manualWidth) / aspect);
    switch (constraint()) {
        case Constraint::eFitWidth:
            return fittingWidth;
        case Constraint::eFit:
            return design > aspect ? fittingWidth : manualHeight;
        case Constraint::eFill:
            return design < aspect ? fittingWidth : manualHeight;
        case Constraint::eFitHeight:
            break;
    }
    return manualHeight;
}

float UIRoot::pixelSizeAdjustment() const {
    return GetPixelSizeAdjustment(engine::Screen::Height());
}

float UIRoot::GetPixelSizeAdjustment(int height) const {
    height = std::max(height, 2);
    // A flexible root limits the height that was passed in, so neither DPI nor portrait stretching
    // counts here. With the default maximum, 3072 pixels give 1536 / 3072 = 0.5.
    int wanted = activeScaling() == ScalingStyle::eFlexible ? std::max(minimumHeight, std::min(height, maximumHeight))
                                                            : activeHeight();
    return static_cast<float>(wanted) / static_cast<float>(height);
}

float UIRoot::GetPixelSizeAdjustmentOf(const engine::Node& node) {
    const UIRoot* root = node.GetComponentInParent<UIRoot>();
    return root ? root->pixelSizeAdjustment() : 1;
}

void UIRoot::UpdateScale() {
    int height = activeHeight();
    // Keeps the last scale rather than dividing by zero or turning the interface over.
    if (height <= 0) return;
    float scale = 2 / static_cast<float>(height);
    engine::Vector3 wanted{scale, scale, scale};
    // Runs each frame, so the transform is written only when the scale differs.
    if (GetTransform().LocalScale() != wanted) GetTransform().SetLocalScale(wanted);
}

void UIRoot::Broadcast(const std::string& message) {
    // Walks a copy, because a receiver may enable or disable a root and so change s_list.
    for (UIRoot* root : std::vector(s_list)) root->GetNode().BroadcastMessage(message);
}

void UIRoot::BroadcastParam(const std::string& message, const engine::Value& parameter) {
    if (parameter.IsNone()) {
        engine::Log::Error(
            "SendMessage is bugged when you try to pass 'null' in the parameter field. It behaves as if no parameter "
            "was specified.");
        return;
    }
    for (UIRoot* root : std::vector(s_list)) root->GetNode().BroadcastMessage(message, parameter);
}

}  // namespace ui
