/*
 * Plays fingers and keys to an interface and runs the frames in which it answers. The clock
 * belongs to the fixture and moves by `frame` in Wait, so times in tests don't depend on the
 * machine. Down, Move, Up and PressKey go through Play, which gives each event a frame of its own.
 */
#pragma once

#include "engine/host/Host.h"
#include "engine/host/Input.h"
#include "engine/scene/Time.h"
#include "ui/Interface.h"
#include "ui/event/UITools.h"
#include "ui/input/UICamera.h"

namespace ui {

/// An interface that fingers touch, at places in its own units. A frame takes a sixtieth of a second, unless `frame`
/// says otherwise.
class Fingers : public Interface {
protected:
    using Vector2 = engine::Vector2;
    using Vector3 = engine::Vector3;
    using InputEvent = engine::InputEvent;

    Fingers() {
        engine::Host::Start();
        engine::Time::SetClock([this] { return clock; });
        eye = camera->GetNode().AddComponent<UICamera>();
        eye->touchClickThreshold = eye->touchDragThreshold = 2;
        eye->touchFoucsRadius = 0.5f;
        eye->debug = false;
        Wait(2);
    }
    // The fingers are let go and three frames pass before the count, so a press that is left is
    // really stuck. The clock refers to this object and has to be taken away before it ends.
    ~Fingers() override {
        Play({InputEvent::ReleaseAll});
        Wait(3);
        EXPECT_EQ(UICamera::touchCount(), 0) << "a press is stuck";
        engine::Time::SetTimeScale(1);
        engine::Time::SetClock(nullptr);
        engine::Host::Stop();
    }

    void Wait(int frames = 1) {
        for (int i = 0; i < frames; ++i) {
            // Time moves first, so the frame already sees the new one.
            clock += frame;
            engine::Frame::Run();
        }
    }
    void Play(InputEvent event) {
        // Tests count from the middle of the window, the input from its corner: in a window of 80
        // by 60, (-10, 0) becomes (30, 30).
        event.position = event.position + Vector2{static_cast<float>(engine::Window::Width()) / 2,
                                                  static_cast<float>(engine::Window::Height()) / 2};
        engine::Input::Play(std::move(event));
        Wait();
    }
    void Down(Vector2 place, int finger = 0) { Play({InputEvent::FingerDown, finger, place}); }
    void Move(Vector2 place, int finger = 0) { Play({InputEvent::FingerMove, finger, place}); }
    void Up(Vector2 place, int finger = 0) { Play({InputEvent::FingerUp, finger, place}); }
    /// Down, there in so many frames, and up.
    void Swipe(Vector2 from, Vector2 to, int frames) {
        Down(from);
        for (int i = 1; i <= frames; ++i)
            Move(from + (to - from) * (static_cast<float>(i) / static_cast<float>(frames)));
        Up(to);
    }

    void Tap(Vector2 place) {
        Down(place);
        Up(place);
        Wait();
    }
    void PressKey(int key) {
        Play({InputEvent::KeyDown, key});
        Play({InputEvent::KeyUp, key});
    }
    /// A widget that fingers find.
    static Patch* AddTouchable(engine::Transform& parent, const Look& look) {
        Patch* patch = AddPatch(parent, look);
        UITools::AddWidgetCollider(patch->GetNode());
        return patch;
    }
    Patch* AddTouchable(const Look& look) { return AddTouchable(panel->GetTransform(), look); }

    // In seconds. A test may change `frame` on its way; the next Wait uses it.
    double clock = 0, frame = 1.0 / 60;
    UICamera* eye;
};

}  // namespace ui
