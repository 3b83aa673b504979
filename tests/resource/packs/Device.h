/*
 * Sets up a client on the local disk together with a server it can download from. TableFile turns
 * rows and relations into the compressed table file, which a test puts into the package folder
 * before Device::Start loads the tables. From then on a test waits with Until, which runs frames
 * between its looks at the condition. ContentServer answers from a map that tests may change while
 * it runs, so both sides take the same mutex. A Device writes global settings, so the one built
 * last decides folders and ports.
 */
#pragma once

#include <filesystem>
#include <map>
#include <mutex>
#include <set>
#include <string>

#include <gtest/gtest.h>

#include "core/config/GameConfig.h"
#include "core/config/PlatformHolder.h"
#include "core/config/ServerConfig.h"
#include "core/files/Md5Util.h"
#include "core/parallel/ThreadPool.h"
#include "core/parallel/Waiting.h"
#include "core/service/SingletonManager.h"
#include "core/stream/QelmarStream.h"
#include "data/table/Bytes.h"
#include "data/table/CsvTableRegistry.h"
#include "data/table/TableConfig.h"
#include "engine/files/File.h"
#include "engine/scene/Frame.h"
#include "engine/web/LocalServer.h"
#include "engine/web/Web.h"
#include "resource/fetch/Types.h"
#include "resource/items/ResourceConfig.h"
#include "resource/packs/PackService.h"
#include "resource/registry/DownloadManager.h"
#include "resource/registry/ResPreloader.h"
#include "resource/registry/ResourceService.h"
#include "resource/registry/Types.h"

namespace resource {

using data::operator+;

inline core::Bytes ToBytes(std::string_view text) {
    return {text.begin(), text.end()};
}

/// A row of the table of resources. The rest is the same for all.
struct Row {
    int id, version;
    std::string name, content;  ///< of its file; without content nobody knows it
    std::string folder = "art/", kind = "custom";
};

/// What one resource needs: ids with "_" between them.
struct Relation {
    int id;
    std::string materials, textures;
};

/// The compressed file of the tables, with nothing but those rows in it.
inline core::Bytes TableFile(const std::vector<Row>& rows, const std::vector<Relation>& relations = {}) {
    using data::Int;
    using data::Text;
    // Position 0 holds the empty string, so an Int(0) in a text column means no text.
    std::vector<std::string> pool = {""};
    // Each call adds an entry, even for a text that is there already, and returns the position of
    // just that entry. The order in which the cells of a row are evaluated therefore does not
    // matter.
    auto index = [&](const std::string& text) {
        pool.push_back(text);
        return Int(static_cast<std::uint32_t>(pool.size() - 1));
    };
    // The header is the number of columns, one type for each of the nine, and the number of rows.
    core::Bytes table = Int(9);
    for (std::uint32_t type : {2, 5, 2, 2, 5, 5, 2, 5, 5}) table = table + Int(type);
    table = table + Int(static_cast<std::uint32_t>(rows.size()));
    // A row without content gets the length 0 and the text "0" in place of an MD5 sum.
    for (const Row& row : rows)
        table = table + Int(static_cast<std::uint32_t>(row.id)) + index(row.name) +
                Int(static_cast<std::uint32_t>(row.content.size())) + Int(static_cast<std::uint32_t>(row.version)) +
                index(row.folder) + index(row.kind) + Int(0) +
                Text(row.content.empty() ? "0" : core::Md5Util::GetBytesMd5(ToBytes(row.content))) + Int(0);
    // The id and 16 lists make 17 columns. A relation fills them with its id, two zeros,
    // materials, textures, and zeros for lists 4 to 15: 1 + 2 + 2 + 12 = 17.
    constexpr int kLists = 16;
    core::Bytes needs = Int(1 + kLists) + Int(2);
    for (int i = 0; i < kLists; ++i) needs = needs + Int(5);
    needs = needs + Int(static_cast<std::uint32_t>(relations.size()));
    for (const Relation& relation : relations) {
        needs = needs + Int(static_cast<std::uint32_t>(relation.id)) + Int(0) + Int(0) + index(relation.materials) +
                index(relation.textures);
        for (int i = 4; i < kLists; ++i) needs = needs + Int(0);
    }
    // The pool stands first in the file but can be written only now, because both tables have
    // added to it.
    core::Bytes file = Int(static_cast<std::uint32_t>(pool.size()));
    for (const std::string& text : pool) file = file + Text(text);
    core::QelmarStream stream;
    // Each table is preceded by its name and its length in bytes, so it has to be complete before
    // this line.
    stream.Write(file + Int(2) + Text("resinfo") + Int(static_cast<std::uint32_t>(table.size())) + table +
                 Text("resourcereleaseship") + Int(static_cast<std::uint32_t>(needs.size())) + needs);
    stream.Compress();
    return *stream.DetachMemoryStream();
}

/// The services of a client with the folders data/ and package/. They are those of a real one.
class Device {
public:
    // The settings are global and are in place before the first service is built. The port is that
    // of a ContentServer on this machine; tests that download nothing leave it at 0.
    explicit Device(int port = 0) {
        core::GameConfig::SetUseDevelop(false);
        data::TableConfig::s_bTableStreamRead = true;
        core::GameConfig::s_bExtraPackDownloaded = ResourceConfig::s_bExtraPackFinished = false;
        core::PlatformHolder::SetEngineRuntimePlatform(core::PlatformType::eWindows);
        core::ServerConfig::s_cdnAddressList = {"127.0.0.1"};
        core::ServerConfig::s_cdnPortList = {std::to_string(port)};
        ResInfo::s_writableRoot = "data/";
        ResInfo::s_packageRoot = "package/";
        std::filesystem::create_directories("data");
        RegisterRegistryTypes();
        RegisterFetchTypes();
        tables_ = Add<data::CsvTableRegistry>();
        Add<core::ThreadPoolManager>(4);
        Add<ResourceService>();
        Add<DownloadManager>();
        packs = Add<PackService>();
    }
    ~Device() {
        // The preloader goes before the services are shut down, and the pack service is released
        // only after the abandoned workers have been waited for. Of the settings made in the
        // constructor, only the flag at the end is put back.
        preloader_ = nullptr;
        services_.UnInitSingleton();
        core::WorkerGroup::JoinAbandoned(60);
        packs = nullptr;
        engine::Web::Stop();
        engine::Frame::Clear();
        data::TableConfig::s_bTableStreamRead = false;
    }

