/*
 * Gives the fetch tests their common ground: a fixed platform, fixed folders, a thread pool and a
 * way to run frames. The constructor sets global state and registers the types before a derived
 * fixture builds its members, and the destructor stops the threads before it ends web, bundle
 * loads and frames. Background work needs frames to be completed, and these run only inside
 * FramesUntil, on the test's own thread.
 */
#pragma once

#include <filesystem>
#include <latch>
#include <string>

#include <gtest/gtest.h>

#include "client/config/BuildConfig.h"
#include "core/config/GameConfig.h"
#include "core/config/PlatformHolder.h"
#include "core/parallel/ThreadPool.h"
#include "core/parallel/Waiting.h"
#include "core/service/Provided.h"
#include "engine/bundle/BundleLoad.h"
#include "engine/files/File.h"
#include "engine/scene/Frame.h"
#include "engine/web/Web.h"
#include "resource/fetch/Types.h"
#include "resource/questions/URLLoaderBase.h"

namespace resource {

inline core::Bytes ToBytes(std::string_view text) {
    return {text.begin(), text.end()};
}

class FetchedResource : public ResourceItem {
public:
    using ResourceItem::ResourceItem;
    bool IsLoaded() const override { return false; }
};

class Fetching : public testing::Test {
protected:
    Fetching() {
        ResKindUtil::Init();
        core::GameConfig::SetUseDevelop(false);
        core::PlatformHolder::SetEngineRuntimePlatform(core::PlatformType::eWindows);
        ResInfo::s_writableRoot = "data/";
        ResInfo::s_packageRoot = "package/";
        RegisterFetchTypes();
        threads.InitSingleton();
    }
    ~Fetching() override {
        threads.UnInitSingleton();
        core::WorkerGroup::JoinAbandoned(30);
        engine::Web::Stop();
        engine::BundleLoad::Stop();
        engine::Frame::Clear();
        client::BuildConfig::splite_packreskey.clear();
    }

    template <class Condition>
    bool FramesUntil(Condition holds) {
        // The condition is asked before each frame, so one that holds already costs no frame.
        return core::Until([&] {
            if (holds()) return true;
            threads.UpdateForCreate(0, 0);
            engine::Frame::Run();
            return false;
        });
    }

    /// Waits for all jobs that were queued before.
    void FinishWork() {
        const int count = threads.IOThreadCount();
        std::latch all(count);
        int done = 0;
        // Each job holds its thread at the latch, so no thread can take two, and all of them must
        // be through with earlier jobs before the latch opens. The jobs refer to locals, so the
        // callbacks have to run before this returns.
        for (int i = 0; i < count; ++i)
            threads.QueueWork([&](const engine::Value&) { all.arrive_and_wait(); }, [&](int) { ++done; },
                              core::eWorkerIO);
        ASSERT_TRUE(FramesUntil([&] { return done == count; }));
    }

    core::ThreadPoolManager threads{4};
};

}  // namespace resource
