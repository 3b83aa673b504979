#pragma once

#include "engine/objects/Delegate.h"
#include "engine/objects/Value.h"

/// Questions that are handed on, whatever they are about.
namespace core {

/// Whether something holds.
using ConditionCheck = engine::Delegate<bool()>;
/// Below 0 where the first one belongs before the second, above 0 where it belongs after it.
using ObjectCompare = engine::Delegate<int(const engine::Value&, const engine::Value&)>;

}  // namespace core
