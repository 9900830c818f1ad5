#include "roster/heroes/ActorDataMgr.h"

#include <algorithm>

#include "battle/actor/Helper_Actor.h"
#include "data/GameDB.h"
#include "data/tables/ActorTables.h"
#include "engine/text/Format.h"
#include "meta/rewards/AutoPopupMgr.h"
#include "net/ActionCode.h"
#include "net/ErrorCode.h"
#include "net/account/AccountMgr.h"
#include "net/account/CurrencyMgr.h"
#include "roster/heroes/ActorData.h"
#include "store/shop/ShopMgr.h"
#include "ui/Localized.h"
#include "ui/boxes/Helper_MsgBox.h"
#include "ui/boxes/MessageBoxMgr.h"
#include "ui/windows/UIMgr.h"

// The server knows no request for promoting, combining or selling heroes: these operations keep the books and
// check, but send nothing.

namespace {

template <class T> bool Has(const std::vector<T>& list, const T& value) {
    return std::ranges::find(list, value) != list.end();
}

template <class T> void AddOnce(std::vector<T>& list, const T& value) {
    if (!Has(list, value)) list.push_back(value);
}

void SetMode(bool& mode, bool value, StaticEvent<bool>& changed) {
    if (std::exchange(mode, value) != value) changed.Raise(value);
}

void Refuse(ActionCode::Actor action, ErrorCode::Actor error, const std::string& why) {
    Helper_MsgBox::ShowError(action, error);
    UIMgr::LogError(why);
}

}  // namespace

// ---- Bundles ----

int32_t ActorDataMgr::GetBundleID(int32_t actorId) const {
    return static_cast<int32_t>(static_cast<float>(actorId) * 0.1f);
}

void ActorDataMgr::AddOwnsBundle(int32_t actorId) { AddOnce(_ownsBundleIDList, GetBundleID(actorId)); }

bool ActorDataMgr::IsSameBundle(int32_t actorId) const {
    return Has(_ownsBundleIDList, GetBundleID(actorId));
}

void ActorDataMgr::InitBundleActorData() {
    if (!_bundleActorDic.empty()) return;
    std::vector<int32_t> ids;
    GameDB::Instance()->GetAllActorIDs(ids);
    for (const int32_t id : ids) {
        const int32_t bundle = Helper_Actor::GetBundleID(id);
        DataRows<GDS_Actor> rows;
        if (!_bundleActorDic.contains(bundle) && GameDB::Instance()->FindActorBundleList(bundle, rows))
            _bundleActorDic[bundle] = rows;
    }
}

DataRows<GDS_Actor> ActorDataMgr::GetBundleActorList(int32_t actorId) const {
    const auto found = _bundleActorDic.find(GetBundleID(actorId));
    return found == _bundleActorDic.end() ? DataRows<GDS_Actor>() : found->second;
}

DataRef<GDS_Actor> ActorDataMgr::GetMaxGradeActorScript(int32_t actorId) const {
    const DataRows<GDS_Actor> rows = GetBundleActorList(actorId);
    return rows.empty() ? nullptr : rows.back();
}

bool ActorDataMgr::IsGradeMaxLevel(const Hero&) const {
    return AccountMgr::Instance()->accountLevel == GameDB::ActorMaxLevel;
}

bool ActorDataMgr::IsFirstMaxLevel(int32_t level, int32_t bundleId) const {
    return level == GameDB::ActorMaxLevel && !Has(_firstMaxLevelBundleIDList, bundleId);
}

bool ActorDataMgr::IsFirstMaxLevel(int32_t bundleId) const {
    return !_firstMaxLevelBundleIDList.empty() && !Has(_firstMaxLevelBundleIDList, bundleId);
}

// ---- Modes ----

void ActorDataMgr::SetIsSellHeroMode(bool value) { SetMode(_isSellHeroMode, value, eventChangedSellMode); }

void ActorDataMgr::SetIsGrowupMode(bool value) {
    SetMode(_isGrowupMode, value, eventChangedGrowupMode);
    ClearIngredientDataList();
}

void ActorDataMgr::SetIsPromotionMode(bool value) {
    SetMode(_isPromotionMode, value, eventChangedPromotionMode);
    ClearIngredientDataList();
}

void ActorDataMgr::SetIsWideActorListMode(bool value) {
    SetMode(_isWideActorListMode, value, eventChangedWideActorListMode);
}

void ActorDataMgr::SetIsOpenRuneInven(bool value) { SetMode(_isOpenRuneInven, value, eventOpenRuneInven); }

void ActorDataMgr::AddAlignClass(GDE_ActorClass type) { AddOnce(alignClassList, type); }

bool ActorDataMgr::IsAlignClass(GDE_ActorClass type) const { return Has(alignClassList, type); }

void ActorDataMgr::AddAlignElement(GDE_ActorElement type) { AddOnce(alignElementList, type); }

bool ActorDataMgr::IsAlignElement(GDE_ActorElement type) const { return Has(alignElementList, type); }

// ---- Heroes as material ----

bool ActorDataMgr::IsIngredient(const Hero& hero) const { return Has(_ingredientDataList, hero); }

void ActorDataMgr::AddIngredient(const Hero& hero) {
    if (!hero) return;
    _ingredientDataList.push_back(hero);
    eventChangedIngredientList.Raise();
}

void ActorDataMgr::RemoveIngredientActorData(const Hero& hero) {
    if (!IsIngredient(hero)) return;
    _ingredientDataList.erase(std::ranges::find(_ingredientDataList, hero));
    eventChangedIngredientList.Raise();
}

void ActorDataMgr::MsgNotify_IngredientMaxLevel(bool answer) {
    if (answer) AddIngredient(_IngredientActorData);
}

