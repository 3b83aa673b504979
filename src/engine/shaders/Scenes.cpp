/*
 * Ties shader names for scenery, terrain, grass and water to a few looks that share one pair of
 * programs. Surface turns a list of words into a look; the words become #defines in kSurfaceVertex
 * and kSurfaceFragment and so choose what a variant computes. Rows of the table then join a name,
 * a look and the properties of its materials, and SceneShaders hands the table out. Look and
 * properties belong together: CUTOUT compares alpha with _Cutoff and LAMPS reads the lamp
 * positions, so rows with such looks name those properties.
 */
#include "engine/shaders/ShaderRow.h"

namespace engine {
namespace scenes {

// Sets the first six fields only. depthTest, placesItself and masks keep the defaults of
// ShaderLook, so a look that needs another value there changes it afterwards, as kDrops does.
constexpr ShaderLook Surface(const char* defines, Blend blend = Blend::None, int queue = Queue::kSolid,
                             Cull cull = Cull::Back) {
    return {kSurfaceVertex, kSurfaceFragment, defines, blend, queue, cull};
}

// Looks with Blend::Alpha leave SOLID out, as that word sets alpha to 1 and nothing would show
// through. CUTOUT looks keep it, because their alpha test comes earlier in the program. OWNLIGHT
// and OWNLIGHTS go without LIT, whose light they would overwrite.
constexpr ShaderLook kScene = Surface("SOLID LIT LIGHTMAP"),
                     kCutout = Surface("SOLID LIT LIGHTMAP CUTOUT", Blend::None, Queue::kCutout, Cull::None),
                     kClear = Surface("LIT LIGHTMAP", Blend::Alpha, Queue::kClear),
                     kSparks = Surface("SOLID LIT LIGHTMAP SPARK"),
                     kCutoutSparks =
                         Surface("SOLID LIT LIGHTMAP SPARK CUTOUT", Blend::None, Queue::kCutout, Cull::None),
                     kLamps = Surface("SOLID LIT LIGHTMAP LAMPS"),
                     kCutoutLamps = Surface("SOLID LIT LIGHTMAP LAMPS CUTOUT", Blend::None, Queue::kCutout, Cull::None),
                     kClearLamps = Surface("LIT LIGHTMAP LAMPS", Blend::Alpha, Queue::kClear),
                     kMerged = Surface("SOLID LIT MERGED"),
                     kMergedClear = Surface("LIT MERGED", Blend::Alpha, Queue::kClear),
                     kLeaves = Surface("SOLID LIT CUTOUT GRASS", Blend::None, Queue::kCutout, Cull::None),
                     kMappedGrass = Surface("SOLID LIT CUTOUT GRASS GRASSMAP", Blend::None, Queue::kCutout, Cull::None),
                     kBranches =
                         Surface("SOLID LIGHTMAP OWNLIGHT SPARK CUTOUT", Blend::None, Queue::kCutout, Cull::None),
                     kMergedBranches =
                         Surface("SOLID LIGHTMAP OWNLIGHTS CUTOUT", Blend::None, Queue::kCutout, Cull::None),
                     kMergedClearBranches = Surface("LIGHTMAP OWNLIGHTS", Blend::Alpha, Queue::kClear, Cull::None),
                     kWater = Surface("SCROLL", Blend::Alpha, Queue::kClear, Cull::None), kDrops = [] {
                         ShaderLook look = Surface("SOLID LIT CROWD CUTOUT", Blend::None, Queue::kCutout, Cull::None);
                         // _Transforms moves the copies away from the node, up to 100 of them in
                         // one mesh. Surface has no parameter for this field.
                         look.placesItself = true;
                         return look;
                     }();

// Not the word LIGHTMAP of the looks: that one stands inside quotes, where macros are not
// expanded. The list opens without a space, so it goes first, and whatever is appended begins with
// one; otherwise _DecodeConst and the next name would run together.
#define LIGHTMAP "_MainTex _Color _LightMap _LightMapOffset _DecodeConst"
// Five lamps, one without a number and four with. The xyz of a centre is a place in the world and
// w its reach; the alpha of a mask colour is its strength. With a reach of 5, a point 2 away gets
// 0.6 of the colour times that strength.
#define LAMPS                                                                                                     \
    LIGHTMAP                                                                                                      \
    " _centerPos _maskColor _centerPos0 _centerPos1 _centerPos2 _centerPos3 _maskColor0 _maskColor1 _maskColor2 " \
    "_maskColor3"
// The arrays hold a value for each merged part, up to the 50 of PARTS in the vertex program, which
// clamps higher part numbers to the last.
#define LIGHT_ARRAYS \
    LIGHTMAP " _Cutoff _lightingColorArr _shadowColorArr _rotXArr _shadowColorIntensityArr _ambientColorIntensityArr"
// _Wave, _Wavex and _Wavez have one component for each of four sine waves. The first repeats along
// x after 1 / 0.012, about 83 units, and runs at 0.6 * 1 * 4 = 2.4 radians a second, a period of
// some 2.6 seconds.
#define WAVES " _Wind=0.5,1,1,1 _Wave=0.6,1,0.8,2.4 _Wavex=0.012,0.02,0.06,0.024 _Wavez=0.006,0.02,0.02,0.05"
// _Scroll_X_Y_2X_2Y moves the first layer by xy and the second by zw, in texture widths a second:
// 0.1 comes round every 10 seconds.
#define WATER "_MainTex _Texture2 _Color=0.5,0.5,0.5,0.5 _MMultiplier _Scroll_X_Y_2X_2Y"

// Rows refer to their look, so a change to kScene reaches all names that use it. The member `more`
// is left out throughout, which means one pass, no keywords and no twins. Merged meshes take an
// ordinary look where their parts need nothing of their own; MERGED, OWNLIGHTS and CROWD look up a
// value by a number stored in the mesh.
const ShaderRow kRows[] = {
    {"Mobile/Diffuse", kScene, LIGHTMAP},
    {"tessark/3d/normal/static/diffuse", kScene, LIGHTMAP},
    {"tessark/surface/diffuse", kScene, LIGHTMAP},
    {"Legacy Shaders/Transparent/Cutout/Diffuse", kCutout, LIGHTMAP " _Cutoff"},
    {"tessark/3d/normal/static/cutout", kCutout, LIGHTMAP " _Cutoff"},
    {"tessark/surface/cutoff", kCutout, LIGHTMAP " _Cutoff"},
    {"tessark/surface/transparent", kClear, LIGHTMAP},
    {"tessark/scenelight/surface_cutout_spark", kCutoutSparks, LIGHTMAP " _Cutoff _LightDir"},
    {"tessark/scenelight/surface_cutout_spark_dark", kBranches,
     LIGHTMAP " _Cutoff _LightDir _transparent _lightingColor=1,1,1,1 _shadowColor=1,1,1,1 _rotX "
              "_shadowColorIntensity=0.4 _ambientColorIntensity"},
    {"Hidden/tessark/scenelight/diffuse_spark", kSparks, LIGHTMAP " _LightDir"},
    {"Hidden/tessark/scenelight/shadow_branch_opaque", kScene, LIGHTMAP},
    {"Hidden/tessark/scenelight/shadow_branch_transparent", kClear, LIGHTMAP},
    {"tessark/terrain/ground_surface", kScene, LIGHTMAP},
    {"tessark/terrain/ground_surface_custom_map", kScene, LIGHTMAP},
    {"TMixShaders/Model2/MobileLM/TMix 3 Textures for Mobile", kScene, LIGHTMAP},
    {"TMixShaders/Model2/MobileLM/TMix 4 Textures for Mobile", kScene, LIGHTMAP},
    {"tessark/terrain/anim_leaf", kLeaves, "_MainTex _Color _Cutoff" WAVES},
    {"tessark/terrain/grass", kLeaves, "_MainTex _Color _Cutoff _Posit" WAVES},
    {"tessark/terrain/grass_lightmap", kMappedGrass, "_MainTex _Texture2 _DecodeConst=2 _Color _Cutoff _Posit" WAVES},
    {"tessark/water/surface_water_flow", kWater, WATER},
    {"tessark/water/water_flow", kWater, WATER},
    {"Hidden/scene_light/sl_diffuse", kLamps, LAMPS},
    {"Hidden/scene_light/sl_cutout", kCutoutLamps, LAMPS " _Cutoff"},
    {"Hidden/scene_light/sl_ground_surface", kLamps, LAMPS},
    {"Hidden/scene_light/sl_ground_surface_custom_map", kLamps, LAMPS},

    {"Hidden/merge/static/diffuse", kScene, LIGHTMAP},
    {"Hidden/merge/static/cutout", kCutout, LIGHTMAP " _Cutoff"},
    {"Hidden/merge/static/opaque/texture", kMerged, "_MainTex _ArrColor"},
    {"Hidden/merge/static/transparent/texture", kMergedClear, "_MainTex _ArrColor"},
    {"Hidden/merge/scenelight/shadow_branch_opaque", kMergedBranches, LIGHT_ARRAYS},
    {"Hidden/merge/scenelight/shadow_branch_transparent", kMergedClearBranches, LIGHT_ARRAYS},
    {"Hidden/merge/scene_light/sl_lightmap_diffuse", kLamps, LAMPS},
    {"Hidden/merge/scene_light/sl_lightmap_cutout", kCutoutLamps, LAMPS " _Cutoff"},
    {"Hidden/merge/scene_light/sl_lightmap_transparent", kClearLamps, LAMPS},
    {"Hidden/merge/static/drops", kDrops,
     "_MainTex _Color _Cutoff=0.1 _Transforms _Rotation=1,0,0,0,0,1,0,0,0,0,1,0,0,0,0,1"},
};

}  // namespace scenes

std::span<const ShaderRow> SceneShaders() {
    // The array lives as long as the program, so the span may be kept, and its length follows the
    // rows.
    return scenes::kRows;
}

}  // namespace engine
