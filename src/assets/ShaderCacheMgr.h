#pragma once

#include "core/managers/SingletonComponent.h"

namespace engine {
class Shader;
}

// The shaders that draw an outline or a rim around a hero, set in the scene.
class ShaderCacheMgr : public SingletonComponent<ShaderCacheMgr> {
    DESCRIBED_COMPONENT
public:
    // By the name of the shader that the hero is drawn with; empty when there is none for it.
    Ref<Shader> GetOutlineShader(const Ref<Shader>& curshader) const;
    Ref<Shader> GetRimOutlineShader(const Ref<Shader>& curshader) const;

    Ref<Shader> _ActorColorOutline;
    Ref<Shader> _ActorScorllOutline;
    Ref<Shader> _ActorColorRimOutline;
    Ref<Shader> _ActorScrollRimOutline;
};
