#include "store/platform/DefinePush.h"

#include "engine/world/Type.h"
#include "ui/localize/LocalizeMgr.h"

int32_t DefinePush::GetPushID(PushType type) {
    return type > PushType::none && type < PushType::end ? ToInt(type) : 0;
}

std::vector<std::string> DefinePush::GetPushMessage(PushType type, const std::string& explore_name) {
    const char* const keys[] = {"push_stamina_full_desc", "push_arena_full_desc", "push_arena_reset_desc",
                                "push_complete_explore_desc"};
    if (GetPushID(type) == 0) return {"", ""};
    const Ref<LocalizeMgr> texts = LocalizeMgr::Instance();
    std::vector<std::string> arguments;
    if (type == PushType::explore) arguments.push_back(explore_name);
    return {texts->GetLocalizeStr("ui_push_game_title"),
            texts->GetLocalizeStr(keys[ToInt(type) - ToInt(PushType::singleStamina)], arguments)};
}

std::string DefinePush::PushStateType(int32_t state) {
    const char* const names[] = {"bar", "popup", "bar,popup"};
    return state >= 0 && state < 3 ? names[state] : "";
}
