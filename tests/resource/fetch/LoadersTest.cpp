/*
 * Runs the resource loaders against a local HTTP server and a data folder, and checks both what
 * the reader receives and what is left on disk. Serve gives each path its own kind of reply:
 * whole, cut short, packed, slow or stalled. Load starts a loader and turns frames until it is
 * done, after which a test reads its error, bytes or bundle. The folder, the packing key and the
 * save error flag are shared state, so the order of steps inside a test matters.
 */
#include <gmock/gmock.h>

#include "core/files/Md5Util.h"
#include "engine/bundle/AssetBundle.h"
#include "engine/bundle/BundleWriter.h"
#include "engine/host/Application.h"
#include "engine/strings/Utf8.h"
#include "engine/web/LocalServer.h"
#include "resource/fetch/Fetching.h"
#include "resource/fetch/FileSaveHelper.h"
#include "resource/fetch/WWWEx.h"
#include "resource/questions/UnpackManager.h"

namespace resource {
namespace {

using client::BuildConfig;
using engine::File::ReadText;
using testing::HasSubstr;
using namespace std::chrono_literals;

const std::string kFile = "the file of a resource";

std::string Bundle() {
    engine::BundleWriter writer;
    writer.Add("sword", "text", "sharp");
    const std::vector<std::uint8_t> bytes = writer.Bytes();
    return {bytes.begin(), bytes.end()};
}

// Answer is given a body and perhaps a status, while Say is given the reply text itself, so a path
// can promise more than it sends. /short announces 100 bytes and sends the 22 of kFile; /endless
// names no length, so in HTTP the end of the connection is the sole mark of the end of the body.
void Serve(const LocalServer::Visit& visit) {
    const std::string path = visit.Path(), head = "HTTP/1.1 200 OK\r\n";
    if (path == "/file") visit.Answer(kFile);
    if (path == "/missing") visit.Answer("a page", "404 Not Found");
    if (path == "/short") visit.Say(head + "Content-Length: 100\r\n\r\n" + kFile);
    if (path == "/endless") visit.Say(head + "\r\n" + kFile);
    if (path == "/bundle") visit.Answer(Bundle());
    if (path == "/packed")
        visit.Answer(
            "\xFF\xFF"
            "Qacked");
    if (path == "/silent") visit.Stall();
    if (path == "/head") visit.Say(head + "Content-Length: 100\r\n\r\n"), visit.Stall();
    if (path == "/halfway") visit.Say(head + "Content-Length: 100\r\n\r\n12345"), visit.Stall();
    // Ten bytes with 100 ms before each take about a second in all. That is longer than the 400 ms
    // and 600 ms limits used below, yet no single gap comes near them.
    if (path == "/slow") {
        visit.Say(head + "Content-Length: 10\r\n\r\n");
        for (int i = 0; i < 10; ++i) std::this_thread::sleep_for(100ms), visit.Say("x");
    }
}

class LoadersTest : public Fetching {
protected:
    // Copies left by an earlier test would spoil the checks on which files exist.
    LoadersTest() { std::filesystem::remove_all("data"); }
    // The platform is global, and one test sets it to an iPhone; without this the tests after it
    // would run as iPhones too.
    ~LoadersTest() override { engine::Application::SetUp({}); }

