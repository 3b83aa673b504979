#pragma once

#include <map>
#include <memory>
#include <span>
#include <vector>

#include "object/info/DisplayElement.h"

namespace object {

/// Elements that sleep, all of one resource. The newest is used first, the oldest ends first.
class ObjectCacheList {
public:
    int Count() const { return static_cast<int>(entries_.size()); }
    void AddLast(std::shared_ptr<DisplayElement> element);
    std::shared_ptr<DisplayElement> PopLast();
    /// Ends the oldest, if it came at or before that time. Milliseconds of the game's clock.
    bool RemoveExpired(double time);
    void Clear();

private:
    struct Entry {
        double time;
        std::shared_ptr<DisplayElement> element;
    };
    std::vector<Entry> entries_;
};

/// Makes the elements of one kind, gives them their frames, and keeps some that were released for the next who want
/// the same resource.
///
/// Each kind derives one and registers it:
///
///     class LampFactory : public FastObjectFactory {
///         std::shared_ptr<DisplayElement> NewObject(std::uint32_t id, std::shared_ptr<render::DisplayInfo> info,
///                                                   const DisplayCreateCallback& onCreated) override;
///     };
///     RegisterObjectFactory(core::ObjectType::eSceneObject, [] { ... });
///
/// Elements may be made and released by anybody at any time, also while they get their frames. Main thread only.
class FastObjectFactory {
public:
    FastObjectFactory(core::ObjectType kind, std::string name);
    virtual ~FastObjectFactory();

    core::ObjectType GetObjectType() const { return kind_; }
    const std::string& GetName() const { return name_; }

    /// None where there can't be one, which is logged.
    virtual std::shared_ptr<DisplayElement> CreateObject(std::uint32_t id,
                                                         const std::shared_ptr<render::DisplayInfo>& info,
                                                         const DisplayCreateCallback& onCreated);
    /// Its listeners are told. False for an id that isn't here.
    bool ReleaseObject(std::uint32_t id, bool toCache);
    /// None where there is none.
    std::shared_ptr<DisplayElement> Find(std::uint32_t id) const;
    int GetObjectCount() const;

    /// Once a frame each, the second after the display objects.
    virtual void UpdateObjects(float time, float deltaTime);
    virtual void PostUpdateObjects(float time, float deltaTime);
    /// Ends all that live, for a factory of one's own: the registry releases what it knows by itself.
    void ClearObjects();

    // ---- The cache ----

    /// How many may sleep at most. Devices with much memory keep twice as many; 0 switches the cache off.
    void SetCacheMax(int count);
    int CurCacheObjectsNums() const { return cached_; }
    void ClearCache();

protected:
    virtual std::shared_ptr<DisplayElement> NewObject(std::uint32_t id, std::shared_ptr<render::DisplayInfo> info,
                                                      const DisplayCreateCallback& onCreated) = 0;
    /// Whether a loaded element gets this frame.
    virtual bool MayUpdate(DisplayElement& /*element*/) { return true; }
    /// Puts a released one to sleep. False where it can't be used again, or there is no room: then it ends.
    virtual bool CacheObject(const std::shared_ptr<DisplayElement>& element);

private:
    struct Live {
        std::uint32_t id;
        bool isOver = false;
        std::shared_ptr<DisplayElement> element;
    };
    using LiveList = std::vector<Live>;  ///< by id
    static Live* FindIn(LiveList& list, std::uint32_t id);
    std::shared_ptr<DisplayElement> TakeFromCache(std::uint32_t id, const std::shared_ptr<render::DisplayInfo>& info,
                                                  const DisplayCreateCallback& onCreated);
    bool TrimCache(int exceptResource);
    /// Runs it on all that are here now and awake, whatever they do meanwhile.
    void Walk(const char* what, auto&& visit);
    /// Between walks: adds those that woke to those that are awake.
    void GatherWoken();
    /// Between walks: forgets those that are over.
    void Sweep();

    core::ObjectType kind_;
    std::string name_;
    LiveList live_, awake_;
    std::shared_ptr<std::vector<std::uint32_t>> woken_ = std::make_shared<std::vector<std::uint32_t>>();
    int walks_ = 0;
    bool hasEnded_ = false;  ///< somebody in the lists is over

    std::map<int, ObjectCacheList> caches_;  ///< by resource
    int cacheMax_ = 60, cached_ = 0, trimmedAtOnce_ = 1;
    double lastTrim_ = 0;
};

using ObjectFactoryMaker = std::shared_ptr<FastObjectFactory> (*)();
/// The registry makes one when it starts. Each folder registers those of its kinds with its types; a maker may give
/// none where the game doesn't have such things. The latest counts.
void RegisterObjectFactory(core::ObjectType kind, ObjectFactoryMaker make);
const std::map<core::ObjectType, ObjectFactoryMaker>& GetObjectFactoryMakers();

}  // namespace object
