#include "ui/lists/ItemMoveTween.h"

#include "engine/scene/Node.h"
#include "ui/event/RealTime.h"
#include "ui/widget/UIMath.h"

namespace ui {
namespace {

constexpr double kStep = 1.0 / 30;  ///< seconds from row to row
/// Of the way, after so many steps.
constexpr float kReached[] = {0, 0.04f, 0.1f, 0.17f, 0.25f, 0.34f, 0.44f, 0.55f, 0.67f, 0.82f, 1};
constexpr int kSteps = std::size(kReached) - 1;

void MoveTo(engine::Transform& row, float x) {
    const engine::Vector3 place = row.LocalPosition();
    row.SetLocalPosition({x, place.y, place.z});
}

}  // namespace

ENGINE_DEFINE(ItemMoveTween, engine::Component, "UIExtend.List.ItemMoveTween") {}

void ItemMoveTween::Play(const std::vector<engine::Transform*>& rows, bool isRight2Left) {
    double start = RealTime::time();
    for (engine::Transform* row : rows) {
        const float width = UIMath::CalculateRelativeWidgetBoundsSelf(row, false).Size().x;
        auto* tween = row->GetNode().GetOrAddComponent<ItemMoveTween>();
        tween->to_ = row->LocalPosition().x;
        tween->from_ = tween->to_ + (isRight2Left ? width : -width);
        tween->start_ = std::exchange(start, start + kStep);
        tween->SetEnabled(true);
        MoveTo(*row, tween->from_);
    }
}

void ItemMoveTween::Stop(const engine::Node& row) {
    auto* tween = row.GetComponent<ItemMoveTween>();
    if (!tween || !tween->IsEnabled()) return;
    tween->SetEnabled(false);
    MoveTo(tween->GetTransform(), tween->to_);
}

void ItemMoveTween::Update() {
    const double steps = (RealTime::time() - start_) / kStep;
    if (steps < 0) return;
    if (steps >= kSteps) return Stop(GetNode());
    const int whole = static_cast<int>(steps);
    const float part = engine::Lerp(kReached[whole], kReached[whole + 1], static_cast<float>(steps - whole));
    MoveTo(GetTransform(), engine::Lerp(from_, to_, part));
}

}  // namespace ui
