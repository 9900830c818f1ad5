/*
 * Defines the members of ActorDataMgr, nearly all of which pass straight to NotBuilt() and touch
 * neither their arguments nor any state of the manager. Where a result is due, a neutral value
 * follows the call: false, 0 or an empty object, reached only if NotBuilt() returns. InitInstance
 * and ReleaseInstance are the exceptions and do not call it. Callers therefore have to cope with
 * the neutral values described below.
 */
#include "roster/ActorDataMgr.h"

#include "core/NotBuilt.h"

uint64_t ActorDataMgr::NewSerialID_ForClientOnly() {
    NotBuilt();
    return {};
}

// The parameters have no names because the body reads none of them; their types and order must
// still match the declaration in the class.
ActorDataMgr::Hero ActorDataMgr::GenerateActor(uint64_t, int32_t, int32_t, const std::vector<uint64_t>&, bool,
                                               int32_t) {
    NotBuilt();
    return {};
}

// The argument types choose between the two AddActor overloads: this one takes a server hero with
// its preset lists, the other four plain numbers.
void ActorDataMgr::AddActor(const Shared<ServerDefHero>&, const ServerList<ServerDefHeroPreset>&,
                            const ServerList<ServerDefHeroTalentPreset>&) {
    NotBuilt();
}

void ActorDataMgr::AddActor(uint64_t, int32_t, int32_t, int32_t) { NotBuilt(); }

ActorDataMgr::Hero ActorDataMgr::AddClientActor(int32_t, int32_t) {
    NotBuilt();
    return {};
}

void ActorDataMgr::AddActor_ClientOnly(int32_t) { NotBuilt(); }

void ActorDataMgr::DoRemoveActor(uint64_t) { NotBuilt(); }

void ActorDataMgr::DoRemoveActorAll() { NotBuilt(); }

// An empty Hero comes back, so callers must test the result before they use it. The same goes for
// the other members here that return a Hero.
ActorDataMgr::Hero ActorDataMgr::FindActor(uint64_t) {
    NotBuilt();
    return {};
}

ActorDataMgr::Hero ActorDataMgr::FindActorDataByActorID(int32_t) {
    NotBuilt();
    return {};
}

// The vector stays as the caller passed it, neither cleared nor filled. Entries from an earlier
// use would still be in it, so the returned false is what tells the caller not to read it.
bool ActorDataMgr::GetActorList(std::vector<Hero>&) {
    NotBuilt();
    return false;
}

// Shares its name with the function above but returns a list object instead of filling one. The
// result is an empty pointer, not a list with no heroes, so even Count() must wait for a null
// check.
Shared<ActorDataList> ActorDataMgr::GetActorList(ActorDataAlignType) {
    NotBuilt();
    return {};
}

// Empty braces value-initialise the int32_t, which makes the result 0.
int32_t ActorDataMgr::actorListCount() {
    NotBuilt();
    return {};
}

void ActorDataMgr::DumpActorList(ActorDataList&) { NotBuilt(); }

void ActorDataMgr::ClearActorAlignList() { NotBuilt(); }

ActorDataMgr::Hero ActorDataMgr::GetActorHasItem(uint64_t) {
    NotBuilt();
    return {};
}

void ActorDataMgr::GetActorList_ForTeamRegist(std::vector<Hero>&, GDE_ActorClassType) { NotBuilt(); }

ActorDataMgr::Hero ActorDataMgr::FindActorForPromoteConsume(int32_t, const Hero&) {
    NotBuilt();
    return {};
}

bool ActorDataMgr::IsNewActorBattleTeam(uint64_t) {
    NotBuilt();
    return false;
}

bool ActorDataMgr::CheckActorState(const Hero&) {
    NotBuilt();
    return false;
}

// The result is 0, which is also the position of the first hero in a list. It differs from the -1
// with which ActorDataList::FindDataIndexFromSerial reports a hero that is not there.
int32_t ActorDataMgr::GetSelectedActorIndex(ActorDataList*) {
    NotBuilt();
    return {};
}

void ActorDataMgr::SetSelectedActorData(const Hero&) { NotBuilt(); }

void ActorDataMgr::SetSelectedActorScript(const DataRef<GDS_Actor>&) { NotBuilt(); }

void ActorDataMgr::TryEventChangedActorScriptLevel(int32_t) { NotBuilt(); }

void ActorDataMgr::SetProfileActorData(const Hero&) { NotBuilt(); }

void ActorDataMgr::SetProfileActor(uint64_t) { NotBuilt(); }

void ActorDataMgr::OnChangeAccountLevel(int32_t, int32_t) { NotBuilt(); }

bool ActorDataMgr::CheckHeroNotice() {
    NotBuilt();
    return false;
}

