/*
 * Keeps a table of the parts of a displayed object and passes changes of look, visibility and
 * motion on to them. BuildNodes fills the table by walking the tree, Attach by reading a
 * template's prepared list; CompactNodes then moves a renderer and other parts up into the root
 * record _op. Later calls pick one record with Choose or reach them all through ForEachNode or
 * ChangeAll, and many return early while _op has no renderer. Visibility, mask and shadows are
 * stored first and reach renderers, effects and the options in _nextOri through ApplyVisibility.
 */
#include "render/option/GameObjectOption.h"

#include <algorithm>
#include <bitset>
#include <span>
#include <unordered_set>
#include <utility>

#include "core/config/GameConfig.h"
#include "core/config/ScreenConfig.h"
#include "core/enums/GameTypes.h"
#include "core/enums/ObjectTypes.h"
#include "core/service/RenderObjectVisiableMask.h"
#include "engine/log/Log.h"
#include "engine/motion/Animation.h"
#include "engine/motion/Animator.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Collider2D.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Node.h"
#include "render/graph/MeshWrapper.h"
#include "render/option/CustomAnimationController.h"
#include "render/option/GameObjectOption2D.h"
#include "render/option/ShownWithObject.h"
#include "render/picking/PickShape.h"
#include "resource/template/TemplateInstance.h"

