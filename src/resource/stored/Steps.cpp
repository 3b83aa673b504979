#include "resource/stored/Steps.h"

#include "core/text/RuntimeUtil.h"

namespace resource {

bool Steps::promise_type::IsTimeUp() const {
    return core::RuntimeUtil::RealTimer() - start >= budget;
}

bool Steps::Run(double start, float budget) {
    promise_type& root = work_.promise();
    root.start = start;
    root.budget = budget;
    root.isPaused = false;
    if (!root.current) root.current = work_;
    // One after the other, so that deep or long work takes no stack.
    while (!work_.done() && !root.isPaused) root.current.resume();
    if (root.error) std::rethrow_exception(std::exchange(root.error, nullptr));
    return work_.done();
}

}  // namespace resource
