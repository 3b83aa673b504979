/*
 * Builds a hidden tree of nodes from template data in timed steps, then clones it for each
 * instance asked for. BuildTemplateStep makes the nodes, links them, picks the root and makes the
 * components, registering them by number in a shared context. Survey walks the finished tree once
 * and notes its layout as a flat list of places; FillCopy replays that list on a clone to find the
 * clone's own objects. So MakeInstance may only be called between the end of the building and
 * Destroy.
 */
#include "resource/template/TemplatePrototype.h"

#include <algorithm>

#include "core/text/RuntimeUtil.h"
#include "engine/bundle/AssetBundle.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Node.h"
#include "resource/kinds/BoneLoader.h"
#include "resource/template/ReferenceConstructors.h"
#include "resource/template/TemplateInsts.h"

namespace resource {

using core::CameraLayer;
using engine::Component;
using engine::Node;
using engine::Transform;

// Shares the data, the context and the number map with the entry; only the list of places is made
// anew. The entry's root must already be set, as Survey starts from it at once.
TemplatePrototype::TemplatePrototype(std::string name, const UIDataEntry& built)
    : name_(std::move(name)),
      data_(built.templateData),
      context_(built.context),
      instanceIds_(built.instanceIdMap),
      isBuilt_(true) {
    Survey(context_->root->GetTransform(), -1, 0);
}

UIDataEntry TemplatePrototype::Entry() const {
    UIDataEntry entry;
    entry.context = context_;
    entry.instanceIdMap = instanceIds_;
    entry.templateData = data_;
    return entry;
}

// ---- Building ----

bool TemplatePrototype::BuildTemplateStep(double start, float budget) {
    start_ = start;
    budget_ = budget;
    itemsDone_ = 0;
    // The links wait until all nodes are registered, so a parent may come later in the list than
    // its child. A step that runs out of time here goes on from the saved positions in the next
    // call.
    if (!Work(data_->nodes, nextNode_, NodesPerStep, [&](const NodeInst& node) { MakeNode(node); }) ||
        !Work(data_->nodes, nextLink_, ItemsPerStep, [&](const NodeInst& node) { node.AttachToParent(*context_); }))
        return false;
    if (!context_->root) {
        auto* root = context_->Find<Transform>(data_->rootId);
        if (!root) throw engine::DataError("the template has no root");
        context_->root = &root->GetNode();
        // Inactive before the first component is made, so that none of them wakes in the template.
        context_->root->SetActive(false);
    }
    if (!Work(data_->components, nextComponent_, 0, [&](ComponentInst& component) { MakeComponent(component); }))
        return false;
    if (places_.empty()) Survey(context_->root->GetTransform(), -1, 0);
    return isBuilt_ = true;
}

template <class List, class Make>
bool TemplatePrototype::Work(const List& list, std::size_t& next, int itemsAtLeast, Make make) {
    // The time is checked after an item, so a call with items left handles at least one even if
    // the budget is spent. itemsDone_ runs on across the lists of a step: after 12 nodes, the
    // clock is first read at the 18th link, where the count reaches 30. False can also follow the
    // last item; the next call then finds the list finished.
    while (next < list.size()) {
        make(*list[next++]);
        if (++itemsDone_ >= itemsAtLeast && core::RuntimeUtil::RealTimer() - start_ > budget_) return false;
    }
    return true;
}

void TemplatePrototype::Register(int id, const engine::Object* object) {
    context_->objects[id] = object;
    (*instanceIds_)[object->GetInstanceID()] = id;
}

void TemplatePrototype::MakeNode(const NodeInst& description) {
    auto* node = engine::Create<Node>();
    Register(description.objectId, node);
    // Nodes are parked under the common template root until they are linked. Destroy looks
    // separately for those that never were.
    node->GetTransform().SetParent(&engine::TemplateRoot(), false);
    Register(description.transformId, &description.Instantiate(*node, CameraLayer::eCL_Default));
    if (data_->boneTree && description.transformId == data_->boneRootId)
        context_->boneTable = data_->boneTree->Instantiate(*node);
}

void TemplatePrototype::MakeComponent(ComponentInst& description) {
    auto* transform = context_->Find<Transform>(description.nodeId);
    if (!transform) throw engine::DataError("a component has no node");
    if (Component* made = description.Instantiate(transform->GetNode(), CameraLayer::eCL_Default, *context_))
        Register(description.componentId, made);
}

void TemplatePrototype::Destroy() {
    engine::DestroyImmediate(context_->root);
    // What hadn't found its place in the tree.
    for (const auto& [id, object] : context_->objects)
        if (object && object.Peek()->GetType().Is(engine::TypeOf<Node>())) engine::DestroyImmediate(object);
    isBuilt_ = false;
}

// ---- What copies look like ----

void TemplatePrototype::Survey(const Transform& transform, int parent, int child) {
    auto idOf = [&](const engine::Object& object) {
        auto found = instanceIds_->find(object.GetInstanceID());
        return found == instanceIds_->end() ? -1 : found->second;
    };
    Place place{parent, child, idOf(transform), idOf(transform.GetNode())};
    // The flag is inherited: the bone root has it, and what stands below gets it from the parent's
    // place, which is already in the list.
    place.isBone = context_->boneTable && (place.transformId == data_->boneRootId ||
                                           (parent >= 0 && places_[static_cast<std::size_t>(parent)].isBone));
    if (place.isBone) {
        const std::vector<int>& bones = context_->boneTable->instanceIds;
        auto bone = std::ranges::find(bones, transform.GetInstanceID());
        // A transform whose id is third in the table gets 2, and FillCopy puts the copy's
        // transform into slot 2. Others below the bones keep -1.
        if (bone != bones.end()) place.boneIndex = static_cast<int>(bone - bones.begin());
    }
    auto descriptions = data_->componentsByNode.find(place.transformId);
    if (descriptions != data_->componentsByNode.end()) {
        for (const std::shared_ptr<ComponentInst>& description : descriptions->second) {
            auto* component = context_->Find<Component>(description->componentId);
            auto own = std::ranges::find(transform.GetNode().Components(), component);
            if (own == transform.GetNode().Components().end()) continue;
            place.parts.push_back({static_cast<std::size_t>(own - transform.GetNode().Components().begin()),
                                   description->componentId, description->GooCompType()});
        }
    } else if (!place.isBone) {
        engine::Log::Error(name_ + "资源在组装节点" + std::to_string(place.transformId) + "信息的时候找不kq到组件数据");
    }
    // The children get this index as their parent. For a root with children A and B, and C below
    // A, the places are root (-1, 0), A (0, 0), C (1, 0) and B (0, 1).
    const int own = static_cast<int>(places_.size());
    places_.push_back(std::move(place));
    for (int i = 0; i < transform.ChildCount(); ++i) Survey(*transform.Child(i), own, i);
}

// ---- Copies ----

Node& TemplatePrototype::MakeInstance(CameraLayer layer) const {
    // Destroys the unfinished copy if a later step throws. The exchange at the end empties the
    // guard, which hands the copy to the caller.
    struct Guard {
        ~Guard() {
            if (node) engine::DestroyImmediate(node);
        }
        Node* node;
    } copy{context_->root->Clone()};
    InstantiateContext context;
    TemplateInstance instance;
    context.root = instance.root = copy.node;
    FillCopy(context, layer, instance);
    for (const std::shared_ptr<ComponentInst>& component : data_->components) component->PostInstantiate(context);

    auto attach = [&](const auto& references) {
        for (const auto& reference : references)
            if (Node* attached = reference->Attach(context, layer)) instance.attached.push_back(attached);
    };
    if (data_->boneRootId != -1) attach(data_->boneReferences);
    attach(data_->nodeReferences);
    TemplateInstance::OnMade(instance);
    return *std::exchange(copy.node, nullptr);
}

void TemplatePrototype::FillCopy(InstantiateContext& context, CameraLayer layer, TemplateInstance& instance) const {
    context.objects.reserve(context_->objects.size());
    if (context_->boneTable) {
        context.boneTable = std::make_shared<BoneTable>();
        context.boneTable->transforms.resize(context_->boneTable->transforms.size());
        if (!data_->boneReferences.empty()) context.boneTable->paths = context_->boneTable->paths;
    }
    std::vector<Transform*> transforms;
    transforms.reserve(places_.size());
    // Parents come first, so the parent's transform is already in the list at the same index as
    // its place. Children and components are found by position alone, so the prototype's tree must
    // not change after Survey, or the copies' objects get the wrong numbers.
    for (const Place& place : places_) {
        Transform* transform = place.parent < 0
                                   ? &context.root->GetTransform()
                                   : transforms[static_cast<std::size_t>(place.parent)]->Child(place.child);
        transforms.push_back(transform);
        Node& node = transform->GetNode();
        node.layer = static_cast<int>(layer);
        if (place.transformId != -1) context.objects[place.transformId] = transform;
        if (place.objectId != -1) context.objects[place.objectId] = &node;
        if (place.isBone) instance.bones.push_back(transform);
        if (place.boneIndex >= 0) context.boneTable->transforms[static_cast<std::size_t>(place.boneIndex)] = transform;
        // Both numbers can be -1 for none. Without the first test, a node without a number would
        // pass for the bone root.
        if (place.transformId != -1 && place.transformId == data_->boneRootId) context.attachRoot = transform;
        for (const Place::Part& part : place.parts) {
            Component* component = node.Components()[part.place];
            context.objects[part.id] = component;
            instance.hasAnimation |= part.kind == NodeComponentType::eAnimation;
            // Sprites have no kind of their own, and can be hidden and coloured all the same.
            const bool isPart = part.kind != NodeComponentType::eUnsupportComponent ||
                                component->GetType().Is(engine::TypeOf<engine::SpriteRenderer>());
            if (!place.isBone && isPart) instance.parts.push_back({&node, part.kind, component});
        }
    }
}

}  // namespace resource
