/*
 * Tests how a PrefabBinder finds parts of a template by number, including parts of templates
 * inside it. Bind fills the lists of variables first; SetIsPrefabRoot(true) then makes the outer
 * binder answer for them. A nested part's key is the outer number times 100 plus its own. Parts
 * added at run time get keys from a range of their own, between CustomVarIdBegin and
 * CustomVarIdEnd.
 */
#include <gmock/gmock.h>

#include "core/parallel/Waiting.h"
#include "engine/scene/Frame.h"
#include "resource/components/TreeWriter.h"
#include "resource/components/Types.h"
#include "resource/template/Templates.h"
#include "ui/binding/PrefabBinder.h"
#include "ui/binding/Types.h"

namespace ui {
namespace {

using engine::Node;
using testing::ElementsAre;
using testing::HasSubstr;

// Empty, as the tests need just a component with a type name to bind and to add.
class Bell : public engine::Component {
    ENGINE_TYPE(Bell);
};
ENGINE_DEFINE(Bell, engine::Component, "Test.Tower.Bell") {}

/// A tower with a bell (1) and a stair (2), which is a template of its own: a lamp (1) and a step (2).
class PrefabBinderTest : public testing::Test {
protected:
    PrefabBinderTest() {
        RegisterBindingTypes();
        // Called for its effect alone: the type has to be known before the binder looks for it by
        // name.
        engine::TypeOf<Bell>();
        bell = &Add(*tower, "bell");
        stair = &Add(*tower, "stair");
        lamp = &Add(*stair, "lamp");
        bell->AddComponent<Bell>();
        binder = tower->AddComponent<PrefabBinder>();
        inner = stair->AddComponent<PrefabBinder>();
        Bind(*binder, 1, *bell, "Test.Tower.Bell");
        Bind(*binder, 2, *stair, "Core.PrefabBinder.PrefabBinder");
        Bind(*inner, 1, *lamp, "GameObject");
        // A binder may name its own node; the type decides that 202 gives the Transform and not
        // the node.
        Bind(*inner, 2, *stair, "Transform");
        // Empties the log of what setting up has written, so that each test compares its own lines
        // alone.
        log.Take();
    }
    ~PrefabBinderTest() override { engine::Frame::Clear(); }

    static Node& Add(Node& parent, const char* name) {
        Node* node = engine::Create<Node>(name);
        node->GetTransform().SetParent(&parent.GetTransform());
        return *node;
    }
    // Writes straight into the list and checks nothing, so a test can also bind a number twice.
    // The tests call it before SetIsPrefabRoot(true).
    static void Bind(PrefabBinder& binder, int id, Node& node, const char* type) {
        auto variable = std::make_shared<PrefabVariable>();
        variable->Id = id;
        variable->gObj = &node;
        variable->TypeName = type;
        binder.Variables.push_back(variable);
    }

