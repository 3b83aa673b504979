/*
 * Builds the package of a map from its text, for 3D maps and for flat ones. MakeMap finds the
 * map's row in the table, whose kind decides between IslandMaker and ChartMaker, and the maker
 * fills the file that it was given. Each line goes through Read, which handles the words of its
 * own kind and passes others on to MapMaker. Lines take effect in their order: actions need the
 * things and areas above them, and woods and grass see the ground as it is by then. Finish does
 * what needs all things, such as the trees of boxes and the removal of blocks that aren't used.
 */
#include "packer/Maps.h"

#include <algorithm>
#include <random>

#include "engine/log/Error.h"
#include "packer/MapMaker.h"
#include "packer/MapMerges.h"
#include "packer/Names.h"
#include "render/info/DisplayInfo.h"
#include "scene/package/SceneConfig2D.h"
#include "scene/package/SceneDataFile3D.h"

namespace sample {
namespace {

using engine::DataError;
using engine::Vector2;
using engine::Vector3;
using resource::ResType;
using scene::DisplayInfoPtr;

/// The room that a thing takes on its map, from its box as it is before it is placed, turned and sized.
engine::Bounds BoundsOf(const render::DisplayInfo& thing, const engine::Bounds& box) {
    // The position, angles and scale must be set before this is called, as a later change doesn't
    // reach the bounds.
    return box.Transformed(
        engine::Matrix4x4::TRS(thing.m_pos, engine::Quaternion::Euler(thing.m_euler), thing.m_scale));
}

// ---- 3D maps ----

class IslandMaker : public MapMaker {
public:
    // The same file is kept twice: MapMaker sees what both kinds have, and island_ reaches the
    // blocks of 3D maps. Both are references, so the file must outlive the maker.
    IslandMaker(const Sources& sources, const Numbers& numbers, const scene::MapInfo& map, scene::SceneDataFile3D& file)
        : MapMaker(sources, numbers, map, file), island_(file), merges_(sources, numbers) {}

private:
    using Reader = void (IslandMaker::*)(Line&);
    struct Word {
        const char* word;
        Reader read;
    };

    bool Read(Line& line) override {
        static constexpr Word kWords[] = {{"wood", &IslandMaker::AddWood},       {"single", &IslandMaker::AddSingle},
                                          {"grass", &IslandMaker::AddGrass},     {"item", &IslandMaker::AddItem},
                                          {"area", &IslandMaker::AddArea},       {"light", &IslandMaker::SetLight},
                                          {"lamp", &IslandMaker::AddLamp},       {"follow", &IslandMaker::SetFollow},
                                          {"ambient", &IslandMaker::SetAmbient}, {"fog", &IslandMaker::SetFog},
                                          {"sky", &IslandMaker::SetSky},         {"camera", &IslandMaker::SetCamera},
                                          {"shadow", &IslandMaker::SetShadow},   {"effect", &IslandMaker::AddEffect}};
        // Comes before the table of words, because an indented line begins with the name of a
        // thing. A thing named "lamp" can thus be used in an area without being taken for the
        // word.
        if (line.Indent() > 0) return AddAction(line), true;
        const auto* known = std::ranges::find(kWords, line.Word(), &Word::word);
        if (known == std::end(kWords)) return MapMaker::Read(line);
        (this->*known->read)(line);
        return true;
    }

    // -- Things --

    void AddThing(Line& line) override {
        // The default box of 4,4,4 reaches from the ground up to 4 and 2 to each side of the
        // place, so the thing stands on the middle of its base. The box is turned and sized with
        // the thing.
        const DisplayInfoPtr thing = MakeThing(line, ResType::eModel);
        thing->m_eObjectType = line.Is("moves") ? core::ObjectType::eModelObject : core::ObjectType::eSceneObject3D;
        thing->m_pos = line.Point("at", map_.baseHeight);
        thing->m_euler = {0, line.Number("turn", 0), 0};
        const Vector3 box = line.Triple("box", {4, 4, 4});
        const bool isFar = line.Is("far");
        Place(thing, {.minDeviceLevel = line.Number<int>("level", 0)},
              BoundsOf(*thing, {{0, box.y / 2, 0}, box * 0.5f}), isFar);
    }

