/*
 * Stands in for an engine's flat physics so that code written against it still builds and runs.
 * Two macros generate nearly all the members: SETTING makes a getter and a setter, QUESTION a
 * function that takes varied arguments. They pass their own name to LogMissing and hand back a
 * fixed value, so nothing set here is remembered and no argument is looked at. The macros are
 * undefined again at the end of the class, as they would otherwise reach whoever includes this.
 */
#pragma once

#include <string_view>
#include <vector>

#include "render/picking/Collider2DEx.h"
#include "render/picking/PhysicsRecords.h"

namespace render {

/// Flat physics in the manner of an engine's, for code that was written against it. There is none: each member logs
/// an error and gives a neutral value. What works is PhysicsQueryUtil and PlanarPhysicsUtil.
class Physics2DEx {
public:
    // These are bit masks: -5 is all bits but the one worth 4, so the default is AllLayers without
    // IgnoreRaycastLayer.
    static constexpr int IgnoreRaycastLayer = 4, DefaultRaycastLayers = -5, AllLayers = -1;

// A setting reads as the value and can't be changed. A question takes whatever it is asked with.
#define SETTING(Type, name, value)                                  \
    static Type name() {                                            \
        return LogMissing("使用了未实现的getter[", #name), (value); \
    }                                                               \
    static void Set_##name(const Type&) {                           \
        LogMissing("使用了未实现的setter[", #name);                 \
    }
// The arguments are taken by const reference and left untouched, so arrays passed for results keep
// their old content. A bare braced list has no type to deduce, so callers have to name it, as in
// Vector2{0, 1}. With `void()` as the value, the return is also valid in a function that gives
// nothing.
#define QUESTION(Type, name, value)                 \
    template <class... Arguments>                   \
    static Type name(const Arguments&...) {         \
        LogMissing("使用了kq未实现的功能[", #name); \
        return value;                               \
    }

    // This makes maxLinearCorrection(), which logs its name in brackets and gives -1, and
    // Set_maxLinearCorrection(), which only logs. The value follows a comma because LogMissing
    // itself returns nothing. Numbers read as -1 and switches as false, while vectors and colours
    // are default built.
    SETTING(float, maxLinearCorrection, -1)
    SETTING(float, velocityThreshold, -1)
    SETTING(float, maxAngularCorrection, -1)
    SETTING(float, maxTranslationSpeed, -1)
    SETTING(float, defaultContactOffset, -1)
    SETTING(float, baumgarteScale, -1)
    SETTING(float, baumgarteTOIScale, -1)
    SETTING(float, timeToSleep, -1)
    SETTING(float, linearSleepTolerance, -1)
    SETTING(float, angularSleepTolerance, -1)
    SETTING(float, contactArrowScale, -1)
    SETTING(float, maxRotationSpeed, -1)
    SETTING(bool, changeStopsCallbacks, false)
    SETTING(bool, queriesStartInColliders, false)
    SETTING(bool, queriesHitTriggers, false)
    SETTING(bool, raycastsHitTriggers, false)
    SETTING(bool, alwaysShowColliders, false)
    SETTING(bool, showColliderSleep, false)
    SETTING(bool, showColliderContacts, false)
    SETTING(bool, showColliderAABB, false)
    SETTING(int, positionIterations, -1)
    SETTING(engine::Vector2, gravity, engine::Vector2{})
    SETTING(engine::Color, colliderAwakeColor, engine::Color{})
    SETTING(engine::Color, colliderAsleepColor, engine::Color{})
    SETTING(engine::Color, colliderContactColor, engine::Color{})
    SETTING(engine::Color, colliderAABBColor, engine::Color{})

    using Hit = const RaycastHit2DEx*;
    using Hits = const std::vector<RaycastHit2DEx>*;
    // Null stands for no hit. The questions for several hits give null too, not an empty list, so
    // callers must check before they go through it. The counts are -1 rather than 0: a loop up to
    // the count does nothing, but as an unsigned size it would be huge.
    QUESTION(Hit, BoxCast, nullptr)
    QUESTION(Hit, CapsuleCast, nullptr)
    QUESTION(Hit, CircleCast, nullptr)
    QUESTION(Hit, GetRayIntersection, nullptr)
    QUESTION(Hit, Linecast, nullptr)
    QUESTION(Hit, Raycast, nullptr)
    QUESTION(Hits, BoxCastAll, nullptr)
    QUESTION(Hits, CapsuleCastAll, nullptr)
    QUESTION(Hits, CircleCastAll, nullptr)
    QUESTION(Hits, GetRayIntersectionAll, nullptr)
    QUESTION(Hits, LinecastAll, nullptr)
    QUESTION(Hits, RaycastAll, nullptr)
    QUESTION(int, BoxCastNonAlloc, -1)
    QUESTION(int, CapsuleCastNonAlloc, -1)
    QUESTION(int, CircleCastNonAlloc, -1)
    QUESTION(int, GetRayIntersectionNonAlloc, -1)
    QUESTION(int, LinecastNonAlloc, -1)
    QUESTION(int, RaycastNonAlloc, -1)
    QUESTION(int, OverlapAreaNonAlloc, -1)
    QUESTION(int, OverlapBoxNonAlloc, -1)
    QUESTION(int, OverlapCapsuleNonAlloc, -1)
    QUESTION(int, OverlapCircleNonAlloc, -1)
    QUESTION(int, OverlapCollider, -1)
    QUESTION(int, GetContacts, -1)
    QUESTION(int, GetLayerCollisionMask, -1)

    using Colliders = const std::vector<Collider2DEx*>*;
    // As with the casts, null is both no collider and no list. GetIgnoreCollision stays false even
    // after IgnoreCollision, since that call only logs.
    QUESTION(Collider2DEx*, OverlapArea, nullptr)
    QUESTION(Collider2DEx*, OverlapBox, nullptr)
    QUESTION(Collider2DEx*, OverlapCapsule, nullptr)
    QUESTION(Collider2DEx*, OverlapCircle, nullptr)
    QUESTION(Colliders, OverlapAreaAll, nullptr)
    QUESTION(Colliders, OverlapBoxAll, nullptr)
    QUESTION(Colliders, OverlapCapsuleAll, nullptr)
    QUESTION(Colliders, OverlapCircleAll, nullptr)
    QUESTION(Colliders, OverlapPointAll, nullptr)
    QUESTION(bool, GetIgnoreCollision, false)
    QUESTION(bool, GetIgnoreLayerCollision, false)
    QUESTION(bool, IsTouching, false)
    QUESTION(bool, IsTouchingLayers, false)
    QUESTION(const ColliderDistance2DEx*, Distance, nullptr)
    QUESTION(void, IgnoreCollision, void())
    QUESTION(void, IgnoreLayerCollision, void())
    QUESTION(void, SetLayerCollisionMask, void())

#undef SETTING
#undef QUESTION

    static int velocityIterations() {
        // Written out by hand because its setter logs a different text from the one SETTING makes.
        return LogMissing("使用了未实现的getter[", "velocityIterations"), -1;
    }
    /// With a space in front, as logs are searched for it.
    static void Set_velocityIterations(int) {
        LogMissing(" 使用了未实现的setter[", "velocityIterations");
    }

private:
    // The bodies above may call this before it is declared, as member bodies see the whole class.
    // `what` has to end in an opening bracket.
    static void LogMissing(std::string_view what, std::string_view name);
};

}  // namespace render
