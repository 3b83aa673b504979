/*
 * Records the state of cameras, sounds, fog, interface and picking in before_, and changes it for
 * cut-scenes. Enter has to come first, as Use and OpenCamera read before_ without a test. A
 * cut-scene in the true world borrows the game's main camera, whose values wait in before_->view;
 * others share the camera of own_, a pipeline made on first use. CloseCamera counts the openings
 * down, and at zero ShowGame gives the game its view back, unless the camera is kept for a
 * following cut-scene. Leave undoes the rest.
 */
#include "cutscene/play/CutSceneView.h"

#include <array>

#include "core/config/GameConfig.h"
#include "core/config/ScreenConfig.h"
#include "core/questions/TerrainAreas.h"
#include "media/sound/SoundSingleton.h"
#include "object/registry/DisplayObjectService.h"
#include "render/camera/RenderSystemManager.h"
#include "scene/maps/SceneEngine.h"
#include "ui/input/UICamera.h"
#include "ui/panel/UIPanel.h"
#include "ui/widget/UIRoot.h"

namespace cutscene {

using core::WorldType;
using engine::Camera;
using media::SoundGroup;
using media::SoundSingleton;
using object::DisplayObjectService;
using render::RenderSystemManager;

/// How the game's camera was before a cut-scene took it.
struct CutSceneView::GameView {
    explicit GameView(const Camera& camera)
        : visit(Visit()),
          isMapOpen(IsMapOpen()),
          settings(Settings::Get()),
          taken(settings),
          orthographic(camera.orthographic),
          fieldOfView(camera.fieldOfView),
          orthographicSize(camera.orthographicSize),
          nearClip(camera.nearClipPlane) {}
    void GiveBack(Camera& camera) const;
    static int Visit() { return scene::SceneEngine::Instance ? scene::SceneEngine::Instance->GetVisit() : 0; }
    static bool IsMapOpen() {
        return scene::SceneEngine::Instance && scene::SceneEngine::Instance->IsCurrentMapLoaded();
    }
    /// What RenderSystemManager::ApplyOwnView gives the camera.
    struct Settings {
        // Kept apart from the background because GiveBack compares these values alone, while
        // TakeGameView compares both.
        std::array<float, 5> config;
        engine::Color background;
        bool operator==(const Settings&) const = default;
        static Settings Get() {
            using core::ScreenConfig;
            return {{static_cast<float>(ScreenConfig::Orthographic), ScreenConfig::OrthographicSize,
                     ScreenConfig::FieldOfView, ScreenConfig::FarClip, ScreenConfig::NearClip},
                    RenderSystemManager::Instance->GetOwnSettings()->background};
        }
    };

