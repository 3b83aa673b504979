/*
 * Steps the colours of merged equipment parts and feeds them to one material as arrays with an
 * entry for each part. After init has taken the parts and the objects made for them, Update
 * watches the clock and moves each part's index on, and SetMaterial writes the present and the
 * following colour. The script owns what Made holds until OnDestroy gives it up.
 */
#include "object/merge/PlayerColorScript.h"

#include <algorithm>
#include <cmath>

#include "core/math/MathEx.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"
#include "render/graph/TextureManager.h"
#include "render/scenery/PlayerEffectControl.h"

namespace object {

ENGINE_DEFINE(PlayerColorScript, core::QelmarBehaviour, "Tessark.ObjectSystem.CoreObject.PlayerColorScript") {}

EquipPartColor EquipPartColor::Of(const engine::Renderer& piece) {
    const engine::Material& look = *piece.SharedMaterial();
    EquipPartColor part;
    part.colors = {look.GetColor("_Color1"), look.GetColor("_Color2")};
    part.speed = look.GetFloat("_ChangeSpeed");
    const auto* control = piece.GetNode().GetComponent<render::PlayerEffectControl>();
    if (!control || !control->bIsBody) return part;
    // Kept before the list is replaced, because the colour now on the material decides where the
    // cycle starts; if it isn't in the new list, that is index 0.
    const engine::Color shown = part.colors[0];
    part.colors = {control->Color1, control->Color2, control->Color3};
    // At least one colour has to stay, since later steps take a remainder by the size of the list.
    part.colors.resize(static_cast<std::size_t>(std::clamp(control->nColorNumber, 1, 3)));
    part.speed = control->fSpeed;
    part.changes = true;
    const auto found = std::ranges::find(part.colors, shown);
    part.index = found == part.colors.end() ? 0 : static_cast<int>(found - part.colors.begin());
    return part;
}

bool PlayerColorScript::IsSecondHalf(const EquipPartColor& part) const {
    // With speed 0.5 a round lasts 2 seconds: at 3.2 seconds the product is 1.6, and its fraction
    // 0.6 lies in the second half.
    const double round = engine::Time::Now() * part.speed;
    return round - std::floor(round) >= 0.5;
}

void PlayerColorScript::init(std::array<EquipPartColor, kPartCount> parts, const Made& made) {
    parts_ = std::move(parts);
    made_ = made;
    // Starting from the present half keeps the first Update from taking a step that isn't due.
    for (std::size_t i = 0; i < kPartCount; ++i) secondHalf_[i] = IsSecondHalf(parts_[i]);
    SetMaterial(made.material);
}

void PlayerColorScript::SetMaterial(engine::Handle<engine::Material> material) {
    // The material replaced here isn't destroyed; OnDestroy ends only the one held last.
    made_.material = material;
    if (!material) return;
    std::array<engine::Vector4, kPartCount> now, next;
    std::array<float, kPartCount> speeds;
    for (std::size_t i = 0; i < kPartCount; ++i) {
        const EquipPartColor& part = parts_[i];
        auto color = [&part](int index) {
            // Wraps at the end: of three colours, index 2 is followed by index 0.
            const engine::Color c = part.colors[static_cast<std::size_t>(index) % part.colors.size()];
            return engine::Vector4{c.r, c.g, c.b, c.a};
        };
        now[i] = color(part.index);
        next[i] = color(part.index + 1);
        speeds[i] = part.speed;
    }
    material->SetVectorArray("_Color1", now);
    material->SetVectorArray("_Color2", next);
    material->SetFloatArray("_ChangeSpeed", speeds);
}

void PlayerColorScript::Update() {
    if (!made_.material) return;
    bool isChanged = false;
    for (std::size_t i = 0; i < kPartCount; ++i) {
        if (!parts_[i].changes || IsSecondHalf(parts_[i]) == secondHalf_[i]) continue;
        // Each change of half moves one colour on, so a full round makes two steps.
        secondHalf_[i] = !secondHalf_[i];
        parts_[i].index = (parts_[i].index + 1) % static_cast<int>(parts_[i].colors.size());
        isChanged = true;
    }
    if (isChanged) SetMaterial(made_.material);
    // Every second second it is drawn anew whether the effect plays.
    const bool isEven = static_cast<std::int64_t>(engine::Time::Now()) % 2 == 0;
    if (isEven && !isDrawn_) made_.material->SetFloat("_Playing", core::MathEx::RandomRange(0, 100) < 51 ? 0.0f : 1.0f);
    // Lets the draw happen once on entering an even second; an odd second clears the flag.
    isDrawn_ = isEven;
}

void PlayerColorScript::OnDestroy() {
    engine::Destroy(made_.mesh);
    engine::Destroy(made_.material);
    for (const auto& atlas : {made_.mainAtlas, made_.thirdAtlas})
        if (render::TextureManager::Instance) render::TextureManager::Instance->ReleaseTemporaryRenderTexture(atlas);
    // Emptied so that nothing is released twice and Update finds no material.
    made_ = {};
}

}  // namespace object
