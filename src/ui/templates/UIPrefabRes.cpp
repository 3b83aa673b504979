/*
 * Loads each template once for all who wait, makes copies on demand, and unloads a template some
 * time after its last use. Load gathers requests in one cell per path, and OnLoadEnded hands that
 * cell to each of them. The cell then keeps its instances by find-id, and an instance clones its
 * node at the first question for it. Destory puts a cell without instances on UIResRetainList,
 * whose CheckExpired must keep running for the unload to happen.
 */
#include "ui/templates/UIPrefabRes.h"

#include <algorithm>
#include <utility>

#include "engine/log/Log.h"
#include "engine/scene/Time.h"
#include "ui/templates/PrefabBinderUtil.h"
#include "ui/templates/UIResFacade.h"
#include "ui/templates/UIResManager.h"

namespace ui {

// ---- UIPrefabInstance ----

void UIPrefabInstance::Take(Node& object) {
    // Set for a node from outside as well, so that obj() and binder() don't clone over it.
    isMade_ = true;
    obj_ = &object;
    binder_ = object.GetComponent<PrefabBinder>();
    if (binder_) binder_->SetIsPrefabRoot(true);
}

void UIPrefabInstance::Clone() {
    Node* made = UIResManager::Instance ? UIResManager::Instance->CreateUIByName(path_) : nullptr;
    // isMade_ stays false here, so the next question for the node tries again.
    if (!made) return;
    made->SetActive(true);
    Take(*made);
    PrefabBinderUtil::NoteResName(findId_, made->name);
}

void UIPrefabInstance::SetObj(Node* object) {
    if (object) Take(*object);
}

engine::Texture* UIPrefabInstance::texture() {
    if (!texture_ && UIResManager::Instance) texture_ = UIResManager::Instance->LoadUITextureByName(path_);
    return texture_.Get();
}

void UIPrefabInstance::Destory() {
    if (PrefabBinder* binder = binder_.Get()) binder->Destory();
    UIResManager* manager = UIResManager::Instance;
    if (manager && obj_.WasSet()) manager->DestroyUIByName(path_, obj_, false);
    if (manager && texture_.WasSet()) manager->DestroyUIByName(path_, texture_, false);
    binder_ = nullptr;
    obj_ = nullptr;
    texture_ = nullptr;
    isMade_ = true;  // whoever still holds it makes no other
}

// ---- UIPrefabRes ----

void UIPrefabRes::Load(const std::string& path, const std::shared_ptr<UILoadRequest>& request) {
    std::shared_ptr<UIPrefabRes>& loading = s_loading_[path];
    const bool isNew = !loading;
    if (isNew) loading = std::make_shared<UIPrefabRes>(path);
    // A pointer of its own, since OnLoadEnded erases the map's entry and `loading` would then
    // refer to nothing.
    const std::shared_ptr<UIPrefabRes> cell = loading;
    cell->requests_.push_back(request);
    if (!isNew) return;
    UIResManager* manager = UIResManager::Instance;
    if (!manager) return cell->OnLoadEnded(false);
    const bool isLoaded = manager->PreLoadUIResByName(
        path, {.callback = [cell](const engine::Value&, int, const engine::Value&) { cell->OnLoadEnded(true); },
               .onFailed = [cell] { cell->OnLoadEnded(false); }});
    if (isLoaded) cell->OnLoadEnded(true);
}

void UIPrefabRes::OnLoadEnded(bool isLoaded) {
    // Off the map first, so a callback that calls Load for this path again starts a new load and
    // doesn't join one that is over.
    s_loading_.erase(path);
    for (const std::shared_ptr<UILoadRequest>& request : std::exchange(requests_, {})) {
        if (isLoaded)
            request->OnResLoaded(shared_from_this());
        else
            request->OnResFailed();
    }
}

UIPrefabRes::InstancePtr UIPrefabRes::CreateInstance(int findId) {
    InstancePtr& instance = instances_[findId];
    if (instance) return instance;
    // In use again, so it must not expire. The copy itself is made later, by obj() or binder().
    UIResRetainList::Instance->RemovePath(path);
    return instance = std::make_shared<UIPrefabInstance>(path, findId);
}

UIPrefabRes::InstancePtr UIPrefabRes::AddInstanceObject(int findId, engine::Node* object) {
    InstancePtr& instance = instances_[findId];
    if (!instance) instance = std::make_shared<UIPrefabInstance>(path, findId);
    instance->SetObj(object);
    return instance;
}

bool UIPrefabRes::DestroyInstance(int findId) {
    const auto found = instances_.find(findId);
    if (found == instances_.end()) return false;
    // Held past the erase, and out of the map before Destory runs, so lookups meanwhile give null.
    const InstancePtr instance = found->second;
    instances_.erase(found);
    instance->Destory();
    return true;
}

UIPrefabInstance* UIPrefabRes::Find(int findId) const {
    const auto found = instances_.find(findId);
    return found == instances_.end() ? nullptr : found->second.get();
}

PrefabBinder* UIPrefabRes::GetBinderById(int findId) const {
    UIPrefabInstance* instance = Find(findId);
    return instance ? instance->binder() : nullptr;
}

engine::Node* UIPrefabRes::GetObjById(int findId) const {
    UIPrefabInstance* instance = Find(findId);
    return instance ? instance->obj() : nullptr;
}

engine::Texture* UIPrefabRes::GetTexture(int findId) const {
    UIPrefabInstance* instance = Find(findId);
    return instance ? instance->texture() : nullptr;
}

void UIPrefabRes::MergeInstances(UIPrefabRes& other) {
    // Ids 1, 2 merged with 2, 3 give 1, 2, 3; the other cell keeps its own 2.
    instances_.merge(other.instances_);
}

void UIPrefabRes::Destory() {
    if (!instances_.empty()) return;
    // Written anew each time, so a path that is already on the list starts its wait again.
    releaseTime = engine::Time::UnscaledNow();
    UIResRetainList::Instance->AddPath(path);
}

void UIPrefabRes::Unload() {
    if (!instances_.empty()) {
        engine::Log::Error("不应该跑到这里 " + path + " " + std::to_string(InstanceCount()) + " ");
        return;
    }
    // The facade's table may hold the last pointer; without this one, the erase below could end
    // the cell while its own path is the key.
    const std::shared_ptr<UIPrefabRes> keep = shared_from_this();
    UIObjectBridgeManager::DestroyUIByName(path, true);
    if (UIResFacade::inst) UIResFacade::inst->pathDic->erase(path);
}

// ---- UIResRetainList ----

void UIResRetainList::AddPath(const std::string& path) {
    if (std::ranges::find(paths_, path) != paths_.end()) return;
    // CheckExpired finds cells through this table, so a path outside it could not be unloaded.
    if (!UIResFacade::inst || !UIResFacade::inst->pathDic->contains(path)) return;
    paths_.push_back(path);
}

void UIResRetainList::RemovePath(const std::string& path) {
    std::erase(paths_, path);
}

void UIResRetainList::CheckExpired() {
    if (paths_.empty()) return;
    std::vector<std::shared_ptr<UIPrefabRes>> expired;
    std::erase_if(paths_, [&](const std::string& path) {
        const UIResFacade* facade = UIResFacade::inst.get();
        const auto cell = facade ? facade->pathDic->find(path) : UIResFacade::Cells::iterator();
        // Drops paths whose cell has left the table, such as those of DestoryStoryObject.
        if (!facade || cell == facade->pathDic->end()) return true;
        // With a releaseTime of 100 and a delay of 30, it stays at 130 and goes after that.
        const bool isOver = engine::Time::UnscaledNow() - cell->second->releaseTime > UIResFacade::DelayToUnLoad;
        if (isOver) expired.push_back(cell->second);
        return isOver;
    });
    // Done after the walk, so that nothing Unload calls can change paths_ during erase_if.
    for (const std::shared_ptr<UIPrefabRes>& cell : expired) cell->Unload();
}

// ---- UIObjectBridgeManager ----

void UIObjectBridgeManager::DestroyUIByName(const std::string& name, bool unload) {
    if (UIResManager::Instance) UIResManager::Instance->DestroyUIByName(name, {}, unload);
}

}  // namespace ui
