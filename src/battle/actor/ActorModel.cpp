#include "battle/actor/ActorModel.h"

#include <cmath>

#include "assets/ResourceMgr.h"
#include "battle/actor/Actor.h"
#include "battle/actor/ActorAnimation.h"
#include "battle/actor/ActorEquipItem.h"
#include "battle/actor/ActorEventHandle.h"
#include "battle/actor/ActorModelController.h"
#include "battle/combat/affects/ActorAffect.h"
#include "battle/combat/affects/Affect.h"
#include "battle/combat/affects/AttackInfoAffect.h"
#include "battle/combat/effects/FXEffectMgr.h"
#include "battle/hud/ActorHPBar.h"
#include "core/ExceptionHandler.h"
#include "data/GameConst.h"
#include "data/GameDB.h"
#include "data/tables/ActorTables.h"
#include "engine/math/Math.h"
#include "engine/ui/ColorText.h"
#include "engine/world/Transform.h"

ActorModel::ActorModel(Actor& owner) : ActorHandle(owner, ActorHandleType::Model) {}

bool ActorModel::Init() {
    _goalSkillModelScale = _curSkillModelScale = 1;
    Listen(_owner.eventHandle().eventChangeActorAlpha, Bind<&ActorModel::OnChangeAlpha>(this));
    Listen(_owner.eventHandle().eventChangedSkillAffect, Bind<&ActorModel::OnChangedAffectSkill>(this));
    const DataRef<GDS_Actor>& row = _owner.actorScript();
    if (!LoadModel(row)) return false;
    if (_modelController && row->IsPlayer) DressHero(*row);
    return true;
}

void ActorModel::DressHero(const GDS_Actor& row) {
    _EquipItem = ActorEquipItem::Create(Ref<Actor>(&_owner));
    _EquipItem->EquipItemModels(modelTransform(), row.ActorClassType, _owner.actorServerSerial);
    if (_owner.IsBattleActor()) _EquipItem->InitMaterials();
    _modelController->SetAsPlayerModel(true, _EquipItem);
    UpdateShadow();
}

void ActorModel::Release() {
    ActorHandle::Release();
    FXEffectMgr::eventReturnToPool.Raise(_owner.GetObject());
    UnloadModel();
    _multipleScale = _goalSkillModelScale = _curSkillModelScale = 1;
    _struckTime = 0;
    _affectColorList.clear();
}

void ActorModel::Update(float dt) {
    if (_struckTime > 0) {
        _struckTime -= dt;
        if (_struckTime <= 0) StopMaterial_Struck();
    }
    UpdateSkillModelScale(dt);
}

bool ActorModel::LoadModel(const DataRef<GDS_Actor>& row) {
    if (!row || row == current_model_script) return false;
    UnloadModel();
    _modelController = ResourceMgr::Instance()->LoadActorModel(_owner.GetObject(), row);
    if (_modelController) {
        current_model_script = row;
        UpdateModelScale();
    } else {
        const std::string report = "not found model. bundle" + row->Bundle + " model='" + row->Model + "'";
        Log::Error(report);
        ExceptionHandler::Instance()->SendLog(report);
    }
    return true;
}

void ActorModel::UnloadModel() {
    if (const Shared<ActorEquipItem> equipment = std::exchange(_EquipItem, nullptr)) {
        if (_modelController) _modelController->SetAsPlayerModel(false, nullptr);
        equipment->ReleaseItemModels();
    }
    if (_modelController) ResourceMgr::Instance()->UnloadActorModel(_modelController);
    _modelController = nullptr;
    current_model_script = nullptr;
    _matrialState = ActorMaterialState::None;
}

// ---- Size and bones ----

Ref<SceneObject> ActorModel::modelTransform() const {
    return _modelController ? _modelController->GetObject() : nullptr;
}

void ActorModel::UpdateModelScale() {
    if (!_modelController) return;
    const float scale = current_model_script->ModelScale * _multipleScale * _curSkillModelScale;
    _modelController->GetTransform().SetLocalScale({scale, scale, scale});
    _modelController->InitModelSize();
    UpdateShadow();
    if (_owner.hpBarUI) _owner.hpBarUI->UpdatePosition();
}

