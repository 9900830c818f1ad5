/*
 * Declares the one place that other code asks for bundled assets, shipped resources, pooled
 * objects and sound clips. Typed loaders pass the static type of T to an untyped overload and cast
 * what comes back. For pooled objects, the private Take and GiveBack do the work behind the public
 * pairs, with Taking describing how a copy is placed. Whoever loads an object has to return it
 * with the matching operation, since movies are destroyed, pooled objects are reused, and effect
 * clips are merely counted.
 */
#pragma once

#include <map>
#include <optional>
#include <string>

#include "assets/ResourceType.h"
#include "assets/bundles/AssetBundleMgr.h"
#include "assets/bundles/AssetBundleType.h"
#include "battle/combat/AttackTypes.h"
#include "core/managers/SingletonData.h"
#include "core/pools/PoolObjType.h"
#include "data/tables/DataRef.h"
#include "data/tables/DesignEnums.h"
#include "engine/math/Vector2.h"
#include "engine/world/Callback.h"
#include "engine/world/Routine.h"
#include "lobby/LobbyTypes.h"
#include "ui/tooltips/TooltipTypes.h"

namespace engine {
class Asset;
class AudioClip;
}  // namespace engine

// Declared only, which is enough for the references below; code that uses one of these types has
// to include its header.
class Actor;
class ActorAbilityIcon;
class ActorDialog;
class ActorHPBar;
class ActorInfluence;
class ActorModelController;
class ActorNameBoard;
class ActorPositionColor;
class ActorShadow;
class AffectBone;
class ExpeditionActorChange;
class FXEffect;
class ItemDisassemble;
class LobbyExtendArea_CombatPrepare;
class MoiveComponet;
class PopupUI;
class PoolObjectData;
class ProjectileObject;
class SoundObj;
class StandardItemSlot;
class Story_Dialog;
class TooltipUIBase;
class TopMenuBar;
class UIItemDetail;
class UltimateSkillAction;
struct EffectSoundClipData;
struct GDS_Actor;

// Where everybody gets assets and ready-made objects. Objects come from the pools and go back with the Unload
// operation of their kind. No failure leaves it: what cannot be had is empty.
class ResourceMgr : public SingletonData<ResourceMgr> {
public:
    ResourceMgr();
    ~ResourceMgr() override;

    // ---- Plain assets: from bundles (LoadAsset), or shipped with the program (LoadResource) ----

    template <class T>
    Ref<T> LoadAsset(AssetBundleType type, const std::string& assetName, const AssetArgs& args = {}) {
        // T must supply StaticType(), which tells the untyped overload what kind of asset to ask
        // the bundle for.
        return RefCast<T>(LoadAsset(type, assetName, args, T::StaticType()));
    }
    Ref<Asset> LoadAsset(AssetBundleType type, const std::string& assetName, const AssetArgs& args,
                         const TypeInfo& assetType);
    // `result` is called exactly once, also when the requester switches itself off meanwhile.
    void LoadAsync_Asset(const Ref<Component>& requester, const Callback<void(Ref<Asset>)>& result,
                         AssetBundleType type, const std::string& assetName, const AssetArgs& args,
                         const TypeInfo& assetType);
    // For assets from LoadAsset; those from LoadResource go back through UnloadResource instead.
    // Does nothing while the program quits.
    void UnloadAsset(const Ref<Asset>& asset);

    template <class T> Ref<T> LoadResource(ResourceType type, const std::string& fileName) {
        return RefCast<T>(LoadResource(type, fileName, T::StaticType()));
    }
    // Unlike LoadAsset, this takes no arguments for an extension or bundle; the resource type
    // alone decides the folder.
    Ref<Asset> LoadResource(ResourceType type, const std::string& fileName, const TypeInfo& assetType);
    // Returns a routine for the caller to run, whereas LoadAsync_Asset starts its own on the
    // bundle manager. The strings are taken by value for the same reason: the routine may run long
    // after the call.
    Routine LoadAsync_Resource(Callback<void(Ref<Asset>)> result, ResourceType type, std::string fileName,
                               const TypeInfo& assetType);
    void UnloadResource(const Ref<Asset>& asset);

    // ---- Battle units ----

