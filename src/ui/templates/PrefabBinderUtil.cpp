/*
 * Turns a find-id and a key into a binder, node or component and logs what is missing. Lookups
 * start at the facade's binder for the find-id; that clones the template if nobody asked for the
 * copy before, and throws where there is no facade. So even a plain question such as
 * IsComponentExist can make a node.
 */
#include "ui/templates/PrefabBinderUtil.h"

#include <unordered_map>

#include "engine/log/Log.h"
#include "ui/templates/PartRules.h"
#include "ui/templates/UIResFacade.h"
#include "ui/templates/UITransformUtil.h"

namespace ui {
namespace {

// Entries outlive their instances, so an error can still name one that was destroyed.
std::unordered_map<int, std::string> s_resNames;

PrefabBinder* RootBinder(int findId) {
    return UIResFacade::Instance->GetBinderByFindId(findId);
}

void LogMissing(int findId, int key, const std::string& where) {
    engine::Log::Error("找不到 GetComponent " + std::to_string(findId) + " " + std::to_string(key) +
                       " 所在 PrefabBinder:" + where);
}

}  // namespace

PrefabBinder* PrefabBinderUtil::GetBinderByFindId(int findId, int key, bool logError) {
    PrefabBinder* binder = RootBinder(findId);
    // A key of 0 or less keeps the instance's own binder; key 3 gives the nested one bound under
    // 3.
    if (binder && key > 0) binder = FindComponent<PrefabBinder>(findId, key);
    if (!binder && logError) {
        const std::string name = GetResNameByFatherId(findId);
        engine::Log::Error("已经销毁了还在访问 fatherId:" + std::to_string(findId) + " 已销毁的资源名：" +
                           (name.empty() ? "不清楚" : name));
    }
    return binder;
}

engine::Node* PrefabBinderUtil::GetGameObject(int findId, int key) {
    return FindPart(findId, key, PartRules::kUtil);
}

bool PrefabBinderUtil::IsComponentExist(int findId, int key) {
    const PrefabBinder* binder = RootBinder(findId);
    return binder && binder->GetComponent(key);
}

engine::Object* PrefabBinderUtil::FindComponent(int findId, int key, const engine::Type& type) {
    const PrefabBinder* binder = RootBinder(findId);
    engine::Object* found = binder ? binder->GetComponent(key) : nullptr;
    // Another kind counts as not found, which is what lets the header's static_cast go unchecked.
    return found && found->GetType().Is(type) ? found : nullptr;
}

engine::Object* PrefabBinderUtil::GetComponent(int findId, int key, const engine::Type& type) {
    engine::Object* found = FindComponent(findId, key, type);
    const PrefabBinder* binder = RootBinder(findId);
    // Silent without a binder, as there is then no path to print.
    if (!found && binder) LogMissing(findId, key, UITransformUtil::GetPath(binder->GetTransform()));
    return found;
}

engine::Component* PrefabBinderUtil::GetComponentOnBoundObject(int findId, int key, const engine::Type& type) {
    const Node* object = GetGameObject(findId, key);
    engine::Component* found = object ? object->GetComponent(type) : nullptr;
    // Unlike GetComponent, this also logs when no node is found, with a fixed word in place of the
    // path.
    if (!found) LogMissing(findId, key, object ? UITransformUtil::GetPath(object->GetTransform()) : "找不到");
    return found;
}

std::string PrefabBinderUtil::GetResNameByFatherId(int findId) {
    const auto found = s_resNames.find(findId);
    return found == s_resNames.end() ? "" : found->second;
}

void PrefabBinderUtil::NoteResName(int findId, const std::string& name) {
    s_resNames[findId] = name;
}

}  // namespace ui
