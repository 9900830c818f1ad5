/*
 * Implements the two faces of the start button, a plain one and one that shows and animates the
 * ticket cost. The button shows a face, has Init() fill it, and calls Execute() when the battle
 * starts, then waits aniDelayTime before it goes on. The ticket face takes that time from its
 * animator's first clip, and keeps the animator disabled except from Execute() to the next Init()
 * or Clear(). A change of the daily tickets redraws the cost.
 */
#include "screens/heroes/prepare/EnterBattleUI.h"

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "data/tables/BattleTables.h"
#include "engine/space/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/WidgetAnimator.h"
#include "net/account/AccountMgr.h"
#include "roster/items/MaterialItem.h"
#include "roster/items/MaterialItemMgr.h"
#include "ui/Helper_UI.h"

DESCRIBE_COMPONENT(EnterBattleUIBase, Component, FIELDS(aniDelayTime))
DESCRIBE_COMPONENT(EnterBattleUI_Normal, EnterBattleUIBase, FIELDS())
DESCRIBE_COMPONENT(EnterBattleUI_Ticket, EnterBattleUIBase,
                   FIELDS(costImage, costBGImage, costValueText, sprDailyBattle, sprNoxBattle,
                          sprAdvHardBattle))

void EnterBattleUIBase::OnCreate() {
    AwakeInstance();
    if (!_isChosen) Show(false);
}

void EnterBattleUIBase::Show(bool on) {
    // Set before the activation, so that an OnCreate() which runs because of it finds the face
    // chosen and does not hide it again.
    _isChosen = on;
    GetObject()->SetActive(on);
}

void EnterBattleUI_Ticket::AwakeInstance() {
    AccountMgr::eventChangedDailyTicket.Add(Bind<&EnterBattleUI_Ticket::notifyChangedDailyTicket>(this));
    _animEffect = GetComponent<WidgetAnimator>();
    // Without an animator or a clip, the delay keeps the value the field already has.
    if (_animEffect && !_animEffect->clips.empty()) aniDelayTime = _animEffect->GetFirstClipLength();
    Helper_UI::SetEnabled(_animEffect, false);
}

void EnterBattleUI_Ticket::Init() {
    Helper_UI::SetEnabled(_animEffect, false);
    UpdateCostValueText();
    UpdateCostImage();
}

void EnterBattleUI_Ticket::Clear() {
    Helper_UI::SetEnabled(_animEffect, false);
    AccountMgr::eventChangedDailyTicket.Remove(Bind<&EnterBattleUI_Ticket::notifyChangedDailyTicket>(this));
}

void EnterBattleUI_Ticket::Execute() { Helper_UI::SetEnabled(_animEffect, true); }

void EnterBattleUI_Ticket::notifyChangedDailyTicket(int32_t) {
    UpdateCostImage();
    UpdateCostValueText();
}

void EnterBattleUI_Ticket::UpdateCostImage() {
    const Shared<BattleDataMgr> battle = BattleDataMgr::Instance();
    // The first match wins; a map that is none of these hands both images a null sprite.
    const Ref<Sprite> sprite = battle->isDailyBattleMap()   ? sprDailyBattle
                               : battle->IsNoxMap()         ? sprNoxBattle
                               : battle->isChapterHardMap() ? sprAdvHardBattle
                                                            : nullptr;
    Helper_UI::SetSprite(costImage, sprite);
    Helper_UI::SetSprite(costBGImage, sprite);
}

void EnterBattleUI_Ticket::UpdateCostValueText() {
    if (!costValueText) return;
    const BattleHandle& battle = SelectedBattle();
    int32_t number = 0;
    const auto charge = [&](int32_t cost, int32_t owned) {
        // The cost is written as a loss: 2 tickets needed and 1 owned gives -2 in the disabled
        // colour, while 2 owned gives -2 in white.
        number = -cost;
        costValueText->SetColor(owned < cost ? Color(Helper_UI::GetEnableColor(false)) : Color::white);
    };
    switch (battle.curMapType()) {
        case GDE_MapType::DailyEquipExp:
        case GDE_MapType::DailyTalentPoint:
        case GDE_MapType::DailyGold:
            charge(battle.curMapScript->ReqTicket, AccountMgr::Instance()->dailyTicket());
            break;
        case GDE_MapType::Tower: {
            const auto tickets =
                MaterialItemMgr::Instance()->GetMaterialItemByType(GDE_ItemMaterialType::TicketTower);
            charge(1, tickets ? tickets->_count : 0);
            break;
        }
        case GDE_MapType::Arena: number = 1; break;
        default: break;
    }
    // Zero means nothing to show, so map types without a case above, and a daily map that needs no
    // ticket, hide the text.
    costValueText->SetEnabled(number != 0);
    Helper_UI::WriteGoods(costValueText, number);
}
