/*
 * Calls TypeOf for each class in one list, which makes it known by name. A new class of these
 * folders needs a place in that list too.
 */
#include "engine/render/Types.h"

#include "engine/graphics/Sprite.h"
#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/SortingGroup.h"
#include "engine/render/SpriteRenderer.h"

namespace engine {

// The fold over the comma makes one call per class, from left to right.
template <class... T>
static void Register() {
    (TypeOf<T>(), ...);
}

void RegisterRenderTypes() {
    Register<Texture2D, RenderTexture, Sprite, Mesh, Shader, Material, Camera, Renderer, MeshFilter, MeshRenderer,
             SkinnedMeshRenderer, SpriteRenderer, SortingGroup, Light, TrailRenderer, LineRenderer>();
}

}  // namespace engine
