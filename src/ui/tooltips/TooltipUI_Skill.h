#pragma once

#include <string>
#include <vector>

#include "data/tables/DataRef.h"
#include "ui/tooltips/TooltipUIBase.h"

namespace engine {
class CanvasGroup;
class Image;
class Sprite;
}  // namespace engine

class TooltipLocalString;
class UIAssetIcon;
struct ProgramSkillScript;

// A skill with the numbers of its row. A new window stays invisible until its text has been measured again.
class TooltipUI_Skill : public TooltipUIBase {
    DESCRIBED_COMPONENT
public:
    TooltipType GetTooltipType() const override { return TooltipType::Skill; }
    void SetAlpha(bool _isAlpha);  // true: invisible

    // ---- The detailed form, in rows that stay where the template has them. No screen asks for it. ----

    void SetData(const DataRef<ProgramSkillScript>& _script, bool _is_upgrade);
    void SetTitle(const std::string& _skill_name, const ProgramSkillScript& _skill_script);
    void SetDesc(const std::string& _key, const std::vector<std::string>& _params);
    void SetAffectSkill(const ProgramSkillScript& script);
    void SetGrade(bool isActive, int32_t _grade);
    void SetCoolTime(const ProgramSkillScript& script);
    void SetAwakeSkillUpgrade(bool on);
    void SetLeaderSkill(bool on);
    void AddCurLocalString(TooltipLocalType type, const std::vector<std::string>& texts);
    Ref<TooltipLocalString> GetLocalString(TooltipLocalType type) const;
    void CloseAll();

    Ref<LocalizeString> skillName;
    Ref<LocalizeString> skillDesc;
    Ref<UIAssetIcon> skillImage;
    Ref<Image> damageIcon;
    Ref<UIAssetIcon> affectIcon1;
    Ref<UIAssetIcon> affectIcon2;
    Ref<UIAssetIcon> affectIcon3;
    std::vector<Ref<Sprite>> damageTypeSprite;        // by damage type
    std::vector<Ref<TooltipLocalString>> localArray;  // by the type of the row
    float addHeight = 10;
    Ref<CanvasGroup> _canvasGroup;  // its own, unless set

protected:
    void Initialize() override { SetAlpha(true); }
    void SetData(const Ref<TooltipDataBase>& data) override;
    void Align() override;
    void OnEnable() override { StartRoutine(Appear()); }

private:
    Routine Appear();
};

class TooltipUI_SkillClose : public TooltipUI_Skill {
    DESCRIBED_COMPONENT
public:
    TooltipType GetTooltipType() const override { return TooltipType::SkillClose; }
};
