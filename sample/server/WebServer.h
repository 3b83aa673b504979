#pragma once

#include <memory>
#include <string>
#include <vector>

namespace sample {

/// All of the client's web servers in one, on a free port of this machine: the content server, which gives files
/// with lengths and byte ranges, and the services that collect clicks, reports and logs.
class WebServer {
public:
    explicit WebServer(std::string folder);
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
