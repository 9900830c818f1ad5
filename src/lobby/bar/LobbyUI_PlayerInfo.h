#pragma once

#include <string>

#include "core/Game.h"
#include "engine/world/Component.h"
#include "engine/world/Shared.h"

namespace engine {
class Text;
}

class ActorData;
class ExpBarUI;
class UIAssetIcon;

// Who plays: the account's name, level and experience, and the face of its hero.
class LobbyUI_PlayerInfo : public Component {
    DESCRIBED_COMPONENT
public:
    void SetDelegatorActor(Shared<ActorData> actorData);  // and all the rest

    Ref<UIAssetIcon> actorImage;
    Ref<Text> accountLevelText;
    Ref<Text> playerNameText;
    Ref<ExpBarUI> teamExpBar;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void notifyChangedAccountLevel(int32_t before, int32_t level);
    void notifyChangedNickName(std::string name);
    void UpdateExpBar();
};
