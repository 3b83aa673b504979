#pragma once

namespace core {

/// What a camera can do to its finished picture. Scripts and element data store the numbers.
enum class PostEffectKind : int {
    eBloom = 1,
    eMotionBlur = 2,
    eDistortion = 3,
    eSprite = 4,
    eGray = 5,
    eColorMul = 6,
    eDepthOfField = 7,
    eBit = 8,
    eBloomPlus = 9,
    eSceneDistortion = 10,
    eGlow = 11,
    eDepthDistortionEffect = 12,
    eGaussianBlur = 13,
    eMotionBlurPlus = 14,
    eMapMask = 15,
    eTest = 50,
    eTestGray = 51,
    eScreenTest = 100,
};

}  // namespace core
