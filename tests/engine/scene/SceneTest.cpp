/*
 * Drives the scene by hand, one frame at a time on a clock the test moves, and checks hooks,
 * routines, clones, lookup, transforms, frame steps and time. Probes write one letter per hook
 * into a shared string, which a test takes and empties between actions, so an expected "sulul"
 * shows both which hooks ran and in what order. A probe's callback lets a test act from inside a
 * hook. Errors the engine catches are looked for in the collected log. When a test ends, the scene
 * is cleared and the object store must be empty.
 */
#include <gtest/gtest.h>

#include "engine/log/Log.h"
#include "engine/objects/Kinds.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"

namespace engine {
namespace {

// Shared by every probe, so clones and probes made inside a hook are recorded without any set-up.
std::string s_calls;

class Probe : public Component {
    ENGINE_TYPE(Probe);

public:
    void Awake() override { Note('a'); }
    void OnEnable() override { Note('e'); }
    void Start() override { Note('s'); }
    void Update() override { Note('u'); }
    void LateUpdate() override { Note('l'); }
    void OnDisable() override { Note('d'); }
    void OnDestroy() override { Note('x'); }
    void Hear(std::string text) { s_calls += text; }
    void Poke() { Note('p'); }

    Handle<Probe> other;
    std::vector<Handle<Node>> nodes;
    // Not registered as stored, so a clone starts with 0 here whatever the original holds.
    int runtime = 0;
    // Called after the letter is noted, so the letter stands even if the callback throws or
    // destroys the node.
    std::function<void(char)> onCall;

private:
    void Note(char call) {
        s_calls += call;
        if (onCall) onCall(call);
    }
};
// Clone carries the stored fields over, and the methods can be called by name through SendMessage,
// BroadcastMessage and InvokeLater.
ENGINE_DEFINE(Probe, Component, "Test.Probe") {
    type.Stored("other", &Probe::other)
        .Stored("nodes", &Probe::nodes)
        .Method("Hear", &Probe::Hear)
        .Method("Poke", &Probe::Poke);
}

class Uncopied : public Record {
    ENGINE_TYPE(Uncopied);

public:
    // There is no default constructor, so an empty record can't be made first and filled in later.
    // The clone test needs a record that makes Clone throw.
    explicit Uncopied(int) {}
};
ENGINE_DEFINE(Uncopied, Record, "Test.Uncopied") {}

class Holder : public Component {
    ENGINE_TYPE(Holder);

public:
    std::shared_ptr<Uncopied> record;
};
ENGINE_DEFINE(Holder, Component, "Test.Holder") {
    type.Stored("record", &Holder::record);
}

class SceneTest : public testing::Test {
protected:
    SceneTest() {
        Time::SetClock([this] { return now_; });
        listener_ = Log::AddListener([this](const Log::Message& message) { logged_ += message.text + "\n"; });
        s_calls.clear();
    }
    // The scene is cleared first, while the listener and the clock, which both use this object,
    // are still set: destroying nodes runs hooks, and their errors are logged.
    ~SceneTest() override {
        Frame::Clear();
        Log::RemoveListener(listener_);
        Time::SetClock(nullptr);
        EXPECT_EQ(ObjectStore::Count(), 0u);
    }
    // The clock moves after the frame, so the first frame of a test sees the starting time of 100.
    void Run(int frames = 1, double seconds = 0.1) {
        for (int i = 0; i < frames; ++i) {
            Frame::Run();
            now_ += seconds;
        }
    }
    std::string Calls() { return std::exchange(s_calls, {}); }

