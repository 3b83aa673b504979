/*
 * Turns PNG and JPEG files into RGBA pixels and back, by way of libpng and libjpeg. Decode picks a
 * reader by the file's signature; the shared Read asks it for the head, checks the size, and only
 * then makes memory and has the rows read. Pixels lie in memory with the lowest row first, while
 * both formats begin at the top, so all rows are reached through Rows. An error in a library jumps
 * back into the reader's or writer's current method, which returns false, and the destructors then
 * free what the library had made.
 */
#include "engine/graphics/Picture.h"

#include <algorithm>
#include <csetjmp>
#include <cstdio>
#include <cstdlib>

#include <jpeglib.h>
#include <png.h>
// After jpeglib.h:
#include <jerror.h>

namespace engine::Picture {
namespace {

// Both libraries leave by a jump when a file is broken. So nothing that has a destructor may be made between a setjmp
// and the last call that can come back to it.

constexpr std::size_t kMostPixels = 1 << 25, kLargestSide = 1 << 14;
/// Neither format says more with a byte: a PNG's longest match is 258 bytes in 2 bits.
constexpr std::size_t kMostPixelsInAByte = 258 * 4 * 8;
/// A JPEG of a few kilobytes can repaint a large picture many thousand times.
constexpr int kMostScans = 100;

/// Rows of a picture in memory, counted from the top.
struct Rows {
    std::uint8_t* lowest;
    std::size_t width, height;

    // Row 0 is the top one and lies last. In a picture 2 wide and 3 high it starts at byte 16, and
    // row 2 at byte 0.
    std::uint8_t* operator[](std::size_t row) const { return lowest + (height - 1 - row) * width * 4; }
};

// ---- PNG ----

[[noreturn]] void LeavePng(png_structp png, png_const_charp) {
    // The library doesn't expect its error handler to return, so this goes back to the setjmp of
    // the method that is running.
    png_longjmp(png, 1);
}
// Given in place of null, with which the library would print its warnings.
void IgnorePng(png_structp, png_const_charp) {}

class PngReader {
public:
    // Relies on the order of the members, as info_ is made from png_. If png_ is null, info_ is
    // null too, so ReadHead tests just info_.
    explicit PngReader(std::span<const std::uint8_t> file)
        : left_(file),
          png_(png_create_read_struct(PNG_LIBPNG_VER_STRING, nullptr, LeavePng, IgnorePng)),
          info_(png_create_info_struct(png_)) {}
    PngReader(const PngReader&) = delete;
    ~PngReader() { png_destroy_read_struct(&png_, &info_, nullptr); }

    std::size_t Width() const { return png_get_image_width(png_, info_); }
    std::size_t Height() const { return png_get_image_height(png_, info_); }

    bool ReadHead() {
        // Each method sets its own place to return to, because a jump into a function that has
        // already returned is undefined.
        if (!info_ || setjmp(png_jmpbuf(png_))) return false;
        png_set_read_fn(png_, this, Read);
        // Chunks are used even if their checksum doesn't match, both those the picture needs and
        // the others.
        png_set_crc_action(png_, PNG_CRC_QUIET_USE, PNG_CRC_QUIET_USE);
#ifdef PNG_IGNORE_ADLER32  // newer systems build the library without it
        png_set_option(png_, PNG_IGNORE_ADLER32, PNG_OPTION_ON);
#endif
        // The negative count extends this to known chunks, except IHDR, PLTE, tRNS, IDAT and IEND,
        // which make up the picture.
        png_set_keep_unknown_chunks(png_, PNG_HANDLE_CHUNK_NEVER, nullptr, -1);  // colour profiles, texts and the like
        png_read_info(png_, info_);
        return true;
    }

    bool ReadRows(const Rows& rows) {
        if (setjmp(png_jmpbuf(png_))) return false;
        // These four bring every kind of PNG to the four bytes a pixel that Rows counts with:
        // palettes, small greys and transparent colours are expanded, 16 bits cut to 8, grey
        // spread to three channels, and an alpha of 255 added where there is none. They have to be
        // set before png_read_update_info, which puts them into effect.
        png_set_expand(png_);
        png_set_strip_16(png_);
        png_set_gray_to_rgb(png_);
        png_set_add_alpha(png_, 255, PNG_FILLER_AFTER);
        const int passes = png_set_interlace_handling(png_);
        png_read_update_info(png_, info_);
        // An interlaced file goes over all rows several times, each pass adding pixels to those
        // already there, so the rows must stay in place between passes. Other files take one pass.
        for (int pass = 0; pass < passes; ++pass)
            for (std::size_t row = 0; row < rows.height; ++row) png_read_row(png_, rows[row], nullptr);
        return true;
    }

private:
    static void Read(png_structp png, png_bytep into, std::size_t size) {
        auto& left = static_cast<PngReader*>(png_get_io_ptr(png))->left_;
        // A file that ends too early leaves through png_error, which doesn't return, so the copy
        // below never goes past the end.
        if (size > left.size()) png_error(png, "");
        std::copy_n(left.begin(), size, into);
        left = left.subspan(size);
    }

