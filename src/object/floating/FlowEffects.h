#pragma once

#include <array>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/animation/AnimRecords.h"
#include "object/floating/FloatSprites.h"
#include "resource/items/ResourceItem.h"

namespace object {

class DisplayObject;
using FlowClip = std::shared_ptr<const core::AnimClipData>;

/// How floating numbers move: a clip for each kind of them.
class FlowEffectData {
public:
    unsigned version = 1;
    std::vector<FlowClip> clips;

    /// Throws where the data is broken.
    void Read(core::QelmarStream& stream);
    void Write(core::QelmarStream& stream) const;
};

/// A file of such clips. It gives no instances.
class FlowEffectResource : public resource::ResourceItem {
    ENGINE_TYPE(FlowEffectResource);

public:
    using ResourceItem::ResourceItem;
    /// Null until it is loaded.
    const FlowEffectData* GetData() const { return data_.get(); }

    bool Parse() override;
    bool IsLoaded() const override { return data_ != nullptr; }
    engine::Value Instantiate(core::CameraLayer) override { return {}; }
    void ReleaseInstance(const engine::Value& instance) override;

protected:
    void ReleaseAssets() override { data_ = nullptr; }

private:
    std::unique_ptr<FlowEffectData> data_;
};

/// What the curves of such a clip can change.
enum class FlowChannel {
    eError = 0,
    ePositionX,
    ePositionY,
    ePositionZ,
    eScaleX,
    eScaleY,
    eScaleZ,
    eColorR,
    eColorG,
    eColorB,
    eColorA,
};
struct FlowChannelUtil {
    /// eError for a number that is no channel's.
    static constexpr FlowChannel ToFlowChannel(int value) {
        const bool isKnown = value > 0 && value <= static_cast<int>(FlowChannel::eColorA);
        return isKnown ? static_cast<FlowChannel>(value) : FlowChannel::eError;
    }
};

/// What floats, and where it begins. It stays there, wherever the target goes.
struct FlowRequest {
    std::vector<int> values;  ///< numbers of pictures, in a row
    const DisplayObject* target = nullptr;
    core::eBoneName mountPoint = core::eBoneName::eMax_Bone;
    engine::Vector3 offset;  ///< in the world
};

/// One number that floats up. The clip moves, scales and colours it, for five seconds at most.
class FlowEffectPlayer {
public:
    static constexpr float kMaxTime = 5;
    virtual ~FlowEffectPlayer() = default;

    virtual void Start(const FlowRequest& request, FlowClip clip) {
        Start(request, std::move(clip), FloatStringAlign::eAlign_Center);
    }
    /// `time` is the game's. It begins with the first call.
    void Update(double time);
    bool IsFinished() const { return isFinished_; }
    void FillBatches(FloatLayers& layers) const;

protected:
    void Start(const FlowRequest& request, FlowClip clip, FloatStringAlign align);
    virtual void OnTimeLimit() {}

private:
    /// Gives the clip's length.
    float Sample(float elapsed);
    float& ValueOf(FlowChannel channel) { return pose_[static_cast<std::size_t>(channel)]; }

    FlowClip clip_;
    std::vector<FlowChannel> channels_;  ///< of each curve
    std::array<float, 11> pose_{};       ///< by channel; nobody looks at eError's
    ImageQuadGroup group_;
    engine::Vector3 anchor_;
    std::optional<double> startTime_;
    bool isFinished_ = true, isSeen_ = false;
};

/// Says so when a clip is too long. Its rows begin at the target.
class LoggedFlowEffectPlayer : public FlowEffectPlayer {
public:
    void Start(const FlowRequest& request, FlowClip clip) override {
        FlowEffectPlayer::Start(request, std::move(clip), FloatStringAlign::eAlign_Left);
    }

protected:
    void OnTimeLimit() override;
};

/// All numbers that float now.
class FlowEffectManager {
public:
    /// Takes over the clips of the game, under the names that the table of floating texts has for them.
    void LoadClips();
    /// Dropped where there is no such effect, and while there are too many.
    void SetFlowEffect(const std::string& effect, const FlowRequest& request);
    void Update(double time);
    void FillBatches(FloatLayers& layers) const;
    int GetActiveCount() const { return static_cast<int>(active_.size()); }

private:
    using Players = std::vector<std::unique_ptr<FlowEffectPlayer>>;
    std::map<std::string, FlowClip> clips_;
    Players active_, free_;
};

/// The node of the figure's mount point, or of the figure itself. None without a figure that is there.
engine::Node* FindFloatTarget(const DisplayObject* target, core::eBoneName mountPoint);

}  // namespace object
