#pragma once

#include <string>
#include <vector>

#include "engine/math/Vector2.h"
#include "engine/world/Component.h"
#include "ui/localize/LocalizeTypes.h"
#include "ui/tooltips/TooltipTypes.h"

namespace engine {
class Text;
}

// One row of the detailed form of a skill's tooltip. Of several texts the first is its title.
class TooltipLocalString : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(TooltipLocalType _type, const std::vector<std::string>& _text);
    void Align(Vector2 _start_pos);  // puts it there, as high as its texts
    float GetTempHight() const;      // beyond its texts
    bool IsTextArray() const { return !tooltipTextArray.empty(); }

    std::vector<Ref<Text>> tooltipTextArray;
    float sizeHight = 0;
    float correctionHight = 0;  // in its place for a leader skill, in these languages:
    std::vector<LanguageType> correctionArray;
    Ref<RectTransform> rectTransform;  // its own, unless set

private:
    static float SetTextSize(const Ref<Text>& text, bool _isTitle);  // answers the height

    TooltipLocalType _tooltipType{};
};
