#include "screens/heroes/widgets/ActorSlotScroll.h"

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "engine/ui/Layout.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "roster/heroes/ActorSkillData.h"
#include "roster/heroes/TeamMgr.h"
#include "screens/heroes/prepare/CombatPrepareWindow.h"
#include "screens/heroes/widgets/ActorSlotUI.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/localize/LocalizeString.h"

DESCRIBE_COMPONENT(ActorSlotScroll, Component, FIELDS(content, tempActorSlot, grid, leaderSkillDesc),
                   OPERATIONS(OnSlotClick))

void ActorSlotScroll::Init(const std::vector<Shared<ActorData>>& actorData) {
    if (!content) return;
    Clear();
    Helper_UI::SetActive(tempActorSlot, false);
    Helper_UI::SetEnabled(grid, true);
    for (const Shared<ActorData>& hero : actorData) {
        if (!hero) continue;
        if (const auto slot = Helper_UI::ShowCopy<ActorSlotUI>(tempActorSlot, content))
            actorSlotList.emplace_back(slot)->Init(hero, hero->talent_type);
    }
    OnChangedLeader(TeamMgr::Instance()->GetLeader());
}

void ActorSlotScroll::Clear() {
    for (const Ref<ActorSlotUI>& slot : std::exchange(actorSlotList, {}))
        if (slot) DestroyNow(slot->GetObject());
}

void ActorSlotScroll::Refresh(const std::vector<Shared<ActorData>>& actordata) {
    auto slot = actorSlotList.begin();
    for (const Shared<ActorData>& hero : actordata)
        if (hero && slot != actorSlotList.end()) (*slot++)->Init(hero, hero->talent_type);
    for (; slot != actorSlotList.end(); ++slot) (*slot)->Clear();
}

void ActorSlotScroll::OnChangedLeader(uint64_t newLeader) {
    for (const Ref<ActorSlotUI>& slot : actorSlotList) {
        const Shared<ActorData>& hero = slot->curActorData();
        const bool isLeader = hero && hero->actorSerialID() == newLeader;
        slot->SetLeaderSkill(isLeader);
        if (const auto skill = isLeader ? GetLeaderSkill(hero) : nullptr)
            SetLeaderSkillDesc(ActorSkillData::GetSkillDesc(skill));
    }
}

DataRef<ProgramSkillScript> ActorSlotScroll::GetLeaderSkill(const Shared<ActorData>& hero) {
    const Shared<ActorSkillData> skill = hero->GetLeaderSkill();
    return skill ? skill->script() : nullptr;
}

void ActorSlotScroll::SetLeaderSkillDesc(const std::string& text) {
    Helper_UI::Write(leaderSkillDesc, Localized("ui_leader_buff") + " - " + text);
}

void ActorSlotScroll::OnSlotClick(Ref<ActorSlotUI> slot) {
    if (!slot || !slot->curActorData()) return;
    if (SelectedBattle().isSendStartBattle()) return;  // the battle would begin without the player
    ActorDataMgr::Instance()->SetSelectedActorData(slot->curActorData());
    CombatPrepareWindow::OpenWinActorInfo();
}
