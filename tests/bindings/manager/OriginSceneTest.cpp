/*
 * Loads login scenes from asset bundles by script and follows them through choosing roles,
 * unloading and loading again. The bundles hold a dummy byte; a loader registered for them builds
 * the nodes in code, so the bundle path is real while the content stays small. Callbacks to Lua
 * end up in the global string told, which Told() flushes, returns and empties, and frames are run
 * by hand between request and check. The Lua bridge, the render settings and the open flag of the
 * world's picture are shared by the whole process, so the fixture sets up and clears what it can.
 * A separate test checks the scrolling scenery without any bundle.
 */
#include <filesystem>

#include "bindings/BindingsFixture.h"
#include "bindings/manager/ManagerBindings.h"
#include "bridge/origin/OriginSceneManager.h"
#include "bridge/origin/SceneData.h"
#include "bridge/origin/SceneParts.h"
#include "bridge/origin/Types.h"
#include "client/config/BuildConfig.h"
#include "core/parallel/Waiting.h"
#include "engine/bundle/BundleLoad.h"
#include "engine/bundle/BundleWriter.h"
#include "engine/bundle/Scenes.h"
#include "engine/host/Application.h"
#include "engine/motion/AnimatorController.h"
#include "engine/render/RenderSettings.h"
#include "engine/scene/Frame.h"
#include "render/camera/RenderSystemManager.h"
#include "script/calls/LuaCallbackQueue.h"
#include "script/state/LuaEngineBridge.h"

namespace bindings {
namespace {

using bridge::ActionController;
using bridge::OriginSceneManager;
using engine::Node;
using engine::StoredAsset;

/// A scene with two keepers, 1 and 2, and its surroundings.
engine::Object* LoadScene(const StoredAsset& asset) {
    Node* scene = engine::Create<Node>(asset.name);
    scene->GetTransform().SetParent(&engine::TemplateRoot());
    const auto add = [&](const char* name, Node* parent) {
        Node* node = engine::Create<Node>(name);
        node->GetTransform().SetParent(&parent->GetTransform(), false);
        return node;
    };
    // The name decides what is built: "harbour_data" gives a node with nothing but SceneData and a
    // fog density of 0.5, "harbour" goes on to the keepers below.
    if (asset.name.ends_with("_data")) {
        scene->AddComponent<bridge::SceneData>()->_fogDensity = 0.5f;
        return scene;
    }
    auto* roles = scene->AddComponent<ActionController>();
    roles->createPlayerGo = add("new roles", scene);
    roles->chosePlayerGo = add("roles", scene);
    for (int key : {1, 2}) {
        const auto role = std::make_shared<bridge::OriginSceneActionVO>();
        role->key = key;
        // The temporary string lives until the end of the whole statement, so the pointer from
        // c_str() holds while add uses it. Both keepers hang below createPlayerGo; chosePlayerGo
        // stays without children.
        role->animator = add(("keeper " + std::to_string(key)).c_str(), roles->createPlayerGo.Get())
                             ->AddComponent<engine::Animator>();
        role->RoleAttackAnim = "wave";
        roles->actionVOList.push_back(role);
    }
    return scene;
}

class OriginScene : public BindingsFixture {
protected:
    OriginScene() {
        bridge::RegisterOriginTypes();
        // Store() writes its assets under this same kind; if the two texts differed, LoadScene
        // would not be picked for them.
        engine::RegisterAssetLoader("scene of the test", &LoadScene);
        // Bundles left by an earlier run would let the first load succeed, and the test starts
        // from a scene that cannot be found.
        std::filesystem::remove_all(Folder());
        script::LuaEngineBridge::Instance = std::make_shared<script::LuaEngineBridge>();
        Bind({BindOriginScene});
        // LuaCallBackMgr stands in for the scripts' callback table. A key with "Buffer" in it gets
        // a table on first use and keeps it, so numbers written there can be read later. Other
        // keys give a function that adds its own name and the first number of
        // CallOnTouchDic_intBuffer0 to told, as in "CallOnFinishedDic 5;".
        state->DoString(
            "O, told = luaBridge.manager.OriginSceneBridgeManager, ''"
            " LuaCallBackMgr = setmetatable({}, {__index = function(self, key)"
            "   if key:find('Buffer') then self[key] = {} return self[key] end"
            "   return function() told = told .. key .. ' ' .. tostring(self.CallOnTouchDic_intBuffer0[1]) .. ';' end"
            " end})");
        // The bridge takes over the state in which O and told were just defined, and Run() talks
        // to that one. The move leaves the fixture's pointer null, so the next line puts a fresh
        // state there.
        script::LuaEngineBridge::Instance->SetLua(std::shared_ptr<script::LuaState>(std::move(state)));
        state = std::make_unique<script::LuaState>();
        world.InitSingleton();
        // Drops whatever the setup has queued, so that a test sees its own callbacks alone.
        Told();
    }
    // This body runs before the members are destroyed, so the scripts, the nodes and the bundle
    // loading end while world still exists.
    ~OriginScene() override {
        script::LuaEngineBridge::Instance.reset();
        engine::Frame::Clear();
        engine::BundleLoad::Stop();
    }

