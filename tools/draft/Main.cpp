// Writes a first scene file for a component class, to be edited:
//
//     draft ShopWindow > content/bundles/Scenes/Common/windowShop.scene
#include <cstdio>

#include "engine/Component.h"
#include "engine/scenefile/Draft.h"

int main(int argumentCount, char** arguments) {
    const engine::TypeInfo* const type = argumentCount == 2 ? engine::FindType(arguments[1]) : nullptr;
    if (type == nullptr || !type->IsA(engine::Component::StaticType())) {
        std::fprintf(stderr, "usage: draft COMPONENT_CLASS\nThe classes are:\n");
        for (const engine::TypeInfo* known : engine::AllTypes())
            if (known->IsA(engine::Component::StaticType())) std::fprintf(stderr, "  %s\n", std::string(known->name).c_str());
        return 2;
    }
    std::fputs(engine::WriteSceneText(engine::DraftScene(*type)).c_str(), stdout);
    return 0;
}
