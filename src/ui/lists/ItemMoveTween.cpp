/*
 * Slides rows in by changing their local x alone. Play gives each row a tween with a start, an end
 * and a start time one step later than the row before; Update then follows the table kReached
 * until Stop sets the row on its end and disables the tween.
 */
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

}  // namespace

ENGINE_DEFINE(ItemMoveTween, engine::Component, "UIExtend.List.ItemMoveTween") {}

void ItemMoveTween::Play(const std::vector<engine::Transform*>& rows, bool isRight2Left) {
    double start = RealTime::time();
    for (engine::Transform* row : rows) {
        // A row still under way is first put at its end; otherwise to_ would be read from the
        // middle of the slide.
        Stop(row->GetNode());
        const float width = UIMath::CalculateRelativeWidgetBoundsSelf(row, false).Size().x;
        auto* tween = row->GetNode().GetOrAddComponent<ItemMoveTween>();
        tween->to_ = row->LocalPosition().x;
        tween->from_ = tween->to_ + (isRight2Left ? width : -width);
        tween->start_ = std::exchange(start, start + kStep);
        tween->SetEnabled(true);
        tween->MoveTo(tween->from_);
    }
}

void ItemMoveTween::MoveTo(float x) {
    const engine::Vector3 place = GetTransform().LocalPosition();
    GetTransform().SetLocalPosition({x, place.y, place.z});
    now_ = x;
}

void ItemMoveTween::FollowLayout() {
    const float x = GetTransform().LocalPosition().x;
    if (x == now_) return;
    // An x other than the last one written came from elsewhere. The start shifts along, so the
    // distance stays the same.
    from_ += x - to_;
    to_ = x;
}

void ItemMoveTween::Stop(const engine::Node& row) {
    auto* tween = row.GetComponent<ItemMoveTween>();
    if (!tween || !tween->IsEnabled()) return;
    tween->SetEnabled(false);
    tween->FollowLayout();
    tween->MoveTo(tween->to_);
}

void ItemMoveTween::Update() {
    const double steps = (RealTime::time() - start_) / kStep;
    // Ending here also keeps whole + 1 within the table.
    if (steps >= kSteps) return Stop(GetNode());
    FollowLayout();
    if (steps < 0) return MoveTo(from_);
    const int whole = static_cast<int>(steps);
    // After 2.5 steps this is halfway between 0.1 and 0.17, so 0.135.
    const float part = engine::Lerp(kReached[whole], kReached[whole + 1], static_cast<float>(steps - whole));
    MoveTo(engine::Lerp(from_, to_, part));
}

}  // namespace ui
