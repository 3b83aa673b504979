#pragma once

#include <array>
#include <vector>

#include "render/ribbons/EffectMaterilBehaviour.h"

namespace render {

/// Lines from one point to another that never stand still: what bolts and links have in common.
///
/// Whoever drives them moves the points. The mesh is made once; the shader bends and turns each line by numbers that
/// are drawn anew every `randomInterval` seconds. Lists have an entry for each line, and what is missing counts as 0.
class LinkLinesBehaviour : public EffectMaterilBehaviour {
    ENGINE_TYPE(LinkLinesBehaviour);

public:
    static constexpr int S_MAX_LINK_NUM = 10;  ///< more lines don't move

    std::vector<int> segementNum;  ///< of each line; their number is that of the lines
    std::vector<float> uvSpeed;
    std::vector<engine::Vector2> randomCenterPos;  ///< from where to where the highest point may lie, 0 to 1
    std::vector<engine::Vector2> randomWidth;
    std::vector<engine::Vector2> randomRotate;  ///< degrees about the line
    float randomInterval = 0.03f;
    engine::Vector3 srcPos, destPos;  ///< in the world

    void Init();
    /// Both points go back to where they were first. That is the origin unless a template set them, and then nothing is
    /// seen until they move.
    void Reset();

    void CloneTo(QelmarBehaviour* target) const override;
    void OnEnable() override;
    void OnDisable() override { Reset(); }
    void OnDestroy() override;
    void Update() override;

protected:
    using PerLine = std::array<engine::Vector4, S_MAX_LINK_NUM>;
    virtual int MostSegments() const = 0;
    /// Draws the numbers of one line anew, and returns what its shader knows it by.
    virtual engine::Vector4 RedrawLine(std::size_t line) = 0;
    virtual void WriteLines(engine::Material& /*paint*/) const {}

    std::size_t LineCount() const { return std::min<std::size_t>(segementNum.size(), S_MAX_LINK_NUM); }
    template <class T>
    static T At(const std::vector<T>& list, std::size_t line) {
        return line < list.size() ? list[line] : T{};
    }
    /// A number between both.
    static float Pick(engine::Vector2 range);

private:
    void UpdateDirection();
    void Redraw();
    void BuildMesh();

    engine::Handle<engine::Material> paint_;  ///< a copy of the material
    engine::Vector3 firstSource_, firstDestination_;
    engine::Vector3 lastSource_, lastDestination_;
    bool hasBegun_ = false;
    double lastUpdate_ = 0, lastRedraw_ = 0;
};

/// A bolt of lightning, of one or more lines whose joints jump about.
class LightingBoltBehaviour : public LinkLinesBehaviour {
    ENGINE_TYPE(LightingBoltBehaviour);

public:
    static constexpr int S_MAX_SEGMENT_NUM = 20;

    std::vector<float> height;             ///< how far each line rises over the straight way
    std::vector<float> randomY, randomXZ;  ///< how far joints jump up and aside

    int GetTypeCode() const override;
    void CloneTo(QelmarBehaviour* target) const override;

protected:
    int MostSegments() const override { return S_MAX_SEGMENT_NUM; }
    engine::Vector4 RedrawLine(std::size_t line) override;
    void WriteLines(engine::Material& paint) const override;

private:
    PerLine jumpsUp_{}, jumpsAside_{};
};

/// Smooth beams that tie two things together.
class LinkTargetBehaviour : public LinkLinesBehaviour {
    ENGINE_TYPE(LinkTargetBehaviour);

public:
    static constexpr int S_MAX_SEGMENT_NUM = 30;

    std::vector<engine::Vector2> randomHeight;

    int GetTypeCode() const override;
    void CloneTo(QelmarBehaviour* target) const override;

protected:
    int MostSegments() const override { return S_MAX_SEGMENT_NUM; }
    engine::Vector4 RedrawLine(std::size_t line) override;
    void WriteLines(engine::Material& paint) const override;

private:
    PerLine sizes_{};
};

}  // namespace render
