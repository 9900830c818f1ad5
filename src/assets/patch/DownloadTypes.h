#pragma once

#include "core/Game.h"
#include "core/util/Flags.h"
#include "engine/world/Type.h"

// What can happen to a download, and what the configuration announces.
DESCRIBED_ENUM(AssetBundleFlag, int32_t, None = 0, Downloading = 1, Operation = 2, AskRetry = 4,
               FailBundleWrite = 8, AskRetry_CRC = 16)
FLAGS(AssetBundleFlag)

DESCRIBED_ENUM(DownloadDataType, int32_t, File = 0, Bundle)

DESCRIBED_ENUM(FailDownload, int32_t, None = 0, WWWError, TimeOut, NotReachable, CRC, NotFound)

DESCRIBED_ENUM(WWWDownloadError, int32_t, None = 0, AutoCRC_Retry, CRC_Error, CRC_Error_But_Write, WWW_Error)

DESCRIBED_ENUM(PatchIssue, int32_t, None = 0, GameVersion, Maintenace, PreparePatch, InvaidData = 100)

DESCRIBED_ENUM(ServiceType, int32_t, None = 0, SoftRelease)
