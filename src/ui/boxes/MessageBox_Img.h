#pragma once

#include "ui/boxes/MessageBox_Icon.h"

class RewardItem;
struct MessageBoxInfo_Img;

// With a picture, or else with a reward. Whoever wants one takes a box with MessageBoxMgr::GetMessageBox, and
// fills and shows this child of it.
class MessageBox_Img : public MessageBox_Icon {
    DESCRIBED_COMPONENT
public:
    void InitImg(const MessageBoxInfo_Img& info, const std::string& okKey = {},
                 const std::string& cancelKey = {}, const std::string& thirdKey = {});

    Ref<Image> shopItemImage;
    Ref<RewardItem> rewardItem;
};
