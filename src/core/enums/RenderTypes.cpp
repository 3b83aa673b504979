/*
 * Converts the numbers and texts that describe materials, shaders, textures and vertex layouts to
 * enumerations and back. Most conversions are a range check for numbers or a search through one of
 * the constant tables for names, and the name must match exactly, case included. What a miss gives
 * differs by type: texture options throw, and the others mostly return a marker or default value.
 * Vertex elements have two sets of names, one for output and one for reading mesh files.
 */
#include "core/enums/RenderTypes.h"

#include <algorithm>
#include <iterator>

#include "core/enums/EnumTable.h"

namespace core {
namespace {

// eMax has no row: its name is empty, and it is what an unknown name gives.
constexpr EnumName<RenderStateKey> kStateKeys[] = {
    {RenderStateKey::eSrcBlend, "_SrcBlend"},
    {RenderStateKey::eDstBlend, "_DstBlend"},
    {RenderStateKey::eCullMode, "_Cull"},
};

constexpr EnumName<ShaderPropertyType> kPropertyTypes[] = {
    {ShaderPropertyType::eFloat, "float"},
    {ShaderPropertyType::eFloat2, "float2"},
    {ShaderPropertyType::eFloat3, "float3"},
    {ShaderPropertyType::eRange, "range"},
    {ShaderPropertyType::eFloat4, "float4"},
    {ShaderPropertyType::eColor, "color"},
    {ShaderPropertyType::e2D, "2d"},
    {ShaderPropertyType::eFloat3x3, "float3x3"},
    {ShaderPropertyType::eFloat3x4, "float3x4"},
    {ShaderPropertyType::eFloat4x4, "float4x4"},
    {ShaderPropertyType::eFloatArray, "floatArray"},
    {ShaderPropertyType::eVectorArray, "vectorArray"},
    {ShaderPropertyType::eMatrixArray, "matrixArray"},
};

// These names tell what a group is for; GetGroupNames below builds numbered ones instead, which
// FromName doesn't accept, apart from the bare "UnGroup".
constexpr EnumName<ShadingGroup> kGroups[] = {
    {ShadingGroup::eSG_Group0, "Skill"},    {ShadingGroup::eSG_Group1, "Scene"},
    {ShadingGroup::eSG_Group2, "UI"},       {ShadingGroup::eSG_Group3, "BG"},
    {ShadingGroup::eSG_Group4, "Custom0"},  {ShadingGroup::eSG_Group5, "Custom1"},
    {ShadingGroup::eSG_Group6, "Custom2"},  {ShadingGroup::eSG_Group7, "Custom3"},
    {ShadingGroup::eSG_Group8, "CutScene"}, {ShadingGroup::eSG_UnGroup, "UnGroup"},
};

// eFromTextue is left out on purpose of the lookups: with no row here, both its name and any
// search for it end in OutOfRangeError.
constexpr EnumName<TextureOption> kTextureOptions[] = {
    {TextureOption::eLinear, "linear"},
    {TextureOption::eNearest, "point"},
    {TextureOption::eMipnone, "mipnone"},
    {TextureOption::eNomip, "nomip"},
    {TextureOption::eMiplinear, "miplinear"},
    {TextureOption::eMipnearest, "mipnearest"},
    {TextureOption::eRepeat, "repeat"},
    {TextureOption::eWrap, "wrap"},
    {TextureOption::eClamp, "clamp"},
    {TextureOption::eDx1, "dx1"},
    {TextureOption::eDx5, "dx5"},
    {TextureOption::eAnisotropic2x, "anisotropic2x"},
    {TextureOption::eAnisotropic4x, "anisotropic4x"},
    {TextureOption::eAnisotropic8x, "anisotropic8x"},
};

// One row of the output names, with the number of components that the element takes up.
struct Element {
    std::string_view name;
    int components;
};
// Indexed by VertexElement from ePosition to eInstance, so a new element must be added at the same
// place in both. The four UV sets share one name, as do the "effect" elements, so a name alone
// doesn't identify an element.
constexpr Element kElements[] = {
    {"posistion", 3}, {"normal", 3}, {"tan", 4},    {"color", 4},  {"uv", 2},
    {"uv", 2},        {"uv", 2},     {"uv", 2},     {"weight", 2}, {"weightindex", 2},
    {"effect", 2},    {"effect", 3}, {"effect", 4}, {"effect", 4}, {"instance", 1},
};

// Searched by name, so one element may have several rows: "texcoord" and "texcoord0" both give
// eUV.
constexpr EnumName<VertexElement> kMeshNames[] = {
    {VertexElement::ePosition, "position"},   {VertexElement::eUV, "texcoord"},
    {VertexElement::eUV, "texcoord0"},        {VertexElement::eUV1, "texcoord1"},
    {VertexElement::eUV2, "texcoord2"},       {VertexElement::eUV3, "texcoord3"},
    {VertexElement::eNormal, "normal"},       {VertexElement::eTangent, "tangent"},
    {VertexElement::eWeight, "blendweights"}, {VertexElement::eWeightIndex, "blendindices"},
    {VertexElement::eColor, "color"},
};

// Null for eError and other values outside the table; ComponentCount and ToName each decide what
// that means.
const Element* FindElement(VertexElement element) {
    // A negative value turns into a large unsigned one and fails the same test.
    auto index = static_cast<unsigned>(element);
    return index < std::size(kElements) ? &kElements[index] : nullptr;
}

}  // namespace

RenderQueueBand RenderQueueUtil::ToBand(int renderQueue) {
    // Whole-number division finds the band and the clamp keeps it among the four: 2450 gives 2 and
    // so 2000, 500 gives 0 and is raised to 1000, 5000 is lowered to 4000.
    return static_cast<RenderQueueBand>(std::clamp(renderQueue / 1000, 1, 4) * 1000);
}

std::string_view RenderStateKeyUtil::ToName(RenderStateKey key) {
    return FindName(kStateKeys, key).value_or("");
}
RenderStateKey RenderStateKeyUtil::FromName(std::string_view name) {
    return FindValue(kStateKeys, name).value_or(RenderStateKey::eMax);
}

ShaderPropertyType ShaderPropertyTypeUtil::FromInt(int value) {
    // The range stops at eVectorArray, so 13 gives eEmpty, although the name "matrixArray" is
    // found by FromName.
    return InRange(value, ShaderPropertyType::eFloat, ShaderPropertyType::eVectorArray)
        .value_or(ShaderPropertyType::eEmpty);
}
ShaderPropertyType ShaderPropertyTypeUtil::FromName(std::string_view name) {
    return FindValue(kPropertyTypes, name).value_or(ShaderPropertyType::eEmpty);
}

ShadingGroup ShadingGroupUtil::FromInt(int value) {
    // 9 is still a group, eSG_UnGroup; 10 and beyond give eSG_Max, the same answer as for an
    // unknown name.
    return InRange(value, ShadingGroup::eSG_Group0, ShadingGroup::eSG_UnGroup).value_or(ShadingGroup::eSG_Max);
}
ShadingGroup ShadingGroupUtil::FromName(std::string_view name) {
    return FindValue(kGroups, name).value_or(ShadingGroup::eSG_Max);
}
std::string ShadingGroupUtil::GetGroupNames() {
    std::string names;
    for (int i = 0; i <= 8; ++i) names += "Group" + std::to_string(i) + "_";
    // The text ends with an underscore too: "..._Group8_UnGroup_".
    return names + "UnGroup_";
}

TextureOption TextureOptionUtil::FromInt(int value) {
    return OrRaise(InRange(value, TextureOption::eLinear, TextureOption::eAnisotropic8x));
}
TextureOption TextureOptionUtil::FromName(std::string_view name) {
    return OrRaise(FindValue(kTextureOptions, name));
}
std::string_view TextureOptionUtil::ToName(TextureOption option) {
    return OrRaise(FindName(kTextureOptions, option));
}
std::string TextureOptionUtil::BuildSamplerText(int format, TextureOption option, TextureOption filter) {
    // Each format brings its own comma, so the uncompressed one leaves no empty field behind.
    static constexpr std::string_view kFormats[] = {"", "dxt1,", "dxt5,"};
    // Must come before the table is read, since format - 1 is its index.
    if (format < 1 || format > 3) throw OutOfRangeError();
    // Any filter other than eLinear counts as point. Format 2 with eRepeat and eLinear gives
    // "<2d,linear,dxt1,repeat>".
    std::string text = filter == TextureOption::eLinear ? "<2d,linear," : "<2d,point,";
    text.append(kFormats[format - 1]).append(ToName(option));
    return text + ">";
}

VertexElement VertexElementUtil::FromInt(int value) {
    return InRange(value, VertexElement::ePosition, VertexElement::eInstance).value_or(VertexElement::ePosition);
}
int VertexElementUtil::ComponentCount(VertexElement element) {
    const Element* found = FindElement(element);
    // 3, as for a position, when the element isn't in the table.
    return found ? found->components : 3;
}
std::string_view VertexElementUtil::ToName(VertexElement element) {
    if (const Element* found = FindElement(element)) return found->name;
    throw engine::Error("不认识的顶点格式");
}
VertexElement VertexElementUtil::FromName(std::string_view name) {
    return FindValue(kMeshNames, name).value_or(VertexElement::eColor);
}
std::string_view VertexElementUtil::FormatName(int index) {
    static constexpr std::string_view kFormats[] = {"bytes4", "float1", "float2", "float3", "float4"};
    // std::ssize is signed, so the comparison with an int index stays free of unsigned conversion.
    if (index < 0 || index >= std::ssize(kFormats)) throw OutOfRangeError();
    return kFormats[index];
}

}  // namespace core
