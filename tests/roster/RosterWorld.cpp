/*
 * Builds the fixture that the roster tests share and turns the state of the stores into text. The
 * constructor gets a login reply from an in-process GameRules server, and LoadLogin passes it to
 * the stores, takes a first snapshot and starts listening to events. From then on Changes compares
 * a fresh snapshot with the one in known, adds the event lines gathered by Announcements, and
 * makes the fresh one the next baseline.
 */
#include "RosterWorld.h"

#include "data/GameDB.h"
#include "data/ProgramItemScript.h"
#include "data/ProgramSkillScript.h"
#include "data/tables/ActorTables.h"
#include "engine/platform/Log.h"
#include "engine/text/Json.h"
#include "game/GameRules.h"
#include "game/Player.h"
#include "net/QWNetworkMgr.h"
#include "roster/PresetFields.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorSkillData.h"
#include "roster/heroes/ActorTalentData.h"
#include "roster/items/EquipItem.h"
#include "roster/items/JewelItem.h"
#include "roster/items/MaterialItem.h"
#include "roster/items/RuneItem.h"

namespace {

// Puts a space before an entry only if there is text already, so an empty list gives an empty
// string. The show function must return a std::string, since the separator is a plain character
// pointer, and should show an empty place as something visible, such as "-".
template <class List, class Show> std::string Join(const List& list, const Show& show) {
    std::string text;
    for (const auto& entry : list) text += (text.empty() ? "" : " ") + show(entry);
    return text;
}
std::string Number(auto value) { return std::to_string(value); }

}  // namespace

// Hears all events of the stores.
struct RosterWorld::Announcements : SharedSelf<Announcements> {
    // Event lines in the order they fired, kept until Changes takes and clears them.
    std::vector<std::string> lines;

    void Listen() {
        ActorData::eventChangedLevel.Add(Bind<&Announcements::Level>(this));
        ActorData::eventChangedTalentPoint.Add(Bind<&Announcements::TalentPoint>(this));
        ActorData::eventChangedUnlockTalent.Add(Bind<&Announcements::UnlockTalent>(this));
        ActorData::eventChangeEquipItem.Add(Bind<&Announcements::Equipment>(this));
        ActorData::eventChangeTalentSkill.Add(Bind<&Announcements::TalentSkill>(this));
        ActorDataMgr::eventSelectedActorData.Add(Bind<&Announcements::Selected>(this));
        EquipItemMgr::eventChangeItemCount.Add(Bind<&Announcements::ItemCount>(this));
        EquipItemMgr::eventChangeItemData.Add(Bind<&Announcements::ItemData>(this));
        MaterialItemMgr::eventChangeItem.Add(Bind<&Announcements::Material>(this));
        TeamMgr::eventChangedLeader.Add(Bind<&Announcements::Leader>(this));
    }

    // The mark tells event lines from facts, as both end up in one list: "item 2: ..." is a fact
    // and "! item 2" is an event.
    void Say(const std::string& line) { lines.push_back("! " + line); }
    static std::string Name(const Shared<ActorData>& hero) { return "hero " + Number(hero->actorSerialID()); }
    void Level(Shared<ActorData> hero, int32_t, int32_t level) {
        Say(Name(hero) + " level " + Number(level));
    }
    void TalentPoint(Shared<ActorData> hero, int32_t before, int32_t now) {
        Say(Name(hero) + " points " + Number(before) + " to " + Number(now));
    }
    void UnlockTalent(Shared<ActorData> hero, GDE_SkillTalentType type) {
        Say(Name(hero) + " may " + EnumText(type));
    }
    void Equipment(Shared<ActorData> hero, int32_t preset, uint64_t on, uint64_t off) {
        Say(Name(hero) + " preset " + Number(preset) + " on " + Number(on) + " off " + Number(off));
    }
    void TalentSkill(Shared<ActorData> hero) { Say(Name(hero) + " talents"); }
    void Selected(Shared<ActorData> hero) { Say(Name(hero) + " selected"); }
    void ItemCount(uint64_t serial, int32_t count) { Say("item " + Number(serial) + " x" + Number(count)); }
    void ItemData(uint64_t serial) { Say("item " + Number(serial)); }
    void Material(GDE_ItemMaterialType type, int32_t count) { Say(EnumText(type) + " x" + Number(count)); }
    void Leader(uint64_t serial) { Say("leader " + Number(serial)); }
};

