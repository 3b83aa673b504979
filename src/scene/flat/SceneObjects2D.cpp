/*
 * Turns a loaded texture into something visible on a flat map. MakeCopy takes the texture from its
 * resource, lets the subclass's Show put a renderer on a new node, and binds that node; ReturnCopy
 * takes it all apart again. Terrain shows a sprite, whose size depends on values shared by all
 * maps and set through Configure, while the background shows a quad whose material FillScreen
 * adjusts to the screen.
 */
#include "scene/flat/SceneObjects2D.h"

#include <algorithm>

#include "core/service/Provided.h"
#include "engine/graphics/Primitives.h"
#include "engine/graphics/Sprite.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/SpriteRenderer.h"
#include "render/option/GameObjectOption2D.h"
#include "resource/questions/ShaderRegistry.h"
#include "scene/blocks/FlatSettings.h"

namespace scene {

using engine::Node;
using engine::Object;
using engine::Texture2D;

// ---- Sprites ----

namespace {

// Until Configure has run the cut size is 0, which would give sprites an empty part of the
// texture.
float s_cutSize = 0, s_pixelsPerUnit = 100;

}  // namespace

void SceneSprite2D::Configure(const SceneCutData& cut) {
    s_cutSize = static_cast<float>(cut.cutSize);
    s_pixelsPerUnit = cut.scale;
}

engine::Sprite* SceneSprite2D::CreateSprite(Texture2D& texture, engine::Vector2 pivot) {
    // The part starts at the texture's origin and never reaches past its edges: a cut size of 512
    // on a texture of 256 by 1024 gives 256 by 512.
    const engine::Rect part{0, 0, std::min(s_cutSize, static_cast<float>(texture.Width())),
                            std::min(s_cutSize, static_cast<float>(texture.Height()))};
    return engine::Create<engine::Sprite>(&texture, part, pivot, s_pixelsPerUnit);
}

// ---- Things made of textures ----

PictureObject2D::PictureObject2D(std::uint32_t id, std::shared_ptr<render::DisplayInfo> info, core::ObjectType kind,
                                 object::DisplayCreateCallback onCreated)
    : SceneObjectWrapper(id, std::move(info), kind, std::move(onCreated)) {
    m_ObjectInfo->m_bRayPick = false;
}

void PictureObject2D::MakeCopy(resource::ResourceItem& picture) {
    texture_ = picture.CreateInstance(m_ObjectInfo->m_eCameraLayer).AsObject();
    auto* texture = dynamic_cast<Texture2D*>(texture_.Peek());
    // The resource may hold something other than a texture. What was taken is then returned at
    // once, and the object is bound to no node.
    if (!texture) {
        picture.ReleaseInstance(texture_);
        return Bind(nullptr);
    }
    auto* node = engine::Create<Node>(m_ObjectInfo->m_strResName.value_or(""));
    // Show has to come before the option component, because the renderer it adds is looked up and
    // dereferenced right after.
    look_ = Show(*texture, *node);
    auto& option = *node->AddComponent<render::GameObjectOption2D>();
    option._op->AddPart(*node->GetComponent<engine::Renderer>());
    option.SetIsRoot(true);
    Bind(node);
}

// The order runs from user to used: the node's renderer shows the look, and the look refers to the
// texture, which goes back last.
void PictureObject2D::ReturnCopy(resource::ResourceItem& picture, const engine::Handle<Node>& copy) {
    engine::DestroyImmediate(copy);
    engine::DestroyImmediate(look_);
    picture.ReleaseInstance(texture_);
}

Object* TerrainObject2D::Show(Texture2D& texture, Node& node) {
    engine::Sprite* sprite = SceneSprite2D::CreateTerrainSprite(texture);
    node.AddComponent<engine::SpriteRenderer>()->sprite = sprite;
    return sprite;
}

Object* BackgroundObject2D::Show(Texture2D& texture, Node& node) {
    constexpr int kShader = 30402;
    constexpr engine::Vector4 kWholeScreen{0, 0, 2, 2};
    auto* material = engine::Create<engine::Material>(core::Ask<resource::ShaderRegistry>().GetShader(kShader).Get());
    material->SetMainTexture(&texture);
    material->SetVector("_PosOffset", kWholeScreen);
    // The quad is shared with others and must not be destroyed here. Only the material is this
    // object's own, so it is the result and ReturnCopy destroys it.
    node.AddComponent<engine::MeshFilter>()->SetSharedMesh(engine::SharedPrimitive(engine::Primitive::Quad));
    node.AddComponent<engine::MeshRenderer>()->SetSharedMaterial(material);
    material_ = material;
    return material;
}

void BackgroundObject2D::FillScreen(float aspect) {
    const engine::Texture* picture = material_ ? material_->MainTexture() : nullptr;
    if (!picture || aspect <= 0) return;
    // This is the picture's shape divided by the screen's. A picture of 2048 by 1024 on a screen
    // of aspect 1.6 gives 1.25, so part is 0.8 by 1 and the offset is 0.1 by 0: a tenth is cut off
    // at the left and at the right. A square picture at aspect 2 gives 0.5 and loses a quarter at
    // the top and the bottom.
    const float wider = static_cast<float>(picture->Width()) / static_cast<float>(picture->Height()) / aspect;
    const engine::Vector2 part{std::min(1 / wider, 1.0f), std::min(wider, 1.0f)};
    material_->SetTextureScale("_MainTex", part);
    material_->SetTextureOffset("_MainTex", {(1 - part.x) / 2, (1 - part.y) / 2});
}

}  // namespace scene
