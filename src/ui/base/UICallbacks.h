#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/host/Input.h"
#include "engine/maths/Vector.h"
#include "engine/objects/Delegate.h"

namespace engine {
class Material;
class MeshFilter;
class MeshRenderer;
class Node;
}  // namespace engine

/// The callbacks of the user interface by name. Calling one that is empty does nothing. An `id` is that of the
/// scripts' callback for the node, or 0.
namespace ui {

class UIDrawCall;
class UIPanel;
class UIWidget;

// ---- Events of a node ----

using ClickEventHandler = engine::Delegate<void(engine::Node* node, int id)>;
using StateEventHandler = engine::Delegate<void(engine::Node* node, bool state, int id)>;
using ScrollEventHandler = engine::Delegate<void(engine::Node* node, float delta, int id)>;
using DragListener = engine::Delegate<void(engine::Node* node, engine::Vector2 delta, int id)>;
using KeyEventHandler = engine::Delegate<void(engine::Node* node, int key, int id)>;  ///< engine::Key
/// `other` is what is dragged, or what it is dragged to.
using DragDropHandler = engine::Delegate<void(engine::Node* node, engine::Node* other, int id)>;

// ---- Panels, widgets and draw calls ----

using PanelMovedHandler = engine::Delegate<void(UIPanel* panel)>;
/// Gives the material that the widget is drawn with, in place of its own.
using CreateMaterialHandler = engine::Delegate<engine::Material*(UIWidget* widget, engine::Material* material)>;
using GeometryUpdatedHandler = engine::Delegate<void()>;
using DimensionsChanged = engine::Delegate<void()>;
using PostFillCallback = engine::Delegate<void(UIWidget* widget, int first, std::vector<engine::Vector3>& verts,
                                               std::vector<engine::Vector2>& uvs, std::vector<engine::Color>& colors)>;
/// Runs each time a camera is about to draw. The material is the one that is drawn with.
using RenderCallback = engine::Delegate<void(engine::Material* material)>;
using HitCheckCallback = engine::Delegate<bool(engine::Vector3 worldPoint)>;
using DrawCallCreated =
    engine::Delegate<void(UIDrawCall* drawCall, engine::MeshFilter* filter, engine::MeshRenderer* renderer)>;

// ---- The input camera ----

struct InputTouch {
    int fingerId = 0;
    engine::TouchPhase phase = engine::TouchPhase::Began;
    engine::Vector2 position;  ///< pixels
    int tapCount = 0;
};
using ScreenResizeHandler = engine::Delegate<void()>;
using SchemeChangeHandler = engine::Delegate<void()>;
using CustomInputHandler = engine::Delegate<void()>;
using MouseMoveHandler = engine::Delegate<void(engine::Vector2 delta)>;
using TouchCountFunc = engine::Delegate<int()>;
using TouchGetter = engine::Delegate<InputTouch(int index)>;
using AnyKeyDownFunc = engine::Delegate<bool()>;

using TextModifierFunc = engine::Delegate<std::string(const std::string& text)>;

/// A callback that few objects of a class have: it takes room only where it is set.
template <class Signature>
class RareCallback;

template <class R, class... A>
class RareCallback<R(A...)> {
public:
    using Callback = engine::Delegate<R(A...)>;

    RareCallback& operator=(Callback callback) {
        callback_ = callback ? std::make_unique<Callback>(std::move(callback)) : nullptr;
        return *this;
    }
    Callback Get() const { return callback_ ? *callback_ : Callback(); }
    explicit operator bool() const { return callback_ && *callback_; }
    R operator()(A... a) const { return callback_ ? (*callback_)(std::forward<A>(a)...) : R(); }
    friend bool operator==(const RareCallback& a, const Callback& b) { return a.Get() == b; }

private:
    std::unique_ptr<Callback> callback_;
};
template <class Signature>
class RareCallback<engine::Delegate<Signature>> : public RareCallback<Signature> {
public:
    using RareCallback<Signature>::operator=;
};

}  // namespace ui
