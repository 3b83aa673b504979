#pragma once

#include <string>

namespace tools {

/// Tells what was made and not given back.
namespace ArrayTrackHook {

/// Of all loaded resources the bytes of their files, by kind; and of their live instances the number, by resource. The
/// largest come first.
std::string Describe();
/// Writes it to the client's log.
void Report();

}  // namespace ArrayTrackHook
}  // namespace tools
