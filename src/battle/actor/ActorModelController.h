#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "battle/actor/ActorTypes.h"
#include "data/sync/AnimationTypes.h"
#include "data/tables/DataRef.h"
#include "engine/math/Color.h"
#include "engine/math/Vector3.h"
#include "engine/world/Component.h"
#include "engine/world/Event.h"

namespace engine {
class AnimationClip;
class AnimationPlayer;
class BoxCollider;
class Material;
class Renderer;
class Shader;
struct AnimationState;
}  // namespace engine

class ActorAnimSync;
class ActorAnimSyncData;
class ActorEquipItem;
class ActorPositionColor;
class ActorShadow;
class ActorSkillData;
class ActorSkinnedMeshRendererComponent;
struct AnimEvent;
struct GDS_Actor;

// On the root of every hero's and monster's model: its bones and size, shadow and ground marker, clips and
// materials. Battle units drive it through ActorModel and ActorAnimation, lobby heroes directly. Models are pooled,
// and keep their measured size, bones and clips from use to use. Clips and materials have a source file each.
class ActorModelController : public Component {
    DESCRIBED_COMPONENT
public:
    using Materials = std::vector<Ref<Material>>;

    void Release();  // before it goes back to its pool

    // ---- Size and bones ----

    void InitModelSize();  // from the box on the root; without one the size stays
    float modelRadius() const { return _modelRadius; }
    float modelHeight() const { return _height; }
    float modelscale() const;
    Ref<SceneObject> modelTransform() const { return GetObject(); }
    Ref<SceneObject> GetBone(BONE_TYPE type) const;         // a missing one is logged
    Ref<SceneObject> GetBone(std::string_view name) const;  // searches at every call
    // Whether `vpos` lies in the model's box; `hitpos` is then the box's point nearest to `hitPoint`.
    bool IsHit(const Vector3& vpos, const Vector3& hitPoint, Vector3& hitpos) const;

    // For those who make models: finds the bones by their names, and writes them into the table.
    void FillBoneDicByFindTr();
    void InitBoneDicEditor();
    void CheckBoneDicEditor() const;

    // ---- Showing and hiding ----

    void SetModelHide(bool hide);
    void SetHideRenderer(bool hide);
    void SetInboneMesh(bool enable);  // what hangs on the bones: rigid meshes and particles
    void SetActivate(bool active);

    // ---- Shadow and ground marker ----

    void InitActorShadow(const Ref<SceneObject>& owner, float terrainHeight);  // cast or blob, by the options
    void ReleaseActorShadow();
    void setRealShadow(bool show);
    void SetActorShadowAlpha(float alpha);
    void InitActorPosColor(const Ref<SceneObject>& owner, TargetMark mark);
    void ReleaseActorPositionColor();
    TargetMark GetTargetMark() const { return _actorPositionColor ? _targetMark : TargetMark::None; }
    void SetActorPositionColorHide(bool hide);  // holds for later markers too
    void SetActorPositionColorAlpha(float alpha);

    // ---- Clips ----

    void InitAnimation(const DataRef<GDS_Actor>& row);
    Shared<AnimationState> LoadAniClip(const std::string& stateName);  // empty when there is no such clip
    void InitDieAniAndLength();
    void InitMonsterAnis() { InitDieAniAndLength(); }
    void InitPlayerBattleCommonAni(const std::vector<ANIM_STATE>& states);
    void InitPlayerSkillAni(const std::vector<Shared<ActorSkillData>>&) {}
    void UnloadLoadedAniClips();
    void CheckAnimationClip() const;

    // False without such a clip: the old pose stays in view, and the new state counts as over.
    bool PlayAnimation(ANIM_STATE _ani_id, int32_t syncid, float _speed, float _start_normal_time,
                       float _end_normal_time, float fadetime);
    // Moves the clip on and raises the events on the way. `force` does so while paused, too.
    void UpdateAnimtion(float dt, bool force);
    // In a battle the bones move with UpdateAnimtion, and not with the frames: hits depend on them.
    void SetStepped(bool isStepped);
    void ResetAnimation();

    void ChangeStartAniSpeed(float speed);
    void OnChangedAnimSpeed(float multiplier);
    void UpdateFinalAnimSpeed(bool force);
    void PauseAnimation();
    void ResumeAnimation();
    float CurrentAniSpeed() const;
    float curAniSpeed() const { return _startAniSpeed * _multiplyAniSpeed; }

    bool IsAnimationEnd() const { return HasPassed(_curAniAlmostEndTime); }
    bool IsAnimationEnd(float ratio) const { return HasPassed(_curAniTotalTime * ratio); }
    bool IsExistAnimation(ANIM_STATE state) const;  // among the loaded ones
    bool IsHaveBoneCamSync() const;
    bool IsHaveRemainedAttackSync() const;
    bool IsHaveRemainedOffAnimEvent(ANIMEVENT_TYPE kind) const;
    float GetAniElapsedTimeWithoutLoop() const;
    int32_t GetCurLoopIndexWithTime() const;
    float GetCurAniNormalizedTime() const;  // -1 without a clip
    ANIM_STATE GetCurAniID() const { return _curAniID; }
    const Shared<AnimationState>& GetCurAnimState() const { return _curStateAnimation; }
    int32_t GetTotalAnimEventCount(ANIM_STATE state, ANIMEVENT_TYPE kind, int32_t runeSkillID) const;
    DataRef<ActorAnimSync> GetSync(ANIM_STATE state, int32_t syncid) const;

