/*
 * Holds a bare scene node on which named things and one display figure can hang. AttachObject
 * notes a thing and starts its load, and OnAttResLoaded later puts a copy under the node. The
 * figure is ordered from the DisplayObjectManager and moves under the node once it is created.
 * Destroy takes all of these off before the node itself goes.
 */
#include "object/registry/EmptyDisplayObject.h"

#include <utility>

#include "core/log/FrameworkLog.h"
#include "core/service/Provided.h"
#include "engine/log/Log.h"
#include "engine/scene/Node.h"
#include "object/display/DisplayObject.h"
#include "resource/items/ResourceManager.h"
#include "resource/questions/FeatureTable.h"

namespace object {

using core::FrameworkLog;
using engine::Vector3;

ENGINE_DEFINE(EmptyDisplayObject, core::TrackedObject, "Tessark.ObjectSystem.CoreObject.EmptyDisplayObject") {}

EmptyDisplayObject::EmptyDisplayObject(std::uint32_t handle, const DisplayObjectManager::EmptyObjectPlace& place)
    : TrackedObject("emptydis"),
      handle_(handle),
      world_(place.world),
      node_(engine::Create<engine::Node>("emptyObject")) {
    SetPosition(place.position);
    SetDir(place.direction);
    SetSize(place.size);
}

// The service calls Destroy before it lets go, so this run usually finds things and figure already
// gone.
EmptyDisplayObject::~EmptyDisplayObject() {
    EmptyDisplayObject::Destroy();
}

// The order matters: figure and things must leave the node while it exists, so that the figure
// ends through its manager and copies return to their resource instead of going down with the
// node.
void EmptyDisplayObject::Destroy() {
    RemoveAttachedDisplayObject();
    for (const auto& thing : std::exchange(things_, {})) End(*thing);
    if (node_) engine::DestroyImmediate(node_);
    TrackedObject::Destroy();
}

// ---- Its place ----

void EmptyDisplayObject::SetPosition(Vector3 position) {
    if (node_) node_->GetTransform().SetLocalPosition(position);
}
void EmptyDisplayObject::SetDir(Vector3 angles) {
    if (node_) node_->GetTransform().SetEulerAngles(angles);
}
void EmptyDisplayObject::SetSize(float size) {
    if (node_) node_->GetTransform().SetLocalScale(engine::kOne * size);
}
void EmptyDisplayObject::SetShow(bool show) {
    isShown_ = show;
    if (node_) node_->SetActive(show);
}

// Things still loading get their layer from world_ when their copy is made. A figure already
// attached isn't touched and keeps the world it was created with.
void EmptyDisplayObject::SetWorldType(core::WorldType world) {
    world_ = world;
    const int layer = static_cast<int>(core::LayerIdUtil::FromWorld(world));
    for (const auto& thing : things_)
        if (thing->node) SceneObjectUtil::SetLayerRecursive(*thing->node, layer);
}

// ---- Things ----

void EmptyDisplayObject::AttachObject(const std::string& name, const Place& place) {
    // An unknown name is an error, while a known one whose resource is absent only brings a
    // warning. In both cases nothing is added.
    const int id = core::Ask<resource::FeatureTable>().GetFeatureResId(name);
    if (id == 0) return engine::Log::Error("EmptyDisplayObject Attach res is not exist---" + name);
    if (resource::ResourceManager::Instance && !resource::ResourceManager::Instance->HasResource(id))
        return FrameworkLog::Warning("EmptyDisplayObject Attach res is not exist, skip play---" + name);
    // The thing is listed before Load, so that OnAttResLoaded finds it even if it is called at
    // once. Each is held by pointer, so its address stays the same when the list grows.
    things_.push_back(std::make_unique<Thing>());
    Thing& thing = *things_.back();
    thing.name = name;
    thing.place = place;
    thing.resource.Load({.id = id}, {this, &EmptyDisplayObject::OnAttResLoaded});
}

void EmptyDisplayObject::OnAttResLoaded() {
    // The callback doesn't say which thing is ready, so all are looked at, and those loaded but
    // without a copy get one.
    for (const auto& thing : things_) {
        if (thing->node.WasSet() || !thing->resource.IsThere() || !node_) continue;
        engine::Object* copy = thing->resource->CreateInstance(core::LayerIdUtil::FromWorld(world_)).AsObject().Peek();
        if (!copy || !copy->GetType().Is(engine::TypeOf<engine::Node>())) continue;
        thing->node = static_cast<engine::Node*>(copy);
        engine::Transform& transform = thing->node->GetTransform();
        // The parent is set first, as the thing's place is meant relative to the node.
        transform.SetParent(&node_->GetTransform(), false);
        transform.SetLocalPosition(thing->place.position);
        transform.SetLocalEulerAngles(thing->place.angles);
        transform.SetLocalScale(engine::kOne * thing->place.size);
    }
}

// A thing that is still loading has no copy to give back. Others leave the node before their
// resource gets them.
void EmptyDisplayObject::End(Thing& thing) {
    if (!thing.node) return;
    thing.node->GetTransform().SetParent(nullptr, false);
    thing.resource->ReleaseInstance(thing.node.Get());
}

// Names may repeat, so all things with this one go.
void EmptyDisplayObject::DetachObject(const std::string& name) {
    std::erase_if(things_, [&](const std::unique_ptr<Thing>& thing) {
        if (thing->name != name) return false;
        End(*thing);
        return true;
    });
}

// ---- A figure ----

std::uint32_t EmptyDisplayObject::AttachDisplayObject(int displayId, const Place& place) {
    // The pointer is weak, so a figure that was deleted elsewhere makes room for another once it
    // is gone for good.
    if (!figure_.expired()) {
        engine::Log::Error("EmptyDisplayObject only can attach an displayobject---");
        return 0;
    }
    DisplayObjectManager& objects = *DisplayObjectManager::Instance;
    DisplayRequest request;
    request.m_nDisplayId = displayId;
    request.m_eWorldType = world_;
    request.m_fScale = place.size;
    // The callback may run before this call returns, when figure_ isn't set yet, so it works with
    // the object it is given.
    figureHandle_ = objects.CreateDisplayObject(request, 0, {},
                                                {.onCreated = {this, &EmptyDisplayObject::OnAttachedObjectCreated}});
    const std::shared_ptr<DisplayObject> figure = objects.GetDisplayObject(figureHandle_);
    if (!figure) return 0;
    figure_ = figure;
    figure->SetDirectionXYZ(place.angles);
    figure->SetPosXYZ(place.position);
    return figureHandle_;
}

void EmptyDisplayObject::OnAttachedObjectCreated(DisplayObject& object, int, const engine::Value&) {
    if (!node_ || !object.GetRootNode()) return;
    object.GetRootNode()->SetParent(node_.Get());
}

void EmptyDisplayObject::RemoveAttachedDisplayObject() {
    // Both are cleared first, so a second call does nothing.
    const std::shared_ptr<DisplayObject> figure = std::exchange(figure_, {}).lock();
    const std::uint32_t handle = std::exchange(figureHandle_, 0);
    // A figure already marked for its end has given its handle back, and deleting by that number
    // could hit another object.
    if (!figure || figure->bWillDestroy() || !DisplayObjectManager::Instance) return;
    // A figure may be deleted before it is created in full, and must not call back to an object
    // that has gone.
    figure->RemoveOnCreated({this, &EmptyDisplayObject::OnAttachedObjectCreated});
    // After its deletion the figure lives on for a while in the service's waiting list, so its
    // root must not stay under a node that is about to be destroyed.
    if (figure->GetRootNode()) figure->GetRootNode()->SetParent(nullptr);
    DisplayObjectManager::Instance->DeleteDisplayObject(handle);
}

}  // namespace object
