#pragma once

#include "engine/maths/Vector.h"
#include "ui/base/StreamDataBehaviour.h"

namespace ui {

class UILabel;
class UIPanel;

/// Uncovers the picture of a full bar from the left, by moving the rectangle of the clipped panel on its node.
class MyProgressBar : public StreamDataBehaviour {
    ENGINE_TYPE(MyProgressBar);

public:
    engine::Handle<UILabel> m_lblText;  ///< shows both numbers

    void SetProgress(float current, float max);

    void Awake() override { FindPanel(); }

private:
    void FindPanel();

    engine::Handle<UIPanel> panel_;
    float width_ = 0;
};

}  // namespace ui
