/*
 * Translates animation events and projectile hits into calls on ScreenEffectMgr, handing over
 * strengths and times from the event's info. Starts of zoom, shake, speed change, darkening and
 * fade must pass MayStart, while their ends, where there are any, skip it. The background effect
 * follows a counter and a flag of its own instead. The post-processing component and its private
 * profile are looked up on demand and then kept in static fields.
 */
#include "presentation/effects/Helper_ScreenEffect.h"

#include "battle/actor/Actor.h"
#include "battle/actor/ActorModel.h"
#include "battle/actor/ActorModelController.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/stages/BattleStage.h"
#include "data/sync/AnimEvent.h"
#include "data/sync/ProjectileData.h"
#include "engine/space/Camera.h"
#include "presentation/effects/Custom_PostProcessingProfile.h"
#include "presentation/effects/ScreenEffectMgr.h"

namespace {

// The order matters: an event with _bParam1 set passes unasked, and a missing owner passes before
// CheckRunScreenEffect could see it.
bool MayStart(const auto& info, const Ref<Actor>& owner) {
    return info._bParam1 || !owner ||
           Helper_ScreenEffect::CheckRunScreenEffect(ANIMEVENT_TYPE::EFFECT, owner);
}

// A null event counts as an end, just like one whose active flag is off. Darkening and fading rely
// on that; Apply_GameSpeed turns null away beforehand.
bool IsStart(const AnimEvent* animEvent) {
    return animEvent != nullptr && animEvent->info._screenEffectActive;
}

// Shared by animation events and projectile data, whose infos carry the same fields. A power of 0
// means that no shake is wanted.
void StartShake(const auto& info, const Ref<Actor>& owner) {
    if (info._scfx_shake_power == 0 || !MayStart(info, owner)) return;
    ScreenEffectMgr::Instance()->ApplyEffect_Shake(info._scfx_shake_power, info._scfx_shake_roughness,
                                                   info._scfx_time_execute_trans, info._scfx_time_undo_trans);
}

// The owner's own model controller takes precedence over the one passed in, which serves only when
// there is no owner or the owner has no controller.
void SetAmbient(const Ref<Actor>& owner, Ref<ActorModelController> model, bool on) {
    if (owner && owner->actorModel().modelController()) model = owner->actorModel().modelController();
    if (model) model->SetMaterial_Ambient(on);
}

}  // namespace

// The main actor of the stage passes whatever the switches say. A boss depends on _runForBoss
// alone, so with both switches off an ordinary actor passes and a boss does not. Everyone else,
// including an owner that no longer stands or has no stage, depends on _runOnlyForMainActor. The
// event type has no influence.
bool Helper_ScreenEffect::CheckRunScreenEffect(ANIMEVENT_TYPE, const Ref<Actor>& owner) {
    if (Stands(owner) && owner->battleStage()) {
        if (owner == owner->battleStage()->GetMainActor()) return true;
        if (owner->isBossActor()) return ScreenEffectMgr::_runForBoss;
    }
    return !ScreenEffectMgr::_runOnlyForMainActor;
}

void Helper_ScreenEffect::Apply_ZoomCamera(const AnimEvent* animEvent, const Ref<VirtualCamera>& vcam,
                                           const Ref<Actor>& owner) {
    // The active flag is not consulted here, so an event can only start a zoom, not end one.
    if (animEvent == nullptr || !MayStart(animEvent->info, owner)) return;
    const AnimEventSaveInfo& info = animEvent->info;
    ScreenEffectMgr::Instance()->ApplyEffect_Zoom(info._scfx_zoom_size, info._scfx_time_execute_trans,
                                                  info._scfx_time_undo_trans, info._scfx_time_keep, vcam,
                                                  info._allowBeOverriden, owner);
}

void Helper_ScreenEffect::Apply_ShakeCamera(const AnimEvent* animEvent, const Ref<Actor>& owner) {
    if (animEvent != nullptr) StartShake(animEvent->info, owner);
}

void Helper_ScreenEffect::Apply_ShakeCameraOnProjHit(const ProjectileData* proj, const Ref<Actor>& owner) {
    if (proj != nullptr) StartShake(proj->info, owner);
}

void Helper_ScreenEffect::Apply_GameSpeed(const AnimEvent* animEvent, const Ref<Actor>& owner) {
    if (animEvent == nullptr) return;
    const AnimEventSaveInfo& info = animEvent->info;
    // The end is handled before MayStart, so an owner that may no longer start effects can still
    // end its own.
    if (!IsStart(animEvent))
        ScreenEffectMgr::Instance()->StopEffect_SpeedChange(owner, false);
    else if (MayStart(info, owner))
        ScreenEffectMgr::Instance()->ApplyEffect_SpeedChange(info._scfx_speed, info._scfx_time_execute_trans,
                                                             info._scfx_time_undo_trans, info._scfx_time_keep,
                                                             owner);
}

