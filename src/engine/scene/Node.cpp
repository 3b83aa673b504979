/*
 * Builds, wakes, searches, copies and tears down the nodes of the scene with their components.
 * Links between nodes run through their transforms, while a node without a parent stands in the
 * roots of World. SetActive and Transform::SetParent both end in RefreshActive, which passes the
 * active state down to components and children. Hooks can change the tree in the middle of a walk,
 * so walks that call them use copies or ask the list again. Clone builds a sleeping copy in two
 * passes and wakes it at the end with SetActive.
 */
#include "engine/scene/Node.h"

#include <algorithm>
#include <unordered_map>

#include "engine/log/Error.h"
#include "engine/objects/Guard.h"
#include "engine/objects/Value.h"
#include "engine/scene/World.h"

namespace engine {

ENGINE_DEFINE(Node, Object, "Node") {
    type.Member("tag", &Node::tag).Member("layer", &Node::layer).Method("SetActive", &Node::SetActive);
}

// A new node is a root until SetParent moves it. Its transform counts as awake, running and
// started from the beginning, since RefreshActive leaves it out.
Node::Node(std::string nodeName) : transform_(new Transform) {
    name = std::move(nodeName);
    transform_->SetNode(*this);
    transform_->awake_ = transform_->running_ = transform_->started_ = true;
    components_.push_back(transform_);
    World::Get().roots.push_back(this);
}

void Node::OnDismantle() {
    // Hooks may remove siblings and add children or components, so what is left is asked each time.
    while (transform_->ChildCount() > 0 || components_.size() > 1) {
        // Children go before components, and this is asked again after each, so a child that a
        // component's hook adds is gone before the next component. The transform at index 0 stays
        // for last, as it holds the links to the children.
        if (transform_->ChildCount() > 0) {
            Node& child = transform_->Child(transform_->ChildCount() - 1)->GetNode();
            DestroyImmediate(&child);
            // One whose own hook brought us here is still there.
            if (transform_->Child(transform_->ChildCount() - 1) == child.transform_) {
                // Unlinking it by hand lets the loop end. When the child's own dismantling reaches
                // Detach, its parent_ is null, and Leave looks through the roots without finding
                // it.
                transform_->children_.pop_back();
                child.transform_->parent_ = nullptr;
            }
        } else {
            Component* last = components_.back();
            DestroyImmediate(last);
            std::erase(components_, last);
        }
    }
    transform_->Detach();
    DestroyImmediate(transform_);
}

void Node::SetActive(bool active) {
    // The node's own wish is kept even below an inactive parent: active_ stays false then, and
    // follows once the parent wakes.
    activeSelf_ = active;
    RefreshActive();
}

namespace {

/// Works through a copy of the list, since hooks may add, remove and destroy. All copies lie on one stack.
template <class T, class F>
void ForEachOf(const std::vector<T*>& objects, F&& work) {
    static std::vector<AnyHandle> s_copies;
    // A nested call from the same place appends behind the entries in use and cuts back to its own
    // start. With 3 children in entries 0 to 2, refreshing 2 grandchildren below the first uses 3
    // and 4. Appending can move the storage, hence indices instead of iterators.
    const std::size_t first = s_copies.size();
    s_copies.insert(s_copies.end(), objects.begin(), objects.end());
    for (std::size_t i = first, end = s_copies.size(); i < end; ++i)
        if (Object* object = s_copies[i].Peek()) work(*static_cast<T*>(object));
    s_copies.resize(first);
}

}  // namespace

void Node::RefreshActive() {
    bool active = activeSelf_ && (!transform_->parent_ || transform_->parent_->GetNode().active_);
    // The states below were derived from this one, so if it stays there is nothing to pass on.
    if (active == active_) return;
    // Set before any hook runs, so that a hook calling SetActive compares with the new state.
    // Children read active_ when their turn comes and so follow the latest value.
    active_ = active;
    if (components_.size() > 1)
        ForEachOf(components_, [this](Component& component) {
            if (&component != transform_) component.Refresh();
        });
    if (!transform_->children_.empty())
        ForEachOf(transform_->children_, [](Transform& child) { child.GetNode().RefreshActive(); });
}

Component* Node::AddComponent(const Type& type) {
    if (!Handle<Node>(this)) throw NullReferenceError("Node");
    // The constructor has made the node's one transform, so a second is refused.
    if (!type.make || !type.Is(TypeOf<Component>()) || &type == &TypeOf<Transform>())
        throw ArgumentError(std::string(type.name) + " can't be added to a node");
    auto* component = static_cast<Component*>(static_cast<Object*>(type.make()));
    // The node and its list are complete before Refresh, so a hook run from there can already look
    // up its siblings and itself.
    component->SetNode(*this);
    components_.push_back(component);
    component->Refresh();
    return component;
}

// The first match in the order of adding wins. Asking for Component itself gives the transform,
// which is at index 0.
Component* Node::GetComponent(const Type& type) const {
    for (Component* component : components_)
        if (component->GetType().Is(type)) return component;
    return nullptr;
}

std::vector<Component*> Node::GetComponents(const Type& type) const {
    std::vector<Component*> found;
    for (Component* component : components_)
        if (component->GetType().Is(type)) found.push_back(component);
    return found;
}

std::vector<Component*> Node::GetComponentsInChildren(const Type& type, bool includeInactive) const {
    // Nothing below an inactive node is active, so the whole branch can be left out.
    if (!active_ && !includeInactive) return {};
    std::vector<Component*> found = GetComponents(type);
    for (Transform* child : transform_->children_) {
        std::vector<Component*> below = child->GetNode().GetComponentsInChildren(type, includeInactive);
        found.insert(found.end(), below.begin(), below.end());
    }
    return found;
}

Component* Node::GetComponentInChildren(const Type& type, bool includeInactive) const {
    if (!active_ && !includeInactive) return nullptr;
    if (Component* own = GetComponent(type)) return own;
    for (Transform* child : transform_->children_)
        if (Component* found = child->GetNode().GetComponentInChildren(type, includeInactive)) return found;
    return nullptr;
}

Component* Node::GetComponentInParent(const Type& type, bool includeInactive) const {
    // An inactive node is passed over but doesn't end the climb, since its ancestors may be
    // active.
    for (Transform* above = transform_; above; above = above->parent_)
        if (above->GetNode().active_ || includeInactive)
            if (Component* found = above->GetNode().GetComponent(type)) return found;
    return nullptr;
}

namespace {

/// The first active node, depth first, that the test accepts.
template <class Accept>
Node* Search(Node& node, const Accept& accept) {
    if (!node.ActiveInHierarchy()) return nullptr;
    if (Node* found = accept(node)) return found;
    for (Transform* child : node.GetTransform().Children())
        if (Node* found = Search(child->GetNode(), accept)) return found;
    return nullptr;
}

template <class Accept>
Node* SearchAll(const Accept& accept) {
    for (Node* root : World::Get().roots)
        if (Node* found = Search(*root, accept)) return found;
    return nullptr;
}

}  // namespace

Node* Node::Find(std::string_view path) {
    if (path.starts_with('/')) path.remove_prefix(1);
    std::size_t end = path.find('/');
    // For "/Room/Lamp/Bulb" the slash goes and end is 4. Each active node named "Room" is tried,
    // at any depth, with "Lamp/Bulb" looked up below it; if that fails, the search goes on to the
    // next "Room".
    return SearchAll([&](Node& node) -> Node* {
        if (node.name != path.substr(0, end)) return nullptr;
        if (end == std::string_view::npos) return &node;
        // Transform::Find takes inactive nodes too, so the result is checked here.
        Transform* found = node.GetTransform().Find(path.substr(end + 1));
        return found && found->GetNode().active_ ? &found->GetNode() : nullptr;
    });
}

Node* Node::FindWithTag(std::string_view wanted) {
    return SearchAll([&](Node& node) { return node.tag == wanted ? &node : nullptr; });
}

// This is the live list: making, destroying, reparenting or reordering roots changes it under a
// caller who is iterating.
const std::vector<Node*>& Node::Roots() {
    return World::Get().roots;
}

void Node::Deliver(std::string_view method, const Value* argument) {
    // A called method may destroy components or add some. Destroyed ones are skipped through their
    // handles, and new ones don't get this message.
    std::vector<Handle<Component>> components(components_.begin(), components_.end());
    for (const Handle<Component>& component : components) {
        const Method* found = component ? component->GetType().FindMethod(method) : nullptr;
        if (!found || found->isStatic) continue;
        Guard(*component, found->name, [&] {
            // A method without parameters gets an empty span even if there is an argument. Without
            // an argument the pointer is null, which is valid for a span of length 0.
            std::size_t count = argument && found->count > 0 ? 1 : 0;
            Invoke(*found, component.Get(), std::span(argument, count));
        });
    }
}

void Node::SendMessage(std::string_view method, const Value& argument) {
    Deliver(method, &argument);
}
void Node::SendMessage(std::string_view method) {
    Deliver(method, nullptr);
}

void Node::BroadcastMessage(std::string_view method, const Value& argument) {
    // Taken before the node's own components hear the message, so children they add are left out.
    // After SendMessage only this list is used, so the node itself may be gone by then.
    std::vector<Handle<Transform>> children(transform_->children_.begin(), transform_->children_.end());
    SendMessage(method, argument);
    for (const Handle<Transform>& child : children)
        if (child) child->GetNode().BroadcastMessage(method, argument);
}

// Unlike SendMessage without an argument, this hands an empty Value to methods that have a
// parameter.
void Node::BroadcastMessage(std::string_view method) {
    BroadcastMessage(method, Value());
}

/// Builds the copy asleep: first all objects, then their fields, since those may point anywhere in it.
class NodeCloner : public CloneMap {
public:
    // If making or filling the copy throws, unfinished_ still holds its root, and the half-built
    // tree is destroyed with it. After success it is null.
    ~NodeCloner() override { DestroyImmediate(unfinished_); }
    Node* Copy(const Node& source, Transform* parent) {
        // The copy joins its parent only when all its objects exist, so a parent inside the source
        // isn't copied into itself without end.
        Node* copy = Make(source, nullptr);
        copy->transform_->SetParent(parent, false);
        for (auto [from, to] : order_) {
            CopyStored(from->GetType(), to, from, *this);
            // The stored fields are written past the setters, so the world matrix has to be marked
            // by hand.
            if (to == to->GetNode().transform_) to->GetNode().transform_->stale_ = true;
        }
        unfinished_ = nullptr;
        return copy;
    }
    AnyHandle Map(AnyHandle object) const override {
        // A reference to something outside the subtree isn't in the map and stays as it is, and so
        // does a null one.
        auto found = made_.find(object.Peek());
        return found == made_.end() ? object : AnyHandle(found->second);
    }

private:
    Node* Make(const Node& source, Node* parent) {
        Node* copy = Create<Node>(source.name);
        if (!parent) unfinished_ = copy;
        copy->tag = source.tag;
        copy->layer = source.layer;
        // The root sleeps whatever its source does, which keeps everything below inactive until
        // Clone calls SetActive. Descendants already get their own flag here.
        copy->activeSelf_ = parent && source.activeSelf_;
        copy->active_ = false;
        if (parent) copy->transform_->SetParent(parent->transform_, false);
        made_[&source] = copy;
        Note(source.transform_, copy->transform_);
        for (const Component* component : source.components_) {
            if (component == source.transform_) continue;
            const Type& type = component->GetType();
            if (!type.make) throw Error(std::string(type.name) + " can't be copied");
            // Made without AddComponent, whose Refresh would come before the stored fields are
            // filled.
            auto* made = static_cast<Component*>(static_cast<Object*>(type.make()));
            made->SetNode(*copy);
            copy->components_.push_back(made);
            Note(component, made);
        }
        for (Transform* child : source.transform_->children_) Make(child->GetNode(), copy);
        return copy;
    }
    void Note(const Component* from, Component* to) {
        made_[from] = to;
        order_.emplace_back(from, to);
    }

    std::unordered_map<const Object*, Object*> made_;
    std::vector<std::pair<const Component*, Component*>> order_;
    Handle<Node> unfinished_;
};

Node* Node::Clone(Transform* parent) const {
    Node* copy = NodeCloner().Copy(*this, parent);
    copy->SetActive(activeSelf_);
    return copy;
}

Node* Node::Clone(Vector3 position, Quaternion rotation, Transform* parent) const {
    Node* copy = NodeCloner().Copy(*this, parent);
    // The place is set while the copy sleeps, so hooks that run on waking find it there.
    copy->transform_->SetPosition(position);
    copy->transform_->SetRotation(rotation);
    copy->SetActive(activeSelf_);
    return copy;
}

}  // namespace engine
