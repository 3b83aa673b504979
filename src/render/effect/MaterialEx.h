#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "core/objects/FixedValue.h"
#include "core/stream/QelmarStream.h"
#include "engine/maths/Geometry.h"
#include "engine/objects/Value.h"

namespace engine {
class Shader;
}

/// The framework's own descriptions of materials, as older files hold them. What is drawn uses engine::Material.
namespace render {

/// The names of the properties that such a material may have.
inline constexpr std::string_view ShaderPropertyNames[] = {
    "_MainTex",     "_Texture1",    "_Texture2", "_Texture3",   "_Texture4",    "_Texture5",
    "_Texture6",    "_Texture7",    "_Texture8", "_MainTex_ST", "_Texture2_ST", "_Texture3_ST",
    "_Texture4_ST", "_Texture5_ST", "_Color",    "_TintColor",  "_TransMatrix"};

/// One property: its type, the registers that it fills, and its value.
struct ShaderPropertyDesc {
    std::string typeName;
    std::vector<int> registers;
    /// None for a type that isn't known; the name of a texture; numbers; or an empty matrix.
    std::variant<std::monostate, std::string, engine::Vector4, engine::Matrix4x4> value;

    bool IsTexture() const { return std::holds_alternative<std::string>(value); }
    /// Throws core::OutOfRangeError where the stream is too short.
    void Load(core::QelmarStream& stream);
};

/// How stored materials number the kinds of their properties.
enum class ShaderPropertyKind : int { eVector = 0, eFloat = 1, eTexEnv = 2, eRGBAlphaTex = 11, eUndefined = 100 };
/// eUndefined for an unknown number.
constexpr ShaderPropertyKind ToShaderPropertyKind(int value) {
    return (value >= 0 && value <= 2) || value == 11 ? static_cast<ShaderPropertyKind>(value)
                                                     : ShaderPropertyKind::eUndefined;
}

/// The text of a shader with places where the formats of its textures go.
class ShaderCodeTemplate {
public:
    /// Places count characters, in rising order. -1 is a texture without a place of its own.
    ShaderCodeTemplate(std::string_view code, std::vector<int> cutOffsets);

    const std::vector<std::string>& Segments() const { return segments_; }
    /// Needs a format for each place. Another number of them is logged and gives an empty text.
    std::string Compose(const std::vector<unsigned>& formats) const;

private:
    std::vector<int> cutOffsets_;
    std::vector<std::string> segments_;
};

// ---- For code that keeps such materials by itself. Nothing fills these: they read as zero and none. ----

struct DynamicMaterialEntry {
    DynamicMaterialEntry(unsigned, std::string_view) {}
    static constexpr core::FixedValue<unsigned> EffectShaderState{}, EffectShaderState1{}, EffectShaderState2{};
    static constexpr core::FixedValue<std::string_view> VSCode{}, FSCode{};
    static void ClearCache() {}
};

struct MaterialState {
    using Names = const std::vector<std::string>*;
    using Values = const std::vector<engine::Value>*;

    MaterialState(unsigned, std::string_view) {}
    void Load(core::QelmarStream&) {}
    static constexpr core::FixedValue<int> BaseRenderQueue{}, RenderQueue{};
    static constexpr bool MulPassSplitRender = false;
    static constexpr int GUID = 0, PassNums = 0, TexsNums = 0;
    static constexpr Names TexNames = nullptr, VConstValsKeys = nullptr, FConstValsKeys = nullptr;
    static constexpr Names VConstTypes = nullptr, FConstTypes = nullptr;
    static constexpr Values VConstVals = nullptr, FConstVals = nullptr;
    static engine::Shader* Find(std::string_view) { return nullptr; }
    static int PropertyToID(std::string_view) { return 0; }
};

struct MaterialTexture {
    MaterialTexture(int, std::span<const std::uint8_t>, std::span<const std::uint8_t>, std::string_view) {}
    int ID = 0;
};

}  // namespace render
