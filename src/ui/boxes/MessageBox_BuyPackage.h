#pragma once

#include "ui/boxes/MessageBox_Default.h"

namespace engine {
class Image;
}

struct MessageBoxInfo_BuyPackage;

// Asks before a package is bought, with its picture and all that is in it. There is a layout for long
// descriptions and one for short ones.
class MessageBox_BuyPackage : public MessageBox_Default {
    DESCRIBED_COMPONENT
public:
    void init(const MessageBoxInfo_BuyPackage& info, const std::string& okKey = {},
              const std::string& cancelKey = {}, const std::string& thirdKey = {});

    Ref<SceneObject> type1;  // long
    Ref<SceneObject> type2;
    // Where these are not set, the first ones in the layout serve.
    Ref<Image> shopItemImage1;
    Ref<Image> shopItemImage2;
    Ref<Text> desc1;
    Ref<Text> desc2;

private:
    void SetType(bool longType, const std::string& iconName, int32_t bundleType, const std::string& desc);
};
