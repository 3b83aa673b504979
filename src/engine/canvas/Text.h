#pragma once

#include <string>

#include "engine/canvas/Widget.h"
#include "engine/graphics/Mesh.h"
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
    /// The last picture, and all that it follows from.
    struct Painted {
        std::string text;
        Paragraph paragraph;
        int revision = 0;  ///< of the font
        Matrix4x4 world;
        Rect rect;
        Color32 tint;
        friend bool operator==(const Painted&, const Painted&) = default;
    };
    Painted Describe(Color32 tint) const;
    std::vector<QuadVertex> Layout(const Painted& wanted) const;

    Painted painted_;
    std::vector<QuadVertex> quads_;
};

}  // namespace engine
