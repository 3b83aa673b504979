/*
 * Loads window templates through UIResFacade, makes objects from them and checks when both go
 * away. ShapeLoad loads a set of templates and reports a uid to its callback in a later frame;
 * GetNewFindId then makes an object and returns the number by which it is found. A template stays
 * while a load or an object uses it, and for a waiting time afterwards. DestroyObject and
 * ExeDestroyResourcesByUid give up these two kinds of use. The tests also look at the log and at
 * the list of files asked for.
 */
#include <gmock/gmock.h>

#include "core/questions/TemplateProxy.h"
#include "ui/templates/PrefabBinderUtil.h"
#include "ui/templates/Windows.h"

namespace ui {
namespace {

using engine::Node;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

class ResFacadeTest : public Windows {
protected:
    ResFacadeTest() {
        for (const char* name : {"book", "bell", "lamp"})
            AddWindow(name, [](Node& top) {
                Node& title = AddNode(top, "title");
                Bind(*top.AddComponent<PrefabBinder>(), 1, title, "GameObject");
            });
    }
    // Counts in the resource manager, one layer below the facade, which may let go of a template
    // earlier.
    int LoadedCount() { return resources->GetManager(resource::ResType::eUIPanelResource)->GetLoadedCount(); }
    UIResFacade& facade() { return *UIResFacade::Instance; }
};

TEST_F(ResFacadeTest, AWindowsPartsAreFoundByNumbers) {
    // The window was added as "book": case doesn't matter in names.
    const int findId = Open("Book");
    auto& templates = core::Ask<core::TemplateProxy>();
    EXPECT_TRUE(templates.HasBinder(findId));
    Node* top = templates.GetRoot(findId);
    ASSERT_TRUE(top);
    EXPECT_EQ(templates.GetBoundNode(findId, 1), &top->GetTransform().Child(0)->GetNode());
    // A component number of -1 stands for the window's top node.
    EXPECT_EQ(facade().GetObjByFindIdAndComponentID(findId, -1), top);
    EXPECT_EQ(PrefabBinderUtil::GetResNameByFatherId(findId), top->name);
    EXPECT_EQ(manager->GetUIObjectNums(), 1);

    EXPECT_TRUE(facade().DestroyObject(findId));
    EXPECT_FALSE(facade().DestroyObject(findId));
    const int second = Open("book");
    // The object is destroyed without the facade knowing. DestroyObject still has to clear what is
    // recorded under its number, or the count below wouldn't reach 0.
    engine::DestroyImmediate(facade().GetObjByFindId(second));  // with its parent
    facade().DestroyObject(second);
    Run();
    EXPECT_FALSE(templates.HasBinder(findId));
    EXPECT_EQ(manager->GetUIObjectNums(), 0);
    // Drops earlier messages, so that the check below sees only what the lookup of a destroyed
    // number writes.
    log.Take();
    EXPECT_EQ(PrefabBinderUtil::GetBinderByFindId(findId, 0, true), nullptr);
    EXPECT_THAT(log.Take(), Contains(HasSubstr("已经销毁了还在访问 fatherId:" + std::to_string(findId))));
}

TEST_F(ResFacadeTest, ATemplateWithoutUsersGoesAfterItsTime) {
    int uid = 0;
    facade().ShapeLoad({"book"}, [&](int given) { uid = given; });
    ASSERT_TRUE(FramesUntil([&] { return uid != 0; }));
    const int findId = facade().GetNewFindId("book");
    ASSERT_TRUE(facade().GetObjByFindId(findId));
    // Gives up the load's hold on the template, and the next line its last object. From then on
    // the waiting time runs.
    facade().ExeDestroyResourcesByUid(uid, true);
    facade().DestroyObject(findId);

    Pass(29);
    EXPECT_TRUE(facade().IsResLoaded("book"));
    // Empties the list so that the check below proves that the second object came from the kept
    // template, without another request for the file.
    resource::s_asked.clear();
    EXPECT_GT(facade().GetNewFindId("book"), findId);
    // While it has an object, the template stays well beyond its waiting time.
    Pass(60);
    EXPECT_TRUE(facade().IsResLoaded("book"));
    // Numbers are given in sequence, so this is the second object.
    facade().DestroyObject(findId + 1);
    Pass(31);
    EXPECT_FALSE(facade().IsResLoaded("book"));
    EXPECT_THAT(resource::s_asked, ElementsAre());
    // The file under the template goes later than the template itself, after further frames.
    Frame(31);
    Frame(31);
    EXPECT_EQ(LoadedCount(), 0);
}

TEST_F(ResFacadeTest, ScriptsUnloadOnlyWhatNobodyUses) {
    const int findId = Open("book");
    // The window still has an object, so this call must leave it alone. Repeated below without an
    // object, it mustn't prevent the window from being opened again.
    UIObjectBridgeManager::DestroyUIByName("book", true);
    EXPECT_TRUE(facade().GetObjByFindId(findId));
    facade().DestroyObject(findId);
    UIObjectBridgeManager::DestroyUIByName("book", true);
    EXPECT_TRUE(facade().GetObjByFindId(Open("book")));
}

TEST_F(ResFacadeTest, LoadsOfTheSameTemplateShareItsFile) {
    std::vector<std::string> told;
    facade().ShapeLoad({"book", "bell"}, [&](int) { told.push_back("both"); });
    facade().ShapeLoad({"bell"}, [&](int) {
        told.push_back("bell");
        // Starts a load from within the callback of another, so the facade must cope with new
        // requests while it is reporting finished ones.
        facade().ShapeLoad({"bell"}, [&](int) { told.push_back("again"); });
    });
    ASSERT_TRUE(FramesUntil([&] { return told.size() == 3; }));
    // Three loads name "bell" and one names "book", but each file is asked for once.
    EXPECT_EQ(resource::s_asked.size(), 2u);
    EXPECT_THAT(told, Contains("again"));
}

TEST_F(ResFacadeTest, ACancelledLoadLeavesNothingAndIsNoObstacle) {
    bool isTold = false;
    const LoadCallBack callback = [&](int) { isTold = true; };
    facade().ShapeLoad({"book", "bell"}, callback);
    // A load is cancelled by the callback it was started with. Its files still arrive; the
    // callback is not called, and without users the templates go after the waiting time.
    facade().UnloadShapeLoad(callback);
    ASSERT_TRUE(FramesUntil([&] { return facade().IsResLoaded("book") && facade().IsResLoaded("bell"); }));
    EXPECT_FALSE(isTold);
    Pass(31);
    EXPECT_FALSE(facade().IsResLoaded("book"));

    facade().ShapeLoad({"book"}, callback);
    EXPECT_TRUE(FramesUntil([&] { return isTold; }));
}

TEST_F(ResFacadeTest, AMissingFileFailsItsLoadAlone) {
    AddRow("ghost", 110'000'000);
    std::string told;
    // The text is captured by value, as the parameter is gone by the time the callback runs.
    const auto tell = [&](std::string text) { return [&, text](int) { told += text; }; };
    facade().ShapeLoad({"ghost", "lamp"}, tell("all"), false, tell("failed"));
    ASSERT_TRUE(FramesUntil([&] { return !told.empty(); }));
    // This name isn't even listed, so the load fails at once, within the call: no frame passes
    // before the check.
    facade().ShapeLoad({"nobody knows it"}, tell("all"), false, tell(" again"));
    EXPECT_EQ(told, "failed again");
    EXPECT_GT(Open("lamp"), 0);
    EXPECT_EQ(facade().GetNewFindId("ghost"), -1);
}

TEST_F(ResFacadeTest, ANodeOfTheSceneCanHaveAFindId) {
    Node* node = engine::Create<Node>("cliff");
    // The node is entered under its own number, written as text, in place of a template's name.
    const int findId = facade().CreateCellByGameObject(node);
    EXPECT_EQ(facade().GetObjByFindId(findId), node);
    EXPECT_TRUE(facade().IsResLoaded(std::to_string(findId)));
    facade().DestoryStoryObject(findId);
    EXPECT_FALSE(facade().IsResLoaded(std::to_string(findId)));
    // Only the number is forgotten. The node belongs to the scene and lives on.
    EXPECT_EQ(node->name, "cliff");
}

}  // namespace
}  // namespace ui
