#pragma once

#include "ui/sprite/UISprite.h"

namespace ui {

/// Shows the pictures of an atlas one after the other, on the sprite of its node.
///
/// The frames are all pictures whose names start with `mPrefix`, in the order of their names, or a numbered series.
class UISpriteAnimation : public StreamDataBehaviour {
    ENGINE_TYPE(UISpriteAnimation);

public:
    int frameIndex = 0;
    /// The numbered series: a prefix and the numbers from start to end, with zeros in front up to so many digits.
    bool useClientData = false;
    std::string clientSpritePrefix;
    int clientLoopStartIndex = 0, clientLoopEndIndex = 9, clientLoopIndexDigit = 4;

    int mFPS = 30;
    std::string mPrefix;
    bool mLoop = true;
    bool mSnap = true;  ///< the sprite takes the size of each frame

    int frames() const { return static_cast<int>(spriteNames_.size()); }
    int framesPerSecond() const { return mFPS; }
    void SetFramesPerSecond(int frames) { mFPS = frames; }
    const std::string& namePrefix() const { return mPrefix; }
    void SetNamePrefix(const std::string& prefix);
    bool loop() const { return mLoop; }
    void SetLoop(bool loop) { mLoop = loop; }
    void SetPixelSnap(bool snap) { mSnap = snap; }

    /// It stands until Play, and after its last frame unless it loops.
    bool isPlaying() const { return active_; }
    void Play() { active_ = true; }
    void Pause() { active_ = false; }
    void ResetToBeginning();
    void RebuildSpriteList();
    /// What each frame does. Timelines call it too.
    void Advance();

    /// Below 0 when `a` comes first: by letters, small ones before the same capital ones.
    static int StrCompAB(std::string_view a, std::string_view b);

    void Start() override { RebuildSpriteList(); }
    void Update() override { Advance(); }

private:
    void ShowFrame();

    engine::Handle<UISprite> sprite_;
    float delta_ = 0;  ///< seconds since the last change
    bool active_ = false;
    std::vector<std::string> spriteNames_;
};

}  // namespace ui
