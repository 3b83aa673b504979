#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "engine/maths/Vector.h"
#include "packer/Lines.h"
#include "packer/Sources.h"
#include "scene/blocks/PathBlocks.h"
#include "scene/package/SceneDataFile.h"
#include "scene/tables/MapTable.h"

namespace sample {

/// The ground of a map as a picture, with a pixel for each cell of the grid on which one walks. Its highest row is the
/// north. What its colours mean is told by lines such as "#35607c water wall area=2".
class MapGround {
public:
    struct Kind {
        scene::TerrainTypeId type = scene::TerrainTypeId::eTT_None;
        bool isWall = false;
        int area = 0;  ///< on which fog can lie; 0 is never covered
    };

    explicit MapGround(const scene::MapInfo& map) : map_(map) {}

    void LoadPicture(const Sources& sources, const std::string& file);
    /// Of a line that begins with a colour.
    void AddKind(Line& line);
    /// Nobody stands within that distance, which counts to the middles of cells.
    void AddWall(engine::Vector2 place, float radius);

    /// Throws for a colour without a meaning.
    const Kind& At(engine::Vector2 place) const;
    /// One more than the highest area's number; 0 where there is no fog.
    int AreaCount() const;
    /// The cells of a rectangle, as a gate closes them. Both corners belong to it.
    std::vector<scene::DynamicBlockRecord::Run> CellsBetween(engine::Vector2 from, engine::Vector2 to) const;

    /// Writes walls and kinds into the file. Road points serve the cells from which one reaches them first.
    void Fill(scene::SceneDataFile& file) const;

private:
    int ColumnOf(float x) const;
    int RowOf(float z) const;
    const Kind& KindOf(int column, int row) const;
    void FillRoadPoints(scene::SceneDataFile& file) const;

    const scene::MapInfo& map_;
    std::string file_;
    int columns_ = 0, rows_ = 0;
    std::vector<std::uint32_t> colors_;  ///< from south to north
    std::vector<bool> walls_;            ///< beside those of the picture
    std::map<std::uint32_t, Kind> kinds_;
};

/// "grass" for eTT_Grass. Throws for what is no kind of ground.
scene::TerrainTypeId ReadTerrainType(const std::string& name);

}  // namespace sample
