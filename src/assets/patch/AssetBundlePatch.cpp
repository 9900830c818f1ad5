#include "assets/patch/AssetBundlePatch.h"

#include <algorithm>

#include "assets/bundles/BundleMgr.h"
#include "assets/bundles/BundlePath.h"

void AssetBundlePatch::LoadPatchData(const std::string& text) {
    _allBundleList->clear();
    if (!PatchList::Loader::Load(text, *_totalDic, *_variants, *_patchlistVersion, *_patchlistTimeStamp))
        return;
    for (const auto& [name, data] : *_totalDic) _allBundleList->push_back(name);
}

const AssetBundlePatchData* AssetBundlePatch::GetTotalData(const std::string& name) {
    const auto found = _totalDic->find(name);
    return found == _totalDic->end() ? nullptr : &found->second;
}

std::string AssetBundlePatch::GetBundleHashString(const std::string& name) {
    const AssetBundlePatchData* const data = GetTotalData(name);
    return data == nullptr ? "" : data->hash;
}

AssetBundlePatch::Hash128 AssetBundlePatch::GetBundleHash128(const std::string& name) {
    Hash128 hash{};
    const std::string text = GetBundleHashString(name);
    for (size_t i = 0; i < hash.size() && 2 * i + 1 < text.size(); ++i)
        hash[i] = static_cast<uint8_t>(std::stoi(text.substr(2 * i, 2), nullptr, 16));
    return hash;
}

int32_t AssetBundlePatch::GetBundleSize(const std::string& name) {
    const AssetBundlePatchData* const data = GetTotalData(name);
    return data == nullptr ? 0 : data->size;
}

uint32_t AssetBundlePatch::GetBundleCRC(const std::string& name) {
    const AssetBundlePatchData* const data = GetTotalData(name);
    return data == nullptr ? 0 : data->crc;
}

std::vector<std::string> AssetBundlePatch::GetAllDependency(const std::string& name) {
    const AssetBundlePatchData* const data = GetTotalData(name);
    return data == nullptr ? std::vector<std::string>() : data->dependencyList;
}

std::string AssetBundlePatch::GetHashFolderName(const std::string& name) {
    const AssetBundlePatchData* const data = GetTotalData(name);
    return data == nullptr ? "" : MakeHashFolderName(data->hash, std::to_string(data->crc));
}

std::string AssetBundlePatch::MakeHashBundleURL(const std::string& base, const std::string& name) {
    const std::string leaf = name.substr(name.rfind('/') + 1);
    return IsValid() ? base + GetHashFolderName(name) + "/" + leaf : base + leaf;
}

std::string AssetBundlePatch::MakeHashBundlePath(const std::string& base, const std::string& name) {
    const std::string file = Bundle::Path::MakePackFileName(name);
    return IsValid() ? base + GetHashFolderName(name) + "/" + file : base + file;
}

std::string AssetBundlePatch::GetBundleName_ExceptVariant(const std::string& name) {
    const bool isVariant = std::find(_variants->begin(), _variants->end(), name) != _variants->end();
    return isVariant ? name.substr(0, name.rfind('.')) : name;
}

std::string AssetBundlePatch::GetBundleName_InclusionVariant(const std::string& name) {
    const std::string base = GetBundleName_ExceptVariant(name);
    const std::string active = BundleMgr::activatedVariant();
    if (active.empty()) return base;
    const std::string variant = base + "." + active;
    return std::find(_variants->begin(), _variants->end(), variant) != _variants->end() ? variant : base;
}
