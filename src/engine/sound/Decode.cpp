/*
 * Decodes the sound of a media file into floats, with the channels side by side. The first frame
 * settles the rate, which is kept, and the channel count, at most two; one resampler made for that
 * kind of frame converts each frame, and Append adds the result to the samples.
 */
#include "engine/sound/Decode.h"

#include "engine/sound/MediaFile.h"

extern "C" {
#include <libswresample/swresample.h>
}

#include <algorithm>

namespace engine {
namespace {

// Checked before each frame, so the last one may go past it. At four bytes a sample this is 1 GiB.
constexpr std::size_t kMostSamples = std::size_t{1} << 28;

using Resampler = FfmpegOwned<SwrContext, swr_free>;

/// What a resampler was made for.
struct SampleKind {
    int format, channels, rate;
    explicit SampleKind(const AVFrame& frame)
        : format(frame.format), channels(frame.ch_layout.nb_channels), rate(frame.sample_rate) {}
    bool operator==(const SampleKind&) const = default;
};

Resampler MakeResampler(const AVFrame& frame, const Pcm& pcm) {
    AVChannelLayout in = frame.ch_layout, out;
    av_channel_layout_default(&out, pcm.channels);
    SwrContext* resampler = nullptr;
    swr_alloc_set_opts2(&resampler, &out, AV_SAMPLE_FMT_FLT, pcm.rate, &in, static_cast<AVSampleFormat>(frame.format),
                        frame.sample_rate, 0, nullptr);
    // swr_free also sets the pointer to null, so a failed start returns an empty resampler and the
    // caller's loop never runs.
    if (resampler && swr_init(resampler) < 0) swr_free(&resampler);
    return Resampler(resampler);
}

void Append(Pcm& pcm, SwrContext* resampler, const AVFrame& frame) {
    int room = swr_get_out_samples(resampler, frame.nb_samples);
    if (room <= 0) return;
    std::size_t before = pcm.samples.size(), channels = static_cast<std::size_t>(pcm.channels);
    // The room is an upper bound, so the samples grow by that and are then cut to what was made.
    // With room for 1024 stereo frames and 1000 made, 2048 are added and 2000 stay; an error
    // counts as none.
    pcm.samples.resize(before + static_cast<std::size_t>(room) * channels);
    auto* into = reinterpret_cast<std::uint8_t*>(pcm.samples.data() + before);
    auto** from = const_cast<const std::uint8_t**>(frame.extended_data);
    int made = swr_convert(resampler, &into, room, from, frame.nb_samples);
    pcm.samples.resize(before + static_cast<std::size_t>(std::max(made, 0)) * channels);
}

}  // namespace

Pcm DecodeSound(MediaFile& file, const std::atomic<bool>& isGivenUp) {
    Pcm pcm;
    if (!file.Select(AVMEDIA_TYPE_AUDIO)) return pcm;
    const AVFrame* frame = file.NextFrame(&isGivenUp);
    if (!frame) return pcm;
    const SampleKind kind(*frame);
    pcm.channels = std::min(kind.channels, 2);
    pcm.rate = kind.rate;
    Resampler resampler = MakeResampler(*frame, pcm);
    // A file that changes its format half-way is heard up to there.
    for (; resampler && frame && SampleKind(*frame) == kind && pcm.samples.size() < kMostSamples;
         frame = file.NextFrame(&isGivenUp))
        Append(pcm, resampler.get(), *frame);
    return pcm;
}

Pcm DecodeSound(std::span<const std::uint8_t> bytes) {
    MediaFile file(bytes);
    // The false becomes a temporary flag that lives until the call returns, so this decoding is
    // never given up.
    return DecodeSound(file, false);
}

}  // namespace engine
