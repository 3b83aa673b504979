/*
 * Hands out one Shader for each recipe and answers questions about it straight from that recipe.
 * Find first turns the name into a recipe, then keys its own table by the recipe's address, which
 * works because recipes stay where they are for the whole run.
 */
#include "engine/graphics/Shader.h"

#include <algorithm>
#include <unordered_map>

#include "engine/graphics/Gpu.h"
#include "engine/graphics/ShaderRecipe.h"

namespace engine {

ENGINE_DEFINE(Shader, Object, "Shader") {}

Shader::Shader(const ShaderRecipe& recipe) : recipe_(recipe) {
    name = recipe.name;
}

Shader* Shader::Find(std::string_view wanted) {
    // Made with new and not deleted, so the handles still exist while other statics are destroyed
    // at exit.
    static std::unordered_map<const ShaderRecipe*, Handle<Shader>>& shaders =
        *new std::unordered_map<const ShaderRecipe*, Handle<Shader>>;
    const ShaderRecipe* recipe = FindShaderRecipe(wanted);
    if (!recipe) return nullptr;
    Handle<Shader>& shader = shaders[recipe];
    if (!shader) shader = Create<Shader>(*recipe);
    return shader.Get();
}

std::vector<std::string> Shader::AllNames() {
    return ShaderNames();
}

bool Shader::IsSupported() const {
    return Gpu::Compiles(recipe_);
}
int Shader::RenderQueue() const {
    return recipe_.queue;
}
int Shader::PassCount() const {
    return static_cast<int>(recipe_.passes.size());
}

int Shader::FindPass(std::string_view passName) const {
    auto found = std::find_if(recipe_.passes.begin(), recipe_.passes.end(),
                              [&](const ShaderPass& pass) { return pass.name == passName; });
    return found == recipe_.passes.end() ? -1 : static_cast<int>(found - recipe_.passes.begin());
}

const std::string& Shader::PassSwitch(int pass) const {
    // A negative pass turns into a huge index, so at throws std::out_of_range for it as for one
    // past the end. Check for the -1 of FindPass first.
    return recipe_.passes.at(static_cast<std::size_t>(pass)).passSwitch;
}

const std::vector<PropertyId>& Shader::Properties() const {
    return recipe_.properties;
}

bool Shader::HasProperty(PropertyId id) const {
    return std::find(recipe_.properties.begin(), recipe_.properties.end(), id) != recipe_.properties.end();
}

PropertySheet& Shader::Globals() {
    static PropertySheet& globals = *new PropertySheet;
    return globals;
}

}  // namespace engine
