#pragma once

#include <string>

#include "core/Game.h"
#include "engine/world/Component.h"

// Stands beside AndroidMgr for the phone's activity, and answers it by its messages. There is never a newer
// version, and every login succeeds. A coupon code comes from the setting "coupon" (`--coupon=CODE`), or from a
// script's command `coupon CODE`.
class StandInActivity : public Component {
    DESCRIBED_COMPONENT
public:
    void Call(const std::string& method);      // throws for one that it does not have
    void TakeCoupon(const std::string& code);  // handed over once the lobby is there

protected:
    void OnCreate() override;

private:
    Routine Answer(std::string method);
    Routine HandOver(std::string code);
};
