#pragma once

#include <cstdint>
#include <memory>
#include <vector>

namespace core {

using Bytes = std::vector<std::uint8_t>;
/// Content that streams, caches and files hand on without copying it.
using SharedBytes = std::shared_ptr<Bytes>;

}  // namespace core
