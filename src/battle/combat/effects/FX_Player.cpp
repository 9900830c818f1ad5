/*
 * Switches the objects of FX_List on and off by index, and spins objects at a steady rate. OnStart
 * switches the list off; ShowFX and HideFX both go through Find, which gives null for an entry
 * that cannot be used.
 */
#include "battle/combat/effects/FX_Player.h"

#include "engine/Time.h"
#include "engine/platform/Log.h"
#include "engine/space/AnimationPlayer.h"
#include "engine/space/ParticleSystem.h"
#include "engine/world/Transform.h"

DESCRIBE_COMPONENT(FX_Player, Component, FIELDS(FX_List), OPERATIONS(ShowFX, HideFX))
DESCRIBE_COMPONENT(FXRotator, Component, FIELDS(_rot))

void FX_Player::OnStart() {
    for (size_t i = 0; i < FX_List.size(); ++i) {
        if (FX_List[i])
            FX_List[i]->SetActive(false);
        else
            Log::DebugError("FX_Player element null... " + GetName() + ".FX_List[" + std::to_string(i) + "]");
    }
}

Ref<SceneObject> FX_Player::Find(int32_t index, bool logsIndex) const {
    // A negative index turns into a huge one here, so -1 fails the range test like any index past
    // the end.
    const auto at = static_cast<size_t>(index);
    if (FX_List.empty()) {
        Log::DebugError(GetName() + " : FX_List is null.");
    } else if (at >= FX_List.size()) {
        if (logsIndex)
            Log::DebugError(GetName() + " : FX_List is out of index :" + std::to_string(index) + ".");
    } else if (!FX_List[at]) {
        Log::DebugError(GetName() + " : the object of FX_List[" + std::to_string(index) + "] is missing.");
    }
    return at < FX_List.size() ? FX_List[at] : nullptr;
}

void FX_Player::ShowFX(int32_t index) {
    const Ref<SceneObject> piece = Find(index, true);
    if (!piece) return;
    piece->SetActive(true);
    if (const Ref<AnimationPlayer> player = piece->GetComponent<AnimationPlayer>()) {
        // Stop before Play makes a clip that is still running begin again.
        player->Stop();
        player->Play();
    }
    if (const Ref<ParticleSystem> particles = piece->GetComponent<ParticleSystem>()) particles->Clear();
}

void FX_Player::HideFX(int32_t index) {
    if (const Ref<SceneObject> piece = Find(index, false)) piece->SetActive(false);
}

// At 60 frames a second the factor is 1, at 30 it is 2, so the speed does not depend on the frame
// rate.
void FXRotator::OnUpdate() { GetTransform().Rotate(_rot * (60 * Time::DeltaTime())); }
