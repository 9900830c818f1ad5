/*
 * Supplies the sound component and the pooled windows, popups, tooltips and item views of the
 * interface. Windows that belong to the whole screen are hung under the canvas of UIMgr, while
 * popups take the parent their caller gives and share one helper for place, size and order. Some
 * loads leave parent and activation at the defaults, so their callers must place the result. A
 * load may return null, and callers have to check for it.
 */
#include "assets/ResourcePool.h"
#include "battle/hud/ExpeditionActorChange.h"
#include "engine/platform/Device.h"
#include "engine/ui/RectTransform.h"
#include "presentation/sound/SoundObj.h"
#include "roster/display/StandardItemSlot.h"
#include "screens/items/equipment/UIItemDetail.h"
#include "screens/items/inventory/ItemDisassemble.h"
#include "story/Story_Dialog.h"
#include "ui/tooltips/TooltipUIBase.h"
#include "ui/windows/PopupUI.h"
#include "ui/windows/UIMgr.h"

// The loads that answer a sound or a piece of the interface.

Ref<SoundObj> ResourceMgr::LoadSoundComponent() {
    return Take<SoundObj>(PoolObjType::SoundComponent, AssetBundleType::SoundComponent, "K2SoundComponent");
}

void ResourceMgr::UnloadSoundComponent(const Ref<SoundObj>& sound) { GiveBack(sound); }

Ref<Story_Dialog> ResourceMgr::LoadStoryDialog() {
    // Hung under the common canvas and stretched. UIMgr must therefore exist before a dialog is
    // asked for.
    const Ref<Story_Dialog> dialog = Take<Story_Dialog>(
        PoolObjType::StroyDialog, AssetBundleType::Cinematic_Story_Prefab, "StoryDialog",
        {.active = true, .parent = UIMgr::Instance()->canvasTransform(), .stretched = true});
    // Last among the canvas's children, so that the dialog is drawn over its siblings. A window
    // that moves itself last afterwards will cover it.
    if (dialog) dialog->GetObject()->SetAsLastSibling();
    return dialog;
}

// In the middle of its parent, above all that is there.
Ref<PopupUI> ResourceMgr::LoadPopup(const Ref<SceneObject>& parent, PoolObjType poolType,
                                    AssetBundleType bundleType, const char* file, Vector2 size) {
    const Ref<PopupUI> popup = Take<PopupUI>(poolType, bundleType, file, {.active = true, .parent = parent});
    // The steps below reach into the popup's object, so a failed load has to leave here.
    if (!popup) return nullptr;
    const Ref<SceneObject> object = popup->GetObject();
    // Position, size and order are set on every load, because a pooled popup may return under
    // another parent or from another use.
    object->GetRect().SetAnchoredPosition3D(Vector3::zero);
    object->GetRect().SetSizeDelta(size);
    object->SetAsLastSibling();
    return popup;
}

// Read afresh at each call, so a popup gets the size the screen has when it is loaded. One already
// open is not resized from here.
static Vector2 ScreenSize() {
    return {static_cast<float>(Device::Get().screenWidth), static_cast<float>(Device::Get().screenHeight)};
}

Ref<PopupUI> ResourceMgr::LoadPopupUI(const Ref<SceneObject>& parent) {
    return LoadPopup(parent, PoolObjType::BattleUI, AssetBundleType::UI_Battle_CDH, "PopupUI", ScreenSize());
}

Ref<PopupUI> ResourceMgr::LoadSectorStartUI(const Ref<SceneObject>& parent) {
    // A fixed band of 1280 by 240, where the other three popups take the size of the screen.
    return LoadPopup(parent, PoolObjType::BattleUI, AssetBundleType::UI_Battle_CDH, "SctorStartPopUp",
                     {1280, 240});
}

