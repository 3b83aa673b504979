/*
 * Expands the rows of the shader tables into a map of recipes by name, once, at the first lookup.
 * AllRecipes sends each row to AddModel, AddPanel or directly to AddRecipe; the first two make
 * several recipes from one row, which differ in properties, defines and passes. AddRecipe parses
 * the row's texts and gets its passes from MakePass. Nothing changes the map afterwards, so
 * pointers from FindShaderRecipe stay good.
 */
#include "engine/graphics/ShaderRecipe.h"

#include <cstring>
#include <map>

#include "engine/strings/Convert.h"

namespace engine {
namespace {

/// What properties are where neither a material nor its shader's row says anything else than 0.
constexpr const char* kUsual =
    "_Color=1,1,1,1 _TintColor=0.5,0.5,0.5,0.5 _MMultiplier=2 _Cutoff=0.5 _DecodeConst=1 _LightMapOffset=1,1,0,0 "
    "_MainTex_ST=1,1,0,0 _Texture2_ST=1,1,0,0 _PanelAlphaMix=1,10,0,0 _ClipRange0=0,0,1,1 _ClipRange1=0,0,1,1 "
    "_ClipRange2=0,0,1,1 _ClipArgs0=1000,1000,0,1 _ClipArgs1=1000,1000,0,1 _ClipArgs2=1000,1000,0,1 "
    "_hide_ColorToIlluminance=0.299,0.587,0.114,0 _alpha=1 _posoffset=-1,-1,2,2 _UVOffset=0,0,1,1 _RimColor=1,1,1,1 "
    "_OutLineColor=0,0,0,1 _OutLineColor2=0,0,0,1 _OutLineWidth=1 _Thickness=1 "
    "_MaskTex_ST=1,1,0,0 _DetailTex_ST=1,1,0,0 "
    "_UVPos1=0.390625,0.390625,0.390625,0.390625 "
    "_UVPos2=0.640625,0.296875,1,0.43359375 _UVPos3=0.43359375,0,0,0";

/// Reads "_Name=1,2 _Other": names go to `names`, values to `values`.
void ReadProperties(std::string_view text, std::vector<PropertyId>& names, PropertySheet& values) {
    while (!text.empty()) {
        std::string_view word = text.substr(0, text.find(' '));
        // The last word has no space behind it, and remove_prefix must not go past the end, hence
        // the min.
        text.remove_prefix(std::min(word.size() + 1, text.size()));
        std::size_t equals = word.find('=');
        PropertyId id(word.substr(0, equals));
        names.push_back(id);
        // A bare name is listed as a property but gets no value here, so reading it falls through
        // to the usual values.
        if (equals == std::string_view::npos) continue;
        std::vector<float> numbers;
        // Starts at the equals sign and hops from comma to comma. For "_A=1,10" it reads "1"
        // between positions 2 and 4, then "10" from 5 on; there the missing comma gives a huge
        // length, which substr cuts to the end.
        for (std::size_t at = equals; at != std::string_view::npos; at = word.find(',', at + 1))
            numbers.push_back(*ParseNumber<float>(word.substr(at + 1, word.find(',', at + 1) - at - 1)));
        values.SetFloatArray(id, numbers);
    }
}

std::vector<std::string> Words(std::string_view text) {
    std::vector<std::string> words;
    for (std::size_t at = 0; at < text.size();) {
        // Splits at each space, so two in a row would yield an empty word. An empty text yields no
        // words.
        const std::size_t end = std::min(text.find(' ', at), text.size());
        words.emplace_back(text.substr(at, end - at));
        at = end + 1;
    }
    return words;
}

std::vector<PropertyId> Ids(std::string_view text) {
    std::vector<PropertyId> ids;
    for (const std::string& word : Words(text)) ids.emplace_back(word);
    return ids;
}

using Recipes = std::map<std::string, ShaderRecipe, std::less<>>;

// Depth is written only by passes that test it and don't blend. Fog is recognised by the text
// "Fogged(" in the fragment source, so renaming that function would silently switch fades off.
ShaderPass MakePass(const ShaderLook& look, const std::string& name, const std::string& more = "") {
    return {.name = name,
            .passSwitch = "Always",
            .vertex = look.vertex,
            .fragment = look.fragment,
            .defines = look.defines + more,
            .blend = look.blend,
            .cull = look.cull,
            .depthTest = look.depthTest,
            .depthWrite = look.depthTest && look.blend == Blend::None,
            .fades = std::strstr(look.fragment, "Fogged(") != nullptr,
            .masks = Ids(look.masks)};
}

// The row's own text wins. After that blending is asked before the queue, so a blended row counts
// as Transparent even when its queue alone would make it TransparentCutout.
const char* TypeOf(const ShaderRow& row) {
    if (*row.more.renderType) return row.more.renderType;
    if (row.look.blend != Blend::None) return "Transparent";
    return row.look.queue >= Queue::kCutout ? "TransparentCutout" : "Opaque";
}

ShaderRecipe& AddRecipe(Recipes& recipes, const ShaderRow& row, const std::string& name,
                        const std::string& moreProperties = "", const std::string& moreDefines = "") {
    // Filled at the first call and shared: each recipe's defaults keep only its address, so it has
    // to outlive them all.
    static PropertySheet& usual = *new PropertySheet;
    if (usual.IsEmpty()) {
        std::vector<PropertyId> names;
        ReadProperties(kUsual, names, usual);
    }
    // Names must differ across all tables. A second row of the same name would land in this recipe
    // and append its properties and passes to those already there. The reference survives later
    // insertions, since a std::map doesn't move its nodes.
    ShaderRecipe& recipe = recipes[name];
    recipe.name = name;
    recipe.queue = row.look.queue;
    recipe.renderType = TypeOf(row);
    recipe.replaces = Words(row.more.replaces);
    recipe.placesItself = row.look.placesItself;
    recipe.keywords = Words(row.more.keywords);
    ReadProperties(row.properties + moreProperties, recipe.properties, recipe.defaults);
    recipe.defaults.FallBackOn(usual);
    // Two passes become "BASE" with PASS=0 and "BASE1" with PASS=1. The leading space keeps the
    // word apart from the defines before it.
    for (int pass = 0; pass < row.more.passes; ++pass) {
        const std::string number = std::to_string(pass);
        recipe.passes.push_back(
            MakePass(row.look, pass == 0 ? "BASE" : "BASE" + number, moreDefines + " PASS=" + number));
    }
    return recipe;
}

// Makes a plain, an "_outline" and an "_x_ray" recipe. All three end with the same shadow pass,
// which has a switch of its own, "Vertex", so that materials can turn it off without touching the
// rest.
void AddModel(Recipes& recipes, const ShaderRow& row) {
    ShaderPass shadow = MakePass(kModelShadow, "SHADOW");
    shadow.passSwitch = "Vertex";
    shadow.where = ShaderPass::Where::Once;
    shadow.queue = kModelShadow.queue;
    const std::string name = row.name;
    AddRecipe(recipes, row, name, " _SDirection").passes.push_back(shadow);

    ShaderRecipe& outlined =
        AddRecipe(recipes, row, name + "_outline", " _SDirection _OutLineColor1 _OutLineColor2 _OutLineWidth");
    outlined.passes[0].depthWrite = true;  // the hull stays behind a clear model, too
    outlined.passes.push_back(MakePass(kModelHull, "OUTLINE"));
    outlined.passes.push_back(shadow);

    // What is solid is drawn after all walls, so that it knows what can be seen of it.
    ShaderRecipe& seenThrough = AddRecipe(recipes, row, name + "_x_ray", " _SDirection _RimColor");
    // A blended model keeps Where::All and the material's queue for its base pass, so it notes
    // nothing for the silhouette to spare.
    if (row.look.blend == Blend::None) {
        seenThrough.passes[0].where = ShaderPass::Where::Marked;
        seenThrough.passes[0].queue = Queue::kSeenThrough;
    }
    ShaderPass silhouette = MakePass(kModelSilhouette, "X_RAY");
    silhouette.where = ShaderPass::Where::Behind;
    silhouette.queue = kModelSilhouette.queue;
    seenThrough.passes.push_back(silhouette);
    seenThrough.passes.push_back(shadow);
}

void AddPanel(Recipes& recipes, const ShaderRow& row) {
    const std::string name = row.name;
    AddRecipe(recipes, row, name, "", " CLIPS=0");
    std::string clips;
    // The properties pile up from level to level: at '2' the text holds _ClipRange0, _ClipArgs0,
    // _ClipRange1 and _ClipArgs1, and the define is CLIPS=2. Properties count from 0, names and
    // defines from 1.
    for (char level = '1'; level <= '3'; ++level) {
        const char index = static_cast<char>(level - 1);
        clips = clips + " _ClipRange" + index + " _ClipArgs" + index;
        AddRecipe(recipes, row, "Hidden/" + name + " " + level, clips, std::string(" CLIPS=") + level);
    }
    AddRecipe(recipes, row, "Hidden/" + name + " (TextureClip)", " _ClipRange0 _ClipTex", " CLIPS=0 TEXTURECLIP");
}

const Recipes& AllRecipes() {
    static const Recipes& recipes = [&]() -> const Recipes& {
        Recipes& made = *new Recipes;
        for (std::span<const ShaderRow> rows :
             {ModelShaders(), SceneShaders(), EffectShaders(), RibbonShaders(), FlatShaders(), PaneShaders(),
              PanelShaders(), ImageShaders(), DepthShaders(), SkyShaders()})
            for (const ShaderRow& row : rows) {
                if (row.more.twins == Twins::Model)
                    AddModel(made, row);
                else if (row.more.twins == Twins::Panel)
                    AddPanel(made, row);
                else
                    AddRecipe(made, row, row.name);
            }
        return made;
    }();
    return recipes;
}

}  // namespace

const ShaderRecipe* FindShaderRecipe(std::string_view name) {
    // The map compares with std::less<>, so a string_view is looked up without making a
    // std::string.
    auto found = AllRecipes().find(name);
    return found == AllRecipes().end() ? nullptr : &found->second;
}

std::vector<std::string> ShaderNames() {
    std::vector<std::string> names;
    for (const auto& [name, recipe] : AllRecipes()) names.push_back(name);
    return names;
}

}  // namespace engine
