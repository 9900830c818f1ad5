/*
 * Finds an icon's sprite by kind and name, loading it from its bundle when neither cache has it
 * yet. A request by bundle type is turned into a pool type through one table, and that type picks
 * a dictionary in one of two arrays. Creating an IconCacheData does the loading, and its Unload
 * gives the sprite back, so an entry is unloaded before it is dropped. ClearCache empties the
 * ordinary array alone; the other one goes with ClearDontUnloadCache or ReleaseInstance.
 */
#include "assets/IconCacheMgr.h"

#include "assets/ResExtension.h"
#include "assets/ResourceMgr.h"
#include "engine/platform/Log.h"
#include "engine/space/Sprite.h"
#include "engine/text/Format.h"
#include "engine/text/Utf.h"

DESCRIBE_COMPONENT(IconCacheMgr, SingletonComponent<IconCacheMgr>, FIELDS())

IconCacheData::IconCacheData(PoolIconType poolType, AssetBundleType bundleType, const std::string& iconName,
                             bool isDontUnload)
    : _poolType(poolType), _bundleType(bundleType), _iconName(iconName), isDontUnload(isDontUnload),
      _icon(ResourceMgr::Instance()->LoadAsset<Sprite>(bundleType, iconName, {ResExtension::UI_SPRITE})) {
    // The entry is made even so, with an empty sprite; only debug builds report it.
    if (!_icon && Log::IsDebugBuild())
        Log::Error(FormatText("not found icon: {0} : {1}", bundleType, iconName));
}

// Keeps _icon set, so it is meant to be called once, just before the entry is dropped, as Clear
// and RemoveCache do.
void IconCacheData::Unload() {
    if (_icon) ResourceMgr::Instance()->UnloadAsset(_icon);
}

void IconDictionary::Clear() {
    for (const auto& [name, icon] : iconDic) icon->Unload();
    iconDic.clear();
}

// ---- Kinds ----

struct IconKind {
    AssetBundleType bundle;
    PoolIconType pool;
};
// Read in both directions, so a bundle type or pool type may stand in one row only.
// UI_Icon_Common_First has no row and comes out as Unknown.
static constexpr IconKind kinds[] = {
    {AssetBundleType::UI_Icon_Actor, PoolIconType::UI_Icon_Actor},
    {AssetBundleType::UI_Icon_Skill, PoolIconType::UI_Icon_Skill},
    {AssetBundleType::UI_Icon_Item, PoolIconType::UI_Icon_Item},
    {AssetBundleType::UI_Icon_Rune, PoolIconType::UI_Icon_Rune},
    {AssetBundleType::UI_Icon_Shop, PoolIconType::UI_Icon_Shop},
    {AssetBundleType::UI_Icon_Star, PoolIconType::UI_Icon_Star},
    {AssetBundleType::UI_Icon_Tutorial, PoolIconType::UI_Icon_Tutorial},
    {AssetBundleType::UI_Icon_Condition, PoolIconType::UI_Icon_Condition},
    {AssetBundleType::UI_Icon_SpecialDungeon, PoolIconType::UI_Icon_SpecialDungeon},
    {AssetBundleType::UI_Icon_ETC, PoolIconType::UI_Icon_Etc},
    {AssetBundleType::UI_Dialog_BG, PoolIconType::UI_Dialog_BG},
    {AssetBundleType::UI_Icon_Talent, PoolIconType::UI_Icon_Talent},
    {AssetBundleType::UI_ChapterBanner, PoolIconType::UI_ChapterBanner},
};

PoolIconType IconCacheMgr::GetIconPoolType(AssetBundleType assetType) const {
    for (const IconKind& kind : kinds)
        if (kind.bundle == assetType) return kind.pool;
    return PoolIconType::None;
}

AssetBundleType IconCacheMgr::GetAssetBundleType(PoolIconType _iconType) const {
    for (const IconKind& kind : kinds)
        if (kind.pool == _iconType) return kind.bundle;
    return AssetBundleType::Unknown;
}

