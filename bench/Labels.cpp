// uses: ui/label ui/panel engine/render
#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "engine/text/Font.h"
#include "engine/text/Paragraph.h"
#include "engine/window/Window.h"
#include "ui/label/UILabel.h"
#include "ui/panel/UIPanel.h"
#include "ui/widget/UIRoot.h"

namespace ui {
namespace {

// Times what it costs to give labels new text, beside the bare placing of the same words by a
// Paragraph. Screen starts the engine and hangs labels under one panel. The benchmarks alternate
// between two texts, so that a label never gets the text it already holds. The count applies to
// the labels and to the plain placings alike, which makes the two times comparable.
constexpr int kLabels = 100;
/// Two texts of 100 characters, for labels that change all the time.
const std::string kPlain[] = {
    "The lamp burns low tonight, and the keeper writes his book while waves beat on the old stone steps...",
    "Three ships went by at dawn; one of them had no flag, so the keeper rang the bell until it turned...."};
// Without their colour tags these are the same words as kPlain, so the labels place the same
// characters and have the tags to parse besides.
const std::string kColored[] = {
    "The [ff8000]lamp[-] burns low tonight, and the [00ff00]keeper[-] writes his book while waves beat on the old "
    "stone steps...",
    "Three [ff8000]ships[-] went by at dawn; one of them had no [00ff00]flag[-], so the keeper rang the bell until it "
    "turned...."};

class Screen {
public:
    Screen() {
        engine::Window::Open({.headless = true});
        engine::Graphics::Start();
        engine::Node* root = engine::Create<engine::Node>("root");
        root->AddComponent<UIRoot>();
        panel_ = Add(*root);
        panel_->AddComponent<UIPanel>();
    }
    ~Screen() {
        engine::Frame::Clear();
        engine::Graphics::Stop();
        engine::Window::Close();
    }
    UILabel* AddLabel(int width, int height, int fontSize) {
        auto* label = Add(*panel_)->AddComponent<UILabel>();
        label->SetDimensions(width, height);
        label->SetTrueTypeFont(engine::Font::Default());
        label->SetFontSize(fontSize);
        return label;
    }

private:
    static engine::Node* Add(engine::Node& parent) {
        engine::Node* node = engine::Create<engine::Node>();
        node->GetTransform().SetParent(&parent.GetTransform(), false);
        return node;
    }
    engine::Node* panel_;
};

void PlacedPlainTexts(benchmark::State& state) {
    Screen screen;
    // Font, size 20 and the 400 by 200 box match the labels of LabelsWithNewTexts; change them
    // together.
    engine::Paragraph paragraph{.font = engine::Font::Default(), .size = 20};
    int turn = 0;
    for (auto _ : state) {
        ++turn;
        for (int i = 0; i < kLabels; ++i) benchmark::DoNotOptimize(paragraph.Place(kPlain[turn % 2], {400, 200}));
    }
}
BENCHMARK(PlacedPlainTexts)->Unit(benchmark::kMicrosecond);

/// At most twice PlacedPlainTexts, without allocations.
void LabelsWithNewTexts(benchmark::State& state) {
    Screen screen;
    std::vector<UILabel*> labels;
    for (int i = 0; i < kLabels; ++i) labels.push_back(screen.AddLabel(400, 200, 20));
    engine::Frame::Run();
    // Starts far above the single frame run so far and grows with each change, so UpdateGeometry
    // never sees the same frame number twice.
    int frame = 1000000, turn = 0;
    auto change = [&] {
        ++turn;
        ++frame;
        for (UILabel* label : labels) {
            label->SetText(kColored[turn % 2]);
            label->UpdateGeometry(frame);
        }
    };
    // Four rounds show each text twice, so buffers can grow to their size before the allocations
    // are counted.
    for (int i = 0; i < 4; ++i) change();
    std::size_t before = bench::s_allocations;
    for (auto _ : state) change();
    bench::ShowAllocations(state, before);
    state.counters["vertices"] = static_cast<double>(labels[0]->geometry.verts.size());
}
BENCHMARK(LabelsWithNewTexts)->Unit(benchmark::kMicrosecond);

/// A label that has room for size 20 only. Shrunk from 40, at most three times as long as from 20.
void ShrunkLabel(benchmark::State& state) {
    Screen screen;
    UILabel* label = screen.AddLabel(400, 65, static_cast<int>(state.range(0)));
    engine::Frame::Run();
    int turn = 0;
    // The argument is the size the label starts from, 20 or 40. The counter below shows the size
    // it ended with, which tells whether it really shrank.
    for (auto _ : state) label->SetText(kPlain[++turn % 2]);
    state.counters["size"] = label->finalFontSize();
}
BENCHMARK(ShrunkLabel)->Arg(20)->Arg(40)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace ui
