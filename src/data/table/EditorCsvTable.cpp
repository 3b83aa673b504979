/*
 * Adds the server's header cells to the columns of an editor table, and reports rows of unequal
 * length, which a line feed inside a cell can cause.
 */
#include "data/table/EditorCsvTable.h"

#include "engine/log/Log.h"

namespace data {

void EditorCsvTable::SetColumns(const std::vector<std::string>& titles, const std::vector<std::string>& keys,
                                const std::vector<CsvValueType>& types, const std::vector<std::string>& serverCells) {
    // The extra cells are a field of the columns, so the columns have to be there first.
    SetColumns(titles, keys, types);
    SetExtraHeaderCells(serverCells);
}

bool EditorCsvTable::CheckRowLengths() const {
    auto rows = FindUnevenRows();
    if (!rows) return true;
    engine::Log::Error(FileName() + "Csv文件有问题" + std::to_string(rows->first) + "与" +
                       std::to_string(rows->second) + "行的列数不相等 这两行里某行可能使用了换行(\n)</color>");
    return false;
}

}  // namespace data
