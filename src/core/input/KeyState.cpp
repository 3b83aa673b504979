/*
 * Gives key and mouse states their names from a single table.
 */
#include "core/input/KeyState.h"

#include "core/enums/EnumTable.h"

namespace core {

std::string_view KeyStateUtil::ToName(KeyState state) {
    static constexpr EnumName<KeyState> kNames[] = {{KeyState::eKS_None, "None"},
                                                    {KeyState::eKS_Hold, "Hold"},
                                                    {KeyState::eKS_Down, "Down"},
                                                    {KeyState::eKS_Up, "Up"}};
    return OrRaise(FindName(kNames, state));
}

std::string_view MouseStateUtil::ToName(MouseState state) {
    // The cast works because both enums number their states alike: eMS_Hold and eKS_Hold are both
    // 2. Change them together.
    return KeyStateUtil::ToName(static_cast<KeyState>(state));
}

}  // namespace core
