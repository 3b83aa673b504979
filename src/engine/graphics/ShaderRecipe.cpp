#include "engine/graphics/ShaderRecipe.h"

#include <map>

#include "engine/base/Convert.h"
#include "engine/graphics/ShaderSources.h"

namespace engine {
namespace {

using namespace sources;

/// Render queues. Shadows fall on everything solid.
constexpr int kBackdrop = 1000, kSolid = 2000, kCutout = 2450, kShadows = 2460, kClear = 3000;

/// One way of drawing, shared by many names.
struct Look {
    const char *vertex, *fragment, *defines;
    Blend blend;
    int queue;
    Cull cull = Cull::Back;
    bool depthTest = true;
    bool isModel = false;  ///< casts shadows, and has twins for x-ray pictures and outlines
};

constexpr Look Surface(const char* defines, Blend blend, int queue, Cull cull = Cull::Back, bool isModel = false) {
    return {kSurfaceVertex, kSurfaceFragment, defines, blend, queue, cull, true, isModel};
}
constexpr Look Pane(const char* defines, int queue = kClear) {
    return {kPanesVertex, kPanesFragment, defines, Blend::Alpha, queue, Cull::None, false};
}
constexpr Look Image(const char* defines) {
    return {kImageVertex, kImageFragment, defines, Blend::None, kSolid, Cull::None, false};
}

constexpr Look kModel = Surface("SOLID LIT FLASH", Blend::None, kSolid, Cull::Back, true);
constexpr Look kClearModel = Surface("LIT FLASH", Blend::Alpha, kClear, Cull::Back, true);
constexpr Look kRimModel = Surface("SOLID LIT FLASH CUTOUT RIM", Blend::None, kCutout, Cull::Back, true);
constexpr Look kCharacter{kCharacterVertex, kCharacterFragment, "", Blend::None, kSolid, Cull::Back, true, true};
constexpr Look kXRay = Surface("XRAY", Blend::Alpha, kClear);
constexpr Look kScene = Surface("SOLID LIT LIGHTMAP", Blend::None, kSolid);
constexpr Look kSceneCutout = Surface("SOLID LIT LIGHTMAP CUTOUT", Blend::None, kCutout, Cull::None);
constexpr Look kSceneClear = Surface("LIT LIGHTMAP", Blend::Alpha, kClear);
constexpr Look kLampScene = Surface("SOLID LIT LIGHTMAP LAMPS", Blend::None, kSolid);
constexpr Look kLampCutout = Surface("SOLID LIT LIGHTMAP LAMPS CUTOUT", Blend::None, kCutout, Cull::None);
constexpr Look kMergedScene = Surface("SOLID LIT MERGED", Blend::None, kSolid);
constexpr Look kMergedClear = Surface("LIT MERGED", Blend::Alpha, kClear);
constexpr Look kLeaves = Surface("SOLID LIT CUTOUT SWAY", Blend::None, kCutout, Cull::None);
constexpr Look kWater = Surface("SCROLL", Blend::Alpha, kClear, Cull::None);
constexpr Look kPlain = Surface("", Blend::Alpha, kClear, Cull::None);
constexpr Look kFaded = Surface("FADED", Blend::Alpha, kClear, Cull::None);
constexpr Look kDisc = Surface("DISC", Blend::Alpha, kClear, Cull::None);
constexpr Look kOutlinedSprite = Surface("OUTLINE", Blend::Alpha, kClear, Cull::None);
constexpr Look kGlow = Surface("DOUBLE", Blend::Add, kClear, Cull::None);
constexpr Look kSmoke = Surface("DOUBLE", Blend::Alpha, kClear, Cull::None);
constexpr Look kMovingGlow = Surface("SCROLL", Blend::Add, kClear, Cull::None);
constexpr Look kMovingSmoke = Surface("SCROLL", Blend::Alpha, kClear, Cull::None);
constexpr Look kTrail{kTrailVertex, kSurfaceFragment, "", Blend::Add, kClear, Cull::None};
constexpr Look kMergedGlow{kMergedEffectVertex, kSurfaceFragment, "", Blend::Add, kClear, Cull::None};
constexpr Look kMergedSmoke{kMergedEffectVertex, kSurfaceFragment, "", Blend::Alpha, kClear, Cull::None};
constexpr Look kMergedMovingGlow{kMergedEffectVertex, kSurfaceFragment, "LAYERS", Blend::Add, kClear, Cull::None};
constexpr Look kMergedMovingSmoke{kMergedEffectVertex, kSurfaceFragment, "LAYERS", Blend::Alpha, kClear, Cull::None};
constexpr Look kBlobShadow{kPanesVertex, kPanesFragment, "GROUND PANES=100", Blend::Alpha, kShadows, Cull::None};
constexpr Look kMergedUi{kMergedUiVertex, kMergedUiFragment, "", Blend::Alpha, kClear, Cull::None, false};
constexpr Look kMergedUiPremultiplied{
    kMergedUiVertex, kMergedUiFragment, "PREMULTIPLIED", Blend::Premultiplied, kClear, Cull::None, false};
constexpr Look kMergedUiAdd{kMergedUiVertex, kMergedUiFragment, "", Blend::Add, kClear, Cull::None, false};
constexpr Look kPanes = Pane("PANES=120"), kSplitPanes = Pane("PANES=120 SPLIT"),
               kTintedPanes = Pane("PANES=80 COLORS"), kSplitTintedPanes = Pane("PANES=80 COLORS SPLIT"),
               kGlyphs = Pane("PANES=48 CORNERS COLORS"), kPane = Pane("PANES=1 COLORS"),
               kBackdropPane = Pane("PANES=1", kBackdrop), kOverlay = Pane("PANES=1 OVERLAY", 4000);
constexpr Look kCopy = Image(""), kGreyImage = Image("GREYED"), kBlur = Image("BLUR"), kAtlas = Image("ATLAS");

/// Properties that several rows share.
#define FLOW                                                                                               \
    "_MainTex _Texture2 _Texture3 _Color _Color1 _Color2 _ChangeSpeed _Playing _FlashCol _FlowLightColor " \
    "_ColorReinforce _FlowLightColor2 _FlowLightColor3 _FlowLight1 _FlowLight2 _FlowLight3 _Tiling "       \
    "_ReflectFlowLight _Reflection"
#define LIGHTMAP "_MainTex _Color _LightMap _LightMapOffset _DecodeConst"
#define LAMPS                                                                                                     \
    LIGHTMAP                                                                                                      \
    " _centerPos _maskColor _centerPos0 _centerPos1 _centerPos2 _centerPos3 _maskColor0 _maskColor1 _maskColor2 " \
    "_maskColor3"
#define LIGHT_ARRAYS \
    "_MainTex _lightingColorArr _shadowColorArr _rotXArr _shadowColorIntensityArr _ambientColorIntensityArr"
#define EFFECT "_MainTex _TintColor _MMultiplier"
#define MOVING_EFFECT "_MainTex _Texture2 _Color=0.5,0.5,0.5,0.5 _MMultiplier _Scroll_X_Y_2X_2Y"
#define EFFECTS \
    "_MainTex _TintColorArr _UVFrame1 _UVTransform1 _TransRow0 _TransRow1 _TransRow2 _MMultiplierArr _TexSampleMode"
#define MOVING_EFFECTS EFFECTS " _Texture2 _ScrollArr _UVFrame2 _UVTransform2"
#define MERGED_UI                                                                                                   \
    "_MainTex _Texture2 _Texture3 _Texture4 _Texture5 _Texture6 _Texture7 _Texture8 _MainTex_Alpha _TextureAlpha2 " \
    "_TextureAlpha3 _TextureAlpha4 _TextureAlpha5 _TextureAlpha6 _TextureAlpha7 _TextureAlpha8 _PanelAlphaMix "     \
    "_ClipRange0=0,0,0,0 _ClipRange1=0,0,0,0 _ClipRange2=0,0,0,0 _ClipArgs0=1,1,0,0 _ClipArgs1=1,1,0,0 "            \
    "_ClipArgs2=1,1,0,0"

struct Row {
    const char* name;
    const Look& look;
    const char* properties;  ///< with values where the name has a default of its own
};

const Row kRows[] = {
    {"tessark/specific/zr/player_flow_light_phone", kModel, FLOW},
    {"tessark/specific/zr/player_merge", kCharacter, FLOW " _UVPos1 _UVPos2 _UVPos3"},
    {"tessark/3d/normal/opaque/texture", kModel, "_MainTex _Color _FlashCol"},
    {"tessark/3d/normal/transparent/texture", kClearModel, "_MainTex _Color _FlashCol"},
    {"Custom/ModelBase/NormalViewFlashAlphaTest_Specular", kRimModel,
     "_MainTex _Color _FlashCol _Cutoff _Parameter _RimColor _RimValue"},
    {"tessark/other/after_image", kPlain, "_MainTex _Color"},
    {"tessark/other/color", kPlain, "_Color"},

    {"Mobile/Diffuse", kScene, LIGHTMAP},
    {"tessark/3d/normal/static/diffuse", kScene, LIGHTMAP},
    {"tessark/surface/diffuse", kScene, LIGHTMAP},
    {"Legacy Shaders/Transparent/Cutout/Diffuse", kSceneCutout, LIGHTMAP " _Cutoff"},
    {"tessark/3d/normal/static/cutout", kSceneCutout, LIGHTMAP " _Cutoff"},
    {"tessark/surface/cutoff", kSceneCutout, LIGHTMAP " _Cutoff"},
    {"tessark/surface/transparent", kSceneClear, LIGHTMAP},
    {"tessark/scenelight/surface_cutout_spark", kSceneCutout, LIGHTMAP " _Cutoff"},
    {"tessark/scenelight/surface_cutout_spark_dark", kSceneCutout,
     LIGHTMAP " _Cutoff _transparent _lightingColor _shadowColor _rotX _shadowColorIntensity _ambientColorIntensity"},
    {"Hidden/tessark/scenelight/diffuse_spark", kScene, LIGHTMAP},
    {"Hidden/tessark/scenelight/shadow_branch_opaque", kScene, LIGHTMAP},
    {"Hidden/tessark/scenelight/shadow_branch_transparent", kSceneClear, LIGHTMAP},
    {"tessark/terrain/ground_surface", kScene, LIGHTMAP},
    {"tessark/terrain/ground_surface_custom_map", kScene, LIGHTMAP},
    {"TMixShaders/Model2/MobileLM/TMix 3 Textures for Mobile", kScene, LIGHTMAP},
    {"TMixShaders/Model2/MobileLM/TMix 4 Textures for Mobile", kScene, LIGHTMAP},
    {"tessark/terrain/anim_leaf", kLeaves, "_MainTex _Color _Cutoff _Wind=0.5,1,0,0"},
    {"tessark/terrain/grass", kLeaves, "_MainTex _Color _Cutoff _Wind _Wave _Wavex _Wavez _Posit"},
    {"tessark/terrain/grass_lightmap", kLeaves, "_MainTex _Texture2 _Color _Cutoff _Wind _Wave _Wavex _Wavez _Posit"},
    {"tessark/water/surface_water_flow", kWater, MOVING_EFFECT},
    {"tessark/water/water_flow", kWater, MOVING_EFFECT},
    {"Hidden/scene_light/sl_diffuse", kLampScene, LAMPS},
    {"Hidden/scene_light/sl_cutout", kLampCutout, LAMPS " _Cutoff"},
    {"Hidden/scene_light/sl_ground_surface", kLampScene, LAMPS},
    {"Hidden/scene_light/sl_ground_surface_custom_map", kLampScene, LAMPS},

    {"Hidden/merge/static/diffuse", kScene, LIGHTMAP},
    {"Hidden/merge/static/cutout", kSceneCutout, LIGHTMAP " _Cutoff"},
    {"Hidden/merge/static/opaque/texture", kMergedScene, "_MainTex _ArrColor"},
    {"Hidden/merge/static/transparent/texture", kMergedClear, "_MainTex _ArrColor"},
    {"Hidden/merge/scenelight/shadow_branch_opaque", kScene, LIGHT_ARRAYS},
    {"Hidden/merge/scenelight/shadow_branch_transparent", kSceneClear, LIGHT_ARRAYS},
    {"Hidden/merge/scene_light/sl_lightmap_diffuse", kLampScene, LAMPS},
    {"Hidden/merge/scene_light/sl_lightmap_cutout", kLampCutout, LAMPS " _Cutoff"},
    {"Hidden/merge/scene_light/sl_lightmap_transparent", kSceneClear, LAMPS},

    {"tessark/particle/particle_add_color", kGlow, EFFECT},
    {"tessark/particle/particle_add_color_vertex_colored", kGlow, EFFECT},
    {"tessark/particle/particle_alpha_color", kSmoke, EFFECT},
    {"tessark/particle/particle_alpha_color_vertex_colored", kSmoke, EFFECT},
    {"tessark/particle/particle_uv_add", kMovingGlow, MOVING_EFFECT},
    {"tessark/particle/particle_uv_add_vertex_colored", kMovingGlow, MOVING_EFFECT},
    {"tessark/particle/particle_uv_alpha", kMovingSmoke, MOVING_EFFECT},
    {"tessark/particle/particle_uv_alpha_vertex_colored", kMovingSmoke, MOVING_EFFECT},
    {"Hidden/merge/particle/particle_add_color", kMergedGlow, EFFECTS},
    {"Hidden/merge/particle/particle_add_vertex_colored", kMergedGlow, EFFECTS},
    {"Hidden/merge/particle/merge_static_add_color_billboard", kMergedGlow, EFFECTS},
    {"Hidden/merge/particle/merge_static_add_vertex_billboard", kMergedGlow, EFFECTS},
    {"Hidden/merge/particle/particle_alpha_color", kMergedSmoke, EFFECTS},
    {"Hidden/merge/particle/particle_alpha_vertex_colored", kMergedSmoke, EFFECTS},
    {"Hidden/merge/particle/particle_uv_add", kMergedMovingGlow, MOVING_EFFECTS},
    {"Hidden/merge/particle/particle_uv_add_vectex_colored", kMergedMovingGlow, MOVING_EFFECTS},
    {"Hidden/merge/particle/particle_uv_alpha", kMergedMovingSmoke, MOVING_EFFECTS},
    {"Hidden/merge/particle/particle_uv_alpha_vectex_colored", kMergedMovingSmoke, MOVING_EFFECTS},
    {"tessark/other/trail_add", kTrail, "_MainTex _Color _Params"},
    {"tessark/other/chain_alpha_uvanim", kMovingSmoke, MOVING_EFFECT},

    {"tessark/2d/sprite", kPlain, "_MainTex _Color"},
    {"tessark/2d/sprite_outline", kOutlinedSprite, "_MainTex _Color _OutLineColor _Thickness"},
    {"tessark/2d/skeleton", kPlain, "_MainTex _Color _Params _WorldPos"},
    {"tessark/2d/merged", kFaded, "_MainTex"},
    {"tessark/2d/effect/view_mask", kDisc, "_MainTex _Color _Param"},

    {"tessark/other/bottom_shadow", kBlobShadow, "_MainTex _PosOffset"},
    {"tessark/screen/panes", kPanes, "_MainTex _PosOffset _UVOffset"},
    {"tessark/screen/panes_split_alpha", kSplitPanes, "_MainTex _MainTex_Alpha _PosOffset _UVOffset"},
    {"tessark/screen/tinted_panes", kTintedPanes, "_MainTex _PosOffset _UVOffset _Color"},
    {"tessark/screen/tinted_panes_split_alpha", kSplitTintedPanes,
     "_MainTex _MainTex_Alpha _PosOffset _UVOffset _Color"},
    {"tessark/screen/glyphs", kGlyphs, "_MainTex _PosUV _Color"},
    {"tessark/screen/pane", kPane, "_MainTex _PosOffset _UVOffset _Color"},
    {"tessark/screen/flat_object", kPane, "_MainTex _PosOffset=-1,-1,2,2"},
    {"tessark/screen/backdrop", kBackdropPane, "_MainTex _PosOffset=-1,1,2,-2"},
    {"tessark/screen/weather", kOverlay, "_MainTex _posoffset _alpha"},

    {"Hidden/Merger/Transparent Colored", kMergedUi, MERGED_UI},
    {"Hidden/Merger/Transparent ColoredT2", kMergedUi, MERGED_UI},
    {"Hidden/Merger/Premultiplied Colored", kMergedUiPremultiplied, MERGED_UI},
    {"Hidden/Merger/Premultiplied ColoredT2", kMergedUiPremultiplied, MERGED_UI},
    {"Hidden/Merger/Transparent Packed", kMergedUi, MERGED_UI},
    {"Hidden/Merger/Transparent PackedT2", kMergedUi, MERGED_UI},
    {"Hidden/Merger/Transparent Colored Add", kMergedUiAdd, MERGED_UI},
    {"Hidden/Merger/Transparent Colored AddT2", kMergedUiAdd, MERGED_UI},

    {"tessark/imageeffect/copy", kCopy, "_MainTex"},
    {"tessark/imageeffect/screen_gray", kGreyImage, "_MainTex _hide_ColorToIlluminance"},
    {"tessark/imageeffect/dof_gaussian", kBlur, "_MainTex _Offsets"},
    {"tessark/imageeffect/blur", kBlur, "_MainTex _Offsets"},
    {"tessark/imageeffect/equipment_atlas", kAtlas,
     "_Texture1 _Texture2 _Texture3 _Texture4 _Texture5 _UVPos1 _UVPos2 _UVPos3"},
};

/// Each has variants for one to three clipping panels and for a clipping texture.
const struct UiRow {
    const char* name;
    Blend blend;
    const char* defines;
} kUiRows[] = {
    {"Unlit/Transparent Colored", Blend::Alpha, ""},
    {"Unlit/Transparent Colored Add", Blend::Add, ""},
    {"Unlit/Premultiplied Colored", Blend::Premultiplied, "PREMULTIPLIED"},
    {"Unlit/Transparent Packed", Blend::Alpha, "PACKED"},
    {"Unlit/Text", Blend::Alpha, ""},
    {"GUI/Text Shader", Blend::Alpha, ""},
    {"Unlit/Photo", Blend::Premultiplied, "PREMULTIPLIED"},
    {"Unlit/T2/Transparent Colored_T2", Blend::Alpha, ""},
    {"Unlit/T2/Transparent Colored Add_T2", Blend::Add, ""},
    {"Unlit/T2/Premultiplied Colored_T2", Blend::Premultiplied, "PREMULTIPLIED"},
    {"Unlit/T2/Transparent Packed_T2", Blend::Alpha, "PACKED"},
};

/// What properties are where neither a material nor its shader's row says anything else than 0.
constexpr const char* kUsual =
    "_Color=1,1,1,1 _TintColor=0.5,0.5,0.5,0.5 _MMultiplier=2 _Cutoff=0.5 _DecodeConst=1 _LightMapOffset=1,1,0,0 "
    "_MainTex_ST=1,1,0,0 _Texture2_ST=1,1,0,0 _PanelAlphaMix=1,10,0,0 _ClipRange0=0,0,1,1 _ClipRange1=0,0,1,1 "
    "_ClipRange2=0,0,1,1 _ClipArgs0=1000,1000,0,1 _ClipArgs1=1000,1000,0,1 _ClipArgs2=1000,1000,0,1 "
    "_hide_ColorToIlluminance=0.299,0.587,0.114,0 _alpha=1 _posoffset=-1,-1,2,2 _UVOffset=0,0,1,1 _RimColor=1,1,1,1 "
    "_OutLineColor=0,0,0,1 _OutLineColor2=0,0,0,1 _OutLineWidth=1 _Thickness=1 "
    "_UVPos1=0.390625,0.390625,0.390625,0.390625 "
    "_UVPos2=0.640625,0.296875,1,0.43359375 _UVPos3=0.43359375,0,0,0";

/// Reads "_Name=1,2 _Other": names go to `names`, values to `values`.
void ReadProperties(std::string_view text, std::vector<PropertyId>& names, PropertySheet& values) {
    while (!text.empty()) {
        std::string_view word = text.substr(0, text.find(' '));
        text.remove_prefix(std::min(word.size() + 1, text.size()));
        std::size_t equals = word.find('=');
        PropertyId id(word.substr(0, equals));
        names.push_back(id);
        if (equals == std::string_view::npos) continue;
        std::vector<float> numbers;
        for (std::size_t at = equals; at != std::string_view::npos; at = word.find(',', at + 1))
            numbers.push_back(*ParseNumber<float>(word.substr(at + 1, word.find(',', at + 1) - at - 1)));
        values.SetFloatArray(id, numbers);
    }
}

using Recipes = std::map<std::string, ShaderRecipe, std::less<>>;

ShaderRecipe& AddRecipe(Recipes& recipes, const std::string& name, const Look& look, std::string_view properties) {
    static PropertySheet& usual = *new PropertySheet;
    if (usual.IsEmpty()) {
        std::vector<PropertyId> names;
        ReadProperties(kUsual, names, usual);
    }
    ShaderRecipe& recipe = recipes[name];
    recipe.name = name;
    recipe.queue = look.queue;
    recipe.placesItself =
        look.vertex == kPanesVertex || look.vertex == kTrailVertex || look.vertex == kMergedEffectVertex;
    ReadProperties(properties, recipe.properties, recipe.defaults);
    recipe.defaults.FallBackOn(usual);
    recipe.passes.push_back({.name = "BASE",
                             .passSwitch = "Always",
                             .vertex = look.vertex,
                             .fragment = look.fragment,
                             .defines = look.defines,
                             .blend = look.blend,
                             .cull = look.cull,
                             .depthTest = look.depthTest,
                             .depthWrite = look.depthTest && look.blend == Blend::None});
    return recipe;
}

void AddModel(Recipes& recipes, const Row& row) {
    static const ShaderPass shadow{.name = "SHADOW",
                                   .passSwitch = "Vertex",
                                   .vertex = kShadowVertex,
                                   .fragment = kShadowFragment,
                                   .blend = Blend::Alpha,
                                   .cull = Cull::None,
                                   .depthWrite = false,
                                   .once = true,
                                   .queue = kShadows};
    static const ShaderPass outline{.name = "OUTLINE",
                                    .passSwitch = "Always",
                                    .vertex = kSurfaceVertex,
                                    .fragment = kSurfaceFragment,
                                    .defines = "SOLID HULL",
                                    .cull = Cull::Front};
    std::string properties = row.properties + std::string(" _SDirection");
    std::string name = row.name;
    AddRecipe(recipes, name, row.look, properties).passes.push_back(shadow);
    AddRecipe(recipes, name + "_x_ray", kXRay, properties + " _RimColor");
    ShaderRecipe& outlined =
        AddRecipe(recipes, name + "_outline", row.look, properties + " _OutLineColor1 _OutLineColor2 _OutLineWidth");
    outlined.passes.push_back(outline);
    outlined.passes.push_back(shadow);
}

void AddUi(Recipes& recipes, const UiRow& row) {
    const std::string properties = "_MainTex _MainTex_Alpha _PanelAlphaMix", name = row.name, defines = row.defines;
    auto add = [&](const std::string& fullName, const std::string& more, const std::string& moreProperties) {
        Look look{kUiVertex, kUiFragment, "", row.blend, kClear, Cull::None, false};
        AddRecipe(recipes, fullName, look, properties + moreProperties).passes[0].defines = defines + " " + more;
    };
    add(name, "CLIPS=0", "");
    std::string clips;
    for (char level = '1'; level <= '3'; ++level) {
        char index = static_cast<char>(level - 1);
        clips = clips + " _ClipRange" + index + " _ClipArgs" + index;
        add("Hidden/" + name + " " + level, std::string("CLIPS=") + level, clips);
    }
    add("Hidden/" + name + " (TextureClip)", "CLIPS=0 TEXTURECLIP", " _ClipRange0 _ClipTex");
}

const Recipes& AllRecipes() {
    static const Recipes& recipes = [&]() -> const Recipes& {
        Recipes& made = *new Recipes;
        for (const Row& row : kRows)
            row.look.isModel ? AddModel(made, row) : void(AddRecipe(made, row.name, row.look, row.properties));
        for (const UiRow& row : kUiRows) AddUi(made, row);
        return made;
    }();
    return recipes;
}

}  // namespace

const ShaderRecipe* FindShaderRecipe(std::string_view name) {
    auto found = AllRecipes().find(name);
    return found == AllRecipes().end() ? nullptr : &found->second;
}

std::vector<std::string> ShaderNames() {
    std::vector<std::string> names;
    for (const auto& [name, recipe] : AllRecipes()) names.push_back(name);
    return names;
}

}  // namespace engine
