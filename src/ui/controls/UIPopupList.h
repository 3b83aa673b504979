#pragma once

#include "engine/text/Font.h"
#include "ui/base/UIEnums.h"
#include "ui/base/UIWidgetContainer.h"
#include "ui/event/EventDelegate.h"
#include "ui/font/UIFont.h"

namespace engine {
class Sprite;
}

namespace ui {

class UIAtlas;
class UIBasicSprite;
class UILabel;
class UIPanel;
class UIWidget;

/// Opens a list of texts, of which a person picks one with a finger, the mouse or the arrow keys.
///
/// One list is open at a time. It closes when something is picked, and when anything else is selected. Its clock is the
/// interface's, so it works while the game stands still.
class UIPopupList : public UIWidgetContainer {
    ENGINE_TYPE(UIPopupList);

public:
    using Node = engine::Node;
    using Color = engine::Color;
    using Vector3 = engine::Vector3;
    using PopupSelectionHandler = engine::Delegate<void(const std::string& text)>;

    /// Whose list is open, or whose callbacks run.
    static inline engine::Handle<UIPopupList> current;
    static bool isOpen();
    static void Close();
    /// The open list; null where there is none.
    static Node* OpenList() { return child_.Get(); }

    // ---- Look. There has to be a font, and a background with a highlight: sprites, or names in the atlas. ----

    engine::Handle<UIAtlas> atlas;
    std::string backgroundSprite, highlightSprite;
    engine::Handle<engine::Sprite> background2DSprite, highlight2DSprite;
    engine::Handle<UIFont> bitmapFont;
    engine::Handle<engine::Font> trueTypeFont;
    int fontSize = 16;
    engine::FontStyle fontStyle = engine::FontStyle::Normal;
    TextAlignment alignment = TextAlignment::eA_Left;
    engine::Vector2 padding{4, 4};
    Color textColor = engine::kWhite, backgroundColor = engine::kWhite;
    Color highlightColor{225 / 255.f, 200 / 255.f, 150 / 255.f, 1};

    // ---- Behaviour ----

    PopupPosition position = PopupPosition::eAuto;
    int overlap = 0;  ///< units by which the list covers the widget
    bool isAnimated = true;
    bool isLocalized = false;   ///< items are keys of texts
    bool separatePanel = true;  ///< the list lies above everything
    PopupOpenTrigger openOn = PopupOpenTrigger::eClickOrTap;
    bool keepValue = false;  ///< off, the value is forgotten once it was told
    EventDelegates onChange;
    PopupSelectionHandler onSelectionChange;
    Vector3 startingPosition;     ///< in the world, where the list opened last
    engine::Handle<Node> source;  ///< what opened it

    // ---- Items ----

    std::vector<std::string> items;
    std::vector<engine::Value> itemData;  ///< of each item
    virtual void Clear();
    virtual void AddItem(const std::string& text) { AddItem(text, {}); }
    virtual void AddItem(const std::string& text, engine::Value data);
    virtual void RemoveItem(const std::string& text);
    virtual void RemoveItemByData(const engine::Value& data);

    // ---- The value: an item, or empty ----

    const std::string& value() const { return mSelectedItem; }
    void SetValue(const std::string& text) { Set(text, true); }
    const std::string& selection() const { return mSelectedItem; }
    void SetSelection(const std::string& text) { Set(text, true); }
    void Set(const std::string& text, bool notify = true);
    engine::Value data() const;
    void TriggerCallbacks();

    bool isColliderEnabled() const;
    bool isValid() const { return bitmapFont || trueTypeFont; }
    int activeFontSize() const;
    float activeFontScale() const;
    engine::Object* ambigiousFont() const;
    void SetAmbigiousFont(engine::Object* font);

    // ---- The list ----

    virtual void Show();
    virtual void CloseSelf();
    virtual void Highlight(UILabel* label, bool instant);
    void Select(UILabel* label, bool instant) { Highlight(label, instant); }
    virtual void OnItemHover(Node* node, bool isOver, int id);
    virtual void OnItemPress(Node* node, bool isPressed, int id);

    // The messages.
    virtual void OnClick();
    virtual void OnDoubleClick();
    virtual void OnNavigate(int key);
    virtual void OnKey(int key);
    virtual void OnSelect(bool isSelected);
    virtual void OnLocalize();

    void OnEnable() override;
    void Start() override;
    void Update() override;
    void OnDisable() override;

    // ---- Of older templates ----

    std::string mSelectedItem;
    engine::Handle<Node> evenReceiver;  ///< gets the message where `onChange` has nobody
    std::string functionName = "OnSelectionChange";
    float textScale = 0;
    engine::Handle<UIFont> font;
    engine::Handle<UILabel> textLabel;  ///< shows what was picked

private:
    /// What a list is made from, in the space of its panel.
    struct Place {
        Vector3 min, max;
        int depth = 0;
        bool isAbove = false;
    };
    bool CanOpen() const;
    bool ChooseSource();
    void MakeList();
    Place FindPlace(UIPanel& panel);
    void Build(Place& place);
    UIBasicSprite* AddPicture(engine::Sprite* sprite, const std::string& name, int depth, Color color);
    UILabel* AddLabel(const std::string& text, int index, int depth, Vector3 place);
    void FitTouchArea(UILabel& label, float width, float height);
    void PutInPlace(UIPanel& panel, const Place& place);
    void Animate(const Place& place, float bottom);
    Vector3 GetHighlightPosition() const;
    bool IsMine() const { return child_ && current.Get() == this; }

    static inline engine::Handle<Node> child_;
    static inline double fadeOutComplete_ = 0;

    engine::Handle<UIPanel> panel_;
    engine::Handle<UIBasicSprite> background_, highlight_;
    engine::Handle<UILabel> highlightedLabel_;
    std::vector<engine::Handle<UILabel>> labelList_;
    engine::Handle<Node> selection_;  ///< with which the list was opened, and with which it closes
    int openFrame_ = 0;
    bool executing_ = false, started_ = false;
};

}  // namespace ui
