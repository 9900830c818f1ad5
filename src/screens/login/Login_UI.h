#pragma once

#include <string>

#include "core/Game.h"
#include "engine/world/Component.h"
#include "net/AwaitReply.h"

namespace engine {
class InputField;
}

// The start panel of the login window: opens the game server's session for the player who has signed in.
class Login_UI : public Component {
    DESCRIBED_COMPONENT
public:
    void OnTryLogin();  // the start button
    void OnResetValues();
    void OnEscapeFunc();

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void Init();
    void LoadValues();
    void ResetValues();
    void OnEscapeProcess();
    void OnChangedPlatformState();
    void RecvPacket(const ReplyOutcome& reply);
    void RecvAccountLogin(const ReplyOutcome& reply);
    void ShowStartButton(bool show);

    Ref<InputField> TxtAccount;
    Ref<SceneObject> _AccountObj;
    Ref<SceneObject> _BtnStart;
    bool _autoStart = false;  // the session opens as soon as the player has signed in

    bool _platformLogin = false;  // through the social network
    std::string _platformAccount;
};
