/*
 * Creates, runs and ends the combines that play elements, and keeps their numbers and limits.
 * CreateCombine checks the request, the resources and the limits, takes a number and puts the
 * combine in slots_; SingletonUpdate advances what is there, and DeleteCombine gives back what was
 * counted. Requests that lack resources wait in queued_ when the queue is enabled, and the next
 * update calls their callbacks as if they had played. Requests are only accepted between
 * InitSingleton and UnInitSingleton.
 */
#include "element/manager/ElementCombineManager.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "core/config/ElementConfig.h"
#include "core/containers/PoolSingleton.h"
#include "core/log/FrameworkLog.h"
#include "core/service/QualityLevel.h"
#include "data/table/CsvTableRegistry.h"
#include "engine/log/Log.h"
#include "engine/objects/Guard.h"
#include "object/motion/AnimationEvents.h"
#include "object/tables/ObjectTables.h"
#include "resource/items/OptionalResource.h"

namespace element {

using core::ElementConfig;
using core::FrameworkLog;
using core::QualityLevel;
using object::AnimationEventDef;
using object::AnimationEventRegistry;
using resource::ResourceManager;
using std::shared_ptr;

ENGINE_DEFINE(ElementCombineManager, core::Singleton, "Tessark.ElementCombineSystem.ElementCombineManager") {}

namespace {

constexpr int kFirstStage = 10, kLastStage = 12;  // events that are a skill's stages

bool IsFinite(engine::Vector3 v) {
    return std::isfinite(v.x) && std::isfinite(v.y) && std::isfinite(v.z);
}

/// False, and logged where that is wanted, for a resource that isn't on the device.
bool IsHere(int resourceId, const std::string& user) {
    // Without a resource manager everything counts as present, so nothing is held back.
    if (!ResourceManager::Instance || ResourceManager::Instance->HasResource(resourceId)) return true;
    if (ElementConfig::s_bElementLogMissing)
        FrameworkLog::Warning("元素(" + user + ") lacks resource " + std::to_string(resourceId));
    return false;
}

}  // namespace

ElementCombineManager::ElementCombineManager()
    : Service(true, core::SingletonUpdateType::eElementSingleton, core::eElementSingleton),
      slots_(static_cast<std::size_t>(std::max(ElementConfig::s_nElementMax, 1))) {}

ElementCombineManager::~ElementCombineManager() {
    ClearAllCombines(true, false);
}

void ElementCombineManager::InitSingleton() {
    constexpr int kMostParams = 512;
    if (core::PoolSingleton::Instance)
        core::PoolSingleton::Instance->RegisterPool(core::PoolObjectType::eElementLocation,
                                                    core::MakePool<ElementCombineParam>(kMostParams));
    for (int stage = kFirstStage; stage <= kLastStage; ++stage)
        AnimationEventRegistry::RegisterEventHandler(stage, {this, &ElementCombineManager::GetAnimEventIntArg});
    isInited_ = true;
}

void ElementCombineManager::UnInitSingleton() {
    isInited_ = false;  // callbacks make no more
    ClearAllCombines(true, true);
    queued_.clear();
    complete_.clear();
    file_.Reset();
    for (int stage = kFirstStage; stage <= kLastStage; ++stage) AnimationEventRegistry::RemoveEventHandler(stage);
}

void ElementCombineManager::OnEngineInitedAndProLoadResLoaded() {
    // The first stage stands for all three: if it is known, a repeated call registers nothing.
    if (AnimationEventDef::Find(kFirstStage)) return;
    const struct {
        const char* name;
        int reentryMode;
        float lockRatio;
    } stages[] = {{"技能阶段1出招", 1, 0.2f}, {"技能阶段2循环", 0, 1}, {"技能阶段3收招", 1, 0.2f}};
    int id = kFirstStage;
    for (const auto& stage : stages) {
        const auto definition = std::make_shared<AnimationEventDef>();
        definition->Name = stage.name;
        definition->Id = id++;
        definition->ReentryMode = stage.reentryMode;
        definition->LockRatio = stage.lockRatio;
        definition->Priority = 2;
        definition->AuxValue1 = 5;
        AnimationEventDef::Register(definition);
    }
}

int ElementCombineManager::GetAnimEventIntArg(int eventId, const engine::Value& argument) const {
    return object::IsSkillStage(eventId) ? static_cast<int>(argument.AsInteger()) : 0;
}

// ---- Combines ----

std::uint32_t ElementCombineManager::TakeId() {
    // Without freed numbers the next new one is taken, or 0 when none is left below GetQueuedId(),
    // which must stay distinct from a real combine.
    if (free_.empty()) return highest_ + 1 < GetQueuedId() ? ++highest_ : 0;
    const std::uint32_t id = free_.back();
    free_.pop_back();
    // DeleteCombine may have lowered highest_ below a freed number. With 1 to 3 in use, deleting 3
    // makes it 2; taking 3 again must raise it, or the update loop would miss slot 3.
    highest_ = std::max(highest_, id);
    return id;
}

// Returns 0 for a refusal, GetQueuedId() for a request that is only answered later, and otherwise
// the number of the new combine.
std::uint32_t ElementCombineManager::CreateCombine(shared_ptr<ElementCombineParam> param, bool autoRelease) {
    if (!isInited_ || !param || param->ElementId == 0 || !IsFinite(param->SourcePos) || !IsFinite(param->TargetPos))
        return 0;
    const shared_ptr<const ElementData> element = Find(param->ElementId);
    if (!element) return 0;
    if (ElementConfig::s_bElementCheckRes && !HasResources(*element, *param)) {
        if (!ElementConfig::s_bElementQueue) return 0;
        // Every queued request gets the same number, so it tells a caller that it waits but not
        // which request it is.
        param->CombineId = GetQueuedId();
        queued_.push_back(param);
        return GetQueuedId();
    }
    if (!param->Force && live_ > QualityLevel::MaxSameTimeCreatedElements.current) return 0;
    const std::uint32_t id = TakeId();
    if (id == 0) return 0;

    Slot slot{.combine = nullptr, .autoRelease = autoRelease};
    param->CombineId = id;
    // Being limited does not stop the creation; it only marks the param. With Force, IsLimited is
    // not asked, so no item or group count is taken.
    param->Limited = !param->Force && IsLimited(*param, *element, slot);
    slot.isCounted = element->GroupId > 0 && !param->Limited;
    const auto combine = slot.combine = std::make_shared<ElementCombine>(id, param, element);
    live_ += 1;
    forced_ += param->Force;
    counted_ += slot.isCounted;
    // The slot must be filled before the players are made, so that anything they call back can
    // find the combine under its number. The local pointer keeps it alive should it be deleted
    // meanwhile.
    slots_[id] = std::move(slot);
    combine->CreateTrackPlayers();
    return id;
}

void ElementCombineManager::DeleteCombine(std::uint32_t id, bool restore) {
    if (!GetCombine(id)) return;
    // What ends may delete and create others.
    const Slot slot = std::exchange(slots_[id], {});
    // All counts and the number are given back before Destroy, so what its callbacks create meets
    // the state without this combine.
    live_ -= 1;
    forced_ -= slot.combine->GetParam()->Force;
    counted_ -= slot.isCounted;
    // Item and group are tested apart, because a combine may have taken the item's count without a
    // group's.
    if (slot.item) --slot.item->count;
    if (slot.group) --slot.group->count;
    free_.push_back(id);
    while (highest_ > 0 && !slots_[highest_].combine) --highest_;
    slot.combine->Destroy(restore);
}

void ElementCombineManager::ClearAllCombines(bool all, bool restore) {
    for (std::uint32_t id = 1; id <= highest_; ++id)
        if (all || slots_[id].autoRelease) DeleteCombine(id, restore);
}

shared_ptr<ElementCombine> ElementCombineManager::GetCombine(std::uint32_t id) const {
    return id < slots_.size() ? slots_[id].combine : nullptr;
}
void ElementCombineManager::SetCombineVisible(std::uint32_t id, bool visible) {
    if (const auto combine = GetCombine(id)) combine->SetVisible(visible);
}
bool ElementCombineManager::IsCombineVisible(std::uint32_t id) const {
    const auto combine = GetCombine(id);
    return !combine || combine->IsVisible();
}

void ElementCombineManager::SingletonUpdate(float, float deltaTime) {
    TellQueued();
    for (std::uint32_t id = 1; id <= highest_; ++id) {
        // The copy keeps the combine alive while its own callbacks may delete it.
        const shared_ptr<ElementCombine> combine = slots_[id].combine;
        if (!combine) continue;
        // Stays true if the guarded call breaks off before its result is assigned, so a failing
        // element with autoRelease is removed instead of being tried again at each update.
        bool isOver = true;
        engine::Guard("an element", [&] {
            // EndIfIdle is asked only with autoRelease; without it a finished combine keeps its
            // slot until somebody deletes it.
            isOver = combine->Advance(deltaTime) || (slots_[id].autoRelease && combine->EndIfIdle());
        });
        // Its last callback may have given the number to the next one.
        if (isOver && slots_[id].combine == combine && slots_[id].autoRelease) DeleteCombine(id, true);
    }
}

// ---- What can't be shown ----

void ElementCombineManager::TellQueued() {
    // The list is emptied before the calls, so a request queued by a callback waits for the next
    // update.
    for (const auto& param : std::exchange(queued_, {}))
        engine::Guard("the caller of an element that lacks resources", [&] { TellAsIfPlayed(*param); });
}

void ElementCombineManager::TellAsIfPlayed(ElementCombineParam& param) {
    const shared_ptr<const ElementData> element = GetElementData(param.ElementId);
    // For an animation track with hit frame 12 the order is HitCallback, AnimEventEndCallback,
    // TrackEndCallback, and after the last track PlayEndCallback. An element that can't be found
    // still gets the last one.
    for (int i = 0; element && i < static_cast<int>(element->Tracks.size()); ++i) {
        const TrackData& track = *element->Tracks[static_cast<std::size_t>(i)];
        if (track.HitFrame != -1) param.HitCallback(param.CombineId, param, i, track.Kind);
        if (track.Kind == ElementTrackType::eAniamtion)
            param.AnimEventEndCallback({}, param.AnimEventEndCallbackId);
        else if (track.IsEndless())
            param.BeAttackedCallback(param.CombineId, param, i, track.Kind);
        param.TrackEndCallback(i, param, track.Kind);
    }
    param.PlayEndCallback(param);
}

bool ElementCombineManager::HasResource(const TrackData& track, const ElementCombineParam& param) {
    const std::string id = std::to_string(param.ElementId);
    if (const auto* shown = dynamic_cast<const ObjectTrackData*>(&track)) {
        const int resource = param.GetResId(*shown);
        return resource == 0 || IsHere(resource, id);
    }
    if (track.Kind != ElementTrackType::eAniamtion) return true;
    const Figure figure(track.OnSource ? param.SourceId : param.TargetId);
    // No figure was named, so there is nothing to lack; a named one that isn't there or has no
    // display configuration fails below.
    if (figure.Handle() == 0) return true;
    const auto object = figure.Get();
    if (!object || !object->DisplayConfig()) return false;
    const int model = object->DisplayConfig()->modelResId,
              action = static_cast<const AnimationTrackData&>(track).ActionId;
    const auto clips = object::TableOf<object::ObjectAnimResTable>();
    const auto* row = clips ? clips->GetInfo(model) : nullptr;
    const int clip = row ? row->GetResId(action) : 0;
    const std::string user = id + ", figure " + std::to_string(figure.Handle()) + ", model " + std::to_string(model) +
                             ", animation " + std::to_string(action);
    if (clip == 0 && ElementConfig::s_bElementLogMissing) FrameworkLog::Warning("元素(" + user + ") has no such clip");
    // An action with no clip can be logged but doesn't hold the element back; only a known clip
    // that isn't on the device does.
    return clip == 0 || IsHere(clip, user);
}

bool ElementCombineManager::HasResources(const ElementData& element, const ElementCombineParam& param) {
    // The answer is kept only where it doesn't depend on the caster, and only when complete, so
    // missing resources are looked for again at the next request.
    if (!element.CasterDependent && complete_.contains(element.Id)) return true;
    if (!std::ranges::all_of(element.Tracks, [&](const auto& track) { return HasResource(*track, param); }))
        return false;
    if (!element.CasterDependent) complete_.insert(element.Id);
    return true;
}

bool ElementCombineManager::CheckElementResources(bool check, const ElementCombineParam& param) {
    const shared_ptr<const ElementData> element = check ? Find(param.ElementId) : nullptr;
    return !element || HasResources(*element, param);
}

// ---- Elements ----

shared_ptr<const ElementData> ElementCombineManager::GetElementData(int elementId) {
    // The start loads it, unless the first one came with an update.
    resource::LoadIfKnown(file_, ElementDataFile::kId, resource::ResType::eElement);
    // Null while the file isn't loaded, which callers can't tell from an unknown element.
    const auto* file = dynamic_cast<const ElementDataFile*>(file_.Get());
    return file ? file->FindElement(elementId) : nullptr;
}

shared_ptr<const ElementData> ElementCombineManager::Find(int elementId) {
    shared_ptr<const ElementData> element = GetElementData(elementId);
    if (!element) engine::Log::Error("ElementData can not find ID:" + std::to_string(elementId));
    return element;
}

std::string ElementCombineManager::GetElementName(int elementId) {
    const shared_ptr<const ElementData> element = Find(elementId);
    return element ? element->Name : "";
}
shared_ptr<const ElementSettings> ElementCombineManager::GetElementSettings(int elementId) {
    const shared_ptr<const ElementData> element = Find(elementId);
    // Points to the settings but shares ownership of the whole element, so they stay valid for as
    // long as the pointer is held.
    return element ? shared_ptr<const ElementSettings>(element, &element->Settings) : nullptr;
}
bool ElementCombineManager::GetElementAnimationInfo(int elementId, ElementAnimationInfo& info) {
    const shared_ptr<const ElementData> element = Find(elementId);
    return element && element->CasterDependent && info.Fill(*element);
}

std::vector<int> ElementCombineManager::CollectElementsResIds(std::span<const int> elementIds) {
    std::vector<int> ids;
    for (int elementId : elementIds) {
        const shared_ptr<const ElementData> element = GetElementData(elementId);
        if (!element) continue;
        for (const auto& track : element->Tracks) {
            const auto* shown = dynamic_cast<const ObjectTrackData*>(track.get());
            // Sounds, disabled tracks and empty resources are left out; a resource used twice is
            // listed twice.
            if (shown && shown->Enabled && shown->Kind != ElementTrackType::eSound && shown->ResId != 0)
                ids.push_back(shown->ResId);
        }
    }
    return ids;
}

// ---- Limits ----

shared_ptr<ElementLimitTable> ElementCombineManager::LimitTable() {
    data::CsvTableRegistry* tables = data::CsvTableRegistry::Instance;
    return tables ? std::dynamic_pointer_cast<ElementLimitTable>(
                        tables->GetHolder(static_cast<int>(ElementLimitTable::kKind)))
                  : nullptr;
}

// Takes counts as it tests and notes them in slot for DeleteCombine. With an item limit of 3 and a
// count of 2, this combine makes it 3 and the next one is limited.
bool ElementCombineManager::IsLimited(const ElementCombineParam& param, const ElementData& element, Slot& slot) {
    if (counted_ >= QualityLevel::MaxSameTimeElementCombines.current) return true;
    if (element.GroupId == 0 || !ElementConfig::s_bElementItemLimits) return false;
    const auto table = param.WorldType == core::WorldType::eTrueWorld ? LimitTable() : nullptr;
    const auto row = table ? table->GetRows().find(element.Id) : ElementLimitTable::Rows::const_iterator();
    if (!table || row == table->GetRows().end()) return false;
    if (row->second->count >= row->second->limit) return true;
    slot.item = row->second;
    ++slot.item->count;
    const auto group = groups_.find(slot.item->groupId);
    if (slot.item->groupId <= 0 || group == groups_.end()) return false;
    // The item's count is already raised here, and slot.item makes sure that it is given back.
    if (group->second->count >= group->second->limit) return true;
    slot.group = group->second;
    ++slot.group->count;
    return false;
}

void ElementCombineManager::SetElementItemLimit(int elementId, int limit) {
    const auto table = LimitTable();
    if (table && table->GetRows().contains(elementId)) table->GetRows().at(elementId)->limit = limit;
}

void ElementCombineManager::SetElementGroupLimit(int groupId, int limit) {
    if (groupId < 0) return engine::Log::Error("请输kq入有效的元素kq分组ID!!");
    shared_ptr<ElementGroupLimit>& group = groups_[groupId];
    if (!group) group = std::make_shared<ElementGroupLimit>(ElementGroupLimit{.groupId = groupId});
    // Only the limit changes: the group's count remains, and combines above a lowered limit go on.
    group->limit = limit;
}

void ElementCombineManager::ClearElementGroupLimit(int groupId) {
    // Below 1 means all groups. Entries are kept rather than erased, because live combines may
    // still count in them.
    for (const auto& [id, group] : groups_)
        if (groupId < 1 || id == groupId) group->limit = kNoLimit;
}

bool ElementCombineManager::GetLimitInfo(ElementLimitInfo& info) const {
    const auto table = isInited_ ? LimitTable() : nullptr;
    if (!table) engine::Log::Error("请运行游戏，或等引擎初始化完kq毕后在调用接口");
    // Without a table, info is left as it was and the answer is false.
    if (table) info = {live_, counted_, groups_, table->GetRows(), {}};
    return table != nullptr;
}

}  // namespace element
