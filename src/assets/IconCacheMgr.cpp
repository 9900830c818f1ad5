#include "assets/IconCacheMgr.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(IconCacheMgr, SingletonComponent<IconCacheMgr>, FIELDS())

Ref<Sprite> IconCacheMgr::Load(AssetBundleType, const std::string&) {
    NotBuilt();
    return {};
}

Ref<Sprite> IconCacheMgr::Load(PoolIconType, const std::string&) {
    NotBuilt();
    return {};
}

Ref<Sprite> IconCacheMgr::LoadItemGrade(GDE_ItemGradeType) {
    NotBuilt();
    return {};
}

void IconCacheMgr::Unload(const Ref<Sprite>&) { NotBuilt(); }

void IconCacheMgr::OnCache(AssetBundleType, const std::string&, bool, bool) { NotBuilt(); }

void IconCacheMgr::AddCache(PoolIconType, AssetBundleType, const std::string&, bool) { NotBuilt(); }

void IconCacheMgr::RemoveCache(PoolIconType, AssetBundleType, const std::string&, bool) { NotBuilt(); }

void IconCacheMgr::ClearCache() { NotBuilt(); }

void IconCacheMgr::ClearDontUnloadCache() { NotBuilt(); }

void IconCacheMgr::InitDefaultCache() { NotBuilt(); }

PoolIconType IconCacheMgr::GetIconPoolType(AssetBundleType) {
    NotBuilt();
    return {};
}

AssetBundleType IconCacheMgr::GetAssetBundleType(PoolIconType) {
    NotBuilt();
    return {};
}

bool IconCacheMgr::IsValidPoolType(PoolIconType) {
    NotBuilt();
    return false;
}

void IconCacheMgr::AwakeInstance() {}

bool IconCacheMgr::InitInstance() { return true; }

void IconCacheMgr::ReleaseInstance() {}
