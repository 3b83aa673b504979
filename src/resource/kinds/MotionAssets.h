#pragma once

#include <string>
#include <vector>

#include "core/stream/Bytes.h"
#include "engine/maths/Geometry.h"
#include "engine/maths/Vector.h"

namespace core {
class QelmarStream;
}
namespace engine {
class Object;
struct StoredAsset;
}  // namespace engine

/// Flat pictures and what moves them, as assets of a bundle. They name each other, and are looked for in the
/// bundle that they lie in.
namespace resource {

/// Kind "sprite": a part of a texture.
struct SpriteAsset {
    std::string texture;
    engine::Rect rect;  ///< in pixels, from the lower left corner
    engine::Vector2 pivot{0.5f, 0.5f};
    float pixelsPerUnit = 100;
    engine::Vector4 border{};  ///< left, bottom, right, top, in pixels

    void Transfer(core::QelmarStream& stream);
    static engine::Object* Load(const engine::StoredAsset& asset);
};

/// Kind "frames": a clip that shows sprites one after another.
struct FramesAsset {
    std::string path{};  ///< of the sprite renderer, below the node that plays
    float framesPerSecond = 10;
    bool loop = true;
    std::vector<std::string> sprites;

    void Transfer(core::QelmarStream& stream);
    static engine::Object* Load(const engine::StoredAsset& asset);
};

/// Kind "controller": the states of an animator. Clips are of the kinds "clip" and "frames".
struct ControllerAsset {
    struct State {
        std::string name, clip;
        float speed = 1;
    };
    struct Transition {
        std::string from, to, parameter;
        int value = 0;
        float fade = 0;
    };
    struct Layer {
        std::string name;
        std::vector<State> states;
        std::vector<Transition> transitions;
    };
    std::vector<Layer> layers;

    void Transfer(core::QelmarStream& stream);
    static engine::Object* Load(const engine::StoredAsset& asset);
};

/// Kind "override": another controller with other clips for some of its states.
struct OverrideAsset {
    struct Change {
        std::string state, clip;
    };
    std::string controller;
    std::vector<Change> changes;

    void Transfer(core::QelmarStream& stream);
    static engine::Object* Load(const engine::StoredAsset& asset);
};

/// The bytes of one of these, for engine::BundleWriter.
template <class Asset>
core::Bytes WriteAsset(Asset asset);

}  // namespace resource
