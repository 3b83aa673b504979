#pragma once

#include <exception>
#include <vector>

#include "engine/scene/Component.h"

namespace engine {

/// The frame loop's own lists, shared by the sources of this folder only.
class World {
public:
    static World& Get();

    enum List { kFixed, kUpdate, kLate };
    /// Puts the component into the lists of the hooks that its class has, or takes it out.
    void Join(Component& component);
    void Leave(Component& component);
    void RunHooks(List list, void (Component::*hook)(), const char* what);
    void RunStarts();
    void RunRoutines(bool endOfFrame);
    void NoteRoutines(Component& component);
    /// A component that is gone leaves every list at once.
    void Forget(Component& component);

    std::vector<Node*> roots;

private:
    std::vector<Component*> lists_[3];  ///< null where one left
    bool holes_[3] = {};
    std::vector<Component*> starting_;
    std::vector<Component*> withRoutines_;
};

/// Runs a piece of work; an exception is logged and ends that piece only.
template <class F>
bool Guard(const Object& who, const char* what, F&& work) {
    try {
        work();
        return true;
    } catch (const std::exception& error) {
        void ReportFailure(const Object&, const char*, const std::exception&);
        ReportFailure(who, what, error);
        return false;
    }
}

}  // namespace engine
