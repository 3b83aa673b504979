/*
 * Sorts the nodes below an effect into groups of childless siblings and into "lod" nodes by level,
 * then switches them by the shared settings. CollectLod does the sorting and ends in ApplyLod,
 * which can run again alone when just the level changes. The order inside a group matters, because
 * ApplyToGroup mostly cuts off its end. While the effect is inactive ApplyLod does nothing but set
 * needsUpdate_, and OnEnable catches up. s_collectors holds plain pointers, so OnDestroy has to
 * take each one out.
 */
#include "render/lod/EffectLODCollectExt.h"

#include <algorithm>
#include <string_view>
#include <unordered_map>

#include "engine/particles/ParticleSystem.h"
#include "engine/render/MeshRenderer.h"
#include "engine/strings/Convert.h"

namespace render {

using engine::Node;
using engine::Transform;
using NodeHandle = engine::Handle<Node>;

ENGINE_DEFINE(EffectLODCollectExt, engine::Component, "Tessark.CommonSystem.Proxy.Component.EffectLODCollectExt") {
    type.Stored("IgnoreLod", &EffectLODCollectExt::ignoreLod_);
}

namespace {

std::vector<EffectLODCollectExt*> s_collectors;  // that have sorted their effect

bool IsLevel(std::string_view name) {
    return name.starts_with("lod");
}
std::size_t LevelOf(std::string_view name) {
    // One digit counts: "lod3_fire" gives 3 and "lod12" gives 1, while "lod", "lod9" and "lodx"
    // give 0.
    return name.size() > 3 && name[3] >= '1' && name[3] <= '6' ? static_cast<std::size_t>(name[3] - '0') : 0;
}

bool HasLodContent(const Transform& transform) {
    // A rough test that also counts children with children of their own, which CollectNode puts
    // into no group. With MinShowNum at 1, three children are enough.
    return transform.ChildCount() > EffectLODCollectExt::MinShowNum + 1 ||
           std::ranges::any_of(transform.Children(), [](const Transform* child) {
               return IsLevel(child->GetNode().name) || HasLodContent(*child);
           });
}

bool IsEffect(const Node& node) {
    return node.name.starts_with("pre_eff");
}
/// Bones and skins: of a figure all of them stay.
bool IsOfBody(const NodeHandle& node) {
    // A node with a renderer belongs to the body if that is a skinned one; a node without any
    // renderer does unless it has a particle system. Plain meshes and particles can thus still be
    // thinned out.
    const auto* renderer = node->GetComponent<engine::Renderer>();
    return renderer ? renderer->GetType().Is(engine::TypeOf<engine::SkinnedMeshRenderer>())
                    : !node->GetComponent<engine::ParticleSystem>();
}

/// About the area that it covers, in ten-thousandths.
int SizeOf(const Node& node) {
    const engine::Vector3 scale = node.GetTransform().LossyScale();
    float area = 0;
    if (const auto* filter = node.GetComponent<engine::MeshFilter>(); filter && filter->SharedMesh()) {
        const engine::Vector3 size = filter->SharedMesh()->bounds.Size();
        // Half the surface of the mesh's bounding box. A flat 0.5 by 0.5 mesh at scale 1 gives
        // 0.25, and so a size of 2500.
        area = size.x * size.y + size.x * size.z + size.y * size.z;
    }
    const int covered = engine::Saturate<int>(area * scale.x * scale.y * 10000);
    // Particles are asked where the mesh yields 0, which includes nodes without a mesh.
    const auto* particles = covered ? nullptr : node.GetComponent<engine::ParticleSystem>();
    if (!particles) return covered;
    const float size = particles->main.startSize.Multiplier();
    return engine::Saturate<int>(size * size * scale.x * scale.y * 10000);
}

/// Every second place from the front on, until one already stands at its place.
void SpreadMerged(std::vector<NodeHandle>& group) {
    // The next merged node goes to place "to", and the rotation keeps the others in order. From a,
    // b, merger1, merger2 the first step makes merger1, a, b, merger2, and the second merger1, a,
    // merger2, b.
    std::size_t to = 0;
    for (std::size_t i = 0; i < group.size() && to <= i; ++i) {
        if (!group[i]->name.starts_with("merger")) continue;
        std::rotate(group.begin() + static_cast<std::ptrdiff_t>(to), group.begin() + static_cast<std::ptrdiff_t>(i),
                    group.begin() + static_cast<std::ptrdiff_t>(i) + 1);
        to += 2;
    }
}

void SortByName(std::vector<NodeHandle>& group) {
    if (EffectLODCollectExt::BoundSortType == 1)
        std::ranges::stable_sort(group, {}, [](const NodeHandle& node) -> const std::string& { return node->name; });
    else if (EffectLODCollectExt::BoundSortType == 2)
        SpreadMerged(group);
}

void SortBySize(std::vector<NodeHandle>& group) {
    // The sign turns the order round while nodes of equal size still keep their sequence. Keys
    // have 64 bits, so negating the smallest int can't overflow.
    const int sign = EffectLODCollectExt::BoundSortType == 2 ? -1 : 1;
    std::vector<std::pair<std::int64_t, NodeHandle>> sized;
    for (const NodeHandle& node : group) sized.emplace_back(std::int64_t{sign} * SizeOf(*node), node);
    std::ranges::stable_sort(sized, {}, [](const auto& entry) { return entry.first; });
    std::ranges::transform(sized, group.begin(), [](const auto& entry) { return entry.second; });
}

/// By the sum of both places.
void SortByBoth(std::vector<NodeHandle>& group) {
    SortByName(group);
    std::vector<NodeHandle> bySize = group;
    SortBySize(bySize);
    // With A, B, C by name and C, A, B by size, the sums are A 0+1, B 1+2 and C 2+0, so the result
    // is A, C, B. Equal sums keep the order by name.
    std::unordered_map<const engine::Object*, std::size_t> rank;
    for (std::size_t i = 0; i < group.size(); ++i) {
        rank[group[i].Peek()] += i;
        rank[bySize[i].Peek()] += i;
    }
    std::ranges::stable_sort(group, {}, [&](const NodeHandle& node) { return rank[node.Peek()]; });
}

float AtLevel(const std::vector<float>& values, float beyond) {
    const int level = EffectLODCollectExt::LodLv;
    // A negative level also gets the value for levels beyond the table.
    return level >= 0 && level < std::ssize(values) ? values[static_cast<std::size_t>(level)] : beyond;
}

}  // namespace

void EffectLODCollectExt::AttachLodCollectors(Node& root) {
    if (IsEffect(root)) {
        // The search ends at the first effect on each path, so effects nested in it are left to
        // its collector. A root that already has a collector gets no second one.
        if (HasLodContent(root.GetTransform())) root.GetOrAddComponent<EffectLODCollectExt>();
        return;
    }
    for (const Transform* child : root.GetTransform().Children()) AttachLodCollectors(child->GetNode());
}

void EffectLODCollectExt::SetEffectLOD(int level) {
    LodLv = level;
    for (EffectLODCollectExt* collector : std::vector(s_collectors)) collector->ApplyLod();
}

void EffectLODCollectExt::RecollectEffectLOD() {
    // Order and membership of the groups are fixed in CollectLod, so a new LodType, BoundSortType
    // or MinShowNum takes full effect only through this, not through SetEffectLOD.
    for (EffectLODCollectExt* collector : std::vector(s_collectors)) collector->CollectLod();
}

void EffectLODCollectExt::SetIgnoreLod(bool ignore) {
    if (std::exchange(ignoreLod_, ignore) != ignore) ApplyLod();
}

void EffectLODCollectExt::Start() {
    s_collectors.push_back(this);
    CollectLod();
}

void EffectLODCollectExt::OnEnable() {
    // One that was kept to be used again comes with all its parts on.
    if (needsUpdate_ || isThinned_) ApplyLod();
}

void EffectLODCollectExt::OnDestroy() {
    std::erase(s_collectors, this);
}

void EffectLODCollectExt::CollectLod() {
    // What a group has hidden would stay so if the group is no more.
    for (const Group& group : groups_) Show(group, true);
    groups_.clear();
    levels_ = {};
    CollectNode(GetTransform());
    // Applies where the collector sits on something not named as an effect that has a skinned mesh
    // below it. It comes before the size test, so that test counts just the nodes that may be
    // hidden.
    if (!IsEffect(GetNode()) && GetNode().GetComponentInChildren<engine::SkinnedMeshRenderer>(true))
        for (Group& group : groups_) std::erase_if(group, IsOfBody);
    std::erase_if(groups_, [](const Group& group) { return std::ssize(group) <= MinShowNum + 1; });
    ApplyLod();
}

void EffectLODCollectExt::CollectNode(Transform& transform) {
    Node& node = transform.GetNode();
    if (IsLevel(node.name)) {
        // Taken as a whole, without a look at what is below, so its children join no group and
        // follow their parent.
        levels_[LevelOf(node.name)].push_back(&node);
        return;
    }
    Group leaves;
    for (Transform* child : transform.Children()) {
        if (child->ChildCount() > 0)
            CollectNode(*child);
        else
            leaves.push_back(&child->GetNode());
    }
    if (leaves.empty()) return;
    if (LodType == 1) SortByName(leaves);
    // Type 4 needs the order too: the first MinShowNum nodes stay on even if they exceed the
    // limit.
    if (LodType == 2 || LodType == 4) SortBySize(leaves);
    if (LodType == 3) SortByBoth(leaves);
    groups_.push_back(std::move(leaves));
}

void EffectLODCollectExt::Show(const Group& nodes, bool shown) {
    for (const NodeHandle& node : nodes)
        if (node) node->SetActive(shown);
    // Raised here and not lowered; ApplyLod clears it before each full pass.
    isThinned_ |= !shown && !nodes.empty();
}

void EffectLODCollectExt::ApplyLod() {
    // Remembered for OnEnable, which applies the level that holds by then.
    needsUpdate_ = !GetNode().ActiveInHierarchy();
    if (needsUpdate_) return;
    isThinned_ = false;
    const bool all = !LodEnable || ignoreLod_;
    for (const Group& group : groups_) all ? Show(group, true) : ApplyToGroup(group);
    // At LodLv 2 the nodes of levels 0, 1 and 2 show, and those of 3 to 6 are off.
    for (std::size_t level = 0; level < levels_.size(); ++level)
        Show(levels_[level], all || LodLv >= static_cast<int>(level));
}

void EffectLODCollectExt::ApplyToGroup(const Group& group) {
    const float limit = AtLevel(LodBoundLimitConfig, 0);
    // A share of 0.35 of ten nodes is 3.5, so places 0 to 3 pass the comparison below and four
    // nodes show. As place 0 passes even a share of 0, the first one stays.
    const float shown = AtLevel(LodShowNumConfig, 1) * static_cast<float>(group.size());
    for (std::size_t i = 0; i < group.size(); ++i) {
        if (!group[i]) continue;
        // The size is measured anew on each pass, so it follows the node's present scale.
        const bool fits = LodType == 4 ? limit == 0 || limit >= static_cast<float>(SizeOf(*group[i]))
                                       : shown >= static_cast<float>(i);
        const bool isShown = fits || static_cast<int>(i) < MinShowNum;
        group[i]->SetActive(isShown);
        isThinned_ |= !isShown;
    }
}

}  // namespace render
