#pragma once

#include "engine/maths/Geometry.h"
#include "object/node/EffectObjectWrapper.h"
#include "render/graph/MeshWrapper.h"

/// Things of maps whose ground is one large picture.
namespace scene {

/// The ground's picture, while such a map is open.
struct TerrainSource {
    static inline resource::ResourcePtr TerrainRes;
    static inline std::shared_ptr<render::DisplayInfo> ObjectInfo;

    /// Of a map or a thing: the upper half of the number is its width.
    static engine::Vector2 SizeOf(const render::DisplayInfo& info);
};

/// A pane with a picture. Until that is loaded, it shows the ground that it covers.
class FlatSceneObject : public object::SceneObjectWrapper {
public:
    FlatSceneObject(std::uint32_t id, std::shared_ptr<render::DisplayInfo> info,
                    object::DisplayCreateCallback onCreated, core::ObjectType kind = core::ObjectType::eSceneObject);
    ~FlatSceneObject() override { Destroy(); }
    void Destroy() override;

    /// One sees so much of the world, to each side of a place. The second number counts along z.
    virtual void FollowView(engine::Vector2 middle, engine::Vector2 halfSize);

protected:
    void MakeCopy(resource::ResourceItem& picture) override;
    void ReturnCopy(resource::ResourceItem& picture, const engine::Handle<engine::Node>& copy) override;
    void ApplyInfo() override { ApplyActive(); }
    void ApplyPosition() override {}

private:
    void ShowGround();
    void Show(resource::ResourcePtr picture, engine::Vector4 part);
    void EndPane();

    render::ScreenQuad quad_;
    engine::Handle<engine::Node> pane_;
    engine::Handle<engine::Material> material_;
    resource::ResourcePtr shown_;  ///< whose picture it shows: its own, or the ground's
    engine::AnyHandle picture_;
};

/// The ground itself. It shows nothing, gives its picture to the things on it, and knows which part of it one sees.
class TerrainViewObject : public FlatSceneObject {
public:
    TerrainViewObject(std::uint32_t id, std::shared_ptr<render::DisplayInfo> info,
                      object::DisplayCreateCallback onCreated)
        : FlatSceneObject(id, std::move(info), std::move(onCreated), core::ObjectType::eTerrainObject) {}

    void FollowView(engine::Vector2 middle, engine::Vector2 halfSize) override;
    /// y is the far edge, and the height is negative.
    const engine::Rect& GetViewRect() const { return view_; }
    /// False for a point beside the screen.
    bool ScreenToGround(float x, float y, engine::Vector3& ground) const;
    engine::Vector2 ScreenToViewPlane(float x, float y) const;
    /// -1 to 1 for what one sees.
    engine::Vector2 WorldToView(float x, float z) const;

protected:
    void MakeCopy(resource::ResourceItem& picture) override;
    void ReturnCopy(resource::ResourceItem& picture, const engine::Handle<engine::Node>& copy) override;

private:
    engine::Rect view_;
};

}  // namespace scene
