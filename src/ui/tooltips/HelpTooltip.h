#pragma once

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "engine/math/Color.h"
#include "engine/world/Component.h"

namespace engine {
class Image;
class Material;
class Text;
}  // namespace engine

class TweenColorCustom;

// A bubble that explains one widget of a window, and may draw a frame around it. The window fills its bubbles
// when it opens, hides them and hands them to HelpTooltipMgr.
class HelpTooltip : public Component {
    DESCRIBED_COMPONENT
public:
    void InitTooltip();  // from its row; without one it stays as the scene has it
    static int32_t GetTextSize(GDE_HelpTooltipType type);
    static Color GetBGColor(GDE_HelpTooltipType type);

    int32_t helpId = 0;
    Ref<Text> _helpDesc;
    Ref<Image> _bg;
    bool isUnlock = false;  // what it waits for is open, so it has nothing more to say
    Ref<Image> targetRect;  // the frame
    Ref<TweenColorCustom> tween;
    Ref<Material> glowUI;
    GDE_HelpTooltipType _type{};
};
