#include "NewAccount.h"

#include <algorithm>

#include "data/tables/AccountTables.h"
#include "data/tables/ActorTables.h"
#include "data/tables/BattleTables.h"
#include "data/GameDB.h"
#include "data/tables/ItemTables.h"
#include "data/tables/MissionTables.h"
#include "data/ProgramItemScript.h"
#include "data/ProgramSkillScript.h"
#include "data/tables/RewardTables.h"
#include "Holdings.h"
#include "Mailbox.h"
#include "roster/items/EquipItem.h"

namespace {

constexpr int32_t accountLevel = 10;
constexpr int32_t mapsCleared = 4;  // of the adventure
constexpr int32_t preparedGuideSteps = 15;
constexpr int32_t preparedAttendance = 6;
constexpr int32_t welcomeRing = 25002;
constexpr int32_t guideSword = 1;    // only the guide gives it
constexpr int32_t dragonRuby = 501;  // has to be won
constexpr int32_t heroPresets = 3;
constexpr int32_t teams = 3;

// Fills one account from the tables.
class Filler {
public:
    Filler(Player& player, GameRules& rules, NewAccount::Kind kind)
        : player(player), state(player.state), holdings(player, rules), tables(rules.tables),
          now(rules.Now()), kind(kind) {}

    void Fill() {
        AddNumbers();
        for (const auto& [id, row] : tables.DB_Actor.DataList)
            if (row->IsPlayer) AddHero(*row);
        AddTeams();
        if (isPrepared) {
            AddStock();
            AddMaps();
        } else {
            AddPresets();
        }
        AddMissions(isPrepared ? preparedGuideSteps : 0);
        if (kind != NewAccount::Fresh)
            for (const uint16_t id : NewAccount::allTutorials) Add(state.tutoriallist).id = id;
        state.craftlist = MakeShared<std::vector<Shared<ServerDefItemCraft>>>();
        state.shoplimitlist = MakeShared<std::vector<Shared<LimitItemInfo>>>();
        state.explorelist = MakeShared<std::vector<Shared<ServerDefExplore>>>();
        Add(state.explorebonus).id = 1;
    }

private:
    void AddNumbers() {
        state.level = isPrepared ? accountLevel : 1;
        state.exp = tables.FindAccountExpScript(state.level)->ReqExp;
        state.maxcraftslot = static_cast<uint8_t>(GameDB::BaseCraftSlot);
        state.presetmaxslot = teams;
        state.invenequipcount = static_cast<int16_t>(GameDB::BaseEquipInventory);
        state.fatiguelasttime = now;
        state.corruptiontime = now;
        state.dailydungeonticket = GameDB::DailyTicketMax;
        state.dailydungeontime = now;
        state.maxexplore = GameDB::BaseExploreSlot;
        state.runeupgrade = MakeShared<ServerDefRuneUpgrade>();
        state.attendance = MakeShared<ServerDefAttendance>();
        if (!isPrepared) return;
        state.gold = 50000;
        state.diamond = 1000;
        state.missiontoken = 100;
        state.fatigue = 20;
    }

    // ---- Heroes ----

    void AddHero(const GDS_Actor& row) {
        ServerDefHero& hero = Add(state.herolist);
        hero.heroidx = static_cast<int32_t>(state.herolist->size());
        hero.heroid = row.ID;
        hero.presetmaxslot = heroPresets;
        hero.talent_type = hero.talent_unlock_type =
            ToInt(isPrepared ? GDE_SkillTalentType::Spec1 : GDE_SkillTalentType::Basic);
        AddTalents(hero, row.ActorClassType);
        for (int32_t slot = 0; slot < heroPresets; ++slot) {
            ServerDefHeroPreset& preset = Add(state.presetlist);
            preset.heroidx = hero.heroidx;
            preset.slot = slot;
            if (slot == 0 && isPrepared) Dress(preset, row.ActorClassType);
        }
    }

