#include "data/sync/AnimationTypes.h"

#include <algorithm>
#include <string>

#include "assets/bundles/AssetBundleType.h"
#include "engine/platform/Log.h"

namespace {

// `type` names the class in the error line.
template <class E> E Failed(std::string_view type, std::string_view text) {
    if (Log::IsDebugBuild())
        Log::Error("failed " + std::string(type) + " string to " + std::string(TypeOf<E>().name) +
                   ". used: " + std::string(text));
    return E{};
}

template <class E> E Exact(std::string_view type, std::string_view text) {
    const EnumMember* member = TypeOf<E>().FindMember(text);
    return member != nullptr ? static_cast<E>(member->value) : Failed<E>(type, text);
}

// The first member whose name the text contains. Of two kinds of names only those that are like the text
// count.
template <class E> E Contained(std::string_view type, std::string_view text, std::string_view kind = "") {
    const bool isOfKind = text.find(kind) != text.npos;
    for (const EnumMember& member : TypeOf<E>().members)
        if ((member.name.find(kind) != text.npos) == isOfKind && text.find(member.name) != text.npos)
            return static_cast<E>(member.value);
    return Failed<E>(type, text);
}

}  // namespace

bool AnimState::IsNormalAttackState(ANIM_STATE state) {
    return state >= ANIM_STATE::ATTACK_1 && state <= ANIM_STATE::ATTACK_3;
}

bool AnimState::IsSkillState(ANIM_STATE state) {
    return state >= ANIM_STATE::SKILL_1 && state <= ANIM_STATE::SKILL_10;
}

ANIMEVENT_TYPE AnimEventType::TypeToEnum(std::string_view name) {
    return Exact<ANIMEVENT_TYPE>("AnimEventType", name);
}

bool AnimEventType::IsAttackSync(ANIMEVENT_TYPE type) {
    return type == ANIMEVENT_TYPE::HIT || type == ANIMEVENT_TYPE::PROJECTILE;
}

BONE_TYPE BoneType::TypeToEnum(std::string_view name) { return Contained<BONE_TYPE>("BoneType", name); }

std::string BoneType::TypeToString_ForFindBone(BONE_TYPE type) {
    std::string name(TypeToString(type));
    std::ranges::replace(name, '_', ' ');
    return name;
}

BONE_TYPE BoneType::TypeToEnum_ForFindBone(std::string name) {
    std::ranges::replace(name, ' ', '_');
    return TypeToEnum(name);
}

EFFECT_ATTACH_TYPE EffectAttachType::TypeToEnum(std::string_view name) {
    return Contained<EFFECT_ATTACH_TYPE>("EffectAttachType", name, "TARGET_");
}

EFFECT_FORWARD_TYPE EffectForwardType::TypeToEnum(std::string_view name) {
    return Contained<EFFECT_FORWARD_TYPE>("EffectForwardType", name);
}

PROJECTILE_FLY_TYPE ProjectileFlyType::TypeToEnum(std::string_view name) {
    return Exact<PROJECTILE_FLY_TYPE>("ProjectileFlyType", name);
}

PROJECTILE_HIT_TYPE ProjectileHitType::TypeToEnum(std::string_view name) {
    return Exact<PROJECTILE_HIT_TYPE>("ProjectileFlyType", name);
}

SOUND_SYNC_BUNDLE_TYPE SoundSyncBundleType::TypeToEnum(std::string_view soundName, std::string_view name,
                                                       std::string_view description) {
    if (soundName.empty()) return SOUND_SYNC_BUNDLE_TYPE::Common;
    for (const EnumMember& member : TypeOf<SOUND_SYNC_BUNDLE_TYPE>().members)
        if (name.find(member.name) != name.npos) return static_cast<SOUND_SYNC_BUNDLE_TYPE>(member.value);
    return Failed<SOUND_SYNC_BUNDLE_TYPE>("SoundSyncBundleType",
                                          std::string(name) + "(" + std::string(description) + ")");
}

AssetBundleType SoundSyncBundleType::GetAssetBundleType(SOUND_SYNC_BUNDLE_TYPE type) {
    switch (type) {
        case SOUND_SYNC_BUNDLE_TYPE::Actor: return AssetBundleType::SoundActor;
        case SOUND_SYNC_BUNDLE_TYPE::Voice: return AssetBundleType::SoundVoice;
        default: return AssetBundleType::SoundCommon;
    }
}
