/*
 * Maps each kind of shipped resource to its folder, so that callers need not spell out paths.
 */
#pragma once

#include <string>

#include "assets/ResourceType.h"

// The folders of the resources that ship with the program.
struct ResourcePath {
    // Folders end in a slash, ready for a file name. Localize and Font share one; Unknown and End
    // give an empty string, which leaves an appended name without a folder.
    static std::string GetPath(ResourceType type) {
        switch (type) {
            case ResourceType::Localize:
            case ResourceType::Font: return "Localize/";
            case ResourceType::BGM: return "BGM/";
            case ResourceType::LoadPage: return "LoadPage/";
            case ResourceType::LocalizeExcept: return "LocalizeExcept/";
            case ResourceType::UI: return "UI/";
            case ResourceType::Logo: return "Logo/";
            case ResourceType::CartoonComponent: return "CartoonComponent/";
            case ResourceType::Cartoon: return "Cartoon/";
            case ResourceType::Movie: return "Movie/";
            default: return "";
        }
    }
};