    std::span<const std::uint8_t> left_;
    png_structp png_;
    png_infop info_;
};

struct PngWriter {
    png_structp png = png_create_write_struct(PNG_LIBPNG_VER_STRING, nullptr, LeavePng, IgnorePng);
    png_infop info = png_create_info_struct(png);
    // A member and not a local of Write, so a jump out of the library can't skip its destructor.
    std::vector<std::uint8_t> file;

    ~PngWriter() { png_destroy_write_struct(&png, &info); }

    static void Append(png_structp png, png_bytep bytes, std::size_t size) {
        auto& file = static_cast<PngWriter*>(png_get_io_ptr(png))->file;
        file.insert(file.end(), bytes, bytes + size);
    }

    bool Write(const Rows& rows) {
        // A width or height of 0 also ends up here, as the library refuses such a head.
        if (!info || setjmp(png_jmpbuf(png))) return false;
        png_set_write_fn(png, this, Append, nullptr);
        png_set_IHDR(png, info, static_cast<png_uint_32>(rows.width), static_cast<png_uint_32>(rows.height), 8,
                     PNG_COLOR_TYPE_RGBA, PNG_INTERLACE_NONE, PNG_COMPRESSION_TYPE_DEFAULT, PNG_FILTER_TYPE_DEFAULT);
        png_set_compression_level(png, 4);  // a third of the time that 6 takes
        png_write_info(png, info);
        for (std::size_t row = 0; row < rows.height; ++row) png_write_row(png, rows[row]);
        png_write_end(png, nullptr);
        return true;
    }
};

// ---- JPEG ----

/// What both directions need to come back from an error.
struct JpegErrors : jpeg_error_mgr {
    std::jmp_buf back;

    JpegErrors() {
        jpeg_std_error(this);
        // The library knows just the base class; the cast finds the jump buffer that lies behind
        // it in the same object.
        error_exit = [](j_common_ptr jpeg) { std::longjmp(static_cast<JpegErrors*>(jpeg->err)->back, 1); };
        emit_message = [](j_common_ptr jpeg, int) {
            const int code = jpeg->err->msg_code;
            // The library would carry on after these two, a file that ends early and a broken
            // code, and fill in the rest. Here they count as errors. Other warnings are passed
            // over in silence.
            if (code == JWRN_JPEG_EOF || code == JWRN_HUFF_BAD_CODE) jpeg->err->error_exit(jpeg);
        };
    }
};

class JpegReader {
public:
    explicit JpegReader(std::span<const std::uint8_t> file) : file_(file) {}
    JpegReader(const JpegReader&) = delete;
    ~JpegReader() { jpeg_destroy_decompress(&jpeg_); }

    std::size_t Width() const { return jpeg_.image_width; }
    std::size_t Height() const { return jpeg_.image_height; }

    bool ReadHead() {
        // Has to be set before the decompressor is made, since making it can already report an
        // error. Creation clears the rest of the struct but keeps this.
        jpeg_.err = &errors_;
        if (setjmp(errors_.back)) return false;
        jpeg_create_decompress(&jpeg_);
        jpeg_mem_src(&jpeg_, file_.data(), file_.size());
        jpeg_read_header(&jpeg_, TRUE);
        return true;
    }

    bool ReadRows(const Rows& rows) {
        if (setjmp(errors_.back)) return false;
        progress_.progress_monitor = [](j_common_ptr jpeg) {
            // Called now and then while decoding. A file that reaches scan 101 is given up like a
            // broken one.
            if (reinterpret_cast<j_decompress_ptr>(jpeg)->input_scan_number > kMostScans) jpeg->err->error_exit(jpeg);
        };
        jpeg_.progress = &progress_;
        const bool isPrint = jpeg_.num_components == 4;
        // The library doesn't turn four inks into RGB, so they are read as they are and converted
        // row by row. For the rest it writes RGBA itself, with an alpha of 255.
        jpeg_.out_color_space = isPrint ? JCS_CMYK : JCS_EXT_RGBA;
        jpeg_start_decompress(&jpeg_);
        while (jpeg_.output_scanline < jpeg_.output_height) {
            std::uint8_t* row = rows[jpeg_.output_scanline];
            jpeg_read_scanlines(&jpeg_, &row, 1);
            if (isPrint) ShowInks(row, rows.width);
        }
        return true;
    }

private:
    /// Inks are stored by how much paper they leave.
    static void ShowInks(std::uint8_t* pixel, std::size_t count) {
        for (; count-- > 0; pixel += 4) {
            // Both values say how much light is left, so they multiply; 127 rounds to the nearest.
            // A colour of 200 with a black of 128 gives (25600 + 127) / 255 = 100.
            for (int i = 0; i < 3; ++i) pixel[i] = static_cast<std::uint8_t>((pixel[i] * pixel[3] + 127) / 255);
            pixel[3] = 255;
        }
    }

