/*
 * Gives labels and sprites the size and height of a widget state, and records scales for
 * comparison. Both ApplyWidgetState methods switch the node on or off, work out a scale from the
 * state's size and hand it to Place. The snapshots keep the ratio of world to local scale, so a
 * change of a parent's scale shows.
 */
#include "ui/label/TskWidgets.h"

#include <algorithm>

#include "engine/render/Camera.h"
#include "engine/scene/Node.h"

namespace ui {

ENGINE_DEFINE(TskLabel, UILabel, "Tessark.CommonSystem.UICommon.UI.TskLabel") {}
ENGINE_DEFINE(TskSprite, UISprite, "Tessark.CommonSystem.UICommon.UI.TskSprite") {}

namespace {

void Place(UIWidget& widget, engine::Vector3 scale, float height) {
    engine::Transform& transform = widget.GetTransform();
    transform.SetLocalScale(scale);
    engine::Vector3 position = transform.LocalPosition();
    transform.SetLocalPosition({position.x, height, position.z});
}

}  // namespace

void ScaleSnapshot::Capture(const engine::Transform& transform) {
    const engine::Vector3 local = transform.LocalScale(), world = transform.LossyScale();
    ratioX = world.x / local.x;
    ratioY = world.y / local.y;
    scaleX = local.x;
    scaleY = local.y;
    // Without a main camera the former value stays.
    if (const engine::Camera* camera = engine::Camera::Main()) orthographicSize = camera->orthographicSize;
}

void ScaleSnapshot::CopyFrom(const ScaleSnapshot& other) {
    const float kept = orthographicSize;
    *this = other;
    orthographicSize = kept;
}

bool ScaleSnapshot::Equals(const ScaleSnapshot& other) const {
    return ratioX == other.ratioX && ratioY == other.ratioY && orthographicSize == other.orthographicSize;
}

void LabelScaleSnapshot::Capture(const UILabel& label) {
    ScaleSnapshot::Capture(label.GetTransform());
    size = label.fontSize();
}

void TskLabel::ApplyWidgetState(const WidgetState& state) {
    GetNode().SetActive(state.active);
    if (state.fontSize > 0) SetFontSize(state.fontSize);
    // A state size of 40 with a font size of 20 gives a scale of 2 times the factor; the font size
    // is therefore set first.
    float factor = GetStateScaleFactor(), scale = factor * state.size / static_cast<float>(std::max(fontSize(), 1));
    Place(*this, engine::kOne * scale, factor * state.heightOffset + StateRadius());
}

void TskSprite::ApplyWidgetState(const WidgetState& state) {
    GetNode().SetActive(state.active);
    float factor = GetStateScaleFactor(), size = factor * state.size;
    // Divided by its own width and height, a sprite of any shape becomes `size` wide and high.
    Place(*this, {size / static_cast<float>(width()), size / static_cast<float>(height()), size},
          factor * state.heightOffset + StateRadius());
}

}  // namespace ui
