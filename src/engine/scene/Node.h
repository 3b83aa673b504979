#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/log/Error.h"
#include "engine/scene/Transform.h"

namespace engine {

class Value;

/// A thing in the scene: a name, a place and components.
///
///     Node* lamp = Create<Node>("lamp");
///     lamp->GetTransform().SetParent(&room->GetTransform());
///     lamp->AddComponent<Light>();
class Node : public Object {
    ENGINE_TYPE(Node);

public:
    explicit Node(std::string name = "Node");

    std::string tag = "Untagged";
    int layer = 0;  ///< 0 to 31

    Transform& GetTransform() const { return *transform_; }

    bool ActiveSelf() const { return activeSelf_; }
    /// True when the node and all its ancestors are active.
    bool ActiveInHierarchy() const { return active_; }
    void SetActive(bool active);

    template <class T>
    T* AddComponent() {
        return static_cast<T*>(AddComponent(TypeOf<T>()));
    }
    Component* AddComponent(const Type& type);
    template <class T>
    T* GetOrAddComponent() {
        T* found = GetComponent<T>();
        return found ? found : AddComponent<T>();
    }

    /// All look-ups take a kind, so that a derived class is found too, and give null where there is none.
    template <class T>
    T* GetComponent() const {
        return static_cast<T*>(GetComponent(TypeOf<T>()));
    }
    Component* GetComponent(const Type& type) const;
    const std::vector<Component*>& Components() const { return components_; }  ///< the transform first
    template <class T>
    std::vector<T*> GetComponents() const {
        return Cast<T>(GetComponents(TypeOf<T>()));
    }
    std::vector<Component*> GetComponents(const Type& type) const;
    /// Itself first, then depth first in the order of children.
    template <class T>
    std::vector<T*> GetComponentsInChildren(bool includeInactive = false) const {
        return Cast<T>(GetComponentsInChildren(TypeOf<T>(), includeInactive));
    }
    std::vector<Component*> GetComponentsInChildren(const Type& type, bool includeInactive = false) const;
    template <class T>
    T* GetComponentInChildren(bool includeInactive = false) const {
        return static_cast<T*>(GetComponentInChildren(TypeOf<T>(), includeInactive));
    }
    Component* GetComponentInChildren(const Type& type, bool includeInactive = false) const;
    /// Itself first, then the nearest ancestor.
    template <class T>
    T* GetComponentInParent(bool includeInactive = false) const {
        return static_cast<T*>(GetComponentInParent(TypeOf<T>(), includeInactive));
    }
    Component* GetComponentInParent(const Type& type, bool includeInactive = false) const;

    /// Active nodes only. A path's first name may lie anywhere in the scene.
    static Node* Find(std::string_view nameOrPath);
    static Node* FindWithTag(std::string_view tag);
    /// Without a parent, in the order of making.
    static const std::vector<Node*>& Roots();

    /// Calls the method of that name on every component that has it. A failure is logged. Methods
    /// without a parameter are called too. A broadcast takes the whole subtree along.
    void SendMessage(std::string_view method, const Value& argument);
    void SendMessage(std::string_view method);
    void BroadcastMessage(std::string_view method, const Value& argument);
    void BroadcastMessage(std::string_view method);

    /// Copies the subtree: the stored fields, with references inside it pointing at the copies. The
    /// copy wakes once all of it stands.
    Node* Clone(Transform* parent = nullptr) const;
    /// `position` and `rotation` are the copy's in the world.
    Node* Clone(Vector3 position, Quaternion rotation, Transform* parent = nullptr) const;

protected:
    void OnDismantle() override;

private:
    friend class Component;
    friend class Transform;
    friend class NodeCloner;

    template <class T>
    static std::vector<T*> Cast(const std::vector<Component*>& found) {
        std::vector<T*> result;
        for (Component* component : found) result.push_back(static_cast<T*>(component));
        return result;
    }
    void RefreshActive();
    void Deliver(std::string_view method, const Value* argument);

    Transform* transform_;
    std::vector<Component*> components_;
    bool activeSelf_ = true, active_ = true;
};

/// Every live component of a kind on an active node.
template <class T>
std::vector<T*> FindActiveComponents() {
    std::vector<T*> found = FindObjects<T>();
    std::erase_if(found, [](T* component) { return !component->GetNode().ActiveInHierarchy(); });
    return found;
}

}  // namespace engine
