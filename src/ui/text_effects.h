#pragma once
#include "engine/text/text.h"
#include "tool_core/tables/data_table.h"

/// Effects for headings: letters that stand apart, shine in two colours or fade.
namespace QvTool {

/// Changes the letters of the text on its object while it is on.
class TextEffect : public Component {
public:
    void OnEnable() override;
    void OnDisable() override;

protected:
    virtual void Change(const engine::Text&, std::vector<engine::Vertex>& corners) = 0;

private:
    Ref<engine::Text> changed;
    int effect = 0;
    DESCRIBE(TextEffect, (Component), ())
};

/// Two colours across every single letter, in place of the text's own. If wanted, with a shadow beneath.
class TextGradient2 : public TextEffect {
public:
    enum class GradientDirection { Horizontal, Vertical, LeftUpToRightDown, LeftDownToRightUp };
    BOOST_DESCRIBE_NESTED_ENUM(GradientDirection, Horizontal, Vertical, LeftUpToRightDown, LeftDownToRightUp)

    engine::Colour topColor{1, 1, 1, 1}, bottomColor{0, 0, 0, 1};
    GradientDirection gradientDirection = GradientDirection::Horizontal;  ///< Of the line between the colours.
    bool useEffect = false;                                               ///< The shadow.
    engine::Colour effectColor{0, 0, 0, 0.5f};
    engine::Vec2 effectDistance{1, -1};  ///< In the text's own units.

private:
    void Change(const engine::Text&, std::vector<engine::Vertex>& corners) override;
    DESCRIBE(TextGradient2, (TextEffect),
             (topColor, bottomColor, gradientDirection, useEffect, effectColor, effectDistance))
};

/// Shows the letters from one on with another opacity; those before it are solid.
class TextAlphaEffect : public TextEffect {
public:
    int alpha = 255;  ///< Up to 255.
    int startIndex = 0;
    bool effectOnModify = true;  ///< Off: the text stays as it is.
    float fadeInTime = 0.1f;     ///< For authors only, as the next one.
    struct EffectParam {
        int startIndex = 0, lenght = 0;
        float startTime = 0, duartion = 0;
        DESCRIBE(EffectParam, (), (startIndex, lenght, startTime, duartion))
    };
    DataTable<EffectParam> tableEffect;

private:
    void Change(const engine::Text&, std::vector<engine::Vertex>& corners) override;
    bool told = false;
    DESCRIBE(TextAlphaEffect, (TextEffect), (alpha, startIndex, effectOnModify, fadeInTime, tableEffect))
};

/// A text whose letters stand further apart. It counts lines as written, so it doesn't wrap by itself.
class UIQvText : public engine::Text {
public:
    float spacing = 0;  ///< In its own units.

    UIQvText() { wraps = false; }
    float WidthWithSpacing() const;  ///< What the spacing adds to its longest line.
    engine::Vec2 PreferredSize() const override;
    bool TakeChange() override;
    void OnCreate() override;

private:
    void MoveApart(std::vector<engine::Vertex>& corners) const;
    float measuredSpacing = 0;
    DESCRIBE(UIQvText, (engine::Text), (spacing))
};

}  // namespace QvTool
