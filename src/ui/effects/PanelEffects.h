#pragma once

#include "core/objects/QelmarBehaviour.h"
#include "engine/graphics/Material.h"
#include "engine/render/Renderer.h"

/// For effects that show among widgets, but are drawn by renderers of their own.
namespace ui {

class UIPanel;

/// Cuts an effect off where its panel cuts off widgets.
class UIEffectClip : public engine::Component {
    ENGINE_TYPE(UIEffectClip);

public:
    /// The nearest one above or on the node.
    void FindTargetPanel();
    /// After renderers were added below.
    void CollectMaterials();

    void Start() override;
    void Update() override;

private:
    /// What the effect was cut by.
    struct Region {
        engine::Vector4 range;
        engine::Vector3 position;
        engine::Matrix4x4 above;
        friend bool operator==(const Region&, const Region&) = default;
    };
    void UpdateClipRange();

    engine::Handle<UIPanel> panel_;
    std::vector<engine::Handle<engine::Material>> materials_;
    Region region_;
    bool isClipped_ = false;
};

/// Draws an effect so many steps in front of its panel, or behind it.
class UIEffectSortOrderBind : public engine::Component {
    ENGINE_TYPE(UIEffectSortOrderBind);

public:
    engine::Handle<UIPanel> targetPanel;  ///< the nearest one above or on the node for none
    bool isForce = false;                 ///< in each frame, for renderers whose order others change
    int orderOffset = 0;

    /// After renderers were added below.
    void RefreshRenderers();
    void ApplySortingOrder();

    void OnEnable() override;
    void Start() override;
    void Update() override;

private:
    int panelSortingOrder_ = 0;
    std::vector<engine::Handle<engine::Renderer>> renderers_;
};

/// The same, but once: in front of the panel by an offset.
class ChangeEffectRenderQ : public core::QelmarBehaviour {
    ENGINE_TYPE(ChangeEffectRenderQ);

public:
    engine::Handle<UIPanel> Panel;
    int OrderOffset = 1;

    void SetOrderOffset(int offset) { OrderOffset = offset; }
    void ApplySortingOrder(engine::Node& node);

    void Start() override;
};

/// Lets scripts change the material of the node's renderer. Without a renderer nothing happens, and zeros are read.
class UIMaterial : public engine::Component {
    ENGINE_TYPE(UIMaterial);

public:
    using Vector2 = engine::Vector2;
    using Vector4 = engine::Vector4;
    using Color = engine::Color;

    void SetTextureOffset(const std::string& name, float x, float y);
    Vector2 GetTextureOffset(const std::string& name);
    void SetMainTexOffset(float x, float y) { SetTextureOffset("_MainTex", x, y); }
    Vector2 GetMainTexOffset() { return GetTextureOffset("_MainTex"); }
    void SetTex2Offset(float x, float y) { SetTextureOffset("_Texture2", x, y); }
    Vector2 GetTex2Offset() { return GetTextureOffset("_Texture2"); }
    void SetColor(const std::string& name, Color color);
    Color GetColor(const std::string& name);
    void SetInt(const std::string& name, int value);
    int GetInt(const std::string& name);
    void SetFloat(const std::string& name, float value);
    float GetFloat(const std::string& name);
    void SetVector(const std::string& name, Vector4 value);
    Vector4 GetVector(const std::string& name);
    /// For all that share the material.
    void SetMainTexAlpha(float alpha);
    /// For this renderer alone.
    void SetAlphaPropertyBlock(float alpha);

private:
    engine::Material* OwnMaterial();
    engine::Renderer* FindRenderer();

    engine::Handle<engine::Material> material_;
    engine::Handle<engine::Renderer> renderer_;
};

}  // namespace ui
