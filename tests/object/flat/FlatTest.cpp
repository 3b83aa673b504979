/*
 * Runs flat figures in two game types, 0 with sprites and 4 with bones or plain models, from files
 * written in memory to drawn pixels. FlatWorld sets the game type and fills the tables, and the
 * fixtures built on it add their model and animation files before a test shows a figure. Sprites
 * turn by choosing a picture and mirroring it where needed, and what hangs on them becomes a layer
 * with an order and an offset for the direction. Figures of the other type turn a node about z,
 * and have view discs, warps and skeletons.
 */
#include <cmath>

#include <gmock/gmock.h>

#include "data/table/ShaderIndexTable.h"
#include "engine/bundle/BundleWriter.h"
#include "engine/render/SortingGroup.h"
#include "object/display/AttachFeature.h"
#include "object/flat/DirSpriteObject2D.h"
#include "object/flat/FlatDisplayObjects.h"
#include "object/flat/FlatFeatures.h"
#include "object/flat/SkeletonObject2D.h"
#include "object/flat/Types.h"
#include "object/quads/WorldPicture.h"
#include "render/graph/GraphManager.h"
#include "render/option/GameObjectOption.h"
#include "resource/components/SkeletalConstructors.h"
#include "resource/components/Types.h"
#include "resource/kinds/MotionAssets.h"

namespace object {
namespace {

using core::eBoneName;
using engine::Vector3;
using resource::ResType;

// Places come out of rotations and sums of floats, so a distance below 0.001 counts as equal.
MATCHER_P(Near, place, "") {
    return Distance(arg, place) < 1e-3f;
}

/// The flat game of that type. Display id 11 is a gull of sprites, 12 a keeper with bones, 13 a plain model.
class FlatWorld : public WorldPicture {
protected:
    static constexpr int kGull = 11, kBones = 12, kPlain = 13;

    // The old game type is read before the body overwrites it and is put back by the destructor,
    // as it is shared by the whole program.
    explicit FlatWorld(int gameType) : typeBefore_(core::GameConfig::s_nGameType) {
        core::GameConfig::s_nGameType = gameType;
        resource::RegisterComponentTypes();
        RegisterFlatTypes();
        objects->SetEnableLookAndPick(false);  // the camera stays
        cameras.GetMainCamera()->cullingMask = -1;
        for (const auto& [kind, make] : GetObjectFactoryMakers()) objects->SetFactory(kind, make());
        for (int id : {kGull, kBones, kPlain}) {
            auto row = std::make_shared<ModelResInfo>();
            row->displayId = id;
            // Gives 431 for the gull and 432 for the bones, the ids under which the fixtures below
            // add their files.
            row->modelResId = id == kPlain ? 401 : 420 + id;
            row->SetBoxByCenterSize({}, {2, 2, 2});
            // One order for each of the five drawn directions; a head layer at direction 2 gets
            // 12.
            row->sortingOrders[eBoneName::eHead] = {10, 11, 12, 13, 14};
            TableOf<DisplayConfigTable>()->AddInfo(row);
        }
    }
    ~FlatWorld() override { core::GameConfig::s_nGameType = typeBefore_; }

    // Waits until the figure is visible. A failure is noted and the object returned all the same,
    // so the test goes on.
    std::shared_ptr<DisplayObject> Show(int displayId) {
        const auto object = objects->GetDisplayObject(Make(displayId));
        EXPECT_TRUE(object && StepUntil([&] { return object->IsVisibleAndShow(); })) << displayId;
        return object;
    }

private:
    int typeBefore_;
};

// ---- Sprites ----

class BundleLoader : public resource::FakeLoader {
public:
    // Makes an engine bundle of the bytes, so that what AddDirections writes is read back through
    // the engine.
    engine::AssetBundle* assetBundle() override { return engine::AssetBundle::LoadFromMemory(TakeBytes()); }
};

class SpritesTest : public FlatWorld {
protected:
    static constexpr int kHat = 435;

    SpritesTest() : FlatWorld(0) {
        for (int id : {420 + kGull, kHat}) AddSpriteModel(id);
        // Offsets are in pixels, 64 to a unit, with one piece for each direction. At direction 2
        // the gull's is {0.5, 1}, and the hat's below, 96_0, is {1.5, 0}.
        AddDirections(441, kStand, "0_0_0|0_0_0|32_64_0|0_0_0|");
        AddDirections(442, kWalk, "");
        AddDirections(443, kStand, "0_0_0|0_0_0|96_0_0|");
        const auto clips = TableOf<ObjectAnimResTable>();
        clips->AddInfo({.modelResId = 420 + kGull, .desc = "", .animResIds = {0, 441, 442}});
        clips->AddInfo({.modelResId = kHat, .desc = "", .animResIds = {0, 443}});
    }

