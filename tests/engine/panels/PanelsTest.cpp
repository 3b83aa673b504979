/*
 * Runs panels through whole frames in a headless window of 200 by 120, feeds them played touches
 * and reads the drawn pixels back. The fixture starts window, host and graphics for each test and
 * removes the test's panels at its end. Panels count y from the top, while touches and captured
 * pixels count it from the bottom, hence the many subtractions from 120.
 */
#include <gtest/gtest.h>
#include <imgui/imgui.h>

#include "engine/host/Host.h"
#include "engine/host/Input.h"
#include "engine/log/Error.h"
#include "engine/panels/Panels.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Frame.h"
#include "engine/window/Window.h"

namespace engine {
namespace {

class PanelsTest : public testing::Test {
protected:
    PanelsTest() {
        Window::Open({.width = 200, .height = 120, .headless = true});
        Host::Start();
        Graphics::Start();
    }
    ~PanelsTest() override {
        // Panels go first, because their closures refer to locals of the test body that no longer
        // exist here. The rest closes in the reverse order of its start.
        for (int panel : panels_) Panels::Remove(panel);
        Frame::Clear();
        Graphics::Stop();
        Host::Stop();
        Window::Close();
    }
    void Show(Delegate<void()> panel) { panels_.push_back(Panels::Add(std::move(panel))); }
    /// Pixels of the rectangle that aren't black; it counts from the upper left.
    int Lit(int x, int y, int width, int height) {
        int lit = 0;
        // The step refers to locals of this call, so it is removed again after the single frame it
        // is needed for.
        int step = Frame::AddStep(Phase::EndOfFrame, [&] {
            for (Color32 pixel : Graphics::Capture()->GetPixels(x, 120 - y - height, width, height))
                lit += pixel.r + pixel.g + pixel.b > 90;
        });
        Frame::Run();
        Frame::RemoveStep(step);
        return lit;
    }

    std::vector<int> panels_;
};

TEST_F(PanelsTest, AButtonIsPressedWhereItStandsAndNowhereElse) {
    int pressed = 0;
    bool havePointer = false;
    Show([&] {
        pressed += Panels::Button("关闭", {100, 20, 60, 30});
        havePointer |= Panels::HavePointer(Input::MousePosition());
    });
    Frame::Run();
    Input::PlayTap({20, 100});
    for (int i = 0; i < 4; ++i) Frame::Run();
    EXPECT_EQ(pressed, 0);
    EXPECT_FALSE(havePointer);
    // 35 from the top lies within the button's 20 to 50, and 130 within its 100 to 160.
    Input::PlayTap({130, 120 - 35});
    for (int i = 0; i < 4; ++i) Frame::Run();
    EXPECT_EQ(pressed, 1);
    EXPECT_TRUE(havePointer);
    EXPECT_GT(Lit(100, 20, 60, 30), 200);
    EXPECT_EQ(Lit(0, 60, 200, 60), 0);

    // The game asks before the panels are shown, when they know of the last finger only.
    std::string answers;
    const int step = Frame::AddStep(Phase::Update, [&] {
        for (const Touch& touch : Input::Touches())
            answers += Panels::HavePointer(touch.position) ? "theirs " : "free ";
    });
    // Each tap is seen as a touch in two of its four frames, so each place adds two words.
    for (Vector2 place : {Vector2{20, 100}, {130, 120 - 35}, {20, 100}}) {
        Input::PlayTap(place);
        for (int i = 0; i < 4; ++i) Frame::Run();
        answers += "| ";
    }
    EXPECT_EQ(answers, "free free | theirs theirs | free free | ");

    answers.clear();
    Input::Play({InputEvent::FingerDown, 0, {130, 120 - 35}});
    Input::Play({InputEvent::FingerDown, 1, {20, 100}});
    for (int i = 0; i < 2; ++i) Frame::Run();
    EXPECT_EQ(answers, "theirs free theirs free ") << "each finger by itself";
    Input::Play({InputEvent::ReleaseAll});
    for (int i = 0; i < 2; ++i) Frame::Run();
    Frame::RemoveStep(step);
}

TEST_F(PanelsTest, APanelThatThrowsLeavesTheOthersAndItsWindowIsCut) {
    Show([] {
        ImGui::SetNextWindowPos({0, 0});
        ImGui::SetNextWindowSize({100, 40});
        ImGui::Begin("log", nullptr, ImGuiWindowFlags_NoDecoration);
        for (int line = 0; line < 20; ++line) ImGui::TextUnformatted("MMMMMMMMMMMMMMMMMMMM");
        // The throw skips ImGui::End, so the window is still open when the next panel's turn comes
        // and must be closed for it.
        throw Error("broke");
    });
    Show([] { Panels::Label("MMMM", {120, 80}, {1, 1, 1, 1}); });
    Frame::Run();
    EXPECT_GT(Lit(0, 0, 100, 40), 100);
    // Rows 41 to 75 lie below the 40 high window and above the label at 80, so text that ran out
    // of the window would show here.
    EXPECT_EQ(Lit(0, 41, 200, 35), 0);
    EXPECT_GT(Lit(120, 80, 60, 20), 50);
}

}  // namespace
}  // namespace engine
