#pragma once

#include <array>
#include <string>
#include <vector>

#include "assets/patch/PatchList.h"
#include "engine/world/Lasting.h"

// The patch list of this start: every bundle with its hash, size, CRC and dependencies, and the places that
// follow from them on the content server and in the cache. Not valid until a list was loaded.
class AssetBundlePatch {
public:
    static constexpr bool WITH_CRC_HASH_FOLDER_NAME = true;
    using Hash128 = std::array<uint8_t, 16>;

    static void LoadPatchData(const std::string& text);
    static bool IsValid() { return !_totalDic->empty() && !_allBundleList->empty(); }

    static const PatchList::Table& totalDic() { return *_totalDic; }
    static const std::vector<std::string>& variants() { return *_variants; }
    // In the order of the file.
    static const std::vector<std::string>& allBundleList() { return *_allBundleList; }
    static const std::string& patchlistVersion() { return *_patchlistVersion; }
    static const std::string& patchlistTimeStamp() { return *_patchlistTimeStamp; }

    // ---- One bundle; an unlisted one has nothing: empty, 0, nullptr ----

    static const AssetBundlePatchData* GetTotalData(const std::string& name);
    static std::string GetBundleHashString(const std::string& name);
    static Hash128 GetBundleHash128(const std::string& name);
    static int32_t GetBundleSize(const std::string& name);
    static uint32_t GetBundleCRC(const std::string& name);
    static std::vector<std::string> GetAllDependency(const std::string& name);

    // ---- Places: `base` + "<hash>-<crc>/" + file name ----

    static std::string MakeHashFolderName(const std::string& hash, const std::string& crc) {
        return hash + "-" + crc;
    }
    static std::string GetHashFolderName(const std::string& name);
    static std::string MakeHashBundleURL(const std::string& base, const std::string& name);  // without ".pak"
    static std::string MakeHashBundlePath(const std::string& base, const std::string& name);

    // ---- Variants: bundles whose name has a suffix of its own, "icons.hd" ----

    static std::string GetBundleName_ExceptVariant(const std::string& name);
    // The active variant, if it is listed.
    static std::string GetBundleName_InclusionVariant(const std::string& name);

private:
    inline static Lasting<PatchList::Table> _totalDic;
    inline static Lasting<std::vector<std::string>> _variants;
    inline static Lasting<std::vector<std::string>> _allBundleList;
    inline static Lasting<std::string> _patchlistVersion;
    inline static Lasting<std::string> _patchlistTimeStamp;
};
