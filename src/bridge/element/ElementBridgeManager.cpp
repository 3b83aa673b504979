/*
 * Makes and deletes element combines for scripts and forwards their events to LuaCallbackQueue.
 * Scripts hold handles instead of the manager's numbers, because a number can come to mean another
 * combine: CreateElementCombine notes round and combine in s_given, and DeleteElementCombine acts
 * only when both still match. GetElementUseInfoString stands apart from this and describes the
 * current load as colored text.
 */
#include "bridge/element/ElementBridgeManager.h"

#include <array>

#include "bridge/engine/ServiceOf.h"
#include "core/log/Errors.h"
#include "script/calls/LuaCallbackQueue.h"

namespace bridge {

using element::ElementCombineManager;
using element::ElementTrackType;
using script::LuaCallbackQueue;

namespace {

/// How often scripts have got each number, and what it meant the last time: others make combines too. A handle is the
/// number and a thousand times the round.
constexpr std::uint32_t kRound = 1000;
// The pointer is weak so that this table doesn't keep a combine alive once its other owners have
// let go.
struct Given {
    std::uint32_t round = 0;
    std::weak_ptr<element::ElementCombine> combine;
};
// Indexed by the manager's number. The size must stay at or below kRound, or number and round
// would run into each other in a handle.
std::array<Given, 512> s_given;

LuaCallbackQueue::ElementRef RefTo(const element::ElementCombineParam& param) {
    return {.elementId = param.ElementId, .combineId = param.CombineId};
}

}  // namespace

std::uint32_t ElementBridgeManager::CreateElementCombine(const std::shared_ptr<Param>& param, bool autoDelete) {
    // Each handler is set only where the scripts gave a number, and later reads that number from
    // the param. These fields must therefore be filled in before this call.
    if (param->AnimEventEndCallbackId != 0) param->AnimEventEndCallback = &ElementAEventEndCallback;
    if (param->PlayEndCallbackId != 0) param->PlayEndCallback = &ElementPlayEndCallback;
    if (param->BeAttackedCallbackId != 0) param->BeAttackedCallback = &ElementBeAttackedCallback;
    if (param->HitCallbackId != 0) param->HitCallback = &ElementConfigTimeHitTargetCallback;
    ElementCombineManager& manager = ServiceOf<ElementCombineManager>();
    const std::uint32_t id = manager.CreateCombine(param, autoDelete);
    if (id == 0 || id >= s_given.size()) return 0;
    s_given[id].combine = manager.GetCombine(id);
    // The round is raised first, so it starts at 1 and 0 stays free to mean failure. Number 7 is
    // given out as 1007, the next time as 2007.
    return id + kRound * ++s_given[id].round;
}

void ElementBridgeManager::DeleteElementCombine(std::uint32_t handle, bool restore) {
    ElementCombineManager& manager = ServiceOf<ElementCombineManager>();
    const std::uint32_t id = handle % kRound;
    // Checked before s_given is indexed: the remainder can be up to 999, but the table ends at
    // 511.
    if (id >= s_given.size()) throw core::OutOfRangeError("the element " + std::to_string(handle) + " ");
    // The round turns down an old handle, such as 1007 after 2007 was given out. The pointer
    // covers a number that now belongs to a combine made by somebody else, which leaves the round
    // unchanged.
    if (s_given[id].round == handle / kRound && s_given[id].combine.lock() == manager.GetCombine(id))
        manager.DeleteCombine(id, restore);
}

void ElementBridgeManager::ElementPlayEndCallback(Param& param) {
    LuaCallbackQueue::AddPlayCombineCallback(param.PlayEndCallbackId, RefTo(param));
}
bool ElementBridgeManager::ElementBeAttackedCallback(std::uint32_t combineId, Param& param, int trackIndex,
                                                     ElementTrackType kind) {
    LuaCallbackQueue::AddElementBeAttackedCallback(param.BeAttackedCallbackId, combineId, RefTo(param), trackIndex,
                                                   static_cast<int>(kind));
    return true;
}
bool ElementBridgeManager::ElementConfigTimeHitTargetCallback(std::uint32_t combineId, Param& param, int trackIndex,
                                                              ElementTrackType kind) {
    LuaCallbackQueue::AddElementHitTargetCallback(param.HitCallbackId, combineId, RefTo(param), trackIndex,
                                                  static_cast<int>(kind));
    return true;
}
void ElementBridgeManager::ElementAEventEndCallback(const engine::Value&, int callbackId) {
    LuaCallbackQueue::AddElementEventEndCallback(callbackId);
}

std::string ElementBridgeManager::GetElementUseInfoString() {
    element::ElementLimitInfo info;
    ServiceOf<ElementCombineManager>().GetLimitInfo(info);
    const auto colored = [](const char* color, const std::string& text) {
        return "<color=#" + std::string(color) + ">" + text + "</color>";
    };
    constexpr const char *kGreen = "00ff00", *kRed = "ff0000";
    std::string text = "元素打印:{ 当前地图元素总数 " + colored(kGreen, std::to_string(info.liveCount)) + ": ";
    for (const auto& [groupId, group] : info.groups) {
        text += "[第" + std::to_string(groupId) + "组元素上限" + std::to_string(group->limit) + "，已显示个数 " +
                colored(kGreen, std::to_string(group->count)) + "(元素id：";
        // Goes through all elements once per group and picks out those of that group.
        for (const auto& [id, row] : info.elements) {
            if (row->groupId != groupId) continue;
            // An element 42 shown three times reads "42_3", shown once just "42". With a count of
            // 0 only the comma below is written.
            if (row->count > 0)
                text += colored(kRed, std::to_string(id) + (row->count > 1 ? "_" + std::to_string(row->count) : ""));
            text += ",";
        }
        text += ")...];";
    }
    return text + " }";
}

}  // namespace bridge
