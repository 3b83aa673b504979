/*
 * Provides one shared object with neither progress nor selection, so that askers get empty
 * optionals.
 */
#include "ui/label/CurrentValue.h"

namespace ui {

CurrentValue& CurrentValue::Nobody() {
    static class : public CurrentValue {
        std::optional<float> Progress() const override { return {}; }
        std::optional<std::string> Selection() const override { return {}; }
    } nobody;
    return nobody;
}

}  // namespace ui
