/*
 * Loads small CSV texts into the object tables and checks what the lookups return for good,
 * missing, repeated and malformed cells. The fixture registers the types and resource kinds first;
 * Read then builds the header lines and parses the rows, so a test gives little more than column
 * types and data. Some lookups are static or go through core::Ask, without being handed a table,
 * so they rely on a Read made earlier in the same test.
 */
#include <gmock/gmock.h>

#include "core/config/GameConfig.h"
#include "core/service/Provided.h"
#include "data/table/CsvTableRegistry.h"
#include "object/tables/ObjectTables.h"
#include "object/tables/Types.h"
#include "resource/items/ResTables.h"
#include "resource/kinds/Types.h"
#include "ui/base/UIQuestions.h"

namespace object {
namespace {

using core::CsvLoadResult;
using core::eBoneName;
using engine::Vector3;
using testing::ElementsAre;

class TablesTest : public testing::Test {
protected:
    TablesTest() {
        resource::RegisterKindTypes();
        RegisterTableTypes();
        for (const resource::ResourceTable& table : resource::s_resourceTables)
            tables.RegisterKind(static_cast<int>(table.kind), table.name, table.make);
    }
    /// Columns take the types of `kinds`: i, f, b and s.
    template <class Table>
    std::shared_ptr<Table> Read(const std::string& kinds, const std::string& rows) {
        // Columns are named c0, c1 and so on, so a value is told by its position. The kinds "is"
        // give the lines 控制列,c0,c1 and ,c0,c1 and ,int,string and a lone comma. The control column
        // stays empty, which is why data rows start with a comma too.
        std::string names, types;
        for (std::size_t i = 0; i < kinds.size(); ++i) {
            names += ",c" + std::to_string(i);
            types += kinds[i] == 'i' ? ",int" : kinds[i] == 'f' ? ",float" : kinds[i] == 'b' ? ",bool" : ",string";
        }
        auto table = TableOf<Table>();
        // EXPECT does not end the test, so the table is returned even after a failed load.
        EXPECT_EQ(table->LoadFromText("控制列" + names + "\n" + names + "\n" + types + "\n,\n" + rows),
                  CsvLoadResult::eNone);
        return table;
    }
    data::CsvTableRegistry tables;
};

TEST_F(TablesTest, ARowSaysHowAFigureLooks) {
    // Rows 7 and 8 share the second cell, 401. The repeated letters are runs of text columns; a
    // comma too few in a row would shift all values after it.
    const auto table =
        Read<DisplayConfigTable>("iissffffbii" + std::string(11, 's') + "sis" + std::string(5, 's') + "f",
                                 ",7,401,keeper,,1.5,2,0,2.5,1,3,0,"
                                 "1_2_3#1_1_1#0_90_0|DFTSYN|DFTIND|AID1203,DFTSHOW|AID1203|AID0||XYZ,0,,0,0,0,0,0,0,0,"
                                 "0_0_0_1_2_3,0,keeper,body01|20010,0|123,,0,0,1\n"
                                 ",8,401,,,1,1,0,2,0,0,0,0,0,0,0,0,0,0,0,0,0,0,,0,,0,0,0,0,0,1\n");
    const std::shared_ptr<ModelResInfo> keeper = table->GetInfo(7);
    ASSERT_TRUE(keeper);
    EXPECT_EQ(table->GetInfo(9), nullptr);
    EXPECT_THAT(*table->GetDisplayIds(401), ElementsAre(7, 8));
    EXPECT_EQ(keeper->animEventTreeId, 3);
    EXPECT_TRUE(keeper->hasShadow);

    // The first attachment cell belongs to the left side, the second to the right. The second
    // holds no transform, so that side gets zeros with a middle part of 1_1_1.
    const eBoneName left = eBoneName::eWeapon_l, right = eBoneName::eWeapon_r;
    EXPECT_EQ(ModelResInfo::FormatTransform(keeper->attachTransforms[left]), "1_2_3#1_1_1#0_90_0");
    EXPECT_EQ(ModelResInfo::FormatTransform(keeper->attachTransforms[right]), "0_0_0#1_1_1#0_0_0");
    // From AID1203|AID0||XYZ only 1203 stays: the id 0, the empty piece and the unknown word are
    // dropped.
    EXPECT_THAT(keeper->attachIds[right], ElementsAre(1203));
    // DFTSYN and DFTIND give the left side the list true, false.
    EXPECT_TRUE(keeper->IsSynced(left, 0));
    EXPECT_FALSE(keeper->IsSynced(left, 1));
    EXPECT_TRUE(keeper->IsSynced(left, 2)) << "past the list";
    EXPECT_FALSE(keeper->IsSynced(right, 0)) << "without a list";
    EXPECT_TRUE(keeper->IsShown(left, 0));

    // 0_0_0_1_2_3 is read as two corners, and the centre is half their sum: (0+1)/2, (0+2)/2,
    // (0+3)/2.
    EXPECT_EQ(keeper->boxCenter, (Vector3{0.5f, 1, 1.5f}));
    EXPECT_EQ(keeper->boundsMax, engine::kOne * 0.5f) << "the text has one box only";
    EXPECT_EQ(keeper->bodyPart, "body01");
    EXPECT_EQ(keeper->bodyPartId, 20010);
    EXPECT_EQ(keeper->helmetPartId, 0);
    EXPECT_TRUE(keeper->HasDefaultParts());
    EXPECT_FALSE(table->GetInfo(8)->HasDefaultParts());
    // 1203 hangs on both sides but is listed once, and the 123 of the cell 0|123 is not collected.
    EXPECT_THAT(keeper->CollectResIds(), ElementsAre(401, 1203, 20010));

    // Setting index 3 lengthens the list to four entries and fills the ones before it with false.
    keeper->SetSyncFlag(eBoneName::eHead, true, 3);
    EXPECT_THAT(keeper->syncFlags[eBoneName::eHead], ElementsAre(false, false, false, true));
    EXPECT_EQ(DisplayConfigTable::GetAttachColumnName(22), "nullres");
}

TEST_F(TablesTest, PointsAreNoBones) {
    // A point cell has seven numbers: three for the offset, three for the direction and a mode.
    // Cells that are 0 or empty make no enabled point, hence 2 out of 6.
    const auto table = Read<VirtualPointTable>("issssss", ",5001,0,0.1_1.2_0_0_90_0_1,0,,0,0_0_1_0_0_0_3\n");
    const std::shared_ptr<ModelPointInfo> info = table->GetPointInfo(5001);
    ASSERT_TRUE(info);
    EXPECT_EQ(info->CountEnabled(), 2);
    const ModelPointInfo::Point* shoulder = info->Find(eBoneName::eClavicle_r);
    ASSERT_TRUE(shoulder);
    EXPECT_EQ(shoulder->direction, (Vector3{0, 90, 0}));
    // The last number decides the flags: 1 sets rotatesOffset alone, 3 sets both.
    EXPECT_TRUE(shoulder->rotatesOffset && !shoulder->takesRotation);
    EXPECT_TRUE(info->Find(eBoneName::eRide_link)->rotatesOffset && info->Find(eBoneName::eRide_link)->takesRotation);
    EXPECT_EQ(info->Find(eBoneName::eHead), nullptr);
    EXPECT_EQ(info->Find(eBoneName::eBuff), nullptr);
}

TEST_F(TablesTest, NamesStandForResources) {
    // The third cell is split at semicolons: 1;2;3 are the colours, 4;5;6 the extra numbers and
    // 0.5 the value.
    const auto table = Read<FeatureTable>("sis", ",sword,301,1;2;3;4;5;6;0.5\n,hat,302,\n,cape,303,1;x\n");
    EXPECT_EQ(table->GetResId("hat"), 302);
    EXPECT_EQ(table->GetResId("nobody"), 0);
    EquipFlowColorInfo info;
    // An empty cell means no flow colours, so this fails although the same row gives a resource
    // id.
    EXPECT_FALSE(EquipFlowColorInfo::TryGetFlowParams("hat", info));
    EXPECT_TRUE(EquipFlowColorInfo::TryGetFlowParams("sword", info));
    EXPECT_THAT(info.extra, ElementsAre(4, 5, 6));
    EXPECT_EQ(info.value, 0.5f);
    // info still holds the values of sword, so the lookup has to overwrite all three colours, not
    // just the one that 1;x provides.
    EXPECT_TRUE(EquipFlowColorInfo::TryGetFlowParams("cape", info));
    EXPECT_THAT(info.colors, ElementsAre(1, 0, 0)) << "what is missing or malformed is 0";

    const auto scenes = Read<CutSceneCSV>("siff", ",arrival,900,0,0\n");
    EXPECT_EQ(scenes->GetResIdByName("Arrival"), 900);
    EXPECT_EQ(scenes->GetCutNameByResID(1), "nullres");

    EXPECT_THAT(core::Ask<ui::FlowColors>().Find("cape"), ElementsAre(1, 0, 0));
}

TEST_F(TablesTest, ModelsHaveClipsForAnimations) {
    const auto animations = tables.GetHolder(static_cast<int>(core::CsvKind::eAnimation));
    ASSERT_EQ(animations->LoadFromText("控制列,number,title,round\n,id,name,loop\n,int,string,bool\n,,,\n"
                                       ",1,stand,1\n,2,walk,1\n,3,ring,0\n"),
              CsvLoadResult::eNone);
    // The last three cells are the clips of animations 1 to 3 in column order.
    const auto table = Read<ObjectAnimResTable>("issiii", ",401,,,421,0,423\n");
    const ObjectAnimResInfo* clips = table->GetInfo(401);
    ASSERT_TRUE(clips);
    EXPECT_EQ(clips->GetResId(1), 421);
    EXPECT_EQ(clips->GetResId(3), 423);
    // A negative id, an animation whose cell is 0 and an id past the last column all give 0.
    EXPECT_EQ(clips->GetResId(-1) + clips->GetResId(2) + clips->GetResId(99), 0);
    // Each value follows its position, and the empty name is written as autocreate.
    EXPECT_EQ((ObjectAnimResInfo{7, "", {0, 12}}.ToString()), "0_7;1_autocreate;2_0;3_12");
}

TEST_F(TablesTest, CutScenesAndFloatingNumbersAreFoundByName) {
    const auto scenes = Read<CutSceneCSV>("siff", ",intro01,900,0,0\n,bell,901,0,0\n,bell,902,0,0\n");
    EXPECT_EQ(scenes->GetResIdByName("Intro01"), 900);
    // The later row wins when a name repeats, yet 901 still leads back to its name below.
    EXPECT_EQ(scenes->GetResIdByName("bell"), 902);
    EXPECT_EQ(scenes->GetResIdByName("end"), 0);
    Read<Scene2DInfoTable>("si", ",strait,7\n,strait,8\n,reef,8\n");
    // Here the first row wins in both directions: strait keeps 7 over 8, and 8 keeps strait over
    // reef. Case matters too, unlike for cut scenes.
    EXPECT_EQ(Scene2DInfoTable::GetIdByName("strait"), 7);
    EXPECT_EQ(Scene2DInfoTable::GetIdByName("Strait"), 0);
    EXPECT_EQ(Scene2DInfoTable::GetNameById(8), "strait");
    EXPECT_EQ(Scene2DInfoTable::GetNameById(9), "nullres");
    EXPECT_EQ(scenes->GetResIdByName(""), 0);
    EXPECT_EQ(scenes->GetCutNameByResID(901), "bell");
    EXPECT_EQ(scenes->GetCutNameByResID(9), "nullres");

    const auto numbers = Read<FloatStringTable>("ss", ",damage,rise\n,heal,rise\n");
    ASSERT_TRUE(numbers->GetBySpriteName("rise"));
    // Both rows use the sprite rise, and the later one replaces damage in this lookup. Both
    // records are still written back below.
    EXPECT_EQ(numbers->GetBySpriteName("rise")->key, "heal");
    EXPECT_EQ(numbers->GetBySpriteName("fall"), nullptr);
    numbers->ReleaseData(true);
    ASSERT_EQ(numbers->GetRowCount(), 2) << "its records, written back";
    EXPECT_EQ(numbers->Csv()->GetData(1, 0) + numbers->Csv()->GetData(1, 1), "healrise");
}

}  // namespace
}  // namespace object
