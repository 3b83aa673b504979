#include "packer/CutScenes.h"

#include <algorithm>
#include <sstream>

#include "core/stream/QelmarStream.h"
#include "cutscene/data/CutSceneData.h"
#include "engine/log/Error.h"
#include "engine/strings/Convert.h"
#include "packer/Figures.h"
#include "packer/Names.h"

namespace sample {
namespace {

using engine::DataError;
using engine::Vector3;
using resource::ResType;
using namespace cutscene;
using enum CutSceneKeyType;

std::vector<std::string> Split(const std::string& text, char separator) {
    std::vector<std::string> pieces;
    std::istringstream all(text);
    for (std::string piece; std::getline(all, piece, separator);) pieces.push_back(piece);
    return pieces;
}

float ToNumber(const std::string& text) {
    const auto number = engine::ParseNumber<float>(text);
    if (!number) throw DataError("this is no number: " + text);
    return *number;
}

Vector3 ToPlace(const std::string& text) {
    const std::vector<std::string> pieces = Split(text, ',');
    if (pieces.size() != 3) throw DataError("this isn't three numbers: " + text);
    return {ToNumber(pieces[0]), ToNumber(pieces[1]), ToNumber(pieces[2])};
}

engine::Color ToColor(const std::string& text) {
    if (text.size() != 7 || text[0] != '#' || text.find_first_not_of("0123456789abcdefABCDEF", 1) != text.npos)
        throw DataError("this is no colour: " + text);
    const auto part = [&](std::size_t at) {
        return static_cast<float>(std::stoi(text.substr(at, 2), nullptr, 16)) / 255;
    };
    return {part(1), part(3), part(5), 1};
}

/// The settings of one line. Each has to be asked for.
class FilmLine {
public:
    explicit FilmLine(const std::string& text) : isBelow(text.starts_with(' ')) {
        std::istringstream all(text.substr(0, text.find("//")));
        for (std::string word; all >> word;) {
            const std::size_t equals = word.find('=');
            if (equals == word.npos)
                words.push_back(word);
            else
                settings_[word.substr(0, equals)] = word.substr(equals + 1);
        }
    }

    bool IsEmpty() const { return words.empty() && settings_.empty(); }
    const std::string& Word(std::size_t place, const char* what) const {
        if (place >= words.size()) throw DataError(std::string(what) + " is missing");
        return words[place];
    }
    /// Puts it into the value where it is set.
    bool Take(const char* name, std::string& value) {
        asked_.insert(name);
        const auto found = settings_.find(name);
        if (found == settings_.end()) return false;
        value = found->second;
        settings_.erase(found);
        return true;
    }
    bool Take(const char* name, auto& value, auto convert) {
        std::string text;
        if (!Take(name, text)) return false;
        value = convert(text);
        return true;
    }
    bool Take(const char* name, float& value) { return Take(name, value, &ToNumber); }
    bool Take(const char* name, Vector3& value) { return Take(name, value, &ToPlace); }
    bool Take(const char* name, int& value) {
        return Take(name, value, [](const std::string& text) { return static_cast<int>(ToNumber(text)); });
    }
    /// True where the setting has this one value.
    bool Is(const char* name, std::string_view wanted) {
        std::string value;
        if (!Take(name, value)) return false;
        if (value != wanted) throw DataError(std::string(name) + " can only be " + std::string(wanted));
        return true;
    }
    void ExpectNoMore() const {
        if (!settings_.empty()) throw DataError("nobody knows " + settings_.begin()->first + " here" + Only(asked_));
    }

    bool isBelow;
    std::vector<std::string> words;

private:
    std::map<std::string, std::string> settings_;
    std::set<std::string> asked_;
};

class FilmReader {
public:
    FilmReader(const Sources& sources, const Numbers& numbers) : sources_(sources), numbers_(numbers) {}

    core::Bytes Read(std::string_view text) {
        std::istringstream lines{std::string(text)};
        for (std::string line; std::getline(lines, line);) {
            ++number_;
            FilmLine parsed(line);
            if (parsed.IsEmpty()) continue;
            try {
                parsed.isBelow ? ReadKey(parsed) : ReadItem(parsed);
                parsed.ExpectNoMore();
            } catch (const std::exception& error) {
                throw DataError("line " + std::to_string(number_) + ": " + error.what());
            }
        }
        return Finish();
    }

private:
    // ---- Whole lines ----

