#pragma once

#include "ui/panel/UIDrawCall.h"

namespace ui {

/// A draw call for widgets with up to eight different textures, which would need one each otherwise.
///
/// Panels make them while `UIConfig::s_bUIMerger` is on. A widget that can't be merged gets a plain draw call. The
/// picture is the same either way.
class UIMergerDrawCall : public UIDrawCall {
    ENGINE_TYPE(UIMergerDrawCall);

public:
    /// With the first widget in it. Null, and logged, for one that has too many vertices or broken ones.
    static UIDrawCall* Create(UIPanel& panel, UIWidget& widget, const Look& look);

    bool SupportMergerState() const override { return true; }
    bool IsCompatible(const UIWidget& widget) const override;
    bool TryAppendWidget(UIWidget& widget, const Look& look) override;
    bool TryAttachWidget(UIWidget& widget, const Look& look) override;
    void WriteWidgetGeometry(UIWidget& widget) override;
    bool ForgetLostTextures() override;

    void OnDisable() override;

protected:
    void ApplyPropertyBlock() override;
    engine::Material* CreateMaterial() override;
    bool ReturnMaterial(engine::Material& material) override;

private:
    struct Slot {
        engine::Handle<engine::Texture> texture, alphaTexture;
    };
    int FindSlot(const engine::Texture* texture) const;
    bool Takes(const UIWidget& widget, const Look& look) const;

    std::vector<Slot> textures_;
    std::size_t vertexCount_ = 0;  ///< of all that joined since it was made
    std::string merger_;           ///< the name of the shader that draws them together
};

}  // namespace ui
