#pragma once

#include "engine/maths/Vector.h"
#include "engine/objects/Delegate.h"
#include "ui/base/StreamDataBehaviour.h"

namespace ui {

class UIButton;
class UIWidget;

/// Tells of a selection, with the number that the tab bar was given.
using TabSelectHandler = engine::Delegate<void(int handlerId, int index)>;

/// A row or a column of buttons. One of them is selected: it is disabled, and what belongs to it shows.
class MyUITab : public StreamDataBehaviour {
    ENGINE_TYPE(MyUITab);

public:
    static constexpr int eDefault = -1, eOrientaton = 0, eVertical = 1;

    int tabSpace = -1;              ///< units between two buttons
    bool isSpaceAddBtnSize = true;  ///< off, `tabSpace` counts from the start of one to that of the next
    int direction = eOrientaton;    ///< a row or a column; eDefault leaves the buttons where they are
    bool isSetPos = false;          ///< the bar places the buttons
    std::vector<engine::Handle<UIButton>> buttons;
    std::vector<engine::Handle<UIWidget>> contents;  ///< what each button shows; there may be fewer
    std::vector<int> hideIndexs;
    int curIndex = -1;  ///< -1 for none
    int selectHandlerId = 0;
    TabSelectHandler selectHandler;
    bool isUseDefaultPading = false;  ///< `tabSpace` is one of the two below
    int horizontalPadding = 126, verticalPadding = 110;
    /// With `isSetPos`: a selection shows only with SetCurIndexBtnEnable, so that scripts can refuse it.
    bool isDelaySetBtnState = true;
    bool EnableSelect = true;  ///< clicks select
    engine::Vector3 firstTabPos;

    /// Where the button lies that was selected, in the world. The scripts hear of it.
    static inline engine::Delegate<void(float x, float y)> onButtonClick;

    int selectIndex() const { return curIndex; }
    void SetSelectIndex(int index);
    void SetSelectIndex(int index, bool notifyIfSame);
    /// Shows the selection, or goes back to the one before.
    void SetCurIndexBtnEnable(bool apply);
    void ClearIndex() { curIndex = -1; }
    /// Selects the first tab; the handler isn't called.
    void ResetNoClick();
    void ResetClickOne();

    void InActiveTab(int index);
    void ActiveTab(int index);
    /// After buttons were added, removed or resized.
    void Layout(bool selectFirst);
    void Destory();

    void OnEnable() override;

private:
    void OnTabClick(engine::Node* node, int id);
    engine::Vector2 GetTabSize(const UIButton& button) const;
    void PlaceButtons(bool selectFirst);
    void ReportClick() const;
    bool IsTab(int index) const;
    bool IsHidden(int index) const;
    UIWidget* ContentOf(int index) const;

    int lastIndex_ = 0;  ///< the selection before
    bool hasStarted_ = false;
};

}  // namespace ui
