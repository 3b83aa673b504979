/*
 * Loads resource tables from text and from packed streams, then checks which rows become records,
 * how ids are found and handed out, and how relations list the ids a resource needs. Streams are
 * built by hand: the number of columns, a type for each, the number of rows, then the cells, whose
 * texts are mostly indexes into a StringPool. Develop mode and stream reading are static switches
 * set before loading.
 */
#include <gtest/gtest.h>

#include "core/config/GameConfig.h"
#include "data/table/Bytes.h"
#include "data/table/TableConfig.h"
#include "resource/items/ResTables.h"

namespace resource {
namespace {

using core::GameConfig;
using data::Int;
using data::operator+;
using data::Text;

// The second line names the columns and the third gives their types. The first column holds no
// data, so rows added after this head begin with a comma.
constexpr const char* kInfoHead =
    "控制列,ID,文件,大小,版本只会增加,路径,类型,资源信息扩展,资源码,扩展字符串\n"
    ",ResID,ResName,Size,version,url,type,resexr,MD5,ExtString\n"
    ",int,string,int,int,string,string,int,string,string\n,\n";

class TablesTest : public testing::Test {
protected:
    TablesTest() {
        ResKindUtil::Init();
        GameConfig::SetUseDevelop(false);
    }
    // Both switches are static and would change how the next test loads its table.
    ~TablesTest() override {
        GameConfig::SetUseDevelop(false);
        data::TableConfig::s_bTableStreamRead = false;
    }
};

TEST_F(TablesTest, DevelopersGetNamesAndNoRepeats) {
    GameConfig::SetUseDevelop(true);
    ResInfoTable table;
    // Five rows give two records: a repeated id or a repeated name adds none, and neither does the
    // unknown kind "nothing".
    ASSERT_EQ(table.LoadFromText(std::string(kInfoHead) + ",40000001,Icon,5,2,UI/a/,tex,0,0,\n"
                                                          ",40000001,Other,5,2,ui/a/,tex,0,0,\n"
                                                          ",40000002,Icon,5,2,ui/a/,tex,0,0,\n"
                                                          ",40000003,Odd,5,2,ui/a/,nothing,0,0,\n"
                                                          ",20000001,Wolf,5,2,npc/,model,1,0,\n"),
              data::CsvLoadResult::eNone);
    EXPECT_EQ(table.GetRecords().size(), 2u);
    ResInfoPtr icon = table.GetResInfoByName("Icon");
    ASSERT_TRUE(icon);
    // The record holds name and folder in small letters, while GetResNameById below still answers
    // with the table's own "Wolf".
    EXPECT_EQ(icon->name(), "icon");
    EXPECT_EQ(icon->m_Url, "ui/a/");
    EXPECT_EQ(icon->m_Type, ResType::eUITex);
    EXPECT_EQ(table.GetIdByName("icon"), 0);
    EXPECT_EQ(table.GetResNameById(20000001), "Wolf");
    EXPECT_EQ(table.GetResNameById(5), "nullres");
}

TEST_F(TablesTest, PacksBringTheSumsOfFiles) {
    // Texts are indexes, but for the sums, which stand in place.
    auto row = [](std::uint32_t id, std::uint32_t type) {
        return Int(id) + Int(0) + Int(10) + Int(3) + Int(1) + Int(type) + Int(0) + Text("0F") + Int(0);
    };
    // One type per column: 2 stands where the head above says int and 5 where it says string. The
    // sum has type 5 as well, though its text is in the row itself.
    const core::Bytes types = Int(2) + Int(5) + Int(2) + Int(2) + Int(5) + Int(5) + Int(2) + Int(5) + Int(5);
    auto pool = std::make_shared<data::StringPool>();
    // The order gives the indexes: "wolf" is 0, "npc/" 1, "model" 2 and "no kind" 3.
    for (const char* text : {"wolf", "npc/", "model", "no kind"}) pool->Add(text);
    data::TableConfig::s_bTableStreamRead = true;
    core::QelmarStream stream(Int(9) + types + Int(3) + row(7, 2) + row(8, 3) + row(9, 2));
    ResInfoTable table;
    ASSERT_EQ(table.LoadFromStream(stream, pool), data::CsvLoadResult::eNone);
    // Row 8 points to "no kind" and is dropped. Rows 7 and 9 have the same name, yet both stay,
    // unlike the repeats in the text table above.
    EXPECT_EQ(table.GetRecords().size(), 2u);
    ResInfoPtr info = table.GetResInfo(9);
    ASSERT_TRUE(info);
    EXPECT_EQ(info->m_MD5, "0F");
    EXPECT_EQ(info->m_Version, 3);
    EXPECT_EQ(info->m_Type, ResType::eModel);
}

TEST_F(TablesTest, RecordsComeAndGo) {
    auto make = [](const char* name, int id) { return std::make_shared<ResInfo>(name, "", 0, ResType::eModel, 0, id); };
    ResInfoTable table;
    table.AddResInfo(make("a", 20000001));
    table.AddResInfo(make("b", 20000002));
    // TryAddResInfo leaves a taken id alone, where AddResInfo puts the new record in its place.
    table.TryAddResInfo(make("c", 20000002));
    EXPECT_EQ(table.GetResNameById(20000002), "b");
    // The name belongs to 20000001 and the id to "b", so both old records go and one remains.
    table.AddResInfo(make("a", 20000002));  // takes the place of both
    EXPECT_EQ(table.GetRecords().size(), 1u);
    EXPECT_EQ(table.GetResNameById(20000002), "a");
    table.AddResInfo(make("d", 20000001));
    // 20000001 and 20000002 are taken by "d" and "a", which makes 20000003 the next free one.
    EXPECT_EQ(table.FindFreeResId(ResType::eModel), 20000003);
    EXPECT_EQ(table.AllocResId(ResType::eTex), 40000001);
    // Both texture kinds draw from one range, and an id handed out counts as used before any
    // record has it. A kind without a range gets 0.
    EXPECT_EQ(table.AllocResId(ResType::eUITex), 40000002);
    EXPECT_EQ(table.AllocResId(ResType::eCsvList), 0);

    struct Row {
        ResType kind;
        int id;
        bool fits;
    };
    const Row rows[] = {{ResType::eFont, 62, true},           {ResType::eUnDefine, 999, true},
                        {ResType::eVideo, 10000001, false},   {ResType::eCutScene, 2000000000, true},
                        {ResType::eSceneCfg, 72499999, true}, {ResType::eSceneCfg, 72500000, false}};
    // A range stops short of its upper end: 72499999 fits the scene configs, 72500000 does not.
    for (const Row& row : rows) EXPECT_EQ(ResInfoTable::IsIdInKindRange(row.kind, row.id), row.fits) << row.id;
}

TEST_F(TablesTest, RelationsListWhatAResourceNeeds) {
    data::TableConfig::s_bTableStreamRead = true;
    core::Bytes types = Int(2);
    for (int i = 0; i < 16; ++i) types = types + Int(5);
    auto pool = std::make_shared<data::StringPool>();
    for (const char* text : {"", "21_22", "60000001", "40000001", "a;b"}) pool->Add(text);
    auto row = [](std::uint32_t id, std::initializer_list<std::uint32_t> cells) {
        core::Bytes bytes = Int(id);
        for (std::uint32_t cell : cells) bytes = bytes + Int(cell);
        return bytes;
    };
    // 17 columns are the id and 16 cells. Row 5 points to "21_22", "60000001", "40000001" and
    // "a;b" in that order.
    core::QelmarStream stream(Int(17) + types + Int(2) + row(5, {1, 0, 2, 3, 4, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0}) +
                              row(6, {0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0}));
    ResRelationTable table;
    ASSERT_EQ(table.LoadFromStream(stream, pool), data::CsvLoadResult::eNone);
    // The id from the fourth cell comes before the one from the third, and "a;b" adds nothing.
    EXPECT_EQ(table.GetRelatedIds(5), (std::vector{21, 22, 40000001, 60000001})) << "textures before materials";
    // A row without ids is still a relation, but an unknown id gives none.
    EXPECT_TRUE(table.GetRelation(6));
    EXPECT_TRUE(table.GetRelatedIds(6).empty());
    EXPECT_FALSE(table.GetRelation(7));

    // A copy, so the edits do not reach the row inside the table.
    ResRelationRow edited = *table.GetRelation(5);
    // The parts are turned into numbers: TRUE becomes 1, x becomes 0 and 21 stays. Removing
    // duplicates then keeps the first 21 and drops the last.
    edited.AddIds(0, "TRUE_x_21");
    EXPECT_EQ(edited.GetIds(0), "21_22_1_0_21");
    edited.RemoveDuplicates();
    EXPECT_EQ(edited.GetIds(0), "21_22_1_0");
}

}  // namespace
}  // namespace resource
