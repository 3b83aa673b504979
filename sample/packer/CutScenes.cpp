/*
 * Turns the text of a film into the bytes of a CutSceneData. A line without indent sets up the
 * film or begins an item such as a camera, a role or a sound, and an indented line adds keys to
 * the item begun last. Roles get their numbers when they are first named, which may be before
 * their own line, so whether they exist is checked only after the last line. At that point the
 * keys of cameras are linked too, roles and players are registered, and the whole is written.
 */
#include "packer/CutScenes.h"

#include <algorithm>
#include <ranges>

#include "core/stream/QelmarStream.h"
#include "cutscene/data/CutSceneData.h"
#include "data/table/ConvertUtil.h"
#include "engine/log/Error.h"
#include "packer/Figures.h"
#include "packer/Lines.h"
#include "packer/Names.h"

namespace sample {
namespace {

using data::ConvertUtil::Split;
using engine::DataError;
using engine::Vector3;
using resource::ResType;
using namespace cutscene;
using enum CutSceneKeyType;

// Collects one film. Its members are not set back after reading, so each text needs a reader of
// its own, and the sources and numbers must outlive it because only references are kept.
class FilmReader {
public:
    FilmReader(const Sources& sources, const Numbers& numbers) : sources_(sources), numbers_(numbers) {}

    core::Bytes Read(std::string_view text) {
        ForEachLine(text, [this](Line& line) {
            // Kept for RoleNamed, which notes where a role was first named. A missing role is
            // noticed only after the last line, when there is no current line left to report.
            number_ = line.LineNumber();
            line.Indent() > 0 ? ReadKey(line) : ReadItem(line);
        });
        return Finish();
    }

private:
    // ---- Whole lines ----

    void ReadItem(Line& line) {
        const std::string& kind = line.Word();
        // This line only changes settings. It makes no item and has no times to begin and end.
        if (kind == "film") return ReadFilm(line);
        // Tells for each kind of item which method reads it and whether a name stands before its
        // times.
        struct Row {
            const char* kind;
            bool hasName;
            std::unique_ptr<CutSceneItemBaseData> (FilmReader::*read)(Line&);
        };
        static constexpr Row kRows[] = {
            {"camera", false, &FilmReader::ReadCamera}, {"role", true, &FilmReader::ReadRole},
            {"skill", true, &FilmReader::ReadSkill},    {"window", true, &FilmReader::ReadWindow},
            {"sound", true, &FilmReader::ReadSound},    {"shake", false, &FilmReader::ReadShake},
        };
        const Row* row = std::ranges::find(kRows, kind, &Row::kind);
        if (row == std::end(kRows))
            throw DataError("a film has no " + kind +
                            Only({"camera", "film", "role", "shake", "skill", "sound", "window"}));
        auto item = (this->*row->read)(line);
        // hasName counts as 0 or 1 and so moves the times along: in "camera 0 5" they are the
        // first two values, in "role guard 0 5" the second and third.
        item->BeginTime = line.NumberedName<float>(row->hasName, "a time to begin");
        item->EndTime = line.NumberedName<float>(row->hasName + 1, "a time to end");
        if (item->EndTime < item->BeginTime) throw DataError("it ends before it begins");
        film_.items.push_back(std::move(item));
    }

    void ReadFilm(Line& line) {
        CutSceneData::Settings& film = film_.settings;
        film.TotalTime = line.NumberedName<float>(0, "its length");
        film.IsTrueWold = line.Has("world", "game");
        film.bNeedGameUI = line.Has("windows", "game");
        film.bCutSceneSoundOnly = line.Has("sound", "own");
        // Fog is the exception among these settings: it is on unless the line says fog=off, while
        // the others are off unless asked for.
        film.IsFog = !line.Has("fog", "off");
        film.bOnlyCutScene = line.Has("alone", "yes");
    }