    // Those of the start need no telling. A prepared hero has the basic tree, and the root of the first style.
    void AddTalents(ServerDefHero& hero, GDE_ActorClassType heroClass) {
        int32_t ultimate = 0;
        uint64_t rune = 0;
        const auto talents = tables.GetActorClassTalents(heroClass);
        for (const DataRef<GDS_Actor_Talent>& row : *talents) {
            const bool isBasic = row->SkillTalentType == GDE_SkillTalentType::Basic;
            const DataRef<ProgramSkillScript> skill = tables.FindSkill(row->SkillID);
            if (!isPrepared && !row->IsStartingSkill) continue;
            if (isBasic && skill && skill->SkillType == GDE_SkillType::Ultimate && ultimate == 0)
                ultimate = skill->ID;
            if (isBasic && skill && skill->SkillType == GDE_SkillType::Active && rune == 0 && isPrepared)
                rune = AddRuneFor(hero, skill->ID);
            if (row->IsStartingSkill ||
                !(isBasic || (row->SkillTalentType == GDE_SkillTalentType::Spec1 && row->IsRootSkill)))
                continue;
            if (!hero.talent_list) hero.talent_list = MakeShared<std::vector<Shared<ServerDefHeroTalent>>>();
            ServerDefHeroTalent& talent = Add(hero.talent_list);
            talent.i = talent.id = row->ID;
            talent.l = talent.level = 1;
            ++hero.spent_talent;
        }
        hero.talent_point = 2 * state.level - hero.spent_talent;
        for (const GDE_SkillTalentType type : {GDE_SkillTalentType::Basic, GDE_SkillTalentType::Spec1}) {
            if (ToInt(type) > hero.talent_unlock_type) continue;
            ServerDefHeroTalentPreset& preset = Add(state.presettalentlist);
            preset.heroidx = hero.heroidx;
            preset.talenttype = ToInt(type);
            preset.ultimate_skill = ultimate;
            if (ToInt(type) == hero.talent_type) preset.runeidx1 = rune;
        }
    }

    uint64_t AddRuneFor(const ServerDefHero& hero, int32_t skill) {
        if (!tables.FindRuneItem(skill)) return 0;
        ServerDefItemRune& rune = Add(state.runelist);
        rune.runeidx = player.NewSerial();
        rune.heroidx = hero.heroidx;
        rune.runeid = skill;
        rune.level = 1;
        return rune.runeidx;
    }

    void Dress(ServerDefHeroPreset& preset, GDE_ActorClassType heroClass) {
        const std::pair<GDE_ItemPartsType, uint64_t*> places[] = {
            {GDE_ItemPartsType::Weapon, &preset.weapon}, {GDE_ItemPartsType::Helmet, &preset.helmet},
            {GDE_ItemPartsType::Chest, &preset.chest},   {GDE_ItemPartsType::Back, &preset.back},
            {GDE_ItemPartsType::Neck, &preset.neck},     {GDE_ItemPartsType::Ring, &preset.ring1},
            {GDE_ItemPartsType::Ring, &preset.ring2}};
        for (const auto& [parts, place] : places)
            if (const GDS_ItemEquip* row = FindEquipment(parts, GDE_ItemGradeType::Uncommon, heroClass))
                *place = AddWorn(*row, preset.heroidx, heroClass);
    }

    const GDS_ItemEquip* FindEquipment(GDE_ItemPartsType parts, GDE_ItemGradeType grade,
                                       GDE_ActorClassType heroClass) const {
        for (const auto& [id, row] : tables.DB_ItemEquipMgr.DataList) {
            if (row->ItemPartsType != parts || row->ItemGradeType != grade) continue;
            if (ProgramItemScript::IsAccessory(parts) ||
                ProgramItemScript(*row).CheckActorClassType(heroClass))
                return row.Get();
        }
        return nullptr;
    }

    void AddTeams() {
        const auto& heroes = *state.herolist;
        for (int32_t slot = 0; slot < teams; ++slot) {
            ServerDefTeam& team = Add(state.teamlist);
            team.slot = slot;
            team.leaderslot = 1;
            team.heroidx1 = heroes.at(0)->heroidx;
            team.heroidx2 = heroes.at(1)->heroidx;
            team.heroidx3 = heroes.at(2)->heroidx;
        }
    }

    // ---- Items ----

    uint64_t AddWorn(const GDS_ItemEquip& row, int32_t heroidx, GDE_ActorClassType heroClass) {
        ServerDefItem& item = holdings.AddPlainEquipment(row, state.level, heroClass);
        item.heroidx = heroidx;
        return item.itemidx;
    }

    // The helmet has all its expertise, so that there is something to reinforce.
    void AddSpare(const GDS_ItemEquip& row) {
        ServerDefItem& item = holdings.AddPlainEquipment(row, state.level);
        if (row.ItemPartsType == GDE_ItemPartsType::Helmet) item.exp = holdings.AsShown(item).ItemMaxExp();
    }

