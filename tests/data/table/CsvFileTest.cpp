/*
 * Tests how table files are decoded, saved and found. Encodings are recognised from the bytes
 * alone, and a table has to survive loading and saving with its text unchanged. The path tests set
 * the data path and the project, which are shared by the whole program, and so depend on the order
 * of their lines.
 */
#include <gtest/gtest.h>

#include "core/config/ProjectConfig.h"
#include "data/table/Bytes.h"
#include "data/table/CsvFileUtil.h"
#include "data/table/EditorPaths.h"
#include "engine/files/File.h"
#include "engine/log/Error.h"

namespace data {
namespace {

using core::CsvKind;
using engine::File::ReadBytes;
using engine::File::ReadText;

TEST(TextEncoding, IsFoundInTheBytes) {
    struct Case {
        core::Bytes bytes;
        TextEncoding encoding;
        const char* text;
    };
    // Byte order marks decide the encoding and don't appear in the text. A byte that fits nowhere
    // becomes U+FFFD, and decoding goes on behind it.
    for (const Case& c : {Case{Bytes({0xD6, 0xD0, 0xCE, 0xC4, 'a'}), TextEncoding::GBK, "中文a"},
                          Case{Bytes({'a', 'b', 'c', 'd'}), TextEncoding::GBK, "abcd"},
                          Case{Bytes({'a', 'b', 'c', 'd', 'e'}), TextEncoding::UTF8, "abcde"},
                          Case{Bytes({0xEF, 0xBB, 0xBF, 0xE4, 0xB8, 0xAD}), TextEncoding::UTF8, "中"},
                          Case{Bytes({0xFF, 0xFE, 0x2D, 0x4E, 'a', 0}), TextEncoding::UTF16LE, "中a"},
                          Case{Bytes({0xFE, 0xFF, 0x4E, 0x2D, 0, 'a'}), TextEncoding::UTF16BE, "中a"},
                          Case{Bytes({0xD6, 0xD0, 0xFF, 'a', 'b'}), TextEncoding::GBK, "中\uFFFDab"}}) {
        EXPECT_EQ(DetectEncoding(c.bytes), c.encoding) << c.text;
        EXPECT_EQ(DecodeText(c.bytes), c.text);
    }
    // The emoji needs a surrogate pair in UTF-16 and has no two-byte code in GBK, so it tests the
    // long forms.
    for (TextEncoding encoding : {TextEncoding::GBK, TextEncoding::UTF8, TextEncoding::UTF16LE, TextEncoding::UTF16BE})
        EXPECT_EQ(DecodeText(EncodeText("中文 text 😀", encoding)), "中文 text 😀");
}

TEST(CsvFileUtil, SavesWhatItCanLoadAgain) {
    // The lines that begin with c stand before the header and between the rows, and must come back
    // at the same places.
    const std::string text = "c,\n控制列,名\n,name\n,string\nc,\n,中\n";
    for (bool toUtf8 : {true, false}) {
        engine::File::Write("table.csv", text);
        auto table = CsvFileUtil::LoadCsv("table.csv");
        // The second save starts from a table that was itself loaded from a saved file, so a
        // change that creeps in with each round would show.
        for (int i = 0; i < 2; ++i) {
            CsvFileUtil::SaveCsv(*table, "table.csv", toUtf8, true);
            EXPECT_EQ(ReadText("table.csv").starts_with("\xEF\xBB\xBF"), toUtf8);
            table = CsvFileUtil::LoadCsv("table.csv");
            EXPECT_EQ(table->WriteText(), text);
        }
    }
    // The last save left the file without a mark; the conversion puts U+FEFF in front and keeps
    // the rest.
    CsvFileUtil::ConvertFileToUtf8("table.csv");
    EXPECT_EQ(ReadText("table.csv"), "\uFEFF" + text);
}

TEST(CsvFileUtil, SavesNoDamagedTable) {
    engine::File::Write("broken.csv", "nothing of a table");
    auto table = CsvFileUtil::LoadCsv("broken.csv");
    table->Clear();
    // Saving has to throw before it opens the file for writing, or the old content would be lost.
    EXPECT_THROW(CsvFileUtil::SaveCsv(*table, "broken.csv", true, false), engine::DataError);
    EXPECT_EQ(ReadText("broken.csv"), "nothing of a table");
    EXPECT_THROW(CsvFileUtil::LoadCsv("missing.csv"), engine::FileError);
}

TEST(CsvFileUtil, KnowsWhereTablesLie) {
    CsvFileUtil::SetDataPath("/data");
    // With false the path begins with the data path, with true it is given without it.
    EXPECT_EQ(CsvFileUtil::GetTablePath(CsvKind::eDisplay, false), "/data/config/csv/displayconfig.csv");
    EXPECT_EQ(CsvFileUtil::GetTablePath(CsvKind::eShaderIndex, true), "/config/csv/enginecsv/shaderindex.csv");
    EXPECT_EQ(CsvFileUtil::GetTablePath(CsvKind::eCoreEnd, false), "");
    core::ProjectConfig::SetProject("x");
    EXPECT_EQ(CsvFileUtil::GetTableFolder("posteffect"), "/project/x/config/csv/");
    EXPECT_EQ(EditorBytesPath::GetFilePath("csv", true), "/project/x/Editordata/bytes/csv.bytes");
    // An empty project switches back to the paths outside any project.
    core::ProjectConfig::SetProject("");
    EXPECT_EQ(CsvFileUtil::GetTableFolder("elementinfo"), "");
    EXPECT_EQ(ElementEditorPath::GetFilePath("element", true), "/EditorData/Element/element.ini");
    EXPECT_EQ(ElementEditorPath::GetFilePath("", false), "");
}

}  // namespace
}  // namespace data
