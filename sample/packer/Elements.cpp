#include "packer/Elements.h"

#include <algorithm>
#include <set>
#include <sstream>

#include "core/enums/ModelParts.h"
#include "core/stream/QelmarStream.h"
#include "element/data/ElementFile.h"
#include "element/manager/Types.h"
#include "engine/log/Error.h"
#include "engine/strings/Convert.h"
#include "packer/Names.h"

namespace sample {
namespace {

using element::ElementData;
using element::FrameKeyChannel;
using element::TrackData;
using engine::DataError;
using resource::ResType;
using Settings = element::ElementDataRecord::Settings;

float ToSeconds(const std::string& text) {
    const auto number = engine::ParseNumber<float>(text);
    if (!number) throw DataError("this is no time: " + text);
    return *number;
}

/// What numbers are called, where people need not know them.
struct Word {
    std::string_view setting, word;
    int number;
};
constexpr Word kWords[] = {
    {"LinkType", "after", 0},   {"LinkType", "with", 1}, {"LinkMode", "place", 0}, {"LinkMode", "figure", 1},
    {"Mode", "Pos2Pos", 0},     {"Mode", "Pos2Dest", 1}, {"Mode", "Src2Pos", 2},   {"Mode", "Src2Dest", 3},
    {"Mode", "Dest2Src", 4},    {"Mode", "Src2Src", 5},  {"Mode", "Dest2Dest", 6}, {"Order", "wave-first", 0},
    {"Order", "line-first", 1},
};

std::string ToNumberText(const std::string& setting, const std::string& text) {
    if (setting == "AttachPoint" || setting == "TargetBone") {
        const int part = core::ModelPartUtil::GetPartIndexByName(text);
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

class ElementReader {
public:
    explicit ElementReader(const Numbers& numbers) : numbers_(numbers) {}

    core::Bytes Read(std::string_view text) {
        std::istringstream lines{std::string(text)};
        int number = 0;
        for (std::string line; std::getline(lines, line);) {
            ++number;
            try {
                ReadLine(line.substr(0, line.find("//")));
            } catch (const std::exception& error) {
                throw DataError("line " + std::to_string(number) + ": " + error.what());
            }
        }
        Finish();
        core::QelmarStream stream;
        file_.Save(stream);
        return *stream.GetMemoryStream();
    }

private:
    void ReadLine(const std::string& line) {
        std::vector<std::string> words;
        Settings settings;
        std::istringstream all(line);
        for (std::string word; all >> word;) {
            const std::size_t equals = word.find('=');
            if (equals == word.npos)
                words.push_back(word);
            else
                settings[word.substr(0, equals)] = ToNumberText(word.substr(0, equals), word.substr(equals + 1));
        }
        if (words.empty() && settings.empty()) return;
        if (words.empty()) throw DataError("a line begins with what it is about");
        if (words[0] == "element")
            BeginElement(words, settings);
        else if (!element_)
            throw DataError("the first line names an element");
        else if (std::isdigit(static_cast<unsigned char>(words[0][0])))
            AddKey(ToSeconds(words[0]), settings);
        else
            AddTrack(words, settings);
        if (!settings.empty()) throw DataError("nobody knows " + settings.begin()->first + " here" + Only(known_));
    }

    void BeginElement(const std::vector<std::string>& words, Settings& settings) {
        Finish();
        const auto number = words.size() == 3 ? engine::ParseNumber<int>(words[1]) : std::nullopt;
        if (!number) throw DataError("an element has a number and a name");
        if (std::ranges::any_of(file_.elements, [&](const auto& other) { return other->Id == *number; }))
            throw DataError("there is another element " + words[1]);
        element_ = std::make_shared<ElementData>();
        element_->Id = *number;
        element_->Name = words[2];
        known_ = element_->Set(settings);
    }

    void AddTrack(const std::vector<std::string>& words, Settings& settings) {
        using Names = element::ElementTrackTypeNames;
        int kind = 1;
        std::set<std::string> others;
        for (; Names::ToKind(kind) != element::ElementTrackType::eNone; ++kind) {
            const std::string name(Names::KeyName(Names::ToKind(kind)));
            if (name == words[0]) break;
            if (TrackData::Create(Names::ToKind(kind))) others.insert(name);
        }
        const std::shared_ptr<TrackData> track = TrackData::Create(Names::ToKind(kind));
        if (!track) throw DataError("there are no tracks of the kind " + words[0] + Only(others));
        if (words.size() != 3) throw DataError("a track has a time to begin and one to end");
        track->StartTime = ToSeconds(words[1]);
        track->EndTime = ToSeconds(words[2]);
        track->TrackIndex = static_cast<int>(element_->Tracks.size()) + 1;
        if (const auto shown = settings.extract("show")) Show(*track, shown.mapped());
        known_ = track->Set(settings);
        if (const auto* shown = dynamic_cast<element::ObjectTrackData*>(track.get())) {
            known_.insert("show");
            if (track->Kind == element::ElementTrackType::eSound) numbers_.CheckSound(shown->ResName);
        }
        element_->Tracks.push_back(track);
        keys_ = std::make_shared<element::TrackFrameKeys>();
        element_->FrameKeys.push_back(keys_);
    }

    void Show(TrackData& track, const std::string& name) const {
        auto* record = dynamic_cast<element::ObjectTrackData*>(&track);
        if (!record) throw DataError("this track shows nothing of its own");
        using enum element::ElementTrackType;
        const bool isPicture = track.Kind == eBlur || track.Kind == eDistortion || track.Kind == ePostEffect;
        const bool isModel = numbers_.resources.contains({ResType::eModel, name});
        record->ResId = numbers_.Resource(track.Kind == eSound ? ResType::eSound
                                          : isPicture          ? ResType::eTex
                                          : isModel            ? ResType::eModel
                                                               : ResType::eEffect,
                                          name);
        record->ResName = name;
    }

    void AddKey(float time, Settings& settings) {
        if (element_->Tracks.empty()) throw DataError("keys stand below a track");
        const std::pair<const char*, FrameKeyChannel*> channels[] = {
            {"offset", &keys_->Offset}, {"rotation", &keys_->Rotation}, {"scale", &keys_->Scale}};
        for (const auto& [name, channel] : channels) {
            auto setting = settings.extract(name);
            if (!setting) continue;
            if (!channel->Keys.empty() && channel->Keys.back().Time > time)
                throw DataError("keys stand by their times");
            setting.key() = "Value";
            settings.insert(std::move(setting));
            channel->Keys.emplace_back(time, engine::Vector3()).Set(settings);
        }
        known_ = {"offset", "rotation", "scale"};
    }

    void Finish() {
        if (element_) file_.elements.push_back(std::exchange(element_, nullptr));
    }

    const Numbers& numbers_;
    element::ElementFile file_;
    std::shared_ptr<ElementData> element_;
    std::shared_ptr<element::TrackFrameKeys> keys_;  ///< of the latest track
    std::set<std::string> known_;                    ///< settings of the latest line
};

}  // namespace

core::Bytes MakeElements(std::string_view text, const Numbers& numbers) {
    element::RegisterElementTypes();
    return ElementReader(numbers).Read(text);
}

}  // namespace sample
