#include "ui/scroll/UICenterOnSelect.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/Node.h"
#include "engine/scene/Time.h"
#include "ui/panel/SpringPanel.h"
#include "ui/panel/UIPanel.h"
#include "ui/scroll/UIScrollView.h"
#include "ui/widget/UIMath.h"

namespace ui {

using engine::Vector3;

ENGINE_DEFINE(UICenterOnSelect, StreamDataBehaviour, "CCore.UI.UICenterOnSelect") {
    type.Stored("isAutoTrigger", &UICenterOnSelect::isAutoTrigger)
        .Stored("centerOffset", &UICenterOnSelect::centerOffset)
        .Stored("delay", &UICenterOnSelect::delay)
        .Method("OnClick", &UICenterOnSelect::OnClick)
        .Method("BeginCenter", &UICenterOnSelect::BeginCenter);
}

void UICenterOnSelect::OnClick() {
    if (isAutoTrigger) BeginCenter();
}

void UICenterOnSelect::BeginCenter() {
    timer_ = 0;
    panel_ = GetNode().GetComponentInParent<UIPanel>();
    isWaiting_ = delay > 0.00001f;
    if (!isWaiting_) Center();
}

void UICenterOnSelect::Update() {
    if (!isWaiting_) return;
    if (timer_ < delay) {
        timer_ += engine::Time::DeltaTime();
        return;
    }
    isWaiting_ = false;
    Center();
}

void UICenterOnSelect::Center() {
    const auto* view = panel_ ? panel_->GetNode().GetComponent<UIScrollView>() : nullptr;
    if (!view || panel_->clipping() == ClipMode::eNone) return;
    const engine::Bounds content = UIMath::CalculateWidgetBounds(&panel_->GetTransform());
    const Vector3 min = content.Min(), max = content.Max(), place = panel_->GetTransform().LocalPosition();
    const engine::Vector4 clip = panel_->finalClipRegion();
    const engine::Vector2 soft = panel_->clipping() == ClipMode::eSoftClip ? panel_->clipSoftness() : engine::Vector2{};

    // Where the rectangle's middle may lie. Nearly equal limits are one.
    const float left = min.x + clip.z / 2 - soft.x, top = max.y - clip.w / 2 + soft.y;
    float right = max.x - clip.z / 2 + soft.x, bottom = min.y + clip.w / 2 - soft.y;
    if (std::abs(right - left) < 2) right = left;
    if (std::abs(bottom - top) < 2) bottom = top;

    Vector3 target = -panel_->GetTransform().InverseTransformPoint(GetTransform().Position());
    if (!view->canMoveHorizontally()) {
        const float low = clip.y + place.y - top, high = clip.y + place.y - bottom;
        const bool fits = view->disableDragIfFits && panel_->height() >= content.Size().y;
        const float y = target.y + centerOffset;
        target = {place.x, fits || y < low ? low : std::min(y, high), target.z};
    }
    if (!view->canMoveVertically()) {
        const float low = clip.x + place.x - right, high = clip.x + place.x - left;
        const bool fits = view->disableDragIfFits && panel_->width() >= content.Size().x;
        const float x = target.x + centerOffset;
        target = {fits || x > high ? high : std::max(x, low), place.y, target.z};
    }
    SpringPanel::Begin(panel_->GetNode(), target, 20);
}

void UICenterOnSelect::StopSpring(engine::Object* scrollView) {
    const auto* view = dynamic_cast<UIScrollView*>(scrollView);
    auto* spring = view ? view->GetNode().GetComponent<SpringPanel>() : nullptr;
    if (!spring) return;
    SpringPanel::Begin(view->GetNode(), view->GetTransform().LocalPosition(), 1000);
    spring->Update();
}

}  // namespace ui
