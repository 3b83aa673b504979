/*
 * Makes entities for the members of one group and offers them to the show callback until it takes
 * them. ShowGroup fills both lists and makes the first attempt, Update drops from waiting_ what
 * was taken, and HideAll empties both.
 */
#include "scene/things/ObjectGroupProcess.h"

#include <algorithm>

#include "engine/log/Log.h"

namespace scene {

ObjectGroupProcess::ObjectGroupProcess(const SceneGroupData& groups, EntityShowCallback show,
                                       EntityReleaseCallback release)
    : groups_(groups), show_(std::move(show)), release_(std::move(release)) {}

void ObjectGroupProcess::ShowGroup(int groupId) {
    HideAll();
    const auto& groups = groups_.groups;
    const auto group = std::find_if(groups.rbegin(), groups.rend(),
                                    [groupId](const ObjectGroupInfo& each) { return each.groupId == groupId; });
    if (group == groups.rend())
        return engine::Log::Error("没有找到当前场景组别ID为" + std::to_string(groupId) + "的场景 放弃执行");
    static const EntityExtendRecord kPlain;
    for (const DisplayInfoPtr& member : group->members) {
        entities_.push_back(std::make_unique<SceneEntity3D>(SceneEntity3D::kNoNumber, member, kPlain));
        waiting_.push_back(entities_.back().get());
    }
    Update();
}

// The release callback also gets entities that are still waiting, so it has to cope with one that
// wasn't shown. waiting_ only borrows from entities_, so neither list may outlast the other.
void ObjectGroupProcess::HideAll() {
    for (const auto& entity : entities_) release_(*entity);
    waiting_.clear();
    entities_.clear();
}

void ObjectGroupProcess::Update() {
    std::erase_if(waiting_, [this](SceneEntity3D* entity) { return show_(*entity); });
}

}  // namespace scene
