#pragma once

namespace engine {

/// Evenly spread from 0 to 1, both included. Any thread.
float RandomValue();

}  // namespace engine
