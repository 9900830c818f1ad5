#include "battle/hud/ActorAbilityIcon.h"

#include "assets/ResourceMgr.h"
#include "battle/combat/affects/Affect.h"
#include "battle/combat/affects/AttackInfoAffect.h"
#include "battle/combat/affects/Helper_Affect.h"
#include "data/tables/SkillTables.h"
#include "engine/space/Sprite.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/Helper_UI.h"
#include "ui/tooltips/TooltipData.h"
#include "ui/tooltips/TooltipTargetUI.h"
#include "ui/widgets/UIAssetIcon.h"

DESCRIBE_COMPONENT(ActorAbilityIcon, Component,
                   FIELDS(iconImage, countText, _stackMark, _affectCountMark, _stackText, _affectCountText,
                          buffImg, buffSprite, debuffSprite, tooltipTarget, _tooltip))

SkillAffectInfo SkillAffectInfo::Of(const Shared<Affect>& affect) {
    const AttackInfoAffect& info = *affect->attackInfo;
    return {.affect = affect,
            .affectID = info.GetID(),
            .iconPath = info.GetIconPath(),
            ._stack = affect->stack(),
            ._maxStack = info.GetMaxStack(),
            .affectCount = affect->affect_script->AffectCount,
            .isBuff = Helper_Affect::IsBuffAffect(affect),
            .isConNotDispell = affect->affect_script->CanNotDispell,
            .isOnBoss = affect->affect_script->OnBossUI};
}

void ActorAbilityIcon::Init(const SkillAffectInfo& info, bool isPlayer) {
    _affect = info.affect;
    SetImage(info.iconPath);
    SetStack(info._maxStack > 1, info._stack);
    SetAffectCount(info.affectCount > 0, info.affectCount);
    ShowWhatIsLeft();
    buffImg->SetSprite(info.isBuff ? buffSprite : debuffSprite);
    if (_tooltip) _tooltip->SetData(info.iconPath, info.isConNotDispell);
    if (!tooltipTarget) tooltipTarget = GetComponent<TooltipTargetUI>();
    if (tooltipTarget) tooltipTarget->tooltipOffset = {-50, isPlayer ? 50.0f : 0.0f};
}

void ActorAbilityIcon::Init(const Shared<Affect>& affect) {
    if (!affect || !affect->IsAlive()) return;
    _affect = affect;
    SetImage(affect->attackInfo->GetIconPath());
    ShowWhatIsLeft();
    SetStack(affect->attackInfo->GetMaxStack() > 1, 1);
}

void ActorAbilityIcon::Clear() {
    iconImage->UnloadImage();
    Helper_UI::SetActive(countText, false);
    _affect = nullptr;
    RenewIdentity();
}

Ref<ActorAbilityIcon> ActorAbilityIcon::TakeFrom(std::vector<Ref<ActorAbilityIcon>>& icons,
                                                 uint32_t affectSerial) {
    std::erase(icons, nullptr);  // those whose time is over
    const auto found = std::ranges::find(
        icons, affectSerial, [](const Ref<ActorAbilityIcon>& icon) { return icon->_affect->SerialID; });
    if (found == icons.end()) return nullptr;
    const Ref<ActorAbilityIcon> icon = *found;
    icons.erase(found);
    return icon;
}

void ActorAbilityIcon::SetImage(const std::string& iconPath) {
    iconImage->iconType = UIAssetIcon::IconType::Condition;
    iconImage->LoadImage(iconPath);
}

void ActorAbilityIcon::SetStack(bool show, int32_t stack) {
    Helper_UI::SetActive(_stackMark, show);
    if (show) Helper_UI::SetText(_stackText, std::to_string(stack));
}

void ActorAbilityIcon::SetAffectCount(bool show, int32_t count) {
    Helper_UI::SetActive(_affectCountMark, show);
    if (show) Helper_UI::SetText(_affectCountText, std::to_string(count));
}

void ActorAbilityIcon::SetTimerText(float number) {
    if (number > 0)
        Helper_UI::SetText(countText, FormatNumber(number, "F0"));
    else
        Helper_UI::SetText(countText, nullptr);  // without an end
}

void ActorAbilityIcon::ShowWhatIsLeft() {
    const bool countsHits =
        _affect->attackInfo->GetAffectConditionType() == GDE_ConditionType::Shield_All_HitCount;
    SetTimerText(countsHits ? static_cast<float>(_affect->shield_energy) : _affect->remainDurationTime());
}

// The affect's own clock: it stands while a boss enters or somebody else uses his ultimate skill.
void ActorAbilityIcon::OnUpdate() {
    if (!_affect) return;
    if (!_affect->IsAlive()) return ResourceMgr::Instance()->UnloadActorAbilityIcon(this);
    ShowWhatIsLeft();
}
