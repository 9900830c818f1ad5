#pragma once

#include <array>
#include <map>
#include <string>
#include <vector>

#include "core/Game.h"
#include "data/tables/DataRef.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/StaticEvent.h"
#include "net/ServerList.h"
#include "roster/heroes/ActorSkillMap.h"

class EquipItem;
class LobbyActor_Status;
class RuneItem;
struct ActorTalentData;
struct GDS_Actor;
struct GDS_Actor_Talent;
struct ProgramItemScript;
struct ProgramSkillScript;
struct ServerDefHeroPreset;
struct ServerDefHeroTalent;
struct ServerDefHeroTalentPreset;

// A hero that the player owns. ActorDataMgr keeps them; only replies of the server change them.
//
// What the hero wears stands in its equipment presets, one of which is the current one. What it can do comes
// from its talents: each talent type has a preset with an ultimate skill and runes, and the hero follows one
// type at a time. The presets are the server's records, edited in place.
class ActorData : public SharedSelf<ActorData> {
public:
    using Hero = Shared<ActorData>;
    using Skill = Shared<ActorSkillData>;
    using Items = std::vector<Shared<EquipItem>>;

    ActorData();
    ~ActorData();

    // False, with the reason in the log, for an unknown row: such a hero is of no use.
    bool Init(uint64_t serial_id, int32_t actor_id, int32_t exp,
              const std::vector<uint64_t>& equip_serial_ids, bool _is_lock_slot, int32_t _leader_Skill_Id);
    void Clear();

    // ---- Who it is ----

    uint64_t actorSerialID() const { return _actorSerialID; }
    const DataRef<GDS_Actor>& actorScript() const { return _actorScript; }
    int32_t actorID() const;                // of the row; 0 without one
    GDE_ActorClassType actorClass() const;  // None without a row
    const std::string& actorName() const;   // the key of its name
    std::string actorLocalizedName() const;
    int32_t actorBundleID() const;  // shared by the grades of one hero
    // The hero's own name for that talent type.
    std::string GetTalnentypeName(GDE_SkillTalentType type) const;
    bool LobbyLookEqual(const Hero& that) const;
    void ChangeActorGrade(const DataRef<GDS_Actor>& new_actor_script, int32_t _leader_skill);

    bool IsLockActor = false;
    bool isExploreTeamMember = false;

    // ---- Level and talent points. A change is announced. ----

    int32_t actorLevel() const { return _actorLevel; }  // that of the account
    void SetActorLevel(int32_t value);
    int32_t beforeLevel() const { return _beforeLevel; }
    int32_t combatPower() const { return _combatPower; }
    int32_t actorExp() const { return _actorExp; }
    int32_t beforeExp() const { return _beforeExp; }
    int32_t actorMinExp() const { return _actorMinExp; }
    int32_t beforeMinExp() const { return _beforeMinExp; }
    int32_t actorMaxExp() const { return _actorMaxExp; }
    int32_t beforeMaxExp() const { return _beforeMaxExp; }
    void SetBeforData();  // the `before` values, from which screens show growth, become those of now

    int32_t talent_point() const { return _talent_point; }  // not spent yet
    int32_t before_talent_point() const { return _before_talent_point; }
    void SetTalent_point(int32_t value);

    // ---- Talents ----

    GDE_SkillTalentType talent_type{};  // the one the hero follows
    // The highest that it may follow.
    GDE_SkillTalentType talent_unlock_type() const { return _talent_unlock_type; }
    void SetTalent_unlock_type(GDE_SkillTalentType value);
    bool IsUnlockTalent(GDE_SkillTalentType type) const { return _talent_unlock_type >= type; }

    const std::vector<Shared<ActorTalentData>>& actor_talent_list() const { return _actor_talent_list; }
    Shared<ActorTalentData> GetTalentData(int32_t talentID) const;
    // The levels learned in that type; starting talents and the type Basic do not count.
    int32_t GetTalentLevel(GDE_SkillTalentType type) const;
    int32_t GetTalentTotalLevel() const;
    // The skills stay as they are until the next ChangeTalentPreset.
    void LoadTalentFromServer(const ServerList<ServerDefHeroTalent>& _talent_list, bool isServer);
    void UpdateUnlockDefaultTalentList(GDE_SkillTalentType type);

    // ---- Skills ----

