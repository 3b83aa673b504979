#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "data/table/CsvTableHolder.h"
#include "scene/tables/SceneEnums.h"

namespace scene {

/// A map, as its row in the table "map" describes it. Lengths are units of the world.
struct MapInfo {
    int mapId = 0;
    std::string name;
    int width = 512, height = 512;
    MapKind kind = MapKind::eMap_None;
    int sceneConfigId = 0;  ///< the resource with the map's package
    int value5 = 0;         ///< flat maps need it to be non-zero
    int value6 = 0;
    std::vector<int> soundIds;
    float soundInterval = 40, soundDelay = 1;  ///< seconds
    float birthX = 0, birthZ = 0;
    int value10 = 0;
    float cellWidth = 0.25f, cellDepth = 0.25f;  ///< of the grid that says where one can walk; never 0
    int regionWidth = 8, regionDepth = 8;
    float visibleWidth = 16, visibleDepth = 16;
    int flag14 = 0, flag15 = 0;  ///< 1 where they are set
    float value16 = 30;
    int value17 = 0, value18 = 0;
    float value19 = 0;
    /// What is loaded together with the map. The names are for people.
    std::vector<int> preloadIds;
    std::vector<std::string> preloadNames;
    float baseHeight = 0;  ///< of the ground
    int option = 0;        ///< 0 for a map with shadows

    // The texts of the table's cells. The first four log what is wrong with the text and keep the defaults for it.
    void ParseMapSize(const std::string& text);
    void ParseSound(const std::string& ids, const std::string& timing);
    void ParseBirthPoint(const std::string& text);
    void ParsePreloadIds(const std::string& text);
    void ParsePreloadNames(const std::string& text);
    std::string FormatMapSize() const;
    std::string FormatCellSize() const;
    std::string FormatRegionSize() const;
    std::string FormatVisibleRange() const;
    std::string FormatSoundTiming() const;
    std::string FormatBirthPoint() const;
    std::string FormatSoundList() const;
    std::string FormatPreloadIds() const;
    std::string FormatPreloadNames() const;
};

class MapTable : public data::CsvTableHolder {
    ENGINE_TYPE(MapTable);

public:
    static constexpr core::CsvKind kKind = core::CsvKind::eMap;
    MapTable() { lazyRecords = false; }

    /// In the game's table of the moment. None where there is no such map, or no table.
    static std::shared_ptr<const MapInfo> Find(int mapId);
    /// None where there is no such map. An update of the game replaces the table, so whoever needs the row longer
    /// keeps it.
    std::shared_ptr<const MapInfo> GetRow(int mapId) const;
    /// Maps are known by their ids alone: none for any name.
    std::shared_ptr<const MapInfo> GetRowByName(const std::string& /*name*/) const { return nullptr; }
    /// Replaces a row of the same map, with an error in the log.
    void AddRow(int mapId, std::shared_ptr<const MapInfo> row);
    void RemoveRow(int mapId) { rows_.erase(mapId); }

    void ClearTable() override;
    void BuildRecords() override;
    void ReleaseData(bool clear) override;

private:
    std::map<int, std::shared_ptr<const MapInfo>> rows_;
};

}  // namespace scene
