#include "engine/video/VideoDecoder.h"

#include "engine/sound/Decode.h"
#include "engine/sound/MediaFile.h"
#include "engine/sound/Voice.h"

extern "C" {
#include <libswscale/swscale.h>
}

#include <algorithm>

namespace engine {
namespace {

constexpr std::size_t kAhead = 6;
constexpr int kLargestSide = 8192;

std::unique_ptr<MediaFile> Open(const VideoDecoder::Source& source) {
    return source.bytes ? std::make_unique<MediaFile>(*source.bytes) : std::make_unique<MediaFile>(source.path);
}

/// Turns frames of any kind into pixels.
class Converter {
public:
    ~Converter() { sws_freeContext(scaler_); }
    VideoDecoder::Picture Convert(const AVFrame& frame, double time) {
        VideoDecoder::Picture picture{time, frame.width, frame.height, {}};
        scaler_ =
            sws_getCachedContext(scaler_, frame.width, frame.height, static_cast<AVPixelFormat>(frame.format),
                                 frame.width, frame.height, AV_PIX_FMT_RGBA, SWS_BILINEAR, nullptr, nullptr, nullptr);
        if (!scaler_ || frame.width > kLargestSide || frame.height > kLargestSide) return {};
        int row = frame.width * 4;
        picture.pixels.resize(static_cast<std::size_t>(row) * static_cast<std::size_t>(frame.height));
        std::uint8_t* last[] = {picture.pixels.data() + static_cast<std::ptrdiff_t>(row) * (frame.height - 1)};
        const int upwards[] = {-row};
        sws_scale(scaler_, frame.data, frame.linesize, 0, frame.height, last, upwards);
        return picture;
    }

private:
    SwsContext* scaler_ = nullptr;
};

}  // namespace

VideoDecoder::VideoDecoder(Source source) : source_(std::move(source)), thread_([this] { Run(); }) {}

VideoDecoder::~VideoDecoder() {
    {
        std::lock_guard lock(mutex_);
        isGivenUp_ = true;
    }
    changed_.notify_all();
    thread_.join();
}

void VideoDecoder::Run() {
    std::unique_ptr<MediaFile> file = Open(source_);
    if (!file->IsOpen()) {
        state_ = State::Failed;
        return;
    }
    if (file->Format().duration > 0) seconds_ = static_cast<double>(file->Format().duration) / AV_TIME_BASE;
    Pcm sound = DecodeSound(*Open(source_), isGivenUp_);
    if (!sound.samples.empty()) sound_ = std::make_shared<SoundBuffer>(sound);
    seconds_ = std::max(seconds_, sound.Seconds());
    sound = {};
    bool hasPictures = file->Select(AVMEDIA_TYPE_VIDEO);
    state_ = State::Ready;
    if (hasPictures) ReadPictures(*file);
}

void VideoDecoder::ReadPictures(MediaFile& file) {
    const AVStream& stream = file.Stream();
    double start = stream.start_time == AV_NOPTS_VALUE ? 0 : static_cast<double>(stream.start_time);
    Converter converter;
    bool isAtEnd = false;
    while (true) {
        {
            std::unique_lock lock(mutex_);
            changed_.wait(lock, [&] { return isGivenUp_ || rewind_ || (!isAtEnd && pictures_.size() < kAhead); });
            if (isGivenUp_) return;
            if (std::exchange(rewind_, false)) {
                pictures_.clear();
                lock.unlock();
                file.Rewind();
                isAtEnd = false;
            }
        }
        const AVFrame* frame = file.NextFrame(&isGivenUp_);
        if (!frame) {
            isAtEnd = true;
            continue;
        }
        auto moment = static_cast<double>(frame->best_effort_timestamp);
        Picture picture = converter.Convert(*frame, (moment - start) * av_q2d(stream.time_base));
        std::lock_guard lock(mutex_);
        if (!picture.pixels.empty() && !rewind_) pictures_.push_back(std::move(picture));
    }
}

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

void VideoDecoder::Rewind() {
    {
        std::lock_guard lock(mutex_);
        rewind_ = true;
    }
    changed_.notify_all();
}

}  // namespace engine
