#pragma once

#include <optional>

#include "object/features/FeatureSlots.h"

namespace render {
class GameObjectOption;
}

namespace object {

/// Whoever draws the round shadows of all figures at once.
class BlobShadows {
public:
    /// On the ground of the true world, at x and z. 0 while there are none: see DisplayObjectManager::ShowBlobShadows.
    virtual int Add(engine::Vector2 place, float size) = 0;
    virtual void Move(int id, engine::Vector2 place, float size) = 0;
    virtual void Remove(int id) = 0;

    static BlobShadows& Nobody();

protected:
    ~BlobShadows() = default;
};

/// Gives a figure its shadow: a real one that its own materials draw, a round one under it, or none.
///
/// In the true world the quality decides which, in all others it is a real one. What a model casts no shadow of never
/// has one.
class ShadowFeature : public ShadowSlot {
    ENGINE_TYPE(ShadowFeature);

public:
    explicit ShadowFeature(Owner owner);

    bool Actived() const { return isOn_; }
    bool IsSoftShadow() const { return isReal_; }
    void Enable(bool real);
    void Disable() override;
    void RefreshShadow() override { RebuildShadow(); }
    void SetQualityLevel(int) override { RebuildShadow(); }
    void SetShadowOverride(Override mode) override;
    /// Of the round one.
    void SetFakeShadowSize(float size) override { fakeSize_ = size; }
    /// Of the real one. Ignored while there is none.
    void SetShadowSize(float size) override;
    /// Where it falls, and its size.
    engine::Vector4 GetShadowParam() const override;

    void OnCreated() override;
    void LateUpdate(float time, float deltaTime) override;
    void OnDisplayChanged(int displayId) override;
    void SetHandle(std::shared_ptr<MoveObjectWrapper> handle, std::shared_ptr<ModelResInfo> model) override;
    /// Off, it has none until it is switched on again.
    void SetShow(bool show) override;
    void Deactivate() override;
    void Destroy() override;
    void CopyTo(core::TrackedObject* target, bool copyFlag) const override;

private:
    bool CastsShadow() const { return Model() && Model()->hasShadow; }
    render::GameObjectOption* Option() const { return IsInited() ? Handle()->GetOption() : nullptr; }
    void UpdateShadowMode();
    void RebuildShadow();
    void CastReal();
    void RemoveShadows();
    void PlaceBlob();
    void RemoveBlob();

    bool isStarted_ = false, isWanted_ = true, isOn_ = false, isReal_ = true;
    Override override_ = Override::eNone;
    std::optional<float> ownSize_;
    float fakeSize_ = 1;
    int blob_ = 0;
};

}  // namespace object
