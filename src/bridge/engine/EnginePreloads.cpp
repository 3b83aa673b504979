/*
 * Gathers the resources that figures, elements and sounds need, and loads or unlocks them. There
 * are two separate batches: `preloader_` serves PreLoadResource and is polled through
 * GetPreLoadProgress, while `elementPreloader_` serves PreloadResourceIds and reports through a
 * callback that UpdateElementPreload fires from the frame. FindNeeded is shared by loading and
 * unlocking, so both work from the same list for a figure.
 */
#include "bridge/engine/EnginePreloads.h"

#include <algorithm>
#include <set>
#include <utility>

#include "bridge/engine/ServiceOf.h"
#include "core/log/FrameworkLog.h"
#include "element/manager/ElementCombineManager.h"
#include "media/sound/SoundSingleton.h"
#include "object/display/DisplayObject.h"
#include "object/tables/ObjectTables.h"
#include "resource/registry/ResPreloader.h"

namespace bridge {

using core::FrameworkLog;
using resource::ResourceManager;

namespace {

// Null without the table as well as without the row, so callers have a single case to check.
std::shared_ptr<object::ModelResInfo> FindRow(int displayId) {
    const auto table = object::TableOf<object::DisplayConfigTable>();
    return table ? table->GetInfo(displayId) : nullptr;
}

/// What a figure needs, and what to say where it is missing.
struct NeededResource {
    int id;
    // Empty where a missing resource is to be passed over without a warning, as for animation
    // clips.
    std::string complaint;
};

/// In the order in which it is loaded.
std::vector<NeededResource> FindNeeded(int displayId) {
    const auto row = FindRow(displayId);
    if (!row) {
        FrameworkLog::Warning("PreLoadResource 形象信息没找到 displayID = " + std::to_string(displayId));
        return {};
    }
    // The model comes first, then what is attached to it, then the clips. A model 5 with
    // attachments 7 and 8 and a clip 9 gives 5, 7, 8, 9.
    std::vector<NeededResource> needed{
        {row->modelResId, "预加载形象kq资源不存在,请检查是否kq在ruvevuv中, 形象ID=" + std::to_string(displayId) +
                              ",resID=" + std::to_string(row->modelResId)}};
    for (const auto& [part, ids] : row->attachIds)
        for (int id : ids)
            needed.push_back({id, "预加载形kq象挂接物不存在, 请kq检查是否在ruvevuv中, resID = " + std::to_string(id)});
    for (int id : object::ObjectAnimResTable::GetPreloadedClips(row->modelResId)) needed.push_back({id, ""});
    return needed;
}

}  // namespace

std::vector<int> EnginePreloads::GetElementResIds(std::span<const int> elementIds) {
    // With no elements the manager's service isn't looked up at all.
    return elementIds.empty() ? std::vector<int>()
                              : ServiceOf<element::ElementCombineManager>().CollectElementsResIds(elementIds);
}

void EnginePreloads::PreLoadResource(std::span<const int> displayIds, bool locked, std::span<const std::string> sounds,
                                     std::span<const int> elementIds) {
    // Kept from call to call and not reset here, so further calls add to the same batch until
    // UnLockResource resets it.
    if (!preloader_) preloader_ = std::make_shared<resource::ResPreloader>();
    preloader_->PassOverFailed();
    for (int id : GetElementResIds(elementIds)) {
        if (ServiceOf<ResourceManager>().HasResource(id))
            preloader_->AddResource(id, 1, locked, "跳地图预加载元素资源");
        else
            FrameworkLog::Warning("预加载元kq素资源不存在,请检kq查是否在ruvevuv中, resID=" + std::to_string(id));
    }
    for (int displayId : displayIds)
        for (const NeededResource& needed : FindNeeded(displayId)) {
            // Missing resources never reach the preloader; they are only reported.
            if (ServiceOf<ResourceManager>().HasResource(needed.id))
                preloader_->AddResource(needed.id, 1, locked, "跳地图预加载形象资源");
            else if (!needed.complaint.empty())
                FrameworkLog::Warning(needed.complaint);
        }
    for (const std::string& sound : sounds) ServiceOf<media::SoundSingleton>().PreloadSound(sound);
}

// Without a preloader there is nothing to wait for, which counts as complete.
float EnginePreloads::GetPreLoadProgress() {
    return preloader_ ? preloader_->Progress() : 1;
}

void EnginePreloads::UnLockResource(std::span<const std::uint32_t> handles, std::span<const int> displayIds,
                                    std::span<const int> elementIds) {
    const std::vector<int> ofElements = GetElementResIds(elementIds);
    // A set, so a resource that several figures or elements share is unlocked once per call.
    // Figures that need 5, 7 and 5, 8 lead to 5, 7, 8.
    std::set<int> ids(ofElements.begin(), ofElements.end());
    for (int displayId : displayIds)
        for (const NeededResource& needed : FindNeeded(displayId)) ids.insert(needed.id);
    for (std::uint32_t handle : handles) {
        const auto object = ServiceOf<object::DisplayObjectManager>().GetDisplayObject(handle);
        if (object)
            std::ranges::copy(object->GetNeededResID(), std::inserter(ids, ids.end()));
        else
            FrameworkLog::Warning("PreLoadResource 无效的角色handle = " + std::to_string(handle));
    }
    UnlockResourceList(std::vector(ids.begin(), ids.end()));
    if (preloader_) preloader_->Reset();
}

void EnginePreloads::UnlockResourceList(std::span<const int> resIds) {
    for (int id : resIds) ServiceOf<ResourceManager>().UnLockResource(id);
}

// Looks at the model and its attachments and stops at the first one missing. Animation clips
// aren't checked here.
bool EnginePreloads::HasResourceByDisplayID(int displayId) {
    const auto row = FindRow(displayId);
    auto& resources = ServiceOf<ResourceManager>();
    return row && resources.HasResource(row->modelResId) && std::ranges::all_of(row->attachIds, [&](const auto& part) {
               return std::ranges::all_of(part.second, [&](int id) { return resources.HasResource(id); });
           });
}

void EnginePreloads::PreloadResourceIds(std::span<const int> resIds, bool locked, PreloadDoneHandler onDone,
                                        const engine::Value& userData) {
    // Calls back before returning, and leaves a batch that is still loading as it is.
    if (resIds.empty()) return onDone(userData);
    // There is one batch at a time. A new one resets the preloader and replaces the handler, so
    // the handler of an unfinished batch is never called.
    if (elementPreloader_)
        elementPreloader_->Reset();
    else
        elementPreloader_ = std::make_shared<resource::ResPreloader>();
    elementPreloader_->PassOverFailed();
    // Holds its own copy of `userData`, since the caller's reference may be gone by the time the
    // batch is done.
    onElementsDone_ = [onDone = std::move(onDone), userData] { onDone(userData); };
    for (int id : resIds) {
        if (ServiceOf<ResourceManager>().HasResource(id))
            elementPreloader_->AddResource(id, 2, locked, 1);
        else
            FrameworkLog::Warning("预加载资kq源不存在,请检查是否在ruvevuv中, resID=" + std::to_string(id));
    }
}

void EnginePreloads::UpdateElementPreload() {
    // A handler is only ever set after the preloader was made, so past this line
    // `elementPreloader_` isn't null.
    if (!onElementsDone_) return;
    elementPreloader_->Progress();
    // The member is emptied before the handler runs. The handler may therefore start the next
    // batch with PreloadResourceIds without its new handler being wiped afterwards.
    if (elementPreloader_->IsDone()) std::exchange(onElementsDone_, {})();
}

}  // namespace bridge