    static std::string Folder() { return client::BuildConfig::GetWritePath() + "/scenes/"; }
    // The content "x" is not read by LoadScene, which goes by the name. "harbour" becomes
    // harbour_v0.assetbundle in Folder().
    static void Store(const std::string& name) {
        engine::BundleWriter bundle;
        bundle.Add(name, "scene of the test", "x");
        bundle.Write(Folder() + name + "_v0.assetbundle");
    }
    static std::string Run(const std::string& code) {
        return script::LuaEngineBridge::Instance->lua()->DoString(code).AsText();
    }
    // Callbacks wait in a queue until they are flushed; reading told without that would miss them.
    // Since the string is emptied as it is read, a second call in a row gives "" unless something
    // new has come.
    static std::string Told() {
        script::LuaCallbackQueue::Flush();
        return Run("local t = told told = '' return t");
    }
    template <class Condition>
    static bool FramesUntil(Condition holds) {
        // Runs a frame before each look, so holds sees what that frame has done.
        return core::Until([&] { return engine::Frame::Run(), holds(); });
    }

    render::RenderSystemManager world;
    core::LogLines lines;
};

TEST_F(OriginScene, PlayersChooseTheirRolesInIt) {
    Run("O.LoadScene('harbour', 5)");
    EXPECT_THAT(lines.Take(), testing::Contains(testing::HasSubstr("Not Inited")));
    Node* root = engine::Create<Node>("Game");
    core::Ask<client::OriginScene>().Init(*root);

    // Nothing is there: the callback comes all the same, and the world's picture stays.
    Run("O.LoadScene('harbour', 5)");
    std::string told;
    // Told() empties what it returns, so the text that ends the waiting is kept in told for the
    // check after it.
    ASSERT_TRUE(FramesUntil([&] { return !(told = Told()).empty(); }));
    EXPECT_EQ(told, "CallOnFinishedDic 5;");
    EXPECT_TRUE(render::RenderSystemManager::RenderOpen);
    EXPECT_THAT(lines.Take(), testing::Contains(testing::HasSubstr("加载场景资源失败：")));

    // What is asked for before the scene is there counts when it is. One load at a time.
    Store("harbour");
    Store("harbour_data");
    // While harbour is on its way, bay is turned down with a log line that names harbour, and
    // UnloadScene finds no name to unload yet. Neither stops the first load.
    Run("O.InitShowCreateRole(8, 9) O.LoadScene('harbour', 6) O.LoadScene('bay', 7) O.UnloadScene()");
    auto& manager = *OriginSceneManager::Instance;
    ASSERT_TRUE(FramesUntil([&] { return !(told = Told()).empty(); }));
    ASSERT_TRUE(manager.GetActionController());
    EXPECT_EQ(manager.GetActionController()->currRootType, ActionController::eCreateRole);
    EXPECT_FALSE(render::RenderSystemManager::RenderOpen);
    EXPECT_EQ(engine::RenderSettings::Get().fogDensity, 0.5f);
    const std::vector<std::string> log = lines.Take();
    EXPECT_THAT(log, testing::Contains(testing::HasSubstr("已经有场景：harbour")));
    EXPECT_THAT(log, testing::Contains("要卸载的场景名字为空！"));

    // Names the keepers that are visible. ActiveInHierarchy also counts hidden parents, so a
    // keeper below a hidden root is not listed.
    const auto shown = [&] {
        std::string names;
        for (const auto& role : manager.GetActionController()->actionVOList)
            if (role->animator->GetNode().ActiveInHierarchy()) names += role->animator->GetNode().name + ";";
        return names;
    };
    EXPECT_EQ(shown(), "");
    // Choosing 2 twice must leave it visible, and 99 belongs to no role, so nobody is shown after
    // it. The first entry is written as a std::pair to fix the type for the others.
    for (const auto& [key, names] : {std::pair{1, "keeper 1;"}, {2, "keeper 2;"}, {2, "keeper 2;"}, {99, ""}}) {
        Run("O.Select(" + std::to_string(key) + ")");
        engine::Frame::Run();
        engine::Frame::Run();
        EXPECT_EQ(shown(), names) << key;
    }
    // The 9 is the second number given to InitShowCreateRole. Four choices, an unknown one among
    // them, lead to one call.
    EXPECT_EQ(Told(), "CallStringDelegateList 9;");
    Run("O.Select(1) O.PlayRoleAnima('wave') O.PlayCameraAnima('wave') O.SetIntState(3, 'mood') O.InitSubPackage('')"
        " O.SetChosePlayerShow()");
    EXPECT_EQ(manager.GetActionController()->currRootType, ActionController::eChooseRole);

    // Without it nothing does anything, and another one can come. While it goes, nobody hears that it is there.
    Run("O.UnloadScene() O.LoadScene('harbour', 7)");
    ASSERT_TRUE(FramesUntil([&] { return !manager.HasScene(); }));
    // The 7 of the load requested right behind the unload is missing here on purpose: that request
    // ends without a callback.
    EXPECT_EQ(Told(), "");
    EXPECT_TRUE(render::RenderSystemManager::RenderOpen);
    EXPECT_NE(engine::RenderSettings::Get().fogDensity, 0.5f) << "the world has its own fog back";
    EXPECT_EQ(engine::Scenes::Find("harbour"), nullptr);
    // Both the bundle of the scene and that of its data must be gone; one that is still held would
    // be counted.
    EXPECT_EQ(engine::FindObjects<engine::AssetBundle>().size(), 0u);
    Run("O.Select(1) O.PlayRoleAnima('wave') O.UnloadScene()");
    EXPECT_THAT(lines.Take(), testing::Contains("要卸载的场景名字为空！"));
    // No "bay_data" is stored, so this also shows that a scene comes up without its surroundings.
    Store("bay");
    Run("O.LoadScene('bay', 4)");
    EXPECT_TRUE(FramesUntil([&] { return manager.HasScene(); }));
}

TEST_F(OriginScene, SceneryScrollsWithoutEnd) {
    for (const char* name : {"firScene", "secScene"}) engine::Create<Node>(name);
    Node::Find("secScene")->GetTransform().SetPosition({0, 0, 10});
    // Both strips must exist and stand in place before this component is added: it finds them
    // itself and takes len from their distance along z, 10 - 0 = 10.
    auto* strips = engine::Create<Node>("strips")->AddComponent<bridge::LoginSceneCtrl>();
    EXPECT_EQ(strips->len, 10);
    // -11 lies beyond -len. The next frame puts the strip at exactly 10, not at -11 + 2 * 10 = 9,
    // so the extra unit is not carried over.
    strips->firScene->GetTransform().SetPosition({0, 0, -11});
    engine::Frame::Run();
    EXPECT_EQ(strips->firScene->GetTransform().Position().z, 10);
}

}  // namespace
}  // namespace bindings
