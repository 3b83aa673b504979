/*
 * Tests the loads of whole files and tables: files by path, language texts, http downloads, the
 * bundle of tables, preloaders and the built-in records. The tests on the Loads fixture ask a
 * service for something, run frames by hand and then compare what the callbacks heard. FakeHttp
 * stands in for the download to the disk, and Section, InfoTable and Bundle build the bytes of a
 * table bundle from the inside out.
 */
#include "core/files/FileHelper.h"
#include "core/language/LanguageResources.h"
#include "data/table/Bytes.h"
#include "data/table/TableConfig.h"
#include "resource/kinds/Stored.h"
#include "resource/questions/UnpackManager.h"
#include "resource/registry/BuiltinRecords.h"
#include "resource/registry/Loads.h"
#include "resource/registry/ResPreloader.h"

namespace resource {
namespace {

using core::GameConfig;
using data::Int;
using data::Text;
using data::operator+;

std::string TextOf(const StreamPtr& stream) {
    return stream ? std::string(stream->GetBytes().begin(), stream->GetBytes().end()) : "none";
}

// A load without a callback is refused, and so is one whose name is still loading. The last
// argument decides about the stream: with false it is closed when the frames are over, with true
// whoever took it in the callback can go on reading.
TEST_F(Loads, FilesWithoutARecord) {
    s_files["/some/list.txt"] = {'a', 'b'};
    std::vector<std::string> heard;
    StreamPtr kept;
    auto onReady = [&](const StreamPtr& stream) {
        heard.push_back(TextOf(stream));
        kept = stream;
    };
    EXPECT_FALSE(resources->LoadDynamicFile("list", "/some/list.txt", {}, 2, false));
    ASSERT_TRUE(resources->LoadDynamicFile("list", "/some/list.txt", onReady, 2, false));
    EXPECT_FALSE(resources->LoadDynamicFile("list", "/some/list.txt", onReady, 2, false)) << "one at a time";
    Frames();
    EXPECT_TRUE(kept->IsClosed());
    ASSERT_TRUE(resources->LoadDynamicFile("list", "/some/list.txt", onReady, 2, true));
    Frames();
    EXPECT_EQ(TextOf(kept), "ab") << "taken along";

    // More missing files than there are ids: each is told of, and none blocks the next.
    for (int i = 0; i < 12; ++i) {
        ASSERT_TRUE(resources->LoadDynamicFile("missing", "/none", onReady, 2, true)) << i;
        Frames();
    }
    // One closed stream, one kept stream and twelve missing files make 1 + 1 + 12 = 14 calls. The
    // refused loads added none.
    EXPECT_EQ(heard.size(), 14u);
    EXPECT_EQ(heard.back(), "none");

    // The next load may start from the callback of the last.
    bool isNext = false;
    auto again = [&](const StreamPtr&) {
        isNext = resources->LoadDynamicFile("list", "/some/list.txt", onReady, 2, false);
    };
    // The name must be free again by the time the callback runs, or the nested load would be
    // refused. Twelve frames leave room for both loads, and the call to onReady brings the count
    // to 15.
    ASSERT_TRUE(resources->LoadDynamicFile("list", "/some/list.txt", again, 2, false));
    Frames(12);
    EXPECT_TRUE(isNext);
    EXPECT_EQ(heard.size(), 15u);
}

// Three cases share one callback: 300 has a file, 301 a record without a file, 4711 no record at
// all. Each is answered, the last two with a null stream, so a caller need not wait for a text
// that can't come.
TEST_F(Loads, LanguagesGetTheirTexts) {
    auto& languages = core::Ask<core::LanguageResources>();
    Add(300, "text");
    Add(301, nullptr);
    std::map<int, std::string> heard;
    auto onLoaded = [&](const core::LanguageResources::Loaded& loaded) {
        heard[loaded.id] =
            loaded.stream ? std::string(loaded.stream->GetBytes().begin(), loaded.stream->GetBytes().end()) : "none";
    };
    for (int id : {300, 301, 4711}) languages.Load(id, onLoaded);
    Frames();
    EXPECT_EQ(heard, (std::map<int, std::string>{{300, "text"}, {301, "none"}, {4711, "none"}}));
    EXPECT_EQ(languages.LoadProgress(300), 1);
    // The failed ids are released like the good one, and nothing may stay counted as loaded.
    for (int id : {300, 301, 4711}) languages.Release(id);
    Frames();
    EXPECT_EQ(resources->GetManager(ResType::eCustom)->GetLoadedCount(), 0);
}

class FakeHttp : public HttpFileLoader {
public:
    void Load(HttpFile file, int) override {
        // Assigned, not appended: s_asked shows just the latest request, its addresses first and
        // its path last.
        s_asked = file.addresses;
        s_asked.push_back(file.path);
        frames_ = 0;
    }
    float progress() const override { return 0.5f; }
    // Counts the questions, not the time: after a Load the first two get false and the third gets
    // true, so a test can see the download under way. The counter is mutable because the question
    // is const.
    bool isDone() const override { return ++frames_ > 2; }
    const std::string& error() const override { return s_error; }
    bool isDiskError() const override { return false; }
    const std::string& fileMd5() const override { return md5_; }
    int AddressInUse() const override { return 1; }
    void Reset() override {}
    // Static, because the test chooses the outcome before the factory has made the loader.
    static inline std::string s_error;

private:
    mutable int frames_ = 0;
    std::string md5_ = "0F";
};

TEST_F(Loads, DownloadsToTheDisk) {
    // The manager is down while the factory changes and starts again once withHttp exists, so its
    // downloads go through FakeHttp.
    downloads->UnInitSingleton();
    struct : FakeLoaders<FakeLoader> {
        std::unique_ptr<HttpFileLoader> MakeHttpFileLoader() override { return std::make_unique<FakeHttp>(); }
    } withHttp;
    downloads->InitSingleton();
    for (const char* error : {"", "http stop"}) {
        FakeHttp::s_error = error;
        std::string heard;
        auto onReady = [&](const StreamPtr& stream) { heard = stream ? "there" : "failed"; };
        ASSERT_TRUE(
            resources->LoadHttpFile({.path = "data/a.zip", .addresses = {"http://1/a", "http://2/a"}}, onReady, 5));
        std::shared_ptr<DynamicResource> download = resources->CurrentHttpRequest();
        ASSERT_TRUE(download);
        // One request at a time, even for another path.
        EXPECT_FALSE(resources->LoadHttpFile({.path = "data/b.zip", .addresses = {"http://1/b"}}, onReady, 5));
        Frame();
        EXPECT_FLOAT_EQ(download->Progress(), 0.5f);
        Frames(10);
        EXPECT_EQ(s_asked, (std::vector<std::string>{"http://1/a", "http://2/a", "data/a.zip"}));
        // *error reads the first character, which is false just for an empty text. A failed
        // download hands over a null stream and leaves no sum in m_fileMd5.
        EXPECT_EQ(heard, *error ? "failed" : "there");
        EXPECT_EQ(download->m_fileMd5, *error ? "" : "0F");
        EXPECT_FALSE(resources->CurrentHttpRequest());
    }
}

core::Bytes Section(const char* name, const core::Bytes& body) {
    // The size is taken from the body itself, so any bytes can be nested without counting them by
    // hand.
    return Text(name) + Int(static_cast<std::uint32_t>(body.size())) + body;
}
/// One record, its texts behind the pool's indexes.
core::Bytes InfoTable(std::uint32_t id, std::uint32_t version) {
    return Int(9) + Int(2) + Int(5) + Int(2) + Int(2) + Int(5) + Int(5) + Int(2) + Int(5) + Int(5) + Int(1) + Int(id) +
           Int(0) + Int(8) + Int(version) + Int(1) + Int(2) + Int(0) + Text("0F") + Int(1);
}
core::Bytes Bundle(const core::Bytes& infos) {
    // Three texts follow the 3 and four sections the 4, so each number has to change along with
    // what it counts.
    return Int(3) + Text("wolf") + Text("") + Text("custom") + Int(4) + Section("what", Int(5)) +
           Section("animation", Int(99)) + Section("shaderpropertyinfo", Int(0)) + Section("resinfo", infos);
}

TEST_F(Loads, NewTablesReplaceTheOldOnes) {
    data::TableConfig::s_bTableStreamRead = true;
    FakeShaders shaders;
    auto preloader = std::make_shared<ResPreloader>();
    // Puts the bytes in place as the bundle's file, starts an update under the given version and
    // returns whether the preloader got through. The file has to be there before the update
    // begins.
    auto load = [&](int version, core::Bytes bytes) {
        core::QelmarStream compressed(core::SharedBytes{}, false);
        compressed.Write(bytes);
        compressed.Compress();
        s_files["package/bytes/resinfo.bytes"] = *compressed.DetachMemoryStream();
        GameConfig::s_nResVersion = version;
        core::FileHelper::SaveVersion(ResInfo::VersionRecordPath(), {});
        preloader->Reset();
        preloader->BeginPackDescUpdate("LoadResInfo");
        EXPECT_LT(preloader->Progress(), 1);
        Frames(10);
        // The result is dropped, the call is not idle: in these tests the preloader is asked for
        // its progress before each IsDone.
        preloader->Progress();
        return preloader->IsDone();
    };
    EXPECT_TRUE(load(1, Bundle(InfoTable(7, 1))));
    EXPECT_EQ(shaders.keyBytes, 4u);
    // Held across the next load, to show that a new table brings new record objects and doesn't
    // write into the old ones.
    ResInfoPtr info = resources->GetResInfo(7);
    ASSERT_TRUE(info);
    EXPECT_TRUE(load(2, Bundle(InfoTable(7, 2))));
    EXPECT_EQ(resources->GetResInfo(7)->m_Version, 2);
    EXPECT_EQ(info->m_Version, 1) << "who holds an old record keeps it";
    EXPECT_EQ(static_cast<ResInfoTable&>(*tables.GetHolder(1)).GetResInfo(7)->m_Version, 2);

    // Broken ones leave what is there.
    EXPECT_FALSE(load(3, Bundle(Int(9))));
    EXPECT_FALSE(load(3, Int(0) + Int(1)));
    EXPECT_EQ(resources->GetResInfo(7)->m_Version, 2);
    EXPECT_TRUE(load(3, Bundle(InfoTable(7, 3))));
    preloader->Reset();

    // 49 gives null, while 55 gets a record made up for it. Asking twice must return the same
    // object, or two callers would hold different records of one id.
    EXPECT_FALSE(resources->GetResInfo(49));
    EXPECT_EQ(resources->GetResInfo(55)->name(), "dynamic55");
    EXPECT_EQ(resources->GetResInfo(55), resources->GetResInfo(55));
    data::TableConfig::s_bTableStreamRead = false;
}

class SlowTask : public core::PreloadTask {
public:
    void Start() override { progress = 0; }
    bool IsDone() override { return progress >= 1; }
    float Progress() override { return progress; }
    // Stays at -1 until Start sets it to 0; after that the test moves it.
    float progress = -1;
};

TEST_F(Loads, PreloadersFillOneBar) {
    auto preloader = std::make_shared<ResPreloader>();
    EXPECT_EQ(preloader->Progress(), 1);
    Add(300, "a");
    Add(301, nullptr);
    preloader->AddResource(300, 1);
    // 300 is added twice but its size of 10 counts once, and 4711 has no record to count, so
    // LoadedSize ends at 10 and the bar is full.
    preloader->AddResource(300, 1);
    preloader->AddResource(4711, 1);
    Frames();
    EXPECT_EQ(preloader->Progress(), 1);
    EXPECT_TRUE(preloader->IsDone());
    EXPECT_EQ(preloader->LoadedSize(), 10);

    auto task = std::make_shared<SlowTask>();
    preloader->AddTask(task);
    // A task that has got nowhere keeps the bar just short of 1, though the resources are there.
    EXPECT_NEAR(preloader->Progress(), 0.99f, 0.001f);
    task->progress = 1;
    preloader->Progress();
    EXPECT_TRUE(preloader->IsDone());

    preloader->AddResource(301, 1);
    Frames();
    preloader->Progress();
    EXPECT_FALSE(preloader->IsDone()) << "a missing file";
    preloader->Reset();
    EXPECT_EQ(preloader->Progress(), 1);
}

// Development is switched off in the config for both calls, so the argument alone decides between
// no records and 120.
TEST(BuiltinRecords, AreForDevelopers) {
    GameConfig::SetUseDevelop(false);
    EXPECT_TRUE(GetBuiltinResInfos(false).empty());
    std::vector<ResInfoPtr> infos = GetBuiltinResInfos(true);
    ASSERT_EQ(infos.size(), 120u);
    EXPECT_EQ(infos.back()->m_ResID, 360);
    EXPECT_EQ(infos.back()->name(), "custom_100");
}

}  // namespace
}  // namespace resource
