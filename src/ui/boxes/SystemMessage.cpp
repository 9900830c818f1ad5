/*
 * Runs a popup that shows itself, waits, fades and ends without the player. Each Init starts one
 * routine for its kind of message. Texts pass through a list whose first entry is shown and is
 * removed when its routine ends. A plain line then only switches its object off, while the sector,
 * skill and expedition popups are unloaded.
 */
#include "ui/boxes/SystemMessage.h"

#include <algorithm>

#include "assets/ResourceMgr.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/hud/BattleWidgets.h"
#include "data/GameDB.h"
#include "data/ProgramSkillScript.h"
#include "data/tables/ActorTables.h"
#include "engine/Time.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "engine/ui/WidgetAnimator.h"
#include "presentation/sound/SoundMgr.h"
#include "roster/heroes/ActorTalentData.h"
#include "screens/heroes/info/HeroInfoWindow_SkillSlot.h"
#include "ui/Localized.h"
#include "ui/windows/PopupUI.h"

DESCRIBE_COMPONENT(SystemMessage, Component,
                   FIELDS(msgText, msgBg, numberUI, learnSkill, learnTxt, fadeDuration, _delaySecOnly),
                   OPERATIONS(OnClosePopUp, OnCloseLearnSkill))

// ---- Starting ----

void SystemMessage::Init(const std::string& _msg, int32_t number, float overrideDuration) {
    _overrideDuration = overrideDuration;
    // The banner of a sector stays as long as the first clip of the popup's animation. Without an
    // animator the earlier length is kept, which is 0 at first.
    if (const Ref<WidgetAnimator> animator = GetObject()->GetComponentInParents<WidgetAnimator>())
        _startDuration = animator->GetFirstClipLength();
    if (numberUI) numberUI->SetNumber(number);
    AddSystemMassage(_msg);
    // An earlier line ended by switching the object off, so it is switched on before a new routine
    // starts.
    GetObject()->SetActive(true);
    if (number != 0)
        SetSectorStart();
    else
        SetTextMessage(_delaySecOnly);
}

void SystemMessage::Init(int32_t talentId, const Shared<ActorData>& actorData) {
    _overrideDuration = -1;
    const DataRef<GDS_Actor_Talent> talent = GameDB::Instance()->FindActorTalent(talentId);
    if (!talent) return;
    const DataRef<ProgramSkillScript> skill = GameDB::Instance()->FindProgramSkill(talent->SkillID);
    if (learnSkill)
        learnSkill->Init(0, skill, SlotType::LearnSkill, MakeShared<ActorTalentData>(talent, 0), true,
                         actorData, nullptr);
    // A talent with a skill is announced by the skill's name, one without by the ability it raises
    // and the amount.
    if (learnTxt && skill)
        learnTxt->SetText(Localized("ui_alarm_learn_skill_passive", {Localized(skill->InName)}));
    else if (learnTxt)
        learnTxt->SetText(Localized(
            "ui_alarm_learn_skill_attribute",
            {Localized(EnumText(talent->BonusAbilityType)), FormatFloat(talent->BonusAbility, "G")}));
    // The handle is kept so that OnCloseLearnSkill can stop the routine early.
    StartRoutine(learnSkillProcess, StartSkillPopUp());
}

void SystemMessage::Init() { StartRoutine(ExploreStart()); }

void SystemMessage::SetTextMessage(float _delay_sec) {
    if (!msgText) return;
    msgText->SetText(GetSystemMessage());
    StartRoutine(curTimer, OnTimer(_delay_sec));
    Align();
}

void SystemMessage::SetSectorStart() {
    if (!msgText) return;
    msgText->SetText(GetSystemMessage());
    StartRoutine(SectorStart());
}

void SystemMessage::Align() {
    constexpr float margin = 30;
    if (!msgText) return;
    // A text 60 high makes both the text and its background 90 high.
    const float height = msgText->GetPreferredHeight() + margin;
    msgText->GetRect().SetHeight(height);
    if (msgBg) msgBg->GetRect().SetHeight(height);
}