    core::LogLines log;
    Node *tower = engine::Create<Node>("tower"), *bell, *stair, *lamp;
    PrefabBinder *binder, *inner;
};

TEST_F(PrefabBinderTest, PartsOfPartsHaveTheKeysOfBoth) {
    binder->SetIsPrefabRoot(true);
    EXPECT_EQ(binder->GetComponent(1), bell->GetComponent<Bell>());
    EXPECT_EQ(binder->GetComponent(2), inner);
    // 201 is part 2, the stair, and in it part 1. Bound as "GameObject", it gives the node itself.
    EXPECT_EQ(binder->GetComponent(201), lamp);
    EXPECT_EQ(binder->GetComponent(202), &stair->GetTransform());
    EXPECT_EQ(binder->GetBoundObject(202), stair);
    // Counts one level: the bell and the stair here, and the stair's two parts below.
    EXPECT_EQ(binder->CountVariables(), 2);
    EXPECT_EQ(binder->CountVariables(2), 2);
    // Two digits for each level, read from the right: 5, 03, 07.
    EXPECT_THAT(PrefabBinder::SplitVarId(50307), ElementsAre(5, 3, 7));

    // False asks without a complaint in the log.
    EXPECT_EQ(binder->GetComponent(9, false), nullptr);
    EXPECT_THAT(log.Take(), ElementsAre());
    EXPECT_EQ(binder->GetComponent(9), nullptr);
    EXPECT_THAT(log.Take(), ElementsAre("gameobject : tower,  find error bind variable id : 9"));

    // Ends the keys of nested parts along with its own.
    binder->Destory();
    EXPECT_EQ(binder->GetBoundObject(201, false), nullptr);
}

TEST_F(PrefabBinderTest, TheFirstOfTwoWithTheSameNumberStays) {
    Bind(*binder, 1, *lamp, "GameObject");
    Bind(*binder, 3, *tower, "Core.PrefabBinder.PrefabBinder");  // itself
    binder->SetIsPrefabRoot(true);
    EXPECT_EQ(binder->GetBoundObject(1), bell);
    EXPECT_EQ(binder->GetComponent(3), binder);
    // A binder that is its own part can be reached under 3, but isn't opened again below it, where
    // 301, 30301 and so on would have no end.
    EXPECT_EQ(binder->GetComponent(301, false), nullptr);
}

TEST_F(PrefabBinderTest, FurtherPartsAreAddedWhileItRuns) {
    // Before the binder is a root, adding fails with 0 and a log line.
    EXPECT_EQ(binder->FindComponent(lamp, "Test.Tower.Bell", true), 0);
    EXPECT_THAT(log.Take(), ElementsAre("PrefabBinder can not AddComponent Test.Tower.Bell tower"));
    binder->SetIsPrefabRoot(true);
    // The last argument allows adding. Without it a component that isn't there gives 0; with it
    // the lamp gets its Bell, and asking again gives the same key, not a second Bell.
    EXPECT_EQ(binder->FindComponent(lamp, "Test.Tower.Bell", false), 0);
    EXPECT_EQ(binder->FindComponent(lamp, "Test.Tower.Bell", true), 990001);
    EXPECT_EQ(binder->FindComponent(lamp, "Test.Tower.Bell", true), 990001);
    EXPECT_TRUE(lamp->GetComponent<Bell>());

    const int key = binder->CreateSubComponent(*lamp, "Test.Tower.Bell");
    EXPECT_EQ(key, 990002);
    EXPECT_EQ(binder->GetBoundObject(key)->name, "__nTest.Tower.Bell");
    // A type that isn't known gives 0 and must not leave an empty node behind, so the lamp still
    // has one child.
    EXPECT_EQ(binder->CreateSubComponent(*lamp, "Test.Tower.Cannon"), 0);
    EXPECT_EQ(lamp->GetTransform().ChildCount(), 1);

    // The last argument ends the node at once, which is why the child is gone in the same frame.
    binder->DestroyComponent(key, true, true);
    EXPECT_EQ(binder->GetBoundObject(key, false), nullptr);
    EXPECT_EQ(lamp->GetTransform().ChildCount(), 0);
}

TEST_F(PrefabBinderTest, KeysOfEndedPartsComeAgain) {
    // Taken on purpose, so that the next new part gets the very last key and the numbering has to
    // start over.
    Bind(*binder, PrefabBinder::CustomVarIdEnd - 2, *bell, "GameObject");  // the last key but one
    binder->SetIsPrefabRoot(true);
    binder->PopulateNestedBinder(2);
    const int last =
        binder->FindComponent(stair->Clone(&tower->GetTransform()), "Core.PrefabBinder.PrefabBinder", true);
    EXPECT_EQ(last, PrefabBinder::CustomVarIdEnd - 1);
    EXPECT_TRUE(binder->GetBoundObject(last * 100 + 1));
    binder->DestroyComponent(last, true, false);  // at the frame's end, and the parts below it too

    // Numbering goes on from the beginning of the range.
    EXPECT_EQ(binder->CreateSubComponent(*lamp, "Test.Tower.Bell"), PrefabBinder::CustomVarIdBegin + 1);
    EXPECT_EQ(binder->CreateSubComponent(*lamp, "Test.Tower.Bell"), PrefabBinder::CustomVarIdBegin + 2);
    // No frame has run since the part was ended, yet the keys below it are gone already.
    EXPECT_EQ(binder->GetBoundObject(last * 100 + 1, false), nullptr);
    EXPECT_EQ(binder->GetBoundObject(PrefabBinder::CustomVarIdEnd - 2), bell);
}

TEST_F(PrefabBinderTest, ACopyOfAPartHasItsOwnParts) {
    binder->SetIsPrefabRoot(true);
    // The stair's own parts are looked up before it is cloned, so the copy must not hand out the
    // original's lamp.
    binder->PopulateNestedBinder(2);
    Node* copy = stair->Clone(&tower->GetTransform());
    const int key = binder->FindComponent(copy, "Core.PrefabBinder.PrefabBinder", true);
    EXPECT_EQ(key, 990001);
    // The same rule with a larger number: 990001 * 100 + 1 = 99000101.
    EXPECT_EQ(binder->GetBoundObject(key * 100 + 1), &copy->GetTransform().Child(0)->GetNode());
}

TEST_F(PrefabBinderTest, StoredTemplatesKeepTheirNumbers) {
    resource::RegisterComponentTypes();
    // Writes the tower before its binder has become a root, so the bindings go through storage as
    // plain variables.
    const auto stored = resource::TreeWriter::Write(*tower, [](const engine::Object&) { return -1; });
    const auto resource = resource::LoadTemplate(stored);
    Node* copy = resource::ToNode(resource->CreateInstance());
    ASSERT_TRUE(copy);
    auto* loaded = copy->GetComponent<PrefabBinder>();
    ASSERT_TRUE(loaded);
    loaded->SetIsPrefabRoot(true);
    EXPECT_EQ(loaded->GetBoundObject(201)->name, "lamp");
    // The lamp has to be the one inside the copy: a reference to the tower's own lamp would have
    // the right name too.
    EXPECT_TRUE(loaded->GetBoundObject(201)->GetTransform().IsChildOf(copy->GetTransform()));
    resource->Destroy();
}

}  // namespace
}  // namespace ui
