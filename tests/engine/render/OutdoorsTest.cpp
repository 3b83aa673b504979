/*
 * Draws small scenes with fog, sky, layered lights, merged meshes and grass, and compares points
 * of the picture with expected colours. Draw() gives one letter for each point asked for, such as
 * r for red and k for black, while camera->Render() followed by See() gives the channel values.
 * The Outdoors tests write to the one global RenderSettings object, which their fixture copies
 * beforehand and puts back at the end. Within a test, later steps build on the settings and
 * squares that earlier steps left, so their order matters.
 */
#include <cmath>

#include "engine/render/Light.h"
#include "engine/render/RenderSettings.h"
#include "engine/render/Stage.h"

namespace engine {
namespace {

/// A camera that looks along z from 10 behind the origin, and settings that go back afterwards.
class Outdoors : public Stage {
protected:
    // The fog test expects an orthographic camera to draw no fog, so these tests start in
    // perspective.
    Outdoors() { camera->orthographic = false; }
    ~Outdoors() override { settings = before_; }

    RenderSettings& settings = RenderSettings::Get();

private:
    // Has to stay below the reference: members are initialised in the order of their declaration,
    // and this copy is read through it.
    RenderSettings before_ = settings;
};

TEST_F(Outdoors, ThingsFadeIntoTheFogAndTheInterfaceNever) {
    settings.fog = true;
    settings.fogColor = kBlue;
    settings.fogStartDistance = 5;
    settings.fogEndDistance = 25;
    settings.fogDensity = 0.1f;
    MeshRenderer* thing = AddSquare({0, 0, 0}, Paint(kSolidPaint, kRed));
    thing->GetTransform().SetLocalScale({9, 9, 1});
    auto seen = [&] {
        camera->Render();
        return std::pair{See().r / 255.0, See().b / 255.0};
    };
    // The thing is 10 away. Linear fog leaves (25 - 10) / (25 - 5) = 0.75 of its red; the other
    // two leave exp(-0.1 * 10) and exp(-(0.1 * 10)^2), which are equal at this density.
    const std::pair<int, double> modes[] = {{1, 0.75}, {2, std::exp(-1.0)}, {3, std::exp(-1.0)}};
    for (auto [mode, clear] : modes) {
        settings.fogMode = mode;
        const auto [red, blue] = seen();
        EXPECT_NEAR(red, clear, 0.01) << mode;
        EXPECT_NEAR(blue, 1 - clear, 0.01) << mode;
    }
    // The loop left mode 3 set. Doubling the density makes the exponent -(0.2 * 10)^2 = -4, where
    // mode 2 would only reach -2, so this tells the two apart.
    settings.fogDensity = 0.2f;
    EXPECT_NEAR(seen().first, std::exp(-4.0), 0.01) << "thickens by the square of the distance";

    // What only adds light brings none of the fog's colour, and goes dark.
    thing->SharedMaterial()->SetShader(Shader::Find("tessark/particle/particle_add_color"));
    thing->SharedMaterial()->SetColor("_TintColor", {0.5f, 0.5f, 0.5f, 1});
    EXPECT_LT(seen().first, 0.05);
    EXPECT_EQ(seen().second, 0);

    thing->SetSharedMaterial(Paint(kSolidPaint, kRed));
    // Each round has just one reason to be free of fog: first the flat projection with seesFog on,
    // then seesFog off in perspective.
    for (bool isFlat : {true, false}) {
        camera->orthographic = isFlat;
        camera->seesFog = isFlat;
        EXPECT_EQ(Draw(), "r");
    }
}

TEST_F(Outdoors, TheSkyLiesBehindEverythingWhereverOneLooks) {
    Material* sky = Create<Material>(Shader::Find("tessark/sky/six_sided"));
    const std::tuple<const char*, Color32, Vector3> sides[] = {
        {"_FrontTex", {255, 0, 0, 255}, {0, 0, 0}},  {"_BackTex", {0, 255, 0, 255}, {0, 180, 0}},
        {"_LeftTex", {0, 0, 255, 255}, {0, -90, 0}}, {"_RightTex", {255, 255, 0, 255}, {0, 90, 0}},
        {"_UpTex", {0, 255, 255, 255}, {-90, 0, 0}}, {"_DownTex", {255, 0, 255, 255}, {90, 0, 0}},
    };
    for (const auto& [name, color, angles] : sides) sky->SetTexture(name, Filled(color));
    settings.skybox = sky;
    settings.fog = true;
    camera->clearFlags = ClearFlags::Skybox;
    camera->farClipPlane = 20;
    std::string seen;
    // The camera turns on the spot, and each letter belongs to the side it then faces, in the
    // order of the table.
    for (const auto& [name, color, angles] : sides) {
        camera->GetTransform().SetEulerAngles(angles);
        seen += Draw();
    }
    EXPECT_EQ(seen, "rgbycm");

    camera->GetTransform().SetEulerAngles({});
    settings.fog = false;
    // With the camera at -10 this square is 19 away, just inside the far plane of 20, so the sky
    // must not cover even the farthest things.
    AddSquare({0, 0, 9}, Paint(kSolidPaint, kWhite))->GetTransform().SetLocalScale({9, 9, 1});
    EXPECT_EQ(Draw(), "w");
    settings.skybox = nullptr;
    // Turned round, the camera has the white square at its back and nothing but the background in
    // view.
    camera->GetTransform().SetEulerAngles({0, 180, 0});
    EXPECT_EQ(Draw(), "k") << "the background colour";
}

TEST_F(Outdoors, FiguresAndSceneryHaveLightsOfTheirOwn) {
    settings.ambientLight = kBlack;
    constexpr int kFigures = 0, kScenery = 8;
    for (auto [layer, color] : {std::pair{kFigures, kRed}, {kScenery, kGreen}}) {
        auto* light = Create<Node>("light")->AddComponent<Light>();
        // The mask has one bit for each layer: 1 << 8 reaches the scenery alone. Layer 4 is in
        // neither mask, so the third square stays unlit.
        light->cullingMask = 1 << layer;
        light->color = color;
    }
    AddSquare({-3, 0, 0}, Paint(kSolidPaint))->GetNode().layer = kFigures;
    AddSquare({0, 0, 0}, Paint(kSolidPaint))->GetNode().layer = kScenery;
    AddSquare({3, 0, 0}, Paint(kSolidPaint))->GetNode().layer = 4;
    // Half the height is 10 * 0.2 = 2, twice what the flat view shows. Points given to Draw
    // therefore double at the origin: -1.5 hits the square at x = -3.
    camera->fieldOfView = 2 * std::atan(0.2f) * kRadToDeg;  // 8 by 4 at the origin
    EXPECT_EQ(Draw({{-1.5f, 0}, {0, 0}, {1.5f, 0}}), "rgw") << "and what nothing lights shows its own colours";
}

/// Squares in one mesh, whose numbers stand in that texture coordinate.
Mesh* MergedSquares(int count, int channel) {
    Mesh* mesh = Create<Mesh>();
    std::vector<Vector3> vertices;
    std::vector<Vector4> numbers;
    std::vector<int> triangles;
    for (int i = 0; i < count; ++i) {
        for (Vector2 corner : {Vector2{0, 0}, {0, 1}, {1, 1}, {1, 0}}) {
            // Centres the row on x = 0: with three squares, number 0 spans -1.5 to -0.5 and number
            // 2 spans 0.5 to 1.5.
            vertices.push_back({static_cast<float>(i) + corner.x - static_cast<float>(count) / 2, corner.y - 0.5f, 0});
            numbers.push_back({static_cast<float>(i), static_cast<float>(i), 0, 0});
        }
        // Four vertices belong to each square, so its two triangles start at i * 4.
        for (int index : {0, 1, 2, 0, 2, 3}) triangles.push_back(i * 4 + index);
    }
    mesh->SetVertices(vertices);
    mesh->SetUV(channel, numbers);
    mesh->SetTriangles(triangles);
    mesh->RecalculateBounds();
    return mesh;
}

TEST_F(Stage, MergedPartsKeepTheirLight) {
    for (int channel : {1, 2}) {  // parts of a map, and those that were merged in the client
        Material* material = Paint("Hidden/merge/scenelight/shadow_branch_opaque");
        const Vector4 black{0, 0, 0, 1}, up{0, 1, 0, 0}, down{0, -1, 0, 0};
        material->SetVectorArray("_lightingColorArr", std::vector<Vector4>{{1, 0, 0, 1}, {0, 1, 0, 1}, {0, 0, 1, 1}});
        material->SetVectorArray("_shadowColorArr", std::vector<Vector4>{black, black, {1, 1, 1, 1}});
        // Entry i of each array belongs to square i. The third is turned the other way and must
        // show its white shadow colour instead of its blue light.
        material->SetVectorArray("_rotXArr", std::vector<Vector4>{up, up, down});
        material->SetFloatArray("_shadowColorIntensityArr", std::vector<float>{1, 1, 1});
        MeshRenderer* merged = AddSquare({}, material);
        merged->GetNode().GetComponent<MeshFilter>()->SetSharedMesh(MergedSquares(3, channel));
        EXPECT_EQ(Draw({{-1, 0}, {0, 0}, {1, 0}}), "rgw") << channel;
        // The mesh for the next channel stands in the same place, so this one has to go first.
        DestroyImmediate(&merged->GetNode());
    }
}

TEST_F(Stage, GrassEndsAroundItsFocus) {
    Material* grass = Paint("tessark/terrain/grass", kGreen);
    for (float x : {-1.0f, 1.0f}) AddSquare({x, 0, 0}, grass);
    EXPECT_EQ(Draw({{-1, 0}, {1, 0}}), "gg") << "everywhere, until it is told of one";
    // The third number is the squared radius. The right point is 2 from the focus, and 4 is more
    // than 2.25, so its grass is gone.
    grass->SetVector("_Posit", {-1, 0, 1.5f * 1.5f, 0});
    EXPECT_EQ(Draw({{-1, 0}, {1, 0}}), "gk");
}

}  // namespace
}  // namespace engine
