#pragma once

#include "engine/particles/ParticleModules.h"
#include "resource/stored/ComponentInst.h"

namespace engine {
class Material;
class ParticleSystem;
class ParticleSystemRenderer;
}  // namespace engine

namespace resource {

/// A particle system as it is stored, with its renderer and material. It owns the material that it makes.
class ParticleSystemData : public engine::ParticleModules, public engine::ParticleLook {
public:
    bool rendererEnabled = true;
    std::string meshName;  ///< of a primitive, where there is no other mesh
    int meshId = -1;       ///< a place among the template's meshes

    std::string materialName, shaderName, mainTextureName;
    int shaderId = -1, mainTextureId = -1;
    bool hasMainTexture = false;
    engine::Vector2 mainTextureOffset, mainTextureScale{1, 1};
    engine::Vector4 tintColor{1, 1, 1, 1};
    float multiplier = 1;

    ParticleSystemData() = default;
    ParticleSystemData(const ParticleSystemData&) = delete;
    ParticleSystemData& operator=(const ParticleSystemData&) = delete;

    /// False for a shape that isn't supported, which is logged.
    bool Load(core::QelmarStream& stream) { return TransferAll(stream); }
    void Write(core::QelmarStream& stream) { TransferAll(stream); }

    // Parts of a record that stand alone.
    bool LoadShape(core::QelmarStream& stream) { return TransferShape(stream); }
    void LoadMaterial(core::QelmarStream& stream) { TransferMaterial(stream); }

    /// All but what belongs to the renderer, and the material.
    void Instantiate(engine::ParticleSystem& system);
    void ApplyRenderer(engine::ParticleSystem& system, const RelatedResources* resources,
                       const MeshGetter& getMesh) const;
    /// A new material, which the record owns. ApplyMaterial then fills it.
    void MakeMaterial(engine::ParticleSystemRenderer& renderer);
    void ApplyMaterial(engine::ParticleSystemRenderer& renderer, const RelatedResources* resources) const;
    /// Ends the material.
    void Destroy();

    /// The settings of one that stands already, but for meshes that are no primitives. `idOf` gives the numbers
    /// of its shader and texture.
    void Take(engine::ParticleSystem& system, const engine::Delegate<int(const engine::Object&)>& idOf);

private:
    bool TransferAll(core::QelmarStream& stream);
    void TransferMain(core::QelmarStream& stream);
    void TransferEmission(core::QelmarStream& stream);
    bool TransferShape(core::QelmarStream& stream);
    /// What changes while a particle lives.
    void TransferLifetimes(core::QelmarStream& stream);
    void TransferSheet(core::QelmarStream& stream);
    void TransferRenderer(core::QelmarStream& stream);
    void TransferMaterial(core::QelmarStream& stream);
    engine::Handle<engine::Mesh> FindMesh(const engine::ParticleSystem& system, const MeshGetter& getMesh) const;

    engine::Handle<engine::Material> material_;
};

class ParticleSystemConstructor : public ComponentConstructor {
    ENGINE_TYPE(ParticleSystemConstructor);

public:
    ParticleSystemData data;

    bool BindRelatedResources(const std::shared_ptr<const RelatedResources>& resources) override;
    engine::Component* Instantiate(engine::Node& node, core::CameraLayer layer, InstantiateContext& context) override;
    void PostInstantiate(InstantiateContext& context) override;
    NodeComponentType GooCompType() const override { return NodeComponentType::eParticleSystem; }
    void Destroy() override { data.Destroy(); }

protected:
    bool CustomData(core::QelmarStream& stream) override;

private:
    std::shared_ptr<const RelatedResources> resources_;
};

namespace ParticleLoader {

/// Reads a stored particle system into one that is there already. Meshes are resources here, and 0 asks for the
/// primitive. False for a shape that isn't supported; then nothing has changed.
bool Load(engine::ParticleSystem& system, core::QelmarStream& stream, const RelatedResources* resources);

// Its pieces. The renderer gets a material of its own.
engine::CurveValue ReadCurveValue(core::QelmarStream& stream);
engine::ColorValue ReadColorValue(core::QelmarStream& stream);
engine::Gradient ReadGradient(core::QelmarStream& stream);
bool LoadEmitShape(engine::ParticleSystem& system, core::QelmarStream& stream);
void LoadMaterial(engine::ParticleSystemRenderer& renderer, core::QelmarStream& stream,
                  const RelatedResources* resources);
/// "root/child/object", for messages.
std::string GetHierarchyPath(const engine::ParticleSystem& system);

}  // namespace ParticleLoader
}  // namespace resource
