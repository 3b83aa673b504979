/*
 * Turns a template stream into a prototype and hands out awake copies of it. SetStream picks the
 * loader; ParseStep lets the loader finish first and the prototype build after it. m_templateNode
 * is set once the tree stands, and Instantiate gives nothing before that. ReleaseAssets takes all
 * of it down, also to make room for a new stream.
 */
#include "resource/template/TemplateResource.h"

#include <limits>

#include "core/config/GameConfig.h"
#include "core/text/RuntimeUtil.h"
#include "engine/log/Log.h"
#include "engine/scene/Node.h"
#include "resource/template/StandardTemplateLoader.h"
#include "resource/template/TemplatePrototype.h"
#include "resource/template/TemplateResLoader.h"

namespace resource {

ENGINE_DEFINE(TemplateResource, EngineObjectResource, "Tessark.ResourceSystem.TemplateResource") {}

TemplateResource::TemplateResource(ResInfoPtr info) : EngineObjectResource(std::move(info)) {}
// Defined here because the header only declares TemplatePrototype, and unique_ptr needs the full
// type to delete it.
TemplateResource::~TemplateResource() = default;

ResFormat TemplateResource::Format() const {
    ResFormat format = EngineObjectResource::Format();
    format.isCompressed = ResFormat::CompressesTemplates();
    return format;
}

void TemplateResource::SetStream(StreamPtr stream) {
    EngineObjectResource::SetStream(std::move(stream));
    if (!m_dataStream) return;
    if (m_dataStream->Length() == 0) return engine::Log::Error("资源不存在 资源" + name());
    ReleaseAssets();  // of an earlier try
    if (m_resInfo->m_ResExr == 1)
        loader_ = std::make_shared<TemplateResLoader>(GetOrgName(), m_dataStream, false);
    else
        loader_ = std::make_shared<StandardTemplateLoader>(GetOrgName(), m_dataStream, false);
    for (const ResourcePtr& resource : m_dependencies.Resources()) loader_->AddRelatedResource(resource);
}

bool TemplateResource::Parse() {
    constexpr float kNoLimit = std::numeric_limits<float>::max();
    while (!ParseStep(core::RuntimeUtil::RealTimer(), kNoLimit)) {
    }
    return IsLoaded();
}

// True means that no step is left, not that the load went well: it also comes back without a
// loader and after a failed load, so Parse asks IsLoaded. Both stages measure from the same start,
// so the build gets only what the loader left of the budget.
bool TemplateResource::ParseStep(double start, float budget) {
    if (!loader_ || m_templateNode) return true;
    if (!prototype_) {
        if (!loader_->ParseStep(start, budget)) return false;
        if (!loader_->IsVaild()) {
            engine::Log::Error("prefab加载失败 " + name());
            return true;
        }
        prototype_ = std::make_unique<TemplatePrototype>(name(), loader_->GetTemplateData());
    }
    if (!prototype_->BuildTemplateStep(start, budget)) return false;
    m_templateNode = prototype_->Root();
    return true;
}

engine::Value TemplateResource::Instantiate(core::CameraLayer layer) {
    if (!m_templateNode) return {};
    const double start = core::RuntimeUtil::RealTimer();
    engine::Node& instance = prototype_->MakeInstance(layer);
    core::GameConfig::s_fLoadTime += static_cast<float>(core::RuntimeUtil::RealTimer() - start);
    EngineObjectResource::Instantiate(layer);
    // Only now, with the copy complete, may its components wake.
    instance.SetActive(true);
    return &instance;
}

void TemplateResource::ReleaseAssets() {
    // The nodes go first, before the data and the loader's assets that they may still use.
    if (prototype_) prototype_->Destroy();
    if (loader_) {
        loader_->GetTemplateData()->Destroy();
        loader_->Destroy();
    }
    prototype_.reset();
    loader_.reset();
    m_templateNode = nullptr;
}

}  // namespace resource
