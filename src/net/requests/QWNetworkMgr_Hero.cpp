#include "data/GameDB.h"
#include "data/ProgramSkillScript.h"
#include "data/tables/ActorTables.h"
#include "data/tables/ItemTables.h"
#include "meta/missions/MissionMgr.h"
#include "net/account/AccountMgr.h"
#include "net/packets/HeroPackets.h"
#include "net/requests/Send.h"
#include "net/requests/PaidTotal.h"
#include "presentation/sound/SoundMgr.h"
#include "presentation/sound/UISoundType.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "roster/heroes/HeroIndex.h"
#include "roster/items/EquipItemMgr.h"
#include "roster/items/JewelItemMgr.h"
#include "roster/items/MaterialItemMgr.h"
#include "roster/items/RuneItem.h"
#include "roster/items/RuneItemMgr.h"
#include "roster/heroes/TeamMgr.h"
#include "screens/heroes/info/HeroInfoWindow.h"
#include "ui/Localized.h"
#include "ui/boxes/MessageBoxMgr.h"

namespace {

Shared<ActorData> FindHero(int32_t heroidx) { return ActorDataMgr::Instance()->FindActor(SerialOf(heroidx)); }

// A skill that is pushed out of the deck takes its rune along. The server does the same, and does not tell.
// He follows that style afterwards.
void RenewSkills(ActorData& hero, GDE_SkillTalentType style) {
    hero.talent_type = style;
    hero.ChangeTalentPreset(style);
    const std::array<Shared<RuneItem>, 4> runes = hero.rune_item_list();
    for (size_t place = 0; place < runes.size(); ++place) {
        const DataRef<ProgramSkillScript> skill = hero.skill_deck_array()[place];
        if (runes[place] && skill && runes[place]->_script->EquipSkillID != skill->ID)
            hero.ChageRuneInfo(style, static_cast<int32_t>(place) + 1, 0);
    }
}

}  // namespace

// ---- Requests ----

void QWNetworkMgr::SendHeroTalentLearn(int32_t heroidx, int32_t talent_id, int32_t talent_type) {
    Send<&QWNetworkMgr::OnRecvHeroTalentLearn>(
        CS_HeroTalentLearn{.heroidx = heroidx, .talent_id = talent_id, .talent_type = talent_type});
}

void QWNetworkMgr::SendHeroTalentChange(int32_t heroidx, int32_t talent_type) {
    Send<&QWNetworkMgr::OnRecvHeroTalentChange>(
        CS_HeroTalentChange{.heroidx = heroidx, .talent_type = talent_type});
}

void QWNetworkMgr::SendHeroTalentReset(int32_t heroidx, int32_t talent_type) {
    Send<&QWNetworkMgr::OnRecvHeroTalentReset>(
        CS_HeroTalentReset{.heroidx = heroidx, .talent_type = talent_type});
}

void QWNetworkMgr::SendHeroSkillDeck(int32_t heroidx, int32_t talent_type, int32_t skillslot,
                                     int32_t skillid) {
    Send<&QWNetworkMgr::OnRecvHeroSkillDeck>(CS_HeroSkillDeck{
        .heroidx = heroidx, .talent_type = talent_type, .skillslot = skillslot, .skillid = skillid});
}

void QWNetworkMgr::SendHeroEquipItem(int32_t heroidx, int32_t presetslot, int32_t itemslottype,
                                     uint64_t itemidx) {
    Send<&QWNetworkMgr::OnRecvHeroEquipItem>(CS_HeroItemEquipPreset{
        .heroidx = heroidx, .presetslot = presetslot, .itemslottype = itemslottype, .itemidx = itemidx});
}

void QWNetworkMgr::SendHeroJewelEquip(uint64_t itemidx, int32_t jewelslot, uint64_t jewelidx) {
    Send<&QWNetworkMgr::OnRecvHeroJewelEquip>(
        CS_HeroJewelEquip{.itemidx = itemidx, .jewelslot = jewelslot, .jewelidx = jewelidx});
}

void QWNetworkMgr::SendHeroRuneEquip(int32_t heroidx, int32_t talent_type, int32_t runeslot,
                                     uint64_t runeidx) {
    Send<&QWNetworkMgr::OnRecvHeroRuneEquip>(CS_HeroRuneEquipPreset{
        .heroidx = heroidx, .talent_type = talent_type, .runeslot = runeslot, .runeidx = runeidx});
}

void QWNetworkMgr::SendHeroHelmetOff(int32_t heroidx, int32_t presetslot, bool show) {
    Send<&QWNetworkMgr::OnRecvHeroHelmetOff>(
        CS_HeroHelmetOff{.heroidx = heroidx, .presetslot = presetslot, .helmetoff = !show});
}

void QWNetworkMgr::SendHeroTeam(GDE_MapType mapType, int32_t slot, int32_t heroidx1, int32_t heroidx2,
                                int32_t heroidx3) {
    Send<&QWNetworkMgr::OnRecvHeroTeam>(CS_HeroTeam{.mapType = mapType,
                                                    .slot = slot,
                                                    .heroidx_1 = heroidx1,
                                                    .heroidx_2 = heroidx2,
                                                    .heroidx_3 = heroidx3});
}

void QWNetworkMgr::SendTeamLeaderUpdate(int32_t presetslot, int32_t leaderslot) {
    Send<&QWNetworkMgr::OnRecvTeamLeaderUpdate>(
        CS_TeamLeaderUpdate{.presetslot = presetslot, .leaderslot = leaderslot});
}

// ---- Talents and skills ----

