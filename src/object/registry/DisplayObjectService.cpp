/*
 * Keeps every display object in a table indexed by its handle, drives their frames and ends them
 * in two steps. DeleteDisplayObject takes an object out of the table and frees its handle at once,
 * but the object itself waits in ending_ until UpdateForDestroy or OnRestTime destroys it within a
 * budget. Empty objects have a table and handles of their own. Framework elements come from one
 * factory per object type and sit in one of two maps, chosen by a flag of their info.
 * InitSingleton has to run before elements are made, since it fills in the factories.
 */
#include "object/registry/DisplayObjectService.h"

#include <algorithm>
#include <cassert>
#include <utility>

#include "core/config/GameConfig.h"
#include "core/containers/PoolSingleton.h"
#include "core/enums/GameTypes.h"
#include "core/service/QualityLevel.h"
#include "core/service/RenderObjectVisiableMask.h"
#include "engine/log/Log.h"
#include "engine/objects/Guard.h"
#include "object/display/AttachFeature.h"
#include "object/info/ObjectConfig.h"
#include "object/node/FastObjectFactory.h"
#include "object/registry/EmptyDisplayObject.h"
#include "render/option/GameObjectOption.h"
#include "resource/items/ResourceConfig.h"
#include "resource/items/ResourceManager.h"

