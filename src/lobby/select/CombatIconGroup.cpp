#include "lobby/select/CombatIconGroup.h"

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "core/storage/Battle.h"
#include "data/GameDB.h"
#include "data/tables/BattleTables.h"
#include "lobby/select/AdventureDataMgr.h"
#include "lobby/select/CombatIconUI.h"
#include "lobby/select/MapDataMgr.h"
#include "net/account/AccountMgr.h"
#include "presentation/sound/SoundMgr.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"

DESCRIBE_COMPONENT(CombatIconGroup, Component, FIELDS(soundType, chapterIconList))

namespace {

constexpr int32_t hardChapterOffset = 100;

void ShowChapter(CombatIconUI& icon, int32_t chapterID, bool isLocked, const std::string& name) {
    icon.chapterID = chapterID;
    icon.SetIsLock(isLocked);
    icon.SetIsOn(false);
    icon.SetChapterTxt(name);
}

void ShowArea(CombatIconUI& icon, int32_t chapterID, size_t number) {
    const Shared<AccountMgr> account = AccountMgr::Instance();
    int32_t underWay = 0;
    bool hasReturned = false;
    bool hasBonus = false;
    for (const DataRef<GDS_Explore>& row : GameDB::Instance()->FindExploreList(chapterID)) {
        if (account->IsExplore(row->ID)) ++underWay;
        hasReturned |= account->IsCompleteExplore(row->ID);
        hasBonus |= account->IsBonusExplore(row->ID);
    }
    std::string name = Localized("ui_explore_area" + std::to_string(number));
    if (underWay >= 1) name += " (" + std::to_string(underWay) + ")";
    ShowChapter(icon, chapterID, !MapDataMgr::Instance()->IsClearChapter(chapterID), name);
    icon.SetNotice(hasReturned);
    icon.SetBonus(hasBonus);
}

}  // namespace

void CombatIconGroup::OnEnable() {
    Listen(AdventureDataMgr::eventSelectedIcon, Bind<&CombatIconGroup::OnSelectedIcon>(this));
}

// ---- Filling ----

void CombatIconGroup::Init(CombatGroupType type) {
    _type = type;
    InitChapterIcon();
    AdventureDataMgr::Instance()->unlockChapterID = 0;
}

void CombatIconGroup::InitChapterIcon() {
    const Shared<BattleDataMgr> battle = BattleDataMgr::Instance();
    if (_type == CombatGroupType::none) return;
    if (_type == CombatGroupType::exploration) {
        if (!FillAreas()) return;
    } else if (battle->IsKingsTreasureMap()) {
        FillTreasure();
    } else if (!FillAdventure()) {
        return;
    }
    const auto chosen = std::ranges::find_if(
        chapterIconList, [this](const Ref<CombatIconUI>& icon) { return icon && IsOnIcon(icon->chapterID); });
    if (chosen != chapterIconList.end()) (*chosen)->SetIsOn(true);
    if (_type == CombatGroupType::chapter) battle->isGotoAdventure = false;
}

// One locked icon without a chapter follows the last released one: more is to come.
bool CombatIconGroup::FillAdventure() {
    const GDE_DifficultyType difficulty = AdventureDataMgr::Instance()->curDifficultyType();
    const DataRows<GDS_BattleChapter>& chapters = AdventureDataMgr::Instance()->GetChapterList(difficulty);
    if (chapters.empty()) return false;
    const bool isHard = difficulty == GDE_DifficultyType::Hard;
    const int32_t limit =
        std::min(AdventureDataMgr::GetMaxChapterID(difficulty) - (isHard ? hardChapterOffset : 0),
                 static_cast<int32_t>(chapters.size()));
    const auto idAt = [&](int32_t i) { return i < limit ? chapters[static_cast<size_t>(i)]->ID : 0; };
    lastIndex = std::min(0, limit - 1);
    while (lastIndex < limit - 1 && MapDataMgr::Instance()->IsClearChapter(idAt(lastIndex))) ++lastIndex;

    for (int32_t i = 0; i < std::ssize(chapterIconList); ++i) {
        const Ref<CombatIconUI>& icon = chapterIconList[static_cast<size_t>(i)];
        if (!icon) continue;
        Helper_UI::SetActive(icon, i <= limit);
        if (i > limit) continue;
        ShowChapter(*icon, idAt(i), i > lastIndex, Localized("ui_common_chapter", {std::to_string(i + 1)}));
    }
    return true;
}

