/*
 * Loads a table once, from text or from a stream, and has BuildRecords turn its rows into records.
 * Both loads empty the old table first and set isLoaded_ last, after the records are built, so a
 * load that fails can be tried again. Only the text load can put the records off. Neighbours are
 * looked up in the rows, so they need a table that is still there.
 */
#include "data/table/CsvTableHolder.h"

#include "data/table/ConvertUtil.h"
#include "data/table/TableConfig.h"
#include "engine/log/Log.h"

namespace data {

ENGINE_DEFINE(CsvTableHolder, core::TrackedObject, "Tessark.CommonSystem.DataDefine.Csv.CsvTableHolder") {}

CsvLoadResult CsvTableHolder::LoadFromText(std::string_view text) {
    if (isLoaded_) return CsvLoadResult::eNone;
    if (text.empty()) return CsvLoadResult::eNullStream;
    ClearTable();
    if (!csv_) csv_ = std::make_unique<CsvTable>();
    CsvLoadResult result = csv_->LoadFromText(text);
    if (result == CsvLoadResult::eNone && (!lazyRecords || TableConfig::s_bLoadAllCsv)) BuildRecords();
    isLoaded_ = result == CsvLoadResult::eNone;
    return result;
}

CsvLoadResult CsvTableHolder::LoadFromStream(core::QelmarStream& stream, std::shared_ptr<const StringPool> pool) {
    if (isLoaded_) {
        engine::Log::Error("m_bLoaded is true");
        return CsvLoadResult::eNone;
    }
    ClearTable();
    if (!csv_) csv_ = std::make_unique<CsvTable>();
    // The destructor detaches the table from the stream on every way out, also when a read throws.
    // It runs after BuildRecords, so the stream is still attached while the records are built.
    struct Reading {
        ~Reading() { table.DetachStream(); }
        CsvTable& table;
    } reading{*csv_};
    if (keepsSkipColumns) csv_->KeepSkipped();
    CsvLoadResult result = csv_->LoadFromStream(stream, mapSkipStrPool, std::move(pool));
    if (result == CsvLoadResult::eNone) BuildRecords();
    isLoaded_ = result == CsvLoadResult::eNone;
    return result;
}

void CsvTableHolder::ResetForLoad() {
    isLoaded_ = false;
    csv_ = std::make_unique<CsvTable>();
}

void CsvTableHolder::Destroy() {
    csv_.reset();
}

void CsvTableHolder::ClearTable() {
    if (csv_) csv_->Clear();
}

void CsvTableHolder::ReleaseData(bool clear) {
    if (clear && csv_) csv_->Clear();
}

void CsvTableHolder::SetColumns(const std::vector<std::string>& titles, const std::vector<std::string>& keys,
                                const std::vector<CsvValueType>& types) {
    if (csv_) csv_->SetColumns(titles, keys, types);
}

std::uint32_t CsvTableHolder::GetNeighbour(std::int64_t id, int step) const {
    int count = GetRowCount();
    // Adding count keeps the remainder from going negative: with three rows, the one before row 0
    // is (0 - 1 + 3) % 3 = 2, the last. Without rows the loop doesn't run, so nothing is divided
    // by zero.
    for (int row = 0; row < count; ++row)
        if (csv_->GetData(row, 0) == std::to_string(id))
            return ConvertUtil::ParseUInt(csv_->GetData((row + step + count) % count, 0));
    return 0;
}

}  // namespace data
