#pragma once

#include <vector>

#include "engine/world/Component.h"
#include "lobby/BattleSelectTypes.h"
#include "presentation/sound/UISoundType.h"

class CombatIconUI;

// The strip of chapters above a list of maps, or of areas above the expeditions. Its window fills it with Init;
// a tap on a chapter moves the selected battle there.
class CombatIconGroup : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(CombatGroupType type);
    void MarkChapter(int32_t _chapter_id);  // only the look of a selection
    void OnSelectedIcon(Ref<CombatIconUI> _icon_ui);
    void CloseSelectedIcon();
    bool IsOnIcon(int32_t _chapter_id) const;  // Init shows it selected

    int32_t GetChapterIndex(int32_t _chapter_id) const;  // -1 without such an icon
    int32_t GetLastPlayedChapterIndex() const;
    void TryRewardOnOff();

    UISoundType soundType = UISoundType::Btn_Tab;
    std::vector<Ref<CombatIconUI>> chapterIconList;  // no more chapters can be shown than these

protected:
    void OnEnable() override;

private:
    void InitChapterIcon();
    bool FillAdventure();  // false when there is nothing to show
    void FillTreasure();
    bool FillAreas();
    void MoveBattleTo(int32_t chapterID);

    int32_t lastIndex = 0;  // of the last open chapter
    CombatGroupType _type = CombatGroupType::none;
};
