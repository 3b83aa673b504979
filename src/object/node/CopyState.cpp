#include "object/node/CopyState.h"

#include <algorithm>

#include "engine/render/MeshRenderer.h"
#include "engine/scene/Node.h"
#include "render/effectparts/SpriteArea.h"
#include "render/effectparts/TimedParts.h"
#include "render/option/GameObjectOption.h"
#include "render/ribbons/TrailBehaviour.h"

namespace object {

using engine::Handle;
using engine::Material;
using engine::Node;
using engine::Transform;
using render::GameObjectOption;

/// Sprites begin once: another life would go on with their frames, or with meshes that are no longer shown.
static bool HasSprite(const Node& node) {
    return node.GetComponent<render::SpriteMesh_n>() || node.GetComponent<render::SpriteMesh_o>() ||
           node.GetComponent<render::SpriteMesh_s>() || node.GetComponent<render::SpriteSkinAni_o>() ||
           node.GetComponent<render::SpriteSkinArea_o>() || node.GetComponent<render::MeshSize>();
}

CopyState::CopyState(Node& copy) {
    Add(copy.GetTransform(), -1);
}

void CopyState::Add(Transform& transform, int parent) {
    const int own = static_cast<int>(places_.size());
    if (parent >= 0) ++places_[static_cast<std::size_t>(parent)].children;
    const Node& node = transform.GetNode();
    const auto* trail = node.GetComponent<render::TrailBehaviour>();
    livesOnce_ |= node.GetComponent<render::OnTimeDestroy>() || (trail && trail->AutoDestruct) || HasSprite(node);
    places_.push_back({.transform = &transform,
                       .parent = parent,
                       .isActive = node.ActiveSelf(),
                       .position = transform.LocalPosition(),
                       .scale = transform.LocalScale(),
                       .rotation = transform.LocalRotation()});
    if (auto* renderer = node.GetComponent<engine::Renderer>()) {
        looks_.push_back({renderer, renderer->SharedMaterials(), renderer->IsEnabled(), renderer->sortingOrder});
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
        if (place.parent < 0) continue;
        if (transform->Parent() != places_[static_cast<std::size_t>(place.parent)].transform.Get()) return false;
        transform->SetLocalPosition(place.position);
        if (transform->LocalRotation() != place.rotation) transform->SetLocalRotation(place.rotation);
        transform->SetLocalScale(place.scale);
        transform->GetNode().SetActive(place.isActive);
    }
    for (const Place& place : places_)
        if (place.transform->ChildCount() != place.children) TakeOffExtras(place, ownId);
    for (const Look& look : looks_) {
        engine::Renderer* renderer = look.renderer.Get();
        if (!renderer) return false;
        renderer->SetEnabled(look.isEnabled);
        renderer->sortingOrder = look.sortingOrder;
        renderer->SetPropertyBlock(nullptr);
        RestoreMesh(look);
        const std::vector<Handle<Material>> shown = renderer->SharedMaterials();
        if (shown == look.materials) continue;
        // A private copy becomes like what it was copied from. Another one for each life would pile up.
        const bool isOwn = shown.size() == 1 && look.materials.size() == 1 && shown[0] && look.materials[0] &&
                           renderer->GetMaterial() == shown[0].Get();
        if (isOwn) {
            shown[0]->SetShader(look.materials[0]->GetShader());
            shown[0]->CopyPropertiesFrom(*look.materials[0]);
        } else {
            renderer->SetSharedMaterials(look.materials);
        }
    }
    RestoreOption();
    return true;
}

/// Clothes have other meshes.
void CopyState::RestoreMesh(const Look& look) {
    const Node& node = look.renderer->GetNode();
    if (auto* skin = node.GetComponent<engine::SkinnedMeshRenderer>()) {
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
    for (Transform* child : std::vector(place.transform->Children())) {
        if (std::ranges::any_of(places_, [child](const Place& own) { return own.transform.Get() == child; })) continue;
        FreeGuests(child->GetNode(), ownId);
        if (child->Parent() == place.transform.Get()) engine::DestroyImmediate(&child->GetNode());
    }
}

void CopyState::FreeGuests(Node& node, unsigned ownId) {
    const auto* option = node.GetComponent<GameObjectOption>();
    const unsigned id = option ? option->_iEngineObjectHandle : 0;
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