Ref<PopupUI> ResourceMgr::LoadLearnSkillUI(const Ref<SceneObject>& parent) {
    // Comes from the message box pool, not the battle pool that LoadPopupUI uses.
    return LoadPopup(parent, PoolObjType::MsgBox, AssetBundleType::UI_MsgBox, "LearnSkillMessage",
                     ScreenSize());
}

Ref<PopupUI> ResourceMgr::LoadExploreStartUI(const Ref<SceneObject>& parent) {
    return LoadPopup(parent, PoolObjType::MsgBox, AssetBundleType::UI_MsgBox, "FX_explore_start",
                     ScreenSize());
}

// Serves all four popup loads, although they draw on two pools; the caller need not say which one.
void ResourceMgr::UnloadPopupUI(const Ref<PopupUI>& popup) { GiveBack(popup); }

Ref<TooltipUIBase> ResourceMgr::LoadTooltipUI(TooltipType type) {
    const std::string file = GetTooltipUIFileName(type);
    // An empty file name means this type has no tooltip to load, so the pool is not asked.
    if (file.empty()) return nullptr;
    return Take<TooltipUIBase>(PoolObjType::TooltipUI, AssetBundleType::UI_Tooltip, file);
}

void ResourceMgr::UnloadTooltipUI(const Ref<TooltipUIBase>& tooltip) {
    // Hide runs before the copy goes back to the pool.
    GiveBack(tooltip, &TooltipUIBase::Hide);
}

Ref<ExpeditionActorChange> ResourceMgr::LoadExpeditionActorChange() {
    const Ref<ExpeditionActorChange> banner = Take<ExpeditionActorChange>(
        PoolObjType::BattleUI, AssetBundleType::UI_Battle, "ExpeditionActorChange",
        {.active = true, .parent = UIMgr::Instance()->canvasTransform()});
    if (!banner) return nullptr;
    // Local to the canvas: 185 units up from its origin and centred sideways.
    banner->GetTransform().SetLocalPosition({0, 185, 0});
    // Given a fixed place near the front of the child list, not the last, so later children of the
    // canvas are drawn over the banner.
    banner->GetObject()->SetSiblingIndex(1);
    return banner;
}

Ref<StandardItemSlot> ResourceMgr::LoadSectorResultItem() {
    return Take<StandardItemSlot>(PoolObjType::BattleUI, AssetBundleType::UI_Battle_CDH,
                                  "SectorResultItemSlot");
}

void ResourceMgr::UnLoadeISectorResultItem(const Ref<StandardItemSlot>& slot) { GiveBack(slot); }

Ref<UIItemDetail> ResourceMgr::LoadItemDetail() {
    // Shares pool and bundle with the tooltips, but is stretched over the canvas and has its own
    // unload.
    const Ref<UIItemDetail> detail = Take<UIItemDetail>(
        PoolObjType::TooltipUI, AssetBundleType::UI_Tooltip, "EquipItemDetail",
        {.active = true, .parent = UIMgr::Instance()->canvasTransform(), .stretched = true});
    if (detail) detail->GetObject()->SetAsLastSibling();
    return detail;
}

// The player may have closed it before its other holder lets go.
void ResourceMgr::UnloadItemDatail(const Ref<UIItemDetail>& detail) {
    // Gives back only a detail that is still active, so a second holder that lets go after it was
    // closed does nothing. The null test must stay first, as GetObject is called on the detail.
    if (detail && detail->GetObject()->IsActiveSelf()) GiveBack(detail, &UIItemDetail::Realse);
}

Ref<ItemDisassemble> ResourceMgr::LoadItemBatchDisassemble() {
    return Take<ItemDisassemble>(
        PoolObjType::MsgBox, AssetBundleType::UI_MsgBox, "ItemDisassemble",
        {.active = true, .parent = UIMgr::Instance()->canvasTransform(), .stretched = true});
}

void ResourceMgr::UnloadItemBatchDisasseble(const Ref<ItemDisassemble>& window) { GiveBack(window); }
