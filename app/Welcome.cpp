/*
 * Builds a scene out of nodes and components: a camera, a light, a cube and a canvas with two
 * widgets. The textures of the cube and the picture are computed pixel by pixel, so the scene
 * reads no image file of its own. ShowWelcome only sets everything up and returns; after that the
 * cube's own component turns it in each Update.
 */
#include "Welcome.h"

#include <cmath>

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Primitives.h"
#include "engine/graphics/Texture.h"
#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"

using namespace engine;

namespace {

class Turning : public Component {
    ENGINE_TYPE(Turning);

public:
    // Scaled by the frame's time, so the speed doesn't hang on the frame rate: a frame of 0.05
    // seconds turns it by 2, and a whole second by 40.
    void Update() override { GetTransform().Rotate({0, 40 * Time::DeltaTime(), 0}, true); }
};
ENGINE_DEFINE(Turning, Component, "Welcome.Turning") {}

/// Squares in two warm colours with a darker seam.
Texture2D* MakeTiles() {
    auto* texture = Create<Texture2D>(128, 128, TextureFormat::Rgba32, true);
    for (int y = 0; y < 128; ++y)
        for (int x = 0; x < 128; ++x) {
            // Four tiles each way, 32 pixels wide, with the seam in the first two pixels of each.
            // Pixel (40, 10) lies in tile (1, 0), whose odd sum makes it light; (33, 10) is seam,
            // as 33 % 32 is 1. Four is even, so the pattern goes on unbroken where the texture
            // repeats.
            bool seam = x % 32 < 2 || y % 32 < 2, light = (x / 32 + y / 32) % 2;
            texture->SetPixel(x, y, seam ? Color32(92, 58, 40, 255) : light ? Color32(236, 196, 132, 255) : Color32(198, 118, 72, 255));
        }
    texture->Apply();
    return texture;
}

/// A moon over water.
Texture2D* MakePicture() {
    auto* texture = Create<Texture2D>(160, 100);
    for (int y = 0; y < 100; ++y)
        for (int x = 0; x < 160; ++x) {
            float height = y / 100.0f;
            Color sky = Lerp(Color{0.95f, 0.55f, 0.35f, 1}, Color{0.1f, 0.14f, 0.35f, 1}, height);
            // Measured from the middle of the pixel. The disc of radius 14 around row 70 ends near
            // row 56, well clear of the water, which takes the rows below 32.
            float fromMoon = Distance(Vector2{x + 0.5f, y + 0.5f}, {110, 70});
            if (fromMoon < 14) sky = {1, 0.96f, 0.84f, 1};
            if (y < 32) {
                // Stays between 0.63 and 0.87, so it only darkens the water's colour. The inner
                // sine changes the ripple's slant from row to row.
                float wave = 0.75f + 0.12f * std::sin(y * 1.9f + 0.12f * x * std::sin(y * 0.7f));
                sky = Color{0.16f, 0.3f, 0.5f, 1} * wave;
                // The moon's reflection, centred on its column 110. The division is of whole
                // numbers: the half width is 5 at row 31 and 5 + 31 / 3 = 15 at row 1. Rows
                // divisible by three stay dark, which breaks it into strips.
                if (std::abs(x - 110) < 5 + (32 - y) / 3 && y % 3) sky = sky + Color{0.35f, 0.3f, 0.2f, 0};
                // Opaque again, whatever the scaling by wave did to the alpha.
                sky.a = 1;
            }
            texture->SetPixel(x, y, Color32(sky));
        }
    texture->Apply();
    return texture;
}

// Both anchors are one point of the canvas, so the widget keeps the given size however large the
// canvas is, and its position counts from that point.
template <class T>
T* AddWidget(Canvas& canvas, const char* name, Vector2 anchor, Vector2 position, Vector2 size) {
    Node* node = Create<Node>(name);
    node->GetTransform().SetParent(&canvas.GetTransform(), false);
    auto* rectangle = node->AddComponent<RectTransform>();
    rectangle->anchorMin = rectangle->anchorMax = anchor;
    rectangle->position = position;
    rectangle->size = size;
    return node->AddComponent<T>();
}

}  // namespace

void ShowWelcome() {
    auto* camera = Create<Node>("camera")->AddComponent<Camera>();
    camera->GetNode().tag = "MainCamera";
    camera->background = {0.13f, 0.16f, 0.22f, 1};
    camera->fieldOfView = 40;
    camera->GetTransform().SetPosition({0, 1.6f, -5});
    // After the position is set, since the direction depends on where the camera stands.
    camera->GetTransform().LookAt({0, 0, 0});

    auto* light = Create<Node>("sun")->AddComponent<Light>();
    light->GetTransform().SetEulerAngles({45, 35, 0});

    Node* cube = Create<Node>("cube");
    cube->AddComponent<MeshFilter>()->SetSharedMesh(SharedPrimitive(Primitive::Cube));
    auto* material = Create<Material>(Shader::Find("tessark/3d/normal/opaque/texture"));
    material->SetMainTexture(MakeTiles());
    cube->AddComponent<MeshRenderer>()->SetSharedMaterial(material);
    cube->GetTransform().SetEulerAngles({0, 30, 0});
    cube->AddComponent<Turning>();

    auto* canvas = Create<Node>("canvas")->AddComponent<Canvas>();
    // The texture has 160 by 100 pixels, so this size doubles it without distortion.
    AddWidget<RawImage>(*canvas, "picture", {1, 1}, {-190, -130}, {320, 200})->texture = MakePicture();
    auto* text = AddWidget<Text>(*canvas, "text", {0.5f, 0}, {0, 70}, {1200, 60});
    text->text = "The engine runs · 引擎已经运转";
    text->fontSize = 38;
}
