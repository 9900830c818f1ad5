#pragma once

#include "core/Game.h"

#include <string_view>

#include "data/sync/ActorAnimSyncData.h"

DESCRIBED_ENUM(AnimSyncLoadResult, int32_t, Success = 0, NotFoundSyncFile, NotFoundJsonFile, End_Steady,
               Failed_Small_FileSize, Failed_Invalid_Character_Name, Failed_FileOpen, Failed_OverVersion,
               Failed_Nothing_OldVersion_Load_Function, Failed_Read_Total_Event_Count, Failed_Read_Version,
               Failed_Read_CrashFile, Failed_Read_Binreader_Allocate)

// Reads the animation-sync file of a model: its animations, each with its events. The oldest files hold only
// events, which name their animation themselves.
class AnimSyncIntegratedDataLoader {
public:
    using LoadResult = AnimSyncLoadResult;
    static constexpr int32_t currentVersion = 12;
    static constexpr size_t smallestFile = 64;

    // Whatever is read before a failure stays in `syncs`.
    static LoadResult LoadBinSyncData(std::string_view actorBundleName, ActorAnimSyncData::Syncs& syncs);
};
