#pragma once

#include <memory>
#include <string>
#include <unordered_map>

#include "core/objects/Service.h"
#include "core/service/Provided.h"
#include "resource/questions/ShaderRegistry.h"

namespace data {
class ShaderIndexTable;
}

namespace render {

/// The registry of shaders: by their number in the table "shaderindex", and their numbers by name.
///
///     engine::Handle<engine::Shader> shader = GraphManager::Instance->GetShader(12026);
///
/// In the client the shaders come out of the shader bundle: on demand, and the others one a frame. In development
/// runs they are all found by name at the start. The first floors ask by core::Ask<resource::ShaderRegistry>().
/// Main thread only.
class GraphManager : public core::Service<GraphManager>, public resource::ShaderRegistry {
    ENGINE_TYPE(GraphManager);

public:
    GraphManager();

    /// None for a number that isn't in the table, or whose shader can't be had.
    engine::Handle<engine::Shader> GetShader(int id) override;
    /// -1 for a name that isn't in the table. Knows shaders that are not loaded yet.
    int GetShaderId(const std::string& name) const;
    /// The variant that can fade; none for a shader without one, and while it isn't loaded.
    engine::Handle<engine::Shader> GetTransparentShader(engine::Handle<engine::Shader> shader) const;
    /// What replaces the shader where it draws into a texture: the shader itself, with a warning, until somebody
    /// has set another.
    engine::Handle<engine::Shader> GetRenderTargetShader(engine::Handle<engine::Shader> shader) const;
    void SetRenderTargetShader(const std::string& name, engine::Handle<engine::Shader> replacement);

    /// The start's: takes over the table of shaders. Before the bundle comes.
    void BuildShaderMaps();
    void SetShaderBundle(engine::Handle<engine::AssetBundle> bundle) override;
    /// One that was loaded by somebody else. Those that the table doesn't name are left out.
    void AddShader(engine::Handle<engine::Shader> shader) override;
    int ShaderCount() const override { return static_cast<int>(shaders_.size()); }

    bool ReadPropertyKeys(core::QelmarStream& stream) override;
    std::string GetPropertyName(int key) const override;

    void InitSingleton() override;
    void UnInitSingleton() override;
    void SingletonUpdate(float time, float deltaTime) override;

private:
    void LoadShader(int id, bool withTransparent);

    std::shared_ptr<const data::ShaderIndexTable> table_;
    std::unordered_map<int, engine::Handle<engine::Shader>> shaders_;
    engine::Handle<engine::AssetBundle> bundle_;
    std::size_t preloadCursor_ = 0;
    std::unordered_map<int, std::string> propertyNames_;
    std::unordered_map<std::string, engine::Handle<engine::Shader>> renderTargetShaders_;
    core::Provided<resource::ShaderRegistry> provided_{*this};
};

}  // namespace render
