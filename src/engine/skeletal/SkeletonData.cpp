/*
 * Turns a figure's JSON, and the text that places its pictures in a texture, into one constant
 * SkeletonData, and looks things up in it by name. The reader goes through bones, slots, skins and
 * motions in that order, because later parts name things from earlier ones and are stored by the
 * index found there. A name that leads nowhere throws DataError, and JSON of the wrong shape ends
 * in the same error. The finders on the finished data report a missing name by -1 or null instead.
 */
#include "engine/skeletal/SkeletonData.h"

#include <algorithm>
#include <map>
#include <sstream>

#include <nlohmann/json.hpp>

#include "engine/log/Error.h"

namespace engine {
namespace {

using nlohmann::json;

// Searches from the front, so of two with the same name the first is found.
template <class List>
int PlaceOf(const List& list, std::string_view name) {
    const auto found = std::ranges::find(list, name, [](const auto& each) -> std::string_view { return each.name; });
    return found == list.end() ? -1 : static_cast<int>(found - list.begin());
}

// The index is a position in the list as it stands now, so it holds only while nothing is inserted
// before it.
template <class List>
int Need(const List& list, const std::string& name, const char* what) {
    const int place = PlaceOf(list, name);
    if (place < 0) throw DataError(std::string("there is no ") + what + " " + name);
    return place;
}

// A missing part comes back as an empty object that lives as long as the program, so callers can
// loop over the result or keep the reference without a check.
const json& Part(const json& from, const char* name) {
    static const json none = json::object();
    const auto found = from.find(name);
    return found == from.end() ? none : *found;
}

// Names end at white space, so they can't contain any, and a name that comes twice keeps its last
// place.
std::map<std::string, Rect> ReadAtlas(std::string_view atlas) {
    std::istringstream text{std::string(atlas)};
    float width = 0, height = 0;
    if (!(text >> width >> height) || !(width > 0 && height > 0)) throw DataError("the pictures' texture has no size");
    std::map<std::string, Rect> places;
    std::string name;
    for (Rect place; text >> name;) {
        if (!(text >> place.x >> place.y >> place.width >> place.height))
            throw DataError("the picture " + name + " has no place in the texture");
        // Turns pixels from the top into parts from the bottom. In a texture of 100 by 200, a
        // picture at left 10, top 20, 30 wide and 40 high gets x 0.1, y 1 - 60 / 200 = 0.7, width
        // 0.3 and height 0.2.
        places[name] = {place.x / width, 1 - (place.y + place.height) / height, place.width / width,
                        place.height / height};
    }
    return places;
}

// Each key is a pair of time and value; a shorter one throws. Sorting puts the latest key at the
// back, where Lengthen looks for it, and keys of equal time stay in the order of the file.
std::vector<SkeletonData::Key> ReadKeys(const json& from, const char* name) {
    std::vector<SkeletonData::Key> keys;
    for (const json& key : Part(from, name)) keys.push_back({key.at(0).get<float>(), key.at(1).get<float>()});
    std::ranges::stable_sort(keys, {}, &SkeletonData::Key::time);
    return keys;
}

class Reader {
public:
    // Only a reference to the JSON is kept, so it must outlive the reader.
    Reader(const json& source, std::string_view atlas) : source_(source), places_(ReadAtlas(atlas)) {}

    SkeletonData Read() {
        ReadBones();
        ReadSlots();
        ReadSkins();
        ReadMotions();
        // The data is moved out, so a reader can be used only once.
        return std::move(data_);
    }

private:
    void ReadBones() {
        for (const json& from : Part(source_, "bones")) {
            SkeletonData::Bone bone;
            bone.name = from.at("name").get<std::string>();
            // Searched among the bones read so far, which makes a parent's index smaller than its
            // child's. A parent written further down is an error.
            if (from.contains("parent")) bone.parent = Need(data_.bones, from["parent"].get<std::string>(), "bone");
            bone.position = {from.value("x", 0.0f), from.value("y", 0.0f)};
            bone.scale = {from.value("scaleX", 1.0f), from.value("scaleY", 1.0f)};
            bone.angle = from.value("angle", 0.0f);
            data_.bones.push_back(std::move(bone));
        }
        if (data_.bones.empty()) throw DataError("the figure has no bones");
    }

    void ReadSlots() {
        for (const json& from : Part(source_, "slots")) {
            SkeletonData::Slot slot;
            slot.name = from.at("name").get<std::string>();
            slot.picture = from.value("picture", "");
            slot.bone = Need(data_.bones, from.at("bone").get<std::string>(), "bone");
            if (from.contains("color")) {
                const json& color = from["color"];
                slot.color = {color.at(0).get<float>(), color.at(1).get<float>(), color.at(2).get<float>(),
                              color.at(3).get<float>()};
            }
            data_.slots.push_back(std::move(slot));
        }
    }

