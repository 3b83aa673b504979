#pragma once

#include <memory>
#include <string>

#include "engine/host/Application.h"
#include "engine/objects/Handle.h"
#include "packer/Packer.h"
#include "server/GameServer.h"
#include "server/WebServer.h"

namespace tools {
class Release;
}

namespace sample {

class Catalogue;

/// The sample game around the client, all on this machine: its packages, its servers, and the client itself.
///
///     sample::Game game(folder);
///     game.ReadySettings(options.application);
///     engine::Program::Start(options);
///     game.Start();
///     engine::Program::Run();
///     engine::Program::Stop();
///
/// Whatever address the client calls, the game's own servers answer.
class Game {
public:
    /// Packs what is new in the sources. All that the game makes lies below the folder, what players keep too.
    explicit Game(const std::string& folder, const std::string& sources = kSources);

    void ReadySettings(engine::Application::Settings& settings) const;
    /// Starts the servers and the client. Where nobody watches, the game begins as for somebody who has played before:
    /// without the film, and a keeper goes up by himself.
    void Start();
    bool isWatched = true;
    /// The sea chart in place of the harbour: a flat game.
    bool isChart = false;
    /// The developers' buttons for figures in place of the game.
    bool isDisplay = false;
    /// Its first screen is there.
    bool IsShown() const;
    /// The start asks something, or tells why it can't go on.
    bool IsAsking() const;

    /// A new web server, which gets all further calls of the client. Without one they fail.
    void StartWeb();
    std::unique_ptr<WebServer> web;
    std::unique_ptr<GameServer> server;

    const Packer& Packs() const { return packer_; }

    /// The folder "sample" that the program was built from.
    static const char* const kSources;

private:
    void StartDisplay();

    std::string sources_, folder_;
    Packer packer_;
    std::shared_ptr<Catalogue> catalogue_;
    engine::Handle<tools::Release> display_;
};

}  // namespace sample
