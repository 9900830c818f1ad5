#pragma once

#include <string>

class GameRules;

// Stands in for the coupon service. Its one code, WELCOME100, mails 100 gems, once to each account. The answer is
// JSON: "code" is "100" for success, and otherwise "msg" is the key of the text that says why not.
std::string RedeemCoupon(GameRules& rules, const std::string& code, const std::string& userNumber);
