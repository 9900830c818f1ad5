#include "screens/heroes/widgets/SkillSlotUI.h"

#include <algorithm>

#include "data/GameDB.h"
#include "data/ProgramSkillScript.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/Helper_UI.h"
#include "ui/tooltips/TooltipData.h"
#include "ui/widgets/GrayUI.h"
#include "ui/widgets/SpriteLists.h"
#include "ui/widgets/UIAssetIcon.h"

DESCRIBE_COMPONENT(SkillSlotUI, Component,
                   FIELDS(skillImage, tooltipData, selectImage, BorderSprite, borderSprites, BorderText,
                          button, sortOrder))

void SkillSlotUI::Init(int32_t _skill_id) {
    if (_skill_id == 0) GetObject()->SetActive(false);
    Init(GameDB::Instance()->FindSkill(_skill_id));
    SetSelectImage(false);
}

void SkillSlotUI::Init(const DataRef<ProgramSkillScript>& _script) {
    if (_script == _skillScript) return;
    Clear();
    _skillScript = _script;
    if (!_script) return;
    GetObject()->SetActive(true);
    if (tooltipData) tooltipData->SetData(_script, true, 0, false);
    Helper_UI::Load_UIAssetIcon(skillImage, _script->IconPath);
    SetBorderImage(std::min(ToInt(_script->SkillType), 2));
}

void SkillSlotUI::Clear() {
    if (!_skillScript) return;
    UnloadSkillImage();
    GetObject()->SetActive(false);
    _skillScript = nullptr;
}

void SkillSlotUI::SetBorderImage(int32_t Type) {
    if (BorderSprite && borderSprites) BorderSprite->SetSprite(borderSprites->GetSprite(Type));
    Helper_UI::Write(BorderText, EnumText(static_cast<GDE_SkillType>(Type)));
}

void SkillSlotUI::SetCombatPreareSortOrder(GDE_SkillType skillType) {
    switch (skillType) {
        case GDE_SkillType::Ultimate: sortOrder = 1; break;
        case GDE_SkillType::Attack: sortOrder = 2; break;
        case GDE_SkillType::Active:
        case GDE_SkillType::Auto: sortOrder = 3; break;
        case GDE_SkillType::Passive: sortOrder = 4; break;
        case GDE_SkillType::PassiveProc: sortOrder = 5; break;
        default: break;
    }
}

void SkillSlotUI::SetGray(bool _is_gray) {
    if (const Ref<GrayUI> gray = GetComponent<GrayUI>()) gray->SetGrayMaterial(_is_gray);
}

void SkillSlotUI::SetSelectImage(bool isEnable) { Helper_UI::SetEnabled(selectImage, isEnable); }

void SkillSlotUI::UnloadSkillImage() { Helper_UI::Unload_UIAssetIcon(skillImage); }

int32_t SkillSlotUI::skillID() const { return _skillScript ? _skillScript->ID : 0; }

GDE_SkillType SkillSlotUI::skilltype() const {
    return _skillScript ? _skillScript->UISkillType : GDE_SkillType::None;
}
