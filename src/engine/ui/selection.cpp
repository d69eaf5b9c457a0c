#include "engine/ui/selection.h"

#include "engine/reset.h"
#include "engine/ui/handlers.h"

namespace engine {

static Ref<Object> selected;
static const bool resets = AtReset([] { selected = {}; });

Ref<Object> Selection::Current() { return selected; }

void Selection::Select(Ref<Object> wanted) {
    if (selected == wanted) return;
    auto before = std::exchange(selected, wanted);
    PointerEvent event;
    Tell(before, &DeselectHandler::HandleDeselect, event);
    if (selected == wanted) Tell(wanted, &SelectHandler::HandleSelect, event);  // the old one may have chosen another
}

}  // namespace engine
