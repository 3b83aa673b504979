/*
 * Drives the terrain element manager through creation, collision, fog rendering and removal, and
 * reads its table from text of differing format versions. The fixture writes three rows into a
 * stream, stores them compressed under the resource's URL and then lets the manager load them.
 * Tests address elements by the ids that the manager hands out, and frames are stepped until an
 * element is ready.
 */
#include <gmock/gmock.h>

#include "core/stream/TextTokenStream.h"
#include "engine/physics/Collider2D.h"
#include "object/registry/Figures.h"
#include "render/camera/RenderSystemManager.h"
#include "scene/things/TerrainElementManager.h"
#include "scene/things/Types.h"

namespace scene {
namespace {

class TerrainElements : public object::Figures {
protected:
    static constexpr int kRound = 5, kFlat = 6, kFog = 7;

    TerrainElements() {
        RegisterThingTypes();
        manager.InitSingleton();
        TerrainElementData round{.id = kRound, .resourceId = kLantern, .name = "round"};
        // The cast holds because a fresh row's shape is a circle; the radius is set before
        // Transfer writes the row out.
        static_cast<render::CircleShapeData&>(*round.shape).Radius = 1;
        TerrainElementData flat{.id = kFlat, .resourceId = kLantern, .name = "flat", .hasCollider = false},
            fog{.id = kFog, .resourceId = kLantern, .name = "fog", .type = TerrainElementType::eTET_Fog};
        core::QelmarStream stream;
        // The reader expects this header first: the format version, the table's name, then the
        // number of rows, which has to match the list in the loop below.
        stream.WriteInt(2);
        stream.WriteString("npc");
        stream.WriteInt(3);
        for (TerrainElementData* each : {&round, &flat, &fog}) each->Transfer(stream);
        resource::s_files[Add(NpcDataResource::kId, nullptr, "", resource::ResType::eTerrainElement)->GetFullUrl()] =
            core::ZlibUtil::CompressBuffer(*stream.GetMemoryStream());
        manager.OnEngineInitedAndProLoadResLoaded();
        Steps(3);
    }
    ~TerrainElements() override {
        manager.UnInitSingleton();
        Steps(3);
    }

    TerrainElement* Create(int data) {
        TerrainElement* element = manager.Get(manager.Create({.dataId = data}));
        EXPECT_TRUE(element && StepUntil([&] { return element->IsReady(); })) << data;
        return element;
    }

    TerrainElementManager manager;
};

TEST_F(TerrainElements, StandOnTheMapUntilTheyAreRemoved) {
    EXPECT_EQ(manager.Create({.dataId = 99}), 0U);
    TerrainElement* round = Create(kRound);
    EXPECT_EQ(round->GetId(), 1U);
    round->SetSize(4);
    round->SetPosition(10, 0);
    Step();

    const engine::Handle<engine::Node> other = engine::Create<engine::Node>("other");
    other->GetTransform().SetLocalScale({2, 3, 1});
    auto* circle = other->AddComponent<engine::CircleCollider2D>();
    const auto hits = [&](float x) {
        other->GetTransform().SetPosition({x, 0, 0});
        return round->HitsCircle(*circle);
    };
    // The circles reach 2 and 3 * 0.5 = 1.5, the larger scale factor counting, so from centre 10
    // they touch up to 13.5.
    EXPECT_TRUE(hits(13.4f)) << "2 and 1.5 apart";
    EXPECT_FALSE(hits(13.6f));
    EXPECT_FALSE(round->HitsCircle(*other->AddComponent<engine::BoxCollider2D>()));
    EXPECT_FALSE(Create(kFlat)->HitsCircle(*circle));
    engine::DestroyImmediate(other);

    render::RenderSystemManager cameras;
    cameras.InitSingleton();
    manager.PrepareRender();
    EXPECT_FALSE(engine::Node::Find("viewCamera")) << "there is no fog yet";
    Create(kFog);
    manager.PrepareRender();
    EXPECT_TRUE(engine::Node::Find("viewCamera"));
    cameras.UnInitSingleton();
    manager.Remove(1);
    EXPECT_EQ(manager.Get(1), nullptr);
    // Round, flat and fog took 1 to 3; the freed 1 isn't given out again, nor did the failed
    // Create for 99 use up an id.
    EXPECT_EQ(Create(kRound)->GetId(), 4U);
}

TEST_F(TerrainElements, TheEndOfOneMayRemoveOthers) {
    int ended = 0;
    const auto watch = [&](object::DisplayElement& element, int, const std::shared_ptr<engine::Record>&) {
        element.AddDestroyListener([&](object::DisplayElement&) {
            ++ended;
            // Each listener removes all three, its own element included, while DestroyAll is still
            // at work; a count of 3 shows that nobody ends twice.
            for (std::uint32_t id : {1, 2, 3}) manager.Remove(id);
        });
    };
    for (int i = 0; i < 3; ++i) manager.Create({.dataId = kRound, .onCreated = watch});
    ASSERT_TRUE(StepUntil([&] { return manager.Get(3)->IsReady(); }));
    manager.DestroyAll();
    EXPECT_EQ(ended, 3);
}

TEST_F(TerrainElements, OldAndForeignDataAreRead) {
    NpcDataResource data(table->GetResInfo(NpcDataResource::kId));
    core::TextTokenStream old("1;npc;1;records;5;{;5;411;lamp;False;}");
    EXPECT_TRUE(data.ReadText(old));
    ASSERT_TRUE(data.Get(5));
    EXPECT_EQ(data.Get(5)->type, TerrainElementType::eTET_Default);
    EXPECT_EQ(data.Get(5)->name, "lamp");
    core::TextTokenStream newer("3;npc;1;records"), line("2;npc;1;records;5;{;5;411;lamp;0;True;4;4;0;0;0;0;}");
    EXPECT_FALSE(data.ReadText(newer));
    // A newer version is refused by the return value, and row 5 from the earlier read is gone as
    // well.
    EXPECT_FALSE(data.Get(5));
    EXPECT_THROW(data.ReadText(line), engine::DataError) << "nobody knows how long such a shape is";
}

}  // namespace
}  // namespace scene
