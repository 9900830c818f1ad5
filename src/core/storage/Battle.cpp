#include "core/storage/Battle.h"

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleData_Control.h"
#include "battle/flow/BattleHandle.h"
#include "engine/platform/Preferences.h"
#include "lobby/select/AdventureDataMgr.h"

namespace DataStorage {
namespace {

// Unlike other switches these read everything but 0 as on.
bool IsNotZero(const char* key) { return Preferences::GetInt(key) != 0; }

}  // namespace

bool Battle::LoadAutoBattle() {
    BattleDataMgr::Instance()->control->SetUser_AutoBattle(
        AutoBattleType(Preferences::GetInt(KEY_AUTO_BATTLE)));
    return true;
}

void Battle::SaveAutoBattle(AutoBattleType type) { Preferences::SetInt(KEY_AUTO_BATTLE, ToInt(type)); }

std::string Battle::GetBattleTeamKey(GDE_MapType mapType) { return KEY_BATTLE_TEAL + EnumText(mapType); }

void Battle::SaveBattleTeamIndex(GDE_MapType mapType, int32_t teamIndex) {
    Preferences::SetInt(GetBattleTeamKey(mapType), teamIndex);
}

// ---- Where the player was ----

void Battle::SaveDifficulty(GDE_DifficultyType difficulty) {
    Preferences::SetInt(KEY_SCENARIO_DIFF_TYPE, ToInt(difficulty));
}

void Battle::SaveLastPlayChapterInfo() {
    const Shared<BattleDataMgr> battle = BattleDataMgr::Instance();
    if (!battle->isChapterMap()) return;
    SaveLastPlayChapterInfo(AdventureDataMgr::Instance()->curDifficultyType(),
                            battle->selectedBattleHandle()->curChapterID(),
                            battle->selectedBattleHandle()->curMapID());
}

void Battle::SaveLastHardPlayChapterInfo() {
    const Shared<BattleDataMgr> battle = BattleDataMgr::Instance();
    if (!battle->isChapterMap()) return;
    SaveDifficulty(AdventureDataMgr::Instance()->curDifficultyType());
    SaveLastPlayHardChapterInfo(battle->selectedBattleHandle()->curChapterID(),
                                battle->selectedBattleHandle()->curMapID());
}

void Battle::SaveLastPlayKingsTreasureChapterInfo() {
    const Shared<BattleDataMgr> battle = BattleDataMgr::Instance();
    if (!battle->IsKingsTreasureMap()) return;
    SaveLastPlayKingsTreasureChapterInfo(battle->selectedBattleHandle()->curChapterID(),
                                         battle->selectedBattleHandle()->curMapID());
}

void Battle::SaveLastPlayChapterInfo(GDE_DifficultyType difficulty, int32_t chapterId, int32_t mapId) {
    SaveDifficulty(difficulty);
    SaveLastPlayNormalChapterInfo(chapterId, mapId);
}

void Battle::SaveLastPlayNormalChapterInfo(int32_t chapterId, int32_t mapId) {
    Preferences::SetInt(KEY_SCENARIO_ID, chapterId);
    Preferences::SetInt(KEY_SCENARIO_MAP_ID, mapId);
}

void Battle::SaveLastPlayHardChapterInfo(int32_t chapterId, int32_t mapId) {
    Preferences::SetInt(KEY_HARD_SCENARIO_ID, chapterId);
    Preferences::SetInt(KEY_HARD_SCENARIO_MAP_ID, mapId);
}

void Battle::SaveLastPlayKingsTreasureChapterInfo(int32_t chapterId, int32_t mapId) {
    Preferences::SetInt(KEY_KINGSTREASURE_CHAPTERID, chapterId);
    Preferences::SetInt(KEY_KINGSTREASURE_MAP_ID, mapId);
}

GDE_DifficultyType Battle::LoadLastPlayChapterDifficultyType() {
    return GDE_DifficultyType(Preferences::GetInt(KEY_SCENARIO_DIFF_TYPE));
}
int32_t Battle::LoadLastPlayChapterID() { return Preferences::GetInt(KEY_SCENARIO_ID); }
int32_t Battle::LoadLastPlayChapterMapID() { return Preferences::GetInt(KEY_SCENARIO_MAP_ID); }
int32_t Battle::LoadLastHardPlayChapterID() { return Preferences::GetInt(KEY_HARD_SCENARIO_ID); }
int32_t Battle::LoadLastHardPlayChapterMapID() { return Preferences::GetInt(KEY_HARD_SCENARIO_MAP_ID); }
int32_t Battle::LoadLastKingsTreasurePlayChapterID() {
    return Preferences::GetInt(KEY_KINGSTREASURE_CHAPTERID);
}
int32_t Battle::LoadLastKingsTreasurePlayMapID() { return Preferences::GetInt(KEY_KINGSTREASURE_MAP_ID); }

void Battle::SaveLatestPlayTowerLevel(int32_t level) { Preferences::SetInt(KEY_TOWER_LATEST_LV, level); }
int32_t Battle::LoadLatestPlayTowerLevel() { return Preferences::GetInt(KEY_TOWER_LATEST_LV); }

// ---- Choices for the battle ----

void Battle::SaveActorAutoValue(const std::string& name, int32_t value) { Preferences::SetInt(name, value); }
int32_t Battle::LoadActorAutoValue(const std::string& name) { return Preferences::GetInt(name); }

void Battle::SaveRepeatBattleOption_Chapter(bool stopAtPopup, bool sellRune, bool stopAtMaxLevel) {
    SaveSwitch(KEY_REPEAT_SCENARIO_POPUP_TO_STOP, stopAtPopup);
    SaveSwitch(KEY_REPEAT_SCENARIO_SELL_RUNE, sellRune);
    SaveSwitch(KEY_REPEAT_SCENARIO_ACTOR_MAX_LEVEL_TO_STOP, stopAtMaxLevel);
}

void Battle::LoadRepeatBattleOption_Chapter(bool& stopAtPopup, bool& sellRune, bool& stopAtMaxLevel) {
    stopAtPopup = IsNotZero(KEY_REPEAT_SCENARIO_POPUP_TO_STOP);
    sellRune = IsNotZero(KEY_REPEAT_SCENARIO_SELL_RUNE);
    stopAtMaxLevel = IsNotZero(KEY_REPEAT_SCENARIO_ACTOR_MAX_LEVEL_TO_STOP);
}

void Battle::SaveRepeatBattleOption_SpecialDungeon(bool stopAtPopup, bool sellRune, bool stopAtMaxLevel) {
    SaveSwitch(KEY_REPEAT_SPECIAL_POPUP_TO_STOP, stopAtPopup);
    SaveSwitch(KEY_REPEAT_SPECIAL_SELL_RUNE, sellRune);
    SaveSwitch(KEY_REPEAT_SPECIAL_ACTOR_MAX_LEVEL_TO_STOP, stopAtMaxLevel);
}

void Battle::LoadRepeatBattleOption_SpecialDungeon(bool& stopAtPopup, bool& sellRune, bool& stopAtMaxLevel) {
    stopAtPopup = IsNotZero(KEY_REPEAT_SPECIAL_POPUP_TO_STOP);
    sellRune = IsNotZero(KEY_REPEAT_SPECIAL_SELL_RUNE);
    stopAtMaxLevel = IsNotZero(KEY_REPEAT_SPECIAL_ACTOR_MAX_LEVEL_TO_STOP);
}

void Battle::Reset() {
    SaveAutoBattle(Default_AutoBattle);
    for (int32_t type = ToInt(GDE_MapType::Adventure); type < ToInt(GDE_MapType::End); ++type)
        SaveBattleTeamIndex(GDE_MapType(type), 0);
}

}  // namespace DataStorage