void QWNetworkMgr::OnRecvHeroTalentLearn(const SC_HeroTalentLearn& reply) {
    const Shared<ActorData> hero = FindHero(reply.heroidx);
    if (!hero) return;
    hero->SetTalent_point(reply.talent_point);
    hero->LoadTalentFromServer(reply.talent_list, true);
    const DataRef<GDS_Actor_Talent> talent = GameDB::Instance()->FindActorTalent(reply.talent_id);
    const GDE_SkillTalentType followed = hero->talent_type;
    if (talent && talent->SkillTalentType != followed) RenewSkills(*hero, talent->SkillTalentType);
    RenewSkills(*hero, followed);
    MessageBoxMgr::Instance()->ShowLearnSkillPopUp(reply.talent_id, hero);
    SoundMgr::Instance()->PlayUISound(UISoundType::Btn_Skill_LevelUp);

    const Ref<MissionMgr> missions = MissionMgr::Instance();
    missions->OnLearnSkill(hero->actorID());
    if (talent)
        missions->OnChangeTalentLevel(hero->actorID(), talent->SkillTalentType,
                                      hero->GetTalentLevel(talent->SkillTalentType));
    missions->OnChangeTotalTalentLevel(hero->actorID(), hero->GetTalentTotalLevel());
}

void QWNetworkMgr::OnRecvHeroTalentChange(const SC_HeroTalentChange& reply) {
    const Shared<ActorData> hero = FindHero(reply.heroidx);
    if (!hero) return;
    RenewSkills(*hero, static_cast<GDE_SkillTalentType>(reply.talent_type));
    hero->ChangePresetSlot(hero->presetSlot);
}

void QWNetworkMgr::OnRecvHeroTalentReset(const SC_HeroTalentReset& reply) {
    const Shared<ActorData> hero = FindHero(reply.heroidx);
    if (!hero) return;
    hero->talent_type = static_cast<GDE_SkillTalentType>(reply.talent_type);
    hero->SetTalent_point(reply.talent_point);
    hero->LoadTalentFromServer(reply.talent_list, true);
    hero->LoadTalentPresetFromServer(hero->talent_type, reply.talent_preset);
    hero->ChangeTalentPreset(hero->talent_type);
    if (reply.runelist)
        for (const Shared<ServerDefTalentResetRune>& freed : *reply.runelist)
            hero->ChageRuneInfo(hero->talent_type, freed->slot, 0);
    MaterialItemMgr::Instance()->UpdateItemCount(reply.item_idx, reply.item_count);
    TakePaidTotal(reply.pricetype, reply.value);
    SoundMgr::Instance()->PlayUISound(UISoundType::Use_Skill_Item);
}

void QWNetworkMgr::OnRecvHeroSkillDeck(const SC_HeroSkillDeck& reply) {
    const Shared<ActorData> hero = FindHero(reply.heroidx);
    if (!hero) return;
    const auto style = static_cast<GDE_SkillTalentType>(reply.talent_type);
    if (const auto preset = hero->GetTalentPreset(style)) {
        preset->ultimate_skill = reply.skillid;
        preset->runeidx4 = 0;
    }
    hero->ChageRuneInfo(style, reply.skillslot, reply.rune_target_idx);
    // The rune came from another slot.
    if (reply.rune_source_slot > 0 && reply.rune_source_slot != reply.skillslot)
        hero->ChageRuneInfo(style, reply.rune_source_slot, reply.rune_source_idx);
    if (const Ref<HeroInfoWindow>& window = ActorDataMgr::Instance()->actorInfoWindow) window->Refresh();
}

// ---- Equipment, jewels and runes ----

void QWNetworkMgr::OnRecvHeroEquipItem(const SC_HeroItemEquipPreset& reply) {
    const Shared<ActorData> hero = FindHero(reply.heroidx);
    if (!hero) return;
    hero->UpdatePresetEquipItemFromServer(reply.presetslot, static_cast<GDE_ItemSlotType>(reply.itemslottype),
                                          reply.itemidx, reply.preitemidx, reply.newheroidx);
}

void QWNetworkMgr::OnRecvHeroJewelEquip(const SC_HeroJewelEquip& reply) {
    EquipItemMgr::Instance()->EquipJewel(reply.itemidx, reply.jewelslot, reply.jewelid);
    EquipItemMgr::Instance()->OnChangeItemData(reply.itemidx);
    JewelItemMgr::Instance()->EquipJewel(reply.jewelidx, reply.jewelcount);
    MissionMgr::Instance()->OnEquipJewel();
}

void QWNetworkMgr::OnRecvHeroRuneEquip(const SC_HeroRuneEquipPreset& reply) {
    const Shared<ActorData> hero = FindHero(reply.heroidx);
    if (!hero) return;
    hero->ChageRuneInfo(static_cast<GDE_SkillTalentType>(reply.talent_type), reply.runeslot, reply.runeidx);
    if (const Shared<RuneItem> rune = RuneItemMgr::Instance()->GetRuneItem(reply.runeidx)) {
        rune->isNew = false;
        Tell("ui_msg_equip_rune", {Localized(rune->_script->InName)});
    } else if (reply.runeidx == 0) {
        Tell("ui_msg_unequip_rune");
    }
}

void QWNetworkMgr::OnRecvHeroHelmetOff(const SC_HelmetOff& reply) {
    const Shared<ActorData> hero = ActorDataMgr::Instance()->FindActor(reply.heroidx);
    if (hero) hero->SetShowHelmet(reply.presetslot, reply.helmetoff == 0);
}

// ---- Teams ----

void QWNetworkMgr::OnRecvHeroTeam(const SC_HeroTeam&) {}

void QWNetworkMgr::OnRecvTeamLeaderUpdate(const SC_TeamLeaderUpdate& reply) {
    AccountMgr::Instance()->partyPresetSlot = reply.presetslot;
    TeamMgr::Instance()->SetNewLeader(reply.leaderslot, reply.presetslot);
}
