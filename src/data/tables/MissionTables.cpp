/*
 * Gives the field lists of the mission and achievement records, one DESCRIBE for each struct of
 * the header that carries DESCRIBED_RECORD.
 */
#include "data/tables/MissionTables.h"

// Similar records spell similar fields differently, so a line can't be copied between them
// unchecked: this one has ReqContentsType, an enum, where the weekly one has ReqContentsID, a
// number. The guide record links on by NextMission, others by NextAchieveID. The event times are
// described as text.
DESCRIBE(GDS_Mission, ID, InName, MissionType, MissionParam, MissionCount, ReqTeamLevel, Exp, ClearRewardType,
         ClearRewardID, ClearRewardCount, ClearRewardLevel, ClearRewardFreeGem, ClearRewardMissionToken,
         ReqContentsType, MissionEventType, EventStartTime, EventEndTime)

DESCRIBE(GDS_WeeklyMission, ID, InName, MissionType, MissionParam, MissionCount, TeamExp, ClearRewardType,
         ClearRewardID, ClearRewardCount, ClearRewardLevel, NextAchieveID, ReqContentsID)

DESCRIBE(GDS_GuideMission, ID, InName, MissionType, MissionParam, MissionCount, Exp, ClearRewardType,
         ClearRewardID, ClearRewardCount, ClearRewardLevel, NextMission, UnlockContentsID, ForceComplete)

DESCRIBE(GDS_PersonalMission, ID, InName, ActorID, MissionType, MissionParam, MissionCount, DialogID,
         ClearRewardType, ClearRewardID, ClearRewardCount, ClearRewardLevel, NextAchieveID, ResetCount)

DESCRIBE(GDS_Achieve, ID, InName, MissionType, MissionParam, MissionCount, ClearRewardType, ClearRewardID,
         ClearRewardCount, ClearRewardLevel, NextAchieveID, ContentsUnlockID)

DESCRIBE(GDS_Google_Achieve, ID, InName, AchieveType, Count, Param1, Param2, Param3, Appear_ReqMissionID,
         GoogleEXP, PID)
