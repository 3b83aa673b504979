/*
 * Runs the sprite on the same node through a list of picture names at a fixed rate.
 * RebuildSpriteList gathers the names, Advance turns passed time into steps of `frameIndex`, and
 * ShowFrame gives the chosen name to the sprite. Changing the prefix through SetNamePrefix
 * rebuilds the list; after other changes to its sources, RebuildSpriteList has to be called.
 */
#include "ui/sprite/UISpriteAnimation.h"

#include <algorithm>

#include "engine/log/Log.h"
#include "engine/scene/Node.h"
#include "engine/strings/Utf8.h"
#include "ui/event/RealTime.h"

namespace ui {
namespace {
/// More names than any atlas has, for broken ranges.
constexpr int kMostFrames = 100000;
}  // namespace

ENGINE_DEFINE(UISpriteAnimation, StreamDataBehaviour, "Tessark.CommonSystem.UICommon.UI.UISpriteAnimation") {
    type.Stored("frameIndex", &UISpriteAnimation::frameIndex)
        .Stored("useClientData", &UISpriteAnimation::useClientData)
        .Stored("clientSpritePrefix", &UISpriteAnimation::clientSpritePrefix)
        .Stored("clientLoopStartIndex", &UISpriteAnimation::clientLoopStartIndex)
        .Stored("clientLoopEndIndex", &UISpriteAnimation::clientLoopEndIndex)
        .Stored("clientLoopIndexDigit", &UISpriteAnimation::clientLoopIndexDigit)
        .Stored("mFPS", &UISpriteAnimation::mFPS)
        .Stored("mPrefix", &UISpriteAnimation::mPrefix)
        .Stored("mLoop", &UISpriteAnimation::mLoop)
        .Stored("mSnap", &UISpriteAnimation::mSnap)
        .Method("Play", &UISpriteAnimation::Play)
        .Method("Pause", &UISpriteAnimation::Pause)
        .Method("ResetToBeginning", &UISpriteAnimation::ResetToBeginning)
        .Method("RebuildSpriteList", &UISpriteAnimation::RebuildSpriteList);
}

int UISpriteAnimation::StrCompAB(std::string_view a, std::string_view b) {
    if (const int order = engine::ToLower(a).compare(engine::ToLower(b))) return order;
    // Turned round on purpose: small letters have higher codes than capitals (97 for a, 65 for A),
    // so this puts "lamp" before "Lamp". Only identical names give 0.
    return b.compare(a);
}

void UISpriteAnimation::SetNamePrefix(const std::string& prefix) {
    if (mPrefix == prefix) return;
    mPrefix = prefix;
    RebuildSpriteList();
}

void UISpriteAnimation::RebuildSpriteList() {
    if (!sprite_) sprite_ = GetNode().GetComponent<UISprite>();
    spriteNames_.clear();
    if (!useClientData) {
        if (!sprite_ || !sprite_->atlas()) return;
        for (const auto& sprite : sprite_->atlas()->spriteList())
            if (sprite && sprite->name.starts_with(mPrefix)) spriteNames_.push_back(sprite->name);
        // Digits are compared as characters, so "run10" comes before "run2" unless the numbers
        // have leading zeros.
        std::ranges::stable_sort(spriteNames_, [](auto& a, auto& b) { return StrCompAB(a, b) < 0; });
        return;
    }
    if (clientSpritePrefix.empty())
        return engine::Log::Error(
            "UISpriteAnimation使用自定义设kq置图集，没有设置图集前缀名称，播放kq效果可能异常！！");
    // A 64-bit counter can pass the largest int, so an end index of that value still ends the
    // loop.
    for (std::int64_t i = clientLoopStartIndex; i <= clientLoopEndIndex && frames() < kMostFrames; ++i) {
        std::string number = std::to_string(i);
        const std::size_t digits = static_cast<std::size_t>(std::clamp(clientLoopIndexDigit, 0, 100));
        // 7 with four digits becomes "0007". The min keeps the unsigned subtraction from wrapping:
        // 12345 gets no zeros and is not cut.
        number.insert(0, digits - std::min(digits, number.size()), '0');
        spriteNames_.push_back(clientSpritePrefix + number);
    }
}

void UISpriteAnimation::ShowFrame() {
    // `frameIndex` is public and stored, so it may lie outside the present list; the sprite then
    // keeps its picture.
    if (!sprite_ || frameIndex < 0 || frameIndex >= frames()) return;
    sprite_->SetSpriteName(spriteNames_[static_cast<std::size_t>(frameIndex)]);
    if (mSnap) sprite_->MakePixelPerfect();
}

void UISpriteAnimation::ResetToBeginning() {
    frameIndex = 0;
    ShowFrame();
}

void UISpriteAnimation::Advance() {
    if (!active_ || frames() < 2 || mFPS <= 0) return;
    // A long pause counts as one second at most, so at 30 frames per second it skips about 30
    // frames.
    delta_ += std::min(1.0f, RealTime::deltaTime());
    const float rate = static_cast<float>(mFPS);
    // All that have passed by now; only the last one shows. What lacks a hair counts.
    const int passed = static_cast<int>(delta_ * rate + 0.001f);
    if (passed == 0) return;
    // The rest is carried over to keep the rate even: 0.25 seconds at 10 per second make 2 steps
    // and leave 0.05.
    delta_ -= static_cast<float>(passed) / rate;
    const std::int64_t next = std::int64_t{frameIndex} + passed;
    if (next >= frames() && !mLoop) {
        frameIndex = frames() - 1;
        ShowFrame();
        // The last picture stays visible while the index returns to the front, ready for the next
        // Play.
        frameIndex = 0;
        active_ = false;
        return;
    }
    // With 8 frames, 3 steps from index 6 lead to 9 and so to 1.
    frameIndex = static_cast<int>(next % frames());
    ShowFrame();
}

}  // namespace ui
