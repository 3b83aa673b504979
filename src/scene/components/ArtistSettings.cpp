/*
 * Binds the settings that artists make to the names they are stored under, and lets the master
 * Scene3DObjSC act on some of them. In Awake it finds the player's camera and gives it distances
 * by layer, keeping the ones it had; OnDestroy hands those back. OnEnable and OnDisable add and
 * remove a panel whose labels show while the game isn't playing.
 */
#include "scene/components/ArtistSettings.h"

#include <algorithm>
#include <utility>

#include "engine/host/Application.h"
#include "engine/objects/Kinds.h"
#include "engine/panels/Panels.h"
#include "engine/render/Camera.h"
#include "engine/scene/Node.h"
#include "engine/sound/AudioSource.h"

namespace scene {

ENGINE_DEFINE(Scene3DObjSC, engine::Component, "Scene3DObjSC") {
    // TMixMaskTex2d and TMixMaskTexd are two settings, not one spelt twice: they fill mask_ and
    // secondMask_. The cull distances and the panel number aren't stored, as Awake and OnEnable
    // make them.
    type.Stored("ConvertType", &Scene3DObjSC::convertType_)
        .Stored("ObjPosition", &Scene3DObjSC::detailPlaces_)
        .Stored("MaxViewDistance", &Scene3DObjSC::maxViewDistance_)
        .Stored("Interval", &Scene3DObjSC::interval_)
        .Stored("PlayerCamera", &Scene3DObjSC::playerCamera_)
        .Stored("Mode", &Scene3DObjSC::mode_)
        .Stored("Master", &Scene3DObjSC::master_)
        .Stored("enabledLayerCul", &Scene3DObjSC::cullsByLayer_)
        .Stored("BackGroundView", &Scene3DObjSC::background_)
        .Stored("FarView", &Scene3DObjSC::far_)
        .Stored("NormalView", &Scene3DObjSC::normal_)
        .Stored("CloseView", &Scene3DObjSC::close_)
        .Stored("Axis", &Scene3DObjSC::axis_)
        .Stored("TMixMaterial", &Scene3DObjSC::material_)
        .Stored("TMixMesh", &Scene3DObjSC::mesh_)
        .Stored("TranslucencyColor", &Scene3DObjSC::translucency_)
        .Stored("Wind", &Scene3DObjSC::wind_)
        .Stored("WindFrequency", &Scene3DObjSC::windFrequency_)
        .Stored("GrassWindFrequency", &Scene3DObjSC::grassWindFrequency_)
        .Stored("ActiveWind", &Scene3DObjSC::hasWind_)
        .Stored("LayerCullPreview", &Scene3DObjSC::previewsCulling_)
        .Stored("LODPreview", &Scene3DObjSC::previewsDetail_)
        .Stored("TMixMaskTex2d", &Scene3DObjSC::mask_)
        .Stored("TMixMaskTexd", &Scene3DObjSC::secondMask_);
}
ENGINE_DEFINE(Scene3DPartSC, engine::Component, "Scene3DPartSC") {}
ENGINE_DEFINE(GrassData, core::QelmarBehaviour, "GrassData") {
    type.Stored("m_dTerrainData", &GrassData::terrain_)
        .Stored("detailObjectDistance", &GrassData::distance_)
        .Stored("detailObjectDensity", &GrassData::density_)
        .Stored("grassLevel", &GrassData::level_)
        .Stored("grassBlock", &GrassData::block_)
        .Stored("FixedGrass", &GrassData::isFixed_)
        .Stored("randomDirection", &GrassData::facesAnywhere_)
        .Stored("direction", &GrassData::direction_)
        .Stored("lightMap", &GrassData::lightMap_)
        .Stored("lightMapOffset", &GrassData::lightMapOffset_)
        .Stored("lightMapTiling", &GrassData::lightMapTiling_);
}
ENGINE_DEFINE(InteractiveMessager, engine::Component, "InteractiveMessager") {
    type.Stored("m_infoIndex", &InteractiveMessager::key_);
}
ENGINE_DEFINE(GizmoHandler, engine::Component, "GizmoHandler") {}

void Scene3DObjSC::Awake() {
    if (!IsMaster()) return;
    // The main camera is asked for only if the artist set none, and it may be missing too.
    if (const engine::Camera* main = playerCamera_ ? nullptr : engine::Camera::Main())
        playerCamera_ = &main->GetTransform();
    // The next choice is a camera whose node has an AudioListener. The loop doesn't stop at the
    // first, so the last one found is taken.
    if (!playerCamera_)
        for (const engine::Camera* camera : engine::Camera::All())
            if (camera->GetNode().GetComponent<engine::AudioListener>()) playerCamera_ = &camera->GetTransform();
    // The transform may belong to a node without a camera. Then cullDistances_ stays empty, which
    // tells OnDestroy that there is nothing to give back.
    auto* camera = playerCamera_ ? playerCamera_->GetNode().GetComponent<engine::Camera>() : nullptr;
    if (!camera || !cullsByLayer_) return;
    constexpr std::size_t kFirstLayer = 26;
    cullDistances_.assign(32, 0);
    // Layers 26 to 29 get the close, normal, far and background distances, by default 30, 60, 200
    // and 1000. The other 28 entries stay 0.
    std::ranges::copy(std::initializer_list<float>{close_, normal_, far_, background_},
                      cullDistances_.begin() + kFirstLayer);
    // Puts the new distances in and keeps the old ones in one step.
    distancesBefore_ = std::exchange(camera->layerCullDistances, cullDistances_);
}

void Scene3DObjSC::OnDestroy() {
    auto* camera = playerCamera_ ? playerCamera_->GetNode().GetComponent<engine::Camera>() : nullptr;
    if (!camera || cullDistances_.empty()) return;
    // If the camera's distances have changed since Awake, they are someone else's by now and stay.
    if (camera->layerCullDistances == cullDistances_) camera->layerCullDistances = distancesBefore_;
}

void Scene3DObjSC::OnEnable() {
    // The panel calls back into this object, so it must be gone before the object is; OnDisable
    // sees to that.
    if (IsMaster() && !engine::Application::IsPlaying())
        panel_ = engine::Panels::Add({this, &Scene3DObjSC::ShowPreview});
}

void Scene3DObjSC::OnDisable() {
    // Zero stands for no panel. Setting it here keeps a second call from removing the same number
    // again.
    engine::Panels::Remove(std::exchange(panel_, 0));
}

void Scene3DObjSC::ShowPreview() {
    constexpr engine::Color kOn{0, 1, 0, 1}, kOff{1, 0, 0, 1};
    const bool isCulling = previewsCulling_ && cullsByLayer_, isReady = previewsDetail_ && !detailPlaces_.empty();
    engine::Panels::Label(isCulling ? "LayerCull Preview ON" : "LayerCull Preview OFF", {0, 0}, isCulling ? kOn : kOff);
    // There are three cases: places and the flag give ON, the flag without places asks for them,
    // and no flag gives OFF. Only the first is green.
    const char* detail = isReady ? "LOD Preview ON" : previewsDetail_ ? "Activate the LOD First" : "LOD Preview OFF";
    engine::Panels::Label(detail, {0, 20}, isReady ? kOn : kOff);
}

}  // namespace scene
