/*
 * Tests the packs that hold many tables in one stream, and the holders that the tables are read
 * into. A pack starts with texts shared by its tables, followed by named entries with their
 * lengths. The registry either reads the entries at once or keeps them until they are asked for by
 * name. Each holder turns its rows into records, which the tests compare as short lines. Several
 * static switches choose the format and the time of loading, so the tests set them before they
 * load.
 */
#include <gtest/gtest.h>

#include "core/config/GameConfig.h"
#include "core/log/Errors.h"
#include "data/table/Bytes.h"
#include "data/table/CsvFileUtil.h"
#include "data/table/CsvTableRegistry.h"
#include "data/table/ShaderIndexTable.h"
#include "data/table/TableConfig.h"
#include "engine/files/File.h"
#include "engine/log/Log.h"

namespace data {
namespace {

using core::GameConfig;

/// Keeps its second text column out of the shared texts.
class TestTable : public CsvTableHolder {
public:
    // Column 2 is not looked up among the shared texts and comes back empty from a pack, which is
    // why the expected lines end in a colon.
    TestTable() { mapSkipStrPool = {2}; }
    // Without clearing the lines, loading a table again would add its rows to the old ones.
    void ClearTable() override {
        CsvTableHolder::ClearTable();
        lines.clear();
    }
    // Copies what it needs out of the csv, because that may be gone once the pack is loaded.
    void BuildRecords() override {
        for (int row = 0, count = Csv()->GetRowCount(); row < count; ++row) {
            std::string line = Csv()->GetData(row, 0);
            line += ":" + std::to_string(Csv()->GetIntData(row, 1));
            line += ":" + Csv()->GetData(row, 2);
            lines.push_back(line);
        }
    }
    std::vector<std::string> lines;
};

using Lines = std::vector<std::string>;

class Pack : public testing::Test {
protected:
    Pack() {
        TableConfig::s_bTableStreamRead = true;
        GameConfig::SetUseDevelop(false);
        for (const char* name : {"map", "animation"})
            registry.RegisterKind(core::CsvKindUtil::NameToInt(name), name, std::make_shared<TestTable>);
    }
    // The switch is static and would otherwise change how the tests after this one read their
    // tables.
    ~Pack() override { TableConfig::s_bTableStreamRead = false; }

    Lines LinesOf(const char* name) {
        // The cast is good because both kinds are registered with a TestTable.
        return std::static_pointer_cast<TestTable>(registry.GetHolderByName(name))->lines;
    }

