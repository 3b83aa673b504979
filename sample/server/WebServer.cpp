/*
 * Answers the client's web requests with one httplib server on a thread of its own. The
 * constructor sets up the routes, binds a port and returns once the server runs; the destructor
 * stops it. Requests are noted in Running from the library's threads, so the visits are touched
 * only under its mutex.
 */
#include "server/WebServer.h"

#define CPPHTTPLIB_OPENSSL_SUPPORT  // as the library was built

#include <mutex>
#include <stdexcept>
#include <thread>

#include <httplib.h>
#include <sys/socket.h>

namespace sample {

struct WebServer::Running {
    httplib::Server server;
    int port = 0;
    std::thread thread;
    mutable std::mutex mutex;
    std::vector<Visit> visits;  ///< under the mutex

    // The logger calls this when the answer has been made, so its status is known by then.
    void Note(const httplib::Request& request, const httplib::Response& response) {
        std::lock_guard lock(mutex);
        visits.push_back({request.method, request.target, response.status});
    }
};

WebServer::WebServer(const std::string& folder, int gamePort) : running_(std::make_unique<Running>()) {
    httplib::Server& server = running_->server;
    const auto accept = [](const httplib::Request&, httplib::Response& response) {
        response.set_content("ok", "text/plain");
    };
    // Logs come as forms, of which the library itself keeps no more than 8 KB.
    const auto skim = [accept](const httplib::Request& request, httplib::Response& response,
                               const httplib::ContentReader& read) {
        // Returning true asks for the next piece, so a body is read to its end and thrown away. A
        // form needs a second function for the head of each part.
        const auto skip = [](const char*, std::size_t) { return true; };
        if (request.is_multipart_form_data())
            read([](const httplib::MultipartFormData&) { return true; }, skip);
        else
            read(skip);
        accept(request, response);
    };
    using Routing = httplib::Server::HandlerResponse;
    // This runs before the folder is searched, so a servers.txt that lies there is not given out.
    server.set_pre_routing_handler([gamePort](const httplib::Request& request, httplib::Response& response) {
        if (request.path != "/servers.txt") return Routing::Unhandled;
        response.set_content("Lantern Rock|127.0.0.1|" + std::to_string(gamePort), "text/plain");
        return Routing::Handled;
    });
    server.set_mount_point("/", folder);
    server.Get("/collect/.*", accept).Post(".*", skim);
    server.set_logger(
        [running = running_.get()](const auto& request, const auto& response) { running->Note(request, response); });
    server.set_keep_alive_max_count(1);  // an idle connection would hold a thread
    int socket = -1;
    // The function replaces the library's own options, so it sets those first. It is called while
    // the port is bound below, which is how listen gets the socket.
    server.set_socket_options([&socket](int made) {
        httplib::default_socket_options(made);
        socket = made;
    });
    running_->port = server.bind_to_any_port("127.0.0.1");
    // The library lets five callers wait. The client's reports are more at once, and who is turned away waits a second.
    if (running_->port <= 0 || listen(socket, 128) != 0) throw std::runtime_error("the web server can't listen");
    // The server lives in Running, on the heap, so the thread's reference holds. Waiting until it
    // runs matters to the destructor: stop does nothing to a server that hasn't started, and join
    // would then wait forever.
    running_->thread = std::thread([&server] { server.listen_after_bind(); });
    while (!server.is_running()) std::this_thread::yield();
}

WebServer::~WebServer() {
    running_->server.stop();
    running_->thread.join();
}

int WebServer::Port() const {
    return running_->port;
}

std::vector<WebServer::Visit> WebServer::Visits() const {
    std::lock_guard lock(running_->mutex);
    // The copy is made while the lock is held, so later visits don't touch it.
    return running_->visits;
}

}  // namespace sample