    void ReadSkins() {
        for (const auto& [name, slots] : Part(source_, "skins").items()) {
            // One list for each slot, also for those the skin leaves out, so that FindPicture can
            // index it with any slot of the figure.
            SkeletonData::Skin skin{name, std::vector<std::vector<SkeletonData::Picture>>(data_.slots.size())};
            for (const auto& [slot, pictures] : slots.items())
                for (const auto& [picture, from] : pictures.items())
                    skin.pictures[static_cast<std::size_t>(Need(data_.slots, slot, "slot"))].push_back(
                        ReadPicture(picture, from));
            data_.skins.insert(name == "default" ? data_.skins.begin() : data_.skins.end(), std::move(skin));
        }
    }

    SkeletonData::Picture ReadPicture(const std::string& name, const json& from) {
        const auto place = places_.find(name);
        // Every picture of a skin must be in the texture, even if no slot or motion shows it.
        if (place == places_.end()) throw DataError("the texture has no picture " + name);
        return {.name = name,
                .position = {from.value("x", 0.0f), from.value("y", 0.0f)},
                .size = {from.value("width", 0.0f), from.value("height", 0.0f)},
                .angle = from.value("angle", 0.0f),
                .uv = place->second};
    }

    void ReadMotions() {
        for (const auto& [name, from] : Part(source_, "motions").items()) {
            SkeletonData::Motion& motion = data_.motions.emplace_back();
            motion.name = name;
            for (const auto& [bone, channels] : Part(from, "bones").items()) {
                SkeletonData::BoneMotion& moved = motion.bones.emplace_back();
                moved.bone = Need(data_.bones, bone, "bone");
                // In the order of the Channel enum, since the index into these names is also the
                // index into the channels.
                const char* const kChannels[] = {"x", "y", "angle", "scaleX", "scaleY"};
                for (int i = 0; i < SkeletonData::eChannelCount; ++i) {
                    moved.channels[i] = ReadKeys(channels, kChannels[i]);
                    Lengthen(motion, moved.channels[i]);
                }
            }
            for (const auto& [slot, changes] : Part(from, "slots").items()) {
                SkeletonData::SlotMotion& changed = motion.slots.emplace_back();
                changed.slot = Need(data_.slots, slot, "slot");
                changed.alpha = ReadKeys(changes, "alpha");
                Lengthen(motion, changed.alpha);
                for (const json& key : Part(changes, "picture"))
                    changed.pictures.emplace_back(key.at(0).get<float>(), key.at(1).get<std::string>());
                std::ranges::stable_sort(changed.pictures, {}, &std::pair<float, std::string>::first);
                // A change of picture counts for the length as a key does: with alpha keys up to
                // 0.5 and a last picture at 0.8 the motion lasts at least 0.8 seconds.
                if (!changed.pictures.empty()) motion.length = std::max(motion.length, changed.pictures.back().first);
            }
        }
    }

    static void Lengthen(SkeletonData::Motion& motion, const std::vector<SkeletonData::Key>& keys) {
        if (!keys.empty()) motion.length = std::max(motion.length, keys.back().time);
    }

    const json& source_;
    std::map<std::string, Rect> places_;
    SkeletonData data_;
};

}  // namespace

std::shared_ptr<const SkeletonData> SkeletonData::Read(std::string_view text, std::string_view atlas) {
    try {
        // Stands in a variable because the reader refers to it until Read is done.
        const json source = json::parse(text);
        return std::make_shared<const SkeletonData>(Reader(source, atlas).Read());
    } catch (const json::exception& error) {
        throw DataError(std::string("a figure can't be read: ") + error.what());
    }
}

int SkeletonData::FindBone(std::string_view name) const {
    return PlaceOf(bones, name);
}

const SkeletonData::Motion* SkeletonData::FindMotion(std::string_view name) const {
    const int place = PlaceOf(motions, name);
    // The pointer leads into the list itself and is good only as long as this SkeletonData lives.
    return place < 0 ? nullptr : &motions[static_cast<std::size_t>(place)];
}

const SkeletonData::Picture* SkeletonData::FindPicture(std::string_view skin, int slot, std::string_view name) const {
    // The default skin is tried when the wanted one is unknown or has no such picture in this
    // slot, so a skin need only hold what differs.
    for (const std::string_view each : {skin, std::string_view("default")}) {
        const int place = PlaceOf(skins, each);
        if (place < 0) continue;
        const std::vector<Picture>& pictures =
            skins[static_cast<std::size_t>(place)].pictures.at(static_cast<std::size_t>(slot));
        const int found = PlaceOf(pictures, name);
        if (found >= 0) return &pictures[static_cast<std::size_t>(found)];
    }
    return nullptr;
}

}  // namespace engine
