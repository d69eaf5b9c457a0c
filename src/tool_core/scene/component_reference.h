#pragma once
#include "engine/object/object.h"
#include "engine/ui/image.h"

namespace QvTool {

/// Points to one component for others to use; by default the first of its kind on its object or below.
template<class T>
class ComponentReference : public Component {
public:
    Ref<T> component;
    void SetUpDefaults() override { component = object().template GetBelow<T>(engine::Search::All); }
    DESCRIBE(ComponentReference, (Component), (component))
};

using UIImageReference = ComponentReference<engine::Image>;

}  // namespace QvTool
