#pragma once

#include "engine/scene/Component.h"

namespace ui {

/// Knows by which style the label on the same node goes, and puts it on when it wakes.
class UILabelMark : public engine::Component {
    ENGINE_TYPE(UILabelMark);

public:
    int m_hashID = 0;  ///< see LabelStyleUtil::GetLabelHash; 0 for none

    /// The present language has a style for the label.
    bool StyleEnable() const;
    void Apply();
    void Awake() override { Apply(); }
};

}  // namespace ui
