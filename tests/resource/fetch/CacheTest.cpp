/*
 * Checks the record of used cache files and the cleaner that deletes files by it. Tests write a
 * record and small files by hand, report uses through Use, then let Left run the cleaner for some
 * frames and list what is still on disk. The record is read in the background, so the place of
 * FinishWork in a test decides whether a use or a clean-up comes before or after that.
 */
#include "data/table/Bytes.h"
#include "data/table/CsvTableRegistry.h"
#include "resource/fetch/CacheFileCleaner.h"
#include "resource/fetch/Fetching.h"
#include "resource/fetch/LruFileCache.h"
#include "resource/items/ResourceConfig.h"
#include "resource/registry/ResInfoResource.h"
#include "resource/registry/ResourceService.h"
#include "resource/registry/Types.h"

namespace resource {
namespace {

using data::Int;
using data::Text;
using data::operator+;

constexpr const char* kRecord = "data/download/lru_file.bytes";

/// An id with versions of 10 bytes each. The first was used longest ago.
core::Bytes Entry(int id, std::initializer_list<int> versions) {
    // The count takes two bytes, low byte first. With 12 bytes for each version, an entry with one
    // version has 4 + 2 + 12 = 18 bytes.
    core::Bytes bytes = Int(id) + core::Bytes{static_cast<std::uint8_t>(versions.size()), 0};
    for (std::uint32_t stamp = 1; int version : versions) bytes = bytes + Int(version) + Int(10) + Int(stamp++);
    return bytes;
}

class CacheTest : public Fetching {
protected:
    CacheTest() {
        std::filesystem::remove_all("data");
        RegisterRegistryTypes();
        resources.InitSingleton();
        auto bundle = std::static_pointer_cast<ResInfoResource>(
            resources.LoadResource(std::make_shared<ResInfo>("resinfo", "bytes/", 0, ResType::eResInfo, 0, 1), {}));
        bundle->SetTable(table);
        for (int id = 100; id < 120; ++id)
            table->AddResInfo(std::make_shared<ResInfo>("r" + std::to_string(id), "ui/", 4, ResType::eCustom, 10, id));
    }
    ~CacheTest() override {
        // As a member the cleaner would live on until after this body, so it is dropped by hand
        // while the resource service is still set up.
        cleaner_ = nullptr;
        resources.UnInitSingleton();
        ResourceConfig::s_nCacheFileLimit = 1 << 30;
    }

    static std::string Path(int id, int version) {
        return "data/ui/r" + std::to_string(id) + "_v" + std::to_string(version) + ".kq";
    }
    void Use(int id) {
        // Made at the first use, so that a test can write the record before. Left needs the
        // cleaner too and has to come after a Use.
        if (!cleaner_) cleaner_ = std::make_unique<CacheFileCleaner>();
        cleaner_->OnResourceLoaded(*table->GetResInfo(id));
    }
    /// What is left of these files after some frames.
    std::vector<int> Left(std::initializer_list<int> ids, int version = 4) {
        for (int i = 0; i < 6; ++i) cleaner_->DeleteMarkedCacheFiles();
        FinishWork();
        std::vector<int> left;
        for (int id : ids)
            if (std::filesystem::exists(Path(id, version))) left.push_back(id);
        return left;
    }