    int visit;                 ///< to the map that it was on
    bool isMapOpen;            ///< that one; it may also have been on its way
    // The constructor copies settings into taken, so settings has to be declared first. Being
    // equal at the start, they make TakeGameView report nothing until the game's settings change.
    Settings settings, taken;  ///< then, and by the cut-scene's camera since
    bool orthographic;
    float fieldOfView, orthographicSize, nearClip;
};

struct CutSceneView::Before {
    bool looksAndPicks = true;
    std::vector<SoundGroup> silenced;
    // Empty until Use has found the interface's camera; Leave then has no mask to restore.
    std::optional<int> uiMask;
    engine::Handle<Camera> mainCamera;
    bool isGameShown = true, seesFog = true;
    std::optional<GameView> view;  ///< while the game's camera is a cut-scene's
};

CutSceneView::CutSceneView() = default;
CutSceneView::~CutSceneView() = default;

static Camera* GameCamera() {
    return RenderSystemManager::Instance ? RenderSystemManager::Instance->GetMainCamera() : nullptr;
}

// ---- Before and after ----

void CutSceneView::Enter() {
    // A second Enter must not record the state that a cut-scene has set as if it were the game's.
    if (before_) return;
    before_ = std::make_unique<Before>();
    if (DisplayObjectService::Instance) before_->looksAndPicks = DisplayObjectService::Instance->EnableLookAndPick();
    const Camera* game = GameCamera();
    // Without a game camera the defaults of Before stand: it is shown and sees fog.
    if (!game) return;
    before_->mainCamera = RenderSystemManager::Instance->GetCachedMainCamera();
    before_->isGameShown = game->GetNode().ActiveSelf();
    before_->seesFog = game->seesFog;
}

void CutSceneView::Leave() {
    if (!before_) return;
    // Cut-scenes may have ended without closing their cameras, so the count starts afresh.
    // ShowGame comes before own_ is destroyed, so that the main camera is no longer one of that
    // pipeline. It reads before_, as do the steps below, which is why before_ goes last.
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
    if (Camera* game = GameCamera()) game->seesFog = before_->seesFog;
    before_ = nullptr;
}

// Each setting is worked out from before_ and not from the present state, so cut-scenes in a chain
// don't affect one another: after one without fog, the next can have it again if the game had it.
void CutSceneView::Use(const CutSceneData& data) {
    const CutSceneData::Settings& wanted = data.settings;
    const auto isCamera = [](const auto& item) { return item->ItemType() == CutSceneItemType::eCSI_Camera; };
    const bool hasCamera = std::ranges::any_of(data.items, isCamera);
    if (DisplayObjectService* objects = DisplayObjectService::Instance)
        objects->SetEnableLookAndPick(before_->looksAndPicks && wanted.IsTrueWold);
    SetOthersSilent(wanted.bCutSceneSoundOnly);
    if (Camera* camera = UICamera()) {
        // Taken once, or the second cut-scene of a chain would record the mask of the first.
        if (!before_->uiMask) before_->uiMask = camera->cullingMask;
        camera->cullingMask =
            static_cast<int>(wanted.bNeedGameUI ? core::LayerMask::eUI : core::LayerMask::eUICutScene);
    }
    if (Camera* game = GameCamera()) game->seesFog = before_->seesFog && wanted.IsFog;
    // A view kept from the cut-scene before would otherwise stay, as this one opens no camera to
    // replace it.
    if (!hasCamera) ShowGame();
}

// Remembers just the groups that it mutes itself. One that the game had muted is passed over and
// so stays mute afterwards. A second call with true adds no group twice, since those are mute by
// then.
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

engine::Transform* CutSceneView::GetUILayer(core::CameraLayer layer) {
    // Made on first use and kept until Leave, or made anew if the node has gone in the meantime.
    if (!uiLayer_ && !ui::UIRoot::list().empty()) {
        uiLayer_ = engine::Create<engine::Node>("cutSceneUILayer");
        uiLayer_->GetTransform().SetParent(&ui::UIRoot::list()[0]->GetNode().GetTransform(), false);
        uiLayer_->AddComponent<ui::UIPanel>();
    }
    if (!uiLayer_) return nullptr;
    uiLayer_->layer = static_cast<int>(layer);
    return &uiLayer_->GetTransform();
}

// ---- Cameras ----

Camera* CutSceneView::OpenCamera(const CutSceneData& data) {
    RenderSystemManager* system = RenderSystemManager::Instance;
    engine::Node* game = system ? system->GetMainCameraObject() : nullptr;
    if (!game) return nullptr;
    // Counted only once a camera is certain: a call that returned null needs no CloseCamera.
    ++openCameras_;
    const bool isTrueWorld = data.settings.IsTrueWold;
    if (isTrueWorld) {
        if (own_) own_->GetCameraObject()->SetActive(false);
        camera_ = system->GetMainCamera();
        // Just the first camera of a chain finds the game's own values; later ones would record
        // what a cut-scene has set.
        if (!before_->view) before_->view.emplace(*camera_);
        system->SetCameraLent(true);
        TakeGameView();  // one of a chain may begin on another map
    } else {
        camera_ = OpenOwnCamera(data);
    }
    game->SetActive(isTrueWorld);
    camera_->GetNode().SetActive(true);
    // A cut-scene that shows only its own world leaves the main camera as it is.
    if (isTrueWorld || !data.settings.bOnlyCutScene) system->SetMainCamera(camera_);
    return camera_.Get();
}

Camera* CutSceneView::OpenOwnCamera(const CutSceneData& data) {
    RenderSystemManager& system = *RenderSystemManager::Instance;
    // The pipeline outlives a single cut-scene, so the values below are set on each opening.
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
    camera.seesFog = wanted.IsFog;
    camera.allowHDR = system.GetMainCamera()->allowHDR;
    camera.allowMSAA = system.GetMainCamera()->allowMSAA;
    const bool wantsAreas = wanted.bUseTerrainAreaEffect && !wanted.bOnlyCutScene && core::GameConfig::s_nRunMode == 0;
    // The flag lets EnterCutSceneWorld be called once, however many cameras follow, and ShowGame
    // answers it with one LeaveCutSceneWorld.
    if (wantsAreas && !std::exchange(showsAreas_, true)) core::Ask<core::TerrainAreas>().EnterCutSceneWorld();
    return &camera;
}

void CutSceneView::CloseCamera() {
    // With two cameras open, the first close leaves one and changes nothing; the second reaches
    // zero and shows the game. A close after Leave finds zero and does nothing.
    if (openCameras_ > 0 && --openCameras_ == 0 && !keepsCamera_) ShowGame();
}

bool CutSceneView::TakeGameView() {
    if (!before_->view || !camera_ || camera_.Get() != GameCamera()) return false;
    const auto settings = GameView::Settings::Get();
    // Stores the current settings and compares them with those taken last, so each change is
    // reported once.
    if (std::exchange(before_->view->taken, settings) == settings) return false;
    RenderSystemManager::Instance->ApplyOwnView();
    return true;
}

void CutSceneView::LookAway() {
    constexpr engine::Vector3 kNowhere{0, 1'000'000, 0};
    if (own_ && own_->GetCameraObject()) own_->GetCameraObject()->GetTransform().SetPosition(kNowhere);
}

// May run when no cut-scene camera is on: the areas and the saved view are each taken out by an
// exchange, so they are given back just once. With camera_ cleared, ShakeCamera and TakeGameView
// do nothing until the next opening.
void CutSceneView::ShowGame() {
    if (std::exchange(showsAreas_, false)) core::Ask<core::TerrainAreas>().LeaveCutSceneWorld();
    camera_ = {};
    if (own_ && own_->GetCameraObject()) own_->GetCameraObject()->SetActive(false);
    Camera* game = GameCamera();
    if (!game) return;
    // Emptied as well, so that the next OpenCamera in the true world records the game's view anew.
    if (const auto view = std::exchange(before_->view, std::nullopt)) view->GiveBack(*game);
    game->GetNode().SetActive(before_->isGameShown);
    RenderSystemManager::Instance->SetMainCamera(before_->mainCamera);
}

// The saved values fit only the map they were read on. If the visit differs, or that map has
// finished loading since, the configured view is applied in their place.
void CutSceneView::GameView::GiveBack(Camera& camera) const {
    RenderSystemManager& system = *RenderSystemManager::Instance;
    system.SetCameraLent(false);
    // Another map is seen in its own way.
    if (visit != Visit() || isMapOpen != IsMapOpen()) return system.ApplyCameraConfig();
    camera.orthographic = orthographic;
    camera.fieldOfView = fieldOfView;
    camera.orthographicSize = orthographicSize;
    camera.nearClipPlane = nearClip;
    // Comes after the saved fields, so that they don't overwrite what the changed configuration
    // brings.
    if (settings.config != Settings::Get().config) system.ApplyCameraConfig();  // a script has changed it
}

// Starts each frame from still_, the rotation without shaking, so that shakes don't add up. If the
// rotation differs from shaken_, somebody else has turned the camera, and that becomes the new
// still_. Once the offset is zero again, still_ is restored.
void CutSceneView::ShakeCamera() {
    RenderSystemManager* system = RenderSystemManager::Instance;
    if (!camera_ || !system) return;
    const bool isOwn = own_ && own_->GetCamera() == camera_.Get();
    const auto pipeline = isOwn ? own_ : system->GetPipeline(WorldType::eTrueWorld);
    const engine::Vector3 offset = pipeline->IsShaking() ? system->GetLookAtOffset() : engine::Vector3();
    engine::Transform& place = camera_->GetTransform();
    // Nobody may have turned it since the last frame.
    if (place.Rotation() != shaken_) still_ = place.Rotation();
    // The offset moves a point this far ahead, which sets how strongly it turns the camera: 1 to
    // the side gives about 2.9 degrees.
    constexpr float kLookDistance = 20;
    if (offset != engine::Vector3())
        place.LookAt(place.Position() + still_ * engine::kForward * kLookDistance + offset, still_ * engine::kUp);
    else if (place.Rotation() != still_)
        place.SetRotation(still_);
    shaken_ = place.Rotation();
}

}  // namespace cutscene
