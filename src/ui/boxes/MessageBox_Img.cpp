/*
 * Fills a box with either a picture or a reward, after its text and buttons.
 */
#include "ui/boxes/MessageBox_Img.h"

#include "assets/IconCacheMgr.h"
#include "engine/ui/Image.h"
#include "meta/rewards/RewardItem.h"
#include "roster/items/Helper_Item.h"
#include "ui/Helper_UI.h"
#include "ui/boxes/MessageBoxInfo.h"

DESCRIBE_COMPONENT(MessageBox_Img, MessageBox_Icon, FIELDS(shopItemImage, rewardItem))

void MessageBox_Img::InitImg(const MessageBoxInfo_Img& info, const std::string& okKey,
                             const std::string& cancelKey, const std::string& thirdKey) {
    InitText(info.title, info.desc, info.btnType, okKey, cancelKey, thirdKey);
    // Only one of the two is filled below, so whatever an earlier use left in the other has to go
    // first.
    if (rewardItem) rewardItem->Clear();
    Helper_UI::SetActive(shopItemImage, false);
    // The icon name decides: empty means the reward.
    if (info.iconName.empty())
        Helper_Item::SetReward(rewardItem, info.rewardType, info.value, 0, false, 1);
    else
        Helper_UI::SetSprite(
            shopItemImage,
            IconCacheMgr::Instance()->Load(static_cast<AssetBundleType>(info.bundleType), info.iconName));
}
