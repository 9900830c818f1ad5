#include "lobby/LobbyExtendArea_CombatPrepare.h"

DESCRIBE_COMPONENT(LobbyExtendArea_CombatPrepare, Component, FIELDS())
