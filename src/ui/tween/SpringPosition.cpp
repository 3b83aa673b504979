/*
 * Moves a node a step nearer to its target on each Update and tells its listeners when it is
 * there. Begin sets the goal and enables the component, Update steps the position, and Finish
 * disables it and calls back. The enabled state thus marks a spring under way, and Begin relies on
 * it.
 */
#include "ui/tween/SpringPosition.h"

#include "engine/objects/Guard.h"
#include "engine/objects/Value.h"
#include "engine/scene/Time.h"
#include "ui/base/UIQuestions.h"
#include "ui/event/RealTime.h"
#include "ui/panel/UIPanel.h"
#include "ui/widget/UIMath.h"

namespace ui {

ENGINE_DEFINE(SpringPosition, StreamDataBehaviour, "Tessark.CommonSystem.UICommon.Tweening.SpringPosition") {
    type.Stored("target", &SpringPosition::target)
        .Stored("strength", &SpringPosition::strength)
        .Stored("worldSpace", &SpringPosition::worldSpace)
        .Stored("ignoreTimeScale", &SpringPosition::ignoreTimeScale)
        .Stored("updateScrollView", &SpringPosition::updateScrollView)
        .Stored("evtReceiver", &SpringPosition::evtReceiver)
        .Stored("callWhenFinished", &SpringPosition::callWhenFinished);
}

SpringPosition* SpringPosition::Begin(engine::Node& object, engine::Vector3 position, float strength) {
    auto* spring = object.GetOrAddComponent<SpringPosition>();
    spring->target = position;
    spring->strength = strength;
    spring->onFinished = nullptr;
    // This has to be asked before SetEnabled. A spring under way keeps its threshold, and a
    // resting one measures a new one from its new distance.
    if (!spring->IsEnabled()) spring->threshold_ = 0;
    spring->SetEnabled(true);
    return spring;
}

void SpringPosition::Update() {
    engine::Transform& transform = GetTransform();
    const float delta = ignoreTimeScale ? RealTime::deltaTime() : engine::Time::DeltaTime();
    engine::Vector3 position = worldSpace ? transform.Position() : transform.LocalPosition();
    const float distance = (target - position).SqrMagnitude();
    // The first step sets the scale: from 100 units away the squared distance is 10000 and the
    // threshold 10, so the node snaps to the target within about 3.2 units.
    if (threshold_ == 0) threshold_ = distance * 0.001f;
    const bool isThere = distance <= threshold_;
    position = isThere ? target : UIMath::SpringBlend(position, target, strength, delta);
    worldSpace ? transform.SetPosition(position) : transform.SetLocalPosition(position);
    if (isThere) Finish();
    if (!updateScrollView) return;
    const UIPanel* panel = UIPanel::Find(transform);
    if (PanelScroll* scroll = panel ? PanelScroll::Find(*panel) : nullptr) scroll->UpdateScrollbars(false);
}

void SpringPosition::Finish() {
    const engine::Handle<SpringPosition> before = current;
    current = this;
    // Disabled before the listeners run, so that a Begin from one of them starts the spring afresh
    // and isn't undone here.
    SetEnabled(false);
    engine::Guard(*this, "onFinished", [&] { onFinished(); });
    if (evtReceiver && !callWhenFinished.empty()) evtReceiver->SendMessage(callWhenFinished, this);
    current = before;
}

}  // namespace ui
