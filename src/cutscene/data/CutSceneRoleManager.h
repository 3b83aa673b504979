#pragma once

#include <map>
#include <memory>
#include <string>

#include "engine/scene/Node.h"

namespace object {
class DisplayObject;
}

namespace cutscene {

class ObjectCutSceneData;

/// Who plays a role. A placeholder stands there until the figure is loaded.
struct CutSceneRoleInfo {
    const ObjectCutSceneData* RoleData = nullptr;
    std::weak_ptr<object::DisplayObject> RoleDisplayObj{};
    engine::Handle<engine::Node> gameObject{};

    /// 0 without a figure.
    std::uint32_t RoleHandle() const;
    void Clear();
};

/// The roles of a cut-scene, by the edit ids under which its items know them. All calls log an unknown id.
class CutSceneRoleManager {
public:
    using DisplayPtr = std::shared_ptr<object::DisplayObject>;

    /// In the place of an older one with that id.
    void AddRole(const ObjectCutSceneData& data);
    bool CheckRoleEditID(int editId) const;
    /// Null where there is none.
    CutSceneRoleInfo* GerRoleInfo(int editId);
    int GetRoleDisplayID(int editId);
    engine::Node* GetRoleNode(int editId);
    std::uint32_t GetRoleHandle(int editId);
    DisplayPtr GetRoleDisplayObj(int editId);

    /// The placeholder. Null for an unknown id.
    engine::Node* CreateRoleNode(int editId, const std::string& name, const DisplayPtr& display);
    /// The figure is there. A role that has another one keeps that.
    void SetRoleInfo(int editId, const DisplayPtr& display);
    /// Nobody plays it any more.
    void DestroyRole(int editId);
    void Clear() { roles_.clear(); }

private:
    std::map<int, CutSceneRoleInfo> roles_;
};

}  // namespace cutscene
