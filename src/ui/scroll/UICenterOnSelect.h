#pragma once

#include "engine/maths/Vector.h"
#include "ui/base/StreamDataBehaviour.h"

namespace ui {

class UIPanel;
class UIScrollView;

/// Stands on an item of a scroll view, and brings it to the middle when it is clicked, as far as the content reaches.
class UICenterOnSelect : public StreamDataBehaviour {
    ENGINE_TYPE(UICenterOnSelect);

public:
    bool isAutoTrigger = true;  ///< a click starts it
    float centerOffset = 0;     ///< along the list
    float delay = 0;            ///< seconds

    void BeginCenter();
    void OnClick();
    /// Ends such a motion of the scroll view where it is. Anything else is left alone.
    static void StopSpring(engine::Object* scrollView);

    void Update() override;

private:
    void Center();

    engine::Handle<UIPanel> panel_;
    float timer_ = 0;
    bool isWaiting_ = false;
};

}  // namespace ui
