// uses: element/flight element/play object/registry render/scenery resource/registry resource/template core/parallel

#include <algorithm>
#include <cmath>

#include <benchmark/benchmark.h>

#include "World.h"
#include "core/containers/PoolSingleton.h"
#include "element/data/ElementFile.h"
#include "element/flight/BasicFlyTrack.h"
#include "element/flight/Types.h"
#include "element/play/ElementCombine.h"
#include "element/play/ElementTrackFactory.h"
#include "element/play/ObjectTrack.h"
#include "engine/graphics/Primitives.h"
#include "resource/template/TemplateWriter.h"

namespace {

using namespace element;

// kSpark is the resource that the tracks name and that Effects adds. If the two differed, the
// tracks would ask for something that isn't there.
constexpr int kElements = 5000, kTracks = 4, kSpark = 412;

/// Shows its spark at once.
class SparkTrack : public ObjectTrack {
public:
    using ObjectTrack::ObjectTrack;
    bool Begin() override { return CreateObject({.resId = Record<ObjectTrackData>().ResId}); }
};

std::shared_ptr<ElementData> MakeElement(int id, int tracks) {
    // Comes first because TrackData::Create is asked for this type a few lines below. It runs
    // again with every element.
    RegisterTrack<SparkTrack, AttachBoneTrackData>(ElementTrackType::eAttachPos);
    const auto element = std::make_shared<ElementData>();
    element->Id = id;
    element->Name = "spark " + std::to_string(id);
    for (int i = 0; i < tracks; ++i) {
        const auto track =
            std::dynamic_pointer_cast<AttachBoneTrackData>(TrackData::Create(ElementTrackType::eAttachPos));
        track->EndTime = 1;
        track->ResId = kSpark;
        track->ResName = "spark";
        element->Tracks.push_back(track);
    }
    // Keeps one entry for each track, so it has to follow the loop that adds them.
    element->FrameKeys.resize(element->Tracks.size());
    return element;
}

// ---- A file with 5,000 elements, and the same values without records ----

core::SharedBytes MakeFile() {
    // 5,000 elements with four tracks each, so 20,000 track records go into the file.
    ElementFile file;
    for (int i = 0; i < kElements; ++i) file.elements.push_back(MakeElement(i, kTracks));
    core::QelmarStream stream;
    file.Save(stream);
    return stream.DetachMemoryStream();
}

void ReadElements(benchmark::State& state) {
    const core::SharedBytes bytes = MakeFile();
    for (auto _ : state) {
        core::QelmarStream stream(bytes, true);
        // The file lives for one iteration, so the time covers building all its records and also
        // freeing them.
        ElementFile file;
        benchmark::DoNotOptimize(file.Load(stream));
    }
}
BENCHMARK(ReadElements)->Unit(benchmark::kMillisecond);

// The lower bound for ReadElements: the same bytes go through the same stream calls, but each
// value is dropped as soon as it is read.
void ReadElementValues(benchmark::State& state) {
    const core::SharedBytes bytes = MakeFile();
    for (auto _ : state) {
        core::QelmarStream stream(bytes, true);
        // Each letter stands for one read: i an int, f a float, b a bool, and anything else a
        // string. So "isi" reads an int, a string and an int.
        const auto read = [&stream](const char* kinds) {
            for (; *kinds; ++kinds) switch (*kinds) {
                    case 'i':
                        benchmark::DoNotOptimize(stream.ReadInt());
                        break;
                    case 'f':
                        benchmark::DoNotOptimize(stream.ReadFloat());
                        break;
                    case 'b':
                        benchmark::DoNotOptimize(stream.ReadBool());
                        break;
                    default:
                        benchmark::DoNotOptimize(stream.ReadString());
                }
        };
        read("isi");
        for (int i = 0; i < kElements; ++i) {
            // An element is 15 values, then 28 for each of its four tracks, one int, and a string
            // and a bool for each track: 15 + 112 + 1 + 8 = 136 reads.
            read("sissfbibbbbbbfi");
            for (int track = 0; track < kTracks; ++track) read("siffbiiiibbbbisbbfffbibibbfb");
            read("i");
            for (int track = 0; track < kTracks; ++track) read("sb");
        }
        // The letters above repeat the layout that Save writes and have to change along with it.
        // Bytes left over show that the two have drifted apart, and then the time would compare
        // different work.
        if (stream.GetRemaining() != 0) state.SkipWithError("these are other values");
    }
}
BENCHMARK(ReadElementValues)->Unit(benchmark::kMillisecond);

// ---- An element that shows an effect out of the cache, and that effect alone ----

/// As in the client, records are used again.
struct Pools {
    core::PoolSingleton pools;
};

// Pools is the first base, so the pools exist before the World is built and outlive it, since
// bases are destroyed in reverse order.
class Effects : Pools, public bench::World {
public:
    Effects() {
        // Registered here so that it is in place before a benchmark calls
        // ElementCombineParam::Take.
        pools.RegisterPool(core::PoolObjectType::eElementLocation, core::MakePool<ElementCombineParam>(512));
        resource::TemplateWriter writer;
        writer.AddRenderer(writer.AddNode({.name = "spark"}), {.primitive = engine::Primitive::Cube});
        Add(kSpark, resource::ResType::eEffect, 0, writer.Write());
        // One effect is made, loaded over as many frames as it takes, and released. This keeps the
        // first load out of the measurements. The wait has no limit, so an effect that can't load
        // would hang here.
        const std::uint32_t first = Make();
        while (!std::static_pointer_cast<object::ObjectWrapper>(objects.GetFrameworkObject(first))->IsInited()) Frame();
        objects.ReleaseFrameworkObject(first);
    }
    // Returns the id that ReleaseFrameworkObject takes. It doesn't wait for loading; whoever needs
    // that runs frames until IsInited.
    std::uint32_t Make() { return objects.CreateFrameworkObject({}, objects.BuildResourceInfo(kSpark, {})); }
};

void MakeAndReleaseEffect(benchmark::State& state) {
    Effects world;
    for (auto _ : state) {
        const std::uint32_t id = world.Make();
        // Only the object manager is updated, not a whole frame, so the rest of the world stays
        // out of the time.
        world.objects.SingletonUpdate(0, 0.1f);
        world.objects.ReleaseFrameworkObject(id);
    }
}
BENCHMARK(MakeAndReleaseEffect)->Unit(benchmark::kMicrosecond);

/// Beside the effect it makes what the caller wants, the combine and its track.
void PlayAndDeleteElement(benchmark::State& state) {
    Effects world;
    // One element with a single track, shared by all iterations. Only the combine that plays it is
    // made anew.
    const std::shared_ptr<const ElementData> element = MakeElement(1, 1);
    for (auto _ : state) {
        const auto combine = std::make_shared<ElementCombine>(1, ElementCombineParam::Take(), element);
        // Make, update and release follow each other as in MakeAndReleaseEffect, with the combine
        // in charge of the effect. The difference between the two times is therefore the price of
        // the combine and its track.
        combine->Advance(0.1f);
        world.objects.SingletonUpdate(0, 0.1f);
        combine->Destroy(true);
    }
}
BENCHMARK(PlayAndDeleteElement)->Unit(benchmark::kMicrosecond);

// ---- Flights after ships that move, and as many sparks that are put beside them ----

constexpr int kShips = 64, kShip = 401;
// At the speed of 1 that FlyAfterShips sets, a flight covers a thousandth of a unit in a step,
// against ships 100,000 units away.
constexpr float kStep = 0.001f;

class Harbour : public Effects {
public:
    Harbour() {
        resource::TemplateWriter writer;
        const int hull = writer.AddNode({.name = "ship"});
        writer.AddRenderer(writer.AddNode({.name = "mast", .parent = hull}), {.primitive = engine::Primitive::Cube});
        Add(kShip, resource::ResType::eModel, 0, writer.Write());
        // This row leads from display id 1 to the ship's model. It has to be in the table before
        // MakeFigure asks for that id.
        auto row = std::make_shared<object::ModelResInfo>();
        row->displayId = 1;
        row->modelResId = kShip;
        object::TableOf<object::DisplayConfigTable>()->AddInfo(row);
        // The source of every flight. It isn't among the ships, so MoveShips leaves it where it
        // is.
        keeper = MakeFigure();
        for (int i = 0; i < kShips; ++i) ships.push_back(MakeFigure());
        MoveShips();
    }
    // Runs frames until the figure is loaded, so the constructor ends with everything in place and
    // no loading falls into a benchmark.
    std::shared_ptr<object::DisplayObject> MakeFigure() {
        object::DisplayRequest request;
        request.m_nDisplayId = 1;
        const auto figure = objects.GetDisplayObject(objects.CreateDisplayObject(request, 0, "", {}));
        while (!figure->IsInited()) Frame();
        return figure;
    }
    /// So far away that no flight ever arrives, a tenth of a degree in each frame.
    void MoveShips() {
        constexpr float kDistance = 100000;
        // On a circle of radius 100,000 around the origin, a tenth of a degree is a move of about
        // 175 units. All ships share the one place.
        angle += engine::kDegToRad / 10;
        const engine::Vector3 place{std::sin(angle) * kDistance, 0, std::cos(angle) * kDistance};
        for (const auto& ship : ships) ship->GetRootNode()->SetPos(place);
    }