    Ref<Actor> LoadActorBase();
    void UnloadActorBase(const Ref<Actor>& actor);
    // The model sits at the parent's origin without rotation and is switched on. `bundle` names
    // the bundle of this model, as the type alone does not determine it.
    Ref<SceneObject> LoadEquipItemModel(const Ref<SceneObject>& parent, const std::string& bundle,
                                        const std::string& file);
    void UnloadEquipItemModel(const Ref<SceneObject>& model);
    Ref<ActorModelController> LoadActorModel(const Ref<SceneObject>& parent, const DataRef<GDS_Actor>& row);
    // The answer places the model itself. Empty when the row or the model cannot be had.
    void LoadAsync_ActorModel(const Ref<Component>& requester,
                              const Callback<void(Ref<ActorModelController>)>& result,
                              const DataRef<GDS_Actor>& row);
    // Hands the token back, so that the requester can tell a late answer.
    void LoadAsync_ActorModelWithToken(int32_t token, const Ref<Component>& requester,
                                       const Callback<void(Ref<ActorModelController>, int32_t)>& result,
                                       const DataRef<GDS_Actor>& row);
    void UnloadActorModel(const Ref<ActorModelController>& model);
    Ref<ActorShadow> LoadActorShadow();
    void UnloadActorShadow(const Ref<ActorShadow>& shadow);
    Ref<ActorPositionColor> LoadActorPositionColor();
    void UnloadActorPositionColor(const Ref<ActorPositionColor>& marker);
    Ref<ActorHPBar> LoadActorHPBar();
    void UnloadActorHPBar(const Ref<ActorHPBar>& bar);
    Ref<ActorNameBoard> LoadActorNameBoard();
    void UnloadActorNameBoard(const Ref<ActorNameBoard>& board);
    Ref<ActorDialog> LoadActorDialog();
    void UnloadActorDialog(const Ref<ActorDialog>& dialog);

    // ---- Floating combat texts ----

    Ref<ActorInfluence> LoadInfluence(const std::string& file);
    Ref<ActorInfluence> LoadActorInfluence(HitType type, const Ref<Actor>& owner);
    Ref<ActorInfluence> LoadAffectInfluence(const Ref<Actor>& owner);
    Ref<ActorInfluence> LoadBreakfluence(const Ref<Actor>& owner);
    Ref<ActorInfluence> LoadFireSkillInfluence();
    Ref<ActorInfluence> LoadIncreaseInfluence();
    // Builds the name only and loads nothing. Callers have to test for the empty name before they
    // use it as a file.
    static std::string GetActorInfluenceFilename(HitType type);  // empty for other values
    // This name and the three after it are fixed, as they do not depend on a HitType.
    static std::string GetEnemyHitInfluenceFilenmae() { return "Influence_Normal_Enemy"; }
    static std::string GetAffectInfluenceFilename() { return "Influence_Affect"; }
    static std::string GetBreakDownfluenceFilename() { return "Influence_Break"; }
    static std::string GetFireSkillInfluenceFilename() { return "Influence_FireSkill"; }
    void UnloadActorInfluence(const Ref<ActorInfluence>& influence);

    // ---- Effects, projectiles, sounds ----

    Ref<FXEffect> LoadEffect(const std::string& name);
    // Takes the scene object rather than the FXEffect, so a holder of the component passes its
    // object. An empty one is ignored.
    void UnloadEffect(const Ref<SceneObject>& effect);
    Ref<AffectBone> LoadAffectEffect(const std::string& name);
    Ref<AffectBone> LoadAwakeEffect(const std::string& name);
    void UnloadAffect(const Ref<SceneObject>& effect);
    Ref<ProjectileObject> LoadProjectile(const std::string& name);
    void UnloadProjectile(const Ref<ProjectileObject>& projectile);
    Ref<SoundObj> LoadSoundComponent();
    void UnloadSoundComponent(const Ref<SoundObj>& sound);
    Ref<UltimateSkillAction> LoadUltimateSkillAction(const std::string& actionName, const Ref<Actor>& owner);
    // Switches the object off before the pool gets it, as UnloadStoryDialog does too; the other
    // Unload operations that take a scene object leave that to the pool.
    void UnloadUltimateSkillAction(const Ref<SceneObject>& action);
    // To be asked before a name is used to load: refuses an empty name, "None", and a name
    // containing a path separator.
    static bool IsvalidEffectName(const std::string& name);
    // Applies the same test as IsvalidEffectName, so a change there changes both.
    static bool IsValidUltiamteActionName(const std::string& name);