RosterWorld::RosterWorld() {
    Log::SetOutput(false);
    // The server lives only as long as this constructor, and player refers into it. The login is
    // parsed from the answer's JSON, as a client would do it, and is kept. The stores are not
    // filled yet, which leaves a test room to edit the login before LoadLogin.
    GameRules server(*GameDB::Instance());
    const Player& player = server.AccountOf("phone");
    CS_AccountLogin request;
    request.userid = player.userid;
    request.userkey = player.userkey;
    login = QWNetworkMgr::JsonToObject<SC_AccountLogin>(server.Answer(Json::Write(request)));
    announcements = MakeShared<Announcements>();
}

void RosterWorld::LoadLogin() {
    std::string failure;
    // ASSERT_TRUE leaves only this function, not the test that called it. After a failed load
    // there is neither a new baseline nor a listener.
    ASSERT_TRUE(QWNetworkMgr::Instance()->LoadServerData(login, failure)) << failure;
    // Taken after the load, so that Changes reports what came later and not the whole login.
    // Listening starts last for the same reason: events fired during the load are not heard.
    known = Snapshot();
    announcements->Listen();
}

Shared<EquipItem> RosterWorld::AddItem(int32_t itemid, int32_t level) {
    const Shared<ServerDefItem> record = MakeShared<ServerDefItem>();
    // The count grows with each added item, so repeated calls give different serials: with 40
    // items held the next is 9040, then 9041. Removing items between two calls can bring an
    // earlier number back.
    record->itemidx = 9000 + static_cast<uint64_t>(equipment->GetItemCount());
    record->itemid = itemid;
    record->level = static_cast<uint16_t>(level);
    return equipment->AddItem(itemid, record->itemidx, 0, GDE_ItemSlotType::None, record);
}

