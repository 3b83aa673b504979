#pragma once

#include "render/effectparts/SpriteArea.h"

namespace render {

/// Lets a sprite on another node follow this one: place, turn, size, colour and texture. That node shows while this
/// one is enabled and not clear.
class SpriteLink_o : public engine::Component, public ShownWithObject {
    ENGINE_TYPE(SpriteLink_o);

public:
    engine::Color v_Color = engine::kWhite;
    engine::Vector4 v_UvOffset{1, 1, 0, 0};                       ///< scale, then offset
    std::vector<engine::Handle<engine::Transform>> m_ParentList;  ///< whose sizes count too
    engine::Handle<engine::Transform> m_LinkObj;
    engine::Handle<SpriteArea_o> m_SpriteArea;
    engine::Handle<SpriteAni_o> m_SpriteAni;
    engine::Handle<engine::MeshRenderer> m_LinkRender;

    /// This node and all whose sizes count are on.
    bool V_Visible() const;
    engine::Vector2 V_UvOffset() const { return {v_UvOffset.x, v_UvOffset.y}; }
    void SetV_UvOffset(engine::Vector2 scale) { v_UvOffset = {scale.x, scale.y, 0, 0}; }

    /// An animation of one frame becomes an area.
    void F_SetLink(std::vector<engine::Handle<engine::Transform>> parents, engine::Transform& link);
    /// Looks for the linked sprite again.
    void F_RefreshLink();
    void F_AddToRender(SpriteMeshRender_o* render);
    void F_DestroyLink();

    void Awake() override;
    void OnEnable() override { ShowLink(true); }
    void OnDisable() override { ShowLink(false); }
    void Update() override;
    void SetObjectShown(bool shown) override;

private:
    /// Null where the sprite sits on this very node.
    engine::Transform* OtherLink() const;
    void ShowLink(bool shown) const;
    void UpdateSprite(SpriteMesh_o* sprite, engine::Vector3 size) const;

    bool wasClear_ = false, isObjectShown_ = true;
    int frames_ = 0;  ///< the linked mesh shows from the second one on, when it is up to date
};

}  // namespace render
