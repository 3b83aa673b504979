/*
 * Gives the tests of this folder a complete set of loading services that needs no network and no
 * real files. FakeLoaders supplies loaders that read from s_files, TestResource turns the bytes
 * into text, and the Loads fixture starts the services and installs a table of records. A test
 * calls Add for a record and its file, asks the service to load it, and then calls Frame or
 * Frames, since the services are updated there and not by themselves.
 */
#pragma once

#include <map>
#include <string>
#include <vector>

#include <gtest/gtest.h>

#include "core/config/GameConfig.h"
#include "core/config/PlatformHolder.h"
#include "core/parallel/ThreadPool.h"
#include "core/parallel/Waiting.h"
#include "core/service/Provided.h"
#include "core/stream/QelmarStream.h"
#include "data/table/CsvTableRegistry.h"
#include "engine/files/File.h"
#include "engine/log/Error.h"
#include "resource/questions/URLLoaderBase.h"
#include "resource/registry/DownloadManager.h"
#include "resource/registry/ResourceService.h"
#include "resource/registry/Types.h"

namespace resource {

/// What the loaders find, by address. Each answers in the frame after the one that asked.
inline std::map<std::string, core::Bytes> s_files;
// The addresses in the order they were asked for. Like s_files it is shared by all tests of the
// program, so the fixture empties both at its end.
inline std::vector<std::string> s_asked;

class FakeLoader : public URLLoaderBase {
public:
    void Load(const std::string& url, const ResourcePtr&, bool) override {
        s_asked.push_back(url);
        auto file = s_files.find(url);
        // Written on each Load, so a loader that is used again doesn't keep an old error. The next
        // line relies on it: without an error the file was found and may be read.
        error_ = file == s_files.end() ? "no " + url : "";
        bytes_ = error_.empty() ? file->second : core::Bytes();
    }
    float progress() const override { return 0.5f; }
    bool isDone() const override { return true; }
    const std::string& error() const override { return error_; }
    // Moves the bytes out, so they can be taken once for each Load.
    core::Bytes TakeBytes() override { return std::move(bytes_); }
    void Reset() override {}

private:
    std::string error_;
    core::Bytes bytes_;
};

/// Gives such loaders while it lives.
template <class Loader>
class FakeLoaders : public LoaderFactory {
public:
    std::unique_ptr<URLLoaderBase> MakeLoader(URLLoaderKind) override { return std::make_unique<Loader>(); }
    // No http downloads by default; a test that wants them overrides this.
    std::unique_ptr<HttpFileLoader> MakeHttpFileLoader() override { return nullptr; }

private:
    core::Provided<LoaderFactory> provided_{*this};
};

/// Plain bytes. Those that begin with "x" can't be parsed.
class TestResource : public ResourceItem {
public:
    using ResourceItem::ResourceItem;
    // The folder in the record picks the way of parsing, so a test chooses it through Add.
    // "packed/" differs in being compressed and is parsed at once.
    ResFormat Format() const override {
        const std::string& url = Info()->m_Url;
        return {.file = ResFormat::eBytes,
                .isCompressed = url == "packed/",
                .parsing = url == "sliced/"   ? ResFormat::eInSteps
                           : url == "worker/" ? ResFormat::eInWorker
                                              : ResFormat::eAtOnce};
    }
    bool Parse() override {
        // An empty file fails here, before text[0] is read. A file that begins with "x" fails by
        // throwing, so both ways to fail can be tested.
        if (!Stream() || Stream()->Length() == 0) return false;
        text.assign(Stream()->GetBytes().begin(), Stream()->GetBytes().end());
        if (text[0] == 'x') throw engine::DataError("bad data");
        isLoaded = true;
        return true;
    }
    void ParseInWorker() override { Parse(); }
    /// A byte of the text in each step.
    bool ParseStep(double, float) override {
        // With "abc" the first two steps return false and the third parses the whole text, so
        // steps ends at 3.
        ++steps;
        return steps < static_cast<int>(Stream()->Length()) ? false : Parse();
    }
    bool IsLoaded() const override { return isLoaded; }
    void ReleaseAssets() override { isLoaded = false; }

