/*
 * Builds a stand-alone interface in code, with the named layers and moving parts that the show
 * facade works on, and opens simple windows in it. The constructor registers the tree as a
 * resource, has the facade load it and waits until it is there. After that a test makes windows,
 * hands their ids to the facade and lets time pass. Frames and client timers have to advance
 * together, since opening and closing depend on both. Every window made is noted by id and
 * destroyed at the end.
 */
#pragma once

#include "client/events/TimerManager.h"
#include "client/global/GameGlobal.h"
#include "engine/render/Camera.h"
#include "ui/controls/UIDragDropItem.h"
#include "ui/input/UICamera.h"
#include "ui/panel/UIPanel.h"
#include "ui/show/Types.h"
#include "ui/show/UIShowFacade.h"
#include "ui/templates/Windows.h"
#include "ui/triggers/UIPlayTween.h"
#include "ui/tween/Tweens.h"

namespace ui {

/// The interface "uiroot" on a screen of 1280 by 720, on which windows can be opened.
class Screens : public Windows {
protected:
    Screens() {
        RegisterShowTypes();
        for (const engine::Type* type :
             {&engine::TypeOf<UIRoot>(), &engine::TypeOf<UIPanel>(), &engine::TypeOf<UISprite>(),
              &engine::TypeOf<UIWidget>(), &engine::TypeOf<UIPlayTween>(), &engine::TypeOf<TweenPosition>(),
              &engine::TypeOf<UICamera>(), &engine::TypeOf<engine::Camera>(), &engine::TypeOf<UIDragDropRoot>(),
              &engine::TypeOf<UIEventListener>()})
            EXPECT_TRUE(type);
        // The timer, the screen size and the resource have to be set before InitRoot, which loads
        // "uiroot" by way of BuildRoot. The root may turn up some frames later, hence the wait.
        client::GameGlobal::SystemTimer = std::make_shared<client::SystemTimerBridge>();
        client::GameGlobal::ScreenSize = {1280, 720};
        AddWindow("uiroot", &BuildRoot);
        show.InitRoot(1);
        EXPECT_TRUE(FramesUntil([this] { return static_cast<bool>(show.uirootComponent); }));
        Run();
    }
    ~Screens() override {
        for (int findId : opened) UIResFacade::Instance->DestroyObject(findId);
        // These are globals and would otherwise be carried into the next test.
        resource::UIWidgetResource::uiroot = nullptr;
        client::GameGlobal::SystemTimer = nullptr;
    }

    static void BuildRoot(engine::Node& root) {
        root.AddComponent<UIRoot>()->scalingStyle = ScalingStyle::eConstrained;
        engine::Node& eye = AddNode(root, "camera");
        auto* camera = eye.AddComponent<engine::Camera>();
        camera->cullingMask = 1 << 5;
        camera->orthographic = true;
        camera->orthographicSize = 1;
        camera->nearClipPlane = -10;
        eye.AddComponent<UICamera>();
        const auto layer = [&](const char* name) -> engine::Node& {
            engine::Node& node = AddNode(root, name);
            node.AddComponent<UIPanel>();
            return node;
        };
        // Each part can slide up by 500 within 0.2 seconds, but stays at 0 until it is told to
        // play. A test can therefore tell from y alone whether a part is out.
        const auto parts = [](engine::Node& above, std::initializer_list<const char*> names) {
            for (const char* name : names) {
                engine::Node& part = AddNode(above, name);
                auto* tween = part.AddComponent<TweenPosition>();
                tween->to = {0, 500, 0};
                tween->duration = 0.2f;
                tween->SetEnabled(false);
                part.AddComponent<UIPlayTween>()->trigger = AnimationTrigger::eNonAuto;
            }
        };
        for (const char* name : {"upalertlayer", "msglayer", "tiplayer", "storylayer", "photographlayer", "headlayer",
                                 "miracleuieffectlayer", "hidelayer", "joysticklayer"})
            layer(name);
        layer("dragdroplayer").AddComponent<UIDragDropRoot>();
        // With those of the next two layers these make 5 + 9 + 1 = 15 parts, the number a test
        // expects when all are out.
        parts(layer("mainlayer"), {"leftTran", "rightTran", "upTran", "downTran", "downTran2"});
        parts(layer("defaultlayer"), {"leftTran", "rightTran", "rightTran2", "rightTran3", "upTran", "downTran",
                                      "downTran2", "downTran3", "expbarTran"});
        parts(layer("npctalklayer"), {"rightTran"});
        AddNode(AddNode(layer("alertlayer"), "eventLayer"), "coliderWidget").AddComponent<UIWidget>();
        engine::Node& effects = layer("effectlayer");
        AddNode(effects, "screenTween");
        AddNode(effects, "globalCollider");
        AddNode(layer("reduceDWLayer"), "sprite").AddComponent<UISprite>();
        engine::Node& photos = layer("photohidelayer");
        AddNode(photos, "leftAdaptNode");
        AddNode(photos, "rightAdaptNode");
    }

    /// An instance of a window with two panels, 0 and 3.
    int MakeWindow(const std::string& name) {
        // The template is added once for each name; later calls only make another instance. An id
        // stays in opened even if the test destroys that window itself, so the destructor then
        // passes it on again.
        if (!UIResFacade::HasResByPath(name, false))
            AddWindow(name, [](engine::Node& top) {
                top.AddComponent<UIPanel>();
                AddNode(top, "list").AddComponent<UIPanel>()->SetDepth(3);
            });
        opened.push_back(Open(name));
        return opened.back();
    }
    /// Frames in which the client's timers run too.
    void Wait(double seconds) {
        // Time goes in steps of 0.05 with one frame each: Wait(0.1) takes two, and a slide of 0.2
        // seconds needs about four.
        for (double passed = 0; passed < seconds; passed += 0.05) {
            now += 0.05;
            client::GameGlobal::SystemTimer->SingletonUpdate(0, 0.05f);
            client::TimerManager::Instance->SingletonUpdate(0, 0.05f);
            Run();
        }
    }
    // The id has to belong to a window that still exists, as the result is dereferenced.
    static engine::Node& NodeOf(int findId) { return *UIResFacade::Instance->GetObjByFindId(findId); }
    bool IsSeen(int findId) {
        // Being active isn't enough: a window that was just opened is transparent until the next
        // frame.
        return NodeOf(findId).ActiveInHierarchy() && NodeOf(findId).GetComponent<UIPanel>()->GetAlpha() > 0.5f;
    }
    // BuildRoot puts this node right under the root, but it is looked up below the PhotoHide
    // layer, so this works only once the facade has set up the interface.
    engine::Node& Mask() { return show.GetLayer(UIShowFacade::PhotoHide)->Find("reduceDWLayer")->GetNode(); }

    UIShowFacade& show = *UIShowFacade::Instance;
    std::vector<int> opened;
};

}  // namespace ui
