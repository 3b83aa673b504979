#pragma once

#include <map>
#include <memory>
#include <optional>
#include <set>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "core/enums/TableTypes.h"
#include "core/stream/QelmarStream.h"
#include "data/table/StringPool.h"
#include "engine/objects/Value.h"

namespace data {

using core::CsvLoadResult;
using core::CsvValueType;

/// A configuration table: typed columns with a title and a key, and rows of cells.
///
/// It comes from CSV text or from its binary form. While TableConfig::s_bTableStreamRead is on, a binary
/// table keeps no rows: its getters then ignore row and column and take the next value from the
/// stream. So readers take the row count first, then each cell once, in order, one statement each:
///
///     for (int row = 0, count = table.GetRowCount(); row < count; ++row) {
///         record.id = table.GetIntData(row, 0);
///         record.name = table.GetData(row, 1);
///     }
///
/// All getters serve all forms, and give 0 or an empty text outside the rows.
class CsvTable {
public:
    CsvTable() = default;
    virtual ~CsvTable() = default;

    /// On success eNone. A failed load keeps the rows before the bad one.
    CsvLoadResult LoadFromText(std::string_view text);
    /// Text columns in `skipColumns` stand in the stream themselves, and are passed over: they read as
    /// empty, unless KeepSkipped was called. With a pool, all others are indexes into it.
    CsvLoadResult LoadFromStream(core::QelmarStream& stream, const std::set<int>& skipColumns = {},
                                 std::shared_ptr<const StringPool> pool = nullptr);
    void KeepSkipped() { keepsSkipped_ = true; }
    /// Ends the reading from the stream, which must live until then.
    void DetachStream();
    /// True from a load that failed to the next one: what is here is not the whole table.
    bool IsDamaged() const { return isDamaged_; }

    /// With a pool, texts go there, except those of `skipColumns`.
    void WriteBinary(core::QelmarStream& stream, const std::set<int>& skipColumns = {},
                     StringPool* pool = nullptr) const;
    virtual std::string WriteText() const { return WriteText("", "", ""); }
    /// Marks the last row.
    std::string WriteTextWithEnd() const { return WriteText("", "", "END"); }

    /// The cells have their columns' types; off, they are texts.
    bool IsBytes() const { return isBytes_; }
    void SetIsBytes(bool isBytes) { isBytes_ = isBytes; }
    /// For messages.
    const std::string& FileName() const { return fileName_; }
    void SetFileName(std::string name) { fileName_ = std::move(name); }

    int GetRowCount() const;
    int GetColumnCount() const { return static_cast<int>(columns_.size()); }
    CsvValueType GetColumnType(int column) const;
    /// The last column of that key counts.
    CsvValueType GetColumnTypeByKey(std::string_view key) const;
    std::string GetColumnTitle(int column) const;
    std::string GetColumnKey(int column) const;
    std::string GetExtraHeaderCell(int column) const;
    void SetExtraHeaderCells(const std::vector<std::string>& cells);
    /// Joined with ",".
    std::string GetColumnTitleList() const;
    std::string GetColumnKeyList() const;
    std::string GetColumnTypeList() const;
    void SetColumns(const std::vector<std::string>& titles, const std::vector<std::string>& keys,
                    const std::vector<CsvValueType>& types);
    void ClearColumns() { columns_.clear(); }

    std::string GetData(int row, int column) const;
    std::int32_t GetIntData(int row, int column) const;
    std::uint32_t GetUIntData(int row, int column) const;
    float GetFloatData(int row, int column) const;
    double GetDoubleData(int row, int column) const;
    bool GetBoolData(int row, int column) const;
    engine::Value GetObjectData(int row, int column) const;
    /// The first cell of each row, with ";" behind it.
    std::string GetFirstColumnList() const;
    std::string DescribeRow(int row) const;

    /// Of empty cells. Gives its index.
    int AddRow();
    /// "True" and "False" become "1" and "0", as do their capital forms.
    void SetData(int row, int column, std::string_view text);
    /// None becomes the zero of the column's type.
    void SetObjectData(int row, int column, engine::Value value);
    /// By the number in their first cell.
    void SortRowsById();
    /// Drops the rows; with `all` the columns too.
    void Clear(bool all = false);

    /// Reads a row whose lists and objects hold commas without quotes: such a cell goes from its first
    /// bracket to the one that closes it. `dropped` names the columns to pass over, with their types.
    /// None for a row that isn't so.
    std::optional<std::vector<std::string>> ParseBracketRow(int row, const std::map<int, CsvValueType>& dropped,
                                                            std::string_view line) const;
    /// Logs the first pair of rows that differ in length.
    virtual bool CheckRowLengths() const;

protected:
    struct Column {
        CsvValueType type = CsvValueType::eTypeUnknown;
        std::string title, key, extra;
    };
    /// What an editor's table does differently.
    explicit CsvTable(bool isEditor) : isEditor_(isEditor) {}
    std::string WriteText(std::string_view keyMark, std::string_view extraMark, std::string_view lastMark) const;
    /// The first two rows of different lengths among those that are compared.
    std::optional<std::pair<int, int>> FindUnevenRows() const;

private:
    using Row = std::vector<engine::Value>;

    CsvLoadResult ReadText(std::string_view text);
    CsvLoadResult ReadHeader(std::span<const std::string_view> lines, std::size_t& headerLength,
                             std::vector<bool>& isKept);
    CsvLoadResult ReadTextHeader(core::QelmarStream& stream);
    bool CheckRepeats(std::string Column::*name) const;
    std::string ReadTextCell(int column) const;
    engine::Value ReadCell(int column) const;
    const engine::Value* Find(int row, int column) const;
    const Column& ColumnAt(int column) const;
    std::string TextOf(const engine::Value& cell, int column) const;
    template <class Member>
    std::string Join(Member member) const;
    template <class T>
    T Number(int row, int column) const;

    std::vector<Column> columns_;
    std::vector<Row> rows_;
    std::string fileName_, preamble_, fourthRow_;
    bool isBytes_ = false, isDamaged_ = false, isEditor_ = false;

    core::QelmarStream* stream_ = nullptr;
    std::shared_ptr<const StringPool> pool_;
    std::set<int> skipColumns_;
    bool keepsSkipped_ = false;
    mutable int rowCount_ = -1;
};

}  // namespace data
