#include "cutscene/play/CutSceneView.h"

#include "core/config/GameConfig.h"
#include "core/questions/TerrainAreas.h"
#include "engine/render/RenderSettings.h"
#include "media/sound/SoundSingleton.h"
#include "object/registry/DisplayObjectService.h"
#include "render/camera/RenderSystemManager.h"
#include "ui/input/UICamera.h"
#include "ui/panel/UIPanel.h"
#include "ui/widget/UIRoot.h"

namespace cutscene {

using core::WorldType;
using engine::Camera;
using engine::RenderSettings;
using media::SoundGroup;
using media::SoundSingleton;
using object::DisplayObjectService;
using render::RenderSystemManager;

static constexpr float kFogStart = 200'000, kFogEnd = 20'000'000;

struct CutSceneView::Before {
    bool looksAndPicks = true, follows = true;
    std::vector<SoundGroup> silenced;
    std::optional<int> uiMask;
    float fogStart = 0, fogEnd = 0, fogDensity = 0;

    engine::Handle<Camera> mainCamera;
    struct View {
        engine::Vector3 position;
        engine::Quaternion rotation;
        bool isActive;
        bool orthographic;
        float fieldOfView, orthographicSize, farClip, nearClip;
        engine::Color background;
    };
    std::optional<View> view;  ///< of the true world's camera
};

CutSceneView::CutSceneView() = default;
CutSceneView::~CutSceneView() = default;

// ---- Before and after ----

void CutSceneView::Enter() {
    if (before_) return;
    before_ = std::make_unique<Before>();
    if (const DisplayObjectService* objects = DisplayObjectService::Instance) {
        before_->looksAndPicks = objects->EnableLookAndPick();
        before_->follows = objects->LookFollow();
    }
    before_->fogStart = RenderSettings::Get().fogStartDistance;
    before_->fogEnd = RenderSettings::Get().fogEndDistance;
    before_->fogDensity = RenderSettings::Get().fogDensity;
    RenderSystemManager* system = RenderSystemManager::Instance;
    const Camera* camera = system ? system->GetMainCamera() : nullptr;
    if (!camera) return;
    before_->mainCamera = system->GetCachedMainCamera();
    before_->view = Before::View{.position = camera->GetTransform().LocalPosition(),
                                 .rotation = camera->GetTransform().LocalRotation(),
                                 .isActive = camera->GetNode().ActiveSelf(),
                                 .orthographic = camera->orthographic,
                                 .fieldOfView = camera->fieldOfView,
                                 .orthographicSize = camera->orthographicSize,
                                 .farClip = camera->farClipPlane,
                                 .nearClip = camera->nearClipPlane,
                                 .background = camera->background};
}

void CutSceneView::Leave() {
    if (!before_) return;
    keepsCamera_ = false;
    openCameras_ = 0;
    ShowGame();
    engine::Destroy(uiLayer_);
    uiLayer_ = {};
    if (own_) {
        if (RenderSystemManager* system = RenderSystemManager::Instance) system->RemovePipeline(*own_);
        own_->Destroy();
        own_ = nullptr;
    }
    if (DisplayObjectService* objects = DisplayObjectService::Instance)
        objects->SetEnableLookAndPick(before_->looksAndPicks);
    SetOthersSilent(false);
    if (Camera* camera = UICamera(); camera && before_->uiMask) camera->cullingMask = *before_->uiMask;
    // What somebody else has changed meanwhile stays, such as the fog of another map.
    const auto giveBack = [](float& value, float ours, float before) {
        if (value == ours) value = before;
    };
    RenderSettings& fog = RenderSettings::Get();
    giveBack(fog.fogStartDistance, kFogStart, before_->fogStart);
    giveBack(fog.fogEndDistance, kFogEnd, before_->fogEnd);
    giveBack(fog.fogDensity, 0, before_->fogDensity);
    before_ = nullptr;
}

void CutSceneView::Use(const CutSceneData& data) {
    const CutSceneData::Settings& wanted = data.settings;
    if (DisplayObjectService* objects = DisplayObjectService::Instance)
        objects->SetEnableLookAndPick(before_->looksAndPicks && wanted.IsTrueWold);
    SetOthersSilent(wanted.bCutSceneSoundOnly);
    if (Camera* camera = UICamera()) {
        if (!before_->uiMask) before_->uiMask = camera->cullingMask;
        camera->cullingMask =
            static_cast<int>(wanted.bNeedGameUI ? core::LayerMask::eUI : core::LayerMask::eUICutScene);
    }
    RenderSettings& fog = RenderSettings::Get();
    if (fog.fog) {
        fog.fogStartDistance = wanted.IsFog ? before_->fogStart : kFogStart;
        fog.fogEndDistance = wanted.IsFog ? before_->fogEnd : kFogEnd;
        fog.fogDensity = wanted.IsFog ? before_->fogDensity : 0;
    }
    const auto isCamera = [](const auto& item) { return item->ItemType() == CutSceneItemType::eCSI_Camera; };
    if (std::ranges::none_of(data.items, isCamera)) ShowGame();
}

void CutSceneView::SetOthersSilent(bool silent) {
    constexpr SoundGroup kOwnGroup = SoundGroup::eSG_Group8;  // nobody silences it
    SoundSingleton* sounds = SoundSingleton::Instance;
    if (!sounds) return;
    if (!silent)
        for (SoundGroup group : std::exchange(before_->silenced, {})) sounds->SetGroupMute(group, false);
    for (int i = 0; silent && i < static_cast<int>(SoundGroup::eSG_Max); ++i) {
        const auto group = static_cast<SoundGroup>(i);
        if (group == kOwnGroup || sounds->GetGroupMute(group)) continue;
        sounds->SetGroupMute(group, true);
        before_->silenced.push_back(group);
    }
}

Camera* CutSceneView::UICamera() {
    if (ui::UIRoot::list().empty()) return nullptr;
    auto* found = ui::UIRoot::list()[0]->GetNode().GetComponentInChildren<ui::UICamera>(true);
    return found ? found->cachedCamera() : nullptr;
}

engine::Transform* CutSceneView::GetUILayer() {
    if (!uiLayer_ && !ui::UIRoot::list().empty()) {
        uiLayer_ = engine::Create<engine::Node>("cutSceneUILayer");
        uiLayer_->layer = static_cast<int>(core::CameraLayer::eCL_UICutScene);
        uiLayer_->GetTransform().SetParent(&ui::UIRoot::list()[0]->GetNode().GetTransform(), false);
        uiLayer_->AddComponent<ui::UIPanel>();
    }
    return uiLayer_ ? &uiLayer_->GetTransform() : nullptr;
}

// ---- Cameras ----

Camera* CutSceneView::OpenCamera(const CutSceneData& data) {
    RenderSystemManager* system = RenderSystemManager::Instance;
    engine::Node* game = system ? system->GetMainCameraObject() : nullptr;
    if (!game) return nullptr;
    ++openCameras_;
    const bool isTrueWorld = data.settings.IsTrueWold;
    if (isTrueWorld) {
        if (own_) own_->GetCameraObject()->SetActive(false);
        // Else it would go on after the player's figure.
        if (DisplayObjectService::Instance) DisplayObjectService::Instance->SetLookFollow(false);
        camera_ = system->GetMainCamera();
    } else {
        camera_ = OpenOwnCamera(data);
    }
    game->SetActive(isTrueWorld);
    camera_->GetNode().SetActive(true);
    if (isTrueWorld || !data.settings.bOnlyCutScene) system->SetMainCamera(camera_);
    return camera_.Get();
}

Camera* CutSceneView::OpenOwnCamera(const CutSceneData& data) {
    RenderSystemManager& system = *RenderSystemManager::Instance;
    if (!own_) {
        own_ = render::CameraPipeline::Open<render::CameraPipeline>(WorldType::eCutSceneWorld);
        system.SetPipeline(own_);
        SoundSingleton::EnsureListener(*own_->GetCameraObject());
    }
    Camera& camera = *own_->GetCamera();
    const CutSceneData::Settings& wanted = data.settings;
    camera.cullingMask =
        core::LayerMaskUtil::FromWorld(wanted.bOnlyCutScene ? WorldType::eOnlyCutScene : WorldType::eCutSceneWorld);
    camera.depth = 0;
    camera.allowHDR = system.GetMainCamera()->allowHDR;
    camera.allowMSAA = system.GetMainCamera()->allowMSAA;
    const bool wantsAreas = wanted.bUseTerrainAreaEffect && !wanted.bOnlyCutScene && core::GameConfig::s_nRunMode == 0;
    if (wantsAreas && !std::exchange(showsAreas_, true)) core::Ask<core::TerrainAreas>().EnterCutSceneWorld();
    return &camera;
}

void CutSceneView::CloseCamera() {
    if (openCameras_ == 0 || --openCameras_ > 0) return;
    if (!keepsCamera_) return ShowGame();
    constexpr engine::Vector3 kNowhere{0, 1'000'000, 0};
    if (own_ && own_->GetCameraObject()) own_->GetCameraObject()->GetTransform().SetPosition(kNowhere);
}

void CutSceneView::ShowGame() {
    if (std::exchange(showsAreas_, false)) core::Ask<core::TerrainAreas>().LeaveCutSceneWorld();
    camera_ = {};
    if (own_ && own_->GetCameraObject()) own_->GetCameraObject()->SetActive(false);
    if (DisplayObjectService::Instance) DisplayObjectService::Instance->SetLookFollow(before_->follows);
    RenderSystemManager* system = RenderSystemManager::Instance;
    Camera* camera = system ? system->GetMainCamera() : nullptr;
    if (!camera || !before_->view) return;
    const Before::View& view = *before_->view;
    camera->GetTransform().SetLocalPosition(view.position);
    camera->GetTransform().SetLocalRotation(view.rotation);
    camera->orthographic = view.orthographic;
    camera->fieldOfView = view.fieldOfView;
    camera->orthographicSize = view.orthographicSize;
    camera->farClipPlane = view.farClip;
    camera->nearClipPlane = view.nearClip;
    camera->background = view.background;
    camera->GetNode().SetActive(view.isActive);
    system->SetMainCamera(before_->mainCamera);
}

void CutSceneView::ShakeCamera() {
    RenderSystemManager* system = RenderSystemManager::Instance;
    if (!camera_ || !system) return;
    const bool isOwn = own_ && own_->GetCamera() == camera_.Get();
    const auto pipeline = isOwn ? own_ : system->GetPipeline(WorldType::eTrueWorld);
    const engine::Vector3 offset = pipeline->IsShaking() ? system->GetLookAtOffset() : engine::Vector3();
    engine::Transform& place = camera_->GetTransform();
    // Nobody may have turned it since the last frame.
    if (place.Rotation() != shaken_) still_ = place.Rotation();
    constexpr float kLookDistance = 20;
    if (offset != engine::Vector3())
        place.LookAt(place.Position() + still_ * engine::kForward * kLookDistance + offset, still_ * engine::kUp);
    else if (place.Rotation() != still_)
        place.SetRotation(still_);
    shaken_ = place.Rotation();
}

}  // namespace cutscene
