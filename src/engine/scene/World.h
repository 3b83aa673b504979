#pragma once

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
    /// Starts come first, also those of components that woke since the frame began.
    void RunHooks(List list);
    void RunStarts();
    void RunRoutines(bool endOfFrame);
    void NoteRoutines(Component& component);
    /// A component that is gone leaves every list at once.
    void Forget(Component& component);

    std::vector<Node*> roots;

private:
    template <void (Component::*hook)()>
    void RunAll(List list, const char* what);

    std::vector<Component*> lists_[3];  ///< null where one left
    bool holes_[3] = {};
    std::vector<Component*> starting_;
    std::vector<Component*> withRoutines_;
};

}  // namespace engine
