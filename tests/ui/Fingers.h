#pragma once

#include <utility>

#include "engine/host/Host.h"
#include "engine/host/Input.h"
#include "engine/scene/Time.h"
#include "ui/Interface.h"
#include "ui/event/UITools.h"
#include "ui/input/UICamera.h"

namespace ui {

/// An interface that fingers can touch, frame by frame. Places are those of the interface, and a frame takes a tenth of a
/// second. Link ui/event and ui/input.
class Fingers : public Interface {
protected:
    using Vector2 = engine::Vector2;
    using InputEvent = engine::InputEvent;

    Fingers() {
        engine::Host::Start();
        engine::Time::SetClock([this] { return clock; });
        eye = camera->GetNode().AddComponent<UICamera>();
        eye->touchClickThreshold = eye->touchDragThreshold = 4;
        eye->touchFoucsRadius = 0.5f;
        Wait(5);
    }
    ~Fingers() override {
        // The camera's state outlives it, as it does in the client.
        Play({InputEvent::ReleaseAll});
        Wait(3);
        EXPECT_EQ(UICamera::touchCount(), 0) << "a press is stuck";
        engine::Time::SetTimeScale(1);
        engine::Time::SetClock(nullptr);
        engine::Host::Stop();
    }

    void Wait(int frames = 1) {
        for (int i = 0; i < frames; ++i) {
            clock += 0.1;
            engine::Frame::Run();
        }
    }
    void Play(InputEvent event) {
        event.position += Vector2{static_cast<float>(engine::Window::Width()) / 2,
                                  static_cast<float>(engine::Window::Height()) / 2};
        engine::Input::Play(std::move(event));
        Wait();
    }
    void Down(Vector2 place, int finger = 0) { Play({InputEvent::FingerDown, finger, place}); }
    void Move(Vector2 place, int finger = 0) { Play({InputEvent::FingerMove, finger, place}); }
    void Up(Vector2 place, int finger = 0) { Play({InputEvent::FingerUp, finger, place}); }
    void Tap(Vector2 place) {
        Down(place);
        Up(place);
        Wait();
    }
    /// In two steps, as a finger would.
    void Drag(Vector2 from, Vector2 to) {
        Down(from);
        Move((from + to) * 0.5f);
        Move(to);
        Up(to);
        Wait();
    }
    void Key(int key) {
        Play({InputEvent::KeyDown, key});
        Play({InputEvent::KeyUp, key});
    }
    /// A widget that fingers find.
    Patch* AddTouchable(engine::Transform& parent, const Look& look) {
        Patch* patch = AddPatch(parent, look);
        UITools::AddWidgetCollider(patch->GetNode());
        return patch;
    }
    Patch* AddTouchable(const Look& look) { return AddTouchable(panel->GetTransform(), look); }

    double clock = 0;
    UICamera* eye;
};

}  // namespace ui
