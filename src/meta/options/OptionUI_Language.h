#pragma once

#include "core/Game.h"
#include "engine/world/Component.h"
#include "ui/localize/LocalizeTypes.h"

namespace engine {
class Toggle;
}

// The options' tab with a switch for each language. Another language starts the game anew.
class OptionUI_Language : public Component {
    DESCRIBED_COMPONENT
public:
    struct LanguageToggleObject {
        DESCRIBED_RECORD
        Ref<Toggle> English, Korean, Japanese, ChineseSimplified, ChineseTraditional, French, German, Russian,
            Thai;
    };

    void InitToggle();
    Ref<Toggle> GetToggle(LanguageType type) const;  // empty for what is no language
    void OnValueChanged(LanguageType type, bool value);
    void TryChangeLanguage();
    void CloseLanguageOptionWindow();

protected:
    void OnCreate() override { InitToggle(); }

private:
    void MsgboxNotify_ChangeLanguage(bool isOk);

    LanguageToggleObject languageToggle;
    LanguageType _seletedLanguageType = LanguageType::English;
    LanguageType _tryChangeLanguageType = LanguageType::English;
};
