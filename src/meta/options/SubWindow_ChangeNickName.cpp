#include "meta/options/SubWindow_ChangeNickName.h"

#include "data/tables/ShopTables.h"
#include "engine/text/Utf.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "net/AwaitReply.h"
#include "net/QWNetworkMgr.h"
#include "net/account/AccountMgr.h"
#include "store/shop/ShopMgr.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/boxes/MessageBoxMgr.h"
#include "ui/localize/LocalizeMgr.h"
#include "ui/widgets/SpriteLists.h"

DESCRIBE_COMPONENT(SubWindow_ChangeNickName, SubWindow,
                   FIELDS(priceText, curNickNameText, inputNickName, toggle, changeButton, priceImage,
                          priceTypeSpriteList, _markChecked),
                   OPERATIONS(ChangedNickName, ChangedNickNameText, OnValueChanged, OnClickCheck,
                              OnClickCreate))

namespace {

constexpr size_t shortestName = 2;
constexpr size_t longestName = 16;

void Say(const std::string& titleKey, const std::string& key, const std::vector<std::string>& args = {}) {
    MessageBoxMgr::Instance()->ShowMessage_Default({}, Localized(titleKey), Localized(key, args));
}

}  // namespace

Routine SubWindow_ChangeNickName::OnProcess_Open() {
    InitText();
    ChangedNickName(inputNickName->GetText());  // the shop still has the one that was typed last
    SetChecked(false);
    ListenWhileOpen(AccountMgr::eventChangedNickName,
                    Bind<&SubWindow_ChangeNickName::OnChangedNickName>(this));
    co_return;
}

Routine SubWindow_ChangeNickName::OnProcess_Close() {
    toggle->SetOn(false);
    inputNickName->SetText("");
    ShopMgr::Instance()->ClearProductInfo();
    co_return;
}

void SubWindow_ChangeNickName::InitText() {
    Helper_UI::Write(curNickNameText,
                     Localized("ui_shop_msgbox_nownickname", {AccountMgr::Instance()->nickName()}));
    if (!priceText || !priceImage) return;
    const DataRef<GDS_Shop> product = ShopMgr::Instance()->FindShopItem(ShopMgr::Instance()->curProductID);
    if (!product) return;
    priceImage->SetSprite(priceTypeSpriteList->GetSprite(ToInt(product->PriceType)));
    priceText->SetText(std::to_string(product->Price));
}

void SubWindow_ChangeNickName::ChangedNickName(std::string name) {
    ShopMgr::Instance()->tempNickName = std::move(name);
}

void SubWindow_ChangeNickName::ChangedNickNameText(std::string) { SetChecked(false); }

void SubWindow_ChangeNickName::SetChecked(bool isChecked) {
    _isCheckNickName = isChecked;
    Helper_UI::SetActive(_markChecked, isChecked);
    OnValueChanged();
}

void SubWindow_ChangeNickName::OnValueChanged() {
    Helper_UI::SetInteractive(changeButton, _isCheckNickName && toggle->IsOn());
}

void SubWindow_ChangeNickName::OnClickCheck() {
    const std::string& name = ShopMgr::Instance()->tempNickName;
    if (name.empty())
        Say("ui_shop_msgbox_overlap", "ui_shop_msgbox_overlap_empty");
    else if (Utf16Length(name) < shortestName)
        Say("msgbox_nickname_one_etter_word", "msgbox_nickname_one_etter_word_desc");
    else if (Utf16Length(name) > longestName)
        Say("ui_shop_msgbox_overlap", "ui_limit_keyboard_count",
            {std::to_string(shortestName), std::to_string(longestName)});
    else if (LocalizeMgr::Instance()->IsLocalizeExceptStr(name))
        Say("ui_shop_msgbox_overlap", "ui_shop_msgbox_overlap_slang");
    else
        SetChecked(true);
}

void SubWindow_ChangeNickName::OnClickCreate() {
    if (RefuseWhileWaiting()) return;
    const std::string& name = ShopMgr::Instance()->tempNickName;
    // The account would tell of no change.
    if (name == AccountMgr::Instance()->nickName()) return OnChangedNickName(name);
    QWNetworkMgr::Instance()->SendAccountNickName(name);
}

void SubWindow_ChangeNickName::OnChangedNickName(std::string nickName) {
    ShopMgr::Instance()->tempNickName = nickName;
    Say("ui_shop_msgbox_nickname", "ui_shop_msgbox_nownickname_complete", {nickName});
    CloseWindow();
}
