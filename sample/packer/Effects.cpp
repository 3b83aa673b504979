#include "packer/Effects.h"

#include <algorithm>
#include <set>
#include <sstream>

#include "engine/log/Error.h"
#include "engine/strings/Convert.h"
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

struct EffectSetting {
    std::string name, text;

    std::vector<std::string> Pieces() const {
        std::vector<std::string> pieces;
        std::istringstream all(text);
        for (std::string piece; std::getline(all, piece, ',');) pieces.push_back(piece);
        return pieces;
    }
    std::vector<float> Floats(std::size_t least = 1) const {
        std::vector<float> numbers;
        for (const std::string& piece : Pieces()) {
            const auto number = engine::ParseNumber<float>(piece);
            if (!number) throw DataError(name + " wants numbers: " + text);
            numbers.push_back(*number);
        }
        if (numbers.size() < least)
            throw DataError(name + " wants " + (least == 1 ? "a number" : std::to_string(least) + " numbers"));
        return numbers;
    }
    std::vector<int> Whole() const {
        std::vector<int> numbers;
        for (float number : Floats()) numbers.push_back(static_cast<int>(number));
        return numbers;
    }
    /// Each stands for a range that begins and ends there.
    std::vector<engine::Vector2> Ranges() const {
        std::vector<engine::Vector2> ranges;
        for (float number : Floats()) ranges.push_back({number, number});
        return ranges;
    }
};
using EffectSettings = std::vector<EffectSetting>;

/// Where the nth of so many lies between 0 and 1.
float PartOf(std::size_t n, std::size_t count) {
    return count < 2 ? 0 : static_cast<float>(n) / static_cast<float>(count - 1);
}

void SetColors(const EffectSetting& setting, std::vector<engine::Gradient::ColorKey>& colorKeys,
               std::vector<engine::Gradient::AlphaKey>& alphaKeys) {
    const std::vector<std::string> colors = setting.Pieces();
    for (std::size_t i = 0; i < colors.size(); ++i) {
        const std::string& color = colors[i];
        if (color.size() != 9 || color[0] != '#' || color.find_first_not_of("0123456789abcdefABCDEF", 1) != color.npos)
            throw DataError("this is no colour with a transparency: " + color);
        const auto part = [&](std::size_t at) {
            return static_cast<float>(std::stoi(color.substr(at, 2), nullptr, 16)) / 255;
        };
        colorKeys.push_back({PartOf(i, colors.size()), {part(1), part(3), part(5), 1}});
        alphaKeys.push_back({PartOf(i, colors.size()), part(7)});
    }
}

std::vector<engine::Keyframe> ToKeys(const EffectSetting& setting) {
    const std::vector<float> values = setting.Floats();
    std::vector<engine::Keyframe> keys(values.size());
    for (std::size_t i = 0; i < values.size(); ++i) {
        keys[i].time = PartOf(i, values.size());
        keys[i].value = values[i];
    }
    return keys;
}

bool SetOfTrail(render::TrailBehaviourConstructor& trail, const EffectSetting& setting) {
    if (setting.name == "colors") {
        SetColors(setting, trail.colorKeys, trail.alphaKeys);
    } else if (setting.name == "width") {
        trail.width.keys = ToKeys(setting);
    } else {
        return false;
    }
    return true;
}

/// Each line bends in its middle.
void SetSegments(render::LinkLinesConstructor& lines, const EffectSetting& setting) {
    lines.segementNum = setting.Whole();
    lines.randomCenterPos.assign(lines.segementNum.size(), {0.5f, 0.5f});
}

bool SetOfRope(render::LinkTargetBehaviourConstructor& rope, const EffectSetting& setting) {
    if (setting.name == "segementNum")
        SetSegments(rope, setting);
    else if (setting.name == "randomWidth")
        rope.randomWidth = setting.Ranges();
    else if (setting.name == "randomHeight")
        rope.randomHeight = setting.Ranges();
    else
        return false;
    return true;
}

bool SetOfBolt(render::LightingBoltBehaviourConstructor& bolt, const EffectSetting& setting) {
    if (setting.name == "segementNum")
        SetSegments(bolt, setting);
    else if (setting.name == "randomWidth")
        bolt.randomWidth = setting.Ranges();
    else if (setting.name == "randomY")
        bolt.randomY = setting.Floats();
    else if (setting.name == "randomXZ")
        bolt.randomXZ = setting.Floats();
    else if (setting.name == "height")
        bolt.height = setting.Floats();
    else
        return false;
    return true;
}

