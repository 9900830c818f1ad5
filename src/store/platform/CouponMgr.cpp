#include "store/platform/CouponMgr.h"

#include "core/Settings.h"
#include "core/managers/GameMgr.h"
#include "engine/Time.h"
#include "engine/platform/Http.h"
#include "engine/platform/Log.h"
#include "engine/text/Json.h"
#include "lobby/LobbyMgr.h"
#include "net/ServerTime.h"
#include "store/platform/PlatformSDKMgr.h"
#include "store/platform/UsedCoupon.h"
#include "story/tutorial/TutorialMgr.h"
#include "ui/Localized.h"
#include "ui/boxes/MessageBoxMgr.h"

DESCRIBE_COMPONENT(CouponMgr, SingletonComponent<CouponMgr>, FIELDS())
DESCRIBE_COMPONENT(BriskenCoupon, Component, FIELDS())

static std::string Failure(const std::string& why) {
    return Localized("msgbox_coupon_error") + "(" + why + ")";
}

std::string CouponMgr::baseCouponURL() { return Settings::Get("couponUrl"); }

void CouponMgr::Respone_GetCouponCode(const std::string& resCouponCode) {
    Log(resCouponCode.empty() ? "CouponCode : " : "CouponCode : ***");
    if (_sendCouponEnumerator.IsRunning() && resCouponCode == _couponCode) return;
    _couponCode = resCouponCode;
    if (!_couponCode.empty() && !UsedCoupon::IsUsedCoupon(_couponCode)) Begin_UseCoupon();
}

void CouponMgr::Begin_UseCoupon() {
    if (_couponCode.empty()) return Log("Begin_UseCoupon() empty coupon code");
    if (PlatformSDKMgr::Instance()->platform_did.empty()) return Log("Begin_UseCoupon() no vorda login");
    if (TutorialMgr::Instance()->IsPlayingTutorial()) return Log("Begin_UseCoupon() tutorial playing");
    if (!LobbyMgr::Instance()->IsLoadedLobby()) return Log("Begin_UseCoupon() no lobby");
    Send_CouponServer(MakeWWWForm(MakeRequestCouponData()), Bind<&CouponMgr::End_UseCoupon>(this));
}

void CouponMgr::End_UseCoupon(std::string error) {
    if (!error.empty())
        MessageBoxMgr::Instance()->ShowMessage_Default({}, Localized("msgbox_title_coupon_error"), error);
}

Shared<CouponMgr::Form> CouponMgr::MakeRequestCouponData() {
    const Ref<PlatformSDKMgr> platform = PlatformSDKMgr::Instance();
    const int64_t ticks = ServerTime::Instance()->Now().GetTicks() - DateTime::unixEpochTicks;
    return MakeShared<Form>(Form{{"lang", GameMgr::Instance()->Language()},
                                 {"coupon", _couponCode},
                                 {"platform", "k"},
                                 {"h", ""},
                                 {"k", platform->platform_vid},
                                 {"appid", GameMgr::Instance()->AppID()},
                                 {"did", platform->platform_did},
                                 {"etc", ""},
                                 {"dummy", std::to_string(ticks / (DateTime::ticksPerSecond / 1000))}});
}

Shared<CouponMgr::Form> CouponMgr::MakeWWWForm(const Shared<Form>& post) {
    if (!post) Log("MakeWWWForm() post is null");
    return post;
}

void CouponMgr::Send_CouponServer(const Shared<Form>& form, const Answer& callback) {
    _sendCouponEnumerator.Stop();
    StartRoutine(_sendCouponEnumerator, OnProcess_Send(form, _couponCode, callback));
}

// Another code may come meanwhile and have to wait: it is not the one that was used.
Routine CouponMgr::OnProcess_Send(Shared<Form> form, std::string code, Answer callback) {
    constexpr float patience = 20;  // seconds
    const Shared<HttpExchange> exchange = HttpExchange::PostForm(baseCouponURL(), *form);
    for (float waited = 0; !exchange->IsDone() && waited < patience; waited += Time::UnscaledDeltaTime())
        co_await NextFrame();
    const std::string error = !exchange->GetError().empty() ? Failure("www_error")
                              : !exchange->IsDone()         ? Failure("timeout")
                                                            : Judge(exchange->GetText(), code);
    exchange->Abort();
    UsedCoupon::UseCoupon(code);
    if (_couponCode == code) ClearCouponCode();
    callback(error);
}

std::string CouponMgr::Judge(const std::string& reply, const std::string& code) const try {
    const JsonNode answer = JsonNode::Parse(reply);
    Log("coupon_result='" + answer["code"].Text() + "'");  // the service's words may repeat the coupon
    if (!answer["code"]) return Failure("parsing");
    // The service says it in words of its own, or with one of the game's texts.
    return answer["code"].Text() == "100" ? "" : Localized(answer["msg"].Text()) + "\n(" + code + ")";
} catch (const JsonError&) {
    return Failure("parsing");
}

void CouponMgr::Log(const std::string& line) const {
    if (showLog) engine::Log::Info(line);
}
