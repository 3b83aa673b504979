#pragma once

#include "engine/render/Renderer.h"

namespace render {

/// Writes its settings into the material of its node every frame, so that clips can move them.
class ColorMask : public engine::Component {
    ENGINE_TYPE(ColorMask);

public:
    engine::Color m_color = engine::kWhite;
    engine::Vector2 m_mainScale{1, 1}, m_mainOff;
    engine::Handle<engine::Material> m_material;  ///< none is the node's own

    /// Writes them into the material that the node shares with others.
    void F_SetValue();

    void Awake() override { Update(); }
    void Update() override;

protected:
    virtual void Write(engine::Material& material) const = 0;

private:
    engine::Handle<engine::Material> own_;
};

/// For "tessark/effect/color_mask_add".
class ColorMaskAdd_o : public ColorMask {
    ENGINE_TYPE(ColorMaskAdd_o);

public:
    engine::Color m_alphaColor{0.5f, 0.5f, 0.5f, 0.5f};
    float m_alphaCon = 1;
    engine::Vector2 m_maskScale{1, 1}, m_maskOff;

protected:
    void Write(engine::Material& material) const override;
};

/// Two textures that flow over one another, for "tessark/effect/color_mask_flow".
class ColorMaskFlow_o : public ColorMask {
    ENGINE_TYPE(ColorMaskFlow_o);

public:
    float m_scrollX = 1, m_scrollY = 0, m_scrollX2 = 1, m_scrollY2 = 0, m_times = 2;
    engine::Vector2 m_detailScale{1, 1}, m_detailOff;

protected:
    void Write(engine::Material& material) const override;
};

/// Moves the materials of its node to another render queue.
class RenderLayer : public engine::Component {
    ENGINE_TYPE(RenderLayer);

public:
    int v_CurLayer = 0;  ///< below 1000 it counts from 3000 on

    int GetLayer();
    void Start() override { hasStarted_ = true, Move(); }
    void OnEnable() override {
        if (hasStarted_) Move();  // it may have got its first materials back
    }

protected:
    /// That of particles and trails; a mesh always changes the one that it shares.
    virtual engine::Material* MaterialOf(engine::Renderer& renderer) const { return renderer.GetMaterial(); }

private:
    void Move();

    bool hasStarted_ = false;
};

/// The same for all who share the materials.
class RenderLayerShare : public RenderLayer {
    ENGINE_TYPE(RenderLayerShare);

protected:
    engine::Material* MaterialOf(engine::Renderer& renderer) const override { return renderer.SharedMaterial(); }
};

}  // namespace render
