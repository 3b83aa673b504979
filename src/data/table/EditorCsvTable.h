#pragma once

#include "data/table/CsvTable.h"

namespace data {

/// A table for editing and rewriting whole files: it keeps every column, also those that the client
/// doesn't use, and the cells of the server's header row.
class EditorCsvTable : public CsvTable {
public:
    EditorCsvTable() : CsvTable(true) {}

    using CsvTable::WriteText;
    std::string WriteText() const override { return WriteText("CLIENT", "SERVER", "END"); }
    using CsvTable::SetColumns;
    void SetColumns(const std::vector<std::string>& titles, const std::vector<std::string>& keys,
                    const std::vector<CsvValueType>& types, const std::vector<std::string>& serverCells);
    std::string GetServerCell(int column) const { return GetExtraHeaderCell(column); }
    bool CheckRowLengths() const override;
};

}  // namespace data
