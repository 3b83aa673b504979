#pragma once

#include "engine/graphics/PropertySheet.h"

namespace engine {

enum class Blend : std::uint8_t { None, Alpha, Premultiplied, Add };
enum class Cull : std::uint8_t { Back, Front, None };

/// How one pass draws: a program and what surrounds it.
struct ShaderPass {
    std::string name{}, passSwitch{};
    const char* vertex = "";  ///< sources in GLSL, without the common head
    const char* fragment = "";
    std::string defines{};  ///< words, each of which becomes a #define
    Blend blend = Blend::None;
    Cull cull = Cull::Back;
    bool depthTest = true, depthWrite = true;
    bool once = false;  ///< no pixel twice within one picture
    int queue = 0;      ///< instead of the material's
};

/// Everything about one shader name. Recipes are made when first asked for and live as long as the program.
struct ShaderRecipe {
    std::string name;
    int queue = 2000;
    bool placesItself = false;  ///< where things stand follows from properties, not from their nodes
    std::vector<PropertyId> properties;
    struct Defaults : PropertySheet {
        void FallBackOn(const PropertySheet& sheet) { fallback_ = &sheet; }
    } defaults;
    std::vector<ShaderPass> passes;
};

/// Null for a name that isn't in the table.
const ShaderRecipe* FindShaderRecipe(std::string_view name);
std::vector<std::string> ShaderNames();

}  // namespace engine
