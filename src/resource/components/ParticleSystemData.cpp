/*
 * Carries the settings of a particle system between a stream, a record and a live component. One
 * set of transfer functions both reads and writes, so the order of their calls is the stored
 * layout, and a flag or mode goes ahead of the fields that hang on it. A filled record is applied
 * in two steps: Instantiate copies the modules and makes the material, then ApplyRenderer sets the
 * look, mesh and texture, which need related resources. Templates take these steps in separate
 * calls, while ParticleLoader takes both at once on a system that stands already. The record owns
 * its material until Destroy.
 */
#include "resource/components/ParticleSystemData.h"

#include "core/log/FrameworkLog.h"
#include "core/service/Provided.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Primitives.h"
#include "engine/graphics/Texture.h"
#include "engine/log/Log.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/particles/ParticleSystemRenderer.h"
#include "engine/scene/Node.h"
#include "resource/questions/ShaderRegistry.h"
#include "resource/stored/Transfer.h"
#include "resource/template/TemplateInsts.h"

namespace resource {
namespace {

using core::FrameworkLog;
using core::QelmarStream;
using engine::ColorValue;
using engine::Curve;
using engine::CurveValue;
using engine::Gradient;
using engine::Material;
using engine::Node;
using engine::ShapeModule;

// ---- Curves and colours ----

void TransferWrap(QelmarStream& stream, engine::MotionWrap& wrap) {
    // The enum passes through an int because TransferShort works on a number held in a variable.
    int number = static_cast<int>(wrap);
    TransferShort(stream, number);
    wrap = static_cast<engine::MotionWrap>(number);
}

// The keys are moved through a copy, which goes back into the curve on reading alone; writing
// leaves the curve's keys as they are. The wrap mode after the last key is stored ahead of the one
// before the first.
void TransferCurve(QelmarStream& stream, Curve& curve) {
    std::vector<engine::Keyframe> keys = curve.Keys();
    TransferShortList(stream, keys, [&](engine::Keyframe& key) {
        Transfer(stream, key.inTangent, key.outTangent, key.inWeight, key.outWeight);
        TransferShort(stream, key.weightedMode);
        Transfer(stream, key.time, key.value);
    });
    if (stream.IsRead()) curve.SetKeys(std::move(keys));
    TransferWrap(stream, curve.postWrapMode);
    TransferWrap(stream, curve.preWrapMode);
}

// Colour keys are stored without their alpha, since transparency has a key list of its own with
// its own times. The lists needn't be equally long.
void TransferGradient(QelmarStream& stream, Gradient& gradient) {
    bool isFixed = gradient.mode == Gradient::Mode::Fixed;
    std::vector<Gradient::AlphaKey> alphas = gradient.AlphaKeys();
    std::vector<Gradient::ColorKey> colors = gradient.ColorKeys();
    // The mode is stored as one flag, so whatever isn't Fixed comes back as Blend.
    Transfer(stream, isFixed);
    TransferShortList(stream, alphas, [&](auto& key) { Transfer(stream, key.time, key.alpha); });
    TransferShortList(stream, colors,
                      [&](auto& key) { Transfer(stream, key.time, key.color.r, key.color.g, key.color.b); });
    // The gradient changes on reading alone; for writing, the copies have served their purpose
    // here.
    if (!stream.IsRead()) return;
    gradient.mode = isFixed ? Gradient::Mode::Fixed : Gradient::Mode::Blend;
    gradient.SetKeys(std::move(colors), std::move(alphas));
}

}  // namespace

// The mode comes first and tells which fields follow: Constant is followed by constantMax alone,
// TwoConstants by constantMax and constantMin. A mode outside the four has nothing after it. The
// unnamed namespace is closed before this because a specialisation must stand in a namespace that
// encloses its template.
template <>
struct Stored<CurveValue> {
    static void Transfer(QelmarStream& stream, CurveValue& value) {
        // A mode fills just some of the fields. Without this reset, reading a Constant into a
        // value that held two curves would leave those curves in it.
        if (stream.IsRead()) value = {};
        TransferShort(stream, value.mode);
        switch (value.mode) {
            case CurveValue::Constant:
                return resource::Transfer(stream, value.constantMax);
            case CurveValue::OneCurve:
                resource::Transfer(stream, value.curveMultiplier);
                return TransferCurve(stream, value.curveMax);
            // The upper curve is stored before the lower one, and so are the constants below. Two
            // colours or gradients go the other way round, so the orders can't be made alike
            // without breaking stored data.
            case CurveValue::TwoCurves:
                resource::Transfer(stream, value.curveMultiplier);
                TransferCurve(stream, value.curveMax);
                return TransferCurve(stream, value.curveMin);
            case CurveValue::TwoConstants:
                return resource::Transfer(stream, value.constantMax, value.constantMin);
        }
    }
};

// Works like the one for CurveValue: the mode, then what that mode needs.
template <>
struct Stored<ColorValue> {
    static void Transfer(QelmarStream& stream, ColorValue& value) {
        if (stream.IsRead()) value = {};
        TransferShort(stream, value.mode);
        switch (value.mode) {
            case ColorValue::OneColor:
                return resource::Transfer(stream, value.colorMax);
            // Both modes use a single gradient, kept in gradientMax; just the mode tells them
            // apart.
            case ColorValue::OneGradient:
            case ColorValue::RandomColor:
                return TransferGradient(stream, value.gradientMax);
            // Lower before upper, unlike the pairs of CurveValue.
            case ColorValue::TwoColors:
                return resource::Transfer(stream, value.colorMin, value.colorMax);
            case ColorValue::TwoGradients:
                TransferGradient(stream, value.gradientMin);
                return TransferGradient(stream, value.gradientMax);
        }
    }
};

namespace {

/// Some modes let it change over time.
void TransferSpeed(QelmarStream& stream, int mode, CurveValue& speed) {
    // In other modes the stream holds no speed, and on reading the field keeps what it had.
    // Reading one regardless would shift whatever comes after it.
    constexpr int kLoop = 1, kPingPong = 2;
    if (mode == kLoop || mode == kPingPong) Transfer(stream, speed);
}

// Climbs to the root by recursion before adding its own name, so the outermost name comes first. A
// node without a parent gives its bare name.
std::string PathOf(const engine::Transform& transform) {
    const engine::Transform* parent = transform.Parent();
    return (parent ? PathOf(*parent) + "/" : "") + transform.GetNode().name;
}

// Just writes the message, which differs by kind of shape; it is TransferShape that ends the
// reading. The first three numbers are logged as errors, the others as warnings. The std::string
// in the sums is needed, as two char pointers can't be added.
void RefuseShape(int type) {
    constexpr const char* kWhere = "ParticleSystemData.LoadEmitShape ";
    switch (type) {
        case 6:
        case 13:
        case 14:
            return engine::Log::Error(kWhere + std::string("目前不支持 Mesh 类型！"));
        case 1:
        case 3:
        case 7:
        case 9:
        case 11:
            return FrameworkLog::Warning(kWhere + std::string("类型已弃用，请检查效果，并重新保存Prefab！") +
                                         std::to_string(type));
        case 17:
            return FrameworkLog::Warning(kWhere + std::string("目前不支持 Donut 类型！"));
        default:
            FrameworkLog::Warning(kWhere + std::string("Undef Type，请检查效果kq是否符合预期，并重新保存Prefab！") +
                                  std::to_string(type));
    }
}

// The order must follow engine::Primitive, as the index is cast to it: "Capsule" stands at index 2
// and so asks for the primitive numbered 2.
constexpr const char* kPrimitiveNames[] = {"Cube", "Sphere", "Capsule", "Cylinder", "Plane", "Quad"};

}  // namespace

// ---- The record ----

bool ParticleSystemData::TransferAll(QelmarStream& stream) {
    // The parts follow one another without marks or lengths, so reordering these calls makes
    // existing records unreadable.
    TransferMain(stream);
    TransferEmission(stream);
    Transfer(stream, shape.enabled);
    // A refused shape ends the transfer at once: how many fields it has isn't known, so the start
    // of the next part can't be found. Main and emission are filled by then, hence a record that
    // failed to load must not be applied.
    if (shape.enabled && !TransferShape(stream)) return false;
    TransferLifetimes(stream);
    // An optional part that is off takes up its flag and nothing more.
    Transfer(stream, textureSheetAnimation.enabled);
    if (textureSheetAnimation.enabled) TransferSheet(stream);
    Transfer(stream, rendererEnabled);
    if (rendererEnabled) TransferRenderer(stream);
    // Stands outside the renderer's flag: the material is stored for a disabled renderer too, and
    // ApplyRenderer likewise applies it in both cases.
    TransferMaterial(stream);
    return true;
}

void ParticleSystemData::TransferMain(QelmarStream& stream) {
    Transfer(stream, main.duration, main.loop, main.prewarm, main.startDelay, main.startLifetime, main.startSpeed);
    // The flag goes first because it decides whether three sizes or a single one follow. The
    // rotation below works the same way. On reading, the fields of the branch not taken keep their
    // former values.
    Transfer(stream, main.startSize3D);
    if (main.startSize3D)
        Transfer(stream, main.startSizeX, main.startSizeY, main.startSizeZ);
    else
        Transfer(stream, main.startSize);
    Transfer(stream, main.startRotation3D);
    if (main.startRotation3D)
        Transfer(stream, main.startRotationX, main.startRotationY, main.startRotationZ);
    else
        Transfer(stream, main.startRotation);
    Transfer(stream, main.startColor, main.gravityModifier);
    TransferShort(stream, main.simulationSpace);
    Transfer(stream, main.simulationSpeed, main.useUnscaledTime);
    TransferShort(stream, main.scalingMode);
    Transfer(stream, main.playOnAwake);
    TransferShort(stream, main.emitterVelocityMode);
    TransferShort(stream, main.maxParticles);
    Transfer(stream, main.useAutoRandomSeed);
}

// Emission has no flag in the stream, unlike the modules that follow it, so its rates and burst
// list are there in each record.
void ParticleSystemData::TransferEmission(QelmarStream& stream) {
    Transfer(stream, emission.rateOverTime, emission.rateOverDistance);
    TransferShortList(stream, emission.bursts, [&](engine::ParticleBurst& burst) {
        Transfer(stream, burst.time);
        TransferShort(stream, burst.minCount);
        TransferShort(stream, burst.maxCount);
        Transfer(stream, burst.cycleCount, burst.repeatInterval);
    });
}

bool ParticleSystemData::TransferShape(QelmarStream& stream) {
    // Shared by cones and circles. The mode has to come before the speed, as it decides whether
    // there is one. A cone with arcMode 1 is stored as type, angle, radius, arc, length, arcMode,
    // arcSpeed, arcSpread, radiusThickness; with arcMode 0 the arcSpeed is missing.
    auto transferArc = [&] {
        TransferShort(stream, shape.arcMode);
        TransferSpeed(stream, shape.arcMode, shape.arcSpeed);
        Transfer(stream, shape.arcSpread, shape.radiusThickness);
    };
    TransferShort(stream, shape.shapeType);
    switch (shape.shapeType) {
        case ShapeModule::Sphere:
        case ShapeModule::Hemisphere:
            Transfer(stream, shape.radius, shape.radiusThickness);
            break;
        case ShapeModule::Cone:
        case ShapeModule::ConeVolume:
            Transfer(stream, shape.angle, shape.radius, shape.arc, shape.length);
            transferArc();
            break;
        case ShapeModule::Circle:
            Transfer(stream, shape.radius, shape.arc);
            transferArc();
            break;
        case ShapeModule::Box:
        case ShapeModule::BoxShell:
        case ShapeModule::BoxEdge:
            Transfer(stream, shape.shapeScale);
            break;
        // Here radiusMode decides on radiusSpeed, as arcMode does on arcSpeed.
        case ShapeModule::Edge:
            Transfer(stream, shape.radius);
            TransferShort(stream, shape.radiusMode);
            TransferSpeed(stream, shape.radiusMode, shape.radiusSpeed);
            Transfer(stream, shape.radiusSpread);
            break;
        // Nothing past the type number has been transferred at this point.
        default:
            RefuseShape(shape.shapeType);
            return false;
    }
    // This tail is common to the supported shapes and follows their own fields.
    Transfer(stream, shape.alignToDirection, shape.randomDirectionAmount, shape.sphericalDirectionAmount);
    return true;
}

void ParticleSystemData::TransferLifetimes(QelmarStream& stream) {
    engine::VelocityModule& velocity = velocityOverLifetime;
    Transfer(stream, velocity.enabled);
    if (velocity.enabled) {
        TransferShort(stream, velocity.velocitySpace);
        Transfer(stream, velocity.velocityX, velocity.velocityY, velocity.velocityZ);
    }
    engine::LimitVelocityModule& limit = limitVelocityOverLifetime;
    Transfer(stream, limit.enabled);
    // The limit is stored in full whatever separateAxes says, in contrast to size and rotation
    // below.
    if (limit.enabled) Transfer(stream, limit.separateAxes, limit.limit, limit.dampen);
    Transfer(stream, colorOverLifetime.enabled);
    if (colorOverLifetime.enabled) Transfer(stream, colorOverLifetime.color);
    engine::SizeModule& size = sizeOverLifetime;
    Transfer(stream, size.enabled);
    if (size.enabled) {
        Transfer(stream, size.separateAxes);
        // Either three axes or the one common size, not both.
        if (size.separateAxes)
            Transfer(stream, size.sizeX, size.sizeY, size.sizeZ);
        else
            Transfer(stream, size.size);
    }
    engine::RotationModule& rotation = rotationOverLifetime;
    Transfer(stream, rotation.enabled);
    if (rotation.enabled) {
        Transfer(stream, rotation.separateAxes);
        // Z is stored in both cases, since it also serves as the single angle. With separate axes
        // the stream holds X, Y, Z; without them just Z.
        if (rotation.separateAxes) Transfer(stream, rotation.rotationX, rotation.rotationY);
        Transfer(stream, rotation.rotationZ);
    }
}

void ParticleSystemData::TransferSheet(QelmarStream& stream) {
    constexpr int kSingleRow = 1;
    engine::SheetModule& sheet = textureSheetAnimation;
    Transfer(stream, sheet.numTilesX, sheet.numTilesY);
    TransferByte(stream, sheet.sheetAnimation);
    // A row is stored just for the single-row mode, and its index just where it isn't picked at
    // random. Otherwise rowIndex keeps the value it had.
    if (sheet.sheetAnimation == kSingleRow) {
        Transfer(stream, sheet.useRandomRow);
        if (!sheet.useRandomRow) TransferByte(stream, sheet.rowIndex);
    }
    Transfer(stream, sheet.frameOverTime, sheet.startFrame, sheet.cycleCount, sheet.flipU, sheet.flipV);
}

void ParticleSystemData::TransferRenderer(QelmarStream& stream) {
    TransferShort(stream, renderMode);
    // The mode picks the fields. A stretched renderer, for example, stores the normal direction
    // and size limits, then its three scales, but no alignment; kDrawsNothing goes straight on to
    // sorting and pivot.
    if (renderMode == kMeshes)
        Transfer(stream, meshName, meshId);
    else if (renderMode != kDrawsNothing)
        Transfer(stream, normalDirection, minParticleSize, maxParticleSize);
    if (renderMode == kMeshes || renderMode == kCards) TransferShort(stream, alignment);
    if (renderMode == kStretched) Transfer(stream, cameraVelocityScale, lengthScale, velocityScale);
    TransferShort(stream, sortMode);
    Transfer(stream, sortingFudge, pivot);
}

void ParticleSystemData::TransferMaterial(QelmarStream& stream) {
    // The ids find the shader and the texture. Their names are kept for the error messages, while
    // materialName also becomes the name of the new material.
    Transfer(stream, materialName, shaderName, shaderId, hasMainTexture);
    if (hasMainTexture) Transfer(stream, mainTextureName, mainTextureId, mainTextureOffset, mainTextureScale);
    Transfer(stream, tintColor, multiplier);
}

// ---- The component ----

void ParticleSystemData::Instantiate(engine::ParticleSystem& system) {
    Node& node = system.GetNode();
    // The node is off while its settings are exchanged, so that the system isn't active with half
    // of them. Its own flag is put back afterwards, and a node that was inactive stays so.
    const bool wasActive = node.ActiveSelf();
    node.SetActive(false);
    // The cast limits the assignment to the modules, the part that record and component have in
    // common. The renderer's look is left to ApplyRenderer.
    static_cast<engine::ParticleModules&>(system) = *this;
    MakeMaterial(system.GetRenderer());
    node.SetActive(wasActive);
}

void ParticleSystemData::MakeMaterial(engine::ParticleSystemRenderer& renderer) {
    engine::Handle<engine::Shader> shader = core::Ask<ShaderRegistry>().GetShader(shaderId);
    if (!shader)
        engine::Log::Error("ParticleLoader.LoadMaterial Shader = null , " + materialName + " , " + shaderName + " , " +
                           std::to_string(shaderId));
    // The record holds one material at a time, so the one from an earlier call ends here, before
    // its handle is overwritten.
    Destroy();
    material_ = engine::Create<Material>(shader.Get());
    material_->name = materialName;
    // Set as shared, so the renderer uses the record's own material and ApplyMaterial can reach
    // that same object through SharedMaterial.
    renderer.SetSharedMaterial(material_);
}

// Comes after Instantiate, whose MakeMaterial gives the renderer the material that is filled at
// the end. A disabled renderer gets neither look nor mesh here, but its material is still
// completed.
void ParticleSystemData::ApplyRenderer(engine::ParticleSystem& system, const RelatedResources* resources,
                                       const MeshGetter& getMesh) const {
    engine::ParticleSystemRenderer& renderer = system.GetRenderer();
    renderer.SetEnabled(rendererEnabled);
    if (rendererEnabled) {
        static_cast<engine::ParticleLook&>(renderer) = *this;
        // Where FindMesh gives none, this step leaves renderer.mesh alone.
        if (renderMode == kMeshes)
            if (engine::Handle<engine::Mesh> mesh = FindMesh(system, getMesh)) {
                mesh->Upload(false);  // its lists are read for each picture
                renderer.mesh = mesh;
            }
    }
    ApplyMaterial(renderer, resources);
}

// An id other than -1 goes to the getter, and its answer is returned as it is, even if empty. With
// -1 the name is looked up among the primitives, so "Sphere" gives kind 1. What remains is logged
// with the object's path: an unknown name, or an id such as 5 without a getter.
engine::Handle<engine::Mesh> ParticleSystemData::FindMesh(const engine::ParticleSystem& system,
                                                          const MeshGetter& getMesh) const {
    if (meshId != -1 && getMesh) return getMesh(meshId);
    if (meshId == -1)
        for (int kind = 0; kind < static_cast<int>(std::size(kPrimitiveNames)); ++kind)
            if (meshName == kPrimitiveNames[kind]) return SharedPrimitive(static_cast<engine::Primitive>(kind));
    const std::string path = PathOf(system.GetTransform());
    engine::Log::Error(meshId == -1 ? path + " ，ParticleLoader.Load Invalid，meshName = " + meshName
                                    : path + " ，ParticleLoader.Load Invalid ShootModelResource，meshName = " +
                                          meshName + "， id = " + std::to_string(meshId));
    return nullptr;
}

void ParticleSystemData::ApplyMaterial(engine::ParticleSystemRenderer& renderer,
                                       const RelatedResources* resources) const {
    // The settings go into whatever material the renderer shares, so MakeMaterial has to run
    // first; without a material there is nothing to fill.
    Material* material = renderer.SharedMaterial();
    if (!material) return;
    if (hasMainTexture) {
        // Without resources the iterator is a mere placeholder. The condition below tests
        // `resources` first, so the placeholder isn't compared with anything.
        auto texture = resources ? resources->find(mainTextureId) : RelatedResources::const_iterator();
        if (resources && texture != resources->end())
            material->SetMainTexture(InstanceOf<engine::Texture>(*texture->second));
        else
            engine::Log::Error("ParticleLoader.LoadMaterial Invalid TextureResource " + mainTextureName +
                               ", id = " + std::to_string(mainTextureId));
        // Offset and scale are set even if the texture wasn't found and only the error was logged.
        material->SetTextureOffset("_MainTex", mainTextureOffset);
        material->SetTextureScale("_MainTex", mainTextureScale);
    }
    material->SetVector("_TintColor", tintColor);
    material->SetFloat("_MMultiplier", multiplier);
}

// Renderers set up by MakeMaterial share this material, so call it once they are done with it or
// have a copy of their own.
void ParticleSystemData::Destroy() {
    engine::DestroyImmediate(material_);
}

// The reverse of Instantiate and ApplyRenderer together. It expects a fresh record: where the
// system has no material, shader, texture or primitive mesh, the matching fields aren't reset but
// keep what they held.
void ParticleSystemData::Take(engine::ParticleSystem& system,
                              const engine::Delegate<int(const engine::Object&)>& idOf) {
    static_cast<engine::ParticleModules&>(*this) = system;
    const engine::ParticleSystemRenderer& renderer = system.GetRenderer();
    rendererEnabled = renderer.IsEnabled();
    static_cast<engine::ParticleLook&>(*this) = renderer;
    // The mesh is compared with the shared primitives as an object, not by its shape or name. One
    // that matches none leaves meshName unset, and meshId isn't touched at all.
    if (const engine::Mesh* mesh = renderer.mesh.Get())
        for (int kind = 0; kind < static_cast<int>(std::size(kPrimitiveNames)); ++kind)
            if (mesh == SharedPrimitive(static_cast<engine::Primitive>(kind))) meshName = kPrimitiveNames[kind];

    // SharedMaterial looks at the material in place, where GetMaterial would give the renderer a
    // copy just for being read.
    const Material* material = renderer.SharedMaterial();
    if (!material) return;
    materialName = material->name;
    if (const engine::Shader* shader = material->GetShader()) {
        shaderName = shader->name;
        shaderId = idOf(*shader);
    }
    if (const engine::Texture* texture = material->MainTexture()) {
        hasMainTexture = true;
        mainTextureName = texture->name;
        mainTextureId = idOf(*texture);
        mainTextureOffset = material->GetTextureOffset("_MainTex");
        mainTextureScale = material->GetTextureScale("_MainTex");
    }
    tintColor = material->GetVector("_TintColor");
    multiplier = material->GetFloat("_MMultiplier");
}

// ---- Constructor and loader ----

ENGINE_DEFINE(ParticleSystemConstructor, ComponentConstructor,
              "Tessark.ResourceSystem.Instantiater.EngineObjectInst.OutterConstructor.ParticleSystemConstructor") {}

// Reading can fail on the shape, and that result is passed on; writing reports success.
bool ParticleSystemConstructor::CustomData(QelmarStream& stream) {
    if (stream.IsRead()) return data.Load(stream);
    data.Write(stream);
    return true;
}

// Kept for PostInstantiate, which looks up the main texture. The shared pointer keeps the
// resources alive until then.
bool ParticleSystemConstructor::BindRelatedResources(const std::shared_ptr<const RelatedResources>& resources) {
    resources_ = resources;
    return true;
}

engine::Component* ParticleSystemConstructor::Instantiate(Node& node, core::CameraLayer, InstantiateContext&) {
    auto* system = node.AddComponent<engine::ParticleSystem>();
    data.Instantiate(*system);
    // Paused last, after data.Instantiate has put the node's active state back, as the renderer's
    // look and texture don't arrive before PostInstantiate.
    system->Pause();
    return system;
}

void ParticleSystemConstructor::PostInstantiate(InstantiateContext& context) {
    // The component is looked up by its id in the context, and if it isn't found there is nothing
    // to apply.
    if (auto* system = context.Find<engine::ParticleSystem>(componentId))
        data.ApplyRenderer(*system, resources_.get(), meshGetter_);
}

bool ParticleLoader::Load(engine::ParticleSystem& system, QelmarStream& stream, const RelatedResources* resources) {
    ParticleSystemData data;
    // The stream is read into a separate record first, so a refused shape returns before the
    // system is touched.
    if (!data.Load(stream)) return false;
    // FindMesh takes -1 alone as the sign for a primitive, so the 0 used here is turned into it.
    if (data.meshId == 0) data.meshId = -1;
    MeshGetter getMesh;
    // The getter stays empty if the id isn't among the resources. FindMesh then tries the
    // primitives for -1 and logs another id, so `at` isn't asked for a missing one. The lambda
    // holds a reference to `resources`, which is fine as it is used before this function returns.
    if (resources && resources->contains(data.meshId))
        getMesh = [&](int id) { return InstanceOf<engine::Mesh>(*resources->at(id)); };
    // The order matters: Instantiate makes the material, ApplyRenderer fills it, GetMaterial
    // copies it, and Destroy ends the record's own. Copied earlier, it would lack texture and
    // colours; destroyed earlier, there would be nothing to copy.
    data.Instantiate(system);
    data.ApplyRenderer(system, resources, getMesh);
    system.GetRenderer().GetMaterial();  // a copy of its own, which ends with it
    data.Destroy();
    return true;
}

CurveValue ParticleLoader::ReadCurveValue(QelmarStream& stream) {
    CurveValue value;
    Transfer(stream, value);
    return value;
}
engine::ColorValue ParticleLoader::ReadColorValue(QelmarStream& stream) {
    engine::ColorValue value;
    Transfer(stream, value);
    return value;
}
Gradient ParticleLoader::ReadGradient(QelmarStream& stream) {
    Gradient gradient;
    TransferGradient(stream, gradient);
    return gradient;
}

bool ParticleLoader::LoadEmitShape(engine::ParticleSystem& system, QelmarStream& stream) {
    ParticleSystemData data;
    // The stream starts at the shape's type here, without the flag that a full record has before
    // it, so the module is switched on by hand. The system's shape is replaced after a successful
    // read alone.
    data.shape.enabled = true;
    if (!data.LoadShape(stream)) return false;
    system.shape = data.shape;
    return true;
}

void ParticleLoader::LoadMaterial(engine::ParticleSystemRenderer& renderer, QelmarStream& stream,
                                  const RelatedResources* resources) {
    ParticleSystemData data;
    data.LoadMaterial(stream);
    // Follows the same order as Load: make, fill, copy, then end the record's own material.
    data.MakeMaterial(renderer);
    data.ApplyMaterial(renderer, resources);
    renderer.GetMaterial();
    data.Destroy();
}

std::string ParticleLoader::GetHierarchyPath(const engine::ParticleSystem& system) {
    return PathOf(system.GetTransform());
}

}  // namespace resource
