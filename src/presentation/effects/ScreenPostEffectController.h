#pragma once

#include <map>

#include "engine/space/Camera.h"
#include "engine/world/Lasting.h"
#include "presentation/effects/PostEffectFlag.h"

// The picture effects that one camera has in use; how many cameras use each is counted for the whole run.
// ScreenEffectProcess keeps one for each camera.
class ScreenPostEffectController {
public:
    static constexpr const char* SHADER_MOTION_BLUR = "Hidden/K2_MotionBlur";
    static constexpr const char* SHADER_BLUR = "Hidden/K2_FastBlur";
    static constexpr const char* SHADER_BLOOM = "Hidden/K2_FastBloom";
    static constexpr const char* SHADER_GRAYSCALE = "Hidden/K2_Grayscale";
    static constexpr const char* SHADER_FISHEYE = "Hidden/K2_FisheyeShader";
    static constexpr const char* SHADER_VORTEX = "Hidden/K2_VortexEffect";
    static constexpr const char* SHADER_SUNSHAFTS_COMPOSITE = "Hidden/K2_SunShaftsComposite";
    static constexpr const char* SHADER_SIMPLE_CLEAR = "Hidden/K2_SimpleClear";
    static constexpr const char* SHADER_ANTIALIASING = "Hidden/K2_Antialiasing";
    static constexpr const char* SHADER_FADE = "Hidden/K2_Fade";

    void Init(const Ref<Camera>& camera);
    void Clear() { _curCamera = nullptr; }  // the flags stay
    const Ref<Camera>& curCamera() const { return _curCamera; }

    // The camera's component, added when it is missing; empty without a camera.
    template <class T> Ref<T> LoadPostEffect() const {
        if (!_curCamera) return nullptr;
        const Ref<T> effect = _curCamera->GetComponent<T>();
        return effect ? effect : _curCamera->GetObject()->AddComponent<T>();
    }
    // A camera counts an effect once, however often it is switched on. `effect` may be empty.
    void SetPostEffect(PostEffectFlag flag, const Ref<Component>& effect, bool on);
    void StopPostEffect(PostEffectFlag) {}

    // Several bits in one value are counted under that value, not each by itself.
    void AddPostEffectFlag(PostEffectFlag flag);
    void RemovePostEffectFlag(PostEffectFlag flag);
    static int32_t GetUsingPostEffectCount(PostEffectFlag flag);
    bool IsUsingPostEffect_CurCamera() const { return _postEffectFlag != PostEffectFlag::None; }
    bool IsUsingPostEffect_CurCamera(PostEffectFlag flag) const { return HasFlag(_postEffectFlag, flag); }

private:
    inline static Lasting<std::map<PostEffectFlag, int32_t>> _effectRefDic;

    Ref<Camera> _curCamera;
    PostEffectFlag _postEffectFlag = PostEffectFlag::None;
};
