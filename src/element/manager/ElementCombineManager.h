#pragma once

#include <map>
#include <memory>
#include <set>
#include <span>
#include <string>
#include <vector>

#include "client/global/GameParts.h"
#include "core/objects/Service.h"
#include "element/manager/ElementDataFile.h"
#include "element/manager/ElementLimitTable.h"
#include "element/play/ElementCombine.h"
#include "resource/items/ResourceRef.h"

namespace element {

/// Plays the elements of the game: skills, blows, fireworks.
///
/// A combine has a number from 1, which is free again as soon as it is deleted. Those with `autoRelease` are deleted
/// when they are over, or can't go on without their figures; the others belong to whoever made them. Where too many
/// play already, a new one is shown shortly, or not at all, but hits as always; what can't be shown because its
/// resources aren't here tells its caller all hits and ends in the next frame. Callbacks may create and delete
/// anything. Main thread only.
class ElementCombineManager : public core::Service<ElementCombineManager>, client::ElementChecks {
    ENGINE_TYPE(ElementCombineManager);

public:
    ElementCombineManager();
    ~ElementCombineManager() override;

    // ---- Combines ----

    /// 0 where it is refused, and GetQueuedId where only its callbacks will come.
    virtual std::uint32_t CreateCombine(std::shared_ptr<ElementCombineParam> param, bool autoRelease);
    /// `restore` puts figures back to how they were before.
    virtual void DeleteCombine(std::uint32_t id, bool restore);
    /// All, or only those with `autoRelease`.
    void ClearAllCombines(bool all, bool restore);
    virtual void SetCombineVisible(std::uint32_t id, bool visible);
    /// True where there is none.
    virtual bool IsCombineVisible(std::uint32_t id) const;
    /// None for a number that means nothing (any more).
    std::shared_ptr<ElementCombine> GetCombine(std::uint32_t id) const;
    /// One above the numbers of combines.
    std::uint32_t GetQueuedId() const { return static_cast<std::uint32_t>(slots_.size()); }

    // ---- Elements. An unknown id is logged. ----

    /// None, without a word in the log, for an unknown id.
    std::shared_ptr<const ElementData> GetElementData(int elementId);
    std::string GetElementName(int elementId);
    std::shared_ptr<const ElementSettings> GetElementSettings(int elementId);
    /// Of the last animation in it. False for an element that doesn't depend on its figures.
    bool GetElementAnimationInfo(int elementId, ElementAnimationInfo& info);
    /// All that it shows is here. True for an unknown id, and where `check` is off.
    bool CheckElementResources(bool check, const ElementCombineParam& param);
    /// What the elements show, without their sounds.
    std::vector<int> CollectElementsResIds(std::span<const int> elementIds);

    // ---- How many may be shown at once, beside QualityLevel's limits ----

    void SetElementItemLimit(int elementId, int limit);
    void SetElementGroupLimit(int groupId, int limit);
    /// Below 1, of all groups.
    void ClearElementGroupLimit(int groupId);
    void SetWorldTypeLimited(core::WorldType, bool) {}
    /// False before the service has started.
    bool GetLimitInfo(ElementLimitInfo& info) const;

    // ---- For developers ----

    int GetLiveCount() const { return live_; }
    int GetForcedCount() const { return forced_; }
    /// Those in a group that are shown in full.
    int AllowElementCombineNums() const { return counted_; }
    std::uint32_t GetMaxCombineId() const { return highest_; }
    int GetFreeIdCount() const { return static_cast<int>(free_.size()); }

    /// The animation of a skill's stage: events 10 to 12 bring it along. 0 for all others.
    virtual int GetAnimEventIntArg(int eventId, const engine::Value& argument) const;

    void InitSingleton() override;
    void UnInitSingleton() override;
    void SingletonUpdate(float time, float deltaTime) override;
    void OnEngineInitedAndProLoadResLoaded() override;
    /// Resources that came later are looked for again.
    void Forget() override { complete_.clear(); }

private:
    struct Slot {
        std::shared_ptr<ElementCombine> combine;
        bool autoRelease = false;
        bool isCounted = false;
        std::shared_ptr<ElementLimitRecord> item{};
        std::shared_ptr<ElementGroupLimit> group{};
    };
    std::shared_ptr<const ElementData> Find(int elementId);
    static std::shared_ptr<ElementLimitTable> LimitTable();
    std::uint32_t TakeId();
    bool IsLimited(const ElementCombineParam& param, const ElementData& element, Slot& slot);
    bool HasResources(const ElementData& element, const ElementCombineParam& param);
    static bool HasResource(const TrackData& track, const ElementCombineParam& param);
    void TellQueued();
    void TellAsIfPlayed(ElementCombineParam& param);

    core::Provided<client::ElementChecks> provided_{*this};
    resource::ResourceRef file_;
    std::vector<Slot> slots_;  ///< by number; the first is never used
    std::vector<std::uint32_t> free_;
    std::uint32_t highest_ = 0;
    int live_ = 0, forced_ = 0, counted_ = 0;
    std::map<int, std::shared_ptr<ElementGroupLimit>> groups_;
    std::set<int> complete_;  ///< elements whose resources were all here
    std::vector<std::shared_ptr<ElementCombineParam>> queued_;
    bool isInited_ = false;
};

}  // namespace element
