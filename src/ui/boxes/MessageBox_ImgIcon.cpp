/*
 * Fills a box with text and buttons, then the price through the inherited SetIconInfo, then the
 * picture.
 */
#include "ui/boxes/MessageBox_ImgIcon.h"

#include "assets/IconCacheMgr.h"
#include "engine/ui/Image.h"
#include "ui/boxes/MessageBoxInfo.h"

DESCRIBE_COMPONENT(MessageBox_ImgIcon, MessageBox_Icon, FIELDS(shopItemImage))

void MessageBox_ImgIcon::InitImgIcon(const MessageBoxInfo_ImgIcon& info, const std::string& okKey,
                                     const std::string& cancelKey, const std::string& thirdKey) {
    InitText(info.title, info.desc, info.btnType, okKey, cancelKey, thirdKey);
    SetIconInfo(info.iconType, info.iconCount);
    if (!shopItemImage) return;
    // A sprite that the caller already has wins; the bundle type and name are used only without
    // one.
    shopItemImage->SetSprite(
        info.imageSprite
            ? info.imageSprite
            : IconCacheMgr::Instance()->Load(static_cast<AssetBundleType>(info.bundleType), info.iconName));
}