    void ReadItem(FilmLine& line) {
        const std::string& kind = line.words[0];
        if (kind == "film") return ReadFilm(line);
        struct Row {
            const char* kind;
            bool hasName;
            std::unique_ptr<CutSceneItemBaseData> (FilmReader::*read)(FilmLine&, const std::string& name);
        };
        static constexpr Row kRows[] = {
            {"camera", false, &FilmReader::ReadCamera}, {"role", true, &FilmReader::ReadRole},
            {"skill", true, &FilmReader::ReadSkill},    {"window", true, &FilmReader::ReadWindow},
            {"sound", true, &FilmReader::ReadSound},    {"shake", false, &FilmReader::ReadShake},
        };
        const Row* row = std::ranges::find(kRows, kind, &Row::kind);
        if (row == std::end(kRows))
            throw DataError("a film has no " + kind + Only({"camera", "role", "shake", "skill", "sound", "window"}));
        const std::size_t times = row->hasName ? 2 : 1;
        auto item = (this->*row->read)(line, row->hasName ? line.Word(1, "its name") : "");
        item->BeginTime = ToNumber(line.Word(times, "when it begins"));
        item->EndTime = ToNumber(line.Word(times + 1, "when it ends"));
        if (item->EndTime < item->BeginTime) throw DataError("it ends before it begins");
        film_.items.push_back(std::move(item));
    }

    void ReadFilm(FilmLine& line) {
        CutSceneData::Settings& film = film_.settings;
        film.TotalTime = ToNumber(line.Word(1, "its length"));
        film.IsTrueWold = line.Is("world", "game");
        film.bNeedGameUI = line.Is("windows", "game");
        film.bCutSceneSoundOnly = line.Is("sound", "own");
        film.IsFog = !line.Is("fog", "off");
        film.bOnlyCutScene = line.Is("alone", "yes");
    }

    std::unique_ptr<CutSceneItemBaseData> ReadCamera(FilmLine& line, const std::string&) {
        auto camera = std::make_unique<CameraCutSceneData>();
        const auto mark = [&](bool isSet, int property) { camera->CamProperty |= isSet ? property : 0; };
        float value = 0;
        if (line.Take("view", value)) camera->SetFov(value);
        if (line.Take("height", value)) {
            camera->SetOrthSize(value / 2);
            camera->bOrthographic = true;
        }
        camera->CamProperty |= CameraPropertyFlags::Orthographic;
        mark(line.Take("near", camera->NearClip), CameraPropertyFlags::NearClip);
        mark(line.Take("far", camera->FarClip), CameraPropertyFlags::FarClip);
        mark(line.Take("color", camera->color, &ToColor), CameraPropertyFlags::Color);
        return camera;
    }

    std::unique_ptr<CutSceneItemBaseData> ReadRole(FilmLine& line, const std::string& name) {
        auto role = std::make_unique<ObjectCutSceneData>();
        role->DisplayName = name;
        role->RoleEditID = RoleNamed(name);
        if (!known_.insert(role->RoleEditID).second) throw DataError("there is a role " + name + " already");
        int player = 0;
        if (line.Take("player", player))
            players_[role->RoleEditID] = player - 1;
        else if (!line.Take("figure", role->DisplayID))
            throw DataError("it has neither a figure nor a player");
        else
            CheckFigure(role->DisplayID);
        role->IsUseClone = !line.Is("copy", "no");
        return role;
    }

    std::unique_ptr<CutSceneItemBaseData> ReadSkill(FilmLine& line, const std::string& name) {
        auto skill = std::make_unique<ElementCutSceneData>();
        skill->ElementID = static_cast<int>(ToNumber(name));
        if (!numbers_.elements.contains(skill->ElementID)) throw DataError("there is no element " + name);
        const auto take = [&](const char* end, int& role, Vector3& place) {
            std::string value;
            if (!line.Take(end, value)) throw DataError(std::string(end) + " is missing");
            if (value.find(',') == value.npos)
                role = RoleNamed(value);
            else
                place = ToPlace(value);
        };
        take("from", skill->SrcRoleID, skill->SrcPos);
        take("to", skill->DestRoleID, skill->DestPos);
        return skill;
    }

    std::unique_ptr<CutSceneItemBaseData> ReadWindow(FilmLine& line, const std::string& name) {
        auto window = std::make_unique<UICutSceneData>();
        window->UIName = name;
        window->UIResID = numbers_.Resource(ResType::eUIPanelResource, name);
        line.Take("id", window->UserDefID);
        film_.settings.IsNeedUIRoot = true;
        return window;
    }