    std::span<const std::uint8_t> file_;
    JpegErrors errors_;
    jpeg_progress_mgr progress_{};
    // Zeroed, so that destroying it is harmless even if ReadHead never came to create it.
    jpeg_decompress_struct jpeg_{};
};

struct JpegWriter {
    JpegErrors errors;
    jpeg_compress_struct jpeg{};
    // Allocated by the library with malloc and owned by this struct, hence free in the destructor.
    std::uint8_t* file = nullptr;
    unsigned long size = 0;

    ~JpegWriter() {
        jpeg_destroy_compress(&jpeg);
        std::free(file);
    }

    bool Write(const Rows& rows, int quality) {
        jpeg.err = &errors;
        if (setjmp(errors.back)) return false;
        jpeg_create_compress(&jpeg);
        jpeg_mem_dest(&jpeg, &file, &size);
        jpeg.image_width = static_cast<JDIMENSION>(rows.width);
        jpeg.image_height = static_cast<JDIMENSION>(rows.height);
        jpeg.input_components = 4;
        // The fourth byte is skipped, so alpha is lost. The defaults below depend on this colour
        // space, so it comes first.
        jpeg.in_color_space = JCS_EXT_RGBX;
        jpeg_set_defaults(&jpeg);
        jpeg_set_quality(&jpeg, quality, TRUE);
        // The defaults store colour at half the width and height of brightness. With brightness at
        // factor 1, like the colours, both have the full size.
        if (quality > 90) jpeg.comp_info[0].h_samp_factor = jpeg.comp_info[0].v_samp_factor = 1;  // full colours
        jpeg_start_compress(&jpeg, TRUE);
        while (jpeg.next_scanline < jpeg.image_height) {
            std::uint8_t* row = rows[jpeg.next_scanline];
            jpeg_write_scanlines(&jpeg, &row, 1);
        }
        jpeg_finish_compress(&jpeg);
        return true;
    }
};

// ---- Both ----

/// Asks for memory only once the head says that it is worth it.
template <class T, class Reader>
bool Read(Reader&& reader, std::size_t fileSize, int& width, int& height, std::vector<T>& pixels) {
    if (!reader.ReadHead()) return false;
    const std::size_t columns = reader.Width(), rows = reader.Height();
    // Limiting the sides first keeps the product below small, at most 2^28.
    if (std::max(columns, rows) > kLargestSide) return false;
    // A file of 100 bytes may hold at most 825600 pixels, so one that claims 1000 by 1000 is
    // refused before any memory is asked for. However large the file, 2^25 pixels is the limit,
    // such as 8192 by 4096.
    if (columns * rows > std::min(kMostPixels, fileSize * kMostPixelsInAByte)) return false;
    // One element a pixel for a T of four bytes, four for single bytes. It lives outside the
    // methods that call setjmp, so it is freed as usual when reading fails.
    std::vector<T> read(columns * rows * 4 / sizeof(T));
    if (!reader.ReadRows({reinterpret_cast<std::uint8_t*>(read.data()), columns, rows})) return false;
    // The caller's values are touched only from here on, so a failure leaves them as they were.
    width = static_cast<int>(columns);
    height = static_cast<int>(rows);
    pixels = std::move(read);
    return true;
}

template <class T>
bool Read(std::span<const std::uint8_t> file, int& width, int& height, std::vector<T>& pixels) {
    // The length is tested first because the comparison reads eight bytes. Whatever isn't a PNG
    // goes to the JPEG reader, which fails on anything else, an empty file included.
    const bool isPng = file.size() >= 8 && png_sig_cmp(file.data(), 0, 8) == 0;
    return isPng ? Read(PngReader(file), file.size(), width, height, pixels)
                 : Read(JpegReader(file), file.size(), width, height, pixels);
}

/// For writers, which only read them.
Rows RowsOf(int width, int height, std::span<const Color32> colors) {
    // The span must hold width times height colours, beginning with the lowest row.
    return {reinterpret_cast<std::uint8_t*>(const_cast<Color32*>(colors.data())), static_cast<std::size_t>(width),
            static_cast<std::size_t>(height)};
}

}  // namespace

bool Decode(std::span<const std::uint8_t> file, Pixels& pixels) {
    return Read(file, pixels.width, pixels.height, pixels.colors);
}

bool Decode(std::span<const std::uint8_t> file, Bytes& bytes) {
    return Read(file, bytes.width, bytes.height, bytes.rgba);
}

std::vector<std::uint8_t> EncodePng(int width, int height, std::span<const Color32> colors) {
    PngWriter writer;
    // An empty result means failure.
    if (!writer.Write(RowsOf(width, height, colors))) return {};
    return std::move(writer.file);
}

std::vector<std::uint8_t> EncodeJpeg(int width, int height, std::span<const Color32> colors, int quality) {
    JpegWriter writer;
    if (!writer.Write(RowsOf(width, height, colors), std::clamp(quality, 1, 100))) return {};
    // Copies the bytes, since the writer frees its own when it goes out of scope.
    return {writer.file, writer.file + writer.size};
}

}  // namespace engine::Picture
