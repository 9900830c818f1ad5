#include "store/platform/FBGraph.h"

#include "engine/platform/Log.h"
#include "engine/space/Texture.h"
#include "engine/text/Json.h"
#include "store/platform/PlatformSDKMgr.h"

static Routine LoadPlayerInfo(Ref<PlatformSDKMgr> platform) {
    co_await NextFrame();
    const std::string answer =
        SignInServices::QuerySocialGraph("/me?fields=id,first_name,picture.width(120).height(120)");
    if (answer.empty()) {
        Log::Info("The social network does not know the player");
        co_return;
    }
    Log::Info(answer);
    const JsonNode player = JsonNode::Parse(answer);
    if (player["first_name"]) {
        platform->_fbFirstName = player["first_name"].Text();
        Log::Info("--platform : facebook first name  : " + platform->_fbFirstName);
        platform->FireFBLoginEvent();
    }
    const Ref<Texture> picture = SignInServices::LoadSocialPicture(player["picture"]["data"]["url"].Text());
    if (!picture) co_return;
    platform->AddFBUserPics(player["id"].Text(), picture);
    platform->FireFBLoginEvent();
}

void FBGraph::GetPlayerInfo() {
    const Ref<PlatformSDKMgr> platform = PlatformSDKMgr::Instance();
    platform->StartRoutine(LoadPlayerInfo(platform));
}

void FBGraph::GetScores() { SignInServices::QuerySocialGraph("/app/scores?fields=score,user.limit(20)"); }
