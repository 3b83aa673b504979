#pragma once

#include "object/node/EffectObjectWrapper.h"

namespace engine {
class Material;
class Sprite;
class Texture2D;
}  // namespace engine

namespace scene {

class SceneCutData;

/// Which part of a texture the ground's sprites show. The map that opened last says it.
struct SceneSprite2D {
    static void Configure(const SceneCutData& cut);
    /// Both are the caller's, and show as much as the texture has.
    static engine::Sprite* CreateTerrainSprite(engine::Texture2D& texture) { return CreateSprite(texture, {}); }
    /// The pivot is in parts of the picture.
    static engine::Sprite* CreateSprite(engine::Texture2D& texture, engine::Vector2 pivot);
};

/// A thing of a flat map that is made of a texture alone. A finger passes through it.
class PictureObject2D : public object::SceneObjectWrapper {
public:
    PictureObject2D(std::uint32_t id, std::shared_ptr<render::DisplayInfo> info, core::ObjectType kind,
                    object::DisplayCreateCallback onCreated);

protected:
    /// Gives the node a renderer that shows the texture. What it makes for that is the result, and ends with the copy.
    virtual engine::Object* Show(engine::Texture2D& texture, engine::Node& node) = 0;
    void MakeCopy(resource::ResourceItem& picture) override;
    void ReturnCopy(resource::ResourceItem& picture, const engine::Handle<engine::Node>& copy) override;

private:
    engine::AnyHandle texture_, look_;
};

/// A piece of the ground: a sprite.
class TerrainObject2D : public PictureObject2D {
public:
    using PictureObject2D::PictureObject2D;
    ~TerrainObject2D() override { Destroy(); }

protected:
    engine::Object* Show(engine::Texture2D& texture, engine::Node& node) override;
};

/// What lies behind a map. It fills the screen, whose shape decides what is cut off at two of the picture's sides.
class BackgroundObject2D : public PictureObject2D {
public:
    using PictureObject2D::PictureObject2D;
    ~BackgroundObject2D() override { Destroy(); }

    /// After each change of the screen's shape, which is its width in heights.
    void FillScreen(float aspect);

protected:
    engine::Object* Show(engine::Texture2D& texture, engine::Node& node) override;

private:
    engine::Handle<engine::Material> material_;  ///< null until the picture is there
};

/// Anything else that stands on a flat map: a copy of a model. It has all three of its angles.
class SceneObject2D : public object::SceneObjectWrapper {
public:
    using SceneObjectWrapper::SceneObjectWrapper;
};

}  // namespace scene
