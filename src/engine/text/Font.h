#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/graphics/Material.h"
#include "engine/graphics/Texture.h"
#include "engine/objects/Delegate.h"
#include "engine/objects/Type.h"
#include "engine/text/CharacterInfo.h"

namespace engine {

class FontFace;
class GlyphSheet;
struct GlyphPicture;

/// Characters as pictures in one texture.
///
/// A dynamic font draws its file's characters when they are asked for. What the file lacks, Chinese above
/// all, comes from the system's fonts. Where the texture has to be rebuilt, characters move in it: the
/// listeners hear of it before the cameras draw, never within a call to the font, and ask again.
class Font : public Object {
    ENGINE_TYPE(Font);

public:
    /// The system's fonts alone, with Latin and Chinese.
    Font();
    /// From a font file. Throws DataError where it is none.
    explicit Font(std::vector<std::uint8_t> file);
    /// Not dynamic: `characters` as they lie in the material's main texture, for every size.
    Font(std::vector<std::string> familyNames, Handle<Material> material, std::vector<CharacterInfo> characters);

    /// The font file that stands in where a font lacks the character; empty where none has it.
    static std::filesystem::path FallbackFile(char32_t character);
    /// One for all who have no font of their own.
    static Font* Default();

    bool IsDynamic() const { return sheet_ != nullptr; }
    const std::vector<std::string>& FamilyNames() const { return familyNames_; }
    Material* GetMaterial() const { return material_.Get(); }
    /// Null without a material. Its filter mode may be set.
    Texture* MainTexture() const { return material_ ? material_->MainTexture() : nullptr; }

    /// Puts characters into the texture, so that it is rebuilt at most once for all of them.
    void RequestCharacters(std::string_view text, int size, FontStyle style = FontStyle::Normal);
    void RequestCharacters(std::u16string_view text, int size, FontStyle style = FontStyle::Normal);
    /// Fetches the character if need be. False where no font has it; `info` is then unchanged.
    bool GetCharacterInfo(char32_t character, CharacterInfo& info, int size, FontStyle style = FontStyle::Normal);

    /// Another number each time that characters move in the texture: what was remembered of them is out of date.
    int Revision() const { return revision_; }

    static int AddRebuiltListener(Delegate<void(Font*)> listener);
    static void RemoveRebuiltListener(int id);

private:
    struct Stored {
        CharacterInfo info{};  ///< without corners where the font is dynamic
        int x = 0, y = 0;      ///< in the sheet
    };
    ~Font() override;
    void OnDismantle() override;
    void MakeDynamic();
    const Stored* Find(char32_t character, int size, FontStyle style);
    bool Place(const GlyphPicture& glyph, Stored& stored);

    std::vector<std::string> familyNames_;
    Handle<Material> material_;
    std::unique_ptr<FontFace> face_;
    std::unique_ptr<GlyphSheet> sheet_;
    std::unordered_map<std::uint64_t, Stored> characters_;
    int emptiedAt_ = -1;  ///< the frame
    int revision_ = 0;
};

}  // namespace engine