    void AddSpriteModel(int id) {
        resource::TemplateWriter writer;
        const int root = writer.AddNode({.name = "gull"});
        writer.AddNode({.name = "foot", .parent = root});
        const int paint = writer.AddMaterial({.name = "paint", .shaderId = 40001});
        // The clips name their target by the path body, so this node has to keep that name.
        writer.AddRenderer(writer.AddNode({.name = "body", .parent = root}),
                           {.kind = resource::TemplateWriter::Renderer::eSprite, .material = paint});
        Add(id, nullptr, "", ResType::eModel)->m_ResExr = 1;
        resource::s_files[table->GetResInfo(id)->GetFullUrl()] = writer.Write();
    }
    /// A state for each direction, with pictures for the left half. Upwards is red, left green, down blue.
    void AddDirections(int id, int animation, const char* offsets) {
        engine::BundleWriter bundle;
        const std::vector<engine::Color32> colors{{255, 0, 0, 255}, {0, 255, 0, 255}, {0, 0, 255, 255}};
        resource::ControllerAsset controller{{{"base", {}, {}}}};
        resource::OverrideAsset own{"controller", {}};
        for (int direction = 0; direction < 8; ++direction) {
            // Directions 5, 6 and 7 use the art of 3, 2 and 1, to be mirrored. The colour is art /
            // 2: direction 6 has art 2 and is green, 7 has art 1 and is red.
            const int art = direction > 4 ? 8 - direction : direction;
            const std::string state = std::to_string(direction * 45), picture = "picture" + state;
            bundle.Add(picture, "texture",
                       engine::Picture::EncodePng(1, 1, std::vector{colors[static_cast<std::size_t>(art / 2)]}));
            bundle.Add("sprite" + state, "sprite",
                       WriteAsset(resource::SpriteAsset{.texture = picture, .rect = {0, 0, 1, 1}, .pixelsPerUnit = 1}));
            bundle.Add("clip" + state, "frames",
                       WriteAsset(resource::FramesAsset{.path = "body", .sprites = {"sprite" + state}}));
            // Controller and override name the same clip for a state, and the override finds the
            // controller by its name in the bundle.
            controller.layers[0].states.push_back({state, "clip" + state, 1});
            own.changes.push_back({state, "clip" + state});
        }
        bundle.Add("controller", "controller", WriteAsset(controller));
        bundle.Add("override", "override", WriteAsset(own));
        auto info = Add(id, nullptr, "", ResType::eSprite);
        // The animation's number sits in the top byte.
        info->m_ResExr = animation << 24;
        info->m_ExtString = offsets;
        resource::s_files[info->GetFullUrl()] = bundle.Bytes();
    }

