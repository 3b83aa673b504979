#pragma once

#include <vector>

#include "ui/bars/ValueBar.h"
#include "ui/base/StreamDataBehaviour.h"

namespace ui {

class UILabel;
class UISprite;

/// A bar of several stages, each with its own part of the bar for its own range of values: levels that need different
/// amounts. A second bar can go on where the first one ends, for what is gained but not counted yet.
///
///     bar->SetStageNum({100, 300}, {0.5, 0.5}, 300);
///     bar->F_SetValue(200, 50);    // three quarters, and an eighth more
class MyUIIrregularSlider : public StreamDataBehaviour {
    ENGINE_TYPE(MyUIIrregularSlider);

public:
    int progressType = 0;  ///< of the label, as in MyUISlider
    engine::Handle<UISprite> firstBG, secondBG;
    engine::Handle<UILabel> m_lblText;
    float m_GrowTime = 0.8f;          ///< seconds
    engine::Handle<UISprite> cursor;  ///< kept for templates, like the next
    int cursor_offset = 0;
    bool isNeedSecondBg = false;
    int decimalDigits = 0;
    bool isAutoClear = false;  ///< a bar that has grown to its full width becomes empty
    int m_ImgBaseWidth = 0, m_SecondImgBaseWidth = 0;

    double m_CurVal = 0;  ///< what is shown; a change counts when it has arrived

    /// The values at which stages end, rising up to the maximum, and their parts of the bar. Comes before the first
    /// value. No stages make an even bar.
    void SetStageNum(std::vector<double> stageValues, std::vector<double> stageRatios, double maxVal);
    /// At once.
    void F_SetValueEx(double value, double extra);
    void F_SetValue(double value, double extra);

    double MaxVal() const { return maxVal_; }
    void SetMaxVal(double max) { maxVal_ = max; }
    int ProgressType() const { return progressType; }
    void SetProgressType(int type) { progressType = type; }
    int DecimalDigits() const { return decimalDigits; }
    void SetDecimalDigits(int digits) { decimalDigits = digits; }
    /// Measured when they are first asked for.
    int V_ImgBaseWidth();
    int V_SecondImgBaseWidth();

    void Update() override;

private:
    /// The part of the bar that a value takes, 0 to 1.
    float ValueToFill(double value) const;
    bool HasSecondBar(double extra) const { return secondBG && isNeedSecondBg && extra != 0; }
    ValueBar First() { return {*firstBG, V_ImgBaseWidth()}; }
    ValueBar Second() { return {*secondBG, V_SecondImgBaseWidth()}; }
    /// To where the first one ends. Gives its share.
    float PlaceSecondBar(double value, double extra);
    void MoveFirstBar();
    void MoveSecondBar();
    void Commit();
    void ShowValue();

    double maxVal_ = 0, extraVal_ = 0;
    std::vector<double> stageValues_, stageRatios_;
    double targetVal_ = 0, targetExtra_ = 0;  ///< of the change under way
    ValueMotion motion_;
    bool movesSecond_ = false;
};

}  // namespace ui
