extern "C" {
#include <libswresample/swresample.h>
#include <libswscale/swscale.h>
}

#include <algorithm>

#include "engine/codecs/FrameReader.h"
#include "engine/sound/MediaFile.h"

namespace engine {
namespace {

// Counts floats over all channels, so the limit is 1 GiB. It is tested before each frame, and the
// last one may go past it.
constexpr std::size_t kMostSamples = std::size_t{1} << 28;
constexpr int kLargestSide = 4096;

using Resampler = FfmpegOwned<SwrContext, swr_free>;

/// What a resampler was made for.
struct SampleKind {
    // Compared for each frame, since a resampler only fits the format, channels and rate it was
    // set up with.
    int format, channels, rate;
    explicit SampleKind(const AVFrame& frame)
        : format(frame.format), channels(frame.ch_layout.nb_channels), rate(frame.sample_rate) {}
    bool operator==(const SampleKind&) const = default;
};

// Converts to interleaved floats at the rate in `pcm`, which must have its channels and rate
// filled in before. Returns an empty owner on failure, as swr_free also clears the pointer.
Resampler MakeResampler(const AVFrame& frame, const Pcm& pcm) {
    AVChannelLayout in = frame.ch_layout, out;
    av_channel_layout_default(&out, pcm.channels);
    SwrContext* resampler = nullptr;
    swr_alloc_set_opts2(&resampler, &out, AV_SAMPLE_FMT_FLT, pcm.rate, &in, static_cast<AVSampleFormat>(frame.format),
                        frame.sample_rate, 0, nullptr);
    if (resampler && swr_init(resampler) < 0) swr_free(&resampler);
    return Resampler(resampler);
}

void Append(Pcm& pcm, SwrContext* resampler, const AVFrame& frame) {
    // This is an upper bound, so the buffer grows by it first and is cut to what was really made.
    // With 2000 stereo floats before, room for 1024 and 1000 made, it goes to 4048 and then 4000.
    int room = swr_get_out_samples(resampler, frame.nb_samples);
    if (room <= 0) return;
    std::size_t before = pcm.samples.size(), channels = static_cast<std::size_t>(pcm.channels);
    pcm.samples.resize(before + static_cast<std::size_t>(room) * channels);
    auto* into = reinterpret_cast<std::uint8_t*>(pcm.samples.data() + before);
    // Planar sound with more than eight channels has planes that `data` can't hold;
    // `extended_data` lists them all.
    auto** from = const_cast<const std::uint8_t**>(frame.extended_data);
    int made = swr_convert(resampler, &into, room, from, frame.nb_samples);
    // An error is negative and counts as 0, which takes the added room away again.
    pcm.samples.resize(before + static_cast<std::size_t>(std::max(made, 0)) * channels);
}

class FfmpegFile : public MediaFile {
public:
    FfmpegFile(const char* path, std::span<const std::uint8_t> bytes) : reader_(path, bytes) {}
    ~FfmpegFile() override { sws_freeContext(scaler_); }
    bool IsOpen() const { return reader_.IsOpen(); }

    double Seconds() const override {
        // FFmpeg counts the duration in microseconds and marks an unknown one with a negative
        // number, which becomes 0 here.
        return std::max(static_cast<double>(reader_.Format().duration) / AV_TIME_BASE, 0.0);
    }

    Pcm ReadSound(const std::atomic<bool>& isGivenUp) override {
        Pcm pcm;
        if (!reader_.Select(AVMEDIA_TYPE_AUDIO)) return pcm;
        const AVFrame* frame = reader_.NextFrame(isGivenUp);
        if (!frame) return pcm;
        const SampleKind kind(*frame);
        // Mono stays mono; anything above two channels is mixed down to stereo.
        pcm.channels = std::min(kind.channels, 2);
        pcm.rate = kind.rate;
        // The first frame has been read already to learn the format, so the loop appends before it
        // reads the next.
        Resampler resampler = MakeResampler(*frame, pcm);
        // A file that changes its format half-way is heard up to there.
        for (; resampler && frame && SampleKind(*frame) == kind && pcm.samples.size() < kMostSamples;
             frame = reader_.NextFrame(isGivenUp))
            Append(pcm, resampler.get(), *frame);
        return pcm;
    }

    // Comes before ReadPicture, which takes its frames and time base from the selected stream.
    bool ChoosePictures() override { return reader_.Select(AVMEDIA_TYPE_VIDEO); }

    std::optional<Picture> ReadPicture(const std::atomic<bool>& isGivenUp) override {
        const AVFrame* frame = reader_.NextFrame(isGivenUp);
        if (!frame) return std::nullopt;
        const AVStream& stream = reader_.Stream();
        // Moments count from the stream's start: with a time base of 1/90000, a start of 9000 and
        // a timestamp of 99000, the picture belongs at 1 second.
        const double start = stream.start_time == AV_NOPTS_VALUE ? 0 : static_cast<double>(stream.start_time);
        const double moment = static_cast<double>(frame->best_effort_timestamp) - start;
        Picture picture{moment * av_q2d(stream.time_base), frame->width, frame->height, {}};
        Convert(*frame, picture);
        return picture;
    }

    void Rewind() override { reader_.Rewind(); }

private:
    /// Leaves it without pixels where it can't be shown.
    void Convert(const AVFrame& frame, Picture& picture) {
        if (frame.width > kLargestSide || frame.height > kLargestSide) return;
        // Reuses the scaler while size and format stay the same; otherwise it frees the old one
        // and returns another, so the result must replace the member.
        scaler_ =
            sws_getCachedContext(scaler_, frame.width, frame.height, static_cast<AVPixelFormat>(frame.format),
                                 frame.width, frame.height, AV_PIX_FMT_RGBA, SWS_BILINEAR, nullptr, nullptr, nullptr);
        if (!scaler_) return;
        const int row = frame.width * 4;
        picture.pixels.resize(static_cast<std::size_t>(row) * static_cast<std::size_t>(frame.height));
        // Starts at the last row and steps backwards, so the picture is stored bottom row first.
        // For 4 x 3 pixels a row is 16 bytes, and rows go to offsets 32, 16 and 0.
        std::uint8_t* last[] = {picture.pixels.data() + static_cast<std::ptrdiff_t>(row) * (frame.height - 1)};
        const int upwards[] = {-row};
        sws_scale(scaler_, frame.data, frame.linesize, 0, frame.height, last, upwards);
    }

    FrameReader reader_;
    SwsContext* scaler_ = nullptr;
};

}  // namespace
}  // namespace engine

// The caller owns the result. A file that doesn't open is destroyed here and gives null.
extern "C" engine::MediaFile* OpenMedia(const char* path, std::span<const std::uint8_t> bytes) {
    auto file = std::make_unique<engine::FfmpegFile>(path, bytes);
    return file->IsOpen() ? file.release() : nullptr;
}
