/*
 * Plays fingers, mouse, wheel, keys and stick into the engine's input and checks which messages
 * UICamera sends to the nodes, and in what order. Each event goes through Play, which runs a
 * frame, and the Ear on each button adds what it is told to one shared text. Heard returns that
 * text and empties it, so an expectation covers what came since the last call. UICamera keeps
 * static state that outlives a test, so tests undo the hooks and flags they set, and the fixture's
 * destructor checks that no press is left open.
 */
#include "core/config/GameConfig.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "engine/host/Host.h"
#include "engine/host/Input.h"
#include "engine/scene/Time.h"
#include "render/picking/Collider2DQuick.h"
#include "ui/Interface.h"
#include "ui/event/UITools.h"
#include "ui/input/Controls.h"
#include "ui/input/UICamera.h"

namespace ui {

ENGINE_DEFINE(Patch, UIWidget, "Test.Patch") {}

namespace {

using engine::InputEvent;
using engine::Node;
using engine::Vector2;
namespace Key = engine::Key;

/// Writes down what its node hears of, and can do something about it.
class Ear : public engine::Component {
    ENGINE_TYPE(Ear);

public:
    // All ears write into this one text, which is how a test sees the order of messages between
    // different nodes. It outlives the test, so the fixture clears it at the start.
    static inline std::string heard;
    engine::Delegate<void(std::string_view what)> then;

    void Hear(const std::string& what) {
        // The text is written before then runs, so the message stays on record when then throws or
        // destroys the node.
        heard += Name() + what + " ";
        then(what);
    }
    void Hear(const char* what, bool state) { Hear(std::string(what) + (state ? "+" : "-")); }
    void OnHover(bool state) { Hear(" hover", state); }
    void OnSelect(bool state) {
        if (tellsSelection) Hear(" select", state);
    }
    void OnPress(bool state) { Hear(" press", state); }
    void OnTooltip(bool state) { Hear(" tip", state); }
    void OnClick() { Hear(" click"); }
    void OnDoubleClick() { Hear(" double"); }
    void OnLongPress() { Hear(" long"); }
    void OnDragStart() { Hear(" start"); }
    void OnDragEnd() { Hear(" end"); }
    // The horizontal part alone is written, cut to a whole number: from -20 to -12 gives "drag8".
    void OnDrag(Vector2 delta) { Hear(" drag" + std::to_string(static_cast<int>(delta.x))); }
    // The handle is empty once its object has been destroyed, and "?" stands for that.
    void OnDragOver(engine::Handle<Node> object) { Hear(" over" + (object ? object->name : "?")); }
    void OnDragOut(engine::Handle<Node> object) { Hear(" out" + (object ? object->name : "?")); }
    void OnDrop(engine::Handle<Node> object) { Hear(" drop" + (object ? object->name : "?")); }
    void OnScroll(float delta) { Hear(delta > 0 ? " scroll+" : " scroll-"); }
    void OnNavigate(int key) { Hear(" key" + std::to_string(key)); }

