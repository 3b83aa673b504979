#include "core/containers/SharedBufferPool.h"

#include <vector>

#include "core/log/Errors.h"

namespace core {
namespace {

struct Shared {
    std::vector<std::uint8_t> bytes;
    bool used = false;
};
Shared s_buffers[SharedBufferPool::kBufferCount];

Shared& Find(int index) {
    if (index < 0 || index >= SharedBufferPool::kBufferCount) throw OutOfRangeError();
    return s_buffers[index];
}

}  // namespace

int SharedBufferPool::Acquire(int size) {
    if (size > kBufferSize) return -1;
    for (int i = 0; i < kBufferCount; ++i) {
        if (s_buffers[i].used) continue;
        s_buffers[i].used = true;
        s_buffers[i].bytes.resize(kBufferSize);
        return i;
    }
    return -1;
}

void SharedBufferPool::Release(int index) {
    Find(index).used = false;
}

std::span<std::uint8_t> SharedBufferPool::Buffer(int index) {
    return Find(index).bytes;
}

}  // namespace core
