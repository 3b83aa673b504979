#include <gmock/gmock.h>

#include "bindings/ui/Component.h"
#include "core/questions/TemplateProxy.h"
#include "engine/log/Error.h"
#include "engine/scene/Node.h"
#include "script/binder/ScriptFixture.h"

using testing::HasSubstr;

namespace bindings {
namespace {

class Dial : public engine::Component {
    ENGINE_TYPE(Dial);

public:
    enum class Style : std::uint8_t { Round, Square };
    float value = 0;
    Style style = Style::Round;
    engine::Color color;
    engine::Vector3 place;
    std::optional<std::string> title;
    std::string said;
    ui::EventDelegates onTurn;

    int Turn(int steps, bool fast) { return steps * (fast ? 2 : 1); }
    // Folds the arguments into one string, so that reading said shows whether each arrived in its
    // place; of the vector and the colour only the last component is kept, enough to reveal a
    // shifted list.
    void Say(const std::string& text, engine::Vector2 at, const engine::Color& in, int times) {
        said = text + " " + std::to_string(at.y) + " " + std::to_string(in.a) + " " + std::to_string(times);
    }
    const std::string& Said() const { return said; }
};
ENGINE_DEFINE(Dial, engine::Component, "componentTest.Dial") {}

struct Tween {
    engine::Color from, to;
    float delay = 0;
    // Leaves the target red and the duration in the node's name, where a test can read them, and
    // hands out the one shared tween, on which the caller can still set the delay.
    static Tween* Begin(engine::Node& node, float duration, engine::Color to) {
        node.name = "fades to " + std::to_string(to.r) + " in " + std::to_string(duration);
        return &last;
    }
    static Tween last;
};
Tween Tween::last;

/// One instance with the find-id 7, whose node "root" has a Dial under the index 3.
class Templates : public core::TemplateProxy {
public:
    bool HasBinder(int findId) override { return findId == 7; }
    // Whatever type is asked for, the answer is a Dial, which is how the Transform bridge comes to
    // meet a component of the wrong type.
    engine::Object* GetComponent(int findId, int index, bool) override {
        engine::Node* node = GetBoundNode(findId, index, true);
        return node ? node->GetComponent<Dial>() : nullptr;
    }
    // Knows index 3 only; the root is left to GetRoot.
    engine::Node* GetBoundNode(int findId, int index, bool) override {
        return HasBinder(findId) && index == 3 ? dial : nullptr;
    }
    engine::Node* GetRoot(int findId) override { return HasBinder(findId) ? root : nullptr; }

    engine::Node *root = engine::Create<engine::Node>("root"), *dial = engine::Create<engine::Node>("dial");

private:
    // Declared after the nodes, so it is constructed once they exist and destroyed before the
    // other members.
    core::Provided<core::TemplateProxy> provided_{*this};
};

class ComponentTest : public script::ScriptFixture {
protected:
    ComponentTest() {
        templates.dial->AddComponent<Dial>();
        script::Binder binder;
        using D = Component<Dial>;
        auto c = binder.cls<D>("componentTest.DialBridge");
        c.ctor();
        c.fn("GetValue", D::Get<&Dial::value>).fn("SetValue", D::Set<&Dial::value>);
        c.fn("GetStyle", D::Get<&Dial::style>).fn("SetStyle", D::Set<&Dial::style>);
        c.fn("GetColor", D::Get<&Dial::color>).fn("SetColor", D::Set<&Dial::color>);
        c.fn("GetPlace", D::Get<&Dial::place>).fn("SetPlace", D::Set<&Dial::place>);
        // Only the setter is bound with kQuiet: SetTitle on the unknown find-id 8 logs nothing,
        // while the other bindings report it.
        c.fn("GetTitle", D::Get<&Dial::title>).fn("SetTitle", D::Set<&Dial::title, kQuiet>);
        // The extra true stands in for an omitted fast: Turn with 4 steps gives 8, and 4 when the
        // script passes false.
        c.fn("Turn", D::Call<&Dial::Turn>, true).fn("Say", D::Call<&Dial::Say>).fn("Said", D::Call<&Dial::Said>);
        c.fn("AddTurn", D::AddHandler<&Dial::onTurn>).fn("RemoveTurn", D::RemoveHandler<&Dial::onTurn>);
        c.fn("Begin", Loose<&BeginTween<Tween>>);
        // A missing component under a known find-id gives false, but an unknown find-id is still
        // an error.
        c.fn("Find", [](int findId, int index) { return D::Find(findId, index, kQuietWithoutComponent) != nullptr; });
        binder.cls<Component<engine::Transform>>("componentTest.TransformBridge")
            .fn("GetName",
                [](int findId, int index) { return ui::NeedPart(findId, index, ui::PartRules::kWidget).name; })
            .fn("CountChildren", Component<engine::Transform>::Call<&engine::Transform::ChildCount>);
        // The classes have to be in the state before the next line can look them up by name.
        state->AddClasses();
        state->DoString("D, T = componentTest.DialBridge, componentTest.TransformBridge");
    }

