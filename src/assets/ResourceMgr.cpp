#include "assets/ResourceMgr.h"

#include "core/NotBuilt.h"

Ref<Asset> ResourceMgr::LoadAsset(AssetBundleType, const std::string&, const AssetArgs&, const TypeInfo&) {
    NotBuilt();
    return {};
}

void ResourceMgr::LoadAsync_Asset(const Ref<Component>&, const Callback<void(Ref<Asset>)>&, AssetBundleType,
                                  const std::string&, const AssetArgs&, const TypeInfo&) {
    NotBuilt();
}

void ResourceMgr::UnloadAsset(const Ref<Asset>&) { NotBuilt(); }

Ref<Asset> ResourceMgr::LoadResource(ResourceType, const std::string&, const TypeInfo&) {
    NotBuilt();
    return {};
}

Routine ResourceMgr::LoadAsync_Resource(Callback<void(Ref<Asset>)>, ResourceType, std::string,
                                        const TypeInfo&) {
    NotBuilt();
    return {};
}

void ResourceMgr::UnloadResource(const Ref<Asset>&) { NotBuilt(); }

Ref<Actor> ResourceMgr::LoadActorBase() {
    NotBuilt();
    return {};
}

void ResourceMgr::UnloadActorBase(const Ref<Actor>&) { NotBuilt(); }

Ref<SceneObject> ResourceMgr::LoadEquipItemModel(const Ref<SceneObject>&, const std::string&,
                                                 const std::string&) {
    NotBuilt();
    return {};
}

void ResourceMgr::UnloadEquipItemModel(const Ref<SceneObject>&) { NotBuilt(); }

Ref<ActorModelController> ResourceMgr::LoadActorModel(const Ref<SceneObject>&, const DataRef<GDS_Actor>&) {
    NotBuilt();
    return {};
}

void ResourceMgr::LoadAsync_ActorModel(const Ref<Component>&,
                                       const Callback<void(Ref<ActorModelController>)>&,
                                       const DataRef<GDS_Actor>&) {
    NotBuilt();
}

void ResourceMgr::LoadAsync_ActorModelWithToken(int32_t, const Ref<Component>&,
                                                const Callback<void(Ref<ActorModelController>, int32_t)>&,
                                                const DataRef<GDS_Actor>&) {
    NotBuilt();
}

void ResourceMgr::UnloadActorModel(const Ref<ActorModelController>&) { NotBuilt(); }

Ref<ActorShadow> ResourceMgr::LoadActorShadow() {
    NotBuilt();
    return {};
}

void ResourceMgr::UnloadActorShadow(const Ref<ActorShadow>&) { NotBuilt(); }

Ref<ActorPositionColor> ResourceMgr::LoadActorPositionColor() {
    NotBuilt();
    return {};
}

void ResourceMgr::UnloadActorPositionColor(const Ref<ActorPositionColor>&) { NotBuilt(); }

Ref<ActorHPBar> ResourceMgr::LoadActorHPBar() {
    NotBuilt();
    return {};
}

void ResourceMgr::UnloadActorHPBar(const Ref<ActorHPBar>&) { NotBuilt(); }

Ref<ActorNameBoard> ResourceMgr::LoadActorNameBoard() {
    NotBuilt();
    return {};
}

void ResourceMgr::UnloadActorNameBoard(const Ref<ActorNameBoard>&) { NotBuilt(); }

Ref<ActorDialog> ResourceMgr::LoadActorDialog() {
    NotBuilt();
    return {};
}

void ResourceMgr::UnloadActorDialog(const Ref<ActorDialog>&) { NotBuilt(); }

Ref<ActorInfluence> ResourceMgr::LoadInfluence(const std::string&) {
    NotBuilt();
    return {};
}

Ref<ActorInfluence> ResourceMgr::LoadActorInfluence(HitType) {
    NotBuilt();
    return {};
}

Ref<ActorInfluence> ResourceMgr::LoadAffectInfluence() {
    NotBuilt();
    return {};
}

Ref<ActorInfluence> ResourceMgr::LoadBreakfluence() {
    NotBuilt();
    return {};
}

