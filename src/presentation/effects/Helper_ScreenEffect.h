#pragma once

#include <string>

#include "core/Game.h"
#include "data/sync/AnimationTypes.h"
#include "engine/world/Lasting.h"
#include "engine/world/Object.h"

namespace engine {
class PostProcessing;
}
class Actor;
class ActorModelController;
class Custom_PostProcessingProfile;
class VirtualCamera;
struct AnimEvent;
struct ProjectileData;

// Turns the events of animations and the hits of projectiles into screen effects. Only the main hero and bosses
// may start one, unless the event insists or has no owner; whoever owns one may end it.
class Helper_ScreenEffect {
public:
    static bool CheckRunScreenEffect(ANIMEVENT_TYPE animEventType, const Ref<Actor>& owner);

    static void Apply_ZoomCamera(const AnimEvent* animEvent, const Ref<VirtualCamera>& vcam,
                                 const Ref<Actor>& owner);
    static void Apply_ShakeCamera(const AnimEvent* animEvent, const Ref<Actor>& owner);
    static void Apply_ShakeCameraOnProjHit(const ProjectileData* proj, const Ref<Actor>& owner);
    static void Apply_GameSpeed(const AnimEvent* animEvent, const Ref<Actor>& owner);
    // Without an event these two end the owner's effect. `mc` stays bright when the owner has no model.
    static void Apply_ScreenDark(const AnimEvent* animEvent, const Ref<Actor>& owner,
                                 const Ref<ActorModelController>& mc);
    static void Apply_ScreenFadeOutIn(const AnimEvent* animEvent, const Ref<Actor>& owner);
    static void Apply_MotionBlur(const AnimEvent* animEvent);
    // Shows it every fourth time.
    static bool Apply_BGEffect2(const std::string& bgeffectname, const Ref<Actor>& owner);
    static void Stop_BGEffect(const Ref<Actor>& owner);

    // Of the main camera; empty when it has no post-processing.
    static Ref<PostProcessing> GetPostProcessComponent();
    static Ref<Custom_PostProcessingProfile> GetCustomPP();

private:
    inline static Lasting<Ref<PostProcessing>> _postfx;
    inline static Lasting<Ref<Custom_PostProcessingProfile>> _customPP;
    inline static Lasting<int32_t> BackGroundEffect_Counter{3};
    inline static Lasting<bool> BackGroundEffect_Enable;
};
