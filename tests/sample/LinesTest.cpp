/*
 * Gives ForEachLine short texts and checks what the callback can read from a Line, and which
 * DataError comes out of a mistake. The first test packs names, remarks, line ends and settings
 * into one text; the second goes through a table of mistakes.
 */
#include <gmock/gmock.h>

#include "engine/log/Error.h"
#include "packer/Lines.h"

namespace sample {
namespace {

TEST(Lines, SayWhatTheyMean) {
    int count = 0;
    ForEachLine(
        "// #1\r\n$one = 1\r\n$sea = #ff000033  // a remark\r\n  thing rock far b=$sea url=http://a a=$one,2// b=3\r\n",
        [&](Line& line) {
            ++count;
            EXPECT_EQ(line.LineNumber(), 4);
            EXPECT_EQ(line.Indent(), 2u);
            EXPECT_EQ(line.Word() + line.Name(), "thingrock");
            EXPECT_TRUE(line.Is("far"));
            EXPECT_EQ(line.Text("url"), "http://a");
            // Others gives the settings in the order of the line, with names already replaced, and
            // without url, which Text has read before.
            EXPECT_THAT(line.Others(),
                        testing::ElementsAre(Line::Setting("b", "#ff000033"), Line::Setting("a", "1,2")));
            // The last two digits are the opacity: 33 is 51 in decimal, and 51 / 255 is 0.2.
            EXPECT_EQ(line.Color("b"), (engine::Color{1, 0, 0, 0.2f}));
            EXPECT_EQ(line.Place("a"), (engine::Vector2{1, 2}));
        });
    EXPECT_EQ(count, 1);
}

TEST(Lines, TellWhatIsWrong) {
    const struct {
        const char *text, *message;
    } cases[] = {
        {"thing rock at=1,2 at=3,4", "line 1: at is given twice"},
        {"thing rock at=$shore", "line 1: nothing is known as $shore"},
        {"$shore 1,2", "line 1: this should be: $shore = something"},
        {"$shore = 1\n$shore = 2", "line 2: there is another $shore above"},
        {"thing rock at=1, 2", "line 1: a setting is written without blanks, such as at=1,2, and not at=1,"},
        {"at=1,2", "line 1: a line begins with what it is about, not with at=1,2"},
        {"\nthing rock at=1,2 near", "line 2: thing can't be near, only far"},
        {"thing rock at=1,2,3", "line 1: at wants 2 numbers: 1,2,3"},
        {"thing rock at=1,2 color=#fff", "line 1: this is no colour: #fff"},
        {"thing rock at=1,2 count=1.5", "line 1: count wants whole numbers: 1.5"},
        {"thing far", "line 1: thing needs at="},
    };
    for (const auto& row : cases) {
        SCOPED_TRACE(row.text);
        try {
            // What the callback asks for decides what is a mistake: near is refused because only
            // far was asked about, and count=1.5 because a whole number is wanted. Colour and
            // count have a value to fall back on and may be missing; at has none.
            ForEachLine(row.text, [](Line& line) {
                line.Name();
                line.Is("far");
                line.Place("at");
                line.Color("color", engine::kWhite);
                line.Number<int>("count", 1);
            });
            ADD_FAILURE() << "nothing was wrong";
        } catch (const engine::DataError& error) {
            // The message is compared as a whole, so its wording and the number of the line are
            // both fixed here.
            EXPECT_STREQ(error.what(), row.message);
        }
    }
}

}  // namespace
}  // namespace sample
