#pragma once

#include <array>
#include <memory>
#include <vector>

#include "core/objects/Service.h"
#include "object/photostage/PhotoStage.h"

namespace object {

/// Shows figures for the interface, apart from the scene, on up to eight stages at a time.
///
///     PhotoStageManager& stages = *PhotoStageManager::Instance;
///     stages.ActiveStage(kShopStage);
///     stages.SetDisplayObject(kShopStage, hero, 0);
///     picture->SetTexture(stages.GetTarget(kShopStage));
///
/// A stage's id is its row in the table "photostage". An id without one is logged. Main thread only.
class PhotoStageManager : public core::Service<PhotoStageManager> {
    ENGINE_TYPE(PhotoStageManager);

public:
    PhotoStageManager();

    /// Its place among the active ones, which changes when others end. -1 where it can't be had.
    int ActiveStage(int stage);
    void DeactiveStage(int stage);
    /// In place of an active one: the texture stays the same, so that the interface goes on showing it.
    void SwitchStage(int activeIndex, int stage);

    // ---- Figures stand on active stages only ----

    void SetDisplayObject(int stage, const std::shared_ptr<DisplayObject>& object, int position);
    void SetEmptyDisplayObject(int stage, const std::shared_ptr<EmptyDisplayObject>& object, int position);
    void ResetDisplay(int stage, int position);
    /// Radians more. The others take degrees.
    void SetDirection(int stage, int position, float angle);
    void SetWorldRotation(int stage, int position, engine::Vector3 angles);
    void SetWorldRotation_IgnoreDefaultYRot(int stage, int position, engine::Vector3 angles);
    void UseBackground(int stage, int background);

    // ---- Also for stages that are not active ----

    void SetLayer(int stage, int layer);
    void SetStagePosition(int stage, float x, float y);
    void SetStageCameraPosition(int stage, engine::Vector3 position);
    void SetStageCameraRotation(int stage, engine::Vector3 degrees);
    engine::Vector3 GetStageCameraPosition(int stage) const;
    engine::Vector3 GetStageCameraRotation(int stage) const;
    core::WorldType GetStageWorldType(int stage) const;
    /// None for a stage that draws to the screen, or isn't active.
    engine::RenderTexture* GetTarget(int stage) const;
    /// -1 without a stage.
    int GetHeight(int stage) const;
    int GetWidth(int stage) const;
    float GetDisplayHeight(int stage, int position) const;

    void InitSingleton() override;
    void UnInitSingleton() override;
    void OnReSize(float width, float height) override;

private:
    using StagePtr = std::shared_ptr<PhotoStage>;
    static constexpr int kFirstWorld = static_cast<int>(core::WorldType::eSmallPhotoWorld), kWorlds = 8;

    StagePtr GetStage(int stage) const;
    /// For a call that is in vain without it, which is logged once more.
    StagePtr Need(int stage) const;
    /// None, with this error, for one that isn't active.
    StagePtr GetActive(int stage, const char* error) const;
    int Activate(const StagePtr& stage);
    void Deactivate(const StagePtr& stage);

    std::vector<StagePtr> active_;
    std::array<StagePtr, kWorlds> slots_;  ///< who has which photo world
    int nextSlot_ = 0;
};

}  // namespace object
