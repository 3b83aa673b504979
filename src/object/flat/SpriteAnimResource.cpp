/*
 * Reads where the pictures of a sprite animation lie and holds the controller that plays them.
 * Points and timed keys go through one parser, which differs only in how many numbers a piece
 * needs and who reads them. The places are parsed from the record at construction, whereas the
 * controller comes later with the loaded asset.
 */
#include "object/flat/SpriteAnimResource.h"

#include "core/config/ScreenConfig.h"
#include "data/table/ConvertUtil.h"
#include "engine/strings/Convert.h"

namespace object {

using core::ScreenConfig;

ENGINE_DEFINE(SpriteAnimResource, resource::ResourceItem, "Tessark.ObjectSystem.Object2D.SpriteAnimResource") {}

namespace {

/// Calls read(numbers) for each piece that has so many.
template <class Entry, class Read>
std::vector<Entry> ParsePieces(std::string_view text, std::size_t numbers, Read&& read) {
    std::vector<std::string> pieces = data::ConvertUtil::Split(text, '|');
    // What follows the last "|" is no finished piece. "64_-128|" splits into the piece and an
    // empty rest, and the rest goes; "64_-128" alone gives an empty list.
    if (!pieces.empty()) pieces.pop_back();
    // Sized beforehand, so that a piece with too few numbers keeps its slot with zeros.
    // "64_-128|5|" gives two points, the second 0, 0; skipping it would shift all later
    // directions.
    std::vector<Entry> entries(pieces.size());
    for (std::size_t i = 0; i < pieces.size(); ++i) {
        std::vector<float> values;
        for (const std::string& number : data::ConvertUtil::Split(pieces[i], '_'))
            values.push_back(engine::ParseNumber<float>(number).value_or(0));
        if (values.size() >= numbers) read(entries[i], values);
    }
    return entries;
}

void ReadPlace(SpriteOffsetPoint& point, const std::vector<float>& numbers) {
    point.x = numbers[0] / ScreenConfig::PixelsPerUnit;
    point.y = numbers[1] / ScreenConfig::PixelsPerUnit;
}

}  // namespace

std::vector<SpriteOffsetPoint> SpriteOffsetPoint::ParseList(std::string_view text) {
    return ParsePieces<SpriteOffsetPoint>(text, 2, ReadPlace);
}

std::string SpriteOffsetPoint::ListToText(const std::vector<SpriteOffsetPoint>& points) {
    std::string text;
    for (const SpriteOffsetPoint& point : points)
        text += engine::ToText(point.x * ScreenConfig::PixelsPerUnit) + "_" +
                engine::ToText(point.y * ScreenConfig::PixelsPerUnit) + "|";
    return text;
}

std::vector<SpriteOffsetKey> SpriteOffsetKey::ParseList(std::string_view text) {
    return ParsePieces<SpriteOffsetKey>(text, 3, [](SpriteOffsetKey& key, const std::vector<float>& numbers) {
        ReadPlace(key, numbers);
        key.time = numbers[2];
    });
}

// The base has taken over info by the time the members are set, so they read m_resInfo. The shift
// leaves the top byte: 0x05000000 gives animation 5.
SpriteAnimResource::SpriteAnimResource(resource::ResInfoPtr info)
    : ResourceItem(std::move(info)),
      animation_(m_resInfo->m_ResExr >> 24),
      offsets_(SpriteOffsetKey::ParseList(m_resInfo->m_ExtString)) {}

resource::ResFormat SpriteAnimResource::Format() const {
    return {.file = resource::ResFormat::eBundle, .isCompressed = false, .keepsBundle = true};
}

// An asset of another type is passed over, and a resource without a controller goes on counting as
// not loaded.
void SpriteAnimResource::OnAssetLoaded(engine::Object* asset) {
    if (asset && asset->GetType().Is(engine::TypeOf<engine::AnimatorOverrideController>()))
        controller_ = static_cast<engine::AnimatorController*>(asset);
}

}  // namespace object
