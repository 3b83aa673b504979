/*
 * Encodes pictures and one channel of sound into an MP4 file in memory, with the libav libraries.
 * The constructor opens both codecs and writes the head, AddPicture fills one reused frame,
 * AddSound cuts the samples into frames, and Finish drains both codecs and returns the bytes. All
 * of them share one Encoder, whose Write carries packets from a codec to the file. Finish closes
 * the buffer, so it comes last and once.
 */
#include "films/FilmFile.h"

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libswscale/swscale.h>
}

#include <algorithm>
#include <string>
#include <utility>

#include "engine/log/Error.h"

namespace sample {
namespace {

// Fits a libav function that takes a pointer to a pointer to std::unique_ptr. It clears only the
// local copy of the pointer.
template <class T, void (*Free)(T**)>
struct Freed {
    void operator()(T* object) const { Free(&object); }
};
template <class T, void (*Free)(T**)>
using Owned = std::unique_ptr<T, Freed<T, Free>>;
using Codec = Owned<AVCodecContext, avcodec_free_context>;
using Frame = Owned<AVFrame, av_frame_free>;
using Packet = Owned<AVPacket, av_packet_free>;

// Libav reports failure by negative numbers. Positive ones pass, as avformat_write_header may
// return 1 for success.
void Check(int result, const char* what) {
    if (result < 0) throw engine::Error(std::string("can't write a film: ") + what);
}

// Owns the raw pointers that its destructor frees. The two streams belong to the format and go
// with it.
struct Encoder {
    AVFormatContext* format = nullptr;
    AVIOContext* memory = nullptr;
    AVStream *pictures = nullptr, *sounds = nullptr;
    Codec pictureCodec, soundCodec;
    Frame picture{av_frame_alloc()};
    Packet packet{av_packet_alloc()};
    SwsContext* scaler = nullptr;

    // Also runs when the constructor of Mp4File throws halfway, so each pointer may still be null.
    ~Encoder() {
        sws_freeContext(scaler);
        // Finish leaves this null, so only an unfinished film is closed here. Closing hands over
        // the buffer, which then has to be freed.
        if (std::uint8_t* rest = nullptr; memory) {
            avio_close_dyn_buf(memory, &rest);
            av_free(rest);
        }
        avformat_free_context(format);
    }

    // `set` must fill in size, format and time base before the codec is opened, because opening
    // fixes them.
    Codec Open(AVCodecID id, AVStream*& stream, const auto& set) {
        const AVCodec* kind = avcodec_find_encoder(id);
        if (!kind) throw engine::Error(std::string("this machine can't write ") + avcodec_get_name(id));
        Codec codec(avcodec_alloc_context3(kind));
        set(*codec);
        // MP4 keeps the codec's setup data in the head of the file, so the codec must deliver it
        // apart from the packets.
        codec->flags |= AV_CODEC_FLAG_BITEXACT | AV_CODEC_FLAG_GLOBAL_HEADER;
        codec->thread_count = 1;  // more of them write other files
        Check(avcodec_open2(codec.get(), kind, nullptr), avcodec_get_name(id));
        stream = avformat_new_stream(format, nullptr);
        stream->time_base = codec->time_base;
        // Has to follow the opening, which produces the setup data that is copied here.
        Check(avcodec_parameters_from_context(stream->codecpar, codec.get()), "its head");
        return codec;
    }

