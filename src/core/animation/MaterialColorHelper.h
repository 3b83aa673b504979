#pragma once

#include <string>
#include <vector>

#include "engine/maths/Vector.h"
#include "engine/objects/Handle.h"
#include "engine/scene/Component.h"

namespace engine {
class Material;
class MeshFilter;
class Node;
class Renderer;
}  // namespace engine

namespace core {

/// Tints an object, and gives it its own colours back. Main thread only.
class MaterialColorHelper {
public:
    /// The property that tints the material; empty where there is none.
    static std::string FindColorProperty(const engine::Material& material);

    /// Remembers the renderer of the node, or all below it too, inactive ones included.
    void Capture(engine::Node& node, bool recursive);
    void Apply(engine::Color color);
    void Restore();

private:
    struct Tinted {
        engine::Handle<engine::Renderer> renderer;
        std::string property;
        engine::Color color;
        void Set(engine::Color to) const;
    };
    std::vector<Tinted> captured_;
};

/// The same with the colours of the vertices, of which it remembers one for each mesh.
class MeshColorHelper {
public:
    void Capture(engine::Node* node, bool recursive);
    void Restore();

    /// Every vertex gets it.
    static void SetMeshColor(engine::MeshFilter* filter, engine::Color color);

private:
    struct Painted {
        engine::Handle<engine::MeshFilter> filter;
        engine::Color color;
    };
    std::vector<Painted> captured_;
};

/// Lets the main texture of its renderer run on and on.
class TextureScroll : public engine::Component {
    ENGINE_TYPE(TextureScroll);

public:
    float speedX = 0, speedY = 0;  ///< textures a second
    void Update() override;
};

/// Remembers how fast one runs.
class ScrollSpeedHelper {
public:
    void Capture(TextureScroll& scroll) { scroll_ = &scroll, speedX_ = scroll.speedX, speedY_ = scroll.speedY; }
    void Restore() {
        if (scroll_) scroll_->speedX = speedX_, scroll_->speedY = speedY_;
    }

private:
    engine::Handle<TextureScroll> scroll_;
    float speedX_ = 0, speedY_ = 0;
};

}  // namespace core
