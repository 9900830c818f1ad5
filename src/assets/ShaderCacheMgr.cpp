/*
 * Picks the outline or rim outline shader that matches the one a hero is drawn with. Both getters
 * pass their own pair of shaders to one chooser, which goes by name.
 */
#include "assets/ShaderCacheMgr.h"

#include "engine/space/Shader.h"
#include "engine/text/Utf.h"

DESCRIBE_COMPONENT(ShaderCacheMgr, SingletonComponent<ShaderCacheMgr>,
                   FIELDS(_ActorColorOutline, _ActorScorllOutline, _ActorColorRimOutline,
                          _ActorScrollRimOutline))

// Which kind of unit shader it is says its name.
static Ref<Shader> Choose(const Ref<Shader>& current, const Ref<Shader>& scrolling,
                          const Ref<Shader>& coloured) {
    // Lower case makes the match ignore case: "Hero_Normal_Scroll" is found as scrolling. A null
    // shader becomes an empty name and ends in null.
    const std::string name = current ? ToLower(current->name) : "";
    if (name.find("_normal_scroll") != name.npos) return scrolling;
    return name.find("_normal_color") != name.npos ? coloured : nullptr;
}

Ref<Shader> ShaderCacheMgr::GetOutlineShader(const Ref<Shader>& curshader) const {
    return Choose(curshader, _ActorScorllOutline, _ActorColorOutline);
}

Ref<Shader> ShaderCacheMgr::GetRimOutlineShader(const Ref<Shader>& curshader) const {
    return Choose(curshader, _ActorScrollRimOutline, _ActorColorRimOutline);
}
