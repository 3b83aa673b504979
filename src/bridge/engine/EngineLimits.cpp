/*
 * Hands limits and switches on to the settings of QualityLevel, the visibility mask, the worker
 * threads and the caches, and keeps no state of its own. Limits for three levels go through
 * SetLevels, while the debug calls are checked by CheckMost or carried out by Switch. These
 * helpers also write the accepted values to the log.
 */
#include "bridge/engine/EngineLimits.h"

#include <string>

#include "core/service/QualityLevel.h"
#include "core/service/RenderObjectVisiableMask.h"
#include "engine/log/Log.h"
#include "object/info/DisplayObjectManager.h"
#include "object/info/ObjectConfig.h"
#include "object/node/FastObjectFactory.h"
#include "resource/items/ResMgr.h"
#include "resource/items/ResourceManager.h"

namespace bridge {

using core::ObjectType;
using core::QualityLevel;
using core::RenderObjectVisiableMask;
using resource::ResType;

namespace {

// Logs the values only when the limit has taken them. 30, 20, 10 is accepted and logged; 10, 20,
// 30 breaks the order and ends here, with nothing changed.
void SetLevels(const char* name, QualityLevel::Limit& limit, int high, int middle, int low) {
    if (!limit.SetLevels(high, middle, low)) return;
    engine::Log::Info(std::string(name) + ": " + std::to_string(high) + " , " + std::to_string(middle) + " , " +
                      std::to_string(low));
}

// Callers set the limit only on true. 0 is a valid limit, -1 is not.
bool CheckMost(const char* name, int most) {
    if (most < 0)
        engine::Log::Error("数据异常：" + std::to_string(most));
    else
        engine::Log::Info(std::string(name) + ": " + std::to_string(most));
    return most >= 0;
}

struct Cache {
    const char* name;
    // A reference to the flag in ObjectConfig, so Switch changes the setting itself and not a
    // copy.
    bool& isOn;
    int size;
    ObjectType objects;
    ResType resources;
};

void Switch(const Cache& cache, bool on) {
    // Only a change does anything: switching off twice neither logs nor clears a second time.
    if (cache.isOn == on) return;
    engine::Log::Info(std::string("Debug_SetCache ") + cache.name + (on ? " True" : " False"));
    cache.isOn = on;
    // The flag above has changed by now, whether or not the registries exist. Each of the two
    // caches is handled by itself, and a missing registry, factory or manager just leaves out its
    // part.
    if (auto* registry = object::DisplayObjectManager::Instance)
        if (const auto factory = registry->GetFactory(cache.objects)) {
            // The maximum drops to 0 before the cache is cleared, so the factory already has its
            // new limit when it lets go of what it kept.
            factory->SetCacheMax(on ? cache.size : 0);
            if (!on) factory->ClearCache();
        }
    if (auto* registry = resource::ResourceManager::Instance)
        if (resource::ResMgr* manager = registry->GetManager(cache.resources)) {
            // Same order as above: first the new delay, then the resources that were still waiting
            // under the old one.
            manager->SetUnloadDelay(on ? 30 : 0);
            if (!on) manager->ClearWaitingResources();
        }
}

}  // namespace

void EngineLimits::SetMaxShowComplexObjectNum(int high, int middle, int low) {
    SetLevels("SetMaxShowComplexObjectNum", QualityLevel::MaxShowComplexObjectNum, high, middle, low);
}
void EngineLimits::SetMaxSameTimeElementCombineNums(int high, int middle, int low) {
    SetLevels("SetMaxSameTimeElementCombineNums", QualityLevel::MaxSameTimeElementCombines, high, middle, low);
}
void EngineLimits::SetMaxSameTimeCreatedEleNums(int high, int middle, int low) {
    SetLevels("SetMaxSameTimeCreatedEleNums", QualityLevel::MaxSameTimeCreatedElements, high, middle, low);
}
void EngineLimits::SetMaxTrailBehaviour(int high, int middle, int low) {
    SetLevels("SetMaxTrailBehaviour", QualityLevel::MaxTrailBehaviour, high, middle, low);
}
// Gives the number in force now. After SetMaxShowComplexObjectNum this stays the old one until the
// level of quality next changes.
int EngineLimits::MaxShowComplexObjectNums() {
    return QualityLevel::MaxShowComplexObjectNum.current;
}
void EngineLimits::SetInstObjectLimit(int limit) {
    if (limit > 0) QualityLevel::InstantiationBudget = limit;
}

void EngineLimits::SetVisibleMaskBits(int on, std::uint32_t bits) {
    on == 1 ? RenderObjectVisiableMask::SetMaskBits(bits) : RenderObjectVisiableMask::ClearMaskBits(bits);
}
void EngineLimits::SetVisibleMaskCount(std::uint32_t value, std::uint32_t count) {
    RenderObjectVisiableMask::SetROVCount(value, count);
}
void EngineLimits::RemoveVisibleMaskCount(std::uint32_t value) {
    RenderObjectVisiableMask::DelROVCount(value);
}
void EngineLimits::SetDirectPathDistance(float distance) {
    QualityLevel::DirectPathDistance = distance;
}
// Does nothing while there is no thread pool, and the priority isn't remembered for a later one.
void EngineLimits::SetWorkerPriority(core::WorkerKind kind, core::ThreadPriority priority) {
    if (core::ThreadPoolManager::Instance) core::ThreadPoolManager::Instance->SetWorkerPriority(kind, priority);
}

void EngineLimits::Debug_SetMaxShowComplexObjectNum(int most) {
    if (CheckMost("Debug_SetMaxShowComplexObjectNum", most)) QualityLevel::MaxShowComplexObjectNum.SetAll(most);
}
// One check covers both limits, so either both change or neither does.
void EngineLimits::Debug_SetMaxShowElementNums(int most) {
    if (!CheckMost("Debug_SetMaxShowElementNums", most)) return;
    QualityLevel::MaxSameTimeElementCombines.SetAll(most);
    QualityLevel::MaxSameTimeCreatedElements.SetAll(most);
}

void EngineLimits::Debug_SetCacheModel(bool on) {
    // The size is read at the moment of the call, so a later change of `s_nModelCacheMax` isn't
    // passed on by this switch until it is turned off and on again.
    Switch({"Model", object::ObjectConfig::s_bCacheModel, object::ObjectConfig::s_nModelCacheMax,
            ObjectType::eModelObject, ResType::eModel},
           on);
}
void EngineLimits::Debug_SetCacheEffect(bool on) {
    Switch({"Effect", object::ObjectConfig::s_bCacheEffect, object::ObjectConfig::s_nEffectCacheMax,
            ObjectType::eEffectObject, ResType::eEffect},
           on);
}

}  // namespace bridge
