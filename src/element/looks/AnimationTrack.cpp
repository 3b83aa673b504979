/*
 * Starts an animation on the track's figure, either by playing it directly or by passing the
 * figure an event that carries the caller's callbacks.
 */
#include "element/looks/AnimationTrack.h"

#include "core/config/ElementConfig.h"

namespace element {

bool AnimationTrack::Begin() {
    const auto& record = Record<AnimationTrackData>();
    const std::shared_ptr<object::DisplayObject> figure = TrackFigure().GetReady();
    if (!figure) return false;
    // A figure without an animation root counts as begun, though nothing plays.
    if (!figure->GetAnimRootNode()) return true;
    figure->SetAnimRate(record.ActionId, record.OnSource ? Param().AnimSpeed : Param().OtherAnimSpeed);
    if (figure->GetAnimEventParam() == 0) {  // nobody would choose the animation for an event
        constexpr float kFade = 0.2f;
        figure->PlayAnim(record.ActionId, kFade, true, 0);
        return true;
    }
    const auto event = object::AnimEventData::Take();
    event->EventId = record.SecondActionId;
    event->Param = record.ActionId;
    event->SampleTime = core::ElementConfig::s_fElementFrameTime * static_cast<float>(record.EventEndFrame);
    event->IntParam = Param().AnimEventEndCallbackId;
    // Only the caster's animation reports back; the event for a target's figure is given no
    // callbacks here.
    if (record.OnSource) {
        event->Callback = Param().AnimEventEndCallback;
        event->DoneCallback = Param().AnimEventCallback;
    }
    figure->PassEvent(event);
    return true;
}

}  // namespace element
