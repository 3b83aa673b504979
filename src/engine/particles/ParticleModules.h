#pragma once

#include <vector>

#include "engine/motion/Curve.h"
#include "engine/motion/Gradient.h"

/// The settings of a particle system, group by group. All modes are the numbers that files store.
namespace engine {

/// A number that is fixed, drawn at random between two, or follows curves over time.
struct CurveValue {
    enum Mode { Constant = 0, OneCurve = 1, TwoCurves = 2, TwoConstants = 3 };
    int mode = Constant;
    float constantMin = 0, constantMax = 0;  ///< the second is the constant where there is one
    Curve curveMin, curveMax;                ///< the second is the curve where there is one
    float curveMultiplier = 1;

    CurveValue(float constant = 0) : constantMin(constant), constantMax(constant) {}

    /// `time` and `random` from 0 to 1. A mode outside the list gives 0.
    float Evaluate(float time, float random) const;
    /// What scales the value as a whole: the larger constant, or the curves' multiplier.
    float Multiplier() const { return mode == OneCurve || mode == TwoCurves ? curveMultiplier : constantMax; }
};

struct ColorValue {
    enum Mode { OneColor = 0, OneGradient = 1, TwoColors = 2, TwoGradients = 3, RandomColor = 4 };
    int mode = OneColor;
    Color colorMin = kWhite, colorMax = kWhite;  ///< the second is the colour where there is one
    Gradient gradientMin, gradientMax;           ///< the second is the gradient where there is one

    ColorValue(Color color = kWhite) : colorMin(color), colorMax(color) {}

    Color Evaluate(float time, float random) const;
};

/// Marks what a clone copies as a whole.
struct ParticleModule {};

struct MainModule : ParticleModule {
    float duration = 5;  ///< seconds that a round of emission takes
    bool loop = true, prewarm = false;
    CurveValue startDelay, startLifetime = 5, startSpeed = 5;
    bool startSize3D = false;
    CurveValue startSize = 1, startSizeX = 1, startSizeY = 1, startSizeZ = 1;
    bool startRotation3D = false;
    CurveValue startRotation, startRotationX, startRotationY, startRotationZ;  ///< radians
    ColorValue startColor;
    CurveValue gravityModifier;
    int simulationSpace = 0;  ///< 1 leaves particles behind in the world; with anything else they follow the node
    float simulationSpeed = 1;
    bool useUnscaledTime = false;
    int scalingMode = 1;
    bool playOnAwake = true;
    int emitterVelocityMode = 1;
    int maxParticles = 1000;
    bool useAutoRandomSeed = true;
};

struct ParticleBurst {
    float time = 0;
    int minCount = 30, maxCount = 30;
    int cycleCount = 1;  ///< below 1: again and again
    float repeatInterval = 0.01f;
};

struct EmissionModule : ParticleModule {
    CurveValue rateOverTime = 10, rateOverDistance;
    std::vector<ParticleBurst> bursts;
};

struct ShapeModule : ParticleModule {
    enum Type {
        Sphere = 0,
        Hemisphere = 2,
        Cone = 4,
        Box = 5,
        ConeVolume = 8,
        Circle = 10,
        Edge = 12,
        BoxShell = 15,
        BoxEdge = 16
    };
    bool enabled = true;
    int shapeType = Cone;
    Vector3 shapeScale = kOne;
    float radius = 1, radiusThickness = 1, angle = 25, arc = 360, length = 5;  ///< degrees
    int arcMode = 0;
    CurveValue arcSpeed = 1;
    float arcSpread = 0;
    int radiusMode = 0;
    CurveValue radiusSpeed = 1;
    float radiusSpread = 0;
    bool alignToDirection = false;
    float randomDirectionAmount = 0, sphericalDirectionAmount = 0;

    /// Where a particle starts and the direction that it takes, picked at random.
    struct Start {
        Vector3 position{}, direction = kForward;
    };
    Start Pick() const;
};

struct VelocityModule : ParticleModule {
    bool enabled = false;
    int velocitySpace = 0;
    CurveValue velocityX, velocityY, velocityZ;
};

struct LimitVelocityModule : ParticleModule {
    bool enabled = false, separateAxes = false;
    CurveValue limit = 1;
    float dampen = 1;
};

struct ColorModule : ParticleModule {
    bool enabled = false;
    ColorValue color;
};

struct SizeModule : ParticleModule {
    bool enabled = false, separateAxes = false;
    CurveValue size = 1, sizeX = 1, sizeY = 1, sizeZ = 1;
};

struct RotationModule : ParticleModule {
    bool enabled = false, separateAxes = false;
    CurveValue rotationX, rotationY, rotationZ;
};

struct SheetModule : ParticleModule {
    bool enabled = false;
    int numTilesX = 1, numTilesY = 1;
    int sheetAnimation = 0;
    bool useRandomRow = true;
    int rowIndex = 0;
    CurveValue frameOverTime, startFrame;
    int cycleCount = 1;
    float flipU = 0, flipV = 0;
};

struct CustomDataModule : ParticleModule {
    bool enabled = false;
    int mode[2] = {}, componentCount[2] = {};
};

/// What systems have in common with their records in files.
struct ParticleModules {
    MainModule main;
    EmissionModule emission;
    ShapeModule shape;
    VelocityModule velocityOverLifetime;
    LimitVelocityModule limitVelocityOverLifetime;
    ColorModule colorOverLifetime;
    SizeModule sizeOverLifetime;
    RotationModule rotationOverLifetime;
    SheetModule textureSheetAnimation;
};
/// The same for their renderers. All but the mode is kept for those who set and read it.
struct ParticleLook {
    int renderMode = 0;  ///< ParticleSystemRenderer::kDrawsNothing hides the particles; all others draw the same quads
    int alignment = 0, sortMode = 0;
    float normalDirection = 1, minParticleSize = 0, maxParticleSize = 0.5f;
    float cameraVelocityScale = 0, lengthScale = 2, velocityScale = 0, sortingFudge = 0;
    Vector3 pivot;
};

}  // namespace engine
