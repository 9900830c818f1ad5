#include <algorithm>
#include <array>

#include "Holdings.h"
#include "Talents.h"
#include "data/GameDB.h"
#include "data/ProgramSkillScript.h"
#include "data/tables/AccountTables.h"
#include "data/tables/ActorTables.h"
#include "data/tables/ItemTables.h"
#include "net/packets/HeroPackets.h"

namespace {

using Style = GDE_SkillTalentType;
using Preset = ServerDefHeroTalentPreset;

constexpr int32_t ultimateSlot = 4;
// The third place of the deck stays empty.
constexpr std::pair<int32_t, uint64_t Preset::*> runeSlots[] = {
    {1, &Preset::runeidx1}, {2, &Preset::runeidx2}, {ultimateSlot, &Preset::runeidx4}};

// One hero of the player, with the rules of his talents and his deck.
class Hero {
public:
    Hero(Call& call, int32_t heroidx)
        : state(call.player().state), tables(call.rules.tables), record(FindRecord(heroidx)),
          talents(*tables.GetActorClassTalents(tables.FindActor(record.heroid)->ActorClassType)) {}

    // Refuses a style that is not open to him.
    Preset& PresetOf(int32_t style) const {
        for (const Shared<Preset>& preset : Entries(state.presettalentlist))
            if (preset->heroidx == record.heroidx && preset->talenttype == style) return *preset;
        throw Refusal{"ui_skill_msg_style_locked"};
    }

    // Starting talents come with their style, and are not listed.
    int32_t LevelOf(const GDS_Actor_Talent& talent) const {
        if (talent.IsStartingSkill) return ToInt(talent.SkillTalentType) <= record.talent_unlock_type ? 1 : 0;
        const ServerDefHeroTalent* const learned =
            Find(record.talent_list, &ServerDefHeroTalent::id, talent.ID);
        return learned != nullptr ? learned->level : 0;
    }

    int32_t PriceOfLevel(Style style, int32_t level) const {
        const DataRef<GDS_Actor_Talent_Point> row = tables.GetActorTalentPoint(style, level);
        return row ? row->ReqTalentPoint : 0;
    }

    void Learn(const DataRef<GDS_Actor_Talent>& talent) {
        if (std::ranges::count(talents, talent) == 0) throw Refusal{"network_err_talent"};
        const Style style = talent->SkillTalentType;
        PresetOf(ToInt(style));
        const int32_t level = LevelOf(*talent);
        if (talent->IsStartingSkill || level >= talent->MaxTalentLevel) throw Refusal{"network_err_limit"};
        if (!IsWithinReach(*talent))
            throw Refusal{talent->IsMasterTalent ? "network_err_master" : "ui_skill_link_open"};
        const int32_t price = PriceOfLevel(style, StyleLevel(tables, record, style) + 1);
        if (record.talent_point < price) throw Refusal{"ui_msg_lack_skill_point"};
        record.talent_point -= price;
        record.spent_talent += price;

        ServerDefHeroTalent& entry = level > 0
                                         ? *Find(record.talent_list, &ServerDefHeroTalent::id, talent->ID)
                                         : Add(record.talent_list);
        entry.i = entry.id = talent->ID;
        entry.l = entry.level = level + 1;
        // The deck takes the first two active skills, and a style's own shall be among them.
        std::ranges::stable_partition(*record.talent_list,
                                      [&](const auto& each) { return StyleOf(*each) != Style::Basic; });
    }

    void Forget(Style style) {
        std::erase_if(*record.talent_list, [&](const auto& each) { return StyleOf(*each) == style; });
        SettlePoints();
    }

