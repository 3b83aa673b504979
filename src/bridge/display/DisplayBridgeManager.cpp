/*
 * Turns what scripts ask of figures into calls on DisplayObjectService, and the service's reports
 * into script callbacks. CreateDisplayObject hangs a PickResultVo on each figure, and the picking
 * methods get that record back from a hit, which is how scripts learn which handle was picked. The
 * ends of model loading and of animation events are queued, whereas the end of a walk is called at
 * once.
 */
#include "bridge/display/DisplayBridgeManager.h"

#include "bridge/engine/ServiceOf.h"
#include "engine/log/Log.h"
#include "engine/objects/Guard.h"
#include "engine/strings/Convert.h"
#include "object/registry/DisplayObjectService.h"
#include "script/calls/LuaCallbackQueue.h"

namespace bridge {

using object::DisplayObject;
using object::DisplayObjectService;
using script::LuaCallbackQueue;
using script::PickResultVo;

std::uint32_t DisplayBridgeManager::CreateDisplayObject(const Figure& figure) {
    // Made before the handle is known, because the request needs it. The id follows below through
    // the same shared record.
    const auto picked = std::make_shared<PickResultVo>();
    picked->type = figure.pickKind;

    const auto request = object::DisplayCreateParam::Take();
    request->m_nDisplayId = figure.displayId;
    request->m_pos = figure.position;
    request->m_fDirection = figure.direction;
    request->m_fScale = figure.scale;
    request->m_bImportant = figure.important;
    request->m_bShow = figure.show;
    request->m_eWorldType = figure.world;
    request->m_bExtraFlag = figure.animEventSubscribe;
    request->m_pickObject = picked;

    auto& objects = ServiceOf<DisplayObjectService>();
    const std::uint32_t handle = objects.CreateDisplayObject(
        *request, figure.initedCallback, figure.moveEndCallback,
        {.onCreated = &DisplayObjectInitedCallback, .onMoved = &DisplayObjectMoveEndCallback});
    // Also proves that the figure was made: without it the method throws, so scripts don't get a
    // handle with nothing behind it.
    const auto object = objects.GetDisplayObject(handle);
    if (!object) {
        engine::Log::Error("GetDisplayObject 返回空 handler = " + std::to_string(handle));
        throw engine::NullReferenceError("DisplayObject");
    }
    // The figure shares this record, so later picks carry the id. SetPickResult casts such an id
    // back to unsigned.
    picked->id = static_cast<int>(handle);
    if (figure.effectLod) object->SetUseEffectLod(true);
    return handle;
}

// Queues the handle and not the object, since the figure may be gone when the batch is delivered.
void DisplayBridgeManager::DisplayObjectInitedCallback(DisplayObject& object, int callback, const engine::Value&) {
    LuaCallbackQueue::AddDisplayInitedCallback(callback, object.GetDisplayHandle());
}

// The number that CreateDisplayObject passed as moveEndCallback arrives here as a Value. A Value
// of another kind throws to the caller, while errors of the script itself stay in Guard.
void DisplayBridgeManager::DisplayObjectMoveEndCallback(engine::Vector3 position, int, const engine::Value& callback) {
    if (!callback.IsNumber()) throw engine::ArgumentError("the callback of a walk's end is no number");
    engine::Guard("CallOnMoveEndDicWithOutDelay", [&] {
        LuaCallbackQueue::CallMoveEndWithoutDelay(engine::Saturate<int>(callback.AsNumber()), position.x, position.y,
                                                  position.z);
    });
}

// ---- Picking ----

DisplayBridgeManager::PickResultPtr DisplayBridgeManager::GetPickResultVo(const engine::Value& picked) {
    // The cast gives null for a record of another type, which callers pass on as "nothing picked".
    return std::dynamic_pointer_cast<PickResultVo>(picked.AsRecord());
}

DisplayBridgeManager::PickResultPtr DisplayBridgeManager::GetPickResult(engine::Vector3 screen) {
    // Asks for eTrueWorld only, whatever other worlds figures were made in.
    return GetPickResultVo(ServiceOf<DisplayObjectService>().PickAt(core::WorldType::eTrueWorld, screen));
}

std::shared_ptr<std::vector<DisplayBridgeManager::PickResultPtr>> DisplayBridgeManager::GetPickResultList() {
    const auto& items = ServiceOf<DisplayObjectService>().GetLastPickResult().m_items;
    if (items.empty()) return nullptr;
    auto list = std::make_shared<std::vector<PickResultPtr>>();
    // Keeps one entry per hit, in the order of the pick. An entry is null where the hit's record
    // is no PickResultVo, so users of the list must check each.
    for (const auto& item : items) list->push_back(GetPickResultVo(item->PickResultObj));
    return list;
}

// Hangs up a fresh record instead of changing the old one, so a script that still holds the old
// one keeps its values.
void DisplayBridgeManager::SetPickResult(int kind, int id, engine::Vector3 position) {
    const auto object = ServiceOf<DisplayObjectService>().GetDisplayObject(static_cast<std::uint32_t>(id));
    if (!object) return;
    const auto picked = std::make_shared<PickResultVo>();
    picked->type = kind;
    picked->id = id;
    picked->pos = position;
    object->SetPickResultObj(picked);
}

// ---- What hangs on figures, and what they play ----

bool DisplayBridgeManager::AttachByInfo(DisplayObject& object, const Attachment& attachment) {
    // A resource id of 0 stands for an unknown name. It is refused before the figure is touched.
    auto info = object::DisplayAttachInfo::CreateByName(attachment.part, attachment.resource, attachment.animated);
    if (info.m_nResId == 0) {
        engine::Log::Error("DisplayObjectTsk.AttachByInfo ---- 请检查该资源是否存在：" + attachment.resource);
        return false;
    }
    info.m_bInfoFlag = attachment.flag;
    info.m_fScale = attachment.scale;
    info.m_offset = attachment.offset;
    info.m_bScaleByModel = attachment.scaleByModel;
    return object.AttachByInfo(info);
}

namespace {

// Serves both PassEvent and PassEventToBone. The script's callback number travels in IntParam and
// comes back as the second argument of Callback, so the lambda captures nothing and CallbackObject
// can stay empty.
std::shared_ptr<object::AnimEventData> MakeEvent(const DisplayBridgeManager::Event& event) {
    auto data = object::AnimEventData::Take();
    data->EventId = event.id;
    data->IntParam = event.endCallback;
    data->Callback = [](const engine::Value&, int callback) { LuaCallbackQueue::AddElementEventEndCallback(callback); };
    data->CallbackObject = {};
    data->StartTime = event.startTime;
    data->SampleTime = event.sampleTime;
    return data;
}

}  // namespace

void DisplayBridgeManager::PassEvent(DisplayObject& object, const Event& event) {
    object.PassEvent(MakeEvent(event));
}

void DisplayBridgeManager::PassEventToBone(DisplayObject& object, core::eBoneName part, const Event& event) {
    object.PassEventToBone(part, MakeEvent(event));
}

}  // namespace bridge