    // ---- Interface pieces ----

    Ref<Story_Dialog> LoadStoryDialog();
    void UnloadStoryDialog(const Ref<SceneObject>& dialog);
    Ref<ActorAbilityIcon> LoadActorAbilityIcon(const Ref<SceneObject>& parent);
    void UnloadActorAbilityIcon(const Ref<ActorAbilityIcon>& icon);
    Ref<PopupUI> LoadPopupUI(const Ref<SceneObject>& parent);
    Ref<PopupUI> LoadSectorStartUI(const Ref<SceneObject>& parent);
    Ref<PopupUI> LoadLearnSkillUI(const Ref<SceneObject>& parent);
    Ref<PopupUI> LoadExploreStartUI(const Ref<SceneObject>& parent);
    void UnloadPopupUI(const Ref<PopupUI>& popup);
    Ref<TooltipUIBase> LoadTooltipUI(TooltipType type);
    static std::string GetTooltipUIFileName(TooltipType type);  // empty for kinds without a view
    void UnloadTooltipUI(const Ref<TooltipUIBase>& tooltip);
    Ref<ExpeditionActorChange> LoadExpeditionActorChange();
    void UnloadExpeditionActorChange(const Ref<SceneObject>& change);
    Ref<LobbyExtendArea_CombatPrepare> LoadCombatPrepareArea(const Ref<SceneObject>& parent);
    void UnloadCombatPrepareArea(const Ref<LobbyExtendArea_CombatPrepare>& area);
    Ref<StandardItemSlot> LoadSectorResultItem();
    void UnLoadeISectorResultItem(const Ref<StandardItemSlot>& slot);
    Ref<TopMenuBar> LoadTopMenu();
    void UnloadMunuUI(const Ref<TopMenuBar>& menu);
    Ref<UIItemDetail> LoadItemDetail();
    void UnloadItemDatail(const Ref<UIItemDetail>& detail);
    Ref<ItemDisassemble> LoadItemBatchDisassemble();
    void UnloadItemBatchDisasseble(const Ref<ItemDisassemble>& window);
    // Spreads the effect over the parent's whole rectangle if it has a rectangle of its own. It
    // returns through UnloadEffect, like other pooled effects.
    Ref<SceneObject> LoadRewardEffect(const Ref<SceneObject>& parent, const std::string& file);

    // ---- Scenery and movies ----

    Ref<SceneObject> LoadEnvironment_Lobby(LobbyEnvType type);
    // Loads through the pool like the direct version, so the scenery goes back with
    // UnloadEnvironment. `result` gets an empty object if the load gives none.
    void LoadAsync_Environment_Lobby(const Ref<Component>& requester,
                                     const Callback<void(Ref<SceneObject>)>& result, LobbyEnvType type);
    Ref<SceneObject> LoadEnvironment(int32_t mapId);  // battle scenery is part of its scene: always empty
    void LoadAsync_Environment(const Ref<Component>& requester,
                               const Callback<void(Ref<SceneObject>)>& result, int32_t mapId);
    void UnloadEnvironment(const Ref<SceneObject>& environment);
    // Returns scenery to the pool's cache that outlasts a clear, where UnloadEnvironment returns
    // it to the ordinary one.
    void UnloadEnvironmentToDontDestroyCache(const Ref<SceneObject>& environment);
    bool FindEnvironmentInfo(int32_t mapId, AssetBundleType& bundleType, std::string& file) const;
    bool FindEnvMapID(int32_t mapId, int32_t& scenarioId, int32_t& environmentMapId,
                      GDE_MapType& mapType) const;
    // Knows scenarios 1 to 18, in groups of three; other ids give Unknown.
    AssetBundleType GetBundleType_ScenarioEnvironment(int32_t scenarioId) const;
    // The copy is made fresh on each call and is not pooled. The path must not be empty, or
    // nothing is loaded or logged.
    Ref<MoiveComponet> LoadPlayMovieComponent(const std::string& moviePath);
    // Destroys the copy for good. It takes the scene object, so pass the one that owns the
    // component, not the component.
    void UnloadMovieComponent(const Ref<SceneObject>& movie);

