#pragma once

#include <string>

#include "core/Game.h"
#include "engine/Component.h"

namespace engine {
class Text;
}

// Who plays: the account's name and level.
class LobbyUI_PlayerInfo : public Component {
    DESCRIBED_COMPONENT
public:
    Ref<Text> accountLevelText;
    Ref<Text> playerNameText;

protected:
    void OnEnable() override;

private:
    void notifyChangedAccountLevel(int32_t before, int32_t level);
    void notifyChangedNickName(std::string name);
};
