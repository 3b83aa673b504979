#pragma once

#include <optional>
#include <string>

#include "core/service/Provided.h"

namespace ui {

/// The value of the widget whose change is being told. Labels that are told too can show it: their methods
/// SetCurrentProgress, SetCurrentPercent and SetCurrentSelection are targets for events.
class CurrentValue {
public:
    virtual ~CurrentValue() = default;
    /// 0 to 1; none while no progress bar tells of a change.
    virtual std::optional<float> Progress() const = 0;
    /// As it is to be shown, translated where the list wants that; none while no popup list tells of one.
    virtual std::optional<std::string> Selection() const = 0;

    static CurrentValue& Nobody();
};

}  // namespace ui
