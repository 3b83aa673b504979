#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/containers/ObjectPool.h"
#include "core/enums/RenderTypes.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Mesh.h"
#include "engine/objects/Value.h"

namespace engine {
class Animation;
class Animator;
class Collider2D;
class Component;
class Node;
class ParticleSystem;
class Renderer;
}  // namespace engine

namespace render {

class CustomAnimationController;
class GameObjectOption;
class GameObjectOptionNode;
class PickShape;

/// Owns a record, and gives it back to the pool of all of them.
struct GiveNodeBack {
    void operator()(GameObjectOptionNode* record) const noexcept;
};
using GameObjectOptionNodePtr = std::unique_ptr<GameObjectOptionNode, GiveNodeBack>;

/// What an option knows of one node: the parts that show it, and how they looked at first.
///
/// **Whose material it is.** A renderer starts with a material that it shares with others. `Mtrl()` is the renderer's
/// private copy, which the engine makes at the first change and ends after the renderer. A record ends a material only
/// when it made it itself, or was given it with SetMtrl; and that only once no renderer shows it any more, so that
/// clones keep theirs. What is passed to ReplaceMaterial stays the caller's: the record shows a copy.
///
/// Where a line below doesn't say otherwise, a change reaches the records of the same name too, each with its own
/// saved values, and passes over what has no material or no such property.
class GameObjectOptionNode : public core::PooledObject {
    ENGINE_TYPE(GameObjectOptionNode);

public:
    GameObjectOptionNode() : PooledObject(core::PoolObjectType::eGameObjectOpS, "gop") {}

    static GameObjectOptionNodePtr Take(std::string_view nodeName, GameObjectOption* owner);
    /// Keeps the component where it is one of those below, and notes how its material looks.
    void AddPart(engine::Component& component);
    /// All parts of another record and how they looked, but not its materials and names.
    void CopyParts(const GameObjectOptionNode& from);
    /// What shows the node, with its materials. The other one keeps its animations and particles.
    void MoveLookFrom(GameObjectOptionNode& from);
    /// Nothing that is drawn, animated or hit.
    bool IsEmpty() const;

    std::string nodeName;
    engine::Handle<engine::Renderer> renderer;
    engine::Handle<engine::Mesh> mesh;  ///< shared
    engine::Handle<engine::ParticleSystem> particleSystem;
    engine::Handle<engine::Animation> animation;
    engine::Handle<engine::Animator> animator;
    engine::Handle<CustomAnimationController> controller;
    engine::Handle<engine::Collider2D> collider2D;
    std::shared_ptr<PickShape> pickShape;
    /// Debugging aids that mark the bounds of the mesh and of the collider; theirs who made them.
    engine::Handle<engine::Node> meshMarker, colliderMarker;
    /// Further nodes of the same name.
    std::vector<GameObjectOptionNodePtr> sameName;

    /// Hidden by the bits that it shares with core::RenderObjectVisiableMask.
    std::uint32_t ROVMask = 0;

    /// What RestoreShader and RestoreColor bring back. Read from the shared material when the table was built.
    engine::Handle<engine::Shader> savedShader;
    int savedRenderQueue = 0;
    engine::Color savedColor = engine::kWhite;
    engine::Color tintColor{0, 0, 0, 1};
    engine::Handle<engine::Shader> solidShader;  ///< before it faded

    /// The option that made it.
    GameObjectOption* Parent() const;

    /// To be changed: what the renderer shows, as a copy of its own. Without a renderer, what SetMtrl gave.
    engine::Material* Mtrl() const;
    /// To be read: the same, but never a new copy.
    engine::Material* ShareMtrl() const;
    /// The record ends it from now on, unless it `isShared` with somebody who does. The renderer goes on showing what
    /// it did.
    void SetMtrl(engine::Handle<engine::Material> material, bool isShared = false);

    void ReplaceShader(engine::Handle<engine::Shader> shader);
    /// What RestoreShader brings back: the present one, or that from before it faded. This record alone.
    void SaveShader();
    void RestoreShader();
    /// The variant that can fade, where the shader has one; and the shader from before. This record alone.
    void SetTransparentShader();
    void RestoreSolidShader();

    void RestoreColor();
    void ResetColor();
    /// Keeps the saved alpha.
    void SetColor(engine::Color color);
    /// Keeps the current alpha, and leaves effects alone that colour themselves.
    void Tint(float red, float green, float blue);
    /// Below 1 the shader becomes the one that can fade. It stays that: see RestoreSolidShader.
    void SetAlpha(float alpha);
    void SetFlash(float value);

    void SetPropertyColor(engine::PropertyId id, engine::Color color);
    void SetPropertyValue(engine::PropertyId id, float value);
    void SetPropertyVector(engine::PropertyId id, engine::Vector4 value);
    /// These three change this record alone.
    void SetMaterialProperty(engine::PropertyId id, engine::Vector4 value);
    void SetMaterialFloat(engine::PropertyId id, float value);
    /// Takes floats, ranges, vectors of four, matrices as 16 numbers, and arrays of floats and vectors. Throws
    /// engine::ArgumentError for a value that isn't of its kind.
    void SetMaterialValue(engine::PropertyId id, const engine::Value& value, core::ShaderPropertyType kind);
    /// A float, range, vector of four or matrix. None for all else.
    engine::Value GetMaterialValue(engine::PropertyId id, core::ShaderPropertyType kind) const;

    /// False without a material; then the others of its name stay too.
    bool SetTexture(engine::PropertyId id, engine::Handle<engine::Texture> texture);
    /// Gives the texture and takes it off the material.
    engine::Handle<engine::Texture> TakeTexture(engine::PropertyId id);

    /// These change this record alone.
    void ReplaceMaterial(engine::Handle<engine::Material> material);
    void SetMesh(engine::Handle<engine::Mesh> mesh);
    /// On the mesh itself, for all who show it.
    void SetMeshBounds(engine::Vector3 min, engine::Vector3 max);
    /// On the shared material, for all who show it, where its shader has a pass "SHADOW".
    void EnableShadow(engine::Vector4 direction);
    void DisableShadow();
    void SetAnimationSpeed(float speed);
    void RestartController();

    /// The mask alone.
    void CopyTo(TrackedObject* target, bool copyFlag = false) const override;
    void Initialize() override {}
    /// Lets go of everything, as before it was taken.
    void Destroy() override;

    /// Runs it on this record, then on those of the same name.
    template <class F>
    void ForEach(F&& change) {
        change(*this);
        for (const GameObjectOptionNodePtr& other : sameName) other->ForEach(change);
    }

private:
    /// Where the material has the property.
    template <class F>
    void ChangeAll(engine::PropertyId id, F&& change);
    bool HasFaded() const;
    void SaveLook();
    void EndOwnMaterial();

    engine::Handle<GameObjectOption> parent_;
    engine::Handle<engine::Material> own_;
    bool isShared_ = false;  ///< the record doesn't end it
};

}  // namespace render
