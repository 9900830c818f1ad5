#include "store/platform/PushOption.h"

#include "core/managers/GameMgr.h"
#include "engine/Time.h"
#include "engine/text/Format.h"
#include "store/platform/PlatformSDKMgr.h"
#include "ui/Localized.h"
#include "ui/localize/LocalizeMgr.h"

// Players in Korea must be told the day on which their consent changed.
static void TellChange(const PushOption& before, const PushOption& after) {
    const std::string today = FormatDate(Time::DeviceTicks(), "yyyy.MM.dd");
    std::string message;
    const auto add = [&](const char* key) {
        message += (message.empty() ? "" : "\n") + Localized(key, {today});
    };
    if (after.usePush != before.usePush || after.useNotice != before.useNotice)
        add(after.usePush ? "push_option_result_use_push_true" : "push_option_result_use_push_false");
    if (after.useNight != before.useNight)
        add(after.useNight ? "push_option_result_use_night_push_true"
                           : "push_option_result_use_night_push_false");
    if (!message.empty()) GameMgr::Instance()->ShowToast(message, 2);
}

void PushOption::Set(bool push, bool useSound, bool useVibrate, bool useGCM, bool useLocal, bool notice,
                     bool night) {
    const PushOption after{push, useSound, useVibrate, useGCM, useLocal, notice, night, lastRequestType};
    const bool isChange = lastRequestType == RequestType::Setting;
    if (isChange && LocalizeMgr::Instance()->isLanguageType_Korea()) TellChange(*this, after);
    *this = after;
    if (isChange) PlatformSDKMgr::eventChangedPushOption.Raise();
}
