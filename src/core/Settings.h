#pragma once

#include <string>
#include <string_view>

#include "core/Game.h"

// What differs from one installation to the next: server addresses, store page, keys. A value given on the
// command line (`--cdnBaseUrl=http://127.0.0.1:8080/Bundle/`) goes before the one in the built-in file
// "settings.txt", which has one `name = value` a line. Of equal names the last one counts.
struct Settings {
    static std::string Get(std::string_view name, std::string_view otherwise = {});
};