    bool tellsSelection = false;
};

ENGINE_DEFINE(Ear, engine::Component, "Test.Ear") {
    // Messages find their method by the name given here, as NotifyObject does with "OnClick", so a
    // handler missing from this list would hear nothing.
    type.Method("OnHover", &Ear::OnHover)
        .Method("OnSelect", &Ear::OnSelect)
        .Method("OnPress", &Ear::OnPress)
        .Method("OnTooltip", &Ear::OnTooltip)
        .Method("OnClick", &Ear::OnClick)
        .Method("OnDoubleClick", &Ear::OnDoubleClick)
        .Method("OnLongPress", &Ear::OnLongPress)
        .Method("OnDragStart", &Ear::OnDragStart)
        .Method("OnDragEnd", &Ear::OnDragEnd)
        .Method("OnDrag", &Ear::OnDrag)
        .Method("OnDragOver", &Ear::OnDragOver)
        .Method("OnDragOut", &Ear::OnDragOut)
        .Method("OnDrop", &Ear::OnDrop)
        .Method("OnScroll", &Ear::OnScroll)
        .Method("OnNavigate", &Ear::OnNavigate);
}

/// Two buttons of 20 by 20 pixels: a at (-20, 0) and b at (20, 0). Frames take a tenth of a second.
class InputTest : public Interface {
protected:
    InputTest() {
        engine::Host::Start();
        // The function refers to this object, which is why the destructor takes it away again.
        engine::Time::SetClock([this] { return clock; });
        eye = camera->GetNode().AddComponent<UICamera>();
        // Three pixels of trembling stay below this limit and still make a click, while a move of
        // 8 starts a drag.
        eye->touchClickThreshold = eye->touchDragThreshold = 4;
        eye->touchFoucsRadius = 0.5f;
        eye->debug = false;
        a = AddButton("a", {-20, 0});
        b = AddButton("b", {20, 0});
        Wait(5);
        Ear::heard.clear();
    }
    ~InputTest() override {
        // The camera's state outlives it, as it does in the client.
        Play({InputEvent::ReleaseAll});
        // The frames let the camera act on the release before the counts are checked; the host has
        // to run until then.
        Wait(3);
        EXPECT_EQ(UICamera::touchCount(), 0) << "a press is stuck";
        EXPECT_FALSE(UICamera::IsOverUIFinger(0));
        engine::Time::SetClock(nullptr);
        engine::Host::Stop();
    }

    Ear* AddButton(const char* name, Vector2 place, int depth = 0) {
        Patch* patch = AddPatch({.x = place.x, .y = place.y, .depth = depth});
        patch->GetNode().name = name;
        // The widget must exist first, since the collider is made for it.
        UITools::AddWidgetCollider(patch->GetNode());
        return patch->GetNode().AddComponent<Ear>();
    }
    void Wait(int frames = 1) {
        for (int i = 0; i < frames; ++i) {
            // Time moves before the frame runs, so the frame already sees the new time.
            clock += 0.1;
            engine::Frame::Run();
        }
    }
    // Places count from the middle of the window, which is pixel (40, 30): button a at (-20, 0)
    // lies at pixel (20, 30).
    static Vector2 Pixel(Vector2 place) { return place + Vector2{40, 30}; }
    void Play(InputEvent event) {
        // The shift applies to every event, so those whose position is no place, such as wheel and
        // axis, must subtract (40, 30) beforehand. To put two events into one frame, call
        // engine::Input::Play directly and convert with Pixel.
        event.position = Pixel(event.position);
        engine::Input::Play(std::move(event));
        Wait();
    }
    void Down(Vector2 place, int finger = 0) { Play({InputEvent::FingerDown, finger, place}); }
    void Move(Vector2 place, int finger = 0) { Play({InputEvent::FingerMove, finger, place}); }
    void Up(Vector2 place, int finger = 0) { Play({InputEvent::FingerUp, finger, place}); }
    void Tap(Vector2 place) {
        Down(place);
        Up(place);
    }
    std::string Heard() { return std::exchange(Ear::heard, ""); }

