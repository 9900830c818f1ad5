#pragma once

#include "ui/boxes/MessageBox_Icon.h"

struct MessageBoxInfo_ImgIcon;

// With a picture of what it costs that amount.
class MessageBox_ImgIcon : public MessageBox_Icon {
    DESCRIBED_COMPONENT
public:
    void InitImgIcon(const MessageBoxInfo_ImgIcon& info, const std::string& okKey = {},
                     const std::string& cancelKey = {}, const std::string& thirdKey = {});

    Ref<Image> shopItemImage;
};
