#pragma once

#include <string>

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Component.h"

namespace engine {
class Text;
}

class GrayUI;

// Texts that keep themselves right.

// Counts down to a moment of the server clock and then hides itself.
class UIRemainedTime : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(float remainedTime);  // in days or years when there is much of it
    void InitWithHMSKey(int32_t remainedTime, const std::string& localizekey);  // hours, minutes, seconds
    void SetFinishTime(int32_t finishTime, bool showAsHMS);

protected:
    void OnUpdate() override;

private:
    void ShowTime();

    Ref<Text> _txtRemainedTime;
    int32_t _finishTime = 0;
    int32_t _lastCheckTime = -1;
    std::string _localizekey;
    bool _showAsHMS = false;
};

// How much of a currency the player has.
class UICurrency : public Component {
    DESCRIBED_COMPONENT
public:
    void updatePrice();
    void notifyChangeCurrency(GDE_PriceType priceType, int32_t value);

protected:
    void OnEnable() override;

private:
    GDE_PriceType _pricetype{};
    Ref<Text> _txtCurrency;
};

// Lies over a button until what it leads to is open.
class LockContentUI : public Component {
    DESCRIBED_COMPONENT
public:
    void UpdateUnlock(bool bForceUnlock);
    void OnChangedUnlockContent(bool forceAllUnlock) { UpdateUnlock(forceAllUnlock); }
    void OnClick();  // tells what opens it

protected:
    void OnStart() override { UpdateUnlock(false); }
    void OnEnable() override;

private:
    GDE_ContentsType _contentsType{};
    Ref<GrayUI> _grayUI;
};
