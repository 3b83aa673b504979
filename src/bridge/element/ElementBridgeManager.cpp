#include "bridge/element/ElementBridgeManager.h"

#include <array>

#include "bridge/engine/ServiceOf.h"
#include "script/calls/LuaCallbackQueue.h"

namespace bridge {

using element::ElementCombineManager;
using element::ElementTrackType;
using script::LuaCallbackQueue;

namespace {

/// How often each number was given away. A handle is the number and a thousand times that.
constexpr std::uint32_t kRound = 1000;
std::array<std::uint32_t, 512> s_rounds{};

LuaCallbackQueue::ElementRef RefTo(const element::ElementCombineParam& param) {
    return {.elementId = param.ElementId, .combineId = param.CombineId};
}

}  // namespace

std::uint32_t ElementBridgeManager::CreateElementCombine(const std::shared_ptr<Param>& param, bool autoDelete) {
    if (param->AnimEventEndCallbackId != 0) param->AnimEventEndCallback = &ElementAEventEndCallback;
    if (param->PlayEndCallbackId != 0) param->PlayEndCallback = &ElementPlayEndCallback;
    if (param->BeAttackedCallbackId != 0) param->BeAttackedCallback = &ElementBeAttackedCallback;
    if (param->HitCallbackId != 0) param->HitCallback = &ElementConfigTimeHitTargetCallback;
    const std::uint32_t id = ServiceOf<ElementCombineManager>().CreateCombine(param, autoDelete);
    return id == 0 || id >= s_rounds.size() ? 0 : id + kRound * ++s_rounds[id];
}

void ElementBridgeManager::DeleteElementCombine(std::uint32_t handle, bool restore) {
    const std::uint32_t id = handle % kRound;
    if (id < s_rounds.size() && s_rounds[id] == handle / kRound)
        ServiceOf<ElementCombineManager>().DeleteCombine(id, restore);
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
        for (const auto& [id, row] : info.elements) {
            if (row->groupId != groupId) continue;
            if (row->count > 0)
                text += colored(kRed, std::to_string(id) + (row->count > 1 ? "_" + std::to_string(row->count) : ""));
            text += ",";
        }
        text += ")...];";
    }
    return text + " }";
}

}  // namespace bridge
