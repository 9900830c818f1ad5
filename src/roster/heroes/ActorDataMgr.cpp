#include "roster/heroes/ActorDataMgr.h"

#include <algorithm>

#include "battle/flow/BattleDataMgr.h"
#include "data/GameDB.h"
#include "data/tables/AccountTables.h"
#include "data/tables/ActorTables.h"
#include "engine/platform/Log.h"
#include "engine/text/Format.h"
#include "net/account/AccountMgr.h"
#include "net/packets/ServerRecords.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataList.h"
#include "roster/heroes/HeroIndex.h"

bool ActorDataMgr::InitInstance() {
    for (int32_t order = 0; order < ToInt(ActorDataAlignType::End); ++order) {
        const Shared<ActorDataList> list = MakeShared<ActorDataList>();
        list->Init(static_cast<ActorDataAlignType>(order), ActorIgnoreFilter::None);
        list->BeginProcess();
        _alignList.push_back(list);
    }
    AccountMgr::eventChangedAccountLevel.Add(Bind<&ActorDataMgr::OnChangeAccountLevel>(this));
    return true;
}

void ActorDataMgr::ReleaseInstance() {
    AccountMgr::eventChangedAccountLevel.Remove(Bind<&ActorDataMgr::OnChangeAccountLevel>(this));
    for (const Shared<ActorDataList>& list : _alignList) list->EndProcess();
    const auto clear = [](auto&... events) { (events.Clear(), ...); };
    clear(eventAddedActorData, eventRemoveActorData, eventRemovedActorData, eventSelectedActorData,
          eventChangedActorScript, eventChangedActorScriptLevel, eventGrowupActorData, eventPromoteActorData,
          eventProfileActorData, eventChangedProfileActor, eventHerolock, eventChangedClassAlignType,
          eventChangedElementAlignType, eventChangedScrollSize, eventSellHero, eventChangedSellMode,
          eventChangedGrowupMode, eventChangedPromotionMode, eventChangedWideActorListMode,
          eventChangedIngredientList, eventAniStartIngredient, eventAniAllEndIngredient, eventOpenRuneInven);
}

// ---- Heroes come and go ----

uint64_t ActorDataMgr::NewSerialID_ForClientOnly() { return ++*serial_id_for_client_only; }

ActorDataMgr::Hero ActorDataMgr::GenerateActor(uint64_t serial, int32_t actorId, int32_t exp,
                                               const std::vector<uint64_t>& itemSerials, bool isLock,
                                               int32_t leaderSkill) {
    if (FindActor(serial)) {
        Log::Error(FormatText("duplicated hero serial. serial='{0}' hero_id='{1}'", serial, actorId));
        return {};
    }
    const Hero hero = MakeShared<ActorData>();
    if (!hero->Init(serial, actorId, exp, itemSerials, isLock, leaderSkill)) return {};
    _actorDataDic[serial] = hero;
    eventAddedActorData.Raise(hero);
    return hero;
}

void ActorDataMgr::AddActor(const Shared<ServerDefHero>& record,
                            const ServerList<ServerDefHeroPreset>& presets,
                            const ServerList<ServerDefHeroTalentPreset>& talentPresets) {
    if (!record) {
        if (Log::IsDebugBuild()) Log::Info("[ActorDataMgr] DefHero is null.");
        return;
    }
    const Hero hero = GenerateActor(SerialOf(record->heroidx), record->heroid, 0, {}, false, 0);
    if (!hero) return;

    hero->SetTalent_point(record->talent_point);
    hero->talent_type = static_cast<GDE_SkillTalentType>(record->talent_type);
    hero->SetTalent_unlock_type(static_cast<GDE_SkillTalentType>(record->talent_unlock_type));
    hero->LoadTalentFromServer(record->talent_list, true);
    hero->SetPresetSlotMax(record->presetmaxslot);
    if (presets) {
        for (const Shared<ServerDefHeroPreset>& preset : *presets)
            if (preset->heroidx == record->heroidx) hero->LoadPresetFromServer(preset->slot, preset);
    }
    if (talentPresets) {
        for (const Shared<ServerDefHeroTalentPreset>& preset : *talentPresets) {
            preset->Convert();
            if (preset->heroidx == record->heroidx)
                hero->LoadTalentPresetFromServer(static_cast<GDE_SkillTalentType>(preset->talenttype),
                                                 preset);
        }
    }
    hero->SetActorLevel(AccountMgr::Instance()->accountLevel);
}

void ActorDataMgr::AddActor(uint64_t serial, int32_t actorId, int32_t exp, int32_t leaderSkill) {
    AddOwnsBundle(actorId);
    GenerateActor(serial, actorId, exp, {}, false, leaderSkill);
}

ActorDataMgr::Hero ActorDataMgr::AddClientActor(int32_t actorId, int32_t level) {
    const Hero hero = GenerateActor(NewSerialID_ForClientOnly(), actorId, 0, {}, false, 0);
    if (hero) hero->SetActorLevel(level);
    return hero;
}

void ActorDataMgr::AddActor_ClientOnly(int32_t actorId) {
    GenerateActor(NewSerialID_ForClientOnly(), actorId, 0, {}, false, 0);
}

void ActorDataMgr::Test() {
    if (!_actorDataDic.empty()) return;
    BattleDataMgr::Instance();
    for (const int32_t actorId : {64, 74, 34, 44, 54}) AddActor_ClientOnly(actorId);
}

