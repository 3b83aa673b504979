#pragma once

#include <cstdint>
#include <string_view>

/// What the render device can do, for those who ask. The engine decides by itself.
namespace data::RenderProfile {

inline std::uint32_t AgalVersion = 2;
inline constexpr std::string_view ProfileType;

inline void OnScreenResize(float /*width*/, float /*height*/) {}

}  // namespace data::RenderProfile
