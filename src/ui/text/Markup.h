#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "engine/maths/Vector.h"

namespace ui {

/// A code in brackets that changes how the text behind it looks. Lengths are UTF-16 units.
///
/// | code                              | effect                                                     |
/// |-----------------------------------|------------------------------------------------------------|
/// | [b] [i] [u] [s] ... [/b]          | bold, italic, underlined, struck through                   |
/// | [c] ... [/c]                      | colours as they are, not multiplied by the text's own      |
/// | [sub] [sup] ... [/sub]            | small and lower, small and higher                          |
/// | [RRGGBB] [RRGGBBAA] ... [-]       | a colour, until it is taken back                           |
/// | [AA]                              | opacity                                                    |
/// | [url=address] ... [/url]          | a link                                                     |
/// | [g] ... [/g]                      | no gradient; only extended labels know it                  |
///
/// Letters may be upper or lower case, but not mixed, and "url=" is always lower case.
struct MarkupCode {
    enum class Kind : std::uint8_t {
        None,
        Bold,
        Italic,
        Underline,
        Strike,
        IgnoreColor,
        NoGradient,
        SubSup,
        PopColor,
        Color,  ///< takes the opacity of the colour before it
        AlphaColor,
        Alpha,
        Link,
        LinkEnd
    };
    Kind kind = Kind::None;
    std::uint8_t value = 0;  ///< 1 on, 0 off; for SubSup 1 lower, 2 higher
    int length = 0;          ///< brackets included; 0 where there is no code
    engine::Color color{};   ///< `a` for Alpha

    explicit operator bool() const { return length != 0; }
    bool Ends() const;

    /// The code that starts at `index`. Those of extended labels are read where `extended` is set.
    static MarkupCode Read(std::u16string_view text, std::size_t index, bool extended = false);
};

/// How the text looks behind the codes that were read so far.
struct MarkupState {
    int subSup = 0;  ///< 1 lower, 2 higher
    bool bold = false, italic = false, underline = false, strike = false, ignoreColor = false, noGradient = false;
    bool linkEnded = false;
    float alpha = 1;
    /// The colours that codes put on top of each other; the first is the text's own. Empty where nobody draws.
    std::vector<engine::Color> colors;

    /// `premultiply` weakens half-transparent colours.
    void Apply(const MarkupCode& code, bool premultiply = false);
    /// Back to the start, with one colour. Keeps the memory.
    void Reset(engine::Color color);
};

}  // namespace ui
