#pragma once
#include <string>
#include <utility>
#include <vector>

#include "engine/names/describe.h"
#include "tool_core/colour_tools.h"

/// How an editing tool would show the fields of a component: read-only, under a condition, with a button. Plain values:
/// scenes are files, so nobody reads them from a field.
namespace QvTool {

struct MultiPropertyAttribute {};  ///< Several may stand on one field.

struct DisableEdit : MultiPropertyAttribute {};
struct DisableEditWhenPlaying : MultiPropertyAttribute {};

BOOST_DEFINE_ENUM_CLASS(ConditionOperator, And, Or)

/// Shown only while the named fields or answers of the same component are true.
struct ShowConditionAttribute {
    using Names = std::vector<std::string>;
    ConditionOperator condition = ConditionOperator::And;
    Names fieldOrMethod;
    explicit ShowConditionAttribute(Names names) : fieldOrMethod(std::move(names)) {}
    ShowConditionAttribute(ConditionOperator by, Names names) : condition(by), fieldOrMethod(std::move(names)) {}
    virtual ~ShowConditionAttribute() = default;
    virtual bool SetActive() const { return true; }
};
struct HideConditionAttribute : ShowConditionAttribute {
    using ShowConditionAttribute::ShowConditionAttribute;
    bool SetActive() const override { return false; }
};

/// `subFieldNames` tells which member holds the rows.
struct TableAttribute {
    bool showSearch = false;
    std::vector<std::string> subFieldNames;
    TableAttribute() = default;
    explicit TableAttribute(std::vector<std::string> names) : subFieldNames(std::move(names)) {}
    TableAttribute(bool search, std::vector<std::string> names) : showSearch(search), subFieldNames(std::move(names)) {}
};

struct FoldoutGroupAttribute {
    bool forceOn = false;
};

/// One or two buttons, each for a method without arguments.
struct MethodButton : MultiPropertyAttribute {
    std::vector<std::string> methods, showNames;
    float buttonWidth = 80;
    MethodButton(const std::string& method, float width) : MethodButton(method, method, width) {}
    MethodButton(const std::string& method, const std::string& caption, float width)
        : methods{method}, showNames{caption}, buttonWidth(width) {}
    MethodButton(const std::string& first, const std::string& firstCaption, const std::string& second,
                 const std::string& secondCaption, float width)
        : methods{first, second}, showNames{firstCaption, secondCaption}, buttonWidth(width) {}
};

struct ColorAttribute : MultiPropertyAttribute {
    engine::Colour Color;
    ColorAttribute(float red, float green, float blue) : Color{red, green, blue, 1} {}
    explicit ColorAttribute(const std::string& html) : Color(ColorTools::GetColor(html)) {}
};
struct ColorInfoAttribute : MultiPropertyAttribute {
    engine::Colour color;
    std::string htmlColor;
};

struct IconAttribute : MultiPropertyAttribute {
    std::string iconName;
    explicit IconAttribute(std::string name = "Prefab Icon") : iconName(std::move(name)) {}
};

/// With so much room inside, in units.
struct BoxAttribute : MultiPropertyAttribute {
    std::string GUIStyle;
    int m_Left, m_Right, m_Top, m_Bottom;
    explicit BoxAttribute(int spacing = 4) : BoxAttribute(spacing, spacing, spacing, spacing) {}
    BoxAttribute(int left, int right, int top, int bottom)
        : m_Left(left), m_Right(right), m_Top(top), m_Bottom(bottom) {}
};

struct KeyWidth : MultiPropertyAttribute {
    float width;
    explicit KeyWidth(float labelWidth = 100) : width(labelWidth) {}
};

/// Chosen from a list: one method gives the words, the other the ids in the same order.
struct PopupIDAttribute : MultiPropertyAttribute {
    std::string descMethodName, idMethodName;
    PopupIDAttribute(std::string desc, std::string id) : descMethodName(std::move(desc)), idMethodName(std::move(id)) {}
};

}  // namespace QvTool

/// Another name than the field's own.
struct FieldName {
    std::string Name;
};
