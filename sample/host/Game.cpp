#include "host/Game.h"

#include "bindings/script/RegisterBindings.h"
#include "client/config/SplitPackageConst.h"
#include "engine/files/File.h"
#include "engine/host/Device.h"
#include "engine/host/Preferences.h"
#include "engine/render/Light.h"
#include "engine/scene/Node.h"
#include "engine/web/Web.h"
#include "media/voice/VoiceChatStandIn.h"
#include "object/info/ObjectConfig.h"
#include "platform/publisher/PublisherStandIn.h"
#include "startup/chain/FirstScreen.h"
#include "startup/first/Game.h"

namespace sample {
namespace {

/// What a map would bring: light, and level ground for shadows.
void LightTheHarbour() {
    auto* moon = engine::Create<engine::Node>("moon")->AddComponent<engine::Light>();
    moon->GetTransform().SetEulerAngles({30, 50, 0});
    object::ObjectConfig::s_bBottomShadowAlways = true;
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
    web = std::make_unique<WebServer>(packer_.ServerFolder());
    engine::Web::ClearAddresses();
    engine::Web::MapAddress("*", 0, web->Port());
}

void Game::Start() {
    server =
        std::make_unique<GameServer>(engine::File::ReadText(sources_ + "/game/messages.txt"), folder_ + "/book.txt");
    engine::File::Write(packer_.ServerFolder() + "/servers.txt",
                        "Lantern Rock|127.0.0.1|" + std::to_string(server->Port()));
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

    startup::FirstScreen::ShowCauses = true;
    startup::StartClient();
    bindings::RegisterBindings();
    LightTheHarbour();
}

}  // namespace sample
