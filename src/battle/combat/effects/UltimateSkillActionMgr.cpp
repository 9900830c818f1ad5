#include "battle/combat/effects/UltimateSkillActionMgr.h"

#include <algorithm>

#include "assets/ResourceMgr.h"
#include "battle/actor/Actor.h"
#include "battle/actor/ActorEventHandle.h"
#include "battle/combat/effects/UltimateSkillAction.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleData_Control.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/states/skills/SkillInfo.h"
#include "core/managers/GameMgr.h"
#include "core/storage/GameOption.h"
#include "data/ProgramSkillScript.h"
#include "data/tables/ActorTables.h"
#include "engine/space/Camera.h"
#include "story/tutorial/TutorialMgr.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(UltimateSkillActionMgr, SingletonComponent<UltimateSkillActionMgr>, FIELDS())

static void ShowInterface(bool show) {
    if (const Ref<Camera> camera = UIMgr::Instance()->uiCamera) camera->GetObject()->SetActive(show);
}

void UltimateSkillActionMgr::OnFireSkill(const Ref<Actor>& owner, const Shared<SkillInfo>& skill) {
    if (IsWorthACutIn(*owner, *skill)) _next = owner;
}

// Never where a lesson may begin, and not again and again: who lets them fight by themselves wants to see the fight.
bool UltimateSkillActionMgr::IsWorthACutIn(Actor& owner, const SkillInfo& skill) {
    const Ref<TutorialMgr> tutorials = TutorialMgr::Instance();
    if (skill.Script->SkillType != GDE_SkillType::Ultimate || !owner.isPlayerType() ||
        owner.actorServerSerial == 0 || !DataStorage::GameOption::LoadSkillDirection() ||
        BattleDataMgr::Instance()->control->isAutoBattle() || tutorials->IsPlayingFirstTutorial() ||
        tutorials->IsPlayingTutorial())
        return false;
    const uint64_t battle = owner.battleStage()->GetSeed();  // the next one may have the same stage
    if (std::exchange(_seenBattle, battle) != battle) _seen.clear();
    if (std::ranges::count(_seen, owner.actorServerSerial) != 0) return false;
    _seen.push_back(owner.actorServerSerial);
    return true;
}

void UltimateSkillActionMgr::OnUpdate() {
    const Ref<Actor> owner = std::exchange(_next, nullptr);
    if (owner && owner->IsPlaying())
        CreateUltimateSkillAction(owner, "cutin_" + owner->actorScript()->Bundle);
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
    _camera = Camera::GetMain();
    if (_camera) {
        _curFov = _camera->fieldOfView;
        _curLayers = std::exchange(_camera->layerMask, 0);  // the field would be drawn for nobody
    }
    action->Init(owner);
    action->GetObject()->SetActive(true);
    ShowInterface(false);
    GameMgr::PushEscapeFunc(Bind<&UltimateSkillActionMgr::ReleaseCurUltimateSkillAction>(this));
    if (!action->IsPlaying()) ReleaseCurUltimateSkillAction();
    return true;
}

void UltimateSkillActionMgr::ReleaseCurUltimateSkillAction() {
    const Ref<UltimateSkillAction> action = std::exchange(_curAction, nullptr);
    if (!action) return;
    GameMgr::PopEscapeFunc(Bind<&UltimateSkillActionMgr::ReleaseCurUltimateSkillAction>(this));
    action->Release();
    ResourceMgr::Instance()->UnloadUltimateSkillAction(action->GetObject());
    if (_camera) {
        _camera->fieldOfView = _curFov;
        _camera->layerMask = _curLayers;
    }
    ShowInterface(true);
    PauseAllActor(false);
}

void UltimateSkillActionMgr::PauseAllActor(bool pause) {
    _pause = pause && _curStage ? _curStage->PauseClock() : nullptr;
}
