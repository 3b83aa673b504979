/*
 * Checks the stages on which figures are photographed, from opening and closing them to what their
 * pictures show. The fixture loads a table of ten stages, of which eight can be open at a time.
 * Tests open a stage, put a figure on it, and use Look or Seen, which run a frame and read the
 * stage's own render target back. ActiveStage answers with the stage's place among the open ones,
 * which is not its id in the table, and several tests depend on that difference.
 */
#include <gmock/gmock.h>

#include "core/enums/TableTypes.h"
#include "engine/graphics/Picture.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/render/Renderer.h"
#include "engine/window/Window.h"
#include "object/info/ObjectConfig.h"
#include "object/photostage/PhotoStageManager.h"
#include "object/registry/Figures.h"
#include "render/camera/RenderSystemManager.h"
#include "render/graph/TextureManager.h"
#include "render/option/GameObjectOption.h"
#include "resource/kinds/TextureLoader.h"
#include "resource/template/Types.h"

namespace object {
namespace {

using core::WorldType;
using engine::Vector3;
using testing::Contains;
using testing::HasSubstr;

/// Knows the one that pictures behind figures take.
class Shaders : public resource::FakeShaders {
public:
    engine::Handle<engine::Shader> GetShader(int id) override {
        // The backdrop's shader is added here, and other numbers are left to the base class.
        return id == 12021 ? engine::Shader::Find("tessark/screen/backdrop") : FakeShaders::GetShader(id);
    }

private:
    core::Provided<resource::ShaderRegistry> provided_{*this};
};

class PhotoStageTest : public Figures {
protected:
    static constexpr int kSky = 430;

    // Cameras are set up before the stages, and the table is read last.
    PhotoStageTest() {
        resource::RegisterTemplateTypes();
        engine::Window::Open({.width = 64, .height = 32, .headless = true});
        engine::Graphics::Start();
        cameras.InitSingleton();
        stages.InitSingleton();
        LoadTable();
    }
    // The stages go first, as they draw with the cameras and textures that are taken down after
    // them.
    ~PhotoStageTest() override {
        stages.UnInitSingleton();
        cameras.UnInitSingleton();
        textures.UnInitSingleton();
        engine::Graphics::Stop();
        engine::Window::Close();
    }

    void LoadTable() {
        // Four lines of headings come before the data, and their columns must match those of the
        // rows below.
        std::string text =
            "控制列,id,name,h,w,ortho,bgname,bg,pos,other,camera\n,id,name,h,w,ortho,bgname,bg,pos,other,camera\n"
            ",int,string,int,int,bool,string,string,string,string,string\n,,,,,,,,,,\n";
        // Rows 0 to 7 have no background, 8 and 9 name resource 430, which is kSky. The position
        // column holds two places parted by "|": place 0 at the origin and place 1 three to the
        // right, one up and 2.5 deep.
        for (int row = 0; row < 10; ++row)
            text += "," + std::to_string(row) + ",stage,64,64,1,sky," + (row < 8 ? "" : "430") +
                    ",0_0_0_0_0_0_1_0|3_1_2.5_0_0_0_1_0,,0_1_-10_0_0_0_16_60\n";
        const auto table = tables.GetHolder(static_cast<int>(core::CsvKind::ePhotoStage));
        // Empties the table first, because tests load it a second time after the constructor has.
        table->ResetForLoad();
        EXPECT_EQ(table->LoadFromText(text), core::CsvLoadResult::eNone);
    }
    /// Red above green.
    void AddSky() {
        core::PlatformHolder::SetEngineRuntimePlatform(core::PlatformType::eWebGLWindows);  // without bundles
        // Rows start below, so green is given first to lie under red.
        const core::Bytes sky =
            engine::Picture::EncodePng(1, 2, std::vector{engine::Color32(0, 255, 0, 255), {255, 0, 0, 255}});
        resource::s_files[Add(kSky, nullptr, "", resource::ResType::eTex)->GetFullUrl()] =
            resource::Written([&](auto& stream) { resource::TextureLoader::Write(stream, {.pixels = sky}); });
    }

    std::vector<engine::Color32> Look(int stage) {
        // A stage that is closed, or that draws without a texture, has no target and gives an
        // empty list.
        engine::RenderTexture* target = stages.GetTarget(stage);
        if (!target) return {};
        // The frame must run before the reading, or the target would still show what was there
        // before the last change.
        engine::Frame::Run();
        engine::RenderTexture::SetActive(target);
        auto* picture = engine::Create<engine::Texture2D>(target->Width(), target->Height());
        engine::Graphics::ReadPixels(*picture, {0, 0, 64, 64});
        // Puts reading back to the window, which later calls of ReadPixels count on.
        engine::RenderTexture::SetActive(nullptr);
        const std::vector<engine::Color32> pixels = picture->GetPixels();
        engine::DestroyImmediate(picture);
        return pixels;
    }
    /// How many pixels of the stage's picture show something.
    int Seen(int stage) {
        // Empty ground has an alpha of 0. A stage without a target also counts 0, so a test that
        // expects 0 should know that the target exists.
        return static_cast<int>(std::ranges::count_if(Look(stage), [](engine::Color32 pixel) { return pixel.a > 0; }));
    }

