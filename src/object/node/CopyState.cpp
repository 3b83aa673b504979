/*
 * Records how a copied node tree looks at first, and later brings the tree back to that so it can
 * serve again. The constructor walks the tree through Add, which notes places, renderers and
 * sprite parts. Restore puts them back in a fixed order: nodes, foreign children, renderers,
 * sprites, and last the option of the root. If it returns false, the tree may be only partly
 * restored and doesn't match its record.
 */
#include "object/node/CopyState.h"

#include <algorithm>

#include "engine/objects/Guard.h"
#include "engine/objects/Kinds.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/PrivateCopies.h"
#include "engine/scene/Node.h"
#include "render/effectparts/SpriteLink.h"
#include "render/effectparts/TimedParts.h"
#include "render/option/GameObjectOption.h"
#include "render/ribbons/TrailBehaviour.h"

namespace object {

using engine::Handle;
using engine::Material;
using engine::Node;
using engine::Transform;
using render::GameObjectOption;

static bool IsSprite(const engine::Type& type) {
    static const engine::Type* const kinds[] = {
        &engine::TypeOf<render::SpriteMesh_n>(),     &engine::TypeOf<render::SpriteMesh_o>(),
        &engine::TypeOf<render::SpriteMesh_s>(),     &engine::TypeOf<render::SpriteSkinAni_o>(),
        &engine::TypeOf<render::SpriteSkinArea_o>(), &engine::TypeOf<render::MeshSize>(),
        &engine::TypeOf<render::SpriteLink_o>()};
    return std::ranges::any_of(kinds, [&](const engine::Type* kind) { return type.Is(*kind); });
}

CopyState::CopyState(Node& copy) {
    // The root gets index 0 and the parent -1; Restore and RestoreOption rely on both.
    Add(copy.GetTransform(), -1);
}

CopyState::~CopyState() {
    // Only the copies that Add made are given up here, not the shared materials in the record.
    for (const Handle<Material>& copy : copies_) engine::PrivateCopies::Leave(copy);
}

void CopyState::AddSprites(const Node& node) {
    for (engine::Component* part : node.Components()) {
        if (!IsSprite(part->GetType())) continue;
        Sprite& sprite = sprites_.emplace_back(Sprite{part});
        // Walks up through the base types, so inherited stored fields are kept as well.
        for (const engine::Type* type = &part->GetType(); type; type = type->base)
            for (const engine::Field& field : type->fields)
                if (field.stored) sprite.fields.emplace_back(field.name, engine::GetField(*type, part, field.name));
    }
}

/// It is asleep, and its node looks as at first.
bool CopyState::RestoreSprite(const Sprite& sprite) {
    engine::Component* part = sprite.part.Get();
    if (!part) return false;
    for (const auto& [field, value] : sprite.fields) engine::SetStored(part->GetType(), part, field, value);
    // The fields are back by now, so Awake and Start work from the first values.
    return engine::Guard(*part, "Awake", [part] { part->Awake(), part->Start(); });
}

void CopyState::Add(Transform& transform, int parent) {
    // Parents are added before their children, and refer to each other by index because the vector
    // moves as it grows. A root with two children, the first of which has one itself, gives the
    // indices 0, 1, 3 and 2 for that grandchild, with 2, 1, 0 and 0 direct children in index
    // order.
    const int own = static_cast<int>(places_.size());
    if (parent >= 0) ++places_[static_cast<std::size_t>(parent)].children;
    const Node& node = transform.GetNode();
    const auto* trail = node.GetComponent<render::TrailBehaviour>();
    // One such part anywhere in the tree is enough to make Restore refuse the whole of it.
    livesOnce_ |= node.GetComponent<render::OnTimeDestroy>() || (trail && trail->AutoDestruct);
    AddSprites(node);
    places_.push_back({.transform = &transform,
                       .parent = parent,
                       .isActive = node.ActiveSelf(),
                       .position = transform.LocalPosition(),
                       .scale = transform.LocalScale(),
                       .rotation = transform.LocalRotation()});
    if (auto* renderer = node.GetComponent<engine::Renderer>()) {
        looks_.push_back({renderer, renderer->SharedMaterials(), renderer->IsEnabled(), renderer->sortingOrder});
        std::vector<Handle<Material>>& materials = looks_.back().materials;
        const bool hasOwn = node.GetComponent<render::SpriteMesh_n>() || node.GetComponent<render::SpriteSkinArea_o>();
        // For these sprites the record holds a copy of the first material, so later changes to the
        // one in use don't reach the record.
        if (hasOwn && !materials.empty() && materials[0]) materials[0] = copies_.emplace_back(materials[0]->Copy());
        if (const auto* skin = node.GetComponent<engine::SkinnedMeshRenderer>()) {
            looks_.back().mesh = skin->SharedMesh();
            looks_.back().bones = skin->Bones();
            looks_.back().bounds = skin->LocalBounds();
        } else if (const auto* filter = node.GetComponent<engine::MeshFilter>()) {
            looks_.back().mesh = filter->SharedMesh();
        }
    }
    for (Transform* child : transform.Children()) Add(*child, own);
}

bool CopyState::Restore(unsigned ownId) const {
    if (livesOnce_) return false;
    for (const Place& place : places_) {
        Transform* transform = place.transform.Get();
        if (!transform) return false;
        // The root only has to exist. Its position, parent and activity are left as they are.
        if (place.parent < 0) continue;
        // A recorded child that now hangs elsewhere makes the tree unusable.
        if (transform->Parent() != places_[static_cast<std::size_t>(place.parent)].transform.Get()) return false;
        transform->SetLocalPosition(place.position);
        if (transform->LocalRotation() != place.rotation) transform->SetLocalRotation(place.rotation);
        transform->SetLocalScale(place.scale);
        transform->GetNode().SetActive(place.isActive);
    }
    // Needs the loop above to have finished: all recorded children are then known to be in their
    // places, so a different count can only mean additional ones.
    for (const Place& place : places_)
        if (place.transform->ChildCount() != place.children) TakeOffExtras(place, ownId);
    for (const Look& look : looks_) {
        engine::Renderer* renderer = look.renderer.Get();
        // A renderer that never had a mesh is fine, but one whose recorded mesh is gone can't be
        // restored.
        if (!renderer || (look.mesh.WasSet() && !look.mesh)) return false;
        renderer->SetEnabled(look.isEnabled);
        renderer->sortingOrder = look.sortingOrder;
        renderer->SetPropertyBlock(nullptr);
        RestoreMesh(look);
        const std::vector<Handle<Material>> shown = renderer->SharedMaterials();
        if (shown == look.materials) continue;
        // A private copy becomes like what it was copied from. Another one for each life would pile up.
        const bool isOwn =
            !shown.empty() && !look.materials.empty() && shown[0] && look.materials[0] &&
            std::equal(shown.begin() + 1, shown.end(), look.materials.begin() + 1, look.materials.end()) &&
            renderer->GetMaterial() == shown[0].Get();
        // Recorded {A, B} and shown {P, B}, with P the renderer's own, lets P take on A's shader
        // and properties. Shown {P, C} fails the comparison, and the whole recorded list is set
        // instead.
        if (isOwn) {
            shown[0]->SetShader(look.materials[0]->GetShader());
            shown[0]->CopyPropertiesFrom(*look.materials[0]);
        } else {
            renderer->SetSharedMaterials(look.materials);
        }
    }
    // Comes after nodes, meshes and materials, because Awake and Start run here and should find
    // the first look.
    for (const Sprite& sprite : sprites_)
        if (!RestoreSprite(sprite)) return false;
    RestoreOption();
    return true;
}

/// Clothes have other meshes.
void CopyState::RestoreMesh(const Look& look) {
    const Node& node = look.renderer->GetNode();
    if (auto* skin = node.GetComponent<engine::SkinnedMeshRenderer>()) {
        // Bones and bounds belong to the mesh, so they are put back only together with it.
        if (skin->SharedMesh() == look.mesh.Get()) return;
        skin->SetSharedMesh(look.mesh);
        skin->SetBones(look.bones);
        skin->SetLocalBounds(look.bounds);
    } else if (auto* filter = node.GetComponent<engine::MeshFilter>();
               filter && filter->SharedMesh() != look.mesh.Get()) {
        filter->SetSharedMesh(look.mesh);
    }
}

void CopyState::TakeOffExtras(const Place& place, unsigned ownId) const {
    // Goes through a copy of the list, since detaching and destroying change the original.
    for (Transform* child : std::vector(place.transform->Children())) {
        if (std::ranges::any_of(places_, [child](const Place& own) { return own.transform.Get() == child; })) continue;
        // Must come before the destruction, which takes everything below the child with it. If the
        // child is itself a guest, it has been detached by then, and the test of its parent spares
        // it.
        FreeGuests(child->GetNode(), ownId);
        if (child->Parent() == place.transform.Get()) engine::DestroyImmediate(&child->GetNode());
    }
}

void CopyState::FreeGuests(Node& node, unsigned ownId) {
    const auto* option = node.GetComponent<GameObjectOption>();
    const unsigned id = option ? option->_iEngineObjectHandle : 0;
    // A handle other than 0 and ownId marks another object. It is switched off and detached with
    // all that hangs on it, so the search goes no deeper there. With ownId 5, a plain extra node
    // that carries object 9 loses 9 and is then destroyed alone.
    if (id != 0 && id != ownId) {
        node.SetActive(false);
        return node.GetTransform().SetParent(nullptr, false);
    }
    for (Transform* child : std::vector(node.GetTransform().Children())) FreeGuests(child->GetNode(), ownId);
}

void CopyState::RestoreOption() const {
    if (auto* option = places_[0].transform->GetNode().GetComponent<GameObjectOption>()) option->ResetState();
}

}  // namespace object
