#pragma once

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
}

#include <atomic>
#include <cstdint>
#include <memory>
#include <span>
#include <string>

namespace engine {

template <class T, void (*Free)(T**)>
struct FfmpegDeleter {
    void operator()(T* object) const { Free(&object); }
};
template <class T, void (*Free)(T**)>
using FfmpegOwned = std::unique_ptr<T, FfmpegDeleter<T, Free>>;
using MediaPacket = FfmpegOwned<AVPacket, av_packet_free>;
using MediaFrame = FfmpegOwned<AVFrame, av_frame_free>;

/// Reads the frames of one stream of a file, packet by packet.
class FrameReader {
public:
    /// Without a path it reads the bytes, which must outlive it.
    FrameReader(const char* path, std::span<const std::uint8_t> bytes);
    ~FrameReader();
    FrameReader(const FrameReader&) = delete;

    bool IsOpen() const { return format_ != nullptr; }
    const AVFormatContext& Format() const { return *format_; }
    /// Chooses the best stream of a kind. False where there is none that can be decoded.
    bool Select(AVMediaType kind);
    const AVStream& Stream() const { return *format_->streams[stream_]; }

    /// The next frame of the chosen stream; null at the end. Damaged parts are passed over.
    const AVFrame* NextFrame(const std::atomic<bool>& isGivenUp);
    void Rewind();

private:
    struct Memory;
    void Open(const std::string& url);

    std::unique_ptr<Memory> memory_;
    AVFormatContext* format_ = nullptr;
    int stream_ = -1;
    FfmpegOwned<AVCodecContext, avcodec_free_context> decoder_;
    MediaPacket packet_;
    MediaFrame frame_;
    bool drained_ = false;
};

}  // namespace engine
