#pragma once

#include <compare>
#include <span>

#include "engine/graphics/Material.h"
#include "engine/graphics/Mesh.h"

namespace engine {

class Camera;
class Renderer;
namespace Graphics {
struct Placement;
}

/// What one camera is about to draw. Renderers add to it from their Draw, in world space.
class DrawList {
public:
    /// The camera that will draw it.
    const Camera& GetCamera() const { return camera_; }

    /// Lets what the same renderer adds from here on be sorted as if it stood so much farther away.
    void SortAsFarther(float distance) { farther_ = distance; }

    void AddMesh(Mesh& mesh, const Matrix4x4& world, Material& material);

    /// Room for four vertices a quad, in the order lower left, upper left, upper right, lower right; fill
    /// it before the next call. The texture stands in for the material's main one. Quads that follow one
    /// another with the same texture and material are drawn in one call, whoever added them.
    std::span<QuadVertex> AddQuads(int count, Material& material, Texture* texture = nullptr);

private:
    friend class Camera;

    explicit DrawList(const Camera& camera);
    ~DrawList();
    /// What is added from here on stands there among the rest.
    void SetPlace(const Renderer& renderer, Vector3 position);
    void SetPlace(const Graphics::Placement& placement, Vector3 position, const MaterialPropertyBlock* block);
    /// With the replacement, if there is one; `sameType` leaves out what is of another type.
    void Draw(const Shader* replacement, bool sameType);

    /// A thing's own place, or that of a group on the way to it.
    struct Level {
        std::uint64_t order = 0;  ///< sorting layer, sorting order and queue
        std::uint32_t distance = 0, place = 0, id = 0;
        friend auto operator<=>(const Level&, const Level&) = default;
    };
    struct Item {
        Level own{};
        std::uint32_t groups = 0, groupCount = 0;  ///< in the room's levels, the outermost first
        Material* material = nullptr;
        const MaterialPropertyBlock* block = nullptr;
        Texture* texture = nullptr;
        Mesh* mesh = nullptr;     ///< null for quads
        std::uint32_t first = 0;  ///< in the room's worlds or corners
        std::uint32_t count = 0;  ///< of corners
        int pass = 0;
        std::uint8_t layer = 0;  ///< whose light falls on it
    };
    struct World {
        Matrix4x4 matrix;
        float ground;
    };

    Level MakeLevel(int sortingLayer, int sortingOrder, int queue, Vector3 position, int place, int id,
                    float farther = 0) const;
    void Add(Item item);
    void Sort();

    const Camera& camera_;
    Vector3 eye_, forward_;
    bool flat_;  ///< distances are measured along the view

    int layer_ = 0, sortingLayer_ = 0, sortingOrder_ = 0, sortingPlace_ = 0, id_ = 0;
    Vector3 position_;
    float ground_ = 0, farther_ = 0;
    const MaterialPropertyBlock* block_ = nullptr;
    std::uint32_t groups_ = 0, groupCount_ = 0;

    /// Goes from list to list, so that a frame takes no new memory.
    struct Room {
        std::vector<Renderer*> renderers;  ///< that may add to it
        std::vector<Item> items;
        std::vector<std::uint32_t> order;  ///< of items
        std::vector<Level> levels;
        std::vector<World> worlds;
        std::vector<QuadVertex> corners, sorted;
    };
    static std::vector<Room>& FreeRooms();
    Room room_;
};

}  // namespace engine
