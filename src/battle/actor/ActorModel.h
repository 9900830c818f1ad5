#pragma once

#include <vector>

#include "battle/actor/ActorHandle.h"
#include "battle/actor/ActorTypes.h"
#include "data/tables/DataRef.h"
#include "data/tables/DesignEnums.h"
#include "engine/math/Color.h"
#include "engine/world/SceneObject.h"

class ActorEquipItem;
class ActorModelController;
class AttackInfoAffect;
struct GDS_Actor;

// The visible body of a unit: takes the pooled model of its row, dresses and scales it, and changes it with hits,
// affects and death. A unit whose model is missing fights on without one; every question then has a default.
class ActorModel final : public ActorHandle {
public:
    explicit ActorModel(Actor& owner);

    bool Init() override;  // false only without a row
    void Release() override;
    void Update(float dt) override;

    // False, and nothing changes, without a row or for the loaded one. True also when the model is missing.
    bool LoadModel(const DataRef<GDS_Actor>& row);
    void UnloadModel();
    const Ref<ActorModelController>& modelController() const { return _modelController; }
    Ref<SceneObject> modelTransform() const;

    // ---- Size and bones ----

    void UpdateModelScale();
    float multipleScale() const { return _multipleScale; }
    void SetMultipleScale(float scale);
    void SetGoalSkillModelScale(float scale) { _goalSkillModelScale = scale; }
    void UpdateSkillModelScale(float dt);
    void UpdateShadow();

    Ref<SceneObject> GetBone(BONE_TYPE type) const;  // empty without a model
    float actorHeight() const;                       // 1 without a model
    float actorModelRadius() const;                  // 1 without a model
    float GetHpbarHeightOffset() const;              // 0 without a model

    void OnChangedAffectSkill(const Shared<AttackInfoAffect>& affect, uint32_t serial, bool isAdd);
    void ShowLastingLooks();          // again, after one that ended took all of them off
    void OnChangeAlpha(float alpha);  // anything below 1 hides

    // ---- Looks ----

    void ApplyMaterial_Struck(float time);  // unless more than that is left of the last flash
    void StopMaterial_Struck();
    float GetStruckEffectTime() const { return _struckTime; }
    Color GetStruckColor() const;
    void ApplyMaterial_Die();
    void StopMaterial_Die();
    void ApplyMaterial_UltimateSkill();
    void StopMaterial_UltimateSkill();

    // The list of tints is kept, but not shown: an affect's own colour does that.
    void AddMaterialEffect_Affect(GDE_ConditionType type);
    void RemoveMaterialEffect_Affect(GDE_ConditionType type);
    void UpdateMaterial_Affect() {}
    void StopMaterial_Affect();
    static bool IsAffectMatrialType(GDE_ConditionType type);
    static Color GetAffectColor(GDE_ConditionType type);

    bool IsMaterialState(ActorMaterialState state) const { return HasFlag(_matrialState, state); }
    void AddMaterialState(ActorMaterialState state) { _matrialState |= state; }
    void RemoveMaterialState(ActorMaterialState state) { _matrialState &= ~state; }

private:
    void DressHero(const GDS_Actor& row);
    bool ChangeLook(const AttackInfoAffect& affect, bool isAdd);  // false when it has none
    void Polymorph(const AttackInfoAffect& affect, bool isAdd);
    bool TakesTint(GDE_ConditionType type) const;
    bool ChangeMaterialState(ActorMaterialState state, bool on);  // true when a model has a change to show

    static constexpr float _scaleSpeed = 2;  // of the factor that affects ask for, per second

    DataRef<GDS_Actor> current_model_script;
    Ref<ActorModelController> _modelController;
    float _multipleScale = 1;
    float _goalSkillModelScale = 1;
    float _curSkillModelScale = 1;
    ActorMaterialState _matrialState = ActorMaterialState::None;
    std::vector<Color> _affectColorList;
    float _struckTime = 0;
    Shared<ActorEquipItem> _EquipItem;  // while it is a hero
};
