#include "ui/localize/LocalizeMgr.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(LocalizeMgr, SingletonComponent<LocalizeMgr>, FIELDS())

std::string LocalizeMgr::GetLocalizeStr(const std::string&, const Args&) {
    NotBuilt();
    return {};
}

void LocalizeMgr::ApplyLocalizeToTarget(const Ref<Text>&, const std::string&, const Args&) { NotBuilt(); }

bool LocalizeMgr::IsExistKey(const std::string&) {
    NotBuilt();
    return false;
}

bool LocalizeMgr::FindKeyToValue(const std::string&, Shared<CmdList>&) {
    NotBuilt();
    return false;
}

Shared<LocalizeMgr::CmdList> LocalizeMgr::GetCmdList(const std::string&) {
    NotBuilt();
    return {};
}

Shared<LocalizeMgr::CmdList> LocalizeMgr::GetLocalizeCmds(const std::string&) {
    NotBuilt();
    return {};
}

std::string LocalizeMgr::GetItemColorLocalizeStr(const std::string&, const std::string&) {
    NotBuilt();
    return {};
}

std::string LocalizeMgr::GetColorLocalizeStr(const std::string&, const std::string&, const Args&) {
    NotBuilt();
    return {};
}

std::string LocalizeMgr::GetItemGradeLocalizeStr(const std::string&) {
    NotBuilt();
    return {};
}

std::string LocalizeMgr::GetItemPartsLocalizeStr(GDE_ItemPartsType) {
    NotBuilt();
    return {};
}

std::string LocalizeMgr::GetJewelTypeLocalizeStr(GDE_ItemJewelType) {
    NotBuilt();
    return {};
}

std::string LocalizeMgr::GetSkillKeyColor(const std::string&) {
    NotBuilt();
    return {};
}

std::string LocalizeMgr::GetSkillAffectKeyColor(const std::string&) {
    NotBuilt();
    return {};
}

std::string LocalizeMgr::GetSkillLocalizeStr(const std::string&, int32_t, const Args&) {
    NotBuilt();
    return {};
}

void LocalizeMgr::SetCurrentLocaleType(LanguageType) { NotBuilt(); }

bool LocalizeMgr::IsValidLocaleType(LanguageType) {
    NotBuilt();
    return false;
}

LanguageType LocalizeMgr::GetCurSystemLanguageType() {
    NotBuilt();
    return {};
}

void LocalizeMgr::ChangeLocale(LanguageType, bool, bool) { NotBuilt(); }

void LocalizeMgr::LoadLocale(bool) { NotBuilt(); }

void LocalizeMgr::LoadFont(bool) { NotBuilt(); }

void LocalizeMgr::InitLanguage(LanguageType) { NotBuilt(); }

Ref<Font> LocalizeMgr::GetFont(FontSymbol) {
    NotBuilt();
    return {};
}

Ref<Font> LocalizeMgr::GetDefaultFont() {
    NotBuilt();
    return {};
}

Ref<Font> LocalizeMgr::GetNumberDefaultFont() {
    NotBuilt();
    return {};
}

bool LocalizeMgr::IsLocalizeExceptStr(const std::string&) {
    NotBuilt();
    return false;
}

bool LocalizeMgr::HasExceptStringIn(const std::string&) {
    NotBuilt();
    return false;
}

std::string LocalizeMgr::GetLocalizeExceptStr(const std::string&) {
    NotBuilt();
    return {};
}

void LocalizeMgr::AwakeInstance() {}

bool LocalizeMgr::InitInstance() { return true; }

void LocalizeMgr::ReleaseInstance() {}
