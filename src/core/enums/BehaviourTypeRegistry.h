#pragma once

#include <map>

#include "core/enums/ObjectTypes.h"

namespace engine {
class Type;
}

/// Behaviours by number, for code that asks so. None is known: they are had by name, from the engine's type registry.
namespace core::BehaviourTypeRegistry {

inline std::map<int, const engine::Type*> types;

inline void SetUpComponents() {}
inline void SetUpInnerBehaviours() {}
inline void SetUpExtBehaviours() {}
inline const engine::Type* GetBehaviour(int) {
    return nullptr;
}
inline ExtBehaviourType GetKind(int) {
    return ExtBehaviourType::eTrailBehaviour;
}

}  // namespace core::BehaviourTypeRegistry
