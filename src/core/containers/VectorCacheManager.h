#pragma once

#include <cstdint>
#include <string>

#include "core/containers/VectorCache.h"
#include "core/objects/Service.h"
#include "engine/maths/Geometry.h"
#include "engine/objects/Handle.h"

namespace engine {
class Transform;
}

namespace core {

/// The caches that everyone shares, one for each type of element. Any thread may use them.
class VectorCacheManager : public Service<VectorCacheManager> {
    ENGINE_TYPE(VectorCacheManager);

public:
    VectorCacheManager();

    VectorCache<char> boolCache;
    VectorCache<float> floatCache;
    VectorCache<int> intCache;
    VectorCache<std::string> strCache;
    VectorCache<std::uint8_t> byteCache;
    VectorCache<engine::Vector2> vec2Cache;
    VectorCache<engine::Vector3> vec3Cache;
    VectorCache<engine::Vector4> vec4Cache;
    VectorCache<engine::Color> colorCache;
    VectorCache<engine::BoneWeight> weightCache;
    VectorCache<engine::Matrix4x4> matrixCache;
    VectorCache<engine::Handle<engine::Transform>> transCache;
    VectorCache<engine::AnyHandle> gameOptionCache;

    /// Makes the lists that the first scene will ask for.
    void InitSingleton() override;
    void UnInitSingleton() override {}
    /// Every 5 seconds drops what has been out of use for long.
    void SingletonUpdate(float time, float deltaTime) override;

private:
    float sinceTrim_ = 0;
};

}  // namespace core
