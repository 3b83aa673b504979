#pragma once

#include <optional>

#include "core/containers/VectorCache.h"
#include "core/enums/WorldTypes.h"
#include "core/objects/QelmarBehaviour.h"
#include "render/option/GameObjectOptionNode.h"

namespace resource {
struct TemplateInstance;
}

namespace render {

class MeshWrapper;
struct ShapeData;

/// Sits on the root of everything that is displayed, and through it the client changes how that looks: shaders,
/// colours, textures, visibility, shadows, speed; all of it, or one node by name.
///
///     auto* option = node->AddComponent<GameObjectOption>();
///     option->BuildNodes(node->GetTransform());
///     option->CompactNodes();
///     option->SetColorAll({1, 0, 0, 1});
///
/// Copies of templates come with one that is built already.
///
/// The root record stands for the whole object; the table holds the nodes below that are drawn, animated or can be
/// hit. **Names of nodes:** where a function takes one, an empty name and `_rootName` mean the root record, and an
/// unknown name does nothing. Several nodes of one name change together. Most changes need a renderer in the root
/// record, which CompactNodes puts there, and do nothing without it. Main thread only.
class GameObjectOption : public core::QelmarBehaviour {
    ENGINE_TYPE(GameObjectOption);

public:
    GameObjectOption();
    ~GameObjectOption() override;
    int GetTypeCode() const override;

    // ---- Building ----

    /// Puts the node and all below it into the table. An option further down is no root any more, and the table gets
    /// its nodes too. A node that shows nothing is a bone.
    void BuildNodes(engine::Transform& transform, bool isRoot = true);
    /// Fills the root record from the first nodes that have what it lacks, and drops what is left empty.
    void CompactNodes();
    /// A sprite stands for the whole object only where nothing else can. Copies of templates come so.
    void PutSpritesLast();
    /// Gives a new copy of a template its option, built. Copies of other templates below are shown and hidden with it.
    static GameObjectOption& Attach(const resource::TemplateInstance& instance);

    /// A new record; another node of the same name goes behind the first.
    GameObjectOptionNode& AddNode(std::string_view nodeName);
    void RegisterNode(std::string_view nodeName, GameObjectOptionNodePtr record);
    /// None where there is none. Doesn't know the root record.
    GameObjectOptionNode* FindNode(std::string_view nodeName) const;
    /// Takes the record out of the table; it goes back to its pool when the caller lets go.
    GameObjectOptionNodePtr RemoveNode(std::string_view nodeName);
    bool MoveFirstAnimationToRoot();
    /// In the order in which they came.
    const std::vector<GameObjectOptionNodePtr>& Nodes() const { return *_child; }

    /// Nodes of the skeleton, in the tree's order.
    const std::vector<engine::Handle<engine::Transform>>& Bones() const;
    void AddBone(engine::Transform& bone);
    engine::Transform* FindBone(std::string_view name) const;

    // ---- Seeing it ----

    bool visible() const { return isVisible_; }
    void SetVisible(bool visible);
    /// These are seen with the next ApplyVisibility.
    void MarkVisible(bool visible) { isVisible_ = visible; }
    void SetShadows(bool casts, bool receives) { castsShadow_ = casts, receivesShadow_ = receives; }
    void SetCastsShadow(bool casts) { castsShadow_ = casts; }
    void SetROVMask(std::uint32_t mask);
    /// Brings renderers and effects up to date with visibility, mask and shadows.
    void ApplyVisibility();
    void ApplyRenderer(engine::Renderer& renderer) const;
    /// The root record has no renderer, or its mesh was taken away: nothing colours it.
    bool IsPureNode() const { return isBare_ || !_op->renderer; }
    virtual bool IsRoot() const { return isRoot_; }
    virtual void SetIsRoot(bool isRoot) { isRoot_ = isRoot; }
    virtual void SetSortGroupEnabled(bool /*enabled*/) {}
    virtual void SetSortingOrder(int order);