    std::unique_ptr<CutSceneItemBaseData> ReadCamera(Line& line) {
        auto camera = std::make_unique<CameraCutSceneData>();
        if (line.Has("view")) camera->SetFov(line.Number("view"));
        if (line.Has("height")) {
            // The line gives the whole height and the camera takes half of it: height=10 becomes
            // 5.
            camera->SetOrthSize(line.Number("height") / 2);
            camera->bOrthographic = true;
        }
        camera->NearClip = line.Number("near", camera->NearClip);
        camera->FarClip = line.Number("far", camera->FarClip);
        camera->color = line.Color("color", camera->color);
        // Orthographic is flagged with or without height=. The other flags are added only for what
        // the line sets itself, though the values above are filled in either way.
        camera->CamProperty |= CameraPropertyFlags::Orthographic;
        if (line.Has("near")) camera->CamProperty |= CameraPropertyFlags::NearClip;
        if (line.Has("far")) camera->CamProperty |= CameraPropertyFlags::FarClip;
        if (line.Has("color")) camera->CamProperty |= CameraPropertyFlags::Color;
        return camera;
    }

    std::unique_ptr<CutSceneItemBaseData> ReadRole(Line& line) {
        auto role = std::make_unique<ObjectCutSceneData>();
        role->DisplayName = line.Name();
        role->RoleEditID = RoleNamed(line.Name());
        // The number alone doesn't show a second role line, since a skill or a look= further up
        // may have asked for it already. That is why roles with a line of their own are kept apart
        // in known_.
        if (!known_.insert(role->RoleEditID).second) throw DataError("there is a role " + line.Name() + " already");
        // Choice gives the place in the list, so player=1 is kept as 0. A player's DisplayID stays
        // at its default, and a figure= beside it is not read here.
        if (line.Has("player"))
            players_[role->RoleEditID] = static_cast<int>(line.Choice("player", {"1", "2", "3"}));
        else if (line.Has("figure"))
            role->DisplayID = ReadFigure(line, "figure");
        else
            throw DataError("it has neither a figure nor a player");
        role->IsUseClone = !line.Has("copy", "no");
        return role;
    }

    std::unique_ptr<CutSceneItemBaseData> ReadSkill(Line& line) {
        auto skill = std::make_unique<ElementCutSceneData>();
        skill->ElementID = line.NumberedName();
        if (!numbers_.elements.contains(line.Name())) throw DataError("there is no element " + line.Name());
        // Either end is a role or a place: from=guard is a single word and names a role,
        // from=0,1,2 gives three numbers. A role may be named here before its own line.
        const auto read = [&](const char* end, int& role, Vector3& place) {
            if (line.List(end).size() == 1)
                role = RoleNamed(line.Text(end));
            else
                place = line.Triple(end);
        };
        read("from", skill->SrcRoleID, skill->SrcPos);
        read("to", skill->DestRoleID, skill->DestPos);
        return skill;
    }

    std::unique_ptr<CutSceneItemBaseData> ReadWindow(Line& line) {
        auto window = std::make_unique<UICutSceneData>();
        window->UIName = line.Name();
        window->UIResID = numbers_.Resource(ResType::eUIPanelResource, line.Name());
        window->UserDefID = line.Number<int>("id", window->UserDefID);
        // One window is enough for the whole film to need this.
        film_.settings.IsNeedUIRoot = true;
        return window;
    }

    std::unique_ptr<CutSceneItemBaseData> ReadSound(Line& line) {
        auto sound = std::make_unique<SoundCutSceneData>();
        sound->SoundName = line.Name();
        numbers_.CheckSound(line.Name());
        sound->bLoop = line.Has("loop", "yes");
        if (line.Has("in") && !sound->bLoop) throw DataError("in= needs loop=yes");
        sound->SoundVolume = line.Number("volume", 1);
        sound->FadeInTime = line.Number("in", sound->FadeInTime);
        sound->FadeOutTime = line.Number("out", sound->FadeOutTime);
        // What fades out ends with its item, all others with themselves.
        if (line.Has("out")) sound->bUseFadeIn = sound->bLoop;
        return sound;
    }

