#include "ui/localize/LocalizeString.h"

#include "engine/ui/Text.h"

DESCRIBE_COMPONENT(LocalizeString, Component,
                   FIELDS(fontSymbolType, key, paramList, isReceiveChangeLocalizeEvent, localizeTarget))

void LocalizeString::OnCreate() { RefreshLocale(); }

void LocalizeString::OnEnable() {
    if (!isReceiveChangeLocalizeEvent) return;
    Listen(LocalizeMgr::OnChangeEvent, Bind<&LocalizeString::RefreshLocale>(this));
    // The player may have changed it while this was hidden.
    if (_shownLanguage != LocalizeMgr::Instance()->currentLocaleType()) RefreshLocale();
}

void LocalizeString::InitLocalizeTarget() {
    if (!localizeTarget) localizeTarget = GetComponent<Text>();
}

Ref<Text> LocalizeString::TextOf(const Ref<LocalizeString>& label) {
    if (!label) return nullptr;
    label->InitLocalizeTarget();
    return label->localizeTarget;
}

void LocalizeString::SetLocaleKey(const std::string& _new_key, const LocalizeMgr::Args& _params) {
    InitLocalizeTarget();
    key = _new_key;
    SetParam(_params);
}

void LocalizeString::SetParam(const LocalizeMgr::Args& _params) {
    paramList = _params;
    RefreshLabel();
}

void LocalizeString::SetCustomText(const std::string& _text) {
    InitLocalizeTarget();
    key.clear();
    paramList.clear();
    if (localizeTarget) localizeTarget->SetText(_text);
}

void LocalizeString::RefreshLocale() {
    RefreshFont();
    RefreshLabel();
}

void LocalizeString::RefreshFont() {
    InitLocalizeTarget();
    if (localizeTarget && !LocalizeMgr::IsQuitting())
        localizeTarget->SetFont(LocalizeMgr::Instance()->GetFont(fontSymbolType));
}

void LocalizeString::RefreshLabel() {
    if (LocalizeMgr::IsQuitting()) return;
    const Ref<LocalizeMgr> texts = LocalizeMgr::Instance();
    _shownLanguage = texts->currentLocaleType();
    if (localizeTarget && !key.empty()) texts->ApplyLocalizeToTarget(localizeTarget, key, paramList);
}
