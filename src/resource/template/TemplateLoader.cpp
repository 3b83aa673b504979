/*
 * Parses a template's token stream into TemplateData: the bone tree, the nodes, and the components
 * with the meshes and effect data they use. HandleToken starts a coroutine per top-level record
 * and runs it within the time budget; an unfinished one stays in record_, and the same token comes
 * back on the next step until it ends. Records lean on earlier ones: component lists are counted
 * by the nodes, and renderers and merged animations look up what the mesh section left in meshes_
 * and mergedEffects_. BadTemplate makes the loader invalid, while engine::DataError passes through
 * to the caller.
 */
#include "resource/template/TemplateLoader.h"

#include <limits>
#include <utility>

#include "data/types/MergedEffectData.h"
#include "engine/graphics/Primitives.h"
#include "engine/log/Log.h"
#include "resource/kinds/BoneLoader.h"
#include "resource/kinds/MeshLoader.h"
#include "resource/template/TemplateTokens.h"
#include "resource/template/TypedValue.h"

namespace resource {
namespace {

using namespace template_token;
using engine::Value;

// Compared with the whole name, case included; the node that bears it becomes boneRootId.
constexpr const char* kBoneRoot = "bip001";
/// Far more than any template has.
constexpr int kDeepestNode = 200;
// Two ids, 2 bytes for the name, the active flag, nine floats and the parent's id: 8 + 2 + 1 + 36
// + 4 = 51 bytes. The number that newer versions add is left out, since this has to hold for old
// files too.
constexpr std::size_t kSmallestNode = 2 * 4 + 2 + 1 + 9 * sizeof(float) + 4;
// The old format sets the minimum: component id, 2 bytes for the type and the end token make 10
// bytes. A newer behaviour also has a name, a flag and a count.
constexpr std::size_t kSmallestBehaviour = 2 * 4 + 2;

/// Ends the fields of a behaviour in old files.
constexpr int kEndOfFields = 540;
/// Versions of the format: one that stores the renderer's kind as a bool, and those that brought something new.
constexpr int kTwoRenderers = 1, kNodeNumber = 4, kNamedBehaviours = 5, kPlainEffects = 6;

/// What the elements of a behaviour's list are; 0 for a number that means no list.
int ElementToken(int listToken) {
    // A list's number on the left, the type of its elements on the right. A new kind of list needs
    // a row here, or ReadBehaviour takes its number for that of a single value.
    constexpr std::pair<int, int> kLists[] = {
        {532, TypedValue::kShort},   {533, TypedValue::kInt},       {534, TypedValue::kFloat},
        {535, TypedValue::kDouble},  {536, TypedValue::kString},    {537, TypedValue::kColor},
        {538, TypedValue::kBool},    {601, TypedValue::kVector2},   {602, TypedValue::kVector3},
        {603, TypedValue::kVector4}, {604, TypedValue::kQuaternion}};
    for (const auto& [list, element] : kLists)
        if (list == listToken) return element;
    return 0;
}

// An unknown kind is logged and read on as a plain mesh renderer, so it doesn't make the template
// invalid by itself.
std::shared_ptr<RendererInst> MakeRenderer(int kind) {
    if (kind == 1) return std::make_shared<SkinnedMeshRendererInst>();
    if (kind == 2) return std::make_shared<SpriteRendererInst>();
    if (kind != 0) engine::Log::Error("错误的Renderer类型" + std::to_string(kind));
    return std::make_shared<MeshRendererInst>();
}

}  // namespace

ENGINE_DEFINE(TemplateLoader, TokenStreamLoader, "Tessark.ResourceSystem.ResourceLoader.TemplateLoader") {}

// The getter holds the shared list and a copy of the name, not the loader itself. So it sees
// meshes that are read after it was handed out, and after Destroy has emptied the list it logs and
// gives none.
TemplateLoader::TemplateLoader(std::string name, StreamPtr stream, bool parseAtOnce)
    : TokenStreamLoader(std::move(name), std::move(stream)), parseAtOnce_(parseAtOnce) {
    // Constructors keep it, and the loader keeps them.
    getMesh_ = [meshes = meshes_, name = m_name](int index) -> engine::Handle<engine::Mesh> {
        if (index >= 0 && static_cast<std::size_t>(index) < meshes->size())
            return (*meshes)[static_cast<std::size_t>(index)];
        engine::Log::Error("prefab" + name + "传入的meshid超出mesh总数" + std::to_string(index));
        return nullptr;
    };
}

// A second resource of the same id replaces the first; null is ignored.
void TemplateLoader::AddRelatedResource(const ResourcePtr& resource) {
    if (resource) (*relatedResources_)[resource->ResID()] = resource;
}

std::shared_ptr<core::InstantiableObject> TemplateLoader::GetRelatedResource(int id) const {
    auto found = relatedResources_->find(id);
    if (found != relatedResources_->end()) return found->second;
    // An id of -1 gets a text of its own, as there is no number worth naming.
    engine::Log::Error(id == -1
                           ? "resource has unsolved error resource ->(" + m_name + ")"
                           : "perfab has " + std::to_string(id) +
                                 " resource but missing in resourcerelationship csv chest resource ->(" + m_name + ")");
    return nullptr;
}

// The effect data and the list of meshes are shared with components and getters that were handed
// out, so ending them here affects those as well. A half-read record is dropped, too.
void TemplateLoader::Destroy() {
    if (mergedEffects_) mergedEffects_->Destory();
    mergedEffects_.reset();
    for (const std::shared_ptr<MeshLoader>& loader : meshLoaders_) loader->Destroy();
    meshLoaders_.clear();
    meshes_->clear();
    record_.reset();
    TokenStreamLoader::Destroy();
}

int TemplateLoader::EndToken() const {
    return kEnd;
}

void TemplateLoader::FailAtToken(int token) const {
    throw BadTemplate("未知Token " + std::to_string(token) + " 资源" + m_name);
}

void TemplateLoader::HandleToken(int token) {
    // ReadToken returns this instead of reading the stream while record_ is set. That is how a
    // paused record gets back here without losing its place.
    token_ = token;
    if (!record_) record_ = ReadRecord(token);
    try {
        // Without a limit the record isn't stopped for time, so it is read in one go.
        const float budget = ParseAtOnce() ? std::numeric_limits<float>::max() : m_stepBudget;
        m_repeatToken = !record_->Run(m_stepStart, budget);
    } catch (const BadTemplate& error) {
        // An empty text means that nothing is to be logged here, as when the bone loader has
        // failed.
        if (*error.what()) engine::Log::Error(error.what());
        m_valid = false;
    }
    // Once the record is gone, ReadToken goes back to the stream for the next token.
    if (!m_repeatToken) record_.reset();
}

// Gives the coroutine for the record. Those that may pause have one of their own; the short ones
// share ReadSmallRecord.
Steps TemplateLoader::ReadRecord(int token) {
    switch (token) {
        case kBones:
            return ReadBones();
        case kNodes:
            return ReadNodes();
        case kComponents:
            return ReadComponentLists();
        case kMeshSection:
            return ReadMeshSection();
        default:
            return ReadSmallRecord(token);
    }
}

Steps TemplateLoader::ReadSmallRecord(int token) {
    switch (token) {
        case kNodeReferences:
            ReadNodeTemplateRefs();
            break;
        case kBoneReferences:
            ReadBoneTemplateRefs();
            break;
        case kUnusedFlag:
            // Read just to move the stream past it.
            m_stream->ReadBool();
            break;
        default:
            FailAtToken(token);
    }
    // Makes this a coroutine, so that short records have the same type as long ones, though it has
    // no pause.
    co_return;
}

// The inner loader works on the outer step's start and budget, so both share one time slice. Its
// end doesn't mean success: callers check IsVaild afterwards.
Steps TemplateLoader::ReadWhole(TokenStreamLoader& loader) {
    while (!loader.ParseStep(m_stepStart, m_stepBudget)) co_await Pause();
}

// ---- Bones and nodes ----

Steps TemplateLoader::ReadBones() {
    // Only the first list stands behind a flag.
    if (!std::exchange(isBonesFlagRead_, true) && !m_stream->ReadBool()) co_return;
    // Lives in this coroutine's frame, so the reference that ReadWhole holds stays good over
    // pauses.
    BoneLoader loader(m_name, m_stream, ParseAtOnce());
    Steps bones = ReadWhole(loader);
    co_await bones;
    if (!loader.IsVaild()) throw BadTemplate("");
    m_templateData->boneTree = loader.GetBoneTree();
}

// A further list of nodes replaces the earlier one.
Steps TemplateLoader::ReadNodes() {
    m_templateData->nodes.clear();
    m_templateData->nodeById.clear();
    for (int left = ReadCount(kSmallestNode); left > 0; --left) {
        ReadNode();
        co_await Pause();
    }
    // Waits for the whole list, because a parent may stand behind its children.
    CheckNodes();
}

void TemplateLoader::ReadNode() {
    auto node = std::make_shared<NodeInst>();
    node->transformId = m_stream->ReadInt();
    node->objectId = m_stream->ReadInt();
    // Newer files have one more number here. It isn't kept, but must be read or the name would
    // start four bytes early.
    if (m_version >= kNodeNumber) m_stream->ReadInt();
    node->name = m_stream->ReadString();
    node->active = m_stream->ReadBool();
    node->localPosition = ReadVector3();
    node->localScale = ReadVector3();
    node->localEulerAngles = ReadVector3();
    node->parentId = m_stream->ReadInt();
    if (node->name == kBoneRoot) m_templateData->boneRootId = node->transformId;
    // Of several nodes without a parent, the last becomes the root.
    if (node->parentId == -1) m_templateData->rootId = node->transformId;
    // Parents are looked up by this number, so it has to be unique. The map gets its share of the
    // node before the list takes the pointer over.
    if (!m_templateData->nodeById.emplace(node->transformId, node).second)
        throw engine::DataError(m_name + " has two nodes of the same number");
    m_templateData->nodes.push_back(std::move(node));
}

// Walks up from each node. Two nodes that are each other's parents would make the walk endless;
// the limit ends it at the 201st step, so it catches loops as well as deep nesting. The walk stops
// at a parent number that no node has, such as the root's -1.
void TemplateLoader::CheckNodes() const {
    const auto& nodes = m_templateData->nodeById;
    for (const std::shared_ptr<NodeInst>& node : m_templateData->nodes) {
        int depth = 0;
        for (auto above = nodes.find(node->parentId); above != nodes.end(); above = nodes.find(above->second->parentId))
            if (++depth > kDeepestNode) throw engine::DataError("the nodes of " + m_name + " are nested too deep");
    }
    // Bones without a node to hang them on are logged, but the template stays valid. The test sees
    // the bone tree only if its record came before the nodes.
    if (!m_templateData->boneTree || m_templateData->boneRootId != -1) return;
    auto root = nodes.find(m_templateData->rootId);
    engine::Log::Error("加载prefab" + (root == nodes.end() ? "" : root->second->name) + "出现数据错误");
}

// ---- Meshes ----

Steps TemplateLoader::ReadMeshSection() {
    // The section has tokens of its own, read straight from the stream. ReadMeshRecord is virtual,
    // so a derived loader can take further ones.
    for (int token = m_stream->ReadInt(); token != kMeshSectionEnd; token = m_stream->ReadInt()) {
        Steps record = ReadMeshRecord(token);
        co_await record;
        co_await Pause();
    }
}

Steps TemplateLoader::ReadMeshRecord(int token) {
    if (token == kMeshes) {
        Steps meshes = ReadMeshes();
        co_await meshes;
        co_return;
    }
    // The merged effect has to come before the components: ReadMergedAnimation fails without it.
    if (token != kMergedEffect) FailAtToken(token);
    core::QelmarStream block = m_stream->ReadSubStream();
    mergedEffects_ = std::make_shared<data::MergedEffectData>();
    mergedEffects_->Read(block);
}

// A mesh's place in this list is the index by which renderers and the getter ask for it.
Steps TemplateLoader::ReadMeshes() {
    meshes_->clear();
    for (int left = ReadCount(sizeof(std::int32_t)); left > 0; --left) {
        // Kept until Destroy, which ends the loaders along with their meshes. The reference
        // survives the growth of the vector, since the loader itself lives behind a shared
        // pointer.
        MeshLoader& loader = *meshLoaders_.emplace_back(std::make_shared<MeshLoader>(m_name, m_stream, ParseAtOnce()));
        Steps mesh = ReadWhole(loader);
        co_await mesh;
        if (!loader.IsVaild()) FailWith("Load Mesh fail in prefab");
        loader.BuildMesh();
        meshes_->push_back(loader.GetMesh());
    }
}

// ---- Components ----

void TemplateLoader::AddComponent(std::shared_ptr<ComponentInst> component) {
    // Both lists hold the same object, so a change through one shows in the other.
    component->nodeId = currentNode_;
    m_templateData->componentsByNode[currentNode_].push_back(component);
    m_templateData->components.push_back(std::move(component));
}

Steps TemplateLoader::ReadComponentLists() {
    m_templateData->components.clear();
    m_templateData->componentsByNode.clear();
    // The file gives no count here: there is one list per node, even for a node without
    // components. So the nodes must have been read before.
    for (std::size_t left = m_templateData->nodes.size(); left > 0; --left) {
        currentNode_ = m_stream->ReadInt();
        // Makes the entry even if the list turns out empty.
        if (!m_templateData->componentsByNode.try_emplace(currentNode_).second)
            throw engine::DataError(m_name + " has two lists of components for one node");
        for (int token = m_stream->ReadInt(); token != kEndOfNode; token = m_stream->ReadInt()) {
            Steps component = ReadComponent(token);
            co_await component;
        }
        co_await Pause();
    }
}

Steps TemplateLoader::ReadComponent(int token) {
    switch (token) {
        case kRenderer:
            return ReadRenderer();
        case kAnimation:
            return ReadAnimation();
        case kBehaviours:
            return ReadBehaviours();
        default:
            return ReadSmallComponent(token);
    }
}

// Components that are read without a pause. A token that isn't known here is tried as a
// constructor's.
Steps TemplateLoader::ReadSmallComponent(int token) {
    switch (token) {
        case kMergedAnimation:
            ReadMergedAnimation();
            break;
        case kBoxCollider:
            ReadCollider<BoxColliderInst>();
            break;
        case kPolygonCollider:
            ReadCollider<PolygonColliderInst>();
            break;
        case ComponentConstructors::kEffectBehaviour:
            ReadEffectBehaviour();
            break;
        default:
            ReadConstructor(token);
    }
    co_return;
}

void TemplateLoader::ReadMergedAnimation() {
    auto animation = std::make_shared<CustomAnimationInst>();
    animation->componentId = m_stream->ReadInt();
    if (!mergedEffects_) throw BadTemplate("合并数据kq丢失");
    // Shared, not copied: several such components play from one object.
    animation->animationData = mergedEffects_;
    AddComponent(std::move(animation));
}

// A box has an offset and a size, a polygon an offset and exactly five points, without a count in
// the file.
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

Steps TemplateLoader::ReadRenderer() {
    // Of the three numbers in front of the kind, the middle one is kept as the component's id.
    m_stream->ReadInt();
    const int id = m_stream->ReadInt();
    m_stream->ReadInt();
    const std::shared_ptr<RendererInst> renderer =
        MakeRenderer(m_version == kTwoRenderers ? m_stream->ReadBool() : m_stream->ReadInt());
    renderer->componentId = id;
    // Null for the other kinds, which is how ReadRendererPart tells whether bones are allowed.
    auto* skinned = dynamic_cast<SkinnedMeshRendererInst*>(renderer.get());
    for (int token = m_stream->ReadInt(); token != kEndOfRenderer; token = m_stream->ReadInt()) {
        if (token == kMaterial) {
            // Apart from the other parts because the derived loader reads it and may pause.
            Steps material = ReadRendererMaterial(*renderer);
            co_await material;
        } else {
            ReadRendererPart(token, *renderer, skinned);
        }
    }
    // Added last, so a renderer that fails halfway doesn't get into the template.
    AddComponent(renderer);
}

void TemplateLoader::ReadRendererPart(int token, RendererInst& renderer, SkinnedMeshRendererInst* skinned) {
    switch (token) {
        case kMesh:
            return ReadRendererMesh(renderer);
        case kSkin:
            if (!skinned) {
                engine::Log::Error("不是Skin Renderer 却有骨kq骼数据");
                FailWith("Load Renderer Bones Data fail in prefab");
            }
            skinned->rootBoneIndex = m_stream->ReadInt();
            skinned->boneIndices.resize(static_cast<std::size_t>(ReadCount(sizeof(std::int32_t))));
            for (int& index : skinned->boneIndices) index = m_stream->ReadInt();
            return;
        case kLocalBounds:
        case kUnusedVectors: {
            // Six floats follow either token. They are read for every kind of renderer to keep the
            // stream in place, but kept just for the bounds of a skinned one.
            const engine::Vector3 center = ReadVector3(), extents = ReadVector3();
            if (skinned && token == kLocalBounds) skinned->localBounds = {center, extents};
            return;
        }
        case kNothing:
            return;
        default:
            throw BadTemplate("未知的RendererToken " + std::to_string(token));
    }
}

void TemplateLoader::ReadRendererMesh(RendererInst& renderer) {
    const int source = m_stream->ReadInt();
    switch (source) {
        case kOwnMesh: {
            // A negative index turns into a huge number, so the one comparison refuses both ends:
            // with three meshes, 0 to 2 pass, and 3 and -1 fail.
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
            engine::Log::Error("unknow mesh type token " + std::to_string(source) + " in resource (" + m_name + ")");
            FailWith("Load Mesh fail in prefab");
    }
}

// ---- Behaviours and constructors ----

Steps TemplateLoader::ReadBehaviours() {
    for (int left = ReadCount(kSmallestBehaviour); left > 0; --left) {
        auto behaviour = std::make_shared<BehaviourInst>();
        behaviour->componentId = m_stream->ReadInt();
        ReadBehaviour(*behaviour);
        AddComponent(std::move(behaviour));
        co_await Pause();
    }
}

// Old files store token, name and value per field, up to kEndOfFields. Newer ones store the
// behaviour's name, its flag and a count first, then name, token and value per field.
void TemplateLoader::ReadBehaviour(BehaviourInst& behaviour) {
    const bool isOld = m_version < kNamedBehaviours;
    const std::string type = m_stream->ReadString();
    behaviour.behaviourType = FindClass(type);
    int left = 0;
    if (!isOld) {
        behaviour.name = m_stream->ReadString();
        behaviour.enabled = m_stream->ReadBool();
        left = m_stream->ReadInt();
    }
    std::string field;
    // The count matters for newer files alone; old ones leave by the return below.
    for (; isOld || left > 0; --left) {
        if (!isOld) field = m_stream->ReadString();
        const int token = m_stream->ReadInt();
        if (isOld && token == kEndOfFields) return;
        if (isOld) field = m_stream->ReadString();

        std::optional<Value> value;
        // A list has its count and then bare values, without a token for each. For example 533 and
        // a count of 3 are followed by three ints.
        if (const int element = ElementToken(token)) {
            Value::List list;
            for (int more = ReadCount(TypedValue::SmallestSize(element)); more > 0; --more)
                list.push_back(*TypedValue::Read(*m_stream, element));
            value = std::move(list);
        } else if (token != TypedValue::kRect) {
            value = TypedValue::Read(*m_stream, token);
        }
        // Reached with no value for a kRect, or for a token that TypedValue::Read gives nothing
        // for. The size of such a field isn't known, so reading can't go on behind it.
        if (!value) throw BadTemplate("读取反射脚本kq错误");
        // Comes after the value was read: even when the class is missing, its fields must be
        // consumed to reach the next component.
        if (!behaviour.behaviourType) continue;
        if (behaviour.behaviourType->FindField(field))
            behaviour.fields.emplace_back(std::move(field), std::move(*value));
        else
            engine::Log::Warning(type + " has no field " + field);
    }
}

void TemplateLoader::ReadEffectBehaviour() {
    // The kind stands in front of the component's id, unlike in ReadConstructor, where the token
    // itself tells the kind.
    std::shared_ptr<BehaviourDescConstructor> constructor = ComponentConstructors::CreateBehaviour(m_stream->ReadInt());
    if (!constructor) throw BadTemplate("");
    constructor->componentId = m_stream->ReadInt();
    // Older files have one more number here, which is read and dropped.
    if (m_version < kPlainEffects) m_stream->ReadInt();
    ReadBehaviour(constructor->description);
    ReadCustomData(*constructor, "读取自定kq数据失败", "读取自定义数kq据失败");
    AddComponent(std::move(constructor));
}

void TemplateLoader::ReadConstructor(int token) {
    std::shared_ptr<ComponentConstructor> constructor = ComponentConstructors::Create(token);
    if (!constructor) FailAtToken(token);
    constructor->componentId = m_stream->ReadInt();
    // Before the custom data, so the constructor has the mesh getter by the time it reads.
    constructor->Init(getMesh_);
    ReadCustomData(*constructor, "读取自定义数据失败", "读取自定义数据失败");
    AddComponent(std::move(constructor));
}

// The two texts tell in the log which half failed; either failure makes the template invalid.
void TemplateLoader::ReadCustomData(ComponentConstructor& constructor, const char* readFailure,
                                    const char* bindFailure) {
    core::QelmarStream block = m_stream->ReadSubStream();
    if (!constructor.ReadCustomData(block)) throw BadTemplate(readFailure);
    // Where a derived loader turns BindsAtOnce off, binding is left out here. Otherwise the
    // related resources must have been added before parsing started.
    if (BindsAtOnce() && !constructor.BindRelatedResources(relatedResources_)) throw BadTemplate(bindFailure);
}

}  // namespace resource