    std::unique_ptr<CutSceneItemBaseData> ReadShake(Line& line) {
        auto shake = std::make_unique<ShakeCutSceneData>();
        data::CameraShakeParam& by = shake->ShakeData;
        // What is already in ShakeData serves as the default, so a line without by= keeps it. The
        // decay is one number for all three axes, and without less= that of x goes for all.
        const Vector3 amplitude = line.Triple("by", {by.amplitudeX, by.amplitudeY, by.amplitudeZ});
        by.amplitudeX = amplitude.x;
        by.amplitudeY = amplitude.y;
        by.amplitudeZ = amplitude.z;
        by.decayX = by.decayY = by.decayZ = line.Number("less", by.decayX);
        return shake;
    }

    int RoleNamed(const std::string& name) {
        // The size is taken before the new name is in the map, so the first role gets 1 and the
        // next 2. A name that is known already keeps its number, as emplace doesn't replace it.
        const auto [role, isNew] = roles_.emplace(name, static_cast<int>(roles_.size()) + 1);
        if (isNew) mentioned_[role->second] = number_;
        return role->second;
    }

    // ---- Keys ----

    void ReadKey(Line& line) {
        // Keys go to the item begun last, so an indented line can't be the first one.
        if (film_.items.empty()) throw DataError("it belongs to nothing");
        CutSceneItemBaseData& item = *film_.items.back();
        const float time = ReadSeconds(line.Word());
        // A camera stores its places and rotations in another type of key than other items do, so
        // the same line is added in one of two forms.
        const bool ofCamera = item.ItemType() == CutSceneItemType::eCSI_Camera;
        // Without go= the change is smooth. One mode holds for place, rotation and scale of the
        // line alike.
        auto mode = CutSceneTransitionMode::eSmooth;
        if (line.Has("go"))
            mode = line.Choice("go", {"now", "late"}) == 0 ? CutSceneTransitionMode::eImmediately
                                                           : CutSceneTransitionMode::eLazy;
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
        // For a camera only a clip can follow. Scale, animations and clothes are left to the other
        // items.
        if (ofCamera) return ReadClip(line, item, time);
        if (line.Has("scale")) {
            CutSceneScaleKey size;
            size.TransitionMode = mode;
            size.Scale = line.Triple("scale");
            Add(item, eScale, time, size);
        }
        CutSceneAnimKey play;
        // Only a role has a figure whose clips can be checked. For other items 0 is passed, which
        // lets any animation of the table through.
        const auto* role = dynamic_cast<const ObjectCutSceneData*>(&item);
        if (ReadPlay(line, play, role ? role->DisplayID : 0)) Add(item, eAnim, time, play);
        CutSceneEquipKey clothes;
        ReadClothes(line, clothes);
        if (!clothes.EquipActions.empty()) Add(item, eEquip, time, clothes);
    }

    // Copies the common part of the key and leaves what the larger type adds at its defaults.
    // Links to clips can't be known here, since later lines may still bring them.
    template <class Key>
    static BeforeClip<Key> OfCamera(const Key& key) {
        BeforeClip<Key> same;
        static_cast<Key&>(same) = key;
        return same;
    }

    template <class Key>
    void Add(CutSceneItemBaseData& item, CutSceneKeyType type, float time, Key key) {
        // Contrary to its name, the list is used as the types that the item accepts: what is not
        // in it is refused.
        if (std::ranges::find(item.InvalidKeyType(), type) == item.InvalidKeyType().end())
            throw DataError("it can't have that");
        key.KeyTime = time;
        std::vector<Key>& keys = item.Keys<Key>(type);
        if (!keys.empty()) {
            // Each key holds 1 divided by the seconds to the next of its type: with keys at 2 and
            // 4 the first gets 0.5. This is known only when the next one comes, so the last key
            // keeps its default. Times must rise within a type, and two equal ones would divide by
            // 0, but keys of different types don't affect each other.
            const float seconds = time - keys.back().KeyTime;
            if (seconds <= 0) throw DataError("it comes too late");
            keys.back().interpolationCoe = 1 / seconds;
        }
        keys.push_back(std::move(key));
    }

