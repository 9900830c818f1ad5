#include "ui/localize/LocalizeMgr.h"

#include "assets/ResExtension.h"
#include "assets/ResourceMgr.h"
#include "assets/ResourcePath.h"
#include "battle/combat/AffectTypes.h"
#include "core/storage/GameOption.h"
#include "core/util/CSVReader.h"
#include "data/ProgramSkillScript.h"
#include "engine/assets/DataAsset.h"
#include "engine/platform/Device.h"
#include "engine/platform/Log.h"
#include "engine/text/Format.h"
#include "engine/text/NumberSigns.h"
#include "engine/text/Utf.h"
#include "engine/ui/Font.h"
#include "engine/ui/Text.h"
#include "net/account/RegularExpression.h"
#include "ui/localize/LocalizeCmd.h"
#include "ui/localize/LocalizeCmdParser.h"
#include "ui/localize/LocalizeDataLoader.h"

DESCRIBE_COMPONENT(LocalizeMgr, SingletonComponent<LocalizeMgr>, FIELDS())

// How a language writes numbers and Chinese signs.
static void TakeHabitsOf(LanguageType type) {
    switch (type) {
        case LanguageType::German: SetNumberSigns(',', "."); break;
        case LanguageType::French:
        case LanguageType::Russian: SetNumberSigns(',', "\u202f"); break;
        default: SetNumberSigns('.', ",");
    }
    switch (type) {
        case LanguageType::Japanese: Font::SetHanForms(HanForms::Japanese); break;
        case LanguageType::Korean: Font::SetHanForms(HanForms::Korean); break;
        case LanguageType::ChineseTraditional: Font::SetHanForms(HanForms::Traditional); break;
        default: Font::SetHanForms(HanForms::Simplified);
    }
}

// ---- Start ----

bool LocalizeMgr::InitInstance() {
    LoadDefaultFonts();
    if (_fileListDic.empty()) ReadLanguageList();
    InitLanguage(DataStorage::GameOption::LanguageType());
    OnChangeEvent.Raise();
    return true;
}

void LocalizeMgr::LoadDefaultFonts() {
    const Ref<Font> font = GetDefaultFont();
    if (!font)
        return Log::Error(FormatText("not found default font. fontname = '{0}'", DEFAULT_FONT_FILE_NAME));
    const Ref<Font> numbers = GetNumberDefaultFont();
    if (!numbers)
        return Log::Error(FormatText("not found Number font. fontname = '{0}'", DEFAULT_FONT_NUMBER_NAME));
    _arrFont.fill(font);
    _arrFont[static_cast<size_t>(FontSymbol::Font_Number)] = numbers;
}

void LocalizeMgr::ReadLanguageList() {
    std::string path = ResourcePath::GetPath(ResourceType::Localize);
    path += LOCALIZE_LIST_FILENAME;  // g++ 12 warns of an overrun when both stand in one sum
    const CSVReader::Rows rows = CSVReader::Read(path);
    if (!rows) return;
    for (const CSVReader::Row& row : *rows) {
        const auto read = [&](std::string_view column) {
            const auto found = row.find(column);
            return found == row.end() ? std::string() : found->second;
        };
        const std::string language = read("Language");
        if (language.empty()) continue;
        LocalizeFileData data;
        for (size_t i = 0; i < fontCount; ++i)
            data.fontSymbol[i] = read(EnumName(static_cast<FontSymbol>(i)));
        for (size_t i = 0; i < tableCount; ++i)
            data.localeFile[i] = read(EnumName(static_cast<LocaleType>(i)));
        _fileListDic.emplace(language, std::move(data));
    }
}

