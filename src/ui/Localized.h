#pragma once

#include <string>
#include <vector>

// The text of that key in the player's language; see LocalizeMgr.
std::string Localized(const std::string& key, const std::vector<std::string>& args = {});
// Shows it as a system message.
void Tell(const std::string& key, const std::vector<std::string>& args = {});
