/*
 * Keeps the tables of event definitions, trees and fades for the whole program, and reads them
 * from a stream. AnimEventFile::Transfer fills plain lists by version, and Install moves them into
 * the shared objects that the Find methods hand out, so a holder of an old one keeps it after a
 * replacement. Infos and handlers of events live in a table of their own, which installing and
 * uninstalling don't touch. Nothing here takes a lock.
 */
#include "object/motion/AnimationEvents.h"

#include <algorithm>
#include <array>
#include <map>
#include <utility>

#include "core/config/GameConfig.h"
#include "data/table/ConvertUtil.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "resource/stored/Transfer.h"

namespace object {

using core::QelmarStream;
using resource::Transfer;

namespace {

constexpr int kFadeGroups = 8, kDeepestLeaf = 64;
constexpr std::size_t kLeastLeaf = 8, kLeastDefinition = 35;  // bytes

struct InUse {
    std::array<std::shared_ptr<const AnimationEventDef>, AnimationEventDef::kMostIds> definitions;
    std::map<int, std::shared_ptr<const AnimTree>> trees;
    std::map<int, float> fadeTimes, fadeRatios;

    std::map<int, float>& Fades() { return AnimFadeTable::UseFadeTime ? fadeTimes : fadeRatios; }
};
// Never deleted, so calls made while the program exits still find it.
InUse& Now() {
    static InUse& now = *new InUse;
    return now;
}

// Groups 2 and 5 give 2 * 256 + 5 = 517, which TransferFades takes apart again with a shift by 8
// and a mask of 255. The second group must lie within 0 to 255.
constexpr int FadeKey(int fromGroup, int toGroup) {
    return fromGroup * 256 + toGroup;
}

/// One number, or a negative one, their count and all of them.
void TransferAnimIds(QelmarStream& stream, std::vector<int>& ids, int insteadOfNone) {
    // 7 is read as the one clip 7, -1 as the start of a counted list, and 0 as insteadOfNone: clip
    // 1 for a definition, no clip for a leaf.
    int first = -1;
    Transfer(stream, first);
    if (first < 0) return resource::TransferList(stream, ids, 4, [&](int& id) { Transfer(stream, id); });
    ids.clear();
    if (first == 0) first = insteadOfNone;
    if (first != 0) ids.push_back(first);
}

void TransferFades(QelmarStream& stream, std::vector<AnimEventFile::Fade>& fades) {
    resource::TransferList(stream, fades, 8, [&](AnimEventFile::Fade& fade) {
        int key = FadeKey(fade.fromGroup, fade.toGroup);
        Transfer(stream, key, fade.value);
        fade.fromGroup = key >> 8;
        fade.toGroup = key & 255;
    });
}

}  // namespace

// ---- Definitions ----

void AnimationEventDef::Register(std::shared_ptr<const AnimationEventDef> definition) {
    if (!definition) return;
    if (definition->Id < 0 || definition->Id >= kMostIds)
        return engine::Log::Error("animation event out of range: " + std::to_string(definition->Id));
    // Replaces an earlier definition of the same id.
    Now().definitions[static_cast<std::size_t>(definition->Id)] = definition;
}

std::shared_ptr<const AnimationEventDef> AnimationEventDef::Find(int id) {
    return id >= 0 && id < kMostIds ? Now().definitions[static_cast<std::size_t>(id)] : nullptr;
}

void AnimationEventDef::Transfer(QelmarStream& stream, int version) {
    constexpr int kWhereNoneIsSaid = 1;
    resource::Transfer(stream, Id);
    TransferAnimIds(stream, AnimIds, kWhereNoneIsSaid);
    resource::Transfer(stream, EndMode, ReentryMode, Priority, AuxValue1, LockRatio, AuxValue2);
    // The number is stored as a suffix of the name: run and 3 make run@3, which is split at the @
    // again below. A suffix still in Name is cut off first so that it isn't doubled.
    std::string stored = Name.substr(0, NameNumber == 0 ? std::string::npos : Name.find('@'));
    if (NameNumber != 0) stored += "@" + std::to_string(NameNumber);
    resource::Transfer(stream, stored);
    const std::size_t number = stored.find('@');
    Name = stored.substr(0, number);
    NameNumber = number == std::string::npos ? 0 : data::ConvertUtil::ParseIntOrKeyword(stored.substr(number + 1));
    bool unused = false;
    // Only moves the stream on to what follows.
    resource::Transfer(stream, unused);
    if (version > 3) resource::Transfer(stream, FadeGroup);
}

// ---- Trees ----

const AnimEventLeaf* AnimEventLeaf::FindChild(int eventId) const {
    // Of several, the last counts.
    const auto found = std::find_if(Children.rbegin(), Children.rend(),
                                    [eventId](const AnimEventLeaf& child) { return child.EventId == eventId; });
    return found == Children.rend() ? nullptr : &*found;
}

// Parents are plain addresses of leaves inside vectors, so this must run after the last change to
// the lists; one that grew later could leave its leaves' children with dangling pointers.
void AnimEventLeaf::Link(const AnimEventLeaf* parent) {
    Parent = parent;
    for (AnimEventLeaf& child : Children) child.Link(this);
}

void AnimEventLeaf::Transfer(QelmarStream& stream, int version, int depth) {
    // Bounds the recursion on damaged data: depth 64 is still read, 65 throws.
    if (depth > kDeepestLeaf) throw engine::DataError("animation events go too deep");
    resource::Transfer(stream, EventId);
    if (version >= 1) TransferAnimIds(stream, AnimIds, 0);
    int unused = 0;
    if (version == 3) resource::Transfer(stream, unused);
    resource::TransferList(stream, Children, kLeastLeaf,
                           [&](AnimEventLeaf& child) { child.Transfer(stream, version, depth + 1); });
}

const AnimEventLeaf* AnimTree::GetStateRoot(int state) const {
    if (state >= 0 && state < static_cast<int>(StateLeaves.size()))
        return &StateLeaves[static_cast<std::size_t>(state)];
    engine::Log::Error(Name + "没有对应的动画状态" + std::to_string(state) + "请检查！");
    return nullptr;
}

std::shared_ptr<const AnimTree> AnimTree::Find(int id) {
    const auto found = Now().trees.find(id);
    return found == Now().trees.end() ? nullptr : found->second;
}

// ---- Fades ----

float AnimFadeTable::GetFadeTime(int fromGroup, int toGroup, float duration) {
    if (!core::GameConfig::UseDevelop() && (fromGroup >= kFadeGroups || toGroup >= kFadeGroups)) return 0;
    const std::map<int, float>& fades = Now().Fades();
    const auto found = fades.find(FadeKey(fromGroup, toGroup));
    // As a ratio, 0.1 of clips lasting 2 s gives 0.2 s; as a time, the value is taken as it is. A
    // pair that isn't listed has no fade.
    return found == fades.end() ? 0 : UseFadeTime ? found->second : found->second * duration;
}
void AnimFadeTable::SetFadeTime(int fromGroup, int toGroup, float value) {
    // Goes to the table that UseFadeTime selects at this moment, so the value must be seconds or a
    // ratio accordingly. The next Install clears it.
    Now().Fades()[FadeKey(fromGroup, toGroup)] = value;
}
void AnimFadeTable::RemoveFadeTime(int fromGroup, int toGroup) {
    Now().Fades().erase(FadeKey(fromGroup, toGroup));
}

// ---- The file ----

void AnimEventFile::TransferTree(QelmarStream& stream, AnimTree& tree) {
    resource::Transfer(stream, tree.Id, tree.Name);
    // Version 2 stores a name with each root. The others store no count here: they have one root
    // for each of the file's states, which must therefore be read before the trees.
    if (version == 2) {
        resource::TransferList(stream, tree.StateLeaves, 2 + kLeastLeaf, [&](AnimEventLeaf& root) {
            resource::Transfer(stream, tree.StateNames.emplace_back());
            root.Transfer(stream, version);
        });
        return;
    }
    tree.StateNames = states;
    tree.StateLeaves.resize(states.size());
    for (AnimEventLeaf& root : tree.StateLeaves) root.Transfer(stream, version);
}

void AnimEventFile::Transfer(QelmarStream& stream) {
    resource::Transfer(stream, version);
    version = std::max(version, 0);
    if (version != 2) {
        // They are numbered from 0 on, in any order.
        std::map<int, std::string> named;
        int next = 0;
        resource::TransferList(stream, states, 6, [&](std::string& name) {
            int key = next++;
            resource::Transfer(stream, key, name);
            named[key] = name;
        });
        next = 0;
        // Entries 2 c, 0 a and 1 b become a, b, c; a number that was left out gives an empty name.
        for (std::string& name : states) name = named[next++];
    }
    resource::TransferList(stream, trees, 6, [&](AnimTree& tree) { TransferTree(stream, tree); });
    resource::TransferList(stream, definitions, kLeastDefinition,
                           [&](AnimationEventDef& definition) { definition.Transfer(stream, version); });
    // Older files end here, so installing one leaves both fade tables empty.
    if (version < 3) return;
    TransferFades(stream, fadeTimes);
    TransferFades(stream, fadeRatios);
    std::vector<std::pair<int, std::string>> unused;
    resource::TransferList(stream, unused, 6, [&](auto& pair) { resource::Transfer(stream, pair.first, pair.second); });
}

void AnimEventFile::Install() && {
    // Trees and fades are replaced as a whole, definitions id by id: an id that the file lacks
    // keeps its earlier definition.
    InUse& now = Now();
    now.trees.clear();
    for (AnimTree& tree : trees) {
        auto shared = std::make_shared<AnimTree>(std::move(tree));
        // Linked only now that the leaves have reached their final place.
        for (AnimEventLeaf& root : shared->StateLeaves) root.Link(nullptr);
        now.trees[shared->Id] = std::move(shared);
    }
    for (AnimationEventDef& definition : definitions)
        AnimationEventDef::Register(std::make_shared<AnimationEventDef>(std::move(definition)));
    auto take = [](std::map<int, float>& table, const std::vector<Fade>& fades) {
        table.clear();
        for (const Fade& fade : fades) {
            if (fade.fromGroup >= kFadeGroups || fade.toGroup >= kFadeGroups)
                engine::Log::Error("animation group out of rance, max is 64! please check it where your editor!");
            table[FadeKey(fade.fromGroup, fade.toGroup)] = fade.value;
        }
    };
    take(now.fadeTimes, fadeTimes);
    take(now.fadeRatios, fadeRatios);
}

void AnimEventFile::Uninstall() {
    // Trees and definitions that somebody still holds live on until they are let go.
    Now() = {};
}

// ---- What others know of events ----

namespace {

struct Known {
    std::map<int, std::string> infos;
    std::map<int, AnimationEventRegistry::AnimationEventHandler> handlers;
};
Known& All() {
    static Known& all = *new Known;
    return all;
}

}  // namespace

bool AnimationEventRegistry::RegisterEventInfo(int eventId, const std::string& debugInfo) {
    // The first registration wins; a second one is reported and changes nothing.
    if (All().infos.try_emplace(eventId, debugInfo).second) return true;
    engine::Log::Error("Exist event id---" + std::to_string(eventId) + "--Debuginfo--" + debugInfo);
    return false;
}
bool AnimationEventRegistry::IsEventRegistered(int eventId) {
    return All().infos.contains(eventId);
}

bool AnimationEventRegistry::RegisterEventHandler(int eventId, AnimationEventHandler handler) {
    // A handler must be removed before another can take its id; until then this returns false.
    return All().handlers.try_emplace(eventId, std::move(handler)).second;
}
void AnimationEventRegistry::RemoveEventHandler(int eventId) {
    All().handlers.erase(eventId);
}
int AnimationEventRegistry::InvokeHandler(int eventId, const engine::Value& param) {
    const auto found = All().handlers.find(eventId);
    // 0 stands for no choice, and PlayLeafClips then takes the definition's clips.
    return found == All().handlers.end() ? 0 : found->second(eventId, param);
}

}  // namespace object
