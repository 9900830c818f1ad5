/*
 * Fills the box that shows an actor's stats and skills, taking them from an ActorSlotUI that is
 * already on screen. Init clears what an earlier use left, writes title and buttons, then SetInfo
 * copies the actor and walks the AI rules of its group to add one slot per matching skill. The
 * slots are sorted once all are there, and a tap on one marks it and fills the description.
 * skillslotList ties these steps together: it is what gets sorted, marked and at last destroyed.
 */
#include "ui/boxes/MessageBox_ActorSkillInfo.h"

#include <algorithm>

#include "battle/states/skills/ActorAI.h"
#include "data/GameDB.h"
#include "data/ProgramSkillScript.h"
#include "data/tables/ActorTables.h"
#include "engine/platform/Log.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "roster/heroes/ActorSkillData.h"
#include "roster/heroes/LobbyActor_Status.h"
#include "screens/heroes/widgets/ActorSlotUI.h"
#include "screens/heroes/widgets/SkillSlotUI.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/boxes/MessageBoxInfo.h"
#include "ui/localize/LocalizeString.h"

DESCRIBE_COMPONENT(MessageBox_ActorSkillInfo, MessageBoxUI,
                   FIELDS(actorslot, parentTR, tempSkillObj, SkillDescObj, hpText, atkText, skillTypeText,
                          skillNameText, SkillDescText))

void MessageBox_ActorSkillInfo::Init(const MessageBoxInfo_ActorSkillInfo& info, const std::string& okKey,
                                     const std::string& cancelKey, const std::string& thirdKey) {
    Clear();
    InitText(Localized(info.title), "", info.btnType, okKey, cancelKey, thirdKey);
    // Without a slot to read from, the box keeps its title and buttons, with stats and skills left
    // blank by Clear.
    if (!info.actorslot) return;
    SetInfo(*info.actorslot, info.type);
    Log::Info(FormatText("AILevel: {0}", info.actorslot->aiLevel()));
}

void MessageBox_ActorSkillInfo::Clear() {
    if (actorslot) actorslot->Clear();
    Helper_UI::Write(hpText, "");
    Helper_UI::Write(atkText, "");
    Helper_UI::SetActive(tempSkillObj, false);
    Helper_UI::SetActive(SkillDescObj, false);
    // The exchange empties the member before the first slot is destroyed, so skillslotList never
    // holds slots that are already gone.
    for (const Ref<SkillSlotUI>& slot : std::exchange(skillslotList, {})) DestroyNow(slot->GetObject());
}

void MessageBox_ActorSkillInfo::SetInfo(const ActorSlotUI& shown, ESlotBorderType border) {
    if (actorslot) {
        actorslot->Init(shown.actorID(), shown.curLevel(), 0, false, 1);
        actorslot->SetBorderType(border);
    }
    if (const Shared<LobbyActor_Status>& status = shown.curBattleActorData._status) {
        // Growth leaves values like 62.99999.
        const auto whole = [&](PreviewAbilType type) {
            return FormatNumber(status->GetPreviewAbility(type, 0), "N0");
        };
        Helper_UI::Write(hpText, Localized("ui_enemy_hp", {whole(PreviewAbilType::RatioHP)}));
        Helper_UI::Write(atkText, Localized("ui_enemy_atk", {whole(PreviewAbilType::AddAtk)}));
    }
    const DataRef<GDS_Actor>& row = shown.curScript();
    // An actor without a row gets no rules, and so no skills, but its slot and stats are already
    // written by then.
    const DataRef<DataRows<GDS_Actor_AI>> rules =
        row ? GameDB::Instance()->GetActorAIs(row->AIGroupID) : nullptr;
    if (!rules) return;
    // A rule counts only if it is marked for showing and fits the AI level of the slot. Its action
    // parameter is taken as the skill id, and two rules with the same id give two slots.
    for (const DataRef<GDS_Actor_AI>& rule : *rules)
        if (rule->ShowUI && ActorAIElem::FitsLevel(*rule, shown.aiLevel())) AddSkill(rule->AIActionParam);
    sortList();
}

void MessageBox_ActorSkillInfo::AddSkill(int32_t skillID) {
    // Checked before the template is copied, so an unknown id leaves no empty slot behind.
    if (!GameDB::Instance()->FindSkill(skillID)) return;
    const Ref<SkillSlotUI> slot = Helper_UI::ShowCopy<SkillSlotUI>(tempSkillObj, parentTR);
    if (!slot) return;
    slot->Init(skillID);
    // The skill type sets the sort order that sortList reads.
    slot->SetCombatPreareSortOrder(slot->skilltype());
    if (slot->button)
        slot->button->clicked.Add(Bind<&MessageBox_ActorSkillInfo::OnClickSkillSlot>(this, slot));
    skillslotList.push_back(slot);
}

void MessageBox_ActorSkillInfo::sortList() {
    // Sorts by order first and by skill id within the same order: (2, 30), (1, 50), (1, 20) become
    // (1, 20), (1, 50), (2, 30).
    std::ranges::stable_sort(skillslotList, {}, [](const Ref<SkillSlotUI>& slot) {
        return std::pair(slot->sortOrder, slot->skillID());
    });
    // Sending each slot to the end in turn leaves the scene objects in the order of the list.
    for (const Ref<SkillSlotUI>& slot : skillslotList) slot->GetObject()->SetAsLastSibling();
}

void MessageBox_ActorSkillInfo::OnClickSkillSlot(const Ref<SkillSlotUI>& slot) {
    // Goes through all slots, so the mark on the one tapped before is taken away as well.
    for (const Ref<SkillSlotUI>& each : skillslotList) each->SetSelectImage(each == slot);
    Helper_UI::SetActive(SkillDescObj, true);
    Helper_UI::SetKey(skillNameText, slot->skillScript()->InName);
    Helper_UI::SetKey(skillTypeText, EnumText(slot->skilltype()));
    Helper_UI::Write(SkillDescText, ActorSkillData::GetSkillDesc(slot->skillScript()));
}
