#pragma once

#include <cstdint>
#include <memory>
#include <utility>
#include <vector>

#include "core/objects/TrackedObject.h"
#include "engine/objects/Delegate.h"
#include "render/info/DisplayInfo.h"

namespace object {

class DisplayElement;

using OnDestroy = engine::Delegate<void(DisplayElement&)>;
/// The element is there, loaded; with its row of the display table and that row's model, if it has one.
using DisplayCreateCallback =
    engine::Delegate<void(DisplayElement&, int displayId, const std::shared_ptr<engine::Record>& modelInfo)>;

/// One thing in a scene: a figure, an effect, a part of the scene, a sound.
///
/// The factory of its kind makes it from a DisplayInfo, gives it its frames, and takes it back; callers know it by its
/// id. Its node comes some frames later. Whatever is set before is kept in the info and shown when the node is there.
/// Main thread only.
class DisplayElement : public core::TrackedObject {
    ENGINE_TYPE(DisplayElement);

public:
    DisplayElement(std::uint32_t id, std::shared_ptr<render::DisplayInfo> info, core::ObjectType kind,
                   DisplayCreateCallback onCreated);

    std::uint32_t GetId() const { return m_uId; }
    /// Never none. After the element's end nobody reads it any more.
    const std::shared_ptr<render::DisplayInfo>& GetInfo() const { return m_ObjectInfo; }
    core::WorldType GetWorldType() const { return m_eWorldType; }
    core::ObjectType GetObjectType() const { return m_eObjectType; }

    // ---- Its life ----

    virtual bool IsInited() const = 0;  ///< its node is there
    bool IsDestroyed() const { return isDestroyed_; }
    /// Both answer whether the element lives on.
    virtual bool FrameUpdate(float time, float deltaTime) = 0;
    virtual bool LateFrameUpdate(float /*time*/, float /*deltaTime*/) { return true; }
    /// Tells the listeners of its release. It may live on in its factory's cache.
    virtual void RaiseDestroy();
    /// For good. Tells the listeners of its end, once.
    void Destroy() override;

    /// False where it doesn't want frames at all.
    bool IsUpdateEnabled() const { return !isDestroyed_ && m_ObjectInfo->m_bUpdate; }
    /// An element that has nothing to do gets no frames until Wake. Whoever gives it something to do calls that.
    bool IsAwake() const { return isAwake_; }
    void Wake() {
        if (!std::exchange(isAwake_, true) && woken_) woken_->push_back(m_uId);
    }
    /// Asked after each frame. Kinds that know it say so.
    virtual bool IsIdle() const { return false; }
    void Settle() { isAwake_ = !IsIdle(); }
    /// Whoever gives it its frames finds its id there when it has woken.
    void SetWakeList(std::shared_ptr<std::vector<std::uint32_t>> woken) { woken_ = std::move(woken); }

    /// Called once, when the element is there.
    void SetCreateCallback(DisplayCreateCallback callback) { m_createCallback = std::move(callback); }
    void ClearCreateCallback() { m_createCallback = {}; }
    void AddDestroyListener(OnDestroy listener) { onDestroy_.push_back(std::move(listener)); }
    /// None removes them all.
    void RemoveDestroyListener(const OnDestroy& listener) { Remove(onDestroy_, listener); }
    /// Told when it has ended, or begins another life in somebody else's hands.
    void AddRealDestroyListener(OnDestroy listener) { onRealDestroy_.push_back(std::move(listener)); }
    void RemoveRealDestroyListener(const OnDestroy& listener) { Remove(onRealDestroy_, listener); }

    // ---- Its place ----

    virtual void SetPos(engine::Vector3 position);
    virtual void SetPosXY(float x, float y);
    virtual void SetPosXZ(float x, float z);
    /// Above the place that it was given.
    virtual void SetHeightOffset(float height);

    /// Visible and shown, whether or not it is shielded.
    bool IsShow() const { return !isDestroyed_ && m_ObjectInfo->m_bVisible && m_ObjectInfo->m_bShow; }

protected:
    /// Brings the node to where the info says.
    virtual void ApplyPosition() = 0;
    /// Another life, which knows nothing of this one.
    void Renew(std::uint32_t id, std::shared_ptr<render::DisplayInfo> info, DisplayCreateCallback onCreated);
    /// Calls the create callback, which may end the element.
    void TellCreated();

    std::shared_ptr<render::DisplayInfo> m_ObjectInfo;
    DisplayCreateCallback m_createCallback;
    std::uint32_t m_uId;
    core::WorldType m_eWorldType;
    core::ObjectType m_eObjectType;
    float m_fHeightOffset = 0;

private:
    using Listeners = std::vector<OnDestroy>;
    static void Remove(Listeners& listeners, const OnDestroy& listener);
    void Tell(const Listeners& listeners);

    bool isAwake_ = true, isDestroyed_ = false;
    std::shared_ptr<std::vector<std::uint32_t>> woken_;
    Listeners onDestroy_, onRealDestroy_;
};

}  // namespace object
