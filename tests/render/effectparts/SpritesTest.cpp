/*
 * Checks the player that picks frames of a sprite sheet, and then the components that show such
 * frames or fixed parts of a texture. The player and the grid are tested as plain values. The
 * others are drawn with a texture of four colours, so that one letter from the middle of the
 * sprite tells which part is shown. Add sets a sprite up before it wakes, and Look moves the
 * clock, runs a frame and draws, in this order.
 */
#include <gmock/gmock.h>

#include "core/parallel/Waiting.h"
#include "engine/render/Stage.h"
#include "render/effectparts/SpriteLink.h"
#include "render/option/GameObjectOption.h"

namespace render {
namespace {

using engine::Node;
using engine::Vector3;
using engine::Vector4;
using testing::ElementsAre;

TEST(FramePlayerTest, FramesComeInTheOrderOfTheirRange) {
    std::vector<Vector4> frames;
    // Frame number i carries i as its first number, so the current frame can be read back as a
    // digit.
    for (int i = 0; i < 8; ++i) frames.push_back({static_cast<float>(i), 0, 0, 0});
    using Settings = FramePlayer::Settings;
    // Ranges beyond the frames are cut to those that exist, as -3 to 99 shows. Played backwards, a
    // given range starts from its end, but the whole sheet starts from frame 0 and goes on with 7.
    struct {
        Settings settings;
        const char* shown;
        float interval;
    } const cases[] = {
        {{.cycleTime = 8}, "0123456701", 1},
        {{.cycleTime = 8, .loop = false}, "0123456777", 1},
        {{.cycleTime = 3, .from = 2, .to = 5}, "2345234523", 1},
        {{.cycleTime = 3, .loop = false, .from = 2, .to = 5}, "2345555555", 1},
        {{.cycleTime = 3, .from = 2, .to = 5, .reverse = true}, "5432543254", 1},
        {{.cycleTime = 8, .reverse = true}, "0765432107", 1},
        {{.cycleTime = 8, .from = -3, .to = 99}, "0123456701", 1},
    };
    for (const auto& row : cases) {
        FramePlayer player;
        player.Begin(frames, row.settings);
        auto look = [&] { return static_cast<char>('0' + static_cast<int>(player.Current().x)); };
        std::string shown;
        for (int i = 0; i < 10; ++i) {
            // Far more time than one frame needs, yet each call moves on by a single frame; a long
            // pause does not skip any.
            player.Advance(row.interval * 5.5f);
            shown += look();
        }
        EXPECT_EQ(shown, row.shown);
        if (row.settings.loop) continue;
        // A player that has run out is stopped on its last frame. Releasing it starts the range
        // over.
        player.SetStop(false);
        EXPECT_TRUE(player.Advance(2));
        EXPECT_EQ(look(), row.shown[0]) << "it begins anew";
    }
    FramePlayer none;
    // With no frames at all, Advance reports no change.
    none.Begin({}, {});
    EXPECT_FALSE(none.Advance(9));
}

TEST(FramePlayerTest, AGridIsReadLikeAPage) {
    SpriteGrid grid;
    grid.m_iRowNum = grid.m_iColNum = 4;
    // Texture coordinates grow upwards, so the first frame, at the top left, starts at a height of
    // 0.75 and the last one, at the bottom right, at 0.
    EXPECT_EQ(grid.Frames()[0], (Vector4{0, 0.75f, 0.25f, 0.25f}));
    EXPECT_EQ(grid.Frames()[3], (Vector4{0.75f, 0.75f, 0.25f, 0.25f}));
    EXPECT_EQ(grid.Frames()[15], (Vector4{0.75f, 0, 0.25f, 0.25f}));
    EXPECT_EQ(BoundsOf(grid.Frames()), (Vector4{0, 0, 1, 1}));
    grid.m_iColStart = 384;
    // Of 512 pixels, 128 remain above 384. Shared by four rows they give 32 each, and 32 / 512 is
    // 0.0625.
    EXPECT_EQ(grid.Frames()[0].w, 0.0625f) << "what lies above the texture is cut off";
    // No rows means no frames, and no division by their number.
    grid.m_iRowNum = 0;
    EXPECT_TRUE(grid.Frames().empty());
}

/// A texture of four colours: red and green above blue and white.
class SpritesTest : public engine::Stage {
protected:
    SpritesTest() {
        engine::Time::SetClock([this] { return now; });
        engine::Frame::Run();
        // The texel at (1, 0) is not set below and keeps this white. Read from the top left, the
        // colours are r, g, b, w, which is the order the tests expect.
        picture = Filled({255, 255, 255, 255}, 2, 2);
        picture->SetPixel(0, 1, {255, 0, 0, 255});
        picture->SetPixel(1, 1, {0, 255, 0, 255});
        picture->SetPixel(0, 0, {0, 0, 255, 255});
        picture->filterMode = engine::FilterMode::Point;
        picture->Apply();
    }
    ~SpritesTest() override { engine::Time::SetClock(nullptr); }

