// Signs on objects for those who build scenes. The running game takes no notice of them.
#include "engine/names/register.h"

class Sign : public Component {
    DESCRIBE(Sign, (Component), ())
};
REGISTER_NAMED("QvTool.QvHandle", Sign)
REGISTER_NAMED("QvTool.GMLocalSpaceData", Sign)
REGISTER_NAMED("IOSGizmos", Sign)
REGISTER_NAMED("Sprite2dClipSpriteAnim", Sign)
