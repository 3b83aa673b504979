#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "engine/objects/Handle.h"

namespace tools {

/// Tells what was made and not given back.
namespace ArrayTrackHook {

/// For those who want their arrays counted. Vectors end by themselves, so that nothing is noted: they stay the same.
inline constexpr std::identity TrackBytes, TrackInts;
inline std::vector<std::uint8_t> NewBytes(std::size_t size) {
    return std::vector<std::uint8_t>(size);
}
inline std::vector<int> NewInts(std::size_t count) {
    return std::vector<int>(count);
}
inline void Tick() {}

/// Of all loaded resources the bytes of their files, by kind; and of their live instances the number, by resource. The
/// largest come first.
std::string Describe();
/// Writes it to the client's log.
void Report();

}  // namespace ArrayTrackHook

/// Whether an object was ever set: one that was destroyed since counts too.
namespace EngineObjectTest {
inline bool IsNull(engine::AnyHandle object) {
    return !object.WasSet();
}
inline bool IsNotNull(engine::AnyHandle object) {
    return object.WasSet();
}
}  // namespace EngineObjectTest

}  // namespace tools
