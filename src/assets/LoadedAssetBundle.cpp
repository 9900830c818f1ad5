/*
 * Closes the archive once and forgets it; later calls do nothing.
 */
#include "assets/LoadedAssetBundle.h"

#include "engine/Archive.h"

void LoadedAssetBundle::Unload() {
    if (assetBundle) assetBundle->Close();
    assetBundle = nullptr;
}
