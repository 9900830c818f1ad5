#include "lobby/LobbyScrollEnv.h"

DESCRIBE_COMPONENT(LobbyScrollEnv, Component, FIELDS())
