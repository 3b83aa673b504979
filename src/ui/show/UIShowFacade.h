#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Routine.h"
#include "ui/event/UIEventListener.h"
#include "ui/panel/UIRoot.h"
#include "ui/show/UIEdgeAnimator.h"
#include "ui/show/UIPanelInstance.h"
#include "ui/sprite/UISprite.h"

namespace ui {

/// Has the game's windows on the screen, on named layers of one interface.
///
/// A window is an instance of a template, named by its find-id. It is opened on a layer, above all that is open there,
/// and can be hidden, shown again and closed. What follows from the windows that are open is worked out anew after
/// each such step: which lies above which, the sprite that dims everything below the topmost masked window, whether
/// the world is drawn, and which parts of the main screen have slid out.
///
/// The interface itself is the template "uiroot". Its top has a UIRoot, and somewhere below it are
/// - a camera with a UICamera
/// - a node with a panel for each layer: "upalertlayer", "effectlayer", "msglayer", "tiplayer", "alertlayer",
///   "storylayer", "mainlayer", "photographlayer", "npctalklayer", "defaultlayer", "headlayer", "miracleuieffectlayer",
///   "photohidelayer", "dragdroplayer" (or a UIDragDropRoot) and "hidelayer"
/// - "joysticklayer", and "reduceDWLayer": a panel whose first child is the sprite that dims
/// - in "effectlayer" the nodes "screenTween", which fades the screen, and "globalCollider", which catches all touches
/// - in "alertlayer" the node "eventLayer" with a widget "coliderWidget": it catches the taps beside a window
/// - in "photohidelayer" the nodes "leftAdaptNode" and "rightAdaptNode"
/// - the parts of the main screen, see UIEdgeAnimator
///
/// Main thread only.
class UIShowFacade : public std::enable_shared_from_this<UIShowFacade> {
public:
    using Node = engine::Node;
    using Transform = engine::Transform;
    using View = std::shared_ptr<UIPanelInstance>;

    /// The layers, each at its depth. DragDrop and HidePool hold no windows.
    enum Layer : int {
        UpAlert = -1,
        Effect = 0,
        Msg = 1,
        Tip = 2,
        Alert = 3,
        Story = 4,
        MainUI = 5,
        Photograph = 6,
        NpcTalkUI = 7,
        DefaultUI = 8,
        Head = 9,
        MiracleUIEffect = 10,
        PhotoHide = 11,
        DragDrop = 12,
        HidePool = 14,
    };

    /// The one that scripts use.
    static UIShowFacade& Inst() { return *Shared(); }
    static const std::shared_ptr<UIShowFacade>& Shared();

    // ---- The interface ----

    /// Loads it. The scripts' callback hears when it stands, in a later frame.
    void InitRoot(int callback);
    /// Null until then, as are all of these.
    engine::Handle<UIRoot> uirootComponent;
    std::shared_ptr<UIEdgeAnimator> panelTween;
    /// The same, but throws until then.
    UIEdgeAnimator& Edges() const;
    engine::Handle<Node> screenTween, globalCollider, leftAdaptNode, rightAdaptNode;

    int rootManualWidth() const { return uirootComponent->manualWidth; }
    int rootManualHeight() const { return uirootComponent->manualHeight; }
    engine::Vector3 GetUIRootPosition() const { return uirootComponent->GetTransform().Position(); }
    static void SetUICameraLocalPosition(engine::Vector3 position);

    // ---- Windows ----

    /// On top of its layer. A tap beside it, if a callback is given, is told to the scripts while it shows.
    void OpenView(int uid, int findId, const UIPanelSettings& settings, int alertClickCallback = 0, bool onTop = false);
    /// Keeps its place in the layer.
    void HideView(int findId);
    void ReShowView(int findId);
    /// With `hideOnly` the scripts aren't told that it can be destroyed. Throws for a window that was never opened.
    void CloseView(int findId, bool hideOnly = false, bool skipPop = false);
    void SetPanelToTopDepth(int findId);
    void CancelAlertClick();
    /// Its instance ends.
    void DestoryComp(int findId);
    /// None for a window that was never opened.
    View FindView(int findId) const;
    /// The window whose node this is, or that it lies in. -1 outside all windows.
    int GetUIParentIdByObj(const Node* object, bool includeSelf) const;
    /// 0 where the object is missing.
    int GetUIParentId(int findId, int index, bool includeSelf) const;

    /// Whether things are dimmed, and whether the last masked window changed that.
    bool GetCurMaskState() const { return maskActive_; }
    bool GetMaskChangeState() const { return maskChanged_; }
    /// A window covers all of it, so that only water and models are drawn.
    bool IsWorldHidden() const { return isWorldHidden_; }
    /// Works out anew what follows from the open windows. What it is told besides doesn't matter.
    void DealMaskOrDefaultLayerVisible(const View& view, bool shown);

