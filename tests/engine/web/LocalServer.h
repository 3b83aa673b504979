/*
 * Accepts connections on a free local port, reads one request from each and hands it to the given
 * handler on a thread of its own. The accepting thread adds sockets and visits; a visit's thread
 * removes and closes its socket when the handler is done. The destructor first stops the
 * accepting, then shuts the open sockets down to wake blocked handlers, and joins their threads
 * last. Handlers can run at the same time, so state they share needs its own guard.
 */
#pragma once

#include <algorithm>
#include <functional>
#include <mutex>
#include <stdexcept>
#include <string>
#include <string_view>
#include <thread>
#include <vector>

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

/// A server on this machine whose answers are written byte by byte, so that it can also lie, stall,
/// flood and hang up.
class LocalServer {
public:
    /// One client's connection. It closes when the handler returns.
    class Visit {
    public:
        // Only borrows the socket; Serve closes it.
        Visit(int socket, std::string request) : request(std::move(request)), socket_(socket) {}

        std::string request;  ///< head and body as they came

        /// "/path" of the first line.
        std::string Path() const {
            std::size_t start = request.find(' ') + 1;
            // The text between the first two blanks: "GET /file HTTP/1.1" gives "/file".
            return request.substr(start, request.find(' ', start) - start);
        }
        std::string Header(const std::string& name) const {
            std::size_t start = request.find("\r\n" + name + ": ");
            if (start == std::string::npos) return "";
            // The 4 are the line break before the name and the colon and blank after it. The name
            // must be written just as the client sends it.
            start += name.size() + 4;
            return request.substr(start, request.find("\r\n", start) - start);
        }
        std::string Body() const { return request.substr(request.find("\r\n\r\n") + 4); }

        /// False once the client is gone.
        bool Say(std::string_view text) const {
            while (!text.empty()) {
                // send may take only a part, hence the loop. MSG_NOSIGNAL turns writing to a
                // closed connection into an error instead of a signal that would end the process.
                ssize_t sent = send(socket_, text.data(), text.size(), MSG_NOSIGNAL);
                if (sent <= 0) return false;
                text.remove_prefix(static_cast<std::size_t>(sent));
            }
            return true;
        }
        void Answer(std::string_view body, const std::string& status = "200 OK",
                    const std::string& headers = "") const {
            // Extra headers must each end in a line break, since the one added last is the empty
            // line that ends the head.
            Say("HTTP/1.1 " + status + "\r\nContent-Length: " + std::to_string(body.size()) +
                "\r\nConnection: close\r\n" + headers + "\r\n");
            Say(body);
        }
        /// Says nothing until the client hangs up or the server ends.
        void Stall() const {
            char byte;
            // recv gives 0 when the client hangs up, and also when the destructor shuts the socket
            // down.
            while (recv(socket_, &byte, 1, 0) > 0) {
            }
        }

    private:
        int socket_;
    };
    using Handler = std::function<void(const Visit&)>;

    explicit LocalServer(Handler handler) : handler_(std::move(handler)) {
        listener_ = socket(AF_INET, SOCK_STREAM, 0);
        sockaddr_in address = {};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        // The port is still 0, which lets the system choose a free one; getsockname then writes
        // the chosen one into address.
        socklen_t length = sizeof address;
        auto* place = reinterpret_cast<sockaddr*>(&address);
        if (bind(listener_, place, length) != 0 || listen(listener_, 64) != 0 ||
            getsockname(listener_, place, &length) != 0)
            throw std::runtime_error("the local server can't listen");
        port_ = ntohs(address.sin_port);
        // Started last, when the port is known and the socket listens.
        accepting_ = std::thread([this] { Accept(); });
    }
    ~LocalServer() {
        // Wakes the thread blocked in accept, which would otherwise never be joined. After the
        // join no visit can be added, so visits_ is read below without the lock.
        shutdown(listener_, SHUT_RDWR);
        accepting_.join();
        close(listener_);
        {
            // The lock must be released before the joins, because Serve takes it to finish.
            std::lock_guard lock(mutex_);
            for (int socket : sockets_) shutdown(socket, SHUT_RDWR);
        }
        for (std::thread& visit : visits_) visit.join();
    }

    int Port() const { return port_; }
    std::string Url(const std::string& path) const { return "http://127.0.0.1:" + std::to_string(port_) + path; }

private:
    void Accept() {
        for (;;) {
            int socket = accept(listener_, nullptr, nullptr);
            if (socket < 0) return;
            // Held until both lists are filled, so a quick visit can't remove its socket before
            // the thread is stored.
            std::lock_guard lock(mutex_);
            sockets_.push_back(socket);
            visits_.emplace_back([this, socket] { Serve(socket); });
        }
    }

    void Serve(int socket) {
        std::string request;
        char buffer[16384];
        // Stands for a length not yet known, so the loop reads on until the head is complete.
        std::size_t wanted = std::string::npos;
        while (request.size() < wanted) {
            ssize_t got = recv(socket, buffer, sizeof buffer, 0);
            if (got <= 0) break;
            request.append(buffer, static_cast<std::size_t>(got));
            std::size_t head = request.find("\r\n\r\n");
            if (wanted != std::string::npos || head == std::string::npos) continue;
            std::size_t length = request.find("Content-Length: ");
            // The body's length counts only if its header lies within the head; 16 is the length
            // of "Content-Length: ". With the head ending at 50 and a length of 5, 59 bytes are
            // wanted.
            wanted = head + 4 + (length < head ? std::stoul(request.substr(length + 16)) : 0);
        }
        // A client that hung up too early leaves the request short, and the handler isn't called.
        if (request.size() >= wanted) handler_(Visit(socket, std::move(request)));
        std::lock_guard lock(mutex_);
        // Removed and closed under one lock, so the destructor can't shut down a number the system
        // has already given to another socket.
        std::erase(sockets_, socket);
        close(socket);
    }

    Handler handler_;
    int listener_, port_;
    std::mutex mutex_;
    // Sockets still open, guarded by mutex_.
    std::vector<int> sockets_;
    std::vector<std::thread> visits_;
    std::thread accepting_;
};
