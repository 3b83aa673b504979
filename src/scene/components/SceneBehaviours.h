#pragma once

#include <string>
#include <vector>

#include "core/enums/ModelParts.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Mesh.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Node.h"

/// Components that artists put on things of a scene.
namespace scene {

/// Keeps its node behind a target, looking a little over it.
class CameraLock : public engine::Component {
    ENGINE_TYPE(CameraLock);

public:
    /// None ends it.
    void SetTarget(engine::Handle<engine::Node> target) { m_target = target; }
    void LateUpdate() override;

    engine::Handle<engine::Node> m_target;
    float Dis = 0;
    float RotateX = 0, RotateY = 0;  ///< degrees about the target
};

/// Lets its node vanish a while after it is told to.
class ObstacleDisappear : public engine::Component {
    ENGINE_TYPE(ObstacleDisappear);

public:
    /// Asked again, it counts anew. The text is for those who send it as a message.
    void StartDisappear(const std::string& text);
    void Update() override;

private:
    engine::Handle<engine::Animator> animator_;  ///< for those who let it go
    bool isVanishing_ = false;
    float elapsed_ = 0;
};

/// Says in which layer of a flat map its node lies.
class SceneModelData : public engine::Component {
    ENGINE_TYPE(SceneModelData);

public:
    core::SceneLayer2DKind Layer() const { return static_cast<core::SceneLayer2DKind>(layer_); }
    /// Takes the node there.
    void SetLayer(core::SceneLayer2DKind layer);

private:
    int layer_ = static_cast<int>(core::SceneLayer2DKind::eDefault);
};

/// The light that throws the shadows of a scene: it tells materials its direction and colour.
class ShadowGizmo : public engine::Component {
    ENGINE_TYPE(ShadowGizmo);

public:
    void Setup(float sceneHeight);
    /// What the shadows lie on, if anything, and what draws them.
    void SetTargets(engine::Handle<engine::Node> plane, std::vector<engine::Handle<engine::Material>> materials);
    engine::Color ShadowColor() const { return color_; }
    void SetShadowColor(engine::Color color);
    /// Direction, colour and height, for people.
    std::string ShaderMessage() const;
    /// Takes it to the ground with all that belongs to it, and shows the light's way and its own mesh for this frame.
    void Draw();

private:
    engine::Vector3 LightOffset() const { return GetTransform().Rotation() * lightOffset_; }

    float size_ = 5;
    bool useShadow_ = true;
    engine::Vector3 lightOffset_;  ///< before rotation
    engine::Color color_;
    float sceneHeight_ = 0;
    engine::Handle<engine::Mesh> mesh_;  ///< may be none
    engine::Handle<engine::Node> plane_;
    std::vector<engine::Handle<engine::Material>> materials_;
};

/// A point of a LegionPath, where its node lies.
class LegionPoint : public engine::Component {
    ENGINE_TYPE(LegionPoint);

public:
    /// "1.5_2;", x and z
    std::string ToText() const;
};

/// The way between two legions.
class LegionPath : public engine::Component {
    ENGINE_TYPE(LegionPath);

public:
    /// "7:3_4;1.5_2|" for an end and the points, the last one first.
    std::string ToText(int id) const;

    int fromId = 0, toId = 0;
    std::vector<engine::Handle<LegionPoint>> points;
};

}  // namespace scene
