#pragma once

#include <memory>
#include <string>

#include "engine/objects/Delegate.h"

namespace resource {

/// Unpacks one of the package's packs at a time into the writable folder. Main thread only.
class UnpackChannel {
public:
    /// Gets the name of each pack when it has ended, well or not.
    UnpackChannel(int index, engine::Delegate<void(const std::string& packName)> onEnded);
    ~UnpackChannel();

    /// False while another pack is unpacked, or another file without a record is read.
    bool StartUnpack(const std::string& packName);
    bool IsFree() const { return !job_; }

    /// Gets a text for the player when a pack couldn't be written.
    static inline engine::Delegate<void(const std::string& text)> OnFailure;

private:
    struct Job;
    void OnUnpackDone(Job& job);

    std::string zipPath_;  ///< for messages
    engine::Delegate<void(const std::string&)> onEnded_;
    std::shared_ptr<Job> job_;
};

}  // namespace resource