namespace render {

using core::GameConfig;
using engine::Handle;
using engine::PropertyId;
using engine::Renderer;
using engine::Transform;

ENGINE_DEFINE(GameObjectOption, core::QelmarBehaviour, "Tessark.CommonSystem.Proxy.Component.GameObjectOption") {}

namespace {

// Lists go back and forth between options, so that a new one needs no memory.
template <class T>
auto TakeList() {
    // Never deleted, so that a list given back while the program ends still finds its cache.
    static core::VectorCache<T>& lists = *new core::VectorCache<T>;
    return lists.AttainList(128);
}

// Moves the value out and leaves an empty one behind, so that a part never stands in two records.
template <class T>
T Exchanged(T& value) {
    return std::exchange(value, T());
}

/// The transform comes first, and isn't among them.
auto PartsOf(const engine::Node& node) {
    // Needs a node with at least one component, since subspan(1) of an empty span is undefined.
    return std::span(node.Components()).subspan(1);
}

}  // namespace

GameObjectOption::GameObjectOption()
    : _op(GameObjectOptionNode::Take("_root", this)),
      _child(TakeList<GameObjectOptionNodePtr>()),
      bones_(TakeList<Handle<Transform>>()) {
    // In a constructor the call reaches this class's own GetTypeCode, even when a subclass is
    // being made. A subclass with another code has to set typevalue_ again itself.
    typevalue_ = GetTypeCode();
}
GameObjectOption::~GameObjectOption() = default;

int GameObjectOption::GetTypeCode() const {
    return static_cast<int>(core::InnerBehaviourType::eGameObjectOption);
}

// Empties the lists and ends the root record first; the base class comes last, while nothing here
// refers to other nodes any more.
void GameObjectOption::OnDestroy() {
    _next.clear();
    _nextOri.clear();
    bones_->clear();
    _child->clear();
    _op->Destroy();
    QelmarBehaviour::OnDestroy();
}

// Works on the records and flags only. Renderers show the new state after the next
// ApplyVisibility, and _nextOri stays, since Attach filled it with the copies that belong to the
// template.
void GameObjectOption::ResetState() {
    ForEachNode([](GameObjectOptionNode& node) {
        node.SetMtrl({});
        // Added once more after its material was dropped, so that the record takes the renderer up
        // anew.
        if (node.renderer) node.AddPart(*node.renderer);
        node.tintColor = {0, 0, 0, 1};
        node.solidShader = {};
        node.ROVMask = 0;
    });
    _op->pickShape = nullptr;
    _next.clear();
    SetIsRoot(true);
    isVisible_ = true;
    castsShadow_ = receivesShadow_ = needsPickShape_ = isGray_ = isDistorted_ = isOutlined_ = false;
    _bImportRenderObject = _bImportAnimator = false;
    extra = extra1 = extra2 = {};
}

void GameObjectOption::CloneTo(QelmarBehaviour* target) const {
    // The cast to a reference throws std::bad_cast when the target is of another class.
    auto& other = dynamic_cast<GameObjectOption&>(*target);
    other._bImportRenderObject = _bImportRenderObject;
    other._bChildOrderImportant = _bChildOrderImportant;
    other.restartsWhenShown_ = restartsWhenShown_;
    other.isBare_ = isBare_;
    other._bNeedCull = _bNeedCull;
    other.isDistorted_ = isDistorted_;
    other.isGray_ = isGray_;
    other.isOutlined_ = isOutlined_;
    other.extra = extra;
    other.extra1 = extra1;
    other.extra2 = extra2;
    for (const GameObjectOptionNodePtr& node : *_child) {
        // The old record goes first. Otherwise RegisterNode would put the copy behind it as a
        // namesake, and FindNode would still give the old one.
        other.RemoveNode(node->nodeName);
        node->CopyTo(&other.AddNode(node->nodeName));
    }
}

// ---- The table ----

GameObjectOptionNode& GameObjectOption::AddNode(std::string_view nodeName) {
    GameObjectOptionNodePtr record = GameObjectOptionNode::Take({}, this);
    // Taken before the pointer is moved away. It stays good because the record itself doesn't
    // move, only its owner changes.
    GameObjectOptionNode& added = *record;
    RegisterNode(nodeName, std::move(record));
    return added;
}

// Keeps the rule that _child has one entry for each name. With three nodes called "arm", the first
// stands in the table and the other two in its sameName list, in the order in which they came.
// Code that walks only _child therefore misses the namesakes unless it goes through ForEach.
void GameObjectOption::RegisterNode(std::string_view nodeName, GameObjectOptionNodePtr record) {
    record->nodeName = nodeName;
    if (GameObjectOptionNode* first = FindNode(nodeName))
        first->sameName.push_back(std::move(record));
    else
        _child->push_back(std::move(record));
}

GameObjectOptionNode* GameObjectOption::FindNode(std::string_view nodeName) const {
    for (const GameObjectOptionNodePtr& node : *_child)
        if (node->nodeName == nodeName) return node.get();
    return nullptr;
}

// The record keeps its sameName list, so all namesakes leave the table with it.
GameObjectOptionNodePtr GameObjectOption::RemoveNode(std::string_view nodeName) {
    const auto found =
        std::ranges::find_if(*_child, [&](const GameObjectOptionNodePtr& node) { return node->nodeName == nodeName; });
    if (found == _child->end()) return nullptr;
    GameObjectOptionNodePtr node = std::move(*found);
    _child->erase(found);
    return node;
}

// The root record wins: a table entry that is also called _rootName can't be reached this way,
// only through FindNode. Null means an unknown name, which callers have to check.
GameObjectOptionNode* GameObjectOption::Choose(std::string_view nodeName) const {
    return nodeName.empty() || nodeName == _rootName ? _op.get() : FindNode(nodeName);
}

// Visits namesakes itself, so it is meant for changes to a single record. ChangeAll, in contrast,
// calls each entry once and relies on the record's method to reach its namesakes.
template <class F>
void GameObjectOption::ForEachNode(F&& change) const {
    _op->ForEach(change);
    for (const GameObjectOptionNodePtr& node : *_child) node->ForEach(change);
}

template <class R, class... P, class... A>
void GameObjectOption::ChangeAll(R (GameObjectOptionNode::*change)(P...), const A&... values) {
    (_op.get()->*change)(values...);
    for (const GameObjectOptionNodePtr& node : *_child) (node.get()->*change)(values...);
}

// Replaces whatever animation the root record has, while CompactNodes only fills a gap. Looks at
// the first node of each name, and leaves the root as it is when none has an animation.
bool GameObjectOption::MoveFirstAnimationToRoot() {
    for (const GameObjectOptionNodePtr& node : *_child) {
        if (!node->animation) continue;
        _op->animation = Exchanged(node->animation);
        return true;
    }
    return false;
}

// ---- Building ----

void GameObjectOption::BuildNodes(Transform& transform, bool isRoot) {
    if (isRoot) SetIsRoot(true);
    Import(transform, isRoot);
    if (isRoot) CheckBones();
}

// Goes through the tree depth first, parents before children, which gives the table and the bones
// their order. A first pass over the components decides what the node is; only then is a record
// made, so nodes that show nothing leave none behind.
void GameObjectOption::Import(Transform& transform, bool isRoot) {
    engine::Node& node = transform.GetNode();
    const auto parts = PartsOf(node);
    bool isShown = false;
    for (engine::Component* component : parts) {
        const engine::Type& type = component->GetType();
        // The check against this keeps an option from taking over itself when its own node is
        // imported. The return also skips the children, because the other option's table already
        // has them.
        if (type.Is(engine::TypeOf<GameObjectOption>()) && component != this)
            return TakeOver(static_cast<GameObjectOption&>(*component));
        isShown |= type.Is(engine::TypeOf<Renderer>()) || type.Is(engine::TypeOf<engine::Animation>()) ||
                   type.Is(engine::TypeOf<engine::Animator>()) || type.Is(engine::TypeOf<engine::Collider2D>());
    }
    if (isShown) {
        GameObjectOptionNode& record = isRoot ? *_op : AddNode(node.name);
        for (engine::Component* component : parts) record.AddPart(*component);
        if (isRoot) _ctrl = record.controller;
        if (record.mesh) ++_MeshNums;
        _bHasAnyAnimation |= record.animation || record.animator;
    } else if (isRoot_) {
        // Asks the member and not the parameter, which is false for all nodes below the first. An
        // option that is no root collects no bones.
        AddBone(transform);
    }
    for (Transform* child : transform.Children()) Import(*child, false);
}

// Copies the parts, so the lower option keeps its own records and can still be used by itself. Its
// root record enters this table under the name of the node that lent it its renderer, or else
// under the option's own name. Namesakes are added one by one, and AddNode groups them again with
// those already here.
void GameObjectOption::TakeOver(GameObjectOption& below) {
    below.SetIsRoot(false);
    auto add = [this](std::string_view nodeName, const GameObjectOptionNode& from) {
        GameObjectOptionNode& node = AddNode(nodeName);
        node.CopyParts(from);
    };
    add(below._rootName.empty() ? below.Name() : below._rootName, *below._op);
    for (const GameObjectOptionNodePtr& node : *below._child)
        node->ForEach([&](const GameObjectOptionNode& same) { add(same.nodeName, same); });
}

const std::vector<Handle<Transform>>& GameObjectOption::Bones() const {
    return *bones_;
}

void GameObjectOption::AddBone(Transform& bone) {
    bones_->push_back(&bone);
}

// The first bone of a name wins, in the order of the list. Handles whose transform is gone are
// passed over.
Transform* GameObjectOption::FindBone(std::string_view name) const {
    for (const Handle<Transform>& bone : *bones_)
        if (const Transform* transform = bone.Get(); transform && transform->Name() == name) return bone.Get();
    return nullptr;
}

// Only logs bones that share a name, as FindBone can't reach the later ones. The bits save
// comparing each bone with all before it: an unset bit proves that the name is new, and a set one
// may be just a collision, so the names are compared then.
void GameObjectOption::CheckBones() const {
    std::bitset<4096> marks;  // of names: only a few that differ have the same
    for (auto bone = bones_->begin(); bone != bones_->end(); ++bone) {
        const std::string& name = (*bone)->GetNode().name;
        // A proxy for the bit and not a copy of it, so the assignment at the end of the loop
        // changes marks.
        auto mark = marks[std::hash<std::string_view>()(name) % marks.size()];
        const auto isNamesake = [&](const Handle<Transform>& other) { return other->GetNode().name == name; };
        if (mark && std::any_of(bones_->begin(), bone, isNamesake))
            engine::Log::Error("重复的 bone " + name + " in " + Name());
        mark = true;
    }
}

void GameObjectOption::TakeLook(bool (*fits)(const Renderer&)) {
    if (_op->renderer && fits(*_op->renderer)) return;
    GameObjectOptionNode* lender = nullptr;
    for (const GameObjectOptionNodePtr& node : *_child)
        node->ForEach([&](GameObjectOptionNode& each) {
            // ForEach can't be left early, so the test of lender keeps the first match from being
            // overwritten.
            if (!lender && each.renderer && fits(*each.renderer)) lender = &each;
        });
    if (!lender) return;
    // The root's present look gets a record of its own before the lender's look replaces it, or it
    // would be lost. The new entry may make the table grow, but lender points to a record and not
    // into the list, so it stays good.
    if (_op->renderer) AddNode(_op->renderer->Name()).MoveLookFrom(*_op);
    _op->MoveLookFrom(*lender);
    // From now on Choose leads the lender's name to the root record, where its renderer is.
    _rootName = lender->nodeName;
}

void GameObjectOption::PutSpritesLast() {
    // Where all renderers are sprites there is no lender and nothing moves; CompactNodes then lets
    // a sprite in.
    TakeLook([](const Renderer& look) { return !look.GetType().Is(engine::TypeOf<engine::SpriteRenderer>()); });
}

// Fills gaps in the root record and never replaces what it has. Records that gave away their last
// part are dropped afterwards, so pointers from FindNode or AddNode may be dead after this call.
void GameObjectOption::CompactNodes() {
    auto moveFirst = [this](auto GameObjectOptionNode::*part) {
        for (const GameObjectOptionNodePtr& node : *_child) {
            // Checked before each node, so the search ends with the first part found. Nodes
            // without that part just swap an empty value for another.
            if (_op.get()->*part) return;
            _op.get()->*part = Exchanged(node.get()->*part);
        }
    };
    TakeLook([](const Renderer&) { return true; });
    moveFirst(&GameObjectOptionNode::particleSystem);
    moveFirst(&GameObjectOptionNode::animation);
    moveFirst(&GameObjectOptionNode::animator);
    moveFirst(&GameObjectOptionNode::controller);

    for (GameObjectOptionNodePtr& node : *_child) {
        if (!node->IsEmpty() || node->sameName.empty()) continue;
        // The next one of its name takes its place.
        std::vector<GameObjectOptionNodePtr> others = std::move(node->sameName);
        node = std::move(others.front());
        others.erase(others.begin());
        for (GameObjectOptionNodePtr& other : others) node->sameName.push_back(std::move(other));
    }
    std::erase_if(*_child,
                  [](const GameObjectOptionNodePtr& node) { return node->IsEmpty() && node->sameName.empty(); });
}

// Takes the parts from the template's list and doesn't search the tree, so it runs neither Import
// nor CheckBones.
GameObjectOption& GameObjectOption::Attach(const resource::TemplateInstance& instance) {
    engine::Node& root = *instance.root;
    auto& option = GameConfig::Is2DGame() ? *root.GetOrAddComponent<GameObjectOption2D>()
                                          : *root.GetOrAddComponent<GameObjectOption>();
    GameObjectOptionNode* record = nullptr;
    const engine::Node* recorded = nullptr;
    for (const resource::TemplateInstance::Part& part : instance.parts) {
        const engine::Node& node = *part.node;
        // A new record starts only when the node differs from that of the part before, so the list
        // has to keep the parts of one node together. Parts on nodes A, A, B give two records; A,
        // B, A would give three.
        if (recorded != &node) record = &node == &root ? option._op.get() : &option.AddNode(node.name);
        recorded = &node;
        record->AddPart(*part.component);
        if (record->controller) option._ctrl = record->controller;
        if (part.kind == resource::NodeComponentType::eMeshRenderer ||
            part.kind == resource::NodeComponentType::eSkinMeshRenderer)
            ++option._MeshNums;
    }
    for (const Handle<Transform>& bone : instance.bones) option.AddBone(*bone);
    for (const Handle<engine::Node>& attached : instance.attached)
        if (auto* below = attached->GetComponent<GameObjectOption>()) {
            below->SetIsRoot(false);
            // Unlike TakeOver, this leaves the lower option its own table. It is only linked, and
            // ApplyVisibility passes the visibility on.
            option._nextOri.push_back(below);
        }
    option._bHasAnyAnimation = instance.hasAnimation;
    option.SetIsRoot(true);
    // Has to come before CompactNodes, which takes the first renderer of whatever kind and would
    // let a sprite keep a mesh from the root record.
    option.PutSpritesLast();
    option.CompactNodes();
    return option;
}

// ---- Seeing it ----

namespace {

/// Null for what needn't be told. That goes for nearly all, and one answer holds for all of a class.
ShownWithObject* AsEffect(engine::Component& component) {
    // Remembers classes that failed the cast, so that each of them pays for dynamic_cast once.
    // This works because the answer depends on the class alone. The set has no lock and belongs to
    // the main thread.
    static std::unordered_set<const engine::Type*> s_others;
    const engine::Type& type = component.GetType();
    if (s_others.contains(&type)) return nullptr;
    auto* effect = dynamic_cast<ShownWithObject*>(&component);
    if (!effect) s_others.insert(&type);
    return effect;
}

/// Down to the next option, which tells its own.
void TellEffects(const Transform& transform, bool shown) {
    // The node where the walk starts is told even though it carries an option; only children with
    // an option are left out.
    for (engine::Component* component : PartsOf(transform.GetNode()))
        if (auto* effect = AsEffect(*component)) effect->SetObjectShown(shown);
    const auto isOption = [](const engine::Component* part) {
        return part->GetType().Is(engine::TypeOf<GameObjectOption>());
    };
    for (const Transform* child : transform.Children())
        if (std::ranges::none_of(PartsOf(child->GetNode()), isOption)) TellEffects(*child, shown);
}

}  // namespace

// Does nothing when the flag already has this value. After MarkVisible(true), SetVisible(true)
// therefore changes no renderer, and ApplyVisibility has to be called directly.
void GameObjectOption::SetVisible(bool visible) {
    if (std::exchange(isVisible_, visible) != visible) ApplyVisibility();
}

// Without a root renderer the node renderers stay as they are, yet effects and followers are still
// told. Calling it again while visible begins the animations anew if restartsWhenShown_ is set,
// even when nothing changed.
void GameObjectOption::ApplyVisibility() {
    if (restartsWhenShown_ && isVisible_) GameConfig::UseDevelop() ? RestartAnimators() : RestartAnimations();
    if (HasRootRenderer()) {
        ForEachNode([this](const GameObjectOptionNode& node) {
            if (node.renderer) ApplyRenderer(*node.renderer);
        });
    }
    TellEffects(GetTransform(), IsShown());
    // Runs over a copy, so that a change to _nextOri on the way can't break the loop. Followers
    // that are gone are skipped.
    for (const Handle<GameObjectOption>& follower : std::vector(_nextOri)) {
        if (!follower) continue;
        // Hands on only the wish to be visible. The follower's own mask still counts, so it can
        // stay hidden while this one is shown.
        follower->isVisible_ = isVisible_;
        follower->ApplyVisibility();
    }
}

// Both have to agree, the flag and the mask. Only the root record's mask is asked, and the answer
// holds for all renderers of the object.
bool GameObjectOption::IsShown() const {
    return isVisible_ && core::RenderObjectVisiableMask::IsVisible(_op->ROVMask, false);
}

void GameObjectOption::ApplyRenderer(Renderer& renderer) const {
    renderer.SetEnabled(IsShown());
    const engine::Type& type = renderer.GetType();
    // Other kinds, such as sprites, are switched on and off but keep their shadow settings.
    if (!type.Is(engine::TypeOf<engine::MeshRenderer>()) && !type.Is(engine::TypeOf<engine::SkinnedMeshRenderer>()))
        return;
    renderer.shadowCastingMode = castsShadow_;
    renderer.receiveShadows = receivesShadow_;
}

// Only stores the mask; what is seen changes with the next ApplyVisibility.
void GameObjectOption::SetROVMask(std::uint32_t mask) {
    ForEachNode([mask](GameObjectOptionNode& node) { node.ROVMask = mask; });
}

void GameObjectOption::SetSortingOrder(int order) {
    if (!HasRootRenderer()) return;
    ForEachNode([order](const GameObjectOptionNode& node) {
        if (node.renderer) node.renderer->sortingOrder = order;
    });
}

bool GameObjectOption::HasRootRenderer() const {
    return static_cast<bool>(_op->renderer);
}

// ---- Moving it ----

void GameObjectOption::Update() {
    // Clears the request as it reads it, so several requests within a frame cost one pass.
    // SetUpdateScale alone changes nothing until somebody asks for the update.
    if (!std::exchange(speedPending_, false)) return;
    ForEachNode([this](GameObjectOptionNode& node) { node.SetAnimationSpeed(updateScale_); });
}

void GameObjectOption::RestartAnimations() {
    ForEachNode([](const GameObjectOptionNode& node) {
        if (node.animation && node.animation->clip) node.animation->Play();
    });
}

void GameObjectOption::RestartAnimators() {
    if (!GameConfig::UseDevelop()) return;
    ForEachNode([](const GameObjectOptionNode& node) {
        // Ends the work on this one node only; the walk goes on with the next.
        if (!node.animator || !node.animator->IsActiveAndEnabled()) return;
        for (int layer = 0; layer < node.animator->LayerCount(); ++layer) node.animator->Play({}, layer, 0);
    });
}

void GameObjectOption::RestartControllers() {
    // Asks for the root record's controller first, so a controller that is only in the table isn't
    // restarted.
    if (!_op->controller) return;
    ForEachNode([](GameObjectOptionNode& node) { node.RestartController(); });
}

void GameObjectOption::SetControllerSpeed(float speed) {
    // Reaches the one controller in _ctrl, not those of other records.
    if (_ctrl) _ctrl->SetSpeed(speed);
}

void GameObjectOption::PlayParticles() {
    if (!HasRootRenderer()) return;
    ForEachNode([](const GameObjectOptionNode& node) {
        if (node.particleSystem) node.particleSystem->Play();
    });
}

// ---- Materials ----

void GameObjectOption::ReplaceShader(Handle<engine::Shader> shader) {
    if (!shader) return;
    ChangeAll(&GameObjectOptionNode::ReplaceShader, shader);
}

void GameObjectOption::ReplaceNodeShader(Handle<engine::Shader> shader, std::string_view nodeName) {
    GameObjectOptionNode* node = Choose(nodeName);
    if (shader && node) node->ReplaceShader(shader);
}

void GameObjectOption::RestoreShader() {
    ChangeAll(&GameObjectOptionNode::RestoreShader);
}

Handle<engine::Shader> GameObjectOption::GetShader(std::string_view nodeName) const {
    const GameObjectOptionNode* node = Choose(nodeName);
    // Only read here, through the shared material. A missing node and a node without material both
    // give null.
    const engine::Material* material = node ? node->ShareMtrl() : nullptr;
    return material ? material->GetShader() : nullptr;
}

void GameObjectOption::RestoreColor() {
    ChangeAll(&GameObjectOptionNode::RestoreColor);
}

void GameObjectOption::ResetColor() {
    ChangeAll(&GameObjectOptionNode::ResetColor);
}

void GameObjectOption::SetColorAll(engine::Color color) {
    ChangeAll(&GameObjectOptionNode::SetColor, color);
}

void GameObjectOption::SetColor(std::string_view nodeName, engine::Color color) {
    GameObjectOptionNode* node = Choose(nodeName);
    if (HasRootRenderer() && node) node->SetColor(color);
}

void GameObjectOption::Tint(float red, float green, float blue, std::string_view nodeName) {
    GameObjectOptionNode* node = Choose(nodeName);
    if (HasRootRenderer() && node) node->Tint(red, green, blue);
}

// Like SetFlash, does nothing without a root renderer, even if nodes in the table have one.
// SetColorAll and the SetProperty functions have no such check.
void GameObjectOption::SetAlpha(float alpha) {
    if (!HasRootRenderer()) return;
    ChangeAll(&GameObjectOptionNode::SetAlpha, alpha);
}

void GameObjectOption::SetFlash(float value) {
    if (!HasRootRenderer()) return;
    ChangeAll(&GameObjectOptionNode::SetFlash, value);
}

void GameObjectOption::SetPropertyColor(PropertyId id, engine::Color color) {
    ChangeAll(&GameObjectOptionNode::SetPropertyColor, id, color);
}
void GameObjectOption::SetPropertyValue(PropertyId id, float value) {
    ChangeAll(&GameObjectOptionNode::SetPropertyValue, id, value);
}
void GameObjectOption::SetPropertyVector(PropertyId id, engine::Vector4 value) {
    ChangeAll(&GameObjectOptionNode::SetPropertyVector, id, value);
}

void GameObjectOption::SetFloatAll(PropertyId id, float value) {
    // The root record's material decides for all: without it no node is changed.
    if (_op->ShareMtrl()) ForEachNode([&](GameObjectOptionNode& node) { node.SetMaterialFloat(id, value); });
}

void GameObjectOption::SetMaterialProperty(std::string_view nodeName, PropertyId id, engine::Vector4 value) {
    GameObjectOptionNode* node = Choose(nodeName);
    if (HasRootRenderer() && node) node->SetMaterialProperty(id, value);
}

void GameObjectOption::SetVector(PropertyId id, engine::Vector4 value, std::string_view nodeName) {
    if (GameObjectOptionNode* chosen = Choose(nodeName))
        chosen->ForEach([&](const GameObjectOptionNode& node) {
            // A node without a material is passed over, and its namesakes still get the value.
            if (engine::Material* material = node.Mtrl()) material->SetVector(id, value);
        });
}

void GameObjectOption::SetMaterialValue(PropertyId id, const engine::Value& value, core::ShaderPropertyType kind,
                                        std::string_view nodeName) {
    if (GameObjectOptionNode* chosen = Choose(nodeName))
        chosen->ForEach([&](GameObjectOptionNode& node) { node.SetMaterialValue(id, value, kind); });
}

engine::Value GameObjectOption::GetMaterialValue(std::string_view nodeName, PropertyId id,
                                                 core::ShaderPropertyType kind) const {
    const GameObjectOptionNode* node = Choose(nodeName);
    // An unknown name gives an empty Value.
    return node ? node->GetMaterialValue(id, kind) : engine::Value();
}

void GameObjectOption::SetTexture(int slot, Handle<engine::Texture> texture, std::string_view nodeName) {
    if (!HasRootRenderer()) return;
    const PropertyId id = core::ScreenConfig::GetTextureSlotId(slot);
    auto set = [&](GameObjectOptionNode& node) {
        if (!node.SetTexture(id, texture) && GameConfig::UseDevelop())
            engine::Log::Error(Name() + "--dot not find material so SetTexute fail!");
    };
    // There are just two cases, the root record alone or all table entries. A name that Choose
    // doesn't find isn't the root either, so it also leads to the entries.
    if (Choose(nodeName) == _op.get()) return set(*_op);
    for (const GameObjectOptionNodePtr& node : *_child) set(*node);
}

void GameObjectOption::SetTextureAll(int slot, Handle<engine::Texture> texture) {
    const PropertyId id = core::ScreenConfig::GetTextureSlotId(slot);
    ChangeAll(&GameObjectOptionNode::SetTexture, id, texture);
}

Handle<engine::Texture> GameObjectOption::TakeTexture(std::string_view nodeName, PropertyId id) {
    GameObjectOptionNode* node = Choose(nodeName);
    return HasRootRenderer() && node ? node->TakeTexture(id) : nullptr;
}

void GameObjectOption::ReplaceMaterial(std::string_view nodeName, Handle<engine::Material> material) {
    GameObjectOptionNode* chosen = Choose(nodeName);
    if (HasRootRenderer() && chosen)
        chosen->ForEach([&](GameObjectOptionNode& node) { node.ReplaceMaterial(material); });
}

// Works only with EarlyQueueMode at 1, a root renderer and a material that is in the geometry
// queue now. A material in another queue was put there for a purpose of its own and is left alone.
// The test reads the shared material, while the change goes to the one from Mtrl.
void GameObjectOption::LowerQueue(int queue) {
    const engine::Material* shared = EarlyQueueMode == 1 && HasRootRenderer() ? _op->ShareMtrl() : nullptr;
    if (shared && shared->RenderQueue() == static_cast<int>(core::RenderQueueBand::eGeometryQueue))
        _op->Mtrl()->SetRenderQueue(queue);
}

void GameObjectOption::EnableShadow(engine::Vector4 direction) {
    if (HasRootRenderer()) ForEachNode([&](GameObjectOptionNode& node) { node.EnableShadow(direction); });
}
void GameObjectOption::DisableShadow() {
    if (HasRootRenderer()) ForEachNode([](GameObjectOptionNode& node) { node.DisableShadow(); });
}

Renderer* GameObjectOption::GetRenderer(std::string_view nodeName) const {
    const GameObjectOptionNode* node = Choose(nodeName);
    return node ? node->renderer.Get() : nullptr;
}

// ---- Meshes and bounds ----

void GameObjectOption::SetMesh(std::string_view nodeName, Handle<engine::Mesh> mesh) {
    GameObjectOptionNode* chosen = Choose(nodeName);
    // Namesakes all get the same mesh handle.
    if (HasRootRenderer() && chosen) chosen->ForEach([&](GameObjectOptionNode& node) { node.SetMesh(mesh); });
}

void GameObjectOption::SetWrapperMesh(const MeshWrapper* wrapper, std::string_view nodeName) {
    SetMesh(nodeName, wrapper ? wrapper->Mesh() : nullptr);
    isBare_ = !wrapper;
}

engine::Mesh* GameObjectOption::GetRootMesh() const {
    return _op->mesh.Get();
}

// Asks twice on purpose: the root record may have taken its look from a node whose namesakes are
// still in the table. Choose hides those behind the root, so FindNode looks for them separately,
// and both results are added.
void GameObjectOption::CollectMeshes(std::string_view nodeName, std::vector<Handle<engine::Mesh>>& meshes) const {
    auto collect = [&](const GameObjectOptionNode& node) {
        if (node.mesh) meshes.push_back(node.mesh);
    };
    if (Choose(nodeName) == _op.get()) collect(*_op);
    if (GameObjectOptionNode* node = FindNode(nodeName)) node->ForEach(collect);
}

engine::Bounds GameObjectOption::GetMeshBounds() const {
    return _op->mesh ? _op->mesh->bounds : engine::Bounds();
}

engine::Bounds GameObjectOption::GetRendererBounds() const {
    return _op->renderer ? _op->renderer->GetBounds() : engine::Bounds();
}

engine::Bounds GameObjectOption::GetColliderBounds() {
    auto* collider = GetNode().GetComponent<engine::Collider>();
    // Asking may change the node: the box collider added here stays on it, and later calls find
    // it.
    return (collider ? collider : GetNode().AddComponent<engine::BoxCollider>())->GetBounds();
}

void GameObjectOption::SetMeshBounds(engine::Vector3 min, engine::Vector3 max, std::string_view nodeName) {
    if (GameObjectOptionNode* chosen = Choose(nodeName))
        chosen->ForEach([&](GameObjectOptionNode& node) { node.SetMeshBounds(min, max); });
}

int GameObjectOption::GetVertexCount() const {
    int count = 0;
    ForEachNode([&](const GameObjectOptionNode& node) { count += node.mesh ? node.mesh->VertexCount() : 0; });
    // The sum is dropped where the root has no mesh, even if other nodes have some.
    return _op->mesh ? count : 0;
}

int GameObjectOption::GetFaceEstimate() const {
    const int root = _op->mesh ? _op->mesh->VertexCount() : 0;
    // Starts below zero because the walk counts the root too, which cancels it out. With 1000
    // vertices in the root and two nodes of 400, others ends at 800.
    int others = -root;
    ForEachNode([&](const GameObjectOptionNode& node) { others += node.mesh ? node.mesh->VertexCount() : 0; });
    // The root counts half as much as the rest. For the same numbers that is (500 + 800) / 2 =
    // 650, with whole-number division at both steps.
    return (root / 2 + others) / 2;
}

// ---- Picking ----

void GameObjectOption::SetPickShape(engine::Vector3 min, engine::Vector3 max) {
    const bool isRound = GameConfig::GameType() == core::eRoundGame2D;
    // Makes a new shape when there is none or when it is of the wrong kind for the game; otherwise
    // the old one is kept and only fitted again. Whoever shares the old pointer sees the new
    // bounds in the second case only.
    if (!_op->pickShape || isRound != (dynamic_cast<PickSphere*>(_op->pickShape.get()) != nullptr)) {
        if (isRound)
            _op->pickShape = std::make_shared<PickSphere>(GetTransform());
        else
            _op->pickShape = std::make_shared<PickBox>(GetTransform());
    }
    _op->pickShape->FitBounds(min, max);
}

void GameObjectOption::ReleasePickShape() {
    // SetNeedCollider(true) keeps the shape. Setting it to false later removes nothing until this
    // is called again.
    if (!needsPickShape_) _op->pickShape = nullptr;
}

}  // namespace render
