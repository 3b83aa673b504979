/*
 * Holds the starting parameters of image effects in memory, one row per key, and moves them
 * between csv cells and typed values. BuildRecords reads the csv and parses each row's text into
 * maps by kind, which GetRow and GetParams then look up. Rows can also be added or changed from
 * text, and ReleaseData writes the rows back into the csv. The pointers handed out lead into the
 * table's own maps, so they end with ClearTable.
 */
#include "render/posteffect/PostEffectTable.h"

#include "data/table/ConvertUtil.h"
#include "engine/log/Log.h"
#include "engine/strings/Convert.h"

namespace render {

using data::ConvertUtil::Split;

ENGINE_DEFINE(PostEffectTable, data::CsvTableHolder, "Tessark.CommonSystem.Graph.PostEffect.PostEffectTable") {}

void PostEffectRow::ParseParams() {
    parameters.clear();
    textureNames.clear();
    auto number = [](const std::vector<std::string>& fields, std::size_t at) {
        // A missing or unreadable number counts as 0: "float4^Tint^1^0.5" becomes (1, 0.5, 0, 0).
        return at < fields.size() ? engine::ParseNumber<float>(fields[at]).value_or(0) : 0;
    };
    for (const std::string& item : Split(parameterText, '&')) {
        const std::vector<std::string> fields = Split(item, '^');
        // Items before the broken one stay parsed: "float^Power^2&bad&tex^Mask" keeps Power but
        // loses Mask.
        if (fields.size() < 2) return;
        const std::string &type = fields[0], &field = fields[1];
        if (type == "float") {
            parameters[PostEffectParamKind::eFloat][field] = number(fields, 2);
        } else if (type == "float4") {
            parameters[PostEffectParamKind::eVector][field] =
                engine::Vector4{number(fields, 2), number(fields, 3), number(fields, 4), number(fields, 5)};
        } else if (type == "tex") {
            // The list keeps the order of the text, and repeats; the map has one entry per name,
            // with an empty value.
            textureNames.push_back(field);
            parameters[PostEffectParamKind::eTexture][field] = {};
        } else {
            parameters[PostEffectParamKind::eOutRange][field] = {};
        }
    }
}

const PostEffectRow* PostEffectTable::GetRow(int id) const {
    const auto found = rows_.find(id);
    return found == rows_.end() ? nullptr : &found->second;
}

const std::map<std::string, engine::Value>* PostEffectTable::GetParams(int id, PostEffectParamKind kind) const {
    const PostEffectRow* row = GetRow(id);
    if (!row) return nullptr;
    const auto found = row->parameters.find(kind);
    return found == row->parameters.end() ? nullptr : &found->second;
}

void PostEffectTable::AddRowFromText(int key, const std::string& line) {
    const std::vector<std::string> parts = Split(line, ';');
    if (parts.size() < 4) return engine::Log::Error("缺少足够的post effect csv信息: " + line);
    // GetRow searches by `key`, not by the id in the first field. An existing row is replaced
    // whole, its parsed parameters start empty, and fields after the fourth are dropped.
    rows_[key] = {data::ConvertUtil::ParseIntOrKeyword(parts[0]), parts[1], parts[2], parts[3], {}, {}};
}

// Changes the text alone: the parsed parameters stay as they were until ParseParams runs on the
// row. An unknown key is ignored.
void PostEffectTable::SetRowData(int key, const std::string& parameterText) {
    if (const auto found = rows_.find(key); found != rows_.end()) found->second.parameterText = parameterText;
}

void PostEffectTable::DefineColumns() {
    using data::CsvValueType;
    SetColumns(
        {"id", "名字", "备注", "参数"}, {"id", "name", "note", "params"},
        {CsvValueType::eTypeInt, CsvValueType::eTypeString, CsvValueType::eTypeString, CsvValueType::eTypeString});
}

void PostEffectTable::ClearTable() {
    CsvTableHolder::ClearTable();
    rows_.clear();
}

void PostEffectTable::BuildRecords() {
    const data::CsvTable& table = *Csv();
    for (int i = 0, count = table.GetRowCount(); i < count; ++i) {
        PostEffectRow row;
        row.id = table.GetIntData(i, 0);
        row.name = table.GetData(i, 1);
        row.note = table.GetData(i, 2);
        row.parameterText = table.GetData(i, 3);
        row.ParseParams();
        // Of two csv rows with the same id, the later one wins.
        rows_[row.id] = std::move(row);
    }
}

void PostEffectTable::ReleaseData(bool clear) {
    CsvTableHolder::ReleaseData(clear);
    if (!Csv()) return;
    // The column numbers must match the order in DefineColumns, since BuildRecords reads the cells
    // back by the same numbers.
    for (const auto& [key, row] : rows_) {
        const int at = Csv()->AddRow();
        Csv()->SetObjectData(at, 0, row.id);
        Csv()->SetObjectData(at, 1, row.name);
        Csv()->SetObjectData(at, 2, row.note);
        Csv()->SetObjectData(at, 3, row.parameterText);
    }
}

}  // namespace render
