/*
 * Reads those parts of a template that name other resources by id, and has GetRelatedResource turn
 * the ids into resources. With defersBinding_ a renderer keeps its material's id for a later bind,
 * but clips and nested templates are looked up here in either case. A resource that is missing or
 * of another kind fails the template.
 */
#include "resource/template/StandardTemplateLoader.h"

#include "engine/graphics/Material.h"
#include "engine/motion/AnimationClip.h"
#include "resource/template/ReferenceConstructors.h"
#include "resource/template/TemplateResource.h"

namespace resource {
namespace {

// A missing resource, or one without info, is of no kind and gives false, so callers need no null
// check first.
bool IsOfKind(const std::shared_ptr<core::InstantiableObject>& resource, ResType kind) {
    const auto* item = dynamic_cast<const ResourceItem*>(resource.get());
    return item && item->Info() && item->Info()->m_Type == kind;
}

}  // namespace

ENGINE_DEFINE(StandardTemplateLoader, TemplateLoader, "Tessark.ResourceSystem.ResourceLoader.StandardTemplateLoader") {}

Steps StandardTemplateLoader::ReadRendererMaterial(RendererInst& renderer) {
    const int id = m_stream->ReadInt();
    // The id is read before this, because the stream has to move past it either way.
    // RendererInst::BindRelatedResources looks the kept id up later.
    if (defersBinding_) {
        renderer.materialId = id;
        co_return;
    }
    std::shared_ptr<core::InstantiableObject> material = GetRelatedResource(id);
    if (!IsOfKind(material, ResType::eMaterial)) FailWith("Load Material fail in prefab");
    renderer.mat = InstanceOf<engine::Material>(*material);
}

Steps StandardTemplateLoader::ReadAnimation() {
    auto animation = std::make_shared<AnimationInst>();
    animation->componentId = m_stream->ReadInt();
    animation->playAutomatically = m_stream->ReadBool();
    animation->cullingType = m_stream->ReadInt();
    for (int left = ReadCount(sizeof(std::int32_t)); left > 0; --left) {
        std::shared_ptr<core::InstantiableObject> clip = GetRelatedResource(m_stream->ReadInt());
        if (!IsOfKind(clip, ResType::eAnim)) FailWith("Load Animation Clip fail in prefab");
        animation->clips.push_back(InstanceOf<engine::AnimationClip>(*clip));
    }
    AddComponent(std::move(animation));
    // Nothing here waits, so this is what makes the function a coroutine, as its Steps result
    // needs. All clips are read in one go.
    co_return;
}

void StandardTemplateLoader::ReadNodeTemplateRefs() {
    // Each reference is three numbers, 12 bytes: with 24 bytes left, a count above 2 throws before
    // the loop starts.
    for (int left = ReadCount(3 * sizeof(std::int32_t)); left > 0; --left) {
        auto reference = std::make_shared<NodeReferenceConstructor>();
        reference->nodeId = m_stream->ReadInt();
        reference->referenceId = m_stream->ReadInt();
        reference->templateResource =
            std::dynamic_pointer_cast<TemplateResource>(GetRelatedResource(m_stream->ReadInt()));
        // The cast gives null for a missing resource as well as for one that is no template.
        if (!reference->templateResource) throw BadTemplate("");
        m_templateData->nodeReferences.push_back(std::move(reference));
    }
}

void StandardTemplateLoader::ReadBoneTemplateRefs() {
    for (int left = ReadCount(2 * sizeof(std::int32_t)); left > 0; --left) {
        auto reference = std::make_shared<BoneReferenceConstructor>();
        // Builds the form that BoneTable::paths has: the names "a" and "b" give "|a|b". Without
        // names the path stays empty, which Attach takes as attachRoot.
        for (int names = ReadCount(sizeof(std::int16_t)); names > 0; --names)
            reference->bonePath += "|" + m_stream->ReadString();
        reference->templateResource =
            std::dynamic_pointer_cast<TemplateResource>(GetRelatedResource(m_stream->ReadInt()));
        if (!reference->templateResource) throw BadTemplate("");
        m_templateData->boneReferences.push_back(std::move(reference));
    }
}

}  // namespace resource
