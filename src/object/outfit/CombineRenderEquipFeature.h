#pragma once

#include "object/outfit/EquipManagerFeature.h"

namespace engine {
class SkinnedMeshRenderer;
}

namespace object {

/// Shows a whole suit as one mesh: its model brings it as a child "combine_render", and the figure's model has a child
/// of that name to show it. Without them, and while one piece is another's, the pieces show themselves.
class CombineRenderEquipFeature : public EquipManagerFeature {
    ENGINE_TYPE(CombineRenderEquipFeature);

public:
    using EquipManagerFeature::EquipManagerFeature;
    static inline bool s_enabled = true;
    engine::Node* GetShownObject(Part part) const override;

protected:
    void OnPartsChanged(const std::vector<Part>& parts) override;

private:
    bool ApplyCombinedRender(engine::SkinnedMeshRenderer& own);
};

}  // namespace object