void ActorDataMgr::DoRemoveActor(uint64_t serial) {
    const Hero hero = FindActor(serial);
    if (!hero) return;
    eventRemoveActorData.Raise(hero);
    hero->ClearTeamSlotIndex();
    _actorDataDic.erase(serial);
    eventRemovedActorData.Raise(hero->actorID());
}

void ActorDataMgr::DoRemoveActorAll() {
    ClearActorAlignList();
    for (const auto& [serial, hero] : _actorDataDic) hero->ClearTeamSlotIndex();
    _actorDataDic.clear();
    _toldNotices.clear();
}

// ---- Finding them ----

ActorDataMgr::Hero ActorDataMgr::FindActor(uint64_t serial) const {
    const auto found = _actorDataDic.find(serial);
    return found == _actorDataDic.end() ? nullptr : found->second;
}

template <class Fits> ActorDataMgr::Hero ActorDataMgr::FirstActor(const Fits& fits) {
    for (const auto& [serial, hero] : _actorDataDic)
        if (fits(hero)) return hero;
    return {};
}

ActorDataMgr::Hero ActorDataMgr::FindActorDataByActorID(int32_t actorId) {
    return FirstActor([&](const Hero& hero) { return hero->actorID() == actorId; });
}

bool ActorDataMgr::GetActorList(std::vector<Hero>& result) const {
    for (const auto& [serial, hero] : _actorDataDic) result.push_back(hero);
    return !_actorDataDic.empty();
}

Shared<ActorDataList> ActorDataMgr::GetActorList(ActorDataAlignType order) const {
    const auto index = static_cast<uint32_t>(order);
    return index < _alignList.size() ? _alignList[index] : nullptr;
}

int32_t ActorDataMgr::actorListCount() { return static_cast<int32_t>(_actorDataDic.size()); }

void ActorDataMgr::DumpActorList(ActorDataList& list) {
    list.ClearList();
    const Shared<ActorDataList> source = GetActorList(list.curAlignType());
    if (!source) return;
    for (const Hero& hero : source->actorList()) list.InsertActor(hero, true);
}

void ActorDataMgr::ClearActorAlignList() {
    for (const Shared<ActorDataList>& list : _alignList) list->ClearList();
}

ActorDataMgr::Hero ActorDataMgr::GetActorHasItem(uint64_t itemSerial) {
    return FirstActor([&](const Hero& hero) { return hero->IsEquipedItem(itemSerial); });
}

void ActorDataMgr::GetActorList_ForTeamRegist(std::vector<Hero>& result, GDE_ActorClassType excluded) const {
    GetActorList(result);
    std::erase_if(result, [&](const Hero& hero) { return hero->actorClass() == excluded; });
}

ActorDataMgr::Hero ActorDataMgr::FindActorForPromoteConsume(int32_t actorId, const Hero& excluded) {
    return FirstActor([&](const Hero& hero) {
        return hero->actorID() == actorId && hero != excluded && !hero->isCurBattleTeamMember() &&
               !hero->isDefenseMember();
    });
}

bool ActorDataMgr::IsNewActorBattleTeam(uint64_t serial) const {
    const Hero hero = FindActor(serial);
    return hero && (hero->isCurBattleTeamMember() || hero->isDefenseMember());
}

bool ActorDataMgr::CheckActorState(const Hero& hero) {
    return hero && !hero->IsTeamLeader() && !hero->isExploreTeamMember && !hero->isCurBattleTeamMember() &&
           !hero->isDefenseMember();
}

int32_t ActorDataMgr::GetSelectedActorIndex(ActorDataList* list) const {
    return list && selected_actor_data ? list->FindDataIndexFromSerial(selected_actor_data->actorSerialID())
                                       : -1;
}

// ---- Selection and profile ----

void ActorDataMgr::SetSelectedActorData(const Hero& hero) {
    if (hero == selected_actor_data) return;
    selected_actor_data = hero;
    eventSelectedActorData.Raise(hero);
}

void ActorDataMgr::SetSelectedActorScript(const DataRef<GDS_Actor>& row) {
    if (row == _selectedActorScript) return;
    _selectedActorScript = row;
    eventChangedActorScript.Raise(row);
}

void ActorDataMgr::TryEventChangedActorScriptLevel(int32_t level) {
    eventChangedActorScriptLevel.Raise(_selectedActorScript, level);
}

void ActorDataMgr::SetProfileActorData(const Hero& hero) {
    if (hero == _profileActorData) return;
    _profileActorData = hero;
    eventChangedProfileActor.Raise(hero);
}

void ActorDataMgr::SetProfileActor(uint64_t serial) {
    SetProfileActorData(FindActor(serial));
    eventProfileActorData.Raise(_profileActorData);
}

void ActorDataMgr::OnChangeAccountLevel(int32_t before, int32_t level) {
    if (before == 0) return;  // the login
    int32_t points = 0;
    for (int32_t gained = before + 1; gained <= level; ++gained)
        if (const DataRef<GDS_AccountExp> row = GameDB::Instance()->FindAccountExpScript(gained))
            points += row->TalentPoint;
    std::vector<Hero> heroes;
    GetActorList(heroes);
    for (const Hero& hero : heroes) {
        hero->SetActorLevel(level);
        hero->SetTalent_point(hero->talent_point() + points);
    }
}
