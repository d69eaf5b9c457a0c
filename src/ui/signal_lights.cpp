/*
 * Switches a row of pooled lights through their events; InitCount comes first, as it sets the
 * totalCount that bounds the other methods.
 */
#include "ui/signal_lights.h"

#include "engine/names/register.h"
#include "tool_core/ui_extensions.h"

namespace QvTool {

void SignalLightCtrl::InitCount(int count) {
    if (poolItem.item01) QvExtension::SetActive(poolItem.item01, false);
    totalCount = count;
    for (int i = 0; i < count; i++) poolItem.GetItem(i)->SetEnable(false);
    poolItem.HideAfter(count);
}
void SignalLightCtrl::LightTo(int index, bool on) {
    if (index >= 0 && index < totalCount) poolItem.GetItem(index, false)->SetEnable(on);
}
// Of five lights, a count of 3 lights 0 to 2 and puts out 3 and 4.
void SignalLightCtrl::LightOnCount(int count) {
    for (int i = 0; i < totalCount; i++) LightTo(i, i < count);
}
void SignalLightCtrl::ShowReached(int count) {
    for (int i = 0; i < totalCount; i++) QvExtension::Show(poolItem.GetItem(i, false)->reached, i < count);
}

REGISTER(QvTool::SignalLight)
REGISTER(QvTool::SignalLightCtrl)

}  // namespace QvTool
