#pragma once

#include <array>
#include <memory>
#include <string>
#include <vector>

#include "object/display/DisplayObject.h"
#include "object/info/DisplayObjectManager.h"
#include "object/registry/ShownLimit.h"

namespace object {

/// Gives numbers from 1 on, and those that come back first.
class HandlePool {
public:
    explicit HandlePool(std::uint32_t end) : end_(end) {}
    /// 0 where all are in use.
    std::uint32_t Take();
    void Give(std::uint32_t handle) { free_.push_back(handle); }
    /// A certain one. False where it is in use, or can't be.
    bool Claim(std::uint32_t handle);

private:
    std::uint32_t end_, next_ = 1;
    std::vector<std::uint32_t> free_;
};

/// The registry of all that is shown, in the client. It also finds what lies under a finger, and moves the camera's
/// look point with the player's own figure. Main thread only.
class DisplayObjectService : public core::Service<DisplayObjectService, DisplayObjectManager> {
    ENGINE_TYPE(DisplayObjectService);

public:
    DisplayObjectService();
    ~DisplayObjectService() override;

    std::uint32_t CreateDisplayObject(const DisplayRequest& request, int userValue = 0,
                                      const engine::Value& userObject = {},
                                      const DisplayHandlers& handlers = {}) override;
    std::uint32_t CreateAttachedDisplayObject(const DisplayRequest& request,
                                              const DisplayHandlers& handlers = {}) override;
    std::uint32_t CloneDisplayObject(std::uint32_t handle, bool copyFlag,
                                     const DisplayHandlers& handlers = {}) override;
    std::shared_ptr<DisplayObject> GetDisplayObject(std::uint32_t handle) const override;
    std::span<const std::shared_ptr<DisplayObject>> GetDisplayObjects() const override { return objects_; }
    void DeleteDisplayObject(std::uint32_t handle) override;
    std::uint32_t FindHandleByDisplayId(int displayId) const override;

    /// One that a cut-scene has made itself, under a handle of its choice. Unless it keeps its world, it goes to that
    /// of cut-scenes. False, with an error in the log, where another object has the handle.
    bool RegisterCutSceneObject(const std::shared_ptr<DisplayObject>& object, std::uint32_t handle, bool keepWorld);
    /// All of them that still live.
    void DeleteCutSceneObjects();
    /// Nobody has one: mounts are display objects.
    engine::Node* GetVehicleNode(std::uint32_t /*handle*/) const { return nullptr; }

    std::uint32_t CreateEmptyDisplayObject(const EmptyObjectPlace& place) override;
    std::shared_ptr<EmptyDisplayObject> GetEmptyDisplayObject(std::uint32_t handle) const override;
    void DeleteEmptyDisplayObject(std::uint32_t handle) override;

    std::uint32_t CreateFrameworkObject(const DisplayCreateCallback& onCreated,
                                        std::shared_ptr<render::DisplayInfo> info) override;
    std::shared_ptr<DisplayElement> GetFrameworkObject(std::uint32_t id, bool flagged = false) const override;
    const Elements& GetFrameworkObjectMap(bool flagged) const override { return flagged ? flagged_ : unflagged_; }
    void ReleaseFrameworkObject(std::uint32_t id, bool flagged = false, bool toCache = true) override;
    void SetFactory(core::ObjectType kind, std::shared_ptr<FastObjectFactory> factory) override;
    std::shared_ptr<FastObjectFactory> GetFactory(core::ObjectType kind) const override;
    void RemoveFactory(core::ObjectType kind) override { SetFactory(kind, nullptr); }

    std::shared_ptr<render::DisplayInfo> BuildDisplayInfo(const DisplayRequest& request) override;
    std::shared_ptr<render::DisplayInfo> BuildModelInfo(int resourceId, const ObjectPlace& place) override;
    std::shared_ptr<render::DisplayInfo> BuildResourceInfo(int resourceId, const ObjectPlace& place) override;

    // ---- All objects at once ----

    /// After a change of the view.
    void RefreshObjectsForCamera();
    /// A scene was loaded: everybody looks for the ground again.
    void MarkAllPhysicsPosDirty();
    void SetShadowInfo(engine::Vector4 param, bool shadowFlag);
    void ReleaseAll();

    // ---- Picking. Points of the screen, in pixels. ----

