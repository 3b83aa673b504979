/*
 * Finds or builds the place where new interface parts go, and moves a given transform there. A
 * root is looked for first, then a panel on the layer, and only when neither serves is a new root
 * made. A root without a panel gets a camera along with it. The transform's whole tree is then put
 * below the panel, unless the panel already lies in that tree.
 */
#include "ui/panel/CreateUI.h"

#include <algorithm>

#include "engine/render/Camera.h"
#include "engine/scene/Node.h"
#include "engine/sound/AudioSource.h"
#include "ui/base/UIQuestions.h"
#include "ui/widget/UIRoot.h"

namespace ui::UITools {
namespace {

using engine::Camera;
using engine::Node;
using engine::Transform;

constexpr engine::Color kGrey{0.5f, 0.5f, 0.5f, 1};

UIRoot* FindRoot(const Transform* transform, int layer) {
    // A root above the transform wins whatever its layer; the layer only decides among the listed
    // ones.
    if (UIRoot* above = transform ? transform->GetNode().GetComponentInParent<UIRoot>() : nullptr) return above;
    for (UIRoot* root : UIRoot::list())
        if (root->GetNode().layer == layer) return root;
    return nullptr;
}

UIRoot* MakeRoot(bool advanced3D, int layer) {
    Node* node = engine::Create<Node>(advanced3D ? "UI Root (3D)" : "UI Root");
    // A number outside 0 to 31 has no bit in a camera's mask, so the node keeps the layer it was
    // made with.
    if (layer >= 0 && layer < 32) node->layer = layer;
    UIRoot* root = node->AddComponent<UIRoot>();
    root->scalingStyle = advanced3D ? ScalingStyle::eConstrained : ScalingStyle::eFlexible;
    root->UpdateScale();
    return root;
}

/// Draws what lies on the root's layer after all others, which draw it no longer.
void AddCamera(UIRoot& root, bool advanced3D) {
    // For layer 5 the mask is 32. That bit is taken from the other cameras, so that the layer
    // isn't drawn twice.
    int mask = 1 << root.GetNode().layer;
    // Starting at -1 gives the first camera depth 0; beside cameras at 0 and 3, the new one gets
    // 4.
    float depth = -1;
    bool clears = true;
    for (Camera* camera : Camera::All()) {
        // Stays true only while no other camera fills the background. If one does, the new camera
        // clears depth alone and keeps the picture beneath it.
        clears &=
            camera->clearFlags != engine::ClearFlags::SolidColor && camera->clearFlags != engine::ClearFlags::Skybox;
        depth = std::max(depth, camera->depth);
        camera->cullingMask &= ~mask;
    }
    Node* node = engine::Create<Node>("Camera");
    node->layer = root.GetNode().layer;
    node->GetTransform().SetParent(&root.GetTransform(), false);
    Camera* camera = node->AddComponent<Camera>();
    camera->depth = depth + 1;
    camera->clearFlags = clears ? engine::ClearFlags::SolidColor : engine::ClearFlags::Depth;
    camera->background = kGrey;
    camera->cullingMask = mask;
    if (advanced3D) {
        camera->nearClipPlane = 0.1f;
        camera->farClipPlane = 4;
        node->GetTransform().SetLocalPosition({0, 0, -700});
    } else {
        camera->orthographic = true;
        camera->orthographicSize = 1;
        camera->nearClipPlane = -10;
        camera->farClipPlane = 10;
    }
    core::Ask<UICameras>().Add(*node);
    // Sound needs a listener, but a second one beside an active one would be too many.
    if (engine::FindActiveComponents<engine::AudioListener>().empty()) node->AddComponent<engine::AudioListener>();
}

void SetLayer(Node& node, int layer) {
    node.layer = layer;
    for (Transform* child : node.GetTransform().Children()) SetLayer(child->GetNode(), layer);
}

void PutBelow(Transform& transform, UIPanel& panel) {
    transform.SetParent(&panel.GetTransform(), false);
    transform.SetLocalScale(engine::kOne);
}

}  // namespace

UIPanel* CreateUI(Transform* transform, bool advanced3D, int layer) {
    UIRoot* root = FindRoot(transform, layer);
    // Without a root, a panel on the layer is enough. Here the transform itself is moved, not the
    // top of its tree.
    if (!root) {
        for (UIPanel* panel : UIPanel::list()) {
            if (panel->GetNode().layer != layer) continue;
            if (transform) PutBelow(*transform, *panel);
            return panel;
        }
    }
    // A camera of the other kind rules the root out: a new one is made, and the transform stays
    // where it is.
    if (const Camera* camera = root ? root->GetNode().GetComponentInChildren<Camera>() : nullptr)
        if (camera->orthographic == advanced3D) root = nullptr, transform = nullptr;
    if (!root) root = MakeRoot(advanced3D, layer);

    UIPanel* panel = root->GetNode().GetComponentInChildren<UIPanel>();
    if (!panel) {
        AddCamera(*root, advanced3D);
        panel = root->GetNode().AddComponent<UIPanel>();
    }
    if (!transform) return panel;

    Transform& top = transform->Root();
    // Putting the top below a panel of its own tree would close a circle of parents, so the top
    // gets a panel instead.
    if (panel->GetTransform().IsChildOf(top)) return top.GetNode().GetOrAddComponent<UIPanel>();
    PutBelow(top, *panel);
    top.SetLocalPosition({});
    // Goes over everything below the panel, not only what was just added, since its camera draws
    // by layer.
    for (Transform* child : panel->GetTransform().Children()) SetLayer(child->GetNode(), panel->GetNode().layer);
    return panel;
}

}  // namespace ui::UITools