    // Follows that talent type and makes all skills anew: from talents, runes, equipment and sets.
    void ChangeTalentPreset(GDE_SkillTalentType type);
    const std::vector<Skill>& hasSkills() const { return _hasSkills; }  // what it brings to battle, in order
    const std::array<DataRef<ProgramSkillScript>, 4>& skill_deck_array() const { return _skill_deck_array; }
    // Rune slot 1 comes first.
    const std::array<Shared<RuneItem>, 4>& rune_item_list() const { return _rune_item_list; }
    int32_t CheckEmptySkillSlot() const;  // the first empty place of the deck, from 1; 0 when there is none
    Skill GetSkillData(int32_t skillid) const;
    Skill GetHasTalentActorSkillData(int32_t skillID) const;  // also a skill that stays at home
    Skill GetLeaderSkill() const;
    std::vector<int32_t> GetEquipSkillSyncs() const;  // animations to load

    // Puts a rune, or none, into slot 1, 2 or 4 of a talent preset.
    void ChageRuneInfo(GDE_SkillTalentType presetType, int32_t runeSlot, uint64_t equipRuneidx);
    int32_t GetCurSetItem(bool bFromAccessorySet, int32_t& numSet) const;  // the worn set and how many of it
    // What a hero who wears these has of them: the passive skill of each piece, and the bonuses of their sets.
    static DataRows<ProgramSkillScript> GetEquipmentSkills(const Items& worn);

    // The steps of ChangeTalentPreset, each of which adds skills.
    void LoadTalentSkill();
    Skill AddActorSkillData(const DataRef<GDS_Actor_Talent>& talent, int32_t talentLevel);
    bool AddSkillToTalentSkillList(const Skill& data);
    void UpdateRuneSkill(const Shared<RuneItem>& rune);
    void AddItemSkills();
    void UpdateItemSkill(const DataRef<ProgramItemScript>& itemscript);
    void UpdateSetItemSkills(bool bFromAccessorySet);  // a set of accessories alone counts as armour already
    void InitSkillUpgradeTree();
    void InitUpgradeSkill(int32_t targetSkillID, const Skill& src);
    void RemoveHasSkill(int32_t skillid, bool removeFromTalentSkillList);
    void ClearHasSkills();
    void ClearSkills();  // talents and presets too

    // Skills for test battles.
    void LoadTestSettingSkillFromTalentList(GDE_SkillTalentType _talent_type,
                                            const std::vector<int32_t>& skilldeck,
                                            const std::vector<uint64_t>& runes);
    void InitTestLocalDefaultSkills();
    void InitTestSkills(const std::vector<int32_t>& testSkills);
    bool AddAsUpgradeSrcSkill(int32_t targetSkillID, const Skill& srcSkill);

    // ---- The leader skill as the promotion knows it; battles take GetLeaderSkill ----

    int32_t leaderSkill() const { return _leaderSkill; }
    void SetLeaderSkill(int32_t value);  // 0 changes nothing
    bool isLeaderSkill() const { return _leaderSkill > 0; }

    // ---- Teams ----

    int32_t SlotIndex() const;  // in the current team, from 0; -1: not in it
    bool isCurBattleTeamMember() const { return SlotIndex() >= 0; }
    bool isTeamMember() const { return isCurBattleTeamMember(); }
    bool isDefenseMember() const { return isCurBattleTeamMember(); }
    bool isBattleTeamMember() const { return isCurBattleTeamMember(); }
    bool IsTeamMember(int32_t _team_index) const;
    bool IsTeamLeader() const;  // the profile hero
    void ClearTeamSlotIndex();

    // ---- Stats ----

    int32_t GetMaxHP(bool includeLeaderSkill);
    int32_t GetMaxResource(bool includeLeaderSkill);

    // ---- Equipment ----

    int32_t presetSlot = 0;  // the current preset
    int32_t presetSlotMax() const { return _presetSlotMax; }
    void SetPresetSlotMax(int32_t value) { _presetSlotMax = value; }
    void LoadPresetFromServer(int32_t presetslot, const Shared<ServerDefHeroPreset>& preset);
    Shared<ServerDefHeroPreset> GetPreset(int32_t slot) const;
    std::vector<int32_t> GetPresetSlots() const;  // ascending
    void LoadTalentPresetFromServer(GDE_SkillTalentType talenttype,
                                    const Shared<ServerDefHeroTalentPreset>& preset);
    Shared<ServerDefHeroTalentPreset> GetTalentPreset(GDE_SkillTalentType talenttype) const;
    void ChangePresetSlot(int32_t slot);

