#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "core/stream/Bytes.h"
#include "packer/Lines.h"
#include "packer/MapGround.h"
#include "packer/Models.h"
#include "packer/Sources.h"
#include "scene/blocks/EntityBlocks.h"

namespace sample {

/// Makes what both kinds of map have, out of the lines that Maps.h tells. Each kind derives a class that reads its own.
class MapMaker {
public:
    MapMaker(const Sources& sources, const Numbers& numbers, const scene::MapInfo& map, scene::SceneDataFile& file)
        : sources_(sources), numbers_(numbers), map_(map), file_(file), ground_(map) {}
    virtual ~MapMaker() = default;

    core::Bytes Make(std::string_view text);

protected:
    /// False for what such maps don't have.
    virtual bool Read(Line& line);
    virtual void AddThing(Line& line) = 0;
    /// After the last line.
    virtual void Finish() { ground_.Fill(file_); }

    /// What a thing of a model or a texture has on both kinds of map.
    scene::DisplayInfoPtr MakeThing(Line& line, resource::ResType kind) const;

    /// Where a thing stands in the file's lists.
    struct ThingPlace {
        bool isFar = false;
        int index = 0;
    };
    void Remember(const std::string& name, ThingPlace place);
    ThingPlace Find(const std::string& name) const;

    const Sources& sources_;
    const Numbers& numbers_;
    const scene::MapInfo& map_;
    scene::SceneDataFile& file_;
    MapGround ground_;

private:
    void AddPoint(Line& line);
    int FindPoint(const std::string& name) const;
    void AddRoad(Line& line);
    void AddGate(Line& line);

    std::vector<std::string> points_;
    std::map<std::string, ThingPlace> things_;
    std::set<std::string> shared_;  ///< names of several things
};

}  // namespace sample
