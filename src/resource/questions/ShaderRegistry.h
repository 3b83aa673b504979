#pragma once

#include <string>

#include "engine/objects/Handle.h"

namespace core {
class QelmarStream;
}
namespace engine {
class AssetBundle;
class Shader;
}  // namespace engine

namespace resource {

/// What the resources ask of the registry of shaders: `core::Ask<ShaderRegistry>()`. Main thread only.
class ShaderRegistry {
public:
    virtual ~ShaderRegistry() = default;

    /// By the number in the table of shaders. None where there is none.
    virtual engine::Handle<engine::Shader> GetShader(int id) = 0;
    /// Keeps the bundle, and loads shaders from it as they are needed.
    virtual void SetShaderBundle(engine::Handle<engine::AssetBundle> bundle) = 0;
    virtual void AddShader(engine::Handle<engine::Shader> shader) = 0;
    virtual int ShaderCount() const = 0;
    /// Reads the numbers that stored materials have for the properties of shaders. False for broken data.
    virtual bool ReadPropertyKeys(core::QelmarStream& stream) = 0;
    /// The property's name by such a number; empty where there is none.
    virtual std::string GetPropertyName(int key) const = 0;

    /// Has no shaders.
    static ShaderRegistry& Nobody();
};

}  // namespace resource