RosterWorld::Facts RosterWorld::Snapshot() {
    Facts facts;
    std::vector<Shared<ActorData>> all;
    heroes->GetActorList(all);
    for (const Shared<ActorData>& hero : all) {
        const std::string name = "hero " + Number(hero->actorSerialID());
        facts[name] = "level " + Number(hero->actorLevel()) + ", " + Number(hero->talent_point()) +
                      " points, " + EnumText(hero->talent_type) + " of " +
                      EnumText(hero->talent_unlock_type()) + ", preset " + Number(hero->presetSlot);
        // A level is written only above 1, so "36 37/2" means talent 36 at level 1 and talent 37
        // at level 2. Skills follow the same rule.
        facts[name + " talents"] = Join(hero->actor_talent_list(), [](const auto& talent) {
            return Number(talent->_script->ID) + (talent->_level > 1 ? "/" + Number(talent->_level) : "");
        });
        facts[name + " skills"] = Join(hero->hasSkills(), [](const auto& skill) {
            return Number(skill->GetSkillID()) +
                   (skill->GetSkillLevel() > 1 ? "/" + Number(skill->GetSkillLevel()) : "");
        });
        // An empty place shows as "-", which keeps the position of the others readable: in "1011
        // 1012 - 1013" the third place is free.
        facts[name + " deck"] =
            Join(hero->skill_deck_array(), [](const auto& skill) { return skill ? Number(skill->ID) : "-"; });
        facts[name + " runes"] = Join(hero->rune_item_list(),
                                      [](const auto& rune) { return rune ? Number(rune->_serialID) : "-"; });
        for (const int32_t slot : hero->GetPresetSlots()) {
            // Each field holds a pointer to a member of the preset, so the serials appear in the
            // order of presetFields, with 0 for an empty place.
            const Shared<ServerDefHeroPreset> preset = hero->GetPreset(slot);
            facts[name + " preset " + Number(slot)] =
                Join(presetFields,
                     [&](const PresetField& field) { return Number(preset.Get()->*field.item); }) +
                (preset->helmetoff != 0 ? " bareheaded" : "");
        }
        for (const GDE_SkillTalentType type : {GDE_SkillTalentType::Basic, GDE_SkillTalentType::Spec1}) {
            const Shared<ServerDefHeroTalentPreset> preset = hero->GetTalentPreset(type);
            // A talent type without a preset gets no fact at all, so losing one would show up in
            // Changes as "gone".
            if (preset)
                facts[name + " " + EnumText(type)] =
                    Number(preset->ultimate_skill) + " runes " + Number(preset->runeidx1) + " " +
                    Number(preset->runeidx2) + " " + Number(preset->runeidx4);
        }
    }
    // These arguments ask for the equipment of all parts, without narrowing it down.
    for (const auto& item :
         equipment->GetPartsTypeEquipList(GDE_ItemPartsType::None, false, {}, 0, false, false)) {
        // The reference lets the lines below extend the stored text in place. The parts come in a
        // fixed order, as in "20102/12 on 1 Weapon jewels 101 0 locked"; an item with nothing
        // special is just its id.
        std::string& fact = facts["item " + Number(item->_serialID)] = Number(item->_script->ID);
        if (item->CurLevel() > 10) fact += "/" + Number(item->CurLevel());  // the players' level
        if (item->IsOwner()) fact += " on " + Number(item->GetOwner()) + " " + EnumText(item->_slotType());
        if (item->IsOpenJewelSocket())
            fact += " jewels " + Number(item->_info->jewelSlotID1) + " " + Number(item->_info->jewelSlotID2);
        if (item->IsLock()) fact += " locked";
    }
    for (const auto& rune : runes->GetRuneItems(RuneEnhanceTab::All))
        facts["rune " + Number(rune->_serialID)] = Number(rune->_script->ID) + "/" + Number(rune->_level) +
                                                   (rune->IsOwner() ? " on " + Number(rune->GetOwner()) : "");
    for (const auto& jewel : jewels->GetJewelListByType(GDE_ItemJewelType::None))
        facts["jewel " + Number(jewel->_serialID)] =
            Number(jewel->_script->ID) + " x" + Number(jewel->_count);
    for (const auto& material : materials->GetMaterialsByInvenType(GDE_InvenMaterialType::None))
        facts["material " + Number(material->_serialID)] =
            Number(material->_script->ID) + " x" + Number(material->_count);
    // Runs until GetTeamInfo returns null, so the store must answer null for the first index past
    // its teams.
    for (int32_t i = 0; const Shared<ServerDefTeam> team = teams->GetTeamInfo(i); ++i)
        facts["team " + Number(i)] = Number(team->heroidx1) + " " + Number(team->heroidx2) + " " +
                                     Number(team->heroidx3) + " led by " + Number(team->leaderslot);
    return facts;
}

std::vector<std::string> RosterWorld::Changes() {
    // The new snapshot is taken while known still holds the old one; exchange then stores the new
    // and returns the old. A second call with nothing in between therefore returns an empty list.
    const Facts before = std::exchange(known, Snapshot());
    std::vector<std::string> lines;
    // New names and changed values both give a line with the new value; the old value is not
    // shown.
    for (const auto& [name, value] : known)
        if (const auto found = before.find(name); found == before.end() || found->second != value)
            lines.push_back(name + ": " + value);
    // Names that only the old snapshot has were removed, for example a material whose count fell
    // to 0.
    for (const auto& [name, value] : before)
        if (!known.contains(name)) lines.push_back(name + ": gone");
    lines.insert(lines.end(), announcements->lines.begin(), announcements->lines.end());
    announcements->lines.clear();
    return lines;
}
