#pragma once

#include "object/outfit/EquipManagerFeature.h"

namespace object {

/// Draws a dressed figure as one mesh: see EquipmentCombineManager. Until that is made, after each change, and where it
/// can't be made, the pieces show themselves.
class MergeEquipManagerFeature : public EquipManagerFeature {
    ENGINE_TYPE(MergeEquipManagerFeature);

public:
    using EquipManagerFeature::EquipManagerFeature;
    engine::Node* GetMergedObject() const override { return merged_.Get(); }
    bool IsSeparateParts() const override { return !merged_; }

    void OnCreated() override;
    void OnDisplayChanged(int displayId) override;
    void Deactivate() override;
    void Destroy() override;

protected:
    void OnPartsChanged(const std::vector<Part>& parts) override;

private:
    void Request(const std::vector<Part>& parts);
    void OnMergeDone(engine::Node* merged);
    void DestroyMerged();
    void ShowParts(bool show);
    /// Flashes go on, on the mesh or on the pieces.
    void MoveFlashes(bool toMerged);
    void Leave();

    engine::Handle<engine::Node> merged_;
    std::uint32_t handle_ = 0;  ///< of the element whose merge was requested; 0 for none
};

}  // namespace object
