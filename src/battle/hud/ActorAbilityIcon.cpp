#include "battle/hud/ActorAbilityIcon.h"

#include "assets/ResourceMgr.h"
#include "battle/combat/affects/Affect.h"
#include "battle/combat/affects/AttackInfoAffect.h"
#include "battle/combat/affects/Helper_Affect.h"
#include "data/tables/SkillTables.h"
#include "engine/Time.h"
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
    const bool countsHits = info.GetAffectConditionType() == GDE_ConditionType::Shield_All_HitCount;
    return {.serialID = affect->SerialID,
            .affectID = info.GetID(),
            .remainDurationTime = countsHits ? affect->shield_energy : affect->remainDurationTime(),
            .isTimed = !countsHits && info.GetDuration() > 0,
            .iconPath = info.GetIconPath(),
            ._stack = affect->stack(),
            ._maxStack = info.GetMaxStack(),
            .affectCount = affect->affect_script->AffectCount,
            .isBuff = Helper_Affect::IsBuffAffect(affect),
            .isConNotDispell = affect->affect_script->CanNotDispell,
            .isOnBoss = affect->affect_script->OnBossUI};
}

void ActorAbilityIcon::Init(const SkillAffectInfo& info, bool isPlayer) {
    _serialID = info.serialID;
    // It counts on by itself, unless the affect was renewed.
    if (info.isTimed && info.remainDurationTime > _durationTime)
        _durationTime = std::ceil(info.remainDurationTime);
    SetImage(info.iconPath);
    SetStack(info._maxStack > 1, info._stack);
    SetAffectCount(info.affectCount > 0, info.affectCount);
    Helper_UI::SetActive(countText, false);
    if (info.remainDurationTime > 0) SetTimerText(info.isTimed ? _durationTime : info.remainDurationTime);
    buffImg->SetSprite(info.isBuff ? buffSprite : debuffSprite);
    if (_tooltip) _tooltip->SetData(info.iconPath, info.isConNotDispell);
    if (!tooltipTarget) tooltipTarget = GetComponent<TooltipTargetUI>();
    if (tooltipTarget) tooltipTarget->tooltipOffset = {-50, isPlayer ? 50.0f : 0.0f};
}

void ActorAbilityIcon::Init(const Shared<Affect>& affect) {
    if (!affect || !affect->IsAlive()) return;
    _durationTime = std::ceil(affect->remainDurationTime());
    SetImage(affect->attackInfo->GetIconPath());
    SetTimerText(affect->remainDurationTime());
    SetStack(affect->attackInfo->GetMaxStack() > 1, 1);
}

void ActorAbilityIcon::Clear() {
    iconImage->UnloadImage();
    Helper_UI::SetActive(countText, false);
    _durationTime = 0;
    RenewIdentity();
}

Ref<ActorAbilityIcon> ActorAbilityIcon::TakeFrom(std::vector<Ref<ActorAbilityIcon>>& icons,
                                                 uint32_t affectSerial) {
    std::erase(icons, nullptr);  // those whose time is over
    const auto found = std::ranges::find(icons, affectSerial, &ActorAbilityIcon::_serialID);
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

void ActorAbilityIcon::SetTimerText(float seconds) {
    Helper_UI::SetActive(countText, true);
    Helper_UI::SetText(countText, FormatNumber(std::max(seconds, 0.0f), "F0"));
}

void ActorAbilityIcon::OnUpdate() {
    if (_durationTime <= 0) return;
    _durationTime -= Time::DeltaTime();
    if (_durationTime <= 0) return ResourceMgr::Instance()->UnloadActorAbilityIcon(this);
    SetTimerText(_durationTime);
}