    resource::FakeLoaders<BundleLoader> bundles;
};

TEST_F(SpritesTest, ShowTheNearestOfEightDirections) {
    const auto gull = Show(kGull);
    auto* sprite = dynamic_cast<DirSpriteObject2D*>(gull->GetRootNode().get());
    ASSERT_TRUE(sprite);
    ASSERT_TRUE(StepUntil([&] { return gull->IsPlayingAnim(kStand); }));
    const auto* shown = sprite->GetNode()->GetComponentInChildren<engine::SpriteRenderer>(true);
    // Angles go to the nearest multiple of 45 after full turns are taken off: 23 / 45 is 0.51 and
    // gives 1, 337 / 45 is 7.49 and gives 7, 400 is 40 and gives 1, -450 is 270 and gives 6. NAN
    // has to end at 0.
    struct {
        float angle;
        int direction;
        bool isMirrored;
        const char* seen;
    } cases[] = {{0, 0, false, "r"},   {-10, 0, false, "r"}, {23, 1, false, "r"},  {90, 2, false, "g"},
                 {180, 4, false, "b"}, {270, 6, true, "g"},  {-45, 7, true, "r"},  {337, 7, true, "r"},
                 {400, 1, false, "r"}, {-450, 6, true, "g"}, {360, 0, false, "r"}, {NAN, 0, false, "r"}};
    for (const auto& c : cases) {
        gull->RotateToDirection(c.angle, 1);
        Step();
        EXPECT_EQ(sprite->Direction(), c.direction) << c.angle;
        EXPECT_EQ(shown->flipX, c.isMirrored) << c.angle;
        Take("gull");
        EXPECT_EQ(See({{160, 90}}), c.seen) << c.angle;
        // The node itself stays unturned; a turn would tilt the picture.
        EXPECT_THAT(sprite->GetNode()->GetTransform().LocalEulerAngles(), Near(Vector3()));
    }
}

TEST_F(SpritesTest, LayersFollowTheirFigure) {
    const auto gull = Show(kGull);
    ASSERT_TRUE(StepUntil([&] { return gull->IsPlayingAnim(kStand); }));
    gull->RotateToDirection(90, 0);
    EXPECT_TRUE(gull->AttachByInfo(DisplayAttachInfo::Create(eBoneName::eHead, kHat)));
    const auto item = gull->GetAttachFeature()->GetAttachedList(eBoneName::eHead)[0];
    ASSERT_TRUE(StepUntil([&] { return item->IsAttached() && item->AnimWrapper()->IsPlayingAnim(kStand); }));
    const auto& hat = dynamic_cast<DirSpriteObject2D&>(*item->Wrapper());
    const engine::Transform& place = hat.GetNode()->GetTransform();
    EXPECT_EQ(hat.Direction(), 2);
    // The hat's offset minus the gull's at direction 2: 1.5 - 0.5 = 1 and 0 - 1 = -1. At 270
    // degrees, the mirrored direction 6, x changes its sign and y stays.
    EXPECT_THAT(place.LocalPosition(), Near(Vector3{1, -1, 0})) << "as far as their pictures lie apart";
    EXPECT_EQ(hat.GetNode()->GetComponentInChildren<engine::SpriteRenderer>(true)->sortingOrder, 12);
    gull->RotateToDirection(270, 0);
    EXPECT_THAT(place.LocalPosition(), Near(Vector3{-1, -1, 0})) << "mirrored";
    gull->DetachSlot(eBoneName::eHead);
    // Nothing is compared here: turning must not touch the layer that was taken off.
    gull->RotateToDirection(0, 0);
    Steps(3);
}

TEST_F(SpritesTest, WhatHangsOnAFigureCoversItUnlessItsOrderSaysOtherwise) {
    // Set before the gull is made. An order below 0 puts the hat behind it; eHead has orders from
    // 10 up and eBuff has none in the table, and both cover the gull.
    TableOf<DisplayConfigTable>()->GetInfo(kGull)->sortingOrders[eBoneName::eBack] = {-1};
    const auto gull = Show(kGull);
    for (const auto& [part, seen] :
         {std::pair{eBoneName::eHead, "."}, {eBoneName::eBack, "r"}, {eBoneName::eBuff, "."}}) {
        EXPECT_TRUE(gull->AttachByInfo(DisplayAttachInfo::Create(part, kHat)));
        const auto hat = gull->GetAttachFeature()->GetAttachedList(part)[0];
        // Painted black, the hat hides the red where it lies in front, and See gives a dot there.
        hat->SetColor({0, 0, 0, 1});
        ASSERT_TRUE(StepUntil([&] { return hat->IsAttached() && hat->AnimWrapper()->IsPlayingAnim(kStand); }));
        Step();
        Take("gull");
        EXPECT_EQ(See({{160, 90}}), seen) << static_cast<int>(part);
        gull->DetachSlot(part);
    }
}

TEST_F(SpritesTest, FlatFiguresHaveTheirPoints) {
    auto row = std::make_shared<ModelPointInfo>();
    row->displayId = kGull;
    row->SetPoint(2, "0_1_0_0_0_0_0");
    TableOf<VirtualPointTable>()->AddPointInfo(row);
    const auto gull = Show(kGull);
    gull->SetPos(3, 4);
    Step();
    ASSERT_TRUE(gull->GetBoneObject(eBoneName::eBuff));
    // In the flat game the second number of SetPos is the height: 4 plus the point's 1 makes 5.
    EXPECT_THAT(gull->GetBoneObject(eBoneName::eBuff)->GetTransform().Position(), Near(Vector3{3, 5, 0}));

    EXPECT_TRUE(gull->AttachByInfo(DisplayAttachInfo::Create(eBoneName::eBuff, kHat)));
    const auto hat = gull->GetAttachFeature()->GetAttachedList(eBoneName::eBuff)[0];
    hat->SetColor({0, 0, 0, 1});
    ASSERT_TRUE(StepUntil([&] { return hat->IsAttached() && hat->AnimWrapper()->IsPlayingAnim(kStand); }));
    // At height -1 the hat on its point 1 above comes to the middle of the picture, where the
    // second gull, nearer to the camera by 1, has to hide it.
    gull->SetPos(0, -1);
    Show(kGull)->SetPosXYZ({0, 0, -1});
    Step();
    Take("gull");
    EXPECT_EQ(See({{160, 90}}), "r") << "who stands before it covers it";
}

TEST_F(SpritesTest, ARiderWhoGetsOffIsFree) {
    const auto horse = Show(kGull), rider = Show(kGull);
    const auto& shown = dynamic_cast<const DirSpriteObject2D&>(*rider->GetRootNode());
    horse->AddRefObject(rider, eBoneName::eHead);
    ASSERT_TRUE(StepUntil([&] { return shown.ParentNode() && rider->IsPlayingAnim(kStand); }));
    horse->RotateToDirection(90, 0);
    EXPECT_EQ(shown.Direction(), 2);
    horse->SetPos(5, 6);
    // Lifts the rider in his seat by 1. Getting off has to drop that and leave him at the horse's
    // {5, 6}, not at {5, 7}.
    rider->GetRootNode()->GetNode()->GetTransform().Parent()->SetLocalPosition({0, 1, 0});
    horse->RemoveRefObject(rider);
    EXPECT_THAT(rider->GetRootNode()->GetNode()->GetTransform().Position(), Near(Vector3{5, 6, 0}))
        << "as far north as the horse";
    horse->RotateToDirection(180, 0);
    // He keeps the direction he had on the horse and doesn't follow it any more.
    EXPECT_EQ(shown.Direction(), 2);
    rider->RotateToDirection(0, 0);
    EXPECT_EQ(rider->GetRootNode()->GetNode()->GetComponentInChildren<engine::SpriteRenderer>(true)->sortingOrder, 0)
        << "no layer any more";
}

TEST_F(SpritesTest, WhoRodeInAnotherLifeIsNoLayer) {
    const auto horse = Show(kGull), rider = Show(kGull);
    horse->AddRefObject(rider, eBoneName::eBack);
    ASSERT_TRUE(StepUntil([&] { return rider->GetRootNode()->HasParent(); }));
    const engine::Handle<engine::Node> node = rider->GetRootNode()->GetNode();
    EXPECT_TRUE(rider->ChangeModel(kPlain));
    // The node of the rider's old model has to be the one that the next gull gets, or the check
    // below would prove nothing. Its sorting group must not keep the queue from its time as a
    // layer.
    ASSERT_EQ(Show(kGull)->GetRootNode()->GetNode(), node.Get());
    EXPECT_EQ(node->GetComponent<engine::SortingGroup>()->renderQueue, 0) << "it would cover all others";
}

TEST_F(SpritesTest, AnOutlineIsThatOfAllLayers) {
    render::GraphManager shaders;
    auto rows = std::make_shared<data::ShaderIndexTable>();
    tables.RegisterKind(static_cast<int>(core::CsvKind::eShaderIndex), "shaderindex", &data::ShaderIndexTable::Create);
    tables.SetHolder(static_cast<int>(core::CsvKind::eShaderIndex), rows);
    const std::pair<int, const char*> names[] = {{40001, "tessark/2d/sprite"}, {40003, "tessark/2d/sprite_outline"}};
    for (const auto& [id, name] : names) rows->AddRecord({name, id, 0, ""});
    shaders.BuildShaderMaps();
    for (const auto& [id, name] : names) shaders.AddShader(engine::Shader::Find(name));

    const auto gull = Show(kGull);
    gull->AttachByInfo(DisplayAttachInfo::Create(eBoneName::eHead, kHat));
    const auto item = gull->GetAttachFeature()->GetAttachedList(eBoneName::eHead)[0];
    ASSERT_TRUE(StepUntil([&] { return item->IsAttached(); }));
    gull->SetCastOutline(1, {0, 1, 0, 1}, {1, 0, 0, 1}, 2);
    Step();
    // The outline's colour is the third argument, and it has to reach the figure and what hangs on
    // it alike.
    for (const MoveObjectWrapper* layer : {gull->GetRootNode().get(), item->Wrapper()}) {
        const engine::Material& look =
            *layer->GetNode()->GetComponentInChildren<engine::SpriteRenderer>(true)->SharedMaterial();
        EXPECT_EQ(look.GetShader()->name, names[1].second);
        EXPECT_EQ(look.GetColor("_OutLineColor"), (engine::Color{1, 0, 0, 1}));
        EXPECT_EQ(look.GetFloat("_Thickness"), 2);
    }
    gull->SetCastOutline(0, {}, {}, 0);
    Step();
    const engine::Material& look =
        *gull->GetRootNode()->GetNode()->GetComponentInChildren<engine::SpriteRenderer>(true)->SharedMaterial();
    EXPECT_EQ(look.GetShader()->name, names[0].second);
    EXPECT_EQ(look.MainColor(), engine::kWhite) << "its own colours again";

    gull->SetCastOutline(1, {0, 1, 0, 1}, {1, 0, 0, 1}, 2);
    Step();
    // Tint and alpha come while the outline is on. The alpha shows through it, and both have to be
    // there when it goes: {0.5, 1, 1, 0.25}.
    gull->TrySetColor({0.5f, 1, 1, 1});
    gull->ForceSetAlpha(0.25f);
    Step();
    // Asks for the material anew, since switching the outline may put in another.
    const auto color = [&] { return gull->GetRootNode()->GetOption()->_op->renderer->SharedMaterial()->MainColor(); };
    EXPECT_EQ(color().a, 0.25f) << "outlined";
    gull->SetCastOutline(0, {}, {}, 0);
    Step();
    EXPECT_EQ(color(), (engine::Color{0.5f, 1, 1, 0.25f}));
}

TEST(SpriteOffsetTest, ListsAreInPixels) {
    // 64 pixels make 1 and -128 make -2. The piece 1 has too few numbers and gives x 0, the 64
    // after the unreadable x still counts, and 7_7_7 is dropped for want of a closing bar.
    const auto keys = SpriteOffsetKey::ParseList("64_-128_0.5|1|x_64_1|7_7_7");
    ASSERT_EQ(keys.size(), 3u) << "the last piece has no end";
    EXPECT_EQ(keys[0].x, 1);
    EXPECT_EQ(keys[0].y, -2);
    EXPECT_EQ(keys[0].time, 0.5f);
    EXPECT_EQ(keys[1].x, 0);
    EXPECT_EQ(keys[2].y, 1);
    EXPECT_EQ(SpriteOffsetPoint::ListToText(SpriteOffsetPoint::ParseList("3_-4|64_0|")), "3_-4|64_0|");
}

// ---- The other flat game ----

class FlatTest : public FlatWorld {
protected:
    FlatTest() : FlatWorld(4) {
        resource::TemplateWriter writer;
        const int root = writer.AddNode({.name = "bones"});
        resource::SkeletalAnimationConstructor figure;
        figure.settings.json = R"({"bones": [{"name": "hip"}], "motions": {
            "stand": {"bones": {"hip": {"angle": [[0, 0], [1, 0]]}}},
            "walk": {"bones": {"hip": {"angle": [[0, 0], [2, 90]]}}}}})";
        figure.settings.atlasText = "8 8";
        writer.AddComponent(root, figure);
        // A second renderer beside that of the skeleton, by which a test sees which of them the
        // options take as the main one.
        writer.AddRenderer(writer.AddNode({.name = "shadow", .parent = root}),
                           {.kind = resource::TemplateWriter::Renderer::eSprite,
                            .material = writer.AddMaterial({.name = "paint", .shaderId = 40001})});
        Add(420 + kBones, nullptr, "", ResType::eSkeletonModel2D)->m_ResExr = 1;
        resource::s_files[table->GetResInfo(420 + kBones)->GetFullUrl()] = writer.Write();
    }
    // Gives null when the figure isn't an AnimatedObject2D.
    std::shared_ptr<AnimatedObject2D> ShowFlat(int displayId) {
        return std::dynamic_pointer_cast<AnimatedObject2D>(Show(displayId));
    }
};

