/*
 * Runs the components' starts, phase hooks and routines from lists of plain pointers. Leaving a
 * list sets the slot to null, so loops by index hold while hooks add and remove components; the
 * nulls are swept out between loops. In the hook and start lists a component keeps its own index,
 * so a wrong index would null out another's slot.
 */
#include "engine/scene/World.h"

#include <algorithm>

#include "engine/objects/Guard.h"
#include "engine/scene/Node.h"

namespace engine {

World& World::Get() {
    static World& world = *new World;  // nodes may outlive every static
    return world;
}

void World::Join(Component& component) {
    const std::uint32_t hooks = component.GetType().flags;
    for (int list = kFixed; list <= kLate; ++list) {
        // The hook flags are bits numbered like List: flags 5 puts a component into kFixed and
        // kLate, but not into kUpdate.
        if (!(hooks & (1u << list))) continue;
        component.place_[list] = static_cast<int>(lists_[list].size());
        lists_[list].push_back(&component);
    }
    // Joining again after a leave neither repeats Start nor queues it twice.
    if (component.started_ || component.startPlace_ >= 0) return;
    component.startPlace_ = static_cast<int>(starting_.size());
    starting_.push_back(&component);
}

void World::Leave(Component& component) {
    for (int list = kFixed; list <= kLate; ++list) {
        int& place = component.place_[list];
        if (place < 0) continue;
        lists_[list][static_cast<std::size_t>(place)] = nullptr;
        holes_[list] = true;
        place = -1;
    }
}

void World::RunHooks(List list) {
    RunStarts();
    if (list == kFixed) RunAll<&Component::FixedUpdate>(list, "FixedUpdate");
    if (list == kUpdate) RunAll<&Component::Update>(list, "Update");
    if (list == kLate) RunAll<&Component::LateUpdate>(list, "LateUpdate");
}

template <void (Component::*hook)()>
void World::RunAll(List which, const char* what) {
    std::vector<Component*>& list = lists_[which];
    // The sweep shifts entries, so places are renumbered: of [a, null, b], b moves from 2 to 1.
    // Sweeping in Leave instead would upset a running loop.
    if (std::exchange(holes_[which], false)) {
        std::erase(list, nullptr);
        for (std::size_t i = 0; i < list.size(); ++i) list[i]->place_[which] = static_cast<int>(i);
    }
    // What joins during the phase waits for the next one.
    std::size_t count = list.size();
    for (std::size_t i = 0; i < count; ++i)
        if (Component* component = list[i]) Guard(*component, what, [&] { (component->*hook)(); });
}

void World::RunStarts() {
    // The size is read anew, so what joins during a Start still starts in this pass.
    for (std::size_t i = 0; i < starting_.size(); ++i) {
        Component* component = starting_[i];
        if (!component) continue;
        // Given up before Start runs, so that Forget leaves the slot alone. One that isn't running
        // stays unstarted, and its next Join queues it again.
        component->startPlace_ = -1;
        if (!component->running_) continue;
        component->started_ = true;
        Guard(*component, "Start", [&] { component->Start(); });
    }
    starting_.clear();
}

void World::NoteRoutines(Component& component) {
    if (std::exchange(component.hasRoutines_, true)) return;
    withRoutines_.push_back(&component);
}

void World::RunRoutines(bool endOfFrame) {
    for (std::size_t i = 0; i < withRoutines_.size(); ++i) {
        // A routine may make its component forgotten or add more routines, so slot and size are
        // checked afresh.
        for (std::size_t k = 0; withRoutines_[i] && k < withRoutines_[i]->routines_.size(); ++k) {
            Component& component = *withRoutines_[i];
            if (component.routines_[k].stopped) continue;
            // The list may move while the routine runs; the routine itself doesn't.
            Routine running = std::move(component.routines_[k].routine);
            bool alive = Guard(component, "routine", [&] { running.Resume(endOfFrame); });
            component.routines_[k].routine = std::move(running);
            if (!alive || component.routines_[k].routine.IsDone()) component.routines_[k].stopped = true;
        }
    }
    // Erasing waits until here because it would shift the indexes i and k above.
    for (Component*& component : withRoutines_) {
        if (!component) continue;
        std::erase_if(component->routines_, [](const auto& owned) { return owned.stopped; });
        if (!component->routines_.empty()) continue;
        component->hasRoutines_ = false;
        component = nullptr;
    }
    std::erase(withRoutines_, nullptr);
}

void World::Forget(Component& component) {
    // Leaves lists_ alone; taking the component out of those is Leave's task.
    if (component.startPlace_ >= 0) starting_[static_cast<std::size_t>(component.startPlace_)] = nullptr;
    if (component.hasRoutines_)
        std::replace(withRoutines_.begin(), withRoutines_.end(), &component, static_cast<Component*>(nullptr));
}

}  // namespace engine
