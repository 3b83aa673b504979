#pragma once

#include "engine/maths/Vector.h"
#include "engine/scene/Component.h"

namespace ui {

/// Stands where a part of the interface was taken from, so that this can lie below another parent, say above its
/// neighbours, and still shows, hides, moves and ends together with this node.
class UIActiveBinderComponent : public engine::Component {
    ENGINE_TYPE(UIActiveBinderComponent);

public:
    /// Keeps its distance from here.
    void SetTarget(engine::Node* target);
    /// Shows it or hides it. While this node is inactive it stays hidden.
    void SetValue(bool show);

    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;

private:
    void Follow(bool show);

    engine::Handle<engine::Node> target_;
    engine::Vector3 targetOffset_;
    bool value_ = true;
};

/// Stands on the part itself, and finds the other.
class UIActiveBinderComponentRef : public engine::Component {
    ENGINE_TYPE(UIActiveBinderComponentRef);

public:
    engine::Handle<UIActiveBinderComponent> binder;
};

}  // namespace ui
