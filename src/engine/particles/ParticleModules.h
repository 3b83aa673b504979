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
    /// What its particles grow with: all nodes above, the own one alone, or none; then only its shape does.
    enum Scaling { ByAll = 0, ByNode = 1, ByNone = 2 };
    int scalingMode = ByNode;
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
    /// Where on an arc or edge the next one starts: anywhere, further on each time, there and back, or one beside the
    /// other. `…Speed` is rounds in a second, `…Spread` the steps between places, as a part of all.
    enum Order { Anywhere = 0, Loop = 1, PingPong = 2, Evenly = 3 };
    int arcMode = Anywhere;
    CurveValue arcSpeed = 1;
    float arcSpread = 0;
    int radiusMode = Anywhere;  ///< of edges
    CurveValue radiusSpeed = 1;
    float radiusSpread = 0;
    bool alignToDirection = false;  ///< they are turned as they fly off
    /// How far they fly anywhere, and away from the middle, instead.
    float randomDirectionAmount = 0, sphericalDirectionAmount = 0;

    /// Where a particle starts and the direction that it takes, picked at random.
    struct Start {
        Vector3 position{}, direction = kForward;
    };
    /// So many seconds into a round. `part` is its place from 0 to 1 among those that start together.
    Start Pick(float seconds = 0, float part = 0) const;

private:
    Start PickPlace(float seconds, float part) const;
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
    float flipU = 0, flipV = 0;  ///< how many show it mirrored, from 0 to 1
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
/// The same for their renderers.
struct ParticleLook {
    /// Pictures that turn as `alignment` says; that follow their flight; that lie; that stand upright; or meshes.
    enum Mode { kCards = 0, kStretched = 1, kLying = 2, kUpright = 3, kMeshes = 4, kDrawsNothing = 5 };
    int renderMode = kCards;
    /// Of cards and meshes: as the view, the world or the node are turned, to the camera, or along their flight.
    enum Alignment { kView = 0, kWorld = 1, kNode = 2, kFacing = 3, kFlight = 4 };
    int alignment = kView;
    enum Order { kNoOrder = 0, kNearInFront = 1, kOldInFront = 2, kYoungInFront = 3 };  ///< of its own particles
    int sortMode = kNoOrder;
    /// A stretched picture ends where its particle is. It is as long as its size by the first, and by the second for
    /// each unit that it flies in a second.
    float lengthScale = 2, velocityScale = 0;
    Vector3 pivot;  ///< moves the picture or mesh, in parts of its size

    /// How large cards can look, as parts of the view's height.
    float minParticleSize = 0, maxParticleSize = 0.5f;
    float sortingFudge = 0;  ///< all are drawn as if they stood so much farther away

    float normalDirection = 1, cameraVelocityScale = 0;  ///< kept for those who set and read them
};

}  // namespace engine
