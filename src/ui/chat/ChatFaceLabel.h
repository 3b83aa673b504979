#pragma once

#include <string>
#include <vector>

#include "engine/maths/Vector.h"
#include "ui/base/StreamDataBehaviour.h"

namespace ui {

class UILabel;
class UISprite;

/// Shows a chat message with moving faces between its words.
///
/// A message holds "#f01" to "#f34" where faces shall be. Spaces take the codes' place, and instances of the template
/// "ui_chat_face", which has to be loaded, lie over them. They are kept for the next message. The label needs a font of
/// the engine's without spacing, and must not shrink its text. Faces on further lines fit letters of the size 19 or 20.
class ChatFaceLabel : public StreamDataBehaviour {
    ENGINE_TYPE(ChatFaceLabel);

public:
    engine::Handle<UILabel> label;
    bool isFaceXReturn = false;  ///< the scripts' own

    void SetTxt(const std::string& text);
    /// Codes stay text.
    void SetCommonTxt(const std::string& text);
    void Clear();
    /// Ends the faces too. Only a new label may be used after that.
    void Destory();

    engine::Vector2 GetSize() const;
    int lineNum() const;
    /// The width of the last line, and the number of lines, of a text that is broken at `maxWidth`.
    engine::Vector2 CalculateTxtSize(const std::string& text, int maxWidth, int ignored = 0);
    /// An estimate.
    float CalculateSingleLineX(const std::string& text, int fontSize);
    std::string StripSymbols(const std::string& text) const;

private:
    struct Entry {
        float x = 0, y = 0;
        int group = 0;
    };
    std::string LayoutFaces(const std::string& text);
    void ShowFaces();
    void ShowFace(const Entry& entry);
    UISprite* TakeFace();

    std::vector<Entry> entries_;
    std::vector<engine::Handle<UISprite>> faces_, freeFaces_;
    std::vector<int> findIds_;  ///< of all faces
    int lineSpacing_ = 0, fontSize_ = 14;
};

}  // namespace ui
