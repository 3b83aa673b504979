#pragma once

#include <map>
#include <utility>

#include "core/enums/WorldTypes.h"
#include "core/objects/Service.h"
#include "engine/graphics/RenderTexture.h"
#include "engine/render/Camera.h"
#include "object/info/DisplayElement.h"
#include "resource/items/ResourceRef.h"
#include "scene/things/TerrainElementData.h"

namespace engine {
class Collider2D;
}
namespace object {
class ObjectWrapper;
}

namespace scene {

struct TerrainElementCreateInfo {
    int dataId = 0;
    core::WorldType world = core::WorldType::eTrueWorld;
    bool isShown = true, isActive = true;
    engine::Vector3 position{};
    float yaw = 0;        ///< degrees
    int optionValue = 0;  ///< its place among others that are drawn
    core::LayerId layer = core::LayerId::eCL_Default;
    object::DisplayCreateCallback onCreated{};
    render::ShapeData::ColliderTriggerHandler firstHandler{}, secondHandler{}, thirdHandler{};  ///< of its collider
};

/// A thing on the map that others can run into. Its object comes some frames later, and what is set before counts too.
class TerrainElement {
public:
    TerrainElement(std::uint32_t id, const TerrainElementData& data, const TerrainElementCreateInfo& info);
    /// Its object ends too.
    ~TerrainElement();
    TerrainElement(const TerrainElement&) = delete;
    TerrainElement& operator=(const TerrainElement&) = delete;

    std::uint32_t GetId() const { return id_; }
    TerrainElementType GetType() const { return type_; }
    bool IsReady() const;

    void SetPosition(float x, float y);
    void SetActive(bool isActive);
    void SetOptionValue(int value);
    void SetMaskTexture(engine::Handle<engine::Texture> texture);
    void SetShape(std::shared_ptr<render::ShapeData> shape);
    /// Scales it so that its collider is so high.
    void SetSize(float size);
    void PlayAnim(int animation, float fade, int force, float startTime);
    /// Whether its collider and a circle overlap. False for other colliders.
    bool HitsCircle(const engine::Collider2D& other) const;

private:
    /// Null once it is gone.
    std::shared_ptr<object::ObjectWrapper> GetObject() const;

    std::uint32_t id_, object_ = 0;
    bool isFlagged_ = true;  ///< see object::DisplayObjectManager
    TerrainElementType type_;
};

/// Owns the terrain elements. Those of fog get a picture of what the camera sees on one layer. Main thread only.
class TerrainElementManager : public core::Service<TerrainElementManager> {
    ENGINE_TYPE(TerrainElementManager);

public:
    TerrainElementManager();
    ~TerrainElementManager() override;

    /// Gives its id, which is never used again. 0 without a record of that id.
    std::uint32_t Create(const TerrainElementCreateInfo& info);
    /// Null for an unknown id.
    TerrainElement* Get(std::uint32_t id) const;
    // What ends has left the list before: whoever is told of its end may remove and make others.
    void Remove(std::uint32_t id) { elements_.extract(id); }
    void DestroyAll() { std::exchange(elements_, {}); }

    void InitSingleton() override {}
    void OnEngineInitedAndProLoadResLoaded() override;
    void UnInitSingleton() override;
    void PrepareRender() override;

private:
    void DrawView();

    std::map<std::uint32_t, std::unique_ptr<TerrainElement>> elements_;
    std::uint32_t lastId_ = 0;
    resource::ResourceRef data_;
    engine::Handle<engine::Camera> viewCamera_;  ///< with the first fog, like its texture
    engine::Handle<engine::RenderTexture> view_;
};

}  // namespace scene
