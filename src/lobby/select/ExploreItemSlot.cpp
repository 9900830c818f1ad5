#include "lobby/select/ExploreItemSlot.h"

#include "core/util/ExtendMath.h"
#include "data/GameDB.h"
#include "data/tables/BattleTables.h"
#include "engine/space/Sprite.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "meta/rewards/RewardGroup.h"
#include "net/account/AccountMgr.h"
#include "net/packets/ServerRecords.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/localize/LocalizeString.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(ExploreItemSlot, Component,
                   FIELDS(_rewardSlotGrup, _mapTitle, _buttonState, _costTxt, _remainedTime, _currentBonusTab,
                          _todayBonusTab, _lockImg, _costTab, bgStateImg, buttonImg, lockSprite, readySprite,
                          surrenderSprite, completeSprite, lockBtnSprite, readyBtnSprite, surrenderBtnSprite,
                          completeBtnSprite),
                   OPERATIONS(OnExploreButton))
DESCRIBE_COMPONENT(ExpeditionSupplySpriteListUI, Component, FIELDS(sprFirstAid, sprStunGrenade, sprFlare))

namespace {

constexpr Color32 lockedColor{130, 130, 130, 255};
constexpr Color32 completeColor{255, 212, 0, 255};

}  // namespace

void ExploreItemSlot::InitSlot(const DataRef<GDS_Explore>& script) {
    if (!script) return;
    _script = script;
    Helper_UI::SetKey(_mapTitle, script->InName);
    _rewardSlotGrup->Init(script);
    for (const Ref<SceneObject>& mark : {_todayBonusTab, _currentBonusTab, _lockImg, _costTab})
        Helper_UI::SetActive(mark, false);

    const Shared<AccountMgr> account = AccountMgr::Instance();
    _isTodayBonus = account->IsBonusExplore(script->ID);
    const Shared<ServerDefExplore> started = account->GetExplore(script->ID);
    if (!started)
        return SetState(account->accountLevel < script->ReqLevel ? ExploreState::Lock : ExploreState::Ready);
    _isCurrentBonus = started->bonus == 1;
    _finishtime = started->finishtime;
    SetState(_finishtime != 0 ? ExploreState::Surrender : ExploreState::Complete);
    UpdateRemainTime();
}

void ExploreItemSlot::SetState(ExploreState state) {
    _curState = state;
    UpdateState();
}

void ExploreItemSlot::UpdateState() {
    Helper_UI::SetColor(_mapTitle, Color::white);
    Helper_UI::SetColor(_remainedTime, Color::white);
    switch (_curState) {
        case ExploreState::None: break;
        case ExploreState::Lock:
            ShowLook(lockSprite, lockBtnSprite, "ui_common_level");
            _buttonState->SetParam({std::to_string(_script->ReqLevel)});
            Helper_UI::SetActive(_lockImg, true);
            Helper_UI::Write(_remainedTime, GetFinishTime(_script->Time * 60));
            Helper_UI::SetColor(_mapTitle, lockedColor);
            break;
        case ExploreState::Ready:
            ShowLook(readySprite, readyBtnSprite, "ui_smithy_material_craft_start");
            Helper_UI::Write(_costTxt, FormatInteger(_script->CostGold, "N0"));
            Helper_UI::Write(_remainedTime, GetFinishTime(_script->Time * 60));
            Helper_UI::SetActive(_todayBonusTab, _isTodayBonus);
            break;
        case ExploreState::Surrender:
            ShowLook(surrenderSprite, surrenderBtnSprite, "ui_pause_btn_giveup");
            Helper_UI::SetActive(_currentBonusTab, _isCurrentBonus);
            break;
        case ExploreState::Complete:
            ShowLook(completeSprite, completeBtnSprite, "ui_mission_complete_task");
            AccountMgr::Instance()->UpdateExplore(_script->ID);
            Helper_UI::SetColor(_mapTitle, completeColor);
            Helper_UI::SetColor(_remainedTime, completeColor);
            Helper_UI::SetKey(_remainedTime, "ui_btn_complete");
            Helper_UI::SetActive(_currentBonusTab, _isCurrentBonus);
            break;
    }
}

void ExploreItemSlot::ShowLook(const Ref<Sprite>& card, const Ref<Sprite>& button,
                               const std::string& buttonKey) {
    bgStateImg->SetSprite(card);
    buttonImg->SetSprite(button);
    Helper_UI::SetKey(_buttonState, buttonKey);
}

void ExploreItemSlot::OnUpdate() { UpdateRemainTime(); }

void ExploreItemSlot::UpdateRemainTime() {
    if (_curState != ExploreState::Surrender) return;
    const std::string remaining = ExtendMath::RemainTime(_finishtime);
    if (remaining.empty())
        SetState(ExploreState::Complete);
    else
        Helper_UI::Write(_remainedTime, Localized("ui_common_time_remain") + "\n" + remaining);
}

std::string ExploreItemSlot::GetFinishTime(int32_t second) {
    const auto digits = [](int32_t value) { return FormatText("{0,2:D2}", value); };
    return Localized("ui_common_time_require") + "\n" +
           Localized("ui_time_hour", {digits(second / 3600), digits(second / 60 % 60), digits(second % 60)});
}

void ExploreItemSlot::OnExploreButton() {
    const Shared<AccountMgr> account = AccountMgr::Instance();
    if (_curState == ExploreState::Lock) {
        Tell("ui_tower_floor_levellimit", {std::to_string(_script->ReqLevel)});
    } else if (_curState != ExploreState::Ready) {
        eventExploreState.Raise(_script ? _script->ID : 0, _curState);
    } else if (account->curExploreSlot() >= account->maxExploreSlot()) {
        Tell(account->maxExploreSlot() < GameDB::MaxExploreSlot ? "ui_msg_explore_max_cost"
                                                                : "ui_msg_explore_max_slot");
    } else {
        account->selectExplore = _script->ID;
        UIMgr::Instance()->OpenHere(SubWindowType::exploreStart);
    }
}

Ref<Sprite> ExpeditionSupplySpriteListUI::GetSprite(GDE_SupplyType type) const {
    switch (type) {
        case GDE_SupplyType::FirstAid: return sprFirstAid;
        case GDE_SupplyType::StunGrenade: return sprStunGrenade;
        case GDE_SupplyType::Flare: return sprFlare;
        default: return nullptr;
    }
}
