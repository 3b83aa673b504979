#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/language/PreloadTask.h"
#include "resource/items/ResourceManager.h"

namespace resource {

/// Loads what has to be there before something may start, with one bar for all of it.
///
/// Each frame its owner asks for Progress, until IsDone. It holds the resources until ReleaseAll or Reset. One
/// that can't be loaded keeps it from ever being done. Main thread only.
class ResPreloader : public core::TrackedObject, public std::enable_shared_from_this<ResPreloader> {
    ENGINE_TYPE(ResPreloader);

public:
    /// Nothing happens for an id that is there already. `text` is for the caller.
    void AddResource(int id, int priority, bool locked = false, const engine::Value& userData = {},
                     std::string text = {});
    /// Starts it. Each task takes a hundredth of the bar.
    void AddTask(std::shared_ptr<core::PreloadTask> task);
    /// What can't be loaded then counts as done, until the next Reset: for things that one can do without.
    void PassOverFailed() { passesOverFailed_ = true; }

    /// 0 to 1, as of now. The bar fills up by itself within half a minute, whatever the loads do.
    float Progress();
    /// As of the latest Progress.
    bool IsDone() const { return done_; }
    std::int64_t LoadedSize() const { return loadedSize_; }  ///< bytes

    void ReleaseAll();
    /// Begins anew: with Clear the resources stay loaded.
    void Reset();
    void Clear();

    /// Loads the table of resources, after the package's description was read.
    void BeginPackDescUpdate(const std::string& text);
    void RealQuestResFileDown(const std::string& text);
    /// The game's own tables.
    static ResourcePtr LoadCsvList(const ResLoadedCallback& callback);

private:
    struct Entry {
        std::string text;
        ResourcePtr resource;
    };
    void OnUnpacked();
    void Enter(int id, std::string text, ResourcePtr resource);

    std::map<int, Entry> entries_;
    std::vector<std::shared_ptr<core::PreloadTask>> tasks_;
    std::string text_;
    std::int64_t totalSize_ = 0, loadedSize_ = 0;
    float progress_ = 0, least_ = 0;
    bool done_ = false, waitsForUnpack_ = false, passesOverFailed_ = false;
};

}  // namespace resource
