/*
 * Switches two groups of objects against each other. A button notes the wanted side in isGame and
 * begins a fade, whose first callback calls FadeFinish to bring both groups into line.
 */
#include "engine/data/log.h"
#include "engine/names/register.h"
#include "presentation/full_screen_fade.h"

namespace ZqToolDemo {

/// Changes a menu for a game, and back, while the screen is covered.
class Demo_UIFadeBG : public Component {
public:
    std::vector<Ref<Object>> goMenu, goGame;
    bool isGame = false;

    void BtnToGame() { Change(true); }
    void BtnToMenu() { Change(false); }
    void FadeFinish() {
        for (auto& one : goGame)
            if (one) one->SetActive(isGame);
        for (auto& one : goMenu)
            if (one) one->SetActive(!isGame);
    }
    void ZqDebug() { engine::LogInfo(" ---------ZqDebug----------", object()); }
    void ZqEditor() { engine::LogInfo(" ---------ZqEditor----------", object()); }

private:
    void Change(bool toGame) {
        // Noted before the fade begins, because FadeFinish reads it only later: whichever press
        // came last before the callback decides.
        isGame = toGame;
        QvTool::UIFadeBG::BeginCurrent(
            [self = Ref(*this)] {
                // The component may be gone by the time the callback comes, so the reference is
                // checked before use.
                if (self) self->FadeFinish();
            },
            nullptr);
    }
    DESCRIBE(Demo_UIFadeBG, (Component), (goMenu, goGame, isGame, BtnToGame, BtnToMenu, FadeFinish, ZqDebug, ZqEditor))
};

REGISTER(ZqToolDemo::Demo_UIFadeBG)

}  // namespace ZqToolDemo
