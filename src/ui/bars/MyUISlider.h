#pragma once

#include <algorithm>

#include "engine/maths/Vector.h"
#include "ui/bars/ValueBar.h"
#include "ui/base/StreamDataBehaviour.h"

namespace ui {

class UILabel;
class UISprite;

/// Shows a value such as health or experience as a part of its maximum, and lets it grow. Fingers don't move it.
///
/// `m_Dir` says how a change shows:
/// - 0: at once.
/// - 1: the bar moves there.
/// - 2: the same, but a smaller value shows at once, and with a larger maximum (the next level) the bar first runs
///   full and starts again.
/// - 3: a larger value moves, or shows at once where the bar is longer already; a smaller one moves.
class MyUISlider : public StreamDataBehaviour {
    ENGINE_TYPE(MyUISlider);

public:
    using Vector2 = engine::Vector2;

    int progressType = 0;   ///< of the label: 0 value and maximum, 1 percentage, else it is left alone
    int decimalDigits = 0;  ///< 2 for a percentage, as the power of ten that the share is multiplied by
    engine::Handle<UISprite> m_FG, m_BG;
    int m_Dir = 3;
    engine::Handle<UILabel> m_lblText;
    engine::Handle<engine::Transform> effectTrans;  ///< stays at the bar's end
    float effectTransStartX = 0;                    ///< its place at an empty bar
    float m_GrowTime = 0.8f;                        ///< seconds
    engine::Handle<UISprite> cursor;                ///< the same, with an offset
    int cursor_offset = 0;
    bool isAutoClear = false;  ///< a bar that has grown to its full width becomes empty
    int m_ImgBaseWidth = 0;    ///< of the full bar
    int m_W1 = 0;              ///< the width that the latest value gives

    /// At once.
    void F_SetValueEx(double value, double max);
    /// As `m_Dir` says, but the first one at once.
    void F_SetValue(double value, double max);
    double CurVal() const { return curVal_; }
    double MaxVal() const { return maxVal_; }
    void SetMaxVal(double max) { maxVal_ = max; }

    /// Measured when it is first asked for.
    int V_ImgBaseWidth();
    void SetV_ImgBaseWidth(int width);
    float v_GrowTime() const { return m_GrowTime; }
    void SetV_GrowTime(float seconds) { m_GrowTime = seconds; }
    int ProgressType() const { return progressType; }
    void SetProgressType(int type) { progressType = type; }
    int DecimalDigits() const { return decimalDigits; }
    void SetDecimalDigits(int digits) { decimalDigits = digits; }

    /// The part of a bar that a value fills.
    static float CalcFillRatio(double value, double max) { return static_cast<float>(std::min(value / max, 1.0)); }
    /// 1 for a bar that grows by its width.
    float GetFillVal() const;
    void SetFull();
    /// Hidden until the next value, which then shows at once.
    void ClearInfo();
    /// The bar stays where it is.
    void ClearData() { motion_.Stop(); }
    Vector2 GetFgSize() const;
    Vector2 GetBgSize() const;
    void SetFgSize(float width, float height);
    void SetBgSize(float width, float height);

    void Update() override;

private:
    void Change(double value, double max);
    void MoveTo(ValueBar bar, float amount);
    /// And then from nothing to the amount.
    void MoveToFull(ValueBar bar, float amount);
    /// What shows more already takes the amount at once.
    void CatchUp(ValueBar bar, float amount);
    void FinishMotion(ValueBar bar);
    void ShowValue();
    void PlaceMarks();
    ValueBar Bar() { return {*m_FG, V_ImgBaseWidth()}; }

    double maxVal_ = 0;  ///< 0 while nothing is shown
    double curVal_ = 0;
    ValueMotion motion_;
    float refill_ = -1;  ///< what follows when the bar is full; -1 for nothing
};

}  // namespace ui
