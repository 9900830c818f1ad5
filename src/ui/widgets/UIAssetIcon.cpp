#include "ui/widgets/UIAssetIcon.h"

#include <utility>

#include "assets/IconCacheMgr.h"
#include "data/GameDB.h"
#include "data/ProgramSkillScript.h"
#include "data/tables/ActorTables.h"
#include "engine/platform/Log.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "ui/Helper_UI.h"
#include "ui/widgets/GrayUI.h"

DESCRIBE_COMPONENT(UIAssetIcon, Component, FIELDS(iconType, fixedIconName))

static constexpr std::pair<UIAssetIcon::IconType, AssetBundleType> bundles[] = {
    {UIAssetIcon::IconType::Actor, AssetBundleType::UI_Icon_Actor},
    {UIAssetIcon::IconType::Skill, AssetBundleType::UI_Icon_Skill},
    {UIAssetIcon::IconType::Item, AssetBundleType::UI_Icon_Item},
    {UIAssetIcon::IconType::Shop, AssetBundleType::UI_Icon_Shop},
    {UIAssetIcon::IconType::SpecialDungeon, AssetBundleType::UI_Icon_SpecialDungeon},
    {UIAssetIcon::IconType::Rune, AssetBundleType::UI_Icon_Rune},
    {UIAssetIcon::IconType::Condition, AssetBundleType::UI_Icon_Condition},
    {UIAssetIcon::IconType::Star, AssetBundleType::UI_Icon_Star},
    {UIAssetIcon::IconType::Tutorial, AssetBundleType::UI_Icon_Tutorial},
    {UIAssetIcon::IconType::Etc, AssetBundleType::UI_Icon_ETC},
};

AssetBundleType UIAssetIcon::GetCurAssetType() const {
    for (const auto& [icon, bundle] : bundles)
        if (icon == iconType) return bundle;
    return AssetBundleType::Unknown;
}

UIAssetIcon::IconType UIAssetIcon::GetBundleToIconType(AssetBundleType type) {
    for (const auto& [icon, bundle] : bundles)
        if (bundle == type) return icon;
    return IconType::Unknown;
}

Ref<Image> UIAssetIcon::imageTarget() {
    if (!_imageTarget) _imageTarget = GetComponent<Image>();
    return _imageTarget;
}

// ---- Loading ----

void UIAssetIcon::LoadImage(const std::string& path, bool activated) {
    if (fixedIconName.empty()) LoadImageImpl(path, activated);
}

void UIAssetIcon::LoadImageImpl(const std::string& path, bool activated) {
    if (path != _curIconPath) ShowSprite(path, activated, true);
}

bool UIAssetIcon::IsLoadImage(const std::string& path) {
    if (!fixedIconName.empty()) {
        Log::Error(FormatText("Path Error : {0} / {1}", fixedIconName, iconType));
        return false;
    }
    if (path == _curIconPath && !IsUnLoad()) return false;
    return ShowSprite(path, true, false);
}

bool UIAssetIcon::ShowSprite(const std::string& path, bool activated, bool graysEmpty) {
    const Ref<Image> image = imageTarget();
    if (!image) {
        if (Log::IsDebugBuild()) Log::Error("invalid ImageComponent");
        return false;
    }
    UnloadImage();
    _curIconPath = path;
    if (path.empty()) return false;
    const AssetBundleType bundle = GetCurAssetType();
    if (bundle == AssetBundleType::Unknown) {
        if (Log::IsDebugBuild()) Log::Error("invalid iconType=" + EnumText(iconType));
        return false;
    }
    SetVisible(true);
    image->SetSprite(IconCacheMgr::Instance()->Load(bundle, path));
    const bool hasSprite = !IsUnLoad();
    if (hasSprite || graysEmpty) SetGrayUI(!activated);
    return hasSprite;
}

void UIAssetIcon::LoadActorIcon(int32_t _actor_id, bool _is_gray) {
    if (iconType != IconType::Actor || !fixedIconName.empty()) return;
    if (const DataRef<GDS_Actor> row = GameDB::Instance()->FindActor(_actor_id))
        LoadImage(row->IconPath, !_is_gray);
    else
        UnloadImage();
}

void UIAssetIcon::LoadSkillIcon(int32_t _skill_id, bool _is_gray) {
    if (iconType != IconType::Skill || !fixedIconName.empty()) return;
    if (const DataRef<ProgramSkillScript> row = GameDB::Instance()->FindSkill(_skill_id))
        LoadImage(row->IconPath, !_is_gray);
    else
        UnloadImage();
}

void UIAssetIcon::UnloadImage() {
    if (!fixedIconName.empty()) return;
    Unload();
    SetVisible(false);
    if (_grayUI) SetGrayUI(false);
}

void UIAssetIcon::Unload() {
    if (!IsUnLoad()) {
        if (!IconCacheMgr::IsQuitting()) IconCacheMgr::Instance()->Unload(imageTarget()->GetSprite());
        imageTarget()->SetSprite(nullptr);
    }
    _curIconPath.clear();
}

bool UIAssetIcon::IsUnLoad() {
    const Ref<Image> image = imageTarget();
    return !image || !image->GetSprite();
}

void UIAssetIcon::OnEnable() {
    if (!fixedIconName.empty()) LoadImageImpl(fixedIconName, true);
}

void UIAssetIcon::OnDisable() {
    if (!fixedIconName.empty()) Unload();
}

// ---- Looks ----

void UIAssetIcon::SetVisible(bool on) { Helper_UI::SetActive(imageTarget(), on); }

void UIAssetIcon::SetGrayUI(bool on) {
    if (!_grayUI) _grayUI = GetComponent<GrayUI>();
    if (_grayUI) _grayUI->SetGrayMaterial(on);
}