    bool IsShowHelmet() const;
    void SetShowHelmet(int32_t _presetslot, bool show);

    // Serials of items and runes alike; 0 is never worn.
    bool IsEquipedItem(uint64_t itemSerial) const;  // in any preset
    bool IsEquipedItemCurPreset(uint64_t itemSerial) const;
    bool IsEquipedItemCurPreset(GDE_ItemSlotType slotType) const;            // anything in that slot
    bool IsEquipedItemPreset(uint64_t itemSerial, int32_t presetNum) const;  // items only

    // The server has put `itemidx` (0: nothing) where `preitemidx` was; a `newheroidx` wears the old item
    // now.
    void UpdatePresetEquipItemFromServer(int32_t presetslot, GDE_ItemSlotType slottype, uint64_t itemidx,
                                         uint64_t preitemidx, int32_t newheroidx);
    // Another hero has taken an item of this one.
    void UpdateOtherActorEquipItem(GDE_ItemSlotType slottype, uint64_t itemidx);
    void UnEquipPresets(int32_t presetslot, const Shared<EquipItem>& item);

    // ---- Events, of all heroes. They outlive a restart of the game: whoever listens stops by itself. ----

    inline static StaticEvent<Hero, int32_t, int32_t> eventChangedExp;  // old, new; never raised
    inline static StaticEvent<Hero, int32_t, int32_t> eventChangedLevel;
    inline static StaticEvent<Hero, int32_t, int32_t> eventChangedTalentPoint;
    inline static StaticEvent<Hero, GDE_SkillTalentType> eventChangedUnlockTalent;
    inline static StaticEvent<> eventChangedLeaderSkill;  // at every set
    // Preset, the item put on and the one taken off; 0 for none.
    inline static StaticEvent<Hero, int32_t, uint64_t, uint64_t> eventChangeEquipItem;
    inline static StaticEvent<Hero> eventChangeTalentSkill;

private:
    void CalculateStatus(bool includeLeaderSkill);
    void AddTalent(int32_t talentID, int32_t level);
    bool UsesTalent(const GDS_Actor_Talent& talent) const;
    void PutIntoDeck(int32_t place, const Skill& skill);
    void FillSkillDeck(const ServerDefHeroTalentPreset& preset);
    void AddEquipmentSkills();
    static int32_t FindSet(Items worn, bool bFromAccessorySet, int32_t& numSet);
    static DataRows<ProgramSkillScript> GetSetSkills(const Items& worn, bool bFromAccessorySet);
    void GrantSkill(const DataRef<ProgramSkillScript>& row);
    void TakeOverEquipItem(GDE_ItemSlotType slottype, const Shared<EquipItem>& item);
    void TakeFromOtherPresets(int32_t presetslot, GDE_ItemSlotType slottype, uint64_t itemidx);

    DataRef<GDS_Actor> _actorScript;
    uint64_t _actorSerialID = 0;
    int32_t _combatPower = 1;
    int32_t _talent_point = 0;
    int32_t _before_talent_point = 0;
    GDE_SkillTalentType _talent_unlock_type{};
    std::vector<Shared<ActorTalentData>> _actor_talent_list;

    ActorSkillMap _talent_skill_list;
    std::vector<Skill> _hasSkills;
    std::array<DataRef<ProgramSkillScript>, 4> _skill_deck_array;
    std::array<Shared<RuneItem>, 4> _rune_item_list;

    int32_t _presetSlotMax = 0;
    std::map<int32_t, Shared<ServerDefHeroPreset>> _presetDic;
    std::map<GDE_SkillTalentType, Shared<ServerDefHeroTalentPreset>> _presetTalentDic;

    int32_t _actorLevel = 1;
    int32_t _beforeLevel = 0;
    int32_t _leaderSkill = 0;
    // The server tells no experience of heroes: after Init it is 0 or 1.
    int32_t _actorExp = 1;
    int32_t _beforeExp = 0;
    int32_t _actorMinExp = 0;
    int32_t _beforeMinExp = 0;
    int32_t _actorMaxExp = 1;
    int32_t _beforeMaxExp = 0;
    int32_t _actorLimitExp = 1;

    Shared<LobbyActor_Status> _lobbyActorStatus;
};
