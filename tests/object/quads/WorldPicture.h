/*
 * Gives tests a headless window with a camera of known scale, and a way to state in letters what
 * it shows. Take runs a frame and keeps its pixels, and At and See read from that kept copy. A
 * test therefore calls Take after each change and before it looks, since the copy doesn't follow
 * the world by itself.
 */
#pragma once

#include <cstdlib>

#include "core/config/ScreenConfig.h"
#include "engine/files/File.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Texture.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/window/Window.h"
#include "object/registry/Figures.h"
#include "render/camera/RenderSystemManager.h"

namespace object {

/// The shaders that place many things by themselves, and that of sprites, by number.
class PlacingShaders : public resource::FakeShaders {
public:
    engine::Handle<engine::Shader> GetShader(int id) override {
        switch (id) {
            case 42:
                return engine::Shader::Find("tessark/other/bottom_shadow");
            case 43:
                return engine::Shader::Find("tessark/screen/tinted_panes");
            case 44:
                return engine::Shader::Find("tessark/screen/pane");
            case 45:
                return engine::Shader::Find("tessark/screen/panes");
            case 46:
                return engine::Shader::Find("tessark/screen/glyphs");
            case 47:
                return engine::Shader::Find("tessark/screen/tinted_panes_split_alpha");
            case 48:
                return engine::Shader::Find("tessark/screen/panes_split_alpha");
            case 40001:
                return engine::Shader::Find("tessark/2d/sprite");
            default:
                return FakeShaders::GetShader(id);
        }
    }

private:
    core::Provided<resource::ShaderRegistry> provided_{*this};
};

/// Figures before a camera, and a look at its picture. The camera stands 10 units before the middle and shows 16 by 9
/// units of it, 20 pixels each.
class WorldPicture : public Figures {
protected:
    static constexpr int kWidth = 320, kHeight = 180;

    // The main camera exists once the cameras are set up, and they come after window and graphics.
    WorldPicture() {
        engine::Window::Open({.width = kWidth, .height = kHeight, .headless = true});
        engine::Graphics::Start();
        cameras.InitSingleton();
        engine::Camera& camera = *cameras.GetMainCamera();
        camera.orthographic = true;
        // Half the height in units: 180 pixels for 9 units make 20 for each. With the camera as
        // set here, the point (4, -2) is seen at pixel (240, 50).
        camera.orthographicSize = 4.5f;
        camera.clearFlags = engine::ClearFlags::SolidColor;
        camera.background = engine::kBlack;
        LookFrom({0, 0, -10}, {});
    }
    // Undoes the constructor's steps from the last to the first.
    ~WorldPicture() override {
        cameras.UnInitSingleton();
        engine::Graphics::Stop();
        engine::Window::Close();
    }
    void LookFrom(engine::Vector3 place, engine::Vector3 angles) {
        cameras.GetMainCamera()->GetTransform().SetPosition(place);
        cameras.GetMainCamera()->GetTransform().SetEulerAngles(angles);
    }

    static engine::Texture2D* Filled(engine::Color32 color, int width = 1, int height = 1) {
        auto* texture = engine::Create<engine::Texture2D>(width, height);
        texture->SetPixels(std::vector(static_cast<std::size_t>(width * height), color));
        texture->Apply();
        return texture;
    }
    /// Draws a frame. Rows count from below.
    void Take(const char* name) {
        engine::Frame::Run();
        engine::Texture2D* seen = engine::Graphics::Capture();
        // The pixels are copied out before the capture is destroyed, and replace those of the last
        // call.
        pixels_ = seen->GetPixels();
        engine::DestroyImmediate(seen);
        // Without this variable no file is written and the name goes unused. With it, each picture
        // is put into that folder as a PNG.
        if (const char* folder = std::getenv("PICTURES"))
            engine::File::Write(std::string(folder) + "/" + name + ".png",
                                engine::Picture::EncodePng(kWidth, kHeight, pixels_));
    }
    // Needs a Take before it, as the list is empty until then. The range isn't checked: x goes
    // from 0 to 319 and y from 0 to 179. The middle (160, 90) is entry 28960.
    engine::Color32 At(int x, int y) const { return pixels_[static_cast<std::size_t>(y * kWidth + x)]; }
    /// "r", "g" and so on for pure colours, "." for black, "?" else.
    std::string See(std::initializer_list<std::pair<int, int>> places) const {
        std::string names;
        for (const auto& [x, y] : places) {
            const engine::Color32 c = At(x, y);
            // A channel counts as pure at 0 or 255, and a single one in between gives "?". Alpha
            // isn't looked at.
            const bool isPure = c.r % 255 == 0 && c.g % 255 == 0 && c.b % 255 == 0;
            // Red adds 1, green 2 and blue 4 to the index. Red with green is 3, "y", and the three
            // together are 7, "w".
            names += isPure ? ".rgybmcw"[c.r / 255 + c.g / 255 * 2 + c.b / 255 * 4] : '?';
        }
        return names;
    }

    PlacingShaders placing;
    render::RenderSystemManager cameras;

private:
    std::vector<engine::Color32> pixels_;
};

}  // namespace object
