/*
 * Lists the shaders for 2D pictures, built from one sprite look whose defines switch on what a row
 * needs.
 */
#include "engine/shaders/ShaderRow.h"

namespace engine {
namespace flat {

// Without culling a sprite still shows when a negative scale mirrors it and turns its winding
// round.
constexpr ShaderLook Sprite(const char* defines) {
    return {kSurfaceVertex, kSurfaceFragment, defines, Blend::Alpha, Queue::kClear, Cull::None};
}
constexpr ShaderLook kPlain = Sprite("FLASH"), kOutlined = Sprite("OUTLINE FLASH"), kWarped = Sprite("WARP FLASH"),
                     kFaded = Sprite("FADED"), kDisc = Sprite("DISC");

// _FlashCol belongs to the looks with FLASH; the last two rows have neither.
const ShaderRow kRows[] = {
    {"tessark/2d/sprite", kPlain, "_MainTex _Color _FlashCol"},
    {"tessark/2d/sprite_outline", kOutlined, "_MainTex _Color _FlashCol _OutLineColor _Thickness"},
    // _Params: where it leans, and how much; _WorldPos: where it stands.
    {"tessark/2d/skeleton", kWarped, "_MainTex _Color _FlashCol _Params _WorldPos"},
    {"tessark/2d/merged", kFaded, "_MainTex"},
    {"tessark/2d/effect/view_mask", kDisc, "_MainTex _Color _Param"},
};

}  // namespace flat

std::span<const ShaderRow> FlatShaders() {
    return flat::kRows;
}

}  // namespace engine
