#include "resource/template/TemplateResLoader.h"

#include "core/animation/AnimationClipBuilder.h"
#include "engine/base/Log.h"
#include "engine/graphics/Material.h"
#include "engine/motion/AnimationClip.h"
#include "resource/base/ResourceManager.h"
#include "resource/kinds/TextureLoader.h"
#include "resource/template/TemplateTokens.h"

namespace resource {
namespace {

constexpr int kClipsPerStep = 3;
/// From this version on, renderers have places in the list of materials.
constexpr int kMaterialList = 3;
/// Of templates within each other, far more than any has.
constexpr int kDeepest = 20;

}  // namespace

ENGINE_DEFINE(TemplateResLoader, TemplateLoader, "Tessark.ResourceSystem.ResourceLoader.TemplateResLoader") {}

void TemplateResLoader::Destroy() {
    textures_.reset();
    materials_.clear();
    running_.reset();
    for (const std::shared_ptr<TokenStreamLoader>& loader : loaders_) loader->Destroy();
    loaders_.clear();
    for (const engine::Handle<engine::AnimationClip>& clip : clips_) engine::DestroyImmediate(clip);
    clips_.clear();
    TemplateLoader::Destroy();
}

template <class Make, class Take>
bool TemplateResLoader::ReadList(bool isNew, const char* failure, Make make, Take take) {
    if (isNew) left_ = ReadCount(sizeof(std::int32_t));
    for (; left_ > 0; --left_) {
        if (!running_) running_ = loaders_.emplace_back(make());
        if (!running_->ParseStep(m_stepStart, m_stepBudget)) return false;
        auto loader =
            std::static_pointer_cast<typename decltype(make())::element_type>(std::exchange(running_, nullptr));
        if (!loader->IsVaild() || !take(loader)) FailWith(failure);
    }
    return true;
}

bool TemplateResLoader::ReadMeshRecord(int token, bool isNew) {
    using namespace template_token;
    switch (token) {
        case kTextures:
            if (isNew) textures_ = std::make_shared<TexturedMaterialLoader::Textures>();
            return ReadList(
                isNew, "Load texture fail in prefab",
                [&] { return std::make_shared<TextureLoader>(m_name, m_stream, ResourceManager::m_nNextInnerTexId++); },
                [&](const std::shared_ptr<TextureLoader>& loader) {
                    return textures_->emplace_back(loader->GetTexture()).Peek() != nullptr;
                });
        case kMaterials:
            if (isNew) materials_.clear();
            return ReadList(
                isNew, "Load Material fail in prefab",
                [&] { return std::make_shared<TexturedMaterialLoader>(m_name, m_stream, ParseAtOnce(), textures_); },
                [&](const std::shared_ptr<TexturedMaterialLoader>& loader) {
                    materials_.push_back(loader);
                    return true;
                });
        case kTemplates:
            if (depth_ == kDeepest) throw engine::DataError("the templates in " + m_name + " are nested too deep");
            return ReadList(
                isNew, "Load Prefab fail in prefab",
                [&] { return std::make_shared<TemplateResLoader>(m_name, m_stream, ParseAtOnce(), depth_ + 1); },
                [](const std::shared_ptr<TemplateResLoader>&) { return true; });
        default:
            return TemplateLoader::ReadMeshRecord(token, isNew);
    }
}

bool TemplateResLoader::ReadAnimation(bool isNew) {
    if (isNew) {
        animation_ = std::make_shared<AnimationInst>();
        animation_->componentId = m_stream->ReadInt();
        animation_->playAutomatically = m_stream->ReadBool();
        animation_->cullingType = m_stream->ReadInt();
        left_ = ReadCount(sizeof(std::int32_t));
    }
    for (int read = 0; left_ > 0; --left_) {
        if (!ParseAtOnce() && read++ == kClipsPerStep) return false;
        clips_.push_back(core::AnimationClipBuilder::ReadClip(*m_stream));
        animation_->clips.push_back(clips_.back());
    }
    AddComponent(std::exchange(animation_, nullptr));
    return true;
}

bool TemplateResLoader::ReadRendererMaterial(RendererInst& renderer, bool isNew) {
    constexpr const char* kFailure = "Load Material fail in prefab";
    if (m_version >= kMaterialList) {
        const auto index = static_cast<std::size_t>(m_stream->ReadInt());
        if (index >= materials_.size()) FailWith(kFailure);
        renderer.mat = materials_[index]->GetMaterial();
        return true;
    }
    // It stands in the renderer itself.
    if (isNew)
        running_ =
            loaders_.emplace_back(std::make_shared<TexturedMaterialLoader>(m_name, m_stream, ParseAtOnce(), textures_));
    if (!running_->ParseStep(m_stepStart, m_stepBudget)) return false;
    auto loader = std::static_pointer_cast<MaterialLoader>(std::exchange(running_, nullptr));
    if (!loader->IsVaild()) FailWith(kFailure);
    renderer.mat = loader->GetMaterial();
    return true;
}

void TemplateResLoader::ReadNodeTemplateRefs() {
    engine::Log::Error("出于效率考虑不再支持合并资源的节点信息缓存，请重新打包" + m_name);
    throw BadTemplate("");
}

}  // namespace resource