    double now_ = 100;
    std::string logged_;
    int listener_;
};

TEST_F(SceneTest, HooksComeInTheirOrderAndOnlyOnAChange) {
    Node* room = Create<Node>("room");
    Node* lamp = Create<Node>("lamp");
    lamp->GetTransform().SetParent(&room->GetTransform());
    lamp->AddComponent<Probe>();
    EXPECT_EQ(Calls(), "ae");
    Run(2);
    EXPECT_EQ(Calls(), "sulul");
    room->SetActive(false);
    // The second call changes nothing, so a single d is noted.
    room->SetActive(false);
    lamp->AddComponent<Probe>();
    EXPECT_EQ(Calls(), "d");
    Run();
    EXPECT_EQ(Calls(), "");
    // The first probe has woken before and is only enabled, e. The second was added while the room
    // was off and wakes now, ae.
    room->SetActive(true);
    EXPECT_EQ(Calls(), "eae");
    lamp->GetComponent<Probe>()->SetEnabled(false);
    Run();
    EXPECT_EQ(Calls(), "dsul");
    // Destroy waits until the frame has run: the enabled probe still gets u and l, then d. Both
    // get x, but the disabled one had its d earlier.
    Destroy(room);
    EXPECT_EQ(Calls(), "");
    Run();
    EXPECT_EQ(Calls(), "uldxx");
}

TEST_F(SceneTest, WhatNeverWokeIsNotToldOfItsEnd) {
    Node* node = Create<Node>();
    // The probe is added to an inactive node, so Awake hasn't run and OnDestroy is left out as
    // well.
    node->SetActive(false);
    node->AddComponent<Probe>();
    DestroyImmediate(node);
    EXPECT_EQ(Calls(), "");
}

TEST_F(SceneTest, AnyHookMayThrowOrDestroyItsOwnNode) {
    for (char hook : {'a', 'e', 's', 'u', 'l', 'd', 'x'}) {
        Node* node = Create<Node>();
        // Inactive at first, so that the callback is in place before Awake and OnEnable run.
        node->SetActive(false);
        Node* neighbour = Create<Node>();
        Probe* watching = neighbour->AddComponent<Probe>();
        Handle<Probe> probe = node->AddComponent<Probe>();
        Handle<Transform> transform = &node->GetTransform();
        probe->onCall = [hook, node](char call) {
            if (call != hook) return;
            DestroyImmediate(node);
            throw Error("broke");
        };
        node->SetActive(true);
        Run(2);
        // The hooks d and x come only with destruction, so in those two rounds the node is still
        // alive here. The callback then destroys a node that is already being destroyed.
        if (probe) DestroyImmediate(node);
        EXPECT_FALSE(probe) << hook;
        EXPECT_FALSE(transform) << hook;
        int updates = 0;
        watching->onCall = [&](char call) { updates += call == 'u'; };
        Run();
        // Exactly one update shows that the loss of the other node made the frame neither skip nor
        // repeat the neighbour.
        EXPECT_EQ(updates, 1) << hook;
        EXPECT_NE(logged_.find("broke"), std::string::npos) << hook;
        logged_.clear();
        DestroyImmediate(neighbour);
    }
}

TEST_F(SceneTest, WhatWakesDuringAFrameStartsBeforeItsOtherHooks) {
    Probe* first = Create<Node>()->AddComponent<Probe>();
    Run();
    first->onCall = [&](char call) {
        if (call != 'u') return;
        first->onCall = nullptr;
        Create<Node>()->AddComponent<Probe>();
    };
    Calls();
    Run();
    // The new probe wakes inside the first one's Update and starts in the same frame. It misses
    // that frame's Update but takes part in LateUpdate.
    EXPECT_EQ(Calls(), "uaesll");
}

TEST_F(SceneTest, HooksOfTheEndCantBringAnythingBack) {
    Node* node = Create<Node>();
    Probe* probe = node->AddComponent<Probe>();
    probe->onCall = [&](char call) {
        if (call == 'd') probe->SetEnabled(false);
        if (call != 'd' && call != 'x') return;
        probe->SetEnabled(true);
        node->SetActive(false);
        node->SetActive(true);
        // This child joins a node that is being destroyed. The object count of 0 below shows that
        // it goes too.
        if (call == 'x') Create<Node>()->GetTransform().SetParent(&node->GetTransform());
    };
    // Destroying the transform destroys its whole node.
    DestroyImmediate(&node->GetTransform());
    EXPECT_EQ(ObjectStore::Count(), 0u);
    EXPECT_EQ(Calls(), "aedx");
    EXPECT_THROW(node->AddComponent<Probe>(), NullReferenceError);
    Node* other = Create<Node>();
    EXPECT_THROW(other->GetTransform().SetParent(&node->GetTransform()), NullReferenceError);
    Run(2);
    EXPECT_EQ(Calls(), "");
}

// The step is counted before the wait, so starting the routine counts one at once and each later
// frame adds another. The counter must outlive the routine.
Routine Count(int* steps, int times) {
    for (int i = 0; i < times; ++i) {
        ++*steps;
        co_await NextFrame();
    }
}
Routine Fail() {
    co_await NextFrame();
    throw Error("routine broke");
}
// Goes through several kinds of wait and leaves a mark after each. An error inside an awaited
// routine comes out at the co_await, where the outer one can catch it.
Routine Mixed(std::string* out, bool* gate) {
    Seconds second(1);
    co_await second;
    *out += "1";
    EndOfFrame end;
    co_await end;
    *out += "2";
    Until open([gate] { return *gate; });
    co_await open;
    *out += "3";
    int steps = 0;
    Routine inner = Count(&steps, 2);
    co_await inner;
    *out += std::to_string(steps);
    Routine failing = Fail();
    try {
        co_await failing;
    } catch (const Error& error) {
        *out += error.what();
    }
}
Routine DestroyAtOnce(Probe* probe, int* after) {
    DestroyImmediate(&probe->GetNode());
    co_await NextFrame();
    ++*after;
}
Routine DestroyOwner(Probe* probe, int* after) {
    co_await NextFrame();
    DestroyImmediate(&probe->GetNode());
    probe->runtime = 5;
    co_await NextFrame();
    ++*after;
}

TEST_F(SceneTest, RoutinesWaitAndEndWithTheirComponent) {
    Node* node = Create<Node>();
    Probe* probe = node->AddComponent<Probe>();
    std::string out;
    bool gate = false;
    Run();
    probe->StartRoutine(Mixed(&out, &gate));
    // Nine frames of 0.1 seconds fall short of the one second wait. Three more get past it and
    // past the end of a frame, then the closed gate holds the routine at "12".
    Run(9);
    EXPECT_EQ(out, "");
    Run(3);
    EXPECT_EQ(out, "12");
    gate = true;
    Run(10);
    EXPECT_EQ(out, "1232routine broke");

    int steps = 0, after = 0;
    int id = probe->StartRoutine(Count(&steps, 100));
    EXPECT_EQ(steps, 1);
    Run(3);
    EXPECT_EQ(steps, 4);
    probe->StopRoutine(id);
    Run(3);
    EXPECT_EQ(steps, 4);
    // No routine awaits this one, so its error goes to the log.
    probe->StartRoutine(Fail());
    // 0.25 seconds are not over within two frames of 0.1, but they are within four.
    probe->InvokeLater("Poke", 0.25);
    Calls();
    Run(2);
    EXPECT_NE(logged_.find("routine broke"), std::string::npos);
    EXPECT_EQ(Calls().find('p'), std::string::npos);
    Run(2);
    EXPECT_NE(Calls().find('p'), std::string::npos);

    probe->StartRoutine(Count(&steps, 100));
    // Count went from 4 to 5 when it started and reaches 6 in the next frame, before this routine
    // destroys the node of both. Neither is resumed after that.
    probe->StartRoutine(DestroyOwner(probe, &after));
    Run(4);
    EXPECT_EQ(after, 0);
    EXPECT_EQ(steps, 6);
    probe = Create<Node>()->AddComponent<Probe>();
    // The owner dies during the first step, while StartRoutine is still running, and the routine
    // must not go on in a later frame.
    probe->StartRoutine(DestroyAtOnce(probe, &after));
    Run(3);
    EXPECT_EQ(after, 0);
}

TEST_F(SceneTest, ClonesPointIntoThemselvesAndWakeWhole) {
    Node* outside = Create<Node>("outside");
    Node* panel = Create<Node>("panel");
    Node* button = Create<Node>("button");
    button->GetTransform().SetParent(&panel->GetTransform());
    button->GetTransform().SetLocalPosition({1, 0, 0});
    Probe* first = panel->AddComponent<Probe>();
    Probe* second = button->AddComponent<Probe>();
    first->other = second;
    first->nodes = {button, outside};
    first->runtime = 3;
    Node* hidden = Create<Node>("hidden");
    hidden->GetTransform().SetParent(&panel->GetTransform());
    hidden->SetActive(false);
    hidden->AddComponent<Probe>();
    Calls();

    // Only the probes of panel and button wake; the copy of hidden stays inactive, so its probe is
    // silent.
    Node* copy = panel->Clone({5, 0, 0}, Quaternion::Euler({0, 90, 0}), &outside->GetTransform());
    EXPECT_EQ(Calls(), "aeae");
    Probe* copied = copy->GetComponent<Probe>();
    EXPECT_EQ(copy->name, "panel");
    // A handle to something inside the cloned tree now points to the copy's own part, while one to
    // the outside keeps its target.
    EXPECT_EQ(&copied->other->GetNode(), &copy->GetTransform().Find("button")->GetNode());
    EXPECT_EQ(copied->nodes[1], outside);
    EXPECT_EQ(copied->runtime, 0);
    // The button's local (1, 0, 0), turned by 90 degrees about y, is (0, 0, -1), and the copy
    // stands at (5, 0, 0).
    EXPECT_LT(Distance(copied->other->GetTransform().Position(), {5, 0, -1}), 1e-5f);
    EXPECT_FALSE(copy->GetTransform().Find("hidden")->GetNode().ActiveSelf());

    panel->AddComponent<Holder>()->record = std::make_shared<Uncopied>(1);
    std::size_t count = ObjectStore::Count();
    EXPECT_THROW(panel->Clone(), Error);
    // An unchanged count means that a clone that fails leaves no half made objects behind.
    EXPECT_EQ(ObjectStore::Count(), count);
}

TEST_F(SceneTest, NodesAreFoundByNamePathTagAndKind) {
    Node* game = Create<Node>("Game");
    game->tag = "Game";
    Node* a = Create<Node>("a");
    Node* b = Create<Node>("b");
    a->GetTransform().SetParent(&game->GetTransform());
    b->GetTransform().SetParent(&a->GetTransform());
    b->AddComponent<Probe>();
    EXPECT_EQ(Node::Find("a/b"), b);
    EXPECT_EQ(Node::Find("/Game/a/b"), b);
    EXPECT_EQ(Node::Find("b/a"), nullptr);
    EXPECT_EQ(Node::FindWithTag("Game"), game);
    EXPECT_EQ(game->GetComponentInChildren<Probe>(), b->GetComponent<Probe>());
    a->SetActive(false);
    // b itself is still switched on, but an inactive parent hides it from the search.
    EXPECT_EQ(Node::Find("a/b"), nullptr);
    EXPECT_EQ(game->GetComponentInChildren<Probe>(), nullptr);
    EXPECT_EQ(game->GetComponentsInChildren<Probe>(true).size(), 1u);
    EXPECT_EQ(b->GetComponentInParent<Transform>(true)->Name(), "b");

    Calls();
    // Messages reach b although a is still inactive. Hear takes a text, so the 7 is refused and
    // logged, while Poke takes nothing and is called without its argument.
    game->BroadcastMessage("Hear", "hello");
    game->BroadcastMessage("Hear", 7);
    b->SendMessage("Poke", "not taken");
    b->SendMessage("Nothing");
    EXPECT_EQ(Calls(), "hellop");
    EXPECT_NE(logged_.find("Hear"), std::string::npos);
}

TEST_F(SceneTest, TransformsKeepTheirPlaceAndTellOfChanges) {
    Transform& parent = Create<Node>()->GetTransform();
    Transform& child = Create<Node>()->GetTransform();
    Transform& leaf = Create<Node>()->GetTransform();
    leaf.SetParent(&child);
    parent.SetPosition({1, 2, 3});
    parent.SetEulerAngles({0, 90, 0});
    parent.SetLocalScale({2, 2, 2});
    child.SetPosition({4, 5, 6});
    child.SetParent(&parent);
    EXPECT_LT(Distance(child.Position(), {4, 5, 6}), 1e-5f);
    EXPECT_LT(Distance(child.LossyScale(), kOne), 1e-5f);
    // leaf hangs below child and child below parent, so this would close a ring.
    EXPECT_THROW(parent.SetParent(&leaf), ArgumentError);

    leaf.ClearChanged();
    child.ClearChanged();
    // Writing the same value still counts as a change, and it is passed down to the grandchild.
    parent.SetLocalPosition(parent.LocalPosition());
    EXPECT_TRUE(leaf.HasChanged());
    leaf.ClearChanged();
    parent.SetLocalPosition({});
    EXPECT_TRUE(leaf.HasChanged());
    Vector3 before = leaf.Position();
    // The move follows the parent's own axes: turned by 90 degrees about y, its z points along the
    // world's x. Its scale of 2 doesn't stretch the step.
    parent.Translate({0, 0, 1});
    EXPECT_LT(Distance(leaf.Position() - before, kRight), 1e-5f);
}

TEST_F(SceneTest, AStepMayEndTheServiceOfTheNextOne) {
    struct Service {
        int id = Frame::AddStep(Phase::Update, {this, &Service::Step}, 1);
        std::vector<int> steps{0};
        ~Service() { Frame::RemoveStep(id); }
        void Step() { ++steps[0]; }
    };
    auto service = std::make_unique<Service>();
    // Runs before the service's step, which has the higher order 1, and destroys the service in
    // mid-frame. The frame must pass over the step just removed, or it would call into freed
    // memory.
    int id = Frame::AddStep(Phase::Update, [&] { service = nullptr; });
    Run();
    Frame::RemoveStep(id);
}

TEST_F(SceneTest, FastFramesShowFewerPictures) {
    int pictures = 0;
    const int step = Frame::AddStep(Phase::Cameras, [&] { ++pictures; });
    Run(1, 1);
    Frame::SetPictureRate(4);
    // Ten frames of 0.1 seconds make one second, so a rate of 4 lets four of them draw. A rate of
    // 0 lifts the limit.
    Run(10);
    EXPECT_EQ(pictures, 1 + 4);
    Frame::SetPictureRate(0);
    Run(10);
    EXPECT_EQ(pictures, 1 + 4 + 10);
    Frame::RemoveStep(step);
}

TEST_F(SceneTest, StepsEventsAndScaledTimeFollowTheFrame) {
    std::string order;
    // Added first but with the higher order 5, so it runs second, and it runs even though the step
    // before it throws.
    int late = Frame::AddStep(
        Phase::Update, [&] { order += "2"; }, 5);
    int early = Frame::AddStep(Phase::Update, [&] {
        order += "1";
        throw Error("step broke");
    });
    int listener = Frame::AddListener([&](Frame::Event event, bool value) {
        if (event == Frame::Event::Pause) order += value ? "P" : "p";
    });
    Run();
    Frame::Send(Frame::Event::Pause, true);
    EXPECT_EQ(order, "12P");
    EXPECT_NE(logged_.find("step broke"), std::string::npos);
    Frame::RemoveStep(late);
    Frame::RemoveStep(early);
    Frame::RemoveListener(listener);

    double before = Time::Now(), real = Time::UnscaledNow();
    // A scale of 0 stops Now, while UnscaledNow goes on by five frames of 0.1 seconds.
    Time::SetTimeScale(0);
    Run(5);
    EXPECT_EQ(Time::Now(), before);
    Time::SetTimeScale(1);
    EXPECT_NEAR(Time::UnscaledNow() - real, 0.5, 1e-9);
}

}  // namespace
}  // namespace engine
