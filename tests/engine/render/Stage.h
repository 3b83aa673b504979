#pragma once

#include <gtest/gtest.h>

#include "engine/graphics/Primitives.h"
#include "engine/log/Log.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"
#include "engine/window/Window.h"

namespace engine {

/// A window of 64 by 32 pixels, a camera that shows x from -2 to 2 and y from -1 to 1, and a look at
/// what it draws.
class Stage : public testing::Test {
protected:
    Stage() {
        Window::Open({.width = 64, .height = 32, .headless = true});
        Graphics::Start();
        camera = Create<Node>("camera")->AddComponent<Camera>();
        camera->GetNode().tag = "MainCamera";
        camera->GetTransform().SetPosition({0, 0, -10});
        camera->orthographic = true;
        camera->orthographicSize = 1;
        camera->clearFlags = ClearFlags::SolidColor;
        camera->background = kBlack;
        listener = Log::AddListener([this](const Log::Message& message) { logged += message.text; });
    }
    ~Stage() override {
        Log::RemoveListener(listener);
        Frame::Clear();
        Graphics::Stop();
        Window::Close();
    }

    static Material* Paint(const char* shader, Color color = kWhite) {
        Material* material = Create<Material>(Shader::Find(shader));
        material->SetMainColor(color);
        return material;
    }
    /// A square of one unit that faces the camera.
    static MeshRenderer* AddSquare(Vector3 position, Material* material) {
        Node* node = Create<Node>("square");
        node->GetTransform().SetPosition(position);
        node->AddComponent<MeshFilter>()->SetSharedMesh(SharedPrimitive(Primitive::Quad));
        MeshRenderer* renderer = node->AddComponent<MeshRenderer>();
        renderer->SetSharedMaterial(material);
        return renderer;
    }
    static Texture2D* Filled(Color32 color, int width = 1, int height = 1) {
        Texture2D* texture = Create<Texture2D>(width, height);
        texture->SetPixels(std::vector(static_cast<std::size_t>(width * height), color));
        texture->Apply();
        return texture;
    }

    /// What the active target shows at a point of the camera's view.
    static Color32 See(float x = 0, float y = 0) {
        Texture2D* pixel = Create<Texture2D>(1, 1);
        Graphics::ReadPixels(*pixel, {32 + x * 16, 16 + y * 16, 1, 1});
        Color32 seen = pixel->GetPixel(0, 0);
        DestroyImmediate(pixel);
        return seen;
    }
    /// "r", "g" and so on for pure colours, "k" for black and "?" for anything else.
    static std::string Name(Color32 c) {
        if (c.r % 255 || c.g % 255 || c.b % 255) return "?";
        return std::string(1, "krgybmcw"[c.r / 255 + c.g / 255 * 2 + c.b / 255 * 4]);
    }
    std::string Draw(std::initializer_list<Vector2> points = {{0, 0}}) {
        camera->Render();
        std::string seen;
        for (Vector2 point : points) seen += Name(See(point.x, point.y));
        return seen;
    }

    Camera* camera;
    std::string logged;
    int listener;
};

inline constexpr Color kRed{1, 0, 0, 1}, kGreen{0, 1, 0, 1}, kBlue{0, 0, 1, 1};
inline constexpr const char* kSolidPaint = "tessark/3d/normal/opaque/texture";
inline constexpr const char* kClearPaint = "tessark/other/color";

}  // namespace engine