    // The buttons reach from -10 to 10 in height, so kNowhere at 25 lies above both.
    static constexpr Vector2 kA{-20, 0}, kB{20, 0}, kNowhere{0, 25};
    double clock = 0;
    UICamera* eye;
    Ear *a, *b;
};

TEST_F(InputTest, AFingerPressesDragsAndDrops) {
    // The cases run in this order on the same buttons and build on each other: the second tap is a
    // double click because it follows the first at once. A Wait(5) at the start of a case prevents
    // that. In the slow case the clock jumps by 2 seconds without a frame in between, and the tap
    // still clicks, whereas four frames of waiting cost the click.
    const struct {
        const char* what;
        std::function<void()> play;
        const char* heard;
    } cases[] = {
        {"a tap", [&] { Tap(kA); }, "a press+ a press- a click "},
        {"a second one right after it", [&] { Tap(kA); }, "a press+ a press- a click a double "},
        {"one while frames are slow", [&] { Wait(5), Down(kA), clock += 2, Up(kA); }, "a press+ a press- a click "},
        {"one that trembles",
         [&] {
             Wait(5);
             // The finger moves 3 pixels, less than the limit of 4, so the press still ends in a
             // click.
             Down(kA), Move({-17, 0}), Up({-17, 0});
         },
         "a press+ a press- a click "},
        {"a press that lasts", [&] { Down(kA), Wait(4), Up(kA); }, "a press+ a press- "},
        {"a longer one", [&] { Down(kA), Wait(11), Up(kA); }, "a press+ a long a press- "},
        {"a drag that comes back",
         [&] {
             // Eight pixels start the drag, and coming back does not undo it: the release gives a
             // drop on the button itself and no click.
             Down(kA), Move({-12, 0}), Up(kA);
         },
         "a press+ a start a overa a drag8 a outa a end a press- a dropa "},
        {"a swipe that is over within a frame",
         [&] {
             Down(kA);
             // This move gets no frame of its own and arrives together with the lift. Its 8 pixels
             // are too far for a click, yet no drag has started that could end.
             engine::Input::Play({InputEvent::FingerMove, 0, Pixel({-12, 0})});
             Up({-12, 0});
         },
         "a press+ a press- "},
        {"a drag from button to button", [&] { Down(kA), Move(kB), Up(kB); },
         "a press+ a start a overa a outa b overa a drag40 b outa a end a press- b dropa "},
        {"off the button",
         [&] {
             // The button's edge is at -30, so -37 is outside: the drag of -17 ends over nothing
             // and nobody hears a drop.
             Down(kA), Move({-37, 0}), Up({-37, 0});
         },
         "a press+ a start a overa a outa a drag-17 a end a press- "},
        {"out of the window",
         [&] {
             Down(kB), Move({200, 0}), Up({200, 0});
         },
         "b press+ b start b overb b outb b drag180 b end b press- "},
        {"beside everything", [&] { Tap(kNowhere); }, ""},
        {"taken by the system",
         [&] {
             // A cancelled press is closed with press-, so the button does not stay down, but it
             // does not click.
             Down(kA), Play({InputEvent::FingerCancel, 0, kA});
         },
         "a press+ a press- "},
        {"a drag taken by the system",
         [&] {
             // The cancel closes the drag with out, end and press- as a lift would, but leaves out
             // the drop on b.
             Down(kA), Move(kB), Play({InputEvent::FingerCancel, 0, kB});
         },
         "a press+ a start a overa a outa b overa a drag40 b outa a end a press- "},
    };
    for (const auto& c : cases) {
        c.play();
        EXPECT_EQ(Heard(), c.heard) << c.what;
        EXPECT_EQ(UICamera::touchCount(), 0) << c.what;
    }
}

TEST_F(InputTest, FingersDoNotDisturbEachOther) {
    Down(kA, 0);
    Down(kB, 1);
    EXPECT_EQ(UICamera::touchCount(), 2);
    Up(kB, 1);
    // With these two frames the first finger is down for half a second, too long for a click,
    // while the second was lifted one frame after it came down.
    Wait(2);
    Up(kA, 0);
    EXPECT_EQ(Heard(), "a press+ b press+ b press- b click a press- ") << "the first one took too long for a click";
    Down(kA, 0);
    Down(kB, 1);
    Up(kA, 0);
    EXPECT_EQ(UICamera::lastEventPosition(), Pixel(kA)) << "the other one rests";
    Up(kB, 1);
    Heard();

    eye->allowMultiTouch = false;
    Down(kA, 0);
    Down(kB, 1);
    // The second finger is not counted while the first is down, and b hears nothing of it below.
    EXPECT_EQ(UICamera::touchCount(), 1);
    Play({InputEvent::ReleaseAll});
    EXPECT_EQ(Heard(), "a press+ a press- ");
}

/// Asks in its Update, as the scripts' handlers of touches do.
class Asker : public engine::Component {
    ENGINE_TYPE(Asker);

public:
    std::string answers;
    void Update() override {
        // The question comes in the very frame in which the finger lands, so the answer has to be
        // ready by then.
        for (const engine::Touch& touch : engine::Input::Touches())
            if (touch.phase == engine::TouchPhase::Began)
                answers += UICamera::IsOverUIFinger(touch.fingerId) ? "ui " : "world ";
    }
};
ENGINE_DEFINE(Asker, engine::Component, "Test.Asker") {}

TEST_F(InputTest, PressesOnTheInterfaceAreNeverTheWorlds) {
    auto* asker = engine::Create<Node>("world")->AddComponent<Asker>();
    asker->GetTransform().SetSiblingIndex(0);
    std::string expected;
    // Every tap uses finger 0, so an answer left over from the tap before would show as a wrong
    // word.
    for (int i = 0; i < 10; ++i) {
        Tap(kA);
        Tap(kNowhere);
        expected += "ui world ";
    }
    EXPECT_EQ(asker->answers, expected);

    // Not even where the press ends its button, or where an alert lies above.
    asker->answers.clear();
    // The button destroys itself on press+, the first message of the tap, and the press must still
    // count as the interface's.
    a->then = [this](std::string_view) { engine::DestroyImmediate(&a->GetNode()); };
    Tap(kA);
    auto* canvas = engine::Create<Node>("alert")->AddComponent<engine::Canvas>();
    Node* shade = AddNode("shade", canvas->GetTransform());
    shade->AddComponent<engine::Image>();
    // The image covers the whole window, so the tap on b counts as the interface's although b
    // hears nothing.
    shade->GetComponent<engine::RectTransform>()->size = {5000, 5000};
    Heard();
    Tap(kB);
    EXPECT_EQ(asker->answers, "ui ui ");
    EXPECT_EQ(Heard(), "");
}

TEST_F(InputTest, WhatEndsUnderAFingerLeavesNothingBehind) {
    // The dragged object ends; the one below it must not wait for ever.
    Down(kA);
    Move(kB);
    Heard();
    // The drag from a has reached b, which was told "over". It must still get its "out", now with
    // an empty handle, and no drop.
    engine::DestroyImmediate(&a->GetNode());
    Move({22, 0});
    Up({22, 0});
    EXPECT_EQ(Heard(), "b out? ");

    // The finger lifts while nobody listens.
    for (bool isMouse : {false, true}) {
        isMouse ? Play({InputEvent::MouseMove, 0, kB}) : void();
        isMouse ? Play({InputEvent::KeyDown, Key::Mouse0, kB}) : Down(kB);
        // The lift happens while events are ignored, so b is still owed the end of its press.
        UICamera::ignoreAllEvents = true;
        isMouse ? Play({InputEvent::KeyUp, Key::Mouse0, kB}) : Up(kB);
        Wait();
        EXPECT_FALSE(UICamera::IsOverUIFinger(0)) << "the next finger may be the world's";
        UICamera::ignoreAllEvents = false;
        Heard();
        Wait(2);
        // The owed press- arrives once events count again, and without a click, as nobody saw
        // where the press ended.
        EXPECT_EQ(Heard(), "b press- ") << isMouse;
        EXPECT_FALSE(UICamera::IsOverUIFinger(0));
    }

    // It comes down again elsewhere, still unheard: that is no drag.
    Ear* far = AddButton("far", kA);
    for (bool isMouse : {false, true}) {
        const int key = isMouse ? int{Key::Mouse0} : 0;
        const auto down = isMouse ? InputEvent::KeyDown : InputEvent::FingerDown;
        const auto up = isMouse ? InputEvent::KeyUp : InputEvent::FingerUp;
        Wait(5);
        Play({isMouse ? InputEvent::MouseMove : InputEvent::FingerMove, 0, kB});
        Play({down, key, kB});
        UICamera::ignoreAllEvents = true;
        Play({up, key, kB});
        // The same finger or button is down again 40 pixels away when events count again. Going by
        // its number and place alone, this would look like a drag from b to far.
        Play({isMouse ? InputEvent::MouseMove : InputEvent::FingerMove, 0, kA});
        Play({down, key, kA});
        UICamera::ignoreAllEvents = false;
        Heard();
        Wait();
        Play({up, key, kA});
        // Heard empties the text, so it is kept here for the two checks.
        const std::string heard = Heard();
        EXPECT_EQ(heard.substr(0, 9), "b press- ") << isMouse;
        EXPECT_EQ(heard.find("drop"), heard.npos) << heard;
    }
    engine::DestroyImmediate(&far->GetNode());

    // Hooks and handlers that fail cost nobody else anything.
    UICamera::onPress = [](Node*, bool, int) { throw engine::Error("a hook that fails"); };
    // The ear writes before it throws, so the whole tap can still be checked although every
    // message to b fails.
    b->then = [](std::string_view) { throw engine::Error("a handler that fails"); };
    Tap(kB);
    // The hook is static and would go on failing in later tests.
    UICamera::onPress = nullptr;
    EXPECT_NE(Heard().find("b press+ b press- b click"), std::string::npos);
    EXPECT_NE(logged.find("a hook that fails"), std::string::npos);
    // The current touch is cleared even when a hook or handler throws on the way.
    EXPECT_FALSE(UICamera::currentTouch);

    // A message that causes itself ends.
    int told = 0;
    b->then = [&](std::string_view) {
        ++told;
        UICamera::NotifyObject(&b->GetNode(), "OnClick");
    };
    UICamera::NotifyObject(&b->GetNode(), "OnClick");
    // These are the first message and the ten nested in it; the next one is not delivered.
    EXPECT_EQ(told, 11);
    // The handler refers to the local told, and the fixture's destructor still runs frames after
    // told is gone.
    b->then = nullptr;
}

TEST_F(InputTest, TheMouseHoversSelectsAndExplains) {
    auto move = [&](Vector2 place) { Play({InputEvent::MouseMove, 0, place}); };
    // The key events name no place: the press lands where the mouse last moved to.
    auto click = [&] {
        Play({InputEvent::KeyDown, Key::Mouse0});
        Play({InputEvent::KeyUp, Key::Mouse0});
    };
    move(kNowhere);
    click();  // until then there was no mouse
    Wait(5);
    move(kA);
    click();
    EXPECT_EQ(Heard(), "a hover+ a press+ a press- a hover+ a click ");
    Play({InputEvent::KeyDown, Key::Mouse0});
    move(kB);
    Play({InputEvent::KeyUp, Key::Mouse0});
    move({-28, 0});
    Play({InputEvent::KeyDown, Key::Mouse0});
    // These 5 pixels start a drag before the text is emptied, so the check below sees its end
    // alone.
    move({-23, 0});
    Heard();
    // The last 11 pixels, from -23 to -12, come in the same frame as the release, and they must
    // still be told before the end of the drag.
    engine::Input::Play({InputEvent::MouseMove, 0, Pixel({-12, 0})});
    Play({InputEvent::KeyUp, Key::Mouse0});
    Wait();
    EXPECT_EQ(Heard(), "a drag11 a outa a end a press- a hover+ a dropa ") << "a drag that ends fast is no click";
    move(kA);
    Wait(5);
    Heard();
    click();
    // The click is searched for, not compared as a whole, because hover messages may stand around
    // it.
    EXPECT_NE(Heard().find("a click"), std::string::npos) << "a drag leaves nothing behind";
    EXPECT_TRUE(UICamera::IsHovered(&a->GetNode()));
    EXPECT_EQ(UICamera::selectedObject(), &a->GetNode());
    move(kB);
    EXPECT_EQ(Heard(), "a hover- b hover+ ");
    // The position of a wheel event is its turn. Play adds (40, 30), so taking that away first
    // leaves (0, 1), one step up.
    Play({.kind = InputEvent::Wheel, .position = Vector2{0, 1} - Vector2{40, 30}});
    EXPECT_EQ(Heard(), "b scroll+ ");
    // The tip shows after the mouse has rested; twelve frames are 1.2 seconds.
    Wait(12);
    EXPECT_EQ(Heard(), "b tip+ ");
    move(kNowhere);
    EXPECT_EQ(Heard(), "b tip- b hover- ");
    // The node under test is gone while the camera has known it as hovered, and moving over its
    // old place must reach nobody.
    engine::DestroyImmediate(&b->GetNode());
    move(kB);
    EXPECT_EQ(Heard(), "");
}

TEST_F(InputTest, TheTopmostIsFoundWithWhatItLetsThrough) {
    // Three buttons now lie on one spot, at depths 0, 1 and 2, and the test takes them out of play
    // from the top down.
    Ear *low = AddButton("low", kA, 1), *high = AddButton("high", kA, 2);
    auto collider = [](Ear* ear) { return ear->GetNode().GetComponent<render::Collider2DQuick>(); };
    auto widget = [](Ear* ear) { return ear->GetNode().GetComponent<UIWidget>(); };
    Wait();
    Tap(kA);
    EXPECT_EQ(Heard(), "high press+ high press- high click ");

    // With this flag the button still gets its messages, and low, right below it, gets press and
    // click as well.
    collider(high)->isThrough = true;
    Wait(5);
    Tap(kA);
    EXPECT_EQ(Heard(), "low press- high press+ low press+ high press- low press- high click low click ");
    collider(high)->isThrough = false;

    // No point in the window has an x above 1000, so high refuses every touch and the search goes
    // on to low.
    widget(high)->hitCheck = [](engine::Vector3 point) { return point.x > 1000; };
    Wait(5);
    Tap(kA);
    EXPECT_EQ(Heard(), "low press+ low press- low click ");
    // A widget that is fully transparent is not hit, and as high still refuses, the tap falls
    // through to a.
    widget(low)->SetAlpha(0);
    Wait(5);
    Tap(kA);
    EXPECT_EQ(Heard(), "a press+ a press- a click ");

    // Of two at one depth, the marked one.
    Ear* marked = AddButton("marked", kB, 0);
    // It shares place and depth with b, so the flag alone decides between them.
    collider(marked)->isPriortyCollider = true;
    Wait();
    Tap(kB);
    EXPECT_EQ(Heard(), "marked press+ marked press- marked click ");

    // A clipping panel hides what it cuts off.
    panel->SetBaseClipRegion({0, 0, 10, 10});
    // Button b spans 10 to 30 from the middle, outside the region of 10 by 10, so it can no longer
    // be hit.
    panel->SetClipping(ClipMode::eSoftClip);
    Wait();
    Tap(kB);
    EXPECT_EQ(Heard(), "");
}

TEST_F(InputTest, TheCameraInFrontIsAskedFirst) {
    auto* front = AddNode("front", root->GetTransform())->AddComponent<engine::Camera>();
    front->CopyFrom(*camera);
    front->clearFlags = engine::ClearFlags::Depth;
    front->depth = 5;
    front->cullingMask = 1 << 8;
    // The masks share no layer: layer 8 belongs to the front camera and the others to the first,
    // so no widget is found by both.
    camera->cullingMask = ~front->cullingMask;
    auto* eyeInFront = front->GetNode().AddComponent<UICamera>();
    UIPanel* window = AddPanel("window", root->GetTransform());
    window->GetNode().layer = 8;
    // Its depth of -1 is below a's 0. It still wins the tap, because the order of the cameras
    // counts before the depth of the widgets.
    Ear* over = AddButton("over", kA, -1);
    over->GetTransform().SetParent(&window->GetTransform(), false);
    over->GetNode().layer = 8;
    // The button was made under another panel, so the widget has to be told of its new parent.
    over->GetNode().GetComponent<UIWidget>()->ParentHasChanged();
    Wait(5);
    EXPECT_EQ(UICamera::eventHandler(), eyeInFront);
    Tap(kA);
    // The front camera finds nothing at this spot, and the search goes on with the one behind it.
    Tap(kB);
    EXPECT_EQ(Heard(), "over press+ over press- over click b press+ b press- b click ");
    // Without its UICamera the front layer takes no part, so a, which lies at the same place, is
    // reached again.
    eyeInFront->SetEnabled(false);
    Wait(5);
    Tap(kA);
    EXPECT_EQ(Heard(), "a press+ a press- a click ");
}

TEST_F(InputTest, ForcedWidgetsHearOfAPointerBelowOthers) {
    AddButton("lid", kA, 1);
    // The lid covers a and takes the press, yet a is told whether the pointer is over it.
    a->GetNode().GetComponent<UIWidget>()->isForceRayHit = true;
    Down(kA);
    EXPECT_EQ(Heard(), "a hover+ lid press+ ");
    Move(kNowhere);
    // Nine characters are exactly "a hover- "; what the lid hears of the drag comes after that and
    // is not compared.
    EXPECT_EQ(Heard().substr(0, 9), "a hover- ");
    Move(kA);
    Heard();
    Up(kA);
    // Lifting the finger repeats the hover to a before the lid hears of the end.
    EXPECT_EQ(Heard().substr(0, 9), "a hover+ ");
    Wait();
    EXPECT_EQ(Heard(), "") << "told with the finger's end";
}

/// b comes after a.
struct Row : Controls {
    Node *a, *b;
    const Node* field = nullptr;
    // The row is not handed to the camera anywhere; this member makes it the Controls in use.
    core::Provided<Controls> provided{*this};

