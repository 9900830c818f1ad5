#pragma once

#include <string>

#include "core/Game.h"
#include "engine/world/Component.h"
#include "ui/localize/LocalizeMgr.h"

// Shows the text of a key, with a font of the selected language, and follows when the player changes it.
class LocalizeString : public Component {
    DESCRIBED_COMPONENT
public:
    void SetLocaleKey(const std::string& _new_key, const LocalizeMgr::Args& _params = {});
    void SetParam(const LocalizeMgr::Args& _params);
    void SetCustomText(const std::string& _text);  // as it is, in every language
    void RefreshLabel();
    void RefreshFont();
    void RefreshLocale();
    void InitLocalizeTarget();  // the text on the same object, unless the scene names one
    static Ref<Text> TextOf(const Ref<LocalizeString>& label);  // also before it was shown; empty for none

    LocalizeMgr::FontSymbol fontSymbolType{};
    std::string key;
    LocalizeMgr::Args paramList;
    bool isReceiveChangeLocalizeEvent = true;
    Ref<Text> localizeTarget;

protected:
    void OnCreate() override;
    void OnEnable() override;

private:
    LanguageType _shownLanguage = LanguageType::Unknown;
};
