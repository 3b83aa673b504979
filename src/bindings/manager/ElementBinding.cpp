/*
 * Lets scripts create, delete and follow element combines through
 * luaBridge.manager.ElementBridgeManager. Creation gathers a long flat argument list into one
 * ElementCombineParam and hands it to the bridge. The callbacks for an element's end and its hits
 * receive such a param back as a shared pointer, which Need checks and turns into the reference
 * the bridge expects.
 */
#include "bindings/engine/OnService.h"
#include "bindings/manager/ManagerBindings.h"
#include "bridge/element/ElementBridgeManager.h"
#include "script/binder/ScriptManual.h"

namespace bindings {
namespace {

using bridge::ElementBridgeManager;
using bridge::ServiceOf;
using element::ElementCombineManager;
using element::ElementCombineParam;
using element::ElementTrackType;
using engine::Vector3;
using Param = std::shared_ptr<ElementCombineParam>;

// The order of the parameters is the script's calling order. The ignored bool has to stay, since
// without it world and everything after it would move up by one.
std::uint32_t CreateElementCombine(int elementId, std::uint32_t source, std::uint32_t target, Vector3 sourcePosition,
                                   Vector3 targetPosition, float sourceYaw, float targetYaw, bool force, int eventEnd,
                                   int playEnd, int beAttacked, float animSpeed, float otherAnimSpeed, float speed,
                                   bool /*ignored*/, core::WorldType world, const std::string& fly,
                                   const std::string& linearFly, const std::string& splineFly,
                                   const std::string& specialFly, bool capture, const std::string& link, Vector3 drop,
                                   std::uint32_t dropped, int hit, bool autoDelete, float scale, float scaleX,
                                   float scaleZ, float blankTimeCut, const std::string& attachTimes) {
    const Param param = ElementCombineParam::Take();
    param->ElementId = elementId;
    param->SourceId = source, param->TargetId = target;
    param->SourcePos = sourcePosition, param->TargetPos = targetPosition;
    param->SourceYaw = sourceYaw, param->TargetYaw = targetYaw;
    param->Force = force;
    param->AnimEventEndCallbackId = eventEnd;
    param->PlayEndCallbackId = playEnd;
    param->BeAttackedCallbackId = beAttacked;
    param->HitCallbackId = hit;
    param->AnimSpeed = animSpeed, param->OtherAnimSpeed = otherAnimSpeed, param->Speed = speed;
    param->WorldType = world;
    param->FlyResName = fly, param->LinearFlyResName = linearFly, param->SplineFlyResName = splineFly;
    param->SpecialFlyResName = specialFly, param->LinkObjectResName = link;
    param->CaptureOnPrepare = capture;
    param->DropPos = drop;
    // One number from the script fills both fields, so the dropped item and what flies are given
    // the same id.
    param->DropItemId = param->DropFlyId = dropped;
    param->Scale = scale, param->ScaleX = scaleX, param->ScaleZ = scaleZ;
    param->BlankTimeCut = blankTimeCut;
    // The times can only be applied against the element's own data. If the id has none,
    // attachTimes is skipped without an error and the element is still created.
    if (const auto element = ServiceOf<ElementCombineManager>().GetElementData(elementId))
        param->SetAttachTrackTimes(attachTimes, *element);
    // autoDelete is the one setting that travels beside the param and not in it.
    return ElementBridgeManager::CreateElementCombine(param, autoDelete);
}

// Throws on null, so the bridge callbacks never get a reference made from an empty pointer. The
// reference is good only while the caller's shared pointer holds the param.
ElementCombineParam& Need(const Param& param) {
    if (!param) throw engine::NullReferenceError("ElementCombineParam");
    return *param;
}

}  // namespace

void BindElements(script::Binder& binder) {
    auto c = binder.cls<ElementBridgeManager>("luaBridge.manager.ElementBridgeManager");
    c.fn("CreateElementCombine", Loose<&CreateElementCombine>);
    // Lists 37 names for 31 parameters, since each of the three vectors, caster, target and drop,
    // takes three. A name added or left out shifts all that follow.
    script::NameArguments(
        "luaBridge.manager.ElementBridgeManager.CreateElementCombine",
        "element caster target casterX casterY casterZ targetX targetY targetZ casterYaw targetYaw force "
        "onAnimationEnd onEnd onHit animationSpeed otherAnimationSpeed speed unused world flyModel "
        "linearFlyModel splineFlyModel specialFlyModel startsFromNow linkModel dropX dropY dropZ dropped "
        "onTrackHit endsItself scale scaleX scaleZ skippedSeconds trackTimes");
    c.fn("PrintElementDetail", &ElementBridgeManager::PrintElementDetail);
    // The true fills the last parameter when a script leaves it off.
    c.fn("DeleteElementCombine", &ElementBridgeManager::DeleteElementCombine, true);
    c.fn("ElementPlayEndCallback",
         [](const Param& param) { ElementBridgeManager::ElementPlayEndCallback(Need(param)); });
    // Passes the bridge's result back to the script, unlike ElementPlayEndCallback, which returns
    // nothing.
    c.fn("ElementBeAttackedCallback", [](std::uint32_t id, const Param& param, int track, ElementTrackType kind) {
        return ElementBridgeManager::ElementBeAttackedCallback(id, Need(param), track, kind);
    });
    c.fn("ElementConfigTimeHitTargetCallback",
         [](std::uint32_t id, const Param& param, int track, ElementTrackType kind) {
             return ElementBridgeManager::ElementConfigTimeHitTargetCallback(id, Need(param), track, kind);
         });
    c.fn("ElementAEventEndCallback", &ElementBridgeManager::ElementAEventEndCallback);
    c.fn("GetElementName", OnService<&ElementCombineManager::GetElementName>);
    c.ctor();
}

}  // namespace bindings
