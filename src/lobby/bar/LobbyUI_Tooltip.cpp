#include "lobby/bar/LobbyUI_Tooltip.h"

#include <algorithm>

#include "battle/flow/BattleDataMgr.h"
#include "core/managers/GameMgr.h"
#include "ui/Helper_UI.h"

DESCRIBE_COMPONENT(LobbyUI_Tooltip, Component, FIELDS(Tooltip), OPERATIONS(OnOpenTooltip, OnCloseTooltip))
DESCRIBE_COMPONENT(LobbyUI_ControlActive, LobbyUI_Tooltip, FIELDS(activeMapTypeArray))

void LobbyUI_Tooltip::OnEnable() { Helper_UI::SetActive(Tooltip, false); }

void LobbyUI_Tooltip::OnOpenTooltip() {
    eventCloseToolltip.Raise();
    Helper_UI::SetActive(Tooltip, true);
    GameMgr::PushEscapeFunc(Bind<&LobbyUI_Tooltip::OnCloseTooltip>(this));
}

void LobbyUI_Tooltip::OnCloseTooltip() {
    if (Helper_UI::IsActive(Tooltip)) eventTooltipClosed.Raise();
    Helper_UI::SetActive(Tooltip, false);
    GameMgr::PopEscapeFunc(Bind<&LobbyUI_Tooltip::OnCloseTooltip>(this));
}

void LobbyUI_ControlActive::Init() { GetObject()->SetActive(IsSameActiveMapType()); }

bool LobbyUI_ControlActive::IsSameActiveMapType() const {
    const GDE_MapType selected = BattleDataMgr::Instance()->selectedMapType();
    return selected != GDE_MapType::None && std::ranges::count(activeMapTypeArray, selected) > 0;
}
