/*
 * Turns a text into a template of effects: a root node and below it one node for each line, whose
 * first word picks a row of a table. That row names the function to call, the component or shader
 * to hand to it and how the node is turned. Ribbons get a behaviour filled by the names of its own
 * fields, while particles start from defaults that the line overrules. Both add the ids of the
 * resources they use to a list that belongs to the caller. Types are registered before the first
 * line is read, since they are then found by name.
 */
#include "packer/Effects.h"

#include <algorithm>

#include "engine/log/Error.h"
#include "packer/Lines.h"
#include "packer/Names.h"
#include "render/ribbons/RibbonConstructors.h"
#include "render/ribbons/Types.h"
#include "resource/components/ParticleSystemData.h"
#include "resource/components/ScriptBehaviourConstructor.h"
#include "resource/components/Types.h"
#include "resource/template/TemplateWriter.h"

namespace sample {
namespace {

using engine::DataError;
using resource::TemplateWriter;

/// Where the nth of so many lies between 0 and 1.
float PartOf(std::size_t n, std::size_t count) {
    // A single entry lies at 0, which also avoids a division by 0. The second of three has n = 1
    // and lies at 1 / 2 = 0.5.
    return count < 2 ? 0 : static_cast<float>(n) / static_cast<float>(count - 1);
}

// Splits each colour into two keys of the same time, one for the colour and one for its alpha.
// They are added behind whatever the lists already hold.
void ReadColors(Line& line, std::vector<engine::Gradient::ColorKey>& colors,
                std::vector<engine::Gradient::AlphaKey>& alphas) {
    const std::vector<std::string> all = line.List("colors");
    for (std::size_t i = 0; i < all.size(); ++i) {
        const engine::Color color = ReadColor(all[i]);
        // The alpha is 1 here, as the real one goes into the alpha key below.
        colors.push_back({PartOf(i, all.size()), {color.r, color.g, color.b, 1}});
        alphas.push_back({PartOf(i, all.size()), color.a});
    }
}

// Spreads the values evenly from 0 to 1, so that width=0.2,1.3 gives 0.2 at 0 and 1.3 at 1.
// Tangents stay as a new key has them.
std::vector<engine::Keyframe> ReadCurve(Line& line, const char* setting) {
    const std::vector<float> values = line.Numbers(setting);
    std::vector<engine::Keyframe> keys(values.size());
    for (std::size_t i = 0; i < values.size(); ++i) {
        keys[i].time = PartOf(i, values.size());
        keys[i].value = values[i];
    }
    return keys;
}

// ---- Ribbons ----

void ReadOwn(Line& line, render::TrailBehaviourConstructor& trail) {
    // AddRibbon calls ReadOwn, and the type of its constructor picks the overload. What the line
    // doesn't name keeps the value that the constructor brings.
    if (line.Has("colors")) ReadColors(line, trail.colorKeys, trail.alphaKeys);
    if (line.Has("width")) trail.width.keys = ReadCurve(line, "width");
}

/// A number for each line of a bolt or rope.
std::vector<float> ForLines(Line& line, const char* setting) {
    // The length of segementNum says how many lines there are, and a list beside it must be just
    // as long: with segementNum=14,10 it needs two numbers. A setting that is left out gives an
    // empty list.
    const std::size_t count = line.List("segementNum").size();
    return line.Has(setting) ? line.Numbers(setting, count, count) : std::vector<float>();
}
/// The same for ranges, which begin and end there.
std::vector<engine::Vector2> RangesForLines(Line& line, const char* setting) {
    // Both ends are the same, so a range of 0.4 to 0.4 leaves nothing to chance.
    std::vector<engine::Vector2> ranges;
    for (float number : ForLines(line, setting)) ranges.push_back({number, number});
    return ranges;
}

// Fills what bolts and ropes have in common. segementNum has to be read first, because it gives
// randomCenterPos its length.
void ReadSegments(Line& line, render::LinkLinesConstructor& lines) {
    lines.segementNum = line.Numbers<int>("segementNum");
    lines.randomCenterPos.assign(lines.segementNum.size(), {0.5f, 0.5f});  // each bends in its middle
    lines.randomWidth = RangesForLines(line, "randomWidth");
}

void ReadOwn(Line& line, render::LinkTargetBehaviourConstructor& rope) {
    ReadSegments(line, rope);
    rope.randomHeight = RangesForLines(line, "randomHeight");
}

void ReadOwn(Line& line, render::LightingBoltBehaviourConstructor& bolt) {
    ReadSegments(line, bolt);
    bolt.randomY = ForLines(line, "randomY");
    bolt.randomXZ = ForLines(line, "randomXZ");
    bolt.height = ForLines(line, "height");
}

// Adds one ribbon to the node. The settings with a meaning of their own are read first, by ReadOwn
// and for the material; the rest is matched by name with the fields of the component.
template <class Constructor>
void AddRibbon(TemplateWriter& writer, int node, const char* type, Line& line, const Numbers& numbers,
               std::vector<int>& needs) {
    Constructor effect;
    resource::BehaviourInst& component = effect.description;
    // The type is dereferenced below, so it must be registered by now.
    component.behaviourType = engine::Type::Find(type);
    component.name = "effect";
    effect.materialId = numbers.Resource(resource::ResType::eMaterial, line.Text("material"));
    needs.push_back(effect.materialId);
    ReadOwn(line, effect);
    // All else are fields of the component itself: numbers and places.
    const std::set<std::string> fields = FieldsOf(*component.behaviourType);
    for (const auto& [name, text] : line.Others()) {
        if (!fields.contains(name)) continue;
        // The count of numbers decides the kind of field: srcPos=0,8,0 becomes a place, Time=4 a
        // single number.
        if (line.Numbers(name).size() == 3)
            component.fields.emplace_back(name, line.Triple(name));
        else
            component.fields.emplace_back(name, static_cast<double>(line.Number(name)));
    }
    line.Allow(fields);
    writer.AddComponent(node, effect);
}

// ---- Particles ----

/// One number, or two between which each particle has its own.
engine::CurveValue ReadRange(Line& line, const char* setting) {
    // The first number makes a constant. A second one turns it into a range: life=0.3,0.8 has 0.8
    // as its upper end.
    const std::vector<float> values = line.Numbers(setting, 1, 2);
    engine::CurveValue range(values[0]);
    if (values.size() == 1) return range;
    range.mode = engine::CurveValue::TwoConstants;
    range.constantMax = values[1];
    return range;
}

// Takes columns, rows and, if there is a third number, how often the pictures run through in a
// life.
void ReadSheet(Line& line, engine::SheetModule& sheet) {
    const std::vector<int> tiles = line.Numbers<int>("sheet", 2, 3);
    sheet.enabled = true;
    sheet.numTilesX = tiles[0], sheet.numTilesY = tiles[1];
    if (tiles.size() > 2) sheet.cycleCount = tiles[2];
    sheet.frameOverTime.mode = engine::CurveValue::OneCurve;
    // A straight line from 0 to 1: the first key stays at 0, and a slope of 1 at both ends makes
    // the pictures change at an even pace.
    std::vector<engine::Keyframe> keys(2);
    keys[1].time = 1, keys[1].value = 1;
    keys[0].outTangent = keys[1].inTangent = 1;
    sheet.frameOverTime.curveMax.SetKeys(std::move(keys));
}

// Overrules the defaults of AddParticles with what the line names. The order counts where settings
// touch the same field: `area` wins over `angle` for the shape, and `mesh` over `lying` over
// `stretch` for the way of drawing.
void ReadParticles(Line& line, resource::ParticleSystemData& data) {
    const std::pair<const char*, engine::CurveValue*> ranges[] = {
        {"life", &data.main.startLifetime},      {"speed", &data.main.startSpeed},
        {"size", &data.main.startSize},          {"turn", &data.main.startRotation},
        {"gravity", &data.main.gravityModifier}, {"rate", &data.emission.rateOverTime}};
    // Without `rate` the 0 from AddParticles stays, so that a line with `burst` alone throws that
    // burst and no steady stream.
    for (const auto& [name, range] : ranges)
        if (line.Has(name)) *range = ReadRange(line, name);
    if (line.Has("burst")) {
        const int count = line.Number<int>("burst");
        // Least and most are equal, which makes the burst exactly this big.
        data.emission.bursts = {{.minCount = count, .maxCount = count}};
    }
    if (line.Has("seconds")) {
        // A given length also ends the loop; otherwise both keep their defaults.
        data.main.duration = line.Number("seconds");
        data.main.loop = false;
    }
    data.multiplier = line.Number("strength", data.multiplier);

    data.shape.radius = line.Number("radius", data.shape.radius);
    data.shape.angle = line.Number("angle", data.shape.angle);
    // At 90 it is still a cone, at 91 a sphere.
    if (data.shape.angle > 90) data.shape.shapeType = engine::ShapeModule::Sphere;
    if (line.Has("area")) {
        data.shape.shapeType = engine::ShapeModule::Box;
        // The third length is 0, so they start on a flat area.
        data.shape.shapeScale = {line.Place("area").x, line.Place("area").y, 0};
    }

    if (line.Has("stretch")) {
        data.renderMode = data.kStretched;
        data.lengthScale = line.Place("stretch").x;
        data.velocityScale = line.Place("stretch").y;
    }
    if (line.Has("lying", "yes")) data.renderMode = data.kLying;
    if (line.Has("mesh")) {
        line.Choice("mesh", {"Cube", "Sphere", "Capsule", "Cylinder", "Plane", "Quad"});
        data.renderMode = data.kMeshes;
        data.meshName = line.Text("mesh");
    }

    if (line.Has("sheet")) ReadSheet(line, data.textureSheetAnimation);
    if (line.Has("grow")) {
        data.sizeOverLifetime.enabled = true;
        data.sizeOverLifetime.size.mode = engine::CurveValue::OneCurve;
        // The curve runs over the life of a particle: grow=0.3,1 begins at 0.3 of its size and
        // ends at the whole of it.
        data.sizeOverLifetime.size.curveMax.SetKeys(ReadCurve(line, "grow"));
    }
    if (line.Has("colors")) {
        std::vector<engine::Gradient::ColorKey> colors;
        std::vector<engine::Gradient::AlphaKey> alphas;
        ReadColors(line, colors, alphas);
        data.colorOverLifetime.enabled = true;
        data.colorOverLifetime.color.mode = engine::ColorValue::OneGradient;
        data.colorOverLifetime.color.gradientMax.SetKeys(std::move(colors), std::move(alphas));
    }
}

// Has the same parameters as AddRibbon, so that both fit into the table of kinds; the name handed
// over is a shader here. The defaults must be set before ReadParticles, which would otherwise be
// overruled by them.
void AddParticles(TemplateWriter& writer, int node, const char* shader, Line& line, const Numbers& numbers,
                  std::vector<int>& needs) {
    // This changes two things: the shader below, in place of that of the kind, and a behaviour
    // that is added after the particles.
    const bool dissolves = line.Has("dissolve", "yes");
    resource::ParticleSystemConstructor particles;
    resource::ParticleSystemData& data = particles.data;
    data.main.simulationSpace = 1;  // they stay behind
    data.main.scalingMode = data.main.ByAll;
    data.maxParticleSize = 100;  // they may fill the view
    // Nearly a point, unless the line gives a `radius`.
    data.shape.radius = 0.01f;
    data.emission.rateOverTime = 0;
    data.shaderName = dissolves ? "tessark/particle/particle_dissolve" : shader;
    data.shaderId = numbers.Shader(data.shaderName);
    data.tintColor = {0.5f, 0.5f, 0.5f, 0.5f};
    ReadParticles(line, data);
    if (line.Has("picture")) {
        data.hasMainTexture = true;
        // One name serves for the picture and for the material.
        data.mainTextureName = data.materialName = line.Text("picture");
        data.mainTextureId = numbers.Resource(resource::ResType::eTex, data.mainTextureName);
        needs.push_back(data.mainTextureId);
    }
    writer.AddComponent(node, particles);
    if (dissolves) {
        resource::ScriptBehaviourConstructor behaviour;
        behaviour.script.type = engine::Type::Find("Tessark.RenderSystem.SpeEffect.ParticleDissolutionBehaviour");
        behaviour.scriptName = "dissolve";
        writer.AddComponent(node, behaviour);
    }
}

}  // namespace

// Adds to `needs` without clearing it, so one list can serve several effects. An unknown first
// word throws before a node is made for its line.
core::Bytes MakeEffect(std::string_view text, const std::string& name, const Numbers& numbers,
                       std::vector<int>& needs) {
    resource::RegisterComponentTypes();
    render::RegisterRibbonTypes();
    TemplateWriter writer;
    const int root = writer.AddNode({.name = name});
    // A quarter turn about x, one way or the other, points the cone of the particles up or down.
    constexpr engine::Vector3 kUp{-90, 0, 0}, kDown{90, 0, 0};
    // One row for each first word that a line can have. Ribbons give no angles, and their nodes
    // stay unturned.
    constexpr struct Kind {
        std::string_view name;
        void (*add)(TemplateWriter&, int node, const char* type, Line&, const Numbers&, std::vector<int>& needs);
        const char* type;  ///< a component or a shader
        engine::Vector3 angles{};
    } kKinds[] = {
        {"trail", AddRibbon<render::TrailBehaviourConstructor>, "Tessark.RenderSystem.SpeEffect.TrailBehaviour"},
        {"bolt", AddRibbon<render::LightingBoltBehaviourConstructor>,
         "Tessark.RenderSystem.SpeEffect.LightingBoltBehaviour"},
        {"rope", AddRibbon<render::LinkTargetBehaviourConstructor>,
         "Tessark.RenderSystem.SpeEffect.LinkTargetBehaviour"},
        {"sparks", AddParticles, "tessark/particle/particle_add_color_vertex_colored", kUp},
        {"smoke", AddParticles, "tessark/particle/particle_alpha_color_vertex_colored", kUp},
        {"rain", AddParticles, "tessark/particle/particle_alpha_color_vertex_colored", kDown},
    };
    ForEachLine(text, [&](Line& line) {
        const Kind* kind = std::ranges::find(kKinds, line.Word(), &Kind::name);
        if (kind == std::end(kKinds))
            throw DataError("there is no effect " + line.Word() +
                            Only({"bolt", "rain", "rope", "smoke", "sparks", "trail"}));
        const int node = writer.AddNode({.name = line.Word(), .parent = root, .eulerAngles = kind->angles});
        kind->add(writer, node, kind->type, line, numbers, needs);
    });
    return writer.Write();
}

}  // namespace sample
