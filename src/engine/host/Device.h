#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/objects/Value.h"

namespace engine {

/// What is known of the machine. Any thread may ask, except for what the graphics driver tells.
namespace Device {

/// Made once and stored with the client's data, in that file of the persistent folder.
std::string Id();
inline constexpr const char* kIdFile = "device_id";
std::string Name();
std::string Model();
std::string OperatingSystem();
int ProcessorCount();
int ProcessorFrequency();  ///< MHz
int SystemMemory();        ///< MB
float Battery();           ///< 0 to 1, -1 without one

/// What the client itself uses, in bytes.
struct MemoryUse {
    std::int64_t resident = 0;   ///< of the machine's memory, libraries and all
    std::int64_t allocated = 0;  ///< by its code
    std::int64_t reserved = 0;   ///< for its code, what is free again too
};
MemoryUse UsedMemory();

/// Empty and 0 until a window is open. Main thread only.
std::string GraphicsName();
int GraphicsMemory();  ///< MB

/// The first IPv4 address in a local network; empty without one.
std::string HostAddress();
/// Whether there is a network beyond this machine, not whether anyone answers.
bool HasNetwork();

/// The 52 facts of a device report by their names, in its order: bools, integers, numbers and texts.
/// Main thread only.
std::vector<std::pair<std::string_view, Value>> Report();

/// Stands in for another device: every function above then answers so for the fact of that name. Beside
/// those of the report there are "hostAddress" and "hasNetwork". None takes it back.
void Pretend(std::string_view fact, Value value);

}  // namespace Device
}  // namespace engine