// ---- Showing and fading ----

Routine SystemMessage::OnTimer(float _delay_sec) {
    SetAlpha(1);
    // An override of 3 waits 3 seconds; with -1 or 0 the given delay counts.
    co_await WaitSeconds(_overrideDuration > 0 ? _overrideDuration : _delay_sec);
    co_await FadeOut(fadeDuration);
    RemoveSystemMassage();
    curTimer = nullptr;
    GetObject()->SetActive(false);
}

Routine SystemMessage::SectorStart() {
    SetAlpha(1);
    const Ref<BattleStage> stage = BattleDataMgr::Instance()->curBattleStage;
    // Who gives up at once must not take it along to the next preparation.
    const auto isOver = [&] { return stage && stage->sectorFinishType() != BattleFinishType::None; };
    for (float waited = 0; waited < _startDuration && !isOver(); waited += Time::DeltaTime())
        co_await NextFrame();
    // When the battle is already over the fade is skipped too, and the popup goes at once.
    if (!isOver()) co_await FadeOut(fadeDuration);
    RemoveSystemMassage();
    UnloadPopup();
}

Routine SystemMessage::StartSkillPopUp() {
    constexpr float fadeSeconds = 0.5f;
    SetAlpha(1);
    co_await WaitSeconds(_delaySecOnly);
    co_await FadeOut(fadeSeconds);
    // Cleared before the popup goes, so that the handle does not outlive its routine.
    learnSkillProcess = nullptr;
    UnloadPopup();
}

Routine SystemMessage::ExploreStart() {
    SoundMgr::Instance()->PlayUISound(UISoundType::Sector_Start);
    SetAlpha(1);
    co_await WaitSeconds(_delaySecOnly);
    co_await FadeOut(fadeDuration);
    UnloadPopup();
}

Routine SystemMessage::FadeOut(float seconds) {
    constexpr float shortest = 0.001f;
    for (float alpha = 1; alpha > 0;) {
        // With 0.5 seconds and frames of 0.1 the alpha drops by 0.2 a frame and is gone after
        // about five. The lower limit keeps 0 seconds from dividing by zero; the fade then ends in
        // a single step.
        alpha -= Time::DeltaTime() / std::max(seconds, shortest);
        SetAlpha(std::max(alpha, 0.0f));
        co_await NextFrame();
    }
}

void SystemMessage::SetAlpha(float alpha) {
    // Collected once, hidden children included; graphics added later do not fade. The text and
    // background are added by hand because they may lie outside this object, and being listed
    // twice does no harm.
    if (alphaRenderArray.empty()) {
        alphaRenderArray = GetObject()->GetComponentsInChildren<Graphic>(true);
        for (const Ref<Graphic>& other : {Ref<Graphic>(msgText), Ref<Graphic>(msgBg)})
            if (other) alphaRenderArray.push_back(other);
    }
    for (const Ref<Graphic>& graphic : alphaRenderArray)
        if (graphic) graphic->SetRendererAlpha(alpha);
}

// ---- Ending ----

void SystemMessage::RemoveSystemMassage() {
    if (!_msgList.empty()) _msgList.erase(_msgList.begin());
}

void SystemMessage::UnloadPopup() {
    ResourceMgr::Instance()->UnloadPopupUI(GetObject()->GetComponentInParents<PopupUI>());
}

void SystemMessage::Refresh() {
    _overrideDuration = -1;
    // Stopped before the list is emptied, so that no routine goes on with a message that is gone.
    StopAllRoutines();
    _msgList.clear();
    GetObject()->SetActive(false);
}

void SystemMessage::OnClosePopUp() {
    StopRoutine(curTimer);
    curTimer = nullptr;
    GetObject()->SetActive(false);
}

void SystemMessage::OnCloseLearnSkill() {
    // Stopped first, or the routine would later unload the popup a second time.
    StopRoutine(learnSkillProcess);
    learnSkillProcess = nullptr;
    UnloadPopup();
}
