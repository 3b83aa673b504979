/*
 * Stores the ways across a map: points with links between them, roads with a course of their own,
 * a table of path points and runs of blocks that can change. Links come from two places: plain
 * ones are stored with their point, those of a road are made again from the road's ends. Points
 * must therefore be complete, with their targets found and lost links removed, before the roads
 * are joined to them.
 */
#include "scene/blocks/PathBlocks.h"

#include <map>

#include "core/log/FrameworkLog.h"
#include "scene/blocks/StoredValues.h"

namespace scene {
namespace {

void TransferPlace(QelmarStream& stream, engine::Vector2& place) {
    TransferHundredths(stream, place.x);
    TransferHundredths(stream, place.y);
}

void LogLost(int point, bool isFlat) {
    const std::string text =
        isFlat ? "路点没有kq该索引, 数据kq是否损坏了? 索引:" : "路点没有kq该索引, 数据是否损坏了? 索引:";
    core::FrameworkLog::Warning(text + std::to_string(point));
}

}  // namespace

RoadPointData::RoadPointData(data::DataBlockId id, MapForm form)
    : SceneDataBlock(std::move(id), {.written = form == MapForm::eFlat ? 1 : 3, .others = 1}),
      isFlat_(form == MapForm::eFlat) {}

void RoadPointData::Transfer(QelmarStream& stream, int version) {
    // Flat maps name a link's target by index and have roads in every version. Otherwise version 1
    // gives the target's place and has no roads, version 2 has places and roads, and version 3 has
    // indices and roads.
    const bool hasPlaces = !isFlat_ && version < 3, hasRoads = isFlat_ || version > 1;
    TargetPlaces places;
    TransferList(stream, points, isFlat_ ? 16 : 20,
                 [&](RoadPoint& point) { TransferPoint(stream, point, hasPlaces ? &places : nullptr); });
    if (stream.IsRead()) {
        if (hasPlaces) FindTargets(places);
        RemoveLostLinks();
    }
    if (hasRoads) TransferRoads(stream);
}

void RoadPointData::TransferPoint(QelmarStream& stream, RoadPoint& point, TargetPlaces* places) {
    if (!isFlat_) TransferAll(stream, point.id);
    TransferPlace(stream, point.place);
    TransferAll(stream, point.value);

    // A copy, so that writing leaves the point's own links alone. Storing a road's links here as
    // well would double them at the next reading.
    std::vector<RoadLink> links;
    for (const RoadLink& link : point.links)
        if (!link.path) links.push_back(link);  // the others come back with their road
    TransferList(stream, links, 12, [&](RoadLink& link) {
        if (!isFlat_) TransferAll(stream, link.id);
        // Places are gathered point by point and link by link. FindTargets relies on that order.
        if (places)
            TransferPlace(stream, places->emplace_back());
        else
            TransferAll(stream, link.target);
        TransferAll(stream, link.length, link.value);
    });
    if (stream.IsRead()) point.links = std::move(links);
}

// Turns stored places into indices by walking the points and links in the order in which they were
// read, so no link may be removed before this. Places are compared exactly, which works because
// points and targets go through the same conversion. Where two points share a place the first one
// is taken, and a place without a point gives -1, which RemoveLostLinks then drops.
void RoadPointData::FindTargets(const TargetPlaces& places) {
    std::map<std::pair<float, float>, int> byPlace;
    for (int i = 0; std::cmp_less(i, points.size()); ++i)
        byPlace.emplace(std::pair(points[i].place.x, points[i].place.y), i);
    auto place = places.begin();
    for (RoadPoint& point : points) {
        for (RoadLink& link : point.links) {
            const auto found = byPlace.find({place->x, place->y});
            link.target = found == byPlace.end() ? -1 : found->second;
            ++place;
        }
    }
}

// Removes links only, never points, so the indices of the remaining links stay right.
void RoadPointData::RemoveLostLinks() {
    for (RoadPoint& point : points)
        std::erase_if(point.links, [&](const RoadLink& link) {
            const bool isLost = link.target < 0 || std::cmp_greater_equal(link.target, points.size());
            if (isLost) LogLost(link.target, isFlat_);
            return isLost;
        });
}

// The file has all courses first and then, in a list of its own, the ends of each road. The two
// belong together by their order. With 5 courses and 3 pairs of ends the last two courses are
// dropped; more pairs than courses throw.
void RoadPointData::TransferRoads(QelmarStream& stream) {
    TransferList(stream, roads, 8, [&](Road& road) {
        if (stream.IsRead()) road.path = std::make_shared<RoadPath>();
        // When writing, each road must have a path.
        TransferAll(stream, road.path->length);
        TransferList(stream, road.path->points, 8, [&](engine::Vector2& place) { TransferPlace(stream, place); });
    });
    int pairs = static_cast<int>(roads.size());
    TransferAll(stream, pairs);
    if (pairs < 0 || std::cmp_greater(pairs, roads.size()))
        throw engine::DataError("there are " + std::to_string(roads.size()) + " roads and the ends of " +
                                std::to_string(pairs));
    roads.resize(static_cast<std::size_t>(pairs));  // the others lead nowhere
    for (Road& road : roads) {
        TransferAll(stream, road.from, road.to);
        // Names the end that is missing, the start if both are: with 40 points, a road from 7 to
        // 50 logs 50.
        if (stream.IsRead() && !JoinRoadPoints(points, road.from, road.to, road.path))
            LogLost(road.from < 0 || std::cmp_greater_equal(road.from, points.size()) ? road.from : road.to, isFlat_);
    }
}

// With `copyFlag` set, only what the base class copies is copied. The copied roads share their
// paths with this block, so a change to a path shows in both.
void RoadPointData::CopyTo(core::TrackedObject* target, bool copyFlag) const {
    SceneDataBlock::CopyTo(target, copyFlag);
    auto* other = dynamic_cast<RoadPointData*>(target);
    if (!other || copyFlag) return;
    other->points = points;
    other->roads = roads;
}

PathPointMap::PathPointMap(data::DataBlockId id, MapForm form)
    : SceneDataBlock(std::move(id), form == MapForm::eFlat ? Versions{.others = 1} : Versions{.written = 2}),
      isFlat_(form == MapForm::eFlat) {}

void PathPointMap::Transfer(QelmarStream& stream, int version) {
    if (!isFlat_) TransferAll(stream, hasTable);
    // Only maps that aren't flat say whether they have a table. A flat one always stores it, so
    // reading it sets `hasTable`.
    if (!isFlat_ && !hasTable) return;
    const bool isWide = version >= 2;
    if (stream.IsRead())
        hasTable = true, isWide ? table.ReadWide(stream) : table.Read(stream);
    else
        isWide ? table.WriteWide(stream) : table.WritePacked(stream);
}

void DynamicBlock::Transfer(QelmarStream& stream, int) {
    TransferList(stream, records, 8, [&](DynamicBlockRecord& record) {
        TransferAll(stream, record.blockId);
        TransferList(stream, record.runs, 8,
                     [&](DynamicBlockRecord::Run& run) { TransferAll(stream, run.first, run.last); });
    });
}

}  // namespace scene