    static bool ReadPlace(Line& line, CutScenePositionKey& key) {
        if (!line.Has("at")) return false;
        // The point of at= comes first and those of bend= follow in their order, so
        // bend=1,0,0/2,0,0 makes three points. IsValid has to wait until all are in.
        key.Points = {line.Triple("at")};
        if (line.Has("bend"))
            for (const std::string& each : Split(line.Text("bend"), '/')) {
                const std::vector<float> point = SplitNumbers("bend", each, 3, 3);
                key.Points.push_back({point[0], point[1], point[2]});
            }
        if (!key.IsValid()) throw DataError("a way bends twice at most");
        if (line.Has("halts"))
            for (const std::string& each : Split(line.Text("halts"), '/')) {
                // A halt is two numbers joined by a plus sign, and halts are separated by slashes.
                // With 3+1.5/6+2 there are two nodes, and the total grows by 3.5.
                const std::vector<float> times = SplitNumbers("a halt, such as 3+1.5,", each, 2, 2, '+');
                key.StopNodes.push_back({times[0], times[1]});
                key.TotalStopTime += times[1];
            }
        return true;
    }

    bool ReadFacing(Line& line, CutSceneRotateKey& key) {
        // The first setting found decides, in the order look, face, turn, angles. The last two
        // leave DirType as it is and only set angles, turn= just the one about y.
        if (line.Has("look")) {
            key.DirType = CutSceneDirType::eTargetObject;
            key.LookRoleID = RoleNamed(line.Text("look"));
            key.LookOffset = line.Triple("offset", key.LookOffset);
        } else if (line.Has("face")) {
            key.DirType =
                line.Choice("face", {"way", "level"}) == 0 ? CutSceneDirType::eTangent : CutSceneDirType::eLevelTangent;
        } else if (line.Has("turn")) {
            key.EulerAngles.y = line.Number("turn");
        } else if (line.Has("angles")) {
            key.EulerAngles = line.Triple("angles");
        } else {
            return false;
        }
        return true;
    }

    int ReadFigure(Line& line, const char* setting) const {
        // The clips are listed by figure, so a figure without an entry there counts as unknown.
        const int figure = line.Number<int>(setting);
        if (!numbers_.clips.contains(figure))
            throw DataError("tables/client/displayconfig.csv has no figure " + line.Text(setting));
        return figure;
    }
    /// A player's own figure is 0, and may have any. All others stand, also without a clip for it.
    int Animation(const std::string& name, int figure) const {
        // The name must be in the table even for figure 0. Only the clip is optional there:
        // play=soar needs one for a figure of 12, but not for a player.
        const auto animation = numbers_.animations.find(name);
        if (animation == numbers_.animations.end()) throw DataError("the table has no animation " + name);
        const auto clips = numbers_.clips.find(figure);
        if (figure != 0 && name != "stand" && (clips == numbers_.clips.end() || !clips->second.contains(name)))
            throw DataError("the figure " + std::to_string(figure) + " has no clip for " + name);
        return animation->second;
    }
    bool ReadPlay(Line& line, CutSceneAnimKey& key, int figure) const {
        // The ride has to be read before its gait, because the gait is checked against the clips
        // of the ride's figure.
        if (line.Has("ride")) key.RideDisplayID = ReadFigure(line, "ride");
        if (line.Has("gait")) key.RideAnimID = Animation(line.Text("gait"), key.RideDisplayID);
        if (line.Has("play")) key.AnimID = Animation(line.Text("play"), figure);
        key.AnimBlendTime = line.Number("fade", key.AnimBlendTime);
        key.PlayLength = line.Number("for", key.PlayLength);
        // A line with only fade= or for= plays nothing and gives no key, though both values are
        // read.
        return line.Has("ride") || line.Has("gait") || line.Has("play");
    }

