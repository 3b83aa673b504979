/*
 * Keeps a table's columns and rows and converts cells between texts, numbers and booleans. The
 * typed getters have two sources: while stream_ is set they take the next value from it, otherwise
 * they look the cell up with Find and convert it, giving 0, false or an empty text where nothing
 * fits. The setters change single cells, and the checks compare columns or rows and log what they
 * find. Because a stream moves on with each read, GetRowCount must come before the first cell.
 */
#include "data/table/CsvTable.h"

#include <algorithm>
#include <functional>

#include "core/log/Errors.h"
#include "core/log/FrameworkLog.h"
#include "data/table/ConvertUtil.h"
#include "engine/log/Log.h"
#include "engine/strings/Utf8.h"

namespace data {

namespace {

// Works in 64 bits so that callers can test for their own range before narrowing. A text that is
// no number gives 0, and of the words just "TRUE" in capitals counts as 1.
std::int64_t ToInteger(const engine::Value& cell) {
    if (!cell.IsText()) return cell.IsBool() ? cell.AsBool() : cell.AsInteger();
    if (cell.AsText() == "TRUE") return 1;
    return engine::ParseNumber<std::int64_t>(cell.AsText()).value_or(0);
}

bool IsText(CsvValueType type) {
    return type == CsvValueType::eTypeString || type == CsvValueType::eTypeArray || type == CsvValueType::eTypeObject;
}

engine::Value ZeroOf(CsvValueType type) {
    if (IsText(type)) return "";
    if (type == CsvValueType::eTypeBool) return false;
    // Relies on eTypeDouble having the highest number of the valid types. Text types have returned
    // above, so their numbers don't matter.
    if (type == CsvValueType::eTypeUnknown || type > CsvValueType::eTypeDouble) throw core::OutOfRangeError();
    return 0;
}

}  // namespace

// Takes a data member or a function, as std::invoke serves both. The first column is known by its
// address, so no comma leads: id and name give "id,name".
template <class Member>
std::string CsvTable::Join(Member member) const {
    std::string text;
    for (const Column& column : columns_)
        text.append(&column == &columns_[0] ? "" : ",").append(std::invoke(member, column));
    return text;
}

CsvValueType CsvTable::GetColumnType(int column) const {
    return ColumnAt(column).type;
}
std::string CsvTable::GetColumnTitle(int column) const {
    return ColumnAt(column).title;
}
std::string CsvTable::GetColumnKey(int column) const {
    return ColumnAt(column).key;
}
std::string CsvTable::GetExtraHeaderCell(int column) const {
    return ColumnAt(column).extra;
}

// The static empty column lets this return a reference even for a wrong index: the type is then
// eTypeUnknown and the texts are empty.
const CsvTable::Column& CsvTable::ColumnAt(int column) const {
    static const Column kNone;
    return column >= 0 && column < GetColumnCount() ? columns_[static_cast<std::size_t>(column)] : kNone;
}

CsvValueType CsvTable::GetColumnTypeByKey(std::string_view key) const {
    // Searched from the back so that the last one wins; CheckRepeats lets equal keys within one
    // half pass.
    auto column = std::find_if(columns_.rbegin(), columns_.rend(), [&](const Column& c) { return c.key == key; });
    return column == columns_.rend() ? CsvValueType::eTypeUnknown : column->type;
}

std::string CsvTable::GetColumnTitleList() const {
    return Join(&Column::title);
}
std::string CsvTable::GetColumnKeyList() const {
    return Join(&Column::key);
}
std::string CsvTable::GetColumnTypeList() const {
    return Join([](const Column& column) { return core::CsvValueTypeUtil::ToName(column.type); });
}

// The number of types sets the number of columns: with three types and two titles, the third title
// is empty. Extra header cells are cleared, so set them afterwards.
void CsvTable::SetColumns(const std::vector<std::string>& titles, const std::vector<std::string>& keys,
                          const std::vector<CsvValueType>& types) {
    columns_.resize(types.size());
    for (std::size_t i = 0; i < types.size(); ++i)
        columns_[i] = {types[i], i < titles.size() ? titles[i] : "", i < keys.size() ? keys[i] : "", ""};
}

void CsvTable::SetExtraHeaderCells(const std::vector<std::string>& cells) {
    for (std::size_t i = 0; i < std::min(cells.size(), columns_.size()); ++i) columns_[i].extra = cells[i];
}

// Checks against the length of this very row, as rows may differ in length.
const engine::Value* CsvTable::Find(int row, int column) const {
    if (row < 0 || static_cast<std::size_t>(row) >= rows_.size()) return nullptr;
    const Row& cells = rows_[static_cast<std::size_t>(row)];
    return column >= 0 && static_cast<std::size_t>(column) < cells.size() ? &cells[static_cast<std::size_t>(column)]
                                                                          : nullptr;
}

std::string CsvTable::TextOf(const engine::Value& cell, int column) const {
    if (cell.IsText()) return cell.AsText();
    if (cell.IsNone()) return "";
    if (cell.IsBool()) return cell.AsBool() ? "True" : "False";
    // A float kept as a double shows digits it never had, 0.1 as 0.10000000149; narrowing it first
    // gives the text of the float again.
    if (GetColumnType(column) == CsvValueType::eTypeNumber) return engine::ToText(static_cast<float>(cell.AsNumber()));
    return engine::ToText(cell.AsNumber());
}

int CsvTable::GetRowCount() const {
    if (!stream_) return static_cast<int>(rows_.size());
    // The count is read once and kept, because a second read would eat into the first cell. Here
    // -1 means not read yet.
    if (rowCount_ < 0) {
        rowCount_ = std::max(stream_->ReadInt(), 0);
        // A row takes a byte or more, so that no reader makes room for rows that can't be there.
        if (static_cast<std::size_t>(rowCount_) > stream_->GetRemaining()) throw core::OutOfRangeError("row count ");
    }
    return rowCount_;
}

std::string CsvTable::GetData(int row, int column) const {
    // The column matters even here: it tells whether the text is pooled or skipped.
    if (stream_) return ReadTextCell(column);
    const engine::Value* cell = Find(row, column);
    return cell ? TextOf(*cell, column) : "";
}

std::int32_t CsvTable::GetIntData(int row, int column) const {
    if (stream_) return stream_->ReadInt();
    const engine::Value* cell = Find(row, column);
    std::int64_t value = cell ? ToInteger(*cell) : 0;
    // Out of range is 0, not a wrapped number: 3000000000 gives 0.
    return std::in_range<std::int32_t>(value) ? static_cast<std::int32_t>(value) : 0;
}

std::uint32_t CsvTable::GetUIntData(int row, int column) const {
    if (stream_) return stream_->ReadUInt();
    const engine::Value* cell = Find(row, column);
    std::int64_t value = cell ? ToInteger(*cell) : 0;
    // Negative 32-bit values are let through and wrap: -1 gives 4294967295, while 5000000000 gives
    // 0.
    bool fits = std::in_range<std::uint32_t>(value) || std::in_range<std::int32_t>(value);
    return fits ? static_cast<std::uint32_t>(value) : 0;
}

template <class T>
T CsvTable::Number(int row, int column) const {
    const engine::Value* cell = Find(row, column);
    if (!cell || !cell->IsText()) return cell ? static_cast<T>(cell->AsNumber()) : 0;
    // An empty text is an ordinary zero; without this line it would bring a warning.
    if (cell->AsText().empty()) return 0;
    try {
        return static_cast<T>(std::is_same_v<T, float> ? ConvertUtil::ParseFloat(cell->AsText())
                                                       : ConvertUtil::ParseDouble(cell->AsText()));
    } catch (const engine::DataError& error) {
        core::FrameworkLog::Warning(fileName_ + " row " + std::to_string(row) + ", " + GetColumnKey(column) + ": " +
                                    error.what());
        return 0;
    }
}

float CsvTable::GetFloatData(int row, int column) const {
    return stream_ ? stream_->ReadFloat() : Number<float>(row, column);
}

double CsvTable::GetDoubleData(int row, int column) const {
    return stream_ ? stream_->ReadDouble() : Number<double>(row, column);
}

bool CsvTable::GetBoolData(int row, int column) const {
    if (stream_) return stream_->ReadBool();
    const std::string text = engine::ToLower(GetData(row, column));
    return text == "1" || text == "true";
}

engine::Value CsvTable::GetObjectData(int row, int column) const {
    if (!isBytes_) engine::Log::Error("不是字节流读取的不能调用");
    const engine::Value* cell = Find(row, column);
    return cell ? *cell : engine::Value();
}

std::string CsvTable::GetFirstColumnList() const {
    std::string list;
    for (int row = 0; row < static_cast<int>(rows_.size()); ++row) {
        const engine::Value* cell = Find(row, 0);
        list += (cell ? TextOf(*cell, 0) : "") + ";";
    }
    return list;
}

std::string CsvTable::DescribeRow(int row) const {
    std::string text;
    for (int column = 0; const engine::Value* cell = Find(row, column); ++column)
        text += std::to_string(column) + "_" + TextOf(*cell, column) + ";";
    return text;
}

int CsvTable::AddRow() {
    rows_.emplace_back(columns_.size());
    return static_cast<int>(rows_.size()) - 1;
}

void CsvTable::SetData(int row, int column, std::string_view text) {
    auto* cell = const_cast<engine::Value*>(Find(row, column));
    if (!cell) return;
    if (text == "False" || text == "FALSE") text = "0";
    // ToInteger doesn't know "True" in this spelling, so without the change the cell would read as
    // 0.
    if (text == "True" || text == "TRUE") text = "1";
    *cell = text;
}

void CsvTable::SetObjectData(int row, int column, engine::Value value) {
    auto* cell = const_cast<engine::Value*>(Find(row, column));
    // ZeroOf throws for a column of unknown type, but for a cell outside the rows it isn't
    // reached.
    if (cell) *cell = value.IsNone() ? ZeroOf(GetColumnType(column)) : std::move(value);
}

// Stable, so rows with equal ids keep their order. Empty rows and ids that are no numbers sort as
// 0.
void CsvTable::SortRowsById() {
    std::ranges::stable_sort(rows_, {}, [](const Row& row) { return row.empty() ? 0 : ToInteger(row[0]); });
}

void CsvTable::Clear(bool all) {
    rows_.clear();
    rowCount_ = -1;
    if (all) ClearColumns();
}

bool CsvTable::CheckRepeats(std::string Column::*name) const {
    // Compares one half with the other; what repeats within a half passes, and tables rely on that.
    std::size_t half = columns_.size() / 2;
    // With seven columns half is 3: column 0 is compared with 3, 1 with 4, 2 with 5, and 6 with
    // none. Empty names may repeat.
    for (std::size_t i = 0; i < half; ++i) {
        const std::string& text = columns_[i].*name;
        if (text.empty() || text != columns_[i + half].*name) continue;
        engine::Log::Error(fileName_ + "--第" + std::to_string(i) + "列和第" + std::to_string(half + i) +
                           "列重复，重复的内容为：" + text);
        return false;
    }
    return true;
}

// Pairs rows from both ends inwards, starting with the last but one. With five rows, 0 meets 3 and
// 1 meets 2, and row 4 is left out. The pair given back counts from 1.
std::optional<std::pair<int, int>> CsvTable::FindUnevenRows() const {
    for (int first = 0, last = static_cast<int>(rows_.size()) - 2; first < last; ++first, --last)
        if (rows_[static_cast<std::size_t>(first)].size() != rows_[static_cast<std::size_t>(last)].size())
            return std::pair(first + 1, last + 1);
    return std::nullopt;
}

bool CsvTable::CheckRowLengths() const {
    auto rows = FindUnevenRows();
    if (!rows) return true;
    engine::Log::Warning(fileName_ + "Csv文件有问题" + std::to_string(rows->first) + "与" +
                         std::to_string(rows->second) + "行的列数不相等 这两行里某行可能使用了英文逗号(,)</color>");
    return false;
}

}  // namespace data
