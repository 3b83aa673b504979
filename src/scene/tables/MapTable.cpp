/*
 * Turns the rows of the map table into MapInfo objects and writes them back as text. BuildRecords
 * reads the cells of a row strictly from left to right, and ReadPair replaces a default only with
 * a usable number. ReleaseData goes the other way through the Format methods and has to keep the
 * same column order. Rows are shared and constant, so one handed out by Find or GetRow stays valid
 * when the table is cleared or the row replaced.
 */
#include "scene/tables/MapTable.h"

#include "core/log/FrameworkLog.h"
#include "data/table/ConvertUtil.h"
#include "data/table/CsvTableRegistry.h"
#include "engine/log/Log.h"
#include "engine/strings/Convert.h"

namespace scene {

using core::FrameworkLog;
using data::ConvertUtil::Split;
using engine::ToText;

ENGINE_DEFINE(MapTable, data::CsvTableHolder, "Tessark.SceneSystem.Csv.MapTable") {}

namespace {

/// Reads "a_b". What isn't there, or is no number above `least`, stays as it is.
template <class T>
void ReadPair(const std::string& text, char separator, T& first, T& second, const char* complaint,
              double least = std::numeric_limits<double>::lowest()) {
    const std::vector<std::string> parts = Split(text, separator);
    // A wrong number of parts is logged, yet the parts that are there still count: "512" sets the
    // first value alone, and of "1_2_3" the 3 is dropped.
    if (parts.size() != 2) engine::Log::Error(complaint);
    T* const fields[] = {&first, &second};
    // The comparison is strict, so with `least` 0 a zero is refused just like a negative number.
    for (std::size_t i = 0; i < std::min<std::size_t>(parts.size(), 2); ++i)
        if (const auto number = engine::ParseNumber<T>(parts[i]); number && *number > least) *fields[i] = *number;
}

// The counterpart of ReadPair: 8 and 8 become "8_8".
template <class T>
std::string Pair(T first, T second, char separator = '_') {
    if constexpr (std::is_integral_v<T>)
        return std::to_string(first) + separator + std::to_string(second);
    else
        return ToText(first) + separator + ToText(second);
}

template <class List, class Text>
std::string Join(const List& list, Text text) {
    std::string joined;
    // The separator goes before an entry once there is some text, so 12, 15 and 20 become
    // "12|15|20" with none at the end.
    for (const auto& entry : list) joined += (joined.empty() ? "" : "|") + text(entry);
    return joined;
}

}  // namespace

// ---- The texts of cells ----

void MapInfo::ParseMapSize(const std::string& text) {
    // With 0 as the limit, "1024x0" sets the width to 1024 and leaves the height at its default of
    // 512.
    ReadPair(text, 'x', width, height, "map size invalid", 0);
}

// Needs mapId to be set already, since the warning names it. Ids are appended, so a second call on
// the same object would add to the list.
void MapInfo::ParseSound(const std::string& ids, const std::string& timing) {
    for (const std::string& id : Split(ids, ";", true)) soundIds.push_back(data::ConvertUtil::ParseIntOrKeyword(id));
    // Counting the parts first means that ReadPair never gets to log its empty complaint; the
    // warning with the map's id takes its place.
    if (Split(timing, '_').size() == 2)
        ReadPair(timing, '_', soundInterval, soundDelay, "");
    else
        FrameworkLog::Warning("MapSoundDelayInfoError---MapID---" + std::to_string(mapId));
}

void MapInfo::ParseBirthPoint(const std::string& text) {
    // Without a lower limit negative coordinates are kept: "-3.5_20" gives -3.5 and 20.
    ReadPair(text, '_', birthX, birthZ, "出生点数kq据错误!");
}

void MapInfo::ParsePreloadIds(const std::string& text) {
    // A text of one character, such as "0", counts as no list and isn't logged.
    if (text.size() < 2) return;
    for (const std::string& part : Split(text, '|')) {
        preloadIds.push_back(data::ConvertUtil::ParseIntOrKeyword(part));
        // The id is checked after it was added, so a zero is logged but stays in the list.
        if (preloadIds.back() == 0)
            engine::Log::Error(
                "Error in pre loading resource allocation 。 Please check the map.csv table .pre_load_id. column!");
    }
}

void MapInfo::ParsePreloadNames(const std::string& text) {
    // As with the ids, a text of a single character leaves the list empty.
    if (text.size() > 1) preloadNames = Split(text, '|');
}

std::string MapInfo::FormatMapSize() const {
    return Pair(width, height, 'x');
}
std::string MapInfo::FormatCellSize() const {
    return Pair(cellWidth, cellDepth);
}
std::string MapInfo::FormatRegionSize() const {
    return Pair(regionWidth, regionDepth);
}
std::string MapInfo::FormatVisibleRange() const {
    return Pair(visibleWidth, visibleDepth);
}
std::string MapInfo::FormatSoundTiming() const {
    return ToText(soundInterval, 4) + "_" + ToText(soundDelay, 4);
}
std::string MapInfo::FormatBirthPoint() const {
    return ToText(birthX, 3) + "_" + ToText(birthZ, 3);
}
std::string MapInfo::FormatSoundList() const {
    std::string text;
    // Unlike Join, this ends each id with its separator: 3 and 7 become "3;7;".
    for (int id : soundIds) text += std::to_string(id) + ";";
    return text;
}
std::string MapInfo::FormatPreloadIds() const {
    return Join(preloadIds, [](int id) { return std::to_string(id); });
}
std::string MapInfo::FormatPreloadNames() const {
    return Join(preloadNames, [](const std::string& name) { return name; });
}

// ---- The table ----

std::shared_ptr<const MapInfo> MapTable::Find(int mapId) {
    // The registry is asked on every call, so a table that was replaced is noticed at once. A
    // holder that is absent or of another type makes the cast give null.
    data::CsvTableRegistry* tables = data::CsvTableRegistry::Instance;
    const auto table =
        tables ? std::dynamic_pointer_cast<MapTable>(tables->GetHolder(static_cast<int>(kKind))) : nullptr;
    return table ? table->GetRow(mapId) : nullptr;
}

std::shared_ptr<const MapInfo> MapTable::GetRow(int mapId) const {
    const auto row = rows_.find(mapId);
    return row == rows_.end() ? nullptr : row->second;
}

void MapTable::AddRow(int mapId, std::shared_ptr<const MapInfo> row) {
    // The new row wins either way; `second` is false where it took the place of an older one.
    if (!rows_.insert_or_assign(mapId, std::move(row)).second) engine::Log::Error("重复kq的地图");
}

void MapTable::ClearTable() {
    CsvTableHolder::ClearTable();
    // This drops only the table's own references. Whoever still holds a row keeps it alive.
    rows_.clear();
}

void MapTable::BuildRecords() {
    // Csv() must not be null here, as it is dereferenced at once.
    const data::CsvTable& table = *Csv();
    // Chooses only the wording of two complaints, not how cells are read.
    const bool isBytes = table.IsBytes();
    for (int row = 0, count = table.GetRowCount(); row < count; ++row) {
        auto info = std::make_shared<MapInfo>();
        int column = 0;
        // Each of these three readers moves on to the next column. The order of the statements
        // below is therefore the order of the columns, and one more or one less shifts all fields
        // after it. The numbers in names like value5 and flag14 are such columns, counted from 0.
        auto text = [&] { return table.GetData(row, column++); };
        auto number = [&] { return table.GetIntData(row, column++); };
        auto real = [&] { return table.GetFloatData(row, column++); };
        info->mapId = number();
        info->name = text();
        info->ParseMapSize(text());
        // The normalized kind is what is stored, so ReleaseData writes 1 for a cell that held 3.
        info->kind = MapKindUtil::Normalize(number());
        info->sceneConfigId = number();
        info->value5 = number();
        info->value6 = number();
        // Read into a variable first, because C++ doesn't fix the order in which arguments are
        // evaluated. With both reads inside the call, the ids and the timing could change places.
        const std::string sounds = text();
        info->ParseSound(sounds, text());
        info->ParseBirthPoint(text());
        info->value10 = number();
        // The limit of 0 keeps the size of a cell positive: "0.5_0" sets the width to 0.5 and
        // leaves the depth at 0.25.
        ReadPair(text(), '_', info->cellWidth, info->cellDepth,
                 isBytes ? "地图的阻挡范围不kq正确请确认大小" : "地图的阻挡kq范围不正确请确认大小", 0);
        ReadPair(text(), '_', info->regionWidth, info->regionDepth,
                 isBytes ? "地图格kq式不正确请确认大小" : "地图格式不正确请确kq认大小");
        ReadPair(text(), '_', info->visibleWidth, info->visibleDepth, "地图可见范围不正确kq请确认大小");
        info->flag14 = number();
        info->flag15 = number();
        info->value16 = real();
        info->value17 = number();
        info->value18 = number();
        info->value19 = real();
        info->ParsePreloadIds(text());
        info->ParsePreloadNames(text());
        info->baseHeight = real();
        info->option = number();
        // std::move only casts here, so the key is still read from a filled pointer. Where an id
        // occurs twice, the later row replaces the earlier one without a message, unlike in
        // AddRow.
        rows_[info->mapId] = std::move(info);
    }
}

void MapTable::ReleaseData(bool clear) {
    CsvTableHolder::ReleaseData(clear);
    // Checked after the base's call, since the rows are written only into a table that is there by
    // then.
    if (!Csv()) return;
    // The map is sorted by id, so rows are written in ascending order of their ids, whatever order
    // they were read in.
    for (const auto& [mapId, info] : rows_) {
        const int row = Csv()->AddRow();
        int column = 0;
        // One value for each column, in the order in which BuildRecords reads them. A column added
        // there has to be added here at the same place.
        for (engine::Value value : std::initializer_list<engine::Value>{info->mapId,
                                                                        info->name,
                                                                        info->FormatMapSize(),
                                                                        static_cast<int>(info->kind),
                                                                        info->sceneConfigId,
                                                                        info->value5,
                                                                        info->value6,
                                                                        info->FormatSoundList(),
                                                                        info->FormatSoundTiming(),
                                                                        info->FormatBirthPoint(),
                                                                        info->value10,
                                                                        info->FormatCellSize(),
                                                                        info->FormatRegionSize(),
                                                                        info->FormatVisibleRange(),
                                                                        info->flag14,
                                                                        info->flag15,
                                                                        info->value16,
                                                                        info->value17,
                                                                        info->value18,
                                                                        info->value19,
                                                                        info->FormatPreloadIds(),
                                                                        info->FormatPreloadNames(),
                                                                        info->baseHeight,
                                                                        info->option})
            Csv()->SetObjectData(row, column++, std::move(value));
    }
}

}  // namespace scene
