#pragma once

#include "ui/panel/SpringPanel.h"

namespace ui {

class UIScrollView;

/// Stands on the content of a scroll view, and has one of its children come to rest in the middle: the one that is
/// nearest to where the content would glide. With a UIGrid on the same node the grid's children count.
class UICenterOnChild : public StreamDataBehaviour {
    ENGINE_TYPE(UICenterOnChild);

public:
    using CenterCallback = engine::Delegate<void(engine::Node* child)>;

    float springStrength = SpringPanel::kBackInside;
    /// Pixels that a finger has to go to turn the page: then the next child comes, also where the old one is still the
    /// nearest. 0 for none.
    float nextPageThreshold = 0;
    SpringPanel::FinishedHandler onFinished;  ///< of each spring
    CenterCallback onCenter;                  ///< each time that a child is chosen; null where there is none

    void Recenter();
    void CenterOn(engine::Transform* target);
    /// Both in the world.
    void CenterOn(engine::Transform* target, engine::Vector3 panelCenter);
    engine::Node* centeredObject() const;
    void OnDragFinished(int id);

    void OnEnable() override;
    void Start() override { Recenter(); }
    void OnDisable() override;

private:
    bool FindScrollView();
    engine::Vector3 PanelCenter() const;
    /// The child that a swipe turns to from the one at that index.
    std::size_t TurnPage(const std::vector<engine::Transform*>& children, std::size_t index) const;

    engine::Handle<UIScrollView> scrollView_;
    engine::Handle<engine::Node> centered_;
};

}  // namespace ui
