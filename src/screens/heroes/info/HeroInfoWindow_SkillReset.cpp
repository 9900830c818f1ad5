/*
 * Drives the question shown before a style's talents are reset: what comes back and what it costs.
 * InitResetWindow fills the texts, sums the refund and then picks one way to pay, a material if
 * the player holds any, otherwise gems through OfferGems. Both ways end in ShowPrice, which sets
 * IsReset, the value that Confirm() hands to whoever asks. The reset itself is not done here, nor
 * is anything spent. Each opening registers an escape handler that closeResetWindow takes off
 * again.
 */
#include "screens/heroes/info/HeroInfoWindow_SkillReset.h"

#include "core/managers/GameMgr.h"
#include "data/GameDB.h"
#include "data/tables/AccountTables.h"
#include "engine/space/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "net/account/CurrencyMgr.h"
#include "roster/display/StandardItemSlot.h"
#include "roster/items/MaterialItem.h"
#include "roster/items/MaterialItemMgr.h"
#include "screens/heroes/info/HeroInfoWindow_SkillSlot.h"
#include "screens/heroes/info/TalentPopUI.h"
#include "screens/heroes/widgets/ActorClassUI.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/localize/LocalizeString.h"

DESCRIBE_COMPONENT(HeroInfoWindow_SkillReset, Component,
                   FIELDS(talentTypoIcon, resetDesc, returnPointDesc, _costCount, _txtButton, TalentTypeText,
                          costType, buttonImg, gemSprite, ableSprite, disAbleSprite, _standardItemSlot,
                          defaultInfo, confirmInfo),
                   OPERATIONS(closeResetWindow))

void HeroInfoWindow_SkillReset::InitResetWindow(const std::string& actorName, GDE_ActorClassType heroClass,
                                                GDE_SkillTalentType style, int32_t curTalentLv,
                                                const Ref<HeroInfoWindow_Skill>& panel) {
    // OfferGems can return without reaching ShowPrice, and then Confirm() would still give the
    // answer of the previous opening.
    IsReset = false;
    _herowin = panel;
    GetObject()->SetActive(true);
    Helper_UI::SetActive(defaultInfo, true);
    Helper_UI::SetActive(confirmInfo, false);
    GameMgr::PushEscapeFunc(Bind<&HeroInfoWindow_SkillReset::closeResetWindow>(this));

    const std::string styleName = Localized(actorName + "_" + EnumText(style));
    Helper_UI::SetKey(resetDesc, "ui_skill_style_reset_desc", {styleName});
    Helper_UI::Write(TalentTypeText, styleName);
    int32_t refund = 0;
    // The bound is exclusive because curTalentLv has not been paid for yet: at 4 the costs of
    // levels 1, 2 and 3 are added, at 1 the loop does not run and the refund is 0.
    for (int32_t level = 1; level < curTalentLv; ++level)
        refund += HeroInfoWindow_SkillSlot::GetReqSkillPoint(style, level);
    Helper_UI::SetKey(returnPointDesc, "ui_skill_style_reset_desc_info1", {std::to_string(refund)});
    if (talentTypoIcon) talentTypoIcon->SetClassImage(heroClass, style, true);

    Helper_UI::SetActive(costType, false);
    const auto material =
        MaterialItemMgr::Instance()->GetMaterialItemByType(GDE_ItemMaterialType::ResetTalent);
    // One piece of material is the whole price, so any count above 0 can pay. The slot below shows
    // how many are held, not the price.
    if (!material || material->_count == 0) return OfferGems();
    ShowPrice(1, true);
    _standardItemSlot->InitRewardItem(GDE_RewardType::Material, material->_script->ID, 0, material->_count,
                                      0);
}

void HeroInfoWindow_SkillReset::OfferGems() {
    const DataRef<GDS_ContentsCost> price =
        GameDB::Instance()->FindContentsCost(GDE_ContentsCostType::ResetTalent, 0);
    if (!price) return;
    const int32_t gems = CurrencyMgr::Instance()->GetCurrency(GDE_PriceType::Gem);
    Helper_UI::SetSprite(costType, gemSprite);
    // Holding exactly the price is enough. With a cost of 100 and 80 gems, IsReset becomes false,
    // the figure turns red and the button takes the purchase text.
    ShowPrice(price->Cost, gems >= price->Cost);
    _standardItemSlot->InitRewardItem(GDE_RewardType::FreeGem, 0, 0, gems, 0);
}

void HeroInfoWindow_SkillReset::ShowPrice(int32_t price, bool canPay) {
    IsReset = canPay;
    Helper_UI::SetKey(_costCount, "ui_common_require_count", {std::to_string(price)});
    Helper_UI::SetColor(_costCount, canPay ? Color::white : Color{1, 0, 0, 1});
    Helper_UI::SetSprite(buttonImg, canPay ? ableSprite : disAbleSprite);
    Helper_UI::SetKey(_txtButton, canPay ? "ui_btn_confirm" : "ui_btn_purchase");
}

void HeroInfoWindow_SkillReset::closeResetWindow() {
    GetObject()->SetActive(false);
    if (_herowin) Helper_UI::SetActive(_herowin->_talentPopUp, false);
    // Must name the same bound method that InitResetWindow pushed.
    GameMgr::PopEscapeFunc(Bind<&HeroInfoWindow_SkillReset::closeResetWindow>(this));
}
