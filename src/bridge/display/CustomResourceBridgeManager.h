#pragma once

#include <string>

namespace bridge {

/// Gives scripts the bytes of a file of the game. Main thread only.
class CustomResourceBridgeManager {
public:
    /// The scripts' "LuaCustomResourceMgr" gets them, before the call returns where they are there already. The name is
    /// one of the table of features. True; throws for an unknown one.
    static bool LoadCustomResource(const std::string& name);
};

}  // namespace bridge
