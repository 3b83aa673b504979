/*
 * Decodes the frames of one stream of a media file with FFmpeg, from a path or from bytes in
 * memory. The constructor opens the container and looks through its streams; if that fails,
 * format_ is null and IsOpen says so. Select then sets up the decoder, which NextFrame and Rewind
 * need. NextFrame feeds packets from the container to the decoder until a frame comes out.
 */
#include "engine/codecs/FrameReader.h"

#include <algorithm>
#include <cstring>
#include <string>
#include <vector>

namespace engine {
namespace {

/// Of a film. A decoder keeps up to 16 pictures.
constexpr int kMostPixels = 4096 * 4096;

/// Looks for what the file's head doesn't say, for which it may decode some frames.
bool FindStreams(AVFormatContext* format) {
    std::vector<AVDictionary*> options(format->nb_streams);
    for (AVDictionary*& each : options) av_dict_set_int(&each, "max_pixels", kMostPixels, 0);
    const bool isFound = avformat_find_stream_info(format, options.data()) >= 0;
    for (AVDictionary*& each : options) av_dict_free(&each);
    return isFound;
}

}  // namespace

/// What FFmpeg reads from when the file lies in memory.
struct FrameReader::Memory {
    std::span<const std::uint8_t> bytes;
    std::size_t place = 0;
    AVIOContext* io = nullptr;

    explicit Memory(std::span<const std::uint8_t> file) : bytes(file) {
        constexpr int kBuffer = 1 << 15;
        io = avio_alloc_context(static_cast<unsigned char*>(av_malloc(kBuffer)), kBuffer, 0, this, Read, nullptr, Seek);
    }
    // FFmpeg may have put another buffer in place of the first, so the one that io holds now is
    // freed, and before io itself.
    ~Memory() {
        av_freep(&io->buffer);
        avio_context_free(&io);
    }
    static int Read(void* self, std::uint8_t* into, int size) {
        Memory& file = *static_cast<Memory*>(self);
        // At place 90 of 100 bytes a request for 32768 gets 10, and the next one the end. Seek
        // keeps place within the size, so the subtraction can't wrap.
        std::size_t count = std::min(static_cast<std::size_t>(size), file.bytes.size() - file.place);
        if (count == 0) return AVERROR_EOF;
        std::memcpy(into, file.bytes.data() + file.place, count);
        file.place += count;
        return static_cast<int>(count);
    }
    static std::int64_t Seek(void* self, std::int64_t offset, int whence) {
        Memory& file = *static_cast<Memory*>(self);
        auto size = static_cast<std::int64_t>(file.bytes.size());
        if (whence & AVSEEK_SIZE) return size;
        whence &= ~AVSEEK_FORCE;
        if (whence == SEEK_CUR) offset += static_cast<std::int64_t>(file.place);
        if (whence == SEEK_END) offset += size;
        if (offset < 0 || offset > size) return -1;
        file.place = static_cast<std::size_t>(offset);
        return offset;
    }
};

FrameReader::FrameReader(const char* path, std::span<const std::uint8_t> bytes) {
    if (!path) {
        memory_ = std::make_unique<Memory>(bytes);
        format_ = avformat_alloc_context();
        format_->pb = memory_->io;
    }
    // The prefix keeps names such as "http:" what they are here: names of files.
    Open(path ? "file:" + std::string(path) : "");
}

FrameReader::~FrameReader() {
    // Must come before memory_ goes, which the format still reads from through pb.
    avformat_close_input(&format_);
}

void FrameReader::Open(const std::string& url) {
    [[maybe_unused]] static const bool s_quiet = (av_log_set_level(AV_LOG_QUIET), true);
    // A playlist that calls itself a sound opens no connection.
    AVDictionary* options = nullptr;
    av_dict_set(&options, "protocol_whitelist", "file", 0);
    // On failure FFmpeg frees the format, even one made by the constructor, and sets format_ to
    // null.
    int result = avformat_open_input(&format_, url.c_str(), nullptr, &options);
    av_dict_free(&options);
    if (result < 0) return;
    if (!FindStreams(format_)) avformat_close_input(&format_);
}

bool FrameReader::Select(AVMediaType kind) {
    const AVCodec* codec = nullptr;
    int stream = format_ ? av_find_best_stream(format_, kind, -1, -1, &codec, 0) : -1;
    if (stream < 0 || !codec) return false;
    decoder_.reset(avcodec_alloc_context3(codec));
    packet_.reset(av_packet_alloc());
    frame_.reset(av_frame_alloc());
    stream_ = stream;
    // The limit in FindStreams reached just the decoders used for probing; this one needs its own.
    decoder_->max_pixels = kMostPixels;
    return avcodec_parameters_to_context(decoder_.get(), Stream().codecpar) >= 0 &&
           avcodec_open2(decoder_.get(), codec, nullptr) >= 0;
}

const AVFrame* FrameReader::NextFrame(const std::atomic<bool>& isGivenUp) {
    while (!isGivenUp) {
        int result = avcodec_receive_frame(decoder_.get(), frame_.get());
        if (result >= 0) return frame_.get();
        // Before the end of the file a failure here means that the decoder wants another packet or
        // met a damaged one, so reading goes on.
        if (result == AVERROR_EOF || drained_) return nullptr;
        if (av_read_frame(format_, packet_.get()) < 0) {
            drained_ = true;
            // An empty packet makes the decoder hand out the pictures it still holds back.
            avcodec_send_packet(decoder_.get(), nullptr);
            continue;
        }
        if (packet_->stream_index == stream_) avcodec_send_packet(decoder_.get(), packet_.get());
        av_packet_unref(packet_.get());
    }
    return nullptr;
}

void FrameReader::Rewind() {
    av_seek_frame(format_, -1, format_->start_time == AV_NOPTS_VALUE ? 0 : format_->start_time, AVSEEK_FLAG_BACKWARD);
    // Drops pictures from before the jump and ends the draining, so that the decoder takes packets
    // again.
    avcodec_flush_buffers(decoder_.get());
    drained_ = false;
}

}  // namespace engine
