#pragma once

#include <string_view>

#include "engine/graphics/Texture.h"
#include "engine/text/CharacterInfo.h"
#include "resource/stored/TokenStreamLoader.h"

namespace engine {
class Font;
}

namespace resource {

/// Characters that a font shall have ready in one size.
class FontCharRequest : public engine::Record {
    ENGINE_TYPE(FontCharRequest);

public:
    std::string name;
    std::vector<std::string> aliasNames;
    int fontSize = 0;
    std::string characters;

    void Request(engine::Font& font) const;
};
using FontRequests = std::vector<std::shared_ptr<FontCharRequest>>;

/// One size of a font whose characters were drawn beforehand.
class CachedFontInfo : public core::TrackedObject {
    ENGINE_TYPE(CachedFontInfo);

public:
    using TrackedObject::TrackedObject;

    std::vector<std::string> aliasNames;
    int fontSize = 0;
    std::string characters;
    std::vector<std::string> characterLines;  ///< one for each character info
    std::vector<engine::CharacterInfo> characterInfos;
    engine::Handle<engine::Texture2D> texture;

    bool IsFontSize(int size) const { return size == fontSize; }
    /// Also by an alias.
    bool MatchesName(std::string_view name) const;
    bool Matches(std::string_view name, int size) const { return MatchesName(name) && IsFontSize(size); }
};
using CachedFonts = std::vector<std::shared_ptr<CachedFontInfo>>;

/// Reads which characters the client wants drawn at its start.
class FontListLoader : public TokenStreamLoader {
    ENGINE_TYPE(FontListLoader);

public:
    using TokenStreamLoader::TokenStreamLoader;
    const FontRequests& GetFontList() const { return requests_; }

protected:
    int EndToken() const override;
    bool ParseAtOnce() const override { return true; }
    void HandleToken(int token) override;

private:
    FontRequests requests_;
};

/// Reads fonts that were drawn beforehand, and the texture that they share. Main thread only.
class CachedFontLoader : public TokenStreamLoader {
    ENGINE_TYPE(CachedFontLoader);

public:
    CachedFontLoader(std::string name, std::shared_ptr<core::QelmarStream> stream, int textureId)
        : TokenStreamLoader(std::move(name), std::move(stream)), textureId_(textureId) {}
    const CachedFonts& Fonts() const { return fonts_; }

protected:
    int EndToken() const override;
    bool ParseAtOnce() const override { return true; }
    void HandleToken(int token) override;

private:
    std::shared_ptr<CachedFontInfo> ReadFont();

    int textureId_;
    CachedFonts fonts_;
};

}  // namespace resource
