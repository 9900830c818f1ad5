#include "battle/flow/stages/BattleStage.h"
#include "core/util/ExtendUtility.h"
#include "core/util/TaviUtil.h"
#include "data/GameDB.h"
#include "data/tables/ActorTables.h"
#include "engine/text/Utf.h"
#include "net/packets/ServerRecords.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "roster/heroes/HeroIndex.h"
#include "roster/heroes/TeamMgr.h"
#include "roster/items/EquipItem.h"
#include "roster/items/Helper_Item.h"
#include "roster/items/RuneItemMgr.h"

// A team that exists on this device only.
namespace {

void Dress(ActorData& hero, const GDS_TestSetting& row) {
    using Slot = GDE_ItemSlotType;
    const auto make = [&](Slot slot, int32_t id, GDE_AbilityType primary, GDE_AbilityType random1,
                          GDE_AbilityType random2, GDE_AbilityType random3, int32_t jewel) -> uint64_t {
        const Shared<EquipItem> item = Helper_Item::_CreateTestEquipItem(
            id, row.ItemLevel, row.RandomRange, slot, primary, random1, random2, random3, jewel);
        return item ? item->_serialID : 0;
    };
    const Shared<ServerDefHeroPreset> preset = MakeShared<ServerDefHeroPreset>();
    preset->heroidx = IndexOf(hero.actorSerialID());
#define PIECE(slot, Name)                                                                                    \
    make(Slot::slot, row.Name##ItemID, row.Name##Primary, row.Name##Random1, row.Name##Random2,              \
         row.Name##Random3, row.Name##JewelID)
    preset->weapon = PIECE(Weapon, Weapon);
    preset->helmet = PIECE(Helmet, Head);
    preset->chest = PIECE(Chest, Chest);
    preset->back = PIECE(Back, Back);
    preset->neck = PIECE(Neck, Neck);
    preset->ring1 = PIECE(Ring1, Ring1);
    preset->ring2 = PIECE(Ring2, Ring2);
#undef PIECE
    hero.LoadPresetFromServer(0, preset);
    hero.ChangePresetSlot(0);
}

ServerList<ServerDefHeroTalent> TalentsOf(const GDS_TestSetting& row) {
    const auto talents = MakeShared<std::vector<Shared<ServerDefHeroTalent>>>();
    for (const std::string_view word : Split(row.Talent, ',')) {
        const int32_t id = ExtendUtility::ParseInt(word, 0);
        const DataRef<GDS_Actor_Talent> talent = GameDB::Instance()->FindActorTalent(id);
        if (!talent) continue;
        talents->push_back(MakeShared<ServerDefHeroTalent>());
        talents->back()->id = id;
        talents->back()->level = talent->IsMasterTalent ? row.MasterTalentLevel : 1;
    }
    return talents;
}

std::vector<uint64_t> MakeRunes(const GDS_TestSetting& row) {
    const std::pair<int32_t, int32_t> wanted[] = {{row.Rune1, row.Rune1Level},
                                                  {row.Rune2, row.Rune2Level},
                                                  {row.Rune3, row.Rune3Level},
                                                  {row.Rune4, row.Rune4Level}};
    std::vector<uint64_t> serials;
    for (const auto& [id, level] : wanted) {
        if (!GameDB::Instance()->FindRuneItem(id)) continue;
        const Shared<ServerDefItemRune> rune = MakeShared<ServerDefItemRune>();
        rune->runeidx = TaviUtil::getNextUniqueID();
        rune->runeid = id;
        rune->level = static_cast<uint16_t>(level);
        RuneItemMgr::Instance()->AddItem(id, rune->runeidx, rune);
        serials.push_back(rune->runeidx);
    }
    return serials;
}

void SetUp(ActorData& hero, const GDS_TestSetting& row) {
    Dress(hero, row);
    hero.SetTalent_unlock_type(row.CurrentTalent);
    hero.LoadTalentFromServer(TalentsOf(row), true);
    hero.LoadTestSettingSkillFromTalentList(
        row.CurrentTalent, {row.ActiveSkill1, row.ActiveSkill2, row.ActiveSkill3, row.UltimateSkill},
        MakeRunes(row));
}

}  // namespace

void BattleStage::InitTestPlayerTeam(bool force) {
    if (!force) return;
    int32_t slot = 0;
    for (const TestHero& wanted : testHeroes) {
        const Shared<ActorData> hero = ActorDataMgr::Instance()->AddClientActor(wanted.actorID, wanted.level);
        if (!hero) continue;
        if (const auto row = GameDB::Instance()->FindTestSetting(wanted.testSettingID))
            SetUp(*hero, *row);
        else
            hero->InitTestLocalDefaultSkills();
        TeamMgr::Instance()->AddLocalTeamMember(slot++, hero->actorSerialID(), 0);
    }
    TeamMgr::Instance()->SetCurTeamIndex(0);
}