// None is -1 and End is one past the last kind, so the indexes 0 to 13 pass.
bool IconCacheMgr::IsValidPoolType(PoolIconType poolType) const {
    return poolType > PoolIconType::None && poolType < PoolIconType::End;
}

// Needs a pool type that passes IsValidPoolType: None would become a huge index, and at() would
// throw.
IconDictionary& IconCacheMgr::CacheOf(PoolIconType poolType, bool isDontUnload) {
    return (isDontUnload ? _dontUnloadCacheArray : _cacheArray).at(static_cast<size_t>(poolType));
}

// ---- Icons ----

Ref<Sprite> IconCacheMgr::Load(AssetBundleType bundleType, const std::string& iconName) {
    const Shared<IconCacheData> data = GetCachedIconData(bundleType, iconName);
    return data ? data->Load() : nullptr;
}

Ref<Sprite> IconCacheMgr::Load(PoolIconType poolType, const std::string& iconName) {
    // A pool type without a row becomes Unknown, which has no pool in turn, so the answer is
    // empty.
    return Load(GetAssetBundleType(poolType), iconName);
}

Ref<Sprite> IconCacheMgr::LoadItemGrade(GDE_ItemGradeType grade) {
    // None itself passes; only values below it or from End on are refused.
    if (grade < GDE_ItemGradeType::None || grade >= GDE_ItemGradeType::End) return nullptr;
    return Load(AssetBundleType::UI_Icon_Item, "grade_" + ToLower(EnumName(grade)));
}

Shared<IconCacheData> IconCacheMgr::GetCachedIconData(AssetBundleType bundleType,
                                                      const std::string& iconName) {
    const PoolIconType pool = GetIconPoolType(bundleType);
    if (!IsValidPoolType(pool)) return nullptr;
    // A name can be in both arrays when it was added first without and then with isDontUnload; the
    // kept entry then wins.
    for (const bool isDontUnload : {true, false}) {
        const auto& icons = CacheOf(pool, isDontUnload).iconDic;
        if (const auto found = icons.find(iconName); found != icons.end()) return found->second;
    }
    // A missing one is remembered, too, and not looked for again.
    const auto data = MakeShared<IconCacheData>(pool, bundleType, iconName, false);
    CacheOf(pool, false).iconDic.emplace(iconName, data);
    return data;
}

void IconCacheMgr::OnCache(AssetBundleType bundleType, const std::string& iconName, bool, bool remove) {
    const PoolIconType pool = GetIconPoolType(bundleType);
    if (!IsValidPoolType(pool)) return;
    // Both branches use the ordinary array. Unknown will do for a removal, because RemoveCache
    // ignores the bundle type.
    if (remove)
        RemoveCache(pool, AssetBundleType::Unknown, iconName, false);
    else
        AddCache(pool, bundleType, iconName, false);
}

void IconCacheMgr::AddCache(PoolIconType poolType, AssetBundleType bundleType, const std::string& iconName,
                            bool isDontUnload) {
    if (CacheOf(poolType, true).iconDic.contains(iconName)) return;
    auto& icons = CacheOf(poolType, isDontUnload).iconDic;
    // Looked up before MakeShared, because making the entry already loads the sprite; a rejected
    // duplicate would never be unloaded.
    if (!icons.contains(iconName))
        icons.emplace(iconName, MakeShared<IconCacheData>(poolType, bundleType, iconName, isDontUnload));
}

void IconCacheMgr::RemoveCache(PoolIconType poolType, AssetBundleType, const std::string& iconName,
                               bool isDontUnload) {
    auto& icons = CacheOf(poolType, isDontUnload).iconDic;
    const auto found = icons.find(iconName);
    if (found == icons.end()) return;
    // Erasing alone would not give the sprite back, as nothing but Unload does that here.
    found->second->Unload();
    icons.erase(found);
}

void IconCacheMgr::ClearCache() {
    for (IconDictionary& icons : _cacheArray) icons.Clear();
}

void IconCacheMgr::ClearDontUnloadCache() {
    for (IconDictionary& icons : _dontUnloadCacheArray) icons.Clear();
}

void IconCacheMgr::ReleaseInstance() {
    ClearDontUnloadCache();
    ClearCache();
}
