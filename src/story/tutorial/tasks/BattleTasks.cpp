#include "story/tutorial/tasks/BattleTasks.h"

#include "battle/actor/Actor.h"
#include "battle/actor/ActorModel.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/flow/stages/BattleTargets.h"
#include "battle/hud/BattleUI_PVE.h"
#include "battle/states/ActorFSM_Move.h"
#include "battle/states/skills/ActorSkill.h"
#include "battle/states/skills/SkillInfo.h"
#include "data/ProgramSkillScript.h"
#include "engine/space/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "story/tutorial/Helper_Tutorial.h"
#include "story/tutorial/TutorialWindow.h"
#include "ui/TouchEvent.h"
#include "ui/windows/UIMgr.h"

namespace {

bool IsSectorOver() { return !CurStage() || CurStage()->IsEndedSector(); }

void SendToHisTarget(Actor& hero) {
    if (!hero.IsValidActor(true, true)) return;
    ActorSkill& skills = hero.actorSkill();
    skills.SelectSkill();
    const Ref<Actor> target = skills.GetCurFirstTarget();
    const Shared<SkillInfo> skill = skills.AbleAutoSkill();
    if (!target || !skill || !hero.IsTargetInRange(skill->_equipSkillData, false, false, target))
        hero.ChangeState(ActorFSM_Move::Instance());
}

bool IsAnyHeroMoving() {
    return static_cast<bool>(CurStage()->GetStandingActors(ActorType::Player).First([](const Actor& hero) {
        return hero.isMoving();
    }));
}

// On a narrow screen he may stand beyond its edge.
bool CanBeTapped(const Ref<Actor>& unit) {
    if (!unit || !unit->IsValidActor(true, true) || !Camera::GetMain()) return false;
    const Vector3 point = Camera::GetMain()->WorldToViewportPoint(unit->position());
    return point.x > 0 && point.x < 1 && point.y > 0 && point.y < 1;
}

bool IsBossToCome() {
    return CurStage()->IsBossEntering() ||
           (CurStage()->IsPlaying() && CurStage()->GetBossActor(ActorType::Enemy) &&
            !CurStage()->IsBossFighting());
}

}  // namespace

void TutorialTask_ShowUI::Process() {
    // Its key works before there is anything to see, and may have chosen the whole team.
    if (value == "battle_selct_target_mode" && CurStage() && RefCast<BattleUI_PVE>(CurStage()->CurBattleUI))
        CurStage()->SetSelectTargetMode(SelectTargetMode::TargetOfMainActor, true);
    Finish();
}

Routine TutorialTask_MeetEnemy::OnProcess() {
    if (IsSectorOver()) co_return Drop();
    const bool leadsHeroes = value == "null";
    if (leadsHeroes)
        for (const Ref<Actor>& hero : CurStage()->GetStandingActors(ActorType::Player))
            SendToHisTarget(*hero);
    do {
        Block(leadsHeroes && !Helper_Tutorial::IsHeldByOptions());  // who has opened them must reach them
        co_await NextFrame();
        if (IsSectorOver()) co_return Drop();
    } while (
        Helper_Tutorial::IsHeldByOptions() ||
        (leadsHeroes ? IsAnyHeroMoving() : !CurStage()->GetActorFromActorID(ActorType::Enemy, Number())));
    Finish();
}

// Only the field takes taps meanwhile, and message boxes, which have canvases of their own.
Routine TutorialTask_EnemyTarget::OnProcess() {
    if (!CurStage()) co_return Finish();
    const BattleStage::Actors enemies = CurStage()->GetActorList(ActorType::Enemy);
    UIMgr::Instance()->uiCanvas()->SetTakesHits(false);
    Block(false);
    _window->Dim();
    if (Number() < 0 || Number() >= std::ssize(enemies)) co_return Finish();

    // A finger that rests and slides turns the camera, and taps nobody. So here it chooses as it comes down.
    Listen(TouchEvent::eventLobbyActorClick, Bind(this, [](int32_t, float x, float y) {
               if (CurStage()) CurStage()->targets().SelectAt({x, y});
           }));
    const Ref<Actor> target = enemies[static_cast<size_t>(Number())];
    RectTransform& arrow = _window->SelectArrow->GetRect();
    while (!IsSectorOver() && CanBeTapped(target) && CurStage()->GetMainActor() &&
           CurStage()->GetMainActor()->GetCurTarget(true) != target) {
        if (const Ref<SceneObject> head = target->actorModel().GetBone(BONE_TYPE::Bip001_HeadTop)) {
            _window->SelectArrow->SetActive(true);
            _window->PlaceOver(_window->SelectArrow, head->GetTransform().GetPosition());
            arrow.SetAnchoredPosition(arrow.GetAnchoredPosition() +
                                      Vector2(0, arrow.GetHeight() * arrow.GetLocalScale().y));
        }
        co_await NextFrame();
    }
    IsSectorOver() ? Drop() : Finish();
}

void TutorialTask_EnemyTarget::End() {
    UIMgr::Instance()->uiCanvas()->SetTakesHits(true);
    _window->SelectArrow->SetActive(false);
}

// A boss makes his entrance first: its end would undo a pause that follows.
Routine TutorialTask_WaitFullEnergy::OnProcess() {
    if (IsSectorOver()) co_return Drop();
    const Ref<Actor> unit = value == "null" ? CurStage()->GetMainActor()
                                            : CurStage()->GetActorFromActorID(ActorType::Enemy, Number());
    if (!unit) co_return Drop();
    ActorSkill& skills = unit->actorSkill();
    if (skills.GetReserveSkill() && skills.GetReserveSkill()->Script->SkillType == GDE_SkillType::Ultimate)
        skills.SetReserveSkill(nullptr);
    Block(false);
    do {
        co_await NextFrame();
        if (IsSectorOver() || !unit || !unit->IsValidActor(true, true)) co_return Drop();
    } while (skills.GetCurSkillEnergy() < skills.GetMaxSkillEnergy() || IsBossToCome() ||
             Helper_Tutorial::IsHeldByOptions());
    Finish();
}

Routine TutorialTask_WaitEndSector::OnProcess() {
    Block(false);
    while (!IsSectorOver()) co_await NextFrame();
    CurStage() ? Finish() : Drop();
}
