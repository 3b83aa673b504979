/*
 * Writes values into a semicolon-separated text, reads them back in the same order, and then reads
 * a faulty text.
 */
#include <gmock/gmock.h>

#include "core/log/Errors.h"
#include "core/stream/TextTokenStream.h"

namespace core {
namespace {

using testing::ElementsAre;

TEST(TextTokenStreamTest, ReadsWhatItHasWritten) {
    TextTokenStream text;
    text.WriteInt(-7);
    text.WriteBool(true);
    text.WriteString("");
    text.WriteFloat(0.1f);
    text.WriteVector3({1, 2.5f, -3});
    text.WriteFloatList(std::vector<float>{4, 5});
    // The vector is three bare tokens, while the list puts its count first: 2;4;5.
    EXPECT_EQ(text.Text(), "-7;True;;0.1;1;2.5;-3;2;4;5");

    TextTokenStream copy(text.Text());
    EXPECT_EQ(copy.ReadInt(), -7);
    EXPECT_TRUE(copy.ReadBool());
    EXPECT_EQ(copy.ReadString(), "");
    EXPECT_EQ(copy.ReadFloat(), 0.1f);
    // Three for the vector, one for the count, two for the list.
    EXPECT_EQ(copy.Remaining(), 6);
    EXPECT_EQ(copy.ReadVector3(), (engine::Vector3{1, 2.5f, -3}));
    EXPECT_THAT(copy.ReadFloatList(), ElementsAre(4, 5));
    EXPECT_FALSE(copy.HasMore());
}

TEST(TextTokenStreamTest, RefusesWhatItCannotRead) {
    TextTokenStream text("1;;TRUE;70000;9;3");
    EXPECT_EQ(text.ReadInt(), 1);
    // The refused empty token is consumed, so the next read gets TRUE.
    EXPECT_THROW(text.ReadInt(), engine::DataError);
    EXPECT_TRUE(text.ReadBool());
    // 70000 wraps to 16 bits: 70000 - 65536 = 4464.
    EXPECT_EQ(text.ReadShort(), 4464);
    EXPECT_THROW(text.ReadIntList(), OutOfRangeError) << "nine are announced, and one is there";
    EXPECT_THROW(text.ReadToken(), OutOfRangeError);
    EXPECT_THROW(text.WriteString("a;b"), engine::ArgumentError) << "it would come back as two";
}

}  // namespace
}  // namespace core
