#pragma once

#include "engine/graphics/PropertySheet.h"
#include "engine/shaders/ShaderRow.h"

namespace engine {

/// How one pass draws: a program and what surrounds it.
struct ShaderPass {
    std::string name{}, passSwitch{};
    const char* vertex = "";  ///< sources in GLSL, without the common head
    const char* fragment = "";
    std::string defines{};  ///< words, each of which becomes a #define
    Blend blend = Blend::None;
    Cull cull = Cull::Back;
    bool depthTest = true, depthWrite = true;
    bool fades = false;               ///< where there is fog
    std::vector<PropertyId> masks{};  ///< see ShaderLook
    enum class Where : std::uint8_t {
        All,
        Once,    ///< no pixel twice within one picture
        Marked,  ///< all, and notes what can be seen of it
        Behind   ///< only what something else hides, and never over what was noted
    } where = Where::All;
    int queue = 0;  ///< instead of the material's
};

/// Everything about one shader name. Recipes are made when first asked for and live as long as the program.
struct ShaderRecipe {
    std::string name;
    int queue = 2000;
    std::string renderType;  ///< see ShaderRow
    std::vector<std::string> replaces;
    bool placesItself = false;
    std::vector<PropertyId> properties;
    std::vector<std::string> keywords;  ///< that change its programs
    struct Defaults : PropertySheet {
        void FallBackOn(const PropertySheet& sheet) { fallback_ = &sheet; }
    } defaults;
    std::vector<ShaderPass> passes;
};

/// Null for a name that isn't in the table.
const ShaderRecipe* FindShaderRecipe(std::string_view name);
std::vector<std::string> ShaderNames();

}  // namespace engine
