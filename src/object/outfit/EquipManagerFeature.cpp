/*
 * Turns wishes for clothes into swapped meshes on the figure's pieces. Wish records what a piece
 * should wear; PutOn meets it at once if the cache has the clothes, otherwise Update lets IsHere
 * wait, load and check them first. PutOn swaps all pieces that want the same resource, then
 * reports to OnPartsChanged and to the callbacks. OnCreated binds the feature to the nodes and
 * bones of a model, and OnDisplayChanged lets go of them and turns what was worn into wishes for
 * the next one.
 */
#include "object/outfit/EquipManagerFeature.h"

#include <algorithm>
#include <utility>

#include "core/log/FrameworkLog.h"
#include "engine/graphics/Shader.h"
#include "engine/log/Log.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Node.h"
#include "object/outfit/EquipResCache.h"
#include "render/graph/GraphManager.h"
#include "render/option/GameObjectOption.h"
#include "render/scenery/PlayerEffectControl.h"
#include "resource/items/ResourceManager.h"

namespace object {

using core::FrameworkLog;
using render::PlayerEffectControl;
using resource::ResourceRef;

ENGINE_DEFINE(EquipManagerFeature, ObjectFeature, "Tessark.ObjectSystem.CoreObject.Features.EquipManagerFeature") {}

namespace {

constexpr int kLoadPriority = 3;

// False as well while there is no resource manager to ask.
bool IsModel(int resourceId) {
    return resource::ResourceManager::Instance &&
           resource::ResourceManager::Instance->GetResType(resourceId) == resource::ResType::eModel;
}

/// Whoever asks for refreshes of the figure draws it into a texture.
void UseRenderTargetShader(engine::Renderer& renderer) {
    const engine::Material* look = renderer.SharedMaterial();
    render::GraphManager* shaders = render::GraphManager::Instance;
    if (shaders && look && look->GetShader())
        renderer.GetMaterial()->SetShader(shaders->GetRenderTargetShader(look->GetShader()).Get());
}

}  // namespace

template <class F>
void EquipManagerFeature::ForEachPiece(F&& visit) {
    // A place counts from 0 to 4 and indexes pieces_; the part is that place added to the first
    // model part's number.
    for (int place = 0; place < kPieces; ++place) visit(pieces_[static_cast<std::size_t>(place)], PartAt(place));
}

EquipManagerFeature::Piece* EquipManagerFeature::Find(Part part) {
    // Numbers outside the five pieces give null, so callers may pass a part straight from outside.
    // The part two after the first one is pieces_[2].
    const int number = static_cast<int>(part), first = core::ModelPartUtil::GetFirstModPart();
    return number < first || number >= first + kPieces ? nullptr : &pieces_[static_cast<std::size_t>(number - first)];
}

// ---- Wishes ----

int EquipManagerFeature::ChangeEquipment(const std::string& equipment, int part,
                                         const EquipChangedCallback& onChanged) {
    // Taking off passes no callback on, so onChanged is not called for it.
    if (equipment.empty() || equipment == "0") return ChangeEquipmentById(0, part, {});
    const int id = DisplayObject::GetFeatureResId(equipment);
    // An id of 0 means that the name was not found. The piece then keeps what it wears and any
    // wish it has.
    if (id != 0) return ChangeEquipmentById(id, part, onChanged);
    engine::Log::Error("Can not find suit resource: " + equipment);
    return 0;
}

int EquipManagerFeature::ChangeEquipmentById(int resourceId, int part, const EquipChangedCallback& onChanged) {
    if (resourceId == 0) {
        RemoveEquipment(static_cast<Part>(part));
        return 0;
    }
    Wish(resourceId, static_cast<Part>(part), onChanged);
    // 1 says that a model is there, not that the clothes are on already.
    return HasModel();
}

void EquipManagerFeature::RemoveEquipment(Part part) {
    Piece* piece = Find(part);
    if (!piece) return;
    DropWish(*piece);
    // The model's own piece comes back as a wish for the figure's own resource, which takes the
    // same path as other clothes. Where nothing foreign is worn, dropping the wish is enough.
    if (isBound_ && piece->wornId != 0) Wish(Handle()->GetResId(), part, {});
}

void EquipManagerFeature::RefreshAllParts() {
    // The model of one that ends is put in order by whoever keeps it.
    const bool isEnding = !displayObject() || displayObject()->bWillDestroy();
    ForEachPiece([&](Piece& piece, Part part) { isEnding ? DropWish(piece) : RemoveEquipment(part); });
}

// What is worn stays, and so do a material or colours still to be applied. The callback is dropped
// without being called.
void EquipManagerFeature::DropWish(Piece& piece) {
    piece.wishId = 0;
    piece.coming.Reset();
    piece.onChanged = {};
}

void EquipManagerFeature::Wish(int resourceId, Part part, const EquipChangedCallback& onChanged, bool isDefault) {
    Piece* piece = Find(part);
    // With a model, a piece it lacks is refused here. Without one the wish is kept, and OnCreated
    // checks it against the nodes.
    if (!piece || (HasModel() && !GetPartObject(part))) return;
    DropWish(*piece);
    piece->wishId = resourceId;
    // The delay starts anew with each wish, so of several in quick succession only the last gets
    // loaded.
    piece->delay = s_fChangeDelay;
    piece->onChanged = onChanged;
    piece->isDefault = isDefault;
    // Clothes in the cache skip the delay. The callback may then run before Wish returns.
    if (HasModel() && EquipResCache::Shared().Contains(resourceId)) PutOn(resourceId);
}

void EquipManagerFeature::WishDefaults() {
    if (!Model()) return;
    // The order must be that of the places: chest, helmet, hands, legs, shoes.
    const int ids[kPieces] = {Model()->bodyPartId, Model()->helmetPartId, Model()->handPartId, Model()->legPartId,
                              Model()->shoesPartId};
    ForEachPiece([&](const Piece& piece, Part part) {
        // The distance from the start of the array is the place: the third piece gives 2, hence
        // handPartId.
        const int id = ids[&piece - pieces_.data()];
        // A wish that somebody made, or that came over from the previous model, goes before the
        // default.
        if (piece.wishId == 0 && id != 0) Wish(id, part, {}, true);
    });
}

bool EquipManagerFeature::TryFinishLoading() {
    // Without a model the answer is false, even if no piece has a wish.
    return isBound_ && std::ranges::all_of(pieces_, [](const Piece& piece) { return piece.wishId == 0; });
}

// ---- Its life ----

bool EquipManagerFeature::Init() {
    Watcher()->AddCondition({this, &EquipManagerFeature::TryFinishLoading});
    return true;
}

void EquipManagerFeature::OnCreated() {
    engine::Node& root = *Handle()->GetNode();
    isBound_ = true;
    // Nodes and bones have to be collected before the first wish, because Wish and PutOn look the
    // pieces up in them.
    SceneObjectUtil::CollectSuitParts(root, nodes_);
    bones_ = SceneObjectUtil::CollectBoneNodes(root);
    WishDefaults();
    // Those from before.
    ForEachPiece([this](Piece& piece, Part part) {
        // A piece without a wish can take a waiting material or colours now. Wishes for pieces
        // that this model lacks are dropped, cached clothes go on at once, and the rest are left
        // to Update.
        if (piece.wishId == 0) return ApplyLooks(piece, part);
        if (!GetPartObject(part))
            DropWish(piece);
        else if (EquipResCache::Shared().Contains(piece.wishId))
            PutOn(piece.wishId);
    });
}

void EquipManagerFeature::OnDisplayChanged(int) {
    isBound_ = false;
    nodes_ = {};
    bones_ = {};
    // A wish for the figure's own resource means taking off, so such a piece must not carry its
    // old clothes over to the next model.
    const int ownId = Handle() ? Handle()->GetResId() : 0;
    for (Piece& piece : pieces_) {
        if (piece.wishId == ownId) {  // it was about to take something off
            DropWish(piece);
            piece.wornId = 0;
        }
        // Worn 7 without a wish becomes a wish for 7; worn 7 with a wish for 9 keeps the 9.
        // Defaults are dropped, since OnCreated wishes for those of the new model.
        const int worn = std::exchange(piece.wornId, 0);
        if (piece.isDefault)
            DropWish(piece);
        else if (piece.wishId == 0)
            piece.wishId = worn;
        piece.isDefault = false;
        // The remembered look belongs to a material of the model that is going.
        piece.unpainted.reset();
    }
}

void EquipManagerFeature::Update(float, float deltaTime) {
    if (!isBound_ || !IsInited()) return;
    // IsHere is asked before `here` is tested, so the remaining pieces still count down and load
    // after one is found. If pieces wait for 7, 9 and 7 and all are loaded, both 7s go on in this
    // frame and the 9 in the next.
    int here = 0;
    for (Piece& piece : pieces_)
        if (piece.wishId != 0 && IsHere(piece, deltaTime) && here == 0) here = piece.wishId;
    if (here != 0) PutOn(here);
}

bool EquipManagerFeature::IsHere(Piece& piece, float deltaTime) {
    // Nothing has been requested yet. With a delay of 0.01 s, a frame of 0.016 s already starts
    // the load, and the state is then checked in the same call.
    if (piece.coming.GetState() == ResourceRef::State::eNone) {
        piece.delay -= deltaTime;
        if (piece.delay > 0) return false;
        piece.coming.Load({.id = piece.wishId, .priority = kLoadPriority});
    }
    if (piece.coming.GetState() == ResourceRef::State::eOnItsWay) return false;
    const bool isThere = piece.coming.IsThere();
    // Failed loads and resources that aren't models are logged and the wish dropped, so the piece
    // goes on wearing what it has and the error isn't repeated each frame.
    if (isThere && IsModel(piece.wishId)) return true;
    engine::Log::Error(isThere ? "换装时加载了非模kq型资源作为部件: " + piece.coming->GetOrgName()
                               : "Can not find suit resource: " + std::to_string(piece.wishId));
    DropWish(piece);
    return false;
}

void EquipManagerFeature::Deactivate() {
    // Only wishes end here; the clothes that are on stay on.
    for (Piece& piece : pieces_) DropWish(piece);
}

void EquipManagerFeature::Destroy() {
    // Assigning an empty piece also lets go of the worn and coming resources.
    for (Piece& piece : pieces_) piece = {};
    isBound_ = false;
    nodes_ = {};
    bones_ = {};
    EquipSlot::Destroy();
}

// ---- Putting on ----

void EquipManagerFeature::PutOn(int resourceId) {
    const auto keep = displayObject()->shared_from_this();  // callbacks may end it
    struct Changed {
        Part part;
        EquipChangedCallback onChanged;
    };
    // Callbacks are collected and run after ChangeParts has returned, when the pieces and their
    // wishes are in order again.
    std::vector<Changed> changed;
    keep->ChangeParts([&] {
        ForEachPiece([&](Piece& piece, Part part) {
            if (piece.wishId != resourceId) return;
            // When Wish or OnCreated found the clothes in the cache, this piece has not requested
            // them itself. If they still aren't there, the wish stays and Update takes it up.
            if (!piece.coming.IsThere()) piece.coming.Load({.id = resourceId, .priority = kLoadPriority});
            if (!piece.coming.IsThere()) return;
            EquipResCache& cache = EquipResCache::Shared();
            const engine::Node* copy = cache.Obtain(*piece.coming.Get());
            // The callback is copied before DropWish clears it. A failed swap drops the wish too,
            // but reports nothing.
            if (copy && Swap(piece, part, cache.PartsOf(piece.coming->ResID()), copy->name))
                changed.push_back({part, piece.onChanged});
            DropWish(piece);
        });
        if (changed.empty()) return;
        // Effects of all pieces restart, not just the changed ones, so they begin from the same
        // point.
        RestartEffects();
        std::vector<Part> parts;
        for (const Changed& each : changed) parts.push_back(each.part);
        OnPartsChanged(parts);
    });
    for (const Changed& each : changed)
        if (displayObject() && each.onChanged) FirePartCallback(each.onChanged, each.part);
}

void EquipManagerFeature::FirePartCallback(const EquipChangedCallback& onChanged, Part part) {
    // No callback without a node to hand over.
    if (engine::Node* node = GetPartObject(part)) onChanged(*node, static_cast<int>(part));
}

bool EquipManagerFeature::Swap(Piece& piece, Part part, const SceneObjectUtil::PartNodes& clothes,
                               const std::string& name) {
    engine::Node* node = GetPartObject(part);
    const engine::Node* source = clothes[static_cast<std::size_t>(part)].Get();
    render::GameObjectOption* option = Handle()->GetOption();
    // Asked before the mesh is replaced, so that an effect of the old clothes still counts below.
    const bool hadEffect = node && node->GetComponent<PlayerEffectControl>();
    if (!node || !option ||
        !SceneObjectUtil::ReplacePartMesh(clothes, nodes_, part, *Handle()->GetNode(), bones_, option->visible())) {
        FrameworkLog::Warning("Change equip fail: " + name +
                              "，part-: " + std::string(core::ModelPartUtil::GetPartName(static_cast<int>(part))));
        return false;
    }
    if (hadEffect || source->GetComponent<PlayerEffectControl>()) displayObject()->MarkModelModified();
    // The figure's own resource is stored as 0. If the figure is resource 12 and the wish is 12,
    // the piece counts as undressed.
    piece.wornId = piece.wishId == Handle()->GetResId() ? 0 : piece.wishId;
    // The old clothes' resource owns the mesh and textures, so it is let go only now that the new
    // ones are in place.
    piece.worn = std::move(piece.coming);
    // Undoes an earlier paint before a waiting material is applied. The record must be emptied, or
    // ApplyMaterial would keep the old look instead of noting that of the new clothes.
    if (piece.unpainted) {
        engine::Material& look = *node->GetComponent<engine::Renderer>()->GetMaterial();
        look.SetShader(piece.unpainted->shader.Get());
        if (piece.unpainted->figureColor == Handle()->GetInfo()->m_finalColor)
            look.SetMainColor(piece.unpainted->color);
        piece.unpainted.reset();
    }
    if (piece.material) ApplyMaterial(piece, *node);
    if (piece.colors) ApplyColors(piece, *node);
    // Comes last, since both the restored shader and a new material would replace the render
    // target shader.
    if (displayObject()->GetFeature(FeatureType::eFT_RT))
        UseRenderTargetShader(*node->GetComponent<engine::Renderer>());
    return true;
}

void EquipManagerFeature::RestartEffects() {
    for (const engine::Handle<engine::Node>& node : nodes_)
        if (auto* control = node ? node->GetComponent<PlayerEffectControl>() : nullptr) control->ResetColorIndex();
}

// ---- Looks of single pieces ----

engine::Node* EquipManagerFeature::GetPartObject(Part part) const {
    // nodes_ is indexed by the part's own number, pieces_ by its place. Find keeps numbers outside
    // the five pieces away from the array.
    return Find(part) ? nodes_[static_cast<std::size_t>(part)].Get() : nullptr;
}

void EquipManagerFeature::SetPartMaterial(Part part, engine::Handle<engine::Material> material) {
    Piece* piece = Find(part);
    if (!piece) return;
    // A material that is still waiting is replaced by the later one.
    piece->material = material;
    ApplyLooks(*piece, part);
}

void EquipManagerFeature::SetPartEffectColor(Part part, int mode, const std::array<engine::Color, 3>& colors) {
    Piece* piece = Find(part);
    // Other modes are ignored and leave colours that are waiting as they are.
    if (!piece || (mode != 2 && mode != 3)) return;
    piece->colors = EffectColors{mode, colors};
    ApplyLooks(*piece, part);
}

void EquipManagerFeature::ApplyLooks(Piece& piece, Part part) {
    engine::Node* node = GetPartObject(part);
    // While the piece waits for clothes or has no node, the look stays stored. Swap applies it
    // with the new clothes, or OnCreated with the next model.
    if (!isBound_ || piece.wishId != 0 || !node || !(piece.material || piece.colors)) return;
    displayObject()->ChangeParts([&] {
        if (piece.material) ApplyMaterial(piece, *node);
        if (piece.colors) ApplyColors(piece, *node);
        RestartEffects();
        OnPartsChanged({part});
    });
}

void EquipManagerFeature::ApplyMaterial(Piece& piece, engine::Node& node) {
    const auto* renderer = node.GetComponent<engine::Renderer>();
    const engine::Material* before = renderer ? renderer->SharedMaterial() : nullptr;
    // Only the first paint on these clothes is recorded. If shader A is painted over with B and
    // then C, the record still holds A.
    if (before && !piece.unpainted)
        piece.unpainted = {before->GetShader(), before->MainColor(), Handle()->GetInfo()->m_finalColor};
    // The exchange empties the field, so the material is applied once and not again with the next
    // clothes.
    Handle()->GetOption()->ReplaceMaterial(node.name, std::exchange(piece.material, {}));
    if (auto* control = node.GetComponent<PlayerEffectControl>()) control->InitData();
}

void EquipManagerFeature::ApplyColors(Piece& piece, engine::Node& node) {
    // Colours are used up even if the node has no effect control to take them.
    const EffectColors wanted = *std::exchange(piece.colors, std::nullopt);
    if (auto* control = node.GetComponent<PlayerEffectControl>())
        control->SetColors(wanted.mode, wanted.colors[0], wanted.colors[1], wanted.colors[2]);
}

// ---- Questions, and copies ----

resource::ResourceItem* EquipManagerFeature::CommonSuit() const {
    const int suit = pieces_[0].wornId;
    // A wish still open or a painted piece rules the suit out, as the common mesh would show the
    // wrong look. Five pieces wearing 7 give its resource; 7, 7, 9, 7, 7 gives null.
    const bool isOne = suit != 0 && std::ranges::all_of(pieces_, [suit](const Piece& piece) {
                           return piece.wornId == suit && piece.wishId == 0 && !piece.unpainted;
                       });
    return isOne ? pieces_[0].worn.Get() : nullptr;
}

std::vector<resource::ResourcePtr> EquipManagerFeature::GetPartResources() const {
    std::vector<resource::ResourcePtr> resources;
    for (const Piece& piece : pieces_)
        if (piece.coming.Get()) resources.push_back(piece.coming.Shared());
    return resources;
}

std::map<resource::ResourcePtr, int> EquipManagerFeature::GetResourceRefCounts() const {
    std::map<resource::ResourcePtr, int> counts;
    // Worn and coming count separately: a suit on all five pieces counts 5, and 6 if one piece is
    // also loading it again.
    for (const Piece& piece : pieces_)
        for (const ResourceRef* each : {&piece.worn, &piece.coming})
            if (each->Get()) ++counts[each->Shared()];
    return counts;
}

std::vector<int> EquipManagerFeature::GetEquippedResIds() const {
    std::vector<int> ids;
    // For each piece what is worn comes before the wish, and duplicates are left out. Worn 7 with
    // a wish for 9 gives 7, 9.
    for (const Piece& piece : pieces_)
        for (int id : {piece.wornId, piece.wishId})
            if (id != 0 && std::ranges::find(ids, id) == ids.end()) ids.push_back(id);
    return ids;
}

void EquipManagerFeature::CopyModPartsFrom(const EquipSlot& other) {
    const auto* source = dynamic_cast<const EquipManagerFeature*>(&other);
    if (!source) return;
    for (int place = 0; place < kPieces; ++place) {
        const Piece& piece = source->pieces_[static_cast<std::size_t>(place)];
        // The wish goes before what is worn, as it is the later choice. It passes through Wish, so
        // this figure gets the clothes by its own load or the cache; the source's callbacks,
        // materials and colours are not taken over.
        const int id = piece.wishId != 0 ? piece.wishId : piece.wornId;
        if (id != 0) Wish(id, PartAt(place), {}, piece.isDefault);
    }
}

void EquipManagerFeature::CopyTo(core::TrackedObject* target, bool copyFlag) const {
    EquipSlot::CopyTo(target, copyFlag);
    // A target of another type gets only what the base class copies.
    if (auto* other = dynamic_cast<EquipManagerFeature*>(target)) other->CopyModPartsFrom(*this);
}

}  // namespace object
