#include <gmock/gmock.h>

#include "core/containers/BufferedList.h"

namespace core {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

template <class List>
void Fill(List& list, int count) {
    list.Clear();
    for (int i = 1; i <= count; ++i) list.Add(i);
}

TEST(BufferedList, PadsACopyToAPowerOfTwo) {
    BufferedList<int> list;
    EXPECT_THAT(list.ToApproximateArray(), IsEmpty());
    for (auto [count, length] : {std::pair{1, 2}, {2, 2}, {3, 4}, {7, 8}, {65536, 65536}, {65537, 65537}}) {
        Fill(list, count);
        EXPECT_EQ(list.ToApproximateArray().size(), length) << count;
    }
    Fill(list, 7);
    list.ToApproximateArray();
    Fill(list, 5);
    EXPECT_THAT(list.ToApproximateArray(), ElementsAre(1, 2, 3, 4, 5, 0, 0, 0));
}

TEST(BufferedList, ShiftsAndFiltersBlocks) {
    BufferedList<int> list;
    Fill(list, 6);
    list.Shift(1, -2);
    EXPECT_THAT(list.ToArray(), ElementsAre(1, 4, 5, 6));
    list.Shift(1, 2);
    EXPECT_THAT(list.ToArray(), ElementsAre(1, 4, 5, 4, 5, 6));
    list.Shift(5, -9);
    EXPECT_EQ(list.RemoveAll([](int i) { return i == 4; }), 2);
    EXPECT_THAT(list.ToArray(), ElementsAre(1, 5, 5));
}

TEST(BufferedList, ReservesOnceAndTrims) {
    BufferedList<int> list;
    list.MakeLargerThan(1000);
    EXPECT_EQ(list.Capacity(), 1024);
    list.MakeLargerThan(10);
    EXPECT_EQ(list.Capacity(), 1024);
    Fill(list, 3);
    list.Trim();
    EXPECT_EQ(list.Capacity(), 3);
}

TEST(VaryingList, LendsAPrefixOfItself) {
    IntVaryingList list;
    std::vector<int> lengths;
    auto note = [&](std::span<int> array) { lengths.push_back(static_cast<int>(array.size())); };
    list.AsArrayOfLength(5, note);  // there is nothing to lend yet
    Fill(list, 6);
    list.AsArrayOfLength(0, note);
    list.AsArrayOfLength(5, {});
    list.AsArrayOfLength(4, note);
    list.AsArrayOfLength(9, note);
    list.TrimBuffer([](std::span<int> array) { array[2] = 30; });
    EXPECT_EQ(list[2], 30);
    list.Clear();
    list.AsArrayOfLength(5, note);
    EXPECT_THAT(lengths, ElementsAre(4, 6, 0));
}

}  // namespace
}  // namespace core
