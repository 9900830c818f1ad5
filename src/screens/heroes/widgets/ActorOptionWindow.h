#pragma once

#include "core/Game.h"
#include "engine/math/Color.h"
#include "engine/world/Component.h"
#include "engine/world/SceneObject.h"
#include "engine/world/Shared.h"

namespace engine {
class Text;
class Toggle;
}  // namespace engine

class ActorData;
class ActorLock;

// Whether a hero stands for the account. The server has no request for it.
class ActorProfileChange : public Component {
    DESCRIBED_COMPONENT
public:
    bool IsToggleOn() const;
    void SetLeader(bool on);
    void SetInteractable(bool on) { SetLeader(on); }
    void TryChangeData(uint64_t /*SerialID*/) {}

    Ref<Toggle> btnLcok;
};

// The options of the selected hero. Its scene opens and closes it, not the window manager.
class ActorOptionWindow : public Component {
    DESCRIBED_COMPONENT
public:
    void OpenWindow();
    void Init();
    void CloseWindow() { GetObject()->SetActive(false); }
    void OnClick_Comfirm();
    bool CheckTeamLeader();  // false, with a box, when the leader is to lose his mark

    Ref<ActorLock> actorLock;
    Ref<ActorProfileChange> actorProfile;
    Ref<Text> profileText;
    Color defaultColor = Color::white;
    Color disableColor = Color::white;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    Shared<ActorData> _actorData;
};
