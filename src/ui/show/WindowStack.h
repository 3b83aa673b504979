#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Routine.h"
#include "ui/show/ScreenAnchors.h"
#include "ui/show/UIEdgeAnimator.h"
#include "ui/show/UIPanelInstance.h"
#include "ui/sprite/UISprite.h"

namespace ui {

/// The windows that are open, and what follows from them: which lies above which, the sprite that dims all below the
/// topmost masked one, whether the world is drawn, and which parts of the main screen have slid out. All that is worked
/// out anew after each change. Part of UIShowFacade.
class WindowStack : public ScreenAnchors, public std::enable_shared_from_this<WindowStack> {
public:
    using View = std::shared_ptr<UIPanelInstance>;

    /// Null until the interface stands.
    std::shared_ptr<UIEdgeAnimator> panelTween;
    /// The same, but throws until then.
    UIEdgeAnimator& Edges() const;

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
    /// Throws ArgumentError instead.
    View NeedView(int findId) const;
    /// The window whose node this is, or that it lies in. -1 outside all windows.
    int GetUIParentIdByObj(const Node* object, bool includeSelf) const;
    /// 0 where the object is missing.
    int GetUIParentId(int findId, int index, bool includeSelf) const;
    void GameObjectIsShowInCamera(int findId, bool shown);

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

    // ---- The screen's edges ----

    bool CanOpAnchors() const;
    void UpdateAnchorsWhenFocus();

protected:
    /// What was open in an interface before this one went with it.
    void ForgetWindows();

    engine::Handle<Node> eventLayer_;
    engine::Handle<UIPanel> maskPanel_;
    engine::Handle<UISprite> maskSprite_;

private:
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

    std::map<int, View> openViews_;                ///< all that were opened, until their instances end
    std::map<int, std::vector<View>> layerViews_;  ///< those that are open; the last one lies on top
    std::map<int, View> fakeClosed_;
    std::vector<View> pending_;  ///< they show with the next frame
    View alertView_;             ///< beside which a tap is told
    int alertClickCallback_ = 0;
    bool maskActive_ = false, maskChanged_ = false, isWorldHidden_ = false;
};

}  // namespace ui