const std::set<std::string_view> kLists = {"randomWidth", "randomHeight", "randomY", "randomXZ", "height"};

/// A field of the component itself: a number or a place.
void SetField(resource::BehaviourInst& component, const EffectSetting& setting) {
    const engine::Field* field = component.behaviourType->FindField(setting.name);
    const std::vector<float> values = setting.Floats();
    if (!field || !field->stored || values.empty()) throw DataError("the effect has no " + setting.name);
    if (values.size() == 3)
        component.fields.emplace_back(setting.name, engine::Vector3{values[0], values[1], values[2]});
    else
        component.fields.emplace_back(setting.name, static_cast<double>(values[0]));
}

template <class Constructor>
void AddEffect(TemplateWriter& writer, int node, const char* type, const EffectSettings& settings,
               bool (*set)(Constructor&, const EffectSetting&), const Numbers& numbers, std::vector<int>& needs) {
    Constructor effect;
    effect.description.behaviourType = engine::Type::Find(type);
    effect.description.name = "effect";
    for (const EffectSetting& setting : settings) {
        if (setting.name == "material") {
            effect.materialId = numbers.Resource(resource::ResType::eMaterial, setting.text);
            needs.push_back(effect.materialId);
        } else if (!set(effect, setting)) {
            SetField(effect.description, setting);
        }
    }
    // Each line of a bolt or rope has its number in every list.
    const auto lines = std::ranges::find(settings, "segementNum", &EffectSetting::name);
    for (const EffectSetting& setting : settings)
        if (lines != settings.end() && kLists.contains(setting.name) &&
            setting.Pieces().size() != lines->Pieces().size())
            throw DataError(setting.name + " needs as many numbers as segementNum");
    if (effect.materialId < 0) throw DataError("a material is missing");
    writer.AddComponent(node, effect);
}

// ---- Particles ----

/// One number, or two between which each particle has its own.
engine::CurveValue ToRange(const EffectSetting& setting) {
    const std::vector<float> values = setting.Floats();
    engine::CurveValue range(values.at(0));
    if (values.size() == 1) return range;
    range.mode = engine::CurveValue::TwoConstants;
    range.constantMax = values[1];
    return range;
}

void SetOfParticles(resource::ParticleSystemData& data, const EffectSetting& setting) {
    const std::pair<const char*, engine::CurveValue*> ranges[] = {
        {"life", &data.main.startLifetime},      {"speed", &data.main.startSpeed},
        {"size", &data.main.startSize},          {"turn", &data.main.startRotation},
        {"gravity", &data.main.gravityModifier}, {"rate", &data.emission.rateOverTime}};
    for (const auto& [name, range] : ranges)
        if (setting.name == name) return void(*range = ToRange(setting));
    if (setting.name == "burst") {
        const int count = setting.Whole().at(0);
        data.emission.bursts = {{.minCount = count, .maxCount = count}};
    } else if (setting.name == "seconds") {
        data.main.duration = setting.Floats().at(0);
        data.main.loop = false;
    } else if (setting.name == "angle") {
        data.shape.angle = setting.Floats().at(0);
        if (data.shape.angle > 90) data.shape.shapeType = engine::ShapeModule::Sphere;
    } else if (setting.name == "radius") {
        data.shape.radius = setting.Floats().at(0);
    } else if (setting.name == "strength") {
        data.multiplier = setting.Floats().at(0);
    } else if (setting.name == "area") {
        data.shape.shapeType = engine::ShapeModule::Box;
        data.shape.shapeScale = {setting.Floats(2)[0], setting.Floats(2)[1], 0};
    } else if (setting.name == "stretch") {
        data.renderMode = data.kStretched;
        data.lengthScale = setting.Floats(2)[0];
        data.velocityScale = setting.Floats(2)[1];
    } else if (setting.name == "sheet") {
        setting.Floats(2);
        const std::vector<int> tiles = setting.Whole();
        engine::SheetModule& sheet = data.textureSheetAnimation;
        sheet.enabled = true;
        sheet.numTilesX = tiles.at(0), sheet.numTilesY = tiles.at(1);
        if (tiles.size() > 2) sheet.cycleCount = tiles[2];
        sheet.frameOverTime.mode = engine::CurveValue::OneCurve;
        std::vector<engine::Keyframe> keys(2);
        keys[1].time = 1, keys[1].value = 1;
        keys[0].outTangent = keys[1].inTangent = 1;
        sheet.frameOverTime.curveMax.SetKeys(std::move(keys));
    } else if (setting.name == "lying") {
        data.renderMode = data.kLying;
    } else if (setting.name == "mesh") {
        data.renderMode = data.kMeshes;
        data.meshName = setting.text;
    } else if (setting.name == "grow") {
        data.sizeOverLifetime.enabled = true;
        data.sizeOverLifetime.size.mode = engine::CurveValue::OneCurve;
        data.sizeOverLifetime.size.curveMax.SetKeys(ToKeys(setting));
    } else if (setting.name == "colors") {
        std::vector<engine::Gradient::ColorKey> colors;
        std::vector<engine::Gradient::AlphaKey> alphas;
        SetColors(setting, colors, alphas);
        data.colorOverLifetime.enabled = true;
        data.colorOverLifetime.color.mode = engine::ColorValue::OneGradient;
        data.colorOverLifetime.color.gradientMax.SetKeys(std::move(colors), std::move(alphas));
    } else {
        throw DataError("particles have no " + setting.name);
    }
}

