#pragma once

#include <memory>
#include <set>
#include <string>
#include <vector>

#include "core/objects/TrackedObject.h"
#include "data/table/CsvTable.h"

namespace data {

/// The base of every kind of configuration table: owns the CsvTable while it loads, and turns its rows
/// into records of its own.
///
/// It loads once; ResetForLoad allows it again. Destroy drops the table and keeps the records.
class CsvTableHolder : public core::TrackedObject {
    ENGINE_TYPE(CsvTableHolder);

public:
    CsvTableHolder() : csv_(std::make_unique<CsvTable>()) {}

    /// None after Destroy.
    CsvTable* Csv() const { return csv_.get(); }
    void SetTable(std::unique_ptr<CsvTable> table) { csv_ = std::move(table); }
    /// For whoever opened the table.
    std::string OpenPath;
    bool IsLoaded() const { return isLoaded_; }
    bool LazyRecords() const { return lazyRecords; }
    /// Text columns that packs keep out of their shared texts, and that are not read from them.
    const std::set<int>& SkipColumns() const { return mapSkipStrPool; }
    bool IsSkippedColumn(int column) const { return mapSkipStrPool.contains(column); }

    /// A holder that is loaded already gives eNone and reads nothing.
    CsvLoadResult LoadFromText(std::string_view text);
    CsvLoadResult LoadFromStream(core::QelmarStream& stream, std::shared_ptr<const StringPool> pool = nullptr);
    void ResetForLoad();
    void Destroy() override;

    /// Names the columns, with SetColumns, for a table that starts empty.
    virtual void DefineColumns() {}
    /// Also empties the records, in derived classes.
    virtual void ClearTable();
    /// Turns the rows into records. See CsvTable for how to read them.
    virtual void BuildRecords() {}
    /// Derived classes then write their records back as rows.
    virtual void ReleaseData(bool clear);

    int GetRowCount() const { return csv_ ? csv_->GetRowCount() : 0; }
    std::string GetTitleList() const { return csv_ ? csv_->GetColumnTitleList() : ""; }
    std::string GetKeyList() const { return csv_ ? csv_->GetColumnKeyList() : ""; }
    std::string GetTypeList() const { return csv_ ? csv_->GetColumnTypeList() : ""; }
    std::string GetHeaderText() const { return GetTitleList() + "," + GetKeyList() + "," + GetTypeList(); }
    std::string GetIdList() const { return csv_ ? csv_->GetFirstColumnList() : ""; }
    std::string DescribeRow(int row) const { return csv_ ? csv_->DescribeRow(row) : ""; }
    /// The ids follow each other in a ring. 0 for an id that isn't there.
    std::uint32_t GetNextId(std::int64_t id) const { return GetNeighbour(id, 1); }
    std::uint32_t GetPrevId(std::int64_t id) const { return GetNeighbour(id, -1); }

protected:
    void SetColumns(const std::vector<std::string>& titles, const std::vector<std::string>& keys,
                    const std::vector<CsvValueType>& types);

    /// Off, a load from text always builds the records, not only while TableConfig::s_bLoadAllCsv is on.
    bool lazyRecords = true;
    std::set<int> mapSkipStrPool;
    /// Off, the texts of those columns read as empty.
    bool keepsSkipColumns = false;

private:
    std::uint32_t GetNeighbour(std::int64_t id, int step) const;

    std::unique_ptr<CsvTable> csv_;
    bool isLoaded_ = false;
};

}  // namespace data