    CsvTableRegistry registry;
};

// One row: textIndex picks a text from the list at the head of the pack, and number fills the
// second column.
core::Bytes Body(std::uint32_t textIndex, std::uint32_t number) {
    return Int(3) + Int(5) + Int(2) + Int(5) + Int(1) + Int(textIndex) + Int(number) + Text("md5");
}
// The length lets a reader step over an entry whose name it doesn't know.
core::Bytes Entry(std::string_view name, const core::Bytes& body) {
    return Text(name) + Int(static_cast<std::uint32_t>(body.size())) + body;
}
// Index 0 is "walk" and 1 is "town". No kind is registered for "unheard", and it stands between
// the two good tables, so failing to skip it would spoil "map".
const core::Bytes kPack = Int(2) + Text("walk") + Text("town") + Int(3) + Entry("animation", Body(0, 7)) +
                          Entry("unheard", Int(99)) + Entry("map", Body(1, 8));

TEST_F(Pack, LoadsAtOnce) {
    // The second round finds filled holders and must replace their rows, not add to them.
    for (int i = 0; i < 2; ++i) {
        core::QelmarStream stream(kPack);
        EXPECT_TRUE(registry.LoadPack(stream, true));
        EXPECT_FALSE(stream.IsClosed());
        EXPECT_EQ(LinesOf("animation"), Lines{"walk:7:"});
        EXPECT_EQ(LinesOf("map"), Lines{"town:8:"});
    }
    EXPECT_EQ(registry.GetHolderByName("map")->Csv(), nullptr);
    EXPECT_EQ(registry.GetHolderByName("map")->GetRowCount(), 0);
    // Nothing was put off, so there is nothing left to load.
    EXPECT_FALSE(registry.LoadCsvByNames());
}

TEST_F(Pack, LoadsByName) {
    core::QelmarStream stream(kPack);
    // Puts the tables off and returns false. The stream can be closed right away, so the registry
    // must not need it for the later loading.
    EXPECT_FALSE(registry.LoadPack(stream, false));
    stream.Close();
    EXPECT_EQ(LinesOf("map"), Lines());

    core::QelmarStream other(Int(1) + Text("other") + Int(0));
    EXPECT_TRUE(registry.LoadPack(other, true));  // has shared texts of its own
    // A name that occurs twice or is unknown does no harm.
    Lines names{"map", "unheard", "map"};
    EXPECT_TRUE(registry.LoadCsvByNames(names));
    EXPECT_EQ(LinesOf("map"), Lines{"town:8:"});
    EXPECT_EQ(LinesOf("animation"), Lines());
    EXPECT_TRUE(registry.LoadCsvByNames());
    EXPECT_EQ(LinesOf("animation"), Lines{"walk:7:"});
    EXPECT_EQ(LinesOf("map"), Lines{"town:8:"});
    // Each waiting table is loaded once; after that nothing remains and the answer is false.
    EXPECT_FALSE(registry.LoadCsvByNames());
}

TEST_F(Pack, RefusesWhatIsBroken) {
    for (std::size_t size = 0; size < kPack.size(); ++size) {
        // Cutting the pack at any point, even between two entries, has to throw, since the count
        // of entries promises more.
        core::QelmarStream stream(core::Bytes(kPack.begin(), kPack.begin() + static_cast<long>(size)));
        EXPECT_THROW(registry.LoadPack(stream, true), core::OutOfRangeError) << size;
    }
    // One bad table costs only itself, and the good one before it stays.
    core::QelmarStream good(kPack), noSuchText(Int(0) + Int(1) + Entry("map", Body(0, 0)));
    registry.LoadPack(good, true);
    // Index 0 points into an empty list of shared texts. The table fails, but the pack as a whole
    // still counts as loaded.
    EXPECT_TRUE(registry.LoadPack(noSuchText, true));
    EXPECT_EQ(LinesOf("map"), Lines{"town:8:"});
}

TEST_F(Pack, LogsATableThatItCannotRead) {
    // Switches to the other format, in which an entry holds texts instead of numbers and indices.
    TableConfig::s_bTableStreamRead = false;
    std::string logged;
    int listener = engine::Log::AddListener([&](const auto& message) { logged += message.text; });
    core::QelmarStream stream(Int(0) + Int(2) +
                              Entry("map", Text("") + Text("控制列,a") + Text("") + Text(",int") + Text("")) +
                              Entry("unheard", Int(99)));
    EXPECT_TRUE(registry.LoadPack(stream, true));
    // The exact comparison also shows that the unknown entry is skipped without a message.
    EXPECT_EQ(logged, "table kind 4 CSV语法规则错误");
    // The listener refers to a local variable and must be removed before that ends.
    engine::Log::RemoveListener(listener);
}

TEST_F(Pack, IsWrittenAsItIsRead) {
    engine::File::Write("map.csv", "控制列,a,b,c\n,a,b,c\n,string,int,string\n,\n,town,1,secret\n,,2,town\n,town,3,\n");
    engine::File::Write("animation.csv", "控制列,a,b,c\n,a,b,c\n,array,int,object\n,\n,town,4,\n");
    Lines files{"map.csv", "animation.csv"};
    core::QelmarStream written;
    CsvFileUtil::WriteTablePack(written, files);
    core::QelmarStream stream(written.DetachMemoryStream(), true);
    EXPECT_EQ(stream.ReadInt(), 2);  // "town" and the empty text
    // Reading the count has moved the position, and LoadPack() needs the pack from its start.
    stream.Seek(0);
    EXPECT_TRUE(registry.LoadPack(stream, true));
    // "secret" is missing both here and in the count of shared texts, because it stands in column
    // 2.
    EXPECT_EQ(LinesOf("map"), (Lines{"town:1:", ":2:", "town:3:"}));
    EXPECT_EQ(LinesOf("animation"), Lines{"town:4:"});

    Lines missing{"missing.csv"};
    EXPECT_THROW(CsvFileUtil::WriteTablePack(written, missing), engine::Error);
}

TEST_F(Pack, KeepsOneHolderForEachKind) {
    // Kind 4 already belongs to "map", so this is ignored: the name stays unknown, and the creator
    // that returns null is not put to use.
    registry.RegisterKind(4, "again", [] { return nullptr; });
    EXPECT_EQ(registry.GetKindId("map"), 4);
    EXPECT_THROW(registry.GetKindId("again"), engine::ArgumentError);
    EXPECT_EQ(registry.GetHolder(4), registry.GetHolderByName("map"));
    EXPECT_EQ(registry.GetHolder(5), nullptr);

    registry.RegisterKind(151, "foreign", std::make_shared<TestTable>);
    for (int kind : {4, 151, 2})
        EXPECT_EQ(registry.GetHolder(kind)->LoadFromText("控制列,a\n,a\n,int\n,\n,1\n"), CsvLoadResult::eNone);
    // Kind 4 loses its row, while kind 2, which was loaded after 151, keeps its own.
    registry.ReleaseAll();
    EXPECT_EQ(registry.GetHolder(4)->GetRowCount(), 0);
    EXPECT_EQ(registry.GetHolder(2)->GetRowCount(), 1);  // stands behind the foreign one
}

TEST(CsvTableHolder, LoadsOnce) {
    const std::string text = "控制列,a,b,c\n,a,b,c\n,uint,int,string\n,\n,1,5,\n,2,6,\n,3,7,\n";
    // With this switch off, a load reports success but builds no records.
    TableConfig::s_bLoadAllCsv = false;
    TestTable lazy;
    EXPECT_EQ(lazy.LoadFromText(text), CsvLoadResult::eNone);
    EXPECT_TRUE(lazy.lines.empty());
    TableConfig::s_bLoadAllCsv = true;
    TestTable table;
    EXPECT_EQ(table.LoadFromText("broken"), CsvLoadResult::eCSVRuleError);
    EXPECT_EQ(table.LoadFromText(text), CsvLoadResult::eNone);
    EXPECT_EQ(table.lines.size(), 3u);
    // A failed load may be repeated, but after a good one further texts are ignored, so even a
    // broken one gives eNone.
    EXPECT_EQ(table.LoadFromText("broken"), CsvLoadResult::eNone);
    EXPECT_EQ(table.GetHeaderText(), "a,b,c,a,b,c,uint,int,string");
    // Ids go round in a circle: 1 follows 3, and 3 comes before 1. An id that isn't in the table
    // gives 0.
    EXPECT_EQ(table.GetNextId(3), 1u);
    EXPECT_EQ(table.GetPrevId(1), 3u);
    EXPECT_EQ(table.GetNextId(4), 0u);
    // Without the reset, the filled table would answer eNone and not look at the stream.
    table.ResetForLoad();
    core::QelmarStream closed;
    closed.Close();
    EXPECT_EQ(table.LoadFromStream(closed), CsvLoadResult::eNullStream);
}

TEST(ShaderIndexTable, FindsShaders) {
    ShaderIndexTable table;
    ASSERT_EQ(table.LoadFromText("控制列,a,b,c,d\n,a,b,c,d\n,string,int,int,string\n,\n,Scene/Lit,3,10003,x\n"
                                 ",hidden/Blur,12001,0,y\n,Scene/Late,3,0,z\n"),
              CsvLoadResult::eNone);
    // Two rows have the id 3. The later one wins when a name is looked up by id, but both can
    // still be found by name.
    EXPECT_EQ(table.GetShaderName(3), "Scene/Late");
    EXPECT_EQ(table.GetShaderName(0), "");
    EXPECT_EQ(table.GetByName("Scene/Lit")->path, "x");
    EXPECT_EQ(table.GetIdOrder(), (std::vector{3, 12001, 3}));
    // Leaves out the hidden shader, cuts the names down to their last part and puts Late before
    // Lit, against the order of the rows.
    EXPECT_EQ(table.GetVisibleShaderText(), "3^Late;3^Lit;");
    table.ReleaseData(true);
    // Still answers after the data is released, with one name for each id: 3 and then 12001.
    EXPECT_EQ(table.GetIdList(), "Scene/Late;hidden/Blur;");

    // Checks both sides of a limit: 10000 has no category yet, 10001 has one.
    EXPECT_EQ(ShaderIndexTable::GetCategoryName(10000), "");
    EXPECT_EQ(ShaderIndexTable::GetCategoryName(10001), "Transparent");
    EXPECT_EQ(ShaderIndexTable::GetOutlineId(30006), 30504);
    // 0 stands for a shader without an outline.
    EXPECT_EQ(ShaderIndexTable::GetOutlineId(30102), 0);
    EXPECT_EQ(ShaderIndexTable::Get2DOutlineId(40002), 40004);
    EXPECT_EQ(ShaderIndexTable::GetId17000(5), 17005);
}

}  // namespace
}  // namespace data