void ActorModel::SetMultipleScale(float scale) {
    if (std::exchange(_multipleScale, scale) != scale) UpdateModelScale();
}

void ActorModel::UpdateSkillModelScale(float dt) {
    if (_goalSkillModelScale == _curSkillModelScale) return;
    _curSkillModelScale = _goalSkillModelScale > _curSkillModelScale
                              ? std::min(_goalSkillModelScale, _curSkillModelScale + _scaleSpeed * dt)
                              : std::max(_goalSkillModelScale, _curSkillModelScale - _scaleSpeed * dt);
    UpdateModelScale();
}

void ActorModel::UpdateShadow() {
    if (_modelController) _modelController->InitActorShadow(_owner.GetObject(), 0);
}

Ref<SceneObject> ActorModel::GetBone(BONE_TYPE type) const {
    return _modelController ? _modelController->GetBone(type) : nullptr;
}

float ActorModel::actorHeight() const { return _modelController ? _modelController->modelHeight() : 1; }
float ActorModel::actorModelRadius() const { return _modelController ? _modelController->modelRadius() : 1; }

float ActorModel::GetHpbarHeightOffset() const {
    return _modelController ? _modelController->hpbarHeightOffset : 0;
}

void ActorModel::OnChangeAlpha(float alpha) {
    if (_modelController) _modelController->SetModelHide(alpha < 1);
}

// ---- Affects ----

// The first parameter is the size; every so many stacks, as the second says, add as much again.
static float GrownScale(const AttackInfoAffect& affect) {
    const float size = affect.GetAffectConditionParam();
    const float stacks = affect.GetAffectConditionParam2() == 0 ? 1 : affect.GetAffectConditionParam2();
    return size + (size - 1) * std::floor(static_cast<float>(affect._stack) / stacks);
}

void ActorModel::OnChangedAffectSkill(const Shared<AttackInfoAffect>& affect, uint32_t, bool isAdd) {
    if (!affect) return;
    if (ChangeLook(*affect, isAdd) && !isAdd) ShowLastingLooks();
    if (affect->GetAffectConditionType() == GDE_ConditionType::CC_Polymorph) Polymorph(*affect, isAdd);
}

bool ActorModel::ChangeLook(const AttackInfoAffect& affect, bool isAdd) {
    const GDE_ConditionType type = affect.GetAffectConditionType();
    const bool grows = type == GDE_ConditionType::Buff_Berserk || type == GDE_ConditionType::Buff_OverCharge;
    const std::string& digits = affect.GetApplyColor();
    if (grows) SetGoalSkillModelScale(isAdd ? GrownScale(affect) : 1);
    if (_modelController && !digits.empty()) {
        if (!isAdd)
            _modelController->RollbackMaterialColor();
        else if (const std::optional<Color> color = ParseColor("#" + digits))
            _modelController->SetMaterial_Color(*color);
    }
    if (_modelController && affect.ScrollTextureOn())
        isAdd ? _modelController->ApplyAngryMats() : _modelController->ReleaseAngryMats();
    return grows || !digits.empty() || affect.ScrollTextureOn();
}

void ActorModel::ShowLastingLooks() {
    if (_owner._mustEndBreak) return;  // its own look hides them
    for (const Shared<Affect>& lasting : _owner.actorAffect().affectList())
        if (lasting->IsAlive()) ChangeLook(*lasting->attackInfo, true);
}

void ActorModel::Polymorph(const AttackInfoAffect& affect, bool isAdd) {
    const DataRef<GDS_Actor> shape =
        GameDB::Instance()->FindActor(Math::RoundToInt(affect.GetAffectConditionParam()));
    if (!shape) return;
    ActorAnimation& animation = _owner.actorAnimation();
    const ANIM_STATE state = isAdd ? ANIM_STATE::IDLE : animation.GetCurAnimState();
    const DataRef<GDS_Actor>& own = _owner.actorScript();
    const TargetMark mark = _modelController ? _modelController->GetTargetMark() : TargetMark::None;
    animation.ClearEventStack();  // only the old model knows which screen effects its clip would still end
    if (LoadModel(isAdd ? shape : own) && _modelController) {
        if (!isAdd && own->IsPlayer) DressHero(*own);
        if (mark != TargetMark::None) _modelController->InitActorPosColor(_owner.GetObject(), mark);
        ShowLastingLooks();
    }
    animation.RefreshModelController(state);
}

