#include <unordered_map>

#include <gmock/gmock.h>

#include "core/containers/CollectionUtil.h"
#include "core/containers/HeaderStream.h"
#include "core/log/Errors.h"

namespace core {
namespace {

using testing::ElementsAre;

TEST(CollectionUtil, ReplacesFindsAndRemovesPairs) {
    enum class Bone { Head = 3 };
    using Compare = IDictionaryEBoneNameCompare<Bone>;
    std::unordered_map<Bone, int, Compare, Compare> map;
    EXPECT_FALSE(CollectionUtil::HasEntries(map));
    EXPECT_TRUE(CollectionUtil::Set(map, Bone::Head, 1));
    EXPECT_TRUE(CollectionUtil::Set(map, Bone::Head, 2));
    EXPECT_TRUE(CollectionUtil::HasPair(map, Bone::Head, 2));
    EXPECT_FALSE(CollectionUtil::HasPair(map, Bone::Head, 1));
    EXPECT_FALSE(CollectionUtil::HasPair(map, Bone{4}, 0));
    CollectionUtil::RemoveKey(map, Bone{4});
    EXPECT_TRUE(CollectionUtil::HasEntries(map));
    CollectionUtil::RemoveKey(map, Bone::Head);
    EXPECT_FALSE(CollectionUtil::HasEntries(map));
}

TEST(CollectionUtil, ChangesLists) {
    std::vector<int> list;
    EXPECT_EQ(CollectionUtil::InsertFirst(list, 2), 1);
    EXPECT_EQ(CollectionUtil::InsertFirst(list, 1), 2);
    EXPECT_EQ(CollectionUtil::IndexOf<int>(list, 2), 1);
    EXPECT_EQ(CollectionUtil::IndexOf<int>(list, 3), -1);
    EXPECT_FALSE(CollectionUtil::RemoveFromList(list, 3));
    EXPECT_TRUE(CollectionUtil::RemoveFromList(list, 1));
    EXPECT_THROW(CollectionUtil::RemoveAt(list, 1), OutOfRangeError);
    EXPECT_THROW(CollectionUtil::ClearRange<int>(list, 1, 1), OutOfRangeError);
    CollectionUtil::ClearRange<int>(list, 0, 1);
    EXPECT_THAT(list, ElementsAre(0));
}

TEST(HeaderStream, BeginsWithItsMark) {
    HeaderStream header;
    auto bytes = header.stream.GetBytes();
    EXPECT_EQ(std::string(bytes.begin(), bytes.end()), "#Vorpelk");
}

}  // namespace
}  // namespace core
