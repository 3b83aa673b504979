/*
 * Renders a small scene through the camera effects and compares pixels, then tests the table and
 * the manager that put such effects on a camera. The picture tests add components by type and look
 * at the result, while the table tests need no scene. The StackTest cases go through
 * PostEffectManager, which takes parameters from the loaded table and sets them on components of
 * the world's camera node. Types must therefore be registered, the singletons set up and the table
 * loaded before an effect is added, and the fixture constructors do this in that order. Some tests
 * also count objects or cameras to show that effects clean up after themselves.
 */
#include "core/config/GameConfig.h"
#include "core/enums/TableTypes.h"
#include "data/table/CsvTableRegistry.h"
#include "engine/render/Stage.h"
#include "render/camera/RenderSystemManager.h"
#include "render/posteffect/CameraEffects.h"
#include "render/posteffect/MotionBlur.h"
#include "render/posteffect/PostEffectManager.h"
#include "render/posteffect/PostEffectTable.h"
#include "render/posteffect/ScreenEffects.h"
#include "render/posteffect/Types.h"

namespace render {
namespace {

using core::PostEffectKind;
using core::WorldType;
using engine::Color32;
using engine::Texture2D;

/// A red square beside a bright one, on a dark ground.
class PostEffectTest : public engine::Stage {
protected:
    PostEffectTest() {
        // Comes first because the tests look effects up by name, which needs the registered types.
        RegisterPostEffectTypes();
        camera->background = {0.1f, 0.2f, 0.1f, 1};
        AddSquare({-0.5f, 0, 0}, Paint(engine::kSolidPaint, engine::kRed));
        AddSquare({0.5f, 0, 2}, Paint(engine::kSolidPaint, {1, 1, 0.9f, 1}));
    }
    // The pixels are copied out before the picture is destroyed, so a look leaves no texture
    // behind.
    std::vector<Color32> Look() {
        camera->Render();
        Texture2D* picture = engine::Graphics::Capture();
        std::vector<Color32> pixels = picture->GetPixels();
        engine::DestroyImmediate(picture);
        return pixels;
    }
    engine::Component* Add(const engine::Type& type) { return camera->GetNode().AddComponent(type); }
};

const char* const kKinds[] = {"BloomPlus",    "MotionBlurPlus",  "DepthOfField", "GaussianBlur", "Distortion",
                              "SpriteEffect", "SceneDistortion", "Gray",         "MotionBlur"};
// The result is dereferenced at once, so pass only names that are registered, without the common
// prefix.
const engine::Type& Find(const std::string& name) {
    return *engine::Type::Find("Tessark.CommonSystem.Graph.PostEffect." + name);
}

TEST_F(PostEffectTest, WhatIsOffOrHasNothingToShowLeavesThePicture) {
    const std::vector<Color32> before = Look();
    for (const char* kind : kKinds) {
        auto* effect = static_cast<PostEffectsBase*>(Add(Find(kind)));
        // Picks out Distortion, SceneDistortion and SpriteEffect, which have no texture yet and so
        // must leave the picture alone. The check below works both ways: the other kinds must
        // change it as soon as they are added.
        const bool needsTexture = std::string(kind).find("Distortion") != std::string::npos || kind[0] == 'S';
        EXPECT_EQ(Look() == before, needsTexture) << kind;
        // Once off, even the kinds that changed the picture must give back exactly the first one.
        effect->SetEnable(false);
        EXPECT_EQ(Look(), before) << kind;
        engine::RenderTexture* copy = engine::Create<engine::RenderTexture>(64, 32);
        engine::RenderTexture* source = engine::Create<engine::RenderTexture>(64, 32);
        engine::Graphics::Fill(source, engine::kGreen);
        // An effect that is off must still pass its source on, or whatever follows it would get an
        // empty picture. The green fill shows that the copy was really made.
        effect->OnRenderImage(source, copy);  // as from another effect
        engine::RenderTexture::SetActive(copy);
        EXPECT_EQ(Name(See()), "g") << kind;
        // See read from the copy; the target is reset before the next kind is drawn.
        engine::RenderTexture::SetActive(nullptr);
        // Without this the effects would pile up on the camera, and the next kind would be judged
        // together with this one.
        engine::DestroyImmediate(effect);
    }
    // This one is on, but its starting values change nothing.
    Add(engine::TypeOf<BrightnessContrastGamma>());
    EXPECT_EQ(Look(), before);
}

TEST_F(PostEffectTest, EffectsLookLikeTheirNames) {
    auto* blur = static_cast<DepthOfField*>(Add(Find("DepthOfField")));
    blur->offset = 2;
    blur->depth = 10;  // the red one
    camera->nearClipPlane = 0;
    camera->farClipPlane = 40;
    auto edge = [&](float x) {  // how much a neighbouring pixel differs, 0 for a sharp edge
        camera->Render();
        return 255 - std::abs(See(x, 0.45f).r - See(x, 0.6f).r);
    };
    // Measured while the red square is in focus, so the check below compares with this scene's own
    // sharp edge and not with a fixed number. Moving the focus to 30 must then soften the edge by
    // more than 10 steps of red.
    const int redSharp = edge(-0.8f);
    blur->depth = 30;
    EXPECT_GT(edge(-0.8f), redSharp + 10);
    engine::DestroyImmediate(blur);

    auto* shift = static_cast<Distortion*>(Add(Find("Distortion")));
    shift->distortionMap = Filled({255, 128, 0, 255});
    shift->Power = 0.0015f * 6;  // a third of the picture to the left
    camera->Render();
    // The red square moves from around -0.5 to around -1.8, so -1.7 is now red. At 0.8 it must be
    // dark: a shift to the right would have put the red square there, and no shift would have left
    // the bright one.
    EXPECT_GT(See(-1.7f).r, 200);
    EXPECT_LT(See(-0.5f + 1.3f).r, 60);
    engine::DestroyImmediate(shift);

    auto* sprite = static_cast<SpriteEffect*>(Add(Find("SpriteEffect")));
    Texture2D* sheet = Filled({0, 0, 0, 0}, 2, 2);
    sheet->SetPixel(1, 1, {0, 0, 255, 255});  // the second picture
    sheet->Apply();
    // Without point filtering the blue pixel would blend into its empty neighbours, as a picture
    // is just one pixel here.
    sheet->filterMode = engine::FilterMode::Point;
    sprite->SpriteTex = sheet;
    // Two by two pictures, with number 1 shown. It covers the whole screen, so two opposite
    // corners are blue. Number 2 is empty and lets the red square through.
    sprite->SpriteParameter = {2, 2, 1, 0};
    EXPECT_EQ(Draw({{-1.5f, 0.8f}, {1.5f, -0.8f}}), "bb");
    sprite->SpriteParameter.z = 2;
    EXPECT_EQ(Draw({{-0.5f, 0}}), "r");
}

TEST_F(PostEffectTest, AThousandPicturesLeaveNothingBehind) {
    for (const char* kind : kKinds) Add(Find(kind));
    Add(engine::TypeOf<BloomAndLensFlares>());
    // The first frames may create objects that the effects keep. They are made before counting, so
    // that only growth from frame to frame can fail the test.
    for (int i = 0; i < 20; ++i) engine::Frame::Run();
    const std::size_t objects = engine::ObjectStore::Count();
    for (int i = 0; i < 50; ++i) engine::Frame::Run();
    EXPECT_EQ(engine::ObjectStore::Count(), objects);
}

TEST(PostEffectTableTest, ReadsParametersUpToTheFirstBrokenOne) {
    PostEffectRow row;
    // Entries are split by & and their parts by ^. An unknown type such as size is filed under
    // eOutRange and doesn't stop the reading, but the empty entry between && does, so Late is
    // never read.
    row.parameterText = "float^Power^2&float4^Tint^1^0.5^0^1&tex^Mask&size^C^3&&float^Late^1";
    row.ParseParams();
    using Kind = PostEffectParamKind;
    EXPECT_EQ(row.parameters[Kind::eFloat], (std::map<std::string, engine::Value>{{"Power", 2.0}}));
    EXPECT_EQ(row.parameters[Kind::eVector]["Tint"], engine::Value(engine::Vector4{1, 0.5f, 0, 1}));
    EXPECT_EQ(row.textureNames, std::vector<std::string>{"Mask"});
    EXPECT_TRUE(row.parameters[Kind::eOutRange].contains("C"));

    PostEffectTable table;
    // The parameters are the fourth column. A row with too few columns is refused as a whole, so
    // row 6 can't be found afterwards.
    table.AddRowFromText(5, "5;grey;;float^A^1");
    table.AddRowFromText(6, "too short");
    EXPECT_EQ(table.GetRow(5)->parameterText, "float^A^1");
    EXPECT_EQ(table.GetRow(6), nullptr);
}

TEST(PostEffectTableTest, KeepsTheValuesOfPasses) {
    PostEffectPasses passes;
    EXPECT_EQ(passes.Get(100, 0), nullptr);
    EXPECT_EQ(passes.Get(0, 20), nullptr);
    // The highest valid pair: the first index runs up to 99 and the second up to 19. Beyond either
    // of them Get returns null and doesn't throw.
    PostEffectPass* pass = passes.Get(99, 19);
    ASSERT_TRUE(pass);
    pass->textureIds = {7};
    PostEffectPass::Set(pass->floats, "_Power", {1, 2});
    // Setting a name again replaces its whole list: {1, 2} becomes {2}, and _Power appears once in
    // the text below.
    PostEffectPass::Set(pass->floats, "_Power", {2});
    EXPECT_EQ(pass->ToString(), "0^tex^0^7&0^target^1^1&0^float4^_Power^f^2&");
}

/// The stack in a world that has the stage's camera node as its own.
class StackTest : public PostEffectTest {
protected:
    // The table has four heading lines before its data, and the first column stays empty in data
    // rows. The ids are the numbers of effect kinds, so id 3 supplies the haze that SetFloat later
    // reaches as 3. Fatal assertions can't be used in a constructor, which is why a test checks
    // node itself.
    StackTest() {
        effects.InitSingleton();
        cameras.InitSingleton();
        const auto table =
            std::dynamic_pointer_cast<PostEffectTable>(tables.GetHolder(static_cast<int>(core::CsvKind::ePostEffect)));
        EXPECT_EQ(
            table->LoadFromText("控制列,id,name,note,params\n,id,name,note,params\n,int,string,string,string\n,,,,\n"
                                ",5,grey,,float4^ColorToIlluminance^0^1^0^0\n,3,haze,,float^Power^0.5\n,10,waves,,\n,"
                                "13,soft,,float^Times^3\n"),
            core::CsvLoadResult::eNone);
        node = cameras.GetMainCameraObject();
    }
    // Members are destroyed in reverse order, so the manager goes before the cameras and the table
    // it works with.
    data::CsvTableRegistry tables;
    RenderSystemManager cameras;
    PostEffectManager effects;
    engine::Node* node;
};

TEST_F(StackTest, EffectsComeWithTheirParametersAndGo) {
    ASSERT_TRUE(node);
    PostEffect* grey = effects.AddPostEffect(WorldType::eTrueWorld, PostEffectKind::eGray);
    ASSERT_TRUE(grey->PostEffectScript());
    EXPECT_EQ(static_cast<Gray*>(grey->PostEffectScript())->ColorToIlluminance, (engine::Vector4{0, 1, 0, 0}));
    // Adding the same kind twice gives the same entry and no second component.
    EXPECT_EQ(effects.AddPostEffect(WorldType::eTrueWorld, PostEffectKind::eGray), grey);
    EXPECT_EQ(node->GetComponents<Gray>().size(), 1u);
    // Enum values are passed as plain numbers when calling by name. Called this way, both methods
    // give the component, not the PostEffect that holds it.
    const engine::Value byName[] = {static_cast<int>(WorldType::eTrueWorld), static_cast<int>(PostEffectKind::eGray)};
    for (const char* method : {"AddPostEffect", "GetEffect"})
        EXPECT_EQ(engine::Invoke(*effects.GetType().FindMethod(method), &effects, byName),
                  engine::Value(grey->PostEffectScript()));

    // Others set numbers through the first floors' questions; what doesn't exist is refused or ignored.
    auto* soft = effects.AddPostEffect(WorldType::eTrueWorld, PostEffectKind::eGaussianBlur);
    EXPECT_EQ(static_cast<GaussianBlur*>(soft->PostEffectScript())->Times, 3);
    effects.AddPostEffect(WorldType::eTrueWorld, PostEffectKind::eDistortion);
    // Power starts at 0.5 from the table and becomes 0.25. The unknown field after it is ignored
    // without a change, while an effect that isn't there throws.
    core::Ask<core::PostEffects>().SetFloat(0, 3, "Power", 0.25f);
    core::Ask<core::PostEffects>().SetFloat(0, 3, "NoSuchField", 1);
    EXPECT_THROW(core::Ask<core::PostEffects>().SetFloat(0, 11, "Power", 1), engine::ArgumentError);
    EXPECT_EQ(node->GetComponent<Distortion>()->Power, 0.25f);
    // An entry can come back without a component, so a caller must check PostEffectScript before
    // using it.
    EXPECT_EQ(effects.AddPostEffect(WorldType::eTrueWorld, PostEffectKind::eBloomPlus)->PostEffectScript(), nullptr);

    effects.RemovePostEffect(WorldType::eTrueWorld, PostEffectKind::eGray);
    // The component is gone at once, without waiting for a frame, and the kind can be added
    // afresh.
    EXPECT_FALSE(node->GetComponent<Gray>());
    EXPECT_TRUE(effects.AddPostEffect(WorldType::eTrueWorld, PostEffectKind::eGray)->PostEffectScript());

    // A world that is forgotten leaves its components, which are then taken over.
    effects.RemoveWorldSet(WorldType::eTrueWorld);
    EXPECT_EQ(effects.AddPostEffect(WorldType::eTrueWorld, PostEffectKind::eGray)->PostEffectScript(),
              node->GetComponent<Gray>());
}

TEST_F(StackTest, SwitchesWaitForTheirEffectsAndWorlds) {
    // Nothing has been added yet: the switch is remembered and applied when the effect arrives.
    // Later switches act on the existing component directly.
    core::Ask<core::PostEffects>().SetEnabled(PostEffectKind::eGray, false);
    EXPECT_FALSE(effects.AddPostEffect(WorldType::eTrueWorld, PostEffectKind::eGray)->PostEffectScript()->IsActive());
    core::Ask<core::PostEffects>().SetEnabled(PostEffectKind::eGray, true);
    EXPECT_TRUE(node->GetComponent<Gray>()->IsActive());
    effects.SetEffectEnabled(WorldType::eTrueWorld, PostEffectKind::eScreenTest, false);  // beyond all others

    // The cut-scene's world gets its camera later than its first switch.
    effects.SetEffectEnabled(WorldType::eCutSceneWorld, PostEffectKind::eGray, true);
    // Without a camera there is no node to put a component on, so the entry stays empty. Adding
    // the kind again after the pipeline is set fills it in.
    EXPECT_FALSE(effects.AddPostEffect(WorldType::eCutSceneWorld, PostEffectKind::eGray)->PostEffectScript());
    const auto pipeline = CameraPipeline::Open<CameraPipeline>(WorldType::eCutSceneWorld);
    cameras.SetPipeline(pipeline);
    EXPECT_TRUE(effects.AddPostEffect(WorldType::eCutSceneWorld, PostEffectKind::eGray)->PostEffectScript());
}

TEST_F(StackTest, KindsThatAreAlikeHaveComponentsOfTheirOwn) {
    // Added first, so that a component is already on the node when the haze looks for its own. The
    // haze must not take that one over.
    const PostEffect* waves = effects.AddPostEffect(WorldType::eTrueWorld, PostEffectKind::eSceneDistortion);
    ASSERT_TRUE(waves->PostEffectScript());
    const PostEffect* haze = effects.AddPostEffect(WorldType::eTrueWorld, PostEffectKind::eDistortion);
    EXPECT_NE(haze->PostEffectScript(), waves->PostEffectScript());
    EXPECT_TRUE(haze->DistrtionScript());
}

TEST_F(StackTest, WhatIsOffCostsNothing) {
    effects.AddPostEffect(WorldType::eTrueWorld, PostEffectKind::eDistortion);
    // Counted with the haze on, so the number includes the extra camera it uses.
    const std::size_t withMap = engine::Camera::All().size();
    // Starts with off because the effect is on after being added. A frame runs before each count,
    // as the camera comes and goes with the effect's update.
    for (bool on : {false, true}) {
        effects.SetEffectEnabled(WorldType::eTrueWorld, PostEffectKind::eDistortion, on);
        engine::Frame::Run();
        EXPECT_EQ(engine::Camera::All().size(), withMap - (on ? 0 : 1));
    }
}

TEST_F(StackTest, HazeTakesItsCameraWithIt) {
    auto openAndClose = [&](int times) {
        for (int i = 0; i < times; ++i) {
            effects.AddPostEffect(WorldType::eTrueWorld, PostEffectKind::eDistortion);
            // A frame passes between adding and removing, so that the effect really runs and
            // creates what it needs.
            engine::Frame::Run();
            effects.RemovePostEffect(WorldType::eTrueWorld, PostEffectKind::eDistortion);
        }
        // One more frame and then FreeUnused, so that leftovers of the last round are gone before
        // counting.
        engine::Frame::Run();
        engine::Graphics::FreeUnused();
        return engine::ObjectStore::Count();
    };
    // One round sets the baseline, since it may create things that are kept for reuse. Twenty more
    // must end at the same count, so even one lost object a round would show.
    const std::size_t objects = openAndClose(1);
    EXPECT_EQ(openAndClose(20), objects);
}

}  // namespace
}  // namespace render