Ref<ActorInfluence> ResourceMgr::LoadFireSkillInfluence() {
    NotBuilt();
    return {};
}

Ref<ActorInfluence> ResourceMgr::LoadIncreaseInfluence() {
    NotBuilt();
    return {};
}

std::string ResourceMgr::GetActorInfluenceFilename(HitType) {
    NotBuilt();
    return {};
}

void ResourceMgr::UnloadActorInfluence(const Ref<ActorInfluence>&) { NotBuilt(); }

Ref<FXEffect> ResourceMgr::LoadEffect(const std::string&) {
    NotBuilt();
    return {};
}

void ResourceMgr::UnloadEffect(const Ref<SceneObject>&) { NotBuilt(); }

Ref<AffectBone> ResourceMgr::LoadAffectEffect(const std::string&) {
    NotBuilt();
    return {};
}

Ref<AffectBone> ResourceMgr::LoadAwakeEffect(const std::string&) {
    NotBuilt();
    return {};
}

void ResourceMgr::UnloadAffect(const Ref<SceneObject>&) { NotBuilt(); }

Ref<ProjectileObject> ResourceMgr::LoadProjectile(const std::string&) {
    NotBuilt();
    return {};
}

void ResourceMgr::UnloadProjectile(const Ref<ProjectileObject>&) { NotBuilt(); }

Ref<SoundObj> ResourceMgr::LoadSoundComponent() {
    NotBuilt();
    return {};
}

void ResourceMgr::UnloadSoundComponent(const Ref<SoundObj>&) { NotBuilt(); }

Ref<UltimateSkillAction> ResourceMgr::LoadUltimateSkillAction(const std::string&, const Ref<Actor>&) {
    NotBuilt();
    return {};
}

void ResourceMgr::UnloadUltimateSkillAction(const Ref<SceneObject>&) { NotBuilt(); }

bool ResourceMgr::IsvalidEffectName(const std::string&) {
    NotBuilt();
    return false;
}

bool ResourceMgr::IsValidUltiamteActionName(const std::string&) {
    NotBuilt();
    return false;
}

Ref<Story_Dialog> ResourceMgr::LoadStoryDialog() {
    NotBuilt();
    return {};
}

void ResourceMgr::UnloadStoryDialog(const Ref<SceneObject>&) { NotBuilt(); }

Ref<ActorAbilityIcon> ResourceMgr::LoadActorAbilityIcon(const Ref<SceneObject>&) {
    NotBuilt();
    return {};
}

void ResourceMgr::UnloadActorAbilityIcon(const Ref<ActorAbilityIcon>&) { NotBuilt(); }

Ref<PopupUI> ResourceMgr::LoadPopupUI(const Ref<SceneObject>&) {
    NotBuilt();
    return {};
}

Ref<PopupUI> ResourceMgr::LoadSectorStartUI(const Ref<SceneObject>&) {
    NotBuilt();
    return {};
}

Ref<PopupUI> ResourceMgr::LoadLearnSkillUI(const Ref<SceneObject>&) {
    NotBuilt();
    return {};
}

Ref<PopupUI> ResourceMgr::LoadExploreStartUI(const Ref<SceneObject>&) {
    NotBuilt();
    return {};
}

void ResourceMgr::UnloadPopupUI(const Ref<PopupUI>&) { NotBuilt(); }

Ref<TooltipUIBase> ResourceMgr::LoadTooltipUI(TooltipType) {
    NotBuilt();
    return {};
}

void ResourceMgr::UnloadTooltipUI(const Ref<TooltipUIBase>&) { NotBuilt(); }

Ref<ExpeditionActorChange> ResourceMgr::LoadExpeditionActorChange() {
    NotBuilt();
    return {};
}

void ResourceMgr::UnloadExpeditionActorChange(const Ref<SceneObject>&) { NotBuilt(); }

Ref<LobbyExtendArea_CombatPrepare> ResourceMgr::LoadCombatPrepareArea(const Ref<SceneObject>&) {
    NotBuilt();
    return {};
}

