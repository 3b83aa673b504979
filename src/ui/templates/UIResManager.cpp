/*
 * Maps interface names to resource ids through a CSV table, loads the resources and hands out
 * instances of them. The create, load and preload calls by name meet in Get, which serves a loaded
 * entry of cache_ at once and otherwise starts or joins a load and queues the request. OnLoadEnded
 * or Fail later empties that queue. DestroyUIByName takes instances back and can drop the entry,
 * while objectCount_ follows what was handed out. The table kind has to be registered by
 * InitSingleton before names can be resolved.
 */
#include "ui/templates/UIResManager.h"

#include <algorithm>
#include <utility>

#include "core/config/GameConfig.h"
#include "core/enums/TableTypes.h"
#include "core/log/FrameworkLog.h"
#include "data/table/CsvTableRegistry.h"
#include "engine/graphics/Texture.h"
#include "engine/log/Log.h"
#include "engine/objects/Guard.h"
#include "engine/render/SortingGroup.h"
#include "engine/strings/Utf8.h"
#include "resource/items/ResourceManager.h"
#include "ui/templates/UIResFacade.h"
#include "ui/widget/UIWidget.h"

namespace ui {
namespace {

using core::CameraLayer;
using core::FrameworkLog;
using engine::Value;
using resource::ResourceManager;
using resource::ResType;

constexpr int kTable = static_cast<int>(core::CsvKind::eUIInfo);

// Null for an empty value as well as for an object of another type, so callers can cast the result
// of Get without looking at it first.
template <class T>
T* As(const Value& value) {
    engine::Object* object = value.AsObject().Peek();
    return object && object->GetType().Is(engine::TypeOf<T>()) ? static_cast<T*>(object) : nullptr;
}

// The row lives inside the table, so use the pointer at once and don't keep it: ClearTable and
// RemoveRow destroy rows.
const UIInfoTable::UIInfoRow* FindRow(const std::string& name) {
    data::CsvTableRegistry* tables = data::CsvTableRegistry::Instance;
    const auto table = tables ? std::dynamic_pointer_cast<UIInfoTable>(tables->GetHolder(kTable)) : nullptr;
    return table ? table->GetRow(name) : nullptr;
}

}  // namespace

// ---- The table ----

ENGINE_DEFINE(UIInfoTable, data::CsvTableHolder, "Tessark.CommonSystem.DataDefine.Csv.UIInfoTable") {}

const UIInfoTable::UIInfoRow* UIInfoTable::GetRow(const std::string& name) const {
    const auto found = rows_.find(name);
    return found == rows_.end() ? nullptr : &found->second;
}

// The name is copied out first because the row that holds it is moved in the same call. A second
// row of the same name replaces the first.
void UIInfoTable::AddRow(UIInfoRow row) {
    std::string name = row.name;
    rows_.insert_or_assign(std::move(name), std::move(row));
}

void UIInfoTable::ClearTable() {
    CsvTableHolder::ClearTable();
    rows_.clear();
}

// Column 0 is the name and column 1 the resource id. Names are lowered here but not in GetRow, so
// a row "LoginPanel" is found as "loginpanel" and not by its original spelling.
void UIInfoTable::BuildRecords() {
    const data::CsvTable& table = *Csv();
    for (int row = 0, count = table.GetRowCount(); row < count; ++row) {
        const std::string name = table.GetData(row, 0);
        const int resId = table.GetIntData(row, 1);
        AddRow({engine::ToLower(name), resId});
    }
}

// ---- The manager ----

ENGINE_DEFINE(UIResManager, core::Singleton, "Tessark.ObjectSystem.CombineObject.UIResManager") {
    type.Method("LoadUIByResId", &UIResManager::LoadUIByResId)
        .Method("DestroyUIByName", &UIResManager::DestroyUIByName)
        .Method("HasUIResByName", &UIResManager::HasUIResByName)
        .Method("GetUILoadProgress", &UIResManager::GetUILoadProgress)
        .Method("GetResIdByName", &UIResManager::GetResIdByName)
        .Method("GetUIObjectNums", &UIResManager::GetUIObjectNums);
}

// The registry has to exist by now, as nothing here tries again later. In run modes other than 0
// the table isn't registered from here.
void UIResManager::InitSingleton() {
    if (core::GameConfig::s_nRunMode != 0 || !data::CsvTableRegistry::Instance) return;
    data::CsvTableRegistry::Instance->RegisterKind(kTable, "uiinfo", [] { return std::make_shared<UIInfoTable>(); });
}

void UIResManager::SingletonUpdate(float, float) {
    UIResRetainList::Instance->CheckExpired();
}

// The map is emptied before anyone is told, so a handler that calls back into the manager finds no
// old entries and can't disturb the loop.
void UIResManager::UnInitSingleton() {
    for (const auto& [name, entry] : std::exchange(cache_, {})) Fail(*entry);
    objectCount_ = 0;
}

engine::Node* UIResManager::CreateUIByName(const std::string& name, const UIResRequest& request) {
    return As<Node>(Get(name, Use::eWindow, request));
}

engine::Node* UIResManager::CreateUIEffectByName(const std::string& name, const UIResRequest& request) {
    return As<Node>(Get(name, Use::eEffect, request));
}

engine::Texture* UIResManager::LoadUITextureByName(const std::string& name, const UIResRequest& request) {
    return As<engine::Texture>(Get(name, Use::eTexture, request));
}

// The value from Get is the resource item itself here, so a preload makes no instance and leaves
// objectCount_ alone.
bool UIResManager::PreLoadUIResByName(const std::string& name, const UIResRequest& request) {
    return !Get(name, Use::ePreload, request).IsNone();
}

/// What the resource gives, or none where it is still to come.
Value UIResManager::Get(const std::string& name, Use use, const UIResRequest& request) {
    std::shared_ptr<Entry> entry;
    if (const auto found = cache_.find(name); found != cache_.end()) entry = found->second;
    // A loaded entry is served without a look at the table. This lets names from LoadUIByResId
    // work even if the table has no row for them.
    if (entry && entry->resource.IsThere()) return MakeInstance(*entry->resource.Get(), use);

    const auto fail = [&] {
        request.onFailed();
        return Value();
    };
    // The first request for a name must bring a callback, even a preload. Later ones may go
    // without, since an entry exists by then. The texts are in the order of Use, which serves as
    // the index.
    if (!entry && !request.callback) {
        constexpr const char* kTexts[] = {
            "没有设置ui资源加载完成后的kq处理函数", "没有设置ui资源加载完kq成后的处理函数",
            "没有设置ui资源加载kq完成后的处理函数", "没有设置ui资源加载完成后kq的处理函数"};
        engine::Log::Error(kTexts[static_cast<int>(use)] + name);
        return fail();
    }
    const int resId = FindResource(name, use);
    if (resId == 0) return fail();

    // Either a new entry or one whose load failed before, which is thus tried again. While a load
    // is on its way, later requests just join it, and their priority and other load settings have
    // no effect.
    if (!entry || entry->resource.GetState() != resource::ResourceRef::State::eOnItsWay) {
        // The entry goes into cache_ before Load starts, because OnLoadEnded finds it there by
        // name.
        if (!entry) entry = cache_[name] = std::make_shared<Entry>();
        entry->resource.Load(
            {.id = resId, .priority = request.priority, .resExr = request.resExr, .userData = request.argument},
            [this, name] { OnLoadEnded(name); });
        // The load may have ended within Load. This request isn't in the waiting list yet, so
        // OnLoadEnded couldn't have served it and it gets its result here. A preload learns of it
        // from the return value alone.
        if (entry->resource.IsThere()) {
            const Value made = MakeInstance(*entry->resource.Get(), use);
            if (use != Use::ePreload) request.callback(made, request.userValue, request.userObject);
            return made;
        }
        if (entry->resource.GetState() == resource::ResourceRef::State::eFailed) return fail();
    }
    // With neither delegate there is nobody to tell, so the request isn't kept, though the load
    // goes on.
    if (request.callback || request.onFailed) entry->waiting.push_back({use, request});
    return {};
}

/// 0 where there is none of the right kind, which is logged.
int UIResManager::FindResource(const std::string& name, Use use) const {
    constexpr const char* kUnknown[] = {"ui对象名字无法kq查找到资源", "ui对象名字无法查kq找到资源",
                                        "ui对象名字无法kq查找到资源", "名字无法在uiinfo表中查找到资源"};
    const int id = GetResIdByName(name);
    if (id == 0) {
        engine::Log::Error(kUnknown[static_cast<int>(use)] + name);
        return 0;
    }
    // Without a resource manager the kind is undefined, which turns down effects and textures but
    // lets windows and preloads pass. An effect may also come from a panel resource.
    const ResType kind = ResourceManager::Instance ? ResourceManager::Instance->GetResType(id) : ResType::eUnDefine;
    if (use == Use::eEffect && kind != ResType::eEffect && kind != ResType::eUIPanelResource) {
        engine::Log::Error("给予的资源不存在或kq者不是特效" + name);
        return 0;
    }
    if (use == Use::eTexture && kind != ResType::eTex) {
        engine::Log::Error("资源不kq存在或者不是贴图" + name);
        return 0;
    }
    return id;
}

// Counts an instance only once it proved to be of the type that the use calls for; otherwise the
// result is none and the count stays.
Value UIResManager::MakeInstance(resource::ResourceItem& item, Use use) {
    if (use == Use::ePreload) return Value(item.shared_from_this());
    const Value made = item.CreateInstance(use == Use::eTexture ? CameraLayer::eCL_IgnoreRaycast : CameraLayer::eCL_UI);
    if (use == Use::eTexture ? !As<engine::Texture>(made) : !As<Node>(made)) return {};
    ++objectCount_;
    if (use == Use::eEffect) PrepareUIEffect(As<Node>(made));
    return made;
}

// The entry is looked up by name because it may have been unloaded while the load ran. Each
// waiting request gets its own instance: three waiting windows raise objectCount_ by 3, a waiting
// preload by nothing.
void UIResManager::OnLoadEnded(const std::string& name) {
    const auto found = cache_.find(name);
    if (found == cache_.end()) return;
    // These shared pointers keep entry and item alive if a callback unloads the same name. The
    // waiting list is swapped out for a like reason: a callback may request again and would
    // otherwise change the list being walked.
    const std::shared_ptr<Entry> entry = found->second;
    if (!entry->resource.IsThere()) return Fail(*entry);
    const resource::ResourcePtr item = entry->resource.Shared();
    for (const auto& [use, request] : std::exchange(entry->waiting, {}))
        engine::Guard("UIResManager",
                      [&] { request.callback(MakeInstance(*item, use), request.userValue, request.userObject); });
}

/// Tells all who wait.
void UIResManager::Fail(Entry& entry) {
    for (const Waiting& waiting : std::exchange(entry.waiting, {}))
        engine::Guard("UIResManager", [&] { waiting.request.onFailed(); });
}

bool UIResManager::LoadUIByResId(const std::string& name, int resId) {
    ResourceManager* resources = ResourceManager::Instance;
    if (!resources || resources->GetResType(resId) != ResType::eUIPanelResource) return false;
    auto entry = std::make_shared<Entry>();
    // Any entry under this name is replaced. As in Get, it has to be in cache_ before the load can
    // end.
    cache_[name] = entry;
    entry->resource.Load({.id = resId}, [this, name] { OnLoadEnded(name); });
    return true;
}

// The instance is given back first, then the resource may go. The count drops only if the entry
// has a loaded resource to take the instance.
void UIResManager::DestroyUIByName(const std::string& name, const Value& instance, bool unload) {
    const auto found = cache_.find(name);
    if (found == cache_.end()) return;
    const std::shared_ptr<Entry> entry = found->second;
    // One that went with its parent counts as well.
    if (instance.AsObject().WasSet() && entry->resource.Get()) {
        entry->resource->ReleaseInstance(instance);
        --objectCount_;
    }
    if (!unload) return;
    if (UIResFacade::inst) {
        const auto cell = UIResFacade::inst->pathDic->find(name);
        if (cell != UIResFacade::inst->pathDic->end()) {
            // The path entry still counts instances, so both it and the cached resource stay,
            // whatever `unload` says.
            if (cell->second->InstanceCount() > 0) return;
            UIResFacade::inst->pathDic->erase(cell);
        }
    }
    // Erased before the waiting requests are failed, so that a handler which asks for the name
    // again starts a fresh entry. The local shared pointer keeps the old one alive until then.
    cache_.erase(found);
    Fail(*entry);
}

// The warning is for a name without a row; a known id whose resource is missing gives a plain
// false.
bool UIResManager::HasUIResByName(const std::string& name, bool logMissing) const {
    const int id = GetResIdByName(name);
    if (id != 0) return ResourceManager::Instance && ResourceManager::Instance->HasResource(id);
    if (logMissing) FrameworkLog::Warning("UIInfo表查找kq不到UI ，" + name);
    return false;
}

float UIResManager::GetUILoadProgress(const std::string& name) const {
    // Logs and goes on, since an entry made by LoadUIByResId has progress even without a row.
    if (!FindRow(name)) engine::Log::Error("ui对象名字无法查找到资源" + name);
    const auto found = cache_.find(name);
    return found == cache_.end() ? -1 : found->second->resource.Progress();
}

resource::ResourcePtr UIResManager::GetResItemByName(const std::string& name) const {
    const auto found = cache_.find(name);
    return found == cache_.end() ? nullptr : found->second->resource.Shared();
}

int UIResManager::GetResIdByName(const std::string& name) const {
    const UIInfoTable::UIInfoRow* row = FindRow(name);
    return row ? row->resId : 0;
}

void UIResManager::PrepareUIEffect(Node* effect) {
    if (!effect) return;
    // A blank widget that is already there keeps its size; a new one is made 1 by 1.
    if (!effect->GetComponent<UIBlankWidget>()) {
        auto* widget = effect->AddComponent<UIBlankWidget>();
        widget->SetHeight(1);
        widget->SetWidth(1);
    }
    effect->GetOrAddComponent<engine::SortingGroup>()->SetEnabled(true);
}

}  // namespace ui
