/*
 * Decodes a film on its own thread, which first reads the whole sound and the length, then keeps a
 * short queue of pictures filled. Take empties the queue by time, and Rewind asks the thread to
 * start over. The mutex guards the queue and its flags; the rest is written before state_ turns
 * Ready and must be read only after that.
 */
#include "engine/video/VideoDecoder.h"

#include "engine/objects/Guard.h"
#include "engine/sound/Voice.h"

namespace engine {
namespace {

constexpr std::size_t kAhead = 6;

std::unique_ptr<MediaFile> Open(const VideoDecoder::Source& source) {
    return source.bytes ? MediaFile::Open(*source.bytes) : MediaFile::Open(source.path);
}

}  // namespace

VideoDecoder::VideoDecoder(Source source)
    : source_(std::move(source)), thread_([this] {
          if (!Guard("a film", [this] { Run(); })) state_ = State::Failed;
      }) {}

// The flag is set under the mutex so that the thread can't miss the wake-up between its check and
// its wait.
VideoDecoder::~VideoDecoder() {
    {
        std::lock_guard lock(mutex_);
        isGivenUp_ = true;
    }
    changed_.notify_all();
    thread_.join();
}

void VideoDecoder::Run() {
    const std::unique_ptr<MediaFile> file = Open(source_);
    if (!file) {
        state_ = State::Failed;
        return;
    }
    Pcm sound;
    // Read through a second opening, which leaves the first at its start for the pictures.
    if (const auto again = Open(source_)) sound = again->ReadSound(isGivenUp_);
    if (!sound.samples.empty()) sound_ = std::make_shared<SoundBuffer>(sound);
    seconds_ = std::max(file->Seconds(), sound.Seconds());
    sound = {};
    hasPictures_ = file->ChoosePictures();
    state_ = State::Ready;
    if (hasPictures_) ReadPictures(*file);
}

void VideoDecoder::ReadPictures(MediaFile& file) {
    while (true) {
        {
            std::unique_lock lock(mutex_);
            changed_.wait(lock, [&] { return isGivenUp_ || rewind_ || (!isAtEnd_ && pictures_.size() < kAhead); });
            if (isGivenUp_) return;
            if (std::exchange(rewind_, false)) {
                pictures_.clear();
                isAtEnd_ = false;
                lock.unlock();
                file.Rewind();
            }
        }
        std::optional<Picture> picture = file.ReadPicture(isGivenUp_);
        std::lock_guard lock(mutex_);
        // A picture read while a rewind was asked for belongs to the old run and is dropped.
        if (!picture)
            isAtEnd_ = true;
        else if (!picture->pixels.empty() && !rewind_)
            pictures_.push_back(std::move(*picture));
    }
}

// Skips to the newest due picture: of 0, 0.04 and 0.08 at time 0.05, it returns 0.04. Nothing
// comes while a rewind is pending.
std::optional<VideoDecoder::Picture> VideoDecoder::Take(double time) {
    std::optional<Picture> due;
    {
        std::lock_guard lock(mutex_);
        while (!rewind_ && !pictures_.empty() && pictures_.front().time <= time) {
            due = std::move(pictures_.front());
            pictures_.pop_front();
        }
    }
    if (due) changed_.notify_all();
    return due;
}

bool VideoDecoder::IsOver(double time) {
    if (seconds_ > 0 || !hasPictures_) return time >= seconds_;
    std::lock_guard lock(mutex_);
    return isAtEnd_ && !rewind_ && pictures_.empty();
}

void VideoDecoder::Rewind() {
    {
        std::lock_guard lock(mutex_);
        rewind_ = true;
    }
    changed_.notify_all();
}

}  // namespace engine
