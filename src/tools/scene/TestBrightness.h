#pragma once

#include "engine/scene/Component.h"

namespace tools {

/// Buttons call it: it shows and sets how bright the screen is. The text stands on the child "Text".
class TestBrightness : public engine::Component {
    ENGINE_TYPE(TestBrightness);

public:
    /// From now on each change is shown.
    void RegisterChange();
    void UnregisterChange();
    void ShowBrightness();
    void SetHalfBrightness();

private:
    void Write(const std::string& text);
};

}  // namespace tools