    /// The client only knows what somebody drops by its name there.
    const std::string& Feature(const std::string& model, int id) const {
        const auto feature = numbers_.features.find(id);
        if (feature == numbers_.features.end())
            throw DataError("to drop it, tables/client/featureinfo.csv needs a row for the model " + model);
        return feature->second;
    }

    static void CheckPlace(const std::string& setting, const std::string& place,
                           const std::map<std::string, core::eBoneName>& places) {
        const auto names = std::views::keys(places);
        if (!places.contains(place))
            throw DataError(setting + " can't be " + place + Only({names.begin(), names.end()}));
    }

    void ReadClothes(Line& line, CutSceneEquipKey& key) const {
        using core::eBoneName;
        static const std::map<std::string, eBoneName> kPieces = {{"coat", eBoneName::ePart_body},
                                                                 {"hat", eBoneName::ePart_helmet},
                                                                 {"gloves", eBoneName::ePart_hand},
                                                                 {"trousers", eBoneName::ePart_leg},
                                                                 {"boots", eBoneName::ePart_shoes}},
                                                      kHands = {{"left", eBoneName::eWeapon_l},
                                                                {"right", eBoneName::eWeapon_r}};
        // The text is a place and a model, or a model alone. With hold=left:lamp only the left
        // hand gets an action, with hold=lamp both hands do, and wear= without a colon changes all
        // five pieces.
        const auto read = [&](const char* setting, EquipKeyAction action, const auto& places) {
            if (!line.Has(setting)) return;
            const std::string& text = line.Text(setting);
            const std::size_t colon = text.find(':');
            const std::string place = text.substr(0, colon);
            const std::string name = colon == text.npos ? text : text.substr(colon + 1);
            // Nothing after the colon means no model: wear=hat: gives the same action as off=hat,
            // with an empty name and the id 0.
            const int id = name.empty() ? 0 : numbers_.Resource(ResType::eModel, name);
            // The reference binds to the name above or to an entry of the numbers, both of which
            // last until the actions are made.
            const std::string& known = action == EquipKeyAction::eDetachRes ? Feature(name, id) : name;
            if (colon != text.npos) CheckPlace(setting, place, places);
            for (const auto& [each, part] : places)
                if (colon == text.npos || each == place) key.EquipActions.push_back({action, part, known, id});
        };
        read("wear", EquipKeyAction::eChangePart, kPieces);
        read("hold", EquipKeyAction::eAttachRes, kHands);
        read("drop", EquipKeyAction::eDetachRes, kHands);
        if (!line.Has("off")) return;
        const std::string& piece = line.Text("off");
        CheckPlace("off", piece, kPieces);
        key.EquipActions.push_back({EquipKeyAction::eChangePart, kPieces.at(piece), "", 0});
    }

    // ---- Recorded flights ----

    void ReadClip(Line& line, CutSceneItemBaseData& camera, float time) {
        if (!line.Has("clip")) return;
        CutSceneCamAnimClipKey key;
        key.AnimClipName = line.Text("clip");
        key.AnimClipID = numbers_.Resource(ResType::eAnim, key.AnimClipName);
        const std::string& source = numbers_.sources.at({ResType::eAnim, key.AnimClipName});
        // One source can hold several clips. The right one is found by the end of the name:
        // harbor_fly fits a clip called fly, since the underscore has to match as well.
        for (const core::AnimClipData& clip :
             InSource(source, [&] { return ReadClips(sources_, sources_.ReadText(source)); }))
            if (key.AnimClipName.ends_with("_" + clip.name)) Measure(clip, key);
        Add(camera, eCamClip, time, key);
    }