    Shaders shaders;
    render::TextureManager textures;
    render::RenderSystemManager cameras;
    PhotoStageManager stages;
};

TEST_F(PhotoStageTest, AStageOutlivesAnUpdateOfItsTable) {
    stages.ActiveStage(3);
    engine::RenderTexture* target = stages.GetTarget(3);
    // The table is emptied and read anew while stage 3 is open. The stage must keep the very same
    // target and still take a figure.
    LoadTable();
    stages.SetDisplayObject(3, MakeNow(kKeeper), 0);
    EXPECT_EQ(stages.GetTarget(3), target);
    EXPECT_GT(Seen(3), 0);
    stages.DeactiveStage(3);
    EXPECT_FALSE(stages.GetTarget(3));
    // With stage 3 closed none is open, so stage 4 gets place 0.
    EXPECT_EQ(stages.ActiveStage(4), 0) << "it has gone";
}

TEST_F(PhotoStageTest, AFigureStandsOnItsStageAlone) {
    const auto keeper = MakeNow(kKeeper);
    stages.ActiveStage(0);
    stages.ActiveStage(1);
    EXPECT_EQ(Seen(0), 0);
    stages.SetDisplayObject(0, keeper, 0);
    // About 64 of the 4096 pixels, with room for 44 to 84.
    EXPECT_NEAR(Seen(0), 8 * 8, 20);
    EXPECT_EQ(Seen(1), 0);
    EXPECT_EQ(keeper->worldType(), WorldType::eSmallPhotoWorld);

    stages.SetDirection(0, 0, 0.5f);
    stages.SetDirection(0, 0, 0.5f);
    // The two turns add up to 1 radian, which is 57.3 degrees. A call that set the angle would
    // give half of it.
    EXPECT_NEAR(keeper->GetEulerXYZ().y, 57.3f, 0.1f);
    stages.SetWorldRotation(0, 0, {});
    stages.ResetDisplay(0, 0);
    EXPECT_NEAR(keeper->GetEulerXYZ().y, 0, 0.1f);
    stages.SetDisplayObject(0, keeper, 9);  // there is no such place

    core::LogLines log;
    stages.SetDisplayObject(2, keeper, 0);
    EXPECT_THAT(log.Take(), Contains(HasSubstr("unable to set Display in an unactive stage")));
    for (int id : {-1, 10}) EXPECT_EQ(stages.GetWidth(id), -1);
    // Two ids with two lines each. The message about stage 2 was taken out of the log above and
    // doesn't count.
    EXPECT_EQ(log.Take().size(), 4) << "each time by the table, and by who asks";
}

TEST_F(PhotoStageTest, EightStagesHaveWorldsOfTheirOwn) {
    for (int stage = 0; stage < 8; ++stage) {
        EXPECT_EQ(stages.ActiveStage(stage), stage);
        // The first eight stages get the worlds 4 to 11 in turn.
        EXPECT_EQ(static_cast<int>(stages.GetStageWorldType(stage)), 4 + stage);
    }
    // Opening a stage that is open already gives its place again and uses up no other.
    EXPECT_EQ(stages.ActiveStage(3), 3);
    core::LogLines log;
    EXPECT_EQ(stages.ActiveStage(8), -1);
    EXPECT_THAT(log.Take(), Contains(HasSubstr("最多7个目前")));
    stages.DeactiveStage(1);
    // Seven stages are left after stage 1 has closed, so the new one has place 7. Its world is 5,
    // the one that stage 1 gave back, so place and world no longer go together.
    EXPECT_EQ(stages.ActiveStage(8), 7);
    EXPECT_EQ(static_cast<int>(stages.GetStageWorldType(8)), 5);
}

TEST_F(PhotoStageTest, ASwitchedStageGoesOnInTheSameTexture) {
    const auto keeper = MakeNow(kKeeper);
    stages.ActiveStage(0);
    stages.SetDisplayObject(0, keeper, 0);
    engine::RenderTexture* target = stages.GetTarget(0);
    stages.SwitchStage(0, 1);
    EXPECT_EQ(stages.GetTarget(1), target);
    EXPECT_FALSE(stages.GetTarget(0));
    // The old figure goes while its stage lives on under another id, which must still take a new
    // one.
    objects->DeleteDisplayObject(keeper->GetDisplayHandle());
    Steps(2);
    const auto gull = MakeNow(kGull);
    stages.SetDisplayObject(1, gull, 0);
    EXPECT_GT(Seen(1), 0);
    // Stage 1 sits at place 0, so stage 0 comes back at place 1, with a new target.
    EXPECT_EQ(stages.ActiveStage(0), 1);
    EXPECT_NE(stages.GetTarget(0), target);
    EXPECT_EQ(Seen(0), 0);
    stages.SwitchStage(9, 2);  // outside: it becomes one more
    EXPECT_EQ(static_cast<int>(stages.GetStageWorldType(2)), 6);
    // The 0 is a place among the open stages, not an id: stages 4 and 3 take turns there and the
    // last round leaves 3. Three stages stay open, so the five below just fit into eight. A switch
    // that left one more open would make the last of them fail.
    for (int i = 0; i < 30; ++i) stages.SwitchStage(0, i % 2 ? 3 : 4);
    for (int stage = 5; stage < 10; ++stage) EXPECT_GE(stages.ActiveStage(stage), 0);
}

TEST_F(PhotoStageTest, APictureLiesBehindTheFigures) {
    const auto keeper = MakeNow(kKeeper);
    AddSky();
    stages.ActiveStage(8);
    stages.SetDisplayObject(8, keeper, 0);
    // The figure alone covers few pixels, so a full count of 4096 means that the picture has been
    // loaded and drawn.
    ASSERT_TRUE(StepUntil([&] { return Seen(8) == 64 * 64; }));
    const std::vector<engine::Color32> pixels = Look(8);
    // The third pixel of the lowest row is green, and the first of row 62 is red, which shows that
    // the picture isn't upside down.
    EXPECT_EQ(pixels[2], engine::Color32(0, 255, 0, 255));
    EXPECT_EQ(pixels[64 * 62], engine::Color32(255, 0, 0, 255));
    // The middle of the target. Equal red and green there belong to the grey figure, as the
    // picture is red or green.
    const engine::Color32 figure = pixels[64 * 32 + 32];
    EXPECT_EQ(figure.r, figure.g) << "in front";
    // -1 takes the picture away and leaves the figure's pixels.
    stages.UseBackground(8, -1);
    EXPECT_LT(Seen(8), 100);

    // A picture that comes too late is none of the closed stage's business.
    stages.UseBackground(9, 0);
    stages.ActiveStage(9);
    stages.UseBackground(9, 0);
    stages.DeactiveStage(9);
    Steps(3);
    EXPECT_FALSE(engine::Node::Find("StageBackground9"));
}

TEST_F(PhotoStageTest, AStageCanLieBehindTheInterface) {
    // The flag counts while the table is read. It is set back at once, yet the stage opened below
    // has no target and draws into the window.
    ObjectConfig::s_bUsePhotoStage = false;
    LoadTable();
    ObjectConfig::s_bUsePhotoStage = true;
    const auto keeper = MakeNow(kKeeper);
    // Without the main camera, what is read from the window comes from the stage.
    cameras.GetMainCamera()->SetEnabled(false);
    stages.ActiveStage(0);
    EXPECT_FALSE(stages.GetTarget(0));
    stages.SetDisplayObject(0, keeper, 1);  // three to the right, and one higher
    auto* pixel = engine::Create<engine::Texture2D>(1, 1);
    auto see = [&](float x) {
        engine::Frame::Run();
        engine::Graphics::ReadPixels(*pixel, {x, 24, 1, 1});
        return pixel->GetPixel(0, 0).r > 0;
    };
    // Column 56 is right of the middle, which is 32. After SetStagePosition the figure is found at
    // 24, half a window further left.
    EXPECT_TRUE(see(56));
    EXPECT_FALSE(see(24));
    stages.SetStagePosition(0, -1, 0);
    EXPECT_FALSE(see(56));
    EXPECT_TRUE(see(24));
    engine::Window::SetSize(128, 32);
    stages.OnReSize(128, 32);
    const engine::Matrix4x4 view = cameras.GetPipeline(WorldType::eSmallPhotoWorld)->GetCamera()->ProjectionMatrix();
    // The window is now four times as wide as high, so the horizontal scale has to be a quarter of
    // the vertical one.
    EXPECT_FLOAT_EQ(view(0, 0) * 4, view(1, 1)) << "figures keep their shape";
    stages.SetLayer(0, 3);
    const auto* option = keeper->GetRootNode()->GetNode()->GetComponent<render::GameObjectOption>();
    EXPECT_EQ(option->GetRenderer()->sortingOrder, 498);
}

TEST_F(PhotoStageTest, NothingIsLeftOfAClosedStage) {
    auto count = [] { return engine::FindObjects<engine::Object>().size(); };
    std::size_t before = 0;
    for (int i = 0; i < 20; ++i) {
        for (int stage : {0, 1, 2}) stages.ActiveStage(stage);
        stages.SwitchStage(1, 3);
        // Stage 3 has taken the place of stage 1, so one of these calls meets a stage that is
        // already closed.
        for (int stage : {0, 1, 2, 3}) stages.DeactiveStage(stage);
        Step();
        // Counted after nine rounds, so that things made once and kept are in both numbers. The
        // eleven rounds that follow must add nothing.
        if (i == 8) before = count();
    }
    EXPECT_EQ(count(), before);
    EXPECT_EQ(textures.RenderTexCount(), 0);
}

}  // namespace
}  // namespace object
