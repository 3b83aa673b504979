#pragma once

#include <string>

#include "engine/host/Input.h"
#include "ui/base/UIEnums.h"

namespace ui {

/// Which keys and sticks are used, and whether a person plays with fingers, a mouse or a controller. Part of the
/// UICamera.
class Keys {
public:
    /// What a person uses, as the last key or finger tells.
    static ControlScheme currentScheme();
    static void SetCurrentScheme(ControlScheme scheme);
    static int currentKey() { return currentKey_; }
    static void SetCurrentKey(int key);

    static inline bool ignoreControllerInput = false;
    static inline bool autoResetLockState = true;
    /// Never while a popup list is open.
    static bool disableController();
    static void SetDisableController(bool disable) { disableController_ = disable; }

    // Keys and axes; those of controllers are idle while `ignoreControllerInput`.
    static bool GetKeyDownFiltered(int key);
    static bool GetKeyUp(int key);
    static bool GetKey(int key);
    static float GetAxis(const std::string& name);
    /// -1, 0 or 1. An axis that is held answers every quarter of a second.
    static int GetDirection(const std::string& axisName);
    static int GetKeyDirection(int upKey, int downKey) { return GetKeyDirection(upKey, upKey, downKey, downKey); }
    static int GetKeyDirection(int upKey0, int upKey1, int downKey0, int downKey1);

private:
    static inline int currentKey_ = engine::Key::Digit0;
    static inline ControlScheme scheme_ = ControlScheme::eMouse;
    static inline bool disableController_ = false;
    static inline double nextAxisTime_ = 0;
};

}  // namespace ui
