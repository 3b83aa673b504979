/*
 * Draws real frames without a visible window and reads colours back, to show that a masked window
 * darkens what lies below it. The fixture opens the graphics, builds the interface on top and
 * gives the dimming sprite something to draw. Each test window holds one plain picture, so three
 * points on a line are enough to tell window, dimmed background and untouched background apart.
 */
#include <cstdlib>

#include <gtest/gtest.h>

#include "engine/files/File.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Picture.h"
#include "engine/render/Graphics.h"
#include "engine/window/Window.h"
#include "resource/questions/ShaderRegistry.h"
#include "ui/show/Screens.h"
#include "ui/sprite/UITexture.h"

namespace ui {
namespace {

using engine::Color32;

// A base of its own because of the order: as the first base of PictureTest it opens the graphics
// before Screens builds anything, and closes them after everything else is gone.
struct OpenWindow {
    OpenWindow() {
        engine::Window::Open({.width = 320, .height = 180, .headless = true});
        engine::Graphics::Start();
    }
    ~OpenWindow() {
        engine::Graphics::Stop();
        engine::Window::Close();
    }
};

/// The screen as it is drawn, with windows of one colour each.
class PictureTest : public OpenWindow, public Screens, public resource::ShaderRegistry {
protected:
    PictureTest() {
        auto* atlas = engine::Create<engine::Node>("atlas")->AddComponent<UIAtlas>();
        atlas->SetSpriteMaterial(engine::Create<engine::Material>(engine::Shader::Find("Unlit/Transparent Colored")));
        // The dimming sprite uses the whole of this black texture, 4 by 4 pixels.
        atlas->spriteMaterial()->SetTexture("_MainTex", Filled({0, 0, 0, 255}));
        auto shade = std::make_shared<UISpriteData>();
        shade->name = "shade";
        shade->SetRect(0, 0, 4, 4);
        atlas->mSprites.push_back(shade);
        // The search includes inactive nodes, because the sprite is switched off while no window
        // asks for the mask.
        auto* mask = Mask().GetComponentInChildren<UISprite>(true);
        mask->SetAtlas(atlas);
        mask->SetSpriteName("shade");
        mask->SetDimensions(1280, 720);
    }
    ~PictureTest() override {
        // The windows go here, while the graphics still run, and the list is emptied so that the
        // destructor of Screens doesn't destroy them a second time.
        for (int findId : opened) UIResFacade::Instance->DestroyObject(findId);
        opened.clear();
        engine::Frame::Clear();
    }
    static engine::Texture2D* Filled(Color32 color) {
        auto* texture = engine::Create<engine::Texture2D>(4, 4);
        texture->SetPixels(std::vector(16, color));
        texture->Apply();
        return texture;
    }
    // The width is in units of the interface, 1280 across, and the picture is half as high as it
    // is wide.
    int MakeColored(const std::string& name, Color32 color, int width) {
        const int findId = MakeWindow(name);
        auto* picture = AddNode(NodeOf(findId), "picture").AddComponent<UITexture>();
        picture->SetMainTexture(Filled(color));
        picture->SetDimensions(width, width / 2);
        return findId;
    }
    /// The colours from the middle to the right, 40 pixels apart.
    std::vector<Color32> See(const char* name) {
        Run(2);
        engine::Texture2D* seen = engine::Graphics::Capture();
        const std::vector<Color32> pixels = seen->GetPixels();
        engine::DestroyImmediate(seen);
        // With UI_SAVE set to a folder, each picture is also written there for a look by eye.
        if (const char* folder = std::getenv("UI_SAVE"))
            engine::File::Write(std::string(folder) + "/" + name + ".png",
                                engine::Picture::EncodePng(320, 180, pixels));
        std::vector<Color32> colors;
        // One pixel stands for 4 units, so the points lie 16, 176 and 336 units right of the
        // middle. A window 900 wide reaches 450 and covers all three; one 300 wide reaches 150 and
        // covers only the first.
        for (int i = 0; i < 3; ++i) colors.push_back(pixels[static_cast<std::size_t>(90 * 320 + 160 + i * 40 + 4)]);
        return colors;
    }

    // The fixture is its own registry: whatever id is asked for, the answer is the one shader that
    // the atlas uses too, and additions are ignored.
    engine::Handle<engine::Shader> GetShader(int) override { return engine::Shader::Find("Unlit/Transparent Colored"); }
    void SetShaderBundle(engine::Handle<engine::AssetBundle>) override {}
    void AddShader(engine::Handle<engine::Shader>) override {}
    int ShaderCount() const override { return 1; }
    bool ReadPropertyKeys(core::QelmarStream&) override { return true; }
    std::string GetPropertyName(int) const override { return {}; }
    core::Provided<resource::ShaderRegistry> shaders{*this};
};

TEST_F(PictureTest, AMaskedWindowDimsAllBelowIt) {
    const Color32 red{255, 0, 0, 255}, green{0, 255, 0, 255};
    const int book = MakeColored("book", red, 900), question = MakeColored("question", green, 300);
    show.OpenView(1, book, {.layer = UIShowFacade::MainUI});
    EXPECT_EQ(See("book"), std::vector(3, red));
    show.OpenView(2, question, {.layer = UIShowFacade::Alert, .useMask = true});
    const std::vector<Color32> seen = See("question");
    EXPECT_EQ(seen[0], green);
    // The third point lies beside the question, where the book's red of 255 is seen through the
    // mask at about half.
    EXPECT_NEAR(seen[2].r, 128, 2);
    show.CloseView(question);
    EXPECT_EQ(See("closed"), std::vector(3, red));
}

}  // namespace
}  // namespace ui
