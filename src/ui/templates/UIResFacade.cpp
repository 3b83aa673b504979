/*
 * Loads templates for scripts and framework code, names their instances by find-ids, and decides
 * when a template may go. LoadPaths holds the paths under the request's uid and starts what is
 * missing; each template's end comes back through the UILoadRequest, whose last countdown leads to
 * AllResLoadComplete. Loaded cells lie in pathDic under lower-case paths, and an instance is
 * shared by its cell and instances_. TryReleasePath lets a template go once no uid group counts it
 * and its cell has no instances.
 */
#include "ui/templates/UIResFacade.h"

#include <algorithm>
#include <utility>

#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "engine/objects/Guard.h"
#include "engine/strings/Utf8.h"
#include "resource/items/ResourceManager.h"
#include "script/calls/CsCallLuaMgr.h"
#include "script/calls/LuaCallbackQueue.h"
#include "ui/sprite/UISprite.h"
#include "ui/templates/IconAtlasCache.h"
#include "ui/templates/PartRules.h"
#include "ui/templates/PrefabBinderUtil.h"
#include "ui/templates/UIResManager.h"

namespace ui {

using engine::ToLower;
using script::LuaCallbackQueue;

// ---- Loads under way ----

void UILoadRequest::OnResLoaded(const std::shared_ptr<UIPrefabRes>& cell) {
    const std::shared_ptr<UIResFacade> facade = facade_.lock();
    if (!facade) return;
    facade->StoreResCell(cell);
    // Goes with the first path that was missing, not the first of all: for a, b, c with a loaded,
    // it is b.
    if (cell->path == missing_.front() && mainPanelCallback != 0)
        facade->MainPanelLoaded(shared_from_this(), cell, mainPanelCallback);
    CountDown();
}

void UILoadRequest::OnResFailed() {
    // One failure marks the whole request, but the others are still awaited, so the outcome is
    // settled once, at the last of them.
    hasFailed_ = true;
    CountDown();
}

void UILoadRequest::CountDown() {
    const std::shared_ptr<UIResFacade> facade = facade_.lock();
    if (--pending_ == 0 && facade) facade->AllResLoadComplete(shared_from_this());
}

// ---- The facade ----

// It outlives the program's end: callbacks of scripts may hold what ends first.
std::shared_ptr<UIResFacade>& UIResFacade::inst = *new auto(std::make_shared<UIResFacade>());

UIResFacade& UIResFacade::Find() {
    if (!inst) throw engine::NullReferenceError("UIResFacade");
    return *inst;
}

int UIResFacade::GetResId(const std::string& path) {
    return resource::ResourceManager::Instance ? resource::ResourceManager::Instance->GetResIdByName(ToLower(path)) : 0;
}

bool UIResFacade::HasResByPath(const std::string& path, bool logMissing) {
    return UIResManager::Instance && UIResManager::Instance->HasUIResByName(ToLower(path), logMissing);
}

bool UIResFacade::IsResLoaded(const std::string& path) const {
    return pathDic->contains(ToLower(path));
}

// ---- Instances ----

int UIResFacade::GetNewFindId(const std::string& path) {
    const auto found = pathDic->find(ToLower(path));
    if (found == pathDic->end()) return -1;
    // Ids start at 1, so 0 and -1 are free to mean none.
    const int findId = ++findIdCounter_;
    instances_[findId] = found->second->CreateInstance(findId);
    return findId;
}

int UIResFacade::CreateCellByGameObject(Node* object) {
    const int findId = ++findIdCounter_;
    // The id doubles as the path: node 7 gets a cell under "7", which DestoryStoryObject later
    // erases by the same text.
    const auto cell = std::make_shared<UIPrefabRes>(std::to_string(findId));
    instances_[findId] = cell->AddInstanceObject(findId, object);
    (*pathDic)[cell->path] = cell;
    return findId;
}

bool UIResFacade::DestroyObject(int findId) {
    if (!instances_.contains(findId)) return false;
    onDestroyObject(findId);
    // Looked up again, since a listener may have destroyed this instance already.
    const auto found = instances_.find(findId);
    if (found == instances_.end()) return false;
    const UIPrefabRes::InstancePtr instance = found->second;
    instances_.erase(found);
    const auto cell = pathDic->find(instance->path());
    // The table can have been replaced through SetPathDic, so an instance that no cell there knows
    // is ended directly.
    if (cell == pathDic->end() || !CellPtr(cell->second)->DestroyInstance(findId)) instance->Destory();
    TryReleasePath(instance->path());
    return true;
}

void UIResFacade::DestoryStoryObject(int findId) {
    // DestroyObject still needs the cell, so the erase comes after it. The path may remain on the
    // retain list, where CheckExpired drops it.
    if (DestroyObject(findId)) pathDic->erase(std::to_string(findId));
}

UIPrefabInstance* UIResFacade::Find(int findId) const {
    const auto found = instances_.find(findId);
    return found == instances_.end() ? nullptr : found->second.get();
}

UIResFacade::CellPtr UIResFacade::GetResCell(int findId) const {
    const UIPrefabInstance* instance = Find(findId);
    if (!instance) return nullptr;
    const auto cell = pathDic->find(instance->path());
    if (cell != pathDic->end()) return cell->second;
    engine::Log::Error("ResLoadCell is null ? " + std::to_string(findId) + " " + instance->path());
    return nullptr;
}

// Walks up from the node, so the innermost of nested instances wins. MadeObj is used because obj()
// would clone instances that nobody has asked for yet.
int UIResFacade::FindIdOf(const engine::Transform& transform) const {
    for (const engine::Transform* at = &transform; at; at = at->Parent())
        for (const auto& [findId, instance] : instances_)
            if (instance->MadeObj() == &at->GetNode()) return findId;
    return 0;
}

engine::Node* UIResFacade::GetObjByFindId(int findId) const {
    UIPrefabInstance* instance = Find(findId);
    return instance ? instance->obj() : nullptr;
}

PrefabBinder* UIResFacade::GetBinderByFindId(int findId) const {
    UIPrefabInstance* instance = Find(findId);
    return instance ? instance->binder() : nullptr;
}

engine::Texture* UIResFacade::GetTextureByFindId(int findId) const {
    UIPrefabInstance* instance = Find(findId);
    return instance ? instance->texture() : nullptr;
}

engine::Node* UIResFacade::GetObjByFindIdAndComponentID(int findId, int index) const {
    return FindPart(findId, index, PartRules::kResource);
}

// ---- Loads ----

void UIResFacade::LoadByPath(int mainPanelCallback, int allLoadedCallback, bool notifyMainPanel, const Paths& paths,
                             bool onePerPath, int uid) {
    const auto request = std::make_shared<UILoadRequest>();
    request->paths = paths;
    request->onePerPath = onePerPath;
    request->mainPanelCallback = mainPanelCallback;
    request->allLoadedCallback = allLoadedCallback;
    request->uid = uid;
    LoadPaths(request, notifyMainPanel);
}

int UIResFacade::LoadByPathWithAutoUid(int mainPanelCallback, int allLoadedCallback, bool notifyMainPanel,
                                       const Paths& paths, bool onePerPath) {
    const auto request = std::make_shared<UILoadRequest>();
    request->paths = paths;
    request->onePerPath = onePerPath;
    request->mainPanelCallback = mainPanelCallback;
    request->allLoadedCallback = allLoadedCallback;
    // Automatic uids have a counter and groups of their own, so a script's load may use the same
    // number at the same time.
    request->uid = ++autoUidCounter_;
    request->isAutomatic = true;
    LoadPaths(request, notifyMainPanel);
    return request->uid;
}

void UIResFacade::ShapeLoad(const Paths& paths, const LoadCallBack& callback, bool onePerPath,
                            const LoadCallBack& onFailed) {
    const auto request = std::make_shared<UILoadRequest>();
    request->paths = paths;
    request->onePerPath = onePerPath;
    // Marks the request as one with delegates; AllResLoadComplete and Unload go by this number.
    request->allLoadedCallback = CSHAPE_CALL_ID;
    request->callback = callback;
    request->onFailed = onFailed;
    request->uid = ++autoUidCounter_;
    request->isAutomatic = true;
    LoadPaths(request, false);
}

void UIResFacade::LoadPaths(const RequestPtr& request, bool notifyMainPanel) {
    for (std::string& path : request->paths) path = ToLower(path);
    // Counts rise only when the uid gets a new group, as releasing that group lowers them once. A
    // path named twice goes up by 2 and down by 2.
    if (request->uid != 0 && GroupsOf(request->isAutomatic).emplace(request->uid, request->paths).second)
        for (const std::string& path : request->paths) ++pathRefCounts_[path];

    Paths& missing = request->missing_;
    for (const std::string& path : request->paths) {
        UIResRetainList::Instance->RemovePath(path);
        // Each missing path goes in once, because its cell answers once: a, b, a with b loaded
        // leaves just a, and pending_ becomes 1.
        if (!pathDic->contains(path) && std::ranges::find(missing, path) == missing.end()) missing.push_back(path);
    }
    if (missing.empty()) {
        // notifyMainPanel matters only here; otherwise OnResLoaded sees to the main callback.
        if (notifyMainPanel) MainPanelLoaded(request, nullptr, request->mainPanelCallback);
        AllResLoadComplete(request);
        return;
    }
    request->facade_ = weak_from_this();
    // The full count must stand before the first Load, which may answer before it returns;
    // counting along the way could reach 0 too early.
    request->pending_ = missing.size();
    running_.push_back(request);
    for (const std::string& path : missing) UIPrefabRes::Load(path, request);
}

void UIResFacade::FillFindIds(UILoadRequest& request) {
    // Can run twice for a request and keeps the ids given before. For a, b with onePerPath and
    // only a loaded, it gives 1, -1 and later 1, 2.
    request.findIds_.resize(request.onePerPath ? request.paths.size() : 1, -1);
    for (std::size_t i = 0; i < request.findIds_.size() && i < request.paths.size(); ++i)
        if (request.findIds_[i] == -1) request.findIds_[i] = GetNewFindId(request.paths[i]);
}

void UIResFacade::MainPanelLoaded(const RequestPtr& request, const CellPtr& cell, int callback) {
    if (!request) throw engine::NullReferenceError("UILoadRequest");
    if (cell) StoreResCell(cell);
    if (request->callback || request->isMainCancelled_) return;
    FillFindIds(*request);
    LuaCallbackQueue::AddIntArrayCallback(callback, request->findIds_);
}

void UIResFacade::AllResLoadComplete(const RequestPtr& request) {
    if (!request) throw engine::NullReferenceError("UILoadRequest");
    // Off the list before calling back, so UnloadShapeLoad and Unload can't reach a load that is
    // over. Callers must pass a pointer of their own, not an entry of running_, as entries move
    // here.
    std::erase(running_, request);
    const bool isWanted = !request->isCancelled_ && !request->hasFailed_;
    if (request->allLoadedCallback == CSHAPE_CALL_ID) {
        engine::Guard("UIResFacade", [&] { (isWanted ? request->callback : request->onFailed)(request->uid); });
    } else if (isWanted) {
        FillFindIds(*request);
        LuaCallbackQueue::AddIntArrayCallback(request->allLoadedCallback, request->findIds_);
    }
    // Nobody else would release what came after its group had gone.
    const bool isReleased = request->uid != 0 && !GroupsOf(request->isAutomatic).contains(request->uid);
    // TryReleasePath passes over what another group still counts. A wanted load with uid 0
    // releases nothing here.
    if (!isWanted || isReleased)
        for (const std::string& path : request->missing_) TryReleasePath(path);
}

void UIResFacade::StoreResCell(const CellPtr& cell) {
    if (!cell) throw engine::NullReferenceError("UIPrefabRes");
    // The cell that came first stays, so pointers to it hold good; a later one for the same path
    // only hands over its instances.
    const CellPtr& stored = pathDic->emplace(cell->path, cell).first->second;
    if (stored != cell) stored->MergeInstances(*cell);
}

void UIResFacade::UnloadShapeLoad(const LoadCallBack& callback) {
    const auto found = std::ranges::find(running_, callback, &UILoadRequest::callback);
    if (found == running_.end()) return;
    const RequestPtr request = *found;
    request->isCancelled_ = true;
    request->callback = request->onFailed = {};
    // The group goes now, but the request stays in running_ until its last template has ended;
    // AllResLoadComplete then releases what arrived late.
    ExeDestroyResourcesByUid(request->uid, true);
}

void UIResFacade::Unload(int callbackId) {
    for (const RequestPtr& request : running_) {
        if (request->allLoadedCallback == CSHAPE_CALL_ID) continue;
        // Two flags, as a script may give up one callback and still wait with the other.
        if (request->mainPanelCallback == callbackId) request->isMainCancelled_ = true;
        if (request->allLoadedCallback == callbackId) request->isCancelled_ = true;
    }
    script::CsCallLuaMgr::LuaCallBackMgrRemoveCallBackLoadComplete(callbackId);
}

void UIResFacade::DestroyResource(const std::string& path) {
    TryReleasePath(ToLower(path));
}

void UIResFacade::ExeDestroyResourcesByUid(int uid, bool automatic) {
    // Taken out first, so a uid that is released twice lowers the counts once.
    const auto group = GroupsOf(automatic).extract(uid);
    if (!group) return;
    for (const std::string& path : group.mapped()) {
        int& count = pathRefCounts_[path];
        if (count > 0) --count;
        TryReleasePath(path);
    }
}

// Called both when a group lets go and when an instance ends, as either may be the last to hold
// the path. From a count of 2, the first group's release leaves 1 and stops here; the second
// reaches 0, drops the entry and asks the cell, which stays while it has instances.
void UIResFacade::TryReleasePath(const std::string& path) {
    const auto count = pathRefCounts_.find(path);
    if (count != pathRefCounts_.end()) {
        if (count->second > 0) return;
        pathRefCounts_.erase(count);
    }
    const auto cell = pathDic->find(path);
    if (cell != pathDic->end()) cell->second->Destory();
}

// ---- Icons ----

void UIResFacade::SetItemIcon(int findId, int index, const std::string& iconName, int iconType, bool pixelPerfect,
                              int otherFindId, int otherIndex) {
    const auto find = [&](int id, int part) -> UISprite* {
        if (part != -1) return PrefabBinderUtil::FindComponent<UISprite>(id, part);
        Node* root = GetObjByFindId(id);
        return root ? root->GetComponent<UISprite>() : nullptr;
    };
    UISprite* sprite = find(findId, index);
    // Only the main sprite is a must; where the other isn't found, null is passed on.
    if (!sprite) throw engine::NullReferenceError("UISprite");
    sprite->GetNode().SetActive(true);
    IconAtlasCache::Instance->SetItemIcon(*sprite, {.name = iconName, .type = iconType, .pixelPerfect = pixelPerfect},
                                          otherFindId == -1 ? nullptr : find(otherFindId, otherIndex));
}

void UIResFacade::AddIconTypeAtlas(int iconType, const std::string& atlasName) {
    if (iconType < 0)
        IconAtlasCache::Instance->ClearIconAtlas(atlasName);
    else
        IconAtlasCache::Instance->SetIconTypeAtlas(iconType, atlasName);
}

}  // namespace ui
