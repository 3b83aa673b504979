#include "core/parallel/ConditionWatcher.h"

#include <algorithm>
#include <utility>

namespace core {

ENGINE_DEFINE(ConditionWatcher, TrackedObject, "Tessark.CommonSystem.Core.ConditionWatcher") {}

void ConditionWatcher::SetCallback(ConditionCallback callback) {
    callback_ = std::move(callback);
    fired_ = false;
}

void ConditionWatcher::AddCondition(ConditionFunc condition) {
    conditions_.push_back(std::move(condition));
    fired_ = false;
}

void ConditionWatcher::RemoveCondition(const ConditionFunc& condition) {
    auto found = std::find(conditions_.begin(), conditions_.end(), condition);
    if (found != conditions_.end()) conditions_.erase(found);
}

void ConditionWatcher::Poll() {
    if (fired_) return;
    fired_ = IsTrue();
    if (fired_) callback_(true);
}

bool ConditionWatcher::IsTrue() const {
    if (fired_) return true;
    for (std::size_t i = 0; i < conditions_.size(); ++i)  // a condition may add or remove some
        if (!conditions_[i]()) return false;
    return true;
}

void ConditionWatcher::CopyTo(TrackedObject* target, bool copyFlag) const {
    TrackedObject::CopyTo(target, copyFlag);
    auto* watcher = dynamic_cast<ConditionWatcher*>(target);
    if (!watcher) return;
    watcher->callback_ = callback_;
    watcher->conditions_ = conditions_;
    watcher->fired_ = false;
}

void ConditionWatcher::Destroy() {
    fired_ = false;
    conditions_.clear();
    callback_ = nullptr;
    TrackedObject::Destroy();
}

}  // namespace core