    // ---- Moving it ----

    /// Of its animations. It counts from the frame after RequestSpeedUpdate on.
    void SetUpdateScale(float speed) { updateScale_ = speed; }
    void RequestSpeedUpdate() { speedPending_ = true; }
    void RequestRefreshA() {}  ///< nothing waits for these two
    void RequestRefreshB() {}
    void RequestAll() { ApplyVisibility(), RequestSpeedUpdate(); }
    /// Its animations begin anew whenever it is shown.
    void SetRestartsWhenShown(bool restarts) { restartsWhenShown_ = restarts; }
    void RestartAnimations();
    void RestartAnimators();
    void RestartControllers();
    void SetControllerSpeed(float speed);
    void PlayParticles();

    // ---- Its materials. See GameObjectOptionNode for what each change does, and for whose material it is. ----

    void ReplaceShader(engine::Handle<engine::Shader> shader);
    void ReplaceNodeShader(engine::Handle<engine::Shader> shader, std::string_view nodeName);
    void RestoreShader();
    engine::Handle<engine::Shader> GetShader(std::string_view nodeName = {}) const;

    void RestoreColor();
    void ResetColor();
    void SetColorAll(engine::Color color);
    void SetColor(std::string_view nodeName, engine::Color color);
    void Tint(float red, float green, float blue, std::string_view nodeName = {});
    void SetAlpha(float alpha);
    void SetFlash(float value);
    /// These only remember that it is so, for those who ask.
    void SetGray(bool gray) { isGray_ = gray; }
    bool IsGray() const { return isGray_; }
    void SetDistortion(bool distortion) { isDistorted_ = distortion; }
    bool IsDistortion() const { return isDistorted_; }
    void SetOutline(bool outline) { isOutlined_ = outline; }
    bool IsOutline() const { return isOutlined_; }

    void SetPropertyColor(engine::PropertyId id, engine::Color color);
    void SetPropertyValue(engine::PropertyId id, float value);
    void SetPropertyVector(engine::PropertyId id, engine::Vector4 value);
    void SetFloatAll(engine::PropertyId id, float value);
    void SetMaterialProperty(std::string_view nodeName, engine::PropertyId id, engine::Vector4 value);
    /// Also where the shader has no such property.
    void SetVector(engine::PropertyId id, engine::Vector4 value, std::string_view nodeName = {});
    void SetMaterialValue(engine::PropertyId id, const engine::Value& value, core::ShaderPropertyType kind,
                          std::string_view nodeName = {});
    engine::Value GetMaterialValue(std::string_view nodeName, engine::PropertyId id,
                                   core::ShaderPropertyType kind) const;

    /// Slots 0 to 3 are those of core::ScreenConfig. The name of any node changes all of them but the root record.
    virtual void SetTexture(int slot, engine::Handle<engine::Texture> texture, std::string_view nodeName = {});
    void SetTextureAll(int slot, engine::Handle<engine::Texture> texture);
    engine::Handle<engine::Texture> TakeTexture(std::string_view nodeName, engine::PropertyId id);
    void ReplaceMaterial(std::string_view nodeName, engine::Handle<engine::Material> material);
    /// Lets the root be drawn before all other solid things, where the game wants that.
    void LowerQueueTo1998() { LowerQueue(1998); }
    void LowerQueueTo1999() { LowerQueue(1999); }
    static inline int EarlyQueueMode = 0;  ///< 1 allows it
    void EnableShadow(engine::Vector4 direction);
    void DisableShadow();
    engine::Renderer* GetRenderer(std::string_view nodeName = {}) const;
    void NotifyReady() {}

    // ---- Its meshes and bounds ----

