#pragma once

#include "core/objects/QelmarBehaviour.h"
#include "engine/graphics/Material.h"
#include "engine/objects/Delegate.h"
#include "engine/render/MeshRenderer.h"

/// Components in which artists keep what they set while they make a map. Editors read them.
namespace scene {

/// A whole map. While it is there, the one that is the master also lets the player's camera see small things less far
/// than large ones.
class Scene3DObjSC : public engine::Component {
    ENGINE_TYPE(Scene3DObjSC);

public:
    void Awake() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;

private:
    bool IsMaster() const { return master_ == 1; }
    /// Tells an artist, while the game stands still, what the view shows of these settings.
    void ShowPreview();

    int master_ = 0, mode_ = 1, axis_ = 0;
    std::string convertType_;
    engine::Handle<engine::Transform> playerCamera_;  ///< none takes the main camera

    bool cullsByLayer_ = true;
    float background_ = 1000, far_ = 200, normal_ = 60, close_ = 30;  ///< how far its four layers are seen
    std::vector<engine::Vector3> detailPlaces_;                       ///< where things change to simpler ones
    float maxViewDistance_ = 60, interval_ = 0.5f;
    bool previewsCulling_ = false, previewsDetail_ = false;
    int panel_ = 0;
    std::vector<float> cullDistances_, distancesBefore_;  ///< what it gives the camera, and what that had

    engine::Handle<engine::Material> material_;
    engine::Handle<engine::MeshFilter> mesh_;
    engine::Handle<engine::Texture> mask_, secondMask_;
    engine::Color translucency_{0.73f, 0.85f, 0.4f, 1};
    engine::Vector4 wind_{0.85f, 0.075f, 0.4f, 0.5f};
    float windFrequency_ = 0.75f, grassWindFrequency_ = 1.5f;
    bool hasWind_ = false;
};

/// Marks a part of such a map.
class Scene3DPartSC : public engine::Component {
    ENGINE_TYPE(Scene3DPartSC);
};

/// How the grass of a map is sown.
class GrassData : public core::QelmarBehaviour {
    ENGINE_TYPE(GrassData);

public:
    engine::Vector2 Direction() const { return direction_; }
    void SetDirection(engine::Vector2 direction) { direction_ = direction; }

private:
    engine::Handle<engine::Object> terrain_;
    int distance_ = 80, block_ = 2;
    float density_ = 1, level_ = 0;
    bool isFixed_ = false, facesAnywhere_ = false;
    engine::Vector2 direction_{0, 0.01f};
    engine::Handle<engine::Texture> lightMap_;
    engine::Vector2 lightMapOffset_, lightMapTiling_{1, 1};
};

/// Names what happens when a player touches its node.
class InteractiveMessager : public engine::Component {
    ENGINE_TYPE(InteractiveMessager);

public:
    int Key() const { return key_; }

private:
    int key_ = 0;
};

/// Lets an editor draw marks that belong to its node.
class GizmoHandler : public engine::Component {
    ENGINE_TYPE(GizmoHandler);

public:
    engine::Delegate<void()> Draw;
};

}  // namespace scene
