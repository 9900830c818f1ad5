/*
 * Sends the player's changes to heroes, talents, gear and teams to the server and applies the
 * replies. A Send method fills a CS_ packet and binds its OnRecv method; local state stays
 * untouched until that reply arrives. The handlers pass errorCode and result through
 * AcceptedReply, and those that concern one hero also look it up, leaving without a change when
 * either is missing. Accepted values go into ActorData and the item managers before the badges,
 * popups, sounds or missions that depend on them.
 */
#include "data/ItemTables.h"
#include "meta/MissionMgr.h"
#include "meta/NoticeMgr.h"
#include "net/QWNetworkMgr.h"
#include "net/account/AccountMgr.h"
#include "net/packets/HeroPackets.h"
#include "net/requests/AcceptedReply.h"
#include "net/requests/PaidTotal.h"
#include "presentation/SoundMgr.h"
#include "presentation/UISoundType.h"
#include "roster/ActorData.h"
#include "roster/ActorDataMgr.h"
#include "roster/EquipItemMgr.h"
#include "roster/JewelItemMgr.h"
#include "roster/MaterialItemMgr.h"
#include "roster/RuneItem.h"
#include "roster/RuneItemMgr.h"
#include "roster/TeamMgr.h"
#include "screens/heroes/HeroInfoWindow.h"
#include "ui/MessageBoxMgr.h"
#include "ui/localize/LocalizeMgr.h"

namespace {

// Widens the serial to the 64-bit key that FindActor takes. The sign is extended: 7 stays 7, but
// -1 becomes 18446744073709551615. The result can be empty, so the handlers test it before use.
Shared<ActorData> FindHero(int32_t heroidx) {
    return ActorDataMgr::Instance()->FindActor(static_cast<uint64_t>(int64_t{heroidx}));
}

// Heroes may have gained or lost the reason for a badge.
void RenewNotice(NoticeType type) {
    // The old badge goes first and the heroes are checked afterwards. In the other order, a badge
    // of this type raised by the check would be removed again at once.
    NoticeMgr::Instance()->RemoveNotice(type, 0);
    ActorDataMgr::Instance()->CheckHeroNotice();
}

}  // namespace

// ---- Requests ----

void QWNetworkMgr::SendHeroTalentLearn(int32_t heroidx, int32_t talent_id, int32_t talent_type) {
    const Shared<CS_HeroTalentLearn> request = MakeShared<CS_HeroTalentLearn>();
    request->heroidx = heroidx;
    request->talent_id = talent_id;
    request->talent_type = talent_type;
    // In client mode the filled packet is simply dropped: nothing is sent, no handler is bound,
    // and the hero stays as it was. Every Send method in this group ends with the same check.
    if (!IsClientMode()) SendRequest(request, Bind<&QWNetworkMgr::OnRecvHeroTalentLearn>(this));
}

void QWNetworkMgr::SendHeroTalentChange(int32_t heroidx, int32_t talent_type) {
    const Shared<CS_HeroTalentChange> request = MakeShared<CS_HeroTalentChange>();
    request->heroidx = heroidx;
    request->talent_type = talent_type;
    if (!IsClientMode()) SendRequest(request, Bind<&QWNetworkMgr::OnRecvHeroTalentChange>(this));
}

void QWNetworkMgr::SendHeroTalentReset(int32_t heroidx, int32_t talent_type) {
    const Shared<CS_HeroTalentReset> request = MakeShared<CS_HeroTalentReset>();
    request->heroidx = heroidx;
    request->talent_type = talent_type;
    if (!IsClientMode()) SendRequest(request, Bind<&QWNetworkMgr::OnRecvHeroTalentReset>(this));
}

void QWNetworkMgr::SendHeroSkillDeck(int32_t heroidx, int32_t talent_type, int32_t skillslot,
                                     int32_t skillid) {
    const Shared<CS_HeroSkillDeck> request = MakeShared<CS_HeroSkillDeck>();
    request->heroidx = heroidx;
    request->talent_type = talent_type;
    request->skillslot = skillslot;
    request->skillid = skillid;
    if (!IsClientMode()) SendRequest(request, Bind<&QWNetworkMgr::OnRecvHeroSkillDeck>(this));
}

