#pragma once

#include <string>

#include "core/managers/SingletonComponent.h"
#include "data/tables/DataRef.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/StaticEvent.h"

class Actor;
class BattleStage;
class SkillInfo;
struct GDS_BattleDialogue;

// The dialogue lines that a sector brings up while the battle goes on, each at most once. Waves count from 1.
class BattleMsgMgr : public SingletonComponent<BattleMsgMgr> {
    DESCRIBED_COMPONENT
public:
    inline static StaticEvent<std::string, std::string> eventBattleMsg;  // text key, portrait

    void StartSector(int32_t mapID, int32_t sectorID);
    void EndSector() { _waiting.clear(); }

    // Each step of play: the lines that wait for a state of the field.
    void CheckField(const BattleStage& stage, int32_t wave);
    void OnWaveEnd(int32_t wave);
    void OnBossCineEnd();
    void OnDieActor(const Actor& actor);
    void OnFireSkill(const Ref<Actor>& owner, const Shared<SkillInfo>& skill);

private:
    template <class IsDue> void Say(const IsDue& isDue);

    DataRows<GDS_BattleDialogue> _waiting;
    int32_t _wave = 0;  // of the last step
};
