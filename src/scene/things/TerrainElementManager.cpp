/*
 * Creates terrain elements from stored records, moves and changes them by id, and gives fog
 * elements a picture of one camera layer as their mask. Create looks up the record and makes a
 * TerrainElement, which orders a display object from DisplayObjectManager and keeps only its id.
 * The element's methods look that object up again when called and do nothing, or answer false or
 * null, while it isn't there. PrepareRender draws the mask with a second camera and hands it to
 * the fog elements.
 */
#include "scene/things/TerrainElementManager.h"

#include <algorithm>

#include "core/config/ScreenConfig.h"
#include "core/enums/ServiceTypes.h"
#include "engine/log/Log.h"
#include "engine/physics/Collider2D.h"
#include "object/info/DisplayObjectManager.h"
#include "object/motion/AnimObjectWrapper.h"
#include "render/camera/RenderSystemManager.h"
#include "render/option/GameObjectOption.h"
#include "resource/items/OptionalResource.h"

namespace scene {

using engine::Vector3;
using object::DisplayObjectManager;

// ---- One element ----

TerrainElement::TerrainElement(std::uint32_t id, const TerrainElementData& data, const TerrainElementCreateInfo& info)
    : id_(id), type_(data.type) {
    DisplayObjectManager* objects = DisplayObjectManager::Instance;
    const auto display =
        objects ? objects->BuildResourceInfo(
                      data.resourceId,
                      {.world = info.world, .position = info.position, .direction = info.yaw, .show = info.isShown})
                : nullptr;
    // No object is ordered then, while the manager still keeps the element under its id.
    if (!display) return;
    display->m_nRenderParam = info.optionValue;
    display->m_bActive = info.isActive;
    display->m_eCameraLayer = info.layer;
    if (data.hasCollider) {
        // A copy, because the record is shared by all elements made from it, while the handlers
        // belong to this one.
        display->m_collider = data.shape->Clone();
        display->m_collider->isTrigger = display->m_collider->needsBody = true;
        display->m_collider->firstHandler = info.firstHandler;
        display->m_collider->secondHandler = info.secondHandler;
        display->m_collider->thirdHandler = info.thirdHandler;
    }
    // Looking up and releasing the object take this flag along with the id, so it is kept for
    // later.
    isFlagged_ = display->m_bMapFlag;
    object_ = objects->CreateFrameworkObject(info.onCreated, display);
}

TerrainElement::~TerrainElement() {
    // The display manager can be gone before the elements are.
    if (object_ != 0 && DisplayObjectManager::Instance)
        DisplayObjectManager::Instance->ReleaseFrameworkObject(object_, isFlagged_);
}

std::shared_ptr<object::ObjectWrapper> TerrainElement::GetObject() const {
    const DisplayObjectManager* objects = DisplayObjectManager::Instance;
    if (object_ == 0 || !objects) return nullptr;
    // Null as well for an object that isn't an ObjectWrapper.
    return std::dynamic_pointer_cast<object::ObjectWrapper>(objects->GetFrameworkObject(object_, isFlagged_));
}

bool TerrainElement::IsReady() const {
    const auto object = GetObject();
    return object && object->IsInited();
}

void TerrainElement::SetPosition(float x, float y) {
    // Without an object the position is dropped, not kept for later. The same holds for the
    // setters below.
    if (const auto object = GetObject()) object->SetPosXY(x, y);
}
void TerrainElement::SetActive(bool isActive) {
    if (const auto object = GetObject()) object->SetActive(isActive);
}
void TerrainElement::SetOptionValue(int value) {
    if (const auto object = GetObject()) object->SetRenderParam(value);
}

void TerrainElement::SetMaskTexture(engine::Handle<engine::Texture> texture) {
    constexpr int kMaskSlot = 2;
    const auto object = GetObject();
    // An element that isn't ready is passed over. PrepareRender offers the texture on each of its
    // calls that finds fog, so it gets it on a later one.
    if (object && object->IsInited() && object->GetOption()) object->GetOption()->SetTexture(kMaskSlot, texture);
}

void TerrainElement::SetShape(std::shared_ptr<render::ShapeData> shape) {
    const auto object = GetObject();
    if (!object || !shape) return;
    // The caller's own shape is kept and changed here, not a copy.
    shape->needsBody = true;
    object->GetInfo()->m_collider = std::move(shape);
    // The info has the shape by now in any case; the option gets it only once the object is
    // inited.
    if (object->IsInited() && object->GetOption())
        object->GetOption()->ApplyColliderShape(object->GetInfo()->m_collider.get());
}

void TerrainElement::SetSize(float size) {
    const auto object = GetObject();
    if (!object) return;
    const render::ShapeData* shape = object->GetInfo()->m_collider.get();
    // Stays 0 without a shape or with one of another kind, and the scale is then 1, whatever the
    // size.
    float height = 0;
    if (const auto* triangle = dynamic_cast<const render::TriangleShapeData*>(shape)) height = triangle->height();
    if (const auto* quad = dynamic_cast<const render::QuadShapeData*>(shape)) height = quad->size.y;
    if (const auto* circle = dynamic_cast<const render::CircleShapeData*>(shape)) height = 2 * circle->Radius;
    // Scales the object so that its shape becomes as high as the size asks. A circle of radius 2
    // is 4 high, so size 8 gives scale 2.
    object->SetScale(engine::kOne * (height > 0 ? size / height : 1));
}

void TerrainElement::PlayAnim(int animation, float fade, int force, float startTime) {
    // The cast also fails while there is no object, so that case is logged as well.
    if (const auto figure = std::dynamic_pointer_cast<object::AnimObjectWrapper>(GetObject()))
        figure->PlayAnimation(animation, fade, force != 0, startTime);
    else
        engine::Log::Error("effect System.Object can not use the interface!");
}

bool TerrainElement::HitsCircle(const engine::Collider2D& other) const {
    const auto object = GetObject();
    const auto* circle = dynamic_cast<const engine::CircleCollider2D*>(&other);
    // Colliders other than circles don't hit, nor does anything before the node is there or where
    // the element has no shape.
    if (!circle || !object || !object->GetNode() || !object->GetInfo()->m_collider) return false;
    const render::ShapeData& data = *object->GetInfo()->m_collider;
    // Built anew for each test from the node's present transform, so it follows the element as it
    // moves or is scaled.
    const std::unique_ptr<render::Shape> shape = render::Shape::Create(data);
    if (!shape) return false;
    shape->PlaceInWorld(data, object->GetNode()->GetTransform());
    const engine::Transform& place = other.GetTransform();
    // A circle can't be stretched, so the largest axis counts: radius 2 under a scale of (1, 3, 2)
    // gives (2, 6, 4), and the test uses 6.
    const Vector3 radius = place.LossyScale() * circle->radius,
                  center = place.TransformPoint({other.offset.x, other.offset.y, 0});
    return shape->IntersectsCircle({{center.x, center.y}, std::max({radius.x, radius.y, radius.z})});
}

// ---- All of them ----

ENGINE_DEFINE(TerrainElementManager, core::Singleton, "Tessark.SceneSystem.TerrainElementManager") {}

TerrainElementManager::TerrainElementManager()
    : Service(true, core::SingletonUpdateType::eTerrainElementSingleton, core::eTerrainElementSingleton) {}
TerrainElementManager::~TerrainElementManager() = default;

void TerrainElementManager::OnEngineInitedAndProLoadResLoaded() {
    // Create makes the same call, so the data needn't be known yet at this point.
    resource::LoadIfKnown(data_, NpcDataResource::kId, resource::ResType::eTerrainElement);
}

void TerrainElementManager::UnInitSingleton() {
    // The elements go first, since fog ones may still use view_ as their mask.
    DestroyAll();
    data_.Reset();
    // The node was made for this camera alone, so all of it goes, not just the component.
    if (viewCamera_) engine::Destroy(&viewCamera_->GetNode());
    engine::Destroy(view_);
}

std::uint32_t TerrainElementManager::Create(const TerrainElementCreateInfo& info) {
    resource::LoadIfKnown(data_, NpcDataResource::kId, resource::ResType::eTerrainElement);
    const auto* data = dynamic_cast<const NpcDataResource*>(data_.Get());
    // Null both for data that isn't there and for an unknown id; the caller gets 0 in either case.
    const NpcDataResource::Record record = data ? data->Get(info.dataId) : nullptr;
    if (!record) {
        engine::Log::Error("找不到对应ID的TerrainElement数据");
        return 0;
    }
    // Raised only once the record is found, so a failed call uses up no id.
    ++lastId_;
    elements_[lastId_] = std::make_unique<TerrainElement>(lastId_, *record, info);
    return lastId_;
}

TerrainElement* TerrainElementManager::Get(std::uint32_t id) const {
    const auto found = elements_.find(id);
    return found == elements_.end() ? nullptr : found->second.get();
}

void TerrainElementManager::PrepareRender() {
    const auto isFog = [](const auto& each) { return each.second->GetType() == TerrainElementType::eTET_Fog; };
    // Without fog nobody needs the mask, which saves drawing the layer a second time.
    if (std::ranges::none_of(elements_, isFog)) return;
    DrawView();
    // Comes after DrawView, which creates the texture on first use.
    for (const auto& each : elements_)
        if (isFog(each)) each.second->SetMaskTexture(view_);
}

void TerrainElementManager::DrawView() {
    // A mask with a single bit, so the second camera draws just one layer.
    constexpr int kSeenLayer = 0x4000;
    const render::RenderSystemManager* cameras = render::RenderSystemManager::Instance;
    const engine::Camera* main = cameras ? cameras->GetMainCamera() : nullptr;
    if (!main) return;
    // Half of each side is a quarter of the pixels: a screen of 1920 by 1080 gives 960 by 540.
    const int width = core::ScreenConfig::Width() / 2, height = core::ScreenConfig::Height() / 2;
    if (!view_) view_ = engine::Create<engine::RenderTexture>(width, height);
    // Follows the screen when its size changes, and keeps the same texture object for the elements
    // that have it.
    if (view_->Width() != width || view_->Height() != height) view_->Resize(width, height, 0);
    if (!viewCamera_) {
        viewCamera_ = engine::Create<engine::Node>("viewCamera")->AddComponent<engine::Camera>();
        // Disabled, so that the engine doesn't draw it by itself; Render below does it when it is
        // wanted.
        viewCamera_->SetEnabled(false);
    }
    // Has to come before the settings below, which it would otherwise overwrite. Repeated on each
    // call, because the main camera moves.
    viewCamera_->CopyFrom(*main);
    viewCamera_->clearFlags = engine::ClearFlags::SolidColor;
    // What the mask shows where nothing of that layer is drawn.
    viewCamera_->background = engine::kWhite;
    viewCamera_->cullingMask = kSeenLayer;
    viewCamera_->SetTargetTexture(view_);
    viewCamera_->Render();
}

}  // namespace scene