void QWNetworkMgr::SendHeroEquipItem(int32_t heroidx, int32_t presetslot, int32_t itemslottype,
                                     uint64_t itemidx) {
    const Shared<CS_HeroItemEquipPreset> request = MakeShared<CS_HeroItemEquipPreset>();
    request->heroidx = heroidx;
    request->presetslot = presetslot;
    request->itemslottype = itemslottype;
    request->itemidx = itemidx;
    if (!IsClientMode()) SendRequest(request, Bind<&QWNetworkMgr::OnRecvHeroEquipItem>(this));
}

void QWNetworkMgr::SendHeroJewelEquip(uint64_t itemidx, int32_t jewelslot, uint64_t jewelidx) {
    const Shared<CS_HeroJewelEquip> request = MakeShared<CS_HeroJewelEquip>();
    request->itemidx = itemidx;
    request->jewelslot = jewelslot;
    request->jewelidx = jewelidx;
    if (!IsClientMode()) SendRequest(request, Bind<&QWNetworkMgr::OnRecvHeroJewelEquip>(this));
}

void QWNetworkMgr::SendHeroRuneEquip(int32_t heroidx, int32_t talent_type, int32_t runeslot,
                                     uint64_t runeidx) {
    const Shared<CS_HeroRuneEquipPreset> request = MakeShared<CS_HeroRuneEquipPreset>();
    request->heroidx = heroidx;
    request->talent_type = talent_type;
    request->runeslot = runeslot;
    request->runeidx = runeidx;
    if (!IsClientMode()) SendRequest(request, Bind<&QWNetworkMgr::OnRecvHeroRuneEquip>(this));
}

void QWNetworkMgr::SendHeroHelmetOff(int32_t heroidx, int32_t presetslot, bool show) {
    const Shared<CS_HeroHelmetOff> request = MakeShared<CS_HeroHelmetOff>();
    request->heroidx = heroidx;
    request->presetslot = presetslot;
    // The packet stores the opposite of the argument: show = true sends 0 and show = false sends
    // 1. OnRecvHeroHelmetOff turns it back by testing for 0, so both places must change together.
    request->helmetoff = show ? 0 : 1;
    if (!IsClientMode()) SendRequest(request, Bind<&QWNetworkMgr::OnRecvHeroHelmetOff>(this));
}

void QWNetworkMgr::SendHeroTeam(GDE_MapType mapType, int32_t slot, int32_t heroidx1, int32_t heroidx2,
                                int32_t heroidx3) {
    const Shared<CS_HeroTeam> request = MakeShared<CS_HeroTeam>();
    request->mapType = mapType;
    request->slot = slot;
    // Three separate serials, not a list, so the order of the arguments is the order of the heroes
    // in the packet.
    request->heroidx_1 = heroidx1;
    request->heroidx_2 = heroidx2;
    request->heroidx_3 = heroidx3;
    if (!IsClientMode()) SendRequest(request, Bind<&QWNetworkMgr::OnRecvHeroTeam>(this));
}

void QWNetworkMgr::SendTeamLeaderUpdate(int32_t presetslot, int32_t leaderslot) {
    const Shared<CS_TeamLeaderUpdate> request = MakeShared<CS_TeamLeaderUpdate>();
    request->presetslot = presetslot;
    request->leaderslot = leaderslot;
    if (!IsClientMode()) SendRequest(request, Bind<&QWNetworkMgr::OnRecvTeamLeaderUpdate>(this));
}

// ---- Talents and skills ----

