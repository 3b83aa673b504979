#pragma once

#include <string_view>
#include <vector>

#include "engine/objects/Object.h"
#include "engine/objects/Type.h"
#include "engine/scene/Routine.h"

namespace engine {

class Node;
class Transform;

/// A part of a node. Made with Node::AddComponent, owned by the node.
///
/// The hooks are called by the frame loop; all of them may throw, destroy anything, and add or remove
/// components. A component wakes once its node is active: within AddComponent, or when the node or an
/// ancestor is activated. One that never woke gets no other hook.
class Component : public Object {
    ENGINE_TYPE(Component);

public:
    Node& GetNode() const { return *node_; }
    Transform& GetTransform() const { return *transform_; }
    /// Of the node.
    const std::string& Name() const;

    bool IsEnabled() const { return enabled_; }
    void SetEnabled(bool enabled);
    /// Enabled, awake, and on an active node.
    bool IsActiveAndEnabled() const { return running_; }

    virtual void Awake() {}
    virtual void OnEnable() {}
    virtual void Start() {}  ///< before its first FixedUpdate, Update or LateUpdate
    virtual void FixedUpdate() {}
    virtual void Update() {}
    virtual void LateUpdate() {}
    virtual void OnDisable() {}
    virtual void OnDestroy() {}
    virtual void OnApplicationFocus(bool /*focused*/) {}
    virtual void OnApplicationPause(bool /*paused*/) {}
    virtual void OnApplicationQuit() {}

    /// Runs it to its first wait. The id ends it. On a component that is gone it ends at that wait.
    int StartRoutine(Routine routine);
    void StopRoutine(int id);
    /// Calls a method by name after that many game seconds.
    void InvokeLater(std::string method, double seconds);

    template <class T>
    static void NoteHooks(Type& type) {
        if constexpr (!std::is_same_v<decltype(&T::FixedUpdate), void (Component::*)()>) type.flags |= kFixedUpdates;
        if constexpr (!std::is_same_v<decltype(&T::Update), void (Component::*)()>) type.flags |= kUpdates;
        if constexpr (!std::is_same_v<decltype(&T::LateUpdate), void (Component::*)()>) type.flags |= kLateUpdates;
    }

protected:
    void OnDismantle() override;

private:
    friend class Node;
    friend class NodeCloner;
    friend class World;
    enum Flags : std::uint32_t { kFixedUpdates = 1, kUpdates = 2, kLateUpdates = 4 };

    void SetNode(Node& node);
    /// Brings the hooks up to date with the node's and the component's own state.
    void Refresh();

    struct OwnedRoutine {
        int id;
        Routine routine;
        bool stopped = false;
    };

    std::vector<OwnedRoutine> routines_;
    int place_[3] = {-1, -1, -1};  ///< in the lists of the phases
    int startPlace_ = -1;          ///< among those that wait for their start
    bool enabled_ = true, awake_ = false, started_ = false, running_ = false, hasRoutines_ = false;
    bool ends_ = false;  ///< of the hooks only OnDisable and OnDestroy are still to come
    Node* node_ = nullptr;
    Transform* transform_ = nullptr;  ///< beside the fields of the class itself, whose hooks ask for it
};

}  // namespace engine
