#pragma once

#include "data/tables/DataRef.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Component.h"

namespace engine {
class Button;
class Image;
class Text;
}  // namespace engine

class SpriteList;
class TooltipData_Skill;
class UIAssetIcon;
struct ProgramSkillScript;

// A skill's icon with a border for its kind. It is hidden while it shows none.
class SkillSlotUI : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(int32_t _skill_id);  // not selected
    void Init(const DataRef<ProgramSkillScript>& _script);
    void Clear();
    void SetBorderImage(int32_t Type);  // 0 active, 1 automatic, 2 passive
    void SetCombatPreareSortOrder(GDE_SkillType skillType);
    void SetGray(bool _is_gray);
    void SetSelectImage(bool isEnable);
    void UnloadSkillImage();

    const DataRef<ProgramSkillScript>& skillScript() const { return _skillScript; }
    int32_t skillID() const;          // 0 without a skill
    GDE_SkillType skilltype() const;  // as the interface calls it

    Ref<UIAssetIcon> skillImage;
    Ref<TooltipData_Skill> tooltipData;
    Ref<Image> selectImage;
    Ref<Image> BorderSprite;
    Ref<SpriteList> borderSprites;
    Ref<Text> BorderText;
    Ref<Button> button;
    int32_t sortOrder = 0;  // low ones come first

private:
    DataRef<ProgramSkillScript> _skillScript;
};
