#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "engine/objects/Type.h"
#include "engine/objects/Value.h"

namespace engine {
class Animation;
}

namespace data {

/// Numbers for types and resources, as far as others fill the tables. Classes are known by name, through
/// the engine's types.
namespace TypeIdRegistry {

inline std::map<std::string, std::int32_t, std::less<>> nameToId;
inline std::map<std::int32_t, std::int32_t> idToId;
inline std::map<std::int32_t, const engine::Type*> idToType;
inline std::map<std::int32_t, std::map<std::int32_t, bool>> idToFlags;

inline void Init() {}
/// Null where there is none.
inline const std::map<std::int32_t, bool>* GetFlagSet(std::int32_t id) {
    auto found = idToFlags.find(id);
    return found == idToFlags.end() ? nullptr : &found->second;
}
/// 0 where there is none.
inline std::int32_t MapId(std::int32_t id) {
    auto found = idToId.find(id);
    return found == idToId.end() ? 0 : found->second;
}
/// Always 0.
inline std::int32_t GetTypeId(const engine::Type&) {
    return 0;
}
/// Always none.
inline engine::Value GetBehaviour(std::int32_t) {
    return {};
}

/// -1, 0 or 1, by the order numbers of two of the framework's behaviours.
template <class Behaviour>
int CompareBehaviours(const Behaviour& a, const Behaviour& b) {
    return (a._nOrder > b._nOrder) - (a._nOrder < b._nOrder);
}

}  // namespace TypeIdRegistry

namespace FlagTableRegistry {

inline std::map<std::string, std::map<std::string, bool>> tables;

inline void Prepare() {}
inline bool IsPresent(const engine::Value& a, const engine::Value&) {
    return !a.IsNone();
}
inline engine::Value PickFirst(const engine::Value& a, const engine::Value&) {
    return a;
}

}  // namespace FlagTableRegistry

namespace AnimationPassThrough {
inline engine::Animation* Get(engine::Animation* animation) {
    return animation;
}
}  // namespace AnimationPassThrough

}  // namespace data
