/*
 * Turns each row of the table into a PhotoStage and hands the stages out by row number.
 * BuildRecords fills the list and ClearTable empties it. Stages are shared, so one that is still
 * held elsewhere outlives both.
 */
#include "object/photostage/PhotoStageTable.h"

#include "object/info/ObjectConfig.h"

namespace object {

ENGINE_DEFINE(PhotoStageTable, data::CsvTableHolder, "Tessark.RenderSystem.PhotoStage.PhotoStageTable") {}

std::shared_ptr<PhotoStage> PhotoStageTable::GetStageRow(int row) const {
    return row >= 0 && row < std::ssize(stages_) ? stages_[static_cast<std::size_t>(row)] : nullptr;
}

void PhotoStageTable::ClearTable() {
    CsvTableHolder::ClearTable();
    stages_.clear();
}

void PhotoStageTable::BuildRecords() {
    const data::CsvTable& table = *Csv();
    // Starting from an empty list keeps a stage's place equal to its Row, which GetStageRow relies
    // on.
    stages_.clear();
    for (int row = 0, count = table.GetRowCount(); row < count; ++row) {
        std::shared_ptr<PhotoStage> stage;
        // The kind is fixed when the table is built; a later change of the flag leaves existing
        // stages as they are.
        if (ObjectConfig::s_bUsePhotoStage)
            stage = std::make_shared<RenderTargetStage>();
        else
            stage = std::make_shared<BackRenderStage>();
        stage->Row = row;
        stage->Id = table.GetIntData(row, 0);
        stage->Name = table.GetData(row, 1);
        stage->TargetHeight = table.GetIntData(row, 2);
        stage->TargetWidth = table.GetIntData(row, 3);
        stage->UseOrtho = table.GetBoolData(row, 4);
        stage->ReadBackgroundName(table.GetData(row, 5));
        stage->ReadBackgroundId(table.GetData(row, 6));
        stage->ReadPhotoPositions(table.GetData(row, 7));
        table.GetData(row, 8);  // unused, but packed tables are read cell by cell
        stage->ReadCameraParam(table.GetData(row, 9));
        stages_.push_back(std::move(stage));
    }
}

}  // namespace object