bool ActorDataMgr::IsIngredientResetAwaken() const {
    return std::ranges::any_of(_ingredientDataList,
                               [](const Hero& hero) { return hero->actorScript() != nullptr; });
}

bool ActorDataMgr::FindIngredientSerialList(std::vector<uint64_t>& serials) const {
    serials.clear();
    for (const Hero& hero : _ingredientDataList) serials.push_back(hero->actorSerialID());
    return !serials.empty();
}

void ActorDataMgr::ClearIngredientDataList() {
    _ingredientDataList.clear();
    _aniStartCount = _aniEndCount = 0;
}

void ActorDataMgr::SetEventAniStartIngredient(float length) {
    eventAniStartIngredient.Raise(_aniStartCount++, length);
}

void ActorDataMgr::SetEventAniEndIngredient() {
    if (++_aniEndCount == GetIngredientCount()) eventAniAllEndIngredient.Raise();
}

// ---- Sale, combination and promotion ----

bool ActorDataMgr::FindHeroSellCheckData(Hero& hero, int32_t& price) const {
    price = 0;
    hero = nullptr;
    for (const uint64_t serial : sellSerialIDList) {
        const Hero found = FindActor(serial);
        if (found && found == _profileActorData) return false;
        if (!hero) hero = found;
    }
    return hero != nullptr;
}

void ActorDataMgr::DoHeroSell(int32_t goldGained, const std::vector<uint64_t>& removed) {
    CurrencyMgr::Instance()->Increase(GDE_PriceType::Gold, goldGained);
    eventSellHero.Raise(removed);
}

void ActorDataMgr::TryCombineActor(const Hero& hero, int32_t, int32_t useGold) {
    using enum ErrorCode::Actor;
    constexpr auto action = ActionCode::Actor::Combine;
    if (!CurrencyMgr::Instance()->HasCurrency(GDE_PriceType::Gold, useGold)) {
        MessageBoxMgr::Instance()->ShowMessage_Default(
            Bind<&ActorDataMgr::OnGoldBuyShop>(Instance()), Localized("ui_shop_leack_gold"),
            Localized("account_err__not_enough_gold"), MessageButtonType::OK_CANCEL, true, {},
            {.ok = "ui_shop_btn_buy_confirm_gold"});
        return;
    }
    if (!hero) return Refuse(action, invalid_actor_data, "TryCombineActor() ActorData is null!");
    std::vector<uint64_t> material;
    if (!FindIngredientSerialList(material))
        return Refuse(action, empty_consume_actors, "TryCombineActor() no selected consume actor");
    if (Helper_Actor::HasTeamMemberInConsumeActorList(material))
        return Refuse(action, team_member_in_consume_list, "TryCombineActor() team member in consume list!");
    SetHeroBeforInfo(hero);
}

void ActorDataMgr::TryPromoteActor(const Hero& hero) {
    using enum ErrorCode::Actor;
    constexpr auto action = ActionCode::Actor::Promote;
    if (!hero) return Refuse(action, invalid_actor_data, "TryPromoteActor() ActorData is null");
    std::vector<uint64_t> material;
    if (!FindIngredientSerialList(material))
        return Refuse(
            action, invalid_serial_list,
            FormatText("TryPromoteActor() try not enough consume heros! actor_id: {0}", hero->actorID()));
    if (Has(material, hero->actorSerialID()))
        return Refuse(action, invalid_promote_consumes,
                      FormatText("TryPromoteActor() exist promote hero in consume list! actor_id: {0}",
                                 hero->actorID()));
    if (_profileActorData && Has(material, _profileActorData->actorSerialID()))
        return Refuse(action, try_profile_hero_in_comsume,
                      FormatText("TryPromoteActor() try consume profile hero! actor_id: {0}",
                                 _profileActorData->actorSerialID()));
    SetHeroBeforInfo(hero);
}

void ActorDataMgr::DoPromoteActor(uint64_t serial, int32_t actorId, int32_t goldUsed,
                                  const std::vector<uint64_t>& used, int32_t leaderSkill) {
    CurrencyMgr::Instance()->Decrease(GDE_PriceType::Gold, goldUsed);
    for (const uint64_t material : used) DoRemoveActor(material);
    const Hero hero = FindActor(serial);
    if (!hero) {
        Helper_MsgBox::ShowError(ActionCode::Actor::Promote, ErrorCode::Actor::invalid_actor_data);
        return;
    }
    const DataRef<GDS_Actor> row = GameDB::Instance()->FindActor(actorId);
    if (!row)
        return Refuse(ActionCode::Actor::Promote, ErrorCode::Actor::not_found_script,
                      FormatText("DoPromoteActor() not found ActorScript. actor_id: {0}", actorId));
    AutoPopupMgr::Instance()->ClearAutoPopupList(true);
    if (leaderSkill > 0) hero->SetLeaderSkill(leaderSkill);
    hero->ChangeActorGrade(row, hero->leaderSkill());
    eventPromoteActorData.Raise(hero);
}

void ActorDataMgr::SetHeroBeforInfo(const Hero& hero) {
    _heroBeforInfo = hero ? HeroBeforInfo{hero->actorLevel(), hero->combatPower()} : HeroBeforInfo{};
}

void ActorDataMgr::SetGrowupState(const Hero& hero, int32_t, int32_t) {
    if (hero && hero->actorScript()) AutoPopupMgr::Instance()->ClearAutoPopupList(true);
}

void ActorDataMgr::OnGoldBuyShop(bool answer) {
    if (answer) ShopMgr::Instance()->OpenShop(GDE_ShopCategoryType::Gem);
}

void ActorDataMgr::MessageBox_Default(const std::string& titleKey, const std::string& textKey) {
    Helper_MsgBox::LocalizeDefault({}, titleKey, textKey);
}