// ---- Looks ----

Color ActorModel::GetStruckColor() const { return GameConst::StruckColor_Normal; }

void ActorModel::ApplyMaterial_Struck(float time) {
    if (!_modelController || time < _struckTime) return;
    AddMaterialState(ActorMaterialState::Struck);
    _struckTime = time;
    _modelController->SetMaterial_Struck(true, GetStruckColor(), time);
}

void ActorModel::StopMaterial_Struck() {
    _struckTime = 0;
    if (!ChangeMaterialState(ActorMaterialState::Struck, false)) return;
    if (_affectColorList.empty())
        _modelController->SetMaterial_Struck(false, GetStruckColor(), 0);
    else
        UpdateMaterial_Affect();
}

bool ActorModel::ChangeMaterialState(ActorMaterialState state, bool on) {
    if (IsMaterialState(state) == on) return false;
    on ? AddMaterialState(state) : RemoveMaterialState(state);
    return static_cast<bool>(_modelController);
}

void ActorModel::ApplyMaterial_Die() {
    if (ChangeMaterialState(ActorMaterialState::Die, true)) _modelController->SetMaterial_Ash(true);
}

void ActorModel::StopMaterial_Die() {
    if (ChangeMaterialState(ActorMaterialState::Die, false)) _modelController->SetMaterial_Ash(false);
}

void ActorModel::ApplyMaterial_UltimateSkill() {
    if (ChangeMaterialState(ActorMaterialState::UltimateSkill, true))
        _modelController->SetMaterial_Ambient(false);
}

void ActorModel::StopMaterial_UltimateSkill() {
    if (ChangeMaterialState(ActorMaterialState::UltimateSkill, false))
        _modelController->SetMaterial_Ambient(true);
}

bool ActorModel::IsAffectMatrialType(GDE_ConditionType type) {
    return type == GDE_ConditionType::DoT_Poison || type == GDE_ConditionType::DoT_Bleed ||
           type == GDE_ConditionType::CC_Stone;
}

Color ActorModel::GetAffectColor(GDE_ConditionType type) {
    switch (type) {
        case GDE_ConditionType::DoT_Poison: return GameConst::AffectColor_Poison;
        case GDE_ConditionType::DoT_Bleed: return GameConst::AffectColor_Bleed;
        case GDE_ConditionType::CC_Stone: return GameConst::AffectColor_Stone;
        case GDE_ConditionType::CC_Freezing: return GameConst::AffectColor_Freeze;
        default: return GameConst::StruckColor_Normal;
    }
}

bool ActorModel::TakesTint(GDE_ConditionType type) const {
    return _owner.actorScript() && !_owner.actorScript()->NoStruck && IsAffectMatrialType(type);
}

void ActorModel::AddMaterialEffect_Affect(GDE_ConditionType type) {
    if (!TakesTint(type)) return;
    _affectColorList.push_back(GetAffectColor(type));
    UpdateMaterial_Affect();
}

void ActorModel::RemoveMaterialEffect_Affect(GDE_ConditionType type) {
    const auto found = std::ranges::find(_affectColorList, GetAffectColor(type));
    if (!TakesTint(type) || found == _affectColorList.end()) return;
    _affectColorList.erase(found);
    UpdateMaterial_Affect();
}

void ActorModel::StopMaterial_Affect() {
    if (!IsMaterialState(ActorMaterialState::Affect)) return;
    RemoveMaterialState(ActorMaterialState::Affect);
    _affectColorList.clear();
    if (_modelController) _modelController->SetMaterial_Struck(false, GetStruckColor(), 0);
}
