#pragma once

#include <vector>

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Component.h"
#include "engine/world/Routine.h"
#include "lobby/LobbyTypes.h"
#include "ui/windows/SubWindowType.h"
#include "ui/windows/WindowType.h"

// Beside a menu object: a reason for which it may not open.
class LobbyMenuCond : public Component {
    DESCRIBED_COMPONENT
public:
    bool CheckCondition();  // says why not
    virtual bool IsUsableMenu() const = 0;
    virtual void PrintCondMsgBox() = 0;

    const LobbyMenuCondType condType;

protected:
    explicit LobbyMenuCond(LobbyMenuCondType type) : condType(type) {}
};

// What it leads to is not part of the game yet.
class LobbyMenuCond_Disable : public LobbyMenuCond {
    DESCRIBED_COMPONENT
public:
    LobbyMenuCond_Disable() : LobbyMenuCond(LobbyMenuCondType::Disable) {}

    bool IsUsableMenu() const override { return false; }
    void PrintCondMsgBox() override;
    void OnClickDisable() { PrintCondMsgBox(); }  // for buttons
};

// What it leads to opens in the course of the game.
class LobbyMenuCond_Unlock : public LobbyMenuCond {
    DESCRIBED_COMPONENT
public:
    LobbyMenuCond_Unlock() : LobbyMenuCond(LobbyMenuCondType::Unlock) {}

    bool IsUsableMenu() const override;
    void PrintCondMsgBox() override;

    GDE_ContentsType _contentType{};
};

// A building or a figure of the lobby that opens a window when it is tapped. It needs a collider;
// LobbyScrollEnv brings it the touches.
class LobbyMenuObject : public Component {
    DESCRIBED_COMPONENT
public:
    static constexpr const char* TAG_LOBBY_MENU = "LobbyMenu";

    void OnPushMenu();
    void OnClickMenu();
    void Clear();  // hides both effects
    void OpenUI();
    bool IsUsableMenu() const;
    bool CheckUsableMenu() const;  // the first condition that refuses says why
    void UpdateMenuState();
    void SetData() {}

    WindowType openWindowType = WindowType::none;
    SubWindowType openSubWindowType = SubWindowType::none;  // counts without a main window
    Ref<SceneObject> lockImageObj;
    Ref<SceneObject> pushEffectObject;
    Ref<SceneObject> clickEffectObject;  // shows for the delay
    float openDelay = 0;

protected:
    void OnCreate() override;
    void OnEnable() override;

private:
    Routine OnProcess_Click();

    RoutineHandle _processClick;
    std::vector<Ref<LobbyMenuCond>> _condList;
};
