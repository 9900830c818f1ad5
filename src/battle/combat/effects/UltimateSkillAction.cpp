#include "battle/combat/effects/UltimateSkillAction.h"

#include "assets/ResourceMgr.h"
#include "battle/actor/Actor.h"
#include "battle/actor/ActorEquipItem.h"
#include "battle/actor/ActorModelController.h"
#include "battle/combat/effects/UltimateSkillActionMgr.h"
#include "data/tables/ActorTables.h"
#include "engine/Time.h"
#include "engine/space/AnimationPlayer.h"

DESCRIBE_COMPONENT(UltimateSkillAction, Component, FIELDS())

void UltimateSkillAction::Init(const Ref<Actor>& owner) {
    Release();
    if (!_director) _director = GetComponent<AnimationPlayer>();
    if (!modelController) modelController = GetObject()->GetComponentInChildren<ActorModelController>(true);
    _EquipItem = ActorEquipItem::Create(owner);
    if (modelController) {
        _EquipItem->EquipItemModels(modelController->GetObject(), owner->actorScript()->ActorClassType,
                                    owner->actorServerSerial);
        _EquipItem->InitMaterials();
        modelController->SetAsPlayerModel(true, _EquipItem);
    }
    if (!_director) return;
    _director->SetSteppedByOwner(true);  // the game's clock stands still
    _director->Stop();
    _director->Play();
    _director->Advance(0);
}

void UltimateSkillAction::Release() {
    if (const Shared<ActorEquipItem> equipment = std::exchange(_EquipItem, nullptr))
        equipment->ReleaseItemModels();
    ResourceMgr::Instance()->UnloadActorModel(modelController);  // it is no pool's, and stays
}

bool UltimateSkillAction::IsPlaying() const { return _director && _director->IsPlaying(); }

void UltimateSkillAction::OnUpdate() {
    if (!_EquipItem) return;
    if (_director) _director->Advance(Time::UnscaledDeltaTime());
    if (!IsPlaying()) UltimateSkillActionMgr::Instance()->ReleaseCurUltimateSkillAction();
}

// A change of scene takes it back while it plays, and the interface must not stay hidden.
void UltimateSkillAction::OnDisable() {
    if (_EquipItem && !UltimateSkillActionMgr::IsQuitting())
        UltimateSkillActionMgr::Instance()->ReleaseCurUltimateSkillAction();
}
