// uses: engine/program ui/widget ui/panel ui/draw
// What panels cost each frame. Ratios count, not times: each name says beside what.
#include <benchmark/benchmark.h>

#include "engine/graphics/Material.h"
#include "engine/graphics/Mesh.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "engine/window/Window.h"
#include "ui/panel/UIDrawCall.h"
#include "ui/panel/UIPanel.h"
#include "ui/widget/UIRoot.h"
#include "ui/widget/UIWidget.h"

namespace ui {

/// Nine quads, as a picture with a border has.
class Sliced : public UIWidget {
    ENGINE_TYPE(Sliced);

public:
    // Shared by all Sliced widgets, so they agree on texture and shader. Stage fills both handles
    // before it adds the first widget.
    static inline engine::Handle<engine::Texture> picture;
    static inline engine::Handle<engine::Shader> paint;
    engine::Texture* mainTexture() const override { return picture.Get(); }
    engine::Shader* shader() const override { return paint.Get(); }
    // Appends 36 vertices and never clears, so a caller that reuses its vectors must empty them
    // first. It is static and public so that FillPlainVertices can run the very same loop without
    // a panel.
    static void Fill(const UIWidget& widget, std::vector<engine::Vector3>& verts, std::vector<engine::Vector2>& uvs,
                     std::vector<engine::Color>& colors) {
        engine::Vector4 d = widget.GetDrawingDimensions();
        // The four cuts on each axis, with borders 3 units wide. A widget from 0 to 100 is cut at
        // 0, 3, 97 and 100.
        float x[] = {d.x, d.x + 3, d.z - 3, d.z}, y[] = {d.y, d.y + 3, d.w - 3, d.w};
        constexpr float u[] = {0, 0.3f, 0.7f, 1};
        engine::Color color = widget.color();
        // The widget's finalAlpha replaces the alpha of its colour. Recolor has to use the same
        // rule, or a recoloured widget would differ from a rebuilt one.
        color.a = widget.finalAlpha;
        for (int column = 0; column < 3; ++column)
            for (int row = 0; row < 3; ++row)
                for (auto [i, j] : {std::pair{0, 0}, {0, 1}, {1, 1}, {1, 0}}) {
                    // Column and row pick the cell, i and j its corner. For the 0 to 100 widget,
                    // column 1, row 2 and corner (1, 1) give the point (97, 100) with uv (0.7, 1).
                    verts.push_back({x[column + i], y[row + j], 0});
                    uvs.push_back({u[column + i], u[row + j]});
                    colors.push_back(color);
                }
    }

protected:
    void BuildGeometry(UIGeometry& geometry) override { Fill(*this, geometry.verts, geometry.uvs, geometry.colors); }
    // Overwrites the colours in place and leaves positions and uvs alone. That works because Fill
    // gives each vertex of a widget the same colour; the vector must already have its full length.
    bool Recolor(std::vector<engine::Color>& colors) override {
        std::fill(colors.begin(), colors.end(), engine::Color{color_.r, color_.g, color_.b, finalAlpha});
        return true;
    }
};
ENGINE_DEFINE(Sliced, UIWidget, "Bench.Sliced") {}

namespace {

using engine::Frame::Run;

struct Stage {
    // Builds root, panel, parents and widgets in that order. With 5,000 widgets and 50 to a parent
    // there are 100 parents, so the tree has a level between panel and widgets.
    explicit Stage(int count, int rowsPerParent = 50) {
        engine::Window::Open({.width = 640, .height = 480, .headless = true});
        root = engine::Create<engine::Node>("root")->AddComponent<UIRoot>();
        Sliced::picture = engine::Create<engine::Texture2D>(4, 4);
        Sliced::paint = engine::Shader::Find("Unlit/Transparent Colored");
        panel = Add("panel", root->GetTransform())->AddComponent<UIPanel>();
        engine::Transform* parent = nullptr;
        for (int i = 0; i < count; ++i) {
            // Index 0 always passes this test, so parent is set before it is first dereferenced.
            if (i % rowsPerParent == 0) parent = &Add("parent", panel->GetTransform())->GetTransform();
            engine::Node* node = Add("widget", *parent);
            // The division here is in integers, so widgets stand in rows of 50: index 120 lands at
            // x 20, y 16.
            node->GetTransform().SetLocalPosition({static_cast<float>(i % 50), static_cast<float>(i / 50) * 8, 0});
            widgets.push_back(node->AddComponent<Sliced>());
        }
        // Lets the work of the first frames pass before a benchmark starts its clock.
        for (int i = 0; i < 3; ++i) Run();
    }
    ~Stage() {
        engine::Frame::Clear();
        engine::Window::Close();
    }
    static engine::Node* Add(const char* name, engine::Transform& parent) {
        engine::Node* node = engine::Create<engine::Node>(name);
        node->GetTransform().SetParent(&parent, false);
        return node;
    }