void QWNetworkMgr::OnRecvHeroTalentLearn(int32_t errorCode, std::string, std::string, std::string result) {
    const Shared<SC_HeroTalentLearn> reply = AcceptedReply<SC_HeroTalentLearn>(errorCode, result);
    // The reply is tested before its heroidx is read, so a refused request and an unknown hero
    // both end at the next line. The other handlers for a single hero use the same pattern.
    const Shared<ActorData> hero = reply ? FindHero(reply->heroidx) : nullptr;
    if (!hero) return;
    // The remaining points are taken from the reply, not counted down locally, so the client
    // cannot drift from the server. Points and talents must both be in place before the badge
    // check below looks at the heroes.
    hero->SetTalent_point(reply->talent_point);
    hero->LoadTalentFromServer(reply->talent_list, true);
    RenewNotice(NoticeType::CanLearnSkill);
    MessageBoxMgr::Instance()->ShowLearnSkillPopUp(reply->talent_id, hero);
    SoundMgr::Instance()->PlayUISound(UISoundType::Btn_Skill_LevelUp);

    const Ref<MissionMgr> missions = MissionMgr::Instance();
    // The missions are told last because the levels passed to them are read from the hero, and
    // only after LoadTalentFromServer do those include the talent just learned. One call reports
    // the level of the hero's current talent type, the other the total.
    missions->OnLearnSkill(hero->actorID());
    missions->OnChangeTalentLevel(hero->actorID(), hero->talent_type,
                                  hero->GetTalentLevel(hero->talent_type));
    missions->OnChangeTotalTalentLevel(hero->actorID(), hero->GetTalentTotalLevel());
}

void QWNetworkMgr::OnRecvHeroTalentChange(int32_t errorCode, std::string, std::string, std::string result) {
    const Shared<SC_HeroTalentChange> reply = AcceptedReply<SC_HeroTalentChange>(errorCode, result);
    const Shared<ActorData> hero = reply ? FindHero(reply->heroidx) : nullptr;
    if (!hero) return;
    // The type is stored first because the next line reads it back to choose the preset.
    // ChangePresetSlot is then given the slot the hero already has, which runs the slot change
    // again under the new talent type without moving to another slot.
    hero->talent_type = static_cast<GDE_SkillTalentType>(reply->talent_type);
    hero->ChangeTalentPreset(hero->talent_type);
    hero->ChangePresetSlot(hero->presetSlot);
    RenewNotice(NoticeType::CanLearnSkill);
}

void QWNetworkMgr::OnRecvHeroTalentReset(int32_t errorCode, std::string, std::string, std::string result) {
    const Shared<SC_HeroTalentReset> reply = AcceptedReply<SC_HeroTalentReset>(errorCode, result);
    const Shared<ActorData> hero = reply ? FindHero(reply->heroidx) : nullptr;
    if (!hero) return;
    hero->talent_type = static_cast<GDE_SkillTalentType>(reply->talent_type);
    hero->SetTalent_point(reply->talent_point);
    hero->LoadTalentFromServer(reply->talent_list, true);
    // The preset from the reply is loaded before ChangeTalentPreset switches to it. Swapped, the
    // switch would work with the preset from before the reset.
    hero->LoadTalentPresetFromServer(hero->talent_type, reply->talent_preset);
    hero->ChangeTalentPreset(hero->talent_type);
    // The list may be absent when the reset freed no rune. For each entry the hero's slot is set
    // to 0, meaning no rune, and the rune itself is marked as not equipped. An entry with slot 2
    // and runeidx 50 therefore empties slot 2 and releases rune 50. If RuneItemMgr does not know
    // the rune, the slot is still emptied.
    if (reply->runelist) {
        for (const Shared<ServerDefTalentResetRune>& freed : *reply->runelist) {
            hero->ChageRuneInfo(hero->talent_type, freed->slot, 0, reply->heroidx);
            if (const Shared<RuneItem> rune = RuneItemMgr::Instance()->GetRuneItem(freed->runeidx))
                rune->IsEquipped = false;
        }
    }
    // Material count and currency value are handed on just as the reply gives them; no cost is
    // worked out here.
    MaterialItemMgr::Instance()->UpdateItemCount(reply->item_idx, reply->item_count);
    TakePaidTotal(reply->pricetype, reply->value);
    ActorDataMgr::Instance()->SetSelectedActorData(hero);
    SoundMgr::Instance()->PlayUISound(UISoundType::Use_Skill_Item);
}

