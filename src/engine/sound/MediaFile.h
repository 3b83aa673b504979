#pragma once

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
}

#include <atomic>
#include <cstdint>
#include <filesystem>
#include <memory>
#include <span>

namespace engine {

template <class T, void (*Free)(T**)>
struct FfmpegDeleter {
    void operator()(T* object) const { Free(&object); }
};
template <class T, void (*Free)(T**)>
using FfmpegOwned = std::unique_ptr<T, FfmpegDeleter<T, Free>>;
using MediaPacket = FfmpegOwned<AVPacket, av_packet_free>;
using MediaFrame = FfmpegOwned<AVFrame, av_frame_free>;

/// A sound or video file that is read packet by packet. Heavy to include: for the .cpp files of those
/// who decode. One thread at a time.
class MediaFile {
public:
    explicit MediaFile(const std::filesystem::path& path);
    /// The bytes must outlive it.
    explicit MediaFile(std::span<const std::uint8_t> bytes);
    ~MediaFile();
    MediaFile(const MediaFile&) = delete;

    bool IsOpen() const { return format_ != nullptr; }
    AVFormatContext& Format() { return *format_; }
    /// Chooses the best stream of a kind. False where there is none that can be decoded.
    bool Select(AVMediaType kind);
    const AVStream& Stream() const { return *format_->streams[stream_]; }

    /// The next frame of the chosen stream; null at the end. Damaged parts are passed over. Gives up
    /// when `isGivenUp` rises.
    const AVFrame* NextFrame(const std::atomic<bool>* isGivenUp = nullptr);
    void Rewind();

private:
    struct Memory;
    void Open(const char* url);

    std::unique_ptr<Memory> memory_;
    AVFormatContext* format_ = nullptr;
    int stream_ = -1;
    FfmpegOwned<AVCodecContext, avcodec_free_context> decoder_;
    MediaPacket packet_;
    MediaFrame frame_;
    bool drained_ = false;
};

}  // namespace engine