    std::unique_ptr<CutSceneItemBaseData> ReadSound(FilmLine& line, const std::string& name) {
        auto sound = std::make_unique<SoundCutSceneData>();
        sound->SoundName = name;
        numbers_.CheckSound(name);
        sound->SoundVolume = 1;
        sound->bLoop = line.Is("loop", "yes");
        line.Take("volume", sound->SoundVolume);
        if (line.Take("in", sound->FadeInTime) && !sound->bLoop) throw DataError("in= needs loop=yes");
        // What fades out ends with its item, all others with themselves.
        if (line.Take("out", sound->FadeOutTime)) sound->bUseFadeIn = sound->bLoop;
        return sound;
    }

    std::unique_ptr<CutSceneItemBaseData> ReadShake(FilmLine& line, const std::string&) {
        auto shake = std::make_unique<ShakeCutSceneData>();
        data::CameraShakeParam& by = shake->ShakeData;
        Vector3 amplitude{by.amplitudeX, by.amplitudeY, by.amplitudeZ};
        line.Take("by", amplitude);
        by.amplitudeX = amplitude.x;
        by.amplitudeY = amplitude.y;
        by.amplitudeZ = amplitude.z;
        line.Take("less", by.decayX);
        by.decayY = by.decayZ = by.decayX;
        return shake;
    }

    int RoleNamed(const std::string& name) {
        const auto [role, isNew] = roles_.emplace(name, static_cast<int>(roles_.size()) + 1);
        if (isNew) mentioned_[role->second] = number_;
        return role->second;
    }

    // ---- Keys ----

    void ReadKey(FilmLine& line) {
        if (film_.items.empty()) throw DataError("it belongs to nothing");
        CutSceneItemBaseData& item = *film_.items.back();
        const float time = ToNumber(line.Word(0, "its time"));
        const bool ofCamera = item.ItemType() == CutSceneItemType::eCSI_Camera;
        auto mode = CutSceneTransitionMode::eSmooth;
        std::string go;
        if (line.Take("go", go)) {
            if (go != "now" && go != "late") throw DataError("one can go now or late, but not " + go);
            mode = go == "now" ? CutSceneTransitionMode::eImmediately : CutSceneTransitionMode::eLazy;
        }
        CutScenePositionKey place;
        if (ReadPlace(line, place)) {
            place.TransitionMode = mode;
            ofCamera ? Add(item, ePosition, time, OfCamera(place)) : Add(item, ePosition, time, place);
        }
        CutSceneRotateKey facing;
        if (ReadFacing(line, facing)) {
            facing.TransitionMode = mode;
            ofCamera ? Add(item, eRotation, time, OfCamera(facing)) : Add(item, eRotation, time, facing);
        }
        if (ofCamera) return ReadClip(line, item, time);
        CutSceneScaleKey size;
        size.TransitionMode = mode;
        if (line.Take("scale", size.Scale)) Add(item, eScale, time, size);
        CutSceneAnimKey play;
        const auto* role = dynamic_cast<const ObjectCutSceneData*>(&item);
        if (ReadPlay(line, play, role ? role->DisplayID : 0)) Add(item, eAnim, time, play);
        CutSceneEquipKey clothes;
        ReadClothes(line, clothes);
        if (!clothes.EquipActions.empty()) Add(item, eEquip, time, clothes);
    }

    template <class Key>
    static BeforeClip<Key> OfCamera(const Key& key) {
        BeforeClip<Key> same;
        static_cast<Key&>(same) = key;
        return same;
    }

    template <class Key>
    void Add(CutSceneItemBaseData& item, CutSceneKeyType type, float time, Key key) {
        if (std::ranges::find(item.InvalidKeyType(), type) == item.InvalidKeyType().end())
            throw DataError("it can't have that");
        key.KeyTime = time;
        std::vector<Key>& keys = item.Keys<Key>(type);
        if (!keys.empty()) {
            const float seconds = time - keys.back().KeyTime;
            if (seconds <= 0) throw DataError("it comes too late");
            keys.back().interpolationCoe = 1 / seconds;
        }
        keys.push_back(std::move(key));
    }