    void SetMousePos(engine::Vector3 screen) { mouse_ = screen; }
    engine::Vector3 GetMousePos() const { return mouse_; }
    /// Of several objects the heaviest is picked, of equal ones that with the lowest handle.
    void Pick(core::WorldType world, engine::Vector3 screen);
    /// GetPickedObject stays as it was.
    engine::Value PickAt(core::WorldType world, engine::Vector3 screen);
    engine::Value PickAtMousePos(core::WorldType world, engine::Vector3 screen);
    const engine::Value& GetPickedObject() const { return pickedObject_; }
    std::uint32_t GetPickedHandle() const override { return pickedHandle_; }
    const PickResult& GetLastPickResult() const { return pick_; }
    /// Told of each pick, and may add to it.
    static inline engine::Listeners<PickResult&> s_extendPickResult;

    // ---- The player's own figure, which camera and scene follow ----

    void SetVIPObject(std::uint32_t handle) override;
    std::uint32_t GetVIPObject() const override { return vip_; }
    void SetLookTargetId(std::uint32_t elementId) override { lookTarget_ = elementId; }
    void SetLookFollow(bool follow) { followsTarget_ = follow; }
    bool LookFollow() const { return followsTarget_; }
    /// Until the next frame in which it follows the figure.
    void SetLookPos(engine::Vector3 point) { lookPoint_ = point; }
    /// Cut-scenes switch it off.
    void SetEnableLookAndPick(bool on) { looksAndPicks_ = on; }
    bool EnableLookAndPick() const { return looksAndPicks_; }

    // ---- The limit of shown objects ----

    void CheckShield(DisplayObject& object) override { limit_.Check(object); }
    void ForceUnShield(DisplayObject& object) override { limit_.Show(object); }
    int ShieldCount() const { return limit_.ShieldCount(); }

    // ---- For developers ----

    int DisplayObjectTskNums() const { return displayCount_; }
    int EmptyDisplayNums() const { return emptyCount_; }
    int ObjectNums() const { return static_cast<int>(flagged_.size() + unflagged_.size()); }
    int ObjectCacheNums() const;
    /// Of figures that the limit counts, hidden ones too.
    int ShownCount() const { return limit_.ShownCount(); }
    /// What all elements are made of. It looks at each of them, so it isn't for every frame.
    struct PartCounts {
        int AnimObjectNums = 0, BoneObjectNums = 0, BoneNums = 0;
        int ParticleObjectNums = 0, EmiterNums = 0, ParticleNums = 0;
    };
    PartCounts CountParts() const;
    std::string CollectDebugInfo() const;
    std::string DescribeDisplayObject(const DisplayObject& object) const;

    void InitSingleton() override;
    void UnInitSingleton() override { ReleaseAll(); }
    bool UnInitOnQuit() const override { return false; }
    void SingletonUpdate(float time, float deltaTime) override;
    void UpdateForDestroy(float time, float deltaTime) override;
    void OnRestTime(float restTime) override;
    void PrepareRender() override;
    void OnEngineQualityLevelChange(int level) override;
    void FocusSingleton(bool focused) override;
    void OnLowMemoryCallback() override;

private:
    using Factories =
        std::array<std::shared_ptr<FastObjectFactory>, static_cast<std::size_t>(core::ObjectType::eMaxObjectTypeNums)>;
    std::uint32_t Add(DisplayObjectKind kind, std::shared_ptr<render::DisplayInfo> info,
                      const DisplayHandlers& handlers, bool isAttached);
    std::shared_ptr<render::DisplayInfo> BuildFromRow(const DisplayRequest& request, bool onGround);
    /// Runs it on each display object that may be seen by its mask.
    void ForEachSeen(auto&& visit);
    void ForEachObject(auto&& visit) const;
    bool EndNewest();
    /// In debug builds, that the books are right.
    void Validate() const;
    void UpdateLook();
    void FollowMask();

    std::vector<std::shared_ptr<DisplayObject>> objects_, ending_;
    std::vector<std::weak_ptr<DisplayObject>> cutSceneObjects_;
    std::vector<std::shared_ptr<EmptyDisplayObject>> empties_;
    HandlePool handles_{kMaxDisplayObjects}, emptyHandles_{kMaxEmptyObjects};
    int displayCount_ = 0, emptyCount_ = 0;

    Factories factories_;
    Elements flagged_, unflagged_;
    std::uint32_t lastId_ = 0;
    int maskChanges_ = 0;  ///< that it has followed
    ShownLimit limit_;

    engine::Vector3 mouse_;
    PickResult pick_;
    std::uint32_t pickedHandle_ = 0;
    engine::Value pickedObject_;

    std::uint32_t vip_ = 0, lookTarget_ = 0;
    engine::Vector3 lookPoint_;
    bool followsTarget_ = true, looksAndPicks_ = true;
};

}  // namespace object
