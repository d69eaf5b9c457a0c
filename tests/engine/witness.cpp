/*
 * Writes each hook into one shared log and, if doing names that hook, carries out its deed from
 * inside it, so that tests can change the world in the middle of the engine's own calls.
 */
#include "tests/engine/witness.h"

#include "engine/names/register.h"
#include "engine/object/world.h"
#include "engine/time/posted.h"

using engine::world;

void Witness::Note(const std::string& hook) {
    log += (log.empty() ? "" : ", ") + object().name + " " + hook;
    if (!doing.starts_with(hook + ": ")) return;
    // Emptied before the deed, which may call the same hook again or destroy this object: a deed
    // happens once. From "create: off" this cuts the 6 letters and 2 more, leaving "off".
    auto deed = std::exchange(doing, {}).substr(hook.size() + 2);
    if (deed == "off") object().SetActive(false);
    if (deed == "disable") SetEnabled(false);
    if (deed == "destroy self") world.Destroy(*this);
    if (deed == "destroy object") world.Destroy(object());
    if (deed == "destroy friend") world.Destroy(friends[0]->object());
    if (deed == "copy friend") world.Copy(friends[0]->object()).name = "Twin";
    if (deed == "use friend") friends[0]->Ring();
    if (deed == "post") engine::Post([this] { Note("posted"); });
    if (deed == "grow") world.NewObject("Bud", &object()).Add<Witness>();
    if (deed == "take friend") friends[0]->object().SetParent(&object());
    if (deed == "leave") object().SetParent(nullptr);
    if (deed == "end scene") world.DestroyScene(object().scene());
}

REGISTER(Witness)
