#pragma once

#include <array>
#include <vector>

#include "core/objects/QelmarBehaviour.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Mesh.h"
#include "engine/graphics/RenderTexture.h"

namespace engine {
class Renderer;
}

namespace object {

/// The colours that a piece of equipment goes through, over and over: see render::PlayerEffectControl.
struct EquipPartColor {
    std::vector<engine::Color> colors{engine::kWhite, engine::kWhite};  ///< at least one
    float speed = 0;
    int index = 0;  ///< the one that shows
    bool changes = false;

    static EquipPartColor Of(const engine::Renderer& piece);
};

/// Sits on merged equipment: lets the colours of its pieces change as they would by themselves, and ends what was made
/// for it when it ends.
class PlayerColorScript : public core::QelmarBehaviour {
    ENGINE_TYPE(PlayerColorScript);

public:
    static constexpr int kPartCount = 5;
    struct Made {
        engine::Handle<engine::Mesh> mesh;
        engine::Handle<engine::Material> material;
        engine::Handle<engine::RenderTexture> mainAtlas, thirdAtlas;
    };
    void init(std::array<EquipPartColor, kPartCount> parts, const Made& made);
    /// Shows the colours on another material from now on.
    void SetMaterial(engine::Handle<engine::Material> material);

    void Update() override;
    void OnDestroy() override;

private:
    bool IsSecondHalf(const EquipPartColor& part) const;

    std::array<EquipPartColor, kPartCount> parts_;
    std::array<bool, kPartCount> secondHalf_{};
    Made made_;
    bool isDrawn_ = false;
};

}  // namespace object
