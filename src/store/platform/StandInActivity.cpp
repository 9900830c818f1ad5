#include "store/platform/StandInActivity.h"

#include <stdexcept>

#include "core/Settings.h"
#include "core/loading/LoadTaskMgr.h"
#include "engine/pilot/Pilot.h"
#include "lobby/LobbyMgr.h"
#include "store/platform/AndroidMgr.h"
#include "story/tutorial/TutorialMgr.h"

DESCRIBE_COMPONENT(StandInActivity, Component, FIELDS())

namespace {

bool CanUseCoupon() {
    return LobbyMgr::IsInLobby() && !LoadTaskMgr::Instance()->IsLoading &&
           !TutorialMgr::Instance()->IsPlayingTutorial();
}

void Coupon(Pilot&, const Pilot::Words& words) {
    AndroidMgr::Instance()->GetComponent<StandInActivity>()->TakeCoupon(words[1]);
}

const bool isKnown = Pilot::AddCommand({"coupon", 1, &Coupon, "coupon CODE"});

}  // namespace

void StandInActivity::OnCreate() { TakeCoupon(Settings::Get("coupon")); }

void StandInActivity::Call(const std::string& method) {
    if (method == "checkCoupon") return TakeCoupon(Settings::Get("coupon"));
    if (method != "checkVer" && method != "AndroidLogin")
        throw std::invalid_argument("the activity has no method " + method);
    StartRoutine(Answer(method));
}

Routine StandInActivity::Answer(std::string method) {
    co_await NextFrame();
    if (method == "checkVer")
        AndroidMgr::Instance()->ThroughPackage({});
    else
        AndroidMgr::Instance()->LoginSuccess("true");
}

void StandInActivity::TakeCoupon(const std::string& code) {
    if (!code.empty()) StartRoutine(HandOver(code));
}

Routine StandInActivity::HandOver(std::string code) {
    while (!CanUseCoupon()) co_await NextFrame();
    AndroidMgr::Instance()->CouponCheck(code);
}
