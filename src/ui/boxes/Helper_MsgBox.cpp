/*
 * Builds the usual message boxes by turning keys or numeric codes into texts and handing them to
 * MessageBoxMgr. For a code, LocalizeKeyMgr finds the action's text key, which gives the title;
 * the same key with a suffix gives the question, while an error has a description key of its own.
 * The box is returned to the caller, except by the last three functions, which show fixed texts.
 */
#include "ui/boxes/Helper_MsgBox.h"

#include "core/managers/GameMgr.h"
#include "presentation/sound/SoundMgr.h"
#include "ui/Localized.h"
#include "ui/boxes/MessageBox.h"
#include "ui/boxes/MessageBoxMgr.h"
#include "ui/localize/LocalizeKeyMgr.h"

std::string Helper_MsgBox::GetContentsName(const std::string& contentName) {
    // `item` becomes the key `item_title`, for instance.
    return Localized(contentName + "_title");
}

Ref<MessageBox> Helper_MsgBox::LocalizeDefault(const Answer& _resultFunc, const std::string& _titleKey,
                                               const std::string& _descKey, MessageButtonType _btn_type,
                                               bool _isEscape, const std::string&) {
    if (_descKey.empty()) return nullptr;
    return MessageBoxMgr::Instance()->ShowMessage_Default(_resultFunc, Localized(_titleKey),
                                                          Localized(_descKey), _btn_type, _isEscape);
}

Ref<MessageBox> Helper_MsgBox::ShowQuitGame(const std::string& _title, const std::string& _desc) {
    // OK is the one answer: there is no cancel button, and `false` keeps the back key from
    // answering.
    return MessageBoxMgr::Instance()->ShowMessage_Default(Bind<&GameMgr::MsgBoxNotify_ForceQuitGame>(),
                                                          _title, _desc, MessageButtonType::OK, false);
}

Ref<MessageBox> Helper_MsgBox::ShowQuit_Localize(const std::string& _title_key, const std::string& _desc_key,
                                                 const Params& _params) {
    return ShowQuitGame(Localized(_title_key), Localized(_desc_key, _params));
}

Ref<MessageBox> Helper_MsgBox::ShowError(const std::string& action, int32_t _error,
                                         const Answer& _result_func, const Params& _params) {
    SoundMgr::Instance()->PlayUISound(UISoundType::MsgBox_Error);
    // `_params` go into the description alone; the title is the bare action text. Buttons and back
    // key are left to the defaults of ShowMessage_Default.
    return MessageBoxMgr::Instance()->ShowMessage_Default(
        _result_func, Localized(action),
        Localized(LocalizeKeyMgr::Instance()->FindErrorKey(_error), _params));
}

Ref<MessageBox> Helper_MsgBox::ShowErrorCode(int32_t action, int32_t error, const Answer& result,
                                             const Params& params) {
    return ShowError(LocalizeKeyMgr::Instance()->FindActionKey(action), error, result, params);
}

Ref<MessageBox> Helper_MsgBox::ShowAskCode(int32_t action, const Answer& result, bool isEscape,
                                           const Params& params) {
    const std::string key = LocalizeKeyMgr::Instance()->FindActionKey(action);
    // With `equip` as the key, the title is the text of `equip` and the question is that of
    // `equip_will_question`.
    return MessageBoxMgr::Instance()->ShowMessage_Default(result, Localized(key),
                                                          Localized(key + "_will_question", params),
                                                          MessageButtonType::OK_CANCEL, isEscape);
}

Ref<MessageBox> Helper_MsgBox::ShowAskCode(int32_t action, const Answer& result, const std::string& about) {
    const std::string key = LocalizeKeyMgr::Instance()->FindActionKey(action);
    // `about` is put in as it stands and not looked up as a key: Sword comes out as "Sword",
    // quotes included, directly followed by the question with no space added.
    return MessageBoxMgr::Instance()->ShowMessage_Default(
        result, Localized(key), "\"" + about + "\"" + Localized(key + "_will_question"),
        MessageButtonType::OK_CANCEL);
}

Ref<MessageBox> Helper_MsgBox::ShowNotifyCode(int32_t action, const Answer& result, bool isEscape,
                                              const Params& params) {
    const std::string key = LocalizeKeyMgr::Instance()->FindActionKey(action);
    // Reads the same question text as ShowAskCode but offers OK alone.
    return MessageBoxMgr::Instance()->ShowMessage_Default(
        result, Localized(key), Localized(key + "_will_question", params), MessageButtonType::OK, isEscape);
}

void Helper_MsgBox::ShowError_Exlore() {
    LocalizeDefault({}, "msgbox_explore_hero_team_err", "msgbox_explore_hero_team_err_desc");
}

void Helper_MsgBox::ShowWarning_ExitTeamSetting(const Answer& _func) {
    // The back key stays on by default here, and it answers `_func` with false, just like no.
    LocalizeDefault(_func, "ui_hero_msgbox_save", "ui_hero_msgbox_save_desc", MessageButtonType::YES_NO);
}

void Helper_MsgBox::ShowWarning_DefenseTeamSetting() {
    LocalizeDefault({}, "ui_arena_cant_except_lastone", "ui_arena_cant_except_lastone_desc");
}
