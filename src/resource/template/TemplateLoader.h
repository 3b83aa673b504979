#pragma once

#include <optional>

#include "engine/log/Error.h"
#include "resource/items/ResourceItem.h"
#include "resource/stored/Steps.h"
#include "resource/stored/TokenStreamLoader.h"
#include "resource/template/TemplateInsts.h"

namespace resource {

class MeshLoader;

/// Reads a tree of nodes with their components, as TemplateWriter writes it. Two classes derive from it, for
/// templates that refer to other resources and for those that hold everything themselves.
///
/// The data that it gives uses its meshes, which end with Destroy. Main thread only.
class TemplateLoader : public TokenStreamLoader {
    ENGINE_TYPE(TemplateLoader);

public:
    TemplateLoader(std::string name, StreamPtr stream, bool parseAtOnce);

    /// What the template may refer to. Before the first step.
    void AddRelatedResource(const ResourcePtr& resource);
    /// None where it is missing, which is logged.
    std::shared_ptr<core::InstantiableObject> GetRelatedResource(int id) const;
    const std::shared_ptr<RelatedResources>& GetRelatedResources() const { return relatedResources_; }
    /// None outside the list, which is logged.
    engine::Handle<engine::Mesh> GetMesh(int index) const { return getMesh_(index); }
    const std::shared_ptr<TemplateData>& GetTemplateData() const { return m_templateData; }
    const std::shared_ptr<data::MergedEffectData>& EffectCombineData() const { return mergedEffects_; }

    void Destroy() override;

protected:
    /// Bad data. The text is logged, if there is one, and the loader is invalid.
    class BadTemplate : public engine::Error {
    public:
        using Error::Error;
    };

    // Each of these reads one record.
    virtual Steps ReadMeshRecord(int token);
    virtual Steps ReadAnimation() = 0;
    virtual Steps ReadRendererMaterial(RendererInst& renderer) = 0;

    virtual void ReadNodeTemplateRefs() = 0;
    virtual void ReadBoneTemplateRefs() = 0;
    /// Constructors get the related resources as soon as they were read.
    virtual bool BindsAtOnce() const { return true; }

    int EndToken() const override;
    bool ParseAtOnce() const override { return parseAtOnce_; }
    int ReadToken() override { return record_ ? token_ : TokenStreamLoader::ReadToken(); }
    void HandleToken(int token) override;

    /// All that belongs to a loader of something within the template.
    Steps ReadWhole(TokenStreamLoader& loader);
    /// For the node whose components are being read.
    void AddComponent(std::shared_ptr<ComponentInst> component);
    [[noreturn]] void FailWith(const char* what) const { throw BadTemplate(what + ("(" + m_name + ")")); }
    [[noreturn]] void FailAtToken(int token) const;

    std::shared_ptr<TemplateData> m_templateData = std::make_shared<TemplateData>();

private:
    using Meshes = std::vector<engine::Handle<engine::Mesh>>;

    Steps ReadRecord(int token);
    Steps ReadSmallRecord(int token);
    Steps ReadBones();
    Steps ReadNodes();
    void ReadNode();
    void CheckNodes() const;
    Steps ReadMeshSection();
    Steps ReadMeshes();

    Steps ReadComponentLists();
    Steps ReadComponent(int token);
    Steps ReadSmallComponent(int token);
    Steps ReadRenderer();
    void ReadRendererPart(int token, RendererInst& renderer, SkinnedMeshRendererInst* skinned);
    void ReadRendererMesh(RendererInst& renderer);
    Steps ReadBehaviours();
    /// The type, the fields and, in newer files, the name.
    void ReadBehaviour(BehaviourInst& behaviour);
    void ReadEffectBehaviour();
    void ReadConstructor(int token);
    void ReadCustomData(ComponentConstructor& constructor, const char* readFailure, const char* bindFailure);
    void ReadMergedAnimation();
    template <class Collider>
    void ReadCollider();

    const bool parseAtOnce_;
    std::shared_ptr<RelatedResources> relatedResources_ = std::make_shared<RelatedResources>();
    std::shared_ptr<Meshes> meshes_ = std::make_shared<Meshes>();
    MeshGetter getMesh_;
    std::shared_ptr<data::MergedEffectData> mergedEffects_;

    std::vector<std::shared_ptr<MeshLoader>> meshLoaders_;
    bool isBonesFlagRead_ = false;
    int currentNode_ = -1;

    int token_ = 0;
    std::optional<Steps> record_;  ///< that is being read, behind the token
};

}  // namespace resource
