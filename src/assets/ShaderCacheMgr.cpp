#include "assets/ShaderCacheMgr.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(ShaderCacheMgr, SingletonComponent<ShaderCacheMgr>, FIELDS())

Ref<Shader> ShaderCacheMgr::GetOutlineShader(const Ref<Shader>&) {
    NotBuilt();
    return {};
}

Ref<Shader> ShaderCacheMgr::GetRimOutlineShader(const Ref<Shader>&) {
    NotBuilt();
    return {};
}