    // A hero takes up the first weapon that he can use.
    void AddPresets() {
        for (const auto& [id, row] : tables.DB_Preset.DataList) {
            if (row->ObjectType != GDE_RewardType::ItemEquip) {
                holdings.Give(row->ObjectType, row->ObjectID, row->ObjectValue);
                continue;
            }
            const DataRef<ProgramItemScript> item = tables.FindItem(row->ObjectID);
            ServerDefItem& given = holdings.AddPlainEquipment(*item, 1);
            if (item->ItemPartsType != GDE_ItemPartsType::Weapon) continue;
            for (const Shared<ServerDefHero>& hero : *state.herolist) {
                ServerDefHeroPreset& preset =
                    *Find(state.presetlist, &ServerDefHeroPreset::heroidx, hero->heroidx);
                if (preset.weapon != 0 ||
                    !item->CheckActorClassType(tables.FindActor(hero->heroid)->ActorClassType))
                    continue;
                preset.weapon = given.itemidx;
                given.heroidx = hero->heroidx;
                break;
            }
        }
    }

    // Spare pieces of common equipment, and stacks of jewels and materials.
    void AddStock() {
        for (const auto& [id, row] : tables.DB_ItemEquipMgr.DataList)
            if (row->ItemGradeType == GDE_ItemGradeType::Common && id != guideSword &&
                !ProgramItemScript(*row).IsDefaultItem())
                AddSpare(*row);
        for (const auto& [id, row] : tables.DB_ItemJewelMgr.DataList) {
            if (id == dragonRuby) continue;
            ServerDefItemJewel& jewel = Add(state.jewellist);
            jewel.jewelidx = player.NewSerial();
            jewel.jewelid = id;
            jewel.count = 5;
        }
        for (const auto& [id, row] : tables.DB_ItemMaterialMgr.DataList) {
            if (row->ItemMaterialType == GDE_ItemMaterialType::Gold ||
                row->ItemMaterialType == GDE_ItemMaterialType::Gem)
                continue;  // only stand for something else
            ServerDefItemMaterial& material = Add(state.materiallist);
            material.itemidx = player.NewSerial();
            material.itemid = id;
            material.count = 50;
        }
    }

    // ---- What was played, and what is to do ----

    void AddMaps() {
        for (const auto& [id, row] : tables.DB_BattleMapMgr.DataList) {
            const bool isPrologue = row->MapType == GDE_MapType::Intro;
            if (!isPrologue && (row->MapType != GDE_MapType::Adventure || id > mapsCleared)) continue;
            ServerDefMap& map = Add(state.maplist);
            map.mapType = ToInt(row->MapType);
            map.mapID = id;
            map.clearTime = 90;
            map.clearCount = 1;
            map.clearLevel = 3;
        }
    }

    void AddMissions(int32_t guideStepsDone) {
        int32_t step = 0;
        for (const auto& [id, row] : tables.DB_GuideMissionMgr.DataList) {
            if (++step > guideStepsDone + 1) break;
            ServerDefGuideMission& mission = Add(state.guidemissionlist);
            mission.id = id;
            mission.count = step <= guideStepsDone ? 1 : 0;
            mission.isreward = mission.count;
        }
        for (const auto& [id, row] : tables.DB_ContentsUnlockMgr.DataList)
            if (isPrepared || !tables.FindGuideMissionByUnLockContentID(id))
                Add(state.unlockcontentlist).id = id;
    }

    Player& player;
    SC_AccountLogin& state;
    Holdings holdings;
    const GameDB& tables;
    const int32_t now;
    const NewAccount::Kind kind;
    const bool isPrepared = kind == NewAccount::Prepared;
};

void Welcome(Mailbox mailbox) {
    mailbox.Send(GDE_MailType::Mail_GM, {});
    mailbox.Send(GDE_MailType::Mail_Event_Push, {{GDE_RewardType::FreeGem, 0, 30},
                                                 {GDE_RewardType::Gold, 0, 2000},
                                                 {GDE_RewardType::ItemEquip, welcomeRing, 1}});
}

}  // namespace

void NewAccount::Fill(Player& player, GameRules& rules, Kind kind) {
    Filler(player, rules, kind).Fill();
    MissionProgress(player, rules.tables).BeginWeek(rules.Today());
    Welcome({player, rules});
    // Only a fresh one begins with the board of daily gifts.
    if (kind != Fresh)
        *player.state.attendance = {.attendanceDay = kind == Prepared ? preparedAttendance : 1,
                                    .attendanceDate = rules.Today()};
}
