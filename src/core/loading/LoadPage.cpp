#include "core/loading/LoadPage.h"

#include <algorithm>

#include "assets/ResExtension.h"
#include "assets/ResourceMgr.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "core/loading/LoadPageImageList.h"
#include "core/loading/LoadTaskMgr.h"
#include "data/GameDB.h"
#include "data/tables/StoryTables.h"
#include "engine/Random.h"
#include "engine/platform/Log.h"
#include "engine/scenefile/Template.h"
#include "engine/space/Sprite.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/localize/LocalizeString.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(LoadPage, Component,
                   FIELDS(canvasGroup, tooltipText, tooltipTitleText, imageTarget, progressText, progressBar))

void LoadPage::SetLoadPageEventFunc(const Callback<void()>& _begin_func, const Callback<void()>& _end_func) {
    eventLoadPageBegin = _begin_func;
    eventLoadPageEnd = _end_func;
    UIMgr::Instance()->OpenLoadingUI(false, 2);
}

void LoadPage::DestoryLoadPage() {
    eventLoadPageBegin = nullptr;
    eventLoadPageEnd = nullptr;
    if (_loadingSprite) ResourceMgr::Instance()->UnloadAsset(_loadingSprite);
    if (_imageList) ResourceMgr::Instance()->UnloadAsset(_imageList);
    Destroy(GetObject());
}

void LoadPage::SetActive_LoadPage(bool _active) { GetObject()->SetActive(_active); }

void LoadPage::SetAlpha(float _value) {
    if (canvasGroup) canvasGroup->SetAlpha(std::clamp(_value, 0.0f, 1.0f));
}

void LoadPage::SetProgress(float value) {
    if (progressText) progressText->SetText(std::to_string(static_cast<int32_t>(value * 100)) + "%");
    if (progressBar) progressBar->SetFill(value);
}

void LoadPage::TakeProgress(bool on) {
    if (LoadTaskMgr::IsQuitting()) return;
    LoadTaskMgr::Instance()->notifyProgress =
        on ? Callback<void(float)>(Bind<&LoadPage::SetProgress>(this)) : nullptr;
}

// ---- Tip and picture ----

std::string LoadPage::LoadRandomLocalToltip(const std::vector<std::string>& list) {
    return list.empty() ? std::string()
                        : list[static_cast<size_t>(Random::Range(0, static_cast<int32_t>(list.size())))];
}

DataRef<GDS_LoadingTip> LoadPage::GetRandomToolTip() {
    const Shared<BattleHandle> battle = BattleDataMgr::Instance()->selectedBattleHandle();
    const GDE_MapType mapType = battle ? battle->curMapType() : GDE_MapType::None;
    if (const auto tip = GameDB::Instance()->GetRandomLoadingTooltip(mapType)) return tip;
    Log::Error("ERROR : Loading Tip is null. MapType : " + EnumText(mapType));
    return GameDB::Instance()->GetRandomLoadingTooltip(GDE_MapType::None);
}

void LoadPage::UpdateLoadingTip() {
    if (imageTarget) imageTarget->SetKeepsAspect(false);
    const DataRef<GDS_LoadingTip> tip = GetRandomToolTip();
    if (!tip) return;

    _loadingSprite = LoadTipPicture(*tip);
    if (imageTarget && _loadingSprite) imageTarget->SetSprite(_loadingSprite);

    if (!tooltipText) return;
    const bool hasTitle = tooltipTitleText && tip->LoadingTipType == GDE_LoadingTipType::Lore;
    tooltipText->SetLocaleKey(tip->LocalizeKey);
    if (const Ref<Text> label = tooltipText->localizeTarget)
        label->SetAlignment(hasTitle ? TextAlignment::MiddleRight : TextAlignment::MiddleCenter);
    if (!tooltipTitleText) return;
    tooltipTitleText->GetObject()->SetActive(hasTitle);
    if (hasTitle) tooltipTitleText->SetLocaleKey(tip->LocalizeKey + "_title");
}

Ref<Sprite> LoadPage::LoadTipPicture(const GDS_LoadingTip& tip) {
    const Shared<ResourceMgr> resources = ResourceMgr::Instance();
    if (!tip.ImagePath.empty())
        return resources->LoadAsset<Sprite>(AssetBundleType::LoadPage, tip.ImagePath,
                                            {ResExtension::UI_SPRITE});
    _imageList = resources->LoadAsset<Template>(AssetBundleType::LoadPage, IMAGE_LIST_COMMON_PREFAB,
                                                {ResExtension::PREFAB});
    const Ref<LoadPageImageList> list =
        _imageList ? _imageList->GetRoot()->GetComponent<LoadPageImageList>() : nullptr;
    return list ? list->LoadRandomSprite() : nullptr;
}

void LoadPage::ClearLoadingImage() {
    if (imageTarget) imageTarget->SetSprite(nullptr);
}