TEST_F(FlatTest, FiguresWalkOverTheScreen) {
    const auto ball = ShowFlat(kPlain);
    ASSERT_TRUE(ball);
    const engine::Transform& place = ball->GetRootNode()->GetNode()->GetTransform();
    // Depth is dropped: z 99 ends as 0. The speed of 1000 lets the figure arrive within a few
    // steps.
    ball->MoveTo({2, 1, 99}, 1000);
    Steps(2);
    EXPECT_THAT(place.LocalPosition(), Near(Vector3{2, 1, 0}));
    ball->GetRootNode()->Go({{2, 3, 0}, {0, 3, 0}}, 1000, 0);
    Steps(2);
    EXPECT_EQ(ball->GetDirection(), 0) << "it doesn't turn as a whole";
    Steps(3);
    EXPECT_THAT(place.LocalPosition(), Near(Vector3{0, 3, 0}));
    // The turn goes to the body node, about z, and the root stays upright until NeedRotation asks
    // for a turn as a whole.
    ball->SetDirection(90);
    EXPECT_THAT(place.LocalEulerAngles(), Near(Vector3()));
    EXPECT_THAT(ball->GetBoneObject(eBoneName::eBody)->GetTransform().LocalEulerAngles(), Near(Vector3{0, 0, 90}));
    dynamic_cast<Object2DAnimPlayer&>(*ball->GetRootNode()).NeedRotation = true;
    ball->SetDirection(45);
    EXPECT_THAT(place.LocalEulerAngles(), Near(Vector3{0, 0, 45}));
}