void QWNetworkMgr::OnRecvHeroSkillDeck(int32_t errorCode, std::string, std::string, std::string result) {
    const Shared<SC_HeroSkillDeck> reply = AcceptedReply<SC_HeroSkillDeck>(errorCode, result);
    const Shared<ActorData> hero = reply ? FindHero(reply->heroidx) : nullptr;
    if (!hero) return;
    // A hero without a preset for this talent type skips this block, and the rune changes below
    // still run. runeidx4 is cleared before them, so a rune that they place is not wiped again by
    // this line.
    if (const auto preset = hero->GetTalentPreset(static_cast<GDE_SkillTalentType>(reply->talent_type))) {
        preset->ultimate_skill = reply->skillid;
        preset->runeidx4 = 0;
    }
    // The target slot is filled first, then the source is settled. With skillslot 4,
    // rune_source_slot 2 and rune_source_idx 0, slot 4 receives rune_target_idx and slot 2 is set
    // to 0; a nonzero rune_source_idx would land in slot 2, making it a swap. With both slots
    // equal to 4 and a nonzero rune_source_idx, that rune's _heroidx becomes rune_target_heroidx
    // instead. A rune_source_slot of 0 leaves the source side alone.
    hero->ChageRuneInfo(hero->talent_type, reply->skillslot, reply->rune_target_idx, reply->heroidx);
    // The rune came from another slot of this hero, or from another hero.
    if (reply->rune_source_slot > 0 && reply->rune_source_slot != reply->skillslot)
        hero->ChageRuneInfo(hero->talent_type, reply->rune_source_slot, reply->rune_source_idx,
                            reply->heroidx);
    else if (reply->rune_source_slot > 0 && reply->rune_source_idx != 0)
        if (const Shared<RuneItem> rune = RuneItemMgr::Instance()->GetRuneItem(reply->rune_source_idx))
            rune->_heroidx = reply->rune_target_heroidx;
    // Runs after all slot changes so that the preset is applied with the new skill and runes. The
    // window is refreshed after that, and only if one is set.
    hero->ChangeTalentPreset(hero->talent_type);
    if (const Ref<HeroInfoWindow>& window = ActorDataMgr::Instance()->actorInfoWindow) window->Refresh();
}

// ---- Equipment, jewels and runes ----

void QWNetworkMgr::OnRecvHeroEquipItem(int32_t errorCode, std::string, std::string, std::string result) {
    const Shared<SC_HeroItemEquipPreset> reply = AcceptedReply<SC_HeroItemEquipPreset>(errorCode, result);
    const Shared<ActorData> hero = reply ? FindHero(reply->heroidx) : nullptr;
    if (!hero) return;
    // The whole change goes over in one call, with preitemidx and newheroidx beside the new item,
    // so ActorData can settle both sides of an exchange together.
    hero->UpdatePresetEquipItemFromServer(reply->presetslot,
                                          static_cast<GDE_ItemSlotType>(reply->itemslottype), reply->itemidx,
                                          reply->preitemidx, reply->newheroidx);
}

void QWNetworkMgr::OnRecvHeroJewelEquip(int32_t errorCode, std::string, std::string, std::string result) {
    const Shared<SC_HeroJewelEquip> reply = AcceptedReply<SC_HeroJewelEquip>(errorCode, result);
    if (!reply) return;
    // No hero is looked up, because the jewel belongs to the item. The jewel is set before
    // OnChangeItemData announces the item, so whoever reacts reads the new state. The jewel stack
    // then takes its count from the reply.
    EquipItemMgr::Instance()->EquipJewel(reply->itemidx, reply->jewelslot, reply->jewelid);
    EquipItemMgr::Instance()->OnChangeItemData(reply->itemidx);
    JewelItemMgr::Instance()->EquipJewel(reply->jewelidx, reply->jewelcount);
    MissionMgr::Instance()->OnEquipJewel();
}

