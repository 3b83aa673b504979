/*
 * Keeps the parts that show one scene node and changes the look of their material. AddPart fills a
 * record and notes shader, queue and colour; the changing methods then go through Mtrl(), which
 * may make a private copy, while tests and reads go through ShareMtrl(), which doesn't. Many of
 * them run through ForEach and so reach the records in `sameName` too. Fading swaps in a
 * transparent shader and keeps the former one in `solidShader`, on which SaveShader and
 * RestoreSolidShader rely. Records come from one pool by Take and return through GiveNodeBack,
 * which empties them first.
 */
#include "render/option/GameObjectOptionNode.h"

#include <algorithm>
#include <utility>

#include "core/config/ConfigNames.h"
#include "core/config/GameConfig.h"
#include "core/enums/RenderTypes.h"
#include "engine/graphics/Shader.h"
#include "engine/graphics/Texture.h"
#include "engine/log/Log.h"
#include "engine/motion/Animation.h"
#include "engine/motion/Animator.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/physics/Collider2D.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/PrivateCopies.h"
#include "engine/scene/Node.h"
#include "render/graph/GraphManager.h"
#include "render/option/CustomAnimationController.h"
#include "render/option/GameObjectOption.h"
#include "render/picking/PickShape.h"

namespace render {

using core::ShaderPropertyType;
using engine::Color;
using engine::Handle;
using engine::Material;
using engine::PropertyId;
using engine::Texture;
using engine::Value;

ENGINE_DEFINE(GameObjectOptionNode, core::PooledObject, "Tessark.CommonSystem.Proxy.Component.GameObjectOptionNode") {}

namespace {

core::ObjectPool& Pool() {
    // Made at the first call and released from its owner, so it is never destroyed: a record given
    // back while the program ends still finds its pool.
    static core::ObjectPool& pool = *core::MakePool<GameObjectOptionNode>(4096).release();
    return pool;
}

PropertyId ColorId() {
    static const PropertyId id(core::ConfigNames::kColor);
    return id;
}
PropertyId EffectSymbolId() {
    static const PropertyId id(core::ConfigNames::kEffectSymbol);
    return id;
}

/// The component, where it is of that class.
template <class T>
T* As(engine::Component& component, const engine::Type& type) {
    // Is() has to accept derived classes: AddPart first asks for a Renderer and then, of the same
    // component, for a SkinnedMeshRenderer.
    return type.Is(engine::TypeOf<T>()) ? static_cast<T*>(&component) : nullptr;
}

}  // namespace

// ---- The record ----

void GiveNodeBack::operator()(GameObjectOptionNode* record) const noexcept {
    // Emptied before the pool gets it back, so that it holds on to no material or node while it
    // waits there.
    record->Destroy();
    core::GiveBack()(record);
}

GameObjectOptionNodePtr GameObjectOptionNode::Take(std::string_view nodeName, GameObjectOption* owner) {
    // Owned at once by a pointer with the right deleter, so the record goes back to the pool even
    // if copying the name throws.
    GameObjectOptionNodePtr record(static_cast<GameObjectOptionNode*>(Pool().Create().release()));
    record->nodeName = nodeName;
    record->parent_ = owner;
    return record;
}

// Has to reset whatever a record can gather, since the pool hands the same object out again; a new
// field needs its line here too. The material goes first, while `own_` and `isShared_` still tell
// whether this record has to end it. Clearing `sameName` runs GiveNodeBack on each namesake, which
// empties and returns it in the same way.
void GameObjectOptionNode::Destroy() {
    EndOwnMaterial();
    nodeName.clear();
    renderer = {}, mesh = {}, particleSystem = {}, animation = {}, animator = {}, controller = {};
    collider2D = {}, meshMarker = {}, colliderMarker = {}, savedShader = {}, solidShader = {}, parent_ = {};
    pickShape = nullptr;
    sameName.clear();
    ROVMask = 0;
    savedRenderQueue = 0;
    savedColor = engine::kWhite;
    tintColor = {0, 0, 0, 1};
}

void GameObjectOptionNode::CopyTo(TrackedObject* target, bool) const {
    if (auto* record = dynamic_cast<GameObjectOptionNode*>(target)) record->ROVMask = ROVMask;
}

GameObjectOption* GameObjectOptionNode::Parent() const {
    return parent_.Get();
}

void GameObjectOptionNode::AddPart(engine::Component& component) {
    const engine::Type& type = component.GetType();
    if (auto* shown = As<engine::Renderer>(component, type)) {
        renderer = shown;
        // A skinned renderer carries its mesh itself, while others have it in a MeshFilter on the
        // same node. With neither, `mesh` stays as it was.
        if (auto* skinned = As<engine::SkinnedMeshRenderer>(component, type))
            mesh = skinned->SharedMesh();
        else if (auto* filter = component.GetNode().GetComponent<engine::MeshFilter>())
            mesh = filter->SharedMesh();
        // Needs `renderer` to be set already, as ShareMtrl() reads the material through it.
        SaveLook();
    } else if (auto* particles = As<engine::ParticleSystem>(component, type)) {
        particleSystem = particles;
        // Particles are drawn by a renderer on their own node. It is fetched here in case it
        // wasn't added yet, and the inner call also notes its look; a renderer that is already
        // known is kept.
        if (!renderer)
            if (auto* own = component.GetNode().GetComponent<engine::Renderer>()) AddPart(*own);
    } else if (auto* clips = As<engine::Animation>(component, type)) {
        animation = clips;
    } else if (auto* states = As<engine::Animator>(component, type)) {
        animator = states;
    } else if (auto* merged = As<CustomAnimationController>(component, type)) {
        controller = merged;
    } else if (auto* flat = As<engine::Collider2D>(component, type)) {
        collider2D = flat;
    }
}

// `own_` and `isShared_` are left out on purpose of ownership: if both records held the material
// as theirs, both would end it. The markers and the tint stay behind as well.
void GameObjectOptionNode::CopyParts(const GameObjectOptionNode& from) {
    renderer = from.renderer, mesh = from.mesh, particleSystem = from.particleSystem;
    animation = from.animation, animator = from.animator, controller = from.controller;
    collider2D = from.collider2D, pickShape = from.pickShape;
    ROVMask = from.ROVMask;
    savedShader = from.savedShader, savedRenderQueue = from.savedRenderQueue, savedColor = from.savedColor;
    solidShader = from.solidShader;
}

void GameObjectOptionNode::MoveLookFrom(GameObjectOptionNode& from) {
    // Comes first, since the next lines overwrite `own_` and the old material could then no longer
    // be let go.
    EndOwnMaterial();
    // The material and its flag move together and are cleared in the source, so that just one of
    // the two records will end it.
    own_ = std::exchange(from.own_, {});
    isShared_ = std::exchange(from.isShared_, false);
    renderer = std::exchange(from.renderer, {});
    mesh = std::exchange(from.mesh, {});
    pickShape = std::exchange(from.pickShape, nullptr);
    collider2D = std::exchange(from.collider2D, {});
    savedShader = std::exchange(from.savedShader, {});
    savedRenderQueue = std::exchange(from.savedRenderQueue, 0);
    solidShader = std::exchange(from.solidShader, {});
    savedColor = from.savedColor;
}

// A mesh, a particle system or a controller doesn't count by itself: a record that holds nothing
// else is empty.
bool GameObjectOptionNode::IsEmpty() const {
    return !renderer && !animation && !animator && !pickShape && !collider2D;
}

void GameObjectOptionNode::SaveLook() {
    const Material* material = ShareMtrl();
    if (!material) return;
    savedShader = material->GetShader();
    savedRenderQueue = material->RenderQueue();
    // Without a colour property `savedColor` keeps its value, which is white in a record fresh
    // from the pool.
    if (material->HasProperty(ColorId())) savedColor = material->MainColor();
}

// ---- Whose material it is ----

Material* GameObjectOptionNode::Mtrl() const {
    // With a renderer its answer counts, even if it has no material; `own_` is not a fallback for
    // that case.
    return renderer ? renderer->GetMaterial() : own_.Get();
}

Material* GameObjectOptionNode::ShareMtrl() const {
    return renderer ? renderer->SharedMaterial() : own_.Get();
}

void GameObjectOptionNode::EndOwnMaterial() {
    // The flag must be read before it is reset below. A shared material is merely forgotten,
    // because somebody else ends it.
    if (!isShared_) engine::PrivateCopies::Leave(own_);
    own_ = {};
    isShared_ = false;
}

void GameObjectOptionNode::SetMtrl(Handle<Material> material, bool isShared) {
    // Setting the same material again must not let go of it, as it is still in use; then only the
    // flag changes. For example, SetMtrl(m) and then SetMtrl(m, true) keeps m but leaves its end
    // to the other holder.
    if (material != own_) EndOwnMaterial();
    own_ = material;
    isShared_ = isShared;
}

void GameObjectOptionNode::ReplaceMaterial(Handle<Material> material) {
    // Without a material the copy is empty too, and both the renderer and the record end up with
    // none.
    Handle<Material> copy = material ? material->Copy() : nullptr;
    // The renderer changes over before SetMtrl lets go of the old material, which may end only
    // once no renderer shows it.
    if (renderer) renderer->SetMaterial(copy);
    SetMtrl(copy);
}

// ---- Shaders ----

namespace {

/// What one can see through comes after what is solid, or the ground would cover it.
void ChangeShader(Material& material, engine::Shader* shader) {
    material.SetShader(shader);
    const int queue = shader ? shader->RenderQueue() : 0;
    // The queue is only ever raised here, so a material that was placed later on purpose keeps its
    // place. Say the band starts at 3000 and the shader asks for 3000: a material at 2000 moves to
    // 3000, one at 3100 stays. A missing shader counts as 0 and leaves the queue alone.
    if (queue >= static_cast<int>(core::RenderQueueBand::eTransparentQueue))
        material.SetRenderQueue(std::max(material.RenderQueue(), queue));
}

}  // namespace

void GameObjectOptionNode::ReplaceShader(Handle<engine::Shader> shader) {
    ForEach([&](GameObjectOptionNode& node) {
        if (!node.renderer) return;
        if (Material* material = node.Mtrl()) {
            // Must run before the change, or RestoreShader would bring back the new shader. Just
            // the last step is remembered: going from A to B and then to C saves A, then B, so
            // RestoreShader leads back to B.
            node.SaveShader();
            ChangeShader(*material, shader.Get());
        } else {
            // There was no look to save here. The record owns the new material, and the renderer
            // is given the same one, not a copy.
            node.SetMtrl(engine::Create<Material>(shader.Get()));
            node.renderer->SetMaterial(node.own_);
        }
    });
}

// While faded, the material shows the transparent variant, so the solid shader is saved in its
// place. The queue saved earlier is kept as well, since ChangeShader may have raised the present
// one. Unless it has faded, the record must have a material, as ShareMtrl() is used unchecked.
void GameObjectOptionNode::SaveShader() {
    const bool hasFaded = HasFaded();
    savedShader = hasFaded ? solidShader : ShareMtrl()->GetShader();
    if (!hasFaded) savedRenderQueue = ShareMtrl()->RenderQueue();
}

void GameObjectOptionNode::RestoreShader() {
    ForEach([](GameObjectOptionNode& node) {
        const Material* shared = node.savedShader ? node.ShareMtrl() : nullptr;
        // Shaders are compared by name. Where the right one is already shown, Mtrl() isn't called,
        // so no private copy is made for nothing; the queue then stays as it is too.
        if (!shared || (shared->GetShader() && shared->GetShader()->name == node.savedShader->name)) return;
        Material* material = node.Mtrl();
        material->SetShader(node.savedShader.Get());
        // Zero stands for a queue that was never noted, and is not applied.
        if (node.savedRenderQueue) material->SetRenderQueue(node.savedRenderQueue);
    });
}

void GameObjectOptionNode::SetTransparentShader() {
    const Material* shared = ShareMtrl();
    if (!shared || !GraphManager::Instance) return;
    if (const auto shader = GraphManager::Instance->GetTransparentShader(shared->GetShader())) {
        // Noted only once a variant was found, and before ChangeShader, after which the solid
        // shader could no longer be read from the material.
        solidShader = shared->GetShader();
        ChangeShader(*Mtrl(), shader.Get());
    }
}

void GameObjectOptionNode::RestoreSolidShader() {
    // If another shader was put in since the fade, it stays. `solidShader` is forgotten either
    // way, but only at the end, as HasFaded() needs it. The alpha isn't touched.
    if (HasFaded()) {
        Mtrl()->SetShader(solidShader.Get());
        if (savedRenderQueue) Mtrl()->SetRenderQueue(savedRenderQueue);
    }
    solidShader = {};
}

bool GameObjectOptionNode::HasFaded() const {
    const Material* shared = solidShader && GraphManager::Instance ? ShareMtrl() : nullptr;
    // A noted `solidShader` isn't proof enough, because ReplaceShader may have changed the
    // material since; it must still show the variant that belongs to it.
    return shared && shared->GetShader() == GraphManager::Instance->GetTransparentShader(solidShader).Get();
}

// ---- Colours ----

void GameObjectOptionNode::RestoreColor() {
    ForEach([](GameObjectOptionNode& node) {
        const Material* shared = node.ShareMtrl();
        // The property is looked for on the shared material, so a node without one doesn't get a
        // private copy just for being asked.
        if (shared && shared->HasProperty(ColorId())) node.Mtrl()->SetMainColor(node.savedColor);
    });
}

void GameObjectOptionNode::ResetColor() {
    ForEach([](GameObjectOptionNode& node) {
        if (Material* material = node.Mtrl()) material->SetMainColor(node.savedColor);
    });
}

void GameObjectOptionNode::SetColor(Color color) {
    ForEach([&](GameObjectOptionNode& node) {
        // The alpha passed in is dropped, and so is the current one: after SetAlpha(0.3) on a
        // record saved with alpha 1, SetColor brings the alpha back to 1.
        if (Material* material = node.Mtrl()) material->SetMainColor({color.r, color.g, color.b, node.savedColor.a});
    });
}

void GameObjectOptionNode::Tint(float red, float green, float blue) {
    // Remembered on this record even if its material is passed over below. Where the material does
    // take the tint, the alpha of 1 gives way to the current one: after SetAlpha(0.4), Tint(1, 0,
    // 0) stores and shows (1, 0, 0, 0.4).
    tintColor = {red, green, blue, 1};
    ForEach([&](GameObjectOptionNode& node) {
        const Material* shared = node.ShareMtrl();
        if (!shared || !shared->HasProperty(ColorId()) || shared->HasProperty(EffectSymbolId())) return;
        node.tintColor = {red, green, blue, shared->MainColor().a};
        node.Mtrl()->SetMainColor(node.tintColor);
    });
}

void GameObjectOptionNode::SetAlpha(float alpha) {
    ForEach([&](GameObjectOptionNode& node) {
        // Comes before the material is read, since the swap may give the renderer a private copy
        // and another shader, and the colour has to be looked for on those.
        if (alpha < 1) node.SetTransparentShader();
        const Material* shared = node.ShareMtrl();
        if (!shared || !shared->HasProperty(ColorId())) return;
        Color color = shared->MainColor();
        color.a = alpha;
        node.Mtrl()->SetMainColor(color);
    });
}

void GameObjectOptionNode::SetFlash(float value) {
    static const PropertyId kFlash("_FlashCol");
    SetPropertyValue(kFlash, value);
}

// ---- Other properties ----

template <class F>
void GameObjectOptionNode::ChangeAll(PropertyId id, F&& change) {
    ForEach([&](GameObjectOptionNode& node) {
        const Material* shared = node.ShareMtrl();
        // Mtrl() is reached only after the test, so materials without the property are neither
        // copied nor changed.
        if (shared && shared->HasProperty(id)) change(*node.Mtrl());
    });
}

void GameObjectOptionNode::SetPropertyColor(PropertyId id, Color color) {
    ChangeAll(id, [&](Material& material) { material.SetColor(id, color); });
}
void GameObjectOptionNode::SetPropertyValue(PropertyId id, float value) {
    ChangeAll(id, [&](Material& material) { material.SetFloat(id, value); });
}
void GameObjectOptionNode::SetPropertyVector(PropertyId id, engine::Vector4 value) {
    ChangeAll(id, [&](Material& material) { material.SetVector(id, value); });
}

void GameObjectOptionNode::SetMaterialProperty(PropertyId id, engine::Vector4 value) {
    const Material* shared = ShareMtrl();
    if (shared && shared->HasProperty(id)) Mtrl()->SetVector(id, value);
}
void GameObjectOptionNode::SetMaterialFloat(PropertyId id, float value) {
    const Material* shared = ShareMtrl();
    if (shared && shared->HasProperty(id)) Mtrl()->SetFloat(id, value);
}

namespace {

/// 16 numbers, column by column.
std::vector<float> Numbers(const Value& value) {
    std::vector<float> numbers;
    for (const Value& number : value.AsList()) numbers.push_back(static_cast<float>(number.AsNumber()));
    return numbers;
}

}  // namespace

void GameObjectOptionNode::SetMaterialValue(PropertyId id, const Value& value, ShaderPropertyType kind) {
    auto require = [&](bool fits) {
        if (!fits) throw engine::ArgumentError("a value for " + id.Name() + " is of another kind");
    };
    const Material* shared = ShareMtrl();
    // Checked before the value is, so a value of the wrong kind raises no error where the material
    // lacks the property.
    if (!shared || !shared->HasProperty(id)) return;
    switch (kind) {
        case ShaderPropertyType::eFloat:
        case ShaderPropertyType::eRange:
            require(value.IsNumber());
            return Mtrl()->SetFloat(id, static_cast<float>(value.AsNumber()));
        case ShaderPropertyType::eFloat4:
            require(value.IsVector());
            return Mtrl()->SetVector(id, value.AsVector());
        case ShaderPropertyType::eFloat4x4: {
            const std::vector<float> numbers = Numbers(value);
            // Has to come before the copy, which writes as many numbers as the list holds: a 17th
            // would land beyond the matrix.
            require(numbers.size() == 16);
            engine::Matrix4x4 matrix;
            std::ranges::copy(numbers, matrix.m);
            return Mtrl()->SetMatrix(id, matrix);
        }
        case ShaderPropertyType::eFloatArray:
            if (value.IsList()) Mtrl()->SetFloatArray(id, Numbers(value));
            return;
        case ShaderPropertyType::eVectorArray: {
            std::vector<engine::Vector4> vectors;
            for (const Value& vector : value.AsList()) vectors.push_back(vector.AsVector());
            if (value.IsList()) Mtrl()->SetVectorArray(id, vectors);
            return;
        }
        default:
            return;
    }
}

Value GameObjectOptionNode::GetMaterialValue(PropertyId id, ShaderPropertyType kind) const {
    const Material* material = ShareMtrl();
    if (!material) return {};
    if (kind == ShaderPropertyType::eFloat || kind == ShaderPropertyType::eRange) return material->GetFloat(id);
    if (kind == ShaderPropertyType::eFloat4) return material->GetVector(id);
    if (kind != ShaderPropertyType::eFloat4x4) return {};
    const engine::Matrix4x4 matrix = material->GetMatrix(id);
    // The numbers come out in the order in which SetMaterialValue takes them, so a matrix that was
    // read can be set again unchanged.
    return Value::List(std::begin(matrix.m), std::end(matrix.m));
}

// ---- Textures ----

bool GameObjectOptionNode::SetTexture(PropertyId id, Handle<Texture> texture) {
    if (!ShareMtrl()) return false;
    ForEach([&](GameObjectOptionNode& node) {
        if (Material* material = node.Mtrl()) material->SetTexture(id, texture);
    });
    return true;
}

Handle<Texture> GameObjectOptionNode::TakeTexture(PropertyId id) {
    const Material* shared = ShareMtrl();
    // With no material here there is no texture to give, yet the namesakes are still cleared. With
    // one, only this record's material loses its texture.
    if (!shared) {
        ForEach([&](GameObjectOptionNode& node) {
            if (Material* material = node.Mtrl()) material->SetTexture(id, nullptr);
        });
        return nullptr;
    }
    Handle<Texture> texture = shared->GetTexture(id);
    // An empty slot is left alone, which spares the material a private copy.
    if (texture) Mtrl()->SetTexture(id, nullptr);
    return texture;
}

// ---- Meshes, shadows, animations ----

void GameObjectOptionNode::SetMesh(Handle<engine::Mesh> newMesh) {
    // Kept even where the checks below end in a warning, so SetMeshBounds works on the new mesh
    // from here on.
    mesh = newMesh;
    if (!renderer) return engine::Log::Warning("renderer missing!");
    if (renderer->GetType().Is(engine::TypeOf<engine::SkinnedMeshRenderer>()))
        return engine::Log::Warning("you should not set this mesh!");
    if (auto* filter = renderer->GetNode().GetComponent<engine::MeshFilter>()) filter->SetSharedMesh(newMesh);
}

void GameObjectOptionNode::SetMeshBounds(engine::Vector3 min, engine::Vector3 max) {
    if (mesh) mesh->bounds = engine::Bounds::FromMinMax(min, max);
}

void GameObjectOptionNode::EnableShadow(engine::Vector4 direction) {
    // Works on the shared material on purpose of reach: through Mtrl() the renderer would get a
    // copy, and the others that show the material would miss the change.
    Material* shared = ShareMtrl();
    if (!shared || shared->FindPass("SHADOW") < 0) return;
    shared->SetVector("_SDirection", direction);
    shared->SetPassEnabled("Vertex", true);
}

void GameObjectOptionNode::DisableShadow() {
    Material* shared = ShareMtrl();
    // Has to test and switch the same passes as EnableShadow. The direction set there stays on the
    // material.
    if (shared && shared->FindPass("SHADOW") >= 0) shared->SetPassEnabled("Vertex", false);
}

void GameObjectOptionNode::SetAnimationSpeed(float speed) {
    // An Animation without a clip of its own is passed over; otherwise the speed goes to all its
    // states, not just the one that plays.
    if (animation && animation->clip)
        for (const auto& state : animation->States()) state->speed = speed;
    // The animator follows only while UseDevelop() holds; otherwise its speed stays as it was.
    if (animator && core::GameConfig::UseDevelop()) animator->speed = speed;
}

void GameObjectOptionNode::RestartController() {
    if (controller) controller->Restart();
}

}  // namespace render
