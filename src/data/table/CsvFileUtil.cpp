/*
 * Moves configuration tables between CSV files, tables in memory and their binary form. Loading
 * reads the bytes, decodes them and parses the text; a parse that fails is logged, and the table
 * comes back marked as damaged. The functions that save a table share one helper, which refuses
 * such a table, may sort its rows and then encodes the text. Paths are built from a data path
 * shared by the whole process, the project's part and one of two folders.
 */
#include "data/table/CsvFileUtil.h"

#include <algorithm>
#include <filesystem>

#include "core/config/ProjectConfig.h"
#include "core/log/FrameworkLog.h"
#include "data/table/CsvTableRegistry.h"
#include "data/table/TableConfig.h"
#include "engine/files/File.h"
#include "engine/host/Application.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"

namespace data {

namespace {

constexpr std::string_view kFolder = "/config/csv/", kEngineFolder = "/config/csv/enginecsv/";
constexpr std::string_view kEngineTables[] = {"resinfo", "objectanimationresid", "resourcereleaseship", "shaderindex"};
constexpr std::string_view kOtherTables[] = {"animation",   "displayconfig", "map",        "photostage",
                                             "soundinfo",   "virtualpoint",  "posteffect", "uiinfo",
                                             "floatstring", "featureinfo",   "cutscene"};

// Filled on the first call rather than at program start, so the application is asked for its
// folder when the path is first needed. SetDataPath writes through the returned reference and so
// changes the path for the whole process.
std::string& DataPath() {
    static std::string path = engine::Application::DataFolder();
    return path;
}

template <std::size_t N>
bool Has(const std::string_view (&names)[N], std::string_view name) {
    return std::ranges::find(names, name) != std::end(names);
}

// Logs a failed parse under the table's name instead of throwing, so the file name has to be set
// before this is called.
void Load(CsvTable& table, std::string_view text) {
    CsvLoadResult result = table.LoadFromText(text);
    if (result != CsvLoadResult::eNone)
        engine::Log::Error(table.FileName() + " " + std::string(core::CsvLoadResultUtil::ToMessage(result)));
}

void Save(CsvTable& table, const std::string& path, TextEncoding encoding, bool sortById, bool withEnd = false) {
    // Comes before the sorting and writing, so that a partly loaded table can't replace a complete
    // file.
    if (table.IsDamaged()) throw engine::DataError("not the whole table, so it isn't saved: " + path);
    CsvValueType first = table.GetColumnType(0);
    // Sorts the caller's table itself, not a copy. Without columns the type is eTypeUnknown, so
    // nothing is sorted.
    if (sortById && (first == CsvValueType::eTypeInt || first == CsvValueType::eTypeUint)) table.SortRowsById();
    engine::File::Write(path, EncodeText(withEnd ? table.WriteTextWithEnd() : table.WriteText(), encoding));
}

core::Bytes ContentOf(core::QelmarStream& stream) {
    return std::move(*stream.DetachMemoryStream());
}

}  // namespace

void CsvFileUtil::SetDataPath(std::string path) {
    DataPath() = std::move(path);
}

// For shaderindex the path ends in "/config/csv/enginecsv/shaderindex.csv", for map in
// "/config/csv/map.csv". A name in neither list still gets a path, under kFolder, whereas
// GetTableFolder gives an empty text for it.
std::string CsvFileUtil::GetTablePath(core::CsvKind kind, bool relative) {
    std::string_view name = core::CsvKindUtil::ToName(kind);
    if (name.empty()) return "";
    std::string path = relative ? "" : DataPath();
    return path.append(core::ProjectConfig::Project())
        .append(Has(kEngineTables, name) ? kEngineFolder : kFolder)
        .append(name)
        .append(".csv");
}

std::string CsvFileUtil::GetTableFolder(std::string_view name) {
    if (Has(kEngineTables, name)) return core::ProjectConfig::Project() + std::string(kEngineFolder);
    return Has(kOtherTables, name) ? core::ProjectConfig::Project() + std::string(kFolder) : "";
}

int CsvFileUtil::GetKindIdOfName(std::string_view name) {
    int kind = core::CsvKindUtil::NameToInt(name);
    return kind == 1 || kind == 6 || kind == 7 ? kind : 8;
}

std::unique_ptr<CsvTable> CsvFileUtil::LoadCsv(const std::string& path) {
    auto table = std::make_unique<CsvTable>();
    table->SetFileName(std::filesystem::path(path).stem());
    Load(*table, DecodeText(engine::File::ReadBytes(path)));
    return table;
}

void CsvFileUtil::SaveCsv(CsvTable& table, const std::string& path, bool toUtf8, bool sortById) {
    Save(table, path, toUtf8 ? TextEncoding::UTF8 : TextEncoding::GBK, sortById);
}

void CsvFileUtil::SaveCsvWithEnd(CsvTable& table, const std::string& path, bool toUtf8, bool sortById) {
    Save(table, path, toUtf8 ? TextEncoding::UTF8 : TextEncoding::GBK, sortById, true);
}

void CsvFileUtil::SaveEditorCsvAs(EditorCsvTable& table, const std::string& path, TextEncoding encoding,
                                  bool sortById) {
    Save(table, path, encoding, sortById);
}

void CsvFileUtil::ConvertFileToUtf8(const std::string& path) {
    if (!std::filesystem::exists(path)) return;
    // The file is read and decoded in full before the writing starts, so it can be its own target.
    engine::File::Write(path, EncodeText(DecodeText(engine::File::ReadBytes(path)), TextEncoding::UTF8));
}

core::Bytes CsvFileUtil::HolderToBytes(const CsvTableHolder& holder) {
    core::QelmarStream stream;
    if (holder.Csv()) holder.Csv()->WriteBinary(stream);
    return ContentOf(stream);
}

core::Bytes CsvFileUtil::CsvTextToBytes(std::span<const std::uint8_t> csv, const std::string& fileName) {
    if (csv.empty()) return {};
    CsvTable table;
    table.SetFileName(fileName);
    Load(table, DecodeText(csv));
    core::QelmarStream stream;
    table.WriteBinary(stream);
    return ContentOf(stream);
}

// The pool grows while the tables are written, so these collect in a stream of their own, and the
// pool goes out after the last of them has added its texts. A standard exception on the way is
// thrown again with the name of the file.
void CsvFileUtil::WriteTablePack(core::QelmarStream& stream, std::span<const std::string> csvFiles) {
    const CsvTableRegistry* registry = CsvTableRegistry::Instance;
    StringPool pool;
    bool hasPool = TableConfig::s_nTableFormatVersion > 1;
    core::QelmarStream tables;
    for (const std::string& path : csvFiles) {
        std::filesystem::path file(path);
        try {
            std::string name = file.stem();
            CsvTable table;
            table.SetFileName(name);
            Load(table, DecodeText(engine::File::ReadBytes(file)));
            std::shared_ptr<CsvTableHolder> holder =
                registry ? registry->CreateHolder(CsvTableRegistry::ResolveKind(name)) : nullptr;
            // Such a table is packed all the same, with no columns skipped.
            if (!holder) core::FrameworkLog::Warning(name + " has no holder, so nobody will read it");
            core::QelmarStream body;
            table.WriteBinary(body, holder ? holder->SkipColumns() : std::set<int>(), hasPool ? &pool : nullptr);
            tables.WriteString(name);
            tables.WriteSubStream(body);
        } catch (const std::exception& error) {
            throw engine::Error("在处理表" + file.filename().string() + "时出现不可预知的错误" + error.what());
        }
    }
    if (hasPool) pool.Write(stream);
    stream.WriteInt(static_cast<std::int32_t>(csvFiles.size()));
    stream.CopyTo(tables);
}

void CsvFileUtil::EnsureShaderBytesFile() {
    std::string path = engine::Application::DataFolder() + "/StreamingAssets/bytes/allshaderes.bytes";
    // The length is given because a view made from the literal alone would end at the zero and be
    // empty. A file that exists is left alone.
    if (!std::filesystem::exists(path)) engine::File::Write(path, std::string_view("\0", 1));
}

}  // namespace data