void LocalizeMgr::InitLanguage(LanguageType type) {
    if (type == _selectedLocaleType) return;
    _localizeDic.clear();  // the fonts stay: nothing here could load others
    _selectedLocaleType = type;
    TakeHabitsOf(type);
    const Ref<DataAsset> file =
        ResourceMgr::Instance()->LoadResource<DataAsset>(ResourceType::Localize, LOCALIZE_INIT_FILENAME);
    AddTexts(LOCALIZE_INIT_FILENAME, file ? &file->bytes : nullptr);
    ResourceMgr::Instance()->UnloadResource(file);
}

// ---- Another language ----

bool LocalizeMgr::IsValidLocaleType(LanguageType type) const {
    return type >= LanguageType::English && type < LanguageType::End;
}

LanguageType LocalizeMgr::GetCurSystemLanguageType() const {
    return Device::Get().language == "Korean" ? LanguageType::Korean : DEFAULT_LOCALE_TYPE;
}

void LocalizeMgr::ChangeLocale(LanguageType type, bool _send_event, bool _force) {
    if (!_force && type == _selectedLocaleType) return;
    Clear();
    _selectedLocaleType = type;
    LoadLocale(false);
    LoadFont(false);
    if (_send_event) OnChangeEvent.Raise();
}

void LocalizeMgr::Clear() {
    if (_selectedLocaleType == LanguageType::Unknown) return;
    _localizeDic.clear();
    _arrFont.fill(nullptr);
    _selectedLocaleType = LanguageType::Unknown;
}

const LocalizeMgr::LocalizeFileData* LocalizeMgr::FindFileData() const {
    const auto found = _fileListDic.find(CLanguageType::LanguageTypeToCountryCode(_selectedLocaleType));
    return found == _fileListDic.end() ? nullptr : &found->second;
}

void LocalizeMgr::LoadLocale(bool _send_event) {
    if (!IsValidLocaleType(_selectedLocaleType)) {
        Log::DebugWarning("invalid type(" + EnumText(_selectedLocaleType) + ")");
        _selectedLocaleType = GetCurSystemLanguageType();
    }
    TakeHabitsOf(_selectedLocaleType);
    if (const LocalizeFileData* const files = FindFileData())
        for (size_t i = 0; i < tableCount; ++i)
            if (!files->localeFile[i].empty()) LoadTable(static_cast<LocaleType>(i), files->localeFile[i]);
    if (_send_event) OnChangeEvent.Raise();
}

void LocalizeMgr::LoadTable(LocaleType type, const std::string& name) {
    const Shared<ResourceMgr> resources = ResourceMgr::Instance();
    const Ref<DataAsset> file =
        resources->LoadAsset<DataAsset>(AssetBundleType::Localize, name, {ResExtension::LOCALIZE_FILE});
    const bool isFilter =
        type == LocaleType::Except || type == LocaleType::Except_Recv || type == LocaleType::Except_NickName;
    if (!isFilter) {
        AddTexts(name, file ? &file->bytes : nullptr);
    } else {
        // Each list takes the place of the one before: only the last one counts.
        _filterDB.Clear();
        const char* const language = CLanguageType::LanguageTypeToCountryCode(_selectedLocaleType);
        if (file)
            for (const LocalizeDataLoader::Row& row : LocalizeDataLoader::Read(name, file->bytes))
                if (const std::string* const word = row.Find(language)) _filterDB.AddFilter(*word);
    }
    resources->UnloadAsset(file);
}

// The first text of a key counts, in all tables of a language together.
void LocalizeMgr::AddTexts(const std::string& fileName, const std::string* bytes) {
    if (bytes == nullptr) return Log::DebugWarning("unknown csv(" + fileName + ")");
    const std::string language = CLanguageType::LanguageTypeToCountryCode(_selectedLocaleType);
    for (const LocalizeDataLoader::Row& row : LocalizeDataLoader::Read(fileName, *bytes)) {
        const std::string* const key = row.Find("key");
        if (key == nullptr) {
            Log::DebugWarning("invalid field(key), filename = " + fileName);
            continue;
        }
        if (_localizeDic.contains(*key)) {
            Log::DebugWarning("already exist key = " + *key);
            continue;
        }
        const std::string* const value = row.Find(language);
        if (value == nullptr) {
            Log::DebugWarning(
                FormatText("invalid field({0}), filename = {1}, key = {2}", language, fileName, *key));
            continue;
        }
        const std::string lowerKey = ToLower(*key);
        if (_localizeDic.contains(lowerKey))
            Log::Error(FormatText("-localize key duplicated : {0}.", lowerKey));
        else
            _localizeDic.emplace(lowerKey, MakeShared<CmdList>(LocalizeCmdParser::Parse(*value)));
    }
}

