#pragma once

#include "core/Game.h"
#include "engine/world/Type.h"

// The pools of scene objects, see ObjectPoolMgr.
DESCRIBED_ENUM(PoolObjType, int32_t, None = -1, ActorComponent, ActorModel, Effect, Effect_Affect,
               Effect_Awake, Projectile, SoundComponent, EffectSound, Voice, BGM, LobbyActorBase, ModelETC,
               TooltipUI, BattleUI, CartoonComponent, Cartoon, ChatUI, Environment, Sequence, MsgBox,
               ServerSelect, CameraAction, ActorItemModel, UltimateSkillAction, StroyDialog, End)
