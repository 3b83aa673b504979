#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/objects/Delegate.h"
#include "engine/objects/Value.h"

namespace core {
class QelmarStream;
}

/// What models play for the events that scripts pass to them: "attack", "hit", a part of a skill.
namespace object {

/// Part of a skill: they have rules of their own.
constexpr bool IsSkillStage(int eventId) {
    return eventId >= 10 && eventId <= 12;
}

/// An event, for all models.
struct AnimationEventDef {
    static constexpr int kMostIds = 128;

    std::string Name;
    int Id = 0;                ///< below kMostIds
    std::vector<int> AnimIds;  ///< played one after another
    /// What comes when they have played out: 0 the event that it began from, 1 the root of the state, else nothing.
    int EndMode = 1;
    /// The event comes again while it plays: 0 it begins anew with the next frame, 1 it is left as it is.
    int ReentryMode = 0;
    int Priority = 1;        ///< lower ones can't interrupt it
    float LockRatio = 0.6f;  ///< the part of it that can't be interrupted at all
    int FadeGroup = 0;       ///< see AnimFadeTable
    int NameNumber = 0;
    float AuxValue1 = 2, AuxValue2 = 0.2f;

    /// In the place of an earlier one with its id. None does nothing.
    static void Register(std::shared_ptr<const AnimationEventDef> definition);
    /// None for an unknown id.
    static std::shared_ptr<const AnimationEventDef> Find(int id);

    void Transfer(core::QelmarStream& stream, int version);
};

/// An event at its place in a tree: what can follow it stands below.
struct AnimEventLeaf {
    int EventId = 0;
    std::vector<int> AnimIds;  ///< empty for those of the event
    std::vector<AnimEventLeaf> Children;
    const AnimEventLeaf* Parent = nullptr;  ///< null for the root of a state

    /// Null where there is none.
    const AnimEventLeaf* FindChild(int eventId) const;
    /// It goes on until another event comes.
    bool IsTopLevel() const { return !Parent || Parent->EventId == 0; }
    const AnimEventLeaf& ParentOrSelf() const { return IsTopLevel() ? *this : *Parent; }

    void Transfer(core::QelmarStream& stream, int version, int depth = 0);
    void Link(const AnimEventLeaf* parent);
};

/// What one kind of models plays. Each state, such as "on foot" and "mounted", has a root.
struct AnimTree {
    int Id = 0;
    std::string Name;
    std::vector<std::string> StateNames;
    std::vector<AnimEventLeaf> StateLeaves;

    /// Null, with an error in the log, for a state that it doesn't have.
    const AnimEventLeaf* GetStateRoot(int state) const;
    /// None for an unknown id, and before the events are loaded.
    static std::shared_ptr<const AnimTree> Find(int id);
};

/// How long one group of events fades into another.
class AnimFadeTable {
public:
    /// On, the table gives seconds, else parts of the duration.
    static inline bool UseFadeTime = true;
    static float GetFadeTime(int fromGroup, int toGroup, float duration);
    static void SetFadeTime(int fromGroup, int toGroup, float value);
    static void RemoveFadeTime(int fromGroup, int toGroup);
};

/// The file "animevent". One list reads and writes it:
///
///     AnimEventFile file;
///     file.states = {"on foot"};
///     file.trees = {{.Id = 1, .Name = "people", .StateLeaves = {stand}}};
///     file.Transfer(stream);
struct AnimEventFile {
    struct Fade {
        int fromGroup = 0, toGroup = 0;
        float value = 0;
    };
    int version = 4;                  ///< older files are read, and this one is written
    std::vector<std::string> states;  ///< of all trees
    std::vector<AnimTree> trees;
    std::vector<AnimationEventDef> definitions;
    std::vector<Fade> fadeTimes, fadeRatios;

    /// Throws engine::DataError for a file that isn't whole.
    void Transfer(core::QelmarStream& stream);
    /// In the place of the trees and fades in use, which their players keep. Definitions are added.
    void Install() &&;
    static void Uninstall();

private:
    void TransferTree(core::QelmarStream& stream, AnimTree& tree);
};

/// How other floors choose what a model plays for an event, and say what events mean.
class AnimationEventRegistry {
public:
    using AnimationEventHandler = engine::Delegate<int(int eventId, const engine::Value& param)>;

    /// False, with an error in the log, for an id that is known already.
    static bool RegisterEventInfo(int eventId, const std::string& debugInfo);
    static bool IsEventRegistered(int eventId);
    /// The first handler of an event stays.
    static bool RegisterEventHandler(int eventId, AnimationEventHandler handler);
    static void RemoveEventHandler(int eventId);
    /// An animation, 0 without a handler.
    static int InvokeHandler(int eventId, const engine::Value& param);
};

}  // namespace object
