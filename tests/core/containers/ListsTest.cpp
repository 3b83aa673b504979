#include <limits>
#include <memory>
#include <random>
#include <string>

#include <gmock/gmock.h>

#include "core/containers/BetterList.h"
#include "core/log/Errors.h"

namespace core {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

template <class T>
BetterList<T> ListOf(std::initializer_list<T> items) {
    BetterList<T> list;
    for (const T& item : items) list.Add(item);
    return list;
}

TEST(BetterList, AbsorbsIndicesOutsideTheList) {
    BetterList<int> list = ListOf({1, 2, 3});
    list.Insert(-1, 4);
    list.Insert(9, 5);
    list.Insert(0, 0);
    EXPECT_THAT(list.ToArray(), ElementsAre(0, 1, 2, 3, 4, 5));
    list.RemoveAt(-1);
    list.RemoveAt(6);
    list.RemoveAt(1);
    EXPECT_FALSE(list.Remove(1));
    EXPECT_TRUE(list.Remove(4));
    EXPECT_THAT(list.ToList(), ElementsAre(0, 2, 3, 5));
    EXPECT_EQ(list.IndexOf(0, 1), -1);
    EXPECT_EQ(list.IndexOf(3, -7), 2);
    EXPECT_EQ(list.Pop(), 5);
    EXPECT_EQ(list.PopFront(), 0);
    EXPECT_THROW(list[2], OutOfRangeError);
    EXPECT_THROW(list[-1], OutOfRangeError);
    list.Clear();
    EXPECT_EQ(list.Pop(), 0);
    EXPECT_EQ(list.PopFront(), 0);
    EXPECT_THAT(list.ToArray(), IsEmpty());
}

TEST(BetterList, GrowsInLargeSteps) {
    BetterList<int> list;
    EXPECT_EQ(list.Capacity(), 0);
    list.Add(1);
    EXPECT_EQ(list.Capacity(), 64);
    list.SetCapacity(65);
    EXPECT_EQ(list.Capacity(), 128);
    list.SetCapacity(300);
    list.Clear();
    EXPECT_EQ(list.Capacity(), 300);
    list.Release();
    EXPECT_EQ(list.Capacity(), 0);
}

TEST(BetterList, AddsItselfAndItsOwnElements) {
    BetterList<std::string> list;
    list.Add("a text too long to be kept inside the string object");
    while (list.Count() < list.Capacity()) list.Add(std::to_string(list.Count()));
    list.Add(list[0]);
    EXPECT_EQ(list[64], list[0]);
    list.AddRange(list);
    ASSERT_EQ(list.Count(), 130);
    EXPECT_EQ(list[129], list[0]);
}

TEST(BetterList, FindsNaN) {
    float nan = std::numeric_limits<float>::quiet_NaN();
    EXPECT_TRUE(ListOf({1.0f, nan}).Contains(nan));
    BetterList<engine::Vector3> points = ListOf<engine::Vector3>({{nan, 1, 2}});
    EXPECT_TRUE(points.Contains({nan, 1, 2}));
    EXPECT_FALSE(points.Contains({nan, 1, std::nextafter(2.0f, 3.0f)}));
}

TEST(BetterList, MayChangeWhileItIsWalked) {
    BetterList<std::shared_ptr<int>> list;
    for (int i = 0; i < 64; ++i) list.Add(std::make_shared<int>(i));
    std::vector<int> seen;
    for (const auto& item : list) {
        seen.push_back(*item);
        if (*item == 0) list.Add(std::make_shared<int>(64));  // moves the storage
        if (*item == 1) list.Remove(item);                    // its follower is skipped
        if (*item == 5) list.Clear();
        EXPECT_GE(*item, 0);
    }
    EXPECT_THAT(seen, ElementsAre(0, 1, 3, 4, 5));
}

TEST(BetterList, SortsStablyAndInOnePassWhereSorted) {
    std::mt19937 random(7);
    for (int count : {0, 1, 2, 3, 37, 1000}) {
        BetterList<std::pair<int, int>> list;
        for (int i = 0; i < count; ++i) list.Add({random() % 50, i});
        std::vector<std::pair<int, int>> expected = list.ToList();
        std::sort(expected.begin(), expected.end());
        int calls = 0;
        auto byFirst = [&](const auto& a, const auto& b) { return ++calls, a.first - b.first; };
        list.Sort(byFirst);
        EXPECT_EQ(list.ToList(), expected);
        calls = 0;
        list.Sort(byFirst);
        EXPECT_EQ(calls, std::max(count - 1, 0));
    }
}

TEST(BetterList, SurvivesComparersThatContradictThemselvesOrThrow) {
    BetterList<std::shared_ptr<int>> list;
    for (int i = 0; i < 300; ++i) list.Add(std::make_shared<int>(i));
    list.Sort([](const auto&, const auto&) { return 1; });
    int calls = 0;
    EXPECT_THROW(list.Sort([&](const auto&, const auto&) { return ++calls > 900 ? throw OutOfRangeError() : 1; }),
                 OutOfRangeError);
    list.Sort([](const auto& a, const auto& b) { return *a - *b; });
    for (int i = 0; i < 300; ++i) ASSERT_EQ(*list[i], i);
}

}  // namespace
}  // namespace core