void Helper_ScreenEffect::Apply_ScreenDark(const AnimEvent* animEvent, const Ref<Actor>& owner,
                                           const Ref<ActorModelController>& mc) {
    if (!IsStart(animEvent)) {
        ScreenEffectMgr::Instance()->StopEffect_DarkChange(owner, false);
        SetAmbient(owner, mc, true);
        return;
    }
    const AnimEventSaveInfo& info = animEvent->info;
    // Must come before the ambient and HUD changes, so that a refused start leaves the models and
    // the HUD as they are.
    if (!MayStart(info, owner)) return;
    SetAmbient(owner, mc, false);
    ScreenEffectMgr::Instance()->ApplyEffect_DarkChange(info._fParam1, info._scfx_time_execute_trans,
                                                        info._scfx_time_undo_trans, info._scfx_time_keep,
                                                        owner);
    // The HUDs come back at the end of ScreenEffect_DarkChange::OnProcess_Undo, not in the branch
    // above.
    if (const Ref<BattleStage> stage = BattleDataMgr::Instance()->curBattleStage) {
        stage->HideActorHUD(ActorType::Player, true, true);
        stage->HideActorHUD(ActorType::Enemy, true, true);
    }
}

void Helper_ScreenEffect::Apply_ScreenFadeOutIn(const AnimEvent* animEvent, const Ref<Actor>& owner) {
    if (!IsStart(animEvent)) {
        ScreenEffectMgr::Instance()->StopEffect_FadeOutIn(owner, false);
        return;
    }
    const AnimEventSaveInfo& info = animEvent->info;
    if (!MayStart(info, owner)) return;
    // The colour is packed with alpha in the top byte, then red, green and blue. For 0x80FF0000,
    // part(24) gives 128 / 255, about 0.5, part(16) gives 1 and the other two 0. The mask also
    // removes the sign bits that shifting a negative number brings in.
    const auto part = [&](int shift) { return static_cast<float>(info._iParam1 >> shift & 0xff) / 255; };
    ScreenEffectMgr::Instance()->ApplyEffect_FadeOutIn(
        {part(16), part(8), part(0), part(24)}, info._fParam1, info._scfx_time_execute_trans,
        info._scfx_time_undo_trans, info._scfx_time_keep, owner);
}

void Helper_ScreenEffect::Apply_MotionBlur(const AnimEvent* animEvent) {
    // No owner is asked here: the event's switch is applied both ways, on and off.
    if (animEvent == nullptr) return;
    const Ref<PostProcessing> postfx = GetPostProcessComponent();
    if (!postfx || !postfx->profile) return;
    postfx->profile->motionBlur.enabled = animEvent->info.isActiveMotionBlur;
    // A camera's own profile would put its switch back before the next picture.
    if (const auto own = postfx->GetComponent<Custom_PostProcessingProfile>())
        own->enableMotionBlur = animEvent->info.isActiveMotionBlur;
}

bool Helper_ScreenEffect::Apply_BGEffect2(const std::string& bgeffectname, const Ref<Actor>& owner) {
    // The counter goes up only for a non-enemy while no background is shown, because the earlier
    // conditions cut the test short. It starts at 3, so the first such call makes it 4 and shows
    // the effect. After the reset to 0, three calls are refused and the fourth shows it again. The
    // owner must not be null.
    if (owner->isEnemyType() || *BackGroundEffect_Enable || ++*BackGroundEffect_Counter <= 3) return false;
    *BackGroundEffect_Counter = 0;
    *BackGroundEffect_Enable = true;
    ScreenEffectMgr::Instance()->ApplyEffect_BackgroundEffect(
        bgeffectname == "None" ? "bg_effect_test_1" : bgeffectname, {owner->battleStage()->mapObjectInstance},
        0.2f, 0.2f, 20);
    return true;
}

void Helper_ScreenEffect::Stop_BGEffect(const Ref<Actor>& owner) {
    // While the flag is set, Apply_BGEffect2 refuses without counting; clearing it lets the count
    // go on. An enemy can neither start nor stop the effect.
    if (!*BackGroundEffect_Enable || owner->isEnemyType()) return;
    ScreenEffectMgr::Instance()->StopEffect_BackgroundEffect();
    *BackGroundEffect_Enable = false;
}

Ref<PostProcessing> Helper_ScreenEffect::GetPostProcessComponent() {
    // An empty result is not remembered as final: the next call asks the main camera again.
    if (!*_postfx && Camera::GetMain()) *_postfx = Camera::GetMain()->GetComponent<PostProcessing>();
    return *_postfx;
}

Ref<Custom_PostProcessingProfile> Helper_ScreenEffect::GetCustomPP() {
    // GetPostProcessComponent also fills _postfx, which the next line depends on.
    if (*_customPP || !GetPostProcessComponent()) return *_customPP;
    const Ref<SceneObject> camera = (*_postfx)->GetObject();
    *_customPP = camera->GetComponent<Custom_PostProcessingProfile>();
    // The first request adds the component, so merely asking for it can give the camera a private
    // profile.
    if (!*_customPP) *_customPP = camera->AddComponent<Custom_PostProcessingProfile>();
    return *_customPP;
}
