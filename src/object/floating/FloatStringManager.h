#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/enums/ServiceTypes.h"
#include "core/objects/Service.h"
#include "object/floating/FlowEffects.h"
#include "object/floating/ImageObjects.h"
#include "object/floating/ImageTexts.h"

namespace object {

/// Everything that floats over one world: numbers that rise from a blow, bars, pictures and texts that follow figures.
///
/// None of them has a node. Each frame they are gathered and drawn together. Whoever owns one calls Update each frame,
/// after all that moves. Main thread only.
class LocalFloatStringManager {
public:
    // ---- Numbers ----

    /// A row of pictures rises from the target as the effect's clip says. An unknown effect does nothing.
    void SetFlowEffect(const std::vector<int>& values, const std::string& effect, const DisplayObject* target,
                       core::eBoneName mountPoint = core::eBoneName::eMax_Bone, engine::Vector3 offset = {});
    /// The clips of the game are there.
    void OnResourcesReady() { effects_.LoadClips(); }
    int GetActiveFloatStringCount() const { return effects_.GetActiveCount(); }

    // ---- Pictures. eCT_ImageTrans can be clear and coloured, eCT_ImageUnTrans can't. ----

    /// Adds the pictures, and from now on all of that type are drawn with the material.
    void SetImageSprites(const FloatSpriteList& sprites, engine::Handle<engine::Material> material,
                         core::CombineType type);
    static std::shared_ptr<Image3DFrameEffect> CreateFrameEffect(
        core::CombineType type = core::CombineType::eCT_ImageTrans) {
        return std::make_shared<Image3DFrameEffect>(type);
    }
    static std::shared_ptr<Image3DSprite> CreateImageSprite(
        core::CombineType type = core::CombineType::eCT_ImageTrans) {
        return std::make_shared<Image3DSprite>(type);
    }
    static std::shared_ptr<Image3DSlicedSprite> CreateSlicedSprite(
        core::CombineType type = core::CombineType::eCT_ImageTrans) {
        return std::make_shared<Image3DSlicedSprite>(type);
    }
    static std::shared_ptr<Image3DProgressBar> CreateProgressBar(
        core::CombineType type = core::CombineType::eCT_ImageTrans) {
        return std::make_shared<Image3DProgressBar>(type);
    }

    // ---- Texts ----

    void LoadTextFont(const std::string& name) { texts_.LoadFont(name); }
    void SetTextFont(engine::Handle<engine::Font> font) { texts_.SetFont(font); }
    /// Without a holder its place is the lower left corner of the screen. Seen until ReleaseText.
    std::shared_ptr<Image3DText> CreateText() { return texts_.CreateText(); }
    void ReleaseText(const std::shared_ptr<Image3DText>& text) { texts_.ReleaseText(text); }

    // ---- What carries them ----

    std::shared_ptr<Image3DHolder> CreateHolder();
    void RemoveHolder(const std::shared_ptr<Image3DHolder>& holder) { std::erase(holders_, holder); }
    int GetHolderCount() const { return static_cast<int>(holders_.size()); }

    /// Seconds of the game, and of the frame.
    void Update(double time, float deltaTime);
    /// Draw calls of all pictures.
    int SheetCount() const { return layers_.clear.SheetCount() + layers_.solid.SheetCount(); }

private:
    FloatLayers layers_;
    FlowEffectManager effects_;
    Image3DTextManager texts_;
    std::vector<std::shared_ptr<Image3DHolder>> holders_;
};

/// What floats over the true world.
class FloatStringManager : public core::Service<FloatStringManager>, public LocalFloatStringManager {
    ENGINE_TYPE(FloatStringManager);

public:
    FloatStringManager();

    void InitSingleton() override { FloatScreenSize::Update(); }
    void UnInitSingleton() override {}
    void OnEngineInitedAndProLoadResLoaded() override { OnResourcesReady(); }
    void OnReSize(float width, float height) override;
    void PrepareRender() override;
};

}  // namespace object
