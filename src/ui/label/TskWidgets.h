#pragma once

#include "ui/label/UILabel.h"
#include "ui/sprite/UISprite.h"

/// A label and a picture over the world, whose size follows what they belong to: ApplySizeState chooses among the
/// states that AddWidgetState gave them.
namespace ui {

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
