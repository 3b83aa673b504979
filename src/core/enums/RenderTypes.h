#pragma once

#include <string>
#include <string_view>

namespace core {

/// The render queue numbers at which each band starts.
enum class RenderQueueBand : int {
    eBackGroundQueue = 1000,
    eGeometryQueue = 2000,
    eTransparentQueue = 3000,
    eOverlayQueue = 4000,
};

namespace RenderQueueUtil {
RenderQueueBand ToBand(int renderQueue);
}

/// Settings of the render state that materials can change.
enum class RenderStateKey : int { eSrcBlend = 1, eDstBlend = 2, eCullMode = 3, eMax = 1000 };

/// By the name of the shader property.
namespace RenderStateKeyUtil {
std::string_view ToName(RenderStateKey key);
RenderStateKey FromName(std::string_view name);
}  // namespace RenderStateKeyUtil

enum class ShaderPropertyType : int {
    eFloat = 1,
    eFloat2 = 2,
    eFloat3 = 3,
    eRange = 4,
    eFloat4 = 5,
    eColor = 6,
    e2D = 7,
    eFloat3x3 = 8,
    eFloat3x4 = 9,
    eFloat4x4 = 10,
    eFloatArray = 11,
    eVectorArray = 12,
    eMatrixArray = 13,
    eEmpty = 100,
};

namespace ShaderPropertyTypeUtil {
/// eMatrixArray can't be given by number.
ShaderPropertyType FromInt(int value);
ShaderPropertyType FromName(std::string_view name);
}  // namespace ShaderPropertyTypeUtil

/// Groups of shaders that are loaded together.
enum class ShadingGroup : int {
    eSG_Group0 = 0,
    eSG_Group1 = 1,
    eSG_Group2 = 2,
    eSG_Group3 = 3,
    eSG_Group4 = 4,
    eSG_Group5 = 5,
    eSG_Group6 = 6,
    eSG_Group7 = 7,
    eSG_Group8 = 8,
    eSG_UnGroup = 9,
    eSG_Max = 10,
};

namespace ShadingGroupUtil {
ShadingGroup FromInt(int value);
/// By what the group is used for: "Skill", "Scene", ...
ShadingGroup FromName(std::string_view name);
/// "Group0_Group1_..."
std::string GetGroupNames();
}  // namespace ShadingGroupUtil

enum class TextureOption : int {
    eLinear = 0,
    eNearest = 1,
    eMipnone = 2,
    eNomip = 3,
    eMiplinear = 4,
    eMipnearest = 5,
    eRepeat = 6,
    eWrap = 7,
    eClamp = 8,
    eDx1 = 9,
    eDx5 = 10,
    eAnisotropic2x = 11,
    eAnisotropic4x = 12,
    eAnisotropic8x = 13,
    eFromTextue = 14,
};

/// All throw OutOfRangeError for what they don't know, eFromTextue included.
namespace TextureOptionUtil {
TextureOption FromInt(int value);
TextureOption FromName(std::string_view name);
std::string_view ToName(TextureOption option);
/// A sampler's description, such as "<2d,linear,dxt1,repeat>". Format 1 is uncompressed, 2 DXT1, 3 DXT5.
std::string BuildSamplerText(int format, TextureOption option, TextureOption filter);
}  // namespace TextureOptionUtil

/// What one element of a vertex holds.
enum class VertexElement : int {
    ePosition = 0,
    eNormal = 1,
    eTangent = 2,
    eColor = 3,
    eUV = 4,
    eUV1 = 5,
    eUV2 = 6,
    eUV3 = 7,
    eWeight = 8,
    eWeightIndex = 9,
    eFloat2 = 10,
    eFloat3 = 11,
    eFloat4 = 12,
    eTimes = 13,
    eInstance = 14,
    eError = 100,
};

namespace VertexElementUtil {
VertexElement FromInt(int value);
int ComponentCount(VertexElement element);
/// Throws engine::Error for eError and unknown values.
std::string_view ToName(VertexElement element);
/// Takes the names that mesh files use, which are not those of ToName. Any other name gives eColor.
VertexElement FromName(std::string_view name);
/// "bytes4", or "float1" to "float4" for 1 to 4 components.
std::string_view FormatName(int index);
}  // namespace VertexElementUtil

}  // namespace core
