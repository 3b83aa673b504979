#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "data/table/CsvTableHolder.h"

namespace object {

/// Animation events with what they are for. Reading it makes them known to the AnimationEventRegistry.
///
/// It has no number of its own: whoever wants one registers it with the tables.
class AnimEventTable : public data::CsvTableHolder {
    ENGINE_TYPE(AnimEventTable);

public:
    struct AnimEventRow {
        int eventId = 0, param = 0;
        std::vector<int> values;
        int value3 = 0, value4 = 0;
        std::string debugInfo;
    };
    /// Null where there is none.
    const AnimEventRow* GetRow(int eventId) const;

    void ClearTable() override;
    void BuildRecords() override;

private:
    std::unordered_map<int, AnimEventRow> rows_;
};

}  // namespace object
