/*
 * Loads a map table from text, checks what became of its two rows, writes the records back into
 * the text and builds them from it once more. The good row must come through the round trip with
 * the same values, and the broken one must keep defaults and be logged.
 */
#include <gmock/gmock.h>

#include "core/parallel/Waiting.h"
#include "scene/tables/MapTable.h"

namespace scene {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

TEST(MapTable, RowsAreReadAndWrittenBack) {
    std::string text =
        "控制列,id,name,size,kind,scenecfg,value5,value6,sounds,soundtime,birth,value10,cell,region,range,flag14,"
        "flag15,"
        "value16,value17,value18,value19,pre_load_id,pre_load_name,height,option\n"
        ",id,name,size,kind,scenecfg,value5,value6,sounds,soundtime,birth,value10,cell,region,range,flag14,flag15,"
        "value16,value17,value18,value19,pre_load_id,pre_load_name,height,option\n"
        ",int,string,string,int,int,int,int,string,string,string,int,string,string,string,int,int,float,int,int,float,"
        "string,string,float,int\n"
        ",,,,,,,,,,,,,,,,,,,,,,,,\n"
        ",7,Quay,1024x768,3,620,0,0,101;102;;103;,30_2,12.5_7,0,0.5_0.25,8_16,16_12,2,1,30,0,0,1.5,5|x|7,a|b|c,3.5,1\n"
        ",8,Lost,100,2,0,0,0,0,30,1_2,0,0_0.5,8_8,16_16,0,0,30,0,0,0,0,0,0,0\n";
    core::LogLines log;
    MapTable table;
    ASSERT_EQ(table.LoadFromText(text), core::CsvLoadResult::eNone);
    const std::vector<std::string> lines = log.Take();
    for (const char* complaint : {"pre_load_id", "map size invalid", "MapSoundDelayInfoError---MapID---8"})
        EXPECT_THAT(lines, Contains(HasSubstr(complaint)).Times(1));

    // What is wrong in the second row keeps its default: no map has cells without a size.
    const std::shared_ptr<const MapInfo> lost = table.GetRow(8);
    ASSERT_TRUE(lost);
    // The parts of a size are judged one by one: "100" gives the width and leaves the height at
    // 512, and in "0_0.5" just the zero is replaced. A sound time without its second part is
    // dropped as a whole, so 30 isn't taken either.
    EXPECT_THAT((std::array{lost->width, lost->height}), ElementsAre(100, 512));
    EXPECT_THAT((std::array{lost->cellWidth, lost->cellDepth}), ElementsAre(0.25f, 0.5f));
    EXPECT_THAT((std::array{lost->soundInterval, lost->soundDelay}), ElementsAre(40, 1));

    // Runs before and after the round trip. ASSERT_TRUE leaves this lambda alone, so a missing row
    // isn't read but the test goes on.
    const auto check = [&] {
        const std::shared_ptr<const MapInfo> quay = table.GetRow(7);
        ASSERT_TRUE(quay);
        EXPECT_EQ(quay->name, "Quay");
        EXPECT_EQ(quay->kind, MapKind::eZR);
        EXPECT_EQ(quay->sceneConfigId, 620);
        EXPECT_THAT((std::array{quay->width, quay->height, quay->regionWidth, quay->regionDepth, quay->flag14,
                                quay->flag15, quay->option}),
                    ElementsAre(1024, 768, 8, 16, 2, 1, 1));
        // Empty entries in "101;102;;103;" are skipped, whereas the unreadable one in "5|x|7"
        // becomes 0 and keeps its place beside its name.
        EXPECT_THAT(quay->soundIds, ElementsAre(101, 102, 103));
        EXPECT_THAT(quay->preloadIds, ElementsAre(5, 0, 7));
        EXPECT_THAT(quay->preloadNames, ElementsAre("a", "b", "c"));
        EXPECT_THAT((std::array{quay->soundInterval, quay->soundDelay, quay->birthX, quay->birthZ, quay->cellWidth,
                                quay->cellDepth, quay->visibleWidth, quay->visibleDepth, quay->value16, quay->value19,
                                quay->baseHeight}),
                    ElementsAre(30, 2, 12.5f, 7, 0.5f, 0.25f, 16, 12, 30, 1.5f, 3.5f));
    };
    check();
    table.ReleaseData(true);
    // The source said 12.5_7, so three decimals show that the text was written anew from the
    // record. Column 9 is counted without the leading control column.
    EXPECT_EQ(table.Csv()->GetData(0, 9), "12.500_7.000");
    table.BuildRecords();
    check();
}

}  // namespace
}  // namespace scene
