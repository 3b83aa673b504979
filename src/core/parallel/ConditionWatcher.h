#pragma once

#include <vector>

#include "core/objects/TrackedObject.h"
#include "engine/objects/Delegate.h"

namespace core {

using ConditionFunc = engine::Delegate<bool()>;
using ConditionCallback = engine::Delegate<void(bool)>;

/// Calls back once, with true, as soon as all its conditions hold.
///
/// Its owner polls it. Reset, a new callback and a new condition arm it again.
class ConditionWatcher : public TrackedObject {
    ENGINE_TYPE(ConditionWatcher);

public:
    void SetCallback(ConditionCallback callback);
    void Reset() { fired_ = false; }
    void AddCondition(ConditionFunc condition);
    void RemoveCondition(const ConditionFunc& condition);

    /// Asks the conditions in their order, up to the first that doesn't hold. Without any, all hold.
    void Poll();
    /// The same question, without firing.
    bool IsTrue() const;

    void CopyTo(TrackedObject* target, bool copyFlag) const override;
    void Destroy() override;

private:
    bool fired_ = false;
    std::vector<ConditionFunc> conditions_;
    ConditionCallback callback_;
};

}  // namespace core
