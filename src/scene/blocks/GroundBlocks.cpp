/*
 * Keeps the grids of a map's ground: blocked cells, terrain, heights and transparency. All are
 * flat arrays, row after row. Sizes from the table of maps or from a stream pass through
 * CountCells before memory is taken, and a stored size is also held against what is left of the
 * stream. Getters answer 0 or false outside the grid, and setters do nothing there. Several grids
 * are packed for the file, by bits or as hundredths, and unpacked by the same Transfer.
 */
#include "scene/blocks/GroundBlocks.h"

#include <algorithm>
#include <cmath>
#include <span>

#include "engine/log/Log.h"
#include "scene/blocks/StoredValues.h"
#include "scene/tables/MapTable.h"

namespace scene {
namespace {

// A terrain cell has its type in bits 0 to 3, its flags from bit 4 and its area in bits 24 to 31.
// So 0x05000023 is type 3 with flag 1 set, in area 5.
constexpr std::uint32_t kTypeBits = 15;
constexpr int kFirstFlagBit = 4, kAreaBit = 24;

/// How many cells a grid has. Throws where that can't be.
std::size_t CountCells(const char* grid, double width, double height) {
    constexpr double kMost = 1 << 28;
    // The condition is written as a negation so that NaN, which fails every comparison, is refused
    // too. The largest square that passes is 16384 x 16384.
    if (!(width >= 0 && height >= 0 && width * height <= kMost))
        throw engine::DataError(std::string(grid) + " of " + std::to_string(width) + " x " + std::to_string(height));
    return static_cast<std::size_t>(width) * static_cast<std::size_t>(height);
}

/// The grid of cells that a map's row describes.
std::size_t FitCells(const MapInfo& map, int& width, int& height) {
    const float columns = static_cast<float>(map.width) / map.cellWidth;
    const float rows = static_cast<float>(map.height) / map.cellDepth;
    // The check has to come before the casts, because a float that doesn't fit an int has no
    // defined result. A cell width of 0 gives infinity or NaN and ends here. What passes is
    // rounded down: a width of 100 with cells of 3 makes 33 columns.
    CountCells("a map", columns, rows);
    width = static_cast<int>(columns);
    height = static_cast<int>(rows);
    return CountCells("a map", width, height);
}

/// The size of a stored grid, whose cells take `bytes` in all at least.
void TransferSize(QelmarStream& stream, int& width, int& height, double bytesEach) {
    TransferAll(stream, width, height);
    const auto cells = static_cast<double>(CountCells("a grid", width, height));
    // Callers resize their cells right after this, so a size that the data can't fill has to be
    // refused first. At 1/8 byte each, 9 cells need floor(1.125) = 1 byte, as BlockData2D stores
    // only full groups of eight.
    if (stream.IsRead() && std::floor(cells * bytesEach) > static_cast<double>(stream.GetRemaining()))
        throw engine::DataError("the data ends in a grid of " + std::to_string(width) + " x " + std::to_string(height));
}

bool IsFlag(int flag) {
    return flag >= 0 && flag < TerrainTypeData::kFlagCount;
}
std::string UnknownFlag(int flag) {
    return "数据类型kq错误取值为[0 , 6] , 当前值：" + std::to_string(flag);
}

}  // namespace

int CellIndex(int x, int z, int width, int height) {
    // In a grid 10 wide, x = 2 and z = 3 give 32. Both coordinates are checked, as x = 10 in row 0
    // would otherwise land on the first cell of row 1.
    return x >= 0 && z >= 0 && x < width && z < height ? x + z * width : -1;
}

BlockData::BlockData(data::DataBlockId id, Versions versions, const MapInfo& map)
    : SceneDataBlock(std::move(id), versions), cellWidth(map.cellWidth), cellDepth(map.cellDepth) {
    cells.resize(FitCells(map, width, height));
}

bool BlockData::IsBlocked(int x, int z) const {
    const int index = CellIndex(x, z, width, height);
    return index >= 0 && cells[index] == kBlocked;
}

void BlockData::SetBlocked(int x, int z, bool blocked) {
    const int index = CellIndex(x, z, width, height);
    if (index >= 0) cells[index] = blocked ? kBlocked : 0;
}

void BlockData3D::Transfer(QelmarStream& stream, int) {
    if (!stream.IsRead()) return stream.Write(cells);
    // There can be more rows, which nobody reads.
    if (std::cmp_less(GetDataLength(), cells.size()) || GetDataLength() % std::max(width, 1) != 0)
        throw engine::DataError("there are " + std::to_string(GetDataLength()) +
                                " cells, where the table of maps says " + std::to_string(width) + " x " +
                                std::to_string(height));
    stream.Read(cells, static_cast<int>(cells.size()));
}

void BlockData2D::Transfer(QelmarStream& stream, int) {
    TransferSize(stream, width, height, 1.0 / 8);
    cells.resize(static_cast<std::size_t>(width) * static_cast<std::size_t>(height));
    // Eight cells make a byte, the first in the lowest bit. A rest of fewer than eight isn't in
    // the file: of 20 cells, 16 go into two bytes and the last four keep what they hold.
    for (std::size_t first = 0; first + 8 <= cells.size(); first += 8) {
        int byte = 0;
        for (std::size_t bit = 0; bit < 8; ++bit) byte |= (cells[first + bit] == kBlocked) << bit;
        resource::TransferByte(stream, byte);
        if (!stream.IsRead()) continue;
        for (std::size_t bit = 0; bit < 8; ++bit) cells[first + bit] = byte >> bit & 1 ? kBlocked : 0;
    }
}

TerrainTypeData::TerrainTypeData(data::DataBlockId id, Versions versions, const MapInfo& map)
    : SceneDataBlock(std::move(id), versions),
      width(map.width),
      height(map.height),
      cells(CountCells("a map", map.width, map.height)) {}

void TerrainTypeData::Transfer(QelmarStream& stream, int) {
    TransferSize(stream, width, height, sizeof(std::uint32_t));
    cells.resize(static_cast<std::size_t>(width) * static_cast<std::size_t>(height));
    // All at once: a map has hundreds of thousands, and its file is little-endian like the machine.
    const std::span bytes(reinterpret_cast<std::uint8_t*>(cells.data()), cells.size() * sizeof(std::uint32_t));
    if (stream.IsRead())
        stream.Read(bytes, static_cast<int>(bytes.size()));
    else
        stream.Write(bytes);
}

std::uint32_t TerrainTypeData::Cell(int index) const {
    // An index outside, -1 included, reads as 0, which the getters below turn into type 0, no flag
    // and area 0.
    return index >= 0 && std::cmp_less(index, cells.size()) ? cells[index] : 0;
}

TerrainTypeId TerrainTypeData::GetTerrainTypeAt(int index) const {
    return TerrainType::ToTerrainTypeId(static_cast<int>(Cell(index) & kTypeBits));
}

void TerrainTypeData::SetTerrainTypeAt(int index, TerrainTypeId type) {
    if (index >= 0 && std::cmp_less(index, cells.size()))
        cells[index] = (cells[index] & ~kTypeBits) | static_cast<std::uint32_t>(type);
}

bool TerrainTypeData::GetTerrainFlagAt(int index, int flag) const {
    if (IsFlag(flag)) return Cell(index) >> (kFirstFlagBit + flag) & 1;
    engine::Log::Error(UnknownFlag(flag));
    return false;
}

void TerrainTypeData::SetTerrainFlagAt(int index, int flag, bool value) {
    if (!IsFlag(flag)) return engine::Log::Warning(UnknownFlag(flag));
    if (index < 0 || std::cmp_greater_equal(index, cells.size())) return;
    // Flag 2, for example, is bit 6. The other bits of the cell stay as they are.
    const std::uint32_t bit = 1u << (kFirstFlagBit + flag);
    cells[index] = value ? cells[index] | bit : cells[index] & ~bit;
}

int TerrainTypeData::GetTerrainExtendType(int x, int z) const {
    // The seven bits from bit 4 are taken together as one number, so flags 0 and 2 alone give 5.
    return static_cast<int>(Cell(IndexOf(x, z)) >> kFirstFlagBit & 127);
}

int TerrainTypeData::GetTerrainAreaIndex(int x, int z) const {
    return static_cast<int>(Cell(IndexOf(x, z)) >> kAreaBit);
}

void TerrainTypeData::SetTerrainAreaIndex(int x, int z, int area) {
    const int index = IndexOf(x, z);
    if (index < 0) return;
    // The shift drops what is above eight bits, so an area of 257 is stored as 1.
    cells[index] = (cells[index] & ~(255u << kAreaBit)) | static_cast<std::uint32_t>(area) << kAreaBit;
}

void TerrainTypeData3D::CopyTo(core::TrackedObject* target, bool copyFlag) const {
    TerrainTypeData::CopyTo(target, copyFlag);
    auto* other = dynamic_cast<TerrainTypeData3D*>(target);
    // A target of another class gets only what the base copies.
    if (!other) return;
    other->width = width;
    other->height = height;
    other->cells = cells;
    other->areaCount = areaCount;
}

void TerrainTypeData3D::Transfer(QelmarStream& stream, int version) {
    TerrainTypeData::Transfer(stream, version);
    // Version 1 has no count, and areaCount keeps its value.
    if (version >= 2) TransferAll(stream, areaCount);
}

float HeightsData::GetHeight(int x, int z) const {
    const int index = CellIndex(x, z, width, height);
    return index < 0 ? 0 : heights[index];
}

void HeightsData::SetHeight(int x, int z, float value) {
    const int index = CellIndex(x, z, width, height);
    if (index >= 0) heights[index] = value;
}

void HeightsData::Resize(int columns, int rows) {
    // CountCells may throw, so it runs before the size is changed. The old heights aren't carried
    // over; all start at 0.
    heights.assign(CountCells("heights", columns, rows), 0);
    width = columns;
    height = rows;
}

void HeightsData::Transfer(QelmarStream& stream, int) {
    TransferSize(stream, width, height, sizeof(std::int16_t));
    heights.resize(static_cast<std::size_t>(width) * static_cast<std::size_t>(height));
    for (float& value : heights) {
        // A height is stored as a 16-bit number of hundredths: 12.34 goes out as 1234, and 400 is
        // cut to 32767, which reads back as about 327.67. When reading, the number made here is
        // replaced by the stored one.
        int hundredths = std::clamp(ToHundredths(value), -32768, 32767);
        resource::TransferShort(stream, hundredths);
        if (stream.IsRead()) value = static_cast<float>(hundredths) * 0.01f;
    }
}

void HeightMapData::Transfer(QelmarStream& stream, int version) {
    bool isThere = !textureName.empty();
    if (version >= 2) TransferAll(stream, isThere);
    // Version 1 has no flag and always holds the fields. From version 2 on, an empty texture name
    // leaves only the flag in the file, so scale and parameters aren't kept without a texture.
    if (isThere || version < 2) TransferAll(stream, textureResourceId, scale, textureName, parameters);
}

TransparentLayerData::TransparentLayerData(data::DataBlockId id, const MapInfo& map)
    : SceneDataBlock(std::move(id), {}) {
    cells.resize(FitCells(map, width, height));
}

bool TransparentLayerData::IsTransparent(int x, int y) const {
    const int index = CellIndex(x, y, width, height);
    return index >= 0 && cells[index];
}

void TransparentLayerData::SetTransparent(int x, int y, bool transparent) {
    const int index = CellIndex(x, y, width, height);
    if (index >= 0) cells[index] = transparent;
}

void TransparentLayerData::Transfer(QelmarStream& stream, int) {
    // Rounded up to whole words: 40 cells take two. Cell 33 is bit 1 of word 1.
    std::vector<std::uint32_t> words((cells.size() + 31) / 32);
    for (std::size_t i = 0; i < cells.size(); ++i) words[i / 32] |= static_cast<std::uint32_t>(cells[i]) << i % 32;
    TransferRecords(stream, words, sizeof(std::uint32_t));
    // The stored list may have another length than this grid. Only cells that both have are set,
    // and the rest keep their values.
    for (std::size_t i = 0; i < std::min(cells.size(), words.size() * 32); ++i) cells[i] = words[i / 32] >> i % 32 & 1;
}

}  // namespace scene
