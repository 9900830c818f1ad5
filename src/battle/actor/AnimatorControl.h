#pragma once

#include <string>
#include <vector>

#include "core/Game.h"
#include "engine/world/Component.h"

namespace engine {
class WidgetAnimator;
}

// Drives an animator by the members of two enums, which count from 0, in place of the names of its clips and
// parameters. Without an animator, or for a position outside the enum, it does nothing and answers 0.
class AnimatorControl {
public:
    void Init(const Ref<WidgetAnimator>& _anim, const TypeInfo* _ani_enum, const TypeInfo* _param_enum);
    void SetAniStateEnum(const TypeInfo* type) { _aniStateHash = HashesOf(type); }
    void SetParamEnum(const TypeInfo* type) { _aniParamHash = HashesOf(type); }
    void Clear() { *this = {}; }
    void ClearAniState() { _aniStateHash.clear(); }
    void ClearParam() { _aniParamHash.clear(); }

    bool IsValidAniState(int32_t state) const { return static_cast<size_t>(state) < _aniStateHash.size(); }
    bool IsValidParam(int32_t param) const { return static_cast<size_t>(param) < _aniParamHash.size(); }
    int32_t GetAniStateHash(int32_t state) const {
        return IsValidAniState(state) ? _aniStateHash[state].hash : 0;
    }
    int32_t GetParamHash(int32_t param) const { return IsValidParam(param) ? _aniParamHash[param].hash : 0; }

    // Animators do not blend: all three cut to the clip.
    void Play(int32_t state);
    void Play(int32_t state, float /*duration*/) { Play(state); }
    void PlayInFixedTime(int32_t state) { Play(state); }
    void StopPlayback();

    void SetTrigger(int32_t param);
    void ResetTrigger(int32_t) {}  // a trigger is used up as it is set
    void SetBool(int32_t param, bool value);
    bool GetBool(int32_t param) const;
    // No clip depends on numbers; they are only kept.
    void SetInteger(int32_t param, int32_t value);
    int32_t GetInteger(int32_t param) const { return CanUse(param) ? _aniParamHash[param].integer : 0; }
    void SetFloat(int32_t param, float value);
    float GetFloat(int32_t param) const { return CanUse(param) ? _aniParamHash[param].number : 0; }

private:
    struct Member {
        std::string name;
        int32_t hash = 0;
        int32_t integer = 0;
        float number = 0;
    };
    static std::vector<Member> HashesOf(const TypeInfo* type);
    bool CanUse(int32_t param) const;

    Ref<WidgetAnimator> _animTarget;
    std::vector<Member> _aniStateHash;
    std::vector<Member> _aniParamHash;
};

// Sets a trigger of the animator on its object, some time after each time it is switched on.
class AnimatorStart : public Component {
    DESCRIBED_COMPONENT
public:
    std::string triggerName = "PlayAni";
    float delayTime = 0;

protected:
    void OnEnable() override { StartRoutine(OnProcess_Trigger()); }

private:
    Routine OnProcess_Trigger();
};
