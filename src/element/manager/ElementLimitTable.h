#pragma once

#include <limits>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/enums/WorldTypes.h"
#include "data/table/CsvTableHolder.h"

namespace element {

constexpr int kNoLimit = std::numeric_limits<int>::max();

/// How often an element may be shown in full at once.
struct ElementLimitRecord {
    int elementId = 0;
    std::string name;  ///< empty in tables of packs
    int limit = kNoLimit;
    int groupId = 0;  ///< whose limit counts too
    int count = 0;    ///< now
};
struct ElementGroupLimit {
    int groupId = 0;
    int limit = kNoLimit;
    int count = 0;
};

/// The table "elementinfo".
class ElementLimitTable : public data::CsvTableHolder {
    ENGINE_TYPE(ElementLimitTable);

public:
    static constexpr core::CsvKind kKind = core::CsvKind::eElementInfo;
    using Rows = std::map<int, std::shared_ptr<ElementLimitRecord>>;  ///< by element
    ElementLimitTable() { lazyRecords = false; }

    const Rows& GetRows() const { return rows_; }

    void ClearTable() override;
    void BuildRecords() override;
    void ReleaseData(bool clear) override;

private:
    Rows rows_;
};

/// What plays now, and what may, for developers.
struct ElementLimitInfo {
    int liveCount = 0, countedCount = 0;
    std::map<int, std::shared_ptr<ElementGroupLimit>> groups;
    ElementLimitTable::Rows elements;
    std::vector<core::WorldType> limitedWorlds;  ///< there are none
};

}  // namespace element
