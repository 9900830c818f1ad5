#pragma once

#include <optional>

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "engine/math/Vector2.h"
#include "engine/world/Component.h"

namespace engine {
class Image;
class RectTransform;
class Text;
}  // namespace engine

class LocalizeString;

// The picture of a talent: a frame for its kind, its level, and marks for what is locked or can be learned. It
// belongs to a HeroInfoWindow_SkillSlot, which fills icon and level. A GrayUI lies on its own object.
class HeroInfoWindow_TalentSkillSlot : public Component {
    DESCRIBED_COMPONENT
public:
    // Without a skill it is a talent that raises an ability. It begins locked.
    void Init(int32_t skillid, GDE_SkillType type, bool isMasterSkill, bool isEnoughPoint,
              GDE_AbilityType bonusType);
    // isUp: it can be learned; isMasterUp: a master talent can rise further.
    void UpdateStatus(bool isLock, bool isUp, bool isShowLevel, bool isEnoughPoint, bool isMasterUp);
    void SetSelect(bool on);
    const Ref<Image>& GetCurSkillIcon() const { return _curIcon; }
    const Ref<Text>& GetTextLevel() const { return _leveltxt; }

private:
    void UseFrame(const Ref<SceneObject>& frame, const Ref<Image>& icon);
    void UseFrameOf(GDE_SkillType uiType);

    Ref<SceneObject> _active, _passive, _upgrade, _ultimate, _master, _abilty;
    Ref<Image> _activeicon, _passiveicon, _upgradeicon, _ultimateicon, _mastericon, _ablityIcon;
    Ref<Image> _curIcon;
    Ref<LocalizeString> _bonusAbilTxt;

    Ref<SceneObject> _level;
    Ref<Text> _leveltxt;
    Ref<RectTransform> _levelRect;
    std::optional<Vector2> oriPos;
    Ref<Image> _normalLevelBg, _masterLevelBg;

    Ref<SceneObject> _selectedImg, _lockImg, _upImg, _upBgImg, _upMasterBgImg;
    Ref<Image> _upImage;
    bool _isMasterSkill = false;
};
