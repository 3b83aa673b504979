/*
 * Builds a map's scene file from its text, one line at a time. Make sends each line through Read,
 * which picks a method by the first word; then Finish runs and the file is written to a stream.
 * Gates, points, roads and things go into file_ as they are read, while the ground gathers in
 * ground_. Names are looked up only among what has been read so far, so the order of lines
 * matters: the ground and its colours before points, and points before their roads.
 */
#include "packer/MapMaker.h"

#include <algorithm>

#include "core/stream/QelmarStream.h"
#include "engine/log/Error.h"
#include "render/info/DisplayInfo.h"

namespace sample {

using engine::DataError;
using engine::Vector2;

core::Bytes MapMaker::Make(std::string_view text) {
    ForEachLine(text, [&](Line& line) {
        if (!Read(line)) throw DataError("maps have no " + line.Word());
    });
    Finish();
    core::QelmarStream stream;
    if (!file_.Write(stream)) throw DataError("the map can't be written");
    return std::move(*stream.DetachMemoryStream());
}

bool MapMaker::Read(Line& line) {
    const std::string& word = line.Word();
    if (word == "ground")
        ground_.LoadPicture(sources_, line.Name());
    else if (word.starts_with('#'))
        ground_.AddKind(line);
    else if (word == "point")
        AddPoint(line);
    else if (word == "road")
        AddRoad(line);
    else if (word == "gate")
        AddGate(line);
    else if (word == "thing")
        AddThing(line);
    else
        return false;
    return true;
}

void MapMaker::AddGate(Line& line) {
    auto& gates = file_.dynamicBlocks->records;
    // Gates are compared by number and not by spelling, since the number is what the file keeps as
    // blockId.
    if (std::ranges::any_of(gates, [&](const auto& other) { return other.blockId == line.NumberedName(); }))
        throw DataError("there is another gate " + line.Name() + " above");
    gates.push_back(
        {.blockId = line.NumberedName(), .runs = ground_.CellsBetween(line.Place("from"), line.Place("to"))});
}

scene::DisplayInfoPtr MapMaker::MakeThing(Line& line, resource::ResType kind) const {
    auto thing = std::make_shared<render::DisplayInfo>();
    thing->m_strResName = line.Name();
    thing->m_uResID = numbers_.Resource(kind, line.Name());
    // Without as=, a thing goes by the name of its resource, so two of the same kind share a name.
    thing->m_strName = line.Text("as", line.Name());
    thing->m_eResType = kind;
    thing->m_eRenderLayer = core::RenderLayer::eSceneLayer;
    thing->m_eCameraLayer = core::CameraLayer::eCL_SceneModel;
    // The name has been asked for above, so a resource called "shadow" doesn't switch this on.
    thing->m_bCastShadow = line.Is("shadow");
    thing->m_bRayPick = line.Is("pick");
    const float size = line.Number("size", 1);
    thing->m_scale = {size, size, size};
    return thing;
}

void MapMaker::Remember(const std::string& name, ThingPlace place) {
    // The first place stays and the name is marked as shared. That is no error yet, as many things
    // are never referred to; Find throws once somebody asks for such a name.
    if (!things_.emplace(name, place).second) shared_.insert(name);
}

MapMaker::ThingPlace MapMaker::Find(const std::string& name) const {
    const auto found = things_.find(name);
    if (found == things_.end()) throw DataError("there is no thing " + name + " above");
    if (shared_.contains(name))
        throw DataError("there are several things " + name + " above: as= gives one a name of its own");
    return found->second;
}

void MapMaker::AddPoint(Line& line) {
    scene::RoadPoint point;
    // Ids begin at 1, while roads and the table of cells refer to points by their index from 0.
    point.id = static_cast<int>(points_.size()) + 1;
    point.place = line.Place("at");
    if (std::ranges::find(points_, line.Name()) != points_.end())
        throw DataError("there is another point " + line.Name() + " above");
    // At throws by itself where the ground isn't loaded or the colour here has no meaning yet.
    if (ground_.At(point.place).isWall) throw DataError("nobody can stand at the point " + line.Name());
    // The index of a point becomes a level in the road point table, where kNone means no point, so
    // no index may reach it.
    if (points_.size() == scene::BlockLevelMap::kNone) throw DataError("a map can't have more points");
    // Both lists grow together, after all checks, so that an index from FindPoint fits
    // file_.roads->points too.
    points_.push_back(line.Name());
    file_.roads->points.push_back(point);
}

int MapMaker::FindPoint(const std::string& name) const {
    const auto found = std::ranges::find(points_, name);
    if (found == points_.end()) throw DataError("there is no point " + name + " above");
    return static_cast<int>(found - points_.begin());
}

void MapMaker::AddRoad(Line& line) {
    scene::RoadPointData::Road road{FindPoint(line.Name(0)), FindPoint(line.Name(1)),
                                    std::make_shared<scene::RoadPath>()};
    if (line.Has("by")) {
        const std::vector<float> places = line.Numbers("by", 2);
        if (places.size() % 2 != 0) throw DataError("by wants an x and a z for each place");
        // The path holds only the places between the two ends: "1,2,3,4" gives 1, 2 and 3, 4.
        for (std::size_t i = 0; i < places.size(); i += 2) road.path->points.push_back({places[i], places[i + 1]});
    }
    Vector2 last = file_.roads->points[static_cast<std::size_t>(road.from)].place;
    // std::exchange hands over the previous place and moves `last` on to this one. From 0, 0 by 3,
    // 4 to 3, 10 the length is 5 here and 11 with the last stretch below; without by= it is the
    // straight distance.
    for (Vector2 place : road.path->points) road.path->length += engine::Distance(std::exchange(last, place), place);
    road.path->length += engine::Distance(last, file_.roads->points[static_cast<std::size_t>(road.to)].place);
    file_.roads->roads.push_back(std::move(road));
}

}  // namespace sample
