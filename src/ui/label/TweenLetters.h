#pragma once

#include "ui/label/UILabel.h"
#include "ui/tween/UITweener.h"

namespace ui {

/// For editors: between which numbers a setting makes sense.
struct RangeLimits {
    float minLimit, maxLimit;
};

/// How letters look at the start of a TweenLetters. From there each goes to its place in the text.
class AnimationProperties : public core::UIDataObject {
    ENGINE_TYPE(AnimationProperties);

public:
    AnimationLoopOrder animationOrder = AnimationLoopOrder::eALO_Random;  ///< in which they start
    float overlap = 0.5f;          ///< the part of a letter's time in which the next one is already on its way
    bool randomDurations = false;  ///< each letter starts and ends by chance, within `randomness`
    engine::Vector2 randomness{0.25f, 0.75f};  ///< parts of the whole time: the latest start and the earliest end
    static constexpr RangeLimits randomnessLimits{0, 1};
    engine::Vector2 offsetRange;  ///< `pos` differs by up to so much from letter to letter
    engine::Vector3 pos, rot, scale = engine::kOne;
    float alpha = 1;

    bool ReadFrom(core::QelmarStream& stream) override;
    std::shared_ptr<core::TrackedObject> NewInstance() const override {
        return std::make_shared<AnimationProperties>();
    }
    void CopyTo(core::TrackedObject* target, bool deep) const override;
};

/// When a letter starts, how long it takes, and how far it is from the others at its start.
class LetterProperties : public core::UIDataObject {
    ENGINE_TYPE(LetterProperties);

public:
    float start = 0, duration = 0;  ///< seconds
    engine::Vector2 offset;

    bool ReadFrom(core::QelmarStream& stream) override;
    std::shared_ptr<core::TrackedObject> NewInstance() const override { return std::make_shared<LetterProperties>(); }
    void CopyTo(core::TrackedObject* target, bool deep) const override;
};

/// Has the letters of the label on the same node fly to their places one after another.
class TweenLetters : public UITweener {
    ENGINE_TYPE(TweenLetters);

public:
    /// For playing forwards and backwards. Without one, the text stays as it is.
    std::shared_ptr<AnimationProperties> hoverOver, hoverOut;

    static float Remap(float value, float from, float to) { return value * to / from; }
    void Play(bool forward) override;
    void Awake() override;
    void OnEnable() override;
    void OnDisable() override;

protected:
    void OnUpdate(float factor, bool isFinished) override;

private:
    void AnimateLetters(UIWidget* widget, int first, std::vector<engine::Vector3>& verts,
                        std::vector<engine::Vector2>& uvs, std::vector<engine::Color>& colors);
    void BuildLetters(std::size_t count);
    void SpreadTimes();
    float PartOfWay(const LetterProperties& letter) const;

    engine::Handle<UILabel> label_;
    std::shared_ptr<AnimationProperties> current_;
    std::vector<LetterProperties> letters_;  ///< by their places in the text
    std::vector<std::size_t> order_;
    std::size_t textLength_ = 0;
};

}  // namespace ui
