// Writes the first scene of a window and the templates of its entries, to be edited. Files that exist stay.
//
//     draft ShopWindow content/bundles/Scenes/Common
//     draft ItemSlot                     a class that is no window gets a template; without a folder it is printed
//
// It is run from the root of the project, where it finds the templates that exist.
#include <filesystem>
#include <iostream>

#include "WindowDraft.h"
#include "engine/platform/Files.h"
#include "engine/world/Component.h"

namespace fs = std::filesystem;

static std::set<std::string> FindTemplates() {
    std::set<std::string> names;
    std::error_code error;
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator("content/bundles", error))
        if (entry.path().extension() == ".object") names.insert(entry.path().stem());
    return names;
}

static bool CanDraft(const TypeInfo* type) {
    return type != nullptr && type->IsA(Component::StaticType()) && type->create != nullptr;
}

int main(int count, char** arguments) {
    const TypeInfo* const type = count == 2 || count == 3 ? FindType(arguments[1]) : nullptr;
    if (!CanDraft(type)) {
        std::cerr << "Usage: draft COMPONENT_CLASS [FOLDER]\nThe classes are:";
        for (const TypeInfo* known : AllTypes())
            if (CanDraft(known)) std::cerr << " " << known->name;
        std::cerr << "\n";
        return 2;
    }
    std::set<std::string> templates = FindTemplates();
    templates.erase(std::string(type->name));
    for (const auto& [name, text] : WindowDraft(*type, templates).files) {
        const std::string path = count == 3 ? fs::path(arguments[2]) / name : "";
        if (path.empty())
            std::cout << "# " << name << "\n" << text << "\n";
        else if (fs::exists(path))
            std::cout << path << " exists and stays\n";
        else if (Files::WriteAnywhere(path, text))
            std::cout << "wrote " << path << "\n";
        else
            return 1;
    }
    return 0;
}
