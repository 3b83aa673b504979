/*
 * Shows many copies of one model on the ground and finds those that a ray hits. DropMergeManager
 * loads the model and owns the DropItemCreator, which spreads items over batches of a hundred. An
 * item only writes its place and scale into its batch's array; the batch uploads that array in
 * Update, once for all changes since the last call. Items can be made and moved while the model is
 * still loading, and appear once SetModel has given their batches a node and a material.
 */
#include "object/quads/DropItems.h"

#include <algorithm>
#include <map>
#include <numeric>
#include <string>

#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "engine/objects/Guard.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Node.h"
#include "object/registry/DisplayObjectService.h"
#include "resource/items/ResourceManager.h"
#include "script/calls/PickResultVo.h"

namespace object {

using engine::Node;
using engine::Vector3;
using engine::Vector4;

// ---- One thing ----

void DropItem::Write(Vector4 place) {
    // The fourth number is the scale; 0 there means that nothing is shown or picked.
    batch_->places_[static_cast<std::size_t>(index_)] = place;
    batch_->isDirty_ = true;
}

Vector3 DropItem::Position() const {
    const Vector4& place = batch_->places_[static_cast<std::size_t>(index_)];
    return {place.x, place.y, place.z};
}
void DropItem::SetPosition(Vector3 position) {
    if (!isUsed_) engine::Log::Error("掉落合并物体没有构造kq就进行位置赋值操作");
    Write({position.x, position.y, position.z, Scale()});
}

float DropItem::Scale() const {
    return batch_->places_[static_cast<std::size_t>(index_)].w;
}
void DropItem::SetScale(float scale) {
    if (!isUsed_) engine::Log::Error("掉落合并物体kq没有构造就进行位置kq赋值操作");
    const Vector3 position = Position();
    Write({position.x, position.y, position.z, scale});
}

// Let go of the pointer after this: CreateItem hands out the same DropItem object again, for
// another id.
void DropItem::Release() {
    if (!isUsed_) return;
    Write({});
    Sender = {};
    isUsed_ = false;
    id_ = -1;
    // Only a full batch that gets room again counts as opened, so this test has to come before the
    // index is put back.
    if (batch_->free_.empty()) batch_->openedAt_ = ++DropItemBatch::s_openings;
    batch_->free_.push_back(index_);
}

// ---- A hundred ----

DropItemBatch::DropItemBatch() : free_(MaxCount), openedAt_(++s_openings) {
    // Each item points back to its batch by plain pointer, so a batch must stay at its address.
    std::iota(free_.begin(), free_.end(), 0);
    for (int index : free_) {
        DropItem& item = items_[static_cast<std::size_t>(index)];
        item.batch_ = this;
        item.index_ = index;
    }
}

void DropItemBatch::Show(Node& parent, int number, engine::Mesh& mesh, const engine::Material& look) {
    node_ = engine::Create<Node>("MergePool" + std::to_string(number));
    // A copy for each batch, since the places are stored in the material and would otherwise
    // overwrite those of other batches.
    material_ = look.Copy();
    node_->AddComponent<engine::MeshFilter>()->SetSharedMesh(&mesh);
    node_->AddComponent<engine::MeshRenderer>()->SetMaterial(material_);
    node_->GetTransform().SetParent(&parent.GetTransform(), false);
}

DropItemBatch::~DropItemBatch() {
    engine::DestroyImmediate(node_);
    engine::DestroyImmediate(material_);
}

std::shared_ptr<DropItem> DropItemBatch::CreateItem(int id) {
    DropItem& item = items_[static_cast<std::size_t>(free_.front())];
    free_.pop_front();
    item.id_ = id;
    item.isUsed_ = true;
    item.Write({0, 0, 0, 1});
    // The pointer shares ownership of the whole batch, not of the item, so the batch lives as long
    // as anyone holds one of its items. Dropping the pointer doesn't free the place; only Release
    // does.
    return {shared_from_this(), &item};
}

void DropItemBatch::SetRotation(engine::Quaternion rotation) {
    if (material_) material_->SetMatrix("_Rotation", engine::Matrix4x4::TRS({}, rotation, engine::kOne));
}

void DropItemBatch::Update() {
    // The material is tested first, so the mark survives until there is one, and places written
    // before the model came are uploaded then.
    if (!material_ || !std::exchange(isDirty_, false)) return;
    static const engine::PropertyId kPlaces("_Transforms");
    material_->SetVectorArray(kPlaces, places_);
}

// ---- All of one model ----

void DropItemCreator::SetModel(Node& model) {
    // Taken over before anything can throw, so the destructor ends the model even when it is
    // refused.
    model_ = &model;
    auto* filter = model.GetComponentInChildren<engine::MeshFilter>(true);
    auto* renderer = filter ? filter->GetNode().GetComponent<engine::MeshRenderer>() : nullptr;
    look_ = renderer ? renderer->SharedMaterial() : nullptr;
    // look_ is set only where a filter was found, so testing it first keeps a null filter from
    // being read.
    if (!look_ || !filter->SharedMesh()) throw engine::DataError("the model of dropped things shows nothing");
    // Its copies lie anywhere.
    constexpr float kFar = 3000;
    mesh_ = filter->GetMesh();
    // The true bounds are kept for Pick before the mesh's own are widened to 1500 each way from
    // the centre. With the real ones, copies far from the node could be culled.
    shape_ = mesh_->bounds;
    mesh_->bounds.extents = engine::kOne * (kFar / 2);
    model.SetActive(false);
    root_ = engine::Create<Node>("DropMergeObject");
    for (std::size_t i = 0; i < batches_.size(); ++i) Show(i);
}

// Does nothing before SetModel, which then calls it for the batches made so far. Later batches get
// their node as soon as CreateItem makes them.
void DropItemCreator::Show(std::size_t batch) {
    if (!root_ || !mesh_ || !look_) return;
    batches_[batch]->Show(*root_, static_cast<int>(batch), *mesh_, *look_);
    batches_[batch]->SetRotation(rotation_);
}

DropItemCreator::~DropItemCreator() {
    batches_.clear();
    engine::DestroyImmediate(root_);
    engine::DestroyImmediate(model_);
}

// Fills the batch that was opened last until it is full. Say A was opened as 1 and is full, and B
// as 2 with room: when an item of A is released, A becomes 3 and gets the next item ahead of B.
std::shared_ptr<DropItem> DropItemCreator::CreateItem(int id) {
    const auto hasRoom = [](const auto& batch) { return batch->Remains() > 0; };
    DropItemBatch* latest = nullptr;
    for (const auto& batch : batches_)
        if (hasRoom(batch) && (!latest || batch->OpenedAt() > latest->OpenedAt())) latest = batch.get();
    if (!latest) {
        latest = batches_.emplace_back(std::make_shared<DropItemBatch>()).get();
        Show(batches_.size() - 1);
    }
    return latest->CreateItem(id);
}

// Kept as well as passed on, because Show gives it to batches that get their material later.
void DropItemCreator::SetRotation(engine::Quaternion rotation) {
    rotation_ = rotation;
    for (const auto& batch : batches_) batch->SetRotation(rotation);
}

void DropItemCreator::UpdateBatches() {
    for (const auto& batch : batches_) batch->Update();
}

void DropItemCreator::Pick(PickResult& pick) const {
    if (!mesh_) return;
    const engine::Quaternion back = rotation_.Inverse();
    // A multimap sorts by distance and keeps both of two things that are equally far away.
    std::multimap<float, const DropItem*> hits;
    for (const auto& batch : batches_)
        for (const DropItem& item : batch->Items()) {
            // Leaves out free places, and scales that can't be divided by below.
            if (!item.Enable() || item.Scale() <= 0) continue;
            const float size = item.Scale();
            // Moves the ray into the model's own space instead of moving the bounds. Without
            // rotation, a thing of scale 2 at x 10 and a ray from x 14 give a local origin of x 2.
            const engine::Ray ray{back * (pick.m_ray.origin - item.Position()) / size,
                                  back * pick.m_ray.direction / size};
            if (float distance; shape_.IntersectRay(ray, distance)) hits.emplace(distance, &item);
        }
    for (const auto& [distance, item] : hits) {
        const auto picked = std::make_shared<script::PickResultVo>();
        picked->type = script::PickResultVo::eDropItem;
        picked->id = item->ID();
        picked->pos = item->Position();
        pick.Add(std::make_shared<PickResultItem>(picked));
    }
}

// ---- The one of the game ----

DropMergeManager::DropMergeManager()
    : listener_(DisplayObjectService::s_extendPickResult.Add({this, &DropMergeManager::OnExtendPick})) {
    s_latest = this;
}
DropMergeManager::~DropMergeManager() {
    DisplayObjectService::s_extendPickResult.Remove(listener_);
    // A newer manager may have taken the place already, and then it stays.
    if (s_latest == this) s_latest = nullptr;
}

void DropMergeManager::LoadDropMergeRes() {
    constexpr int kModel = 19;
    resource::ResourceManager* resources = resource::ResourceManager::Instance;
    if (resources && !resources->GetResInfo(kModel)) return;  // nothing ever lies on the ground in this game
    // Made before loading starts, so that background() can take items in the meantime.
    creator_ = std::make_unique<DropItemCreator>();
    model_.Load({.id = kModel}, {this, &DropMergeManager::OnDropResLoaded});
}

void DropMergeManager::OnDropResLoaded() {
    const bool isShown = model_.IsThere() && engine::Guard("the model of things on the ground", [&] {
                             engine::Object* model = model_->CreateInstance().AsObject().Peek();
                             if (!model || !model->GetType().Is(engine::TypeOf<Node>()))
                                 throw engine::DataError("it is no model");
                             creator_->SetModel(static_cast<Node&>(*model));
                         });
    // From here background() gives null, and a creator pointer kept from before is dangling. Ask
    // background() each time instead of storing it.
    if (!isShown) creator_ = nullptr;
}

void DropMergeManager::OnExtendPick(PickResult& pick) {
    if (creator_ && pick.m_eWorldType == core::WorldType::eTrueWorld) creator_->Pick(pick);
}

void DropMergeManager::Update() {
    if (creator_) creator_->UpdateBatches();
}

}  // namespace object
