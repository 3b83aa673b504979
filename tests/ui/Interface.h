/*
 * Gives interface tests a headless window, a scene with root, camera and panel, and ways to look
 * at the picture. Tests place a Patch or other widgets under the panel, then Picture runs a frame
 * and reads the pixels, which See turns into letters. The fixture is also the shader registry that
 * the widgets ask. What is logged above Info gathers in `logged`, so a test can demand silence.
 * The parts are built from the window up and taken down in reverse.
 */
#pragma once

#include <cstdlib>
#include <functional>

#include <gtest/gtest.h>

#include "core/service/Provided.h"
#include "engine/files/File.h"
#include "engine/graphics/Picture.h"
#include "engine/log/Log.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "engine/window/Window.h"
#include "resource/questions/ShaderRegistry.h"
#include "ui/panel/Types.h"
#include "ui/panel/UIPanel.h"
#include "ui/widget/UIRoot.h"
#include "ui/widget/UIWidget.h"

namespace ui {

/// A widget that shows a texture, or a plain colour.
class Patch : public UIWidget {
    ENGINE_TYPE(Patch);

public:
    engine::Handle<engine::Texture> texture, mask;
    int fills = 0;  ///< how often it was asked for its geometry

    engine::Texture* mainTexture() const override { return texture.Get(); }
    engine::Texture* alphaTexture() const override { return mask.Get(); }
    engine::Shader* shader() const override { return engine::Shader::Find(shaderName); }
    // Looked up at each call of shader(), so a test may name another one. The text isn't copied
    // and must outlive the patch.
    const char* shaderName = "Unlit/Transparent Colored";
    /// Runs while it fills its geometry.
    std::function<void(UIGeometry&)> onFill;

protected:
    // Corners go (x, y), (x, w), (z, w), (z, y), and the texture coordinates follow the same
    // order; changing one list alone would turn or mirror the texture.
    void BuildGeometry(UIGeometry& geometry) override {
        ++fills;
        engine::Vector4 drawn = GetDrawingDimensions();
        geometry.verts = {{drawn.x, drawn.y, 0}, {drawn.x, drawn.w, 0}, {drawn.z, drawn.w, 0}, {drawn.z, drawn.y, 0}};
        // The grey state travels in the second texture coordinate, which then runs from 20 to 21
        // instead of 0 to 1.
        float grey = grayState() ? 20 : 0;
        geometry.uvs = {{0, grey}, {0, 1 + grey}, {1, 1 + grey}, {1, grey}};
        // finalAlpha takes the place of the colour's own alpha.
        geometry.colors.assign(4, {color_.r, color_.g, color_.b, finalAlpha});
        // Comes after the three lists are filled, so it may change or replace them, and before the
        // post-fill call, which sees the result.
        if (onFill) onFill(geometry);
        RaisePostFill(0);
    }
    // New colours for the geometry that is there, without a call of BuildGeometry, so `fills`
    // doesn't grow. With onFill the answer is false, because that may have set colours which this
    // plain overwriting would lose.
    bool Recolor(std::vector<engine::Color>& colors) override {
        colors.assign(colors.size(), {color_.r, color_.g, color_.b, finalAlpha});
        return !onFill;
    }
};

/// An interface in a window of 80 by 60 pixels, one unit each, with the middle at (0, 0), and a look at its picture.
class Interface : public testing::Test, public resource::ShaderRegistry {
protected:
    // The order matters: graphics need the window, and the nodes come after both.
    Interface() {
        RegisterPanelTypes();
        engine::Window::Open({.width = 80, .height = 60, .headless = true});
        engine::Graphics::Start();
        root = engine::Create<engine::Node>("root")->AddComponent<UIRoot>();
        root->minimumHeight = 2;
        camera = AddNode("camera", root->GetTransform())->AddComponent<engine::Camera>();
        camera->orthographic = true;
        camera->orthographicSize = 1;
        camera->nearClipPlane = -10;
        camera->farClipPlane = 10;
        camera->clearFlags = engine::ClearFlags::SolidColor;
        camera->background = engine::kBlack;
        panel = AddPanel("panel", root->GetTransform());
        // One line for each warning or error. Comparing `logged` with "" thus shows that a step
        // went quietly.
        listener = engine::Log::AddListener([this](const engine::Log::Message& message) {
            if (message.type != engine::LogType::Info) logged += message.text + "\n";
        });
    }
    ~Interface() override {
        // The listener holds `this`, so it has to go before the fixture does. The nodes end next,
        // while graphics and window still exist for what they hold.
        engine::Log::RemoveListener(listener);
        engine::Frame::Clear();
        engine::Graphics::Stop();
        engine::Window::Close();
    }

