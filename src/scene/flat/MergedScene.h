#pragma once

#include <map>

#include "object/node/ObjectWrapper.h"
#include "scene/flat/MergedBackground.h"
#include "scene/flat/SceneLayerRoots.h"

namespace scene {

/// One material for each texture, which all share who show it.
class MergedMaterialCache {
public:
    MergedMaterialCache() = default;
    ~MergedMaterialCache();
    MergedMaterialCache(const MergedMaterialCache&) = delete;
    MergedMaterialCache& operator=(const MergedMaterialCache&) = delete;

    engine::Material* GetMaterial(engine::Texture& texture);

private:
    std::map<int, engine::Handle<engine::Material>> materials_;  ///< by the texture's id
};

/// A picture that stands by itself, with a layer and an order of its own.
class MergedSprite {
public:
    /// A part of the texture, in its pixels.
    MergedSprite(engine::Texture& texture, const engine::Rect& part, engine::Material* material);
    ~MergedSprite();
    MergedSprite(const MergedSprite&) = delete;
    MergedSprite& operator=(const MergedSprite&) = delete;

    engine::Node& InnerObject() const { return *node_; }
    void SetUVRect(const engine::Rect& part);
    void SetAlpha(float alpha);
    void SetLayer(core::SceneLayer2DKind layer);
    void SetOrder(int order);
    /// As if it weren't turned.
    engine::Bounds GetBounds() const;

private:
    engine::Handle<engine::Node> node_;
    engine::Handle<engine::Mesh> mesh_;
    engine::Handle<engine::Texture> texture_;
    engine::Vector2 halfSize_;
};

/// A flat scene that is put together by code: backgrounds of many pictures, pictures by themselves, and things. All of
/// it ends with the scene.
class MergedScene {
public:
    static constexpr int kMostBackgrounds = 5;

    /// The map's, which outlive it.
    explicit MergedScene(SceneLayerRoots& layers) : layers_(layers) {}
    ~MergedScene() { ReleaseEntities(); }
    MergedScene(const MergedScene&) = delete;
    MergedScene& operator=(const MergedScene&) = delete;

    /// Its number, or -1 where there are as many as there can be.
    int AddBackground(int width, int height, std::shared_ptr<MergedQuadFactory> factory = nullptr);
    int BackgroundCount() const { return static_cast<int>(backgrounds_.size()); }
    MergedBackground& GetBackground(int number) { return *backgrounds_.at(static_cast<std::size_t>(number)); }
    /// Once a frame.
    void UpdateBackgrounds();

    MergedSprite& AddSprite(engine::Texture& texture, const engine::Rect& part);
    void DestroySprite(const MergedSprite& sprite);

    /// Null for an info without a resource, and where there can't be such a thing, which is logged.
    std::shared_ptr<object::ObjectWrapper> CreateEntity(const render::DisplayInfo& info);
    void ReleaseEntity(const std::shared_ptr<object::ObjectWrapper>& entity);
    void ReleaseEntities();

    /// All but the backgrounds themselves.
    void ClearAll();

private:
    void OnEntityObjectLoaded(object::DisplayElement& element, int displayId,
                              const std::shared_ptr<engine::Record>& modelInfo);

    SceneLayerRoots& layers_;
    MergedMaterialCache materials_;
    std::vector<std::unique_ptr<MergedBackground>> backgrounds_;
    std::vector<std::unique_ptr<MergedSprite>> sprites_;
    std::vector<std::shared_ptr<object::ObjectWrapper>> entities_;
};

}  // namespace scene
