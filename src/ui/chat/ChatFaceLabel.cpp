/*
 * Shows chat messages in a label with animated faces among the words. SetTxt turns markers into
 * face codes, LayoutFaces swaps each code for a gap of spaces and notes its place in entries_, and
 * ShowFaces lays a sprite over each gap. TextEnd follows the line breaks to find those places; it
 * relies on a static font in TextLayout, so one must end before another measures. Clear hides the
 * sprites and keeps them for the next message, while Destory ends their nodes and lets go of the
 * label.
 */
#include "ui/chat/ChatFaceLabel.h"

#include <array>
#include <cctype>

#include "engine/scene/Node.h"
#include "engine/strings/Utf8.h"
#include "render/picking/Collider2DQuick.h"
#include "ui/label/UILabel.h"
#include "ui/sprite/UISpriteAnimation.h"
#include "ui/templates/UIResFacade.h"
#include "ui/templates/UITransformUtil.h"
#include "ui/widget/UIMath.h"

namespace ui {
namespace {

constexpr std::size_t kCodeLength = 4;  ///< "#f05"
constexpr const char* kGap = "      ";  ///< as wide as a face
constexpr float kFaceSize = 32, kLineHeight = 24;
constexpr int kLineSpacing = 5, kFramesPerSecond = 10;
/// Pictures of each face.
constexpr std::array kFrames{8,  2, 12, 2, 4, 5,  2, 2,  4, 2, 4, 2, 8, 4, 13, 3, 10,
                             10, 8, 6,  9, 4, 10, 4, 11, 6, 5, 8, 2, 9, 1, 1,  1, 1};

/// True where there was anything to replace.
bool Replace(std::string& text, std::string_view from, std::string_view to) {
    std::size_t at = text.find(from);
    const bool isThere = at != text.npos;
    for (; at != text.npos; at = text.find(from, at + to.size())) text.replace(at, from.size(), to);
    return isThere;
}

/// The face whose code starts there, from 0 on; -1 for none.
int FindFace(const std::string& text, std::size_t at) {
    auto digit = [&](std::size_t i) { return std::isdigit(static_cast<unsigned char>(text[i])) ? text[i] - '0' : -1; };
    if (at + kCodeLength > text.size() || text[at] != '#' || text[at + 1] != 'f') return -1;
    const int tens = digit(at + 2), ones = digit(at + 3);
    // Codes count from 1: "#f05" is face 4 and "#f34" is face 33. Missing digits count as 0 and so
    // give -1, as "#f00" does, and "#f35" is past the table. A result from 0 on is therefore a
    // valid index into kFrames.
    const int number = tens < 0 || ones < 0 ? 0 : tens * 10 + ones;
    return number <= std::ssize(kFrames) ? number - 1 : -1;
}

/// Follows a text that comes in parts to its end: the width of the last line, and the number of lines.
class TextEnd {
public:
    /// `all` has each character that will come. Lines end between words, as the label's do, or else anywhere.
    TextEnd(UILabel& label, const std::string& all, int maxWidth, bool keepsWords)
        : label_(label), all_(all), maxWidth_(maxWidth), keepsWords_(keepsWords) {}
    ~TextEnd() {
        if (isMeasured_) TextLayout::dynamicFont = nullptr;
    }
    // A copy's destructor would reset the shared font while the first one still measures.
    TextEnd(const TextEnd&) = delete;

