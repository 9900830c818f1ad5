#include "ui/localize/TextWidgets.h"

#include "core/util/ExtendMath.h"
#include "engine/math/Math.h"
#include "engine/ui/Text.h"
#include "net/ServerTime.h"
#include "net/account/ContentsUnlockChecker.h"
#include "net/account/CurrencyMgr.h"
#include "net/account/Helper_Account.h"
#include "ui/widgets/GrayUI.h"

DESCRIBE_COMPONENT(UIRemainedTime, Component, FIELDS(_txtRemainedTime))
DESCRIBE_COMPONENT(UICurrency, Component, FIELDS(_pricetype, _txtCurrency))
DESCRIBE_COMPONENT(LockContentUI, Component, FIELDS(_contentsType, _grayUI), OPERATIONS(OnClick))

// ---- UIRemainedTime ----

void UIRemainedTime::Init(float remainedTime) {
    _localizekey.clear();
    SetFinishTime(ServerTime::Instance()->GetCurrTime() + Math::ToInt(remainedTime), false);
}

void UIRemainedTime::InitWithHMSKey(int32_t remainedTime, const std::string& localizekey) {
    _localizekey = localizekey;
    SetFinishTime(ServerTime::Instance()->GetCurrTime() + remainedTime, true);
}

void UIRemainedTime::SetFinishTime(int32_t finishTime, bool showAsHMS) {
    _finishTime = finishTime;
    _showAsHMS = showAsHMS;
    _lastCheckTime = -1;
    GetObject()->SetActive(true);  // at its end it hid itself
    if (_txtRemainedTime) ShowTime();
}

void UIRemainedTime::ShowTime() {
    _txtRemainedTime->SetText(_showAsHMS
                                  ? ExtendMath::RemainTimeAsHMS(
                                        _localizekey.empty() ? "ui_shop_endtime" : _localizekey, _finishTime)
                                  : ExtendMath::RemainTime(_finishTime));
}

void UIRemainedTime::OnUpdate() {
    const int32_t now = ServerTime::Instance()->GetCurrTime();
    if (now == _lastCheckTime) return;
    _lastCheckTime = now;
    if (_txtRemainedTime && now < _finishTime)
        ShowTime();
    else
        GetObject()->SetActive(false);
}

// ---- UICurrency ----

void UICurrency::OnEnable() {
    Listen(CurrencyMgr::eventChangedCurrency, Bind<&UICurrency::notifyChangeCurrency>(this));
    updatePrice();
}

void UICurrency::notifyChangeCurrency(GDE_PriceType priceType, int32_t) {
    if (priceType == _pricetype) updatePrice();
}

void UICurrency::updatePrice() {
    if (!_txtCurrency) return;
    const std::string amount =
        Helper_Account::ConvertGoodsNumber(CurrencyMgr::Instance()->GetCurrency(_pricetype));
    _txtCurrency->SetText(amount);
    _txtCurrency->SetRich(amount.find("color") != std::string::npos);
}

// ---- LockContentUI ----

void LockContentUI::OnEnable() {
    Listen(ContentsUnlockChecker::eventChangedUnlockContent,
           Bind<&LockContentUI::OnChangedUnlockContent>(this));
    UpdateUnlock(false);
}

void LockContentUI::UpdateUnlock(bool bForceUnlock) {
    const bool isOpen = bForceUnlock || ContentsUnlockChecker::Instance()->IsContentUnlock(_contentsType);
    if (_grayUI) _grayUI->SetGrayMaterial(!isOpen);
    if (isOpen) GetObject()->SetActive(false);
}

void LockContentUI::OnClick() { Helper_Account::ShowContentsLockMsg(_contentsType); }
