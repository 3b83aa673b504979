#pragma once

#include <memory>
#include <string>

#include "engine/objects/Delegate.h"
#include "resource/items/ResourceItem.h"

namespace resource {

/// Reads the tables of resources from another file, and puts them in the place of those in use. The old ones
/// serve until then, and go on after a failure. Main thread only; a worker reads.
class TableLoad {
public:
    TableLoad() = default;
    TableLoad(const TableLoad&) = delete;
    ~TableLoad() { Forget(); }

    /// `onEnded` comes in a later frame, with an empty text after a success.
    void Start(std::string path, engine::Delegate<void(const std::string& error)> onEnded);
    /// Each frame: another file may have been in the way. True once it isn't.
    bool Retry();
    void Forget();

private:
    struct Job;
    void OnRead(Job& job);

    std::shared_ptr<Job> job_;
    std::string path_;
    engine::Delegate<void(const std::string&)> onEnded_;
};

}  // namespace resource
