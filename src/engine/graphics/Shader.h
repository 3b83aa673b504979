#pragma once

#include "engine/graphics/PropertySheet.h"
#include "engine/objects/Object.h"
#include "engine/objects/Type.h"

namespace engine {

struct ShaderRecipe;

/// A way of drawing that materials name. Every name stands in one table over a few programs; each has
/// properties and passes of its own.
class Shader : public Object {
    ENGINE_TYPE(Shader);

public:
    /// The same object for the same name; null for a name that isn't in the table. Lit models take
    /// "tessark/3d/normal/opaque/texture", pictures "tessark/2d/sprite".
    static Shader* Find(std::string_view name);
    static std::vector<std::string> AllNames();

    bool IsSupported() const;
    /// 2000 for solid things, 2450 for cut-out ones, 3000 for transparent ones.
    int RenderQueue() const;

    int PassCount() const;
    /// -1 where no pass has the name.
    int FindPass(std::string_view passName) const;
    /// The name under which materials switch the pass; several passes may share it.
    const std::string& PassSwitch(int pass) const;

    const std::vector<PropertyId>& Properties() const;
    bool HasProperty(PropertyId id) const;

    /// What all materials read where neither they nor their renderer set a value.
    static PropertySheet& Globals();

    /// For Find and the drawing code.
    explicit Shader(const ShaderRecipe& recipe);
    const ShaderRecipe& Recipe() const { return recipe_; }

private:
    const ShaderRecipe& recipe_;  ///< lives as long as the program
};

}  // namespace engine
