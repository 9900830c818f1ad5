/*
 * Turns a file's bytes, unparsed, into a DataAsset; the same loader is registered for four
 * extensions during static initialization, so text and tables arrive exactly as stored.
 */
#include "engine/assets/DataAsset.h"

#include "engine/assets/AssetLoaders.h"

namespace engine {

DESCRIBE_OBJECT(DataAsset, Asset)

namespace {

Asset* LoadData(const AssetFile& file) {
    DataAsset* const asset = new DataAsset();
    asset->bytes = file.bytes;
    return asset;
}

const AssetLoaders::Registration<DataAsset> bytes{".bytes", &LoadData};
const AssetLoaders::Registration<DataAsset> text{".txt", &LoadData};
const AssetLoaders::Registration<DataAsset> json{".json", &LoadData};
const AssetLoaders::Registration<DataAsset> csv{".csv", &LoadData};

}  // namespace
}  // namespace engine
