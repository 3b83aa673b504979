/*
 * Loads the table of effects, sounds and camera shakes that accompany animations, and runs single
 * events from it. ConcomitantRes reads its stream into a local ConcomitantFile, then installs that
 * in one process-wide store of models and definitions. ConcomitantManager::Create looks up a
 * definition there by resource, current state and animation number, and wraps it in a
 * ConcomitantEvent. Tick adds up the time and starts each part when it is due; the destructor ends
 * what was started. A running event shares ownership of its definition, so replacing the store
 * doesn't disturb it.
 */
#include "object/motion/Concomitants.h"

#include <algorithm>
#include <map>

#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "engine/scene/Node.h"
#include "media/sound/SoundSingleton.h"
#include "object/info/DisplayObjectManager.h"
#include "object/motion/AnimObjectWrapper.h"
#include "render/camera/RenderSystemManager.h"
#include "resource/stored/Transfer.h"

namespace object {

using core::QelmarStream;
using resource::TransferList;

namespace {

struct ConcomitantsInUse {
    std::map<int, std::vector<ConcomitantStateTable>> models;  ///< by resource
    std::map<int, std::shared_ptr<const ConcomitantDef>> definitions;
};
// Allocated once and never deleted, so it can still be reached while other statics are destroyed
// at exit.
ConcomitantsInUse& Concomitants() {
    static ConcomitantsInUse& all = *new ConcomitantsInUse;
    return all;
}

}  // namespace

// ---- The file ----

float ConcomitantDef::TotalEnd() const {
    // An absent part counts as 0. An effect from 0.5 for 2 seconds, a sound from 1 for 2 and a
    // shake of 1, without a material, give max(2.5, 3, 0, 1) = 3.
    return std::max({EffectId == 0 ? 0 : EffectStart + EffectDuration,
                     AudioName.empty() ? 0 : AudioStart + AudioDuration, MaterialId == 0 ? 0 : MaterialDuration,
                     CameraShake ? ShakeDuration : 0});
}

void ConcomitantDef::Transfer(QelmarStream& stream) {
    resource::Transfer(stream, Id, Name, AudioName, EffectName, MaterialName);
    // An id is in the stream only if its name isn't empty, so the names must be transferred before
    // the ids. Otherwise a freshly read definition keeps the id 0.
    if (!AudioName.empty()) resource::Transfer(stream, AudioId);
    if (!EffectName.empty()) resource::Transfer(stream, EffectId);
    if (!MaterialName.empty()) resource::Transfer(stream, MaterialId);
    // Keeps the place of a flag that stands before FollowOwner in the stream. Without it,
    // FollowOwner would take that flag's value.
    bool unused = false;
    resource::Transfer(stream, EffectStart, AudioStart, EffectDuration, AudioDuration, MaterialDuration, EndWithOwner,
                       CameraShake, ShakeDuration, unused, FollowOwner);
}

void ConcomitantFile::Transfer(QelmarStream& stream) {
    constexpr std::size_t kLeastModel = 8, kLeastState = 8, kLeastDefinition = 36;  // bytes
    auto transferState = [&](ConcomitantStateTable& table) {
        resource::Transfer(stream, table.State);
        TransferList(stream, table.EventIds, 16, [&](int& id) { resource::Transfer(stream, id); });
        // The ids all come first, then as many offsets without a count of their own. Equal lengths
        // matter later: Create checks an animation against EventIds only and then indexes Offsets
        // with it.
        table.Offsets.resize(table.EventIds.size());
        for (engine::Vector3& offset : table.Offsets) resource::Transfer(stream, offset);
    };
    TransferList(stream, models, kLeastModel, [&](Model& model) {
        resource::Transfer(stream, model.resourceId);
        TransferList(stream, model.states, kLeastState, transferState);
    });
    TransferList(stream, definitions, kLeastDefinition, [&](ConcomitantDef& each) { each.Transfer(stream); });
}

void ConcomitantFile::Install() && {
    // Empties the store before it is filled, so nothing of the earlier file is mixed with the new
    // one. If an id occurs twice, the later entry wins.
    ConcomitantsInUse& all = Concomitants() = {};
    for (Model& model : models) all.models[model.resourceId] = std::move(model.states);
    for (ConcomitantDef& each : definitions) {
        const int id = each.Id;
        all.definitions[id] = std::make_shared<ConcomitantDef>(std::move(each));
    }
}
void ConcomitantFile::Uninstall() {
    Concomitants() = {};
}

ENGINE_DEFINE(ConcomitantRes, resource::ResourceItem, "Tessark.ObjectSystem.Concomitant.ConcomitantRes") {}

bool ConcomitantRes::Parse() {
    if (!m_dataStream || m_dataStream->Length() == 0) return false;
    ConcomitantFile file;
    try {
        file.Transfer(*m_dataStream);
    } catch (const engine::DataError&) {
        engine::Log::Error("读写数据出错，可能用的kq是旧版本的文件");
        return false;
    }
    std::move(file).Install();
    return isRead_ = true;
}

void ConcomitantRes::ReleaseAssets() {
    // Only an item that has installed its file empties the store, and a second call does nothing.
    if (std::exchange(isRead_, false)) ConcomitantFile::Uninstall();
}

// ---- One that runs ----

std::unique_ptr<ConcomitantEvent> ConcomitantManager::Create(const AnimObjectWrapper& owner, int animation) {
    const ConcomitantsInUse& all = Concomitants();
    const auto model = all.models.find(owner.GetResId());
    if (model == all.models.end()) return nullptr;
    const auto table = std::ranges::find(model->second, ConComitantCurState, &ConcomitantStateTable::State);
    // A negative number turns into a huge unsigned one, so the single test against the size
    // rejects it too: in a table of 20, -1 fails just as 20 does.
    const auto place = static_cast<std::size_t>(animation);
    if (table == model->second.end() || place >= table->EventIds.size()) return nullptr;
    const auto definition = all.definitions.find(table->EventIds[place]);
    if (definition == all.definitions.end()) return nullptr;
    return std::make_unique<ConcomitantEvent>(owner, definition->second, table->Offsets[place]);
}

ConcomitantEvent::ConcomitantEvent(const AnimObjectWrapper& owner, std::shared_ptr<const ConcomitantDef> definition,
                                   engine::Vector3 offset)
    : owner_(owner), def_(std::move(definition)), offset_(offset) {
    // The material has no start time: it is requested at once and held until the event is
    // destroyed.
    if (def_->MaterialId != 0) material_.Load({.id = def_->MaterialId});
}

ConcomitantEvent::~ConcomitantEvent() {
    if (effect_ != 0 && DisplayObjectManager::Instance) DisplayObjectManager::Instance->ReleaseFrameworkObject(effect_);
    if (sound_ > 0 && media::SoundSingleton::Instance) media::SoundSingleton::Instance->DestroySound(sound_);
    if (isShaking_) Shake(false);
}

// Each part starts on the first tick that reaches its time: with EffectStart 0.5 and ticks of 0.2,
// that is the third, at 0.6. The exchange stands last in its condition, so the flag is set only
// when the time has come, and the part is tried just once.
bool ConcomitantEvent::Tick(float deltaTime) {
    elapsed_ += deltaTime;
    if (def_->EffectId != 0 && elapsed_ >= def_->EffectStart && !std::exchange(hasEffect_, true)) ShowEffect();
    if (effect_ != 0) FollowVisibility();
    if (!def_->AudioName.empty() && elapsed_ >= def_->AudioStart && !std::exchange(hasSound_, true)) PlaySound();
    const bool shakes = def_->CameraShake && elapsed_ < def_->ShakeDuration;
    // Called only on a change: once to begin, and once when ShakeDuration is reached.
    if (shakes != isShaking_) Shake(shakes);
    return elapsed_ <= def_->TotalEnd();
}

void ConcomitantEvent::ShowEffect() {
    DisplayObjectManager* objects = DisplayObjectManager::Instance;
    const engine::Node* node = owner_.GetNode();
    if (!objects || !node) return;
    // The place is worked out once, at the start; later ticks only change visibility. For an owner
    // turned by 180 degrees about y, an offset of (1, 0, 0) puts the effect at -1 along x from it.
    const engine::Transform& place = node->GetTransform();
    const std::shared_ptr<render::DisplayInfo> info =
        objects->BuildResourceInfo(def_->EffectId, {.world = owner_.GetWorldType(),
                                                    .position = place.Position() + place.Rotation() * offset_,
                                                    .direction = place.EulerAngles().y});
    if (info) effect_ = objects->CreateFrameworkObject({}, info);
}

/// Nobody sees sparks of a figure that is hidden.
void ConcomitantEvent::FollowVisibility() const {
    const DisplayObjectManager* objects = DisplayObjectManager::Instance;
    // Looked up by number on each tick, not held, so an effect that is gone, or isn't an
    // ObjectWrapper, is simply passed over.
    const auto effect =
        std::dynamic_pointer_cast<ObjectWrapper>(objects ? objects->GetFrameworkObject(effect_) : nullptr);
    if (effect) effect->SetVisible(owner_.IsActive() && owner_.IsSeen());
}

void ConcomitantEvent::PlaySound() {
    if (!media::SoundSingleton::Instance) return;
    sound_ = media::SoundSingleton::Instance->Play2DSound({.soundName = def_->AudioName, .userValue = def_->AudioId});
}

void ConcomitantEvent::Shake(bool on) {
    constexpr float kSeconds = 1.5f, kAmplitude = 0.5f, kDecay = 0;
    // Noted before the camera is looked for. Without a camera, Tick would otherwise call this
    // again on every frame of the shake.
    isShaking_ = on;
    const render::RenderSystemManager* cameras = render::RenderSystemManager::Instance;
    const auto camera = cameras ? cameras->GetPipeline(owner_.GetWorldType()) : nullptr;
    if (!camera) return;
    if (on)
        shake_ = camera->StartShake(kSeconds, kAmplitude, kDecay);
    else
        camera->StopShake(shake_);
}

}  // namespace object
