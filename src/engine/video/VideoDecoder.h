#pragma once

#include <atomic>
#include <condition_variable>
#include <cstdint>
#include <deque>
#include <filesystem>
#include <memory>
#include <mutex>
#include <optional>
#include <thread>
#include <vector>

#include "engine/sound/MediaFile.h"

namespace engine {

class SoundBuffer;

/// Reads a video file on a thread of its own, a few pictures ahead of who shows them.
class VideoDecoder {
public:
    struct Source {
        std::filesystem::path path;
        std::shared_ptr<const std::vector<std::uint8_t>> bytes;  ///< in place of the path

        friend bool operator==(const Source&, const Source&) = default;
    };
    using Picture = MediaFile::Picture;

    explicit VideoDecoder(Source source);
    ~VideoDecoder();

    enum class State { Opening, Ready, Failed };
    State GetState() const { return state_; }

    // Once it is ready.
    double Seconds() const { return seconds_; }  ///< 0 where the file doesn't tell
    /// Without a length it is over once its pictures are.
    bool IsOver(double time);
    const std::shared_ptr<const SoundBuffer>& Sound() const { return sound_; }  ///< may be none
    /// The latest picture that is due, when that is a new one.
    std::optional<Picture> Take(double time);
    void Rewind();

private:
    void Run();
    void ReadPictures(MediaFile& file);

    const Source source_;
    std::atomic<State> state_ = State::Opening;
    double seconds_ = 0;
    bool hasPictures_ = false;
    std::shared_ptr<const SoundBuffer> sound_;

    std::mutex mutex_;
    std::condition_variable changed_;
    std::deque<Picture> pictures_;
    bool rewind_ = false, isAtEnd_ = false;
    std::atomic<bool> isGivenUp_ = false;
    std::thread thread_;
};

}  // namespace engine
