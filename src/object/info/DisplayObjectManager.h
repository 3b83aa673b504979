#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <span>

#include "core/enums/ServiceTypes.h"
#include "core/objects/Service.h"
#include "engine/objects/Listeners.h"
#include "object/info/DisplayCreateParam.h"
#include "object/info/DisplayElement.h"

namespace object {

class DisplayObject;
class EmptyDisplayObject;
class FastObjectFactory;

/// The object is there, loaded; with the two values of the caller that its DisplayInfo carries.
using CreatedHandler = engine::Delegate<void(DisplayObject&, int userValue, const engine::Value& userObject)>;
/// The object ends.
using PendingAction = engine::Delegate<void(DisplayObject&)>;
/// A walk came to its end.
using MoveCallback = engine::Delegate<void(engine::Vector3 position, int userValue, const engine::Value& userObject)>;

struct DisplayHandlers {
    CreatedHandler onCreated{};
    PendingAction onDestroyed{};
    MoveCallback onMoved{};
};

/// Where something new stands. Of figures in the true world the height is the ground's.
struct ObjectPlace {
    core::WorldType world = core::WorldType::eTrueWorld;
    engine::Vector3 position{};
    float direction = 0, scale = 1;
    bool show = true;
};

/// The one registry of everything that is shown in a scene. Three families live in it:
///
/// - **display objects**: figures with a row of the display table and features. Callers hold a handle, a number from 1;
///   0 means none everywhere. A handle is free again as soon as its object is deleted, and the next object gets it:
///   whoever keeps one across frames also keeps a std::weak_ptr to the object.
/// - **empty display objects**: places to hang things on, with handles of their own.
/// - **elements**: what draws, made and recycled by the factory of their kind. Their ids are never used again.
///
/// Callbacks may create and delete anything. Main thread only.
class DisplayObjectManager : public core::Service<DisplayObjectManager> {
    ENGINE_TYPE(DisplayObjectManager);

public:
    static constexpr std::uint32_t kMaxDisplayObjects = 2048, kMaxEmptyObjects = 128;

    // ---- Display objects ----

    /// 0 where there is no such row in the display table, or no handle left; the log says which.
    virtual std::uint32_t CreateDisplayObject(const DisplayRequest& request, int userValue = 0,
                                              const engine::Value& userObject = {},
                                              const DisplayHandlers& handlers = {}) = 0;
    /// For one that hangs on another: it isn't put on the ground, and the limit of shown objects doesn't count it.
    virtual std::uint32_t CreateAttachedDisplayObject(const DisplayRequest& request,
                                                      const DisplayHandlers& handlers = {}) = 0;
    /// With the state that the other one has now. 0 where there is no other.
    virtual std::uint32_t CloneDisplayObject(std::uint32_t handle, bool copyFlag,
                                             const DisplayHandlers& handlers = {}) = 0;
    /// None for a handle that means nothing (any more).
    virtual std::shared_ptr<DisplayObject> GetDisplayObject(std::uint32_t handle) const = 0;
    /// By handle; many are none.
    virtual std::span<const std::shared_ptr<DisplayObject>> GetDisplayObjects() const = 0;
    /// It is gone for callers at once, and ends in one of the next frames.
    virtual void DeleteDisplayObject(std::uint32_t handle) = 0;
    /// The lowest one that shows the row; kMaxDisplayObjects for none.
    virtual std::uint32_t FindHandleByDisplayId(int displayId) const = 0;

    // ---- Empty display objects ----

    struct EmptyObjectPlace {
        core::WorldType world = core::WorldType::eTrueWorld;
        engine::Vector3 position{}, direction{};
        float size = 1;
    };
    virtual std::uint32_t CreateEmptyDisplayObject(const EmptyObjectPlace& place) = 0;
    virtual std::shared_ptr<EmptyDisplayObject> GetEmptyDisplayObject(std::uint32_t handle) const = 0;
    virtual void DeleteEmptyDisplayObject(std::uint32_t handle) = 0;

    // ---- Elements. `flagged` is their info's m_bMapFlag. ----

    using Elements = std::map<std::uint32_t, std::shared_ptr<DisplayElement>>;
    /// 0 where their kind has no factory.
    virtual std::uint32_t CreateFrameworkObject(const DisplayCreateCallback& onCreated,
                                                std::shared_ptr<render::DisplayInfo> info) = 0;
    virtual std::shared_ptr<DisplayElement> GetFrameworkObject(std::uint32_t id, bool flagged = false) const = 0;
    virtual const Elements& GetFrameworkObjectMap(bool flagged) const = 0;
    /// `toCache` lets the factory keep it for the next one with the same resource.
    virtual void ReleaseFrameworkObject(std::uint32_t id, bool flagged = false, bool toCache = true) = 0;

    virtual void SetFactory(core::ObjectType kind, std::shared_ptr<FastObjectFactory> factory) = 0;
    virtual std::shared_ptr<FastObjectFactory> GetFactory(core::ObjectType kind) const = 0;
    virtual void RemoveFactory(core::ObjectType kind) = 0;

    // ---- The player's own figure, and what was picked ----

    virtual void SetVIPObject(std::uint32_t handle) = 0;
    virtual std::uint32_t GetVIPObject() const = 0;
    /// The element that the camera follows.
    virtual void SetLookTargetId(std::uint32_t elementId) = 0;
    virtual std::uint32_t GetPickedHandle() const = 0;

    // ---- The limit of shown objects: what is too much is hidden until there is room ----

    /// Called after each change that decides whether the object is counted, or may be hidden.
    virtual void CheckShield(DisplayObject& object) = 0;
    /// Shows it, whatever the limit says.
    virtual void ForceUnShield(DisplayObject& object) = 0;
    /// Whether there is a limit, whether hidden objects come back by themselves, and whether their shadows hide too.
    static inline bool s_bUseShieldStrategy = true, s_bAutoUnshield = true, s_bShieldHidesShadow = true;

    // ---- Infos for new elements. None, with an error in the log, where the row or the resource is unknown. ----

    /// Of a figure, by its row.
    virtual std::shared_ptr<render::DisplayInfo> BuildDisplayInfo(const DisplayRequest& request) = 0;
    /// Of a model without a row.
    virtual std::shared_ptr<render::DisplayInfo> BuildModelInfo(int resourceId, const ObjectPlace& place) = 0;
    /// Of an effect or anything else, exactly at its place.
    virtual std::shared_ptr<render::DisplayInfo> BuildResourceInfo(int resourceId, const ObjectPlace& place) = 0;

    // ---- For those who keep something for all objects ----

    /// Before the objects get their frame, and when the registry lets everything go.
    static inline engine::Listeners<float, float> BeforeUpdate;
    static inline engine::Listeners<> WhenReleased;
    /// Blob shadows are wanted.
    static inline engine::Delegate<void(bool on)> ShowBlobShadows;

protected:
    DisplayObjectManager() : Service(true, core::SingletonUpdateType::eObjectsSingleton, core::eObjectsSingleton) {}
};

}  // namespace object
