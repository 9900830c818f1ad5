#include "lobby/select/MapAddInfo.h"

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "data/tables/BattleTables.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "net/account/AccountMgr.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"

DESCRIBE_COMPONENT(MapAddInfo, Component,
                   FIELDS(_mapName, _difficulty_txt, _difficulty_object, _trophy_object))

Color32 MapAddInfo::GetLevelColor(int32_t dailyDungeonLevel) {
    return dailyDungeonLevel == 2   ? DifficultyColor_Normal
           : dailyDungeonLevel == 3 ? DifficultyColor_Hard
                                    : DifficultyColor_Easy;
}

void MapAddInfo::Init() {
    const Shared<BattleDataMgr> battle = BattleDataMgr::Instance();
    const BattleHandle& handle = *battle->selectedBattleHandle();
    if (!handle.curMapScript) return;
    SetMapNameText();
    const bool isDaily = battle->isDailyBattleMap();
    Helper_UI::SetActive(_difficulty_object, battle->isChapterMap() || (isDaily && _difficulty_txt));
    Helper_UI::SetActive(_trophy_object, battle->isChapterMap() || battle->IsKingsTreasureMap());

    if (battle->isChapterMap()) {
        const bool isHard =
            handle.curMapChapter && handle.curMapChapter->DifficultyType == GDE_DifficultyType::Hard;
        ShowDifficulty(_difficulty_txt, Localized(isHard ? "ui_difficulty_hard" : "ui_difficulty_normal"),
                       isHard ? DifficultyColor_Hard : DifficultyColor_Normal);
    } else if (isDaily) {
        const int32_t level = AccountMgr::Instance()->dailyDungeonLevel;
        ShowDifficulty(_difficulty_txt, Localized("ui_common_level", {std::to_string(level)}),
                       GetLevelColor(level));
    }
}

void MapAddInfo::ShowDifficulty(const Ref<Text>& label, const std::string& text, Color32 color) {
    constexpr Color32 dark{24, 18, 16, 255}, tan{214, 178, 116, 255};
    if (!label) return;
    label->SetText(text);
    label->SetColor(color);
    if (const Ref<Image> plate = label->GetObject()->GetParent()->GetComponent<Image>())
        plate->SetColor(color == DifficultyColor_Hard ? tan : dark);
}

void MapAddInfo::SetMapNameText() {
    if (!_mapName) return;
    const Shared<BattleDataMgr> battle = BattleDataMgr::Instance();
    const BattleHandle& handle = *battle->selectedBattleHandle();
    if (battle->isChapterMap() || battle->IsKingsTreasureMap())
        _mapName->SetText(handle.curMapName());
    else if (battle->isDailyBattleMap())
        _mapName->SetText(Localized(battle->GetDailyBattleTitleLocalKey(GDE_MapType::None)));
    else if (handle.fixedMapType() == GDE_MapType::Tower && handle.curTowerScript)
        _mapName->SetText(Localized("ui_tower_floor", {std::to_string(handle.curTowerScript->MapLevel)}));
}
