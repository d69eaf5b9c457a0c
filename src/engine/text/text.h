#pragma once
#include "engine/text/font.h"
#include "engine/ui/canvas.h"

namespace engine {

BOOST_DEFINE_ENUM_CLASS(TextAlign, UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft,
                        LowerCenter, LowerRight)

/// Words on a canvas, in any of the game's languages. Knows <b>bold</b> and <color=#d9694f>coloured</color> words.
class Text : public Graphic {
public:
    std::string text;
    std::shared_ptr<Font> font;  ///< None: the font "fonts/main".
    int size = 36;               ///< Height of a character, in units.
    bool bold = false;
    float lineSpacing = 1;
    TextAlign align = TextAlign::MiddleCenter;
    bool wraps = true;            ///< At the end of its rectangle.
    bool cuts = false;            ///< Lines that don't fit are left out.
    int bestFitFrom = 0;          ///< Above 0: the largest size from here up to `size` with which everything fits.
    Colour gradient{1, 1, 1, 0};  ///< With opacity: the colour towards the foot of each line...
    float gradientOffset = 0;     ///< ...and where it begins, from -1 (all of it) to 1 (nothing).

    /// Letter effects, one after the other. They see the corners of every 16-bit character as written, marks, blanks
    /// and line feeds included: six each, in the order upper left, upper right, lower right, lower right, lower left,
    /// upper left. They may change them, and put whole copies of them before or behind, for shadows.
    mutable Event<std::vector<Vertex>&> onPaint;

    /// As wide as its own lines want to be, and as high as it is in its present width.
    Vec2 PreferredSize() const override;
    bool TakeChange() override;
    float PreferredWidth() const { return PreferredSize().x; }
    void SetText(const std::string& words) { text = words; }
    int Length() const { return LengthOf(text); }
    static int LengthOf(std::string_view words);                            ///< In 16-bit characters.
    static std::string_view Beginning(std::string_view words, int length);  ///< Without half a pair at its end.
    int FittedSize() const;       ///< Its own size; with a best fit the largest one with which everything fits.
    float PixelsPerUnit() const;  ///< Of the window, for which its letters are drawn.
    void Paint(DrawList&, const Colour& painted) const override;

    DESCRIBE(Text, (Graphic),
             (text, font, size, bold, lineSpacing, align, wraps, cuts, bestFitFrom, gradient, gradientOffset, SetText))

private:
    struct Page;
    Page& Present() const;
    const Page& LaidOut() const;
    std::tuple<std::string, std::shared_ptr<Font>, int, bool, float, bool> measured;  // as of the last layout
    mutable std::shared_ptr<Page> page;  // kept until something about it changes
};

}  // namespace engine
