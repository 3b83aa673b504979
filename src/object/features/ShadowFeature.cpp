/*
 * Gives a figure either a real shadow, drawn by its materials, or a round blob on the ground.
 * UpdateShadowMode chooses, RebuildShadow removes what was there and sets up the choice, and
 * LateUpdate keeps the blob under the figure. No shadow is built before OnCreated sets isStarted_,
 * and OnDisplayChanged clears it until the next model is there. A blob is known by its number in
 * blob_, where 0 means none.
 */
#include "object/features/ShadowFeature.h"

#include <utility>

#include "core/service/Provided.h"
#include "core/service/QualityLevel.h"
#include "render/option/GameObjectOption.h"

namespace object {

ENGINE_DEFINE(ShadowFeature, ObjectFeature, "Tessark.ObjectSystem.CoreObject.Features.ShadowFeature") {}

BlobShadows& BlobShadows::Nobody() {
    struct None : BlobShadows {
        // Returns 0, the number for no blob, so there is nothing to move or remove later.
        int Add(engine::Vector2, float) override { return 0; }
        void Move(int, engine::Vector2, float) override {}
        void Remove(int) override {}
    };
    static None none;
    return none;
}

ShadowFeature::ShadowFeature(Owner owner) : ShadowSlot(std::move(owner)) {
    if (Model()) fakeSize_ = Model()->fakeShadowSize;
}

// ---- Which one it has ----

void ShadowFeature::UpdateShadowMode() {
    if (!CastsShadow() || !isWanted_) {
        isOn_ = false;
        return;
    }
    if (Handle()->GetWorldType() != core::WorldType::eTrueWorld) {
        // Outside the true world the shadow is real, and isOn_ keeps the value it had.
        isReal_ = true;
    } else {
        isOn_ = s_shadowFlag;
        // Only levels above eMidQuality get the real one; eMidQuality itself still has the blob.
        if (isOn_) isReal_ = core::QualityLevel::QLevel() > core::QualityLevel::eMidQuality;
    }
    // Comes last so that it wins over world and quality. It changes the kind of shadow, not
    // whether there is one.
    if (override_ != Override::eNone) isReal_ = override_ == Override::eReal;
}

void ShadowFeature::RebuildShadow() {
    if (!isStarted_ || !Handle()) return;
    UpdateShadowMode();
    // Both kinds are removed, since the choice just made may differ from what is shown.
    RemoveShadows();
    if (!isOn_) return;
    isReal_ ? CastReal() : PlaceBlob();
}

/// Its materials draw it. They have to be its own: others who show the same model have shadows of their own.
void ShadowFeature::CastReal() {
    render::GameObjectOption* option = Option();
    if (!option) return;
    SceneObjectUtil::ForEachRecord(*option, [](const render::GameObjectOptionNode& node) {
        const engine::Material* material = node.ShareMtrl();
        // Called for its effect only: it gives the node a material of its own before EnableShadow
        // changes it. Materials without the pass stay shared.
        if (material && material->FindPass("SHADOW") >= 0) node.Mtrl();
    });
    option->EnableShadow(GetShadowParam());
}

void ShadowFeature::RemoveShadows() {
    RemoveBlob();
    if (Option()) Option()->DisableShadow();
}

void ShadowFeature::Enable(bool real) {
    if (!CastsShadow()) return;
    RemoveShadows();
    isReal_ = real;
    isOn_ = isWanted_ = true;
    // Chooses again, so the kind passed in can give way to the quality level or the override.
    RebuildShadow();
}

void ShadowFeature::Disable() {
    RemoveShadows();
    isOn_ = false;
}

void ShadowFeature::SetShow(bool show) {
    // Kept even if Enable then refuses, because UpdateShadowMode reads it at every rebuild.
    isWanted_ = show;
    show ? Enable(isReal_) : Disable();
}

void ShadowFeature::SetShadowOverride(Override mode) {
    override_ = mode;
    RebuildShadow();
}

void ShadowFeature::SetShadowSize(float size) {
    if (!isOn_ || !isReal_) return;
    ownSize_ = size;
    RebuildShadow();
}

engine::Vector4 ShadowFeature::GetShadowParam() const {
    engine::Vector4 param = s_defaultParam;
    // Only w is replaced, and in a copy, so the default that others use stays as it is.
    if (ownSize_) param.w = *ownSize_;
    return param;
}

// ---- The round one ----

void ShadowFeature::PlaceBlob() {
    const render::DisplayInfo& info = *Handle()->GetInfo();
    // A figure that can't be seen loses its blob but keeps isOn_, so LateUpdate brings the blob
    // back later.
    if (!info.m_bVisible || !info.m_bActive || Handle()->IsMasked() || !Option()) return RemoveBlob();
    const engine::Vector3 position = Handle()->HasParent() ? Handle()->GetWorldPos() : info.m_pos;
    const engine::Vector2 place{position.x, position.z};
    auto& blobs = core::Ask<BlobShadows>();
    if (blob_ != 0) return blobs.Move(blob_, place, fakeSize_);
    blob_ = blobs.Add(place, fakeSize_);
    if (blob_ != 0) return;
    // The first Add gave no blob, so blobs are switched on and it is tried once more. If that
    // gives 0 too, the next LateUpdate tries again.
    DisplayObjectManager::ShowBlobShadows(true);
    blob_ = blobs.Add(place, fakeSize_);
}

void ShadowFeature::RemoveBlob() {
    // blob_ is already 0 when Remove runs, so a blob isn't removed twice.
    if (blob_ != 0) core::Ask<BlobShadows>().Remove(std::exchange(blob_, 0));
}

void ShadowFeature::LateUpdate(float, float) {
    if (isStarted_ && isOn_ && !isReal_) PlaceBlob();
}

// ---- Its life ----

void ShadowFeature::OnCreated() {
    isStarted_ = true;
    // The starting value; in the true world s_shadowFlag replaces it during the rebuild.
    isOn_ = Handle()->GetInfo()->m_bCastShadow;
    if (Option()) Option()->SetCastsShadow(CastsShadow());
    RebuildShadow();
}

void ShadowFeature::OnDisplayChanged(int) {
    RemoveShadows();
    isStarted_ = false;
}

void ShadowFeature::SetHandle(std::shared_ptr<MoveObjectWrapper> handle, std::shared_ptr<ModelResInfo> model) {
    ShadowSlot::SetHandle(std::move(handle), std::move(model));
    // Without a model the last size stays.
    if (Model()) fakeSize_ = Model()->fakeShadowSize;
}

void ShadowFeature::Deactivate() {
    RemoveBlob();
    isOn_ = false;
}

void ShadowFeature::Destroy() {
    // Has to run before the base call lets go of the handle.
    if (Handle()) Disable();
    ShadowSlot::Destroy();
}

void ShadowFeature::CopyTo(core::TrackedObject* target, bool copyFlag) const {
    ShadowSlot::CopyTo(target, copyFlag);
    auto* other = dynamic_cast<ShadowFeature*>(target);
    if (!other) return;
    // blob_ isn't copied: two features with one number would move and remove the same blob.
    other->isOn_ = isOn_;
    other->fakeSize_ = fakeSize_;
}

}  // namespace object