    template <class T, class... A>
    std::shared_ptr<T> Add(A... arguments) {
        auto service = std::make_shared<T>(arguments...);
        services_.AddSingleton(service);
        return service;
    }
    /// Starts the services, and loads the tables of the version that is installed.
    void Start() {
        services_.InitSingleton();
        preloader_ = std::make_shared<ResPreloader>();
        preloader_->BeginPackDescUpdate("");
        // Each look moves the preloader one step on. On failure ASSERT_TRUE leaves only this
        // method, and the calling test goes on.
        ASSERT_TRUE(Until([this] {
            preloader_->Progress();
            return preloader_->IsDone();
        }));
    }
    void Frame() {
        services_.FrameUpdate();
        engine::Frame::Run();
    }
    template <class Condition>
    bool Until(Condition holds) {
        // The condition is looked at first, and a frame runs only while it does not hold. The
        // comma expression yields false, so the condition is asked again after the frame.
        return core::Until([&] { return holds() || (Frame(), false); });
    }

    std::shared_ptr<PackService> packs;

private:
    core::SingletonManager services_;
    std::shared_ptr<data::CsvTableRegistry> tables_;
    std::shared_ptr<ResPreloader> preloader_;
};

/// A content server with files that tests put there.
class ContentServer {
public:
    void Put(const std::string& name, const core::Bytes& bytes) {
        std::lock_guard lock(mutex_);
        // The slash makes the key equal to the path of a request. A second Put under the same name
        // replaces the content.
        files_["/" + name] = {bytes.begin(), bytes.end()};
    }
    void Remove(const std::string& name) {
        std::lock_guard lock(mutex_);
        files_.erase("/" + name);
    }
    /// What was asked for since the last call.
    std::set<std::string> TakeAsked() {
        std::lock_guard lock(mutex_);
        // This is a set, so a file requested twice counts once, and names that got a 404 are in it
        // too.
        return std::exchange(asked_, {});
    }
    int Port() const { return server_.Port(); }

private:
    void Serve(const LocalServer::Visit& visit) {
        std::string file;
        {
            std::lock_guard lock(mutex_);
            asked_.insert(visit.Path().substr(1));
            auto found = files_.find(visit.Path());
            if (found == files_.end()) return visit.Answer("a page", "404 Not Found");
            // The copy lets the lock go before the file is sent, so Put and Remove need not wait
            // for a slow transfer.
            file = found->second;
        }
        const std::string range = visit.Header("Range");
        // For "bytes=4-" the first six characters are cut off and stoul stops at the dash, which
        // gives 4. An end given in the range is ignored.
        const std::size_t from = range.empty() ? 0 : std::stoul(range.substr(6));
        if (from == 0) return visit.Answer(file);
        // With a file of 10 bytes, a start of 10 gets the 416, and a start of 4 gets the last six
        // bytes with "bytes 4-9/10".
        if (from >= file.size()) return visit.Answer("", "416 Range Not Satisfiable");
        visit.Answer(file.substr(from), "206 Partial Content",
                     "Content-Range: bytes " + std::to_string(from) + "-" + std::to_string(file.size() - 1) + "/" +
                         std::to_string(file.size()) + "\r\n");
    }

    std::mutex mutex_;
    std::map<std::string, std::string> files_;
    std::set<std::string> asked_;
    // Stays the last member: its callback uses the fields above, so they must exist before it
    // starts and outlive it.
    LocalServer server_{[this](const LocalServer::Visit& visit) { Serve(visit); }};
};

}  // namespace resource