    // An update may have removed talents or let everybody start with them, changed their prices or given him other
    // ultimates.
    void Update() {
        if (record.talent_list)
            std::erase_if(*record.talent_list, [&](const auto& each) {
                const DataRef<GDS_Actor_Talent> talent = tables.FindActorTalent(each->id);
                return !talent || talent->IsStartingSkill;
            });
        SettlePoints();
        if (record.talent_point < 0) {  // he could not pay for them any more
            record.talent_list = nullptr;
            SettlePoints();
        }
        for (const Shared<Preset>& preset : Entries(state.presettalentlist))
            if (preset->heroidx == record.heroidx &&
                std::ranges::count(Skills(preset->talenttype, GDE_SkillType::Ultimate),
                                   preset->ultimate_skill) == 0)
                preset->ultimate_skill = BasicUltimate();
        TakeOffStrayRunes();
    }

    // Those that he can use in that style, in the order in which the game finds them.
    std::vector<int32_t> Skills(int32_t style, GDE_SkillType type) const {
        DataRows<GDS_Actor_Talent> known;
        for (const DataRef<GDS_Actor_Talent>& talent : talents)
            if (talent->IsStartingSkill) known.push_back(talent);
        for (const Shared<ServerDefHeroTalent>& learned : Entries(record.talent_list))
            known.push_back(tables.FindActorTalent(learned->id));
        std::vector<int32_t> ids;
        for (const DataRef<GDS_Actor_Talent>& talent : known) {
            const DataRef<ProgramSkillScript> skill = tables.FindSkill(talent->SkillID);
            if (skill && skill->SkillType == type &&
                (talent->SkillTalentType == Style::Basic || ToInt(talent->SkillTalentType) == style))
                ids.push_back(skill->ID);
        }
        return ids;
    }

    int32_t BasicUltimate() const {
        const std::vector<int32_t> ids = Skills(ToInt(Style::Basic), GDE_SkillType::Ultimate);
        return ids.empty() ? 0 : ids.front();
    }

    bool Fits(const ServerDefItemRune& rune, const Preset& preset, int32_t slot) const {
        std::vector<int32_t> deck = Skills(preset.talenttype, GDE_SkillType::Active);
        deck.resize(2);
        const int32_t skill =
            slot == ultimateSlot ? preset.ultimate_skill : deck.at(static_cast<size_t>(slot - 1));
        const DataRef<GDS_ItemRune> row = tables.FindRuneItem(rune.runeid);
        return row && row->EquipSkillID == skill;  // an update may have removed it
    }

    // A rune may serve in several of his styles; true when this was its last place.
    bool TakeOff(uint64_t& place) {
        const uint64_t serial = std::exchange(place, 0);
        for (const Shared<Preset>& preset : Entries(state.presettalentlist))
            for (const auto& [slot, field] : runeSlots)
                if (preset.Get()->*field == serial) return false;
        Rune(serial).heroidx = 0;
        return true;
    }

    // Those whose skill has left the deck; answers the ones that are free now.
    ServerList<ServerDefTalentResetRune> TakeOffStrayRunes() {
        ServerList<ServerDefTalentResetRune> freed;
        for (const Shared<Preset>& preset : Entries(state.presettalentlist))
            for (const auto& [slot, field] : runeSlots) {
                const uint64_t serial = preset.Get()->*field;
                if (preset->heroidx != record.heroidx || serial == 0 || Fits(Rune(serial), *preset, slot))
                    continue;
                if (TakeOff(preset.Get()->*field))
                    Add(freed) = {
                        .slot = static_cast<uint8_t>(slot), .runeidx = serial, .heroidx = record.heroidx};
            }
        return freed;
    }

    ServerDefItemRune& Rune(uint64_t serial) const {
        ServerDefItemRune* const rune = Find(state.runelist, &ServerDefItemRune::runeidx, serial);
        if (rune == nullptr) throw Refusal{"ui_msg_none_rune"};
        return *rune;
    }

    template <class Reply> void TellTalents(Reply& reply) const {
        reply.heroidx = record.heroidx;
        reply.talent_point = record.talent_point;
        reply.spent_talent = record.spent_talent;
        reply.talent_list = record.talent_list;
    }

