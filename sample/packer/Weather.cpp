/*
 * Reads the text of the weather line by line into one EnvironmentData and writes that out as
 * bytes. Read picks a method by the first word of a line. Particles, pictures and views become
 * records with names; maps and areas refer to these names, so the records have to stand above
 * them, and an area goes to the latest map. An error in a line ends it all with an exception,
 * before anything is written.
 */
#include "packer/Weather.h"

#include "core/stream/QelmarStream.h"
#include "engine/log/Error.h"
#include "packer/Lines.h"
#include "packer/Names.h"
#include "scene/environment/EnvironmentData.h"
#include "scene/tables/MapTable.h"

namespace sample {
namespace {

using engine::DataError;
using resource::ResType;

class WeatherMaker {
public:
    // The numbers are kept by reference and have to outlive the maker; the sources are needed just
    // here.
    WeatherMaker(const Sources& sources, const Numbers& numbers) : numbers_(numbers) {
        maps_.LoadFromText(sources.ReadTable("tables/game/map.csv"));
    }

    core::Bytes Make(std::string_view text) {
        ForEachLine(text, [this](Line& line) { Read(line); });
        core::QelmarStream stream;
        weather_.Transfer(stream);
        return *stream.GetMemoryStream();
    }

private:
    void Read(Line& line) {
        constexpr struct {
            const char* word;
            void (WeatherMaker::*read)(Line&);
        } kWords[] = {{"particles", &WeatherMaker::AddParticles},
                      {"picture", &WeatherMaker::AddPicture},
                      {"view", &WeatherMaker::AddView},
                      {"map", &WeatherMaker::AddMap},
                      {"area", &WeatherMaker::AddArea}};
        for (const auto& [word, read] : kWords)
            if (line.Word() == word) return (this->*read)(line);
        throw DataError("the weather has no " + line.Word() + Only({"area", "map", "particles", "picture", "view"}));
    }

    // Puts a record that has just its name into the weather and gives it back to be filled; the
    // weather shares its ownership, so the reference stays good. The three kinds share one set of
    // names: a picture can't be called like particles above it.
    template <class Record>
    Record& Add(Line& line) {
        auto record = std::make_shared<Record>();
        record->Name = line.Name();
        if (!weather_.records.emplace(record->Name, record).second)
            throw DataError("there is another " + record->Name + " above");
        return *record;
    }

    void AddParticles(Line& line) {
        auto& weather = Add<scene::WorldWeatherRecord>(line);
        weather.effectName = line.Text("effect");
        weather.effectId = numbers_.Resource(ResType::eEffect, weather.effectName);
        weather.emissionRate = line.Number("rate");
        // Put as a negation, so that NaN is refused as well.
        if (!(weather.emissionRate >= 0 && weather.emissionRate <= 110)) throw DataError("rate goes from 0 to 110");
        weather.height = line.Number("height", 0);
        weather.rotation = line.Triple("turn", {});
        weather.scatter = line.Is("scatter");
        weather.margin = line.Number("margin", 0);
    }

    void AddPicture(Line& line) {
        auto& weather = Add<scene::ScreenWeatherRecord>(line);
        weather.textureName = line.Text("texture");
        weather.textureId = numbers_.Resource(ResType::eTex, weather.textureName);
        // Holds for a picture that scrolls or stands still; frames put the type's own default
        // back, and place overrules either.
        weather.placement = {0, 0, 1.5f, 1};
        if (line.Has("frames")) {
            const std::vector<float> frames = line.Numbers("frames", 3, 3);
            // Keeps the divisions below away from zero. For example, frames=4,2,0.1 gives the grid
            // 4, 2, 0.25, 0.5, the last two being one frame's share of the width and height.
            if (frames[0] < 1 || frames[1] < 1) throw DataError("frames has columns, rows and seconds");
            weather.animation = scene::EnvironmentAnimType::eUVAnimate;
            weather.frameGrid = {frames[0], frames[1], 1 / frames[0], 1 / frames[1]};
            weather.frameInterval = frames[2];
            weather.placement = {};
        } else {
            weather.animation = scene::EnvironmentAnimType::eScroll;
            weather.scrolls = line.Has("scroll");
            if (weather.scrolls) weather.scrollSpeed = line.Place("scroll");
        }
        if (!line.Has("place")) return;
        const std::vector<float> place = line.Numbers("place", 4, 4);
        weather.placement = {place[0], place[1], place[2], place[3]};
    }

    void AddView(Line& line) {
        auto& weather = Add<scene::CameraEnvironmentRecord>(line);
        weather.angle = line.Number("angle");
        weather.rotation = line.Number("turn", 0);
        weather.distance = line.Number("distance");
    }

    // Gives an empty list where the line has no shows. A name that isn't declared yet is an error,
    // even if it comes further down.
    std::vector<std::string> ReadShown(Line& line) const {
        if (!line.Has("shows")) return {};
        std::vector<std::string> names = line.List("shows");
        for (const std::string& name : names)
            if (!weather_.records.contains(name)) throw DataError("there is no " + name + " above");
        return names;
    }

    void AddMap(Line& line) {
        const auto row = maps_.GetRow(line.NumberedName());
        if (!row) throw DataError("tables/game/map.csv has no map " + line.Name());
        // Maps are kept by the name in their row, not by their number. The entry is made here,
        // empty, and filled below.
        const auto [map, isNew] = weather_.areaMaps.try_emplace(row->name);
        if (!isNew) throw DataError("there is another map " + line.Name() + " above");
        map_ = &map->second;
        map_->defaultNames = ReadShown(line);
    }

    void AddArea(Line& line) {
        if (!map_) throw DataError("an area stands below its map");
        const engine::Vector2 from = line.Place("from"), size = line.Place("to") - from;
        // Refuses a second corner that is level with the first, or to the left of it or below.
        // From 38,22 to 55,38 the size is 17,16.
        if (!(size.x > 0 && size.y > 0)) throw DataError("from is the lower left corner of an area, and to the other");
        map_->areas.push_back({{from.x, from.y, size.x, size.y}, ReadShown(line)});
    }

    const Numbers& numbers_;
    scene::MapTable maps_;
    scene::EnvironmentData weather_;
    scene::EnvironmentAreaMap* map_ = nullptr;  ///< the latest one
};

}  // namespace

core::Bytes MakeWeather(const Sources& sources, std::string_view text, const Numbers& numbers) {
    return WeatherMaker(sources, numbers).Make(text);
}

}  // namespace sample
