/*
 * Shows a cut-scene at a chosen moment without playing it. Rebuild makes the item previews and
 * sorts them, StartPreview prepares them in that order, and SetPreviewTime then simulates them
 * all, so the three are called in this sequence. The sort is a depth-first search over which items
 * depend on which roles. The view is shared with the real player, so a running cut-scene is ended
 * before the view is entered and before it is left.
 */
#include "cutscene/preview/CutScenePreview.h"

#include <algorithm>
#include <functional>

namespace cutscene {

/// Both borrow the game's view, and the later one has to give it back first.
static void EndCutScene() {
    CutScenesSingleton* player = CutScenesSingleton::Instance;
    if (player && player->IsInCutSceneMode()) player->Stop(true);
}

CutScenePreview::CutScenePreview(std::shared_ptr<CutSceneData> data) : data_(std::move(data)) {
    EndCutScene();
    view_.Enter();
    if (CutScenesSingleton::Instance) CutScenesSingleton::Instance->SetPreview(this);
}

CutScenePreview::~CutScenePreview() {
    // Unregistered first, so that the player keeps no pointer to a preview that is going. The item
    // previews go before the view is left, because camera previews close their camera through it.
    if (CutScenesSingleton::Instance) CutScenesSingleton::Instance->SetPreview(nullptr);
    EndCutScene();
    previews_.clear();
    view_.Leave();
}

void CutScenePreview::Rebuild() {
    // Points into previews_, so it must not outlive the clearing.
    camera_ = nullptr;
    previews_.clear();
    for (const auto& item : data_->items)
        if (auto preview = CreateItemPreview(*this, *item)) previews_.push_back(std::move(preview));
    ReSort();
}

// ---- Which comes first ----

int CutScenePreview::FindRole(int roleId) const {
    const auto role = std::ranges::find_if(previews_, [&](const auto& preview) {
        const auto* data = dynamic_cast<const ObjectCutSceneData*>(&preview->Data());
        return data && data->RoleEditID == roleId;
    });
    return role == previews_.end() ? -1 : static_cast<int>(role - previews_.begin());
}

// Entry r lists the items that need preview r to come first. A skill from role 3 to role 3 is
// listed once, and ids without a role preview are ignored.
std::vector<std::vector<int>> CutScenePreview::FindFollowers() const {
    std::vector<std::vector<int>> followers(previews_.size());
    for (int i = 0; i < std::ssize(previews_); ++i) {
        const auto follow = [&](int roleId) {
            const int role = FindRole(roleId);
            if (role < 0) return;
            std::vector<int>& list = followers[static_cast<std::size_t>(role)];
            if (std::ranges::find(list, i) == list.end()) list.push_back(i);
        };
        const CutSceneItemBaseData& data = previews_[static_cast<std::size_t>(i)]->Data();
        if (const auto* skill = dynamic_cast<const ElementCutSceneData*>(&data)) {
            follow(skill->SrcRoleID);
            follow(skill->DestRoleID);
        }
        if (data.ItemType() != CutSceneItemType::eCSI_Object || !data.ContainKey(CutSceneKeyType::eRotation)) continue;
        for (const CutSceneKeyBase* key = data.GetHeadKey(CutSceneKeyType::eRotation); key; key = key->Next)
            if (const auto& facing = static_cast<const CutSceneRotateKey&>(*key);
                facing.DirType == CutSceneDirType::eTargetObject)
                follow(facing.LookRoleID);
    }
    return followers;
}

bool CutScenePreview::ReSort() {
    NeedReSort = false;
    const std::vector<std::vector<int>> followers = FindFollowers();
    enum class Visit { eNone, eRunning, eDone };
    std::vector<Visit> visits(previews_.size());
    order_.clear();
    const std::function<bool(int)> visit = [&](int i) {
        const auto place = static_cast<std::size_t>(i);
        // Meeting an item that is still running means a circle; a role that looks at itself is
        // already one.
        if (visits[place] != Visit::eNone) return visits[place] == Visit::eDone;
        visits[place] = Visit::eRunning;
        const bool isGood = std::ranges::all_of(followers[place], visit);
        visits[place] = Visit::eDone;
        // An item goes in front once its followers are placed. If item 0 is a skill cast by item
        // 1, visiting 0 gives {0}, and visiting 1 then gives {1, 0}.
        order_.insert(order_.begin(), i);
        return isGood;
    };
    bool isSorted = true;
    // Visits every item even after a circle is found, so order_ is complete in any case.
    for (int i = 0; i < std::ssize(previews_); ++i) isSorted &= visit(i);
    edges.clear();
    for (std::size_t i = 0; !isSorted && i < followers.size(); ++i)
        for (int follower : followers[i]) edges.emplace_back(static_cast<int>(i), follower);
    return isSorted;
}

// ---- What is seen ----

void CutScenePreview::StartPreview() {
    if (previews_.empty()) return;
    view_.Use(*data_);
    for (int i : order_) {
        CutSceneItemPreview& preview = *previews_[static_cast<std::size_t>(i)];
        preview.Prepare();
        // With several cameras, the last one in the order is the one that gets refreshed.
        if (auto* camera = dynamic_cast<CameraPreview*>(&preview)) camera_ = camera;
    }
    RefreshCameraPreview();
}

void CutScenePreview::SetPreviewTime(float time) {
    // A bound of 0 counts as not set. With bounds 1 and 4, a time of 6 becomes 4. The time is kept
    // even while the preview rests.
    time_ = minTime != 0 && maxTime != 0 ? std::clamp(time, minTime, maxTime) : time;
    if (isActive_ || isPaused_) return;
    for (const auto& preview : previews_) preview->Simulate(time_);
}

void CutScenePreview::RefreshCameraPreview() {
    if (camera_) camera_->RefreshCameras();
}

}  // namespace cutscene
