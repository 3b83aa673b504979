/*
 * Turns the rows of a CSV table into a map by event id and reports each event's description to the
 * AnimationEventRegistry on the way.
 */
#include "object/motion/AnimEventTable.h"

#include "data/table/ConvertUtil.h"
#include "engine/strings/Convert.h"
#include "object/motion/AnimationEvents.h"

namespace object {

ENGINE_DEFINE(AnimEventTable, data::CsvTableHolder, "Tessark.CommonSystem.DataDefine.Csv.AnimEventTable") {}

// The pointer leads into the map and is valid until ClearTable.
const AnimEventTable::AnimEventRow* AnimEventTable::GetRow(int eventId) const {
    const auto found = rows_.find(eventId);
    return found == rows_.end() ? nullptr : &found->second;
}

void AnimEventTable::ClearTable() {
    CsvTableHolder::ClearTable();
    rows_.clear();
}

void AnimEventTable::BuildRecords() {
    const data::CsvTable& table = *Csv();
    for (int row = 0, count = table.GetRowCount(); row < count; ++row) {
        AnimEventRow event;
        event.eventId = table.GetIntData(row, 0);
        event.param = table.GetIntData(row, 1);
        // A piece that is no number becomes 0 and keeps its place: "10_x_30" gives 10, 0, 30.
        for (const std::string& value : data::ConvertUtil::Split(table.GetData(row, 2), '_'))
            event.values.push_back(engine::ParseNumber<std::int32_t>(value).value_or(0));
        event.value3 = table.GetIntData(row, 3);
        event.value4 = table.GetIntData(row, 4);
        event.debugInfo = table.GetData(row, 5);
        AnimationEventRegistry::RegisterEventInfo(event.eventId, event.debugInfo);
        const int id = event.eventId;
        // A later row with the same id replaces the earlier one.
        rows_[id] = std::move(event);
    }
}

}  // namespace object
