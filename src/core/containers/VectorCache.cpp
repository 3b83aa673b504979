#include "core/containers/VectorCache.h"

#include <chrono>
#include <string>

#include "core/containers/VectorCacheManager.h"
#include "core/enums/ServiceTypes.h"
#include "core/log/FrameworkLog.h"
#include "engine/log/Log.h"

namespace core {

int GetApplicableSize(int size) {
    if (size < 50) return size;
    for (int limit : {100, 200, 500, 1000})
        if (size <= limit) return limit;
    int step = size <= 2500 ? 500 : size <= 5000 ? 1000 : 2000;
    return size - size % step + step;
}

namespace detail {

double CacheTime() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

void LogDroppedArray() {
    engine::Log::Error("listArray gc ");
}

void CheckListFits(std::size_t capacity, std::size_t start, std::size_t count) {
    if (start + count > capacity)
        engine::Log::Error(" > nDstCapacity --  " + std::to_string(capacity) +
                           "  endPos = " + std::to_string(start + count) + " nSrcCount=" + std::to_string(count) +
                           " dstIdx=" + std::to_string(start));
}

bool ArrayFits(std::size_t room, std::size_t count) {
    if (count <= room) return true;
    FrameworkLog::Warning("CopyListToArray srcCount " + std::to_string(count) + " < nLeftLen" + std::to_string(room));
    return false;
}

}  // namespace detail

ENGINE_DEFINE(VectorCacheManager, Singleton, "Tessark.CommonSystem.Pool.VectorCacheManager") {}

VectorCacheManager::VectorCacheManager()
    : Service(true, SingletonUpdateType::eVectorCacheManager, eVectorCacheManager) {}

void VectorCacheManager::InitSingleton() {
    for (int size : {500, 5000}) intCache.PreMakeList(size);
    for (int size : {500, 500, 1000, 1000, 2000}) {
        vec2Cache.PreMakeList(size);
        vec3Cache.PreMakeList(size);
    }
    weightCache.PreMakeList(500);
    matrixCache.PreMakeList(100);
}

void VectorCacheManager::SingletonUpdate(float, float deltaTime) {
    constexpr float kInterval = 5;
    sinceTrim_ += deltaTime;
    if (sinceTrim_ < kInterval) return;
    sinceTrim_ -= kInterval;
    matrixCache.CheckGC() && floatCache.CheckGC() && weightCache.CheckGC();
}

}  // namespace core