TEST_F(FlatTest, FiguresStayWhereTheyArePut) {
    const auto ball = objects->GetDisplayObject(Make(kPlain, {}, {2, 3}));
    ASSERT_TRUE(StepUntil([&] { return ball->IsVisibleAndShow(); }));
    Steps(2);
    EXPECT_EQ(ball->GetRootNode()->GetNode()->GetTransform().Position().y, 3);
}

TEST_F(FlatTest, TheViewIsADiscThatGrowsWithTheFigure) {
    const auto ball = ShowFlat(kPlain);
    ball->SetDisplaySize(engine::kOne);
    EXPECT_EQ(ball->GetRootNode()->GetScale().x, 1) << "its model is as wide as that";
    // A range of 1 with a soft edge of 0.5: the disc reaches 1 + 0.5 = 1.5 from the middle.
    ball->SetViewRange(1, 0.5f);
    ball->SetViewMaskActive(true);
    const engine::Transform* disc = ball->GetRootNode()->GetNode()->GetTransform().Find("viewRange");
    ASSERT_TRUE(disc);
    auto* renderer = disc->GetNode().GetComponent<engine::Renderer>();
    const engine::Vector4 look = renderer->SharedMaterial()->GetVector("_Param");
    EXPECT_EQ(look, (engine::Vector4{1, 2, 2, 0}));
    EXPECT_NEAR(renderer->GetBounds().extents.x, 1.5f, 0.01f);
    Take("view");
    // Upwards from the middle of the picture at 90: 75 is inside the disc, 66 in its soft edge and
    // 58 outside.
    const int middle = At(160, 75).r, edge = At(160, 66).r;
    EXPECT_GT(middle, 200);
    EXPECT_GT(edge, 10);
    EXPECT_LT(edge, middle) << "the edge is soft";
    EXPECT_EQ(See({{160, 58}}), ".");
    ball->ResizeTo(engine::kOne * 3, 1);
    // Four steps bring it halfway from 1 to 3. ResizeTo with 0 then ends that growth and has the
    // new size at the next step.
    Steps(4);
    EXPECT_EQ(ball->GetDisplaySize().x, 2);
    ball->ResizeTo(engine::kOne, 0);
    Step();
    EXPECT_EQ(ball->GetDisplaySize().x, 1);
    // Without a soft edge the shader must still get real numbers.
    ball->SetViewRange(1, 0);
    EXPECT_FALSE(std::isnan(renderer->SharedMaterial()->GetVector("_Param").z));
    EXPECT_TRUE(ball->IsInCameraView());
    ball->SetPosXYZ({50, 0, 0});
    EXPECT_FALSE(ball->IsInCameraView());

    // Another model shows it too.
    EXPECT_TRUE(ball->ChangeModel(kBones));
    ASSERT_TRUE(StepUntil([&] { return ball->IsVisibleAndShow(); }));
    Step();
    EXPECT_TRUE(ball->GetRootNode()->GetNode()->GetTransform().Find("viewRange"));
}

