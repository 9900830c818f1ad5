#include "battle/hud/subWindowHideUI.h"

#include "battle/actor/Actor.h"
#include "battle/actor/ActorModel.h"
#include "battle/actor/ActorModelController.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/hud/BattleUI.h"
#include "engine/ui/Text.h"
#include "lobby/select/MapAddInfo.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(subWindowHideUI, SubWindow, FIELDS(_stageDifficult, regionNameText),
                   OPERATIONS(HideUI, PlayBattle))

Routine subWindowHideUI::OnProcess_Open() {
    UIMgr::Instance()->HideUI(true);
    TargetEffectHide(false);
    InitRegionName();
    InitStageDifficult();
    co_await NextFrame();
}

Routine subWindowHideUI::OnProcess_Close() {
    UIMgr::Instance()->HideUI(false);
    TargetEffectHide(true);
    co_await NextFrame();
}

void subWindowHideUI::HideUI() { UIMgr::Instance()->CloseRemoveSubWindow(SubWindowType::hideUI); }

void subWindowHideUI::PlayBattle() {
    HideUI();
    UIMgr::Instance()->CloseOpenSubWindow(nullptr, true);
    UIMgr::Instance()->CloseOpenWindow(nullptr, true, false);
}

void subWindowHideUI::TargetEffectHide(bool isOn) {
    const Ref<BattleStage> stage = BattleDataMgr::Instance()->curBattleStage;
    if (!stage) return;
    for (const ActorType side : {ActorType::Player, ActorType::Enemy})
        for (const Ref<Actor>& unit : stage->GetActorList(side))
            if (const Ref<ActorModelController> model = unit ? unit->actorModel().modelController() : nullptr)
                model->SetActorPositionColorAlpha(isOn ? 1 : 0);
}

void subWindowHideUI::SetRegionName(const std::string& name) { Helper_UI::SetText(regionNameText, name); }
void subWindowHideUI::InitRegionName() { SetRegionName(BattleUI::GetRegionName()); }

void subWindowHideUI::InitStageDifficult() {
    if (!_stageDifficult) return;
    const auto show = [&](const std::string& key, const Color& color) {
        _stageDifficult->SetText(Localized(key));
        _stageDifficult->SetColor(color);
    };
    const GDE_MapType type = BattleDataMgr::Instance()->selectedMapType();
    if (type == GDE_MapType::Adventure)
        return show("ui_difficulty_normal", MapAddInfo::DifficultyColor_Normal);
    if (type == GDE_MapType::AdventureHard)
        return show("ui_difficulty_hard", MapAddInfo::DifficultyColor_Hard);
    _stageDifficult->SetText("");
    if (type == GDE_MapType::Tower || BattleDataMgr::Instance()->isDailyBattleMap())
        _stageDifficult->SetColor(Color::white);
}
