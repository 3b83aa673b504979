#include <thread>

#include <gmock/gmock.h>

#include "core/containers/PoolSingleton.h"
#include "core/containers/VectorCacheManager.h"
#include "core/log/Errors.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"

namespace core {
namespace {

using testing::Each;
using testing::ElementsAre;
using testing::IsEmpty;

struct Note : PooledObject {
    Note() : PooledObject(PoolObjectType::eEventData) { ++made; }
    ~Note() override { ++deleted; }
    void Initialize() override { ++initialised; }
    void Destroy() override {
        ++destroyed;
        inner.reset();
    }

    int initialised = 0;
    Pooled<PooledObject> inner;
    static inline int made, deleted, destroyed;
};

class ObjectPoolTest : public testing::Test {
protected:
    ObjectPoolTest() { Note::made = Note::deleted = Note::destroyed = 0; }
    ~ObjectPoolTest() override { EXPECT_EQ(Note::made, Note::deleted); }

    static Pooled<Note> Take(ObjectPool& pool) { return Pooled<Note>(static_cast<Note*>(pool.Create().release())); }
};

TEST_F(ObjectPoolTest, MakesAQuarterOfItsRecordsAtOnce) {
    for (auto [capacity, count] : {std::pair{0, 0}, {3, 0}, {5, 1}, {8, 2}})
        EXPECT_EQ(MakePool<Note>(capacity)->Count(), count) << capacity;
}

TEST_F(ObjectPoolTest, HandsOutTheLatestReturnedAndInitialisesOnlyReusedOnes) {
    auto pool = MakePool<Note>(3);
    Pooled<Note> a = Take(*pool), b = Take(*pool);
    Note *first = a.get(), *second = b.get();
    EXPECT_EQ(first->initialised, 0);
    EXPECT_EQ(first->poolIndex(), -1);
    a.reset();
    b.reset();
    a = Take(*pool);
    b = Take(*pool);
    EXPECT_EQ(a.get(), second);
    EXPECT_EQ(b.get(), first);
    EXPECT_EQ(first->initialised, 1);
    EXPECT_EQ(second->poolIndex(), 1);
    EXPECT_EQ(Take(*pool)->initialised, 0);
}

TEST_F(ObjectPoolTest, DestroysWhatDoesNotFitOrOutlivesIt) {
    auto pool = MakePool<Note>(1);
    std::shared_ptr<PooledObject> shared = Take(*pool), other = shared;
    Pooled<Note> surplus = Take(*pool), late = Take(*pool);
    shared.reset();
    EXPECT_EQ(pool->Count(), 0);
    other.reset();
    EXPECT_EQ(pool->Count(), 1);
    surplus.reset();
    EXPECT_EQ(Note::destroyed, 1);
    pool.reset();
    EXPECT_EQ(Note::destroyed, 2);
    late.reset();
    EXPECT_EQ(Note::destroyed, 3);
    Pooled<Note> withoutPool(new Note);
}

TEST_F(ObjectPoolTest, ClearsRecordsThatHoldOthersOfTheSamePool) {
    auto pool = MakePool<Note>(2);
    Pooled<Note> outer = Take(*pool);
    outer->inner = pool->Create();
    outer.reset();
    pool->Clear();
    EXPECT_EQ(Note::destroyed, 2);
    EXPECT_EQ(pool->Count(), 0);
}

TEST_F(ObjectPoolTest, LetsAnotherThreadHoldARecordLast) {
    auto pool = MakePool<Note>(8);
    std::thread([record = Take(*pool)]() mutable { record.reset(); }).join();
    EXPECT_EQ(Note::destroyed, 1);
    EXPECT_EQ(pool->Count(), 1);
}

TEST_F(ObjectPoolTest, IsFoundByKind) {
    PoolSingleton pools;
    EXPECT_THROW(pools.CreateObject(PoolObjectType::eEventData), engine::ArgumentError);
    EXPECT_THROW(pools.CreateObject(PoolObjectType::eMaxPoolObject), engine::ArgumentError);
    pools.RegisterPool(PoolObjectType::eEventData, MakePool<Note>(4));
    pools.RegisterPool(PoolObjectType::eLong, MakePool<Note>(4));
    pools.CreateObject<Note>(PoolObjectType::eEventData)->initialised = 7;
    EXPECT_EQ(pools.CreateObject<Note>(PoolObjectType::eEventData)->initialised, 8);
    pools.ClearCache(PoolObjectType::eBounds);
    pools.ClearCache(PoolObjectType::eLong);
    EXPECT_EQ(Note::destroyed, 1);
    pools.ClearCache(PoolObjectType::eMaxPoolObject);
    EXPECT_EQ(Note::destroyed, 2);
    pools.UnInitSingleton();
    EXPECT_THROW(pools.CreateObject(PoolObjectType::eEventData), engine::ArgumentError);
}

TEST(VectorCache, RoundsListsUpToTheirClass) {
    for (auto [size, expected] : {std::pair{0, 0},
                                  {49, 49},
                                  {50, 100},
                                  {100, 100},
                                  {101, 200},
                                  {201, 500},
                                  {1000, 1000},
                                  {1001, 1500},
                                  {1500, 2000},
                                  {2500, 3000},
                                  {2501, 3000},
                                  {3000, 4000},
                                  {5000, 6000},
                                  {5001, 6000},
                                  {10000, 12000}})
        EXPECT_EQ(GetApplicableSize(size), expected) << size;
}

TEST(VectorCache, LendsBuffersAgainEmptyOrZeroed) {
    auto cache = std::make_unique<VectorCache<int>>();
    auto list = cache->AttainList(60);
    EXPECT_EQ(list->capacity(), 100u);
    list->assign(5, 1);
    int* storage = list->data();
    list.reset();
    list = cache->AttainList(70);
    EXPECT_EQ(list->data(), storage);
    EXPECT_THAT(*list, IsEmpty());

    auto array = cache->AttainArray(3);
    array->at(1) = 5;
    storage = array->data();
    array.reset();
    array = cache->AttainArray(3);
    EXPECT_EQ(array->data(), storage);
    EXPECT_THAT(*array, ElementsAre(0, 0, 0));
    EXPECT_THROW(cache->AttainArray(-1), std::exception);
    cache.reset();  // both loans come back later
}

TEST(VectorCache, DropsBigArraysOneByOneAfterLongDisuse) {
    VectorCache<char> cache;
    for (int length : {GC_SIZE, GC_SIZE + 1}) {
        auto a = cache.AttainArray(length), b = cache.AttainArray(length);
    }
    double now = detail::CacheTime();
    EXPECT_FALSE(cache.CheckGC(now + GC_DURATION - 1));
    EXPECT_TRUE(cache.CheckGC(now + GC_DURATION + 1));
    EXPECT_TRUE(cache.CheckGC(now + GC_DURATION + 1));
    EXPECT_FALSE(cache.CheckGC(now + GC_DURATION + 1));
}

TEST(VectorCache, CanBeUsedFromSeveralThreads) {
    VectorCache<int> cache;
    std::vector<std::thread> threads;
    for (int id = 1; id <= 4; ++id)
        threads.emplace_back([&, id] {
            for (int i = 0; i < 300; ++i) {
                auto array = cache.AttainArray(2000);
                auto list = cache.AttainList(100);
                ASSERT_THAT(*list, IsEmpty());
                ASSERT_EQ(std::count(array->begin(), array->end(), 0), 2000);
                std::fill(array->begin(), array->end(), id);
                list->push_back(id);
                cache.CheckGC();
            }
        });
    for (std::thread& thread : threads) thread.join();
}

TEST(VectorCache, CopiesWhatMergedMeshesNeed) {
    std::vector<std::string> lines;
    int id = engine::Log::AddListener([&](const engine::Log::Message& message) { lines.push_back(message.text); });
    std::vector<int> list;
    CopyList({1, 2, 3}, list, 0, 3);
    CopyList({}, list, 0, 2);
    CopyList({}, list, 0, 1);
    EXPECT_THAT(list, ElementsAre(1, 2, 3, 0, 0));
    std::vector<int> array(8);
    CopyListToArray({1, 2, 3, 4, 5}, array, 4);
    CopyListToArray({1}, array, 9);
    EXPECT_THAT(array, Each(0));
    CopyListToArray({1, 2, 3, 4}, array, 4);
    EXPECT_EQ(array[7], 4);
    engine::Log::RemoveListener(id);
    EXPECT_THAT(lines, ElementsAre(" > nDstCapacity --  0  endPos = 3 nSrcCount=3 dstIdx=0",
                                   "CopyListToArray srcCount 5 < nLeftLen4", "CopyListToArray srcCount 1 < nLeftLen0"));
}

}  // namespace
}  // namespace core
