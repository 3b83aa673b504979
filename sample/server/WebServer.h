#pragma once

#include <memory>
#include <string>
#include <vector>

namespace sample {

/// All of the client's web servers in one, on a free port of this machine: the content server, which gives files
/// with lengths and byte ranges, the list of game servers, and the services that collect clicks, reports and logs.
class WebServer {
public:
    /// The list names the game server on this machine, whatever the folder says: that one is for players.
    WebServer(const std::string& folder, int gamePort);
    ~WebServer();
    WebServer(const WebServer&) = delete;

    int Port() const;

    struct Visit {
        std::string method, path;  ///< the path with its parameters
        int status = 0;
    };
    /// What has been asked for so far.
    std::vector<Visit> Visits() const;

private:
    struct Running;
    std::unique_ptr<Running> running_;
};

}  // namespace sample
