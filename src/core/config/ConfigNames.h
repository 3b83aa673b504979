#pragma once

#include <string_view>

namespace core {

/// Where the ids begin that resources without an entry in the resource table get, for each kind.
enum class DynamicResId : int {
    Font = 61,
    Custom = 261,
    Video = 10000000,
    OriginalMovie = 11000000,
    Model = 20000000,
    Effect = 30000000,
    Texture = 40000000,  ///< those of the user interface too
    Animation = 50000000,
    Shader = 60000000,  ///< and materials
    SceneConfig = 70000000,
    Environment = 72500000,
    Bone = 75000000,
    UVAnimation = 89000000,
    Sound = 90000000,
    Sprite2D = 95000000,
    UIAtlas = 100000000,
    UIFont = 105000000,
    UIResource = 115000000,
    Mesh = 120000000,
    Merger = 130000000,
    Terrain = 135000000,
    Sprite = 140000000,
    Skeleton2D = 141000000,
    CutScene = 145000000,
};

/// Texts that several floors must spell alike.
namespace ConfigNames {

/// Ways to write texts and to pack bytes, and where packed resources lie.
inline constexpr std::string_view kUtf8 = "utf-8", kGb2312 = "gb2312", kZlib = "zlib";
inline constexpr std::string_view kResInfo = "resinfo", kBytesFolder = "bytes/";

/// Textures of one colour, by these names.
inline constexpr std::string_view kPink = "pink", kWhite = "white", kBlack = "block", kTransparent = "transparent";

/// Shader properties, and what is added to the name of a texture's own ones.
inline constexpr std::string_view kColor = "_Color", kFlashColor = "_FlashCol", kEffectSymbol = "_EffectSymbol";
inline constexpr std::string_view kMainTex = "_MainTex", kMainTexAlpha = "_MainTex_Alpha";
inline constexpr std::string_view kRgb = "_rgb", kAlpha = "_alpha", kAlphaColor = "_alphacolor", kScaleOffset = "_ST";

}  // namespace ConfigNames
}  // namespace core