    // All things of a 3D map come through here, merged ones included. Objects and static info grow
    // together, so that an index means the same thing in both. Only near things get a box, which
    // makes the index of a box that of a near object as well.
    void Place(const DisplayInfoPtr& thing, const scene::EntityExtendRecord& record, const engine::Bounds& bounds,
               bool isFar = false) {
        thing->m_boundsCenter = bounds.center;
        thing->m_boundsSize = bounds.Size();
        auto& list = isFar ? island_.farEntities->objects : island_.entities->objects;
        // Before the push, the size of the list is the index that the thing is about to get.
        Remember(thing->m_strName, {isFar, static_cast<int>(list.size())});
        list.push_back(thing);
        (isFar ? island_.staticInfo->far : island_.staticInfo->near).push_back(record);
        if (!isFar) boxes_.push_back(bounds);
    }

    static MergedLook ReadLook(Line& line) {
        return {.mesh = line.Name(),
                .texture = line.Text("texture"),
                .shader = line.Text("shader", "Hidden/merge/static/diffuse"),
                .isLit = line.Is("lit")};
    }

    // In 10000 steps, from least up to just below most. With 0 and 360, a draw of 2500 gives 90.
    float Random(float least, float most) {
        return least + (most - least) * static_cast<float>(random_() % 10000) / 10000;
    }

    // Tries random places until enough of them lie on the chosen ground, outside walls and far
    // enough from each other. It throws when they don't fit, so a wood never has fewer copies than
    // its line says.
    void AddWood(Line& line) {
        MergedLook look = ReadLook(line);
        // ReadLook has filled in the shader for copies without lights. Asking again with another
        // default changes only that, and a shader given in the line still wins.
        if (look.isLit) look.shader = line.Text("shader", "Hidden/merge/scenelight/shadow_branch_opaque");
        const scene::TerrainTypeId on = ReadTerrainType(line.Text("on"));
        const Vector2 from = line.Has("from") ? line.Place("from") : Vector2{},
                      to = line.Has("to") ? line.Place("to")
                                          : Vector2{static_cast<float>(map_.width), static_cast<float>(map_.height)};
        const std::vector<float> sizes = line.Has("size") ? line.Numbers("size", 2, 2) : std::vector<float>{1, 1};
        const float gap = line.Number("gap", 1);
        const int count = line.Number<int>("count");
        if (count < 1) throw DataError("count is 1 at least");
        const bool isWall = line.Is("wall");
        std::vector<Vector2> places;
        constexpr int kMostMisses = 100'000;  // in a row: there is no room left
        int misses = 0;
        // Stops at 200 attempts for each copy, or earlier after a long run of misses, which can
        // only happen with more than 500 copies. The product is taken in 64 bits, as a large count
        // times 200 doesn't fit an int.
        for (std::int64_t attempt = 0;
             attempt < std::int64_t{count} * 200 && std::cmp_less(places.size(), count) && misses < kMostMisses;
             ++attempt, ++misses) {
            // The braces fix the order of the draws, x before z. As arguments in parentheses they
            // could be drawn in either order, and the same text could give another map.
            const Vector2 place{Random(from.x, to.x), Random(from.y, to.y)};
            const MapGround::Kind& kind = ground_.At(place);
            if (kind.isWall || kind.type != on) continue;
            // Only the copies of this line are compared, so the gap doesn't hold between two
            // woods. The cost grows with the square of the count.
            if (std::ranges::any_of(places, [&](Vector2 other) { return engine::Distance(place, other) < gap; }))
                continue;
            places.push_back(place);
            misses = 0;
            const float size = Random(sizes[0], sizes[1]);
            // The y of a place on the ground is z on the map. One size serves all three axes, so
            // copies keep their proportions.
            merges_.Add(look, {.position = {place.x, map_.baseHeight, place.y},
                               .scale = {size, size, size},
                               .rotation = engine::Quaternion::Euler({0, Random(0, 360), 0})});
            // Half the width at the copy's own size: a mesh 3 wide at size 2 gives a radius of 3.
            // This changes the ground while the loop runs, so it can affect the next attempts and
            // the lines below.
            if (isWall) ground_.AddWall(place, size * merges_.HalfWidth(look.mesh));
        }
        if (std::cmp_less(places.size(), count))
            throw DataError("only " + std::to_string(places.size()) + " find room there");
    }

    void AddSingle(Line& line) {
        const float size = line.Number("size", 1);
        // Neither the ground nor other copies are looked at here, so a single copy may stand
        // anywhere.
        merges_.AddSingle(ReadLook(line), {.position = line.Point("at", map_.baseHeight),
                                           .scale = {size, size, size},
                                           .rotation = engine::Quaternion::Euler({0, line.Number("turn", 0), 0})});
    }

