#include "battle/states/macros/MacroDefenseSkillMgr.h"

#include "battle/actor/Actor.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/states/macros/MacroMgr.h"

using Order = MacroDefenseSkillMgr::Order;
using Places = std::span<const uint64_t>;

template <class List> static bool Has(const List& list, int32_t index) {
    return index >= 0 && index < std::ssize(list);
}

static size_t SizeOf(BattleTeamType kind) {
    using Mgr = MacroDefenseSkillMgr;
    return kind == BattleTeamType::TeamArenaDefense ? Mgr::teamCount * Mgr::blockSize : Mgr::singleSize;
}

// As much of it as there is.
static Places BlockOf(const Order& order, size_t block) {
    constexpr size_t size = MacroDefenseSkillMgr::blockSize;
    const Places rest = Places(order).subspan(std::min(block * size, order.size()));
    return rest.first(std::min(size, rest.size()));
}

static Order Without(Places all, Places others) {
    Order rest;
    for (const uint64_t serial : all)
        if (std::ranges::count(others, serial) == 0 && std::ranges::count(rest, serial) == 0)
            rest.push_back(serial);
    return rest;
}

bool MacroDefenseSkillMgr::InitInstance() {
    InitTeamArenaUseMacro();
    TeamArenaDefenseIndex = 0;
    IsSingleTeamDefenseUseMacro = false;
    return true;
}

void MacroDefenseSkillMgr::LoadTeamMacroSetting(Kind battleTeamType, const Order& uheroids, bool isUseMacro,
                                                int32_t slotNumber) {
    const bool hasBlocks = battleTeamType == Kind::TeamArenaDefense;
    if (hasBlocks && (slotNumber < 0 || slotNumber >= teamCount)) return;
    SetSwitch(battleTeamType, slotNumber, isUseMacro);

    Shared<Order>& order = _dicMacroTeamMember[battleTeamType];
    if (!order) order = MakeShared<Order>(SizeOf(battleTeamType));
    Order team = uheroids;
    team.resize(hasBlocks ? blockSize : singleSize);
    std::ranges::copy(team, order->begin() + (hasBlocks ? slotNumber * blockSize : 0));
}

bool MacroDefenseSkillMgr::IsUseMacro() const {
    switch (BattleTeamType) {
        case Kind::SingleArenaDefense: return IsSingleTeamDefenseUseMacro;
        case Kind::GuildSiegeDefense: return IsGuildTeamDefenseUseMacro;
        case Kind::TeamArenaDefense:
            return Has(IsTeamAreanUseMacro, TeamArenaDefenseIndex) &&
                   IsTeamAreanUseMacro[TeamArenaDefenseIndex];
        default: return false;
    }
}

void MacroDefenseSkillMgr::SetSwitch(Kind kind, int32_t team, bool isOn) {
    if (kind == Kind::SingleArenaDefense) IsSingleTeamDefenseUseMacro = isOn;
    if (kind == Kind::GuildSiegeDefense) IsGuildTeamDefenseUseMacro = isOn;
    if (kind == Kind::TeamArenaDefense && Has(IsTeamAreanUseMacro, team)) IsTeamAreanUseMacro[team] = isOn;
}

void MacroDefenseSkillMgr::TrySendMacroRegister(Kind battleTeamType) {
    const auto found = _dicMacroTeamMember.find(battleTeamType);
    _tryOutTeamUlongs = found == _dicMacroTeamMember.end() ? nullptr : found->second;
}

Order MacroDefenseSkillMgr::LoadMacroTeamSerialList(Kind battleTeam) const {
    return _dicMacroTeamMember.contains(battleTeam) ? FindTeamMacroList(battleTeam) : Order();
}

int32_t MacroDefenseSkillMgr::LoadMacroIndex(Kind macroTeamType, uint64_t sUlong) {
    if (!_tryOutTeamUlongs || _tryOutTeamUlongs->size() <= singleSize) TrySendMacroRegister(macroTeamType);
    return PlaceOf(sUlong);
}

int32_t MacroDefenseSkillMgr::PlaceOf(uint64_t serial) const {
    if (!_tryOutTeamUlongs) return -1;
    const auto found = std::ranges::find(*_tryOutTeamUlongs, serial);
    return found == _tryOutTeamUlongs->end() ? -1 : static_cast<int32_t>(found - _tryOutTeamUlongs->begin());
}

