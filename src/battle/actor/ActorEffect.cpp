#include "battle/actor/ActorEffect.h"

#include "battle/actor/Actor.h"
#include "battle/actor/ActorEventHandle.h"
#include "battle/actor/ActorModel.h"
#include "battle/combat/effects/FXEffect.h"
#include "battle/combat/effects/FXEffectMgr.h"
#include "battle/combat/effects/FireEffectInfo.h"
#include "battle/states/skills/ActorSkill.h"
#include "battle/states/skills/SkillInfo.h"
#include "engine/world/Transform.h"
#include "roster/heroes/ActorSkillData.h"

namespace {

constexpr const char* AREA_CIRCLE_EFFECT = "zSkillGuide_Circle";
constexpr const char* AREA_FRONT_EFFECT = "zSkillGuide_Front";
constexpr const char* AREA_LINE_EFFECT = "zSkillGuide_Line";
constexpr const char* AREA_ARC_EFFECT = "zSkillGuide_Arc";

Ref<FXEffect> CreateOn(const Actor& unit, bool isPause, const FireEffectInfo& info) {
    return FXEffectMgr::Instance()->CreateFXEffect(unit.GetObject(), unit.actorModel().modelController(),
                                                   isPause, info);
}

}  // namespace

bool ActorEffect::Init() {
    Listen(_owner.eventHandle().eventFireEffect, Bind<&ActorEffect::OnFireEffect>(this));
    Listen(_owner.eventHandle().eventChangedPause, Bind<&ActorEffect::OnChangedPause>(this));
    Listen(_owner.eventHandle().eventChangedSkillAffect, Bind<&ActorEffect::OnChangedAffectSkill>(this));
    return true;
}

void ActorEffect::OnFireEffect(const FireEffectInfo& asked) {
    FireEffectInfo info = asked;
    if (info._isSkillGuide) FitToSkill(info);
    if (!info.IsTargetAttachEffect()) {
        CreateOn(_owner, _owner.isPause(), info);
        return;
    }
    for (const Ref<Actor>& target : _owner.actorSkill().GetCurTargetList())
        if (target) CreateOn(*target, _owner.isPause(), info);
}

void ActorEffect::FitToSkill(FireEffectInfo& guide) const {
    const Shared<SkillInfo> skill = _owner.actorSkill().CurUsingSkill();
    if (!skill) return;
    const Shared<ActorSkillData>& data = skill->_equipSkillData;
    const GDE_AreaEffectType area = data->GetAreaEffectType();
    const float reach = _owner.GetSkillRange(data, false, false) + _owner.GetRadius();
    guide.sEffectName = GetSkillGuideEffectName(area);
    guide.vEffectOffsetScale = area == GDE_AreaEffectType::Line
                                   ? Vector3(data->GetAreaEffectRange(), 1, reach)
                                   : Vector3(2 * reach, 1, 2 * reach);
}

std::string ActorEffect::GetSkillGuideEffectName(GDE_AreaEffectType area) {
    switch (area) {
        case GDE_AreaEffectType::Circle: return AREA_CIRCLE_EFFECT;
        case GDE_AreaEffectType::Front: return AREA_FRONT_EFFECT;
        case GDE_AreaEffectType::Line: return AREA_LINE_EFFECT;
        case GDE_AreaEffectType::Arc: return AREA_ARC_EFFECT;
        default: return "";
    }
}

bool ActorEffect::IsFrontEffect(EFFECT_ATTACH_TYPE attachType, float targetRadius) {
    return attachType == EFFECT_ATTACH_TYPE::ONCE_FRONT ||
           (attachType == EFFECT_ATTACH_TYPE::ONCE_BIG_FRONT && targetRadius > 2);
}

void ActorEffect::CreateFrontEffect(const FireEffectInfo& info, const Actor& attacker, Actor& victim) {
    if (const Ref<FXEffect> effect = CreateOn(victim, victim.isPause(), info))
        effect->AddOffset((attacker.position() - victim.position()).Normalized() * victim.GetRadius());
}

void ActorEffect::CreatePosEffect(const FireEffectInfo& info, Actor& victim, const Vector3& position) {
    if (const Ref<FXEffect> effect = CreateOn(victim, victim.isPause(), info))
        effect->AddOffset((position - effect->GetTransform().GetPosition()).Normalized() * 0.7f *
                          victim.GetRadius());
}
