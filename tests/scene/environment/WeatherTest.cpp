/*
 * Takes the weather of a map through places selected by name and checks rates, opacities,
 * positions and camera values at chosen moments. The fixture makes records and resource files,
 * writes the records to a stream and has the manager read them back. Going to a place selects it,
 * waits for its resources while time stands still, and then lets the seconds pass. Expectations
 * build on the state that earlier steps left, so the steps of a test can't change places. Some
 * tests drive a controller or a screen layer directly, without the manager's choice of places.
 */
#include <gmock/gmock.h>

#include "core/config/GameConfig.h"
#include "core/config/ScreenConfig.h"
#include "core/enums/GameTypes.h"
#include "engine/maths/Random.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/render/MeshRenderer.h"
#include "resource/components/ParticleSystemData.h"
#include "resource/components/Types.h"
#include "scene/environment/EnvironmentManager.h"
#include "scene/maps/SceneEngine.h"
#include "scene/package/Types.h"
#include "scene/tables/Types.h"
#include "scene/things/OnAMap.h"

namespace scene {
namespace {

using core::ScreenConfig;
using engine::Vector2;
using engine::Vector3;

// A base of its own, named first, so that the types are registered before OnAMap and the fixture's
// members are built.
struct KnownMaps {
    KnownMaps() {
        RegisterPackageTypes();
        RegisterTableTypes();
    }
};

/// Places that differ in their weather alone. One selects them as if each were a map.
class Weather : KnownMaps, public OnAMap {
protected:
    static constexpr int kRain = 470, kHail = 471, kDrops = 472, kFrost = 473;

    // Effects and textures get their files first, then come the records that name them. The two
    // "lost" places refer to kNothing, which gets no file here, so that going there tries a
    // resource that can't be had.
    Weather() {
        resource::RegisterComponentTypes();
        AddEffect(kRain);
        AddEffect(kHail);
        AddTexture(kDrops);
        AddTexture(kFrost);
        manager.InitSingleton();

        AddWorld("rain", kRain, 40);
        AddWorld("downpour", kRain, 80);
        AddWorld("hail", kHail, 20);
        AddWorld("lost effect", kNothing, 20);
        AddScreen("drops", kDrops);
        AddScreen("frost", kFrost);
        AddScreen("lost picture", kNothing);
        const auto low = std::make_shared<CameraEnvironmentRecord>();
        low->angle = 10, low->rotation = 0, low->distance = 5;
        data.records["low"] = low;
        // Each record becomes a place of the same name with that weather alone. "dry" is a known
        // place without weather, which differs from a name that isn't in areaMaps at all: there
        // the manager gives up everything it holds.
        for (const auto& [name, record] : data.records) data.areaMaps[name].defaultNames = {name};
        data.areaMaps["dry"];
        data.areaMaps["all"].defaultNames = {"rain", "hail", "drops", "frost", "low"};
        Load(data);
    }
    // The manager ends first, and the steps after it give what it let go of time to be cleared
    // before the base is torn down.
    ~Weather() override {
        manager.UnInitSingleton();
        Steps(4);
    }

