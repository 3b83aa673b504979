/*
 * Reads skills from lines and saves them as one element file. A line opens an element, adds a
 * track to the open one or adds keys to its latest track, so the reader carries the open element
 * and those keys from line to line. An element joins the file when the next one begins or the text
 * ends. Settings that aren't handled here go by name to the record itself, after words have been
 * turned into their numbers.
 */
#include "packer/Elements.h"

#include <algorithm>
#include <set>

#include "core/enums/ModelParts.h"
#include "core/stream/QelmarStream.h"
#include "element/data/ElementFile.h"
#include "element/manager/Types.h"
#include "engine/log/Error.h"
#include "packer/Lines.h"
#include "packer/Names.h"

namespace sample {
namespace {

using element::ElementData;
using element::FrameKeyChannel;
using element::TrackData;
using engine::DataError;
using resource::ResType;
using Settings = element::ElementDataRecord::Settings;

/// What numbers are called, where people need not know them.
struct Word {
    // A word counts for its own setting alone: `with` is 1 for LinkType and means nothing for
    // Mode.
    std::string_view setting, word;
    int number;
};
constexpr Word kWords[] = {
    {"LinkType", "after", 0},   {"LinkType", "with", 1}, {"LinkMode", "place", 0}, {"LinkMode", "figure", 1},
    {"Mode", "Pos2Pos", 0},     {"Mode", "Pos2Dest", 1}, {"Mode", "Src2Pos", 2},   {"Mode", "Src2Dest", 3},
    {"Mode", "Dest2Src", 4},    {"Mode", "Src2Src", 5},  {"Mode", "Dest2Dest", 6}, {"Order", "wave-first", 0},
    {"Order", "line-first", 1},
};

// Names of mount points become their index, and the words of the table their number. Other text
// passes unchanged, so LinkType=after gives "0" and HitFrame=5 stays "5".
std::string ToNumberText(const std::string& setting, const std::string& text) {
    if (setting == "AttachPoint" || setting == "TargetBone") {
        const int part = core::ModelPartUtil::GetPartIndexByName(text);
        // eMax_Bone stands for a name that isn't found, and is also the end of the loop over those
        // that exist.
        if (part == static_cast<int>(core::eBoneName::eMax_Bone)) {
            std::set<std::string> points;
            for (int each = 0; each < part; ++each) points.emplace(core::ModelPartUtil::GetPartName(each));
            throw DataError("there is no mount point " + text + Only(points));
        }
        return std::to_string(part);
    }
    for (const Word& word : kWords)
        if (word.setting == setting && word.word == text) return std::to_string(word.number);
    return text;
}

// Serves for one text: Read moves through the lines once and gathers the elements in file_. It
// keeps a reference to the numbers, which must outlive it.
class ElementReader {
public:
    explicit ElementReader(const Numbers& numbers) : numbers_(numbers) {}

    core::Bytes Read(std::string_view text) {
        // The order of these tests matters. Once past the second one element_ is set, which AddKey
        // and AddTrack rely on. The cast is there because isdigit is undefined for negative
        // characters.
        ForEachLine(text, [&](Line& line) {
            if (line.Word() == "element")
                BeginElement(line);
            else if (!element_)
                throw DataError("the first line names an element");
            else if (std::isdigit(static_cast<unsigned char>(line.Word()[0])))
                AddKey(line);
            else
                AddTrack(line);
        });
        // The last element has no successor that would put it into the file.
        Finish();
        core::QelmarStream stream;
        file_.Save(stream);
        return *stream.GetMemoryStream();
    }

private:
    /// Sets the fields that the line names.
    static void Fill(element::ElementDataRecord& record, Line& line) {
        Settings settings;
        for (const auto& [name, text] : line.Others()) settings[name] = ToNumberText(name, text);
        // The record answers which settings it knows, and the line allows just those.
        line.Allow(record.Set(settings));
    }

    void BeginElement(Line& line) {
        // Must come before the search, which looks in file_ and would miss the element directly
        // above.
        Finish();
        const int number = line.NumberedName();
        if (std::ranges::find(file_.elements, number, &ElementData::Id) != file_.elements.end())
            throw DataError("there is another element " + line.Name());
        element_ = std::make_shared<ElementData>();
        element_->Id = number;
        element_->Name = line.Name(1, "a number and a name");
        Fill(*element_, line);
    }

