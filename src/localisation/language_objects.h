#pragma once
#include "engine/ui/pointer_event.h"
#include "localisation/language_texts.h"

namespace QvSystem {

struct LanguageObject {
    LanguageType languageType = LanguageType::En;
    Ref<Object> goTarget;  ///< The object or template of that language.
    DESCRIBE(LanguageObject, (), (languageType, goTarget))
};

/// Objects or templates by language; the first row of a language counts.
class TableLanguageObject : public QvTool::DataTable<LanguageObject> {
public:
    Ref<Object> GetTargetObj(LanguageType language) const {
        return First(&LanguageObject::languageType, language).goTarget;
    }
    Ref<Object> GetCurrentGo() const { return GetTargetObj(StaticLanguage::curLanguage()); }
    void RefreshAllGameobject() const;  ///< Only the objects of the current language stay on.
    void Reset();  ///< A row for each language, without objects.
    /// A row for each language with the first child whose name ends in the language's: "Title En", "Title Cn". "TraCn"
    /// ends in "Cn", too: that child has to come later.
    void ResetAndFindChild(const Object& parent);
};

/// Shows one of its children, such as a title drawn anew for each language.
class LanguageObj : public LanguageBaseMono {
public:
    TableLanguageObject tableObject;  ///< By default found by the names of its children.

    Ref<Object> curShowGo() const { return mShowGo; }
    void SetCurShowGo(Ref<Object>);
    void SetUpDefaults() override { tableObject.ResetAndFindChild(object()); }
    void OnCreate() override;
    void Refresh() override { SetCurShowGo(tableObject.GetCurrentGo()); }

private:
    Ref<Object> mShowGo;
    DESCRIBE(LanguageObj, (LanguageBaseMono), (tableObject))
};

/// Makes an object from the current language's template when it is asked to.
class LanguageCreatePrefab : public Component {
public:
    Ref<Object> goParent;       ///< Where copies go; none: below its own object.
    bool isChangeLayer = true;  ///< They get the parent's layer.
    bool isPrefabSize = false;  ///< They keep the template's size; else 1.
    int siblingIndex = -1;      ///< Their place among the parent's children; below 0: the last.
    TableLanguageObject tableObject;
    Ref<Object> CurInstance;  ///< The last copy.

    Ref<Object> Parent() const { return goParent ? goParent : Ref(object()); }
    Ref<Object> CreatePrefab() { return CreatePrefab(tableObject.GetCurrentGo()); }
    virtual Ref<Object> CreatePrefab(Ref<Object> prefab);
    DESCRIBE(LanguageCreatePrefab, (Component),
             (goParent, isChangeLayer, isPrefabSize, siblingIndex, tableObject, (Ref<Object>())CreatePrefab))
};

/// A click here changes the language, and the button shows which one it is. Keys and gamepad go through all of them
/// sideways, unless that way leads on to other buttons.
class UIBtnLanguage : public Component,
                      public engine::PointerClickHandler,
                      public engine::SubmitHandler,
                      public engine::MoveHandler {
public:
    bool isPositve = true;  ///< To the next language; else to the one before.
    TableLanguageObject tableObject;

    void OnFirstFrame() override;
    void Refresh();
    void OnBtnNext();
    void OnBtnPre();
    void HandlePointerClick(engine::PointerEvent& event) override;
    void HandleSubmit(engine::PointerEvent&) override { isPositve ? OnBtnNext() : OnBtnPre(); }
    void HandleMove(engine::PointerEvent& event) override;

private:
    Ref<Object> mShowGo;
    DESCRIBE(UIBtnLanguage, (Component), (isPositve, tableObject, Refresh, OnBtnNext, OnBtnPre))
};

}  // namespace QvSystem