void ResourceMgr::UnloadCombatPrepareArea(const Ref<LobbyExtendArea_CombatPrepare>&) { NotBuilt(); }

Ref<StandardItemSlot> ResourceMgr::LoadSectorResultItem() {
    NotBuilt();
    return {};
}

void ResourceMgr::UnLoadeISectorResultItem(const Ref<StandardItemSlot>&) { NotBuilt(); }

Ref<TopMenuBar> ResourceMgr::LoadTopMenu() {
    NotBuilt();
    return {};
}

void ResourceMgr::UnloadMunuUI(const Ref<TopMenuBar>&) { NotBuilt(); }

Ref<UIItemDetail> ResourceMgr::LoadItemDetail() {
    NotBuilt();
    return {};
}

void ResourceMgr::UnloadItemDatail(const Ref<UIItemDetail>&) { NotBuilt(); }

Ref<ItemDisassemble> ResourceMgr::LoadItemBatchDisassemble() {
    NotBuilt();
    return {};
}

void ResourceMgr::UnloadItemBatchDisasseble(const Ref<ItemDisassemble>&) { NotBuilt(); }

Ref<SceneObject> ResourceMgr::LoadRewardEffect(const Ref<SceneObject>&, const std::string&) {
    NotBuilt();
    return {};
}

Ref<SceneObject> ResourceMgr::LoadEnvironment_Lobby(LobbyEnvType) {
    NotBuilt();
    return {};
}

void ResourceMgr::LoadAsync_Environment_Lobby(const Ref<Component>&, const Callback<void(Ref<SceneObject>)>&,
                                              LobbyEnvType) {
    NotBuilt();
}

Ref<SceneObject> ResourceMgr::LoadEnvironment(int32_t) {
    NotBuilt();
    return {};
}

void ResourceMgr::LoadAsync_Environment(const Ref<Component>&, const Callback<void(Ref<SceneObject>)>&,
                                        int32_t) {
    NotBuilt();
}

void ResourceMgr::UnloadEnvironment(const Ref<SceneObject>&) { NotBuilt(); }

void ResourceMgr::UnloadEnvironmentToDontDestroyCache(const Ref<SceneObject>&) { NotBuilt(); }

bool ResourceMgr::FindEnvironmentInfo(int32_t, AssetBundleType&, std::string&) {
    NotBuilt();
    return false;
}

bool ResourceMgr::FindEnvMapID(int32_t, int32_t&, int32_t&, GDE_MapType&) {
    NotBuilt();
    return false;
}

AssetBundleType ResourceMgr::GetBundleType_ScenarioEnvironment(int32_t) {
    NotBuilt();
    return {};
}

Ref<MoiveComponet> ResourceMgr::LoadPlayMovieComponent(const std::string&) {
    NotBuilt();
    return {};
}

void ResourceMgr::UnloadMovieComponent(const Ref<SceneObject>&) { NotBuilt(); }

Shared<PoolObjectData> ResourceMgr::IncDontDestroy(const Ref<SceneObject>&) {
    NotBuilt();
    return {};
}

Ref<AudioClip> ResourceMgr::LoadEffectAudioClip(AssetBundleType, const std::string&, const std::string&) {
    NotBuilt();
    return {};
}

void ResourceMgr::RemoveEffectAudioClipToPool(const std::string&) { NotBuilt(); }

void ResourceMgr::SetCacheEffectAudioClip(AssetBundleType, const std::string&, const std::string&, bool,
                                          bool) {
    NotBuilt();
}

void ResourceMgr::ClearEffectAudioCacheCount() { NotBuilt(); }

void ResourceMgr::ClearEffectAudioClip() { NotBuilt(); }

void ResourceMgr::ClearEffectAudioClipByBundleName(const std::string&) { NotBuilt(); }

Ref<AudioClip> ResourceMgr::LoadUIAudioClip(const std::string&, bool) {
    NotBuilt();
    return {};
}

void ResourceMgr::ClearUIAudioClip() { NotBuilt(); }

bool ResourceMgr::InitInstance() { return true; }

void ResourceMgr::ReleaseInstance() {}
