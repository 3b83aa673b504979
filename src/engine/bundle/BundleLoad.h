#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <string>

#include "engine/bundle/AssetBundle.h"
#include "engine/scene/Routine.h"

namespace engine {

/// A bundle that a worker reads while the frames go on.
///
///     auto load = BundleLoad::FromFile(path);
///     co_await load;
///     AssetBundle* bundle = load->Bundle();
///
/// Reads the whole file ahead, so that taking assets never waits for the disk. It ends in a later
/// frame; whoever drops it before that gives the load up. Main thread only.
class BundleLoad {
public:
    static std::shared_ptr<BundleLoad> FromFile(std::filesystem::path path);
    /// The worker uses the stream until the load is done.
    static std::shared_ptr<BundleLoad> FromStream(std::shared_ptr<ReadStream> stream);
    ~BundleLoad();

    bool IsDone() const { return isDone_; }
    float Progress() const;  ///< 0 to 1
    /// Null before the end, and where there is no good bundle, which the log tells.
    AssetBundle* Bundle() const { return bundle_.Get(); }

    /// Gives up what still loads and joins the worker. The program's end needs it; a later load starts
    /// it again.
    static void Stop();

private:
    struct Job;
    struct Worker;
    BundleLoad() = default;
    static std::shared_ptr<BundleLoad> Start(std::string from, std::function<std::shared_ptr<ReadStream>()> open);
    void Check();

    std::shared_ptr<Job> job_;
    Handle<AssetBundle> bundle_;
    int step_ = 0;
    bool isDone_ = false;
};

/// Lets a routine wait until the load is done.
Until operator co_await(const std::shared_ptr<BundleLoad>& load);

}  // namespace engine
