// uses: engine/render engine/scene render/picking ui/event ui/input ui/panel ui/widget
#include <benchmark/benchmark.h>

#include "engine/render/Camera.h"
#include "engine/scene/Frame.h"
#include "render/picking/Collider2DQuick.h"
#include "ui/event/UITools.h"
#include "ui/input/UICamera.h"
#include "ui/panel/UIPanel.h"
#include "ui/widget/UIRoot.h"
#include "ui/widget/UIWidget.h"

namespace {

using engine::Vector3;

/// An interface of 500 widgets of 40 by 40 pixels, side by side.
struct Screen {
    // 500 widgets in 25 columns make 20 rows.
    static constexpr int kCount = 500, kColumns = 25;
    std::vector<engine::Transform*> transforms;

    Screen() {
        auto* root = engine::Create<engine::Node>("root")->AddComponent<ui::UIRoot>();
        auto* camera = ui::UITools::AddChild<engine::Camera>(root->GetNode());
        camera->orthographic = true;
        camera->orthographicSize = 1;
        camera->nearClipPlane = -10;
        camera->GetNode().AddComponent<ui::UICamera>();
        auto* panel = ui::UITools::AddChild<ui::UIPanel>(root->GetNode());
        for (int i = 0; i < kCount; ++i) {
            auto* widget = ui::UITools::AddWidget<ui::UIWidget>(panel->GetNode());
            widget->isBlankWidgeNode = true;  // found, but not drawn
            widget->SetDimensions(40, 40);
            // Steps of 45 leave gaps of 5 between widgets of 40. The first is at -540, -450 and
            // the last at 540, 405. Number 262, in column 12 and row 10, is at 0, 0.
            widget->GetTransform().SetLocalPosition(
                {static_cast<float>(i % kColumns * 45 - 540), static_cast<float>(i / kColumns * 45 - 450), 0});
            ui::UITools::AddWidgetCollider(widget->GetNode());
            transforms.push_back(&widget->GetTransform());
        }
        // Two frames run before a benchmark starts its clock, so the setting up isn't timed.
        engine::Frame::Run();
        engine::Frame::Run();
    }
    // Clears the scene so that the next benchmark starts without these widgets. The pointers in
    // transforms mustn't be used after this.
    ~Screen() { engine::Frame::Clear(); }
};

void ReadTransforms(benchmark::State& state) {
    Screen screen;
    for (auto _ : state) {
        float sum = 0;
        for (const engine::Transform* transform : screen.transforms) {
            const Vector3 place = transform->Position(), scale = transform->LossyScale();
            sum += place.x + place.y + scale.x + scale.y;
        }
        // The sum goes nowhere else, and without this the compiler could drop the reads.
        benchmark::DoNotOptimize(sum);
    }
}
BENCHMARK(ReadTransforms);

void PickOne(benchmark::State& state) {
    Screen screen;
    int hits = 0;
    for (auto _ : state) hits += ui::UICamera::_Raycast({640, 360, 0});
    // Each round has to add one hit. A pick that misses would be faster and spoil the result, so
    // it is reported as an error.
    if (hits != state.iterations()) state.SkipWithError("nothing was hit");
}
BENCHMARK(PickOne);

}  // namespace