    // ---- Materials: all of these work on the model's own, and on those of a hero's equipment ----

    void SetAsPlayerModel(bool player, const Shared<ActorEquipItem>& equipment);
    void InitActorMaterialList(bool bFindNow);
    const Materials& GetModelMaterials() const { return _bPlayer ? _playerMaterialList : _materialList; }
    void ApplyDefaultMaterial();

    void SetMaterial_Struck(bool on, const Color& color, float duration);  // the flash is always white
    void SetMeterial_StruckValue(float value);
    void SetMaterial_Ash(bool on);
    void Appear();  // out of the ashes to which it burns when it dies
    void SetMeterial_AshValue(float value);
    void SetMaterial_Ambient(bool on);
    void SetMaterial_Color(const Color& color);
    void RollbackMaterialColor();
    void SetMaterial_RimColor(const Color& color);
    void RollbackMaterialRimColor();
    void SetActorColorFactor(bool on, float value);

    // One highlight must end before another begins; none while materials are replaced.
    void SetModelHighlight(ModelHighlightType type);
    bool IsModelHighlight() const { return _modelHighlightType != ModelHighlightType::None; }
    void OnBreakStart();
    void OnBreakEnd();
    bool ApplyAngryMats();    // false while broken
    bool ReleaseAngryMats();  // false while broken, or not angry
    static bool CheckSupportShader(const Ref<Shader>& shader, const std::string& name);

    Event<DataRef<AnimEvent>> eventAnimSync;

    float hpbarHeightOffset = 0;
    bool _isPlayer = false;
    std::string _BundleName;  // where its clips lie
    Vector3 defaultPivotOffset;
    std::vector<BONE_TYPE> _boneDicKeys;
    std::vector<Ref<SceneObject>> _boneDicValues;
    Materials _breakMaterial;  // "skin_break" takes the place of all whose name contains "skin"
    Materials _angryMaterial;  // the same with "_angry"

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;

private:
    static constexpr size_t boneCount = static_cast<size_t>(BONE_TYPE::Bip001_Pelvis) + 1;
    template <class Value> using Saved = std::vector<std::pair<Ref<Material>, Value>>;

    void InitBoneTransform();
    void SetGroundAlpha(float alpha);

    void StartClip(const Shared<AnimationState>& state, float startRatio, float endRatio, float fadetime);
    void FireEvents(float before);
    bool HasPassed(float time) const;

    void SetKeyword(const std::string& keyword, bool on);
    void Tint(Saved<Color>& origins, std::string_view property, const Color& color);
    static void Untint(Saved<Color>& origins, std::string_view property);
    Routine OnProcess_Struck(float duration);
    Routine OnProcess_Ash();
    Routine OnProcess_Appear();
    Ref<Material> FindReplacement(const Material& material, MatState state);
    void SaveCurMatsApplyNewMats(MatState state);
    void RollbackMats();

    Ref<AnimationPlayer> _anim;
    Ref<ActorSkinnedMeshRendererComponent> _rendererComponent;
    Ref<BoxCollider> _boxcollider;
    float _modelRadius = 1;
    float _height = 1;
    std::array<Ref<SceneObject>, boneCount> _boneDic;

    Ref<ActorShadow> _actorShadow;
    Ref<ActorPositionColor> _actorPositionColor;
    TargetMark _targetMark = TargetMark::None;
    bool _forceHideActorPosColor = false;

    DataRef<GDS_Actor> _actorScript;
    bool _initializedAni = false;
    DataRef<ActorAnimSyncData> _curAnimSyncData;
    ANIM_STATE _curAniID = ANIM_STATE::IDLE;
    Shared<AnimationState> _curStateAnimation;
    DataRows<AnimEvent> _curEventList;
    float _aniElapseTime = 0;  // since the play call, wherever the clip began
    float _curAniTotalTime = 0;
    float _curAniAlmostEndTime = 0;
    float _startAniSpeed = 1;
    float _multiplyAniSpeed = 1;
    bool _isPause = false;
    bool _isLoopAni = false;
    bool _isClipMissing = false;  // the last play call found none
    std::vector<Ref<AnimationClip>> _loadedClips;

    Materials _materialList;
    Materials _playerMaterialList;
    bool _bPlayer = false;
    Saved<Color> _originColors;
    Saved<Color> _originRimColors;
    Saved<Ref<Shader>> _originShaders;
    ModelHighlightType _modelHighlightType = ModelHighlightType::None;
    std::vector<std::pair<Ref<Renderer>, Materials>> _dicSkinMats;  // while materials are replaced
    Materials _replacements;
    bool _bIsInBreakState = false;
    RoutineHandle _ashProcess;
};

// The switches of the figures' shader that a model and its equipment share.
struct ActorKeyword {
    static constexpr const char* struck = "_IS_ACTOR_STRUCK";
    static constexpr const char* ash = "_IS_ACTOR_ASH";
    static constexpr const char* ambient = "_IS_ACTOR_AMBIENT";
};
