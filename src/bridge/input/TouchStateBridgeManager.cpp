/*
 * Links the touch manager's states to callbacks of the scripts. Registering gives the touch
 * manager a state that calls OnTouch, and stores the script's callback number under the id that
 * comes back. OnTouch looks that number up by the state's id, picks at the finger's position,
 * hands the pick to the scripts and then calls them. Keeping that order matters, or a callback
 * would find the pick of an earlier touch.
 */
#include "bridge/input/TouchStateBridgeManager.h"

#include <map>

#include "bridge/display/DisplayBridgeManager.h"
#include "bridge/engine/ServiceOf.h"
#include "core/input/TouchManager.h"
#include "core/log/Errors.h"
#include "script/calls/CsCallLuaMgr.h"
#include "script/calls/LuaCallbackQueue.h"

namespace bridge {

using core::TouchState;
using engine::Vector3;
using script::CsCallLuaMgr;

namespace {

// Callback numbers by touch state id, kept from AutoRegTouchState until UnRegTouchState.
std::map<std::uint32_t, int> s_callbacks;

void OnTouch(TouchState& state, Vector3 lastPosition, Vector3 position, float time, float deltaTime) {
    const int callback = TouchStateBridgeManager::GetCallbackIdByHandleId(state.id);
    if (const auto picked = DisplayBridgeManager::GetPickResult(position)) {
        const Vector3 place = picked->pos;
        CsCallLuaMgr::LuaDisplayBridgeManagerInstSavePickResultData(picked->type, picked->id, place.x, place.y, place.z,
                                                                    picked->sortValue, picked->index);
        // The whole list goes over only after a hit; a miss sends just the null result.
        TouchStateBridgeManager::InstSavePickResultList();
    } else {
        CsCallLuaMgr::LuaDisplayBridgeManagerInstSaveNullResultData();
    }
    // The state's id serves as both handle and registration, and the callback number is the one
    // looked up above, which is 0 for an id without an entry.
    script::LuaCallbackQueue::CallTouchStateNow(callback, {.handleId = state.id,
                                                           .registration = state.id,
                                                           .name = state.name,
                                                           .condition = state.touchCase,
                                                           .fingerFilter = state.fingerFilter,
                                                           .callbackId = callback,
                                                           .finger = state.fingerId,
                                                           .positions = {lastPosition, position},
                                                           .values = {time, deltaTime}});
}

}  // namespace

std::uint32_t TouchStateBridgeManager::AutoRegTouchState(int callback, int touchCase, const std::string& name,
                                                         int fingerFilter) {
    // Checked before the cast and before anything is registered, so a bad number leaves no trace
    // behind.
    if (touchCase < 0 || touchCase > core::eTC_Stationary) throw core::OutOfRangeError(std::to_string(touchCase));
    auto state = std::make_shared<TouchState>();
    state->touchCase = static_cast<core::TouchCase>(touchCase);
    state->fingerFilter = fingerFilter;
    state->callback = &OnTouch;
    // The id comes from the touch manager, so the callback number can only be stored after this
    // call.
    const std::uint32_t id = ServiceOf<core::TouchManager>().AutoRegTouchState(name, std::move(state));
    s_callbacks[id] = callback;
    return id;
}

void TouchStateBridgeManager::UnRegTouchState(std::uint32_t id) {
    ServiceOf<core::TouchManager>().UnRegTouchState(id);
    s_callbacks.erase(id);
}

int TouchStateBridgeManager::GetCallbackIdByHandleId(std::uint32_t id) {
    const auto found = s_callbacks.find(id);
    return found == s_callbacks.end() ? 0 : found->second;
}

void TouchStateBridgeManager::InstSavePickResultList() {
    const auto list = DisplayBridgeManager::GetPickResultList();
    // No list is passed on as seven nulls, while a list without entries becomes seven empty
    // columns.
    if (!list)
        return CsCallLuaMgr::LuaDisplayBridgeManagerInstSavePickResultList(nullptr, nullptr, nullptr, nullptr, nullptr,
                                                                           nullptr, nullptr);
    std::vector<std::int32_t> types, ids, sortValues, indices;
    std::vector<float> x, y, z;
    for (const auto& entry : *list) {
        // A null entry becomes a default one and isn't skipped, so the columns stay equally long
        // and a position means the same hit in each of them.
        const script::PickResultVo picked = entry ? *entry : script::PickResultVo();
        types.push_back(picked.type), ids.push_back(picked.id);
        x.push_back(picked.pos.x), y.push_back(picked.pos.y), z.push_back(picked.pos.z);
        sortValues.push_back(picked.sortValue), indices.push_back(picked.index);
    }
    CsCallLuaMgr::LuaDisplayBridgeManagerInstSavePickResultList(&types, &ids, &x, &y, &z, &sortValues, &indices);
}

}  // namespace bridge
