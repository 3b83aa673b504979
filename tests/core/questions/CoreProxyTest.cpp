/*
 * Tests small static helpers and the lookup of the current scene. RenderObjectVisiableMask,
 * PlatformHolder and SharedBufferPool keep their state for the whole process, so the steps of
 * their tests build on each other, and the platform test needs to be the first to ask for the
 * platform. The scene tests derive from NoScene and override just the questions they need; Ask
 * finds such a scene for as long as a Provided object stands for it.
 */
#include <gtest/gtest.h>

#include "core/config/GameConfig.h"
#include "core/config/PlatformHolder.h"
#include "core/containers/SharedBufferPool.h"
#include "core/log/Errors.h"
#include "core/objects/LayerObjectBase.h"
#include "core/questions/SceneProxy.h"
#include "core/service/RenderObjectVisiableMask.h"
#include "engine/host/Application.h"
#include "engine/log/Log.h"

namespace core {
namespace {

TEST(RenderObjectVisiableMask, ShowsUpToTheLimitOfAKey) {
    auto shown = [] {
        int count = 0;
        // Without this the calls of an earlier round would already have used up the limit.
        RenderObjectVisiableMask::ResetFrameCounts();
        for (int i = 0; i < 5; ++i) count += RenderObjectVisiableMask::IsVisible(4);
        return count;
    };
    EXPECT_EQ(shown(), 5);
    RenderObjectVisiableMask::SetROVCount(0, 3);
    RenderObjectVisiableMask::SetROVCount(4, 2);
    EXPECT_EQ(shown(), 2);
    RenderObjectVisiableMask::ResetFrameCounts();
    EXPECT_TRUE(RenderObjectVisiableMask::IsVisible(4, false));
    EXPECT_TRUE(RenderObjectVisiableMask::IsVisible(12));
    // 6 is 4 + 2 and key 12 is 8 + 4: sharing the one bit 4 is enough to hide it.
    RenderObjectVisiableMask::SetMaskBits(6);
    EXPECT_EQ(shown(), 0);
    EXPECT_FALSE(RenderObjectVisiableMask::IsVisible(12));
    RenderObjectVisiableMask::ClearMaskBits(4);
    EXPECT_EQ(shown(), 2);
    RenderObjectVisiableMask::DelROVCount(4);
    // The limit of 3 set for key 0 doesn't act on key 4, which is unlimited again.
    EXPECT_EQ(shown(), 5);
    RenderObjectVisiableMask::ClearMaskBits(~0u);
}

TEST(PlatformHolder, RecoversFromTheEngineOnce) {
    std::vector<std::string> lines;
    int id = engine::Log::AddListener([&](const engine::Log::Message& message) { lines.push_back(message.text); });
    engine::Application::SetUp({.platform = engine::RuntimePlatform::Android});
    // The first question takes the platform from the engine and logs that; the second is answered
    // from what was stored, without a line.
    EXPECT_EQ(PlatformHolder::EngineRuntimePlatform(), PlatformType::eAndroid);
    EXPECT_EQ(PlatformHolder::EngineRuntimePlatform(), PlatformType::eAndroid);
    EXPECT_EQ(lines.size(), 1u);
    PlatformHolder::SetEngineRuntimePlatform(PlatformType::eAndroid);
    EXPECT_EQ(lines.size(), 1u);
    PlatformHolder::SetEngineRuntimePlatform(PlatformType::eWebGLIOS);
    EXPECT_EQ(lines.size(), 2u);
    EXPECT_EQ(PlatformHolder::EngineRuntimePlatform(), PlatformType::eWebGLIOS);
    EXPECT_TRUE(GameConfig::s_bIsWebGL);
    EXPECT_FALSE(GameConfig::s_bIsFlash);
    engine::Log::RemoveListener(id);
}

TEST(SharedBufferPool, LendsEachBufferOnce) {
    EXPECT_EQ(SharedBufferPool::Acquire(512001), -1);
    // There are four buffers, so the fifth request gets -1, the same answer as for one byte more
    // than the 512000 a buffer can hold.
    for (int expected : {0, 1, 2, 3, -1}) EXPECT_EQ(SharedBufferPool::Acquire(10), expected);
    SharedBufferPool::Release(1);
    EXPECT_EQ(SharedBufferPool::Acquire(512000), 1);
    EXPECT_EQ(SharedBufferPool::Buffer(1).size(), 512000u);
    EXPECT_THROW(SharedBufferPool::Release(-1), OutOfRangeError);
}

TEST(SceneProxy, TheSceneAnswersWhileItLives) {
    struct Flat : NoScene {
        bool FindPath(float, float, float x, float z, Path& path) override { return path.push_back({x, 0, z}), true; }
    };
    SceneProxy::Path path;
    EXPECT_FALSE(Ask<SceneProxy>().FindPath(0, 0, 4, 5, path));
    {
        Flat scene;
        // Declared after the scene and therefore destroyed before it, so that no question reaches
        // a dead scene.
        const Provided<SceneProxy> provided(scene);
        EXPECT_TRUE(Ask<SceneProxy>().FindPath(0, 0, 4, 5, path));
        EXPECT_EQ(path, (SceneProxy::Path{{4, 0, 5}}));
    }
    EXPECT_FALSE(Ask<SceneProxy>().FindPath(0, 0, 4, 5, path));
}

TEST(SceneProxy, KnowsFreePlacesAndSlopes) {
    struct Slope : NoScene {  // it rises to the east, where a wall stands at 10
        float GetHeight(WorldType, float x, float) const override { return x; }
        bool IsWalkable(float x, float) const override { return x < 10; }
        bool ProbeLine(float, float, float x, float, engine::Vector3&) const override { return x < 10; }
    } slope;
    // A reach of 4 around 5 ends at 9, before the wall; a reach of 6 would get to 11.
    EXPECT_TRUE(slope.IsAreaFree(5, 0, 4));
    EXPECT_FALSE(slope.IsAreaFree(5, 0, 6));
    EXPECT_FALSE(slope.IsAreaFree(20, 0, 0));
    // The height grows by 1 per unit to the east, so the normal leans to the west by the same
    // amount.
    EXPECT_EQ(slope.GetGroundNormal(3, 3), (engine::Vector3{-1, 1, 0}).Normalized());
}

TEST(LayerObjectBase, MustBeDerivedFrom) {
    EXPECT_THROW(LayerObjectBase().CreateInstance(CameraLayer::eCL_Default), AbstractMethodError);
}

}  // namespace
}  // namespace core