    static engine::Node* AddNode(const char* name, engine::Transform& parent, engine::Vector3 position = {}) {
        engine::Node* node = engine::Create<engine::Node>(name);
        // False keeps the local values rather than the place in the world, so the position counts
        // from the parent's origin.
        node->GetTransform().SetParent(&parent, false);
        node->GetTransform().SetLocalPosition(position);
        return node;
    }
    static UIPanel* AddPanel(const char* name, engine::Transform& parent, int depth = 0) {
        UIPanel* made = AddNode(name, parent)->AddComponent<UIPanel>();
        made->SetDepth(depth);
        return made;
    }
    // Meant for designated initialisers: a test names just what differs from a white patch of 20
    // by 20 in the middle. The names must keep the order of the members, or it doesn't compile.
    struct Look {
        float x = 0, y = 0;
        int width = 20, height = 20;
        int depth = 0;
        engine::Color color = engine::kWhite;
        engine::Texture* texture = nullptr;
    };
    static Patch* AddPatch(engine::Transform& parent, const Look& look) {
        engine::Node* node = AddNode("patch", parent, {look.x, look.y, 0});
        node->SetActive(false);  // so that it starts with all of this
        Patch* patch = node->AddComponent<Patch>();
        patch->SetDimensions(look.width, look.height);
        patch->SetDepth(look.depth);
        patch->SetColor(look.color);
        patch->texture = look.texture;
        node->SetActive(true);
        return patch;
    }
    Patch* AddPatch(const Look& look) { return AddPatch(panel->GetTransform(), look); }
    // One pixel is enough for a plain colour, as the patch stretches it over its whole area.
    static engine::Texture2D* Filled(engine::Color32 color, int width = 1, int height = 1) {
        engine::Texture2D* texture = engine::Create<engine::Texture2D>(width, height);
        texture->SetPixels(std::vector(static_cast<std::size_t>(width * height), color));
        texture->Apply();
        return texture;
    }

    /// Runs a frame and gives its picture, row by row from below.
    std::vector<engine::Color32> Picture() {
        // Each look costs a frame, also through See, SeeColor and Save. It runs the frame
        // directly, so the clock of Fingers stands still meanwhile.
        engine::Frame::Run();
        engine::Texture2D* seen = engine::Graphics::Capture();
        std::vector<engine::Color32> pixels = seen->GetPixels();
        // The pixels have been copied, and the captured texture would otherwise stay until the
        // scene is cleared.
        engine::DestroyImmediate(seen);
        return pixels;
    }
    /// For a look at it: a picture file, when UI_SAVE names a folder.
    void Save(const std::string& name) {
        const char* folder = std::getenv("UI_SAVE");
        // Without the variable not even a frame runs, so a call left in a test changes nothing.
        if (!folder) return;
        engine::File::Write(std::string(folder) + "/" + name + ".png",
                            engine::Picture::EncodePng(engine::Window::Width(), engine::Window::Height(), Picture()));
    }
    /// What a frame shows at places of the interface: "r", "g" and so on for pure colours, "." for black, "?" else.
    std::string See(std::initializer_list<engine::Vector2> places) {
        std::vector<engine::Color32> pixels = Picture();
        std::string names;
        for (engine::Vector2 place : places) {
            engine::Color32 c = pixels[Index(place)];
            // Holds for 0 and 255 alone, so a blended or half-transparent colour gives "?".
            bool isPure = c.r % 255 == 0 && c.g % 255 == 0 && c.b % 255 == 0;
            // Red counts 1, green 2 and blue 4 as an index into the letters: yellow is 1 + 2 = 3,
            // "y", and white is 7, "w".
            names += isPure ? ".rgybmcw"[c.r / 255 + c.g / 255 * 2 + c.b / 255 * 4] : '?';
        }
        return names;
    }
    engine::Color32 SeeColor(engine::Vector2 place) { return Picture()[Index(place)]; }
    // Rows count from below, as in Picture. In the window of 80 by 60, (0, 0) is row 30, column
    // 40, so 30 * 80 + 40 = 2440. Nothing checks the range: x must lie from -40 to below 40 and y
    // from -30 to below 30.
    static std::size_t Index(engine::Vector2 place) {
        auto width = engine::Window::Width(), height = engine::Window::Height();
        return static_cast<std::size_t>((static_cast<int>(place.y + static_cast<float>(height) / 2)) * width +
                                        static_cast<int>(place.x + static_cast<float>(width) / 2));
    }

    // Shaders by number: the default one is all that the interface asks for.
    engine::Handle<engine::Shader> GetShader(int) override { return engine::Shader::Find("Unlit/Transparent Colored"); }
    void SetShaderBundle(engine::Handle<engine::AssetBundle>) override {}
    void AddShader(engine::Handle<engine::Shader>) override {}
    int ShaderCount() const override { return 1; }
    bool ReadPropertyKeys(core::QelmarStream&) override { return true; }
    std::string GetPropertyName(int) const override { return {}; }
    // As a member it is built before the constructor's body and ends after the destructor's, so
    // the registry is there for the whole life of the scene.
    core::Provided<resource::ShaderRegistry> shaders{*this};

    UIRoot* root;
    engine::Camera* camera;
    UIPanel* panel;
    std::string logged;
    int listener;
};

inline constexpr engine::Color kRed{1, 0, 0, 1}, kGreen{0, 1, 0, 1}, kBlue{0, 0, 1, 1};

}  // namespace ui