namespace object {

using core::GameConfig;
using core::PoolObjectType;
using core::WorldType;
using render::DisplayInfo;
using resource::ResType;

// The strings are the names under which the type knows these methods, so they stay valid for
// callers by name when a C++ method is renamed.
ENGINE_DEFINE(DisplayObjectService, DisplayObjectManager, "Tessark.ObjectSystem.DisplayObjectSystem.ObjectSingleton") {
    type.Method("DeleteDisplayObject", &DisplayObjectService::DeleteDisplayObject)
        .Method("FindHandleByDisplayId", &DisplayObjectService::FindHandleByDisplayId)
        .Method("DeleteEmptyDisplayObject", &DisplayObjectService::DeleteEmptyDisplayObject)
        .Method("RefreshObjectsForCamera", &DisplayObjectService::RefreshObjectsForCamera)
        .Method("MarkAllPhysicsPosDirty", &DisplayObjectService::MarkAllPhysicsPosDirty)
        .Method("SetShadowInfo", &DisplayObjectService::SetShadowInfo)
        .Method("SetMousePos", &DisplayObjectService::SetMousePos)
        .Method("GetMousePos", &DisplayObjectService::GetMousePos)
        .Method("Pick", &DisplayObjectService::Pick)
        .Method("PickAt", &DisplayObjectService::PickAt)
        .Method("PickAtMousePos", &DisplayObjectService::PickAtMousePos)
        .Method("GetPickedObject", &DisplayObjectService::GetPickedObject)
        .Method("GetPickedHandle", &DisplayObjectService::GetPickedHandle)
        .Method("SetVIPObject", &DisplayObjectService::SetVIPObject)
        .Method("GetVIPObject", &DisplayObjectService::GetVIPObject)
        .Method("SetLookTargetId", &DisplayObjectService::SetLookTargetId)
        .Method("SetLookFollow", &DisplayObjectService::SetLookFollow)
        .Method("LookFollow", &DisplayObjectService::LookFollow)
        .Method("SetLookPos", &DisplayObjectService::SetLookPos)
        .Method("SetEnableLookAndPick", &DisplayObjectService::SetEnableLookAndPick)
        .Method("EnableLookAndPick", &DisplayObjectService::EnableLookAndPick)
        .Method("ShieldCount", &DisplayObjectService::ShieldCount)
        .Method("DisplayObjectTskNums", &DisplayObjectService::DisplayObjectTskNums)
        .Method("EmptyDisplayNums", &DisplayObjectService::EmptyDisplayNums)
        .Method("ObjectNums", &DisplayObjectService::ObjectNums)
        .Method("ObjectCacheNums", &DisplayObjectService::ObjectCacheNums)
        .Method("ShownCount", &DisplayObjectService::ShownCount)
        .Method("CollectDebugInfo", &DisplayObjectService::CollectDebugInfo);
}

namespace {

// The object kind depends on the game type alone: eGame2D gives sprites, eRoundGame2D animated 2D
// figures, and whatever else there is 3D objects.
DisplayObjectKind KindForGame() {
    if (GameConfig::GameType() == core::eGame2D) return DisplayObjectKind::eSprite2D;
    return GameConfig::GameType() == core::eRoundGame2D ? DisplayObjectKind::eAnimated2D : DisplayObjectKind::eObject3D;
}

// The pool keys don't follow the type names: DisplayInfo is kept under eObjectBaseInfo, while
// eDisplayInfo holds DisplayCreateParam.
void RegisterPools() {
    core::PoolSingleton* pools = core::PoolSingleton::Instance;
    if (!pools) return;
    pools->RegisterPool(PoolObjectType::eObjectBaseInfo, core::MakePool<DisplayInfo>(1024));
    pools->RegisterPool(PoolObjectType::eDisplayInfo, core::MakePool<DisplayCreateParam>(64));
    pools->RegisterPool(PoolObjectType::eEventData, core::MakePool<AnimEventData>(256));
}

}  // namespace

// Returned numbers go out again before new ones, the latest first. A pool made with end 0 has
// nothing to give, which ReleaseAll uses to stop creation.
std::uint32_t HandlePool::Take() {
    if (free_.empty()) return next_ < end_ ? next_++ : 0;
    const std::uint32_t handle = free_.back();
    free_.pop_back();
    return handle;
}

// Moves all numbers up to the wanted one into free_, then takes that one out. In a new pool
// Claim(3) adds 1, 2 and 3 and removes 3, so next_ is 4 and the following Take gives 2. A number
// in use isn't in free_, so nothing is erased and the answer is false.
bool HandlePool::Claim(std::uint32_t handle) {
    if (handle == 0 || handle >= end_) return false;
    while (next_ <= handle) free_.push_back(next_++);
    return std::erase(free_, handle) != 0;
}

// ---- Beginning and end ----

DisplayObjectService::DisplayObjectService() : objects_(kMaxDisplayObjects), empties_(kMaxEmptyObjects) {}

// UnInitSingleton calls ReleaseAll too, so a second run must cope with tables that are already
// empty.
DisplayObjectService::~DisplayObjectService() {
    ReleaseAll();
}

// Factories are set through SetFactory, so running this again would release the elements of the
// former ones. Games that aren't 2D also drop the resource manager for 2D skeleton models.
void DisplayObjectService::InitSingleton() {
    RegisterPools();
    if (resource::ResourceManager* resources = resource::ResourceManager::Instance;
        resources && !GameConfig::Is2DGame())
        resources->UnregisterManager(ResType::eSkeletonModel2D);
    for (const auto& [kind, make] : GetObjectFactoryMakers()) SetFactory(kind, make());
}

// Empty objects go first, because each deletes the figure that hangs on it through
// DeleteDisplayObject. Display objects follow, and framework elements come after them, released
// without caching. The factory caches are cleared last, when nothing can be added to them by these
// releases.
void DisplayObjectService::ReleaseAll() {
    limit_.Clear();
    WhenReleased.Tell("the end of all objects");
    for (std::uint32_t handle = 1; handle < kMaxEmptyObjects; ++handle) DeleteEmptyDisplayObject(handle);
    for (std::shared_ptr<DisplayObject>& object : objects_)
        if (object) DeleteDisplayObject(object->GetDisplayHandle());
    handles_ = HandlePool(0);  // whoever hears of an end can't make others
    // Each object leaves the list before its Destroy runs, so Destroy may itself add to ending_;
    // the loop goes on until the list is empty. Budget and delayed ends don't count here.
    while (!ending_.empty()) {
        const std::shared_ptr<DisplayObject> last = std::move(ending_.back());
        ending_.pop_back();
        last->Destroy();
    }
    // Numbering starts again from 1, so a handle kept from before may later name a different
    // object.
    handles_ = HandlePool(kMaxDisplayObjects);
    // The maps are copied, as ReleaseFrameworkObject takes entries out of the real ones.
    for (bool flagged : {true, false})
        for (const auto& [id, element] : Elements(GetFrameworkObjectMap(flagged)))
            ReleaseFrameworkObject(id, flagged, false);
    OnLowMemoryCallback();
    vip_ = lookTarget_ = 0;
    pick_.Reset(WorldType::eTrueWorld, {});
    pickedObject_ = {};
}

void DisplayObjectService::OnLowMemoryCallback() {
    for (const auto& factory : factories_)
        if (factory) factory->ClearCache();
}

// ---- Display objects ----

std::uint32_t DisplayObjectService::Add(DisplayObjectKind kind, std::shared_ptr<DisplayInfo> info,
                                        const DisplayHandlers& handlers, bool isAttached) {
    // Handles run from 1 to kMaxDisplayObjects - 1, so they index objects_ directly and 0 is left
    // to mean failure.
    const std::uint32_t handle = handles_.Take();
    if (handle == 0) {
        engine::Log::Error("out of rance display total numbers");
        return 0;
    }
    const std::shared_ptr<DisplayObject> object = MakeDisplayObject(
        kind, {.handle = handle, .info = std::move(info), .handlers = handlers, .isAttached = isAttached});
    // The object is in the table and counted before Start, so code that runs within Start can find
    // it by its handle. If Start fails, DeleteDisplayObject undoes both and the object ends like
    // others, through ending_.
    objects_[handle] = object;
    ++displayCount_;
    if (object->Start()) return handle;
    DeleteDisplayObject(handle);
    return 0;
}

// Gives 0 where no info can be built, no handle is left or the object doesn't start. The values of
// the request are put into the info before Add, because Start runs inside it.
std::uint32_t DisplayObjectService::CreateDisplayObject(const DisplayRequest& request, int userValue,
                                                        const engine::Value& userObject,
                                                        const DisplayHandlers& handlers) {
    const std::shared_ptr<DisplayInfo> info = BuildDisplayInfo(request);
    if (!info) return 0;
    info->m_nUserValue = userValue;
    info->m_userObject = userObject;
    // The layer is worked out from the shadow flag of the finished info, so this has to come after
    // BuildDisplayInfo.
    info->m_eCameraLayer = request.GetCameraLayer(info->m_bShadowFlag);
    info->m_nShaderId = request.m_nShaderId;
    info->m_bCreateFlag = request.m_bCreateFlag;
    info->m_uROVMask = request.m_uROVMask;
    info->m_bExtraFlag = request.m_bExtraFlag;
    // Both are read before Add, so a change of the request while the object starts has no effect
    // on them.
    const engine::Value pickObject = request.m_pickObject;
    const bool isImportant = request.m_bImportant;
    const std::uint32_t handle = Add(KindForGame(), info, handlers, false);
    if (handle == 0) return 0;
    objects_[handle]->SetPickResultObj(pickObject);
    if (isImportant) objects_[handle]->SetImportantDisplayObject(true);
    return handle;
}

// What hangs on another object can't be picked by a ray and casts no shadow, whatever its row
// says. It isn't placed on the ground either, hence the false for BuildFromRow.
std::uint32_t DisplayObjectService::CreateAttachedDisplayObject(const DisplayRequest& request,
                                                                const DisplayHandlers& handlers) {
    const std::shared_ptr<DisplayInfo> info = BuildFromRow(request, false);
    if (!info) return 0;
    info->m_bRayPick = info->m_bCastShadow = info->m_bShadowFlag = false;
    info->m_nDisplayFlag = request.m_nDisplayFlag;
    info->m_uROVMask = request.m_uROVMask;
    return Add(KindForGame(), info, handlers, true);
}

// The copy is built from the source's info, and the bool is ignored. An unknown handle, or a
// source that can't copy its info, gives 0.
std::uint32_t DisplayObjectService::CloneDisplayObject(std::uint32_t handle, bool, const DisplayHandlers& handlers) {
    const std::shared_ptr<DisplayObject> source = GetDisplayObject(handle);
    const std::shared_ptr<DisplayInfo> info = DisplayInfo::Take();
    if (!source || !source->CopyInfoTo(*info)) return 0;
    // The copy starts without the source's shield mark, so that the limit judges it for itself.
    info->m_bShield = false;
    info->m_bActive = true;  // unlike one that waits to be hung on another
    DisplayHandlers all = handlers;
    // The source's move callback is taken over only where the caller brings none.
    if (!all.onMoved) all.onMoved = source->GetMoveCallback();
    const std::uint32_t copy = Add(KindForGame(), info, all, false);
    // Display state can be copied only now, as its target doesn't exist before Add.
    if (copy != 0) source->CopyDisplayStateTo(*objects_[copy]);
    return copy;
}

// Slot 0 is never filled, so handle 0 gives null just as one beyond the table does.
std::shared_ptr<DisplayObject> DisplayObjectService::GetDisplayObject(std::uint32_t handle) const {
    return handle < objects_.size() ? objects_[handle] : nullptr;
}

// Searches the whole table, so its cost grows with the table's size and not with the number of
// objects. Where several share the display id, the lowest handle wins.
std::uint32_t DisplayObjectService::FindHandleByDisplayId(int displayId) const {
    const auto found = std::ranges::find_if(
        objects_, [displayId](const auto& object) { return object && object->GetDisplayId() == displayId; });
    return static_cast<std::uint32_t>(found - objects_.begin());
}

// Handle 0 is ignored silently, while an unknown one leaves a warning. The object is only marked
// and queued here; its Destroy comes later.
void DisplayObjectService::DeleteDisplayObject(std::uint32_t handle) {
    if (handle == 0) return;
    const std::shared_ptr<DisplayObject> object = GetDisplayObject(handle);
    if (!object)
        return engine::Log::Warning("DeleteDisplay not exist : " + std::to_string(handle) + " 。 " +
                                    std::to_string(displayCount_));
    // From here on lookups no longer find the object, though it still lives in ending_. Slot and
    // count must change together, as Validate compares them.
    objects_[handle] = nullptr;
    --displayCount_;
    if (handle == vip_) vip_ = lookTarget_ = 0;
    // The mark comes before the limit's check, so that limit_ sees an object that is about to go.
    object->MarkWillDestroy();
    limit_.Check(*object);
    limit_.NoteDeletion();
    ending_.push_back(object);
    // The number goes back last, so nothing called above can take it too early. The next Add gets
    // this very number, so an old handle may soon name another object, even before this one is
    // destroyed.
    handles_.Give(handle);
}

bool DisplayObjectService::RegisterCutSceneObject(const std::shared_ptr<DisplayObject>& object, std::uint32_t handle,
                                                  bool keepWorld) {
    // The object must already carry the handle. Where the slot holds this same object, Claim is
    // skipped, since the number is rightly in use and Claim would refuse it.
    if (!object || object->GetDisplayHandle() != handle ||
        (GetDisplayObject(handle) != object && !handles_.Claim(handle))) {
        engine::Log::Error("no cut-scene object can have the handle " + std::to_string(handle));
        return false;
    }
    // Counts only where the slot was empty, so registering the same object twice doesn't raise
    // displayCount_ twice.
    if (!std::exchange(objects_[handle], object)) ++displayCount_;
    cutSceneObjects_.push_back(object);
    if (!keepWorld) object->SetWorldType(WorldType::eCutSceneWorld);
    return true;
}

// Objects are found by pointer and not by handle, so a number that has since passed to another
// object does no harm. The test for expired ones is needed because a null pointer would match the
// first empty slot. The list is taken out first, so deletions can't disturb the loop.
void DisplayObjectService::DeleteCutSceneObjects() {
    for (const std::weak_ptr<DisplayObject>& each : std::exchange(cutSceneObjects_, {}))
        if (const auto place = std::ranges::find(objects_, each.lock()); !each.expired() && place != objects_.end())
            DeleteDisplayObject(static_cast<std::uint32_t>(place - objects_.begin()));
}

// Ends the newest waiting object that doesn't ask for delay, and gives false where there is none.
// Delayed ones keep their place in the list.
bool DisplayObjectService::EndNewest() {
    const auto newest =
        std::find_if(ending_.rbegin(), ending_.rend(), [](const auto& object) { return !object->IsDelayDestroy(); });
    if (newest == ending_.rend()) return false;
    const std::shared_ptr<DisplayObject> object = *newest;
    // A reverse iterator's base lies one element further on, hence the next. With A, B, C waiting
    // and C delayed, newest is B and this erases B. It leaves the list before Destroy, which may
    // change ending_.
    ending_.erase(std::next(newest).base());
    engine::Guard("the end of a figure", [&] { object->Destroy(); });
    return true;
}

// Objects that delay their end still get frames here, since they are no longer in the table that
// SingletonUpdate walks. The loop runs on a copy because such a frame may change ending_.
void DisplayObjectService::UpdateForDestroy(float time, float deltaTime) {
    for (const std::shared_ptr<DisplayObject>& object : std::vector(ending_))
        if (object->IsDelayDestroy())
            engine::Guard("the last frames of a figure", [&] { object->FrameUpdate(time, deltaTime); });
    // One more than the budget.
    for (int left = core::QualityLevel::DestroyBudget; left >= 0 && EndNewest(); --left) {
    }
    limit_.Update();
}

// Uses spare time to end more objects: at most one fewer than the budget, and only while more than
// half of restTime remains. With a budget of 4 and restTime 8, it ends up to 3 objects and stops
// once the remaining time is 4 or less.
void DisplayObjectService::OnRestTime(float restTime) {
    for (int left = core::QualityLevel::DestroyBudget; --left > 0 && GameConfig::OneFrameRestTime() > restTime / 2;)
        if (!EndNewest()) return;
}

// ---- Frames ----

void DisplayObjectService::ForEachObject(auto&& visit) const {
    // The loop goes by index and holds each object while it is visited, so a visit may delete
    // objects, its own included.
    for (std::size_t handle = 1; handle < objects_.size(); ++handle)
        if (const std::shared_ptr<DisplayObject> object = objects_[handle]) visit(*object);
}

namespace {
/// Who hangs on another one isn't counted, and is masked with it.
bool IsLetThrough(const DisplayObject& object) {
    // Roots have no mount to ask about. For the others a masked mount decides at once, before
    // their own mask is looked at.
    const bool isRoot = object.IsRoot();
    const AttachFeature* attached = isRoot ? nullptr : object.GetAttachFeature();
    const std::shared_ptr<DisplayObject> mount = attached ? attached->GetParent() : nullptr;
    if (mount && mount->GetRootNode() && mount->GetRootNode()->IsMasked()) return false;
    // The second argument is false for a root that isn't shown, so hidden figures don't count
    // either, though their mask is still tested.
    return core::RenderObjectVisiableMask::IsVisible(object.ROVMask(), isRoot && object.IsVisibleAndShow());
}
}  // namespace

void DisplayObjectService::ForEachSeen(auto&& visit) {
    // Each pass counts afresh, so the late pass of a frame doesn't add to the counts of the first.
    core::RenderObjectVisiableMask::ResetFrameCounts();
    // Lets the loop stop early: with objects at 1, 2 and 7, it ends after 7 and leaves the rest of
    // the table alone.
    int left = displayCount_;
    for (std::size_t handle = 1; left > 0 && handle < objects_.size(); ++handle) {
        const std::shared_ptr<DisplayObject> object = objects_[handle];
        if (!object) continue;
        --left;
        // An object without a mask needs the test only while it is still masked, so that it can
        // become visible again. One that isn't inited skips the test but is still visited.
        if (object->IsInited() && (object->ROVMask() != 0 || object->GetRootNode()->IsMasked())) {
            const bool visible = IsLetThrough(*object);
            object->SetMasked(!visible);
            // A masked root gets no frame, while a masked object on a mount still does.
            if (!visible && object->IsRoot()) continue;
        }
        engine::Guard("the frame of a figure", [&] { visit(*object); });
    }
}

/// Options look at the mask only when they are told to.
void DisplayObjectService::FollowMask() {
    // The counter is compared with the last one seen, so the maps are walked only in frames after
    // a change of the mask.
    const int changes = core::RenderObjectVisiableMask::MaskChanges();
    if (std::exchange(maskChanges_, changes) == changes) return;
    for (const bool flagged : {true, false})
        for (const auto& [id, element] : Elements(GetFrameworkObjectMap(flagged))) {
            const auto* wrapper = dynamic_cast<const ObjectWrapper*>(element.get());
            render::GameObjectOption* option = wrapper ? wrapper->GetOption() : nullptr;
            if (option && wrapper->ROVMask() != 0) option->ApplyVisibility();
        }
}

// The mask comes first, then the listeners, so that both are done before any object moves on.
// Factories update between the normal and the late pass of the display objects, and finish after
// the late one.
void DisplayObjectService::SingletonUpdate(float time, float deltaTime) {
    FollowMask();
    BeforeUpdate.Tell("what all objects share", time, deltaTime);
    ForEachSeen([&](DisplayObject& object) { object.FrameUpdate(time, deltaTime); });
    // A copy of the array keeps each factory alive through its update, even if SetFactory replaces
    // it meanwhile.
    for (const std::shared_ptr<FastObjectFactory>& factory : Factories(factories_))
        if (factory) factory->UpdateObjects(time, deltaTime);
    ForEachSeen([&](DisplayObject& object) { object.LateFrameUpdate(time, deltaTime); });
    for (const std::shared_ptr<FastObjectFactory>& factory : Factories(factories_))
        if (factory) factory->PostUpdateObjects(time, deltaTime);
    Validate();
}

// An object in the table must carry the handle of its slot and not be marked for its end, and
// displayCount_ must match the filled slots. Each element must be known to a factory under the
// same id as in its map.
void DisplayObjectService::Validate() const {
#ifndef NDEBUG
    int count = 0;
    for (std::size_t handle = 0; handle < objects_.size(); ++handle)
        if (const DisplayObject* object = objects_[handle].get()) {
            assert(object->GetDisplayHandle() == handle && !object->bWillDestroy());
            ++count;
        }
    assert(count == displayCount_);
    for (const Elements* elements : {&flagged_, &unflagged_})
        for (const auto& [id, element] : *elements) {
            assert(element->GetId() == id);
            assert(
                std::ranges::any_of(factories_, [&](const auto& each) { return each && each->Find(id) == element; }));
        }
#endif
}

// The switch stops only the look point; the budgets are reset each time.
void DisplayObjectService::PrepareRender() {
    if (looksAndPicks_) UpdateLook();
    ObjectWrapper::ResetFrameBudgets();
}

// ---- All objects at once ----

void DisplayObjectService::OnEngineQualityLevelChange(int level) {
    // Blob shadows are used at all levels but the high one. Only objects of the true world get the
    // new level, so those of cut-scenes and other worlds keep theirs.
    DisplayObjectManager::OnEngineQualityLevelChange(level);
    ShowBlobShadows(level != core::QualityLevel::eHighQuality);
    ForEachObject([level](DisplayObject& object) {
        if (object.worldType() == WorldType::eTrueWorld) object.SetQualityLevel(level);
    });
}

// RefreshShadow is handed no values, so the shared ones must be set before it runs.
void DisplayObjectService::SetShadowInfo(engine::Vector4 param, bool shadowFlag) {
    ShadowSlot::s_defaultParam = param;
    ShadowSlot::s_shadowFlag = shadowFlag;
    ForEachObject([](DisplayObject& object) { object.RefreshShadow(); });
}

// Sets the shadow values to what they already are, just to have each object refresh its shadow, on
// losing focus as well as on gaining it.
void DisplayObjectService::FocusSingleton(bool focused) {
    DisplayObjectManager::FocusSingleton(focused);
    SetShadowInfo(ShadowSlot::s_defaultParam, ShadowSlot::s_shadowFlag);
}

// This walks the real maps and not copies, so RefreshPosition must not create or release elements.
void DisplayObjectService::RefreshObjectsForCamera() {
    for (const Elements* elements : {&flagged_, &unflagged_})
        for (const auto& [id, element] : *elements)
            if (auto* wrapper = dynamic_cast<ObjectWrapper*>(element.get())) wrapper->RefreshPosition();
}

void DisplayObjectService::MarkAllPhysicsPosDirty() {
    ForEachObject([](DisplayObject& object) {
        if (auto* pick = object.Get<PickFeature>()) pick->SetPosDirty(true);
    });
}

// ---- Empty display objects ----

std::uint32_t DisplayObjectService::CreateEmptyDisplayObject(const EmptyObjectPlace& place) {
    // These handles come from a pool of their own, so the same number can name an empty object and
    // a display object at once.
    const std::uint32_t handle = emptyHandles_.Take();
    if (handle == 0) {
        engine::Log::Error("out of rance emptydisplay total numbers");
        return 0;
    }
    empties_[handle] = std::make_shared<EmptyDisplayObject>(handle, place);
    ++emptyCount_;
    return handle;
}

std::shared_ptr<EmptyDisplayObject> DisplayObjectService::GetEmptyDisplayObject(std::uint32_t handle) const {
    return handle < empties_.size() ? empties_[handle] : nullptr;
}

// Unknown handles are passed over without a word, which ReleaseAll relies on when it tries every
// number. The books are settled before Destroy, and the local pointer keeps the object alive until
// it returns.
void DisplayObjectService::DeleteEmptyDisplayObject(std::uint32_t handle) {
    const std::shared_ptr<EmptyDisplayObject> empty = GetEmptyDisplayObject(handle);
    if (!empty) return;
    empties_[handle] = nullptr;
    emptyHandles_.Give(handle);
    --emptyCount_;
    empty->Destroy();
}

// ---- Elements ----

void DisplayObjectService::SetFactory(core::ObjectType kind, std::shared_ptr<FastObjectFactory> factory) {
    // The new factory is in place before the old one's elements go. A kind outside the array
    // throws here, while GetFactory answers it with null.
    const std::shared_ptr<FastObjectFactory> before =
        std::exchange(factories_.at(static_cast<std::size_t>(kind)), std::move(factory));
    if (!before) return;
    // Only elements the old factory owns are dropped: ReleaseObject tells whether it knew the id.
    // They aren't cached, since that cache is cleared next.
    for (bool flagged : {true, false})
        for (const auto& [id, element] : Elements(GetFrameworkObjectMap(flagged)))
            if (before->ReleaseObject(id, false)) (flagged ? flagged_ : unflagged_).erase(id);
    before->ClearCache();
}

std::shared_ptr<FastObjectFactory> DisplayObjectService::GetFactory(core::ObjectType kind) const {
    const auto place = static_cast<std::size_t>(kind);
    return place < factories_.size() ? factories_[place] : nullptr;
}

std::uint32_t DisplayObjectService::CreateFrameworkObject(const DisplayCreateCallback& onCreated,
                                                          std::shared_ptr<DisplayInfo> info) {
    // Gives 0 without info, without a factory for the type, or where the factory makes nothing.
    if (!info) return 0;
    resource::ResourceConfig::s_nLastCreatedObjectKind = static_cast<int>(info->m_eObjectType);
    const std::shared_ptr<FastObjectFactory> factory = GetFactory(info->m_eObjectType);
    if (!factory) return 0;
    // Both maps share this counter and a failed creation uses up its number, so ids aren't handed
    // out again as handles are.
    const std::uint32_t id = ++lastId_;
    // The element enters its map only afterwards, so an onCreated that runs inside CreateObject
    // can't find it by id yet.
    const std::shared_ptr<DisplayElement> element = factory->CreateObject(id, info, onCreated);
    if (!element) return 0;
    (info->m_bMapFlag ? flagged_ : unflagged_)[id] = element;
    return id;
}

// The flag must be the one the element was made with; an id in the other map isn't found.
std::shared_ptr<DisplayElement> DisplayObjectService::GetFrameworkObject(std::uint32_t id, bool flagged) const {
    const Elements& elements = GetFrameworkObjectMap(flagged);
    const auto found = elements.find(id);
    return found == elements.end() ? nullptr : found->second;
}

void DisplayObjectService::ReleaseFrameworkObject(std::uint32_t id, bool flagged, bool toCache) {
    // Taking the entry out first makes a repeated release of the id do nothing, and place keeps
    // the element alive until the end. The maps don't say which factory made it, so each is asked
    // in turn.
    const auto place = (flagged ? flagged_ : unflagged_).extract(id);
    if (!place) return;
    for (const std::shared_ptr<FastObjectFactory>& factory : Factories(factories_))
        if (factory && factory->Find(id)) {
            factory->ReleaseObject(id, toCache);
            return;
        }
}

int DisplayObjectService::ObjectCacheNums() const {
    int count = 0;
    for (const auto& factory : factories_) count += factory ? factory->CurCacheObjectsNums() : 0;
    return count;
}

}  // namespace object
