/*
 * Reads and writes the game's weather with the same Transfer functions, so that both directions
 * keep one order of fields. The file has a version, then the records by name, then the area maps
 * by name. A record's kind stands before it and decides which type Create makes to read the rest.
 * FindArea and GetNames then tell which records hold at a place.
 */
#include "scene/environment/EnvironmentData.h"

#include <algorithm>

#include "engine/log/Log.h"
#include "resource/stored/Transfer.h"

namespace scene {
namespace {

using core::QelmarStream;
using resource::Transfer;

void TransferNames(QelmarStream& stream, std::vector<std::string>& names) {
    resource::TransferList(stream, names, 2, [&](std::string& name) { Transfer(stream, name); });
}

/// An id stands only behind a name.
void TransferResource(QelmarStream& stream, std::string& name, int& id) {
    Transfer(stream, name);
    // On reading, an empty name leaves the id as it was, which is -1 in a new record.
    if (!name.empty()) Transfer(stream, id);
}

template <class T, class Each>
void TransferByName(QelmarStream& stream, std::map<std::string, T>& all, Each each) {
    constexpr std::size_t kLeastBytes = 6;
    if (!stream.IsRead()) {
        stream.WriteInt(static_cast<int>(all.size()));
        // The map hands out its entries sorted by name, so the same data is written in the same
        // order each time.
        for (auto& [name, value] : all) {
            stream.WriteString(name);
            each(value);
        }
        return;
    }
    for (int rest = resource::ReadCount(stream, kLeastBytes); rest > 0; --rest) {
        const std::string name = stream.ReadString();
        T value;
        // The value is read in full before it goes into the map, so a failure halfway leaves no
        // unfinished entry there.
        each(value);
        if (!all.emplace(name, std::move(value)).second) throw engine::DataError("the weather has two of " + name);
    }
}

void TransferRecord(QelmarStream& stream, std::shared_ptr<EnvironmentRecord>& record) {
    // On reading there is no record yet, and the 0 is replaced by the file's number. On writing,
    // the record exists and Create is passed over.
    int kind = record ? static_cast<int>(record->EnvironmentType()) : 0;
    Transfer(stream, kind);
    if (!record) record = EnvironmentRecord::Create(static_cast<EnvironmentKind>(kind));
    // Kinds such as eTime have no record type. Reading can't skip one, as the file doesn't say how
    // long it is, so the whole transfer ends. Writing a null record ends here too, as kind 0.
    if (!record) {
        engine::Log::Error("不支持的环境类型 " + std::to_string(kind));
        throw engine::DataError("不支持的环境类型 eUndefine");
    }
    record->Transfer(stream);
}

}  // namespace

std::shared_ptr<EnvironmentRecord> EnvironmentRecord::Create(EnvironmentKind kind) {
    if (kind == EnvironmentKind::eWorldWeather) return std::make_shared<WorldWeatherRecord>();
    if (kind == EnvironmentKind::eScreenWeather) return std::make_shared<ScreenWeatherRecord>();
    if (kind == EnvironmentKind::eCamera) return std::make_shared<CameraEnvironmentRecord>();
    return nullptr;
}

void WorldWeatherRecord::Transfer(QelmarStream& stream) {
    TransferResource(stream, effectName, effectId);
    resource::Transfer(stream, emissionRate, height, scatter, rotation, margin, Name);
}

void ScreenWeatherRecord::Transfer(QelmarStream& stream) {
    TransferResource(stream, textureName, textureId);
    int kind = static_cast<int>(animation);
    resource::Transfer(stream, kind, scrolls, scrollSpeed, frameInterval, frameGrid, Name, placement);
    // The number is checked before it becomes an enum value: 2 gives eScroll, while 0 or 7 gives
    // eNone.
    const bool isKnown = kind >= static_cast<int>(EnvironmentAnimType::eNone) &&
                         kind <= static_cast<int>(EnvironmentAnimType::eUVAnimate);
    animation = isKnown ? static_cast<EnvironmentAnimType>(kind) : EnvironmentAnimType::eNone;
}

void CameraEnvironmentRecord::Transfer(QelmarStream& stream) {
    resource::Transfer(stream, angle, rotation, distance, Name);
}

int EnvironmentAreaMap::FindArea(engine::Vector2 place) const {
    // Where areas overlap, the one that stands first in the list wins, so their order in the file
    // matters.
    const auto found = std::ranges::find_if(areas, [&](const Area& area) { return area.place.Contains(place); });
    return found == areas.end() ? kNoArea : static_cast<int>(found - areas.begin());
}

const std::vector<std::string>& EnvironmentAreaMap::GetNames(int area) const {
    // Apart from kNoArea, an index outside the list makes at() throw; other negative ones turn
    // into huge numbers and do so too.
    return area == kNoArea ? defaultNames : areas.at(static_cast<std::size_t>(area)).names;
}

void EnvironmentAreaMap::Transfer(QelmarStream& stream) {
    constexpr std::size_t kLeastBytes = 20;
    TransferNames(stream, defaultNames);
    resource::TransferList(stream, areas, kLeastBytes, [&](Area& area) {
        resource::Transfer(stream, area.place);
        TransferNames(stream, area.names);
    });
}

void EnvironmentData::Transfer(QelmarStream& stream) {
    int version = 1;
    // The version has to be taken from the stream even on reading, or the records would start at
    // the wrong place.
    resource::Transfer(stream, version);
    TransferByName(stream, records,
                   [&](std::shared_ptr<EnvironmentRecord>& record) { TransferRecord(stream, record); });
    TransferByName(stream, areaMaps, [&](EnvironmentAreaMap& map) { map.Transfer(stream); });
}

}  // namespace scene
