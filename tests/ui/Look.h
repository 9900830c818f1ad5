#pragma once

#include <string>

void OpenScreen();  // with a plain background

// What the player is to read must have room, on a small screen and on a long one. With the variable PICTURES
// set, pictures of all of it go to that folder.
void Look(const std::string& name);
