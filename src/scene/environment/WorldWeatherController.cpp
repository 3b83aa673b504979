/*
 * Keeps four places in the squares around the focus and lets up to four effects rain there. MoveTo
 * finds the nearest squares and moves only those places whose squares are no longer among them;
 * the bundles then put their copies there, and the callback hears of it. Records fill the bundles
 * in the order of a pass, and EndPass stops the rest and reports the places even if they haven't
 * changed.
 */
#include "scene/environment/WorldWeatherController.h"

#include <algorithm>
#include <cmath>

#include "core/config/GameConfig.h"
#include "engine/log/Log.h"
#include "engine/strings/Convert.h"

namespace scene {

using engine::Vector2;

// ---- The places ----

bool WorldGridController::MoveTo(Vector2 focus, float cameraHeight) {
    constexpr float kSize = 10;
    constexpr int kLast = 999999;
    const Vector2 place = focus / kSize;
    // The limit also keeps real squares apart from kNowhere, whose column lies just beyond it.
    const auto cellOf = [&](float at) { return std::clamp(engine::Saturate<int>(std::floor(at)), -kLast, kLast); };
    const Cell cell{cellOf(place.x), cellOf(place.y)};
    // The nearer neighbour on each axis: a focus of (12, 37) lies at 1.2 and 3.7, in square (1,
    // 3), and takes column 0 and row 4 with it.
    const int column = cell.column + (place.x - std::floor(place.x) > 0.5f ? 1 : -1),
              row = cell.row + (place.y - std::floor(place.y) > 0.5f ? 1 : -1);
    const Cells nearest{cell, Cell{cell.column, row}, Cell{column, cell.row}, Cell{column, row}};
    // Cleared before the early return too, or bundles would scatter their copies anew in later
    // frames.
    slots_.areNew.fill(false);
    if (nearest == nearest_) return false;
    if (cell != nearest_[0]) height_ = cameraHeight;
    nearest_ = nearest;

    // taken_ changes in the loop, so the search for free squares needs it as it was. As many
    // squares are new as have been left, so next doesn't run past the end.
    const Cells before = taken_;
    const auto has = [](const Cells& cells, Cell wanted) { return std::ranges::find(cells, wanted) != cells.end(); };
    const auto* next = nearest.begin();
    for (std::size_t i = 0; i < taken_.size(); ++i) {
        slots_.areNew[i] = !has(nearest, taken_[i]);
        if (slots_.areNew[i]) {
            while (has(before, *next)) ++next;
            // If the focus above goes on to (16, 37), column 2 replaces column 0: two places move
            // there, and the two in column 1 stay.
            taken_[i] = *next++;
        }
        const Vector2 middle =
            Vector2{static_cast<float>(taken_[i].column) + 0.5f, static_cast<float>(taken_[i].row) + 0.5f} * kSize;
        slots_.positions[i] = core::GameConfig::Is2DGame() ? engine::Vector3{middle.x, middle.y + kSize / 2, 0}
                                                           : engine::Vector3{middle.x, height_, middle.y};
    }
    return true;
}

void WorldGridController::Clear() {
    EnvironmentControllerBase::Clear();
    nearest_.fill(kNowhere);  // the same square of the next map may lie at another height
}

// ---- The effects ----

void WorldWeatherController::OnApply(const EnvironmentRecord& record) {
    if (applied_ == bundles_.size()) return engine::Log::Error("环境数据出错，世界环境效果不能应用超过4份数据");
    bundles_[applied_++].SetRecord(static_cast<const WorldWeatherRecord&>(record));
}

void WorldWeatherController::EndPass() {
    EnvironmentControllerBase::EndPass();
    if (applied_ == 0) BeginTransition(EnvironmentRecord::kTransitionTime);
    for (; applied_ < bundles_.size(); ++applied_) bundles_[applied_].Stop();
    applied_ = 0;
    onPositions_(GetSlots().positions);
}

void WorldWeatherController::SetProgress(float part) {
    for (WorldEffectBundle& bundle : bundles_) bundle.SetProgress(part);
}

void WorldWeatherController::Update(const EnvironmentFrame& frame) {
    EnvironmentControllerBase::Update(frame);
    // Comes before the bundles' updates, so that they place their copies by this frame's squares.
    const bool hasMoved = MoveTo(frame.focus, frame.cameraHeight);
    for (WorldEffectBundle& bundle : bundles_) bundle.Update(GetSlots(), hasMoved);
    if (hasMoved) onPositions_(GetSlots().positions);
}

void WorldWeatherController::Clear() {
    WorldGridController::Clear();
    for (WorldEffectBundle& bundle : bundles_) bundle = {};
    applied_ = 0;
}

}  // namespace scene
