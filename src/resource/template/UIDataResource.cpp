/*
 * Builds window templates on demand from one shared file and gives each window resource its own
 * prototype. SetStream splits the file into a loader for each id without building anything.
 * TryGetUIData queues an id, ParseStep works through the queue within a time budget, and Build
 * takes one window from loader to finished prototype. On the other side,
 * UIDataWidgetResource::ParseStep keeps asking through the ResourceManager until its entry is
 * there or can never come, so a window is ready only after both resources have had their steps.
 */
#include "resource/template/UIDataResource.h"

#include <algorithm>
#include <utility>

#include "core/stream/QelmarStream.h"
#include "core/text/RuntimeUtil.h"
#include "engine/log/Log.h"
#include "engine/scene/Node.h"
#include "resource/items/ResourceManager.h"
#include "resource/template/StandardTemplateLoader.h"
#include "resource/template/TemplatePrototype.h"

namespace resource {

namespace Log = engine::Log;

ENGINE_DEFINE(UIDataResource, EngineObjectResource, "Tessark.ResourceSystem.UIDataResource") {}
ENGINE_DEFINE(UIDataWidgetResource, UIWidgetResource, "Tessark.ResourceSystem.UIDataWidgetResource") {}

UIDataResource::UIDataResource(ResInfoPtr info) : EngineObjectResource(std::move(info)) {}
// Defined here because the header only declares TemplatePrototype, and destroying a unique_ptr
// needs the whole type.
UIDataResource::~UIDataResource() = default;

void UIDataResource::SetStream(StreamPtr stream) {
    EngineObjectResource::SetStream(std::move(stream));
    if (!m_dataStream) return;
    if (m_dataStream->Length() == 0) return Log::Error("资源不存在 资源" + name());
    // 2 * 4 = 8 bytes is the least a record takes, which ReadCount gets along with the stream.
    for (int left = ReadCount(*m_dataStream, 2 * sizeof(std::int32_t)); left > 0; --left) {
        const int id = m_dataStream->ReadInt();
        auto block = std::make_shared<core::QelmarStream>(m_dataStream->ReadSubStream());
        auto loader = std::make_shared<StandardTemplateLoader>(name(), std::move(block), false, true);
        for (const ResourcePtr& resource : m_dependencies.Resources()) loader->AddRelatedResource(resource);
        windows_[id].loader = std::move(loader);
    }
    isHeaderRead_ = true;
}

bool UIDataResource::IsLoaded() const {
    // all_of is true for an empty map, so a file without windows is loaded once its header is
    // read.
    return isHeaderRead_ && std::ranges::all_of(windows_, [](const auto& each) { return each.second.isBuilt; });
}

bool UIDataResource::TryGetUIData(int id, UIDataEntry& entry) {
    entry.willNeverCome = false;
    if (!isHeaderRead_) return false;
    auto found = windows_.find(id);
    if (found == windows_.end()) {
        Log::Error("不存在的Id " + std::to_string(id) + "请检查打包报错log");
        entry.willNeverCome = true;
        return false;
    }
    Window& window = found->second;
    if (window.isBuilt) {
        entry = window.prototype->Entry();
        return true;
    }
    entry.willNeverCome = window.isBroken;
    // A full queue leaves isRequested unset, so a later call can still queue the id. Once set it
    // is never cleared, which keeps an id from being queued twice and a broken window from being
    // tried again.
    if (window.isRequested || requests_.size() == kWaitingRequests) return false;
    window.isRequested = true;
    requests_.push_back(id);
    return false;
}

bool UIDataResource::ParseStep(double start, float) {
    while (!requests_.empty() && core::RuntimeUtil::RealTimer() - start < stepBudget_) {
        const int id = requests_.front();
        try {
            // An unfinished window stays at the front of the queue, and the next step goes on with
            // it.
            if (!Build(windows_[id], start, stepBudget_)) return false;
        } catch (const std::exception& error) {
            // The others can still be built.
            windows_[id].isBroken = true;
            Log::Exception(error, "UI数据加载失败 第" + std::to_string(id) + "个ui");
        }
        // Reached after success and after an exception alike, so a broken window doesn't block
        // those behind it.
        requests_.pop_front();
    }
    // An empty queue isn't the end: this stays false while any window is unbuilt, since it may yet
    // be requested.
    return IsLoaded();
}

bool UIDataResource::Build(Window& window, double start, float budget) {
    // Build is called again until it returns true. An existing prototype means that loading and
    // binding are over and only the building steps remain.
    if (!window.prototype) {
        if (!window.loader->ParseStep(start, budget)) return false;
        if (!window.loader->IsVaild()) throw engine::DataError("the template is broken");
        const std::shared_ptr<TemplateData> data = window.loader->GetTemplateData();
        // Components get their resources before the prototype is made from them. A missing one
        // only gives a warning, and the window is still built.
        for (const std::shared_ptr<ComponentInst>& component : data->components)
            if (!component->BindRelatedResources(window.loader->GetRelatedResources()))
                Log::Warning(name() + ": a component lacks a resource");
        window.prototype = std::make_unique<TemplatePrototype>(name(), data);
    }
    if (!window.prototype->BuildTemplateStep(start, budget)) return false;
    window.isBuilt = true;
    return true;
}

engine::Value UIDataResource::Instantiate(core::CameraLayer) {
    engine::Value::List entries;
    // Counts ids from 0 up to the number of windows, so ids have to be without gaps to appear.
    // With 0, 1 and 5 the list has three entries, the last of them empty.
    for (int id = 0; std::cmp_less(id, windows_.size()); ++id) {
        const auto window = windows_.find(id);
        const bool isThere = window != windows_.end() && window->second.isBuilt;
        entries.push_back(std::make_shared<UIDataEntry>(isThere ? window->second.prototype->Entry() : UIDataEntry()));
    }
    return entries;
}

UIDataWidgetResource::UIDataWidgetResource(ResInfoPtr info) : UIWidgetResource(std::move(info)) {}
UIDataWidgetResource::~UIDataWidgetResource() = default;

bool UIDataWidgetResource::ParseStep(double, float) {
    UIDataEntry entry;
    // True ends the steps without a prototype when the template can't come; false means ask again.
    if (!ResourceManager::Instance->TryGetUIData(ResID(), entry)) return entry.willNeverCome;
    // The window's own; the file that holds all windows has none of them.
    const auto needs = std::make_shared<RelatedResources>();
    for (const ResourcePtr& resource : m_dependencies.Resources()) (*needs)[resource->ResID()] = resource;
    if (!needs->empty())
        for (const std::shared_ptr<ComponentInst>& component : entry.templateData->components)
            component->BindRelatedResources(needs);
    prototype_ = std::make_unique<TemplatePrototype>(name(), entry);
    // Only points into prototype_, which owns the tree. The inherited Instantiate takes a null
    // here as not loaded.
    m_templateNode = prototype_->Root();
    return true;
}

engine::Node& UIDataWidgetResource::MakeCopy(core::CameraLayer layer) const {
    return prototype_->MakeInstance(layer);
}

void UIDataWidgetResource::ReleaseAssets() {
    // Cleared before its owner goes, so that it never points at a destroyed tree.
    m_templateNode = nullptr;
    prototype_ = nullptr;
}

}  // namespace resource