    Row(Node* a, Node* b) : a(a), b(b) {}
    Popup OpenPopup() const override { return {}; }
    // While field is null, no node counts as a text field.
    bool IsTextField(const Node& node) const override { return &node == field; }
    bool IsNavigable(const Node& node) const override { return &node == a || &node == b; }
    Node* FirstNavigable(bool isMarked) const override { return isMarked ? b : a; }
};

TEST_F(InputTest, AControllerWalksAndPresses) {
    Row row(&a->GetNode(), &b->GetNode());
    // The position of an axis event is the tilt of the stick, so the shift that Play adds is taken
    // away first.
    Play({.kind = InputEvent::Axis, .position = Vector2{0.8f, 0} - Vector2{40, 30}, .text = "Horizontal"});
    Wait(3);
    // The first tilt hovers the marked node, b, and a stick that is held repeats its key: twice
    // within these four frames.
    EXPECT_EQ(Heard(), "b hover+ b key275 b key275 ");
    // The stick goes back to the middle, or it would keep sending keys into the next checks.
    Play({.kind = InputEvent::Axis, .position = Vector2{0, 0} - Vector2{40, 30}, .text = "Horizontal"});
    Heard();
    Play({InputEvent::KeyDown, Key::Joystick0});
    Play({InputEvent::KeyUp, Key::Joystick0});
    EXPECT_EQ(Heard(), "b press+ b press- b click ");

    // The release is lost when a finger takes over.
    Play({InputEvent::KeyDown, Key::Joystick0});
    // From here the camera no longer looks at the controller, so it cannot see the release and has
    // to close the press itself, without a click.
    UICamera::ignoreControllerInput = true;
    Wait();
    EXPECT_EQ(Heard(), "b press+ b press- ");
    UICamera::ignoreControllerInput = false;
    // The engine still holds this key as down, so it is lifted before the next steps.
    Play({InputEvent::KeyUp, Key::Joystick0});

    // Arrow keys move the cursor of a text field, a stick leaves it.
    row.field = row.b;
    UICamera::SetSelectedObject(nullptr);
    UICamera::SetSelectedObject(row.b);
    Wait(3);
    Heard();
    Play({InputEvent::KeyDown, Key::Right});
    Wait(3);
    // The text field keeps the arrow key for its cursor, so b hears of no navigation even after
    // several frames.
    EXPECT_EQ(Heard(), "");
    Play({InputEvent::KeyUp, Key::Right});
    Play({.kind = InputEvent::Axis, .position = Vector2{0.8f, 0} - Vector2{40, 30}, .text = "Horizontal"});
    EXPECT_EQ(Heard(), "b key275 ");
    Play({.kind = InputEvent::Axis, .position = Vector2{0, 0} - Vector2{40, 30}, .text = "Horizontal"});
    // Selection and hover are static and outlive the test, while the row and the buttons do not.
    UICamera::SetSelectedObject(nullptr);
    UICamera::SetHoveredObject(nullptr);
}

}  // namespace
}  // namespace ui
