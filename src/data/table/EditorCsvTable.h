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
    std::string GetServerCell(int column) const { return GetExtraHeaderCell(column); }
    bool CheckRowLengths() const override;
};

}  // namespace data
