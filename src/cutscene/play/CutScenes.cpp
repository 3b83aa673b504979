/*
 * Loads a cut-scene's file and the resources it lists, then plays its items against a clock of its
 * own. Open leads to OnFileEnded and LoadAllNeedResource; loads that end are counted in
 * OnNeedResLoaded, and the last one releases whoever waits. TryStart is polled until the counters
 * or its patience allow Start, which builds the items that Update advances and drops. Loading
 * takes a shared_ptr to this object, so one must own it before Open.
 */
#include "cutscene/play/CutScenes.h"

#include <algorithm>

#include "core/log/FrameworkLog.h"
#include "engine/log/Log.h"
#include "engine/objects/Guard.h"
#include "media/sound/SoundSingleton.h"
#include "resource/items/ResourceManager.h"
#include "ui/widget/UIRoot.h"

namespace cutscene {

using core::FrameworkLog;
using media::SoundSingleton;

CutScenes::~CutScenes() {
    Clear();
    if (SoundSingleton* sounds = SoundSingleton::Instance)
        for (const std::string& sound : sounds_) sounds->UnloadSound(sound);
}

// ---- Loading ----

void CutScenes::Open() {
    // Set before Load, so that a callback from within the call has the last word on the state.
    state_ = CutSceneResState::eChecking;
    file_.Load({.id = id_}, {this, &CutScenes::OnFileEnded});
}

void CutScenes::OnFileEnded() {
    const auto* file = file_.IsThere() ? dynamic_cast<CutSceneResource*>(file_.Get()) : nullptr;
    state_ = file ? CutSceneResState::eAllExist : CutSceneResState::eSomeLost;
    if (!file) return engine::Log::Error("the cut-scene " + name_ + " can't be read");
    data_ = file->Data();
    LoadAllNeedResource();
}

void CutScenes::LoadAllNeedResource() {
    const CutSceneResCounter needs = data_->GetResList();
    resource::ResourceManager& files = *resource::ResourceManager::Instance;
    // The ids are all checked before the first load, so a cut-scene that lacks one loads none.
    for (const auto& [id, rely] : needs.Resources())
        if (!files.HasResource(id)) {
            state_ = CutSceneResState::eSomeLost;
            return engine::Log::Error("the cut-scene " + name_ + " lacks the resource " + std::to_string(id));
        }
    const auto self = shared_from_this();  // whoever waits may release it
    missingRelied_ = needs.RelyResCount();
    // Counters and size stand before the first load: a callback that comes at once compares 1
    // with, say, 3 and doesn't take itself for the last.
    needed_.resize(needs.Resources().size());
    if (needed_.empty()) return OnAllLoaded();
    auto place = needed_.begin();
    for (const auto& [id, rely] : needs.Resources()) {
        resource::ResourceRef& resource = *place++;
        resource.Load({.id = id}, [this, rely] { OnNeedResLoaded(rely); });
        if (!resource.Get()) engine::Log::Error("CutScenes.LoadAllNeedResource invalid resID = " + std::to_string(id));
    }
}

void CutScenes::OnNeedResLoaded(bool rely) {
    const auto self = shared_from_this();
    ++loaded_;
    missingRelied_ -= rely;
    TellProgress();
    if (loaded_ == needed_.size()) OnAllLoaded();
}

void CutScenes::TellProgress() {
    const auto self = shared_from_this();
    engine::Guard("who watches a cut-scene's loads", [&] {
        request_->OnLoadProgress(request_->TriggerId, request_->ProgressArg, static_cast<int>(loaded_),
                                 static_cast<int>(needed_.size()));
    });
}

void CutScenes::OnAllLoaded() {
    if (SoundSingleton* sounds = SoundSingleton::Instance)
        for (const std::string& sound : data_->GetSoundNames())
            if (sounds->PreloadSound(sound)) sounds_.push_back(sound);
    // The list is emptied first, so a call that comes back to WhenAllLoaded runs at once and
    // doesn't grow the vector in use.
    for (const auto& call : std::exchange(waiting_, {})) engine::Guard("who waits for a cut-scene", call);
}

void CutScenes::WhenAllLoaded(std::function<void()> call) {
    if (IsAllResLoaded())
        call();
    else
        waiting_.push_back(std::move(call));
}

// ---- Playing ----

void CutScenes::Init(PlayRequestPtr request) {
    // A null request becomes a default one, so request_ is never null and its users don't test it.
    request_ = request ? std::move(request) : std::make_shared<CutScenePlayRequest>();
    initTime_ = -1;
    if (loaded_ > 0) TellProgress();
}

// Patience counts from the first call with the file there. With PreloadTime 2 and a first call at
// 10, it starts incomplete at 12; with 0, at once; with a negative one, after 6 and a warning.
// Relied-on resources and a needed UIRoot have no such limit.
bool CutScenes::TryStart(float time) {
    constexpr float cForceActiveTime = 6;
    if (isActive_) return true;
    if (state_ != CutSceneResState::eAllExist) return false;
    if (initTime_ < 0) initTime_ = time;
    if (missingRelied_ > 0 || (data_->settings.IsNeedUIRoot && ui::UIRoot::list().empty())) return false;
    const bool waits = request_->PreloadTime < 0;
    const float patience = waits ? cForceActiveTime : request_->PreloadTime;
    if (!IsAllResLoaded()) {
        if (time - initTime_ < patience) return false;
        if (waits)
            FrameworkLog::Warning(
                "CutScenes "
                "设置了资源预加载，但是超过kq指定的最大时限后依然kq没有加载完，直接kq强制播放。需要检查资kq源是"
                "否存在问题！  cForceActiveTime = 6");
    }
    Start();
    return isActive_;
}

void CutScenes::Start() {
    Clear();
    MakeItems();
    time_ = IsInLoop ? data_->CutSceneStartTime() : 0;
    isActive_ = true;
    view_.Enter();
    view_.Use(*data_);
    engine::Guard("the start of a cut-scene",
                  [&] { request_->OnStarted(name_, request_->TriggerId, request_->StartArg); });
}

void CutScenes::MakeItems() {
    const CutScenePlayRequest& wanted = *request_;
    // Taken from the file again: after an earlier run data_ may be a clone that was placed
    // already.
    data_ = static_cast<CutSceneResource&>(*file_.Get()).Data();
    const CutSceneData::Settings& settings = data_->settings;
    std::optional<CutSceneCtrlData> place = settings.UseCtrlData ? settings.CtrlData : std::nullopt;
    if (wanted.UseStartTransform) place = CutSceneCtrlData(wanted.SrcPos, wanted.DstPos, wanted.YRotAngle);
    if (place) {
        // Without the clone the file's own data would move, and a second run would move it again.
        data_ = data_->Clone();
        data_->ModifyItems(*place);
    }
    for (const auto& item : data_->items) items_.push_back(CreateItem(*this, *item));
    // Cameras look at roles that have moved, and skills go between them.
    std::ranges::stable_sort(items_, {}, [](const auto& item) {
        // Keys are 0 for objects, 1 for cameras, 2 for others, where find gives the end, and 3 for
        // elements. The stable sort keeps the file's order within a key.
        constexpr CutSceneItemType kFirst[] = {CutSceneItemType::eCSI_Object, CutSceneItemType::eCSI_Camera};
        const bool isSkill = item->ItemType() == CutSceneItemType::eCSI_Element;
        return std::ranges::find(kFirst, item->ItemType()) - kFirst + isSkill;
    });
}

bool CutScenes::Update(float deltaTime) {
    if (isPaused_) return true;
    time_ += deltaTime;
    if (IsPlayedOut()) return false;
    for (auto item = items_.begin(); item != items_.end();) {
        // Stays false where the call doesn't finish, so a failing item is dropped too.
        bool lives = false;
        engine::Guard("an item of a cut-scene", [&] { lives = (*item)->UpdateItem(time_); });
        if (lives) {
            ++item;
        } else {
            // It gives back what it has before others take it, and who hears of its end may ask for all others.
            const std::unique_ptr<CutSceneItem> over = std::move(*item);
            item = items_.erase(item);
        }
    }
    return !items_.empty();
}

bool CutScenes::IsPlayedOut() const {
    constexpr float kTolerance = 0.01f;
    // Summed frame times may fall just short: a TotalTime of 10 is reached at 9.99.
    return time_ >= data_->settings.TotalTime - kTolerance;
}

void CutScenes::Clear() {
    isActive_ = isPaused_ = false;
    // Last to first, each out of the list before it dies, so an item's destructor can call Clear
    // again.
    while (!items_.empty()) {
        const std::unique_ptr<CutSceneItem> last = std::move(items_.back());
        items_.pop_back();
    }
}

void CutScenes::Pause() {
    if (!isActive_) return FrameworkLog::Warning("CutScenes.Pause, 剧情不在kq激活状态，不能kq暂停！");
    isPaused_ = true;
    // Update already holds the time still for all items; the first camera alone is told as well.
    const auto camera = std::ranges::find(items_, CutSceneItemType::eCSI_Camera, &CutSceneItem::ItemType);
    if (camera != items_.end()) (*camera)->PauseItem();
}

void CutScenes::Resume() {
    if (!isActive_) return FrameworkLog::Warning("CutScenes.Pause, 剧情不在kq激活状态，不能Resume！");
    isPaused_ = false;
    const auto camera = std::ranges::find(items_, CutSceneItemType::eCSI_Camera, &CutSceneItem::ItemType);
    if (camera != items_.end()) (*camera)->ResumeItem();
}

}  // namespace cutscene
