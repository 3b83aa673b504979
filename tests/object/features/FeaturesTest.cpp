/*
 * Tests what a figure keeps up from frame to frame and from model to model: x-ray, outline,
 * fading, tint, trails, points, walking and shadows. A test sets the wish on a DisplayObject,
 * steps the world and then looks at the chest material, at a drawn pixel or at an object that
 * records calls. Several looks share one material, so the tests mix them and check which one wins
 * and what comes back when one is taken off. Wishes made before a model has loaded have to reach
 * it when it arrives.
 */
#include <gmock/gmock.h>

#include "core/questions/SceneProxy.h"
#include "core/service/RenderObjectVisiableMask.h"
#include "object/features/AfterImageFeature.h"
#include "object/features/FindPathFeature.h"
#include "object/features/LookFeatures.h"
#include "object/features/PointObjectFeature.h"
#include "object/features/ShadowFeature.h"
#include "object/outfit/Wardrobe.h"
#include "render/option/GameObjectOption.h"

namespace object {
namespace {

using core::eBoneName;
using core::QualityLevel;
using core::WorldType;
using engine::Color32;
using engine::Vector3;
using testing::ElementsAre;

class FeaturesTest : public Wardrobe {
protected:
    // The material of the chest as it is now. Fading, outlines, clothes and models change the
    // shader or the material, so the tests call this afresh and keep no reference over a change.
    // The model has to be loaded.
    static engine::Material& Chest(const DisplayObject& object) {
        return *object.GetRootNode()
                    ->GetNode()
                    ->GetTransform()
                    .Find("mod_chest")
                    ->GetNode()
                    .GetComponent<engine::Renderer>()
                    ->SharedMaterial();
    }
    // A black opaque square, 20 wide, around the z axis. Black has no red or blue, so a colour
    // that is read there comes from the figure behind it.
    void AddWall(float z) {
        auto* wall = engine::Create<engine::Node>("wall");
        wall->GetTransform().SetPosition({0, 0, z});
        wall->GetTransform().SetLocalScale({20, 20, 1});
        wall->AddComponent<engine::MeshFilter>()->SetSharedMesh(engine::SharedPrimitive(engine::Primitive::Quad));
        auto* look = engine::Create<engine::Material>(engine::Shader::Find("tessark/3d/normal/opaque/texture"));
        look->SetMainColor({0, 0, 0, 1});
        wall->AddComponent<engine::MeshRenderer>()->SetSharedMaterial(look);
    }
};

// ---- Looks ----

TEST_F(FeaturesTest, AnXRayedFigureShowsBehindAWall) {
    AddWall(-1);
    const auto sailor = objects->GetDisplayObject(Make(kSailor));
    // The colour is ARGB: 0x12 is the alpha, FF the red, and green and blue are 0. So red has to
    // rise over the black wall while blue stays 0.
    sailor->SetXRayColor(0x12FF0000);  // before there is a model
    sailor->SetXRayEnable(true);
    ASSERT_TRUE(StepUntil([&] { return sailor->IsShowing(); }));
    EXPECT_GT(See(0.18f, 0.18f).r, 30);
    EXPECT_EQ(See(0.18f, 0.18f).b, 0);
    EXPECT_TRUE(sailor->ChangeModel(kBaker));
    ASSERT_TRUE(StepUntil([&] { return sailor->IsShowing(); }));
    EXPECT_GT(See(0.18f, 0.18f).r, 30) << "also with another model";
    sailor->SetXRayEnable(false);
    EXPECT_EQ(See(0.18f, 0.18f), (Color32{0, 0, 0, 255}));

    objects->DeleteDisplayObject(sailor->GetDisplayHandle());
    Steps(3);
    // The deleted sailor wore the baker's model, and the next baker gets a used one. Switching
    // x-ray on and off while it loads must leave nothing of the earlier look on it.
    const auto next = objects->GetDisplayObject(Make(kBaker));
    next->SetXRayEnable(true);
    next->SetXRayEnable(false);
    ASSERT_TRUE(StepUntil([&] { return next->IsShowing(); }));
    EXPECT_EQ(See(0.18f, 0.18f), (Color32{0, 0, 0, 255})) << "a model that was used before";
}

TEST_F(FeaturesTest, AFigureOutlivesAModelThatEndsItself) {
    const auto baker = MakeNow(kBaker);
    // The node goes while its wrapper stays; colours and light have nothing to act on then, and
    // TrySetColor says so with false.
    engine::DestroyImmediate(baker->GetRootNode()->GetNode());
    baker->SetVecColor(1, 0, 0);
    baker->SetHeadSceneLight(DisplayObject::HeadLight{});
    EXPECT_FALSE(baker->TrySetColor(engine::kWhite));
}

TEST_F(FeaturesTest, OutlinesAndGrayStayWithAnotherModel) {
    const auto sailor = MakeNow(kSailor);
    // Mode 1 switches the outline on and 0 switches it off. The shader is looked at after the next
    // step.
    sailor->SetCastOutline(1, engine::kWhite, engine::kWhite, 3);
    sailor->SetCastOutline(1, engine::kWhite, engine::kWhite, 7);
    sailor->SetGray(true);
    Step();
    EXPECT_TRUE(Chest(*sailor).GetShader()->name.ends_with("_outline"));
    EXPECT_EQ(Chest(*sailor).GetFloat("_OutLineWidth"), 3) << "the first counts until it is switched off";
    EXPECT_TRUE(sailor->ChangeModel(kBaker));
    ASSERT_TRUE(StepUntil([&] { return sailor->IsShowing(); }));
    Step();
    EXPECT_TRUE(Chest(*sailor).GetShader()->name.ends_with("_outline"));
    EXPECT_TRUE(sailor->GetRootNode()->GetOption()->IsGray());
    sailor->SetXRayEnable(true);
    Step();
    // X-ray goes before the outline: while both are on the shader is that of the x-ray, and the
    // outline is kept and returns by itself.
    EXPECT_TRUE(Chest(*sailor).GetShader()->name.ends_with("_x_ray"));
    sailor->SetXRayEnable(false);
    Step();
    EXPECT_TRUE(Chest(*sailor).GetShader()->name.ends_with("_outline"));
    sailor->SetCastOutline(0, {}, {}, 0);
    Step();
    EXPECT_FALSE(Chest(*sailor).GetShader()->name.ends_with("_outline"));
}

TEST_F(FeaturesTest, WhoHasFadedInIsSolidAgain) {
    const auto rows = std::static_pointer_cast<data::ShaderIndexTable>(
        tables.GetHolder(static_cast<int>(core::CsvKind::eShaderIndex)));
    const std::string kClear = "tessark/3d/normal/transparent/texture";
    constexpr int kClearId = 30305;  // one that can be outlined
    // The third field is the id of the shader for a see-through figure: a part with kPartShader
    // fades as 30305, which has an outlined and an x-rayed form in the rows below.
    rows->AddRecord({"tessark/specific/zr/player_flow_light_phone", kPartShader, kClearId, ""});
    const std::map<int, std::string> clear{
        {kClearId, kClear}, {30501, kClear + "_outline"}, {60022, kClear + "_x_ray"}};
    for (const auto& [id, name] : clear) rows->AddRecord({name, id, 0, ""});
    shaders.BuildShaderMaps();
    for (const auto& [id, name] : clear) shaders.AddShader(engine::Shader::Find(name));
    const auto sailor = MakeNow(kSailor);
    // Fading has to lift this queue to 3000 as well as change the shader, and at alpha 1 it has to
    // be 2000 again.
    Chest(*sailor).SetRenderQueue(2000);  // as files of materials say
    sailor->ForceSetAlpha(0.5f);
    EXPECT_EQ(Chest(*sailor).GetShader()->name, kClear);
    EXPECT_EQ(Chest(*sailor).RenderQueue(), 3000) << "the ground would cover him";
    Dress(*sailor, kOilskin);
    ASSERT_TRUE(IsDressed(*sailor));
    EXPECT_EQ(Chest(*sailor).MainColor().a, 0.5f);
    EXPECT_EQ(Chest(*sailor).RenderQueue(), 3000) << "in other clothes";
    sailor->SetXRayEnable(true);
    // Taking off the x-ray goes back to the see-through shader and not to the solid one, as alpha
    // is still 0.5.
    sailor->SetXRayEnable(false);
    EXPECT_EQ(Chest(*sailor).GetShader()->name, kClear);
    sailor->ForceSetAlpha(1);
    EXPECT_EQ(Chest(*sailor).GetShader()->name, "tessark/specific/zr/player_flow_light_phone");
    EXPECT_EQ(Chest(*sailor).RenderQueue(), 2000);

    const auto outline = [&](int mode) {
        sailor->SetCastOutline(mode, engine::kWhite, engine::kWhite, 3);
        Step();
    };
    sailor->ForceSetAlpha(0.5f);
    outline(1);
    EXPECT_EQ(Chest(*sailor).GetShader()->name, kClear + "_outline");
    sailor->ForceSetAlpha(1);
    Step();
    sailor->ForceSetAlpha(0.5f);
    Step();
    EXPECT_EQ(Chest(*sailor).GetShader()->name, kClear + "_outline") << "he fades with it";
    sailor->SetXRayEnable(true);
    EXPECT_EQ(Chest(*sailor).GetShader()->name, kClear + "_x_ray");
    sailor->SetVecColor(1, 0, 0);
    // The colour gives red, green and blue and the fade gives the alpha; setting one leaves the
    // other.
    EXPECT_EQ(Chest(*sailor).MainColor(), (engine::Color{1, 0, 0, 0.5f}));
    auto* paint = engine::Create<engine::Material>(engine::Shader::Find("tessark/other/color"));
    // The new material comes while x-ray, outline and fade are on. It has to be kept as what lies
    // below them and appear when the last of them is off.
    sailor->SetPartMaterial(eBoneName::ePart_body, paint);
    sailor->ForceSetAlpha(1);
    outline(0);
    sailor->SetXRayEnable(false);
    EXPECT_EQ(Chest(*sailor).GetShader()->name, "tessark/other/color");
    Dress(*sailor, kParade);
    ASSERT_TRUE(IsDressed(*sailor));
    EXPECT_EQ(Chest(*sailor).GetShader()->name, "tessark/specific/zr/player_flow_light_phone");
    EXPECT_EQ(Chest(*sailor).MainColor().a, 1);

    const std::string given = "tessark/surface/diffuse";  // to all figures, where the game has a shader 6
    rows->AddRecord({given, 6, kClearId, ""});
    shaders.AddShader(engine::Shader::Find(given));
    const auto other = MakeNow(kSailor);
    // White has alpha 1, which must not win over the later fade to 0.5.
    other->SetPropertyColor("_Color", engine::kWhite);
    other->ForceSetAlpha(0.5f);
    EXPECT_EQ(Chest(*other).MainColor().a, 0.5f);
    Dress(*other, kParade);
    ASSERT_TRUE(IsDressed(*other));
    EXPECT_EQ(Chest(*other).RenderQueue(), 3000);
    other->ForceSetAlpha(1);
    EXPECT_EQ(Chest(*other).GetShader()->name, given);
}

TEST_F(FeaturesTest, ATintMultipliesColours) {
    const auto sailor = objects->GetDisplayObject(Make(kSailor));
    EXPECT_FALSE(sailor->TrySetColor({0.5f, 1, 1, 1})) << "there is no model yet";
    ASSERT_TRUE(StepUntil([&] { return sailor->IsShowing(); }));
    // The refused tint was kept and is put on when the model arrives.
    EXPECT_EQ(Chest(*sailor).MainColor(), (engine::Color{0.5f, 1, 1, 1}));
    // ARGB again: FF is 1, 80 is 128 / 255 and 00 is 0, while the alpha AA is dropped in favour of
    // 1.
    sailor->SetColor(0xAAFF8000);
    EXPECT_EQ(Chest(*sailor).MainColor(), (engine::Color{1, 128 / 255.0f, 0, 1}));
    EXPECT_TRUE(sailor->TrySetColor({0.5f, 1, 1, 1}));
    EXPECT_EQ(sailor->GetColor(), (engine::Color{0.5f, 1, 1, 1}));
    sailor->SetVecColor(1, 1, 0);
    // Tint {0.5, 1, 1} times colour {1, 1, 0} is {0.5, 1, 0}.
    EXPECT_EQ(Chest(*sailor).MainColor(), (engine::Color{0.5f, 1, 0, 1}));
    // Takes the tint off the colour that is shown but doesn't forget it: the next colour, {1, 0,
    // 0}, becomes {0.5, 0, 0}. After ResetColor neither tint nor colour is left.
    sailor->RestoreColor();
    EXPECT_EQ(Chest(*sailor).MainColor(), (engine::Color{1, 1, 0, 1})) << "taken off";
    sailor->SetVecColor(1, 0, 0);
    EXPECT_EQ(Chest(*sailor).MainColor(), (engine::Color{0.5f, 0, 0, 1})) << "the next colour has it again";
    sailor->ResetColor();
    EXPECT_EQ(Chest(*sailor).MainColor(), engine::kWhite);
}

TEST_F(FeaturesTest, ARunningFigureLeavesATrail) {
    const auto sailor = MakeNow(kSailor);
    sailor->SetAfterImage({.enable = true, .mixColor = {1, 1, 1, 1}, .duration = 1, .interval = 0.2f});
    // Tells whether something other than the background is drawn at that height. 1.2 is covered by
    // a figure at height 1 and -0.3 by one at height 0, so the two points tell the places apart.
    auto isSeen = [this](float y) {
        objects->SingletonUpdate(0, 0);  // trails show until the end of a frame
        return !(See(0.18f, y) == Color32(camera->background));
    };
    Steps(3);
    EXPECT_FALSE(isSeen(1.2f));
    Steps(20);
    // The pictures of the trail are meshes; forty more steps on the same spot must not add to
    // them.
    const std::size_t pictures = engine::FindObjects<engine::Mesh>().size();
    Steps(40);
    EXPECT_EQ(engine::FindObjects<engine::Mesh>().size(), pictures) << "it still stands there";
    sailor->SetPosXYZ({0, 1, 0});
    Step();
    EXPECT_TRUE(isSeen(1.2f) && isSeen(-0.3f)) << "itself, and where it was";
    sailor->ClearAfterImage();
    Step();
    EXPECT_FALSE(isSeen(-0.3f));
    Step();
    sailor->SetPosXYZ({0, 0, 0});
    Step();
    EXPECT_TRUE(isSeen(1.2f));
    EXPECT_TRUE(sailor->ChangeModel(kBaker));
    ASSERT_TRUE(StepUntil([&] { return sailor->IsShowing(); }));
    EXPECT_FALSE(isSeen(1.2f)) << "nothing is left of the other model";
    Steps(3);
    sailor->SetPosXYZ({0, 1, 0});
    Steps(12);
    EXPECT_FALSE(isSeen(-0.3f)) << "it has faded";
}

// ---- Places and ways ----

TEST_F(FeaturesTest, PointsFollowTheirOwner) {
    auto row = std::make_shared<ModelPointInfo>();
    row->displayId = kSailor;
    // The two rows differ in the last number. With 0 the offset stays {0, 1, 2}, and the point of
    // a sailor at x 5 is at {5, 1, 2}. With 3 it turns with him: 90 degrees make it {2, 1, 0}, so
    // the point is at {7, 1, 0} and looks along x.
    row->SetPoint(2, "0_1_2_0_0_0_0");  // a buff, beside it whichever way it turns
    row->SetPoint(5, "0_1_2_0_0_0_3");
    TableOf<VirtualPointTable>()->AddPointInfo(row);
    const auto sailor = MakeNow(kSailor, {5, 0});
    sailor->GetAttachFeature()->AttachByInfo(DisplayAttachInfo::Create(eBoneName::eBuff, kLantern));
    sailor->SetDirection(90);
    engine::Node* ride = sailor->GetBoneObject(eBoneName::eRide_link);
    ASSERT_TRUE(ride &&
                StepUntil([&] { return sailor->GetBoneObject(eBoneName::eBuff)->GetTransform().ChildCount() == 1; }));
    objects->PrepareRender();
    EXPECT_EQ(sailor->GetBoneObject(eBoneName::eBuff)->GetTransform().Position(), (Vector3{5, 1, 2}));
    EXPECT_LT(engine::Distance(ride->GetTransform().Position(), {7, 1, 0}), 0.001f);
    EXPECT_LT(engine::Distance(ride->GetTransform().Forward(), {1, 0, 0}), 0.001f);

    // The handle turns false when its node is destroyed, here by ChangeModel itself, before a
    // step.
    const engine::Handle<engine::Node> point = ride;
    EXPECT_TRUE(sailor->ChangeModel(kBaker));
    EXPECT_FALSE(point);
    ASSERT_TRUE(StepUntil([&] { return sailor->IsShowing(); }));
    EXPECT_FALSE(sailor->GetBoneObject(eBoneName::eRide_link)) << "bakers have no points";
}

TEST_F(FeaturesTest, FiguresWalkTheWaysThatTheSceneFinds) {
    // Finds near ways below x 100, and below x 200 a piece of a far way, though with the answer
    // false. The text in asked keeps the order of the questions.
    struct Scene : core::NoScene {
        bool FindPath(float, float, float toX, float toY, Path& path) override {
            asked += "near ";
            if (toX < 100) path = {{toX, 0, toY}};
            return toX < 100;
        }
        bool FindPathFar(float, float, float toX, float, Path& path) override {
            asked += "far ";
            if (toX < 200) path = {{1, 1, 0}};
            return false;
        }
        std::string asked;
        core::Provided<core::SceneProxy> provided{*this};
    } scene;
    const auto sailor = MakeNow(kSailor);
    EXPECT_TRUE(sailor->Go({300, 0, 1}, 2, 0).empty());
    EXPECT_FALSE(sailor->GetRootNode()->IsMoving());
    EXPECT_THAT(sailor->Go({3, 0, 0}, 2, 0), ElementsAre(Vector3{3, 0, 0}));
    Step(1);
    Vector3 place;
    sailor->GetPosValue(place);
    EXPECT_EQ(place.x, 2);

    sailor->SetPosXYZ({});
    FindPath2DFeature flat({.object = sailor.get(), .handle = sailor->GetRootNode(), .model = sailor->DisplayConfig()});
    scene.asked = "";
    // 15 is still near and 15.01 is far, and one question is asked for each.
    for (float x : {15.0f, 15.01f}) flat.Go({x, 0, 0}, 1, 0);
    EXPECT_EQ(scene.asked, "near far ");
    // 150 gets one point although FindPathFar says false: a way that ends early is used.
    EXPECT_EQ(flat.Go({150, 0, 0}, 1, 0).size(), 1u) << "as far as it goes";
    EXPECT_TRUE(flat.Go({300, 0, 0}, 1, 0).empty());
}

// ---- Shadows ----

struct Blobs : BlobShadows {
    // Keeps a shadow as {x, z, size} under ids from 1 up. Moving an unknown id throws and removing
    // one fails the test, so a shadow that is removed twice is noticed.
    int Add(engine::Vector2 place, float size) override {
        all[++last] = {place.x, place.y, size};
        return last;
    }
    void Move(int id, engine::Vector2 place, float size) override { all.at(id) = {place.x, place.y, size}; }
    void Remove(int id) override { EXPECT_EQ(all.erase(id), 1u); }
    std::map<int, Vector3> all;
    int last = 0;
    core::Provided<BlobShadows> provided{*this};
};

TEST_F(FeaturesTest, QualityAndWorldDecideWhichShadowAFigureHas) {
    using Override = ShadowSlot::Override;
    Blobs blobs;
    const auto sailor = MakeNow(kSailor);
    auto& shadow = dynamic_cast<ShadowFeature&>(*sailor->Get<ShadowSlot>());
    struct Case {
        WorldType world;
        bool flag;
        int quality;
        Override wanted;
        const char* kind;
    };
    const int before = QualityLevel::QLevel();
    // The cases run on one figure, so they also try the change from one shadow to another. With
    // the flag off there is none in either world. Otherwise quality 2 gives a real one in the true
    // world and 0 or 1 a round one, unless the override says otherwise; the UI world has a real
    // one even at 0.
    for (const Case& c : {Case{WorldType::eTrueWorld, true, 1, Override::eNone, "round"},
                          {WorldType::eTrueWorld, true, 2, Override::eNone, "real"},
                          {WorldType::eTrueWorld, true, 2, Override::eFake, "round"},
                          {WorldType::eTrueWorld, true, 0, Override::eReal, "real"},
                          {WorldType::eTrueWorld, false, 2, Override::eNone, "none"},
                          {WorldType::eUIWorld, false, 0, Override::eNone, "none"},
                          {WorldType::eTrueWorld, true, 0, Override::eNone, "round"},
                          {WorldType::eUIWorld, true, 0, Override::eNone, "real"}}) {
        sailor->SetWorldType(c.world);
        ShadowSlot::s_shadowFlag = c.flag;
        QualityLevel::SetQLevel(c.quality);
        sailor->SetShadowOverride(c.wanted);
        const bool isReal = shadow.Actived() && Chest(*sailor).IsPassEnabled("Vertex");
        EXPECT_EQ(isReal ? "real" : blobs.all.size() == 1 ? "round" : "none", std::string(c.kind)) << c.quality;
    }
    // Quality and flag are shared by the whole program and would change the tests that follow.
    QualityLevel::SetQLevel(before);
    ShadowSlot::s_shadowFlag = true;
}

TEST_F(FeaturesTest, ARoundShadowFollowsItsFigure) {
    Blobs blobs;
    const auto sailor = MakeNow(kSailor, {1, 2}), other = MakeNow(kSailor);
    sailor->SetFakeShadowSize(3);
    sailor->SetShadowOverride(ShadowSlot::Override::eFake);
    EXPECT_EQ(blobs.all.begin()->second, (Vector3{1, 2, 3}));
    sailor->SetPos(4, 5);
    Step();
    EXPECT_EQ(blobs.all.begin()->second, (Vector3{4, 5, 3}));
    sailor->GetRootNode()->Go({{9, 0, 5}}, 2, 0);
    Steps(2);
    const Vector3 place = sailor->GetRootNode()->GetWorldPos();
    EXPECT_GT(place.x, 4);
    EXPECT_EQ(blobs.all.begin()->second, (Vector3{place.x, place.z, 3})) << "while he walks, too";
    sailor->SetVisible(false);
    Step();
    EXPECT_TRUE(blobs.all.empty()) << "who can't be seen has none";
    sailor->SetVisible(true);
    Step();
    EXPECT_EQ(blobs.all.size(), 1u);
    sailor->SetROVMask(4);
    for (bool isHidden : {true, false}) {
        // The mask is global; hiding comes first and clearing second, so these bits are off again
        // afterwards.
        isHidden ? core::RenderObjectVisiableMask::SetMaskBits(4) : core::RenderObjectVisiableMask::ClearMaskBits(4);
        Step();
        EXPECT_EQ(blobs.all.empty(), isHidden) << "the mask hides it";
    }
    sailor->DisableShadow();
    // A refresh chooses the shadow anew and must not bring back one that was switched off.
    sailor->RefreshShadow();
    EXPECT_TRUE(blobs.all.empty()) << "it was switched off";
    // Gives him a shadow again, so that deleting him has one to remove.
    sailor->SetCastShadow(true);
    objects->DeleteDisplayObject(sailor->GetDisplayHandle());
    Steps(2);
    EXPECT_TRUE(blobs.all.empty());
    // Both are sailors: turning the pass off for one must not reach the material of the other.
    EXPECT_TRUE(Chest(*other).IsPassEnabled("Vertex")) << "others keep theirs";
}

}  // namespace
}  // namespace object
