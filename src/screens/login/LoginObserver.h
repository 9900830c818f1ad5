#pragma once

#include "core/Game.h"
#include "engine/world/Component.h"
#include "engine/world/Lasting.h"

// Stands in the login scene: opens the login window there, and closes it when the scene is left.
class LoginObserver : public Component {
    DESCRIBED_COMPONENT
public:
    static constexpr int32_t BattleIntroMapID = 1000;

    inline static Lasting<Ref<LoginObserver>> _instance;

    // Also after the prologue, to bring the window back.
    static void ShowLoginUI();
    // The first battle of a new player, as soon as nothing is loading. A second try begins in the prologue's own
    // map, where there is no observer.
    static bool StartPrologue();

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    Routine ShowLogin();
    static Routine IntroScnee();
};
