#include "store/platform/DefinePush.h"

#include "engine/world/Type.h"
#include "ui/Localized.h"

int32_t DefinePush::GetPushID(PushType type) {
    return type > PushType::none && type < PushType::end ? ToInt(type) : 0;
}

std::vector<std::string> DefinePush::GetPushMessage(PushType type, const std::string& explore_name) {
    const char* const keys[] = {"push_stamina_full_desc", "push_arena_full_desc", "push_arena_reset_desc",
                                "push_complete_explore_desc"};
    if (GetPushID(type) == 0) return {"", ""};
    std::vector<std::string> arguments;
    if (type == PushType::explore) arguments.push_back(explore_name);
    return {Localized("ui_push_game_title"),
            Localized(keys[ToInt(type) - ToInt(PushType::singleStamina)], arguments)};
}

std::string DefinePush::PushStateType(int32_t state) {
    const char* const names[] = {"bar", "popup", "bar,popup"};
    return state >= 0 && state < 3 ? names[state] : "";
}