    static bool ReadPlace(FilmLine& line, CutScenePositionKey& key) {
        Vector3 place;
        if (!line.Take("at", place)) return false;
        key.Points = {place};
        std::string text;
        if (line.Take("bend", text))
            for (const std::string& each : Split(text, '/')) key.Points.push_back(ToPlace(each));
        if (!key.IsValid()) throw DataError("a way bends twice at most");
        if (line.Take("halts", text))
            for (const std::string& each : Split(text, '/')) {
                const std::vector<std::string> times = Split(each, '+');
                if (times.size() != 2) throw DataError("a halt has a time and a length, as in 3+1.5");
                key.StopNodes.push_back({ToNumber(times[0]), ToNumber(times[1])});
                key.TotalStopTime += key.StopNodes.back().Duration;
            }
        return true;
    }

    bool ReadFacing(FilmLine& line, CutSceneRotateKey& key) {
        std::string text;
        if (line.Take("look", text)) {
            key.DirType = CutSceneDirType::eTargetObject;
            key.LookRoleID = RoleNamed(text);
            line.Take("offset", key.LookOffset);
            return true;
        }
        if (line.Take("face", text)) {
            if (text != "way" && text != "level") throw DataError("one can face the way or level, but not " + text);
            key.DirType = text == "way" ? CutSceneDirType::eTangent : CutSceneDirType::eLevelTangent;
            return true;
        }
        return line.Take("turn", key.EulerAngles.y) || line.Take("angles", key.EulerAngles);
    }

    void CheckFigure(int figure) const {
        if (!numbers_.clips.contains(figure))
            throw DataError("tables/client/displayconfig.csv has no figure " + std::to_string(figure));
    }
    /// A player's own figure is 0, and may have any. All others stand, also without a clip for it.
    int Animation(const std::string& name, int figure) const {
        const auto animation = numbers_.animations.find(name);
        if (animation == numbers_.animations.end()) throw DataError("the table has no animation " + name);
        const auto clips = numbers_.clips.find(figure);
        if (figure != 0 && name != "stand" && (clips == numbers_.clips.end() || !clips->second.contains(name)))
            throw DataError("the figure " + std::to_string(figure) + " has no clip for " + name);
        return animation->second;
    }
    bool ReadPlay(FilmLine& line, CutSceneAnimKey& key, int figure) const {
        const auto of = [this](int who) { return [=, this](const std::string& name) { return Animation(name, who); }; };
        bool isThere = line.Take("ride", key.RideDisplayID);
        if (isThere) CheckFigure(key.RideDisplayID);
        isThere |= line.Take("gait", key.RideAnimID, of(key.RideDisplayID));
        line.Take("fade", key.AnimBlendTime);
        line.Take("for", key.PlayLength);
        return line.Take("play", key.AnimID, of(figure)) || isThere;
    }

    /// The client only knows what somebody drops by its name there.
    const std::string& Feature(const std::string& model, int id) const {
        const auto feature = numbers_.features.find(id);
        if (feature == numbers_.features.end())
            throw DataError("to drop it, tables/client/featureinfo.csv needs a row for the model " + model);
        return feature->second;
    }

    void ReadClothes(FilmLine& line, CutSceneEquipKey& key) const {
        using core::eBoneName;
        static const std::map<std::string, eBoneName> kPieces = {{"coat", eBoneName::ePart_body},
                                                                 {"hat", eBoneName::ePart_helmet},
                                                                 {"gloves", eBoneName::ePart_hand},
                                                                 {"trousers", eBoneName::ePart_leg},
                                                                 {"boots", eBoneName::ePart_shoes}},
                                                      kHands = {{"left", eBoneName::eWeapon_l},
                                                                {"right", eBoneName::eWeapon_r}};
        const auto read = [&](const char* setting, EquipKeyAction action, const auto& places) {
            std::string text;
            if (!line.Take(setting, text)) return;
            const std::size_t colon = text.find(':');
            const std::string place = text.substr(0, colon);
            const std::string name = colon == text.npos ? text : text.substr(colon + 1);
            const int id = name.empty() ? 0 : numbers_.Resource(ResType::eModel, name);
            bool isKnown = false;
            const std::string& known = action == EquipKeyAction::eDetachRes ? Feature(name, id) : name;
            for (const auto& [each, part] : places)
                if (colon == text.npos || each == place) {
                    key.EquipActions.push_back({action, part, known, id});
                    isKnown = true;
                }
            if (!isKnown) throw DataError("nothing can be worn or held at " + place);
        };
        read("wear", EquipKeyAction::eChangePart, kPieces);
        read("hold", EquipKeyAction::eAttachRes, kHands);
        read("drop", EquipKeyAction::eDetachRes, kHands);
        std::string piece;
        if (!line.Take("off", piece)) return;
        if (!kPieces.contains(piece)) throw DataError("nobody wears a " + piece);
        key.EquipActions.push_back({EquipKeyAction::eChangePart, kPieces.at(piece), "", 0});
    }

