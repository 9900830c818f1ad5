#include "Findings.h"

#include <limits>

#include "data/GameDB.h"
#include "data/tables/ItemTables.h"
#include "engine/pilot/ScreenReader.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextFlow.h"
#include "game/Holdings.h"
#include "game/Player.h"
#include "meta/mail/MailDataMgr.h"
#include "meta/missions/MissionData.h"
#include "meta/missions/MissionMgr.h"
#include "net/account/CurrencyMgr.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "roster/heroes/ActorTalentData.h"
#include "roster/items/EquipItem.h"
#include "roster/items/EquipItemMgr.h"
#include "roster/items/JewelItem.h"
#include "roster/items/JewelItemMgr.h"
#include "roster/items/MaterialItem.h"
#include "roster/items/MaterialItemMgr.h"
#include "roster/items/RuneItem.h"
#include "roster/items/RuneItemMgr.h"
#include "ui/localize/AutoScrollText.h"

namespace {

template <class... Numbers> std::string Listed(Numbers... numbers) {
    return ((std::to_string(static_cast<int64_t>(numbers)) + " ") + ...);
}

std::string Listed(const ServerDefItem& item) {
    return Listed(item.itemid, item.level, item.exp, item.islock, item.mainAbilityType, item.mainAbilityValue,
                  item.primaryAbilityType, item.primaryAbilityValue, item.randomAbilityType1,
                  item.randomAbilityValue1, item.randomAbilityType2, item.randomAbilityValue2,
                  item.randomAbilityType3, item.randomAbilityValue3, item.jewelSlotCount, item.jewelSlotID1,
                  item.enchanttype, item.enchantcount);
}

std::string Listed(const ServerDefHeroPreset& worn) {
    return Listed(worn.weapon, worn.chest, worn.helmet, worn.back, worn.neck, worn.ring1, worn.ring2,
                  worn.helmetoff);
}

std::string Listed(const ServerDefHeroTalentPreset& style) {
    return Listed(style.ultimate_skill, style.runeidx1, style.runeidx2, style.runeidx4);
}

class Comparison {
public:
    explicit Comparison(const Player& player) : player(player), state(player.state) {
        Currencies();
        Equipment();
        Stacks();
        Heroes();
        Missions();
        Mails();
    }

    std::string differences;

private:
    void Same(const std::string& what, const std::string& server, const std::string& client) {
        if (server != client)
            differences += what + ": the server has " + server + ", the game " + client + "\n";
    }

    void Currencies() {
        const auto held = [](GDE_PriceType type) { return CurrencyMgr::Instance()->GetCurrency(type); };
        Same("gems, gold, tokens", Listed(state.diamond, state.gold, state.missiontoken),
             Listed(held(GDE_PriceType::Gem), held(GDE_PriceType::Gold), held(GDE_PriceType::MissionToken)));
    }

    void Equipment() {
        const Shared<EquipItemMgr> pieces = EquipItemMgr::Instance();
        Same("pieces", Listed(Entries(state.itemlist).size()), Listed(pieces->GetItemCount()));
        for (const auto& item : Entries(state.itemlist)) {
            const Shared<EquipItem> held = pieces->GetEquipItem(item->itemidx);
            Same("piece " + Listed(item->itemidx), Listed(*item), held ? Listed(*held->_info) : "none");
        }
        for (const auto& rune : Entries(state.runelist)) {
            const Shared<RuneItem> held = RuneItemMgr::Instance()->GetRuneItem(rune->runeidx);
            Same("rune " + Listed(rune->runeidx), Listed(rune->runeid, rune->level),
                 held ? Listed(held->_script->ID, held->_level) : "none");
        }
    }

    void Stacks() {
        for (const auto& [id, row] : GameDB::Instance()->DB_ItemJewelMgr.DataList) {
            const auto stack = Find(state.jewellist, &ServerDefItemJewel::jewelid, id);
            const Shared<JewelItem> held = JewelItemMgr::Instance()->GetJewelItemByItemID(id);
            Same("jewel " + Listed(id), Listed(stack ? stack->count : 0), Listed(held ? held->_count : 0));
        }
        for (const auto& [id, row] : GameDB::Instance()->DB_ItemMaterialMgr.DataList) {
            const auto stack = Find(state.materiallist, &ServerDefItemMaterial::itemid, id);
            const Shared<MaterialItem> held = MaterialItemMgr::Instance()->GetMaterialItemByItemID(id);
            Same("material " + Listed(id), Listed(stack ? stack->count : 0), Listed(held ? held->_count : 0));
        }
    }