TEST_F(FlatTest, FiguresWithBonesPlayAndLean) {
    const auto keeper = ShowFlat(kBones);
    ASSERT_TRUE(keeper);
    ASSERT_TRUE(StepUntil([&] { return keeper->IsPlayingAnim(kStand); }));
    engine::Skeleton& bones =
        *keeper->GetRootNode()->GetNode()->GetComponentInChildren<resource::SkeletalAnimation>(true)->GetSkeleton();
    // A rate set beforehand has to be taken over by the motion that starts next.
    keeper->SetAnimationRate(2);
    // 0.02 is the time to blend from the motion before, and 0.5 the place at which this one
    // begins.
    keeper->PlayAnim(kWalk, 0.02f, false, 0.5f);
    EXPECT_EQ(bones.Current(0)->motion, "walk");
    EXPECT_EQ(bones.Current(0)->trackTime, 0.5f);
    EXPECT_EQ(bones.Current(0)->timeScale, 2);
    EXPECT_FLOAT_EQ(bones.Current(0)->mixDuration, 0.02f);
    keeper->PlayAnim(kRing, 0, false, 0);
    EXPECT_EQ(bones.Current(0)->motion, "walk") << "it has no other";

    const auto* warp = keeper->Get<WarpFeature>();
    keeper->SetWarp(1, 0, 0.8f, 0.5f);
    keeper->SetWarpEnabled(true);
    Steps(2);
    // The direction is turned round, so 1 becomes -1, and after two steps the strength is 0.4,
    // halfway to 0.8.
    EXPECT_THAT(Vector3(warp->Params().x, warp->Params().y, warp->Params().z), Near(Vector3{-1, 0, 0.4f}));
    Steps(2);
    keeper->SetWarp(0, 1, 0.8f, 0.5f);
    Steps(2);
    // Halfway from {-1, 0} to {0, -1} at length 1: it goes round by the angle and doesn't cut
    // across, which would give {-0.5, -0.5}.
    EXPECT_THAT(Vector3(warp->Params().x, warp->Params().y, 0), Near(Vector3{-0.7071f, -0.7071f, 0})) << "it turns";
    keeper->SetWarpEnabled(false);
    // The strength sinks over several steps, as it rose, and doesn't jump to 0.
    Steps(5);
    EXPECT_NEAR(warp->Params().z, 0, 1e-5f);
    EXPECT_TRUE(keeper->AddMountPoint(eBoneName::eBuff, {{0, 2, 0}, engine::kOne, {}}, -1));
    // eBuff has its point from the call before, so a second one is refused.
    EXPECT_FALSE(keeper->AddMountPoint(eBoneName::eBuff, {}, -1));
}

