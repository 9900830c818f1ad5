#include "meta/options/OptionUI_Language.h"

#include "core/managers/GameMgr.h"
#include "core/storage/GameOption.h"
#include "engine/ui/Toggle.h"
#include "ui/Helper_UI.h"
#include "ui/boxes/Helper_MsgBox.h"
#include "ui/localize/LocalizeMgr.h"
#include "ui/windows/UIMgr.h"

using LanguageToggleObject = OptionUI_Language::LanguageToggleObject;
DESCRIBE(LanguageToggleObject, English, Korean, Japanese, ChineseSimplified, ChineseTraditional, French,
         German, Russian, Thai)
DESCRIBE_COMPONENT(OptionUI_Language, Component, FIELDS(languageToggle))

void OptionUI_Language::InitToggle() {
    const Ref<LocalizeMgr> texts = LocalizeMgr::Instance();
    Helper_UI::SetActive(
        languageToggle.Korean,
        LocalizeMgr::IsSupportKorean() && texts->GetCurSystemLanguageType() == LanguageType::Korean);
    _tryChangeLanguageType = _seletedLanguageType = texts->currentLocaleType();
    Helper_UI::SetToggleOn(GetToggle(_seletedLanguageType), true);
    for (int32_t i = 0; i < ToInt(LanguageType::End); ++i)
        GetToggle(LanguageType(i))
            ->changed.Add(Bind<&OptionUI_Language::OnValueChanged>(this, LanguageType(i)));
}

Ref<Toggle> OptionUI_Language::GetToggle(LanguageType type) const {
    const LanguageToggleObject& all = languageToggle;
    const Ref<Toggle> byType[] = {
        all.English, all.Korean,  all.Japanese, all.ChineseSimplified, all.ChineseTraditional, all.French,
        all.German,  all.Russian, all.Thai};
    return ToInt(type) >= 0 && ToInt(type) < std::ssize(byType) ? byType[ToInt(type)] : nullptr;
}

void OptionUI_Language::OnValueChanged(LanguageType type, bool value) {
    if (!value || type == _seletedLanguageType) return;
    _seletedLanguageType = type;
    TryChangeLanguage();
}

void OptionUI_Language::TryChangeLanguage() {
    if (_seletedLanguageType == _tryChangeLanguageType) return CloseLanguageOptionWindow();
    _tryChangeLanguageType = _seletedLanguageType;
    Helper_MsgBox::LocalizeDefault(Bind<&OptionUI_Language::MsgboxNotify_ChangeLanguage>(this),
                                   "msgbox_language_change", "msgbox_language_change_desc");
}

void OptionUI_Language::MsgboxNotify_ChangeLanguage(bool) {
    DataStorage::GameOption::SaveLanguage(_tryChangeLanguageType, true);
    GameMgr::TryRestart();
}

void OptionUI_Language::CloseLanguageOptionWindow() {
    UIMgr::Instance()->CloseRemoveSubWindow(SubWindowType::option);
}
