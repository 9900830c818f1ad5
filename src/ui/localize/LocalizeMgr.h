#pragma once

#include <array>
#include <map>
#include <string>
#include <unordered_map>
#include <vector>

#include "core/managers/SingletonComponent.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/StaticEvent.h"
#include "ui/localize/LocalizeTypes.h"
#include "ui/localize/WordFilter.h"

namespace engine {
class Font;
class Text;
}  // namespace engine

class LocalizeCmd;
enum class LocalizeSkillParam : int32_t;
enum class LocalizeSkillAffectParam : int32_t;

// Every text of the game by its key, in the selected language. A text is a list of commands, which may ask
// for arguments, name other keys or change the text component they are written to: see LocalizeCmd.
class LocalizeMgr : public SingletonComponent<LocalizeMgr> {
    DESCRIBED_COMPONENT
public:
    DESCRIBED_NESTED_ENUM(FontSymbol, int32_t, Font_Default = 0, Font_Number, Font_Influence,
                          Font_Default_Bold, Font_Default_Desc, End)
    DESCRIBED_NESTED_ENUM(LocaleType, int32_t, UI = 0, Item, Character, Skill, Map, Event, Chat, Cartoon,
                          Tutorial, Except, Except_Recv, Except_NickName, Story, Mission, End)

    static constexpr const char* UNKNOWN_KEY = "";  // what any key says while no language is selected
    static constexpr LanguageType DEFAULT_LOCALE_TYPE = LanguageType::English;
    static constexpr const char* DEFAULT_FONT_FILE_NAME = "asul_regular";
    static constexpr const char* DEFAULT_FONT_NUMBER_NAME = "asul_regular";
    static constexpr const char* DEFAULT_KOR_FONT_FILE_NAME = "NanumGothicBold";
    static constexpr const char* DEFAULT_KOR_FONT_NUMBER_NAME = "NanumGothicBold";
    static constexpr const char* LOCALIZE_LIST_FILENAME = "LocalizeList.csv";
    static constexpr const char* LOCALIZE_INIT_FILENAME = "Localize_init.csv";
    static constexpr const char* OPEN_PARAM = "<%";
    static constexpr const char* CLOSE_PARAM = "%>";
    static constexpr int32_t STACK_EXCEPTION_MAX_COUNT = 5;  // texts that name texts that name texts …

    using Args = std::vector<std::string>;
    using CmdList = std::vector<Shared<LocalizeCmd>>;

    inline static StaticEvent<> OnChangeEvent;  // another language

    // ---- Texts. Keys may be written in small or capital letters. A key without a text gives the key itself;
    // while no language is selected, nothing. ----

    std::string GetLocalizeStr(const std::string& _key, const Args& _arg = {});
    void ApplyLocalizeToTarget(const Ref<Text>& _target, const std::string& _key, const Args& _arg = {});
    bool IsExistKey(const std::string& _key) const;
    bool FindKeyToValue(const std::string& key, Shared<CmdList>& list) const;
    Shared<CmdList> GetCmdList(const std::string& _key) const;  // with a warning when there is none
    Shared<CmdList> GetLocalizeCmds(const std::string& key) const;

    // In a colour that the text tables hold under "color_" and the tag, or under the name of a skill's value.
    std::string GetItemColorLocalizeStr(const std::string& _key, const std::string& _colorTag);
    std::string GetColorLocalizeStr(const std::string& _key, const std::string& _colorTag,
                                    const Args& _arg = {});
    std::string GetSkillKeyColor(LocalizeSkillParam field);  // only the opening tag
    std::string GetSkillAffectKeyColor(LocalizeSkillAffectParam field);

    std::string GetItemGradeLocalizeStr(const std::string& _key);
    std::string GetItemPartsLocalizeStr(GDE_ItemPartsType itemEquipType);
    std::string GetJewelTypeLocalizeStr(GDE_ItemJewelType value);
    std::string GetSkillLocalizeStr(const std::string& _key, int32_t skillid, const Args& _arg = {});

    // ---- Languages and fonts ----

    LanguageType currentLocaleType() const { return _selectedLocaleType; }
    void SetCurrentLocaleType(LanguageType type) { ChangeLocale(type, true, false); }
    bool isLanguageType_Korea() const { return _selectedLocaleType == LanguageType::Korean; }
    static bool IsSupportKorean() { return true; }
    bool IsValidLocaleType(LanguageType type) const;
    LanguageType GetCurSystemLanguageType() const;  // Korean or English
    // Nothing when it is selected already, unless forced.
    void ChangeLocale(LanguageType type, bool _send_event, bool _force);
    void LoadLocale(bool _send_event);
    void LoadFont(bool _send_event);
    void InitLanguage(LanguageType type);  // loads only the texts that the start itself needs
    Ref<Font> GetFont(FontSymbol symbolType) const;
    Ref<Font> GetDefaultFont() const;  // what ships with the program
    Ref<Font> GetNumberDefaultFont() const;

    // ---- Word filter ----

    bool IsLocalizeExceptStr(const std::string& inputString) const;  // not fit for a name
    bool HasExceptStringIn(const std::string& input) const { return _filterDB.HasWordIn(input); }
    std::string GetLocalizeExceptStr(const std::string& inputString) const {
        return _filterDB.Replace(inputString);
    }
    void AddFilter(const std::string& slang) { _filterDB.AddFilter(slang); }

protected:
    bool InitInstance() override;
    void ReleaseInstance() override { OnChangeEvent.Clear(); }

private:
    static constexpr size_t fontCount = static_cast<size_t>(FontSymbol::End);
    static constexpr size_t tableCount = static_cast<size_t>(LocaleType::End);

    // What the list of languages says of one of them.
    struct LocalizeFileData {
        std::array<std::string, fontCount> fontSymbol;
        std::array<std::string, tableCount> localeFile;  // empty: no such table
    };

    void LoadDefaultFonts();
    void ReadLanguageList();
    const LocalizeFileData* FindFileData() const;
    void Clear();
    void LoadTable(LocaleType type, const std::string& name);
    void AddTexts(const std::string& fileName, const std::string* bytes);
    std::string ParseCommand(const CmdList& _cmd_list, const Args& _arg, const Ref<Text>& _target);

    LanguageType _selectedLocaleType = LanguageType::Unknown;
    std::map<std::string, LocalizeFileData> _fileListDic;           // by language code
    std::unordered_map<std::string, Shared<CmdList>> _localizeDic;  // by key in small letters
    std::array<Ref<Font>, fontCount> _arrFont;
    std::string _tempSB;                 // of the outermost text that is being put together
    int32_t _stack_exception_count = 0;  // how many are being put together, one inside the other
    WordFilter _filterDB;
};
