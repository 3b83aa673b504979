#pragma once

#include <map>
#include <memory>

#include "engine/objects/Type.h"
#include "engine/scene/Node.h"

namespace bridge {

namespace detail {

/// The part of a template's instance that scripts name. Throws NullReferenceError where there is none.
engine::Node& PartOf(int findId, int index);
/// Of the mouse or the first finger: whole pixels from the lower left.
engine::Vector2 PointerOnScreen();
/// Runs it in each frame from now on, in place of the one with that id. Null only ends that one.
int RunStep(int id, void (*step)());

}  // namespace detail

/// What the managers of drags have in common. Scripts register parts of the interface; pressing or dragging one of them
/// begins a gesture, which goes on in each frame until a script ends it, or what it needs is gone. One can run at a
/// time.
///
/// Scripts see all that is public, and write it too. Each manager has all of it to itself. Main thread only.
template <class Info>
class Gestures {
public:
    using InfoPtr = std::shared_ptr<Info>;
    using Registrations = std::map<int, InfoPtr>;

    static inline int currentDragIdx = 0;  ///< the registration whose gesture runs, or 0
    static inline int beginX = 0, beginY = 0, lastMouseX = 0, lastMouseY = 0;
    static inline int idx = 0;     ///< the last one that was handed out
    static inline int loopId = 0;  ///< of the step in each frame, or 0

    /// By index.
    static const std::shared_ptr<Registrations>& DragDic() { return s_registrations; }
    /// In place of an earlier one.
    static void UpdateDragDic(int index, const InfoPtr& info) {
        if (!info) throw engine::NullReferenceError(engine::TypeOf<Info>().name);
        (*s_registrations)[index] = info;
    }

protected:
    Gestures() = default;

    static InfoPtr Find(int index) {
        const auto found = s_registrations->find(index);
        return found == s_registrations->end() ? nullptr : found->second;
    }
    /// The first one of the node, by index; 0 for none.
    static int FindIndex(const engine::Node* node) {
        for (const auto& [index, info] : *s_registrations)
            if (node && info->pressObject.Get() == node) return index;
        return 0;
    }
    static void Run(void (*step)()) { loopId = detail::RunStep(loopId, step); }
    static void Stop() {
        detail::RunStep(loopId, nullptr);
        loopId = currentDragIdx = lastMouseX = lastMouseY = 0;
    }

private:
    static inline const std::shared_ptr<Registrations> s_registrations = std::make_shared<Registrations>();
};

}  // namespace bridge