    // The name sword and version 7 make up the file name sword_v7 that the tests look for. An md5
    // of "0" means there is no sum to compare with.
    static ResourcePtr Resource(ResType kind, const std::string& md5 = "0", const std::string& folder = "ui/") {
        auto info = std::make_shared<ResInfo>("sword", folder, 7, kind, kFile.size(), 40'000'001);
        info->m_MD5 = md5;
        return std::make_shared<FetchedResource>(std::move(info));
    }
    // A load must not finish inside the call, even for a missing file: the loader has to be still
    // busy right after Load and becomes done while frames run. The loader comes back with its
    // result untouched, so the caller can still take the bytes or the bundle.
    std::unique_ptr<URLLoaderBase> Load(URLLoaderKind kind, const std::string& url, const ResourcePtr& resource) {
        std::unique_ptr<URLLoaderBase> loader = core::Ask<LoaderFactory>().MakeLoader(kind);
        EXPECT_FALSE(loader->assetBundle());
        loader->Load(url, resource, false);
        EXPECT_FALSE(loader->isDone());
        EXPECT_TRUE(FramesUntil([&] { return loader->isDone(); }));
        return loader;
    }
    // Belongs to the fixture, so it outlives the loaders, which are locals of the test bodies.
    LocalServer server{Serve};
};

TEST_F(LoadersTest, KeepsOnlyWhatCameWholeAndIsRight) {
    // The second value has the length of a real sum but does not fit the file, unlike "0", which
    // turns the comparison off.
    const std::string sum = core::Md5Util::GetBytesMd5(ToBytes(kFile)), other(32, '0');
    // isGood tells whether the reader gets the bytes without an error, isKept whether a copy may
    // also stay on disk. They differ for /endless without a sum, where nothing proves that the
    // reply came whole, and for the folder "../", which would lead from data/ up to sword_v7.kq in
    // the working folder.
    struct Case {
        std::string path, md5, folder;
        bool isGood, isKept;
    };
    for (URLLoaderKind kind :
         {URLLoaderKind::LOADER_TYPE_EX, URLLoaderKind::LOADER_TYPE_WEB, URLLoaderKind::LOADER_TYPE_3W})
        for (const Case& c : std::vector<Case>{
                 {"/file", "0", "ui/", true, true},
                 {"/file", sum, "ui/", true, true},
                 {"/file", other, "ui/", false, false},
                 {"/file", "0", "../", true, false},
                 {"/endless", "0", "ui/", true, false},
                 {"/endless", sum, "ui/", true, true},
                 {"/missing", "0", "ui/", false, false},
                 {"/short", "0", "ui/", false, false},
             }) {
            SCOPED_TRACE(c.path + " " + c.md5 + " " + c.folder + std::to_string(static_cast<int>(kind)));
            auto loader = Load(kind, server.Url(c.path), Resource(ResType::eCustom, c.md5, c.folder));
            EXPECT_EQ(loader->error().empty(), c.isGood);
            if (c.isGood) {
                EXPECT_EQ(loader->TakeBytes(), ToBytes(kFile));
            }
            // LOADER_TYPE_3W hands out the bytes but leaves no file, even where the other two
            // kinds keep one.
            const bool isKept = c.isKept && kind != URLLoaderKind::LOADER_TYPE_3W;
            EXPECT_EQ(std::filesystem::exists("data/ui/sword_v7.kq"), isKept);
            if (isKept) {
                EXPECT_EQ(ReadText("data/ui/sword_v7.kq"), kFile);
            }
            EXPECT_FALSE(std::filesystem::exists("sword_v7.kq"));
            // The next case must not find the copy of this one.
            std::filesystem::remove_all("data");
        }
}

// The order of the kinds matters: the first round downloads the packed file and saves it, and the
// second reads that same file from disk.
TEST_F(LoadersTest, PackedFilesAreUnscrambledForTheReaderOnly) {
    BuildConfig::splite_packreskey = "\x01";
    for (URLLoaderKind kind : {URLLoaderKind::LOADER_TYPE_EX, URLLoaderKind::LOADER_TYPE_FS}) {
        const bool isHttp = kind == URLLoaderKind::LOADER_TYPE_EX;
        auto loader = Load(kind, isHttp ? server.Url("/packed") : "data/ui/sword_v7.kq", Resource(ResType::eCustom));
        EXPECT_EQ(loader->error(), "");
        // With the key byte 1, 'Q' (0x51) becomes 'P' (0x50). The two leading 0xFF bytes are gone
        // from the front, but the length stays 8, so two zero bytes stand at the end.
        EXPECT_EQ(loader->TakeBytes(), ToBytes(std::string("Packed\0\0", 8)));
        EXPECT_EQ(ReadText("data/ui/sword_v7.kq"),
                  "\xFF\xFF"
                  "Qacked");
    }
    auto plain = Load(URLLoaderKind::LOADER_TYPE_FS, "data/ui/sword_v7.kq", Resource(ResType::eFloatString));
    EXPECT_EQ(plain->TakeBytes().size(), 8u);
    auto missing = Load(URLLoaderKind::LOADER_TYPE_FS, "data/none", Resource(ResType::eCustom));
    EXPECT_THAT(missing->error(), HasSubstr("data/none"));
    // A failed read counts as finished too: its progress ends above 1.
    EXPECT_GT(missing->progress(), 1);
}

TEST_F(LoadersTest, BundlesComeFromAnyPlace) {
    BuildConfig::splite_packreskey = "\x01";
    std::string scrambled = Bundle();
    for (char& c : scrambled) c ^= 1;
    engine::File::Write("data/plain", Bundle());
    // Here every byte of the bundle is XORed with the key byte. The length 3 is given because the
    // prefix ends in a zero byte, which a plain C string would lose.
    engine::File::Write("data/scrambled", std::string("\xFF\xFF\0", 3) + scrambled);
    engine::File::Write("data/broken", kFile);
    struct Case {
        URLLoaderKind kind;
        std::string url;
        bool isGood;
    };
    // Data that is no bundle is not reported as an error; the empty handle is the one sign of it.
    // LOADER_TYPE_EX gives no bundle even for the bytes of a good one.
    for (const Case& c : std::vector<Case>{
             {URLLoaderKind::LOADER_TYPE_REQ, "data/plain", true},
             {URLLoaderKind::LOADER_TYPE_REQ, "data/scrambled", true},
             {URLLoaderKind::LOADER_TYPE_REQ, "data/broken", false},
             {URLLoaderKind::LOADER_TYPE_WEB, server.Url("/bundle"), true},
             {URLLoaderKind::LOADER_TYPE_WEB, server.Url("/file"), false},
             {URLLoaderKind::LOADER_TYPE_EX, server.Url("/bundle"), false},
         }) {
        SCOPED_TRACE(c.url);
        auto loader = Load(c.kind, c.url, Resource(ResType::eTex));
        EXPECT_EQ(loader->error(), "");
        engine::Handle<engine::AssetBundle> bundle = loader->assetBundle();
        EXPECT_EQ(static_cast<bool>(bundle), c.isGood);
        // The handle is tested after the reset, so a bundle that was taken has to outlive its
        // loader's state.
        loader->Reset();
        if (bundle) {
            EXPECT_EQ(bundle->AssetNames(), std::vector<std::string>{"sword"});
        }
    }
}

TEST_F(LoadersTest, IPhonesKeepPlainCopiesOfBundles) {
    engine::Application::SetUp({.platform = engine::RuntimePlatform::IPhonePlayer});
    BuildConfig::splite_packreskey = "\x01";
    std::string scrambled = Bundle();
    for (char& c : scrambled) c ^= 1;
    const std::string package = "package/ui/sword.assetbundle", copy = "data/ui/sword_v7.assetbundle";
    engine::File::Write(package, std::string("\xFF\xFF\0", 3) + scrambled);
    // The flag is static, so it is lowered first to give the check after the load a meaning.
    UnpackManager::s_localFileError = false;
    EXPECT_TRUE(Load(URLLoaderKind::LOADER_TYPE_REQ, package, Resource(ResType::eTex))->assetBundle());
    // The copy may be written after the loader is done, hence the wait.
    EXPECT_TRUE(FramesUntil([&] { return std::filesystem::exists(copy); }));
    EXPECT_EQ(ReadText(copy), Bundle());
    EXPECT_FALSE(UnpackManager::s_localFileError);

    BuildConfig::splite_packreskey.clear();
    ResourcePtr resource = Resource(ResType::eTex);
    // The record keeps the address it gives first, here one made while no key was set; the key
    // returns before the load.
    resource->Info()->GetFullUrl();
    BuildConfig::splite_packreskey = "\x01";
    engine::File::Write(copy, "broken");
    // A broken copy is deleted and raises the flag, yet the bundle still arrives. The one whole
    // bundle left on disk is the package file written above.
    EXPECT_TRUE(Load(URLLoaderKind::LOADER_TYPE_REQ, copy, resource)->assetBundle());
    EXPECT_FALSE(std::filesystem::exists(copy));
    EXPECT_TRUE(UnpackManager::s_localFileError);
}

TEST_F(LoadersTest, NothingArrivesAfterAReset) {
    engine::File::Write("data/bundle", Bundle());
    engine::File::Write("data/file", kFile);
    struct Case {
        URLLoaderKind kind;
        std::string dropped, wanted;
    };
    // Each dropped load would be noticed if it came through: a reply stuck after 5 of 100 bytes, a
    // file with other bytes than the wanted one, and a missing file whose failure would leave no
    // bundle.
    for (const Case& c : std::vector<Case>{
             {URLLoaderKind::LOADER_TYPE_EX, server.Url("/halfway"), server.Url("/file")},
             {URLLoaderKind::LOADER_TYPE_FS, "data/bundle", "data/file"},
             {URLLoaderKind::LOADER_TYPE_REQ, "data/none", "data/bundle"},
         }) {
        auto loader = core::Ask<LoaderFactory>().MakeLoader(c.kind);
        loader->Load(c.dropped, Resource(ResType::eTex), false);
        loader->Reset();
        EXPECT_FALSE(loader->isDone());
        loader->Load(c.wanted, Resource(ResType::eTex), false);
        ASSERT_TRUE(FramesUntil([&] { return loader->isDone(); }));
        if (c.kind == URLLoaderKind::LOADER_TYPE_REQ) {
            EXPECT_TRUE(loader->assetBundle());
        } else {
            EXPECT_EQ(loader->TakeBytes(), ToBytes(kFile));
        }
    }
}

TEST_F(LoadersTest, ServersMayBeSlowButNotSilent) {
    struct Case {
        std::string path, error;
    };
    // Silence before the head of the reply and silence after it give different errors.
    for (const Case& c : std::vector<Case>{
             {"/silent", "resp timeout"}, {"/head", "read timeout"}, {"/halfway", "read timeout"}, {"/slow", ""}}) {
        int calls = 0;
        WWWEx request(server.Url(c.path), {600ms, 50ms, 400ms}, [&] { ++calls; });
        EXPECT_TRUE(FramesUntil([&] { return request.isDone(); }));
        EXPECT_EQ(request.error(), c.error);
        // The 5 bytes that /halfway did send are not handed out after the timeout.
        EXPECT_EQ(request.TakeBytes().size(), c.error.empty() ? 10u : 0u);
        // The callback runs once, whether the request succeeds or fails.
        EXPECT_EQ(calls, 1);
    }
}

TEST_F(LoadersTest, SavesOnlyWhatFitsItsSum) {
    const std::string sum = core::Md5Util::GetBytesMd5(ToBytes(kFile));
    struct Case {
        std::string text, md5;
        bool isSaved;
    };
    // The sum is compared with regard to case, so the right sum in small letters is refused. Empty
    // content is not saved even where no sum is asked for.
    for (const Case& c : std::vector<Case>{{kFile, sum, true},
                                           {kFile, "0", true},
                                           {kFile, engine::ToLower(sum), false},
                                           {"other", sum, false},
                                           {"", "0", false}}) {
        // Old content is put back for each case, so a refused save shows as "old" rather than as a
        // missing file.
        engine::File::Write("data/saved/file", "old");
        FileSaveHelper::SaveFile("data/saved/file", ToBytes(c.text), c.md5);
        FinishWork();
        EXPECT_EQ(ReadText("data/saved/file"), c.isSaved ? kFile : "old");
    }
}

}  // namespace
}  // namespace resource
