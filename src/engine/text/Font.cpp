/*
 * Keeps characters as pictures in one growing texture and answers where each lies. Requests and
 * queries both go through Find, which looks in characters_, else draws the glyph with the font's
 * own face or a fallback and has Place put it into the sheet. When the sheet grows or is emptied,
 * the revision goes up and the font is noted in a shared list, which a frame step passes on to
 * listeners later. Fonts built from given characters have no sheet and only look up what they were
 * handed.
 */
#include "engine/text/Font.h"

#include <algorithm>

#include "engine/objects/Listeners.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Time.h"
#include "engine/strings/Utf8.h"
#include "engine/text/FontFace.h"
#include "engine/text/GlyphSheet.h"

namespace engine {
namespace {

constexpr int kLargestFontSize = 1000;

struct Rebuilds {
    Listeners<Font*> listeners;
    std::vector<Handle<Font>> fonts;  ///< that nobody was told of yet
    int step = 0;
};
// Never destroyed, so fonts and listeners that end during the program's exit can still reach it.
Rebuilds& GetRebuilds() {
    static Rebuilds& rebuilds = *new Rebuilds;
    return rebuilds;
}

void TellRebuilt() {
    // Those who ask again may bring about the next rebuild.
    constexpr int kRounds = 5;
    Rebuilds& rebuilds = GetRebuilds();
    // The list is swapped for an empty one before telling, so fonts noted by a listener join the
    // next round instead of upsetting this loop. What is left after the last round waits for the
    // next frame.
    for (int round = 0; round < kRounds && !rebuilds.fonts.empty(); ++round)
        for (const Handle<Font>& font : std::exchange(rebuilds.fonts, {}))
            if (font) rebuilds.listeners.Tell("a listener of fonts", font.Get());
}

void NoteRebuilt(Font* font) {
    Rebuilds& rebuilds = GetRebuilds();
    if (!rebuilds.step) rebuilds.step = Frame::AddStep(Phase::Cameras, &TellRebuilt, -1000);
    // A font that grows several times before the step runs is told of once.
    if (std::find(rebuilds.fonts.begin(), rebuilds.fonts.end(), font) == rebuilds.fonts.end())
        rebuilds.fonts.emplace_back(font);
}

// The character takes the low 32 bits, the size those from 32 on and the style those from 60 on:
// 'A' in bold at size 16 gives 0x1000001000000041. Sizes must stay below 2^28 to keep clear of the
// style.
std::uint64_t KeyOf(char32_t character, int size, FontStyle style) {
    return character | static_cast<std::uint64_t>(size) << 32 | static_cast<std::uint64_t>(style) << 60;
}

}  // namespace

ENGINE_DEFINE(Font, Object, "Font") {}

void CharacterInfo::SetUv(Vector2 bottomLeft, Vector2 topRight, bool flipped) {
    uvBottomLeft = bottomLeft;
    uvTopRight = topRight;
    uvTopLeft = {bottomLeft.x, topRight.y};
    uvBottomRight = {topRight.x, bottomLeft.y};
    if (flipped) std::swap(uvTopLeft, uvBottomRight);
}

Font::Font() {
    if (const FontFace* chinese = FontFace::FindFallback(U'中')) familyNames_ = {chinese->FamilyName()};
    MakeDynamic();
}

Font::Font(std::vector<std::uint8_t> file) : face_(std::make_unique<FontFace>(std::move(file))) {
    familyNames_ = {face_->FamilyName()};
    MakeDynamic();
}

// Keys use size 0, and Find looks them up the same way. Of two entries with the same character and
// style, the first stays.
Font::Font(std::vector<std::string> familyNames, Handle<Material> material, std::vector<CharacterInfo> characters)
    : familyNames_(std::move(familyNames)), material_(material) {
    for (const CharacterInfo& info : characters) characters_.emplace(KeyOf(info.index, 0, info.style), Stored{info});
}

Font::~Font() = default;

void Font::MakeDynamic() {
    sheet_ = std::make_unique<GlyphSheet>();
    material_ = Create<Material>(Shader::Find("GUI/Text Shader"));
    material_->SetMainTexture(&sheet_->GetTexture());
}

// Only a dynamic font made its texture and material itself. The texture goes first, because
// MainTexture reaches it through the material.
void Font::OnDismantle() {
    if (!IsDynamic()) return;
    DestroyImmediate(MainTexture());
    DestroyImmediate(material_);
}

std::filesystem::path Font::FallbackFile(char32_t character) {
    const FontFace* face = FontFace::FindFallback(character);
    return face ? face->Path() : std::filesystem::path();
}

Font* Font::Default() {
    static Handle<Font> shared;
    if (!shared) shared = Create<Font>();
    return shared.Get();
}

void Font::RequestCharacters(std::string_view text, int size, FontStyle style) {
    for (std::size_t i = 0; i < text.size();) Find(NextCharacter(text, i), size, style);
}

void Font::RequestCharacters(std::u16string_view text, int size, FontStyle style) {
    for (std::size_t i = 0; i < text.size();) Find(NextCharacter(text, i), size, style);
}

bool Font::GetCharacterInfo(char32_t character, CharacterInfo& info, int size, FontStyle style) {
    const Stored* found = Find(character, size, style);
    if (!found) return false;
    info = found->info;
    if (!IsDynamic()) return true;
    const Texture& texture = sheet_->GetTexture();
    float x = static_cast<float>(found->x), y = static_cast<float>(found->y);
    Vector2 scale{1 / static_cast<float>(texture.Width()), 1 / static_cast<float>(texture.Height())};
    info.SetUv({x * scale.x, y * scale.y},
               {(x + static_cast<float>(info.maxX - info.minX)) * scale.x,
                (y + static_cast<float>(info.maxY - info.minY)) * scale.y},
               false);
    return true;
}

// The returned pointer holds until characters_ is next cleared, which a later Find may do, so
// callers copy from it at once. Without a sheet the size is ignored and another style is better
// than none.
const Font::Stored* Font::Find(char32_t character, int size, FontStyle style) {
    if (!IsDynamic()) {
        for (FontStyle any : {style, FontStyle::Normal, FontStyle::Bold, FontStyle::Italic, FontStyle::BoldAndItalic})
            if (auto found = characters_.find(KeyOf(character, 0, any)); found != characters_.end())
                return &found->second;
        return nullptr;
    }
    if (size < 1 || size > kLargestFontSize) return nullptr;
    std::uint64_t key = KeyOf(character, size, style);
    if (auto found = characters_.find(key); found != characters_.end()) return &found->second;
    const FontFace* face = face_ && face_->Has(character) ? face_.get() : FontFace::FindFallback(character);
    if (!face) return nullptr;
    GlyphPicture glyph = face->Draw(character, size, style);
    // minY falls below zero for letters that hang under the line: top 9 and height 13 give minY -4
    // and maxY 9.
    Stored stored{{.index = character,
                   .style = style,
                   .advance = glyph.advance,
                   .minX = glyph.left,
                   .maxX = glyph.left + glyph.width,
                   .minY = glyph.top - glyph.height,
                   .maxY = glyph.top}};
    // The entry is stored after Place, which may clear the whole map. A character that found no
    // room isn't remembered, so a later request tries again.
    return Place(glyph, stored) ? &(characters_[key] = stored) : nullptr;
}

// Each failed Add either doubles the sheet or, at its largest, empties it once in a frame. Both
// count as a revision, since growth alone already changes the corners.
bool Font::Place(const GlyphPicture& glyph, Stored& stored) {
    GlyphSheet::Place place;
    while (!sheet_->Add(glyph.width, glyph.height, glyph.alphas, place)) {
        if (!sheet_->Grow()) {
            // Starts anew with what is still asked for, but not again and again for what can't fit.
            if (emptiedAt_ == Time::FrameCount()) return false;
            emptiedAt_ = Time::FrameCount();
            sheet_->Clear();
            characters_.clear();
        }
        ++revision_;
        NoteRebuilt(this);
    }
    stored.x = place.x;
    stored.y = place.y;
    return true;
}

int Font::AddRebuiltListener(Delegate<void(Font*)> listener) {
    return GetRebuilds().listeners.Add(std::move(listener));
}
void Font::RemoveRebuiltListener(int id) {
    GetRebuilds().listeners.Remove(id);
}

}  // namespace engine
