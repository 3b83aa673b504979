/*
 * Reads two sorts of font data from token streams: lists of characters to request from a font, and
 * fonts whose characters already lie in a texture. Each HandleToken takes whatever token comes as
 * the start of its list, drops the earlier result and reads counted records. CachedFontLoader then
 * reads one texture from the same stream. Values that aren't kept must still be read, or
 * everything behind them would shift.
 */
#include "resource/kinds/FontLoaders.h"

#include <algorithm>

#include "engine/text/Font.h"
#include "resource/kinds/TextureLoader.h"

namespace resource {
namespace {

constexpr int kFontEnd = 1399;
/// Empty texts and lists have their counts.
constexpr std::size_t kSmallestText = 2, kSmallestRequest = 2 * kSmallestText + 8, kSmallestFont = kSmallestRequest + 4,
                      kSmallestCharacter = kSmallestText + 10 * 4 + 1 + 8 * sizeof(float);

std::vector<std::string> ReadTexts(core::QelmarStream& stream, int count) {
    // The count must not be negative, as the cast would make it huge; the callers take it from
    // ReadCount.
    std::vector<std::string> texts(static_cast<std::size_t>(count));
    for (std::string& text : texts) text = stream.ReadString();
    return texts;
}

engine::CharacterInfo ReadCharacter(core::QelmarStream& stream) {
    engine::CharacterInfo info;
    info.index = static_cast<char32_t>(stream.ReadInt());
    const int style = stream.ReadInt();
    // Other numbers, such as 0 or 7, leave the style that a new CharacterInfo has.
    if (style >= 1 && style <= 3) info.style = static_cast<engine::FontStyle>(style);
    info.advance = stream.ReadInt();
    for (int i = 0; i < 3; ++i) stream.ReadInt();  // bearing and size, which follow from the edges
    info.maxX = stream.ReadInt();
    info.maxY = stream.ReadInt();
    info.minX = stream.ReadInt();
    info.minY = stream.ReadInt();
    const bool flipped = stream.ReadBool();
    // Read into a variable first, because C++ doesn't fix the order in which arguments are
    // evaluated, and two reads in one call could swap the corners.
    const engine::Vector2 bottomLeft = stream.ReadVector2();
    info.SetUv(bottomLeft, stream.ReadVector2(), flipped);
    stream.ReadVector4();  // the other two corners
    return info;
}

}  // namespace

ENGINE_DEFINE(FontCharRequest, engine::Record, "Tessark.CommonSystem.TskFont.FontCharRequest") {}
ENGINE_DEFINE(CachedFontInfo, core::TrackedObject, "Tessark.CommonSystem.TskFont.CachedFontInfo") {}
ENGINE_DEFINE(FontListLoader, TokenStreamLoader, "Tessark.ResourceSystem.ResourceLoader.FontListLoader") {}
ENGINE_DEFINE(CachedFontLoader, TokenStreamLoader, "Tessark.ResourceSystem.ResourceLoader.CachedFontLoader") {}

void FontCharRequest::Request(engine::Font& font) const {
    font.RequestCharacters(characters, fontSize);
}

bool CachedFontInfo::MatchesName(std::string_view wanted) const {
    // The comparison is exact, so upper and lower case differ.
    return wanted == name() || std::ranges::find(aliasNames, wanted) != aliasNames.end();
}

int FontListLoader::EndToken() const {
    return kFontEnd;
}

void FontListLoader::HandleToken(int) {
    requests_.clear();
    // A request takes at least 12 bytes: two empty texts of 2 each, the size and the count of
    // aliases.
    for (int left = ReadCount(kSmallestRequest); left > 0; --left) {
        auto request = std::make_shared<FontCharRequest>();
        request->name = m_stream->ReadString();
        request->fontSize = m_stream->ReadInt();
        request->aliasNames = ReadTexts(*m_stream, ReadCount(kSmallestText));
        request->characters = m_stream->ReadString();
        requests_.push_back(std::move(request));
    }
}

int CachedFontLoader::EndToken() const {
    return kFontEnd;
}

void CachedFontLoader::HandleToken(int) {
    fonts_.clear();
    for (int left = ReadCount(kSmallestFont); left > 0; --left) fonts_.push_back(ReadFont());
    // The stream stands right behind the last font here, so the texture can only be read after the
    // whole list.
    TextureLoader texture("", m_stream, textureId_);
    texture.ParseStep(0, 0);
    for (const std::shared_ptr<CachedFontInfo>& font : fonts_) font->texture = texture.GetTexture();
}

std::shared_ptr<CachedFontInfo> CachedFontLoader::ReadFont() {
    auto font = std::make_shared<CachedFontInfo>(m_stream->ReadString());
    font->fontSize = m_stream->ReadInt();
    font->characters = m_stream->ReadString();
    font->aliasNames = ReadTexts(*m_stream, ReadCount(kSmallestText));
    // A character takes at least 75 bytes: 2 for its text, 40 for ten integers, 1 for the flag and
    // 32 for eight floats.
    for (int left = ReadCount(kSmallestCharacter); left > 0; --left) {
        // Both lists grow together, so the same place in each belongs to one character.
        font->characterLines.push_back(m_stream->ReadString());
        font->characterInfos.push_back(ReadCharacter(*m_stream));
    }
    return font;
}

}  // namespace resource