    void Add(std::string_view part) {
        const std::u16string plain = TextLayout::StripSymbols(engine::ToUtf16(part));
        // The font is prepared once, at the first part with characters, and for the whole text, so
        // that later parts can be measured too. If that fails, place stays at {0, 1}.
        if (!plain.empty() && !std::exchange(isPrepared_, true))
            isMeasured_ = label_.PrepareTrueTypeMeasure(TextLayout::StripSymbols(engine::ToUtf16(all_)));
        for (std::size_t i = 0; isMeasured_ && i < plain.size();) {
            const char32_t character = engine::NextCharacter(std::u16string_view(plain), i);
            if (character == U'\n') StartLine(0);
            if (character < U' ') continue;
            const float width = TextLayout::GetGlyphWidth(character, previous_);
            if (width == 0) continue;
            previous_ = character;
            place.x += width;
            word_ += width;
            const bool isSpace = keepsWords_ && TextLayout::IsSpace(character);
            isEastern_ |= TextLayout::IsEastern(character);
            // A space ends a word only if the word holds more than this space. Its width belongs
            // to the word it ends, and marks added from here on belong to the next word.
            if (isSpace && !isEastern_ && word_ > width) {
                hasWord_ = true;
                word_ = 0;
                wordMarks_ = marks.size();
            }
            if (keepsWords_ ? !TextLayout::Overflows(place.x, maxWidth_) : UIMath::RoundToEven(place.x) <= maxWidth_)
                continue;
            for (std::size_t mark = wordMarks_; hasWord_ && mark < marks.size(); ++mark)
                marks[mark] = marks[mark] + engine::Vector2{word_ - place.x, 1};
            // The new line starts with the moved word or, without one, with the character that did
            // not fit. Where words are kept, a space at the break takes no width.
            StartLine(hasWord_ ? word_ : isSpace ? 0 : width);
        }
    }

    engine::Vector2 place{0, 1};
    /// Former places. They go with their word when that moves to the next line.
    std::vector<engine::Vector2> marks;

private:
    void StartLine(float width) {
        place = {width, place.y + 1};
        word_ = width;
        hasWord_ = false;
        wordMarks_ = marks.size();
    }