TEST_F(FlatTest, FiguresWithBonesCanBeHiddenAndColoured) {
    const auto keeper = ShowFlat(kBones);
    const auto* renderer = keeper->GetRootNode()->GetNode()->GetComponentInChildren<engine::MeshRenderer>(true);
    EXPECT_EQ(keeper->GetRootNode()->GetOption()->GetRenderer(), renderer) << "and not the sprite of its shadow";
    EXPECT_TRUE(keeper->GetRootNode()->GetOption()->GetRenderer("shadow"));
    keeper->SetVecColor(1, 0.5f, 0);
    EXPECT_EQ(renderer->SharedMaterial()->MainColor(), (engine::Color{1, 0.5f, 0, 1}));
    keeper->SetShow(false);
    EXPECT_FALSE(renderer->IsEnabled());
}

TEST_F(FlatTest, EffectsTurnWithTheirOwnerOnlyWhereTheyWantTo) {
    const auto ball = ShowFlat(kPlain);
    auto info = DisplayAttachInfo::Create(eBoneName::eBuff, kSpark);
    // Asks for the turn; the effect then lies at 90 about z, like its owner's body.
    info.m_bNeedRotation = true;
    ball->AttachByInfo(info);
    const auto item = ball->GetAttachFeature()->GetAttachedList(eBoneName::eBuff)[0];
    ASSERT_TRUE(StepUntil([&] { return item->IsAttached(); }));
    EXPECT_TRUE(dynamic_cast<EffectObject2D*>(item->Wrapper()));
    ball->RotateToDirection(90, 0);
    Steps(2);
    EXPECT_THAT(item->Wrapper()->GetNode()->GetTransform().LocalEulerAngles(), Near(Vector3{0, 0, 90}));
    // The owner goes while the effect still hangs on it and item is still held; the steps let both
    // end.
    objects->DeleteDisplayObject(ball->GetDisplayHandle());
    Steps(3);
}

}  // namespace
}  // namespace object
