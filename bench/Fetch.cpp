// uses: resource/fetch core/parallel core/service engine/scene

#include <atomic>
#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <thread>

#include <arpa/inet.h>
#include <benchmark/benchmark.h>
#include <fcntl.h>
#include <sys/sendfile.h>
#include <sys/socket.h>
#include <unistd.h>

#include "core/parallel/ThreadPool.h"
#include "core/service/Provided.h"
#include "engine/scene/Frame.h"
#include "resource/fetch/Types.h"
#include "resource/questions/URLLoaderBase.h"

namespace {

using namespace std::chrono_literals;

// 2 to the power of 29, which is 536,870,912 bytes.
constexpr std::size_t kSize = 1 << 29;
const std::string kFolder = std::filesystem::temp_directory_path() / "bench_fetch";

/// Sends one file to whoever asks, as fast as it can or so many million bytes a second.
class Server {
public:
    Server() : listener_(socket(AF_INET, SOCK_STREAM, 0)) {
        std::filesystem::create_directories(kFolder);
        // Registered after kFolder was built, so it runs before kFolder is destroyed. It also
        // removes what the downloads have left there.
        std::atexit([] { std::filesystem::remove_all(kFolder); });
        file_ = open((kFolder + "/source").c_str(), O_RDWR | O_CREAT | O_TRUNC, 0644);
        std::string piece(1 << 20, 'x');
        // 512 pieces of 1 MiB each.
        for (std::size_t at = 0; at < kSize; at += piece.size())
            if (write(file_, piece.data(), piece.size()) < 0) std::abort();
        // The port stays 0, so the system picks a free one. getsockname then writes it back into
        // address, where the url takes it from.
        sockaddr_in address = {};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t length = sizeof address;
        auto* place = reinterpret_cast<sockaddr*>(&address);
        if (bind(listener_, place, length) != 0 || listen(listener_, 8) != 0 ||
            getsockname(listener_, place, &length) != 0)
            std::abort();
        url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port)) + "/source";
        // One thread serves one client after another, and others wait in the queue of the
        // listener. It is detached and uses this object, so the Server must live as long as the
        // process.
        std::thread([this] {
            for (int client; (client = accept(listener_, nullptr, nullptr)) >= 0; close(client)) Serve(client);
        }).detach();
    }

    std::string url;
    // Set by the benchmark's thread while the server's thread reads it. With 0 there is no brake.
    std::atomic<std::int64_t> rate = 0;

private:
    void Serve(int client) {
        char request[4096];
        const std::string head = "HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(kSize) + "\r\n\r\n";
        // The request is read but not looked at: every client gets the same head and the same
        // file.
        if (recv(client, request, sizeof request, 0) <= 0 || send(client, head.data(), head.size(), 0) < 0) return;
        const auto start = std::chrono::steady_clock::now();
        off_t at = 0;
        // sendfile moves at forward itself, by up to 256 KiB. A million bytes a second is one byte
        // in a microsecond, so at a rate of 100 the first 262,144 bytes are due after about 2.6
        // ms. Waiting for a time counted from the start keeps small delays from adding up.
        while (static_cast<std::size_t>(at) < kSize && sendfile(client, file_, &at, 1 << 18) > 0)
            if (rate > 0) std::this_thread::sleep_until(start + at * 1us / rate.load());
    }
    int listener_, file_;
};

// Never deleted, because the detached thread goes on using it until the process ends.
Server& GetServer() {
    static Server& server = *new Server;
    return server;
}

void RunCommand(benchmark::State& state, const std::string& command) {
    GetServer().rate = state.range(0);
    for (auto _ : state)
        if (std::system(command.c_str()) != 0) state.SkipWithError("the command failed");
    state.SetBytesProcessed(static_cast<std::int64_t>(state.iterations() * kSize));
}

void Curl(benchmark::State& state) {
    // The url is needed to build the command, so the server and its file are made before the
    // timing starts.
    RunCommand(state, "curl -s -o " + kFolder + "/curl " + GetServer().url);
}
void CurlAndSum(benchmark::State& state) {
    // With && the sum is only taken after a good download, and a failure of either command reaches
    // RunCommand.
    RunCommand(state,
               "curl -s -o " + kFolder + "/curl " + GetServer().url + " && md5sum " + kFolder + "/curl >/dev/null");
}

/// The client always gives the sum too.
void Client(benchmark::State& state) {
    GetServer().rate = state.range(0);
    // Has to come before the LoaderFactory is asked for.
    resource::RegisterFetchTypes();
    // Declared before the loader, so the threads are still there when the loader is destroyed.
    core::ThreadPoolManager threads;
    auto loader = core::Ask<resource::LoaderFactory>().MakeHttpFileLoader();
    for (auto _ : state) {
        std::filesystem::remove(kFolder + "/client");
        loader->Load({.path = kFolder + "/client", .addresses = {GetServer().url}});
        // The download needs this thread as well: the pool and the frame are pumped once in about
        // a millisecond, so its end can be noticed that much late.
        while (!loader->isDone()) {
            std::this_thread::sleep_for(1ms);
            threads.UpdateForCreate(0, 0);
            engine::Frame::Run();
        }
        if (!loader->error().empty()) state.SkipWithError(loader->error().c_str());
    }
    state.SetBytesProcessed(static_cast<std::int64_t>(state.iterations() * kSize));
}

// Real time is used because the work is done in other processes and threads, which this thread's
// CPU time would miss. At 100 MB/s one download takes at least about 5.4 seconds, hence only three
// iterations.
#define DOWNLOAD(name) \
    BENCHMARK(name)->ArgName("MB/s")->Arg(0)->Arg(100)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(3)
DOWNLOAD(Curl);
DOWNLOAD(CurlAndSum);
DOWNLOAD(Client);

}  // namespace