    /// Where the camera is at the clip's first and last moment.
    static void Measure(const core::AnimClipData& clip, CutSceneCamAnimClipKey& key) {
        std::map<std::string, float> first, last;
        // Each curve describes one axis and needs at least one key, in the order of time.
        for (const core::AnimCurveData& curve : clip.curves) {
            first[curve.propertyName] = curve.keys.front().value;
            last[curve.propertyName] = curve.keys.back().value;
            // The longest curve gives the length: if one ends at 2 and another at 3.5, the clip
            // takes 3.5.
            key.ClipTimeLen = std::max(key.ClipTimeLen, curve.keys.back().time);
        }
        // An axis without a curve counts as 0, because looking it up adds it with that value. This
        // is also why the maps can't be const here.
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
        // The speeds below follow the pointers between keys, so linking comes first. It must also
        // wait until all keys are read, as a growing vector would move the keys that others point
        // to.
        camera.Link();
        if (!camera.ContainKey(eCamClip)) return;
        for (CutSceneCamAnimClipKey& clip : camera.Keys<CutSceneCamAnimClipKey>(eCamClip)) {
            // Prefers the next key of its own kind and otherwise takes whatever follows the clip.
            // If the clip ends at 5 and that key comes at 7, the result is 0.5. It is 0 if nothing
            // follows or if the next key comes no later than the clip's end.
            const auto speedTo = [&](const CutSceneKeyBase* key) {
                if (!key) key = clip.Next;
                const float seconds = key ? key->KeyTime - clip.ClipTimeEnd() : 0;
                return seconds > 0 ? 1 / seconds : 0;
            };
            clip.interpolationCoePos = speedTo(clip.positionAfter);
            clip.interpolationCoeRot = speedTo(clip.rotationAfter);
        }
        // Add measured these keys up to the next one of their type. Where a clip follows, the time
        // until the clip counts instead: a key at 2 before a clip at 6 gets 0.25. The lower limit
        // avoids a division by 0 when both begin together.
        const auto leadToClips = [](auto& keys) {
            for (auto& key : keys)
                if (key.NextClip) key.interpolationCoe = 1 / std::max(key.NextClip->KeyTime - key.KeyTime, 0.001f);
        };
        if (camera.ContainKey(ePosition)) leadToClips(camera.Keys<CutSceneCamPosKey>(ePosition));
        if (camera.ContainKey(eRotation)) leadToClips(camera.Keys<CutSceneCamRotKey>(eRotation));
    }

    core::Bytes Finish() {
        // A role that was only mentioned, by a skill or a look=, has a number but no item. The
        // error names the line of the first mention.
        for (const auto& [name, role] : roles_)
            if (!known_.contains(role))
                throw DataError("line " + std::to_string(mentioned_.at(role)) + ": the film has no role " + name);
        if (film_.settings.TotalTime <= 0) throw DataError("the film has no length");
        // Waits until all lines are read, so that cameras have all their keys and each role is
        // complete when it is registered.
        for (const auto& item : film_.items) {
            if (auto* camera = dynamic_cast<CameraCutSceneData*>(item.get())) LinkClips(*camera);
            if (const auto* role = dynamic_cast<const ObjectCutSceneData*>(item.get()))
                film_.RoleManager.AddRole(*role);
        }
        for (const auto& [role, player] : players_) film_.SetMultiPlayerIdx(role, player);
        core::QelmarStream stream;
        film_.Write(stream);
        const auto bytes = stream.GetBytes();
        // The bytes are copied into a result of their own, since the stream ends with this method.
        return {bytes.begin(), bytes.end()};
    }

    const Sources& sources_;
    const Numbers& numbers_;
    CutSceneData film_;
    int number_ = 0;
    // The number of each role by its name, also for those whose own line hasn't come yet.
    std::map<std::string, int> roles_;
    // The first holds the line where a role was first named, the second the player's place, from 0
    // for player=1 to 2 for player=3.
    std::map<int, int> mentioned_, players_;  ///< by role
    // The roles that have a line of their own. At the end each number in roles_ must be here too.
    std::set<int> known_;
};

}  // namespace

core::Bytes MakeCutScene(const Sources& sources, std::string_view text, const Numbers& numbers) {
    return FilmReader(sources, numbers).Read(text);
}

}  // namespace sample