// A slot that the list leaves empty takes the font of the slot before it.
void LocalizeMgr::LoadFont(bool _send_event) {
    if (const LocalizeFileData* const files = FindFileData()) {
        const Shared<ResourceMgr> resources = ResourceMgr::Instance();
        Ref<Font> font;
        for (size_t i = 0; i < fontCount; ++i) {
            const std::string name = files->fontSymbol[i].substr(0, files->fontSymbol[i].find('.'));
            if (!name.empty()) font = resources->LoadResource<Font>(ResourceType::Font, name);
            if (!font) font = resources->LoadResource<Font>(ResourceType::Font, DEFAULT_FONT_FILE_NAME);
            if (font) _arrFont[i] = font;
        }
    }
    if (_send_event) OnChangeEvent.Raise();
}

Ref<Font> LocalizeMgr::GetFont(FontSymbol symbolType) const {
    const auto slot = static_cast<size_t>(symbolType);
    return slot < fontCount ? _arrFont[slot] : nullptr;
}

Ref<Font> LocalizeMgr::GetDefaultFont() const {
    const bool isKorean = DataStorage::GameOption::LanguageType() == LanguageType::Korean;
    return ResourceMgr::Instance()->LoadResource<Font>(
        ResourceType::Font, isKorean ? DEFAULT_KOR_FONT_FILE_NAME : DEFAULT_FONT_FILE_NAME);
}

Ref<Font> LocalizeMgr::GetNumberDefaultFont() const { return GetDefaultFont(); }

// ---- Texts ----

std::string LocalizeMgr::GetLocalizeStr(const std::string& _key, const Args& _arg) {
    if (_selectedLocaleType == LanguageType::Unknown) return UNKNOWN_KEY;
    const Shared<CmdList> list = GetLocalizeCmds(_key);
    return list ? ParseCommand(*list, _arg, nullptr) : _key;
}

void LocalizeMgr::ApplyLocalizeToTarget(const Ref<Text>& _target, const std::string& _key, const Args& _arg) {
    if (!_target) return;
    const Shared<CmdList> list = GetLocalizeCmds(_key);
    _target->SetText(list ? ParseCommand(*list, _arg, _target) : GetLocalizeStr(_key));
}

std::string LocalizeMgr::ParseCommand(const CmdList& _cmd_list, const Args& _arg, const Ref<Text>& _target) {
    constexpr size_t longestText = 20000;  // a text that names itself many times would fill the memory
    struct Depth {
        explicit Depth(int32_t& count) : count(count) { ++count; }
        ~Depth() { --count; }
        int32_t& count;
    } const depth(_stack_exception_count);

    std::string nested;
    std::string& text = _stack_exception_count == 1 ? _tempSB : nested;
    text.clear();
    for (const Shared<LocalizeCmd>& cmd : _cmd_list) {
        if (text.size() > longestText) break;
        if (_stack_exception_count > STACK_EXCEPTION_MAX_COUNT) {
            text += "overflow(" + EnumText(cmd->cmdType) + ")";
            continue;
        }
        cmd->Execute_AppendString(text, _arg);
        if (_target) cmd->Execute_ComponentExtend(_target);
    }
    return text;
}

bool LocalizeMgr::IsExistKey(const std::string& _key) const { return _localizeDic.contains(ToLower(_key)); }

