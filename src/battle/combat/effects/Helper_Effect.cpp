#include "battle/combat/effects/Helper_Effect.h"

#include "assets/ResourceMgr.h"
#include "battle/actor/Actor.h"
#include "battle/actor/ActorModelController.h"
#include "battle/combat/AttackInfo.h"
#include "battle/combat/effects/FireEffectInfo.h"
#include "battle/hud/ExpeditionActorChange.h"
#include "data/tables/ActorTables.h"
#include "roster/heroes/ActorSkillData.h"

Ref<SceneObject> Helper_Effect::GetBoneTR(const Ref<SceneObject>& owner,
                                          const Ref<ActorModelController>& model, BONE_TYPE type) {
    if (!model) Log::DebugError("ActorModelController is null.");
    return !model || type == BONE_TYPE::Bip001_Footsteps ? owner : model->GetBone(type);
}

Ref<SceneObject> Helper_Effect::GetBoneTR(const Ref<SceneObject>& owner, const Ref<SceneObject>& bone,
                                          BONE_TYPE type) {
    return type == BONE_TYPE::Bip001_Footsteps ? owner : bone;
}

Vector3 Helper_Effect::GetForward(const Vector3& ownerForward, const Vector3& boneForward,
                                  EFFECT_ATTACH_TYPE attachType, EFFECT_FORWARD_TYPE forwardType) {
    if (FireEffectInfo::IsAttachType(attachType) || forwardType == EFFECT_FORWARD_TYPE::PARENT)
        return boneForward;
    if (forwardType == EFFECT_FORWARD_TYPE::TEAM)
        return ownerForward.x < 0 ? -Vector3::right : Vector3::right;
    return ownerForward;
}

Vector3 Helper_Effect::GetDirOffset(const Vector3& direction, const Vector3& offset, const Vector3& scale) {
    return Quaternion::LookRotation(direction) *
           Vector3{offset.x * scale.x, offset.y * scale.y, offset.z * scale.z};
}

Vector3 Helper_Effect::AddOffsetPosition(const Vector3&, const Vector3& ownerDirection, const Vector3&,
                                         const Vector3& offset) {
    return GetDirOffset(ownerDirection, offset, Vector3::one);
}

GDE_SoundType Helper_Effect::GetSoundType(GDE_SkillType skillType) {
    if (skillType == GDE_SkillType::Attack) return GDE_SoundType::Attack;
    return skillType == GDE_SkillType::Ultimate ? GDE_SoundType::UltimateSkill : GDE_SoundType::ActiveSkill;
}

GDE_SoundType Helper_Effect::GetSoundTypeByProj(const Shared<AttackInfoProjectile>& info) {
    return info && info->_skilldata ? GetSoundType(info->_skilldata->GetSkillType()) : GDE_SoundType::None;
}

GDE_SoundType Helper_Effect::GetSoundTypeByAni(ANIM_STATE state) {
    using enum ANIM_STATE;
    if (AnimState::IsNormalAttackState(state) || (state >= ATTACK_1_1 && state <= ATTACK_3_1) ||
        (state >= ATTACK_4 && state <= ATTACK_6))
        return GDE_SoundType::Attack;
    if (AnimState::IsSkillState(state)) return GDE_SoundType::ActiveSkill;
    switch (state) {
        case READY: return GDE_SoundType::Ready;
        case STRUCK: return GDE_SoundType::Struck;
        case DEATH: return GDE_SoundType::Death;
        default: return GDE_SoundType::None;
    }
}

GDE_ActorGradeType Helper_Effect::GetAttackActorGrade(const Shared<AttackInfoProjectile>& info) {
    const DataRef<GDS_Actor> row = info && info->attacker() ? info->attacker()->actorScript() : nullptr;
    return row ? row->ActorGradeType : GDE_ActorGradeType{};
}

void Helper_Effect::LoadExpeditionActorChange(const Ref<Actor>& fallen, const Ref<Actor>& entering) {
    if (const Ref<ExpeditionActorChange> banner = ResourceMgr::Instance()->LoadExpeditionActorChange())
        banner->init(fallen, entering);
}
