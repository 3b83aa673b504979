/*
 * Runs a component through its life. Refresh compares what the node and the enabled flag ask for
 * with what has happened so far, and calls Awake, OnEnable or OnDisable to catch up; OnDismantle
 * ends it for good. World hears of each change before the matching hook runs. Routines are kept in
 * the component, and World is told when there is one to run.
 */
#include "engine/scene/Component.h"

#include <algorithm>
#include <string>

#include "engine/objects/Guard.h"
#include "engine/objects/Value.h"
#include "engine/scene/Node.h"
#include "engine/scene/World.h"

namespace engine {

ENGINE_DEFINE(Component, Object, "Component") {
    type.Stored("enabled", &Component::enabled_).Method("SetEnabled", &Component::SetEnabled);
}

const std::string& Component::Name() const {
    return node_->name;
}

void Component::SetNode(Node& node) {
    node_ = &node;
    transform_ = &node.GetTransform();
}

void Component::SetEnabled(bool enabled) {
    enabled_ = enabled;
    // Before SetNode there is no node to ask, so only the flag is kept.
    if (node_) Refresh();
}

void Component::Refresh() {
    if (ends_) return;
    // Does not ask for enabled_: a disabled component on an active node wakes too, and only its
    // OnEnable waits.
    if (!awake_ && node_->ActiveInHierarchy()) {
        awake_ = true;
        Guard(*this, "Awake", [&] { Awake(); });
    }
    // Asked again after each hook, since a hook may change the answer.
    bool run = awake_ && enabled_ && node_->ActiveInHierarchy();
    if (run == running_ || ends_) return;
    // Set before the hook, since the hook may come back here. If OnEnable calls SetEnabled(false),
    // the inner call finds it running and calls OnDisable at once.
    running_ = run;
    if (run) {
        World::Get().Join(*this);
        Guard(*this, "OnEnable", [&] { OnEnable(); });
    } else {
        World::Get().Leave(*this);
        Guard(*this, "OnDisable", [&] { OnDisable(); });
    }
}

void Component::OnDismantle() {
    // From here on Refresh does nothing, so OnDisable and OnDestroy cannot bring the component
    // back to life.
    ends_ = true;
    if (running_) {
        running_ = false;
        World::Get().Leave(*this);
        Guard(*this, "OnDisable", [&] { OnDisable(); });
    }
    if (awake_) Guard(*this, "OnDestroy", [&] { OnDestroy(); });
    World::Get().Forget(*this);
    if (node_) std::erase(node_->components_, this);
}

int Component::StartRoutine(Routine routine) {
    static int s_lastId = 0;
    int id = ++s_lastId;
    if (routine.IsDone()) {
        Guard(*this, "routine", [&] { routine.Resume(false); });  // tells how it ended
    } else if (!ends_) {
        routines_.push_back({id, std::move(routine)});
        World::Get().NoteRoutines(*this);
    }
    return id;
}

void Component::StopRoutine(int id) {
    // Only marked, since a routine may stop itself and must not be destroyed while it runs.
    for (OwnedRoutine& owned : routines_)
        if (owned.id == id) owned.stopped = true;
}

namespace {
// Takes the name by value because the coroutine outlives the call that started it. The method is
// looked up after the wait; an unknown name does nothing.
Routine CallLater(Component* component, std::string method, double seconds) {
    Seconds wait(seconds);
    co_await wait;
    if (const Method* found = component->GetType().FindMethod(method)) Invoke(*found, component, {});
}
}  // namespace

void Component::InvokeLater(std::string method, double seconds) {
    StartRoutine(CallLater(this, std::move(method), seconds));
}

}  // namespace engine