    std::string text;
    bool isLoaded = false;
    int steps = 0;
};

/// The services that load resources, and a table of them.
class Loads : public testing::Test {
protected:
    // Roots and kinds are set before the services start. A released eCustom goes without delay,
    // while eMesh keeps the default one, which the tests of waiting need.
    Loads() {
        core::GameConfig::SetUseDevelop(false);
        core::PlatformHolder::SetEngineRuntimePlatform(core::PlatformType::eWindows);
        ResInfo::s_writableRoot = "data/";
        ResInfo::s_packageRoot = "package/";
        std::filesystem::remove_all("data");
        RegisterRegistryTypes();
        RegisterKind<TestResource>({.kind = ResType::eCustom, .unloadDelay = 0});
        RegisterKind<TestResource>({.kind = ResType::eMesh});
        threads.InitSingleton();
        resources->InitSingleton();
        downloads->InitSingleton();
        table = std::make_shared<ResInfoTable>();
        auto bundle = std::static_pointer_cast<ResInfoResource>(
            resources->LoadResource(std::make_shared<ResInfo>("resinfo", "bytes/", 0, ResType::eResInfo, 0, 1), {}));
        // The bundle gets its table directly and before the first frame, so no test needs a bundle
        // file just to have records.
        bundle->SetTable(table);
        Frame();
    }
    ~Loads() override {
        // Stops the services in the reverse order of their start. The files are cleared after the
        // abandoned workers have been waited for.
        downloads->UnInitSingleton();
        resources->UnInitSingleton();
        threads.UnInitSingleton();
        core::WorkerGroup::JoinAbandoned(10);
        s_files.clear();
        s_asked.clear();
        // With the service ended nothing may be counted any more, so each test also checks that
        // its loads were released in full.
        EXPECT_EQ(ResourceItem::s_uLoadedBytes, 0);
        EXPECT_EQ(ResourceItem::s_uLockedBytes, 0);
    }

    /// A record, and its file unless the text is null.
    ResInfoPtr Add(int id, const char* text, const std::string& folder = "", ResType kind = ResType::eCustom) {
        auto info = std::make_shared<ResInfo>("r" + std::to_string(id), folder, 0, kind, 10, id);
        // Goes into whatever table the member points to now, which lets a test swap in a new one
        // and fill it.
        table->AddResInfo(info);
        if (text) s_files[info->GetFullUrl()] = core::Bytes(text, text + std::string_view(text).size());
        return info;
    }
    // One turn of the update loop. A long deltaTime such as 20 passes that many seconds at once,
    // which is how the tests get through delays.
    void Frame(float deltaTime = 0.1f) {
        threads.UpdateForCreate(0, deltaTime);
        resources->SingletonUpdate(0, deltaTime);
        resources->UpdateForDestroy(0, deltaTime);
        downloads->UpdateForDestroy(0, deltaTime);
    }
    void Frames(int count = 6) {
        while (count-- > 0) Frame();
    }
    template <class Condition>
    bool FramesUntil(Condition holds) {
        // The condition is asked before a frame runs, so one that already holds costs none. The
        // comma runs the frame and yields false, so Until asks again.
        return core::Until([&] { return holds() || (Frame(), false); });
    }

    // Declared first, so the loaders are on offer before the services are built and until they are
    // gone.
    FakeLoaders<FakeLoader> loaders;
    core::ThreadPoolManager threads;
    data::CsvTableRegistry tables;
    std::unique_ptr<ResourceService> resources = std::make_unique<ResourceService>();
    std::unique_ptr<DownloadManager> downloads = std::make_unique<DownloadManager>();
    std::shared_ptr<ResInfoTable> table;
};

}  // namespace resource