bool LocalizeMgr::FindKeyToValue(const std::string& key, Shared<CmdList>& list) const {
    list = GetLocalizeCmds(key);
    return static_cast<bool>(list);
}

Shared<LocalizeMgr::CmdList> LocalizeMgr::GetLocalizeCmds(const std::string& key) const {
    const auto found = key.empty() ? _localizeDic.end() : _localizeDic.find(ToLower(key));
    return found == _localizeDic.end() ? nullptr : found->second;
}

Shared<LocalizeMgr::CmdList> LocalizeMgr::GetCmdList(const std::string& _key) const {
    const Shared<CmdList> list = GetLocalizeCmds(_key);
    if (!list) Log::DebugWarning("there is no text " + _key);
    return list;
}

// ---- Texts with a colour ----

std::string LocalizeMgr::GetItemColorLocalizeStr(const std::string& _key, const std::string& _colorTag) {
    return GetColorLocalizeStr(_key, _colorTag);
}

std::string LocalizeMgr::GetColorLocalizeStr(const std::string& _key, const std::string& _colorTag,
                                             const Args& _arg) {
    if (_key.empty() || _colorTag.empty()) return {};
    return GetLocalizeStr("color_" + _colorTag) + GetLocalizeStr(_key, _arg) + "</color>";
}

std::string LocalizeMgr::GetSkillKeyColor(LocalizeSkillParam field) {
    const std::string key = EnumText(field);
    return IsExistKey(key) ? GetLocalizeStr(key) : std::string();
}

std::string LocalizeMgr::GetSkillAffectKeyColor(LocalizeSkillAffectParam field) {
    const std::string key = EnumText(field);
    return IsExistKey(key) ? GetLocalizeStr(key) : std::string();
}

// ---- Names of kinds ----

std::string LocalizeMgr::GetItemGradeLocalizeStr(const std::string& _key) {
    return _key.empty() ? std::string() : GetLocalizeStr("ui_itemgrade_" + _key);
}

std::string LocalizeMgr::GetItemPartsLocalizeStr(GDE_ItemPartsType itemEquipType) {
    switch (itemEquipType) {
        case GDE_ItemPartsType::None: return GetLocalizeStr("ui_all");
        case GDE_ItemPartsType::Helmet: return GetLocalizeStr("ui_helmet");
        case GDE_ItemPartsType::Chest: return GetLocalizeStr("ui_chest");
        case GDE_ItemPartsType::Back: return GetLocalizeStr("ui_cloak");
        case GDE_ItemPartsType::Weapon: return GetLocalizeStr("ui_weapon");
        case GDE_ItemPartsType::Neck: return GetLocalizeStr("ui_necklace");
        case GDE_ItemPartsType::Ring: return GetLocalizeStr("ui_ring");
        default: return GetLocalizeStr(EnumText(itemEquipType));
    }
}

std::string LocalizeMgr::GetJewelTypeLocalizeStr(GDE_ItemJewelType value) {
    switch (value) {
        case GDE_ItemJewelType::None: return GetLocalizeStr("ui_all");
        case GDE_ItemJewelType::Ruby: return GetLocalizeStr("ui_inventory_ruby");
        case GDE_ItemJewelType::Emerald: return GetLocalizeStr("ui_inventory_emerald");
        case GDE_ItemJewelType::Sapphire: return GetLocalizeStr("ui_inventory_sapphire");
        case GDE_ItemJewelType::Topaz: return GetLocalizeStr("ui_inventory_topaz");
        default: return GetLocalizeStr(EnumText(value));
    }
}

std::string LocalizeMgr::GetSkillLocalizeStr(const std::string& _key, int32_t, const Args& _arg) {
    return GetLocalizeStr(_key, _arg);
}

// ---- Word filter ----

bool LocalizeMgr::IsLocalizeExceptStr(const std::string& inputString) const {
    return !RegularExpression::CheckNickNAme(inputString) || HasExceptStringIn(inputString);
}
