#pragma once

#include "engine/graphics/Material.h"
#include "engine/graphics/RenderTexture.h"
#include "engine/scene/Component.h"

namespace ui {

class TweenColor;
class TweenPosition;

/// Shows a blurred picture of what cameras see, as the background of a window.
class TextureBlurEffect : public engine::Component {
    ENGINE_TYPE(TextureBlurEffect);

public:
    int iterations = 1;
    float blurSpread = 0.5f;  ///< by how many texels each iteration reaches further
    engine::Handle<engine::RenderTexture> resultTexture;

    /// Takes the picture now, and shows it on its node's UITexture. `scale` is the part of the interface's size at
    /// which it is drawn. The second camera draws on top, unless `firstOnly`; either may be null.
    void RenderBlurredSnapshot(float scale, engine::Node* first, engine::Node* second, bool firstOnly);
    /// False, and the component is disabled, where nothing can be blurred.
    bool CheckBlurSupport();

    void OnDestroy() override;

private:
    static engine::Material* BlurMaterial();
};

/// Lets the edge of a monster glow while a warning lies on it. The tweens say in which colour, and how fast.
class MonsterWarnEffect : public engine::Component {
    ENGINE_TYPE(MonsterWarnEffect);

public:
    engine::Handle<TweenColor> m_tc;
    engine::Handle<TweenPosition> m_tp;  ///< its x is the seconds of a pulse

    void Start() override;
    void Update() override;
    void OnDestroy() override;

private:
    engine::Handle<engine::Material> material_;
    engine::Color colorBefore_;
    float rimBefore_ = 0;
};

}  // namespace ui
