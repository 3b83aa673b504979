// uses: engine/program ui/widget ui/panel ui/draw ui/scroll ui/lists ui/templates
// What lists cost that scroll. Ratios count, not times: each name says beside what.
#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"
#include "engine/window/Window.h"
#include "ui/lists/MyReusableGrid.h"
#include "ui/panel/UIPanel.h"
#include "ui/scroll/MyUIScrollView.h"
#include "ui/templates/UIResFacade.h"
#include "ui/widget/UIRoot.h"
#include "ui/widget/UIWidget.h"

namespace ui {

// Times scrolling lists: a reusable grid with 100 or 100,000 rows, and a plain list of 100 rows at
// rest and gliding. Row is the simplest widget, a single quad, so the lists weigh more than the
// drawing. Stage builds a clipped scroll view, and AddLongList or AddRow fills it. RunFrames then
// drives the view with a clock of its own, warms up and counts allocations.
class Row : public UIWidget {
    ENGINE_TYPE(Row);

public:
    static inline engine::Handle<engine::Texture> picture;
    static inline engine::Handle<engine::Shader> paint;
    engine::Texture* mainTexture() const override { return picture.Get(); }
    engine::Shader* shader() const override { return paint.Get(); }

protected:
    void BuildGeometry(UIGeometry& geometry) override {
        engine::Vector4 d = GetDrawingDimensions();
        geometry.verts = {{d.x, d.y, 0}, {d.x, d.w, 0}, {d.z, d.w, 0}, {d.z, d.y, 0}};
        geometry.uvs = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
        geometry.colors.assign(4, {color_.r, color_.g, color_.b, finalAlpha});
    }
};
ENGINE_DEFINE(Row, UIWidget, "Bench.Row") {}

namespace {

using engine::Frame::Run;

// 60 rows of height 8 make 480, the height of the window.
constexpr int kInView = 60;
constexpr float kHeight = 8;

/// A view of 60 rows. Each has a frame and three parts.
struct Stage {
    Stage() {
        engine::Window::Open({.width = 640, .height = 480, .headless = true});
        engine::Graphics::Start();
        root = engine::Create<engine::Node>("root")->AddComponent<UIRoot>();
        auto* camera = Add("camera", root->GetTransform())->AddComponent<engine::Camera>();
        camera->orthographic = true;
        camera->orthographicSize = 1;
        camera->nearClipPlane = -10;
        camera->farClipPlane = 10;
        Row::picture = engine::Create<engine::Texture2D>(4, 4);
        Row::paint = engine::Shader::Find("Unlit/Transparent Colored");
        engine::Node* node = Add("view", root->GetTransform());
        // The node stays inactive until panel, view and position are set, so its components start
        // with their final settings.
        node->SetActive(false);
        auto* panel = node->AddComponent<UIPanel>();
        panel->SetClipping(ClipMode::eSoftClip);
        // Centre, then size: the region spans x 0 to 600 and y -480 to 0, as rows are laid from
        // the top left downwards. The node's position of (-300, 240) brings its centre to the
        // origin.
        panel->SetBaseClipRegion({300, -kHeight * kInView / 2, 600, kHeight * kInView});
        view = node->AddComponent<MyUIScrollView>();
        view->scale = {0, 1, 0};
        // With no pull back to the bounds and no damping, the view moves by just what RunFrames
        // asks.
        view->restrictWithinPanel = false;
        view->dampenStrength = 0;
        node->GetTransform().SetLocalPosition({-300, 240, 0});
        node->SetActive(true);
    }
    ~Stage() {
        // A fresh facade lets go of the old one with its template before the nodes are cleared.
        UIResFacade::inst = std::make_shared<UIResFacade>();
        engine::Frame::Clear();
        engine::Graphics::Stop();
        engine::Window::Close();
    }
    static engine::Node* Add(const char* name, engine::Transform& parent) {
        engine::Node* node = engine::Create<engine::Node>(name);
        node->GetTransform().SetParent(&parent, false);
        return node;
    }
    // The row is its own first widget, 600 wide; three parts of width 90 follow at x 100, 200 and
    // 300, at depths 1 to 3. The loop also puts the row itself at zero, so a caller must place it
    // afterwards.
    static engine::Node* AddRow(engine::Transform& parent) {
        engine::Node* row = Add("row", parent);
        for (int i = 0; i < 4; ++i) {
            engine::Node* part = i == 0 ? row : Add("part", row->GetTransform());
            part->GetTransform().SetLocalPosition({static_cast<float>(i) * 100, 0, 0});
            auto* widget = part->AddComponent<Row>();
            widget->SetRawPivot(Pivot::eTopLeft);
            widget->SetDimensions(i == 0 ? 600 : 90, static_cast<int>(kHeight));
            widget->SetDepth(i);
        }
        return row;
    }
    /// With a template that is loaded, and rows that are made.
    MyReusableGrid* AddLongList() {
        UIResFacade::inst = std::make_shared<UIResFacade>();
        auto cell = std::make_shared<UIPrefabRes>("row");
        (*UIResFacade::inst->pathDic)["row"] = cell;
        // Makes 70 instances beforehand, ten more than fit in view, so that scrolling has rows at
        // hand.
        for (int findId = 1; findId <= kInView + 10; ++findId)
            cell->AddInstanceObject(findId, AddRow(root->GetTransform()));
        auto* list = Add("list", view->GetTransform())->AddComponent<MyReusableGrid>();
        list->maxPerLine = 1;
        list->cellWidth = 600;
        list->cellHeight = kHeight;
        list->SetItemLoadPath("row");
        return list;
    }

