#pragma once

#include <string_view>

namespace core {

/// What a stored curve animates.
enum class AnimPropertyType : int {
    eUnKnow = 1,
    ePos = 2,
    eScale = 3,
    eRotate = 4,
    eTransform = 5,
    eColor = 6,
    eUV = 7,
    eUV2 = 8,
    eVisible = 9,
    eColorScale = 10,
    eSprite = 11,
    eUVSpeed = 12,
};

namespace AnimPropertyTypeUtil {
/// eUVSpeed can't be given by number.
AnimPropertyType FromInt(int value);
std::string_view ToName(AnimPropertyType type);
}  // namespace AnimPropertyTypeUtil

enum class AnimChannel : int {
    eTransform = 0,
    eColor = 1,
    eUV = 2,
    eUV2 = 3,
    eVisible = 4,
    eColorScale = 5,
    eUVSpeed = 6,
    eMissing = 100,
};

/// The axes about which a billboard may turn to the camera.
enum class BillboardAxis : int { eAxisAny = 1, eAxisX = 2, eAxisY = 3, eAxisZ = 4 };

namespace BillboardAxisUtil {
/// Throws engine::Error for an unknown number.
BillboardAxis FromInt(int value);
}  // namespace BillboardAxisUtil

enum class BoundType : int { eBoundBase = 0, eBoundAABB = 1, eBoundSphere = 2, eBound2D = 3 };

namespace BoundTypeUtil {
BoundType FromInt(int value);
}

/// The engine's own components. The three enumerations share one range of numbers.
enum class ComponentType : int {
    eComponent = 1,
    eTransform = 2,
    eRenderer = 3,
    eCollider = 4,
    eCollider2D = 5,
    eBoxCollider = 6,
    eSphereCollider = 7,
    ePolygonCollider2D = 8,
    eBoxCollider2D = 9,
    eMeshRenderer = 10,
    eSkinnedMeshRenderer = 11,
    eMeshFilter = 12,
    eAnimation = 13,
    eParticleSystem = 14,
    eAudioSource = 15,
    eAudioListener = 16,
    eCamera = 17,
    eAnimator = 18,
    eSortingGroup = 19,
    eSpriteRenderer = 20,
    eCircleCollider2D = 21,
    eBoxCollider2DQuick = 22,
    eCollider2DQuick = 23,
    eVideoPlayer = 24,
    eInnerCompoentMax = 32,
    eOutterComponentMax = 128,
};

/// Components of the framework.
enum class InnerBehaviourType : int {
    eGameObjectOption = 33,
    eGameObjectOption2D = 34,
    eLight = 35,
    eSceneCombinedObjectColorSet = 36,
    eInnerBehaviourMax = 64,
};

/// Components of effects and of the user interface.
enum class ExtBehaviourType : int {
    eBillBoardBehaviour = 65,
    eTrailBehaviour = 66,
    eLinkTargetBehaviour = 67,
    eLightingBoltBehaviour = 68,
    eChainBehaviour = 69,
    eSmokeTrailBehaviour = 70,
    eUICamera = 71,
    eUIDrawCall = 72,
};

}  // namespace core
