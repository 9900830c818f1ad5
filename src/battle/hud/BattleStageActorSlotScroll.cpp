#include "battle/hud/BattleStageActorSlotScroll.h"

#include "battle/actor/Actor.h"
#include "battle/actor/ActorEventHandle.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/hud/ActorSkillSlot.h"
#include "battle/hud/ActorSkillSlotScroll.h"
#include "battle/hud/BattleStageActorSlot.h"
#include "battle/states/skills/ActorSkill.h"
#include "battle/states/skills/ActorSkillState.h"
#include "engine/platform/Input.h"
#include "engine/ui/Layout.h"
#include "engine/ui/RectTransform.h"
#include "engine/world/Scene.h"
#include "presentation/sound/SoundMgr.h"
#include "roster/heroes/ActorDataMgr.h"
#include "roster/heroes/TeamMgr.h"
#include "story/tutorial/Helper_Tutorial.h"
#include "story/tutorial/TutorialMgr.h"
#include "ui/Helper_UI.h"
#include "ui/boxes/MessageBox.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(BattleStageActorSlotScroll, Component,
                   FIELDS(content, ActorSlotList, actorSlotObjList, _gridLayout))

namespace {

using Bar = BattleStageActorSlotScroll;

constexpr std::pair<Key, void (Bar::*)()> keyDictionary[] = {
    {Key::Digit1, &Bar::KeyDown_Actor1}, {Key::R, &Bar::KeyDown_Ultimate1},
    {Key::Digit2, &Bar::KeyDown_Actor2}, {Key::F, &Bar::KeyDown_Ultimate2},
    {Key::Q, &Bar::KeyDown_Skill1},      {Key::W, &Bar::KeyDown_Skill2},
    {Key::E, &Bar::KeyDown_Ultimate3},   {Key::Tab, &Bar::KeyDown_TargetMode},
};

}  // namespace

void BattleStageActorSlotScroll::Init(const std::vector<Ref<Actor>>& players, bool) {
    if (_gridLayout) _gridLayout->SetEnabled(false);
    for (const Ref<SceneObject>& object : actorSlotObjList) Helper_UI::SetActive(object, false);
    const BattleHandle& handle = SelectedBattle();
    _takesKeys = handle.fixedMapType() != GDE_MapType::Intro;
    if (!content) return;

    for (const HeroState& carried : handle.heroStatus) {
        const auto serial = static_cast<uint64_t>(carried.heroidx);
        if (const Ref<BattleStageActorSlot> slot = carried.hp == 0 ? ShowSlotOf(serial) : nullptr)
            slot->InitSlot(ActorDataMgr::Instance()->FindActor(serial));
    }
    for (const Ref<Actor>& unit : players) {
        if (!Stands(unit)) continue;
        if (const Ref<BattleStageActorSlot> slot = ShowSlotOf(unit->actorServerSerial)) slot->InitSlot(unit);
    }
}

Ref<BattleStageActorSlot> BattleStageActorSlotScroll::SlotAt(size_t position) const {
    return position < ActorSlotList.size() ? ActorSlotList[position] : nullptr;
}

Ref<BattleStageActorSlot> BattleStageActorSlotScroll::ShowSlotOf(uint64_t serial) {
    const int32_t index = TeamMgr::Instance()->GetSlotIndex(TeamMgr::Instance()->GetCurTeamIndex(), serial);
    if (serial == 0 || index < 0) return nullptr;
    const auto position = static_cast<size_t>(index);
    if (position < actorSlotObjList.size()) Helper_UI::SetActive(actorSlotObjList[position], true);
    return SlotAt(position);
}

void BattleStageActorSlotScroll::mainActorLine(const Ref<Actor>& mainActor, bool showChange) {
    const Ref<BattleStageActorSlot> first = SlotAt(0);
    for (size_t i = 1; mainActor && first && i < ActorSlotList.size(); ++i) {
        const Ref<BattleStageActorSlot> slot = ActorSlotList[i];
        if (!slot || slot->CurActor() != mainActor) continue;
        // A team may have nobody in its first place: then the other slot is the empty one.
        const bool isFirstTaken = first->GetObject()->IsActiveSelf();
        if (isFirstTaken)
            slot->InitSlot(showChange, 0, first->CurActor() ? first->CurActor() : first->_deadActor,
                           first->GetOwnerData());
        else
            slot->InitSlot(Ref<Actor>());
        slot->GetObject()->SetActive(isFirstTaken);
        return first->InitSlot(showChange, static_cast<int32_t>(i), mainActor, nullptr);
    }
}

// ---- Keys ----

void BattleStageActorSlotScroll::OnUpdate() {
    if (!_takesKeys || !Input::AnyWentDown() || Helper_Tutorial::IsBlocking()) return;
    // The fight lies behind them.
    if (UIMgr::Instance()->IsActiveSubWindow() || Scenes::FindComponent<MessageBox>()) return;
    for (const auto& [key, handler] : keyDictionary)
        if (Input::WentDown(key)) (this->*handler)();
}

void BattleStageActorSlotScroll::ChooseHero(size_t position) {
    const Ref<BattleStageActorSlot> slot = SlotAt(position);
    if (!slot) return;
    slot->ActiveEffect();
    SoundMgr::Instance()->PlayUISound(UISoundType::Btn_Normal);
    if (TutorialMgr::Instance()->IsCompletedTutorial(TutorialMgr::_ChangeMainActorTutorialID))
        BattleStageActorSlot::MakeMainHero(slot->CurActor());
}

void BattleStageActorSlotScroll::Reserve(size_t position, GDE_SkillType type, size_t index) {
    const Ref<BattleStageActorSlot> slot = SlotAt(position);
    if (!slot) return;
    const bool isActive = type == GDE_SkillType::Active;
    if (const Ref<ActorSkillSlotScroll> group = slot->actorskillSlotGroup) {
        if (!isActive && group->cskillslot) group->cskillslot->ActiveEffect();
        if (isActive && index < group->ActorSkillSlotList.size())
            group->ActorSkillSlotList[index]->ActiveEffect();
    }
    SoundMgr::Instance()->PlayUISound(UISoundType::Reserve_Skill);

    const Ref<Actor> hero = slot->CurActor();
    if (!hero || index >= hero->actorSkill().GetSkillList(type).size()) return;
    const Shared<SkillInfo> skill = hero->actorSkill().GetSkillList(type)[index];
    if (isActive && skill == hero->actorSkill().GetReserveSkill()) return;
    if (ActorSkillState::CheckReserveSkillStateToSelect(hero, skill))
        hero->eventHandle().OnReserveSkill(skill);
}

void BattleStageActorSlotScroll::KeyDown_TargetMode() {
    SoundMgr::Instance()->PlayUISound(UISoundType::Btn_Normal);
    if (const Ref<BattleStage> stage = BattleDataMgr::Instance()->curBattleStage)
        stage->ToggleSelectTargetMode();
}
