/*
 * Stores sprites, frame clips, animator controllers and overrides as bytes, and makes engine
 * objects of them again. One Transfer for each kind serves both directions: WriteAsset runs it on
 * a new stream, ReadAsset on one over the stored bytes. The order of fields in Transfer is
 * therefore the format, and changing it makes stored assets unreadable. Load finds the named
 * assets in the same bundle before it creates its own object, so a missing one throws without
 * leaving anything half made.
 */
#include "resource/kinds/MotionAssets.h"

#include "core/stream/QelmarStream.h"
#include "engine/bundle/AssetBundle.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture.h"
#include "engine/log/Error.h"
#include "engine/motion/AnimatorController.h"
#include "resource/stored/Transfer.h"

namespace resource {
namespace {

using core::QelmarStream;
using engine::Object;
using engine::StoredAsset;

/// An empty text.
constexpr std::size_t kTextLength = sizeof(std::int16_t);

template <class Asset>
Asset ReadAsset(const StoredAsset& stored) {
    QelmarStream stream(core::Bytes(stored.bytes.begin(), stored.bytes.end()));
    Asset asset;
    asset.Transfer(stream);
    return asset;
}

// Throws instead of returning null, so that callers can use the result unchecked.
template <class T>
T* Need(const StoredAsset& stored, const std::string& name) {
    T* found = stored.bundle.LoadAsset<T>(name);
    if (!found) throw engine::DataError(std::string("it needs ") + engine::TypeOf<T>().name + " " + name);
    return found;
}

}  // namespace

// Takes a copy because Transfer isn't const: the same code fills the fields when it reads.
template <class Asset>
core::Bytes WriteAsset(Asset asset) {
    QelmarStream stream;
    asset.Transfer(stream);
    return std::move(*stream.DetachMemoryStream());
}
// The template's body is visible only here, so a new kind needs its own line or its callers won't
// link.
template core::Bytes WriteAsset(SpriteAsset);
template core::Bytes WriteAsset(FramesAsset);
template core::Bytes WriteAsset(ControllerAsset);
template core::Bytes WriteAsset(OverrideAsset);

void SpriteAsset::Transfer(QelmarStream& stream) {
    // The qualifier is needed: inside the struct, the member Transfer hides the function of the
    // namespace.
    resource::Transfer(stream, texture, rect, pivot, pixelsPerUnit, border);
}

Object* SpriteAsset::Load(const StoredAsset& stored) {
    const SpriteAsset asset = ReadAsset<SpriteAsset>(stored);
    auto* sprite = engine::Create<engine::Sprite>(Need<engine::Texture2D>(stored, asset.texture), asset.rect,
                                                  asset.pivot, asset.pixelsPerUnit);
    sprite->border = asset.border;
    return sprite;
}

void FramesAsset::Transfer(QelmarStream& stream) {
    resource::Transfer(stream, path, framesPerSecond, loop);
    TransferList(stream, sprites, kTextLength, [&](std::string& name) { resource::Transfer(stream, name); });
}

Object* FramesAsset::Load(const StoredAsset& stored) {
    const FramesAsset asset = ReadAsset<FramesAsset>(stored);
    // Written as a negation so that NaN is refused too; the rate divides below.
    if (!(asset.framesPerSecond > 0)) throw engine::DataError("its frames take no time");
    std::vector<engine::AnimationClip::ObjectKey> keys;
    // The keys made so far give the time: at 10 frames per second the third sprite finds two keys
    // and starts at 0.2 seconds.
    for (const std::string& name : asset.sprites)
        keys.push_back({static_cast<float>(keys.size()) / asset.framesPerSecond, Need<engine::Sprite>(stored, name)});
    auto* clip = engine::Create<engine::AnimationClip>();
    clip->frameRate = asset.framesPerSecond;
    clip->wrapMode = asset.loop ? engine::MotionWrap::Loop : engine::MotionWrap::Once;
    clip->SetObjects(asset.path, "SpriteRenderer", "sprite", std::move(keys));
    return clip;
}

void ControllerAsset::Transfer(QelmarStream& stream) {
    TransferList(stream, layers, kTextLength, [&](Layer& layer) {
        resource::Transfer(stream, layer.name);
        // The size is a lower bound for one element: a state has two texts of at least 2 bytes
        // each, so 4, with its speed left out.
        TransferList(stream, layer.states, 2 * kTextLength,
                     [&](State& state) { resource::Transfer(stream, state.name, state.clip, state.speed); });
        TransferList(stream, layer.transitions, 3 * kTextLength, [&](Transition& way) {
            resource::Transfer(stream, way.from, way.to, way.parameter, way.value, way.fade);
        });
    });
}

Object* ControllerAsset::Load(const StoredAsset& stored) {
    std::vector<engine::AnimatorController::Layer> layers;
    // The loop's reference is bound to a member of the temporary, which keeps the whole asset
    // alive until the loop ends.
    for (const Layer& layer : ReadAsset<ControllerAsset>(stored).layers) {
        engine::AnimatorController::Layer& made = layers.emplace_back();
        made.name = layer.name;
        for (const State& state : layer.states) {
            // A state may go without a clip. Only a name that is given has to be found.
            engine::AnimationClip* clip = nullptr;
            if (!state.clip.empty()) clip = Need<engine::AnimationClip>(stored, state.clip);
            made.states.push_back({state.name, clip, state.speed});
        }
        for (const Transition& way : layer.transitions)
            made.transitions.push_back({way.from, way.to, way.parameter, way.value, way.fade});
    }
    auto* controller = engine::Create<engine::AnimatorController>();
    controller->layers = std::move(layers);
    return controller;
}

void OverrideAsset::Transfer(QelmarStream& stream) {
    resource::Transfer(stream, controller);
    TransferList(stream, changes, 2 * kTextLength,
                 [&](Change& change) { resource::Transfer(stream, change.state, change.clip); });
}

Object* OverrideAsset::Load(const StoredAsset& stored) {
    const OverrideAsset asset = ReadAsset<OverrideAsset>(stored);
    std::vector<engine::AnimationClip*> clips;
    // Clip i belongs to change i, which the loop below relies on. Finding them all first keeps a
    // missing one from leaving a controller behind.
    for (const Change& change : asset.changes) clips.push_back(Need<engine::AnimationClip>(stored, change.clip));
    auto* controller =
        engine::Create<engine::AnimatorOverrideController>(Need<engine::AnimatorController>(stored, asset.controller));
    for (std::size_t i = 0; i < clips.size(); ++i) controller->SetClip(asset.changes[i].state, clips[i]);
    return controller;
}

}  // namespace resource
