/*
 * Plays the numbers that rise from a blow. An effect's name leads to a clip, a player is taken
 * from the pool, and in each frame the clip's curves are sampled into a pose that moves, scales
 * and colours a row of pictures. LoadClips has to run first, else SetFlowEffect finds no clip and
 * drops the request. FillBatches hands over what the last Update placed, so a number that has just
 * been started stays unseen until its first Update.
 */
#include "object/floating/FlowEffects.h"

#include <algorithm>
#include <iterator>
#include <string_view>
#include <utility>

#include "core/log/FrameworkLog.h"
#include "core/stream/QelmarStream.h"
#include "engine/log/Log.h"
#include "object/display/DisplayObject.h"
#include "object/info/ObjectConfig.h"
#include "object/tables/ObjectTables.h"
#include "render/camera/RenderSystemManager.h"
#include "resource/items/ResourceManager.h"

namespace object {

using core::FrameworkLog;
using engine::Vector3;

ENGINE_DEFINE(FlowEffectResource, resource::ResourceItem,
              "Tessark.ObjectSystem.CombineObject.FloatString.FlowEffectResource") {}

namespace {

/// From ePositionX on.
constexpr std::string_view kChannels[] = {
    "m_LocalPosition.x", "m_LocalPosition.y", "m_LocalPosition.z", "m_LocalScale.x",    "m_LocalScale.y",
    "m_LocalScale.z",    "material._Color.r", "material._Color.g", "material._Color.b", "material._Color.a"};
// Indexed by FlowChannel, with slot 0 for eError. A channel without a curve keeps its value from
// here, so a clip that only moves leaves its pictures at full size and untinted.
constexpr std::array<float, 11> kAtRest{0, 0, 0, 0, 1, 1, 1, 1, 1, 1, 1};

// The index in kChannels plus one is the channel: m_LocalScale.x is at index 3 and becomes 4,
// eScaleX. An unknown name gives 10 + 1 = 11, which ToFlowChannel turns into eError. Such a curve
// still counts for the clip's length.
FlowChannel ChannelOf(std::string_view property) {
    return FlowChannelUtil::ToFlowChannel(static_cast<int>(std::ranges::find(kChannels, property) - kChannels) + 1);
}

/// In straight lines from key to key. Outside of them the last one counts.
float ValueAt(const std::vector<engine::Keyframe>& keys, float time) {
    // The spans are half open, so two keys at the same time never divide by zero. With keys of 0
    // at 0 s and 40 at 0.5 s, 0.25 s gives 20. A time before the first key also falls through to
    // the last value.
    for (std::size_t next = 1; next < keys.size(); ++next) {
        const engine::Keyframe &from = keys[next - 1], &to = keys[next];
        if (from.time <= time && time < to.time)
            return from.value + (time - from.time) / (to.time - from.time) * (to.value - from.value);
    }
    // Needs at least one key. Sample skips curves that have none.
    return keys.back().value;
}

}  // namespace

// ---- Clips ----

void FlowEffectData::Read(core::QelmarStream& stream) {
    version = stream.ReadUInt();
    clips.clear();
    // The count is read once and then counted down. Write has to keep the same order: version,
    // count, clips.
    for (unsigned left = stream.ReadUInt(); left > 0; --left) {
        auto clip = std::make_shared<core::AnimClipData>();
        clip->Read(stream);
        clips.push_back(std::move(clip));
    }
}

void FlowEffectData::Write(core::QelmarStream& stream) const {
    stream.WriteUInt(version);
    stream.WriteUInt(static_cast<unsigned>(clips.size()));
    for (const FlowClip& clip : clips) clip->Write(stream);
}

bool FlowEffectResource::Parse() {
    if (!m_dataStream || m_dataStream->Length() == 0) return false;
    // Read into a local first: if Read throws, data_ stays as it was and half a file never counts
    // as loaded.
    auto data = std::make_unique<FlowEffectData>();
    data->Read(*m_dataStream);
    data_ = std::move(data);
    return true;
}

void FlowEffectResource::ReleaseInstance(const engine::Value&) {
    FrameworkLog::Warning("调用错误，不应该kq有这个调用");
}

// ---- One number ----

engine::Node* FindFloatTarget(const DisplayObject* target, core::eBoneName mountPoint) {
    if (!target || !target->GetRootNode()) return nullptr;
    // eMax_Bone stands for no mount point. A bone that isn't found falls back to the figure's own
    // node.
    engine::Node* bone = mountPoint == core::eBoneName::eMax_Bone ? nullptr : target->GetBoneObject(mountPoint);
    return bone ? bone : target->GetRootNode()->GetNode();
}

void FlowEffectPlayer::Start(const FlowRequest& request, FlowClip clip, FloatStringAlign align) {
    Vector3 place;
    // The figure's position serves where there is no node to ask; a node's place replaces it.
    if (request.target) request.target->GetPosValue(place);
    if (const engine::Node* node = FindFloatTarget(request.target, request.mountPoint))
        place = node->GetTransform().Position();
    anchor_ = place + request.offset;

    clip_ = std::move(clip);
    channels_.clear();
    // Stays parallel to the clip's curves, because Sample uses one index for both.
    for (const core::AnimCurveData& curve : clip_->curves) channels_.push_back(ChannelOf(curve.propertyName));
    // Players are used again, so the pose of the last clip has to go, or it would show in channels
    // that the new clip doesn't touch.
    pose_ = kAtRest;
    startTime_.reset();
    // Still set from the last run. Left so, the next Update of the manager would put the player
    // back into the pool before it is seen.
    isFinished_ = isSeen_ = false;

    group_.quads.clear();
    group_.Align = align;
    for (int value : request.values)
        if (const auto sprite = FloatSpriteRegistry::Instance->FindForShow(value, group_.eType))
            group_.AddToRow(*sprite);
}

float FlowEffectPlayer::Sample(float elapsed) {
    float length = 0;
    for (std::size_t i = 0; i < channels_.size(); ++i) {
        const std::vector<engine::Keyframe>& keys = clip_->curves[i].keys;
        if (keys.empty()) continue;
        // The clip is as long as its longest curve, also when the others end earlier.
        length = std::max(length, keys.back().time);
        ValueOf(channels_[i]) = ValueAt(keys, elapsed);
    }
    return length;
}

void FlowEffectPlayer::Update(double time) {
    // The clock starts with the first Update, not with Start, so the first frame samples the clip
    // at 0.
    if (!startTime_) startTime_ = time;
    const auto elapsed = static_cast<float>(time - *startTime_);
    isFinished_ = elapsed >= kMaxTime;
    if (isFinished_) return OnTimeLimit();
    // Strictly greater, so the frame that hits the clip's end is still drawn. A clip without keys
    // has length 0: it is seen in its first frame and is over in the next.
    isFinished_ = elapsed > Sample(elapsed);

    using enum FlowChannel;
    Vector3 place = anchor_ + Vector3{ValueOf(ePositionX), ValueOf(ePositionY), ValueOf(ePositionZ)};
    // A camera that shakes doesn't shake the numbers.
    if (const auto* cameras = render::RenderSystemManager::Instance) place += cameras->GetShakeOffset();
    const std::optional<engine::Vector2> screen = PlaceOnScreen(place);
    // Without a place on the screen the number is only hidden. Its time runs on.
    isSeen_ = screen.has_value();
    group_.position = screen.value_or(engine::Vector2());
    group_.scale = {ValueOf(eScaleX), ValueOf(eScaleY)};
    group_.color = {ValueOf(eColorR), ValueOf(eColorG), ValueOf(eColorB), ValueOf(eColorA)};
}

void FlowEffectPlayer::FillBatches(FloatLayers& layers) const {
    if (isSeen_ && !isFinished_) group_.FillBatches(layers);
}

void LoggedFlowEffectPlayer::OnTimeLimit() {
    engine::Log::Error("FloatString is Limit Time！!！");
    engine::Log::Error("飘血播放时长，已经超过最大时长5s，无法继续播放！!！");
}

// ---- All of them ----

void FlowEffectManager::LoadClips() {
    constexpr int kClips = 34;
    const auto table = TableOf<FloatStringTable>();
    if (!table || !resource::ResourceManager::Instance) return;
    const resource::ResourceRef file(resource::ResourceManager::Instance->GetLoadedResource(kClips));
    const auto* clips = dynamic_cast<const FlowEffectResource*>(file.Get());
    if (!clips || !clips->GetData()) return;
    // The table finds a row by the clip's name, and the row's key is the effect name that callers
    // use. Clips without a row are left out, and of two with the same key the later one counts.
    // The map shares the clips, so they outlive the file's data.
    for (const FlowClip& clip : clips->GetData()->clips)
        if (const auto* row = table->GetBySpriteName(clip->name)) clips_[row->key] = clip;
}

void FlowEffectManager::SetFlowEffect(const std::string& effect, const FlowRequest& request) {
    const auto clip = clips_.find(effect);
    if (clip == clips_.end() || GetActiveCount() > ObjectConfig::s_nFloatTextMax) return;
    if (free_.empty()) free_.push_back(std::make_unique<FlowEffectPlayer>());
    // A player is owned either by active_ or by free_. It moves over before Start, and a new one
    // is made only when the pool is empty.
    active_.push_back(std::move(free_.back()));
    free_.pop_back();
    active_.back()->Start(request, clip->second);
}

void FlowEffectManager::Update(double time) {
    // Those that ended in the last Update leave now. A partition keeps the finished players whole
    // behind `over`, so they can move to the pool; remove_if would leave emptied pointers there.
    // Being stable, it also keeps the order in which the others are drawn.
    const auto over =
        std::stable_partition(active_.begin(), active_.end(), [](const auto& player) { return !player->IsFinished(); });
    std::move(over, active_.end(), std::back_inserter(free_));
    active_.erase(over, active_.end());
    for (const auto& player : active_) player->Update(time);
}

void FlowEffectManager::FillBatches(FloatLayers& layers) const {
    for (const auto& player : active_) player->FillBatches(layers);
}

}  // namespace object
