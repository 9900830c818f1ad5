#include "assets/bundles/LoadedAssetBundle.h"

#include "engine/assets/Archive.h"

void LoadedAssetBundle::Unload() {
    if (assetBundle) assetBundle->Close();
    assetBundle = nullptr;
}