    void Heroes() {
        const auto heroOf = [](int32_t serial) { return ActorDataMgr::Instance()->FindActor(serial); };
        for (const auto& hero : Entries(state.herolist)) {
            const Shared<ActorData> held = heroOf(hero->heroidx);
            Same("styles of hero " + Listed(hero->heroid),
                 Listed(hero->talent_type, hero->talent_unlock_type),
                 Listed(held->talent_type, held->talent_unlock_type()));
            if (held->actorLevel() ==
                state.level)  // a new level and its points wait until the reward was shown
                Same("points of hero " + Listed(hero->heroid), Listed(hero->talent_point),
                     Listed(held->talent_point()));
            for (const auto& talent : Entries(hero->talent_list)) {
                const Shared<ActorTalentData> learned = held->GetTalentData(talent->id);
                Same("talent " + Listed(talent->id), Listed(talent->level),
                     Listed(learned ? learned->_level : 0));
            }
        }
        for (const auto& worn : Entries(state.presetlist))
            Same("what is worn by " + Listed(worn->heroidx, worn->slot), Listed(*worn),
                 Listed(*heroOf(worn->heroidx)->GetPreset(worn->slot)));
        for (const auto& style : Entries(state.presettalentlist)) {
            const auto held = heroOf(style->heroidx)->GetTalentPreset(GDE_SkillTalentType{style->talenttype});
            Same("style " + Listed(style->heroidx, style->talenttype), Listed(*style),
                 held ? Listed(*held) : "none");
        }
    }

    void Missions() {
        const Ref<MissionMgr> missions = MissionMgr::Instance();
        const auto compare = [&](const std::string& kind, const auto& list, auto find) {
            for (const auto& mission : Entries(list)) {
                const Shared<MissionData> held = (missions.Get()->*find)(mission->id);
                if (!held || (held->IsCompleteEnd() && mission->isreward)) continue;
                if (held->IsTrophyMission()) continue;  // its count says how it was won
                const int32_t goal = held->GetMissionCount();
                Same(kind + " " + Listed(mission->id),
                     Listed(std::min<int32_t>(mission->count, goal), mission->isreward),
                     Listed(std::min(held->GetCurCount(), goal), held->IsCompleteEnd()));
            }
        };
        compare("daily mission", player.daily.dailymissionlist, &MissionMgr::GetDailyMissionData);
        compare("weekly mission", state.weeklymissionlist, &MissionMgr::GetWeeklyMissionData);
        compare("personal mission", state.personalmissionlist, &MissionMgr::GetPersonalMissionData);
        compare("guide step", state.guidemissionlist, &MissionMgr::GetGuideMissionData);
        compare("achievement", state.achievelist, &MissionMgr::GetAchieveMissionData);
    }

    void Mails() {
        const Ref<MailDataMgr> mailbox = MailDataMgr::Instance();
        std::string listed, held;
        for (const auto& mail : Entries(player.mails)) {
            if (mail->mailidx > mailbox->lastRecvMailSerialID()) continue;
            listed += Listed(mail->mailidx);
            if (mailbox->GetMailData(mail->mailidx)) held += Listed(mail->mailidx);
        }
        Same("mails", listed + Listed(std::ranges::count(listed, ' ')),
             held + Listed(mailbox->curMailListCount()));
    }

    const Player& player;
    const SC_AccountLogin& state;
};

// What only scenes set.
template <class T> T FieldOf(const Text& text, const char* name) {
    return *static_cast<const T*>(TypeOf<Text>().FindField(name)->In(&text));
}

// At the smallest size that it may take.
bool HasRoom(const Text& text) {
    constexpr float tolerance = 4;
    const int32_t size = text.IsBestFit() ? FieldOf<int32_t>(text, "bestFitSmallest") : text.GetFontSize();
    const Vector2 room = text.GetRect().GetSize() + Vector2(tolerance, tolerance);

    const bool isBold = FieldOf<FontStyle>(text, "style") == FontStyle::Bold;
    TextFlow flow(text.GetText(), *text.GetFont(), {static_cast<float>(size), isBold}, text.IsRich());
    flow.BreakLines(text.Wraps() ? room.x : std::numeric_limits<float>::infinity(),
                    FieldOf<float>(text, "lineSpacing"));
    return text.Wraps() ? flow.GetHeight() <= room.y && !flow.HasCutWords() : flow.GetWidth() <= room.x;
}

}  // namespace

std::string DifferencesTo(const Player& player) { return Comparison(player).differences; }

// No word of any language has an underscore.
std::string KeysOnScreen() {
    std::string found;
    for (const char* const sign : {"_", "<%"})
        for (const Ref<SceneObject>& label : ScreenReader::FindTexts(sign))
            found += label->name + " shows " + label->GetComponent<Text>()->GetVisibleText() + "\n";
    return found;
}

std::string TextsWithoutRoom() {
    std::string found;
    for (const Ref<SceneObject>& label : ScreenReader::FindTexts("")) {
        if (label->GetComponentInParents<AutoScrollText>()) continue;  // it runs through its place
        const Ref<Text> text = label->GetComponent<Text>();
        if (!HasRoom(*text))
            found += label->GetParent()->name + "/" + label->name + " has no room for " +
                     text->GetVisibleText() + "\n";
    }
    return found;
}