    // Builds a template with a root such as "effect470" and a particle system below it. Falling()
    // reads the number from the root's name, so the prefix must keep its six letters.
    void AddEffect(int id) {
        resource::TemplateWriter writer;
        const int root = writer.AddNode({.name = "effect" + std::to_string(id)});
        resource::ParticleSystemConstructor drops;
        writer.AddComponent(writer.AddNode({.name = "drops", .parent = root}), drops);
        Add(id, nullptr, "", resource::ResType::eEffect)->m_ResExr = 1;
        resource::s_files[table->GetResInfo(id)->GetFullUrl()] = writer.Write();
    }
    void AddWorld(const std::string& name, int effect, float rate) {
        const auto record = std::make_shared<WorldWeatherRecord>();
        record->effectName = "effect";
        record->effectId = effect;
        record->emissionRate = rate;
        record->height = 3;
        data.records[name] = record;
    }
    void AddScreen(const std::string& name, int texture) {
        const auto record = std::make_shared<ScreenWeatherRecord>();
        record->textureName = "texture";
        record->textureId = texture;
        record->animation = EnvironmentAnimType::eScroll;
        // Of the two pictures the drops alone scroll, which the test of fading checks by the
        // texture's wrap mode.
        record->scrolls = texture == kDrops;
        record->placement = {0, 0, 1.5f, 1};
        data.records[name] = record;
    }
    // Goes through bytes, as a real file does. A change to data therefore reaches the manager with
    // the next Load and not before.
    bool Load(EnvironmentData& weather) {
        core::QelmarStream stream;
        weather.Transfer(stream);
        core::QelmarStream file(*stream.GetMemoryStream());
        return manager.Load(file);
    }

    // Time passes first, so that the manager is updated with the clock as it stands after those
    // seconds. The step of zero length lets that update take effect without adding time.
    void Blow(float seconds) {
        Step(seconds);
        manager.SingletonUpdate(static_cast<float>(now), seconds);
        Step(0);
    }
    template <class F>
    void ForEachResource(F use) {
        for (const auto kind : {resource::ResType::eEffect, resource::ResType::eTex})
            for (const auto& [id, item] : resources->GetManager(kind)->GetLoadedResources()) use(*item);
    }
    // With nothing requested yet this is true as well, so callers have the manager or layer update
    // at least once before they rely on it.
    bool AreLoaded() {
        bool areLoaded = true;
        ForEachResource([&](const resource::ResourceItem& item) {
            areLoaded = areLoaded && item.LoadState() >= resource::ResLoadState::eLoaded;
        });
        return areLoaded;
    }
    /// The weather of that place, once all of it is loaded, so long after its begin.
    void GoTo(const std::string& place, float seconds) {
        // The first Blow(0) makes the manager ask for what the place needs. The updates while it
        // loads pass zero seconds, so a slow load takes nothing from the fade, and the given
        // seconds count from the moment all is there.
        manager.SelectAreaMap(place);
        Blow(0);
        StepUntil([&] {
            manager.SingletonUpdate(static_cast<float>(now), 0);
            return AreLoaded();
        });
        Blow(seconds);
    }

    /// "470:40 " for each copy of an effect that can be seen, and its rate.
    static std::string Falling() {
        std::vector<std::string> all;
        // Inactive systems are left out, among them the templates that copies are made of. The
        // texts are sorted, so the result doesn't depend on the order in which objects are found.
        for (const auto* drops : engine::FindActiveComponents<engine::ParticleSystem>())
            all.push_back(drops->GetTransform().Parent()->GetNode().name.substr(6) + ":" +
                          std::to_string(std::lround(drops->emission.rateOverTime.constantMax)) + " ");
        std::ranges::sort(all);
        std::string text;
        for (const std::string& each : all) text += each;
        return text;
    }
    /// How much one sees of each picture, in percent.
    static std::vector<int> Pictures() {
        std::vector<int> all;
        // Panes are told from other renderers by their name. A picture that has gone leaves no
        // entry, so an empty list means that none is in view, not that one stands at 0.
        for (const auto* pane : engine::FindActiveComponents<engine::MeshRenderer>())
            if (pane->GetNode().name.starts_with("ScreenEffect"))
                all.push_back(static_cast<int>(std::lround(pane->SharedMaterial()->GetFloat("_alpha") * 100)));
        std::ranges::sort(all);
        return all;
    }

