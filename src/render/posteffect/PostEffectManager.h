#pragma once

#include <map>
#include <memory>
#include <string>

#include "core/enums/WorldTypes.h"
#include "core/objects/Service.h"
#include "core/service/PostEffects.h"
#include "core/service/Provided.h"
#include "render/posteffect/PostEffect.h"
#include "render/posteffect/PostEffectPass.h"

namespace render {

/// The image effects of all worlds, by kind.
///
///     auto* effects = PostEffectManager::Instance;
///     effects->AddPostEffect(core::WorldType::eTrueWorld, core::PostEffectKind::eGray);
///     effects->RemovePostEffect(core::WorldType::eTrueWorld, core::PostEffectKind::eGray);
///
/// Cameras run them in the order in which they were added. Whether a kind is on is remembered also while there is no
/// such effect. Main thread only.
class PostEffectManager : public core::Service<PostEffectManager>, public core::PostEffects {
    ENGINE_TYPE(PostEffectManager);

public:
    PostEffectManager();

    using Kind = core::PostEffectKind;
    using World = core::WorldType;

    /// The one that is there, or a new one.
    PostEffect* AddPostEffect(World world, Kind kind);
    void RemovePostEffect(World world, Kind kind);
    /// Null for a kind that wasn't added.
    PostEffect* GetEffect(World world, Kind kind) const;
    /// Forgets the world with its switches. The components stay on its camera.
    void RemoveWorldSet(World world) { worlds_.erase(world); }

    /// Switched off, an effect leaves the picture as it is.
    void SetEffectEnabled(World world, Kind kind, bool enabled);
    /// Parameters by their names. Without the effect nothing happens.
    void SetFloat(World world, Kind kind, const std::string& name, float value);
    void SetTexture(World world, Kind kind, const std::string& name, engine::Handle<engine::Texture> texture);
    void SetTextureByResource(World world, Kind kind, const std::string& name, int resourceId);
    /// Only kept, see PostEffectPass.
    void SetPassValues(World world, Kind kind, int pass, const std::string& name, std::vector<float> values,
                       bool isFloat);

    // ---- For code that draws effects pass by pass. The cameras do that by themselves: most of these do nothing. ----

    void DeletePostEffect(World world, Kind kind) { RemovePostEffect(world, kind); }
    void CreateWorldSet(World world) { worlds_[world]; }
    PostEffectTarget* GetGroup(World) const { return nullptr; }
    bool IsEffectActive(World, Kind) const { return false; }
    std::string GetPassText(World, Kind, int /*pass*/) const { return {}; }
    const std::vector<PostEffectPass>* GetPasses(World, Kind) const { return nullptr; }
    void SetPasses(World, Kind, const std::vector<PostEffectPass>&) {}
    void SetPassArgs(World, Kind, int, int, int) {}
    void SetPassInts(World, Kind, int /*pass*/, int, int, int) {}
    void RefreshEffects(World, Kind) {}
    void SetFlag(bool) {}
    static constexpr int Layer = 5;

    void SetEnabled(Kind kind, bool enabled) override { SetEffectEnabled(World::eTrueWorld, kind, enabled); }
    void SetFloat(int world, int kind, const std::string& name, float value) override;

    void InitSingleton() override;
    void UnInitSingleton() override { worlds_.clear(); }

private:
    struct WorldSet {
        std::map<Kind, std::unique_ptr<PostEffect>> effects;
        std::map<Kind, bool> enabled;  ///< what isn't here is on
        PostEffectPasses passes;
    };
    std::map<World, WorldSet> worlds_;
    core::Provided<core::PostEffects> provided_{*this};
};

}  // namespace render
