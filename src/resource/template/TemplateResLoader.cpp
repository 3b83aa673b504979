/*
 * Reads the self-contained kind of template, where textures, materials, clips and whole nested
 * templates stand in the same stream. The mesh section fills textures_ and materials_, so it must
 * come before the renderers, which refer to materials by position. Reading runs in coroutines that
 * can pause between elements. The loaders and clips are also kept in loaders_ and clips_, through
 * which Destroy ends them.
 */
#include "resource/template/TemplateResLoader.h"

#include "core/animation/AnimationClipBuilder.h"
#include "engine/graphics/Material.h"
#include "engine/log/Log.h"
#include "engine/motion/AnimationClip.h"
#include "resource/items/ResourceManager.h"
#include "resource/kinds/TextureLoader.h"
#include "resource/template/TemplateTokens.h"

namespace resource {
namespace {

/// From this version on, renderers have places in the list of materials.
constexpr int kMaterialList = 3;
/// Of templates within each other, far more than any has.
constexpr int kDeepest = 20;

}  // namespace

ENGINE_DEFINE(TemplateResLoader, TemplateLoader, "Tessark.ResourceSystem.ResourceLoader.TemplateResLoader") {}

void TemplateResLoader::Destroy() {
    textures_.reset();
    materials_.clear();
    for (const std::shared_ptr<TokenStreamLoader>& loader : loaders_) loader->Destroy();
    loaders_.clear();
    for (const engine::Handle<engine::AnimationClip>& clip : clips_) engine::DestroyImmediate(clip);
    clips_.clear();
    TemplateLoader::Destroy();
}

// The callables must be taken by value: they then live in the coroutine's frame, while the lambdas
// in ReadMeshRecord are gone once it returns. Each loader enters the list before it reads, so
// Destroy reaches it even if the reading fails.
template <class Make, class Take>
Steps TemplateResLoader::ReadList(const char* failure, Make make, Take take) {
    for (int left = ReadCount(sizeof(std::int32_t)); left > 0; --left) {
        const auto loader = make();
        loaders_.push_back(loader);
        Steps element = ReadWhole(*loader);
        co_await element;
        if (!loader->IsVaild()) FailWith(failure);
        take(loader);
    }
}

Steps TemplateResLoader::ReadMeshRecord(int token) {
    using namespace template_token;
    switch (token) {
        case kTextures:
            textures_ = std::make_shared<TexturedMaterialLoader::Textures>();
            return ReadList(
                "Load texture fail in prefab",
                [this] {
                    return std::make_shared<TextureLoader>(m_name, m_stream, ResourceManager::m_nNextInnerTexId++);
                },
                [this](const std::shared_ptr<TextureLoader>& loader) {
                    // An empty texture takes a slot too, so a slot's position stays the texture's
                    // place in the record.
                    textures_->push_back(loader->GetTexture());  // none where it can't be shown
                });
        case kMaterials:
            materials_.clear();
            return ReadList(
                "Load Material fail in prefab",
                [this] { return std::make_shared<TexturedMaterialLoader>(m_name, m_stream, ParseAtOnce(), textures_); },
                [this](const std::shared_ptr<TexturedMaterialLoader>& loader) { materials_.push_back(loader); });
        case kTemplates:
            // The outermost loader has depth 0 and each nested one adds 1. A loader at depth 20
            // can thus exist, but may not hold templates of its own, which bounds the recursion
            // that the data drives.
            if (depth_ == kDeepest) throw engine::DataError("the templates in " + m_name + " are nested too deep");
            return ReadList(
                "Load Prefab fail in prefab",
                [this] { return std::make_shared<TemplateResLoader>(m_name, m_stream, ParseAtOnce(), depth_ + 1); },
                [](const std::shared_ptr<TemplateResLoader>&) {});
        default:
            return TemplateLoader::ReadMeshRecord(token);
    }
}

Steps TemplateResLoader::ReadAnimation() {
    auto animation = std::make_shared<AnimationInst>();
    animation->componentId = m_stream->ReadInt();
    animation->playAutomatically = m_stream->ReadBool();
    animation->cullingType = m_stream->ReadInt();
    for (int left = ReadCount(sizeof(std::int32_t)); left > 0; --left) {
        clips_.push_back(core::AnimationClipBuilder::ReadClip(*m_stream));
        animation->clips.push_back(clips_.back());
        co_await Pause();
    }
    // Added only when all its clips are read, so a failure on the way leaves no partly filled
    // component in the data.
    AddComponent(std::move(animation));
}

Steps TemplateResLoader::ReadRendererMaterial(RendererInst& renderer) {
    constexpr const char* kFailure = "Load Material fail in prefab";
    if (m_version >= kMaterialList) {
        // A negative number becomes a huge unsigned one, so -1 fails the same single test as an
        // index past the end.
        const auto index = static_cast<std::size_t>(m_stream->ReadInt());
        if (index >= materials_.size()) FailWith(kFailure);
        renderer.mat = materials_[index]->GetMaterial();
        co_return;
    }
    // It stands in the renderer itself.
    const auto loader = std::make_shared<TexturedMaterialLoader>(m_name, m_stream, ParseAtOnce(), textures_);
    loaders_.push_back(loader);
    Steps material = ReadWhole(*loader);
    co_await material;
    if (!loader->IsVaild()) FailWith(kFailure);
    renderer.mat = loader->GetMaterial();
}

// References to other templates end the reading here, for nodes and bones alike, as
// ReadBoneTemplateRefs leads here too. The log gets the name before the throw.
void TemplateResLoader::ReadNodeTemplateRefs() {
    engine::Log::Error("出于效率考虑不再支持合并资源的节点信息缓存，请重新打包" + m_name);
    throw BadTemplate("");
}

}  // namespace resource