void QWNetworkMgr::OnRecvHeroRuneEquip(int32_t errorCode, std::string, std::string, std::string result) {
    const Shared<SC_HeroRuneEquipPreset> reply = AcceptedReply<SC_HeroRuneEquipPreset>(errorCode, result);
    const Shared<ActorData> hero = reply ? FindHero(reply->heroidx) : nullptr;
    if (!hero) return;
    // The talent type comes from the reply, not from the hero, so a late answer still reaches the
    // preset it was sent for even if the player has switched type meanwhile.
    hero->ChageRuneInfo(static_cast<GDE_SkillTalentType>(reply->talent_type), reply->runeslot, reply->runeidx,
                        reply->heroidx);

    const Shared<RuneItemMgr> runes = RuneItemMgr::Instance();
    // The rune that was taken out gets its _heroidx from the reply and loses its equipped mark.
    // When unequipruneidx matches no rune, as when the slot was empty, this step is skipped.
    if (const Shared<RuneItem> old = runes->GetRuneItem(reply->unequipruneidx)) {
        old->_heroidx = reply->unequipruneheroidx;
        old->IsEquipped = false;
    }
    const Ref<LocalizeMgr> texts = LocalizeMgr::Instance();
    // Three cases: a known rune loses its new mark and is announced by name, runeidx 0 announces
    // that the slot was emptied, and a nonzero serial that RuneItemMgr does not know shows no
    // message. InName is a text key, so it is localized first and then placed into the outer text.
    if (const Shared<RuneItem> rune = runes->GetRuneItem(reply->runeidx)) {
        rune->isNew = false;
        MessageBoxMgr::Instance()->ShowPopup_SystemMsg(
            texts->GetLocalizeStr("ui_msg_equip_rune", {texts->GetLocalizeStr(rune->_script->InName)}));
    } else if (reply->runeidx == 0) {
        MessageBoxMgr::Instance()->ShowPopup_SystemMsg(texts->GetLocalizeStr("ui_msg_unequip_rune"));
    }
    NoticeMgr::Instance()->RemoveNotice(NoticeType::CanEquipRune, 0);
}

void QWNetworkMgr::OnRecvHeroHelmetOff(int32_t errorCode, std::string, std::string, std::string result) {
    const Shared<SC_HelmetOff> reply = AcceptedReply<SC_HelmetOff>(errorCode, result);
    const Shared<ActorData> hero = reply ? ActorDataMgr::Instance()->FindActor(reply->heroidx) : nullptr;
    // The flag is turned back here: helmetoff 0 shows the helmet, any other value hides it.
    if (hero) hero->SetShowHelmet(reply->presetslot, reply->helmetoff == 0);
}

// ---- Teams ----

void QWNetworkMgr::OnRecvHeroTeam(int32_t errorCode, std::string, std::string, std::string result) {
    // Called only for its side effect: a refusal shows its message through ErrorMsg. The returned
    // reply is dropped, so an accepted team changes nothing here.
    AcceptedReply<SC_HeroTeam>(errorCode, result);
}

void QWNetworkMgr::OnRecvTeamLeaderUpdate(int32_t errorCode, std::string, std::string, std::string result) {
    const Shared<SC_TeamLeaderUpdate> reply = AcceptedReply<SC_TeamLeaderUpdate>(errorCode, result);
    if (!reply) return;
    // SetNewLeader takes the leader slot first and the preset second, the reverse of
    // SendTeamLeaderUpdate. Both are integers, so the compiler would not notice a swap.
    AccountMgr::Instance()->partyPresetSlot = reply->presetslot;
    TeamMgr::Instance()->SetNewLeader(reply->leaderslot, reply->presetslot);
}
