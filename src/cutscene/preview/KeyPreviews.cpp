/*
 * Puts a role, its ride and its clothes into their state at a given cut-scene time, without
 * playing what lies between. Reset binds a figure and drops the old data; the window or the times
 * and snapshots are then filled in, and Simulate applies them. Figures and rides are held weakly
 * and locked before use, so one that is gone is passed over.
 */
#include "cutscene/preview/KeyPreviews.h"

#include <algorithm>

#include "object/display/DisplayObject.h"
#include "object/info/DisplayObjectManager.h"

namespace cutscene {

using object::DisplayAttachInfo;
using object::DisplayObject;
using object::DisplayObjectManager;

// A time equal to a moment counts as come: for times 1, 2 and 5, time 2 gives 2 and time 0.5 gives
// 0.
std::size_t FindMoment(const std::vector<float>& times, float time) {
    return static_cast<std::size_t>(std::ranges::upper_bound(times, time) - times.begin());
}

// ---- Animations ----

void AnimKeyPreview::Reset(const std::shared_ptr<DisplayObject>& figure) {
    figure_ = figure;
    window = {};
    // The ride isn't dismounted here. ride_ still holds it, so a later Dismount can delete it
    // though the window no longer names it.
    SetRideActive(true);
    if (figure) figure->PlayAnimationFromStart(0);
}

void AnimKeyPreview::Simulate(float time) {
    constexpr float kLead = 0.2f;  // seconds that the pose is ahead
    // The start belongs to the window, the end doesn't. With start 3, length 4 and animLength 2,
    // time 4 gives 1.2 seconds, passed on as 0.6.
    if (time < window.start || time >= window.start + window.length) return;
    const float seconds = time - window.start + kLead;
    if (const auto figure = figure_.lock()) figure->SetAnimationPercent(window.key.AnimID, seconds / window.animLength);
    if (const auto ride = ride_.lock())
        ride->SetAnimationPercent(window.key.RideAnimID, seconds / window.rideAnimLength);
}

// A zero id means no change, unless both are zero. If ride 12 has animation 3, a key with display
// 15 and animation 0 brings ride 15 with animation 3, which is saved because Dismount clears both
// ids.
void AnimKeyPreview::ApplyRideKey(const CutSceneAnimKey& key) {
    CutSceneAnimKey& shown = window.key;
    if (key.RideDisplayID == 0 && key.RideAnimID == 0) return Dismount();
    if (key.RideAnimID != 0) shown.RideAnimID = key.RideAnimID;
    if (key.RideDisplayID == 0 || key.RideDisplayID == shown.RideDisplayID) return;
    const int animation = shown.RideAnimID;
    Dismount();
    shown.RideDisplayID = key.RideDisplayID;
    shown.RideAnimID = animation;
    const auto figure = figure_.lock();
    DisplayObjectManager* objects = DisplayObjectManager::Instance;
    if (!figure || !objects) return;
    object::DisplayRequest request;
    request.m_nDisplayId = key.RideDisplayID;
    request.m_nShaderId = 8;
    ride_ = objects->GetDisplayObject(objects->CreateDisplayObject(request));
    if (const auto ride = ride_.lock()) figure->AddRefObject(ride, core::eBoneName::eBody);
}

void AnimKeyPreview::Dismount() {
    const auto ride = ride_.lock();
    // A ride already due for destruction isn't deleted again. The ids are cleared in any case.
    if (ride && !ride->bWillDestroy() && DisplayObjectManager::Instance)
        DisplayObjectManager::Instance->DeleteDisplayObject(ride->GetDisplayHandle());
    ride_.reset();
    window.key.RideDisplayID = window.key.RideAnimID = 0;
}

void AnimKeyPreview::SetRideActive(bool active) {
    if (const auto ride = ride_.lock()) ride->SetVisible(active);
}

// ---- Clothes and things ----

void EquKeyPreview::Reset(const std::shared_ptr<DisplayObject>& figure) {
    figure_ = figure;
    times.clear();
    snapshots.clear();
    current_ = 0;
    if (!figure) return;
    Snapshot& first = snapshots.emplace_back();
    figure->CollectPartResIds(&first.base, &first.things, &first.figures);
    for (int part = 0; part < core::ModelPartUtil::GetPartNameCount(); ++part)
        figure->DetachSlot(core::ModelPartUtil::ToPartType(part));
}

void EquKeyPreview::Simulate(float time, core::WorldType world) {
    const auto figure = figure_.lock();
    // The moment is also the snapshot's index, so n times need n + 1 snapshots; with too few,
    // nothing changes.
    const std::size_t wanted = FindMoment(times, time);
    if (!figure || wanted == current_ || std::max(wanted, current_) >= snapshots.size()) return;
    const Snapshot &before = snapshots[current_], &after = snapshots[wanted];
    current_ = wanted;
    const auto attach = [&](Part part, int id, bool wholeFigure) {
        DisplayAttachInfo info = DisplayAttachInfo::Create(part, id, wholeFigure);
        info.m_eWorldType = world;
        figure->AttachByInfo(info);
    };
    // Comparing two snapshots directly lets time jump over several moments, either way. From
    // things 10 and 11 to 11 and 12 on one part, 10 is detached, 12 attached and 11 left alone.
    const auto forEachMissing = [](const Snapshot& from, const Snapshot& in, auto visit) {
        for (const auto& [part, ids] : from.things) {
            const auto others = in.things.find(part);
            for (int id : ids)
                if (others == in.things.end() || std::ranges::find(others->second, id) == others->second.end())
                    visit(part, id, false);
        }
        for (const auto& [part, id] : from.figures)
            if (const auto other = in.figures.find(part); other == in.figures.end() || other->second != id)
                visit(part, id, true);
    };
    forEachMissing(before, after, [&](Part part, int id, bool whole) { figure->DetachObject(part, id, whole); });
    forEachMissing(after, before, attach);
    for (std::size_t i = 0; i < std::min(before.base.size(), after.base.size()); ++i)
        if (before.base[i] != after.base[i])
            figure->SetEquip(after.base[i], core::ModelPartUtil::GetModPartBegin() + static_cast<int>(i), false);
}

}  // namespace cutscene
