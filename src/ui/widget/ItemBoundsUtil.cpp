/*
 * Measures what a list shows by walking down from the content node and growing one box in the
 * space of another transform. Both public functions answer a null transform with an empty box and
 * otherwise run a fresh Walk; they differ in what is added, either items and corner marks or
 * widgets down to a depth. World corners are converted one by one as they come in, so the box is
 * aligned to the axes of the target space.
 */
#include "ui/widget/ItemBoundsUtil.h"

#include <algorithm>
#include <optional>

#include "engine/scene/Node.h"
#include "ui/widget/UIWidget.h"

namespace ui {
namespace {

using engine::Bounds;
using engine::Transform;

class Walk {
public:
    Walk(const Transform& relativeTo, bool considerInactive)
        : toLocal_(relativeTo.WorldToLocalMatrix()), considerInactive_(considerInactive) {}

    Bounds GetBounds() const { return bounds_.value_or(Bounds{}); }

    // An item ends its branch: its children can't widen the box, even if it has no enabled widget
    // of its own.
    void AddItemBounds(const Transform& transform, bool isRoot) {
        if (IsDone(transform, isRoot)) return;
        if (IsItem(transform.GetNode())) return AddWidget(transform.GetNode());
        for (const Transform* child : transform.Children()) AddItemBounds(*child, false);
    }
    // The depth counts down on the way. With 1 the root passes 0 to its children, which add
    // themselves and stop.
    void AddWidgetBounds(const Transform& transform, bool isRoot, int depth) {
        if (IsDone(transform, isRoot)) return;
        AddWidget(transform.GetNode());
        if (depth < 1) return;
        for (const Transform* child : transform.Children()) AddWidgetBounds(*child, false, depth - 1);
    }

private:
    static bool IsItem(const engine::Node& node) {
        const auto& components = node.Components();
        return node.name == ItemBoundsUtil::kLowerCorner || node.name == ItemBoundsUtil::kUpperCorner ||
               std::any_of(components.begin(), components.end(),
                           [](const engine::Component* component) { return dynamic_cast<const ListItem*>(component); });
    }
    /// Nothing below the node counts. A clipping panel has been added then.
    bool IsDone(const Transform& transform, bool isRoot) {
        const engine::Node& node = transform.GetNode();
        if (!considerInactive_ && !node.ActiveInHierarchy()) return true;
        // The root's own panel is ignored, or content that sits on a clipping panel would shrink
        // to that panel's rectangle.
        const PanelBase* panel = isRoot ? nullptr : node.GetComponent<PanelBase>();
        if (!panel) return false;
        if (panel->IsEnabled() && panel->clipping() != ClipMode::eNone) Add(panel->GetWorldCorners());
        // A disabled panel ends the branch and adds nothing; an enabled one without clipping lets
        // the walk go on.
        return !panel->IsEnabled() || panel->clipping() != ClipMode::eNone;
    }
    void AddWidget(const engine::Node& node) {
        const UIWidget* widget = node.GetComponent<UIWidget>();
        if (widget && widget->IsEnabled()) Add(widget->GetWorldCorners());
    }
    void Add(const FourPoints& corners) {
        for (engine::Vector3 corner : corners) {
            engine::Vector3 local = toLocal_.MultiplyPoint3x4(corner);
            // The box starts at the first corner, since a default one would pull in the origin.
            if (!bounds_) bounds_ = Bounds{local, {}};
            bounds_->Encapsulate(local);
        }
    }

    const engine::Matrix4x4 toLocal_;
    const bool considerInactive_;
    std::optional<Bounds> bounds_;
};

}  // namespace

Bounds ItemBoundsUtil::CalculateRelativeItemBounds(const Transform* relativeTo, const Transform* content,
                                                   bool considerInactive) {
    if (!relativeTo || !content) return {};
    Walk walk(*relativeTo, considerInactive);
    walk.AddItemBounds(*content, true);
    return walk.GetBounds();
}

Bounds ItemBoundsUtil::CalculateRelativeWidgetBoundsToDepth(const Transform* relativeTo, const Transform* content,
                                                            bool considerInactive, int depth) {
    if (!relativeTo || !content) return {};
    Walk walk(*relativeTo, considerInactive);
    walk.AddWidgetBounds(*content, true, depth);
    return walk.GetBounds();
}

}  // namespace ui
