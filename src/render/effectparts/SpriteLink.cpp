/*
 * Pushes place, size, colour and texture scale from one node to a sprite on another, anew in each
 * Update. F_SetLink chooses the node, finds its SpriteArea_o or SpriteAni_o and sets which of
 * these values they take over. Awake hides the linked mesh until the second Update. As m_LinkObj
 * may also be this very node, moving, switching and destroying the linked node go through
 * OtherLink, which spares this one.
 */
#include "render/effectparts/SpriteLink.h"

#include <algorithm>
#include <utility>

#include "engine/objects/Kinds.h"
#include "engine/scene/Node.h"

namespace render {

using engine::Transform;

// V_UvOffset covers just x and y, the scale, and setting it puts the offset back to 0; v_UvOffset
// holds all four numbers.
ENGINE_DEFINE(SpriteLink_o, engine::Component, "ZR.EffectMake.SpriteLink_o") {
    type.Stored("v_Color", &SpriteLink_o::v_Color)
        .Stored("v_UvOffset", &SpriteLink_o::v_UvOffset)
        .Stored("m_ParentList", &SpriteLink_o::m_ParentList)
        .Stored("m_LinkObj", &SpriteLink_o::m_LinkObj)
        .Stored("m_SpriteArea", &SpriteLink_o::m_SpriteArea)
        .Stored("m_SpriteAni", &SpriteLink_o::m_SpriteAni)
        .Stored("m_LinkRender", &SpriteLink_o::m_LinkRender)
        .Member("V_Color", &SpriteLink_o::v_Color)
        .Member("V_UvOffset", &SpriteLink_o::V_UvOffset, &SpriteLink_o::SetV_UvOffset)
        .Member("V_LinkObj", &SpriteLink_o::m_LinkObj)
        .Member("V_Visible", &SpriteLink_o::V_Visible)
        .Method("F_RefreshLink", &SpriteLink_o::F_RefreshLink)
        .Method("F_DestroyLink", &SpriteLink_o::F_DestroyLink);
}

Transform* SpriteLink_o::OtherLink() const {
    return m_LinkObj.Get() == &GetTransform() ? nullptr : m_LinkObj.Get();
}

bool SpriteLink_o::V_Visible() const {
    // Empty entries of the list count as on.
    return GetNode().ActiveSelf() && std::ranges::all_of(m_ParentList, [](const auto& parent) {
               return !parent || parent->GetNode().ActiveSelf();
           });
}

void SpriteLink_o::F_SetLink(std::vector<engine::Handle<Transform>> parents, Transform& link) {
    m_ParentList = std::move(parents);
    m_LinkObj = &link;
    F_RefreshLink();
    // A single frame never changes, so an area with the same pixels takes the animation's place.
    // TakeSource has to run before the animation is destroyed, since it copies the unscaled mesh
    // data from there.
    if (!m_SpriteArea && m_SpriteAni && m_SpriteAni->m_SpriteRect.size() == 1 && m_SpriteAni->m_SpriteRect[0]) {
        const engine::Vector4 frame = m_SpriteAni->m_SpriteRect[0]->Pixels();
        m_SpriteArea = link.GetNode().AddComponent<SpriteArea_o>();
        m_SpriteArea->TakeSource(*m_SpriteAni);
        m_SpriteArea->F_SetArea(m_SpriteAni->v_TexWidth, m_SpriteAni->v_TexHeight, {frame.x, frame.y},
                                {frame.z, frame.w});
        m_SpriteArea->F_InitArea();
        engine::DestroyImmediate(m_SpriteAni);
    }
    if (m_SpriteArea) m_SpriteArea->F_SetEnable(true, true, true, true);
    if (m_SpriteAni) m_SpriteAni->F_SetEnable(true, true, true, false);
    if (OtherLink()) m_LinkRender = link.GetNode().GetComponent<engine::MeshRenderer>();
}

void SpriteLink_o::F_RefreshLink() {
    if (!m_LinkObj) return;
    m_SpriteArea = m_LinkObj->GetNode().GetComponent<SpriteArea_o>();
    m_SpriteAni = m_LinkObj->GetNode().GetComponent<SpriteAni_o>();
}

void SpriteLink_o::F_AddToRender(SpriteMeshRender_o* render) {
    if (m_SpriteArea) m_SpriteArea->F_AddToRender(render);
    if (m_SpriteAni) m_SpriteAni->F_AddToRender(render);
}

void SpriteLink_o::F_DestroyLink() {
    if (Transform* link = OtherLink()) engine::Destroy(&link->GetNode());
}

void SpriteLink_o::Awake() {
    wasClear_ = false;
    frames_ = 0;
    // A scale of 0 would draw the whole mesh from a single point of the texture.
    if (v_UvOffset.x == 0) v_UvOffset.x = 1;
    if (v_UvOffset.y == 0) v_UvOffset.y = 1;
    const Transform* link = OtherLink();
    if (link && !m_LinkRender) m_LinkRender = link->GetNode().GetComponent<engine::MeshRenderer>();
    if (link && m_LinkRender) m_LinkRender->SetEnabled(false);
}

void SpriteLink_o::ShowLink(bool shown) const {
    if (Transform* link = OtherLink()) link->GetNode().SetActive(shown);
}

void SpriteLink_o::UpdateSprite(SpriteMesh_o* sprite, engine::Vector3 size) const {
    if (!sprite) return;
    sprite->SetV_Color(v_Color);
    sprite->SetV_Size(size);
    sprite->SetV_UvOffset(v_UvOffset);
}

void SpriteLink_o::Update() {
    // Stays at one where the sprite sits on this node, whose own transform scales it already.
    // Otherwise the scales multiply axis by axis: 2 here with parents of 3 and 0.5 gives 3.
    engine::Vector3 size = engine::kOne;
    if (Transform* link = OtherLink()) {
        link->SetPosition(GetTransform().Position());
        link->SetRotation(GetTransform().Rotation());
        size = GetTransform().LocalScale();
        for (const auto& parent : m_ParentList)
            if (parent) size = Scale(size, parent->LocalScale());
    }
    UpdateSprite(m_SpriteArea.Get(), size);
    UpdateSprite(m_SpriteAni.Get(), size);

    const bool isClear = v_Color.a < 0.02f;
    // Switches the node only when this changes: alpha going from 0.5 to 0.01 hides it once, and
    // later Updates leave it alone until alpha reaches 0.02 again.
    if (std::exchange(wasClear_, isClear) != isClear) ShowLink(!isClear);
    if (++frames_ == 2) SetObjectShown(isObjectShown_);
}

void SpriteLink_o::SetObjectShown(bool shown) {
    isObjectShown_ = shown;
    // Before the second Update the wish is only kept; Update then calls this again with it.
    if (frames_ >= 2 && m_LinkRender) m_LinkRender->SetEnabled(shown);
}

}  // namespace render
