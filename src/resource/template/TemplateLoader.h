#pragma once

#include "engine/base/Error.h"
#include "resource/base/ResourceItem.h"
#include "resource/base/TokenStreamLoader.h"
#include "resource/template/TemplateInsts.h"

namespace resource {

class BoneLoader;
class MeshLoader;

/// Reads a tree of nodes with their components, as TemplateWriter writes it. Two classes derive from it, for
/// templates that refer to other resources and for those that hold everything themselves.
///
/// The data that it gives uses its meshes, which end with Destroy. Main thread only.
class TemplateLoader : public TokenStreamLoader {
    ENGINE_TYPE(TemplateLoader);

public:
    /// Nodes, node lists or behaviours between two looks at the clock.
    static constexpr int ItemsPerStep = 5;

    TemplateLoader(std::string name, StreamPtr stream, bool parseAtOnce);

    /// What the template may refer to. Before the first step.
    void AddRelatedResource(const ResourcePtr& resource);
    /// None where it is missing, which is logged.
    std::shared_ptr<core::InstantiableObject> GetRelatedResource(int id) const;
    /// None outside the list, which is logged.
    engine::Handle<engine::Mesh> GetMesh(int index) const { return getMesh_(index); }
    const std::shared_ptr<TemplateData>& GetTemplateData() const { return m_templateData; }
    const std::shared_ptr<data::MergedEffectData>& EffectCombineData() const { return m_effectCombineData; }

    void Destroy() override;

protected:
    /// Bad data. The text is logged, if there is one, and the loader is invalid.
    class BadTemplate : public engine::Error {
    public:
        using Error::Error;
    };

    // Each of these reads one record. Where it answers false there is more to do, and it is called again, no
    // longer with `isNew`.
    virtual bool ReadMeshRecord(int token, bool isNew);
    virtual bool ReadAnimation(bool isNew) = 0;
    virtual bool ReadRendererMaterial(RendererInst& renderer, bool isNew) = 0;

    virtual void ReadNodeTemplateRefs() = 0;
    virtual void ReadBoneTemplateRefs() = 0;
    /// Constructors get the related resources as soon as they were read.
    virtual bool BindsAtOnce() const { return true; }

    int EndToken() const override;
    bool ParseAtOnce() const override { return parseAtOnce_; }
    int ReadToken() override { return pendingToken_ != 0 ? pendingToken_ : TokenStreamLoader::ReadToken(); }
    void HandleToken(int token) override;

    /// For the node whose components are being read.
    void AddComponent(std::shared_ptr<ComponentInst> component);
    [[noreturn]] void FailWith(const char* what) const { throw BadTemplate(what + ("(" + m_name + ")")); }
    [[noreturn]] void FailAtToken(int token) const;

    std::shared_ptr<TemplateData> m_templateData = std::make_shared<TemplateData>();

private:
    using Meshes = std::vector<engine::Handle<engine::Mesh>>;

    bool ReadRecord(int token, bool isNew);
    bool ReadBones();
    bool ReadNodes(bool isNew);
    void ReadNode();
    void CheckNodes() const;
    bool ReadMeshes(bool isNew);

    bool ReadComponentLists(bool isNew);
    bool ReadComponent(int token, bool isNew);
    bool ReadRenderer(bool isNew);
    void ReadRendererMesh(RendererInst& renderer);
    bool ReadBehaviours(bool isNew);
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
    std::shared_ptr<data::MergedEffectData> m_effectCombineData;

    /// Of records that aren't complete, from the outside in; 0 for none.
    int pendingToken_ = 0, pendingPart_ = 0, pendingRendererPart_ = 0;
    int left_ = 0;  ///< elements of the list that is being read

    bool isBonesFlagRead_ = false;
    std::shared_ptr<BoneLoader> boneLoader_;
    std::shared_ptr<MeshLoader> meshLoader_;
    std::vector<std::shared_ptr<MeshLoader>> meshLoaders_;

    int nodeListsLeft_ = 0, currentNode_ = -1;
    bool isInNodeList_ = false;
    std::shared_ptr<RendererInst> renderer_;
};

}  // namespace resource
