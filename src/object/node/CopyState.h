#pragma once

#include <utility>
#include <vector>

#include "engine/graphics/Material.h"
#include "engine/graphics/Mesh.h"
#include "engine/objects/Value.h"
#include "engine/scene/Transform.h"

namespace engine {
class Renderer;
}

namespace object {

/// How a copy of a template looked when it was new, so that it can be used again for somebody else.
///
/// Places, poses, meshes, materials and what is switched on. Sprites of effects begin anew. What was hung on it since
/// is taken off: other elements live on, the rest ends.
class CopyState {
public:
    explicit CopyState(engine::Node& copy);
    ~CopyState();

    /// `ownId` is that of the element whose copy it is. False where a part of it is gone, or soon will be: then it
    /// can't be used again.
    bool Restore(unsigned ownId) const;
    /// Takes everything off the node that belongs to other elements, before it ends with them.
    static void FreeGuests(engine::Node& node, unsigned ownId);

private:
    struct Place {
        engine::Handle<engine::Transform> transform;
        int parent;  ///< among the places; -1 for the root
        int children = 0;
        bool isActive;
        engine::Vector3 position, scale;
        engine::Quaternion rotation;
    };
    struct Look {
        engine::Handle<engine::Renderer> renderer;
        std::vector<engine::Handle<engine::Material>> materials;
        bool isEnabled;
        int sortingOrder;
        engine::Handle<engine::Mesh> mesh{};
        // Of skinned ones.
        std::vector<engine::Handle<engine::Transform>> bones{};
        engine::Bounds bounds{};
    };
    struct Sprite {
        engine::Handle<engine::Component> part;
        /// The stored ones. Clips and scripts change them.
        std::vector<std::pair<const char*, engine::Value>> fields{};
    };
    void AddSprites(const engine::Node& node);
    static bool RestoreSprite(const Sprite& sprite);
    static void RestoreMesh(const Look& look);
    void Add(engine::Transform& transform, int parent);
    void TakeOffExtras(const Place& place, unsigned ownId) const;
    void RestoreOption() const;

    std::vector<Place> places_;  ///< parents first
    std::vector<Look> looks_;
    std::vector<Sprite> sprites_;
    std::vector<engine::Handle<engine::Material>> copies_;  ///< of materials that were private from the start
    bool livesOnce_ = false;
};

}  // namespace object