    UILabel& label_;
    // Not a copy, so the text must outlive this object.
    const std::string& all_;
    const int maxWidth_;
    const bool keepsWords_;
    bool isPrepared_ = false, isMeasured_ = false;
    float word_ = 0;             ///< the width of the last word, which may go on
    std::size_t wordMarks_ = 0;  ///< the first mark in it
    bool hasWord_ = false;       ///< another one stands before it on its line
    bool isEastern_ = false;     ///< from then on only one word comes
    char32_t previous_ = 0;
};

/// A face that ends with its window is no longer known by its find-id.
class ChatFace : public engine::Component {
    ENGINE_TYPE(ChatFace);

public:
    int findId = 0;
    void OnDestroy() override {
        if (UIResFacade::inst) UIResFacade::inst->DestroyObject(findId);
    }
};
ENGINE_DEFINE(ChatFace, engine::Component, "UIExtend.Label.ChatFace") {}

}  // namespace

ENGINE_DEFINE(ChatFaceLabel, StreamDataBehaviour, "UIExtend.Label.ChatFaceLabel") {
    type.Stored("label", &ChatFaceLabel::label).Stored("isFaceXReturn", &ChatFaceLabel::isFaceXReturn);
}

// ---- Messages ----

void ChatFaceLabel::SetTxt(const std::string& text) {
    if (!label) return;
    Clear();
    // The last four pictures are called up by markers alone; their codes, when a person types them, stay text.
    std::string shown = text;
    // Typed codes are parked under another name before the markers become codes, or the two could
    // not be told apart: a typed "#f31" waits as "&PS&" while "&PS*" becomes the "#f31" that
    // LayoutFaces replaces.
    const bool hasTyped31 = Replace(shown, "#f31", "&PS&");
    Replace(shown, "&PS*", "#f31");
    const bool hasTyped32 = Replace(shown, "#f32", "$VE&");
    Replace(shown, "$VE*", "#f32");
    Replace(shown, "$VT*", "#f33");
    Replace(shown, "$VM*", "#f34");
    shown = LayoutFaces(shown);
    // Done only where something was parked, so that otherwise a message with its own "&PS&" keeps
    // it.
    if (hasTyped31) Replace(shown, "&PS&", "#f31");
    if (hasTyped32) Replace(shown, "$VE&", "#f32");
    label->SetText(shown);
    ShowFaces();
}

void ChatFaceLabel::SetCommonTxt(const std::string& text) {
    if (!label) return;
    Clear();
    label->SetText(text);
}

// Needs a label and empty entries_, since entries_[i] and end.marks[i] must mean the same face. It
// also sets fontSize_ and lineSpacing_, which ShowFace and lineNum read later.
std::string ChatFaceLabel::LayoutFaces(const std::string& text) {
    fontSize_ = label->fontSize();
    lineSpacing_ = kLineSpacing;
    label->SetSpacingY(kLineSpacing);
    const auto width = static_cast<float>(label->width());
    const std::string all = text + kGap;
    TextEnd end(*label, all, label->width(), true);
    std::string shown;
    auto show = [&](std::string_view part) {
        shown += part;
        end.Add(part);
    };
    std::size_t from = 0;
    for (std::size_t at = text.find("#f"); at != text.npos; at = text.find("#f", at)) {
        const int group = FindFace(text, at);
        if (group < 0) {
            // No face here: the search goes on behind the '#', and `from` stays, so these
            // characters are copied as text.
            ++at;
            continue;
        }
        show(std::string_view(text).substr(from, at - from));
        // A face must not cross the edge: at 170 of 200, 170 + 32 is too much. The break goes into
        // the shown text and the measured one alike, so both keep the same lines.
        if (end.place.x + kFaceSize > width) show("\n");
        end.marks.push_back(end.place);
        entries_.push_back({.group = group});
        show(kGap);
        from = at += kCodeLength;
    }
    if (entries_.empty()) return text;
    show(std::string_view(text).substr(from));
    for (std::size_t i = 0; i < entries_.size(); ++i) {
        constexpr float kLeft = 5, kTop = 22;
        entries_[i].x = end.marks[i].x - kLeft;
        entries_[i].y = (end.marks[i].y - 1) * -kLineHeight - kTop;
    }
    return shown;
}

// ---- Faces ----

void ChatFaceLabel::ShowFaces() {
    for (const Entry& entry : entries_) ShowFace(entry);
}

UISprite* ChatFaceLabel::TakeFace() {
    while (!freeFaces_.empty()) {
        const engine::Handle<UISprite> kept = freeFaces_.back();
        freeFaces_.pop_back();
        if (kept) return kept.Get();
    }
    UIResFacade& facade = *UIResFacade::Instance;
    const int findId = facade.GetNewFindId("ui_chat_face");
    engine::Node* made = facade.GetObjByFindId(findId);
    if (!made) return nullptr;
    // Noted before the sprite is looked for, so Destory also ends a node that has none.
    findIds_.push_back(findId);
    made->AddComponent<ChatFace>()->findId = findId;
    auto* sprite = made->GetComponent<UISprite>();
    if (!sprite) return nullptr;
    if (auto* collider = made->GetComponent<render::BoxCollider2DQuick>()) collider->SetEnabled(false);
    sprite->SetRawPivot(Pivot::eBottomLeft);
    return sprite;
}

void ChatFaceLabel::ShowFace(const Entry& entry) {
    UISprite* sprite = TakeFace();
    if (!sprite) return;
    faces_.emplace_back(sprite);
    sprite->GetNode().SetActive(true);
    UITransformUtil::SetParentObject(sprite->GetNode(), label->GetNode(), true);

    // Names are "f", the face and two digits of the picture.
    const int first = entry.group * 100 + 1;
    const std::string picture = "f" + std::to_string(first);
    sprite->SetSpriteName(picture);
    if (auto* animation = sprite->GetNode().GetComponent<UISpriteAnimation>()) {
        animation->SetNamePrefix(std::to_string(entry.group));
        animation->SetFramesPerSecond(kFramesPerSecond);
        animation->SetPixelSnap(false);
        animation->useClientData = true;
        animation->clientSpritePrefix = "f";
        animation->clientLoopStartIndex = first;
        animation->clientLoopEndIndex = entry.group * 100 + kFrames[static_cast<std::size_t>(entry.group)];
        animation->clientLoopIndexDigit = sprite->isValid() ? 0 : 4;
        animation->RebuildSpriteList();
        animation->ResetToBeginning();
        animation->Play();
    }

    struct Look {
        int width, height;
        float x, y;
    } look{static_cast<int>(kFaceSize), static_cast<int>(kFaceSize), 0, 0};
    // Faces 30 and 31, codes "#f31" and "#f32", are not square and so have their own size and
    // shift. At font size 20, face 30 with its entry at {12, -22} stands at {17, -24}.
    if (entry.group == 30) look = fontSize_ == 20 ? Look{22, 30, 5, -2} : Look{20, 26, 5, 2};
    if (entry.group == 31) look = {23, 30, 3, 0};
    sprite->SetDimensions(look.width, look.height);
    sprite->GetTransform().SetLocalPosition({entry.x + look.x, entry.y + look.y, 0});
}

void ChatFaceLabel::Clear() {
    if (label) label->SetText("");
    entries_.clear();
    for (const auto& face : faces_) {
        if (!face) continue;
        face->GetNode().SetActive(false);
        freeFaces_.push_back(face);
    }
    faces_.clear();
}

void ChatFaceLabel::Destory() {
    label = nullptr;
    entries_.clear();
    faces_.clear();
    freeFaces_.clear();
    // The list is emptied first, so a second call finds nothing to destroy.
    for (int findId : std::exchange(findIds_, {})) UIResFacade::Instance->DestroyObject(findId);
}

// ---- Measuring ----

engine::Vector2 ChatFaceLabel::GetSize() const {
    return label ? engine::Vector2{static_cast<float>(label->width()), static_cast<float>(label->height())}
                 : engine::Vector2{};
}

int ChatFaceLabel::lineNum() const {
    // At font size 20 and spacing 5, a height of 75 is 3 lines. Both values come from the last
    // LayoutFaces, and the test keeps a sum of 0 from being divided by.
    return label && lineSpacing_ + fontSize_ > 0 ? label->height() / (lineSpacing_ + fontSize_) : 0;
}

std::string ChatFaceLabel::StripSymbols(const std::string& text) const {
    return TextLayout::StripSymbols(text);
}

engine::Vector2 ChatFaceLabel::CalculateTxtSize(const std::string& text, int maxWidth, int /*ignored*/) {
    if (!label) return {0, 1};
    // Lines may break at any character here. Ten characters of 20 each with a maxWidth of 90 make
    // lines of 4, 4 and 2, so the result is {40, 3}: the last line's width and the number of
    // lines.
    TextEnd end(*label, text, maxWidth, false);
    end.Add(text);
    return end.place;
}

float ChatFaceLabel::CalculateSingleLineX(const std::string& text, int fontSize) {
    const std::string plain = TextLayout::StripSymbols(text);
    // An estimate from fixed shares of the font size, which needs no label: "Ab1" at size 20 is
    // (0.7 + 0.5 + 0.57) * 20 = 35.4. Line breaks are skipped, so the whole text counts as one
    // line.
    float width = 0;
    for (std::size_t i = 0; i < plain.size();) {
        const char32_t character = engine::NextCharacter(std::string_view(plain), i);
        if (character < U' ') continue;
        width += character > 127                          ? 1
                 : character >= U'A' && character <= U'Z' ? 0.7f
                 : character >= U'0' && character <= U'9' ? 0.57f
                 : character == U'(' || character == U')' ? 0.34f
                 : character == U'%'                      ? 0.9f
                                                          : 0.5f;
    }
    return width * static_cast<float>(fontSize);
}

}  // namespace ui
