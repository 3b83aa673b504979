#pragma once

#include "engine/render/SortingGroup.h"
#include "render/option/GameObjectOption.h"

namespace render {

/// The option of objects in flat games: it keeps the object's renderers together, and gives it flat colliders.
class GameObjectOption2D : public GameObjectOption {
    ENGINE_TYPE(GameObjectOption2D);

public:
    /// A root has a sorting group. It stays when the object hangs on another one.
    void SetIsRoot(bool isRoot) override;
    void SetSortGroupEnabled(bool enabled) override;
    /// Finds or adds the group, once.
    void EnsureSortGroup();
    /// Circles, boxes and triangles; other shapes change the body only.
    void ApplyColliderShape(const ShapeData* shape) override;

    engine::Handle<engine::SortingGroup> _sg;

private:
    bool sortGroupEnabled_ = true, ensured_ = false;
};

}  // namespace render
