#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "script/calls/CallsFixture.h"
#include "script/calls/LuaSceneBehaviour.h"

namespace script {
namespace {

using engine::Node;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

class LuaSceneBehaviourTest : public CallsFixture {
protected:
    LuaSceneBehaviourTest() {
        Run("LuaEngineBridge = nil"
            " function Make(name, ...) local t = {} for _, key in ipairs({...}) do"
            " t[key] = function(...) note(name, key, select('#', ...)) end end return t end");
    }
    ~LuaSceneBehaviourTest() override { engine::Frame::Clear(); }

    static LuaSceneBehaviour* Bind(Node* node, const std::string& table) {
        auto* behaviour = node->AddComponent<LuaSceneBehaviour>();
        behaviour->SetLuaObj(ScriptTable(LuaEngineBridge::Instance->lua()->DoString("return " + table)));
        return behaviour;
    }
};

TEST_F(LuaSceneBehaviourTest, TheTableHearsOfTheNodesLife) {
    Node* node = engine::Create<Node>("npc");
    Bind(node, "Make('npc', 'Awake', 'Start', 'Update', 'LateUpdate', 'OnEnable', 'OnDisable', 'OnDestroy')");
    EXPECT_EQ(Notes(), "npc Awake 0");
    engine::Frame::Run();
    EXPECT_EQ(Notes(), "npc Start 0\nnpc Update 0\nnpc LateUpdate 0");
    node->SetActive(false);
    node->SetActive(true);
    engine::DestroyImmediate(node);
    EXPECT_EQ(Notes(), "npc OnDisable 0\nnpc OnEnable 0\nnpc OnDisable 0\nnpc OnDestroy 0");
}

TEST_F(LuaSceneBehaviourTest, ATreeEndsWhole) {
    Node* parent = engine::Create<Node>("parent");
    Node* child = engine::Create<Node>("child");
    child->SetActive(false);
    child->GetTransform().SetParent(&parent->GetTransform());
    Bind(parent, "{OnDestroy = function() note('parent') error('at the end') end}");
    LuaSceneBehaviour* below = Bind(child, "Make('child', 'Update', 'OnDestroy')");
    engine::DestroyImmediate(parent->GetComponent<LuaSceneBehaviour>());
    EXPECT_EQ(Notes(), "parent\nchild OnDestroy 0");
    EXPECT_FALSE(below->LuaObj());
    Bind(child, "Make('inactive', 'OnDestroy')");
    engine::DestroyImmediate(parent);
    EXPECT_EQ(Notes(), "inactive OnDestroy 0");
    EXPECT_THAT(log.Take(), Contains(HasSubstr("at the end")));
}

TEST_F(LuaSceneBehaviourTest, ASecondTableTakesOver) {
    Node* node = engine::Create<Node>("npc");
    LuaSceneBehaviour* behaviour = Bind(node, "Make('first', 'Update', 'LateUpdate')");
    behaviour->SetLuaObj(ScriptTable(LuaEngineBridge::Instance->lua()->DoString("return Make('second', 'Update')")));
    EXPECT_THAT(log.Take(), ElementsAre("重复设置 table"));
    engine::Frame::Run();
    EXPECT_EQ(Notes(), "second Update 0");
}

}  // namespace
}  // namespace script
