/*
 * Checks the reader of key-value tables and comma-separated rows, and the lookup of translations
 * loaded from such rows. Localization keeps its languages, replacements and callback in static
 * state, so the steps of its test build on one another and their order counts.
 */
#include <gtest/gtest.h>

#include "core/language/LanguageManager.h"
#include "engine/host/Preferences.h"
#include "ui/language/ByteLineReader.h"
#include "ui/language/Localization.h"

namespace ui {
namespace {

using Row = std::vector<std::string>;

TEST(ByteLineReader, ReadsTablesAndRows) {
    // The comment, the line without "=" and the one without a value leave no entry. The first "="
    // splits, and a backslash with an "n" becomes a line break.
    std::map<std::string, std::string> table =
        ByteLineReader("// lamps\r\n\tred = 1\r\nblue=a=b\\nc\r\nnothing\r\nempty=\n").ReadKeyValueTable();
    EXPECT_EQ(table, (std::map<std::string, std::string>{{"red", "1"}, {"blue", "a=b\nc"}}));

    struct Case {
        const char* text;
        std::vector<Row> rows;
    };
    // A comma at the end adds no empty field, and a line break inside quotes belongs to the field.
    // A quoted text that never closes yields no row.
    const Case cases[] = {
        {"a,b\nc,,d,\n", {{"a", "b"}, {"c", "", "d"}}},
        {"\"a,\"\"b\"\"\",c\n", {{"a,\"b\"", "c"}}},
        {"\"two\nlines\",x\ny\n", {{"two\nlines", "x"}, {"y"}}},
        {"x,\"open\nuntil the end", {}},
        {"x,\"\ny", {{"x"}, {"y"}}},
    };
    for (const Case& c : cases) {
        ByteLineReader reader(c.text);
        std::vector<Row> rows;
        while (std::optional<Row> row = reader.ReadCsvRow()) rows.push_back(*row);
        EXPECT_EQ(rows, c.rows) << c.text;
    }
}

TEST(Localization, FindsTextsInTheChosenLanguage) {
    // The choice has to be stored before the load, which picks its language by it.
    engine::Preferences::SetText("Language", "中文");
    int told = 0;
    Localization::onLocalize = [&told] { ++told; };
    ASSERT_TRUE(Localization::LoadCsv("KEY,English,中文\nlamp,Lamp,灯\nbell,Bell,\n"));
    EXPECT_EQ(Localization::language(), "中文");
    EXPECT_EQ(Localization::Get("lamp"), "灯");
    EXPECT_EQ(Localization::Get("bell"), "Bell");  // not translated yet
    EXPECT_EQ(Localization::Get("door"), "door");
    EXPECT_FALSE(Localization::SelectLanguage("Klingon"));
    EXPECT_EQ(Localization::Get("lamp"), "灯");
    EXPECT_TRUE(Localization::SelectLanguage("English"));
    EXPECT_EQ(Localization::Get("lamp"), "Lamp");
    // The load and the switch to English were told. The refused language wasn't.
    EXPECT_EQ(told, 2);
    // With true the new column joins the languages that are there, so "bell", which has no German
    // text, still finds the English one.
    EXPECT_TRUE(Localization::LoadCsv("KEY,Deutsch\nlamp,Lampe\n", true));
    EXPECT_TRUE(Localization::SelectLanguage("Deutsch"));
    EXPECT_EQ(Localization::Get("lamp"), "Lampe");
    EXPECT_EQ(Localization::Get("bell"), "Bell");
    Localization::SetReplacement("lamp", "Leuchte");
    EXPECT_EQ(Localization::Get("lamp"), "Leuchte");
    // An empty text takes the replacement back, which would otherwise hide the Latin word below.
    Localization::SetReplacement("lamp", "");
    Localization::Set("Latin", {{"lamp", "lucerna"}});
    EXPECT_EQ(Localization::knownLanguages(), Row{"Latin"});
    EXPECT_EQ(Localization::Get("lamp"), "lucerna");
    // The callback refers to a local variable, so it must not outlive the test.
    Localization::onLocalize = nullptr;
}

}  // namespace
}  // namespace ui
