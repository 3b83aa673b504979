/*
 * Keeps, for each edit id, the role's data, the figure that plays it and the node that stands for
 * it in the scene. AddRole has to come first, because the other calls look the id up in `roles_`
 * and log it when it isn't there. CreateRoleNode then gives the role a placeholder, and
 * SetRoleInfo puts the figure's own node in its place. The figure is held weakly, so each query
 * has to find out whether it still exists.
 */
#include "cutscene/data/CutSceneRoleManager.h"

#include "core/log/FrameworkLog.h"
#include "cutscene/data/CutSceneItemData.h"
#include "engine/log/Log.h"
#include "object/display/DisplayObject.h"

namespace cutscene {

using core::FrameworkLog;

// A figure that is about to be destroyed counts as none, so SetRoleInfo may already put another in
// its place.
std::uint32_t CutSceneRoleInfo::RoleHandle() const {
    const auto display = RoleDisplayObj.lock();
    return display && !display->bWillDestroy() ? display->GetDisplayHandle() : 0;
}

// RoleData stays, so the id remains known and the role can be given a figure again.
void CutSceneRoleInfo::Clear() {
    RoleDisplayObj.reset();
    gameObject = {};
}

void CutSceneRoleManager::AddRole(const ObjectCutSceneData& data) {
    // Only the address is kept: `data` must outlive the entry. An older entry is replaced whole,
    // with its figure and node.
    roles_[data.RoleEditID] = {.RoleData = &data};
}

bool CutSceneRoleManager::CheckRoleEditID(int editId) const {
    if (roles_.contains(editId)) return true;
    FrameworkLog::Warning("CutSceneRoleManager.CheckRoleEditID 无效的kq角色EditID = " + std::to_string(editId));
    return false;
}

CutSceneRoleInfo* CutSceneRoleManager::GerRoleInfo(int editId) {
    const auto role = roles_.find(editId);
    if (role != roles_.end()) return &role->second;
    engine::Log::Error("CutSceneRoleManager.GerRoleInfo map 中不包含该 editID=" + std::to_string(editId));
    return nullptr;
}
int CutSceneRoleManager::GetRoleDisplayID(int editId) {
    const CutSceneRoleInfo* role = GerRoleInfo(editId);
    return role ? role->RoleData->DisplayID : 0;
}
engine::Node* CutSceneRoleManager::GetRoleNode(int editId) {
    const CutSceneRoleInfo* role = GerRoleInfo(editId);
    return role ? role->gameObject.Get() : nullptr;
}
std::uint32_t CutSceneRoleManager::GetRoleHandle(int editId) {
    const CutSceneRoleInfo* role = GerRoleInfo(editId);
    return role ? role->RoleHandle() : 0;
}
CutSceneRoleManager::DisplayPtr CutSceneRoleManager::GetRoleDisplayObj(int editId) {
    const CutSceneRoleInfo* role = GerRoleInfo(editId);
    return role ? role->RoleDisplayObj.lock() : nullptr;
}

engine::Node* CutSceneRoleManager::CreateRoleNode(int editId, const std::string& name, const DisplayPtr& display) {
    CutSceneRoleInfo* role = GerRoleInfo(editId);
    // Returns before the node is created, so an unknown id leaves no stray placeholder in the
    // scene.
    if (!role) return nullptr;
    role->gameObject = engine::Create<engine::Node>("_Fake " + name);
    role->RoleDisplayObj = display;
    return role->gameObject.Get();
}

void CutSceneRoleManager::SetRoleInfo(int editId, const DisplayPtr& display) {
    CutSceneRoleInfo* role = GerRoleInfo(editId);
    if (!role) return;
    if (role->RoleHandle() != 0)
        return engine::Log::Error("CutSceneRoleManager.SetRoleInfo 该EditID 已经有角色了，是否重复添加？ EditID = " +
                                  std::to_string(editId));
    role->RoleDisplayObj = display;
    // `display` must not be null here and must already have its root node.
    role->gameObject = display->GetRootNode()->GetNode();
}

void CutSceneRoleManager::DestroyRole(int editId) {
    if (CutSceneRoleInfo* role = GerRoleInfo(editId)) role->Clear();
}

}  // namespace cutscene