    // As a member it is ready before the constructor body runs, which adds the Dial to its node.
    Templates templates;
};

TEST_F(ComponentTest, MembersAreReadWrittenAndCalled) {
    // Vectors are passed as separate numbers, colours as a list, whose fifth entry is ignored: the
    // alpha read back is 0.5, not 9.
    state->DoString(
        "D.SetValue(7, 3, 2.5) D.SetStyle(7, 3, 1) D.SetColor(7, 3, {0, 0, 0, 0.5, 9}) D.SetPlace(7, 3, 1, 2, 3)"
        " D.SetTitle(7, 3, 'lamp') D.Say(7, 3, 'hi', 1, 2, {0, 0, 0, 4}, 5)");
    EXPECT_EQ(Eval("D.GetValue(7, 3), D.GetStyle(7, 3), D.GetColor(7, 3).a, D.GetPlace(7, 3).z, D.GetTitle(7, 3)"),
              "2.5,1,0.5,3,lamp");
    EXPECT_EQ(Eval("D.Turn(7, 3, 4), D.Turn(7, 3, 4, false), D.Said(7, 3)"), "8,4,hi 2.000000 4.000000 5");
    state->DoString("D.SetTitle(7, 3, nil)");
    EXPECT_EQ(Eval("D.GetTitle(7, 3), tostring(D.new())"), "nil,componentTest.DialBridge");
    EXPECT_EQ(log, "");
}

TEST_F(ComponentTest, EventsReachTheFirstCallbackUntilItIsRemoved) {
    Dial& dial = *templates.dial->GetComponent<Dial>();
    // The second callback is dropped while one is attached, so 11 stays. Removing with the id 0
    // clears it nonetheless.
    state->DoString("D.AddTurn(7, 3, 11) D.AddTurn(7, 3, 12)");
    ASSERT_EQ(dial.onTurn.size(), 1u);
    EXPECT_EQ(dial.onTurn[0]->m_userID, 11);
    state->DoString("D.RemoveTurn(7, 3, 0)");
    EXPECT_TRUE(dial.onTurn.empty());
}

TEST_F(ComponentTest, TweensStartOnNodes) {
    // Index 0 means the root. Index 9 has no node, and under the known find-id 7 that call is
    // skipped quietly, so the name still shows red 1 and not 5; under find-id 8 the same index is
    // reported.
    state->DoString("D.Begin(7, 0, 2, {0, 0, 0, 0}, {1, 0, 0, 0}, 3) D.Begin(7, 9, 2, {0, 0, 0, 0}, {5, 0, 0, 0}, 3)");
    EXPECT_EQ(templates.root->name, "fades to 1.000000 in 2.000000");
    EXPECT_EQ(Tween::last.delay, 3);
    EXPECT_EQ(log, "");
    state->DoString("D.Begin(8, 9, 2, {0, 0, 0, 0}, {1, 0, 0, 0}, 3)");
    EXPECT_THAT(log, HasSubstr("find-id 8 has no node at 9"));
}

TEST_F(ComponentTest, WhatIsMissingFailsOrKeepsQuiet) {
    // An empty logged text means that nothing may be logged. SetColor on find-id 8 complains about
    // the short list, so arguments are converted before the component is looked up. For GetName, 0
    // and -1 both lead to the root, while -2 fails.
    const struct {
        const char *call, *result, *logged;
    } cases[] = {
        {"D.GetValue(8, 3)", "", "find-id 8 has no Dial at 3"},
        {"D.GetValue(7, 4)", "", "find-id 7 has no Dial at 4"},
        {"D.SetTitle(8, 3, 'x')", "", ""},
        {"D.Find(7, 4)", "false", ""},
        {"D.Find(8, 4)", "", "find-id 8 has no Dial at 4"},
        {"D.SetColor(8, 3, {1, 1, 1})", "", "a list of 4 numbers is needed, got 3"},
        {"D.SetColor(7, 3, nil)", "", "none was used as a list of numbers"},
        {"T.GetName(7, 0), T.GetName(7, -1), T.GetName(7, 3)", "root,root,dial", ""},
        {"T.GetName(7, -2)", "", "find-id 7 has no node at -2"},
        {"T.CountChildren(7, 3)", "", "has no Transform at 3: part 3 of window root is no Transform, but a Dial"},
        {"T.GetName(8, 0)", "", "no instance of a template with the find-id 8"},
    };
    for (const auto& [call, result, logged] : cases) {
        EXPECT_EQ(Eval(call), result) << call;
        EXPECT_THAT(log, HasSubstr(logged)) << call;
        // HasSubstr with an empty text matches any log, so silence needs this check of its own. It
        // also relies on each case starting with an empty log.
        EXPECT_EQ(log.empty(), !*logged) << log;
    }
}

}  // namespace
}  // namespace bindings
