#include "battle/combat/effects/UltimateSkillActionMgr.h"

#include "assets/ResourceMgr.h"
#include "battle/actor/Actor.h"
#include "battle/actor/ActorEventHandle.h"
#include "battle/combat/effects/UltimateSkillAction.h"
#include "battle/flow/stages/BattleStage.h"
#include "engine/space/Camera.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(UltimateSkillActionMgr, SingletonComponent<UltimateSkillActionMgr>, FIELDS())

static void ShowInterface(bool show) {
    if (const Ref<Camera> camera = UIMgr::Instance()->uiCamera) camera->GetObject()->SetActive(show);
}

bool UltimateSkillActionMgr::CreateUltimateSkillAction(const Ref<Actor>& owner,
                                                       const std::string& skillName) {
    const Ref<UltimateSkillAction> action =
        owner ? ResourceMgr::Instance()->LoadUltimateSkillAction(skillName, owner) : nullptr;
    if (!action) return false;
    ReleaseCurUltimateSkillAction();
    _curAction = action;
    _curStage = owner->battleStage();
    PauseAllActor(true);
    if (const Ref<Camera> camera = Camera::GetMain()) _curFov = camera->fieldOfView;
    if (_curStage) _curStage->PauseBattle(true);
    action->Init(owner);
    action->GetObject()->SetActive(true);
    ShowInterface(false);
    if (!action->IsPlaying()) ReleaseCurUltimateSkillAction();
    return true;
}

void UltimateSkillActionMgr::ReleaseCurUltimateSkillAction() {
    const Ref<UltimateSkillAction> action = std::exchange(_curAction, nullptr);
    if (!action) return;
    action->Release();
    ResourceMgr::Instance()->UnloadUltimateSkillAction(action->GetObject());
    if (const Ref<Camera> camera = Camera::GetMain()) camera->fieldOfView = _curFov;
    ShowInterface(true);
    PauseAllActor(false);
    if (_curStage) _curStage->ResumeBattle();
}

void UltimateSkillActionMgr::PauseAllActor(bool pause) {
    if (!_curStage) return;
    const auto& players = _curStage->GetActorList(ActorType::Player);
    const auto& enemies = _curStage->GetActorList(ActorType::Enemy);
    if (pause && (players.empty() || enemies.empty())) return;
    for (const auto* side : {&players, &enemies})
        for (const Ref<Actor>& unit : *side)
            if (Stands(unit)) unit->eventHandle().OnChangedPause(pause || unit->isPause());
}
