/*
 * Reads account.json at the first call of Get and keeps the result until the engine resets. A
 * missing file gives the defaults; one that can't be read gives them too, but with isDamaged set,
 * so that HasPlatform still says yes.
 */
#include "front_end/account_settings.h"

#include "engine/data/files.h"
#include "engine/data/log.h"
#include "engine/data/private_file.h"
#include "engine/names/register.h"
#include "engine/reset.h"

namespace GameFlow {

static AccountSettings Read() {
    auto path = engine::dataFolder / "account.json";
    // With an error code, status doesn't throw. Only a file that isn't found counts as missing;
    // other trouble goes on to the read below and is logged.
    std::error_code none;
    if (std::filesystem::status(path, none).type() == std::filesystem::file_type::not_found) return {};
    AccountSettings read;
    if (engine::ReadPrivate(path, [&](auto& file) { engine::Walk(file, read); })) return read;
    engine::LogError("account.json can't be read, so nobody is logged in");
    // The failed read may have filled some fields already, so all go back to their defaults.
    read = {};
    read.isDamaged = true;
    return read;
}

// Any value that differs from its default counts: age starts at -1, so even an age of 0 is enough.
bool AccountSettings::HasPlatform() const {
    return isDamaged || !user.id.empty() || !isLoggedIn || !logins.empty() || age >= 0 || !answers.empty();
}

static std::optional<AccountSettings> settings;
static const bool UNNAMED = engine::AtReset([] { settings.reset(); });

const AccountSettings& AccountSettings::Get() {
    if (!settings) settings = Read();
    return *settings;
}

}  // namespace GameFlow
