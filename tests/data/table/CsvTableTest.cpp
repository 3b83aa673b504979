/*
 * Checks tables that are read from text or bytes and written back, together with the helpers that
 * convert single cells. A text may open with lines above the titles; then come rows of titles,
 * keys and types, one extra row, and the data. The first cell of a line is a control cell and has
 * no column number. A binary table is loaded whole or, with TableConfig::s_bTableStreamRead set,
 * read from the stream by the getters themselves, so there the order of calls decides what they
 * return. Streams that are cut short must end in an exception.
 */
#include <gtest/gtest.h>

#include "core/log/Errors.h"
#include "core/parallel/Waiting.h"
#include "data/table/Bytes.h"
#include "data/table/ConvertUtil.h"
#include "data/table/CsvTable.h"
#include "data/table/EditorCsvTable.h"
#include "data/table/TableConfig.h"

namespace data {
namespace {

using namespace std::string_literals;

TEST(CsvTable, LoadsAndWritesText) {
    CsvTable table;
    std::string text =
        "c,,\r\n控制列,名称,编号\r\nCLIENT,name,id\r\n,string,int\r\nSERVER,,\r\n1,a,1\r\nEND,\"b,\"\"c\"\"\",2\r\n";
    ASSERT_EQ(table.LoadFromText(text), CsvLoadResult::eNone);
    EXPECT_EQ(table.GetColumnTitleList(), "名称,编号");
    EXPECT_EQ(table.GetColumnTypeByKey("id"), CsvValueType::eTypeInt);
    // Rows count from the first data line and columns from the cell after the control cell, so
    // this is the quoted cell of the END line.
    EXPECT_EQ(table.GetData(1, 0), "b,\"c\"");
    EXPECT_EQ(table.GetIntData(1, 1), 2);
    EXPECT_EQ(table.GetFirstColumnList(), "a;b,\"c\";");
    EXPECT_EQ(table.DescribeRow(0), "0_a;1_1;");
    // The writer settles on one form: "\r\n" becomes "\n", the CLIENT mark and the control cell 1
    // go, and END stands on the last row. Loading this form and writing it again must change
    // nothing, or a table would differ after each save.
    std::string written = "c,,\n控制列,名称,编号\n,name,id\n,string,int\nSERVER,,\n,a,1\nEND,\"b,\"\"c\"\"\",2\n";
    EXPECT_EQ(table.WriteTextWithEnd(), written);
    EXPECT_EQ(table.LoadFromText(written), CsvLoadResult::eNone);
    EXPECT_EQ(table.WriteTextWithEnd(), written);
}

// The row below the types is a blank line here. It is written as a copy of the line right above
// the titles, "two,".
TEST(CsvTable, FillsAnEmptyFourthRow) {
    CsvTable table;
    ASSERT_EQ(table.LoadFromText("one\ntwo,\n控制列,a\n,a\n,int\n\n,1\n"), CsvLoadResult::eNone);
    EXPECT_EQ(table.WriteText(), "one\ntwo,\n控制列,a\n,a\n,int\ntwo,\n,1\n");
}

// A column needs a title, a key and a known type. b has no key, kc has no title and kd has the
// unknown type "what", so ka and ke remain and are renumbered 0 and 1. The cell 5 of the extra row
// and the TRUE of the data move along with ke.
TEST(CsvTable, KeepsOnlyWholeColumns) {
    CsvTable table;
    ASSERT_EQ(table.LoadFromText("控制列,a,b,,d,e\nx,ka,,kc,kd,ke\nCLIENTTYPE,int,int,int,what,Bool\n"
                                 "s,1,2,3,4,5\nignored\nignored\n,10,11,12,13,TRUE\n"),
              CsvLoadResult::eNone);
    EXPECT_EQ(table.GetColumnKeyList(), "ka,ke");
    EXPECT_EQ(table.GetExtraHeaderCell(1), "5");
    // Row 0 is the line with 10, so the two lines "ignored" have not become rows.
    EXPECT_EQ(table.GetIntData(0, 0), 10);
    EXPECT_TRUE(table.GetBoolData(0, 1));
    // Column 2, row 1 and row -1 lie outside the table. The joined text is empty only if each of
    // the three calls returns an empty text.
    EXPECT_EQ(table.GetData(0, 2) + table.GetData(1, 0) + table.GetData(-1, 0), "");
}

// Only kb is named, since its key and type are good and just the title is missing. The column
// after it has no key and kd has the unknown type "note", so a full row of titles would not save
// them either.
TEST(CsvTable, TellsWhichColumnsAShortRowOfTitlesCosts) {
    core::LogLines log;
    CsvTable table;
    table.SetFileName("prices");
    ASSERT_EQ(table.LoadFromText("控制列,a\n,ka,kb,,kd\n,int,int,int,note\n,\n,1,2,3,4\n"), CsvLoadResult::eNone);
    EXPECT_EQ(table.GetColumnKeyList(), "ka");
    EXPECT_EQ(log.Take(), std::vector<std::string>{"prices: the row of titles ends early, which leaves out kb"});
}

TEST(CsvTable, SaysWhatIsWrongWithAText) {
    const std::string header = "控制列,甲,乙,丙,丁\n,a,b,c,d\n,int,int,int,int\n,\n";
    struct Case {
        std::string text;
        CsvLoadResult result;
        // Rows still held after the load; a failure in the header leaves none.
        int rows = 0;
    };
    // A title or a key that repeats alone is refused, while a column that repeats both passes. The
    // last text fails at ",,,", which has three cells for four columns: the row before it stays
    // and the row after it is not taken, hence 1.
    for (const Case& c : {Case{"", CsvLoadResult::eNullStream}, Case{"c\n控制列,a", CsvLoadResult::eNullStream},
                          Case{"c\n控制列\n,a\n,int", CsvLoadResult::eCSVRuleError},
                          Case{"控制列,a\n,a\nx,\n,\n", CsvLoadResult::eCSVRuleError},
                          Case{"c\n控制列,a\n,a", CsvLoadResult::eCSVRuleError},
                          Case{"控制列,甲,乙\n,a,a\n,int,int\n,\n", CsvLoadResult::eEnglishNameRepeat},
                          Case{"控制列,甲,甲\n,a,b\n,int,int\n,\n", CsvLoadResult::eChineseNameRepeat},
                          Case{"控制列,甲,甲,乙,丙\n,a,a,b,c\n,int,int,int,int\n,\n", CsvLoadResult::eNone},
                          Case{header + ",1,2,3,4\n,,,\n,5,6,7,8", CsvLoadResult::eValueTypeError, 1}}) {
        CsvTable table;
        EXPECT_EQ(table.LoadFromText(c.text), c.result) << c.text;
        EXPECT_EQ(table.GetRowCount(), c.rows) << c.text;
        EXPECT_EQ(table.IsDamaged(), c.result != CsvLoadResult::eNone) << c.text;
    }
}

TEST(CsvTable, ReadsNumbersFromAnyCell) {
    CsvTable table;
    ASSERT_EQ(table.LoadFromText("控制列,a,b,c,d\n,a,b,c,d\n,uint,float,int,double\n,\n"
                                 ",4294967295,1.5,1.5,\n,-1, 2 ,TRUE,x\n"),
              CsvLoadResult::eNone);
    EXPECT_EQ(table.GetUIntData(0, 0), 4294967295u);
    // 4294967295 is beyond the largest int, 2147483647, and the getter answers 0 instead of
    // throwing.
    EXPECT_EQ(table.GetIntData(0, 0), 0);
    // "-1" wraps round to 4294967295 here, whereas ConvertUtil::ParseUInt throws on the same text.
    EXPECT_EQ(table.GetUIntData(1, 0), 4294967295u);
    EXPECT_EQ(table.GetFloatData(0, 1), 1.5f);
    EXPECT_EQ(table.GetFloatData(1, 1), 2);
    EXPECT_EQ(table.GetIntData(0, 2), 0);
    EXPECT_EQ(table.GetIntData(1, 2), 1);
    EXPECT_EQ(table.GetDoubleData(0, 3) + table.GetDoubleData(1, 3), 0);
}

TEST(CsvTable, ReadsBracketedCells) {
    CsvTable table;
    table.SetColumns({}, {}, {CsvValueType::eTypeInt, CsvValueType::eTypeArray, CsvValueType::eTypeObject});
    // The arguments account for the two cells that no column takes, the leading x and the array
    // [a,b]. Commas inside brackets do not split a cell, so three texts come back for the three
    // columns.
    auto parse = [&](const char* line) { return table.ParseBracketRow(1, {{1, CsvValueType::eTypeArray}}, line); };
    EXPECT_EQ(parse("x,7,[a,b],[1,[2,3]],{k:1,l:2}"), (std::vector<std::string>{"7", "[1,[2,3]]", "{k:1,l:2}"}));
    // Empty, too short, a bracket left open, and a bare k where an object is due: the whole line
    // is refused, without a partial row.
    for (const char* line : {"", "x,7", "x,7,[],[1,[2]", "x,7,[],[],k"}) EXPECT_EQ(parse(line), std::nullopt) << line;
}

TEST(CsvTable, FillsItsRows) {
    CsvTable table;
    table.SetColumns({"编号", "开"}, {"id", "on"}, {CsvValueType::eTypeInt, CsvValueType::eTypeBool});
    for (const char* id : {"10", "9"}) table.SetData(table.AddRow(), 0, id);
    table.SetData(0, 1, "True");
    // A null in a bool column is written as False, while the text "True" set above is written as
    // 1.
    table.SetObjectData(1, 1, nullptr);
    // There is no row 2, and SetData neither adds one nor throws.
    table.SetData(2, 0, "beyond");
    // Ids are compared as numbers, which puts 9 before 10; as texts "10" would come first.
    table.SortRowsById();
    EXPECT_EQ(table.WriteText(), "c,,\n控制列,编号,开\n,id,on\n,int,boolean\nc,,\n,9,False\n,10,1\n");
}

// Unlike CsvTable, this table keeps column b, which has no key, and the CLIENT mark, so the text
// comes back unchanged.
TEST(EditorCsvTable, KeepsAllColumns) {
    EditorCsvTable table;
    std::string text = "one\ntwo,\n控制列,a,b\nCLIENT,ka,\n,int,string\nSERVER,sa,sb\n,1,x\nEND,2,y\n";
    ASSERT_EQ(table.LoadFromText(text), CsvLoadResult::eNone);
    EXPECT_EQ(table.GetServerCell(1), "sb");
    EXPECT_EQ(table.WriteText(), text);
    table.SetColumns({"a"}, {"k"}, {core::CsvValueType::eTypeInt}, {"s"});
    EXPECT_EQ(table.GetServerCell(0), "s");
    // The extra row has no filled cell, which the editor's table refuses and CsvTable accepts.
    std::string noServer = "控制列,a\n,a\n,int\nSERVER,\n,1\n";
    EXPECT_EQ(table.LoadFromText(noServer), CsvLoadResult::eCSVRuleError);
    EXPECT_EQ(CsvTable().LoadFromText(noServer), CsvLoadResult::eNone);
}

class BinaryTable : public testing::Test {
protected:
    // The flag is static and outlives the test. It is reset here because TearDown also runs after
    // a failed ASSERT; left on, it would switch later loads to reading from the stream.
    void TearDown() override { TableConfig::s_bTableStreamRead = false; }
};

const char kAllTypes[] =
    "控制列,a,b,c,d,e,f\n,a,b,c,d,e,f\n,int,uint,float,double,bool,string\n,\n,-1,2,1,1,TRUE,x\n,,,,,yes,\n";

/// What the tools make of kAllTypes.
const core::Bytes kCompact = Bytes({
    6,   0,   0,   0,   2, 0, 0, 0, 3, 0, 0,   0,  1, 0, 0, 0, 8, 0, 0,   0,  4, 0, 0, 0,   5, 0, 0, 0,  // columns
    2,   0,   0,   0,                                                                                    // rows
    255, 255, 255, 255, 2, 0, 0, 0, 0, 0, 128, 63, 0, 0, 0, 0, 0, 0, 240, 63, 1, 1, 0, 'x',              //
    0,   0,   0,   0,   0, 0, 0, 0, 0, 0, 0,   0,  0, 0, 0, 0, 0, 0, 0,   0,  0, 0, 0,                   //
});

TEST_F(BinaryTable, IsReadCellByCell) {
    CsvTable source;
    ASSERT_EQ(source.LoadFromText(kAllTypes), CsvLoadResult::eNone);
    core::QelmarStream written;
    source.WriteBinary(written);
    EXPECT_EQ(*written.GetMemoryStream(), kCompact);

    TableConfig::s_bTableStreamRead = true;
    // Each shorter prefix must throw, be it in the load or in the getter that meets the end of the
    // stream.
    for (std::size_t size = 1; size <= kCompact.size(); ++size) {
        CsvTable table;
        core::QelmarStream stream(core::Bytes(kCompact.begin(), kCompact.begin() + static_cast<long>(size)));
        auto read = [&] {
            ASSERT_EQ(table.LoadFromStream(stream), CsvLoadResult::eNone);
            ASSERT_EQ(table.GetRowCount(), 2);
            // In this mode a getter takes the next value from the stream: all six calls for this
            // row pass column 0, yet they return the six cells in turn. Calls must therefore
            // follow the order and the types of the columns.
            EXPECT_EQ(table.GetIntData(0, 0), -1);
            EXPECT_EQ(table.GetUIntData(0, 0), 2u);
            EXPECT_EQ(table.GetFloatData(0, 0), 1);
            EXPECT_EQ(table.GetDoubleData(0, 0), 1);
            EXPECT_TRUE(table.GetBoolData(0, 0));
            EXPECT_EQ(table.GetData(0, 0), "x");
            // GetIntData can stand in for the uint and float getters here, because those values
            // are also four bytes wide and zero has the same bits in each.
            for (int column = 0; column < 3; ++column) EXPECT_EQ(table.GetIntData(1, column), 0);
            EXPECT_EQ(table.GetDoubleData(1, 3), 0);
            EXPECT_FALSE(table.GetBoolData(1, 4));
            EXPECT_EQ(table.GetData(1, 5), "");
        };
        if (size == kCompact.size())
            read();
        else
            EXPECT_THROW(read(), core::OutOfRangeError) << size;
    }
}

TEST_F(BinaryTable, KeepsTypedRows) {
    core::Bytes bytes = Bytes({0, 0}) + Text("控制列,甲,乙") + Text(",a,b") + Text(",float,array") +
                        Bytes({0, 0, 1, 0, 0, 0, 205, 204, 204, 61}) + Text("[1,2]");
    CsvTable table;
    core::QelmarStream stream(bytes);
    ASSERT_EQ(table.LoadFromStream(stream), CsvLoadResult::eNone);
    EXPECT_TRUE(table.IsBytes());
    EXPECT_EQ(table.DescribeRow(0), "0_0.1;1_[1,2];");
    // An array cell is handed out as its text, not as a list.
    EXPECT_EQ(table.GetObjectData(0, 1), engine::Value("[1,2]"));
    core::QelmarStream written;
    table.WriteBinary(written);
    EXPECT_EQ(*written.GetMemoryStream(), bytes);

    // The table still holds a good row from the load above; a failed load must mark it as damaged
    // all the same.
    for (std::size_t size = 1; size < bytes.size(); ++size) {
        core::QelmarStream cut(core::Bytes(bytes.begin(), bytes.begin() + static_cast<long>(size)));
        EXPECT_THROW(table.LoadFromStream(cut), core::OutOfRangeError) << size;
        EXPECT_TRUE(table.IsDamaged());
    }
}

TEST_F(BinaryTable, MakesNoRoomForWhatIsNotThere) {
    TableConfig::s_bTableStreamRead = true;
    // The stream claims 2147483647 columns and ends a few bytes later, so the load has to fail on
    // the missing data, not try to hold that many.
    core::QelmarStream columns(Bytes({255, 255, 255, 127, 1, 0, 0, 0}));
    EXPECT_THROW(CsvTable().LoadFromStream(columns), core::OutOfRangeError);
    core::QelmarStream rows(Bytes({1, 0, 0, 0, 2, 0, 0, 0, 255, 255, 255, 127, 0}));
    CsvTable table;
    table.LoadFromStream(rows);
    // An equally large row count passes the load and fails only when it is asked for.
    EXPECT_THROW(table.GetRowCount(), core::OutOfRangeError);
}

TEST(ConvertUtil, ParsesByItsOwnRules) {
    using namespace ConvertUtil;
    struct Case {
        const char* text;
        int value;
    };
    // Only the exact word TRUE gives 1; "true" and "1.5" give 0, and spaces around a number do no
    // harm.
    for (Case c : {Case{"TRUE", 1}, {"FALSE", 0}, {"true", 0}, {" 12 ", 12}, {"-3", -3}, {"1.5", 0}, {"", 0}})
        EXPECT_EQ(ParseIntOrKeyword(c.text), c.value) << c.text;
    // TRUE counts as 1, which brings the sum to the largest uint.
    EXPECT_EQ(ParseUInt("TRUE") + ParseUInt("4294967294"), 4294967295u);
    EXPECT_THROW(ParseUInt("-1"), engine::DataError);
    EXPECT_TRUE(ToBoolean("True") && ToBoolean(0.5) && !ToBoolean("false") && !ToBoolean({}));
    EXPECT_THROW(ToBoolean("yes"), engine::DataError);
    EXPECT_EQ(ParseFloat("1,000.5"), 1000.5f);
    EXPECT_THROW(ParseDouble("x"), engine::DataError);
}

TEST(ConvertUtil, WritesNumbers) {
    using namespace ConvertUtil;
    struct Case {
        float value;
        unsigned decimals;
        const char* text;
    };
    // With 0 or 12 decimals no fixed count applies. With 9, 0.1f gives 0.100000000 and not
    // 0.100000001, because the value is first cut to seven significant digits. Halves round away
    // from zero, so -0.25 becomes -0.3.
    for (Case c : {Case{3.14159f, 2, "3.14"},
                   {2, 3, "2.000"},
                   {0.5f, 0, "0.5"},
                   {0.5f, 12, "0.5"},
                   {0.1f, 9, "0.100000000"},
                   {1 / 3.0f, 0, "0.3333333"},
                   {16777216, 0, "1.677722E+07"},
                   {-0.25f, 1, "-0.3"}})
        EXPECT_EQ(FloatToString(c.value, c.decimals), c.text);
    // The three pieces are 0000FF, A and FFFFFFFF: the width pads with zeros but does not shorten.
    EXPECT_EQ(ToHexText(255, 6) + ToHexText(10, 0) + ToHexText(-1, 2), "0000FFAFFFFFFFF");
    std::vector<int> list{1, 2, 3};
    EXPECT_EQ(ListToString(&list) + ListToString<int>(nullptr), "[1,2,3]null");
}

TEST(ConvertUtil, TakesTextsApart) {
    using namespace ConvertUtil;
    using Pieces = std::vector<std::string>;
    // Each character of the separator text separates on its own, so the two dashes enclose an
    // empty piece.
    EXPECT_EQ(Split("a--b", "--"), (Pieces{"a", "", "b"}));
    // The empty piece between ; and , is dropped without counting towards the limit of 2, and the
    // last piece keeps its separators.
    EXPECT_EQ(Split("a;,b,c;d", ",;", true, 2), (Pieces{"a", "b,c;d"}));
    EXPECT_EQ(Split("", ','), Pieces{""});
    EXPECT_EQ(Replace("aXbX", "X", "-") + ReplaceFirst("aXbX", "X", "-"), "a-b-a-bX");
    // The marker goes in front of the last dot, or at the end if there is none.
    EXPECT_EQ(AddCloneMarker("a.b.c") + AddCloneMarker(""), "a.b_cloned_asset_.c_cloned_asset_");
    for (const char* name : {"icon.png", "icon", "ui.old/icon.png"})
        EXPECT_EQ(RemoveCloneMarker(AddCloneMarker(name)), name);
    // The only dot belongs to the folder, so the marker must be found at the end of the name.
    EXPECT_EQ(RemoveCloneMarker("ui.old/icon_cloned_asset_"), "ui.old/icon");
    EXPECT_EQ(CharAt(u"ab", 1), u'b');
    EXPECT_THROW(CharAt(u"ab", 2), core::OutOfRangeError);
}

}  // namespace
}  // namespace data
