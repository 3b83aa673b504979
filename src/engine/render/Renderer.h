#pragma once

#include "engine/graphics/Material.h"
#include "engine/objects/Delegate.h"
#include "engine/scene/Component.h"

namespace engine {

class DrawList;

/// A component that cameras show.
///
/// A kind of its own derives from it, says how large it is and adds meshes or quads to the list of a
/// camera that sees it. One that overrides OnEnable, OnDisable or OnDismantle calls this class's too.
class Renderer : public Component {
    ENGINE_TYPE(Renderer);

public:
    /// Of the layers that SortingLayer names. Within a camera things are drawn by sorting layer, sorting
    /// order, render queue and distance; those below a SortingGroup together, in the group's place.
    int sortingLayer = 0;
    int sortingOrder = 0;
    /// Lower ones first where all of these are equal, as for the draw calls of one panel.
    int sortingPlace = 0;

    // Kept for files and scripts; they change nothing that is drawn.
    bool receiveShadows = true;
    int shadowCastingMode = 1, lightProbeUsage = 1, reflectionProbeUsage = 1, motionVectors = 1;
    int lightmapIndex = -1;
    Vector4 lightmapScaleOffset{1, 1, 0, 0};

    /// Runs each time a camera is about to draw it. Materials and property block may change here.
    Delegate<void()> beforeDraw;

    /// All four mean the first material. `GetMaterial` makes a private copy of a shared one, once. The copy
    /// ends some time after the renderer, when no clone of it uses it. A material from SetMaterial is
    /// private already and stays the caller's.
    Material* GetMaterial();
    void SetMaterial(Handle<Material> material);
    Material* SharedMaterial() const;
    void SetSharedMaterial(Handle<Material> material);
    /// For those who know a renderer by name only, such as clips: a property of `GetMaterial`.
    Vector4 MaterialNumbers(std::string property);
    void SetMaterialNumbers(std::string property, Vector4 numbers);

    /// With one part to draw and several materials, the part is drawn with each of them.
    const std::vector<Handle<Material>>& SharedMaterials() const { return materials_; }
    void SetSharedMaterials(std::vector<Handle<Material>> materials);
    std::vector<Handle<Material>> GetMaterials();

    /// Values that stand in for those of all its materials. Copied; null takes them away.
    void SetPropertyBlock(const MaterialPropertyBlock* block);
    const MaterialPropertyBlock& PropertyBlock() const { return block_; }

    /// In the world.
    Bounds GetBounds() const { return LocalBounds().Transformed(LocalToWorld()); }
    virtual Bounds LocalBounds() const { return {}; }

    /// Adds what the camera shall show. Called only while the bounds touch the camera's view.
    virtual void Draw(DrawList& list);

    /// Whether a camera drew it in this frame or the last one.
    bool IsVisible() const;

    /// All that are active and enabled, in no order.
    static const std::vector<Renderer*>& Active();

    void OnEnable() override;
    void OnDisable() override;

protected:
    void OnDismantle() override;
    virtual Matrix4x4 LocalToWorld() const;

private:
    friend class Camera;
    void MakePrivate(std::size_t index);
    void SetFirst(Handle<Material> material, bool isPrivate);

    std::vector<Handle<Material>> materials_;
    std::vector<bool> private_;             ///< for each material
    std::vector<Handle<Material>> copies_;  ///< made here
    MaterialPropertyBlock block_;
    int place_ = -1;
    int lastSeen_ = -2;  ///< the frame in which a camera drew it
};

}  // namespace engine