    void SetMesh(std::string_view nodeName, engine::Handle<engine::Mesh> mesh);
    /// None takes the mesh away, and makes it a pure node.
    void SetWrapperMesh(const MeshWrapper* wrapper, std::string_view nodeName = {});
    engine::Mesh* GetRootMesh() const;
    /// Adds to the list.
    void CollectMeshes(std::string_view nodeName, std::vector<engine::Handle<engine::Mesh>>& meshes) const;
    /// Of the root's mesh, in its own space. All zero where there is none, like the next.
    engine::Bounds GetMeshBounds() const;
    /// In the world.
    engine::Bounds GetRendererBounds() const;
    /// In the world. Adds a box collider where the node has none.
    engine::Bounds GetColliderBounds();
    /// Takes corners, not centre and size. For all who show the mesh; cameras leave out what lies outside of it.
    void SetMeshBounds(engine::Vector3 min, engine::Vector3 max, std::string_view nodeName = {});
    void SetMeshBoundsCube(engine::Vector3 center, float halfSize, std::string_view nodeName = {}) {
        SetMeshBounds(center - engine::kOne * halfSize, center + engine::kOne * halfSize, nodeName);
    }
    int GetVertexCount() const;
    int GetFaceEstimate() const;

    // ---- Picking ----

    /// What rays hit of it: a box with these corners in its own space, a sphere in the game of round colliders.
    void SetPickShape(engine::Vector3 min, engine::Vector3 max);
    /// Not where it was said to need one.
    void ReleasePickShape();
    void SetNeedCollider(bool need) { needsPickShape_ = need; }
    /// Only flat objects have them: see GameObjectOption2D. None takes them away.
    virtual void ApplyColliderShape(const ShapeData* /*shape*/) {}

    /// As a new copy of its template has it, so that somebody else can use it.
    void ResetState();

    void CloneTo(QelmarBehaviour* target) const override;
    void Update() override;
    void OnDestroy() override;

    // ---- What other floors read and write ----

    GameObjectOptionNodePtr _op;  ///< the root record
    std::string _rootName;        ///< of the node that lent the root record its renderer
    engine::Handle<CustomAnimationController> _ctrl;
    /// The element that shows it; 0 for none.
    unsigned _iEngineObjectHandle = 0;
    core::WorldType _eWorldType = core::WorldType::eTrueWorld;
    /// Options of objects that hang on this one; and those that are shown and hidden with it.
    std::vector<engine::Handle<GameObjectOption>> _next, _nextOri;
    int _MeshNums = 0;
    bool _bHasAnyAnimation = true;
    engine::Value extra, extra1, extra2;  ///< anybody's, like the next
    bool _bChildOrderImportant = false, _bImportRenderObject = false, _bImportAnimator = false;
    bool _bNeedCull = true, _bKeepDepth = false;

protected:
    /// Runs it on the root record, each entry of the table and all of their names.
    template <class F>
    void ForEachNode(F&& change) const;

private:
    using NodeList = core::VectorCache<GameObjectOptionNodePtr>::Loan;
    using BoneList = core::VectorCache<engine::Handle<engine::Transform>>::Loan;

    /// On the root record and each entry of the table, which pass it on to those of their name.
    template <class R, class... P, class... A>
    void ChangeAll(R (GameObjectOptionNode::*change)(P...), const A&... values);
    void Import(engine::Transform& transform, bool isRoot);
    void TakeOver(GameObjectOption& below);
    void CheckBones() const;
    /// Gives the root record the look of the first node whose renderer fits, unless its own does.
    void TakeLook(bool (*fits)(const engine::Renderer&));
    /// None where there is none of the name.
    GameObjectOptionNode* Choose(std::string_view nodeName) const;
    bool HasRootRenderer() const;
    bool IsShown() const;
    void LowerQueue(int queue);

    NodeList _child;
    BoneList bones_;
    bool isRoot_ = true, isVisible_ = true, isBare_ = false;
    bool castsShadow_ = false, receivesShadow_ = false;
    bool isGray_ = false, isDistorted_ = false, isOutlined_ = false;
    bool needsPickShape_ = false, restartsWhenShown_ = false, speedPending_ = false;
    float updateScale_ = 1;
};

}  // namespace render
