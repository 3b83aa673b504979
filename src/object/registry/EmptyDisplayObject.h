#pragma once

#include <memory>
#include <string>
#include <vector>

#include "object/info/DisplayObjectManager.h"
#include "resource/items/ResourceRef.h"

namespace object {

/// A place without a model, to hang things on: any number of resources by their names, and one figure.
///
/// The registry makes it and ends it with all that hangs there. Angles in degrees. Main thread only.
class EmptyDisplayObject : public core::TrackedObject {
    ENGINE_TYPE(EmptyDisplayObject);

public:
    EmptyDisplayObject(std::uint32_t handle, const DisplayObjectManager::EmptyObjectPlace& place);
    ~EmptyDisplayObject() override;
    void Destroy() override;

    std::uint32_t GetHandle() const { return handle_; }
    engine::Node* GetNode() const { return node_.Get(); }
    void SetPosition(engine::Vector3 position);
    void SetDir(engine::Vector3 angles);
    void SetSize(float size);
    void SetShow(bool show);
    bool IsShow() const { return isShown_; }
    /// Of the things that hang here; a figure keeps its own.
    void SetWorldType(core::WorldType world);

    struct Place {
        engine::Vector3 position{}, angles{};
        float size = 1;
    };
    void AttachObject(const std::string& name, const Place& place);
    /// All of that name.
    void DetachObject(const std::string& name);
    /// Its handle. 0 while another one hangs here. The size does nothing: it has that of its row.
    std::uint32_t AttachDisplayObject(int displayId, const Place& place);
    void RemoveAttachedDisplayObject();

private:
    struct Thing {
        std::string name;
        Place place;
        resource::ResourceRef resource;
        engine::Handle<engine::Node> node;
    };
    void OnAttResLoaded();
    void OnAttachedObjectCreated(DisplayObject& object, int userValue, const engine::Value& userObject);
    static void End(Thing& thing);

    std::uint32_t handle_;
    core::WorldType world_;
    engine::Handle<engine::Node> node_;
    bool isShown_ = true;
    std::vector<std::unique_ptr<Thing>> things_;
    std::uint32_t figureHandle_ = 0;
    std::weak_ptr<DisplayObject> figure_;
};

}  // namespace object
