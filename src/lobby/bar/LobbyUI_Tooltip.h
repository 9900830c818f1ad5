#pragma once

#include <vector>

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Component.h"
#include "engine/world/StaticEvent.h"

// A widget of the lobby that explains itself when it is tapped. The top menu bar sees that only one does so.
class LobbyUI_Tooltip : public Component {
    DESCRIBED_COMPONENT
public:
    inline static StaticEvent<> eventCloseToolltip;  // one is about to open
    inline static StaticEvent<> eventTooltipClosed;

    void OnOpenTooltip();
    void OnCloseTooltip();  // the back key does it too

    Ref<SceneObject> Tooltip;

protected:
    void OnEnable() override;
    void OnDisable() override { OnCloseTooltip(); }  // or the back key would be spent on what nobody sees
};

// Shows only while the selected battle is of one of its map types.
class LobbyUI_ControlActive : public LobbyUI_Tooltip {
    DESCRIBED_COMPONENT
public:
    void Init();
    bool IsSameActiveMapType() const;

    std::vector<GDE_MapType> activeMapTypeArray;

protected:
    void OnEnable() override { Init(); }
};
