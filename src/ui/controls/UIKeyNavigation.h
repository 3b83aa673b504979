#pragma once

#include "engine/scene/Node.h"
#include "ui/base/StreamDataBehaviour.h"
#include "ui/base/UIEnums.h"

namespace ui {

/// Lets arrow keys and Tab lead from control to control: to a named neighbour, or to the nearest one that shows in that
/// direction. The one that keys have reached is what UICamera has hovered.
class UIKeyNavigation : public StreamDataBehaviour {
    ENGINE_TYPE(UIKeyNavigation);

public:
    using Node = engine::Node;
    using Vector3 = engine::Vector3;

    /// All that are enabled.
    static const std::vector<engine::Handle<UIKeyNavigation>>& list() { return s_list; }
    /// That of the hovered node; null for none.
    static UIKeyNavigation* current();

    /// Off these axes, keys reach named neighbours alone.
    KeyNavigationConstraint constraint = KeyNavigationConstraint::eNone;
    engine::Handle<Node> onUp, onDown, onLeft, onRight, onTab;
    engine::Handle<Node> onClick;  ///< where a click on this one leads
    bool startsSelected = false;

    bool isColliderEnabled() const;
    static bool IsNavigable(const Node* node);
    Node* FindLeft() const;
    Node* FindRight() const;
    Node* FindUp() const;
    Node* FindDown() const;
    /// In pixels where a camera draws it, else in the world.
    static Vector3 ScreenCenterOf(const Node& node);

    // The messages. One key leads one step a frame; none does while a popup list is open.
    virtual void OnNavigate(int key);
    virtual void OnKey(int key);
    virtual void OnClick();

    void OnEnable() override;
    void Start() override;
    void OnDisable() override;

private:
    /// The nearest within 45 degrees. Larger weights make an axis count as longer.
    Node* Get(Vector3 direction, float weightX, float weightY) const;
    /// False where a key has led somewhere in this frame, or a popup list takes the keys.
    static bool TakeStep();

    static inline std::vector<engine::Handle<UIKeyNavigation>> s_list;
    static inline int lastFrame_ = 0;
    bool started_ = false;
};

}  // namespace ui