    SC_AccountLogin& state;
    const GameDB& tables;
    ServerDefHero& record;

private:
    // He has spent what his talents cost, and the rest is his.
    void SettlePoints() {
        int32_t price = 0;
        for (const Shared<ServerDefHeroTalent>& learned : Entries(record.talent_list))
            if (StyleOf(*learned) == Style::Basic) price += learned->level * PriceOfLevel(Style::Basic, 1);
        for (const Style style : {Style::Spec1, Style::Spec2, Style::Spec3})
            for (int32_t level = StyleLevel(tables, record, style); level > 0; --level)
                price += PriceOfLevel(style, level);
        record.talent_point += std::exchange(record.spent_talent, price) - price;
    }

    ServerDefHero& FindRecord(int32_t heroidx) const {
        ServerDefHero* const hero = Find(state.herolist, &ServerDefHero::heroidx, heroidx);
        if (hero == nullptr) throw Refusal{"network_err_talent"};
        return *hero;
    }

    Style StyleOf(const ServerDefHeroTalent& learned) const {
        return tables.FindActorTalent(learned.id)->SkillTalentType;
    }

    bool IsWithinReach(const GDS_Actor_Talent& talent) const {
        if (talent.IsMasterTalent)
            return std::ranges::all_of(talents, [&](const auto& other) {
                return other->SkillTalentType != talent.SkillTalentType || other->IsMasterTalent ||
                       LevelOf(*other) > 0;
            });
        return talent.IsRootSkill || std::ranges::any_of(talents, [&](const auto& other) {
                   const std::array links{other->LinkTalentID1, other->LinkTalentID2, other->LinkTalentID3,
                                          other->LinkTalentID4};
                   return LevelOf(*other) > 0 && std::ranges::count(links, talent.ID) > 0;
               });
    }

