/*
 * Finds shaders for widgets, and keeps the two default ones in static handles after their first
 * use. A handle that is empty, or whose shader is gone, is filled again at the next request.
 */
#include "ui/draw/UIDefaultAssets.h"

#include "render/graph/GraphManager.h"
#include "ui/base/UIConfig.h"

namespace ui {
namespace {

constexpr int kPlainShader = 33201, kAlphaShader = 33221, kPhotoShader = 33263;

engine::Shader* Load(engine::Handle<engine::Shader>& kept, int id) {
    if (!kept) kept = core::Ask<resource::ShaderRegistry>().GetShader(id);
    return kept.Get();
}

}  // namespace

engine::Shader* UIDefaultAssets::DefaultShader() {
    // The setting counts only when the handle is filled: changing it later has no effect while the
    // kept shader lives.
    return Load(shader_, UIConfig::s_bUIAlphaShader ? kAlphaShader : kPlainShader);
}

engine::Shader* UIDefaultAssets::DefaultPhotoShader() {
    return Load(photoShader_, kPhotoShader);
}

engine::Shader* UIDefaultAssets::FindShader(const std::string& name) {
    // Tools and tests run without the client's table: they know all shaders.
    render::GraphManager* registry = render::GraphManager::Instance;
    return registry ? registry->GetShader(registry->GetShaderId(name)).Get() : engine::Shader::Find(name);
}

}  // namespace ui
