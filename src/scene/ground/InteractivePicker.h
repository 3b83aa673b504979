#pragma once

#include <memory>
#include <vector>

#include "object/info/PickResult.h"
#include "scene/blocks/TouchBlocks.h"

namespace scene {

/// While it lives, taps in the true world also find the items of a map, of which nothing needs to be seen.
///
/// Scripts get them as script::PickResultVo of the kind eSceneElement.
class InteractivePicker {
public:
    /// The items outlive it.
    explicit InteractivePicker(const InteractiveData& items);
    ~InteractivePicker();
    InteractivePicker(const InteractivePicker&) = delete;
    InteractivePicker& operator=(const InteractivePicker&) = delete;

    /// The first item under the screen's lower left corner; null for none.
    const InteractiveItem* PickAtScreenOrigin() const;

private:
    void OnExtendPick(object::PickResult& pick);

    const InteractiveData& items_;
    std::vector<std::shared_ptr<object::PickResultItem>> entries_;  ///< one for each item
    int listener_;
};

}  // namespace scene
