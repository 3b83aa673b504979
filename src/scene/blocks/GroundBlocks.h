#pragma once

#include <cstdint>

#include "engine/maths/Vector.h"
#include "scene/blocks/SceneDataBlock.h"
#include "scene/tables/SceneEnums.h"

/// What lies under a map: grids whose cells stand row by row, the cell (x, z) at x + z * width. On flat maps z is the
/// height. Outside a grid there is nothing, and setting something there changes nothing.
namespace scene {

struct MapInfo;

/// The place of a cell in such a grid, -1 outside.
int CellIndex(int x, int z, int width, int height);

/// Where nobody can walk. The cells have the size that the map's row gives them.
class BlockData : public SceneDataBlock {
public:
    static constexpr std::uint8_t kBlocked = 255;

    int width = 0, height = 0;  ///< in cells
    float cellWidth, cellDepth;
    std::vector<std::uint8_t> cells;  ///< `kBlocked`; other values are free

    bool IsBlocked(int x, int z) const;
    void SetBlocked(int x, int z, bool blocked);

protected:
    /// Throws engine::DataError for a map with no cells or too many.
    BlockData(data::DataBlockId id, Versions versions, const MapInfo& map);
};

class BlockData3D : public BlockData {
public:
    BlockData3D(data::DataBlockId id, const MapInfo& map)
        : BlockData(std::move(id), {.written = 2, .oldest = 2, .refused = 1}, map) {}

private:
    void Transfer(core::QelmarStream& stream, int version) override;
};

/// Its file has a bit for each cell, and leaves out the last ones where their number can't be divided by 8.
class BlockData2D : public BlockData {
public:
    BlockData2D(data::DataBlockId id, const MapInfo& map) : BlockData(std::move(id), {}, map) {}

private:
    void Transfer(core::QelmarStream& stream, int version) override;
};

/// What the ground is made of, a cell for each unit of the world. Each has a type and seven flags.
class TerrainTypeData : public SceneDataBlock {
public:
    TerrainTypeData(data::DataBlockId id, const MapInfo& map) : TerrainTypeData(std::move(id), {}, map) {}

    static constexpr int kFlagCount = 7;

    int width, height;
    std::vector<std::uint32_t> cells;  ///< type in the bits 0 to 3, flags in 4 to 10, area in 24 to 31

    TerrainTypeId GetTerrainType(int x, int z) const { return GetTerrainTypeAt(IndexOf(x, z)); }
    void SetTerrainType(int x, int z, TerrainTypeId type) { SetTerrainTypeAt(IndexOf(x, z), type); }
    /// A flag that doesn't exist is logged.
    bool GetTerrainFlag(int x, int z, int flag) const { return GetTerrainFlagAt(IndexOf(x, z), flag); }
    void SetTerrainFlag(int x, int z, int flag, bool value) { SetTerrainFlagAt(IndexOf(x, z), flag, value); }
    /// All flags as one number, the first as its lowest bit.
    int GetTerrainExtendType(int x, int z) const;
    int GetTerrainAreaIndex(int x, int z) const;  ///< 0 for none
    void SetTerrainAreaIndex(int x, int z, int area);

    // The same by the cell's place in the list.
    TerrainTypeId GetTerrainTypeAt(int index) const;
    void SetTerrainTypeAt(int index, TerrainTypeId type);
    bool GetTerrainFlagAt(int index, int flag) const;
    void SetTerrainFlagAt(int index, int flag, bool value);

protected:
    TerrainTypeData(data::DataBlockId id, Versions versions, const MapInfo& map);
    void Transfer(core::QelmarStream& stream, int version) override;

private:
    int IndexOf(int x, int z) const { return CellIndex(x, z, width, height); }
    std::uint32_t Cell(int index) const;
};

/// Also says how many areas the map has that fog can lie on.
class TerrainTypeData3D : public TerrainTypeData {
public:
    TerrainTypeData3D(data::DataBlockId id, const MapInfo& map)
        : TerrainTypeData(std::move(id), {.written = 2, .others = 1}, map) {}

    std::uint16_t areaCount = 0;

    void CopyTo(core::TrackedObject* target, bool copyFlag) const override;

private:
    void Transfer(core::QelmarStream& stream, int version) override;
};

/// How high the ground is, in steps of a hundredth.
class HeightsData : public SceneDataBlock {
public:
    explicit HeightsData(data::DataBlockId id) : SceneDataBlock(std::move(id), {.others = 1}) {}

    int width = 0, height = 0;
    std::vector<float> heights;

    float GetHeight(int x, int z) const;
    void SetHeight(int x, int z, float value);
    /// Flat ground of that size.
    void Resize(int columns, int rows);

private:
    void Transfer(core::QelmarStream& stream, int version) override;
};

/// The same as a texture. Nobody draws with it.
class HeightMapData : public SceneDataBlock {
public:
    explicit HeightMapData(data::DataBlockId id) : SceneDataBlock(std::move(id), {.written = 2}) {}

    float scale = 1;
    int textureResourceId = 0;
    std::string textureName;  ///< empty where there is none
    engine::Vector4 parameters;

private:
    void Transfer(core::QelmarStream& stream, int version) override;
};

/// Behind what things of a flat map somebody who stands there is still seen.
class TransparentLayerData : public SceneDataBlock {
public:
    TransparentLayerData(data::DataBlockId id, const MapInfo& map);

    int width = 0, height = 0;
    std::vector<bool> cells;

    bool IsTransparent(int x, int y) const;
    void SetTransparent(int x, int y, bool transparent);

private:
    void Transfer(core::QelmarStream& stream, int version) override;
};

}  // namespace scene
