#pragma once

#include <array>
#include <string>
#include <unordered_map>
#include <vector>

#include "core/SingletonComponent.h"
#include "data/DesignEnums.h"
#include "engine/StaticEvent.h"
#include "ui/localize/LocalizeTypes.h"

namespace engine {
class Font;
class Text;
}  // namespace engine

struct LocalizeCmd;

// Every text of the game by its key, in the selected language. A text is a list of commands, which may ask
// for arguments, name other keys or change the text component they are written to.
class LocalizeMgr : public SingletonComponent<LocalizeMgr> {
    DESCRIBED_COMPONENT
public:
    DESCRIBED_NESTED_ENUM(FontSymbol, int32_t, Font_Default = 0, Font_Number, Font_Influence,
                          Font_Default_Bold, Font_Default_Desc, End)
    DESCRIBED_NESTED_ENUM(LocaleType, int32_t, UI = 0, Item, Character, Skill, Map, Event, Chat, Cartoon,
                          Tutorial, Except, Except_Recv, Except_NickName, Story, Mission, End)

    using Args = std::vector<std::string>;
    using CmdList = std::vector<Shared<LocalizeCmd>>;

    inline static StaticEvent<> OnChangeEvent;  // another language

    // ---- Texts. A key without a text gives the key itself; while no language is selected, nothing. ----

    std::string GetLocalizeStr(const std::string& _key, const Args& _arg = {});
    void ApplyLocalizeToTarget(const Ref<Text>& _target, const std::string& _key, const Args& _arg = {});
    bool IsExistKey(const std::string& _key);
    bool FindKeyToValue(const std::string& key, Shared<CmdList>& list);
    Shared<CmdList> GetCmdList(const std::string& _key);  // with a warning when there is none
    Shared<CmdList> GetLocalizeCmds(const std::string& key);

    std::string GetItemColorLocalizeStr(const std::string& _key, const std::string& _colorTag);
    std::string GetColorLocalizeStr(const std::string& _key, const std::string& _colorTag,
                                    const Args& _arg = {});
    std::string GetItemGradeLocalizeStr(const std::string& _key);
    std::string GetItemPartsLocalizeStr(GDE_ItemPartsType itemEquipType);
    std::string GetJewelTypeLocalizeStr(GDE_ItemJewelType value);
    std::string GetSkillKeyColor(const std::string& field);
    std::string GetSkillAffectKeyColor(const std::string& field);
    std::string GetSkillLocalizeStr(const std::string& _key, int32_t skillid, const Args& _arg = {});

    // ---- Languages and fonts ----

    LanguageType currentLocaleType() const { return _selectedLocaleType; }
    void SetCurrentLocaleType(LanguageType type);
    bool isLanguageType_Korea() const { return _selectedLocaleType == LanguageType::Korean; }
    static bool IsSupportKorean() { return true; }
    bool IsValidLocaleType(LanguageType type);
    LanguageType GetCurSystemLanguageType();
    void ChangeLocale(LanguageType type, bool _send_event, bool _force);
    void LoadLocale(bool _send_event);
    void LoadFont(bool _send_event);
    void InitLanguage(LanguageType type);  // loads only the texts that the start itself needs
    Ref<Font> GetFont(FontSymbol symbolType);
    Ref<Font> GetDefaultFont();
    Ref<Font> GetNumberDefaultFont();

    // ---- Word filter ----

    bool IsLocalizeExceptStr(const std::string& text);
    bool HasExceptStringIn(const std::string& text);
    std::string GetLocalizeExceptStr(const std::string& text);

protected:
    void AwakeInstance() override;
    bool InitInstance() override;
    void ReleaseInstance() override;

private:
    LanguageType _selectedLocaleType = LanguageType::Unknown;
};
