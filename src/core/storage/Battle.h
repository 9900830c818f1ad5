#pragma once

#include "battle/hud/HudTypes.h"
#include "core/storage/IDataStorage.h"
#include "data/tables/DesignEnums.h"

namespace DataStorage {

// How and where the player fought last. Everything not stored yet reads as 0.
class Battle : public IDataStorage {
public:
    static constexpr const char* KEY_AUTO_BATTLE = "battle_auto";
    static constexpr const char* KEY_SCENARIO_DIFF_TYPE = "scenario_diff_type";
    static constexpr const char* KEY_SCENARIO_ID = "scenario_id";
    static constexpr const char* KEY_SCENARIO_MAP_ID = "scenario_map_id";
    static constexpr const char* KEY_HARD_SCENARIO_ID = "hard_scenario_id";
    static constexpr const char* KEY_HARD_SCENARIO_MAP_ID = "hard_scenario_map_id";
    static constexpr const char* KEY_KINGSTREASURE_CHAPTERID = "kingstreasure_chapter_id";
    static constexpr const char* KEY_KINGSTREASURE_MAP_ID = "kingstreasure_map_id";
    static constexpr const char* KEY_TOWER_LATEST_LV = "tower_latest_lv";
    static constexpr const char* KEY_BATTLE_TEAL = "battle_team_";
    static constexpr const char* KEY_REPEAT_SCENARIO_POPUP_TO_STOP = "repeatbattle_scenario_popup_to_stop";
    static constexpr const char* KEY_REPEAT_SCENARIO_SELL_RUNE = "repeatbattle_scenario_sell_rune";
    static constexpr const char* KEY_REPEAT_SCENARIO_ACTOR_MAX_LEVEL_TO_STOP =
        "repeatbattle_scenario_actor_max_level_to_stop";
    static constexpr const char* KEY_REPEAT_SPECIAL_POPUP_TO_STOP = "repeatbattle_special_popup_to_stop";
    static constexpr const char* KEY_REPEAT_SPECIAL_SELL_RUNE = "repeatbattle_special_sell_rune";
    static constexpr const char* KEY_REPEAT_SPECIAL_ACTOR_MAX_LEVEL_TO_STOP =
        "repeatbattle_special_actor_max_level_to_stop";
    static constexpr AutoBattleType Default_AutoBattle = AutoBattleType::Auto;  // after a reset

    static bool LoadAutoBattle();  // hands it to the battle; always true
    static void SaveAutoBattle(AutoBattleType type);

    static std::string GetBattleTeamKey(GDE_MapType mapType);
    static void SaveBattleTeamIndex(GDE_MapType mapType, int32_t teamIndex);
    static void LoadBattleTeamIndex() {}  // nobody asks for the stored teams

    static void SaveDifficulty(GDE_DifficultyType difficulty);
    // Without arguments: where the selected battle is, if it is of that kind.
    static void SaveLastPlayChapterInfo();
    static void SaveLastHardPlayChapterInfo();
    static void SaveLastPlayKingsTreasureChapterInfo();
    static void SaveLastPlayChapterInfo(GDE_DifficultyType difficulty, int32_t chapterId, int32_t mapId);
    static void SaveLastPlayNormalChapterInfo(int32_t chapterId, int32_t mapId);
    static void SaveLastPlayHardChapterInfo(int32_t chapterId, int32_t mapId);
    static void SaveLastPlayKingsTreasureChapterInfo(int32_t chapterId, int32_t mapId);
    static GDE_DifficultyType LoadLastPlayChapterDifficultyType();
    static int32_t LoadLastPlayChapterID();
    static int32_t LoadLastPlayChapterMapID();
    static int32_t LoadLastHardPlayChapterID();
    static int32_t LoadLastHardPlayChapterMapID();
    static int32_t LoadLastKingsTreasurePlayChapterID();
    static int32_t LoadLastKingsTreasurePlayMapID();

    static void SaveLatestPlayTowerLevel(int32_t level);
    static int32_t LoadLatestPlayTowerLevel();

    // A hero uses his skills by himself: only 1 is on. The key is the hero's name.
    static void SaveActorAutoValue(const std::string& name, int32_t value);
    static int32_t LoadActorAutoValue(const std::string& name);

    // What ends a series of battles, and whether runes are sold on the way.
    static void SaveRepeatBattleOption_Chapter(bool stopAtPopup, bool sellRune, bool stopAtMaxLevel);
    static void LoadRepeatBattleOption_Chapter(bool& stopAtPopup, bool& sellRune, bool& stopAtMaxLevel);
    static void SaveRepeatBattleOption_SpecialDungeon(bool stopAtPopup, bool sellRune, bool stopAtMaxLevel);
    static void LoadRepeatBattleOption_SpecialDungeon(bool& stopAtPopup, bool& sellRune,
                                                      bool& stopAtMaxLevel);

    void Load() override { LoadAutoBattle(); }
    void Reset() override;
};

}  // namespace DataStorage
