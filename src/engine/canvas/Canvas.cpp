/*
 * Keeps a list of the enabled canvases, finds what a finger points at, and draws the widgets in a
 * frame step. All() sorts the canvases, Walk goes through the nodes of one, and Widgets() collects
 * what is enabled there, back to front. DrawAll paints in that order and FindWidget searches it in
 * reverse, so what is painted last is hit first.
 */
#include "engine/canvas/Canvas.h"

#include <algorithm>

#include "engine/canvas/Button.h"
#include "engine/canvas/CanvasPainter.h"
#include "engine/canvas/Widget.h"
#include "engine/host/Screen.h"
#include "engine/objects/Guard.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"

namespace engine {
namespace {

std::vector<Canvas*>& Active() {
    static std::vector<Canvas*>& canvases = *new std::vector<Canvas*>;
    return canvases;
}

Vector2 ScreenSize() {
    return {static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
}

/// Calls `visit` for the node and all below it that are active and on the same canvas.
template <class F>
void Walk(Node& node, const F& visit) {
    // A node comes before its children, so parents are arranged first and children are painted
    // over them. A nested canvas is left out with its whole subtree, because once enabled it is
    // walked from its own entry in Active().
    visit(node);
    for (Transform* child : node.GetTransform().Children())
        if (child->GetNode().ActiveSelf() && !child->GetNode().GetComponent<Canvas>()) Walk(child->GetNode(), visit);
}

}  // namespace

ENGINE_DEFINE(Canvas, RectTransform, "Canvas") {
    type.Stored("referenceSize", &Canvas::referenceSize).Stored("sortingOrder", &Canvas::sortingOrder);
}

void Canvas::OnEnable() {
    // The static makes the steps register once, when the first canvas is enabled, however many
    // follow.
    [[maybe_unused]] static const int s_steps[] = {Frame::AddStep(Phase::Input, &Button::ReadInput, 100),
                                                   Frame::AddStep(Phase::Cameras, &Canvas::DrawAll, 1000)};
    Active().push_back(this);
}
void Canvas::OnDisable() {
    std::erase(Active(), this);
}

float Canvas::UnitSize() const {
    if (referenceSize.x <= 0 || referenceSize.y <= 0) return 1;
    // A reference of 1440 x 720 on a screen of 1920 x 1080 gives min(1.33, 1.5) = 1.33 pixels a
    // unit, so the canvas is 1440 x 810 units.
    return std::min(ScreenSize().x / referenceSize.x, ScreenSize().y / referenceSize.y);
}

Rect Canvas::GetRect() const {
    Vector2 size = ScreenSize() / UnitSize();
    return {-size.x / 2, -size.y / 2, size.x, size.y};
}

void Canvas::Arrange() {
    Transform& transform = GetTransform();
    Matrix4x4 wanted = Matrix4x4::TRS({ScreenSize().x / 2, ScreenSize().y / 2, 0}, {}, kOne * UnitSize());
    if (transform.LocalToWorldMatrix() == wanted) return;
    transform.SetPosition({wanted(0, 3), wanted(1, 3), 0});
    transform.SetRotation({});
    Vector3 parent = transform.Parent() ? transform.Parent()->LossyScale() : kOne;
    // Divides out the parent's scale, so that the world scale is the unit size: with 1.33 pixels a
    // unit under a parent scaled by 2, the local scale is 0.67. A parent scale of 0 can't be
    // undone and gives 1.
    auto undo = [&](float scale) { return scale != 0 ? UnitSize() / scale : 1; };
    transform.SetLocalScale({undo(parent.x), undo(parent.y), undo(parent.z)});
}

std::vector<Canvas*> Canvas::All() {
    std::vector<Canvas*> canvases = Active();
    std::sort(canvases.begin(), canvases.end(), [](const Canvas* a, const Canvas* b) {
        return std::pair(a->sortingOrder, a->GetInstanceID()) < std::pair(b->sortingOrder, b->GetInstanceID());
    });
    return canvases;
}

std::vector<Widget*> Canvas::Widgets() const {
    std::vector<Widget*> widgets;
    Walk(GetNode(), [&](Node& node) {
        for (Component* component : node.Components())
            if (component->IsActiveAndEnabled() && component->GetType().Is(TypeOf<Widget>()))
                widgets.push_back(static_cast<Widget*>(component));
    });
    return widgets;
}

const Widget* Canvas::FindWidget(Vector2 point) {
    std::vector<Canvas*> canvases = All();
    for (auto canvas = canvases.rbegin(); canvas != canvases.rend(); ++canvas) {
        std::vector<Widget*> widgets = (*canvas)->Widgets();
        for (auto widget = widgets.rbegin(); widget != widgets.rend(); ++widget)
            if ((*widget)->catchesFingers && (*widget)->Contains(point)) return *widget;
    }
    return nullptr;
}

Button* Canvas::FindButton(Vector2 point) {
    const Widget* widget = FindWidget(point);
    return widget ? widget->GetNode().GetComponentInParent<Button>() : nullptr;
}

void Canvas::DrawAll() {
    std::vector<Widget*> widgets;
    for (Canvas* canvas : All()) {
        Walk(canvas->GetNode(), [](Node& node) {
            if (RectTransform* rect = node.GetComponent<RectTransform>()) rect->Arrange();
        });
        std::vector<Widget*> own = canvas->Widgets();
        widgets.insert(widgets.end(), own.begin(), own.end());
    }
    CanvasPainter painter;
    // Every Prepare runs before the first Paint, so that the fonts have been asked for all
    // characters before a quad takes its texture coordinates.
    for (Widget* widget : widgets) Guard(*widget, "Prepare", [&] { widget->Prepare(); });
    for (Widget* widget : widgets) {
        // Only a button on the widget's own node tints it; one further up gets its clicks but
        // leaves its colour alone.
        const Button* button = widget->GetNode().GetComponent<Button>();
        Color32 tint(button ? widget->color * button->Tint() : widget->color);
        Guard(*widget, "Paint", [&] { widget->Paint(painter, tint); });
    }
    painter.Draw(ScreenSize());
}

}  // namespace engine
