#pragma once

#include "core/objects/OnDemand.h"
#include "ui/show/WindowStack.h"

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
///
/// It is made of three classes, one on the other: UILayers, ScreenAnchors and WindowStack.
class UIShowFacade : public WindowStack {
public:
    /// The one that scripts use.
    static constexpr core::OnDemand<UIShowFacade> Instance{};

    /// Loads the interface. The scripts' callback hears when it stands, in a later frame.
    void InitRoot(int callback);
    static void SetUICameraLocalPosition(engine::Vector3 position);
    void SetRockerVisible(bool visible);

    // ---- Things on layers. PartRules says which index means the instance's top node. ----

    void SetHeadPanelParent(int findId, bool hidden);
    void SetParentToLayer(int findId, int index, int layer);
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

    /// Null until the interface stands.
    engine::Handle<Node> screenTween, globalCollider;
    void ScreenFadeIn(float seconds);
    void ScreenFadeOut(float seconds);
    void ShowGlobalCollider();
    void HideGlobalCollider();

private:
    void OnRootLoaded(Node* root);
    void SetUpEventLayer();
    void Fade(float from, float to, float seconds);

    int rootCallback_ = 0;
    engine::Handle<Node> joystickLayer_;
};

}  // namespace ui
