#pragma once

#include "ui/base/StreamDataBehaviour.h"
#include "ui/base/UICallbacks.h"

namespace ui {

/// Glides a clipped panel to a place. Its rectangle stays where it is on the screen, so the content scrolls.
class SpringPanel : public StreamDataBehaviour {
    ENGINE_TYPE(SpringPanel);

public:
    using FinishedHandler = engine::Delegate<void(int id)>;

    /// Strengths: for content that left its view, for the way to another item, for content that is put in its place,
    /// and for one that ends where it is.
    static constexpr float kBackInside = 8, kToItem = 20, kToPivot = 100, kAtOnce = 1000;

    /// To a local position. One that glides already changes its way, and forgets whom it was to tell.
    static SpringPanel* Begin(engine::Node& node, engine::Vector3 position, float strength);

    engine::Vector3 target;
    float strength = 10;
    /// Called once at the end, with the scripts' callback for the node.
    FinishedHandler onFinished;
    /// The one whose onFinished runs; null otherwise.
    static SpringPanel* current() { return s_current; }

    void Start() override;
    void Update() override { AdvanceTowardsPosition(); }

protected:
    virtual void AdvanceTowardsPosition();

private:
    static inline SpringPanel* s_current = nullptr;
    engine::Handle<UIPanel> panel_;
};

}  // namespace ui