    void AddGrass(Line& line) {
        scene::TerrainDetailData& detail = island_.plants->detail;
        // There is one detail block for all grass, so the distance and the wind of the last grass
        // line hold for every layer.
        detail.detailDistance = detail.secondDistance = line.Number<int>("seen", 30);
        detail.facesAnywhere = true;
        detail.terrain.wavingGrassAmount = line.Number("wind", 0.3f);
        detail.terrain.wavingGrassSpeed = detail.terrain.wavingGrassStrength = 0.5f;
        detail.terrain.detailWidth = map_.width;
        detail.terrain.detailHeight = map_.height;

        scene::TerrainGrassLayer layer;
        // Each grass line adds one layer here and one map of blades at the end, so both lists have
        // the same order.
        layer.textureName = line.Name();
        layer.textureResourceId = numbers_.Resource(ResType::eTex, line.Name());
        const std::vector<float> widths = line.Numbers("width", 2, 2), heights = line.Numbers("height", 2, 2);
        layer.minWidth = widths[0], layer.maxWidth = widths[1];
        layer.minHeight = heights[0], layer.maxHeight = heights[1];
        layer.noiseSpread = 0.1f;
        layer.healthyColor = line.Color("healthy", engine::kWhite);
        layer.dryColor = line.Color("dry", layer.healthyColor);
        detail.terrain.layers.push_back(layer);

        const scene::TerrainTypeId on = ReadTerrainType(line.Text("on"));
        const int count = line.Number<int>("count", 2);
        // The rows run along x, so the cell x,z is at x * height + z: on a map 100 high, cell 2,5
        // has entry 205. The loops must keep this nesting.
        scene::DetailLayerMap blades{.rows = map_.width, .columns = map_.height};
        for (int x = 0; x < map_.width; ++x)
            for (int z = 0; z < map_.height; ++z) {
                // Asks for the middle of the cell, not for its corner, which it shares with its
                // neighbours.
                const MapGround::Kind& kind = ground_.At({static_cast<float>(x) + 0.5f, static_cast<float>(z) + 0.5f});
                blades.blades.push_back(kind.type == on && !kind.isWall ? count : 0);
            }
        detail.maps.push_back(std::move(blades));
    }

    // -- What happens --

    void AddItem(Line& line) {
        scene::InteractiveItem item{.itemId = line.NumberedName(), .boxSize = line.Triple("size", {1, 1, 1})};
        // Item numbers are unique on a map, so a second item with the same number stops the
        // reading.
        if (std::ranges::find(island_.items->items, item.itemId, &scene::InteractiveItem::itemId) !=
            island_.items->items.end())
            throw DataError("there is another item " + line.Name() + " above");
        // The box sits exactly on its item and turns with it; only its size is set apart.
        item.position = item.boxCenter = line.Point("at", map_.baseHeight);
        item.rotation = item.boxRotation = engine::Quaternion::Euler({0, line.Number("turn", 0), 0});
        item.pickWeight = line.Number<int>("weight", 20);
        island_.items->items.push_back(item);
    }

    void AddArea(Line& line) {
        const Vector2 from = line.Place("from"), to = line.Place("to");
        // The corners go row by row, not around: from 1,2 to 5,6 they are 1,2, then 5,2, then 1,6,
        // then 5,6. FitCorners comes after them, as it works on what they hold.
        scene::TriggerArea area{.corners = {from, {to.x, from.y}, {from.x, to.y}, to}};
        area.FitCorners();
        island_.triggers->areas.push_back(std::move(area));
    }

    // Belongs to the last area above, even if other lines stand between them. The thing must come
    // earlier too, as its index is looked up right away.
    void AddAction(Line& line) {
        if (island_.triggers->areas.empty()) throw DataError("only what happens in an area stands further right");
        const ThingPlace thing = Find(line.Word());
        // Only the index for the thing's own list is set. The other one keeps its default.
        scene::TriggerAction action;
        (thing.isFar ? action.farIndex : action.nearIndex) = thing.index;
        if (line.Is("hide")) action.visibility = scene::TriggerAction::Visibility::eHideInside;
        // Comes after "hide", so it wins where a line has both.
        if (line.Is("show")) {
            action.visibility = scene::TriggerAction::Visibility::eShowInside;
            auto& list = thing.isFar ? island_.farEntities->objects : island_.entities->objects;
            list[static_cast<std::size_t>(thing.index)]->m_bVisible = false;  // nobody is inside at first
        }
        action.hasEvent = line.Has("enter");
        // The event for leaving is read only together with the one for entering.
        if (action.hasEvent) action.event = {.enterEvent = Event(line, "enter"), .leaveEvent = Event(line, "leave")};
        island_.triggers->areas.back().actions.push_back(action);
    }

