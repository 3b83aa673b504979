#include "resource/template/TemplateLoader.h"

#include <utility>

#include "core/base/FrameworkLog.h"
#include "core/util/RuntimeUtil.h"
#include "data/types/MergedEffectData.h"
#include "engine/graphics/Primitives.h"
#include "resource/kinds/BoneLoader.h"
#include "resource/kinds/MeshLoader.h"
#include "resource/template/TemplateTokens.h"
#include "resource/template/TypedValue.h"

namespace resource {
namespace {

using namespace template_token;
using core::FrameworkLog;
using engine::Value;

constexpr const char* kBoneRoot = "bip001";
/// Far more than any template has.
constexpr int kDeepestNode = 200;
constexpr std::size_t kSmallestNode = 2 * 4 + 2 + 1 + 9 * sizeof(float) + 4;
constexpr std::size_t kSmallestBehaviour = 2 * 4 + 2;

/// Ends the fields of a behaviour in old files.
constexpr int kEndOfFields = 540;
/// Versions of the format: one that stores the renderer's kind as a bool, and those that brought something new.
constexpr int kTwoRenderers = 1, kNodeNumber = 4, kNamedBehaviours = 5, kPlainEffects = 6;

/// What the elements of a behaviour's list are; 0 for a number that means no list.
int ElementToken(int listToken) {
    constexpr std::pair<int, int> kLists[] = {
        {532, TypedValue::kShort},   {533, TypedValue::kInt},       {534, TypedValue::kFloat},
        {535, TypedValue::kDouble},  {536, TypedValue::kString},    {537, TypedValue::kColor},
        {538, TypedValue::kBool},    {601, TypedValue::kVector2},   {602, TypedValue::kVector3},
        {603, TypedValue::kVector4}, {604, TypedValue::kQuaternion}};
    for (const auto& [list, element] : kLists)
        if (list == listToken) return element;
    return 0;
}

std::shared_ptr<RendererInst> MakeRenderer(int kind) {
    if (kind == 1) return std::make_shared<SkinnedMeshRendererInst>();
    if (kind == 2) return std::make_shared<SpriteRendererInst>();
    if (kind != 0) FrameworkLog::Error("错误的Renderer类型" + std::to_string(kind));
    return std::make_shared<MeshRendererInst>();
}

}  // namespace

ENGINE_DEFINE(TemplateLoader, TokenStreamLoader, "Tessark.ResourceSystem.ResourceLoader.TemplateLoader") {}

TemplateLoader::TemplateLoader(std::string name, StreamPtr stream, bool parseAtOnce)
    : TokenStreamLoader(std::move(name), std::move(stream)), parseAtOnce_(parseAtOnce) {
    // Constructors keep it, and the loader keeps them.
    getMesh_ = [meshes = meshes_, name = m_name](int index) -> engine::Handle<engine::Mesh> {
        if (index >= 0 && static_cast<std::size_t>(index) < meshes->size())
            return (*meshes)[static_cast<std::size_t>(index)];
        FrameworkLog::Error("prefab" + name + "传入的meshid超出mesh总数" + std::to_string(index));
        return nullptr;
    };
}

void TemplateLoader::AddRelatedResource(const ResourcePtr& resource) {
    if (resource) (*relatedResources_)[resource->ResID()] = resource;
}

std::shared_ptr<core::InstantiableObject> TemplateLoader::GetRelatedResource(int id) const {
    auto found = relatedResources_->find(id);
    if (found != relatedResources_->end()) return found->second;
    FrameworkLog::Error(id == -1 ? "resource has unsolved error resource ->(" + m_name + ")"
                                 : "perfab has " + std::to_string(id) +
                                       " resource but missing in resourcerelationship csv chest resource ->(" + m_name +
                                       ")");
    return nullptr;
}

void TemplateLoader::Destroy() {
    if (m_effectCombineData) m_effectCombineData->Destory();
    m_effectCombineData.reset();
    for (const std::shared_ptr<MeshLoader>& loader : meshLoaders_) loader->Destroy();
    meshLoaders_.clear();
    meshes_->clear();
    boneLoader_.reset();
    TokenStreamLoader::Destroy();
}

int TemplateLoader::EndToken() const {
    return kEnd;
}

void TemplateLoader::FailAtToken(int token) const {
    throw BadTemplate("未知Token " + std::to_string(token) + " 资源" + m_name);
}

void TemplateLoader::HandleToken(int token) {
    try {
        m_repeatToken = !ReadRecord(token, pendingToken_ == 0);
        pendingToken_ = m_repeatToken ? token : 0;
    } catch (const BadTemplate& error) {
        if (*error.what()) FrameworkLog::Error(error.what());
        m_valid = false;
    }
}

bool TemplateLoader::ReadRecord(int token, bool isNew) {
    switch (token) {
        case kBones:
            return ReadBones();
        case kNodes:
            return ReadNodes(isNew);
        case kComponents:
            return ReadComponentLists(isNew);
        case kMeshSection: {
            const int part = pendingPart_ != 0 ? pendingPart_ : m_stream->ReadInt();
            if (part == kMeshSectionEnd) return true;
            pendingPart_ = ReadMeshRecord(part, pendingPart_ == 0) ? 0 : part;
            return false;
        }
        case kNodeReferences:
            ReadNodeTemplateRefs();
            return true;
        case kBoneReferences:
            ReadBoneTemplateRefs();
            return true;
        case kUnusedFlag:
            m_stream->ReadBool();
            return true;
        default:
            FailAtToken(token);
    }
}

// ---- Bones and nodes ----

bool TemplateLoader::ReadBones() {
    if (!boneLoader_) {
        // Only the first list stands behind a flag.
        if (!std::exchange(isBonesFlagRead_, true) && !m_stream->ReadBool()) return true;
        boneLoader_ = std::make_shared<BoneLoader>(m_name, m_stream, ParseAtOnce());
    }
    if (!boneLoader_->ParseStep(m_stepStart, m_stepBudget)) return false;
    if (!boneLoader_->IsVaild()) throw BadTemplate("");
    m_templateData->boneTree = boneLoader_->GetBoneTree();
    boneLoader_.reset();
    return true;
}

bool TemplateLoader::ReadNodes(bool isNew) {
    if (isNew) {
        left_ = ReadCount(kSmallestNode);
        m_templateData->nodes.clear();
        m_templateData->nodeById.clear();
    }
    for (int read = 0; left_ > 0; --left_) {
        if (!ParseAtOnce() && read++ == ItemsPerStep) return false;
        ReadNode();
    }
    CheckNodes();
    return true;
}

void TemplateLoader::ReadNode() {
    auto node = std::make_shared<NodeInst>();
    node->transformId = m_stream->ReadInt();
    node->objectId = m_stream->ReadInt();
    if (m_version >= kNodeNumber) m_stream->ReadInt();
    node->name = m_stream->ReadString();
    node->active = m_stream->ReadBool();
    node->localPosition = ReadVector3();
    node->localScale = ReadVector3();
    node->localEulerAngles = ReadVector3();
    node->parentId = m_stream->ReadInt();
    if (node->name == kBoneRoot) m_templateData->boneRootId = node->transformId;
    if (node->parentId == -1) m_templateData->rootId = node->transformId;
    if (!m_templateData->nodeById.emplace(node->transformId, node).second)
        throw engine::DataError(m_name + " has two nodes of the same number");
    m_templateData->nodes.push_back(std::move(node));
}

void TemplateLoader::CheckNodes() const {
    const auto& nodes = m_templateData->nodeById;
    for (const std::shared_ptr<NodeInst>& node : m_templateData->nodes) {
        int depth = 0;
        for (auto above = nodes.find(node->parentId); above != nodes.end(); above = nodes.find(above->second->parentId))
            if (++depth > kDeepestNode) throw engine::DataError("the nodes of " + m_name + " are nested too deep");
    }
    if (!m_templateData->boneTree || m_templateData->boneRootId != -1) return;
    auto root = nodes.find(m_templateData->rootId);
    FrameworkLog::Error("加载prefab" + (root == nodes.end() ? "" : root->second->name) + "出现数据错误");
}

// ---- Meshes ----

bool TemplateLoader::ReadMeshRecord(int token, bool isNew) {
    if (token == kMeshes) return ReadMeshes(isNew);
    if (token != kMergedEffect) FailAtToken(token);
    core::QelmarStream block = m_stream->ReadSubStream();
    m_effectCombineData = std::make_shared<data::MergedEffectData>();
    m_effectCombineData->Read(block);
    return true;
}

bool TemplateLoader::ReadMeshes(bool isNew) {
    if (isNew) {
        left_ = ReadCount(sizeof(std::int32_t));
        meshes_->clear();
    }
    for (; left_ > 0; --left_) {
        if (!meshLoader_) {
            meshLoader_ = std::make_shared<MeshLoader>(m_name, m_stream, ParseAtOnce());
            meshLoaders_.push_back(meshLoader_);
        }
        if (!meshLoader_->ParseStep(m_stepStart, m_stepBudget)) return false;
        if (!meshLoader_->IsVaild()) FailWith("Load Mesh fail in prefab");
        meshLoader_->BuildMesh();
        meshes_->push_back(meshLoader_->GetMesh());
        meshLoader_.reset();
    }
    return true;
}

// ---- Components ----

void TemplateLoader::AddComponent(std::shared_ptr<ComponentInst> component) {
    component->nodeId = currentNode_;
    m_templateData->componentsByNode[currentNode_].push_back(component);
    m_templateData->components.push_back(std::move(component));
}

bool TemplateLoader::ReadComponentLists(bool isNew) {
    if (isNew) {
        nodeListsLeft_ = static_cast<int>(m_templateData->nodes.size());
        m_templateData->components.clear();
        m_templateData->componentsByNode.clear();
    }
    for (int read = 0; nodeListsLeft_ > 0;) {
        if (!isInNodeList_) {
            if (!ParseAtOnce() && read++ == ItemsPerStep) return false;
            currentNode_ = m_stream->ReadInt();
            if (!m_templateData->componentsByNode.try_emplace(currentNode_).second)
                throw engine::DataError(m_name + " has two lists of components for one node");
            isInNodeList_ = true;
        }
        const int token = pendingPart_ != 0 ? pendingPart_ : m_stream->ReadInt();
        if (token == kEndOfNode) {
            isInNodeList_ = false;
            --nodeListsLeft_;
            continue;
        }
        pendingPart_ = ReadComponent(token, pendingPart_ == 0) ? 0 : token;
        if (pendingPart_ != 0) return false;
    }
    return true;
}

bool TemplateLoader::ReadComponent(int token, bool isNew) {
    switch (token) {
        case kRenderer:
            return ReadRenderer(isNew);
        case kAnimation:
            return ReadAnimation(isNew);
        case kBehaviours:
            return ReadBehaviours(isNew);
        case kMergedAnimation:
            ReadMergedAnimation();
            return true;
        case kBoxCollider:
            ReadCollider<BoxColliderInst>();
            return true;
        case kPolygonCollider:
            ReadCollider<PolygonColliderInst>();
            return true;
        case ComponentConstructors::kEffectBehaviour:
            ReadEffectBehaviour();
            return true;
        default:
            ReadConstructor(token);
            return true;
    }
}

void TemplateLoader::ReadMergedAnimation() {
    auto animation = std::make_shared<CustomAnimationInst>();
    animation->componentId = m_stream->ReadInt();
    if (!m_effectCombineData) throw BadTemplate("合并数据kq丢失");
    animation->animationData = m_effectCombineData;
    AddComponent(std::move(animation));
}

template <class Collider>
void TemplateLoader::ReadCollider() {
    auto collider = std::make_shared<Collider>();
    collider->componentId = m_stream->ReadInt();
    collider->offset = ReadVector2();
    if constexpr (std::is_same_v<Collider, BoxColliderInst>)
        collider->size = ReadVector2();
    else
        for (engine::Vector2& point : collider->points) point = ReadVector2();
    AddComponent(std::move(collider));
}

bool TemplateLoader::ReadRenderer(bool isNew) {
    if (isNew) {
        m_stream->ReadInt();
        const int id = m_stream->ReadInt();
        m_stream->ReadInt();
        renderer_ = MakeRenderer(m_version == kTwoRenderers ? m_stream->ReadBool() : m_stream->ReadInt());
        renderer_->componentId = id;
    }
    auto* skinned = dynamic_cast<SkinnedMeshRendererInst*>(renderer_.get());
    for (;;) {
        const int token = pendingRendererPart_ != 0 ? pendingRendererPart_ : m_stream->ReadInt();
        switch (token) {
            case kMesh:
                ReadRendererMesh(*renderer_);
                break;
            case kMaterial: {
                const bool isComplete = ReadRendererMaterial(*renderer_, pendingRendererPart_ == 0);
                pendingRendererPart_ = isComplete ? 0 : token;
                if (!isComplete) return false;
                break;
            }
            case kSkin:
                if (!skinned) {
                    FrameworkLog::Error("不是Skin Renderer 却有骨kq骼数据");
                    FailWith("Load Renderer Bones Data fail in prefab");
                }
                skinned->rootBoneIndex = m_stream->ReadInt();
                skinned->boneIndices.resize(static_cast<std::size_t>(ReadCount(sizeof(std::int32_t))));
                for (int& index : skinned->boneIndices) index = m_stream->ReadInt();
                break;
            case kLocalBounds:
            case kUnusedVectors: {
                const engine::Vector3 center = ReadVector3(), extents = ReadVector3();
                if (skinned && token == kLocalBounds) skinned->localBounds = {center, extents};
                break;
            }
            case kNothing:
                break;
            case kEndOfRenderer:
                AddComponent(std::exchange(renderer_, nullptr));
                return true;
            default:
                throw BadTemplate("未知的RendererToken " + std::to_string(token));
        }
    }
}

void TemplateLoader::ReadRendererMesh(RendererInst& renderer) {
    const int source = m_stream->ReadInt();
    switch (source) {
        case kOwnMesh: {
            const auto index = static_cast<std::size_t>(m_stream->ReadInt());
            if (index >= meshes_->size()) FailWith("Load Mesh fail in prefab");
            renderer.mesh = (*meshes_)[index];
            return;
        }
        case kCube:
            renderer.mesh = SharedPrimitive(engine::Primitive::Cube);
            return;
        case kSphere:
            renderer.mesh = SharedPrimitive(engine::Primitive::Sphere);
            return;
        case kCylinder:
            renderer.mesh = SharedPrimitive(engine::Primitive::Cylinder);
            return;
        case kPlane:
            renderer.mesh = SharedPrimitive(engine::Primitive::Plane);
            return;
        case kQuad:
            renderer.mesh = SharedPrimitive(engine::Primitive::Quad);
            return;
        default:
            FrameworkLog::Error("unknow mesh type token " + std::to_string(source) + " in resource (" + m_name + ")");
            FailWith("Load Mesh fail in prefab");
    }
}

// ---- Behaviours and constructors ----

bool TemplateLoader::ReadBehaviours(bool isNew) {
    if (isNew) left_ = ReadCount(kSmallestBehaviour);
    for (int read = 0; left_ > 0; --left_) {
        if (!ParseAtOnce() && read++ == ItemsPerStep) return false;
        auto behaviour = std::make_shared<BehaviourInst>();
        behaviour->componentId = m_stream->ReadInt();
        ReadBehaviour(*behaviour);
        AddComponent(std::move(behaviour));
    }
    return true;
}

void TemplateLoader::ReadBehaviour(BehaviourInst& behaviour) {
    const bool isOld = m_version < kNamedBehaviours;
    behaviour.behaviourType = core::RuntimeUtil::GetType(m_stream->ReadString(), true, false);
    int left = 0;
    if (!isOld) {
        behaviour.name = m_stream->ReadString();
        behaviour.enabled = m_stream->ReadBool();
        left = m_stream->ReadInt();
    }
    std::string field;
    for (; isOld || left > 0; --left) {
        if (!isOld) field = m_stream->ReadString();
        const int token = m_stream->ReadInt();
        if (isOld && token == kEndOfFields) return;
        if (isOld) field = m_stream->ReadString();

        std::optional<Value> value;
        if (const int element = ElementToken(token)) {
            Value::List list;
            for (int more = ReadCount(TypedValue::SmallestSize(element)); more > 0; --more)
                list.push_back(*TypedValue::Read(*m_stream, element));
            value = std::move(list);
        } else if (token != TypedValue::kRect) {
            value = TypedValue::Read(*m_stream, token);
        }
        if (!value) throw BadTemplate("读取反射脚本kq错误");
        if (!behaviour.behaviourType->FindField(field))
            throw engine::DataError(std::string(behaviour.behaviourType->name) + " has no field " + field);
        behaviour.fields.emplace_back(std::move(field), std::move(*value));
    }
}

void TemplateLoader::ReadEffectBehaviour() {
    std::shared_ptr<BehaviourDescConstructor> constructor = ComponentConstructors::CreateBehaviour(m_stream->ReadInt());
    if (!constructor) throw BadTemplate("");
    constructor->componentId = m_stream->ReadInt();
    if (m_version < kPlainEffects) m_stream->ReadInt();
    ReadBehaviour(constructor->description);
    ReadCustomData(*constructor, "读取自定kq数据失败", "读取自定义数kq据失败");
    AddComponent(std::move(constructor));
}

void TemplateLoader::ReadConstructor(int token) {
    std::shared_ptr<ComponentConstructor> constructor = ComponentConstructors::Create(token);
    if (!constructor) FailAtToken(token);
    constructor->componentId = m_stream->ReadInt();
    constructor->Init(getMesh_);
    ReadCustomData(*constructor, "读取自定义数据失败", "读取自定义数据失败");
    AddComponent(std::move(constructor));
}

void TemplateLoader::ReadCustomData(ComponentConstructor& constructor, const char* readFailure,
                                    const char* bindFailure) {
    core::QelmarStream block = m_stream->ReadSubStream();
    if (!constructor.ReadCustomData(block)) throw BadTemplate(readFailure);
    if (BindsAtOnce() && !constructor.BindRelatedResources(relatedResources_)) throw BadTemplate(bindFailure);
}

}  // namespace resource