    /// Null ends the stream.
    void Write(AVCodecContext& codec, AVStream& stream, const AVFrame* frame) {
        // A codec may hold frames back, so one frame can give no packet, one or several. The loop
        // takes out what is ready.
        Check(avcodec_send_frame(&codec, frame), "a frame");
        while (avcodec_receive_packet(&codec, packet.get()) >= 0) {
            // Writing the head may change the stream's time base. If it became 1/15360, picture 15
            // at 1/15 would get the time 15360, still one second.
            av_packet_rescale_ts(packet.get(), codec.time_base, stream.time_base);
            packet->stream_index = stream.index;
            // Takes over the packet's data and leaves the packet blank, so the same one serves the
            // next round.
            Check(av_interleaved_write_frame(format, packet.get()), "a packet");
        }
    }
};

class Mp4File : public FilmFile {
public:
    Mp4File();
    void AddPicture(const View& view, float light, std::span<const std::uint8_t> caption) override;
    void AddSound(std::span<const float> samples, int rate) override;
    core::Bytes Finish() override;

private:
    Encoder encoder_;
};

Mp4File::Mp4File() {
    constexpr int kSoundRate = 22050;
    av_log_set_level(AV_LOG_ERROR);
    Encoder& e = encoder_;
    Check(avformat_alloc_output_context2(&e.format, nullptr, "mp4", nullptr), "its format");
    // This buffer grows as needed and can be sought in, which the MP4 writer needs to fill in
    // sizes afterwards.
    Check(avio_open_dyn_buf(&e.memory), "its memory");
    e.format->pb = e.memory;
    e.format->flags |= AVFMT_FLAG_BITEXACT;
    e.pictureCodec = e.Open(AV_CODEC_ID_MPEG4, e.pictures, [](AVCodecContext& codec) {
        codec.width = kWidth, codec.height = kHeight;
        codec.pix_fmt = AV_PIX_FMT_YUV420P;
        codec.time_base = {1, kPerSecond};
        // 2 * 15 allows at most 30 pictures from one key picture to the next, which is two
        // seconds.
        codec.gop_size = 2 * kPerSecond;
        // With this flag the quality below holds instead of a bit rate: quantiser 4, in libav's
        // lambda units.
        codec.flags |= AV_CODEC_FLAG_QSCALE;
        codec.global_quality = 4 * FF_QP2LAMBDA;
    });
    e.soundCodec = e.Open(AV_CODEC_ID_AAC, e.sounds, [](AVCodecContext& codec) {
        codec.sample_fmt = AV_SAMPLE_FMT_FLTP;
        codec.sample_rate = kSoundRate;
        codec.ch_layout = AV_CHANNEL_LAYOUT_MONO;
        codec.time_base = {1, kSoundRate};
        codec.bit_rate = 48'000;
    });
    Check(avformat_write_header(e.format, nullptr), "its head");
    e.picture->format = AV_PIX_FMT_YUV420P;
    e.picture->width = kWidth, e.picture->height = kHeight;
    Check(av_frame_get_buffer(e.picture.get(), 0), "a picture");
    // AddPicture counts up before it writes, so the first picture gets time 0.
    e.picture->pts = -1;
}

// Scales the view to the whole picture, whatever its proportions, then darkens it, then lays the
// caption over it. In this order the caption keeps its full brightness when light is 0.
void Mp4File::AddPicture(const View& view, float light, std::span<const std::uint8_t> caption) {
    // Black and white of the brightness plane in limited range YUV.
    constexpr int kBlack = 16, kWhite = 235;
    Encoder& e = encoder_;
    AVFrame& frame = *e.picture;
    // The codec may still refer to the last picture's buffer. In that case the frame gets a buffer
    // of its own before it is overwritten.
    Check(av_frame_make_writable(&frame), "a picture");
    // Makes a new scaler only when the view's size differs from the last one.
    e.scaler = sws_getCachedContext(e.scaler, view.width, view.height, AV_PIX_FMT_RGBA, kWidth, kHeight,
                                    AV_PIX_FMT_YUV420P, SWS_BILINEAR | SWS_BITEXACT, nullptr, nullptr, nullptr);
    sws_scale(e.scaler, &view.pixels, &view.stride, 0, view.height, frame.data, frame.linesize);
    if (light < 1)
        for (int plane = 0; plane < 3; ++plane) {
            // Values shrink towards black, or towards 128, which is colourless. At light 0.5 a
            // brightness of 116 becomes 16 + 50 = 66, and a colour value of 28 becomes 128 - 50 =
            // 78.
            const int middle = plane == 0 ? kBlack : 128;
            // The two colour planes have half the width and height, 384 by 216.
            for (int row = 0; row < (plane == 0 ? kHeight : kHeight / 2); ++row)
                for (std::uint8_t& value :
                     std::span(frame.data[plane] + row * frame.linesize[plane], plane == 0 ? kWidth : kWidth / 2))
                    value = static_cast<std::uint8_t>(middle +
                                                      static_cast<int>(light * static_cast<float>(value - middle)));
        }
    // 76800 bytes make 100 rows, which cover rows 332 to 431. An empty caption makes none, and
    // there may be at most 432.
    const int rows = static_cast<int>(caption.size()) / kWidth;
    for (int row = 0; row < rows; ++row)
        for (int x = 0; x < kWidth; ++x) {
            const int white = caption[static_cast<std::size_t>(row * kWidth + x)];
            std::uint8_t& value = frame.data[0][(kHeight - rows + row) * frame.linesize[0] + x];
            // Blends towards white: 16 stays 16 at 0, becomes 125 at 128 and 235 at 255.
            value = static_cast<std::uint8_t>(value + (kWhite - value) * white / 255);
        }
    ++frame.pts;
    e.Write(*e.pictureCodec, *e.pictures, &frame);
}

void Mp4File::AddSound(std::span<const float> samples, int rate) {
    Encoder& e = encoder_;
    const AVCodecContext& codec = *e.soundCodec;
    if (rate != codec.sample_rate) throw engine::ArgumentError("a film has another rate");
    // With a frame size of 1024, 2500 samples become frames of 1024, 1024 and 452. Only the last
    // may be shorter.
    for (std::size_t start = 0; start < samples.size(); start += static_cast<std::size_t>(codec.frame_size)) {
        const auto part =
            samples.subspan(start).first(std::min(samples.size() - start, static_cast<std::size_t>(codec.frame_size)));
        const Frame frame(av_frame_alloc());
        frame->format = codec.sample_fmt;
        frame->sample_rate = rate;
        frame->ch_layout = codec.ch_layout;
        frame->nb_samples = static_cast<int>(part.size());
        Check(av_frame_get_buffer(frame.get(), 0), "a sound");
        // One channel of planar floats lies wholly in the first plane.
        std::ranges::copy(part, reinterpret_cast<float*>(frame->data[0]));
        // The time base is one sample, so the offset is the time. It begins at 0 in each call,
        // hence one call for the whole sound.
        frame->pts = static_cast<std::int64_t>(start);
        e.Write(*e.soundCodec, *e.sounds, frame.get());
    }
}

core::Bytes Mp4File::Finish() {
    Encoder& e = encoder_;
    // Both codecs must give up the frames they hold before the trailer closes the file.
    e.Write(*e.pictureCodec, *e.pictures, nullptr);
    e.Write(*e.soundCodec, *e.sounds, nullptr);
    Check(av_write_trailer(e.format), "its end");
    std::uint8_t* bytes = nullptr;
    // Clearing the member keeps the destructor from closing the buffer a second time.
    const int size = avio_close_dyn_buf(std::exchange(e.memory, nullptr), &bytes);
    e.format->pb = nullptr;
    core::Bytes file(bytes, bytes + size);
    av_free(bytes);
    return file;
}

}  // namespace
}  // namespace sample

// C linkage keeps the name plain, so that FilmFile::Make finds it by text. The caller owns the
// object.
extern "C" sample::FilmFile* MakeFilmFile() {
    return new sample::Mp4File;
}