    // Finds only sparks that exist already, so call it after they have been made. It appends to
    // the list, so call it once for each world.
    void LoadSparks() {
        for (const auto& [id, element] : objects.GetFrameworkObjectMap(false)) {
            const auto spark = std::static_pointer_cast<object::ObjectWrapper>(element);
            // The map can hold other objects too, and the resource id tells the sparks from them.
            if (spark->GetResId() == kSpark) sparks.push_back(spark);
        }
        while (!std::ranges::all_of(sparks, &object::ObjectWrapper::IsInited)) Frame();
    }
    /// As drawing does.
    void ReadPlaces() const {
        // Asks each spark for its world matrix, so that whatever a transform puts off until it is
        // read is counted in both benchmarks alike.
        for (const auto& spark : sparks)
            benchmark::DoNotOptimize(spark->GetNode()->GetTransform().LocalToWorldMatrix());
    }

    std::shared_ptr<object::DisplayObject> keeper;
    std::vector<std::shared_ptr<object::DisplayObject>> ships;
    std::vector<std::shared_ptr<object::ObjectWrapper>> sparks;
    float angle = 0;
};

void PlaceSparksAtShips(benchmark::State& state) {
    Harbour world;
    for (int i = 0; i < kShips; ++i) world.Make();
    world.LoadSparks();
    for (auto _ : state) {
        world.MoveShips();
        // Pairs ships and sparks by index, so there have to be at least kShips sparks; the Make
        // calls above see to that. Which spark gets which ship doesn't matter, as the work is the
        // same.
        for (std::size_t i = 0; i < kShips; ++i) {
            engine::Vector3 place;
            world.ships[i]->GetRootNode()->GetPartPosition(core::eBoneName::eEffect, true, place);
            world.sparks[i]->SetPos(place);
        }
        world.ReadPlaces();
    }
}
BENCHMARK(PlaceSparksAtShips)->Unit(benchmark::kMicrosecond);

/// Each flight also asks for its figures, and finds its way anew with a root and a division.
void FlyAfterShips(benchmark::State& state) {
    Harbour world;
    // The flight types have to be registered before TrackData::Create is asked for one.
    RegisterFlightTracks();
    const auto track = std::dynamic_pointer_cast<BasicFlyTrackData>(TrackData::Create(ElementTrackType::eFly));
    track->ResId = kSpark;
    // The track, the element and the parameter of each combine all get the endless time, so that
    // none of the three limits ends a flight during the measurement.
    track->EndTime = ElementDataConst::kEndlessTime;
    track->InitialSpeed = 1;
    track->FaceDirection = false;  // nor do the others turn
    const auto element = std::make_shared<ElementData>();
    element->MaxPlayTime = ElementDataConst::kEndlessTime;
    element->Tracks = {track};
    element->FrameKeys.resize(1);
    std::vector<std::shared_ptr<ElementCombine>> flights;
    for (const auto& ship : world.ships) {
        const auto param = ElementCombineParam::Take();
        // Flights know both ends by display handle: they all start at the keeper, and each has a
        // ship of its own as its target.
        param->SourceId = world.keeper->GetDisplayHandle();
        param->TargetId = ship->GetDisplayHandle();
        param->MaxTime = ElementDataConst::kEndlessTime;
        flights.push_back(std::make_shared<ElementCombine>(1, param, element));
    }
    // A first step before LoadSparks, which can only collect and wait for sparks that are there.
    for (const auto& flight : flights) flight->Advance(kStep);
    world.LoadSparks();
    for (auto _ : state) {
        world.MoveShips();
        // A true result means that the flight is over. The benchmark then stops with an error, as
        // the iterations left would have fewer flights to move.
        for (const auto& flight : flights)
            if (flight->Advance(kStep)) return state.SkipWithError("it has arrived");
        world.ReadPlaces();
    }
}
BENCHMARK(FlyAfterShips)->Unit(benchmark::kMicrosecond);

}  // namespace
