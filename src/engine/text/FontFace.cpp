/*
 * Opens font files with FreeType and draws single characters as rows of alpha values. Has tells
 * whether a face maps a character, and Draw scales, styles and renders it. FindFallback walks a
 * shared list of files, opening them as they are needed and keeping them open. Draw is const but
 * works in the face's own size and glyph slot, so one face can't serve two threads at once.
 */
#include "engine/text/FontFace.h"

#include <algorithm>

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_SYNTHESIS_H

#include "engine/host/Application.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"

namespace engine {
namespace {

// Made at first use and kept. If it throws, the static stays unset and the next call tries again.
FT_Library Library() {
    static const FT_Library library = [] {
        FT_Library made = nullptr;
        if (FT_Init_FreeType(&made) != 0) throw Error("fonts can't be drawn");
        return made;
    }();
    return library;
}

}  // namespace

// Owns the FreeType handle. Where opening fails it is still null, for which FT_Done_Face merely
// returns an error.
struct FontFace::Face {
    FT_Face face = nullptr;
    ~Face() { FT_Done_Face(face); }
};

// FreeType reads from these bytes for as long as the face lives and takes no copy. file_ is
// declared before face_ and so outlives it.
FontFace::FontFace(std::vector<std::uint8_t> file) : file_(std::move(file)), face_(std::make_unique<Face>()) {
    if (FT_New_Memory_Face(Library(), file_.data(), static_cast<FT_Long>(file_.size()), 0, &face_->face) != 0)
        throw DataError("this is no font file");
}

FontFace::FontFace(const std::filesystem::path& path) : path_(path), face_(std::make_unique<Face>()) {
    if (FT_New_Face(Library(), path.c_str(), 0, &face_->face) != 0) throw DataError(path.string() + " is no font file");
}

FontFace::~FontFace() = default;

std::string FontFace::FamilyName() const {
    return face_->face->family_name ? face_->face->family_name : "";
}

// Index 0 is the glyph for missing characters.
bool FontFace::Has(char32_t character) const {
    return FT_Get_Char_Index(face_->face, character) != 0;
}

GlyphPicture FontFace::Draw(char32_t character, int size, FontStyle style) const {
    FT_Face face = face_->face;
    // Embedded bitmaps are left out, because slanting works on outlines only. A failure here gives
    // an empty picture with no advance.
    if (FT_Set_Pixel_Sizes(face, 0, static_cast<FT_UInt>(size)) != 0 ||
        FT_Load_Char(face, character, FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP) != 0)
        return {};
    FT_GlyphSlot slot = face->glyph;
    int wanted = static_cast<int>(style);
    // Bold is bit 1 and italic bit 2, so BoldAndItalic asks for both. Only what the face doesn't
    // already have is imitated.
    if (wanted & 1 && !(face->style_flags & FT_STYLE_FLAG_BOLD)) FT_GlyphSlot_Embolden(slot);
    if (wanted & 2 && !(face->style_flags & FT_STYLE_FLAG_ITALIC)) FT_GlyphSlot_Oblique(slot);
    // Read after emboldening, which widens it. The unit is 1/64 pixel and 32 rounds to the
    // nearest: 620 becomes 652 >> 6 = 10, and 600 becomes 9.
    GlyphPicture glyph{.advance = static_cast<int>((slot->advance.x + 32) >> 6)};
    if (FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL) != 0) return glyph;
    const FT_Bitmap& picture = slot->bitmap;
    glyph.left = slot->bitmap_left;
    glyph.top = slot->bitmap_top;
    glyph.width = static_cast<int>(picture.width);
    glyph.height = static_cast<int>(picture.rows);
    // FreeType puts the top row first, the sheet wants the lowest first. Rows are pitch bytes
    // apart, which may be more than the width, so each is copied on its own.
    for (int row = glyph.height - 1; row >= 0; --row) {
        const unsigned char* from = picture.buffer + static_cast<std::ptrdiff_t>(row) * picture.pitch;
        glyph.alphas.insert(glyph.alphas.end(), from, from + picture.width);
    }
    return glyph;
}

namespace {

/// Latin letters first, since most Chinese fonts have none or poor ones.
constexpr const char* kSystemFonts[] = {
    "/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf",
    "/usr/share/fonts-droid-fallback/truetype/DroidSansFallback.ttf",
    "/usr/share/fonts/truetype/droid/DroidSansFallbackFull.ttf",
    "/usr/share/fonts/truetype/wqy/wqy-microhei.ttc",
    "/usr/share/fonts/opentype/noto/NotoSansCJK-Regular.ttc",
};

std::vector<std::filesystem::path> FallbackFiles() {
    std::vector<std::filesystem::path> files;
    std::error_code error;
    for (std::filesystem::directory_iterator entry(Application::PackageFolder() + "/fonts", error), end;
         !error && entry != end; entry.increment(error))
        files.push_back(entry->path());
    // A directory is listed in no certain order; sorting makes the choice among the package's
    // fonts the same everywhere. A missing folder just adds none.
    std::sort(files.begin(), files.end());
    for (const char* file : kSystemFonts)
        if (std::filesystem::exists(file, error)) files.emplace_back(file);
    return files;
}

}  // namespace

const FontFace* FontFace::FindFallback(char32_t character) {
    struct Fallback {
        std::filesystem::path file;
        std::unique_ptr<FontFace> face{};
    };
    // Never freed, so faces handed out stay valid. Erasing a broken file moves the entries, but
    // not the faces that they point to.
    static std::vector<Fallback>& fallbacks = *[] {
        auto* list = new std::vector<Fallback>;
        for (std::filesystem::path& file : FallbackFiles()) list->push_back({std::move(file)});
        if (list->empty()) Log::Warning("there is no font on this system: texts stay empty");
        return list;
    }();
    // A file is opened when no one before it has a character.
    for (auto fallback = fallbacks.begin(); fallback != fallbacks.end();) {
        try {
            if (!fallback->face) fallback->face = std::make_unique<FontFace>(fallback->file);
        } catch (const DataError& error) {
            Log::Warning(error.what());
            // erase already gives the next entry, so the step at the loop's end is skipped.
            fallback = fallbacks.erase(fallback);
            continue;
        }
        if (fallback->face->Has(character)) return fallback->face.get();
        ++fallback;
    }
    return nullptr;
}

}  // namespace engine