void AddParticles(TemplateWriter& writer, int node, const char* shader, const EffectSettings& settings,
                  const Numbers& numbers, std::vector<int>& needs) {
    resource::ParticleSystemConstructor particles;
    resource::ParticleSystemData& data = particles.data;
    data.main.simulationSpace = 1;  // they stay behind
    data.main.scalingMode = data.main.ByAll;
    data.maxParticleSize = 100;  // they may fill the view
    data.shape.radius = 0.01f;
    data.emission.rateOverTime = 0;
    data.shaderName = shader;
    data.shaderId = numbers.Shader(shader);
    data.tintColor = {0.5f, 0.5f, 0.5f, 0.5f};
    bool dissolves = false;
    for (const EffectSetting& setting : settings) {
        if (setting.name == "dissolve") {
            dissolves = true;
            data.shaderName = "tessark/particle/particle_dissolve";
            data.shaderId = numbers.Shader(data.shaderName);
            continue;
        }
        if (setting.name != "picture") {
            SetOfParticles(data, setting);
            continue;
        }
        data.hasMainTexture = true;
        data.mainTextureName = data.materialName = setting.text;
        data.mainTextureId = numbers.Resource(resource::ResType::eTex, setting.text);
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

core::Bytes MakeEffect(std::string_view text, const std::string& name, const Numbers& numbers,
                       std::vector<int>& needs) {
    resource::RegisterComponentTypes();
    render::RegisterRibbonTypes();
    TemplateWriter writer;
    const int root = writer.AddNode({.name = name});
    std::istringstream lines{std::string(text)};
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        ++number;
        std::istringstream words(line.substr(0, line.find("//")));
        std::string kind;
        if (!(words >> kind)) continue;
        try {
            EffectSettings settings;
            for (std::string word; words >> word;) {
                const std::size_t equals = word.find('=');
                if (equals == word.npos) throw DataError("a value is missing: " + word);
                settings.push_back({word.substr(0, equals), word.substr(equals + 1)});
            }
            constexpr engine::Vector3 kUp{-90, 0, 0}, kDown{90, 0, 0};
            const bool rises = kind == "sparks" || kind == "smoke";
            const int node = writer.AddNode({.name = kind,
                                             .parent = root,
                                             .eulerAngles = rises            ? kUp
                                                            : kind == "rain" ? kDown
                                                                             : engine::Vector3()});
            if (kind == "trail")
                AddEffect(writer, node, "Tessark.RenderSystem.SpeEffect.TrailBehaviour", settings, &SetOfTrail, numbers,
                          needs);
            else if (kind == "bolt")
                AddEffect(writer, node, "Tessark.RenderSystem.SpeEffect.LightingBoltBehaviour", settings, &SetOfBolt,
                          numbers, needs);
            else if (kind == "rope")
                AddEffect(writer, node, "Tessark.RenderSystem.SpeEffect.LinkTargetBehaviour", settings, &SetOfRope,
                          numbers, needs);
            else if (kind == "sparks")
                AddParticles(writer, node, "tessark/particle/particle_add_color_vertex_colored", settings, numbers,
                             needs);
            else if (kind == "smoke" || kind == "rain")
                AddParticles(writer, node, "tessark/particle/particle_alpha_color_vertex_colored", settings, numbers,
                             needs);
            else
                throw DataError("there is no effect " + kind +
                                Only({"bolt", "rain", "rope", "smoke", "sparks", "trail"}));
        } catch (const std::exception& error) {
            throw DataError("line " + std::to_string(number) + ": " + error.what());
        }
    }
    return writer.Write();
}

}  // namespace sample
