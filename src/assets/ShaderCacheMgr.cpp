#include "assets/ShaderCacheMgr.h"

#include "core/NotBuilt.h"
#include "engine/space/Shader.h"

DESCRIBE_COMPONENT(ShaderCacheMgr, SingletonComponent<ShaderCacheMgr>,
                   FIELDS(_ActorColorOutline, _ActorScorllOutline, _ActorColorRimOutline,
                          _ActorScrollRimOutline))

Ref<Shader> ShaderCacheMgr::GetOutlineShader(const Ref<Shader>&) {
    NotBuilt();
    return {};
}

Ref<Shader> ShaderCacheMgr::GetRimOutlineShader(const Ref<Shader>&) {
    NotBuilt();
    return {};
}
