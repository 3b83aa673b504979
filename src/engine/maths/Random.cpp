/*
 * Every thread draws from its own generator, seeded at first use, without locks.
 */
#include "engine/maths/Random.h"

#include <random>

namespace engine {

float RandomValue() {
    thread_local std::mt19937 generator(std::random_device{}());
    return static_cast<float>(generator()) / static_cast<float>(std::mt19937::max());
}

}  // namespace engine
