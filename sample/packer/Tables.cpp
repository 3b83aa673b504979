/*
 * Checks tables and reports the first mistake with its file and line. CheckTable goes through a
 * table twice: once over the raw text, where each row has to fit the types that the table itself
 * gives in its third line, and once over the parsed CsvTable, whose columns have to be those that
 * FindColumns knows for it. Both passes judge single cells with Lacks, which gives back what is
 * wanted, or an empty text for a good cell. Nothing is kept between calls.
 */
#include "packer/Tables.h"

#include <algorithm>
#include <filesystem>
#include <optional>
#include <set>
#include <sstream>
#include <vector>

#include "data/table/ConvertUtil.h"
#include "data/table/ShaderIndexTable.h"
#include "engine/log/Error.h"
#include "engine/strings/Convert.h"
#include "engine/strings/Utf8.h"
#include "packer/Names.h"
#include "render/posteffect/PostEffectTable.h"

namespace sample {

using core::CsvValueType;
using data::CsvTable;

namespace {

// ---- Cells ----

/// Of texts that are lists of numbers, "2_" and "2x" say how many there are at least, and what stands between them.
bool IsNumberList(const std::string& type) {
    return type.ends_with('_') || type.ends_with('x');
}

// Each list between "|" has to pass by itself. For "2_", the cell "10_20|30_40" does, while
// "10_20|30" fails, since its second list has one number. The count is the type's first character
// alone, so it can't go above 9.
bool HasNumbers(const std::string& type, const std::string& cell) {
    return std::ranges::all_of(data::ConvertUtil::Split(cell, '|'), [&](const std::string& list) {
        const std::vector<std::string> numbers = data::ConvertUtil::Split(list, type.back());
        return std::ssize(numbers) >= type[0] - '0' && std::ranges::all_of(numbers, [](const auto& each) {
                   return engine::ParseNumber<float>(each).has_value();
               });
    });
}

/// Such as "AID504|DFTSYN".
bool IsAttached(const std::string& cell) {
    return std::ranges::all_of(data::ConvertUtil::Split(cell, '|'), [](const std::string& item) {
        return item.starts_with("AID") || item.starts_with("DFT") || item.starts_with("SO") ||
               item.find('#') != item.npos;
    });
}

/// Ends the type of what has to be there.
constexpr std::string_view kNeeded = ">0";

/// What a cell should be, where it isn't that. Empty ones are, unless they have to be there.
std::string Lacks(const std::string& type, const std::string& cell) {
    // For "int>0" the part before ">0" is "int", and the cell has to be a number above 0; that
    // it's a whole one is found by CheckCells from the table's own type. For "2_>0" an empty cell
    // or "0" is replaced by "nothing", which is no list of numbers, so the second call can't let
    // it pass as left out.
    if (const std::string list = type.substr(0, type.find(kNeeded)); list != type) {
        if (IsNumberList(list)) return Lacks(list, cell.empty() || cell == "0" ? "nothing" : cell);
        return engine::ParseNumber<double>(cell).value_or(0) > 0 ? "" : "a number above 0";
    }
    if (cell.empty()) return {};
    if (type == "bool")
        return cell == "0" || cell == "1" || engine::ToLower(cell) == "true" || engine::ToLower(cell) == "false"
                   ? ""
                   : "0 or 1";
    if (type == "int" || type == "uint") return engine::ParseNumber<std::int64_t>(cell) ? "" : "a whole number";
    if (type == "float" || type == "double") return engine::ParseNumber<double>(cell) ? "" : "a number";
    if (type == "small") return cell == engine::ToLower(cell) ? "" : "in small letters";
    // For texts, "0" means as much as an empty cell, so a list "2_" may be "0" although that is
    // one number.
    if (cell == "0") return {};
    if (type == "attached") return IsAttached(cell) ? "" : "like AID504";
    if (IsNumberList(type) && !HasNumbers(type, cell))
        return std::string(1, type[0]) + " numbers or more with " + type.back() + " between them";
    return {};
}

/// Cells that begin with a quote can have commas, and two quotes for one. Empty where the last quote is missing.
std::vector<std::string> SplitRow(const std::string& line) {
    // There is one cell from the start, even for an empty line, so that an empty result can only
    // mean a missing quote. The line a,"b,c" gives two cells, a and b,c.
    std::vector<std::string> cells(1);
    bool isQuoted = false, mayBeQuoted = true;
    for (const char letter : line) {
        const bool isQuote = letter == '"' && (isQuoted || mayBeQuoted), wasQuoted = isQuoted;
        if (isQuote)
            isQuoted = !isQuoted;
        else if (letter == ',' && !isQuoted)
            cells.emplace_back();
        else
            cells.back() += letter;
        mayBeQuoted = isQuote ? wasQuoted : letter == ',';
    }
    return isQuoted ? std::vector<std::string>() : cells;
}

/// The first cell says which it is.
void CheckTypes(const std::string& path, const std::vector<std::string>& types) {
    for (std::size_t i = 1; i < types.size(); ++i)
        if (!types[i].empty() && core::CsvValueTypeUtil::FromName(types[i]) == CsvValueType::eTypeUnknown)
            ThrowInLine(path, 3,
                        "a column can't be " + types[i] + Only({"bool", "double", "float", "int", "string", "uint"}));
}

// Works on the text and not on a CsvTable, so that it can name the line of a mistake. Lines count
// from 1: the second has the names, the third the types, and rows begin at kFirstLine.
void CheckCells(const Sources& sources, const std::string& path) {
    std::istringstream lines(data::ConvertUtil::Replace(sources.ReadTable(path), "\r", ""));
    std::vector<std::string> keys, types;
    std::set<std::string> known;
    const bool hasKeys = path != kShaderTable && path != "resources.csv";  // those have rules of their own
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        ++number;
        const std::vector<std::string> cells = SplitRow(line);
        if (cells.empty()) ThrowInLine(path, number, "a \" is missing; a cell has one line");
        if (number == 2) keys = cells;
        if (number == 3) CheckTypes(path, types = cells);
        // Rows are later compared with types alone; this makes keys[i] valid for the same i.
        if (number == 3 && keys.size() != types.size())
            ThrowInLine(path, 2,
                        std::to_string(keys.size()) + " names for " + std::to_string(types.size()) + " columns");
        if (number < kFirstLine) continue;
        // Blank rows at the end are gone already, so this finds those between others, ",,," among
        // them.
        if (line.find_first_not_of(", \t") == line.npos) ThrowInLine(path, number, "there is nothing in this row");
        // The first cell is the control column, so the key is the second. A row without a comma
        // has none, hence the look at the size.
        if (hasKeys && cells.size() > 1 && !known.insert(cells[1]).second)
            ThrowInLine(path, number, "there is another " + cells[1] + " above");
        // Has to come before the loop below, which takes types[i] for each cell. With five
        // columns, six cells hint at a comma in an unquoted text, and four with a tab in the line
        // at a tab typed for a comma.
        if (cells.size() != types.size())
            ThrowInLine(path, number,
                        std::to_string(cells.size()) + " cells for " + std::to_string(types.size()) + " columns" +
                            (cells.size() > types.size() ? "; one with commas in it stands in straight quotes"
                             : line.find('\t') != std::string::npos ? "; a tab is no comma"
                                                                    : ""));
        for (std::size_t i = 0; i < cells.size(); ++i)
            if (const std::string wanted = Lacks(types[i], cells[i]); !wanted.empty())
                ThrowInLine(path, number, keys[i] + " should be " + wanted + ", not " + cells[i]);
    }
}

// ---- Columns ----

/// What the client reads of a table, one column after the other. It passes over their names, by which one sees here
/// whether all are in their places. Types are those of tables, or what Lacks knows of texts.
struct Columns {
    std::string keys, types;
};

template <class Table>
Columns ColumnsOf() {
    Table table;
    table.DefineColumns();
    return {table.GetKeyList(), table.GetTypeList()};
}

/// None for a table that only scripts read.
std::optional<Columns> FindColumns(const Sources& sources, const std::string& path) {
    // The folder doesn't count here: map.csv is checked as "map" wherever it lies. The clip table
    // alone goes by its whole path.
    const std::string name = std::filesystem::path(path).stem();
    if (name == "shaderindex") return ColumnsOf<data::ShaderIndexTable>();
    if (name == "posteffect") return ColumnsOf<render::PostEffectTable>();
    if (path == kClipTable) {
        Columns columns{"id,desc,error", "int,string,string"};
        const auto animations = LoadTable(sources, kAnimationTable);
        // Three columns stand before the clips, so the animation of row r has column r + 3. With
        // ten columns, last is 6: rows 0 to 6 have a clip column, and later animations are left
        // out.
        const int last = LoadTable(sources, path)->GetColumnCount() - 4;  // nobody needs clips for those after it
        for (int row = 0; row < animations->GetRowCount(); ++row) {
            // Clip columns are lined up with the rows of this table, so the numbers have to follow
            // the rows: row 4 has to be number 5.
            if (animations->GetIntData(row, 0) != row + 1)
                ThrowInLine(kAnimationTable, kFirstLine + row,
                            "this is number " + std::to_string(row + 1) + ", since animations are counted from 1");
            if (row > last) continue;
            columns.keys += "," + animations->GetData(row, 1);
            columns.types += ",int";
        }
        return columns;
    }
    // Both texts of an entry need the same count of items, since CheckColumns walks them with one
    // index. The order is that of the file, without its control column.
    const struct {
        std::string_view name;
        Columns columns;
    } kTables[] = {
        {"animation", {"id,name,loop", "int,string,bool"}},
        {"cutsceneinfo", {"name,id,size,param", "small,int>0,float,float"}},
        {"displayconfig",
         {"id,model,name,desc,scale,height,lift,head,shadow,events,spare,weapon_l,weapon_r,head_on,shoulder_l,"
          "shoulder_r,buff,back,effect,effect1,effect2,effect3,box,param,modelname,body,helmet,hand,leg,shoes,"
          "fakeshadow",
          "int,int>0,string,string,float>0,float,float,float,bool,int,int,attached,attached,attached,attached,"
          "attached,attached,attached,attached,attached,attached,attached,6_,int,string,string,string,string,string,"
          "string,float"}},
        {"elementinfo", {"id,name,limit,group", "int,string,int,int"}},
        {"featureinfo", {"name,resource,param", "string,int>0,string"}},
        {"floatstring", {"name,clip", "string,string"}},
        {"map",
         {"id,name,size,kind,scenecfg,value5,value6,sounds,soundtime,birth,value10,cell,region,range,flag14,flag15,"
          "value16,value17,value18,value19,pre_load_id,pre_load_name,height,option",
          "int,string,2x>0,int,int,int,int,string,2_,2_,int,2_>0,2_>0,2_>0,int,int,float,int,int,float,string,string,"
          "float,int"}},
        {"photostage",
         {"id,name,h,w,ortho,bgname,bg,pos,other,camera", "int,string,int>0,int>0,bool,string,string,7_,string,4_"}},
        {"scene2dinfo", {"name,id", "string,int"}},
        {"uiinfo", {"name,id", "string,int>0"}},
        {"virtualpoint", {"id,shoulder_l,shoulder_r,buff,effect1,effect2,ride", "int,2_,2_,2_,2_,2_,2_"}}};
    const auto found = std::ranges::find(kTables, name, [](const auto& table) { return table.name; });
    return found == std::end(kTables) ? std::nullopt : std::optional(found->columns);
}

void CheckColumns(const Sources& sources, const std::string& path) {
    const std::optional<Columns> columns = FindColumns(sources, path);
    if (!columns) return;
    const std::vector<std::string> keys = data::ConvertUtil::Split(columns->keys, ','),
                                   types = data::ConvertUtil::Split(columns->types, ',');
    const auto table = LoadTable(sources, path);
    const int count = static_cast<int>(keys.size());
    // Goes to the longer of both, so that a missing column and one too many are found alike;
    // "nothing" fills the side that has ended.
    for (int i = 0; i < std::max(count, table->GetColumnCount()); ++i) {
        const std::string key = i < count ? keys[static_cast<std::size_t>(i)] : "nothing",
                          found = i < table->GetColumnCount() ? table->GetColumnKey(i) : "nothing";
        if (key != found)
            ThrowInLine(path, 2,
                        key + " should stand where " + found + " does; the columns are, each with a title, " +
                            data::ConvertUtil::Replace(columns->keys, ",", ", "));
    }
    for (int i = 0; i < count; ++i) {
        const std::string &key = keys[static_cast<std::size_t>(i)], &type = types[static_cast<std::size_t>(i)];
        // "int>0" is stored as int. What only Lacks knows, such as "2_", "small" or "attached", is
        // unknown as a column type and so has to be a string.
        CsvValueType stored = core::CsvValueTypeUtil::FromName(type.substr(0, type.find(kNeeded)));
        if (stored == CsvValueType::eTypeUnknown) stored = CsvValueType::eTypeString;
        if (table->GetColumnType(i) != stored)
            ThrowInLine(path, 3, key + " should be " + std::string(core::CsvValueTypeUtil::ToName(stored)));
        for (int row = 0; row < table->GetRowCount(); ++row) {
            const std::string cell = table->GetData(row, i), wanted = Lacks(type, cell);
            if (!wanted.empty())
                ThrowInLine(path, kFirstLine + row,
                            key + " should be " + wanted + ", not " + (cell.empty() ? "empty" : cell));
            // The first column names the row, whatever its type, and so has to pass CheckName too.
            if (i == 0) CheckNameInLine(path, kFirstLine + row, cell);
        }
    }
}

}  // namespace

// A result of the load other than eNone becomes an exception, so callers don't get a null pointer
// or a half-read table.
std::unique_ptr<CsvTable> LoadTable(const Sources& sources, const std::string& name) {
    auto table = std::make_unique<CsvTable>();
    table->SetFileName(name);
    if (table->LoadFromText(sources.ReadTable(name)) != core::CsvLoadResult::eNone)
        throw engine::DataError(name +
                                " is no table: it needs commas between its cells, and four lines above its rows, of"
                                " which the first one begins with 控制列");
    return table;
}

// The order matters: with its cells counted first, a lost comma is reported in its own row, before
// LoadTable or CheckColumns meets what it has shifted.
void CheckTable(const Sources& sources, const std::string& name) {
    CheckCells(sources, name);
    CheckColumns(sources, name);
}

void CheckNameInLine(const std::string& path, int line, const std::string& name) {
    InSource(path, [&] { InLine(line, name, [&] { CheckName(name); }); });
}

void ThrowInLine(const std::string& path, int line, const std::string& what) {
    throw engine::DataError(path + ": line " + std::to_string(line) + ": " + what + Lookalike(what));
}

}  // namespace sample