    int Event(Line& line, const char* setting) const {
        // The name is checked against the known events first, so that an unknown one gets this
        // message before the setting is read as a number.
        if (!numbers_.events.contains(line.Text(setting))) throw DataError("there is no event " + line.Text(setting));
        return line.Number<int>(setting);
    }

    // -- Light and picture --

    void SetLight(Line& line) {
        const bool isForFigures = line.Name() == "figures";
        if (!isForFigures && line.Name() != "scenery") throw DataError("there is light for figures and for scenery");
        // Each of the two lights exists once, so a second line for the same one replaces all its
        // values, with defaults for what it leaves out.
        scene::DirectionalLightData& light = isForFigures ? *island_.figureLight : *island_.sceneryLight;
        light.light.color = line.Color("color", engine::kWhite);
        light.light.intensity = line.Number("intensity", 1);
        light.direction = line.Triple("angles", {50, -30, 0});
    }

    void AddLamp(Line& line) {
        // Unlike the other lights, lamps add up, one for each line. The mask -1 has every bit set.
        island_.pointLights->lights.push_back({.light = {.color = line.Color("color", engine::kWhite),
                                                         .intensity = line.Number("intensity", 1),
                                                         .cullingMask = -1},
                                               .range = line.Number("range", 10),
                                               .position = line.Point("at", map_.baseHeight)});
    }

    void SetFollow(Line& line) {
        scene::SceneLight& light = *island_.objectLight;
        // Only this line switches the light on.
        light.enabled = true;
        light.color = line.Color("color", engine::kWhite);
        light.range = line.Number("range", 5);
        light.intensity = line.Number("intensity", 1);
        light.offset = line.Triple("at", {0, 2, 0});
    }

    void SetAmbient(Line& line) {
        scene::RenderSetting& settings = *island_.rendering;
        settings.ambientLight = line.Color("color", engine::kWhite);
        // Sides and ground take the main colour unless they have their own, so one colour is
        // enough for an even light.
        settings.ambientEquator = line.Color("sides", settings.ambientLight);
        settings.ambientGround = line.Color("below", settings.ambientLight);
        settings.ambientIntensity = line.Number("intensity", 1);
        settings.ambientMode = line.Number<int>("mode", 3);
        // Fog and ambient light share one block and one flag. Either line keeps the whole block,
        // and what belongs to the other then stays at its defaults.
        hasRendering_ = true;
    }

    void SetFog(Line& line) {
        scene::RenderSetting& settings = *island_.rendering;
        settings.fog = true;
        settings.fogColor = line.Color("color", engine::kWhite);
        settings.fogStart = line.Number("from", 10);
        settings.fogEnd = line.Number("to", 100);
        settings.fogDensity = line.Number("density", 0.02f);
        settings.fogMode = line.Number<int>("mode", 1);
        hasRendering_ = true;
    }

    void SetSky(Line& line) {
        island_.sky->name = line.Name();
        // The name for no sky gets 0 without a lookup, as it isn't a material. The block is still
        // kept, so this differs from a map without a sky line.
        island_.sky->resourceId =
            line.Name() == scene::SkyBoxData::kNoSky ? 0 : numbers_.Resource(ResType::eMaterial, line.Name());
        island_.sky->clearMode = line.Number<int>("clear", 1);
        hasSky_ = true;
    }

    void SetCamera(Line& line) {
        scene::CameraData& camera = *island_.camera;
        camera.fieldOfView = line.Number("view", 45);
        camera.nearClip = line.Number("near", 0.3f);
        camera.farClip = line.Number("far", 100);
        camera.background = line.Color("color", engine::kBlack);
        camera.rotation = line.Triple("angles", {});
        hasCamera_ = true;
    }

    void SetShadow(Line& line) {
        const Vector3 to = line.Triple("to", {0, -1, 0});
        // The fourth number isn't part of the direction: it carries the height of the ground.
        island_.shadow->direction = {to.x, to.y, to.z, map_.baseHeight};
    }