    data::CsvTableRegistry tables;
    ResourceService resources;
    std::shared_ptr<ResInfoTable> table = std::make_shared<ResInfoTable>();
    std::unique_ptr<CacheFileCleaner> cleaner_;
};

TEST_F(CacheTest, ReadsWhatItCanOfTheRecord) {
    struct Case {
        core::Bytes file;
        std::int64_t size;
    };
    // The size is summed from the entries, so the 999 in a head becomes 20, and a second entry for
    // 100 adds to the first. Bytes behind the last entry don't matter, but a wrong mark or fewer
    // entries than the head promises leave the record empty. Loading ends in all these cases.
    for (const Case& c : std::vector<Case>{
             {Text("LRU") + Int(0) + Int(0), 0},
             {Text("LRU") + Int(30) + Int(2) + Entry(100, {3, 4}) + Entry(101, {4}) + Int(77), 30},
             {Text("LRU") + Int(999) + Int(2) + Entry(100, {3}) + Entry(100, {4}), 20},
             {Text("LRU") + Int(30) + Int(2) + Entry(100, {3, 4}), 0},
             {Text("LRU") + Int(30) + Int(8'000'001) + Entry(100, {3, 4}), 0},
             {Text("XXX") + Int(10) + Int(1) + Entry(100, {4}), 0},
             {{}, 0},
         }) {
        engine::File::Write(kRecord, c.file);
        auto cache = std::make_shared<LruFileCache>(kRecord);
        cache->Load();
        ASSERT_TRUE(FramesUntil([&] { return cache->IsLoaded(); }));
        EXPECT_EQ(cache->TotalSize(), c.size);
    }
}

TEST_F(CacheTest, RecordsUsesAlsoBeforeItsFileWasRead) {
    table->GetResInfo(100)->m_Size = table->GetResInfo(101)->m_Size = 3'000'000'000;
    auto cache = std::make_shared<LruFileCache>(kRecord);
    cache->Load();
    cache->Touch(*table->GetResInfo(100));
    ASSERT_TRUE(FramesUntil([&] { return cache->IsLoaded(); }));
    cache->Touch(*table->GetResInfo(101));
    EXPECT_EQ(cache->TotalSize(), 6'000'000'000);
    cache->Dispose();
    core::Bytes written = engine::File::ReadBytes(kRecord);
    // A size above the largest signed 32-bit number is written as 0x7FFFFFFF, though TotalSize
    // counts it in full. The comparison leaves out the last 4 bytes of the entry for 100, its time
    // stamp, and the 18 bytes of the entry for 101.
    const core::Bytes start =
        Text("LRU") + Int(0x7FFFFFFF) + Int(2) + Int(100) + core::Bytes{1, 0} + Int(4) + Int(0x7FFFFFFF);
    ASSERT_EQ(written.size(), start.size() + 4 + 18);
    written.resize(start.size());
    EXPECT_EQ(written, start);
}

TEST_F(CacheTest, DeletesWhatIsOldOrTooMuch) {
    engine::File::Write(kRecord, Text("LRU") + Int(60) + Int(5) + Entry(100, {3, 4}) + Entry(101, {4}) +
                                     Entry(102, {4}) + Entry(103, {4}) + Entry(999, {4}));
    for (int id : {100, 101, 102, 103}) engine::File::Write(Path(id, 4), "x");
    engine::File::Write(Path(100, 3), "x");
    Use(103);
    FinishWork();
    Use(100);
    EXPECT_EQ(Left({100}, 3), std::vector<int>{});
    EXPECT_EQ(Left({100, 101, 102, 103}), (std::vector<int>{100, 101, 102, 103}));
    // With version 3 gone, five entries of 10 bytes make 50, one more than this limit. 101 is the
    // one of the four files that was never passed to Use, so it goes.
    ResourceConfig::s_nCacheFileLimit = 49;
    Use(102);
    EXPECT_EQ(Left({100, 101, 102, 103}), (std::vector<int>{100, 102, 103}));
}

TEST_F(CacheTest, ACleanUpSparesWhatIsUsedAgain) {
    std::initializer_list<int> ids = {100, 101, 102, 103, 104, 105, 106, 107, 108, 109, 110, 111};
    for (int id : ids) {
        engine::File::Write(Path(id, 4), "x");
        Use(id);
    }
    ResourceConfig::s_bCleanCacheRequest = true;
    cleaner_->DeleteMarkedCacheFiles();
    EXPECT_TRUE(ResourceConfig::s_bCleanCacheRequest) << "the record isn't read yet";
    FinishWork();
    // This call takes up the request, but the files go over several calls. 111 is still there
    // afterwards, and its new use spares it.
    cleaner_->DeleteMarkedCacheFiles();
    EXPECT_FALSE(ResourceConfig::s_bCleanCacheRequest);
    Use(111);
    EXPECT_EQ(Left(ids), std::vector<int>{111});
}

}  // namespace
}  // namespace resource