    /// Its sprite, for `T` to be set up before it wakes.
    template <class T>
    T* Add(std::function<void(T&)> set = {}, Vector3 place = {}) {
        engine::Material* paint = Paint("tessark/particle/particle_alpha_color");
        paint->SetMainTexture(picture);
        paint->SetColor("_TintColor", engine::kWhite);
        paint->SetFloat("_MMultiplier", 1);
        Node& node = AddSquare(place, paint)->GetNode();
        // The component would wake as soon as it is added to an active node, before its fields are
        // set.
        node.SetActive(false);
        T* sprite = node.AddComponent<T>();
        if (set) set(*sprite);
        node.SetActive(true);
        return sprite;
    }
    std::string Look(double seconds = 0.25) {
        now += seconds;
        engine::Frame::Run();
        return Draw();
    }
    /// Four frames in one second.
    static void Cut(SpriteGrid& grid) { grid.m_iRowNum = grid.m_iColNum = 2; }
    // Has the same name as the one for grids, so the tests can prepare both kinds of sprite alike.
    static void Cut(SpriteSheet& sheet) { sheet.F_SetGridRects(0, 0, 512, 512, 2, 2); }

    double now = 0;
    engine::Texture2D* picture;
};

TEST_F(SpritesTest, AllKindsPlayASheet) {
    auto play = [&](engine::Component* sprite) {
        std::string shown = Draw();
        // A frame lasts 0.25 seconds; the extra 0.01 keeps each look clear of the border between
        // two frames.
        for (int i = 0; i < 6; ++i) shown += Look(0.26);
        // The next sprite stands at the same place, so this one has to get out of its way.
        sprite->GetNode().SetActive(false);
        return shown;
    };
    // The first letter is drawn before any time has passed and the second still falls on the first
    // frame, hence the two r.
    EXPECT_EQ(play(Add<SpriteAni_n>([](SpriteAni_n& sprite) { Cut(sprite); })), "rrgbwrg");
    EXPECT_EQ(play(Add<SpriteAni_o>([](SpriteAni_o& sprite) { Cut(sprite); })), "rrgbwrg");
    EXPECT_EQ(play(Add<SpriteSkinAni_o>([](SpriteSkinAni_o& sprite) { Cut(sprite); })), "grgbwrg")
        << "from its start on";
    EXPECT_EQ(play(Add<SpriteAni_s>([](SpriteAni_s& sprite) {
                  Cut(sprite);
                  sprite.m_MeshFilter = AddSquare({9, 9, 9}, nullptr)->GetNode().GetComponent<engine::MeshFilter>();
              })),
              "kkgbwrg")
        << "it hides through its first frame";
}

TEST_F(SpritesTest, AnEffectThatIsShownOnceMorePlaysOnceMore) {
    auto* sprite = Add<SpriteAni_n>([](SpriteAni_n& each) {
        Cut(each);
        each.m_bLoop = false;
    });
    // These five looks take 1.3 seconds, longer than the single round of one second.
    for (int i = 0; i < 5; ++i) Look(0.26);
    EXPECT_EQ(Look(0.26), "w") << "the last one stays";
    sprite->GetNode().SetActive(false);
    // Waking again has to reset the player, which had stopped on its last frame.
    sprite->GetNode().SetActive(true);
    for (const char* seen : {"r", "g", "b"}) EXPECT_EQ(Look(0.26), seen);
}

TEST_F(SpritesTest, ASpriteOfAHiddenObjectStaysHidden) {
    auto* sprite = Add<SpriteAni_s>();
    // This kind stays hidden through its first frame, so the first look is not judged.
    Look();
    EXPECT_NE(Look(), "k");
    auto* option = sprite->GetNode().AddComponent<GameObjectOption>();
    option->BuildNodes(sprite->GetTransform());
    option->SetVisible(false);
    // The sprite keeps playing while it is hidden and must not switch its own renderer on again.
    EXPECT_EQ(Look(), "k");
    option->SetVisible(true);
    EXPECT_NE(Look(), "k");
}

TEST_F(SpritesTest, AreasShowTheirPartAndFollowTheirFields) {
    const Vector4 green{256, 256, 256, 256};
    auto* byMaterial = Add<SpriteArea_n>([&](SpriteArea_n& area) { area.m_PixelRect = green; });
    EXPECT_EQ(Look(), "g");
    // Moves the part from the right half to 1.0, where the texture repeats and its red left half
    // follows.
    byMaterial->m_UvOffset = {0.5f, 0};
    EXPECT_EQ(Look(), "r");
    // The colour is multiplied with the texture: blue times red leaves black.
    byMaterial->m_Color = {0, 0, 1, 1};
    EXPECT_EQ(Look(), "k");
    engine::DestroyImmediate(&byMaterial->GetNode());

    auto* byMesh = Add<SpriteArea_o>([&](SpriteArea_o& area) { area.F_SetArea(512, 512, {256, 256}, {256, 256}); });
    EXPECT_EQ(Look(), "g");
    byMesh->SetV_Size({0.5f, 3, 1});
    // The square is now 0.25 wide to either side and 1.5 high, so 0.4 lies outside and 0.8 inside.
    // No frame runs in between, so the new size works at once.
    EXPECT_EQ(Draw({{0.4f, 0}, {0, 0.8f}}), "kg");
    auto* copy = byMesh->GetNode().Clone()->GetComponent<SpriteArea_o>();
    byMesh->GetNode().SetActive(false);
    copy->SetV_Size({1, 1, 1});
    // Had the copy taken the stretched mesh for its original, a size of 1 would leave it narrow
    // and high and show kg again.
    EXPECT_EQ(Draw({{0.4f, 0}, {0, 0.8f}}), "gk") << "a copy starts from the same mesh";
    engine::DestroyImmediate(&copy->GetNode());

    Add<SpriteSkinArea_o>([&](SpriteSkinArea_o& area) { area.v_PixelNum = {256, 256}; });
    EXPECT_EQ(Look(), "b");
    core::LogLines log;
    engine::Create<Node>("bare")->AddComponent<SpriteArea_n>();
    EXPECT_THAT(log.Take(), testing::Contains(testing::HasSubstr("物体：bare找不到材质")));
}

TEST_F(SpritesTest, ALinkedSpriteFollows) {
    auto* sprite = Add<SpriteAni_o>([](SpriteAni_o& each) { each.F_SetGridRects(256, 256, 256, 256, 1, 1); });
    Node* link = &sprite->GetNode();
    Node &parent = *engine::Create<Node>("parent"), &node = *engine::Create<Node>("link");
    parent.GetTransform().SetLocalScale({3, 0.5f, 1});
    node.GetTransform().SetPosition({-0.5f, 0, 0});
    node.SetActive(false);
    auto* follower = node.AddComponent<SpriteLink_o>();
    // Linked while the node is still inactive, so the follower wakes with its link in place.
    follower->F_SetLink({&parent.GetTransform()}, link->GetTransform());
    EXPECT_TRUE(follower->m_SpriteArea);
    EXPECT_FALSE(follower->m_SpriteAni);
    node.SetActive(true);
    Look();
    Look();
    // The sprite takes its middle from the node at -0.5 and its size from the parent, 3 by 0.5. It
    // reaches from -2 to 1 and 0.25 up, so 1.2 and the height of 0.4 miss it.
    EXPECT_EQ(Draw({{-1.8f, 0}, {0.8f, 0}, {1.2f, 0}, {0, 0.4f}}), "ggkk");
    // An almost transparent colour switches the linked node off altogether, and a solid one brings
    // it back.
    follower->v_Color.a = 0.01f;
    Look();
    EXPECT_FALSE(link->ActiveSelf());
    follower->v_Color.a = 1;
    Look();
    EXPECT_TRUE(link->ActiveSelf());
    node.SetActive(false);
    EXPECT_FALSE(link->ActiveSelf());
}

TEST_F(SpritesTest, TheOriginalMeshCanBeStored) {
    engine::Value::List vertices;
    // Twice the size of the shared quad, so a mesh built from these stored vertices can be told
    // from one built from the filter's own.
    for (Vector3 vertex : engine::SharedPrimitive(engine::Primitive::Quad)->Vertices()) vertices.push_back(vertex * 2);
    // Sets fields by their names, and so also checks that the parts make them known under these
    // names.
    auto set = [](engine::Component& part, const char* field, const engine::Value& value) {
        EXPECT_TRUE(engine::SetField(part.GetType(), &part, field, value)) << field;
    };
    auto check = [&](engine::Component* part) {
        const auto* filter = part->GetNode().GetComponent<engine::MeshFilter>();
        // The quad reaches 0.5 from its middle and the stored vertices reach 1. The size of 3 is
        // then applied to the stored ones.
        EXPECT_EQ(filter->SharedMesh()->bounds.extents.x, 1);
        set(*part, "V_Size", Vector3{3, 1, 1});
        EXPECT_EQ(filter->SharedMesh()->bounds.extents.x, 3);
    };
    check(Add<SpriteArea_o>([&](SpriteArea_o& sprite) {
        set(sprite, "m_vVertex", vertices);
        set(sprite, "m_vColor", engine::Value::List(4, Vector4{1, 0, 0, 1}));
    }));
    check(Add<MeshSize>([&](MeshSize& size) { set(size, "m_vVertex", vertices); }));
}

TEST_F(SpritesTest, OriginalsAreKeptOnce) {
    auto* render = engine::Create<Node>("render")->AddComponent<SpriteMeshRender_o>();
    auto* first = Add<SpriteArea_o>([](SpriteArea_o& area) { area.F_SetArea(512, 512, {256, 256}, {256, 256}); });
    auto* second = Add<SpriteArea_o>();
    core::LogLines log;
    // Before the sprite is handed to a render, its bounds are empty and the request is logged.
    EXPECT_EQ(first->F_GetUvBounds(), Vector4{});
    EXPECT_THAT(log.Take(), testing::Contains(testing::HasSubstr("优化之后才能获得Uv大小:")));
    first->F_AddToRender(render);
    second->F_AddToRender(render);
    // Both sprites start from the same quad and the same colours, so the second finds its data
    // already there and adds none.
    EXPECT_EQ(render->v_MeshDataList.size(), 1U);
    EXPECT_EQ(render->v_ColorPoint.size(), 1U);
    EXPECT_EQ(first->F_GetUvBounds(), (Vector4{0.5f, 0.5f, 0.5f, 0.5f}));
    // Both stand at the same place; with this one off, the letter below comes from the first,
    // which has to rebuild its area from the data kept in the render.
    second->GetNode().SetActive(false);
    first->F_InitArea();
    EXPECT_EQ(Look(), "g");
}

}  // namespace
}  // namespace render