    UIRoot* root;
    UIPanel* panel;
    std::vector<Sliced*> widgets;
};

// ---- Nothing changes: below 3 times the loop ----

void ReadChangedFlags(benchmark::State& state) {
    Stage stage(5000);
    for (auto _ : state) {
        int changed = 0;
        for (Sliced* widget : stage.widgets) changed += widget->GetNode().GetTransform().HasChanged();
        benchmark::DoNotOptimize(changed);
    }
}
BENCHMARK(ReadChangedFlags);

// Times the panels' own step; FrameStanding times the whole frame around it.
void PanelStepStanding(benchmark::State& state) {
    Stage stage(5000);
    for (auto _ : state) UIPanel::UpdateAll();
}
BENCHMARK(PanelStepStanding);

void FrameStanding(benchmark::State& state) {
    Stage stage(5000);
    for (auto _ : state) Run();
}
BENCHMARK(FrameStanding);

// ---- 5,000 pictures get another colour: below twice the plain loop ----

void FillPlainVertices(benchmark::State& state) {
    Stage stage(5000);
    std::vector<engine::Vector3> verts;
    std::vector<engine::Vector2> uvs;
    std::vector<engine::Color> colors;
    engine::Mesh* mesh = engine::Create<engine::Mesh>();
    for (auto _ : state) {
        // Clearing keeps the capacity, so after the first iteration the 180,000 vertices are
        // written into memory that is already there.
        verts.clear(), uvs.clear(), colors.clear();
        for (Sliced* widget : stage.widgets) Sliced::Fill(*widget, verts, uvs, colors);
        mesh->SetVertices(verts);
        mesh->SetUV(0, uvs);
        mesh->SetColors(colors);
        mesh->RecalculateBounds();
    }
}
BENCHMARK(FillPlainVertices);

void PanelStepRecoloured(benchmark::State& state) {
    Stage stage(5000);
    float red = 0;
    for (auto _ : state) {
        // Red differs from one iteration to the next, so SetColor gets a new value each time and
        // the panel has work to do.
        red = red > 0.5f ? 0 : red + 0.1f;
        for (Sliced* widget : stage.widgets) widget->SetColor({red, 1, 1, 1});
        UIPanel::UpdateAll();
    }
    state.counters["drawCalls"] = static_cast<double>(stage.panel->drawCalls().size());
}
BENCHMARK(PanelStepRecoloured);

// ---- 5,000 pictures move: below 1.6 times the plain loop ----

void PanelStepMoved(benchmark::State& state) {
    Stage stage(5000);
    float x = 0;
    for (auto _ : state) {
        // x runs through 0 to 10 and starts over. Each widget keeps its y, so only the horizontal
        // place changes.
        x = x > 9 ? 0 : x + 1;
        for (Sliced* widget : stage.widgets) {
            engine::Transform& transform = widget->GetTransform();
            transform.SetLocalPosition({x, transform.LocalPosition().y, 0});
        }
        UIPanel::UpdateAll();
    }
}
BENCHMARK(PanelStepMoved);

// ---- A list of 1,000 rows scrolls: below twice the standing one ----

void ScrollList(benchmark::State& state, float by) {
    Stage stage(1000);
    stage.panel->SetClipping(ClipMode::eSoftClip);
    stage.panel->SetBaseClipRegion({0, 0, 600, 400});
    for (int i = 0; i < 3; ++i) Run();
    float y = 0;
    for (auto _ : state) {
        y = y > 1 ? 0 : y + by;
        stage.panel->GetTransform().SetLocalPosition({0, y, 0});
        // The offset cancels the panel's move, so the clipped window stays put while the rows
        // slide under it: y 0.5 goes with an offset of -0.5.
        stage.panel->SetClipOffset({0, -y});
        UIPanel::UpdateAll();
    }
}
void ListStanding(benchmark::State& state) {
    Stage stage(1000);
    stage.panel->SetClipping(ClipMode::eSoftClip);
    for (int i = 0; i < 3; ++i) Run();
    for (auto _ : state) UIPanel::UpdateAll();
}
BENCHMARK(ListStanding);
void ListScrolling(benchmark::State& state) {
    ScrollList(state, 0.1f);
}
BENCHMARK(ListScrolling);

// ---- Memory: below twice the bare nodes with the same vertices ----

void BytesOfAWidget(benchmark::State& state) {
    for (auto _ : state) benchmark::DoNotOptimize(state.iterations());
    std::size_t node = sizeof(engine::Node) + sizeof(engine::Transform) + 2 * sizeof(void*);
    state.counters["node"] = static_cast<double>(node);
    state.counters["widget"] = static_cast<double>(sizeof(UIWidget));
    // 4 vertices make a single quad and 36 the nine quads of Sliced. The widget's size is fixed,
    // so its share shrinks as vertices grow: 300 bytes on a bare 400 give 1.75, on a bare 1,200
    // they give 1.25.
    for (std::size_t vertices : {4, 36}) {
        std::size_t bare =
            node + vertices * (sizeof(engine::Vector3) + sizeof(engine::Vector2) + sizeof(engine::Color));
        state.counters["ratio" + std::to_string(vertices)] =
            static_cast<double>(bare + sizeof(UIWidget)) / static_cast<double>(bare);
    }
}
BENCHMARK(BytesOfAWidget);

}  // namespace
}  // namespace ui
