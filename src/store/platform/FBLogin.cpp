#include "store/platform/FBLogin.h"

#include <algorithm>

#include "engine/Time.h"
#include "engine/platform/Log.h"
#include "engine/text/Format.h"
#include "store/platform/SignInServices.h"

namespace {

void OnPromptClosed(FBLogin::Answer callback, SignInServices::Error error) {
    if (error.code == 0 && SignInServices::IsSocialLoggedIn()) {
        std::string granted;
        for (const std::string& permission : SignInServices::SocialPermissions()) granted += permission + " ";
        Log::DebugInfo(SignInServices::SocialUserId());
        Log::DebugInfo("Granted Permissions: " + granted);
        return callback(0, {});
    }
    const bool isCancelled = error.code == -2;
    if (!isCancelled) Log::Error(error.text);
    Log::DebugInfo("Not Logged In");
    callback(isCancelled ? -2 : -3, error.text);
}

}  // namespace

void FBLogin::PromptForLogin(const Answer& callback, bool) {
    Log::DebugInfo(FormatText("PromptForLogin at {0}", Time::RealSinceStart()));
    SignInServices::PromptForSocialLogin(readPermissions, Bind<&OnPromptClosed>(callback));
}

bool FBLogin::HavePublishActions() {
    return std::ranges::count(SignInServices::SocialPermissions(), publishPermissions.front()) > 0;
}
