#include "screens/heroes/widgets/ActorSlot.h"

#include "data/GameDB.h"
#include "data/tables/ActorTables.h"
#include "engine/ui/Text.h"
#include "roster/heroes/ActorData.h"
#include "screens/heroes/widgets/ActorClassUI.h"
#include "screens/heroes/widgets/ActorGradeUI.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/widgets/UIAssetIcon.h"

DESCRIBE_COMPONENT(ActorSlot, Component,
                   FIELDS(actorImage, actorLevelText, levelMaxObj, curTalnetLevel, actorClassName,
                          actorSizeType, actorClassUI, actorGradeUI, _ExpMulti, leaderSlotImage))

void ActorSlot::Init(const Shared<ActorData>& _actor_data, bool, float) {
    if (!InitHero(_actor_data)) return;
    Helper_UI::SetActive(_ExpMulti, false);
    SetClass(_actor_data->actorClass(), _actor_data->talent_type, 0, GDE_ActorSizeType::None);
}

void ActorSlot::Init(const Shared<ActorData>& _actor_data, GDE_SkillTalentType talent_type) {
    if (!InitHero(_actor_data)) return;
    SetClass(_actor_data->actorClass(), talent_type, _actor_data->GetTalentLevel(talent_type),
             GDE_ActorSizeType::None);
    LoadIcon(_actorScript->IconPath + "_battle");
}

bool ActorSlot::InitHero(const Shared<ActorData>& hero) {
    _actorData = hero;
    if (hero)
        Init(hero->actorScript(), hero->actorLevel(), hero->leaderSkill(), false, 1);
    else
        Clear();
    return _actorScript != nullptr;
}

void ActorSlot::Init(const BattleActorData& _battle_actor_data) {
    Init(_battle_actor_data.actorID, _battle_actor_data.actorLevel, _battle_actor_data.leaderSkill, false, 1);
}

void ActorSlot::Init(int32_t _actor_id, int32_t _actor_level, int32_t _leader_skill, bool _isEnemy,
                     int32_t ailevel) {
    Init(GameDB::Instance()->FindActor(_actor_id), _actor_level, _leader_skill, _isEnemy, ailevel);
}

void ActorSlot::Init(const DataRef<GDS_Actor>& _script, int32_t _actor_level, int32_t _leader_skill, bool,
                     int32_t ailevel) {
    if (!_script) return Clear();
    if (_script != _actorScript) {
        _actorScript = _script;
        if (_actorData && _actorData->actorScript() != _script) _actorData = nullptr;
        Helper_UI::Load_UIAssetIcon(actorImage, _script->IconPath);
        SetClass(_script->ActorClassType, GDE_SkillTalentType::None, 0, _script->ActorSizeType);
    }
    SetLevel(_actor_level, false, ailevel);
    SetLeaderSkillSlot(_leader_skill);
}

void ActorSlot::Clear() {
    Helper_UI::Unload_UIAssetIcon(actorImage);
    Helper_UI::SetActive(actorClassUI, false);
    Helper_UI::SetActive(actorGradeUI, false);
    _actorScript = nullptr;
    _actorData = nullptr;
    Helper_UI::SetActive(_ExpMulti, false);
    Helper_UI::SetActive(leaderSlotImage, false);
    CloseActiveLevelObj();
}

void ActorSlot::SetClass(GDE_ActorClassType classType, GDE_SkillTalentType style, int32_t talentLevel,
                         GDE_ActorSizeType sizeType) {
    if (actorClassUI) {
        // Without an emblem of its own the badge would show that of the hero before.
        Helper_UI::SetActive(actorClassUI, actorClassUI->GetStyle_Material(classType, style) != nullptr);
        actorClassUI->SetClassImage(classType, style, true);
        Helper_UI::Write(curTalnetLevel, std::to_string(talentLevel));
    }
    Helper_UI::Write(actorClassName, Localized(EnumText(classType)));
    if (sizeType != GDE_ActorSizeType::None) Helper_UI::Write(actorSizeType, Localized(EnumText(sizeType)));
}

void ActorSlot::LoadIcon(const std::string& iconPath) {
    Helper_UI::Unload_UIAssetIcon(actorImage);
    Helper_UI::Load_UIAssetIcon(actorImage, iconPath);
}

void ActorSlot::SetLevel(int32_t _level, bool, int32_t ailevel) {
    _actorLevel = _level;
    _aiLevel = ailevel;
    if (!actorLevelText) return;
    Helper_UI::SetActive(levelMaxObj, false);
    Helper_UI::SetText(actorLevelText, Localized("ui_character_lv", {std::to_string(_level)}));
}

void ActorSlot::SetLeaderSkillSlot(int32_t _leader_skill) {
    if (!leaderSlotImage) return;
    _leaderSkill = _leader_skill;
    leaderSlotImage->SetActive(_leader_skill > 0);
}

void ActorSlot::CloseActiveLevelObj() {
    Helper_UI::SetActive(levelMaxObj, false);
    Helper_UI::SetActive(actorLevelText, false);
}

int32_t ActorSlot::actorID() const { return _actorScript ? _actorScript->ID : 0; }
