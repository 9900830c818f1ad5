#include "lobby/select/AdventrueDifficulty.h"

#include "battle/flow/BattleDataMgr.h"
#include "engine/ui/WidgetAnimator.h"
#include "lobby/select/AdventureDataMgr.h"
#include "lobby/select/MapDataMgr.h"
#include "ui/Helper_UI.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(AdventrueDifficulty, Component, FIELDS(_difficulty, selectObj, selectEffectObj),
                   OPERATIONS(OnClick))

void AdventrueDifficulty::OnEnable() {
    Listen(AdventureDataMgr::eventOpenMapInfo, Bind<&AdventrueDifficulty::OnOpenMapInfo>(this));
}

void AdventrueDifficulty::OnClick() {
    if (UIMgr::Instance()->IsWindowOnItsWay()) return;  // it will show the selected battle
    // Without a change nobody would choose a chapter again, and the listed maps would belong to none.
    if (_difficulty == AdventureDataMgr::Instance()->curDifficultyType()) return;
    BattleDataMgr::Instance()->ResetChapterMapID();
    MapDataMgr::Instance()->ChangeAdventureDifficulty(_difficulty);
}

void AdventrueDifficulty::UpdateDifficulyState() {
    SetActive_Select(_difficulty == AdventureDataMgr::Instance()->curDifficultyType());
}

void AdventrueDifficulty::SetActive_Select(bool on) {
    Helper_UI::SetActive(selectObj, on);
    SetActive_SelectEffect(on);
}

void AdventrueDifficulty::SetActive_SelectEffect(bool on) { Helper_UI::SetActive(selectEffectObj, on); }

void AdventrueDifficulty::PlayAni() {
    if (const Ref<WidgetAnimator> animator = GetComponent<WidgetAnimator>()) animator->SetTrigger("PlayAni");
}