    void AddEffect(Line& line) {
        scene::ExtendInfoList effect{.worldType = line.Number<int>("world", 0), .effectKind = line.NumberedName()};
        // The names of the items aren't checked against a list here; each becomes an item with its
        // number.
        for (const auto& [name, value] : line.Others()) effect.items.push_back({name, line.Number(name)});
        island_.postEffects->effects.push_back(std::move(effect));
    }

    void Finish() override {
        // Merged copies must become things before the tree is built, as Place adds their boxes.
        // They come after all lines, so the indexes that actions already hold don't shift.
        std::vector<MapMerges::Thing> merged;
        island_.merges->set = merges_.Make(merged);
        for (const MapMerges::Thing& each : merged) {
            auto thing = std::make_shared<render::DisplayInfo>();
            // Named after their texture, so several of them can have the same name. No line is
            // left that could look one up.
            thing->m_strResName = thing->m_strName = each.texture;
            thing->m_uResID = numbers_.Resource(ResType::eTex, each.texture);
            thing->m_eResType = ResType::eTex;
            thing->m_eObjectType = core::ObjectType::eSceneObject3D;
            thing->m_eRenderLayer = core::RenderLayer::eSceneLayer;
            thing->m_eCameraLayer = core::CameraLayer::eCL_SceneModel;
            Place(thing, each.record, each.bounds);
        }
        // Built once all near things are placed. A box added later would be missing from it.
        island_.tree->root = scene::BlockTreeNode::Build(boxes_);

        scene::TerrainDetailData& grass = island_.plants->detail;
        island_.plants->enabled = !grass.maps.empty();
        // A square with one sample more than the longer side has cells: a map of 100 by 80 gets
        // 101 * 101, which is 10201.
        if (island_.plants->enabled)
            grass.samples.resize(static_cast<std::size_t>((std::max(map_.width, map_.height) + 1) *
                                                          (std::max(map_.width, map_.height) + 1)));
        // Fills the file from the ground, after all walls of woods are in it. The number of areas
        // is read only after that.
        MapMaker::Finish();
        island_.areas->areaCount = static_cast<std::uint16_t>(ground_.AreaCount());
        // What nobody has chosen is left to the client.
        const std::pair<bool, const data::DataBlock*> optional[] = {
            {hasRendering_, island_.rendering.get()}, {hasSky_, island_.sky.get()},
            {hasCamera_, island_.camera.get()},       {false, island_.heights.get()},
            {false, island_.heightMap.get()},         {false, island_.groups.get()}};
        // The three blocks with a fixed false go from every map made here, while the others stay
        // if a line has set their flag.
        for (const auto& [isChosen, block] : optional)
            if (!isChosen) island_.RemoveBlock(static_cast<std::size_t>(block->GetId().Identity));
    }

    scene::SceneDataFile3D& island_;
    MapMerges merges_;
    // Starts from the default seed, so the same text gives the same woods each time. All woods
    // draw from it in turn, so a change to one also moves those below it.
    std::mt19937 random_;
    // Of near things only, in the order of the near objects.
    std::vector<engine::Bounds> boxes_;
    bool hasRendering_ = false, hasSky_ = false, hasCamera_ = false;
};

// ---- Flat maps ----

class ChartMaker : public MapMaker {
public:
    ChartMaker(const Sources& sources, const Numbers& numbers, const scene::MapInfo& map, scene::SceneConfig2D& file)
        : MapMaker(sources, numbers, map, file), chart_(file) {}

private:
    // A second "paper" or "cut" line replaces the first. Things take their default box from the
    // cut as it is when their line is read, so "cut" belongs above them.
    bool Read(Line& line) override {
        if (line.Word() == "paper") {
            chart_.background->image = MakeThing(line, ResType::eTex);
            chart_.background->image->m_eObjectType = core::ObjectType::eSceneBackground2D;
            chart_.background->extend.layerKind = core::SceneLayer2DKind::eFarEntity;
        } else if (line.Word() == "cut") {
            chart_.cut->cutSize = line.NumberedName();
            if (chart_.cut->cutSize < 1) throw DataError("cut is 1 at least");
        } else {
            return MapMaker::Read(line);
        }
        return true;
    }

