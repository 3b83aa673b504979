#pragma once

#include <memory>
#include <string>

#include "engine/scene/Node.h"

namespace ui {

class UIPanel;

/// How a window is placed, shown and closed.
struct UIPanelSettings {
    int layer = 1;       ///< one of UIShowFacade's
    int anchorMode = 0;  ///< see AnchorMode
    float offsetX = 0, offsetY = 0;
    bool useLocalPosition = false;
    bool useMask = false;               ///< all that lies below it is dimmed
    std::string direction = "Default";  ///< the edge group that it belongs to, such as "Left"
    bool playOpenTween = true;          ///< one that hides the main screen pops in and out
    bool hideScene = true;              ///< a masked window of the layer MainUI: the world isn't drawn
    bool activeOnShow = true;
    /// Off, closing only moves it away, and it is there at once when it is opened again within three minutes.
    bool deactivateOnClose = true;
    bool hidesMainUI = false;  ///< the main screen's edge groups slide out
    float maskAlpha = 0.5f;
    int tweenAnimIndex = -1;  ///< the edge group that stays all the same, 1 to 15; -1 for none
};

/// One window on the screen: the top node of a template's instance, with its place and its depths.
///
/// UIShowFacade makes one for each window that is opened, and keeps it until the instance goes. Main thread only.
class UIPanelInstance : public UIPanelSettings, public std::enable_shared_from_this<UIPanelInstance> {
public:
    using Node = engine::Node;
    using Transform = engine::Transform;

    /// Puts the node on its layer, above its base depth and invisible until Show.
    UIPanelInstance(Node& object, Transform& layerRoot, int uid, int findId, int layerBaseDepth,
                    const UIPanelSettings& settings);

    const int uid;     ///< by which scripts know the window
    const int findId;  ///< of the instance
    const int layerBaseDepth;
    engine::Handle<Node> obj;
    engine::Handle<Transform> layerRoot;
    engine::Handle<Transform> showParent;  ///< the node of its edge group

    /// What became of it.
    bool isOpen = false;      ///< it is in the list of its layer
    bool isHidden = false;    ///< hidden, and still open
    bool quietClose = false;  ///< the scripts aren't told when it has popped out
    bool highDepthOffset = false;

    bool IsShown() const { return isOpen && !isHidden && obj; }

    // ---- Depths of its panels ----

    int depth() const { return depth_; }        ///< the lowest
    int maxDepth() const { return maxDepth_; }  ///< the highest
    /// Finds the highest anew: rows and guides bring panels of their own, and take them away.
    int MeasureDepth();
    /// They keep their order and come to lie a little above `base`.
    void SetPanelDepth(int base);
    /// Puts the panels of something else above them.
    void SetChildDepth(Node& child);
    /// All at one depth, counted from that of the node's own panel. Throws where it has none.
    void SetChildDepthByOffset(Node& child, int offset);
    /// Moves a panel with all panels below it. Those of guides go 50 further.
    void ChangeDepthValue(UIPanel* panel, int offset);

    // ---- On and off the screen ----

    /// Where it belongs, as it was closed or moved.
    void Appear();
    void Show();
    /// Puts it below the node of its edge group.
    void PlaceOnLayer();
    void CloseView();
    /// Moves it in from below and fades it in.
    void PopIn();
    /// Closes it once it has faded out, and then tells the scripts unless `quietClose` is set.
    void PopOut();
    void CancelPopOut();
    /// Lets go of the node.
    void Destory();

private:
    void Place();
    void Pop(bool in);
    void EndPop();
    void OnPoppedOut();
    void FakeClose();
    void CancelFakeClose();
    void OnFakeCloseEnded();

    int depth_ = 0, maxDepth_ = 0, rootDepth_ = 0;
    engine::Vector3 position_, home_;  ///< as it was placed; where it stands while it pops
    float savedAlpha_ = 1;
    int fakeCloseTimer_ = -1, popTimer_ = -1;
    bool isPoppedOut_ = false, isParked_ = false;
};

}  // namespace ui
