/*
 * Turns table rows into shared records by element id, and the records back into rows when the data
 * is released. Both directions use columns 0 to 3 for id, name, limit and group, so they must
 * change together.
 */
#include "element/manager/ElementLimitTable.h"

namespace element {

ENGINE_DEFINE(ElementLimitTable, data::CsvTableHolder, "Tessark.ElementCombineSystem.ElementLimitTable") {}

void ElementLimitTable::ClearTable() {
    CsvTableHolder::ClearTable();
    rows_.clear();
}

void ElementLimitTable::BuildRecords() {
    const data::CsvTable& table = *Csv();
    for (int row = 0, count = table.GetRowCount(); row < count; ++row) {
        const auto record = std::make_shared<ElementLimitRecord>();
        record->elementId = table.GetIntData(row, 0);
        record->name = table.GetData(row, 1);
        record->limit = table.GetIntData(row, 2);
        record->groupId = table.GetIntData(row, 3);
        if (table.IsBytes()) record->name.clear();
        // Of two rows with one id the later one stays.
        rows_[record->elementId] = record;
    }
}

void ElementLimitTable::ReleaseData(bool clear) {
    CsvTableHolder::ReleaseData(clear);
    // The base has its turn first; if no table is there afterwards, nothing is written.
    if (!Csv()) return;
    for (const auto& [id, record] : rows_) {
        const int row = Csv()->AddRow();
        Csv()->SetObjectData(row, 0, id);
        Csv()->SetObjectData(row, 1, record->name);
        Csv()->SetObjectData(row, 2, record->limit);
        Csv()->SetObjectData(row, 3, record->groupId);
    }
}

}  // namespace element
