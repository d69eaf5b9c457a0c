/*
 * Holds the one selected object and the record of a lost selection, both emptied at a reset; each
 * Select discards that record first.
 */
#include "engine/ui/selection.h"

#include "engine/reset.h"
#include "engine/ui/handlers.h"

namespace engine {

static Ref<Object> selected;
static std::optional<Selection::Loss> loss;
static const bool UNNAMED = AtReset([] {
    selected = {};
    loss.reset();
});

Ref<Object> Selection::Current() { return selected; }

void Selection::Select(Ref<Object> wanted, Vec2 walked) {
    loss.reset();
    if (selected == wanted) return;
    auto before = std::exchange(selected, wanted);
    PointerEvent event;
    event.move = walked;
    Tell(before, &DeselectHandler::HandleDeselect, event);
    if (selected == wanted) Tell(wanted, &SelectHandler::HandleSelect, event);  // the old one may have chosen another
}

// Clearing tells the old control, whose handler may select another; the loss is stored afterwards,
// and only if nothing is selected then.
void Selection::Lose(Loss lost) {
    Clear();
    if (!selected) loss = lost;
}
std::optional<Selection::Loss> Selection::TakeLoss() { return std::exchange(loss, {}); }

}  // namespace engine
