#pragma once

#include "ui/label/UILabel.h"
#include "ui/sprite/UISprite.h"

/// A label and a picture over the world, whose size follows what they belong to: ApplySizeState chooses among the
/// states that AddWidgetState gave them.
namespace ui {

/// For those who keep such widgets at one size: whether the scale has changed since, and how it was.
struct ScaleSnapshot {
    int size = 0;
    float ratioX = 1, ratioY = 1;  ///< of the scale in the world to the local one
    float scaleX = 1, scaleY = 1;  ///< local
    float orthographicSize = 0;    ///< of the main camera

    /// All but `size`.
    void Capture(const engine::Transform& transform);
    /// All but the camera's.
    void CopyFrom(const ScaleSnapshot& other);
    /// Sizes and local scales may differ.
    bool Equals(const ScaleSnapshot& other) const;
};
/// `size` is that of the font.
struct LabelScaleSnapshot : ScaleSnapshot {
    void Capture(const UILabel& label);
};

class TskLabel : public UILabel {
    ENGINE_TYPE(TskLabel);

public:
    TskLabel() { UseWidgetStates(); }

protected:
    void ApplyWidgetState(const WidgetState& state) override;
};

class TskSprite : public UISprite {
    ENGINE_TYPE(TskSprite);

public:
    TskSprite() { UseWidgetStates(); }

protected:
    void ApplyWidgetState(const WidgetState& state) override;
};

}  // namespace ui
