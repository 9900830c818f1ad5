#pragma once

#include <string>
#include <vector>

#include "core/Game.h"
#include "engine/world/Component.h"
#include "engine/world/Shared.h"

namespace engine {
class Image;
class Sprite;
class Text;
}  // namespace engine
class Affect;
class TooltipData_SkillAffect;
class TooltipTargetUI;
class UIAssetIcon;

// What an icon shows of an affect.
struct SkillAffectInfo {
    static SkillAffectInfo Of(const Shared<Affect>& affect);

    Shared<Affect> affect;
    int32_t affectID = 0;
    std::string iconPath;
    std::string attackerIconPath;
    int32_t _stack = 0;
    int32_t _maxStack = 0;
    int32_t affectCount = 0;
    bool isBuff = false;
    bool isConNotDispell = false;
    bool isOnBoss = false;  // a monster's is shown on the boss bar
};

// The icon of one affect, with its stacks and what is left of it: seconds, or the hits that a shield still takes. When
// it is over the icon returns to its pool by itself; every Ref to it is empty from then on, so that a row which still
// lists it cannot give it back twice.
class ActorAbilityIcon : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(const SkillAffectInfo& info, bool isPlayer);
    void Init(const Shared<Affect>& affect);
    void Init(const std::string& iconPath) { SetImage(iconPath); }
    void Clear();  // ends the loan
    // That of one affect, which leaves the list; empty when there is none.
    static Ref<ActorAbilityIcon> TakeFrom(std::vector<Ref<ActorAbilityIcon>>& icons, uint32_t affectSerial);

    void SetImage(const std::string& iconPath);
    void SetStack(bool show, int32_t stack);
    void SetAffectCount(bool show, int32_t count);
    void SetTimerText(float number);

    Ref<UIAssetIcon> iconImage;
    Ref<Text> countText;
    Ref<SceneObject> _stackMark, _affectCountMark;
    Ref<Text> _stackText, _affectCountText;
    Ref<Image> buffImg;
    Ref<Sprite> buffSprite, debuffSprite;
    Ref<TooltipTargetUI> tooltipTarget;
    Ref<TooltipData_SkillAffect> _tooltip;

protected:
    void OnUpdate() override;

private:
    void ShowWhatIsLeft();

    Shared<Affect> _affect;
};
