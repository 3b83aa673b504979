/*
 * Decides which widgets lie within the clip rectangles of a panel and of those above it, measured
 * in the panel's own space. Each side is a number that grows outwards, so one comparison per side
 * is enough. The limits are worked out once and kept until BeginStep. Widgets tested by place in
 * Shows narrow the range in which the limits may move, and ShowsTheSame checks the new limits
 * against that range, so BeginLook has to reset it before a full pass.
 */
#include "ui/panel/PanelSight.h"

#include <algorithm>
#include <cmath>

#include "ui/panel/UIPanel.h"
#include "ui/widget/UIWidget.h"

namespace ui {
namespace {

std::array<float, 4> SidesOf(engine::Vector3 corner, engine::Vector3 opposite) {
    return {std::max(corner.x, opposite.x), std::max(corner.y, opposite.y), -std::min(corner.x, opposite.x),
            -std::min(corner.y, opposite.y)};
}

}  // namespace

const PanelSight::Limits& PanelSight::FindLimits() {
    if (limits_) return *limits_;
    constexpr float kNone = std::numeric_limits<float>::lowest();
    limits_ = {{kNone, kNone, kNone, kNone}, true};
    for (UIPanel* panel = &panel_; panel; panel = panel->parentPanel()) {
        if (!panel->hasClipping()) continue;
        panel->UpdateMatrix();
        engine::Vector3 low{panel->min_.x, panel->min_.y, 0}, high{panel->max_.x, panel->max_.y, 0};
        if (panel != &panel_) {
            engine::Matrix4x4 matrix = panel_.worldToLocal_ * panel->GetTransform().LocalToWorldMatrix();
            limits_->isExact &= std::abs(matrix.m[1]) + std::abs(matrix.m[4]) < 0.0001f * std::abs(matrix.m[0]);
            low = matrix.MultiplyPoint3x4(low);
            high = matrix.MultiplyPoint3x4(high);
        }
        const Sides sides = SidesOf(low, high);
        for (std::size_t i = 0; i < sides.size(); ++i)
            limits_->sides[i] = std::max(limits_->sides[i], -sides[(i + 2) % 4]);  // its left is where the right begins
    }
    return *limits_;
}

bool PanelSight::Shows(const UIWidget& widget) {
    const Limits& limits = FindLimits();
    if (panel_.alwaysOnScreen || widget.hideIfOffScreen || widget.turned_ || !limits.isExact) {
        // A single widget judged in another way makes the range useless, so the next ShowsTheSame
        // says false.
        leeway_.isKnown = false;
        return panel_.alwaysOnScreen || panel_.IsWidgetVisible(widget);
    }
    const Sides reach = SidesOf(widget.lowerLeft_, widget.upperRight_);
    bool shows = true;
    for (std::size_t i = 0; i < reach.size(); ++i) {
        const bool reaches = reach[i] >= limits.sides[i];
        // With a right limit of 0, a widget reaching to 5 lets the limit rise to 5, and one
        // reaching to -2 lets it fall to anything above -2.
        leeway_.above[i] = std::max(leeway_.above[i], reaches ? -Leeway::kAny : reach[i]);
        leeway_.upTo[i] = std::min(leeway_.upTo[i], reaches ? reach[i] : Leeway::kAny);
        shows &= reaches;
    }
    return shows;
}

bool PanelSight::ShowsTheSame() {
    if (!leeway_.isKnown) return false;
    const Limits& limits = FindLimits();
    bool isSame = limits.isExact;
    for (std::size_t i = 0; i < limits.sides.size(); ++i)
        isSame &= limits.sides[i] > leeway_.above[i] && limits.sides[i] <= leeway_.upTo[i];
    return isSame;
}

}  // namespace ui