    void AddTrack(Line& line) {
        using Names = element::ElementTrackTypeNames;
        int kind = 1;
        std::set<std::string> others;
        // Walks through the kinds until the name fits. If none does, it ends at eNone, for which
        // Create gives nothing, as it does for kinds that have a name but no record. Both end in
        // the error below, which lists those that can be made.
        for (; Names::ToKind(kind) != element::ElementTrackType::eNone; ++kind) {
            const std::string name(Names::KeyName(Names::ToKind(kind)));
            if (name == line.Word()) break;
            if (TrackData::Create(Names::ToKind(kind))) others.insert(name);
        }
        const std::shared_ptr<TrackData> track = TrackData::Create(Names::ToKind(kind));
        if (!track) throw DataError("there are no tracks of the kind " + line.Word() + Only(others));
        track->StartTime = line.NumberedName<float>(0, "a time to begin");
        track->EndTime = line.NumberedName<float>(1, "a time to end");
        // Counts from 1: the first track finds an empty list and gets 0 + 1.
        track->TrackIndex = static_cast<int>(element_->Tracks.size()) + 1;
        auto* shown = dynamic_cast<element::ObjectTrackData*>(track.get());
        // `show` is read before Fill, which hands whatever is still unread to the record.
        if (shown && line.Has("show")) Show(*shown, line.Text("show"));
        Fill(*track, line);
        if (track->Kind == element::ElementTrackType::eSound) numbers_.CheckSound(shown->ResName);
        element_->Tracks.push_back(track);
        // The element and the reader share these keys, so what AddKey adds later reaches the
        // element. Tracks and FrameKeys grow together, and the same index belongs to both.
        keys_ = std::make_shared<element::TrackFrameKeys>();
        element_->FrameKeys.push_back(keys_);
    }

    // The kind of track decides between sound and picture. For the others the name decides: a
    // model if there is one called so, else an effect.
    void Show(element::ObjectTrackData& track, const std::string& name) const {
        using enum element::ElementTrackType;
        const bool isPicture = track.Kind == eBlur || track.Kind == eDistortion || track.Kind == ePostEffect;
        const bool isModel = numbers_.resources.contains({ResType::eModel, name});
        track.ResId = numbers_.Resource(track.Kind == eSound ? ResType::eSound
                                        : isPicture          ? ResType::eTex
                                        : isModel            ? ResType::eModel
                                                             : ResType::eEffect,
                                        name);
        track.ResName = name;
    }

    void AddKey(Line& line) {
        // Until the new element has a track, keys_ still belongs to the element before it.
        if (element_->Tracks.empty()) throw DataError("keys stand below a track");
        const float time = ReadSeconds(line.Word());
        const std::pair<const char*, FrameKeyChannel*> channels[] = {
            {"offset", &keys_->Offset}, {"rotation", &keys_->Rotation}, {"scale", &keys_->Scale}};
        for (const auto& [name, channel] : channels) {
            if (!line.Has(name)) continue;
            // Each channel is compared with its own last key. After scale at 1 an offset at 0.5 is
            // fine, a second scale at 0.5 is not; equal times pass.
            if (!channel->Keys.empty() && channel->Keys.back().Time > time)
                throw DataError("keys stand by their times");
            channel->Keys.emplace_back(time, line.Triple(name));
        }
    }

    void Finish() {
        // Leaves element_ empty, so a call with nothing open, as at the first element, does
        // nothing.
        if (element_) file_.elements.push_back(std::exchange(element_, nullptr));
    }

    const Numbers& numbers_;
    element::ElementFile file_;
    std::shared_ptr<ElementData> element_;
    std::shared_ptr<element::TrackFrameKeys> keys_;  ///< of the latest track
};

}  // namespace

core::Bytes MakeElements(std::string_view text, const Numbers& numbers) {
    element::RegisterElementTypes();
    return ElementReader(numbers).Read(text);
}

}  // namespace sample
