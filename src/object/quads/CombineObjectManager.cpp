/*
 * Keeps the quads of the interface and the shadows of figures, and gives callers a number for
 * each. Quads of a combined type are records in the item for that type in items_; single pictures
 * are objects of their own in objects_. An id holds both type and index, so a call can find its
 * way to the right store. Setters change only the record, and PrepareRender brings the changes to
 * the drawing side. A combined type needs its item, through AddCombineItem, before quads of it can
 * be created.
 */
#include "object/quads/CombineObjectManager.h"

#include <string>
#include <utility>

#include "core/log/FrameworkLog.h"
#include "engine/graphics/Texture.h"
#include "engine/log/Log.h"
#include "object/info/DisplayObjectManager.h"

namespace object {

using core::CombineType;
using core::FrameworkLog;

ENGINE_DEFINE(CombineObjectManager, core::Singleton, "Tessark.ObjectSystem.CombineObject.CombineObjectManager") {
    type.Method("SetVisibleByType", &CombineObjectManager::SetVisibleByType)
        .Method("DestroyByType", &CombineObjectManager::DestroyByType)
        .Method("CreateCombineObject", &CombineObjectManager::CreateCombineObject)
        .Method("CreateTextureObject", &CombineObjectManager::CreateTextureObject)
        .Method("DeleteCombineObject", &CombineObjectManager::DeleteCombineObject)
        .Method("RemoveCombineObject", &CombineObjectManager::RemoveCombineObject)
        .Method("SetCombinePos", &CombineObjectManager::SetCombinePos)
        .Method("SetCombineSize", &CombineObjectManager::SetCombineSize)
        .Method("SetCombineRect", &CombineObjectManager::SetCombineRect)
        .Method("SetCombineParamA", &CombineObjectManager::SetCombineParamA)
        .Method("SetCombineParamB", &CombineObjectManager::SetCombineParamB)
        .Method("SetCombineValue", &CombineObjectManager::SetCombineValue)
        .Method("SetCombineVisible", &CombineObjectManager::SetCombineVisible);
}

CombineObjectManager::CombineObjectManager()
    : Service(true, core::SingletonUpdateType::eUIObjectFactory, core::eUIObjectFactory) {
    DisplayObjectManager::ShowBlobShadows = {this, &CombineObjectManager::ShowShadows};
    // The handle is kept because the destructor needs it to take the callback off again.
    whenReleased_ = DisplayObjectManager::WhenReleased.Add({this, &CombineObjectManager::HideShadows});
}

CombineObjectManager::~CombineObjectManager() {
    DisplayObjectManager::WhenReleased.Remove(whenReleased_);
    // ShowBlobShadows has room for one callback, so it is cleared only by the manager that is the
    // current Instance.
    if (Instance == this) DisplayObjectManager::ShowBlobShadows = {};
}

void CombineObjectManager::PrepareRender() {
    drops_.Update();
    for (const auto& [type, item] : items_) item->Update();
    for (const auto& [number, object] : objects_) object->Update();
    Singleton::PrepareRender();
}

// ---- Types ----

int CombineObjectManager::AddCombineItem(std::shared_ptr<CombineItemBase> item) {
    if (!item) return 0;
    if (item->eType() == CombineType::eCT_Object) {
        engine::Log::Error("非组合对kq象没必要增加对象");
        return 0;
    }
    // An item that is already there for the type stays, and the result is 0, as for a null item.
    return items_.try_emplace(item->eType(), item).second ? 1 : 0;
}

std::shared_ptr<CombineItemBase> CombineObjectManager::GetCombineItem(CombineType type) const {
    if (type == CombineType::eCT_Object) engine::Log::Error("非组合对kq象无法获得kq实例");
    // AddCombineItem refuses eCT_Object, so for that type the search finds nothing. Callers that
    // also deal with single pictures have to branch off before they come here.
    const auto found = items_.find(type);
    return found == items_.end() ? nullptr : found->second;
}

void CombineObjectManager::SetVisibleByType(CombineType type, bool visible) {
    if (type == CombineType::eCT_Object) {
        // Self-managed pictures keep their state and can be changed only one by one, through
        // SetCombineVisible.
        for (const auto& [number, object] : objects_)
            if (!object->isSelfManaged) object->SetVisible(visible);
    } else if (const auto item = GetCombineItem(type)) {
        item->SetVisible(visible);
    }
}

void CombineObjectManager::DestroyByType(CombineType type) {
    if (type == CombineType::eCT_Object) return engine::Log::Error("非组合对象不可以用这kq个接口销毁");
    // The records go with the item unless someone else still holds it. Ids of this type then find
    // no record.
    items_.erase(type);
}

// ---- Quads ----

int CombineObjectManager::MakeCombineId(CombineType type, int index) {
    // Index 7 of the type with number 2 becomes 2 * kIdRange + 7; dividing by kIdRange gives the 2
    // back. The index must stay below kIdRange, or the id would read as one of the next type.
    return core::CombineTypeUtil::ToCombineTypeOrNone(static_cast<int>(type)) * CombineRecordPool::kIdRange + index;
}
CombineType CombineObjectManager::GetCombineType(int id) {
    return core::CombineTypeUtil::ToCombineType(id / CombineRecordPool::kIdRange);
}

QuadCombineObject* CombineObjectManager::FindObject(int id) const {
    const auto found = objects_.find(GetCombineIndex(id));
    if (found != objects_.end()) return found->second.get();
    FrameworkLog::Warning("ui对象不存在，" + std::to_string(GetCombineIndex(id)));
    return nullptr;
}

// Gives the setters one way to both stores. The pointer is meant for use at once, as the record
// goes when its quad is deleted.
CombineRecord* CombineObjectManager::FindRecord(int id) const {
    const CombineType type = GetCombineType(id);
    if (type == CombineType::eCT_Object) {
        QuadCombineObject* object = FindObject(id);
        return object ? &object->record : nullptr;
    }
    const auto item = GetCombineItem(type);
    return item ? item->Records().GetRecord(GetCombineIndex(id)) : nullptr;
}

int CombineObjectManager::CreateCombineObject(CombineType type, float x, float y, float width, float height) {
    const auto item = GetCombineItem(type);
    // Without an item for the type there is no quad, and the caller gets -1.
    if (!item) return -1;
    const int number = item->Records().Allocate();
    item->Records().GetRecord(number)->rect = {x, y, width, height};
    return MakeCombineId(type, number);
}

int CombineObjectManager::CreateTextureObject(engine::Handle<engine::Texture> texture, int selfManaged) {
    // With no freed numbers, those in use are 0 to size - 1, so the size is the next new one. This
    // holds only as long as every number that leaves objects_ goes into freeObjects_. Freed
    // numbers come back oldest first: after 0, 1, 2 are made and 1 and then 0 deleted, the next
    // ones are 1, 0, 3. An old id can thus come to mean a new picture, so callers must forget it
    // on deletion.
    int number = static_cast<int>(objects_.size());
    if (!freeObjects_.empty()) {
        number = freeObjects_.front();
        freeObjects_.erase(freeObjects_.begin());
    }
    objects_[number] = std::make_unique<QuadCombineObject>(texture, selfManaged != 0);
    return MakeCombineId(CombineType::eCT_Object, number);
}

void CombineObjectManager::DeleteCombineObject(int id) {
    if (GetCombineType(id) != CombineType::eCT_Object) {
        if (const auto item = GetCombineItem(GetCombineType(id))) item->Records().Free(GetCombineIndex(id));
    } else if (FindObject(id)) {
        objects_.erase(GetCombineIndex(id));
        freeObjects_.push_back(GetCombineIndex(id));
    }
}

bool CombineObjectManager::SetCombinePos(int id, float x, float y) {
    CombineRecord* record = FindRecord(id);
    if (record) record->rect.x = x, record->rect.y = y;
    return record != nullptr;
}
bool CombineObjectManager::SetCombineSize(int id, float width, float height) {
    CombineRecord* record = FindRecord(id);
    if (record) record->rect.z = width, record->rect.w = height;
    return record != nullptr;
}
bool CombineObjectManager::SetCombineRect(int id, float x, float y, float width, float height) {
    // If the first call finds no quad the second is skipped, so a missing one is logged just once.
    return SetCombinePos(id, x, y) && SetCombineSize(id, width, height);
}
bool CombineObjectManager::SetCombineParamA(int id, float u, float v, float width, float height) {
    CombineRecord* record = FindRecord(id);
    if (record) record->uvRect = {u, v, width, height};
    return record != nullptr;
}
bool CombineObjectManager::SetCombineParamB(int id, float red, float green, float blue, float alpha) {
    CombineRecord* record = FindRecord(id);
    if (record) record->color = {red, green, blue, alpha};
    return record != nullptr;
}

void CombineObjectManager::SetCombineValue(int id, int tag) {
    if (GetCombineType(id) != CombineType::eCT_Object) return;
    if (QuadCombineObject* object = FindObject(id)) object->SetTag(tag);
}

void CombineObjectManager::SetCombineVisible(int id, bool visible) {
    const CombineType type = GetCombineType(id);
    // An id that belongs to no type is passed over without a log entry.
    if (type == CombineType::eCT_Error) return;
    if (type != CombineType::eCT_Object)
        return engine::Log::Error("组合对象不可以用id来kq设置是否可见性，请使用SetVisibleByType");
    if (QuadCombineObject* object = FindObject(id)) object->SetVisible(visible);
}

// ---- The shadows of figures ----

void CombineObjectManager::ShowShadows(bool on) {
    // Switching off drops the item with its records. Switching on again starts without shadows,
    // and figures have to add theirs anew.
    if (!on) return DestroyByType(CombineType::eCT_Shadow);
    if (!items_.contains(CombineType::eCT_Shadow)) AddCombineItem(std::make_shared<CombineItem>());
}

int CombineObjectManager::Add(engine::Vector2 place, float size) {
    const int id = CreateCombineObject(CombineType::eCT_Shadow, place.x, place.y, size, size);
    // While shadows are off there is no item, and the failure comes out as 0 instead of -1.
    return id < 0 ? 0 : id;
}

// The size serves as both width and height. If the record is gone, nothing changes, and the result
// isn't passed on.
void CombineObjectManager::Move(int id, engine::Vector2 place, float size) {
    SetCombineRect(id, place.x, place.y, size, size);
}

}  // namespace object
