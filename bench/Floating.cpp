// uses: object/floating object/quads engine/render engine/scene

#include <benchmark/benchmark.h>

#include "engine/graphics/Primitives.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "engine/window/Window.h"
#include "object/floating/FlowEffects.h"
#include "object/quads/DropItems.h"
#include "resource/questions/ShaderRegistry.h"

namespace object {
namespace {

using core::CombineType;
using engine::Create;
using engine::Node;

// Times floating numbers and dropped things in two ways: once gathered into batches, once with a
// node for each digit or thing. EmptyFrame gives the cost of a frame with nothing but a camera, to
// hold the others against. Each benchmark makes a Stage first, since that starts the engine the
// later objects need, and its end tears the engine down. In the timed loops objects change first,
// then batches are filled, then a frame runs. Place lays out both ways alike, and 120 numbers of 4
// digits stand against 480 sprites.
constexpr int kNumbers = 120, kDigits = 4, kThings = 1000;

/// One camera; with a target of one pixel only the client's own work counts.
class Stage : public resource::ShaderRegistry {
public:
    // The window opens before graphics start, and both come before the first node, because the
    // camera and its target need a running engine.
    Stage() {
        engine::Window::Open({.headless = true});
        engine::Graphics::Start();
        auto* camera = Create<Node>()->AddComponent<engine::Camera>();
        camera->orthographic = true;
        camera->orthographicSize = 100;
        camera->GetTransform().SetPosition({0, 0, -10});
        camera->SetTargetTexture(Create<engine::RenderTexture>(1, 1));
    }
    // Takes things down in the reverse order: nodes go while graphics still run, and graphics stop
    // before the window closes.
    ~Stage() override {
        engine::Frame::Clear();
        engine::Graphics::Stop();
        engine::Window::Close();
    }
    // The id is ignored, so whichever shader is asked for, the same one comes back.
    engine::Handle<engine::Shader> GetShader(int) override {
        return engine::Shader::Find("tessark/screen/tinted_panes");
    }
    void SetShaderBundle(engine::Handle<engine::AssetBundle>) override {}
    void AddShader(engine::Handle<engine::Shader>) override {}
    int ShaderCount() const override { return 1; }
    bool ReadPropertyKeys(core::QelmarStream&) override { return false; }
    std::string GetPropertyName(int) const override { return ""; }

private:
    // As a member it is built before the constructor's body and destroyed after the destructor's,
    // so it is there while the engine starts and while it stops.
    core::Provided<ShaderRegistry> provided_{*this};
};

engine::Vector3 Place(int i, float height) {
    return {static_cast<float>(i % 40) * 4 - 80, static_cast<float>(i) / 40 * 2 - 50 + height, 0};
}

void EmptyFrame(benchmark::State& state) {
    Stage stage;
    for (auto _ : state) engine::Frame::Run();
}
BENCHMARK(EmptyFrame)->Unit(benchmark::kMicrosecond);

// ---- 120 floating numbers of four digits, and as many sprites with nodes of their own ----

void Numbers(benchmark::State& state, bool isDrawn) {
    Stage stage;
    auto picture = std::make_shared<ui::UISpriteData>();
    picture->SetRect(0, 0, 16, 16);
    auto digit = std::make_shared<FloatSpriteInfo>();
    // The 1 is the same value that fills the four digits given to Start, and 64 by 64 is the size
    // of the texture made for the material below.
    digit->SetSprite(1, picture, 64, 64);
    FloatSpriteRegistry::Instance->RegisterSprites({digit}, CombineType::eCT_ImageTrans);
    auto* look = Create<engine::Material>(engine::Shader::Find("tessark/2d/sprite"));
    look->SetMainTexture(Create<engine::Texture2D>(64, 64));
    auto clip = std::make_shared<core::AnimClipData>();
    // The four curves cover what MovedSprites sets by hand: height, both scales and alpha. They
    // share the same keys, so at time 3 each lies between the values 1 and 2.
    for (const char* property : {"m_LocalPosition.y", "m_LocalScale.x", "m_LocalScale.y", "material._Color.a"}) {
        core::AnimCurveData& curve = clip->curves.emplace_back();
        curve.propertyName = property;
        curve.keys = {{0, 0}, {1, 1}, {2, 1}, {4, 2}};
    }
    std::vector<FlowEffectPlayer> players(kNumbers);
    for (int i = 0; i < kNumbers; ++i)
        players[static_cast<std::size_t>(i)].Start({.values = {1, 1, 1, 1}, .offset = Place(i, 0)}, clip);
    FloatLayers layers;
    layers.clear.SetMaterial(look);
    double time = 1;
    for (auto _ : state) {
        // Time climbs from 1 to about 4 in some 300 steps and starts again at 1, so the players
        // stay within the later keys however many iterations are run.
        time = time < 4 ? time + 0.01 : 1;
        // Begin comes before the first player fills the layer and Show after the last one, so one
        // round holds the digits of all 120 players.
        layers.clear.Begin();
        for (FlowEffectPlayer& player : players) {
            player.Update(time);
            player.FillBatches(layers);
        }
        layers.clear.Show();
        if (isDrawn) engine::Frame::Run();
    }
    state.counters["calls"] = engine::Frame::Costs().drawCalls;
}
void PackedNumbers(benchmark::State& state) {
    Numbers(state, false);
}
void DrawnNumbers(benchmark::State& state) {
    Numbers(state, true);
}
BENCHMARK(PackedNumbers)->Unit(benchmark::kMicrosecond);
BENCHMARK(DrawnNumbers)->Unit(benchmark::kMicrosecond);

// The counterpart of DrawnNumbers: 480 nodes share one sprite, and each gets a new position, scale
// and alpha before the frame.
void MovedSprites(benchmark::State& state) {
    Stage stage;
    auto* sprite = Create<engine::Sprite>(Create<engine::Texture2D>(64, 64), engine::Rect{0, 0, 16, 16});
    std::vector<engine::SpriteRenderer*> digits;
    for (int i = 0; i < kNumbers * kDigits; ++i) {
        digits.push_back(Create<Node>()->AddComponent<engine::SpriteRenderer>());
        digits.back()->sprite = sprite;
    }
    float height = 0;
    for (auto _ : state) {
        // Height goes from 0 to about 4 and back to 0, so each iteration really changes the
        // sprites. At height 2 the scale is 2 and the alpha 0.5.
        height = height < 4 ? height + 0.01f : 0;
        for (int i = 0; i < kNumbers * kDigits; ++i) {
            engine::SpriteRenderer& digit = *digits[static_cast<std::size_t>(i)];
            digit.GetTransform().SetPosition(Place(i, height));
            digit.GetTransform().SetLocalScale({height, height, 1});
            digit.color.a = height / 4;
        }
        engine::Frame::Run();
    }
    state.counters["calls"] = engine::Frame::Costs().drawCalls;
}
BENCHMARK(MovedSprites)->Unit(benchmark::kMicrosecond);

// ---- 1,000 things on the ground that move, and as many nodes with meshes ----

Node& Crate(const char* shader) {
    Node* node = Create<Node>();
    node->AddComponent<engine::MeshFilter>()->SetSharedMesh(engine::SharedPrimitive(engine::Primitive::Cube));
    node->AddComponent<engine::MeshRenderer>()->SetSharedMaterial(
        Create<engine::Material>(engine::Shader::Find(shader)));
    return *node;
}

void DroppedThings(benchmark::State& state) {
    Stage stage;
    DropItemCreator creator;
    creator.SetModel(Crate("Hidden/merge/static/drops"));
    std::vector<std::shared_ptr<DropItem>> things;
    for (int i = 0; i < kThings; ++i) things.push_back(creator.CreateItem(i));
    float height = 0;
    for (auto _ : state) {
        height = height < 4 ? height + 0.01f : 0;
        for (int i = 0; i < kThings; ++i) things[static_cast<std::size_t>(i)]->SetPosition(Place(i, height));
        // Has to follow the new positions and come before the frame, or the frame would draw the
        // batches of the iteration before.
        creator.UpdateBatches();
        engine::Frame::Run();
    }
    state.counters["calls"] = engine::Frame::Costs().drawCalls;
}
BENCHMARK(DroppedThings)->Unit(benchmark::kMicrosecond);

void MovedMeshes(benchmark::State& state) {
    Stage stage;
    std::vector<Node*> things;
    for (int i = 0; i < kThings; ++i) things.push_back(&Crate("tessark/3d/normal/opaque/texture"));
    float height = 0;
    for (auto _ : state) {
        height = height < 4 ? height + 0.01f : 0;
        for (int i = 0; i < kThings; ++i)
            things[static_cast<std::size_t>(i)]->GetTransform().SetPosition(Place(i, height));
        engine::Frame::Run();
    }
    state.counters["calls"] = engine::Frame::Costs().drawCalls;
}
BENCHMARK(MovedMeshes)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace object
