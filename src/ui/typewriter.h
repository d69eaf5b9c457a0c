#pragma once
#include "engine/text/text.h"

/// Words that write themselves.
namespace QvTool {

/// Shows a text character by character. Where it appears is up to OnRefresh.
/// A step that is under way can't be called back: a text begun meanwhile is typed by both, at double rate.
class Typewriter : public Component {
public:
    std::string curWriterText;  ///< What is shown so far...
    std::string curTxt;         ///< ...of this.
    bool ignoreTimeScale = false;
    float disTime = 0.1f;  ///< Seconds from one character to the next. 0: all at once.
    float externalFactor = 1;

    virtual void BeginText(const std::string& text);
    void ShowAll();
    virtual void SetSpeedFactor(float factor);  ///< 2 types twice as fast, from the next character on.
    void DoTypewriter();                        ///< One more character. A pair that makes one letter comes whole.

protected:
    virtual void OnShowDone() = 0;
    virtual void OnRefresh(const std::string& text) = 0;

private:
    void GoOn();
    void Step();
    DESCRIBE(Typewriter, (Component),
             (curWriterText, curTxt, ignoreTimeScale, disTime, externalFactor, BeginText, ShowAll, SetSpeedFactor,
              DoTypewriter))
};

/// Writes into a text.
class TextTypewriter : public Typewriter {
public:
    Ref<engine::Text> text;  ///< By default the one on its object.
    Event<> onShowDone;
    void SetUpDefaults() override { text = object().Get<engine::Text>(); }

private:
    void OnShowDone() override { onShowDone.Raise(); }
    void OnRefresh(const std::string& shown) override {
        if (text) text->text = shown;
    }
    DESCRIBE(TextTypewriter, (Typewriter), (text, onShowDone))
};

/// Writes into whatever the scene wires to it.
class TypewriterEvent : public Typewriter {
public:
    Event<std::string> onRefreshText;
    Event<> onShowDone;

private:
    void OnShowDone() override { onShowDone.Raise(); }
    void OnRefresh(const std::string& shown) override { onRefreshText.Raise(shown); }
    DESCRIBE(TypewriterEvent, (Typewriter), (onRefreshText, onShowDone))
};

}  // namespace QvTool