std::pair<int32_t, int32_t> MacroDefenseSkillMgr::EditedBlock() const {
    const int32_t size = _tryOutTeamUlongs ? static_cast<int32_t>(_tryOutTeamUlongs->size()) : 0;
    if (BattleTeamType != Kind::TeamArenaDefense) return {0, size};
    const int32_t start = TeamArenaDefenseIndex * blockSize;
    return {std::clamp(start, 0, size), std::clamp(start + blockSize, 0, size)};
}

void MacroDefenseSkillMgr::TryTeamMacroRegister(int32_t index, uint64_t sUlong) {
    if (IsVaildTeam(sUlong))
        TryMacroActorUnRegister(sUlong);
    else if (_tryOutTeamUlongs && Has(*_tryOutTeamUlongs, index))
        (*_tryOutTeamUlongs)[index] = sUlong;
}

void MacroDefenseSkillMgr::TryMacroActorUnRegister(uint64_t sUlong) {
    const int32_t place = PlaceOf(sUlong);
    if (place < 0) return;
    Order& order = *_tryOutTeamUlongs;
    auto end = static_cast<int32_t>(order.size());
    if (BattleTeamType == Kind::TeamArenaDefense) end = std::min(end, (place / blockSize + 1) * blockSize);
    order[place] = 0;
    std::rotate(order.begin() + place, order.begin() + place + 1, order.begin() + end);
}

void MacroDefenseSkillMgr::LoadSwapMacroDefenseTeam(Kind, int32_t swaptargetindex, int32_t swapnumber) {
    if (!_tryOutTeamUlongs) return;
    Order& order = *_tryOutTeamUlongs;
    if (Has(order, swaptargetindex) && Has(order, swapnumber))
        std::swap(order[swaptargetindex], order[swapnumber]);
}

void MacroDefenseSkillMgr::ProcesFullTeamMember(Kind battleTeamType, int32_t curTeamCount) {
    if (!_tryOutTeamUlongs || std::ssize(*_tryOutTeamUlongs) == curTeamCount) return;
    _tryOutTeamUlongs->resize(std::max(_tryOutTeamUlongs->size(), SizeOf(battleTeamType)));
}

Order MacroDefenseSkillMgr::FindCompareRemoveUlongs(const Order& curTeamSerialIDs) {
    return Without(std::exchange(_curSavedTeamSerialIDs, curTeamSerialIDs), curTeamSerialIDs);
}

Order MacroDefenseSkillMgr::FindArenaComparerRemove(bool isTeamArena, const Order& curTeamSerialIDs) const {
    Order gone;
    for (int32_t block = 0; _tryOutTeamUlongs && block < (isTeamArena ? teamCount : 1); ++block)
        for (const uint64_t serial :
             Without(BlockOf(*_tryOutTeamUlongs, block), BlockOf(curTeamSerialIDs, block)))
            if (serial != 0) gone.push_back(serial);
    return gone;
}

void MacroDefenseSkillMgr::LoadTeamArenaMacroUse(int32_t index, bool isMacro) {
    if (Has(IsEnemyAutobattleTeam, index)) IsEnemyAutobattleTeam[index] = isMacro;
}

bool MacroDefenseSkillMgr::IsEnemyTeamOnAuto() const {
    return Has(IsEnemyAutobattleTeam, TeamBattleIndex) && IsEnemyAutobattleTeam[TeamBattleIndex];
}

void MacroDefenseSkillMgr::LoadEnemyTeamSetting(const Ref<BattleStage>& battleStage) {
    if (battleStage) InitEnemyActorList(battleStage);
}

void MacroDefenseSkillMgr::InitEnemyActorList(const Ref<BattleStage>& curBattleStage) {
    DefenseActors = curBattleStage->GetActorList(ActorType::Enemy);
    for (const Ref<Actor>& unit : DefenseActors) {
        if (!unit) continue;
        for (int32_t place = 0; Has(_enemyUlongs, place); ++place)
            if (_enemyUlongs[place] != 0 && _enemyUlongs[place] == unit->actorServerSerial)
                unit->SetMacroIndex(place + 1);
        MacroMgr::Instance()->RegisteDefenseEvent(unit);
    }
}
