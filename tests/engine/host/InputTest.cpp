/*
 * Plays input events and compares what the game sees of them frame by frame. Input::Play only
 * queues an event; NextFrame moves the played clock on by 16 ms, runs one frame, which takes
 * events from the queue, and returns the touches as text. An event that would give a finger a
 * second phase in the same frame waits, and so do the events behind it, which is why many tests
 * play everything first and then count frames. The clock s_now is shared by the fixture, the
 * helpers and the tests, which add to it when a pause matters.
 */
#include <filesystem>

#include <SDL.h>
#include <gtest/gtest.h>

#include "engine/files/File.h"
#include "engine/host/Application.h"
#include "engine/host/Host.h"
#include "engine/host/Input.h"
#include "engine/host/Preferences.h"
#include "engine/host/ScreenKeyboard.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Time.h"
#include "engine/window/Window.h"

namespace engine {
namespace {

double s_now = 0;

class InputTest : public ::testing::Test {
protected:
    // The clock variable outlives each test, so it starts again from 0 before the host does.
    void SetUp() override {
        s_now = 0;
        Time::SetClock([] { return s_now; });
        Application::SetUp({.persistentFolder = "input", .cacheFolder = "input"});
        Host::Start();
    }
    void TearDown() override {
        Host::Stop();
        Window::Close();
        Time::SetClock(nullptr);
    }
};

/// All touches as "finger phase x,y", with the tap count from 2 on.
std::string Touches() {
    std::string text;
    for (const Touch& touch : Input::Touches()) {
        if (!text.empty()) text += "; ";
        // The phase is used as an index: 0 to 4 give b, m, s, e and c for began, moved,
        // stationary, ended and cancelled. A change in the order of the phases has to be made in
        // this text as well. Positions lose their fraction.
        text += std::to_string(touch.fingerId) + " " + "bmsec"[static_cast<int>(touch.phase)] + " " +
                std::to_string(static_cast<int>(touch.position.x)) + "," +
                std::to_string(static_cast<int>(touch.position.y));
        if (touch.tapCount > 1) text += " x" + std::to_string(touch.tapCount);
    }
    return text;
}

std::string NextFrame() {
    s_now += 0.016;
    Frame::Run();
    return Touches();
}

TEST_F(InputTest, AFingerHasOnePhaseAFrameAndNothingIsLost) {
    // Finger 3 goes down, moves, lifts and goes down again before any frame has run, with a key
    // and a second finger behind it.
    Input::Play({.kind = InputEvent::FingerDown, .code = 3, .position = {10, 10}});
    Input::Play({.kind = InputEvent::FingerMove, .code = 3, .position = {11, 10}});
    Input::Play({.kind = InputEvent::FingerMove, .code = 3, .position = {50, 60}});
    Input::Play({.kind = InputEvent::FingerUp, .code = 3});
    Input::Play({.kind = InputEvent::FingerDown, .code = 3, .position = {12, 10}});
    Input::Play({.kind = InputEvent::KeyDown, .code = Key::Return});
    Input::Play({.kind = InputEvent::FingerDown, .code = 1, .position = {90, 90}});
    EXPECT_EQ(NextFrame(), "3 b 10,10");
    EXPECT_FALSE(Input::KeyDown(Key::Return)) << "what came later waits too";
    // The two moves are folded into the end, which therefore stands at 50,60 and not where the
    // finger came down. No frame is spent on the moves alone, since a new touch is already
    // waiting.
    EXPECT_EQ(NextFrame(), "3 e 50,60");
    // The second touch is 2 pixels and two frames away from the first, so it counts as a double
    // tap. Return and finger 1 clash with nothing and come in the same frame.
    EXPECT_EQ(NextFrame(), "3 b 12,10 x2; 1 b 90,90");
    EXPECT_TRUE(Input::KeyDown(Key::Return));
    EXPECT_EQ(NextFrame(), "3 s 12,10 x2; 1 s 90,90");
    EXPECT_TRUE(Input::KeyHeld(Key::Return) && !Input::KeyDown(Key::Return));
    // Ends everything at once: touches are cancelled, not ended, so they don't count as taps or
    // clicks, and held keys go up. A frame later the touches are gone.
    Input::Play({.kind = InputEvent::ReleaseAll});
    EXPECT_EQ(NextFrame(), "3 c 12,10 x2; 1 c 90,90");
    EXPECT_TRUE(Input::KeyUp(Key::Return));
    EXPECT_EQ(NextFrame(), "");
}

TEST_F(InputTest, ASwipeWithinOneFrameIsToldInSteps) {
    const auto swipe = [] {
        Input::Play({.kind = InputEvent::FingerDown, .position = {10, 10}});
        // The four moves are told as two, to 60 and to 99, and the lift gets a frame of its own.
        // Something that scrolls thus sees the finger travel instead of jump.
        for (float y : {50.0f, 60.0f, 90.0f, 99.0f}) Input::Play({.kind = InputEvent::FingerMove, .position = {10, y}});
        Input::Play({.kind = InputEvent::FingerUp});
    };
    swipe();
    for (const char* touch : {"0 b 10,10", "0 m 10,60", "0 m 10,99", "0 e 10,99", ""}) EXPECT_EQ(NextFrame(), touch);
    // A second is too long for a double tap, so the next swipe starts counting from one.
    s_now += 1;
    swipe();
    // With a second swipe waiting the first is cut short to its beginning and its end. The frames
    // would otherwise fall further behind with each swipe.
    swipe();
    for (const char* touch : {"0 b 10,10", "0 e 10,99", "0 b 10,10 x2"})
        EXPECT_EQ(NextFrame(), touch) << "who is faster than the frames doesn't wait longer and longer";
    // Takes what is left of the second swipe: two moves, the end, and a frame without touches.
    for (int frame = 0; frame < 4; ++frame) NextFrame();
    s_now += 1;
    swipe();
    for (const char* touch : {"0 b 10,10", "0 m 10,60"}) EXPECT_EQ(NextFrame(), touch);
    // Now the second swipe arrives when the first is already being told in steps, and those steps
    // are not shortened.
    swipe();
    for (const char* touch : {"0 m 10,99", "0 e 10,99", "0 b 10,10 x2"})
        EXPECT_EQ(NextFrame(), touch) << "what has begun also goes its whole way";
}

TEST_F(InputTest, TwoFingersBeginToDragTogether) {
    for (int finger : {0, 1})
        Input::Play({.kind = InputEvent::FingerDown, .code = finger, .position = {100.0f * finger, 0}});
    NextFrame();
    // Both moves belong into the same frame. If the second finger's had to wait, a gesture of two
    // fingers would look like one of a single finger.
    for (int finger : {0, 1})
        Input::Play({.kind = InputEvent::FingerMove, .code = finger, .position = {100.0f * finger, 80}});
    EXPECT_EQ(NextFrame(), "0 m 0,80; 1 m 100,80");
}

TEST_F(InputTest, AMouseDragsOverFewPixels) {
    Input::Play({.kind = InputEvent::KeyDown, .code = Key::Mouse0});
    // Each mouse move gets its own frame here, even one of 10 pixels, while the finger above has
    // its moves to 50 and 60 joined into one. The press is at 0,0 because the mouse hasn't moved
    // yet.
    for (float x : {10.0f, 30.0f}) Input::Play({.kind = InputEvent::MouseMove, .position = {x, 0}});
    Input::Play({.kind = InputEvent::KeyUp, .code = Key::Mouse0});
    for (const char* touch : {"0 b 0,0", "0 m 10,0", "0 m 30,0", "0 e 30,0"}) EXPECT_EQ(NextFrame(), touch);
}

TEST_F(InputTest, AShortcutWithinOneFrameCounts) {
    // Both keys go down and then both go up, all before one frame. The releases have to wait for
    // the next frame, or Control would no longer be held when V is seen to go down.
    for (auto kind : {InputEvent::KeyDown, InputEvent::KeyUp})
        for (int key : {int{Key::LeftControl}, int{'v'}}) Input::Play({.kind = kind, .code = key});
    NextFrame();
    EXPECT_TRUE(Input::KeyHeld(Key::LeftControl) && Input::KeyDown('v'));
    NextFrame();
    EXPECT_FALSE(Input::KeyHeld(Key::LeftControl));
}

TEST_F(InputTest, TapsCountWhileTheyAreQuickAndClose) {
    struct {
        double pause;
        Vector2 place;
        const char* touch;
    } taps[] = {{0, {100, 100}, "0 b 100,100"},
                {0.2, {110, 100}, "0 b 110,100 x2"},
                {0.2, {110, 100}, "0 b 110,100 x3"},
                {0.2, {300, 100}, "0 b 300,100"},
                {0.5, {300, 100}, "0 b 300,100"}};
    for (const auto& tap : taps) {
        // From one tap to the next it takes the pause and two frames, so 0.232 s still counts on
        // and 0.532 s doesn't. A distance of 10 pixels is close enough, one of 190 starts again
        // from one.
        s_now += tap.pause;
        Input::PlayTap(tap.place);
        EXPECT_EQ(NextFrame(), tap.touch);
        // The lift of the tap comes in this frame; the next tap then begins with nothing waiting
        // before it.
        NextFrame();
    }
}

TEST_F(InputTest, TheMouseIsFingerZeroUntilAFingerTouches) {
    Input::Play({.kind = InputEvent::MouseMove, .position = {5, 6}});
    Input::Play({.kind = InputEvent::KeyDown, .code = Key::Mouse0});
    EXPECT_EQ(NextFrame(), "0 b 5,6");
    EXPECT_TRUE(Input::Touches()[0].isMouse && Input::KeyDown(Key::Mouse0));
    Input::Play({.kind = InputEvent::MouseMove, .position = {7, 6}});
    EXPECT_EQ(NextFrame(), "0 m 7,6");
    // The mouse and this finger share the id 0, so the mouse's touch is cancelled first and the
    // finger begins a frame later. From then on the mouse position follows the finger.
    Input::Play({.kind = InputEvent::FingerDown, .code = 0, .position = {70, 80}});
    EXPECT_EQ(NextFrame(), "0 c 7,6");
    EXPECT_EQ(NextFrame(), "0 b 70,80");
    EXPECT_EQ(Input::MousePosition(), (Vector2{70, 80}));
    // While a finger is down the mouse button is only a key and makes no touch. A release followed
    // by a press fits into one frame, so both KeyUp and KeyDown are true in it.
    Input::Play({.kind = InputEvent::KeyUp, .code = Key::Mouse0});
    Input::Play({.kind = InputEvent::KeyDown, .code = Key::Mouse0});
    EXPECT_EQ(NextFrame(), "0 s 70,80");
    EXPECT_TRUE(Input::KeyUp(Key::Mouse0) && Input::KeyDown(Key::Mouse0));
}

TEST_F(InputTest, AClickEndsWhereTheMouseLifted) {
    Input::Play({.kind = InputEvent::KeyDown, .code = Key::Mouse0});
    NextFrame();
    Input::Play({.kind = InputEvent::KeyUp, .code = Key::Mouse0});
    // This move comes after the lift and has to wait with the second press. Taken at once, it
    // would make the first click end at 70,80, on something else than was pressed.
    Input::Play({.kind = InputEvent::MouseMove, .position = {70, 80}});
    Input::Play({.kind = InputEvent::KeyDown, .code = Key::Mouse0});
    EXPECT_EQ(NextFrame(), "0 e 0,0");
    EXPECT_EQ(Input::MousePosition(), Vector2{});
    EXPECT_EQ(NextFrame(), "0 b 70,80");
}

TEST_F(InputTest, AxesComeFromKeysSticksAndWheel) {
    Input::Play({.kind = InputEvent::KeyDown, .code = Key::Left});
    // An axis event carries its value in position.x and the name of the axis in text.
    Input::Play({.kind = InputEvent::Axis, .position = {0.8f, 0}, .text = "Vertical"});
    Input::Play({.kind = InputEvent::Wheel, .position = {0, -2}});
    NextFrame();
    EXPECT_EQ(Input::Axis("Horizontal"), -1);
    EXPECT_EQ(Input::Axis("Vertical"), 0.8f);
    // Two notches of the wheel give 0.2, so one counts 0.1.
    EXPECT_FLOAT_EQ(Input::Axis("Mouse ScrollWheel"), -0.2f);
    EXPECT_EQ(Input::Axis("Nothing"), 0);
    // The stick keeps its last value until a new event comes, while the wheel is a movement within
    // one frame and falls back to 0.
    NextFrame();
    EXPECT_EQ(Input::Axis("Vertical"), 0.8f) << "a stick that is held";
    EXPECT_EQ(Input::Axis("Mouse ScrollWheel"), 0);
}

TEST_F(InputTest, ThePhonesKeyboardTakesWhatIsTyped) {
    // Plays all the events and then runs a single frame, so the checks after it see them together.
    auto type = [](std::initializer_list<InputEvent> events) {
        for (const InputEvent& event : events) Input::Play(event);
        NextFrame();
    };
    type({{.kind = InputEvent::Text, .text = "a"}, {.kind = InputEvent::KeyDown, .code = Key::Backspace}});
    EXPECT_EQ(Input::TypedText(), "a\b");
    type({{.kind = InputEvent::KeyUp, .code = Key::Backspace}});
    ScreenKeyboard::Open("|", {});
    // Backspace takes away a whole character, which is three bytes here, and not the last byte.
    // Return ends the input, but IsDone is true only a frame later, so the field can still read
    // the final text while the keyboard is active.
    type({{.kind = InputEvent::Text, .text = "名字"},
          {.kind = InputEvent::KeyDown, .code = Key::Backspace},
          {.kind = InputEvent::KeyDown, .code = Key::Return}});
    EXPECT_EQ(ScreenKeyboard::Text(), "|名");
    EXPECT_TRUE(ScreenKeyboard::IsActive()) << "the field sees the text before the end";
    EXPECT_EQ(Input::TypedText(), "");
    NextFrame();
    EXPECT_TRUE(ScreenKeyboard::IsDone() && !ScreenKeyboard::IsActive());
    // What the keyboard takes doesn't reach the game as a key, nor as typed text.
    EXPECT_FALSE(Input::KeyDown(Key::Return));
    ScreenKeyboard::Open("", {.multiLine = true});
    // With several lines Return is part of the text and no longer the end.
    type({{.kind = InputEvent::KeyDown, .code = Key::Return}});
    EXPECT_EQ(ScreenKeyboard::Text(), "\n");
    type({{.kind = InputEvent::KeyDown, .code = Key::Escape}});
    EXPECT_TRUE(ScreenKeyboard::WasCancelled());
    ScreenKeyboard::Close();
}

// Starts from an event that is all zero, so only the type and the key have to be set.
SDL_Event KeyEvent(Uint32 type, SDL_Keycode code) {
    SDL_Event event{};
    event.type = type;
    event.key.keysym.sym = code;
    return event;
}

TEST_F(InputTest, HearsTheWindow) {
    Window::Open({.width = 200, .height = 100, .headless = true});
    Uint32 id = SDL_GetWindowID(SDL_GL_GetCurrentWindow());
    // A frame before the listener is added, so that events from opening the window aren't in the
    // record.
    NextFrame();
    std::string heard;
    int listener = Frame::AddListener([&](Frame::Event event, bool value) {
        // One letter for each event, by its number, and its value as a sign: f for focus, p for
        // pause, q for quit, l for low memory. The order of Frame::Event must match the text.
        heard += "fpql"[static_cast<int>(event)];
        heard += value ? '+' : '-';
    });

    SDL_Event press{};
    press.type = SDL_MOUSEBUTTONDOWN;
    press.button.windowID = id;
    press.button.button = SDL_BUTTON_LEFT;
    press.button.x = 20;
    press.button.y = 10;
    SDL_PushEvent(&press);
    SDL_Event key = KeyEvent(SDL_KEYDOWN, SDLK_KP_ENTER), arrow = KeyEvent(SDL_KEYDOWN, SDLK_DOWN);
    SDL_PushEvent(&key);
    SDL_PushEvent(&arrow);
    // SDL counts y from the top and the engine from the bottom: in a window 100 high, 10 becomes
    // 100 - 1 - 10 = 89.
    EXPECT_EQ(NextFrame(), "0 b 20,89");
    EXPECT_TRUE(Input::KeyDown(Key::KeypadEnter) && Input::KeyDown(274));

    auto send = [&](Uint8 kind) {
        SDL_Event window{};
        window.type = SDL_WINDOWEVENT;
        window.window.windowID = id;
        window.window.event = kind;
        SDL_PushEvent(&window);
    };
    send(SDL_WINDOWEVENT_FOCUS_LOST);
    send(SDL_WINDOWEVENT_MINIMIZED);
    send(SDL_WINDOWEVENT_RESTORED);
    // A changed value and no file: if the file is there after the frame, the pause has written it.
    Preferences::SetText("language", "paused");
    std::filesystem::remove("input/preferences");
    EXPECT_EQ(NextFrame(), "0 c 20,89") << "nothing stays pressed behind another window";
    EXPECT_TRUE(Input::KeyUp(274));
    EXPECT_FALSE(Application::IsFocused());
    EXPECT_NE(File::ReadText("input/preferences").find("paused"), std::string::npos) << "phones may end it now";
    send(SDL_WINDOWEVENT_FOCUS_GAINED);
    // With this the second minimizing brings no pause, so the record has no further "p+".
    Application::SetRunInBackground(true);
    send(SDL_WINDOWEVENT_MINIMIZED);
    SDL_Event quit{};
    quit.type = SDL_QUIT;
    SDL_PushEvent(&quit);
    quit.type = SDL_APP_LOWMEMORY;
    SDL_PushEvent(&quit);
    NextFrame();
    // Both the pause and its end are told although they fell into one frame. Quit was pushed
    // before the memory warning but is heard last.
    EXPECT_EQ(heard, "f-p+p-f+l+q+");
    EXPECT_EQ(Application::Ended(), Application::Ending::Quit);
    SDL_HideWindow(SDL_GL_GetCurrentWindow());
    NextFrame();
    EXPECT_FALSE(Frame::IsShown()) << "nobody would see the picture";
    SDL_ShowWindow(SDL_GL_GetCurrentWindow());
    NextFrame();
    EXPECT_TRUE(Frame::IsShown());
    // A setting of the whole process, so it is put back for the tests that follow.
    Application::SetRunInBackground(false);
    Frame::RemoveListener(listener);
}

TEST(Keys, HaveNames) {
    // Letters and digits lie in a row, so A + 25 is Z and Digit0 + 7 is 7. Key::None has an empty
    // name.
    std::pair<int, const char*> keys[] = {{Key::F1, "F1"},        {Key::F15, "F15"}, {Key::A + 25, "Z"},
                                          {Key::Digit0 + 7, "7"}, {324, "Mouse1"},   {330, "JoystickButton0"},
                                          {276, "LeftArrow"},     {Key::None, ""},   {Key::Space, "Space"}};
    for (auto [key, name] : keys) EXPECT_EQ(Key::Name(key), name);
}

}  // namespace
}  // namespace engine
