#pragma once

#include <cstdint>
#include <memory>

#include "core/base/TrackedObject.h"
#include "engine/base/Delegate.h"
#include "engine/base/Listeners.h"
#include "render/info/DisplayInfo.h"

namespace engine {
class Node;
}
namespace render {
class GameObjectOption;
}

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
    render::DisplayInfo* GetInfo() const { return m_ObjectInfo.get(); }
    core::WorldType GetWorldType() const { return m_eWorldType; }
    core::ObjectType GetObjectType() const { return m_eObjectType; }

    // ---- Its life ----

    virtual bool IsInited() const = 0;  ///< its node is there
    /// False where the info is gone, or doesn't want frames.
    bool IsUpdateEnabled() const;
    /// Both answer whether the element lives on.
    virtual bool FrameUpdate(float time, float deltaTime) = 0;
    virtual bool LateFrameUpdate(float /*time*/, float /*deltaTime*/) { return true; }
    /// Tells the listeners of its release. It may live on in its factory's cache.
    virtual void RaiseDestroy();
    /// For good. Tells the listeners of its end once, and gives the info back.
    void Destroy() override;

    /// Called once, when the element is there.
    void SetCreateCallback(DisplayCreateCallback callback) { m_createCallback = std::move(callback); }
    void ClearCreateCallback() { m_createCallback = {}; }
    void AddDestroyListener(OnDestroy listener) { onDestroy_.push_back(std::move(listener)); }
    /// None removes them all.
    void RemoveDestroyListener(const OnDestroy& listener) { Remove(onDestroy_, listener); }
    void AddRealDestroyListener(OnDestroy listener) { onRealDestroy_.push_back(std::move(listener)); }
    void RemoveRealDestroyListener(const OnDestroy& listener) { Remove(onRealDestroy_, listener); }

    // ---- Its place ----

    virtual void SetPos(engine::Vector3 position);
    virtual void SetPosXY(float x, float y);
    virtual void SetPosXZ(float x, float z);
    /// Above the place that it was given.
    virtual void SetHeightOffset(float height);

    /// Visible and shown, whether or not it is shielded.
    bool IsShow() const { return m_ObjectInfo && m_ObjectInfo->m_bVisible && m_ObjectInfo->m_bShow; }

protected:
    /// Brings the node to where the info says.
    virtual void ApplyPosition() = 0;

    engine::Handle<render::GameObjectOption> m_option;  ///< of the node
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

    Listeners onDestroy_, onRealDestroy_;
};

}  // namespace object