void CombatIconGroup::FillTreasure() {
    const DataRows<GDS_BattleChapter>& chapters =
        MapDataMgr::Instance()->GetChapters(GDE_MapType::KingsTreasure);
    for (size_t i = 0; i < chapterIconList.size(); ++i) {
        Helper_UI::SetActive(chapterIconList[i], i < chapters.size());
        if (!chapterIconList[i] || i >= chapters.size()) continue;
        ShowChapter(*chapterIconList[i], chapters[i]->ID, false, Localized(chapters[i]->InName));
    }
}

// The adventure's last chapter has no area.
bool CombatIconGroup::FillAreas() {
    const DataRows<GDS_BattleChapter>& areas = MapDataMgr::Instance()->GetChapters(GDE_MapType::Adventure);
    for (size_t i = 0; i < chapterIconList.size() && !areas.empty(); ++i) {
        Helper_UI::SetActive(chapterIconList[i], i + 1 < areas.size());
        if (chapterIconList[i] && i + 1 < areas.size()) ShowArea(*chapterIconList[i], areas[i]->ID, i + 1);
    }
    return !areas.empty();
}

bool CombatIconGroup::IsOnIcon(int32_t _chapter_id) const {
    const Shared<BattleDataMgr> battle = BattleDataMgr::Instance();
    const bool isCurrent = _chapter_id == battle->selectedBattleHandle()->curChapterID();
    if (battle->isGotoAdventure) return isCurrent;
    if (_type == CombatGroupType::exploration) return _chapter_id == 1;
    return isCurrent && (_chapter_id != 0 || DataStorage::Battle::LoadLastPlayChapterID() == 0);
}

// ---- Selecting ----

void CombatIconGroup::MarkChapter(int32_t _chapter_id) {
    for (const Ref<CombatIconUI>& icon : chapterIconList)
        if (icon) icon->SetIsOn(icon->chapterID == _chapter_id && !icon->isLock());
}

void CombatIconGroup::OnSelectedIcon(Ref<CombatIconUI> _icon_ui) {
    if (!_icon_ui) return;
    CloseSelectedIcon();
    _icon_ui->SetIsOn(true);
    AdventureDataMgr::Instance()->selectedIcon = _icon_ui;
    if (_icon_ui->iconType == CombatIconType::chapter)
        MoveBattleTo(_icon_ui->chapterID);
    else if (_icon_ui->iconType != CombatIconType::exploration)
        return;
    SoundMgr::Instance()->PlayUISound(soundType);
}

void CombatIconGroup::MoveBattleTo(int32_t chapterID) {
    const Shared<BattleDataMgr> battle = BattleDataMgr::Instance();
    if (battle->isGotoAdventure) return;
    const BattleHandle& handle = *battle->selectedBattleHandle();
    const int32_t lastMap = MapDataMgr::LoadLastPosition(handle.fixedMapType()).map;
    int32_t map = handle.curMapID();
    if (map == 0 && MapDataMgr::Instance()->IsUnlockedMap(chapterID, lastMap, GDE_MapType::None))
        map = lastMap;
    battle->SetChapterMap(chapterID, map);
}

void CombatIconGroup::CloseSelectedIcon() {
    for (const Ref<CombatIconUI>& icon : chapterIconList)
        if (icon && icon->isOn()) return icon->SetIsOn(false);
}

// ---- Finding icons ----

int32_t CombatIconGroup::GetChapterIndex(int32_t _chapter_id) const {
    const auto found = std::ranges::find_if(chapterIconList, [&](const Ref<CombatIconUI>& icon) {
        return icon && icon->chapterID == _chapter_id;
    });
    return found == chapterIconList.end() ? -1 : static_cast<int32_t>(found - chapterIconList.begin());
}

int32_t CombatIconGroup::GetLastPlayedChapterIndex() const {
    return GetChapterIndex(DataStorage::Battle::LoadLastPlayChapterID());
}

void CombatIconGroup::TryRewardOnOff() {
    const DataRows<GDS_BattleChapter>& chapters = AdventureDataMgr::Instance()->GetCurChapterList();
    for (size_t i = 0; i < chapterIconList.size(); ++i)
        if (chapterIconList[i]) chapterIconList[i]->chapterID = i < chapters.size() ? chapters[i]->ID : 0;
}