bool ActorDataMgr::isHeroNotice() {
    NotBuilt();
    return false;
}

int32_t ActorDataMgr::GetBundleID(int32_t) {
    NotBuilt();
    return {};
}

void ActorDataMgr::AddOwnsBundle(int32_t) { NotBuilt(); }

void ActorDataMgr::InitOwnsBundleList(const std::vector<int32_t>&) { NotBuilt(); }

bool ActorDataMgr::IsSameBundle(int32_t) {
    NotBuilt();
    return false;
}

int32_t ActorDataMgr::GetOwnsHeroCount() {
    NotBuilt();
    return {};
}

void ActorDataMgr::InitBundleActorData() { NotBuilt(); }

// Returns a default-made set of rows by value, so the caller owns what it receives.
DataRows<GDS_Actor> ActorDataMgr::GetBundleActorList(int32_t) {
    NotBuilt();
    return {};
}

DataRef<GDS_Actor> ActorDataMgr::GetMaxGradeActorScript(int32_t) {
    NotBuilt();
    return {};
}

bool ActorDataMgr::IsGradeMaxLevel(const Hero&) {
    NotBuilt();
    return false;
}

// The number of arguments chooses between the two overloads; both answer false.
bool ActorDataMgr::IsFirstMaxLevel(int32_t, int32_t) {
    NotBuilt();
    return false;
}

bool ActorDataMgr::IsFirstMaxLevel(int32_t) {
    NotBuilt();
    return false;
}

void ActorDataMgr::SetIsSellHeroMode(bool) { NotBuilt(); }

void ActorDataMgr::SetIsGrowupMode(bool) { NotBuilt(); }

void ActorDataMgr::SetIsPromotionMode(bool) { NotBuilt(); }

void ActorDataMgr::SetIsWideActorListMode(bool) { NotBuilt(); }

void ActorDataMgr::SetIsOpenRuneInven(bool) { NotBuilt(); }

void ActorDataMgr::SetEventChangedClassAlignType() { NotBuilt(); }

void ActorDataMgr::SetEventChangedElementAlignType() { NotBuilt(); }

void ActorDataMgr::SetEventChangedScrollSize() { NotBuilt(); }

bool ActorDataMgr::IsIngredient(const Hero&) {
    NotBuilt();
    return false;
}

void ActorDataMgr::AddIngredient(const Hero&) { NotBuilt(); }

void ActorDataMgr::RemoveIngredientActorData(const Hero&) { NotBuilt(); }

void ActorDataMgr::AddIngredientActorData(const Hero&) { NotBuilt(); }

void ActorDataMgr::MsgNotify_IngredientMaxLevel(bool) { NotBuilt(); }

// As with the vector overload of GetActorList, the list keeps what the caller had in it and only
// the result speaks.
bool ActorDataMgr::FindIngredientSerialList(std::vector<uint64_t>&) {
    NotBuilt();
    return false;
}

int32_t ActorDataMgr::GetIngredientCount() {
    NotBuilt();
    return {};
}

void ActorDataMgr::ClearIngredientDataList() { NotBuilt(); }

void ActorDataMgr::SetEventAniStartIngredient(float) { NotBuilt(); }

void ActorDataMgr::SetEventAniEndIngredient() { NotBuilt(); }

// Neither the hero nor the number is written. A caller that leaves the number uninitialised must
// read it only after true.
bool ActorDataMgr::FindHeroSellCheckData(Hero&, int32_t&) {
    NotBuilt();
    return false;
}

void ActorDataMgr::DoHeroSell(int32_t, const std::vector<uint64_t>&) { NotBuilt(); }

void ActorDataMgr::TryCombineActor(const Hero&, int32_t, int32_t) { NotBuilt(); }

void ActorDataMgr::TryPromoteActor(const Hero&) { NotBuilt(); }

void ActorDataMgr::DoPromoteActor(uint64_t, int32_t, int32_t, const std::vector<uint64_t>&, int32_t) {
    NotBuilt();
}

void ActorDataMgr::SetHeroBeforInfo(const Hero&) { NotBuilt(); }

void ActorDataMgr::SetGrowupState(const Hero&, int32_t, int32_t) { NotBuilt(); }

void ActorDataMgr::OnGoldBuyShop(bool) { NotBuilt(); }

void ActorDataMgr::MessageBox_Default(const std::string&, const std::string&) { NotBuilt(); }

// Gives 0 whatever grade is passed in.
int32_t ActorDataMgr::GetNextUpgradeGrade(int32_t) {
    NotBuilt();
    return {};
}

// Reports success without doing any work, so bringing the manager up does not depend on
// NotBuilt().
bool ActorDataMgr::InitInstance() { return true; }

// InitInstance acquires nothing, so there is nothing to give back here.
void ActorDataMgr::ReleaseInstance() {}