    // ---- Recorded flights ----

    void ReadClip(FilmLine& line, CutSceneItemBaseData& camera, float time) {
        CutSceneCamAnimClipKey key;
        if (!line.Take("clip", key.AnimClipName)) return;
        key.AnimClipID = numbers_.Resource(ResType::eAnim, key.AnimClipName);
        const std::string& source = numbers_.sources.at({ResType::eAnim, key.AnimClipName});
        for (const core::AnimClipData& clip :
             InSource(source, [&] { return ReadClips(sources_, sources_.ReadText(source)); }))
            if (key.AnimClipName.ends_with("_" + clip.name)) Measure(clip, key);
        Add(camera, eCamClip, time, key);
    }

    /// Where the camera is at the clip's first and last moment.
    static void Measure(const core::AnimClipData& clip, CutSceneCamAnimClipKey& key) {
        std::map<std::string, float> first, last;
        for (const core::AnimCurveData& curve : clip.curves) {
            first[curve.propertyName] = curve.keys.front().value;
            last[curve.propertyName] = curve.keys.back().value;
            key.ClipTimeLen = std::max(key.ClipTimeLen, curve.keys.back().time);
        }
        const auto place = [](std::map<std::string, float>& values) {
            return Vector3{values["localPosition.x"], values["localPosition.y"], values["localPosition.z"]};
        };
        const auto angles = [](std::map<std::string, float>& values) {
            return Vector3{values["localEulerAngles.x"], values["localEulerAngles.y"], values["localEulerAngles.z"]};
        };
        key.ClipBeginPos = place(first);
        key.ClipEndPos = place(last);
        key.ClipBeginAngle = angles(first);
        key.ClipEndAngle = angles(last);
    }

    /// How fast the camera goes on from each clip to what follows.
    static void LinkClips(CameraCutSceneData& camera) {
        camera.Link();
        if (!camera.ContainKey(eCamClip)) return;
        for (CutSceneCamAnimClipKey& clip : camera.Keys<CutSceneCamAnimClipKey>(eCamClip)) {
            const auto speedTo = [&](const CutSceneKeyBase* key) {
                if (!key) key = clip.Next;
                const float seconds = key ? key->KeyTime - clip.ClipTimeEnd() : 0;
                return seconds > 0 ? 1 / seconds : 0;
            };
            clip.interpolationCoePos = speedTo(clip.positionAfter);
            clip.interpolationCoeRot = speedTo(clip.rotationAfter);
        }
        const auto leadToClips = [](auto& keys) {
            for (auto& key : keys)
                if (key.NextClip) key.interpolationCoe = 1 / std::max(key.NextClip->KeyTime - key.KeyTime, 0.001f);
        };
        if (camera.ContainKey(ePosition)) leadToClips(camera.Keys<CutSceneCamPosKey>(ePosition));
        if (camera.ContainKey(eRotation)) leadToClips(camera.Keys<CutSceneCamRotKey>(eRotation));
    }

    core::Bytes Finish() {
        for (const auto& [role, line] : mentioned_)
            if (!known_.contains(role)) throw DataError("line " + std::to_string(line) + ": the film has no such role");
        if (film_.settings.TotalTime <= 0) throw DataError("the film has no length");
        for (const auto& item : film_.items) {
            if (auto* camera = dynamic_cast<CameraCutSceneData*>(item.get())) LinkClips(*camera);
            if (const auto* role = dynamic_cast<const ObjectCutSceneData*>(item.get()))
                film_.RoleManager.AddRole(*role);
        }
        for (const auto& [role, player] : players_) film_.SetMultiPlayerIdx(role, player);
        core::QelmarStream stream;
        film_.Write(stream);
        const auto bytes = stream.GetBytes();
        return {bytes.begin(), bytes.end()};
    }

    const Sources& sources_;
    const Numbers& numbers_;
    CutSceneData film_;
    int number_ = 0;
    std::map<std::string, int> roles_;
    std::map<int, int> mentioned_, players_;  ///< by role
    std::set<int> known_;
};

}  // namespace

core::Bytes MakeCutScene(const Sources& sources, std::string_view text, const Numbers& numbers) {
    return FilmReader(sources, numbers).Read(text);
}

}  // namespace sample
