#include "store/platform/SignInServices.h"

#include "engine/assets/Resources.h"
#include "engine/platform/Device.h"
#include "engine/space/Texture.h"
#include "engine/world/Lasting.h"

namespace {

struct State {
    SignInServices::Outcome outcome = SignInServices::Outcome::Succeeds;
    bool isSocialReady = false;
    bool isSocialLoggedIn = false;
    bool isPhoneSignedIn = false;
    std::vector<std::string> permissions;
};
Lasting<State> state;

SignInServices::Error ErrorOfOutcome() {
    switch (state->outcome) {
        case SignInServices::Outcome::IsCancelled: return {-2, "cancelled"};
        case SignInServices::Outcome::Fails: return {-3, "the service does not answer"};
        default: return {};
    }
}

}  // namespace

SignInServices::Outcome SignInServices::outcome() { return state->outcome; }
void SignInServices::SetOutcome(Outcome value) { state->outcome = value; }

int32_t SignInServices::CheckAvailability() { return state->outcome == Outcome::Fails ? 1 : 0; }
void SignInServices::MakeAvailable(const Answer& answer) { answer(ErrorOfOutcome()); }

void SignInServices::SignInToPhone(bool, const Answer& answer) {
    const Error error = ErrorOfOutcome();
    state->isPhoneSignedIn = error.code == 0;
    answer(error);
}
void SignInServices::SignOutOfPhone() { state->isPhoneSignedIn = false; }
std::string SignInServices::PhoneAccountId() {
    return state->isPhoneSignedIn ? "phone-" + Device::GetId() : "";
}

bool SignInServices::IsSocialReady() { return state->isSocialReady; }
void SignInServices::InitializeSocial(const Callback<void()>& done) {
    state->isSocialReady = true;
    done();
}
bool SignInServices::IsSocialLoggedIn() { return state->isSocialLoggedIn; }
void SignInServices::PromptForSocialLogin(const std::vector<std::string>& permissions, const Answer& answer) {
    state->permissions = permissions;
    const Error error = ErrorOfOutcome();
    state->isSocialLoggedIn = error.code == 0;
    answer(error);
}
std::vector<std::string> SignInServices::SocialPermissions() {
    return state->isSocialLoggedIn ? state->permissions : std::vector<std::string>();
}
void SignInServices::LogOutOfSocial() { state->isSocialLoggedIn = false; }
std::string SignInServices::SocialUserId() {
    return state->isSocialLoggedIn ? "player-" + Device::GetId() : "";
}
std::string SignInServices::SocialAccessToken() {
    return state->isSocialLoggedIn ? "token-" + Device::GetId() : "";
}

std::string SignInServices::QuerySocialGraph(const std::string& query) {
    if (!state->isSocialLoggedIn) return {};
    if (!query.starts_with("/me?")) return R"({"data":[]})";
    return R"({"id":")" + SocialUserId() +
           R"(","first_name":"Robin","picture":{"data":{"url":"robin.png"}}})";
}

Ref<Texture> SignInServices::LoadSocialPicture(const std::string& address) {
    return address == "robin.png" ? Resources::Load<Texture>("interface/robin.png") : nullptr;
}