    void AddThing(Line& line) override {
        // Without a kind it is terrain, which is made from a texture; an object is made from a
        // model.
        const bool isObject = line.Has("kind") && line.Choice("kind", {"terrain", "object"}) == 1;
        const DisplayInfoPtr thing = MakeThing(line, isObject ? ResType::eModel : ResType::eTex);
        thing->m_eObjectType = isObject ? core::ObjectType::eSceneObject2D : core::ObjectType::eTerrainObject2D;
        const Vector2 at = line.Place("at");
        thing->m_pos = {at.x, at.y, 0};
        thing->m_euler = {0, 0, line.Number("turn", 0)};
        // The side of one cut piece in units of the map: a cut of 256 at a scale of 100 gives
        // 2.56.
        const float cut = static_cast<float>(chart_.cut->cutSize) / chart_.cut->scale;
        const Vector3 box = line.Triple("box", {cut, cut, 0});
        // The box starts at the thing's place and reaches right and up, so the place is its lower
        // left corner before turning. On 3D maps it is the middle of the base.
        const engine::Bounds bounds = BoundsOf(*thing, {box * 0.5f, box * 0.5f});
        thing->m_boundsCenter = bounds.center;
        thing->m_boundsSize = bounds.Size();

        auto layer = core::SceneLayer2DKind::eSceneEntity;
        // The place in this list is cast to the layer, so the names must keep the order of
        // SceneLayer2DKind. The layer "far" is another matter than the switch "far" below, which
        // chooses the list.
        if (line.Has("layer"))
            layer = static_cast<core::SceneLayer2DKind>(
                line.Choice("layer", {"far", "terrain", "scene", "default", "top"}));
        // Done after the bounds were taken, so they stay at a depth of 0.
        if (layer == core::SceneLayer2DKind::eFarEntity) thing->m_pos.z = -1;  // before the paper
        const bool isFar = line.Is("far");
        auto& list = isFar ? chart_.farEntities->objects : chart_.entities->objects;
        // As on 3D maps, the objects and their static info must grow together, and the index is
        // the size before the push.
        Remember(thing->m_strName, {isFar, static_cast<int>(list.size())});
        list.push_back(thing);
        (isFar ? chart_.staticInfo->far : chart_.staticInfo->near).push_back({.layerKind = layer});
        // Depth is dropped here, since the tree divides the map only by x and height.
        if (!isFar) boxes_.push_back({bounds.Min().x, bounds.Min().y, bounds.Size().x, bounds.Size().y});
    }

    void Finish() override {
        scene::QuadTreeNode2D& root = chart_.tree->root;
        root.size = {static_cast<float>(map_.width), static_cast<float>(map_.height)};
        // Every near thing starts in the root, by its index among the near objects. The size and
        // the ids must be there before Subdivide, which works from them and from the boxes.
        for (std::size_t i = 0; i < boxes_.size(); ++i) root.entityIds.push_back(static_cast<std::uint16_t>(i));
        root.Subdivide(boxes_);
        MapMaker::Finish();
        // Asked only after MapMaker::Finish has filled the file, as the table may come from there.
        if (!chart_.roadPointOfCell->hasTable)
            chart_.RemoveBlock(static_cast<std::size_t>(chart_.roadPointOfCell->GetId().Identity));
    }

    scene::SceneConfig2D& chart_;
    std::vector<engine::Rect> boxes_;
};

/// The row of the table of maps that names the package.
std::shared_ptr<const scene::MapInfo> FindRow(const Sources& sources, int resourceId) {
    constexpr const char* kMaps = "tables/game/map.csv";
    scene::MapTable table;
    table.LoadFromText(sources.ReadTable(kMaps));
    // The first column gives the key of a row, by which the row is then fetched. Rows that give
    // nothing are passed over, and the first match wins.
    for (int row = 0; row < table.GetRowCount(); ++row)
        if (const auto map = table.GetRow(table.Csv()->GetIntData(row, 0)); map && map->sceneConfigId == resourceId)
            return map;
    throw DataError(std::string(kMaps) + " has no map with the scenecfg " + std::to_string(resourceId));
}

}  // namespace

core::Bytes MakeMap(const Sources& sources, std::string_view text, int resourceId, const Numbers& numbers) {
    // Held until the end, because the makers keep only a reference to the row.
    const auto map = FindRow(sources, resourceId);
    if (map->kind == scene::MapKind::eDefault2D) {
        if (map->value5 == 0) throw DataError("tables/game/map.csv: a flat map needs 1 in the column value5");
        scene::SceneConfig2D file(*map);
        return ChartMaker(sources, numbers, *map, file).Make(text);
    }
    // Every kind other than eDefault2D is built as a 3D map.
    scene::SceneDataFile3D file(*map);
    return IslandMaker(sources, numbers, *map, file).Make(text);
}

}  // namespace sample
