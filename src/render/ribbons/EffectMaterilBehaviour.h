#pragma once

#include "core/objects/QelmarBehaviour.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Mesh.h"
#include "render/option/ShownWithObject.h"

namespace render {

/// The base of effects that draw a mesh of their own making. Without a material they draw nothing.
class EffectMaterilBehaviour : public core::QelmarBehaviour, public ShownWithObject {
    ENGINE_TYPE(EffectMaterilBehaviour);

public:
    engine::Handle<engine::Material> material;

    /// For effects that face the camera. False where there is none yet.
    virtual bool FindCamera();

    void SetObjectShown(bool shown) override;

protected:
    /// Makes a new mesh and shows it on the node with this material. It ends with DropMesh.
    void ShowMesh(engine::Handle<engine::Material> shown);
    void DropMesh() { engine::DestroyImmediate(mesh_); }

    engine::Handle<engine::Mesh> mesh_;
    engine::Handle<engine::Transform> camera_;

private:
    bool isObjectShown_ = true;
};

}  // namespace render
