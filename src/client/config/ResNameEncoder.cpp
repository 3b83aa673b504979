#include "client/config/ResNameEncoder.h"

#include <algorithm>
#include <cstdint>
#include <iterator>

#include "client/config/BuildConfig.h"
#include "data/table/ConvertUtil.h"
#include "engine/strings/Utf8.h"

namespace client {
namespace {

constexpr std::uint64_t kWordCount = 3552;
constexpr std::string_view kNeutralKey = "00000000";

/// Parts of paths with a word of their own. Their places are part of the stored names.
constexpr std::string_view kSegments[] = {
    "bytes",          "errorres",
    "custom",         "ui",
    "dynamic",        "streamingassets",
    "resinfo",        "csv",
    "element",        "tex",
    "texture",        "model",
    "effect",         "material",
    "mesh",           "bone",
    "anim",           "animation",
    "scene",          "scenes",
    "scenecfg",       "map",
    "terrain",        "sound",
    "music",          "voice",
    "video",          "movie",
    "font",           "atlas",
    "uiatlas",        "uifont",
    "uipanel",        "uidata",
    "icon",           "cutscene",
    "shader",         "merge",
    "animevent",      "concomitantevent",
    "allshaderes",    "floatstring",
    "environment",    "soundcfg",
    "sprite2d",       "smodel2d",
    "terrainelement",
};
static_assert(std::size(kSegments) == 47);

/// Pieces that would tell what a resource is; replaced inside all other parts of paths.
constexpr std::string_view kFragments[] = {"weapon", "monster", "player", "effect", "model", "skill", "mount",
                                           "scene",  "icon",    "role",   "wing",   "npc",   "pet",   "boss"};
static_assert(std::size(kFragments) == 14);

std::string Word(std::uint64_t number) {
    constexpr std::string_view kConsonants = "bdfghjklmnprstvz", kVowels = "aeiou";
    constexpr std::uint64_t kSyllables = kConsonants.size() * kVowels.size();
    // The factor spreads neighbours, and meets no word twice: it has no divisor in common with their number.
    std::uint64_t mixed = number % kWordCount * 1753 % (kSyllables * kSyllables);
    std::string word;
    for (std::uint64_t syllable : {mixed / kSyllables, mixed % kSyllables}) {
        word += kConsonants[syllable / kVowels.size()];
        word += kVowels[syllable % kVowels.size()];
    }
    return word;
}

std::uint64_t Shift(std::string_view key) {
    if (key == kNeutralKey) return 0;
    std::uint64_t sum = 0;
    for (char byte : key) sum += static_cast<unsigned char>(byte);
    return sum * 1000 % kWordCount;
}

std::uint64_t Code(char byte) {
    if (byte >= '0' && byte <= '9') return static_cast<std::uint64_t>(byte - '0' + 1);
    if (byte >= 'a' && byte <= 'z') return static_cast<std::uint64_t>(byte - 'a' + 12);
    if (byte >= 'A' && byte <= 'Z') return static_cast<std::uint64_t>(byte - 'A' + 12);
    return byte == '_' ? 11 : byte == '-' ? 38 : 39;
}

std::string ReplaceFragments(std::string text, std::uint64_t shift) {
    for (std::string_view fragment : kFragments)
        if (text.find(fragment) != std::string::npos)
            text = data::ConvertUtil::Replace(text, fragment, Word(Shift(fragment) + shift));
    return text;
}

}  // namespace

std::string ResNameEncoder::EncodeWithKey(std::string_view segment, std::string_view key) {
    if (key.empty() || segment.empty()) return std::string(segment);
    const std::uint64_t shift = Shift(key);
    if (auto found = std::ranges::find(kSegments, segment); found != std::end(kSegments))
        return Word(static_cast<std::uint64_t>(found - kSegments) + shift);
    const std::size_t count = segment.size();
    if (count == 1) return Word(Code(segment[0]) + shift);

    // Pairs are bytes, what lies between them counts in UTF-16 units.
    auto pair = [&](std::size_t at) { return Word(Code(segment[at]) * 40 + Code(segment[at + 1]) + shift); };
    const std::u16string units = engine::ToUtf16(segment);
    auto middle = [&](std::size_t leaveOut) {
        return units.size() <= 2 + leaveOut
                   ? ""
                   : engine::ToUtf8(std::u16string_view(units).substr(2, units.size() - 2 - leaveOut));
    };
    if (key == kNeutralKey) return pair(0) + middle(0);
    if (count < 4) return ReplaceFragments(pair(0) + middle(0), shift);
    return ReplaceFragments(pair(0) + middle(2) + pair(count - 2), shift);
}

std::string ResNameEncoder::GetEncodeUrl(std::string_view path, std::string_view key) {
    std::string encoded;
    for (;;) {
        std::size_t slash = path.find('/');
        encoded += EncodeWithKey(path.substr(0, slash), key);
        if (slash == std::string_view::npos) return encoded;
        encoded += '/';
        path.remove_prefix(slash + 1);
    }
}

std::string ResNameEncoder::GetEncodeStr(std::string_view name) {
    return EncodeWithKey(name, BuildConfig::GetCurPackResKey());
}

std::string ResNameEncoder::GetEncodeUrl(std::string_view path) {
    return GetEncodeUrl(path, BuildConfig::GetCurPackResKey());
}

}  // namespace client
