#include "screens/heroes/prepare/EnemyTeamUI.h"

#include "battle/flow/BattleDataMgr.h"
#include "data/tables/ActorTables.h"
#include "engine/ui/Button.h"
#include "screens/heroes/widgets/ActorSlotUI.h"
#include "ui/Helper_UI.h"
#include "ui/boxes/MessageBox.h"
#include "ui/boxes/MessageBoxMgr.h"

DESCRIBE_COMPONENT(EnemyTeamUI, Component, FIELDS(tempActorSlot, parentTr))

static ESlotBorderType BorderOf(GDE_ActorGradeType grade) {
    switch (grade) {
        case GDE_ActorGradeType::Elite: return ESlotBorderType::eElite;
        case GDE_ActorGradeType::Boss: return ESlotBorderType::eBoss;
        default: return ESlotBorderType::eNomal;
    }
}

void EnemyTeamUI::OnEnable() { Helper_UI::SetActive(tempActorSlot, false); }

void EnemyTeamUI::ChangedSlotData(int32_t mapid, bool) {
    Clear();
    for (const BattleActorData& enemy : BattleDataMgr::Instance()->FindFildeEneymy(mapid)) {
        const auto slot = Helper_UI::ShowCopy<ActorSlotUI>(tempActorSlot, parentTr);
        if (!slot) return;
        const ESlotBorderType border = BorderOf(enemy.GetActorGrade());
        slot->Init(enemy.actorID, enemy.actorLevel, 0, true, enemy._aiLevel);
        slot->curBattleActorData = enemy;
        slot->SetBorderType(border);
        slot->GetObject()->name = "ActorSlot_Touch";  // for a lesson to point at
        enemySlotList.push_back(slot);
        if (!slot->_selectButton) continue;
        slot->_selectButton->clicked.Clear();
        slot->_selectButton->clicked.Add(
            Bind(Ref<EnemyTeamUI>(this), [this, slot, border] { OnSlotClick(slot, border); }));
    }
}

void EnemyTeamUI::Clear() {
    for (const Ref<ActorSlotUI>& slot : std::exchange(enemySlotList, {}))
        if (slot) DestroyNow(slot->GetObject());
}

void EnemyTeamUI::OnSlotClick(Ref<ActorSlotUI> actorSlot, ESlotBorderType type) {
    if (actorSlot && actorSlot->curScript())
        MessageBoxMgr::Instance()->ShowMessage_ActorSkillInfo({}, actorSlot, type,
                                                              actorSlot->curScript()->InName);
}
