#include "host/Game.h"

#include <filesystem>

#include "bindings/script/RegisterBindings.h"
#include "client/config/BuildConfig.h"
#include "client/config/SplitPackageConst.h"
#include "core/config/GameConfig.h"
#include "core/config/ScreenConfig.h"
#include "core/enums/GameTypes.h"
#include "core/enums/WorldTypes.h"
#include "core/questions/SceneProxy.h"
#include "data/table/TableConfig.h"
#include "engine/files/File.h"
#include "engine/graphics/Material.h"
#include "engine/host/Device.h"
#include "engine/host/Preferences.h"
#include "engine/log/Error.h"
#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "engine/render/RenderSettings.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "engine/web/Web.h"
#include "host/Catalogue.h"
#include "media/voice/VoiceChatStandIn.h"
#include "object/info/ObjectConfig.h"
#include "platform/publisher/PublisherStandIn.h"
#include "resource/items/LoadedAsset.h"
#include "resource/questions/ShaderRegistry.h"
#include "startup/chain/FirstScreen.h"
#include "startup/first/FirstAlert.h"
#include "startup/first/FirstMeet.h"
#include "startup/first/StartClient.h"
#include "tools/qa/DisplayCameraController.h"
#include "tools/qa/EngineStarters.h"

namespace sample {
namespace {

/// Whatever shape the screen has, and so wherever the camera stands, the pier is clear and the ships are not.
void KeepHazeBehindThePier() {
    engine::RenderSettings& settings = engine::RenderSettings::Get();
    const engine::Camera* camera = engine::Camera::Main();
    if (!camera) return;
    constexpr float kDepth = 23;
    settings.fogStartDistance = 1 - camera->GetTransform().Position().z;
    settings.fogEndDistance = settings.fogStartDistance + kDepth;
}

/// Shows art/sky.material, once the client has shaders.
class HarbourSky {
public:
    /// Also where somebody has given back the emptiness that was there before it: the scene of the choice does so when
    /// the sky has come meanwhile.
    void Update() {
        constexpr int kSky = 60000000;  // in resources.csv
        engine::RenderSettings& settings = engine::RenderSettings::Get();
        if (settings.skybox || core::Ask<resource::ShaderRegistry>().ShaderCount() == 0) return;
        if (!std::exchange(isAskedFor_, true)) material_.Load(kSky);
        settings.skybox = material_.Get();
    }

private:
    resource::LoadedAsset<engine::Material> material_;
    bool isAskedFor_ = false;
};

/// What a map would bring: the sky, haze over the sea, light, and level ground for shadows.
void LightTheHarbour() {
    engine::RenderSettings& settings = engine::RenderSettings::Get();
    settings.fog = true;
    settings.fogMode = 1;
    settings.fogColor = {0.29f, 0.33f, 0.5f, 1};
    auto* moon = engine::Create<engine::Node>("moon")->AddComponent<engine::Light>();
    moon->GetTransform().SetEulerAngles({30, 50, 0});
    object::ObjectConfig::s_bBottomShadowAlways = true;

    const auto sky = std::make_shared<HarbourSky>();
    engine::Frame::AddStep(engine::Phase::LateUpdate, [moon = engine::Handle(moon), sky] {
        const bool isHere = !core::Ask<core::SceneProxy>().HasSceneHeight();  // a map has haze and lights of its own
        constexpr int kEverything = -1;
        // The portrait has none there.
        const int lit = isHere ? kEverything : core::LayerMaskUtil::FromWorld(core::WorldType::eSmallPhotoWorld);
        if (moon) moon->cullingMask = lit;
        if (!isHere) return;
        sky->Update();
        KeepHazeBehindThePier();
    });
}

}  // namespace

const char* const Game::kSources = SAMPLE_SOURCES;

Game::Game(const std::string& folder, const std::string& sources)
    : sources_(sources), folder_(folder), packer_(sources + "/game", sources + "/release1", folder) {
    packer_.Run();
}

void Game::ReadySettings(engine::Application::Settings& settings) const {
    settings.packageFolder = packer_.PackageFolder();
    settings.persistentFolder = packer_.PlayerFolder() + "/data";
    settings.cacheFolder = packer_.PlayerFolder() + "/cache";
}

void Game::StartWeb() {
    web = std::make_unique<WebServer>(packer_.ServerFolder(), server->Port());
    engine::Web::ClearAddresses();
    engine::Web::MapAddress("*", 0, web->Port());
}

void Game::Start() {
    server = std::make_unique<GameServer>(Sources(sources_ + "/game").ReadText("messages.txt"), folder_ + "/book.txt");
    StartWeb();

    // As Keepers.lua keeps it.
    if (!isWatched && engine::Preferences::GetText("keeper").empty()) engine::Preferences::SetText("keeper", "1");

    engine::Device::Pretend("hasNetwork", true);  // the servers are here, whatever else is out of reach

    const std::string collector = "http://198.51.100.4/collect/";
    client::SplitPackageConst::CLICK_URL = collector + "click";
    client::SplitPackageConst::IMEI_URL = collector + "device";
    client::SplitPackageConst::BSD_URL = collector + "log";
    platform::PublisherStandIn::SwitchOn();
    media::VoiceChatStandIn::SwitchOn();

    // As Chart.lua looks for it.
    engine::Preferences::SetText("game", isChart ? "chart" : "");
    if (isChart) core::GameConfig::s_nGameType = core::eGame2D;
    startup::FirstScreen::ShowCauses = true;
    if (isDisplay) return StartDisplay();
    startup::StartClient();
    bindings::RegisterBindings();
    catalogue_ = std::make_shared<Catalogue>();
    if (!isChart) LightTheHarbour();
}

/// The keeper, the mate, and somebody who changes his clothes.
void Game::StartDisplay() {
    if (!std::filesystem::exists(packer_.PlayerFolder() + "/data/res_version.kq"))
        throw engine::Error("start the game once without --scene before, so that it gets its newest figures");
    startup::PrepareClient();
    client::BuildConfig::StaticInit();
    client::BuildConfig::isInnerNet = true;  // nobody counts what is clicked here
    data::TableConfig::s_bTableStreamRead = true;
    data::TableConfig::s_bLoadAllCsv = false;
    core::ScreenConfig::FieldOfView = 30;
    display_ = engine::Create<engine::Node>("display")->AddComponent<tools::Release>();
    display_->GetNode().AddComponent<tools::DisplayCameraController>()->Target = {-0.5f, 0.4f, 0.5f};
    display_->mainModel = 5;
    display_->npcModel = 13;
    display_->suitResource = 502;
    display_->suitParts[0] = "oilskin";
    display_->suitParts[1] = "slicker";
    display_->mainWindow = "notice";
    engine::Create<engine::Node>("lamp")->AddComponent<engine::Light>()->GetTransform().SetEulerAngles({40, 150, 0});
}

bool Game::IsShown() const {
    return isDisplay ? display_ && display_->IsReady() : startup::FirstMeet::IsDestory;
}

bool Game::IsAsking() const {
    return static_cast<bool>(startup::FirstAlert::Instance);
}

}  // namespace sample