    UIRoot* root;
    MyUIScrollView* view;
};

/// Frames of a sixtieth of a second in which the list moves by so many units. Counts what is allocated once warm.
void RunFrames(benchmark::State& state, Stage& stage, float speed) {
    double clock = 0;
    // The clock refers to a local variable, so it must be taken out again before this function
    // returns.
    engine::Time::SetClock([&clock] { return clock; });
    float way = 0;
    auto step = [&] {
        clock += 1.0 / 60;
        // Turns round once the sum passes 200. At speed 5, step 41 brings it to 205, and that same
        // step already moves by -5; the next sum is 200, which doesn't turn it again.
        if (std::abs(way += speed) > 200) speed = -speed;
        if (speed != 0) stage.view->MoveRelative({0, speed, 0});
        Run();
    };
    // Long enough for the list to glide both ways at speeds 3 and 5 before counting begins.
    for (int i = 0; i < 500; ++i) step();
    const std::size_t before = bench::s_allocations;
    for (auto _ : state) step();
    bench::ShowAllocations(state, before);
    engine::Time::SetClock(nullptr);
}

// ---- A list of 100,000 rows: at most 1.5 times one of 100 ----

void LongListSetData(benchmark::State& state) {
    Stage stage;
    MyReusableGrid* list = stage.AddLongList();
    const int count = static_cast<int>(state.range(0));
    for (int i = 0; i < 3; ++i) list->SetData(count), Run();
    for (auto _ : state) {
        list->SetData(count);
        // The frame that follows new data runs with the timer stopped, so the result is the cost
        // of SetData alone.
        state.PauseTiming();
        Run();
        state.ResumeTiming();
    }
}
BENCHMARK(LongListSetData)->Arg(100)->Arg(100'000);

void LongListScrolledFrame(benchmark::State& state) {
    Stage stage;
    MyReusableGrid* list = stage.AddLongList();
    list->SetData(static_cast<int>(state.range(0)));
    RunFrames(state, stage, 5);
    // Shows how many children the list holds, to compare between 100 and 100,000 rows.
    state.counters["nodes"] = list->GetTransform().ChildCount();
}
BENCHMARK(LongListScrolledFrame)->Arg(100)->Arg(100'000);

// ---- A plain list of 100 rows glides: at most 1.3 times the frame at rest, without allocations ----

void ListFrame(benchmark::State& state, float speed) {
    Stage stage;
    for (int i = 0; i < 100; ++i)
        Stage::AddRow(stage.view->GetTransform())
            ->GetTransform()
            .SetLocalPosition({0, -kHeight * static_cast<float>(i), 0});
    RunFrames(state, stage, speed);
}
void ListFrameAtRest(benchmark::State& state) {
    ListFrame(state, 0);
}
BENCHMARK(ListFrameAtRest);
void ListFrameGliding(benchmark::State& state) {
    ListFrame(state, 3);
}
BENCHMARK(ListFrameGliding);

}  // namespace
}  // namespace ui
