#pragma once
#include <string>

/// Leads into any scene of content/scenes, seasons as from the menu: they have keys of their own. False, with an error
/// line, if there is none of that name.
bool OpenScene(const std::string& name);
