#pragma once

#include <string>

#include "engine/canvas/Widget.h"
#include "engine/text/Paragraph.h"

namespace engine {

/// Text that is drawn at the size that it has on the screen, so that it is always sharp.
///
/// Between <color=#rrggbb> and </color> it has a colour of its own.
class Text : public Widget {
    ENGINE_TYPE(Text);

public:
    Text() { catchesFingers = false; }

    std::string text;
    Handle<Font> font;  ///< none is Font::Default()
    int fontSize = 24;
    FontStyle fontStyle = FontStyle::Normal;
    TextAnchor anchor = TextAnchor::MiddleCenter;
    float lineSpacing = 1;
    bool wraps = true;

    /// The width of a rectangle that holds the text without new line ends.
    float BestWidth() const;

    void Prepare() override;
    void Paint(CanvasPainter& painter, Color32 tint) override;

private:
    Paragraph MakeParagraph(float scale) const;
};

}  // namespace engine