    // Keeps one more copy of a pooled object through scene changes; answers its pool entry.
    Shared<PoolObjectData> IncDontDestroy(const Ref<SceneObject>& pooled);

    // ---- Sound clips ----

    Ref<AudioClip> LoadEffectAudioClip(AssetBundleType soundBundleType, const std::string& soundName,
                                       const std::string& actorBundle);
    // The counterpart of LoadEffectAudioClip, by name; unknown names are ignored.
    void RemoveEffectAudioClipToPool(const std::string& soundName);
    // Loads a clip ahead of its use without counting a user. With isDontDestroy it also adds a
    // hold, or takes one away when `remove` is set, so the two calls must use the same flag to
    // balance.
    void SetCacheEffectAudioClip(AssetBundleType soundBundleType, const std::string& soundName,
                                 const std::string& actorBundle, bool isDontDestroy, bool remove);
    // Call it before a clear that should also take held clips: as long as dontDestroy is 1 or
    // more, both effect clears pass a clip over.
    void ClearEffectAudioCacheCount();
    // Takes clips without a hold even while they have users, so it suits moments when no effect
    // sound is needed any more.
    void ClearEffectAudioClip();
    // More careful than ClearEffectAudioClip: it takes only clips from this bundle whose user
    // count is exactly zero.
    void ClearEffectAudioClipByBundleName(const std::string& bundleName);
    // Has no user count, so there is no matching release; clips stay until ClearUIAudioClip.
    // `isOgg` picks the file extension and matters only when the clip is not cached yet.
    Ref<AudioClip> LoadUIAudioClip(const std::string& soundName, bool isOgg);
    void ClearUIAudioClip();

private:
    struct Taking {
        // True is applied after placing and false before it.
        std::optional<bool> active;  // unset: as it comes from the pool
        Ref<SceneObject> parent;     // it goes to the origin of that, in its own size
        // Only has an effect on objects with a rectangle, and sets the anchors, size and position
        // anew after the parent is set.
        bool stretched;              // over the parent
        std::string bundle;          // of models, which have one each
    };
    // Every pair of loaders is made of these two, see assets/ResourcePool.h.
    template <class T>
    static Ref<T> Take(PoolObjType poolType, AssetBundleType bundleType, const std::string& file,
                       const Taking& how = {});
    static void GiveBack(const Ref<Object>& taken);  // the copy or a component of it; ignores an empty one
    template <class T, class Prepare> static void GiveBack(const Ref<T>& taken, Prepare prepare);
    // Expects an instance that is not empty, so the result of the pool has to be tested before
    // this is called.
    static void Place(const Ref<SceneObject>& instance, const Taking& how);
    static Ref<AffectBone> LoadEffectBone(const std::string& name, PoolObjType poolType,
                                          AssetBundleType bundleType, const char* failure);
    static Ref<PopupUI> LoadPopup(const Ref<SceneObject>& parent, PoolObjType poolType,
                                  AssetBundleType bundleType, const char* file, Vector2 size);

    // The map keeps ownership: the pointer is good until the entry is cleared or replaced, so it
    // must not be stored. Null when the name is not loaded.
    EffectSoundClipData* FindEffectClip(const std::string& soundName) const;
    // Loads without looking in the map first and replaces an entry of the same name, counts
    // included. Call it only after FindEffectClip found nothing.
    EffectSoundClipData* LoadEffectClip(AssetBundleType bundleType, const std::string& soundName,
                                        const std::string& actorBundle);
    // Its body is in ResourceMgr.cpp, so it can be used only there. The condition sees just the
    // clips without a hold.
    template <class Condition> void ClearEffectClipsIf(const Condition& isGoing);

    // By sound name alone: of two bundles with the same one, the first to load it wins.
    std::map<std::string, Shared<EffectSoundClipData>> _effectAudioClipDic;
    // Also by name alone, so the same name as wav and as ogg shares one entry, and the first that
    // loads is kept. An empty entry marks a failed load and is tried again at the next request.
    std::map<std::string, Ref<AudioClip>> _uiAudioClipDic;
};
