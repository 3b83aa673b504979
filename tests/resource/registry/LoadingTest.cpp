/*
 * Tests the way of a resource from its id to a usable object and back: load, parse, dependencies,
 * callbacks, failure, retry, delayed release and the deletion of damaged files. The tests add
 * records through the Loads fixture, ask ResourceService for them and run frames until the state
 * they expect is reached. The folder of a record chooses how TestResource parses it, so one test
 * can cover several ways at once. Some tests change static settings such as the retry delay and
 * set them back at their end, because the fixture doesn't.
 */
#include "core/files/Md5Util.h"
#include "core/stream/Zlib.h"
#include "engine/graphics/Texture.h"
#include "engine/scene/Transform.h"
#include "resource/items/ResourceConfig.h"
#include "resource/questions/TextureRegistry.h"
#include "resource/questions/UnpackManager.h"
#include "resource/registry/DownLoadHelper.h"
#include "resource/registry/Loads.h"

namespace resource {
namespace {

// Collects the ids that callbacks report. The callbacks hold a pointer to this object, so it must
// outlive the loads they were given to.
struct Heard {
    std::vector<int> loaded, failed;
    ResLoadedCallback OnLoaded() {
        return [this](const ResourcePtr& resource) { loaded.push_back(resource->ResID()); };
    }
    ResLoadedCallback OnFailed() {
        return [this](const ResourcePtr& resource) { failed.push_back(resource->ResID()); };
    }
};

// Goes through the ways of parsing that TestResource::Format knows, one for each folder, and
// expects the same behaviour from all of them.
TEST_F(Loads, FromAnIdToAUsableObject) {
    for (const char* folder : {"", "sliced/", "worker/", "packed/"}) {
        Heard heard;
        ResInfoPtr info = Add(300, nullptr, folder);
        core::Bytes bytes(5000, 'a');
        // Here the file is written by hand because "packed/" needs compressed bytes; the others
        // get nine letters, which means nine steps for "sliced/".
        s_files[info->GetFullUrl()] =
            info->m_Url == "packed/" ? core::ZlibUtil::CompressBuffer(bytes) : core::Bytes(9, 'a');
        ResourcePtr resource = resources->LoadResourceById(300, heard.OnLoaded());
        ASSERT_TRUE(resource);
        EXPECT_EQ(resource->LoadState(), ResLoadState::eLoading);
        EXPECT_TRUE(heard.loaded.empty());
        // A worker takes its own time, so this waits for the callback and not for a fixed number
        // of frames.
        ASSERT_TRUE(FramesUntil([&] { return !heard.loaded.empty(); })) << folder;
        EXPECT_EQ(resource->LoadState(), ResLoadState::eLoaded);
        EXPECT_EQ(static_cast<TestResource&>(*resource).text[0], 'a');
        EXPECT_FALSE(resource->Stream());
        EXPECT_EQ(resource->Progress(), 1.000001f);

        // The second load returns the same object and takes another reference, though its callback
        // stays silent. That is why two unloads follow.
        EXPECT_EQ(resources->LoadResourceById(300, heard.OnLoaded()), resource);
        Frames();
        EXPECT_EQ(heard.loaded.size(), 1u) << "one that is loaded calls nobody";
        resources->UnloadResource(resource);
        resources->UnloadResource(resource);
        Frames();
        EXPECT_TRUE(resource->IsDestroyed()) << folder;
        EXPECT_FALSE(resource->Info());
        EXPECT_TRUE(resource->CreateInstance().IsNone());
        // The record goes out of the table, so that the next folder can use id 300 again.
        table->RemoveById(300);
        table->RemoveResInfo(*info);
    }
}

// Whatever goes wrong, whether the file is missing, can't be inflated or can't be parsed, ends in
// eNoFile with one call to the failure callback and none to the other.
TEST_F(Loads, FailuresAreToldOnceAndTriedAgain) {
    Add(300, nullptr);              // no file
    Add(301, "x");                  // can't be parsed
    Add(302, "x", "sliced/");       // the same, step by step
    Add(303, "x", "worker/");       // and on a worker
    Add(304, "broken", "packed/");  // can't be inflated
    Add(305, nullptr, "packed/");
    s_files["package/packed/r305.kq"] = core::Bytes(2000, 7);  // the same, on a worker
    Heard heard;
    std::vector<ResourcePtr> failed;
    for (int id = 300; id <= 305; ++id) {
        failed.push_back(resources->LoadResourceById(id, heard.OnLoaded()));
        failed.back()->AddFailedEvent(heard.OnFailed());
    }
    ASSERT_TRUE(FramesUntil([&] { return heard.failed.size() == 6; }));
    // More frames after the sixth failure, to catch one that is told twice.
    Frames();
    EXPECT_EQ(heard.failed.size(), 6u);
    EXPECT_TRUE(heard.loaded.empty());
    for (const ResourcePtr& resource : failed) EXPECT_EQ(resource->LoadState(), ResLoadState::eNoFile);

    // The file is there now. Right after the failure nobody looks for it; later somebody does.
    s_files["package/r300.kq"] = {'a'};
    // A load refused during the retry delay returns null and must not take a reference, since the
    // caller has nothing to give back.
    const int references = failed[0]->RefCount();
    EXPECT_FALSE(resources->LoadResourceById(300, heard.OnLoaded()));
    EXPECT_EQ(failed[0]->RefCount(), references);
    ResourceService::s_fRetryDelay = 0;
    // Without a delay the failed object itself is loaded again. The list then holds 300 once, so
    // the callbacks of the failed and the refused load are not called late.
    EXPECT_EQ(resources->LoadResourceById(300, heard.OnLoaded()), failed[0]);
    Frames();
    EXPECT_EQ(heard.loaded, std::vector{300});
    ResourceService::s_fRetryDelay = 5;
}

// Two objects of an old table stand in the way: 300 has just failed and 301 waits out its 30
// seconds after release. With a new table, neither the retry delay nor the waiting object may hide
// the new file.
TEST_F(Loads, NewRecordsCountAfterAFailure) {
    Add(300, nullptr);
    Add(301, "old");
    resources->GetManager(ResType::eCustom)->SetUnloadDelay(30);
    ResourcePtr failed = resources->LoadResourceById(300), waiting = resources->LoadResourceById(301);
    Frames();
    resources->UnloadResource(waiting);

    auto news = std::make_shared<ResInfoTable>();
    // Add writes into the member table, so the new table takes its place first. The old one lives
    // on in news.
    std::swap(table, news);
    Add(300, "new", "news/");
    Add(301, "new", "news/");
    resources->SetResInfoTable(table);
    for (int id : {300, 301}) {
        ResourcePtr resource = resources->LoadResourceById(id);
        ASSERT_TRUE(resource);
        Frames();
        EXPECT_EQ(static_cast<TestResource&>(*resource).text, "new");
    }
    EXPECT_TRUE(failed->IsDestroyed());
    // The caller still owes this unload, and it must work on an object that is already destroyed.
    resources->UnloadResource(failed);
}

// A circle and two needs that can't be met must not keep 310 from loading. 311 is told before 310,
// because a resource is parsed after what it needs.
TEST_F(Loads, DependenciesComeFirst) {
    // 310 needs 311 and a missing file; 311 needs 310 in turn.
    Add(310, "a");
    Add(311, "b", "sliced/", ResType::eMesh);
    Add(312, nullptr);
    class Needs : public TestResource {
    public:
        using TestResource::TestResource;
        std::vector<int> GetDependencyIds() override {
            // 312 has a record but no file, and 999 has no record.
            return ResID() == 310 ? std::vector{311, 312, 999} : ResID() == 311 ? std::vector{310} : std::vector<int>{};
        }
    };
    // Replaces TestResource for both kinds, since 310 and 311 are of different kinds and both need
    // the list above.
    RegisterKind<Needs>({.kind = ResType::eCustom});
    RegisterKind<Needs>({.kind = ResType::eMesh});
    Heard heard;
    ResourcePtr resource = resources->LoadResourceById({.id = 310, .locked = true}, heard.OnLoaded());
    EXPECT_EQ(resource->LoadState(), ResLoadState::eWaitNeedResources);
    ResourcePtr needed = resource->Dependencies().FindDependency(311);
    ASSERT_TRUE(needed);
    needed->AddEvent(heard.OnLoaded());
    Frames(20);
    EXPECT_EQ(heard.loaded, (std::vector{311, 310}));

    // The texts "a" and "b" are one byte each, so 1 + 1 = 2 shows that the lock on 310 also covers
    // 311.
    EXPECT_EQ(ResourceItem::s_uLockedBytes, 2);
    resources->UnloadResource(resource);
    Frames();
    EXPECT_FALSE(resource->IsDestroyed()) << "locked";
    // The reference was given back before, so the lock was the last thing that kept the resource
    // alive.
    resource->SetLocked(false);
    EXPECT_EQ(ResourceItem::s_uLockedBytes, 0);
    Frames();
    EXPECT_TRUE(resource->IsDestroyed());
    // 310 has let go of it. A resource held by one reference counts 2, so 1 means that nobody
    // holds it.
    EXPECT_EQ(needed->RefCount(), 1);
}

TEST_F(Loads, ReleasedOnesWaitAndComeBack) {
    Add(20, "mesh", "", ResType::eMesh);
    ResMgr& manager = *resources->GetManager(ResType::eMesh);
    ResourcePtr mesh = resources->LoadResourceById(20);
    // An unload in the middle of a load doesn't break it off: the mesh stays counted as loaded
    // until the frames have run, and then moves to the waiting ones.
    resources->UnloadResource(mesh);  // while it loads
    EXPECT_EQ(manager.GetLoadedCount(), 1);
    Frames();
    EXPECT_EQ(manager.GetLoadedCount(), 0);
    EXPECT_EQ(manager.GetWaitingCount(), 1);
    Frame(20);
    EXPECT_EQ(resources->LoadResourceById(20), mesh);
    EXPECT_EQ(manager.GetWaitingCount(), 0);
    resources->UnloadResource(mesh);
    // Had the delay gone on from the first release, 20 + 29 = 49 seconds would have ended it.
    // Counted anew, 29 are too few and 29 + 2 = 31 are enough.
    Frame(29);
    EXPECT_FALSE(mesh->IsDestroyed()) << "the delay began anew";
    Frame(2);
    EXPECT_TRUE(mesh->IsDestroyed());

    mesh = resources->LoadResourceById(20);
    Frames();
    resources->UnloadResource(mesh);
    // Low memory destroys the waiting ones at once, without a frame in between.
    resources->OnLowMemoryCallback();
    EXPECT_TRUE(mesh->IsDestroyed());
}

// Neither record has a file, so both would end in eNoFile. The one taken out stays in eLoading,
// which shows that nothing finished it.
TEST_F(Loads, WhatIsTakenOutOfTheLineIsNotParsed) {
    const ResourcePtr parsed = resources->LoadResource(Add(40, nullptr), {});
    const ResourcePtr removed = resources->LoadResource(Add(41, nullptr), {});
    resources->RemovePendingParse(removed);
    Frames();
    EXPECT_EQ(parsed->LoadState(), ResLoadState::eNoFile);
    EXPECT_EQ(removed->LoadState(), ResLoadState::eLoading);
}

TEST_F(Loads, CallbacksMayDoAnything) {
    Add(300, "a");
    Add(301, "b");
    ResourcePtr second;
    int calls = 0;
    // Does at once what could upset the service in the middle of its calls: starts a load,
    // releases the resource it was called for, cleans up all managers and throws.
    auto first = [&](const ResourcePtr& resource) {
        ++calls;
        second = resources->LoadResourceById(301);
        resources->UnloadResource(resource);
        resources->CleanUpAllManagers();
        throw engine::Error("a caller's own mistake");
    };
    ResourcePtr resource = resources->LoadResourceById(300, first);
    resource->AddEvent([&](const ResourcePtr&) { ++calls; });
    ResLoadedCallback removed = [&](const ResourcePtr&) { calls += 100; };
    resources->LoadResourceById(300, removed);
    // The unload names the callback of the load it takes back, and that one is no longer called.
    // Had it run, calls would be over 100 and not 2.
    resources->UnloadResource(resource, removed);
    Frames();
    EXPECT_EQ(calls, 2);
    ASSERT_TRUE(second);
    EXPECT_TRUE(second->IsLoaded());
}

TEST_F(Loads, ManyWaitForFewWorkers) {
    // Taken as the starting point, so the test doesn't depend on how many workers there are when
    // nothing waits.
    const int base = downloads->WorkerCount();
    std::vector<ResourcePtr> all;
    for (int id = 300; id < 360; ++id) {
        Add(id, "abc", id % 2 ? "sliced/" : "");
        all.push_back(resources->LoadResourceById(id, {}, id % 6));
    }
    Frame();
    // Sixty loads are waiting, yet two workers are added and no more. They go away again when the
    // work is done.
    EXPECT_EQ(downloads->WorkerCount(), base + 2);
    Frames(80);
    for (const ResourcePtr& resource : all) EXPECT_TRUE(resource->IsLoaded());
    EXPECT_EQ(downloads->WorkerCount(), base);
    // all[1] is 301, an odd id and so "sliced/": its three letters "abc" take three steps.
    EXPECT_EQ(static_cast<TestResource&>(*all[1]).steps, 3);
}

/// Has one pack, with all that lies in "packs/".
class OnePack : public UnpackManager {
public:
    void InitSingleton() override {}
    void UnInitSingleton() override {}
    void BeginUnpack(DownloadCallback callback) override { callback(); }
    void LoadPackDesc(const std::string&) override {}
    bool IsResourceAvailable(const ResInfo&) const override { return true; }
    // True means that the resource still waits for its pack. The callback is not kept, so a
    // waiting load has to ask again to notice that isUnpacked has changed.
    bool TryLoadFromPack(ResInfo& info, DownloadCallback) override { return info.m_Url == "packs/" && !isUnpacked; }
    void PrepareLuaScripts(bool, ResultCallback) override {}
    bool isUnpacked = false;
};

// Twenty loads wait for a pack and are asked for first. If they held on to the workers, 320, which
// lies outside the pack, would not get its turn.
TEST_F(Loads, NobodyWaitsForThePacksOfOthers) {
    OnePack pack;
    downloads->CreateDownloadWorkers();
    std::vector<ResourcePtr> packed;
    for (int id = 300; id < 320; ++id) {
        Add(id, "a", "packs/");
        packed.push_back(resources->LoadResourceById(id));
    }
    Add(320, "a");
    ResourcePtr other = resources->LoadResourceById(320);
    Frames();
    EXPECT_TRUE(other->IsLoaded());
    EXPECT_FALSE(packed[0]->IsLoaded());
    pack.isUnpacked = true;
    Frames(20);
    for (const ResourcePtr& resource : packed) EXPECT_TRUE(resource->IsLoaded());
}

// Follows a texture from its resource to whoever provides BuiltinTextures, and checks that the
// handle is empty after the service has ended.
TEST_F(Loads, BuiltinTexturesAreHandedOn) {
    class Pink : public TestResource {
    public:
        using TestResource::TestResource;
        engine::Value Instantiate(core::CameraLayer layer) override {
            TestResource::Instantiate(layer);
            // Returns the texture in place of what the base made, so the service has a real
            // texture to hand on.
            return texture;
        }
        engine::Texture2D* texture = engine::Create<engine::Texture2D>();
        void ReleaseAssets() override { DestroyAsset(texture); }
    };
    RegisterKind<Pink>({.kind = ResType::eTex});
    struct Builtin : BuiltinTextures {
        void SetBuiltinTexture(const std::string& name, engine::Handle<engine::Texture> texture) override {
            textures[name] = texture;
        }
        // Not needed here; the test reads the map directly.
        engine::Handle<engine::Texture> GetBuiltinTexture(const std::string&) const override { return {}; }
        std::map<std::string, engine::Handle<engine::Texture>> textures;
        core::Provided<BuiltinTextures> provided{*this};
    } builtin;
    ResourceConfig::s_bSkipPreloadAtStart = true;
    for (int id : {4, 7, 9, 14, 15}) Add(id, "a", "", ResType::eTex);
    resources->OnEngineInitedAndProLoadResLoaded();
    Frames();
    // Five textures are loaded but just one is handed on, under the name "pink".
    ASSERT_EQ(builtin.textures.size(), 1u);
    EXPECT_TRUE(builtin.textures["pink"]);
    EXPECT_EQ(resources->UIAtlasRoot()->Parent()->Name(), "ResourceRoot");
    // The fixture's destructor makes this call once more, so ending the service twice has to work.
    resources->UnInitSingleton();
    EXPECT_FALSE(builtin.textures["pink"]);
    EXPECT_FALSE(resources->LoadResourceById(9)) << "after the end";
    ResourceConfig::s_bSkipPreloadAtStart = false;
}

// Each file holds "x", which can't be parsed. What happens to it then depends on its sum: it is
// deleted if the sum is known, belongs to this version and differs.
TEST_F(Loads, DamagedFilesOnTheDiskAreDeleted) {
    ResInfoPtr sound = Add(300, nullptr), damaged = Add(301, nullptr), unknown = Add(302, nullptr),
               newer = Add(303, nullptr);
    // Gives 303 version 9 while its record stays at 0, which is why its file is asked for as
    // r303_v9.kq.
    core::GameConfig::s_dicSingleResVersion = std::map<int, int>{{303, 9}};
    for (const ResInfoPtr& info : {sound, damaged, unknown, newer}) {
        engine::File::Write(info->GetPackFilePath(), "x");
        s_files[info->GetPackFilePath()] = {'x'};
        // The sum is computed from the file on the disk, so at first each record matches its file.
        info->m_MD5 = core::Md5Util::GetFileMd5(info->GetPackFilePath());
    }
    damaged->m_MD5 = newer->m_MD5 = "00";
    // "0" counts as no known sum, unlike "00" above, so there is nothing to compare and the file
    // stays.
    unknown->m_MD5 = "0";
    for (int id : {300, 301, 302, 303}) resources->LoadResourceById(id);
    Frames();
    EXPECT_EQ(s_asked,
              (std::vector<std::string>{"data/r300_v0.kq", "data/r301_v0.kq", "data/r302_v0.kq", "data/r303_v9.kq"}));
    EXPECT_TRUE(std::filesystem::exists(sound->GetPackFilePath()));
    EXPECT_FALSE(std::filesystem::exists(damaged->GetPackFilePath()));
    EXPECT_TRUE(std::filesystem::exists(unknown->GetPackFilePath()));
    EXPECT_TRUE(std::filesystem::exists(newer->GetPackFilePath())) << "the record has the sum of an older file";

    for (const ResInfoPtr& info : {sound, unknown}) {
        const std::string path = info->GetPackFilePath();
        // create_symlink fails if the path exists, so the old file goes first.
        std::filesystem::remove(path);
        std::filesystem::create_symlink("/proc/self/mem", path);  // nobody can read its beginning
        DeleteDamagedFile(*info, true);
        EXPECT_TRUE(std::filesystem::exists(path)) << "it may be good";
    }

    // The package's files stay, and the next start fetches better ones.
    UnpackManager::s_localFileErrorMes.clear();
    // 304 has to come before 305: the message is not cleared between them, and 304 expects it
    // empty.
    for (const ResInfoPtr& info : {Add(304, nullptr), Add(305, nullptr)}) {
        engine::File::Write(info->GetFullUrl(), "x");
        s_files[info->GetFullUrl()] = {'x'};
        // Both files hold the same "x" as the first one, so its sum fits them. 304 gets it and 305
        // a wrong one, and just the wrong sum leaves a message.
        info->m_MD5 = info->m_ResID == 304 ? sound->m_MD5 : "00";
        resources->LoadResourceById(info->m_ResID);
        Frames();
        EXPECT_TRUE(std::filesystem::exists(info->GetFullUrl()));
        EXPECT_EQ(UnpackManager::s_localFileErrorMes.empty(), info->m_ResID == 304);
    }
    core::GameConfig::s_dicSingleResVersion.reset();
}

// Ids without a record give null or a placeholder, so a caller can ask without checking first.
TEST_F(Loads, UnknownThingsGiveNothing) {
    EXPECT_FALSE(resources->LoadResourceById(4711));
    EXPECT_EQ(resources->GetResName(4711), "nullres");
    EXPECT_EQ(resources->GetResType(4711), ResType::eUnDefine);
    EXPECT_TRUE(resources->HasResource(4711)) << "without an extension pack";
    Add(20000001, "a", "", ResType::eModel);
    EXPECT_FALSE(resources->LoadResourceById(20000001)) << "a kind without manager";
    // A manager alone is not enough: the kind also needs a class, and without one the load still
    // gives null.
    resources->RegisterManager(std::make_unique<ResMgr>(ResType::eModel, "model"));
    EXPECT_FALSE(resources->LoadResourceById(20000001)) << "a kind without class";
    // Neither an unknown id nor a null pointer may throw.
    resources->UnLockResource(4711);
    resources->UnloadResource(nullptr);
}

// The flag matters for plain paths: "/a/b" goes to REQ with it and to FS without. A "jar:" address
// goes to WEB even without the flag. The platform is set here because this test has no fixture.
TEST(ChooseLoaderKind, FollowsAddressAndKind) {
    using enum URLLoaderKind;
    core::PlatformHolder::SetEngineRuntimePlatform(core::PlatformType::eWindows);
    EXPECT_EQ(DownLoadHelper::ChooseLoaderKind("https://a/b", true), LOADER_TYPE_WEB);
    EXPECT_EQ(DownLoadHelper::ChooseLoaderKind("/a/b", true), LOADER_TYPE_REQ);
    EXPECT_EQ(DownLoadHelper::ChooseLoaderKind("http://a/b", false), LOADER_TYPE_EX);
    EXPECT_EQ(DownLoadHelper::ChooseLoaderKind("/a/b", false), LOADER_TYPE_FS);
    EXPECT_EQ(DownLoadHelper::ChooseLoaderKind("jar:file:/a", false), LOADER_TYPE_WEB);
}

}  // namespace
}  // namespace resource
