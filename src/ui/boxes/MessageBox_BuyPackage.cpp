/*
 * Fills the box that asks before a package is bought. Pictures and texts that are not set are
 * first looked up in the two layouts; then the shared title and buttons are written, and SetType
 * shows one layout and fills it.
 */
#include "ui/boxes/MessageBox_BuyPackage.h"

#include "assets/IconCacheMgr.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/boxes/MessageBoxInfo.h"

DESCRIBE_COMPONENT(MessageBox_BuyPackage, MessageBox_Default,
                   FIELDS(type1, type2, shopItemImage1, shopItemImage2, desc1, desc2))

namespace {

template <class T> void FindBelow(const Ref<SceneObject>& layout, Ref<T>& found) {
    // Once something is found, the remaining children are passed over, so the first match in child
    // order wins.
    for (const Ref<SceneObject>& child : layout->GetChildren())
        if (!found) found = child->GetComponentInChildren<T>(true);
}

void FillLayout(const Ref<SceneObject>& layout, Ref<Image>& picture, Ref<Text>& text) {
    // One widget that is set already stops the search for both.
    if (picture || text || !layout) return;
    FindBelow(layout, picture);
    FindBelow(layout, text);
}

}  // namespace

void MessageBox_BuyPackage::init(const MessageBoxInfo_BuyPackage& info, const std::string& okKey,
                                 const std::string& cancelKey, const std::string& thirdKey) {
    FillLayout(type1, shopItemImage1, desc1);
    FillLayout(type2, shopItemImage2, desc2);
    // The shared description stays empty, because SetType writes it into the chosen layout.
    InitText(info.title, "", info.btnType, okKey, cancelKey, thirdKey);
    SetType(info.longType, info.iconName, info.bundleType, info.desc);
}

void MessageBox_BuyPackage::SetType(bool longType, const std::string& iconName, int32_t bundleType,
                                    const std::string& desc) {
    if (type1 && type2) {
        type1->SetActive(longType);
        type2->SetActive(!longType);
    }
    const Ref<Image>& picture = longType ? shopItemImage1 : shopItemImage2;
    const Ref<Text>& text = longType ? desc1 : desc2;
    // The layouts are switched by now, but picture and text are filled only when both exist.
    if (!picture || !text) return;
    if (!iconName.empty())
        picture->SetSprite(
            IconCacheMgr::Instance()->Load(static_cast<AssetBundleType>(bundleType), iconName));
    text->SetText(desc);
}
