#pragma once

#include <string>
#include <vector>

#include "core/Game.h"
#include "engine/world/Callback.h"

namespace engine {
class Texture;
}

// The sign-in services of the phone and of the social network. No phone is here, so they answer as `outcome` says:
// a player signs in, gives up, or the service fails. What they know outlives a restart of the game, as on a phone.
class SignInServices {
public:
    enum class Outcome : uint8_t { Succeeds, IsCancelled, Fails };

    struct Error {
        int32_t code = 0;  // 0: none, -2 cancelled, -3 failed
        std::string text;
    };
    using Answer = Callback<void(Error)>;

    static Outcome outcome();
    static void SetOutcome(Outcome value);

    // ---- Phone services ----

    static int32_t CheckAvailability();  // 0: there and new enough
    static void MakeAvailable(const Answer& answer);
    static void SignInToPhone(bool silently, const Answer& answer);
    static void SignOutOfPhone();
    static std::string PhoneAccountId();  // empty: nobody is signed in

    // ---- Social network ----

    static bool IsSocialReady();
    static void InitializeSocial(const Callback<void()>& done);
    static void ActivateApp() {}  // tells the network that the game is being played
    static bool IsSocialLoggedIn();
    static void PromptForSocialLogin(const std::vector<std::string>& permissions, const Answer& answer);
    static std::vector<std::string> SocialPermissions();  // that the player has granted
    static void LogOutOfSocial();
    static std::string SocialUserId();
    // Opens the player's account there: never stored in the clear, never logged.
    static std::string SocialAccessToken();
    // The network's answer to a query, as JSON; empty when nobody is logged in.
    static std::string QuerySocialGraph(const std::string& query);
    static Ref<Texture> LoadSocialPicture(const std::string& address);  // empty for an unknown one
};
