// Signs on objects for those who build scenes, and notes that their tools leave there. The running game takes no
// notice.
#include "engine/names/register.h"
#include "engine/render/sprite_renderer.h"

namespace {

class Sign : public Component {
    DESCRIBE(Sign, (Component), ())
};

/// How pictures are to be shared out among groups that fade as one.
class SplittingNote : public Component {
    std::vector<Ref<engine::SpriteRenderer>> allSpr;
    int num = 5;
    std::vector<Ref<Object>> ctrls;
    DESCRIBE(SplittingNote, (Component), (allSpr, num, ctrls))
};

/// From what the outlines of things are to be made.
class OutlineNote : public Component {
    std::string prefixName = "item_";
    Ref<Object> prefab;
    DESCRIBE(OutlineNote, (Component), (prefixName, prefab))
};

}  // namespace

REGISTER_NAMED("QvTool.QvHandle", Sign)
REGISTER_NAMED("QvTool.GMLocalSpaceData", Sign)
REGISTER_NAMED("IOSGizmos", Sign)
REGISTER_NAMED("Sprite2dClipSpriteAnim", Sign)
REGISTER_NAMED("QvTool.ET_SplitListToSprRendersAlphaCtrl", SplittingNote)
REGISTER_NAMED("QvTool.PolygonCollider2DAutoMaker", OutlineNote)