    /// Windows that only moved away when they closed.
    void RegistFakeCloseUI(const View& view);
    bool RemoveFakeCloseUI(int findId);

    // ---- Depths ----

    void SetChildDepth(int findId, int childFindId);
    void SetChildDepthByOffset(int findId, int childFindId, int offset);
    void ChangeDepthValue(int findId, int index, int offset);
    /// The next free one.
    int GetLayerMaxDepth(int layer) const;
    std::string GetAllMaxDepth(int layer) const;
    /// 0 for a node without a panel.
    static int GetObjRootPanelDepth(int findId);

    // ---- Layers ----

    /// The base depths. Scripts see the table itself.
    const std::shared_ptr<std::map<int, int>>& LayerDepth() const { return layerDepths_; }
    /// Null where there is none.
    Transform* GetLayer(int layer) const;
    int GetLayerByTf(const Transform* node) const;
    /// Moved out of sight and back, or made invisible, or switched.
    void SetLayerVisible(int layer, bool visible, bool byMove = true, bool byAlpha = false);
    void LayerIsShowInCamera(int layer, bool shown, const std::vector<int>& others = {});
    void GameObjectIsShowInCamera(int findId, bool shown);
    void SetHideLayerEnable(bool enabled);
    void SetRockerVisible(bool visible);

    // ---- Things on layers. An index of 0 is the instance's top node, and -1 too where that is said. ----

    void SetHeadPanelParent(int findId, bool hidden);
    void SetParentToLayer(int findId, int index, int layer);  ///< -1 too
    struct Slot {
        int layer = DefaultUI;
        std::string direction = "Default";
        bool refresh = false, keepPosition = false;
        int depth = 0;  ///< of the layer's own panel, with `refresh`
    };
    void SetParentTran(int findId, int index, const Slot& slot);
    void HideGameObject(int findId, int index);
    void SetBoxColliderThrough(int findId, int index, bool through);
    void SetFullScreenColliderMask(int findId, int index, bool shown);

    // ---- The whole screen ----

    void ScreenFadeIn(float seconds);
    void ScreenFadeOut(float seconds);
    void ShowGlobalCollider();
    void HideGlobalCollider();

    // ---- The screen's shape: the scale of the interface, and its edges without the notch ----

    bool CanOpAnchors() const;
    void MoveAnchors();
    void ResetAdaptNode();
    void ResetScreenInitInfo();
    void SetUseNotchView();
    void UpdateAnchorsWhenFocus();

private:
    void OnRootLoaded(Node* root);
    void FindLayers(Transform& root);
    void SetUpEventLayer();
    Transform& NeedLayer(int layer) const;
    Node* FindNode(int findId, int index, bool minusOneIsRoot) const;

    /// Into the list of its layer, above all others.
    void PutOnTop(const View& view);
    void Appear(const View& view);
    void ShowPending();
    engine::Routine ShowLater();
    void Leave(UIPanelInstance& view);
    /// The windows of the layer lie above each other as in the list.
    void Stack(int layer, const UIPanelInstance& newcomer);
    /// Dim sprite, world and edge groups, from the list of open windows. `cause` is what came or went.
    void Derive(const UIPanelInstance& cause);
    void DeriveAlertClick();
    void DeriveMask(const UIPanelInstance& cause);
    void DeriveWorld();
    void DeriveEdges(const UIPanelInstance& cause);

    void OnAlertClick(Node* object, int id);
    void OnAlertPress(Node* object, bool pressed, int id);
    void FitEventLayer();
    void ApplyPixelAdapt();
    void Fade(float from, float to, float seconds);

    int rootCallback_ = 0, alertClickCallback_ = 0;
    std::map<int, engine::Handle<Transform>> layerNodes_;
    std::shared_ptr<std::map<int, int>> layerDepths_ = std::make_shared<std::map<int, int>>();
    std::map<int, View> openViews_;                ///< all that were opened, until their instances end
    std::map<int, std::vector<View>> layerViews_;  ///< those that are open; the last one lies on top
    std::map<int, View> fakeClosed_;
    std::vector<View> pending_;  ///< they show with the next frame
    View alertView_;             ///< beside which a tap is told

    engine::Handle<Node> joystickLayer_, eventLayer_;
    engine::Handle<UIPanel> maskPanel_;
    engine::Handle<UISprite> maskSprite_;
    engine::Handle<UIWidget> eventCollider_;
    engine::Handle<UIEventListener> eventListener_;
    bool maskActive_ = false, maskChanged_ = false, isWorldHidden_ = false;
};

}  // namespace ui
