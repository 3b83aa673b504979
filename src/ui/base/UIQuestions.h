#pragma once

#include <array>
#include <string>
#include <vector>

#include "core/service/Provided.h"
#include "engine/maths/Vector.h"
#include "ui/base/UIEnums.h"

namespace engine {
class Camera;
class Node;
class Transform;
}  // namespace engine

/// What panels and widgets ask of folders that build on them. Each class says what is true of a client where nobody
/// answers.
namespace ui {

class PanelBase;
class UIPanel;
class UIWidget;

/// The cameras that draw the interface and turn touches into its events. `core::Ask<UICameras>()`.
class UICameras {
public:
    virtual ~UICameras() = default;
    /// The first one that draws the layer; null where none does.
    virtual engine::Camera* FindForLayer(int layer) const = 0;
    virtual UICameraEventType EventType(const engine::Camera& camera) const = 0;
    virtual ControlScheme Scheme() const = 0;
    /// Makes the camera on the node one of them.
    virtual void Add(engine::Node& node) = 0;

    static UICameras& Nobody();
};

/// Makes an interface for widgets that stand in none.
class PanelMaker {
public:
    virtual ~PanelMaker() = default;
    /// A panel at the top of all that the widget lies in. Null where it can't be had.
    virtual PanelBase* MakeAbove(engine::Transform& widget, int layer) = 0;

    static PanelMaker& Nobody();
};

/// Lays translated texts over pictures.
class ImageLocalizer {
public:
    virtual ~ImageLocalizer() = default;
    /// After the picture started, and each time that it shows something else.
    virtual void SetTargetImage(UIWidget& image) = 0;
    /// Has all pictures of a template's new copy follow the language.
    virtual void MarkImages(engine::Node& instance) = 0;

    static ImageLocalizer& Nobody();
};

/// The light that flows over the icons of equipment.
class FlowColors {
public:
    virtual ~FlowColors() = default;
    /// Each as red * 65536 + green * 256 + blue; all 0 for equipment without.
    virtual std::array<int, 3> Find(const std::string& equipment) const = 0;

    static FlowColors& Nobody();
};

/// Lets nodes glide to a place.
class NodeSprings {
public:
    virtual ~NodeSprings() = default;
    /// Local; the client's time scale doesn't count.
    virtual void Begin(engine::Node& node, engine::Vector3 target, float strength) = 0;
    virtual void Stop(engine::Node& node) = 0;

    /// Puts them there at once.
    static NodeSprings& Nobody();
};

/// What a panel wants of the scroll view that moves it. The scroll view, a component, derives from this too and
/// enters the list while it is enabled:
///
///     void UIScrollView::OnEnable() { EnterScrolls(); }
///     void UIScrollView::OnDisable() { LeaveScrolls(); }
class PanelScroll {
public:
    /// Null while it has none.
    virtual UIPanel* ScrolledPanel() const = 0;
    virtual bool IsDragging() const = 0;
    /// The panel shows another part of the content: place the content anew.
    virtual void UpdatePosition() = 0;
    virtual void UpdateScrollbars(bool recalculateBounds) = 0;
    /// The content got shorter: brings it back, by the end of the frame, where the rectangle lies beyond its end.
    virtual void StayWithContent() = 0;

    /// Null for a panel without.
    static PanelScroll* Find(const UIPanel& panel);
    static const std::vector<PanelScroll*>& All();

protected:
    PanelScroll() = default;
    virtual ~PanelScroll() { LeaveScrolls(); }
    PanelScroll(const PanelScroll&) = delete;
    void EnterScrolls();
    void LeaveScrolls();
};

}  // namespace ui
