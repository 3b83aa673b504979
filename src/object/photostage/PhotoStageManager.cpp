/*
 * Brings photo stages up and down by their table row and passes calls on to them. A call first
 * turns the id into a stage through GetStage or Need, or through GetActive where only an active
 * one will do. active_ lists the stages that are up, the latest last, and slots_ says which of
 * them has which photo world; both hold the same stages and must change together. A stage has to
 * be activated before figures can be set on it, and its index in active_ holds only until another
 * stage ends or is switched.
 */
#include "object/photostage/PhotoStageManager.h"

#include <algorithm>

#include "core/config/GameConfig.h"
#include "core/enums/ServiceTypes.h"
#include "core/enums/TableTypes.h"
#include "data/table/CsvTableRegistry.h"
#include "engine/log/Log.h"
#include "object/photostage/PhotoStageTable.h"

namespace object {

using engine::Vector3;

// Callers by name reach the methods under these strings, so a renamed method has to keep its
// string. SetDisplayObject and SetEmptyDisplayObject are not in the list.
ENGINE_DEFINE(PhotoStageManager, core::Singleton, "Tessark.RenderSystem.PhotoStage.PhotoStageManager") {
    type.Method("ActiveStage", &PhotoStageManager::ActiveStage)
        .Method("DeactiveStage", &PhotoStageManager::DeactiveStage)
        .Method("SwitchStage", &PhotoStageManager::SwitchStage)
        .Method("ResetDisplay", &PhotoStageManager::ResetDisplay)
        .Method("SetDirection", &PhotoStageManager::SetDirection)
        .Method("SetWorldRotation", &PhotoStageManager::SetWorldRotation)
        .Method("SetWorldRotation_IgnoreDefaultYRot", &PhotoStageManager::SetWorldRotation_IgnoreDefaultYRot)
        .Method("UseBackground", &PhotoStageManager::UseBackground)
        .Method("SetLayer", &PhotoStageManager::SetLayer)
        .Method("SetStagePosition", &PhotoStageManager::SetStagePosition)
        .Method("SetStageCameraPosition", &PhotoStageManager::SetStageCameraPosition)
        .Method("SetStageCameraRotation", &PhotoStageManager::SetStageCameraRotation)
        .Method("GetStageCameraPosition", &PhotoStageManager::GetStageCameraPosition)
        .Method("GetStageCameraRotation", &PhotoStageManager::GetStageCameraRotation)
        .Method("GetStageWorldType", &PhotoStageManager::GetStageWorldType)
        .Method("GetTarget", &PhotoStageManager::GetTarget)
        .Method("GetHeight", &PhotoStageManager::GetHeight)
        .Method("GetWidth", &PhotoStageManager::GetWidth)
        .Method("GetDisplayHeight", &PhotoStageManager::GetDisplayHeight);
}

PhotoStageManager::PhotoStageManager()
    : Service(true, core::SingletonUpdateType::ePhotoSingleton, core::ePhotoSingleton) {}
void PhotoStageManager::InitSingleton() {
    data::CsvTableRegistry* tables = data::CsvTableRegistry::Instance;
    // The registry has to exist by now. Without it, or in another run mode, the kind isn't
    // registered here, and this class doesn't try again later.
    if (core::GameConfig::s_nRunMode == 0 && tables)
        tables->RegisterKind(static_cast<int>(core::CsvKind::ePhotoStage), "photostage", &PhotoStageTable::Create);
}

// Ends the stages from the last to the first. The loop stops because Deactivate takes its stage
// out of active_.
void PhotoStageManager::UnInitSingleton() {
    while (!active_.empty()) Deactivate(active_.back());
}

// The new size isn't handed on, and stages that are not active aren't told.
void PhotoStageManager::OnReSize(float, float) {
    for (const StagePtr& stage : active_) stage->OnReSize();
}

// ---- Which stages are active ----

static constexpr const char* kUnknown = "不存在此photoStage";

PhotoStageManager::StagePtr PhotoStageManager::GetStage(int stage) const {
    // An update may have brought another table. Active stages stay until they end.
    if (const auto active = std::ranges::find(active_, stage, &PhotoStage::Row); active != active_.end())
        return *active;
    data::CsvTableRegistry* tables = data::CsvTableRegistry::Instance;
    // Null without a registry, and also where the holder of this kind isn't a PhotoStageTable.
    // Both end in the same log entry as a row that doesn't exist.
    const auto table = tables ? std::dynamic_pointer_cast<PhotoStageTable>(
                                    tables->GetHolder(static_cast<int>(core::CsvKind::ePhotoStage)))
                              : nullptr;
    StagePtr found = table ? table->GetStageRow(stage) : nullptr;
    if (!found) engine::Log::Error(kUnknown);
    return found;
}

// GetStage has logged a missing id already, so one that comes through here shows up twice in the
// log.
PhotoStageManager::StagePtr PhotoStageManager::Need(int stage) const {
    StagePtr found = GetStage(stage);
    if (!found) engine::Log::Error(kUnknown);
    return found;
}

int PhotoStageManager::ActiveStage(int stage) {
    const StagePtr found = Need(stage);
    if (!found) return -1;
    // A stage that is up already is neither built nor shown again; the caller just gets its
    // present index.
    const auto place = std::ranges::find(active_, found);
    return place == active_.end() ? Activate(found) : static_cast<int>(place - active_.begin());
}

void PhotoStageManager::DeactiveStage(int stage) {
    const StagePtr found = Need(stage);
    if (found && found->IsActive()) Deactivate(found);
}

// Gives the stage the next free photo world. The search starts at nextSlot_ and wraps round after
// the last slot. It must come after the check for a full list: with fewer than kWorlds active
// stages at least one slot is empty, otherwise the loop would never end. With slots 0 to 2 taken
// and nextSlot_ at 3, the stage gets world kFirstWorld + 3 and nextSlot_ becomes 4.
int PhotoStageManager::Activate(const StagePtr& stage) {
    if (std::ssize(active_) >= kWorlds) {
        engine::Log::Error("不能申请kq更多拍照场景,同一时kq刻最多7个目前。");
        return -1;
    }
    while (slots_[static_cast<std::size_t>(nextSlot_)]) nextSlot_ = (nextSlot_ + 1) % kWorlds;
    slots_[static_cast<std::size_t>(nextSlot_)] = stage;
    stage->StageWorldType = static_cast<core::WorldType>(kFirstWorld + nextSlot_);
    nextSlot_ = (nextSlot_ + 1) % kWorlds;
    active_.push_back(stage);
    // The world type is set before this, so Build and Show can already rely on it.
    stage->Build();
    stage->Show();
    return static_cast<int>(active_.size()) - 1;
}

void PhotoStageManager::Deactivate(const StagePtr& stage) {
    // A copy, because the argument may refer to an element of active_, as in UnInitSingleton, and
    // that element is erased before Hide is called.
    const StagePtr kept = stage;
    const auto slot = static_cast<int>(std::ranges::find(slots_, kept) - slots_.begin());
    // at() throws if the stage has no slot, so only active stages may be passed in.
    slots_.at(static_cast<std::size_t>(slot)) = nullptr;
    // Moves the search back to the freed slot if that is lower, or if nextSlot_ points at a taken
    // one. With slots 0 to 2 taken and nextSlot_ at 3, freeing slot 1 makes 1 the next. With all
    // eight taken and nextSlot_ at 0, freeing slot 5 makes it 5.
    if (slot < nextSlot_ || slots_[static_cast<std::size_t>(nextSlot_)]) nextSlot_ = slot;
    std::erase(active_, kept);
    kept->Hide();
}

// Puts a stage into the slot of an active one. The set of taken slots stays the same, so nextSlot_
// needs no change and the limit of kWorlds isn't checked. The newcomer goes to the end of active_,
// not to the old index: switching index 0 of A, B, C to D leaves B, C, D.
void PhotoStageManager::SwitchStage(int activeIndex, int stage) {
    const StagePtr found = Need(stage);
    if (!found) return;
    // There is nothing to replace at such an index, so this becomes a plain activation.
    if (activeIndex < 0 || activeIndex >= std::ssize(active_)) {
        ActiveStage(stage);
        return;
    }
    const StagePtr old = active_[static_cast<std::size_t>(activeIndex)];
    if (old == found) return;
    // The wanted stage already has a world of its own and keeps it; only the old one ends.
    if (found->IsActive()) return Deactivate(old);
    *std::ranges::find(slots_, old) = found;
    std::erase(active_, old);
    active_.push_back(found);
    // The old stage is out of active_ by now, but the local pointer keeps it alive for the
    // handover, which comes before Build.
    found->TakeOver(*old);
    found->Build();
    found->Show();
}

// ---- What stands on them ----

PhotoStageManager::StagePtr PhotoStageManager::GetActive(int stage, const char* error) const {
    StagePtr found = Need(stage);
    if (!found || found->IsActive()) return found;
    engine::Log::Error(error);
    return nullptr;
}

void PhotoStageManager::SetDisplayObject(int stage, const std::shared_ptr<DisplayObject>& object, int position) {
    constexpr const char* kError =
        "unable to set Display in an unactive stage, 就是说使用前记得激活对应的statge,使用完记得销毁";
    if (const StagePtr found = GetActive(stage, kError)) found->SetDisplayObject(object, position);
}

void PhotoStageManager::SetEmptyDisplayObject(int stage, const std::shared_ptr<EmptyDisplayObject>& object,
                                              int position) {
    constexpr const char* kError =
        "unable to set Display in an unactive stage. 就是说使用前记得激活对应的statge,使用完记得销毁";
    if (const StagePtr found = GetActive(stage, kError)) found->SetEmptyDisplayObject(object, position);
}

void PhotoStageManager::ResetDisplay(int stage, int position) {
    constexpr const char* kError =
        "unable to reset Display in an unactive stage, 就是说使用前记得激活对应的statge,使用完记得销毁";
    if (const StagePtr found = GetActive(stage, kError)) found->ResetDisplay(position);
}

static constexpr const char* kNoDirection = "unable to set direction in an unactive stage";

void PhotoStageManager::SetDirection(int stage, int position, float angle) {
    if (const StagePtr found = GetActive(stage, kNoDirection)) found->AddDirection(position, angle);
}
void PhotoStageManager::SetWorldRotation(int stage, int position, Vector3 angles) {
    if (const StagePtr found = GetActive(stage, kNoDirection)) found->SetRotate(position, angles);
}
void PhotoStageManager::SetWorldRotation_IgnoreDefaultYRot(int stage, int position, Vector3 angles) {
    if (const StagePtr found = GetActive(stage, kNoDirection)) found->SetRotateRaw(position, angles);
}

void PhotoStageManager::UseBackground(int stage, int background) {
    // Unlike the calls above, this one doesn't ask whether the stage is active.
    if (const StagePtr found = Need(stage)) found->UseBackground(background);
}

// ---- Settings ----

void PhotoStageManager::SetLayer(int stage, int layer) {
    // On an inactive stage, this and the setters below change the object held by the table.
    // ActiveStage brings up that same object later, unless the table has been rebuilt in between.
    if (const StagePtr found = GetStage(stage)) found->SetLayer(layer);
}
void PhotoStageManager::SetStagePosition(int stage, float x, float y) {
    if (const StagePtr found = GetStage(stage)) found->SetStagePosition(x, y);
}
void PhotoStageManager::SetStageCameraPosition(int stage, Vector3 position) {
    if (const StagePtr found = GetStage(stage)) found->SetCameraPosition(position);
}
void PhotoStageManager::SetStageCameraRotation(int stage, Vector3 degrees) {
    if (const StagePtr found = GetStage(stage)) found->SetCameraRotation(degrees);
}
Vector3 PhotoStageManager::GetStageCameraPosition(int stage) const {
    const StagePtr found = GetStage(stage);
    // An unknown id gives a default vector, which the caller can't tell from a real position of
    // that value. The log is the only sign.
    return found ? found->CameraPosition() : Vector3();
}
Vector3 PhotoStageManager::GetStageCameraRotation(int stage) const {
    const StagePtr found = GetStage(stage);
    return found ? found->CameraRotation() : Vector3();
}
core::WorldType PhotoStageManager::GetStageWorldType(int stage) const {
    const StagePtr found = Need(stage);
    // eMaxWorld stands for no stage here, so check for it before using the result as a world.
    return found ? found->StageWorldType : core::WorldType::eMaxWorld;
}
engine::RenderTexture* PhotoStageManager::GetTarget(int stage) const {
    const StagePtr found = Need(stage);
    return found ? found->Target() : nullptr;
}
int PhotoStageManager::GetHeight(int stage) const {
    const StagePtr found = Need(stage);
    return found ? found->TargetHeight : -1;
}
int PhotoStageManager::GetWidth(int stage) const {
    const StagePtr found = Need(stage);
    return found ? found->TargetWidth : -1;
}
float PhotoStageManager::GetDisplayHeight(int stage, int position) const {
    const StagePtr found = GetStage(stage);
    // An unknown id gives 0 here, not the -1 of GetHeight and GetWidth.
    return found ? found->GetDisplayHeight(position) : 0;
}

}  // namespace object
