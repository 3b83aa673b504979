#pragma once

#include <string>

#include "engine/scene/Node.h"

namespace ui {

class PrefabBinder;

/// Finds the parts of templates' instances by find-id and key. Each says in the log what it doesn't find, unless it is
/// told not to. Main thread only.
class PrefabBinderUtil {
public:
    using Node = engine::Node;

    /// The instance's binder, or the one bound under a key above 0.
    static PrefabBinder* GetBinderByFindId(int findId, int key, bool logError);
    /// The instance's top node for a key below 1.
    static Node* GetGameObject(int findId, int key);
    static bool IsComponentExist(int findId, int key);

    /// A bound component, where it is of the kind that is asked for. The second says nothing of another kind.
    template <class T>
    static T* GetComponent(int findId, int key) {
        return static_cast<T*>(GetComponent(findId, key, engine::TypeOf<T>()));
    }
    template <class T>
    static T* FindComponent(int findId, int key) {
        return static_cast<T*>(FindComponent(findId, key, engine::TypeOf<T>()));
    }
    /// A component on the bound node.
    template <class T>
    static T* GetComponentOnBoundObject(int findId, int key) {
        return static_cast<T*>(GetComponentOnBoundObject(findId, key, engine::TypeOf<T>()));
    }

    /// What the instance's node was called, also when it is gone. Empty where there was none.
    static std::string GetResNameByFatherId(int findId);
    static void NoteResName(int findId, const std::string& name);
    static constexpr bool IsValidFindId(int /*findId*/) { return true; }

private:
    static engine::Object* GetComponent(int findId, int key, const engine::Type& type);
    static engine::Object* FindComponent(int findId, int key, const engine::Type& type);
    static engine::Component* GetComponentOnBoundObject(int findId, int key, const engine::Type& type);
};

}  // namespace ui