    EnvironmentManager manager;
    // Kept after loading, so that a test can alter a record and load the whole again.
    EnvironmentData data;
};

TEST_F(Weather, ComesAndGoesWithThePlace) {
    const std::string four40 = "470:40 470:40 470:40 470:40 ", four80 = "470:80 470:80 470:80 470:80 ",
                      hail = "471:20 471:20 471:20 471:20 ";
    // A rate takes two seconds to reach its goal: from 0 to 40 it is 20 after one. Each effect has
    // four copies, one for each square around the focus, hence four equal entries.
    GoTo("rain", 1);
    EXPECT_EQ(Falling(), "470:20 470:20 470:20 470:20 ");
    Blow(1);
    EXPECT_EQ(Falling(), four40);
    // Hail has had half a second of two, so a quarter of its 20, which is 5. Rain belongs to both
    // places and isn't started anew.
    GoTo("all", 0.5f);
    EXPECT_EQ(Falling(), four40 + "471:5 471:5 471:5 471:5 ") << "rain goes on as it is";
    // The same effect with another rate goes on from where it is: halfway between 40 and 80 is 60.
    GoTo("downpour", 1);
    EXPECT_EQ(Falling(), "470:60 470:60 470:60 470:60 ");
    // Rain that leaves keeps the 60 it had while hail comes in, and is gone when hail has reached
    // its full rate.
    GoTo("hail", 1);
    EXPECT_EQ(Falling(), "470:60 470:60 470:60 470:60 471:10 471:10 471:10 471:10 ");
    Blow(1);
    EXPECT_EQ(Falling(), hail);
    // With nothing to replace it, the hail stops at once.
    GoTo("dry", 0);
    EXPECT_EQ(Falling(), "");
    GoTo("hail", 2);
    EXPECT_EQ(Falling(), hail);
    GoTo("no such place", 0);
    // FindObjects also counts inactive systems: one template for each of the two effects, and no
    // copy.
    EXPECT_EQ(engine::FindObjects<engine::ParticleSystem>().size(), 2U) << "those that copies are made of";
}

TEST_F(Weather, ScriptsAndNewFilesChangeItWhereOneStands) {
    GoTo("dry", 0);
    // One argument that is itself a list of two names, not two arguments. It is called by its name
    // through the type, as a script would.
    const std::vector<engine::Value> names(1, engine::Value::List{"hail", "hail"});
    engine::Invoke(*manager.GetType().FindMethod("ApplyEnvironments"), &manager, names);
    StepUntil([&] { return AreLoaded(); });
    Blow(0);
    Blow(2);
    EXPECT_EQ(Falling(), "471:20 471:20 471:20 471:20 ") << "named twice, it hails once";

    GoTo("rain", 2);
    // No place is selected after this Load. The manager has to apply the new record where it
    // already is, and the rate goes from 40 to 60 in two seconds.
    std::dynamic_pointer_cast<WorldWeatherRecord>(data.records["rain"])->emissionRate = 60;
    Load(data);
    Blow(0);
    Blow(2);
    EXPECT_EQ(Falling(), "470:60 470:60 470:60 470:60 ");
}

TEST_F(Weather, PicturesFadeIntoEachOther) {
    GoTo("drops", 1);
    EXPECT_EQ(Pictures(), std::vector{50});
    const auto* pane = engine::Node::Find("EnvironmentScreenRoot/ScreenEffect0")->GetComponent<engine::MeshRenderer>();
    EXPECT_EQ(pane->SharedMaterial()->GetVector("_posoffset"), engine::Vector4(-1, 1, 2, -2));
    EXPECT_EQ(pane->SharedMaterial()->MainTexture()->wrapMode, engine::WrapMode::Repeat) << "it passes again and again";
    // The fade begins anew from the 50 it had reached, with two seconds for the rest: after one of
    // them it stands at 75.
    GoTo("drops", 1);
    EXPECT_EQ(Pictures(), std::vector{75}) << "asked for again, it goes on";
    Blow(1);
    EXPECT_EQ(Pictures(), std::vector{100});
    // A quarter of the fade is over, so the new picture is at 25 and the old one at 75.
    GoTo("frost", 0.5f);
    EXPECT_EQ(Pictures(), (std::vector{25, 75}));
    Blow(1.5f);
    EXPECT_EQ(Pictures(), std::vector{100});
    // Without a picture to follow, fading out takes one second and not two: half of it leaves 50.
    GoTo("dry", 0.5f);
    EXPECT_EQ(Pictures(), std::vector{50});
    Blow(0.5f);
    EXPECT_EQ(Pictures(), std::vector<int>());
    GoTo("drops", 2);
    // An unknown place removes even the root of the panes, without any fade.
    GoTo("no such place", 0);
    EXPECT_FALSE(engine::Node::Find("EnvironmentScreenRoot"));
}

TEST_F(Weather, TheFramesOfASheetComeInTheirOrder) {
    ScreenWeatherRecord sheet;
    sheet.textureId = kDrops;
    sheet.animation = EnvironmentAnimType::eUVAnimate;
    sheet.frameGrid = {2, 2, 0.5f, 0.5f};
    sheet.frameInterval = 1;
    const engine::Handle<engine::Node> root = engine::Create<engine::Node>("root");
    {
        ScreenEffectBundle layer(root->GetTransform(), 0);
        layer.Play(sheet, 0);
        // The comma lets each try update the layer before it looks at the resources. Time stays at
        // 0, so loading doesn't move the frames on.
        StepUntil([&] { return layer.Update(0, 0), AreLoaded(); });
        const auto* pane = engine::Node::Find("root/ScreenEffect0")->GetComponent<engine::MeshRenderer>();
        std::vector<Vector2> offsets;
        for (int second = 1; second <= 7; ++second) {
            // Half a second past each full one, so that rounding at the border of two frames can't
            // decide the outcome.
            layer.Update(second + 0.5, 1);
            offsets.push_back(pane->SharedMaterial()->GetTextureOffset("_MainTex"));
        }
        // Offsets count from the lower edge of the texture, so the upper row, which comes first,
        // has 0.5 as its y. The expected list holds the third frame and the returning first one
        // for two updates each.
        const Vector2 left{0, 0.5f}, right{0.5f, 0.5f}, lowerLeft{0, 0}, lowerRight{0.5f, 0};
        EXPECT_EQ(offsets, (std::vector{left, right, lowerLeft, lowerLeft, lowerRight, left, left}));
    }
    engine::DestroyImmediate(root);
}

TEST_F(Weather, TheViewIsGivenBack) {
    // The place "low" wants angle 10 and distance 5. After one second of two the angle is halfway
    // from 30 to 10, at 20.
    ScreenConfig::CameraAngle = 30, ScreenConfig::CameraRotation = 0, ScreenConfig::CameraDepth = 9;
    GoTo("low", 1);
    EXPECT_EQ(ScreenConfig::CameraAngle, 20);
    Blow(1);
    EXPECT_EQ(ScreenConfig::CameraDepth, 5);
    GoTo("dry", 3);
    EXPECT_EQ(ScreenConfig::CameraAngle, 10) << "it stays where nobody wants another";
    // Leaving gives back the angle, which is still as the weather set it. The depth is no longer
    // the weather's 5, so the 12 stays and the 9 from before doesn't return.
    ScreenConfig::CameraDepth = 12;  // a script's
    GoTo("no such place", 0);
    EXPECT_EQ(ScreenConfig::CameraAngle, 30);
    EXPECT_EQ(ScreenConfig::CameraDepth, 12);
}

TEST_F(Weather, StandsInTheFourSquaresAroundTheFocus) {
    std::array<Vector3, 4> positions;
    const WorldEffectPositionsCallback onMoved = [&](const std::array<Vector3, 4>& all) { positions = all; };
    WorldWeatherController controller(onMoved);
    const struct {
        // Squares are 10 wide and effects stand in their middles. A focus of 16 lies between the
        // middles 15 and 25, one of 14 between 5 and 15. The height is taken when the focus enters
        // another square: from 16 to 14 it stays within 10 to 20, so the height remains 1 although
        // the camera is at 2 by then.
        Vector2 focus;
        float cameraHeight, least, most, height;  ///< x and z are alike
    } steps[] = {
        {{16, 16}, 1, 15, 25, 1}, {{14, 14}, 2, 5, 15, 1},  // in the same square
        {{26, 26}, 3, 25, 35, 3}, {{506, 506}, 4, 505, 515, 4}, {{1, 1}, 5, -5, 5, 5},
    };
    for (const auto& step : steps) {
        SCOPED_TRACE(step.focus.x);
        const std::array<Vector3, 4> before = positions;
        controller.Update({.focus = step.focus, .cameraHeight = step.cameraHeight});
        std::vector<std::pair<float, float>> places;
        for (Vector3 each : positions) {
            places.emplace_back(each.x, each.z);
            EXPECT_EQ(each.y, step.height);
        }
        const auto [a, b] = std::pair(step.least, step.most);
        EXPECT_THAT(places,
                    testing::UnorderedElementsAre(std::pair(a, a), std::pair(a, b), std::pair(b, a), std::pair(b, b)));
        const auto isSame = [](Vector3 a, Vector3 b) { return a.x == b.x && a.z == b.z; };
        // An effect whose place is still wanted must be the one that keeps it. From 16 to 14 the
        // place (15, 15) is in both sets, so it has to have the same index in both.
        for (std::size_t i = 0; i < positions.size(); ++i)
            for (std::size_t j = 0; j < positions.size(); ++j)
                EXPECT_FALSE(i != j && isSame(positions[i], before[j])) << "it could have stayed there";
    }

    // Forgets the square of the last update. Without it, a focus of (1, 1) would be in the same
    // square as before and the height would stay at 5.
    controller.Clear();
    controller.Update({.focus = {1, 1}, .cameraHeight = 60});
    EXPECT_EQ(positions[0].y, 60) << "the next map lies higher";

    // The game type is global, so it is put back right after the update. The squares around (46,
    // 36) have their middles at y = 35 and 45, and their upper edges at 40 and 50.
    const int typeBefore = std::exchange(core::GameConfig::s_nGameType, core::eGame2D);
    controller.Update({.focus = {46, 36}, .cameraHeight = 36});
    core::GameConfig::s_nGameType = typeBefore;
    EXPECT_THAT(positions, testing::UnorderedElementsAre(Vector3{45, 40, 0}, Vector3{45, 50, 0}, Vector3{55, 40, 0},
                                                         Vector3{55, 50, 0}))
        << "flat maps stand upright, and drops fall from the upper edges";
}

TEST_F(Weather, RainThatComesBackFallsWhereOneIsByThen) {
    WorldWeatherController controller(manager.OnWorldEffectPositions);
    float x = 16;
    // One round of choosing: what isn't applied before EndPass is let go. The update after the
    // wait places what has only just been loaded.
    const auto pass = [&](const char* record) {
        if (record) controller.Apply(data.records[record]);
        controller.EndPass();
        StepUntil([&] {
            controller.Update({.focus = {x, 16}, .time = core::GameConfig::Time()});
            return AreLoaded();
        });
        controller.Update({.focus = {x, 16}, .time = core::GameConfig::Time()});
    };
    pass("rain");
    pass(nullptr);
    x = 46;
    // The focus moves while no rain falls. Copies that kept their old places would return at x =
    // 15 and 25 and not at 45 and 55.
    pass(nullptr);
    pass("rain");
    const auto drops = engine::FindActiveComponents<engine::ParticleSystem>();
    EXPECT_EQ(drops.size(), 4u);
    for (const auto* each : drops) EXPECT_NEAR(each->GetTransform().Position().x, 50, 5);
}

TEST_F(Weather, AreasOfFlatMapsStandUpright) {
    struct Maps : SceneEngine {
        std::unique_ptr<LoadedScene> MakeScene() override { return std::make_unique<LoadedScene>(); }
    } maps;
    map.sceneConfigId = 600;
    map.value5 = 1;
    std::dynamic_pointer_cast<MapTable>(tables.GetHolder(static_cast<int>(MapTable::kKind)))
        ->AddRow(1, std::make_shared<MapInfo>(map));
    resource::s_files[Add(600, nullptr, "", resource::ResType::eSceneCfg)->GetFullUrl()] =
        core::ZlibUtil::CompressBuffer(Written(file));
    // The focus is at x = 1, y = 4, z = 1. The area starts at 3, so it is entered if y is the
    // second axis and missed if z is.
    data.areaMaps["coast"].areas = {{{0, 3, 9, 9}, {"rain"}}};
    std::dynamic_pointer_cast<WorldWeatherRecord>(data.records["rain"])->scatter = true;
    Load(data);
    const int typeBefore = std::exchange(core::GameConfig::s_nGameType, core::eGame2D);
    maps.Go(1, nullptr, {1, 4, 1});
    maps.SingletonUpdate(0, 0);
    GoTo("coast", 2);
    core::GameConfig::s_nGameType = typeBefore;
    // Makes sure that something falls, as the loop below would pass with no systems at all.
    EXPECT_NE(Falling(), "");
    for (const auto* drops : engine::FindActiveComponents<engine::ParticleSystem>())
        EXPECT_EQ(drops->GetTransform().Position().z, 0);
}

TEST_F(Weather, TenThousandChangesLeaveWhatTenLeave) {
    std::vector<std::string> places = {"no such place"};
    for (const auto& [name, map] : data.areaMaps) places.push_back(name);
    const auto play = [&](int changes) {
        while (changes-- > 0) {
            manager.SelectAreaMap(
                places[static_cast<std::size_t>(engine::RandomValue() * 0.999f * static_cast<float>(places.size()))]);
            // At most 1.5 seconds, less than a fade in takes, so changes keep meeting weather that
            // is still on its way.
            Blow(engine::RandomValue() * 1.5f);
        }
        // Both runs end in the same place, with time enough for every fade to be over, so that the
        // numbers of objects and uses can be compared.
        GoTo("all", 3);
        int uses = 0;
        ForEachResource([&](const resource::ResourceItem& item) { uses += item.RefCount(); });
        return std::tuple(engine::FindObjects<engine::Object>().size(), uses, Falling(), Pictures());
    };
    const auto few = play(10);
    EXPECT_EQ(play(10000), few);
}

TEST_F(Weather, ABrokenFileIsToldAndLeavesNoDoubt) {
    core::LogLines log;
    const auto write = [](auto fill) {
        core::QelmarStream stream;
        stream.WriteInt(1);
        fill(stream);
        return *stream.GetMemoryStream();
    };
    // Three ways to fail: a record of an unsupported type, a count with nothing behind it, and a
    // name that is used twice.
    const struct {
        core::Bytes file;
        const char* message;
    } cases[] = {
        {write([](core::QelmarStream& s) { s.WriteInt(1), s.WriteString("fog"), s.WriteInt(4), s.WriteInt(0); }),
         "不支持的环境类型 4"},
        {write([](core::QelmarStream& s) { s.WriteInt(1000000); }), "end of file"},
        {write([](core::QelmarStream& s) {
             s.WriteInt(2);
             for (int i = 0; i < 2; ++i) {
                 s.WriteString("twice"), s.WriteInt(5);
                 CameraEnvironmentRecord().Transfer(s);
             }
             s.WriteInt(0);
         }),
         "two of twice"},
    };
    for (const auto& row : cases) {
        SCOPED_TRACE(row.message);
        core::QelmarStream stream(row.file);
        // Empties the log, so that the message found afterwards comes from this file and not from
        // the row before.
        log.Take();
        EXPECT_FALSE(manager.Load(stream));
        EXPECT_THAT(log.Take(), testing::Contains(testing::HasSubstr(row.message)));
    }
}

}  // namespace
}  // namespace scene