    const DataRows<GDS_Actor_Talent>& talents;  // all of his class
};

void HeroTalentLearn(Call& call, const CS_HeroTalentLearn& request, SC_HeroTalentLearn& reply) {
    // Who had learned all basic talents before the guide asks for one could never go on with it.
    if (!Holdings(call).HasOpened(GDE_ContentsType::Skill)) throw Refusal{"network_err_locked"};
    Hero hero(call, request.heroidx);
    const DataRef<GDS_Actor_Talent> talent = call.rules.tables.FindActorTalent(request.talent_id);
    hero.Learn(talent);
    hero.TakeOffStrayRunes();
    hero.TellTalents(reply);
    reply.talent_id = talent->ID;
    reply.talent_type = ToInt(talent->SkillTalentType);
    Holdings(call).missions().Count(GDE_MissionType::LearnSkill);
    Holdings(call).missions().CountWhatIsDone();
}

void HeroTalentChange(Call& call, const CS_HeroTalentChange& request, SC_HeroTalentChange& reply) {
    Hero hero(call, request.heroidx);
    reply.heroidx = request.heroidx;
    reply.talent_type = hero.record.talent_type = hero.PresetOf(request.talent_type).talenttype;
}

void HeroTalentReset(Call& call, const CS_HeroTalentReset& request, SC_HeroTalentReset& reply) {
    Hero hero(call, request.heroidx);
    Preset& preset = hero.PresetOf(request.talent_type);
    const auto style = static_cast<Style>(request.talent_type);
    if (StyleLevel(hero.tables, hero.record, style) == 0) throw Refusal{"ui_msg_no_change"};

    Holdings holdings(call);
    if (const ServerDefItemMaterial* const material =
            holdings.FindMaterial(GDE_ItemMaterialType::ResetTalent)) {
        const auto left = holdings.TakeMaterial(material->itemid, 1);
        reply.item_idx = left.serial;
        reply.item_count = left.count;
    } else {
        holdings.Buy(GDE_ContentsCostType::ResetTalent, 0, reply);
    }

    hero.Forget(style);
    preset.ultimate_skill = hero.BasicUltimate();
    reply.talent_type = hero.record.talent_type = request.talent_type;
    reply.runelist = hero.TakeOffStrayRunes();
    reply.talent_preset = MakeShared<Preset>(preset);
    hero.TellTalents(reply);
}

// Only the ultimate can be chosen.
void HeroSkillDeck(Call& call, const CS_HeroSkillDeck& request, SC_HeroSkillDeck& reply) {
    Hero hero(call, request.heroidx);
    Preset& preset = hero.PresetOf(request.talent_type);
    if (request.skillslot != ultimateSlot ||
        std::ranges::count(hero.Skills(request.talent_type, GDE_SkillType::Ultimate), request.skillid) == 0)
        throw Refusal{"ui_msg_no_learned_skill"};
    preset.ultimate_skill = request.skillid;
    hero.TakeOffStrayRunes();
    reply = {.heroidx = request.heroidx,
             .talent_type = request.talent_type,
             .skillslot = ultimateSlot,
             .skillid = request.skillid,
             .rune_target_idx = preset.runeidx4};
}

void HeroRunePreset(Call& call, const CS_HeroRuneEquipPreset& request, SC_HeroRuneEquipPreset& reply) {
    Hero hero(call, request.heroidx);
    Preset& preset = hero.PresetOf(request.talent_type);
    const auto* const slot =
        std::ranges::find(runeSlots, request.runeslot, [](const auto& each) { return each.first; });
    if (slot == std::end(runeSlots) ||
        (request.runeidx != 0 && !hero.Fits(hero.Rune(request.runeidx), preset, request.runeslot)))
        throw Refusal{"network_err_rune_skill"};

    reply = {.heroidx = request.heroidx,
             .talent_type = request.talent_type,
             .runeslot = request.runeslot,
             .runeidx = request.runeidx};
    uint64_t& place = preset.*slot->second;
    if (const uint64_t before = place; before != 0 && before != request.runeidx && hero.TakeOff(place))
        reply.unequipruneidx = before;
    place = request.runeidx;
    if (place != 0) hero.Rune(place).heroidx = request.heroidx;
}

const CommandTable heroCommands{
    Command::For<&HeroTalentLearn>(), Command::For<&HeroTalentChange>(), Command::For<&HeroTalentReset>(),
    Command::For<&HeroSkillDeck>(),   Command::For<&HeroRunePreset>(),
};

}  // namespace

int32_t StyleLevel(const GameDB& tables, const ServerDefHero& hero, GDE_SkillTalentType style) {
    int32_t level = 0;
    for (const Shared<ServerDefHeroTalent>& learned : Entries(hero.talent_list))
        if (style != Style::Basic && tables.FindActorTalent(learned->id)->SkillTalentType == style)
            level += learned->level;
    return level;
}

void UpdateTalents(Call& call) {
    for (const Shared<ServerDefHero>& hero : Entries(call.player().state.herolist))
        Hero(call, hero->heroidx).Update();
}

ServerList<ServerDefTalentUnlock> OpenStyles(Call& call, const std::set<int32_t>& guideSteps) {
    SC_AccountLogin& state = call.player().state;
    ServerList<ServerDefTalentUnlock> opened;
    for (const auto& [id, row] : call.rules.tables.DB_ActorTalentUnlockMgr.DataList) {
        ServerDefHero* const hero = Find(state.herolist, &ServerDefHero::heroid, row->ActorID);
        const int32_t style = ToInt(row->UnLockTalentType);
        if (!guideSteps.contains(row->ReqGuideMissionID) || hero == nullptr ||
            hero->talent_unlock_type >= style)
            continue;
        const int32_t ultimate = Hero(call, hero->heroidx).BasicUltimate();
        hero->talent_unlock_type = style;
        Add(state.presettalentlist) = {
            .heroidx = hero->heroidx, .talenttype = style, .ultimate_skill = ultimate};
        Add(opened) = {.heroidx = hero->heroidx,
                       .talent_unlock_type = static_cast<uint8_t>(style),
                       .ultimate_skillid = ultimate};
    }
    return opened;
}
