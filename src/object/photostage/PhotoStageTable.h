#pragma once

#include <memory>
#include <vector>

#include "data/table/CsvTableHolder.h"
#include "object/photostage/PhotoStage.h"

namespace object {

/// The table "photostage": a stage for each row.
class PhotoStageTable : public data::CsvTableHolder {
    ENGINE_TYPE(PhotoStageTable);

public:
    PhotoStageTable() { lazyRecords = false; }
    static std::shared_ptr<data::CsvTableHolder> Create() { return std::make_shared<PhotoStageTable>(); }

    /// By its row. None where there is none.
    std::shared_ptr<PhotoStage> GetStageRow(int row) const;

    void ClearTable() override;
    void BuildRecords() override;

private:
    std::vector<std::shared_ptr<PhotoStage>> stages_;
};

}  // namespace object
