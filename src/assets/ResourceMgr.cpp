/*
 * Passes requests for assets on to the bundle manager, the shipped resources or the object pool,
 * and keeps its own maps of sound clips. Calls into the managers are mostly wrapped in
 * Log::Guarded and skipped while the program quits, so a failed load comes back empty. Pooled
 * objects are arranged by Place when taken and return through GiveBack. Effect clips carry two
 * counts, one for current users and one for holds that outlast a clear; the clear operations read
 * these to decide which clips to unload.
 */
#include "assets/ResourceMgr.h"

#include <algorithm>

#include "assets/EffectSoundClipData.h"
#include "assets/ResourcePath.h"
#include "assets/ResourcePool.h"
#include "engine/assets/Resources.h"
#include "engine/platform/Log.h"
#include "engine/scenefile/Template.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/SoundDevice.h"
#include "engine/text/Format.h"
#include "engine/text/Utf.h"
#include "engine/ui/RectTransform.h"
#include "presentation/MoiveComponet.h"

// Defined here, where EffectSoundClipData is a complete type; the header only declares it.
ResourceMgr::ResourceMgr() = default;
ResourceMgr::~ResourceMgr() = default;

// ---- Plain assets ----

Ref<Asset> ResourceMgr::LoadAsset(AssetBundleType type, const std::string& assetName, const AssetArgs& args,
                                  const TypeInfo& assetType) {
    // Declared outside the guarded call, so that it is still empty when the load fails inside.
    Ref<Asset> asset;
    if (!AssetBundleMgr::IsQuitting())
        Log::Guarded("ResourceMgr::LoadAsset", [&] {
            asset = AssetBundleMgr::Instance()->LoadAsset(type, assetName, args, assetType);
        });
    return asset;
}

// The load belongs to the bundle manager: the requester may switch itself off meanwhile.
void ResourceMgr::LoadAsync_Asset(const Ref<Component>&, const Callback<void(Ref<Asset>)>& result,
                                  AssetBundleType type, const std::string& assetName, const AssetArgs& args,
                                  const TypeInfo& assetType) {
    if (AssetBundleMgr::IsQuitting()) return;
    RoutineHandle load;
    Log::Guarded("ResourceMgr::LoadAsync_Asset", [&] {
        const Ref<AssetBundleMgr> bundles = AssetBundleMgr::Instance();
        load = bundles->StartRoutine(bundles->LoadAsync_Asset(result, type, assetName, args, assetType));
    });
    // Without a handle the routine did not get to start and will not answer, so the empty answer
    // is given here.
    if (!load) result(nullptr);
}

void ResourceMgr::UnloadAsset(const Ref<Asset>& asset) {
    if (AssetBundleMgr::IsQuitting()) return;
    Log::Guarded("ResourceMgr::UnloadAsset", [&] { AssetBundleMgr::Instance()->UnloadAsset(asset); });
}

Ref<Asset> ResourceMgr::LoadResource(ResourceType type, const std::string& fileName,
                                     const TypeInfo& assetType) {
    // The path is the folder of the resource type followed directly by the file name, with nothing
    // put in between.
    return Resources::Load(ResourcePath::GetPath(type) + fileName, assetType);
}

// Takes the callback and the path by value, since a coroutine goes on after its caller's arguments
// are gone. The type comes as a pointer and must outlive the load.
static Routine WaitForResource(Callback<void(Ref<Asset>)> result, std::string path, const TypeInfo* type) {
    const Shared<AssetLoad> load = Resources::LoadInBackground(path, *type);
    while (!load->isDone) co_await NextFrame();
    // A failed load is logged but still answered, with an empty asset, so the requester does not
    // wait forever.
    if (!load->asset) Log::DebugError("invalid resource = " + std::string(type->name));
    result(load->asset);
}

// Not a coroutine itself: it builds the path at once, while its reference arguments are surely
// alive, and returns the routine that waits.
Routine ResourceMgr::LoadAsync_Resource(Callback<void(Ref<Asset>)> result, ResourceType type,
                                        std::string fileName, const TypeInfo& assetType) {
    return WaitForResource(std::move(result), ResourcePath::GetPath(type) + fileName, &assetType);
}

void ResourceMgr::UnloadResource(const Ref<Asset>& asset) { Resources::Unload(asset); }

// ---- Scenery and movies ----

static std::string LobbyEnvironmentFile(LobbyEnvType type) {
    // Lowers the whole name, so the asset names in the bundle must be lower case whatever the
    // spelling of the enum value.
    return ToLower("map_lobby_" + std::string(EnumName(type)));
}

Ref<SceneObject> ResourceMgr::LoadEnvironment_Lobby(LobbyEnvType type) {
    return Take<SceneObject>(PoolObjType::Environment, AssetBundleType::Env_Lobby, LobbyEnvironmentFile(type),
                             {.active = true});
}

void ResourceMgr::LoadAsync_Environment_Lobby(const Ref<Component>& requester,
                                              const Callback<void(Ref<SceneObject>)>& result,
                                              LobbyEnvType type) {
    // The pool is asked for the Transform component, while the requester wants the scene object it
    // sits on; an empty answer is passed on as empty.
    const auto answer = [result](Ref<Transform> transform) {
        result(transform ? transform->GetObject() : nullptr);
    };
    ObjectPoolMgr::Instance()->LoadAsync<Transform>(requester, Bind(requester, answer),
                                                    PoolObjType::Environment, AssetBundleType::Env_Lobby,
                                                    LobbyEnvironmentFile(type), {ResExtension::PREFAB});
}

Ref<SceneObject> ResourceMgr::LoadEnvironment(int32_t mapId) {
    Log::DebugError("invalid environment. map_id = " + std::to_string(mapId));
    return nullptr;
}

void ResourceMgr::LoadAsync_Environment(const Ref<Component>&, const Callback<void(Ref<SceneObject>)>&,
                                        int32_t) {}

void ResourceMgr::UnloadEnvironment(const Ref<SceneObject>& environment) { GiveBack(environment); }

void ResourceMgr::UnloadEnvironmentToDontDestroyCache(const Ref<SceneObject>& environment) {
    if (!environment || ObjectPoolMgr::IsQuitting()) return;
    Log::Guarded("ResourceMgr::UnloadEnvironmentToDontDestroyCache",
                 [&] { ObjectPoolMgr::Instance()->RemoveInstanceToDontDestroyCache(environment); });
}

bool ResourceMgr::FindEnvironmentInfo(int32_t, AssetBundleType& bundleType, std::string& file) const {
    // Both outputs are reset before the refusal, so a caller that overlooks the result finds no
    // old values in them.
    bundleType = AssetBundleType::Unknown;
    file.clear();
    return false;
}

bool ResourceMgr::FindEnvMapID(int32_t, int32_t& scenarioId, int32_t& environmentMapId,
                               GDE_MapType& mapType) const {
    scenarioId = environmentMapId = 0;
    mapType = GDE_MapType{};
    return true;
}

AssetBundleType ResourceMgr::GetBundleType_ScenarioEnvironment(int32_t scenarioId) const {
    constexpr AssetBundleType types[] = {
        AssetBundleType::Env_Scenario1_3,   AssetBundleType::Env_Scenario4_6,
        AssetBundleType::Env_Scenario7_9,   AssetBundleType::Env_Scenario10_12,
        AssetBundleType::Env_Scenario13_15, AssetBundleType::Env_Scenario16_18};
    // Three scenarios share a bundle: 1 to 3 give index 0, 4 gives (4 - 1) / 3 = 1, and 18 gives
    // 17 / 3 = 5, the last entry. The range is tested first because other ids would read outside
    // the array.
    return scenarioId < 1 || scenarioId > 18 ? AssetBundleType::Unknown : types[(scenarioId - 1) / 3];
}

Ref<MoiveComponet> ResourceMgr::LoadPlayMovieComponent(const std::string& moviePath) {
    if (moviePath.empty()) return nullptr;
    const Ref<Template> found = LoadResource<Template>(ResourceType::Movie, moviePath);
    // Works on a copy, so the loaded template stays as it is and the copy can be destroyed by
    // UnloadMovieComponent.
    const Ref<SceneObject> copy = found ? found->MakeCopy() : nullptr;
    // The copy is switched on only once the component is found; a copy without it is destroyed
    // below, along with the case where no copy was made.
    if (const Ref<MoiveComponet> movie = copy ? copy->GetComponent<MoiveComponet>() : nullptr) {
        copy->SetActive(true);
        return movie;
    }
    Destroy(copy);
    Log::DebugError(
        FormatText("ResourceMgr::LoadPlayMovieComponent : {0} <- Error Not Load Componet", moviePath));
    return nullptr;
}

void ResourceMgr::UnloadMovieComponent(const Ref<SceneObject>& movie) { Destroy(movie); }

// ---- Pooled objects that are known by their scene object alone ----

void ResourceMgr::Place(const Ref<SceneObject>& instance, const Taking& how) {
    // An unset value equals neither false nor true, so the object then keeps the state it came
    // with. Switching off comes first and switching on last, so that an object to be shown becomes
    // active only when it is in place.
    if (how.active == false) instance->SetActive(false);
    if (how.parent) {
        instance->SetParent(how.parent, false);
        // Set again after the change of parent, because a pooled object may still carry the scale
        // and position of its last use. The rotation is not touched.
        instance->GetTransform().SetLocalScale(Vector3::one);
        instance->GetTransform().SetLocalPosition(Vector3::zero);
    }
    // Anchors at the parent's corners with a size delta of zero make the rectangle exactly as
    // large as the parent: 800 by 600 inside a parent of 800 by 600. Objects without a rectangle
    // skip this.
    if (how.stretched && instance->HasRect()) {
        RectTransform& rect = instance->GetRect();
        rect.SetAnchorMin({0, 0});
        rect.SetAnchorMax({1, 1});
        rect.SetSizeDelta({0, 0});
        rect.SetAnchoredPosition3D(Vector3::zero);
    }
    if (how.active == true) instance->SetActive(true);
}

void ResourceMgr::GiveBack(const Ref<Object>& taken) {
    if (!taken || ObjectPoolMgr::IsQuitting()) return;
    // The pool knows scene objects only, so a component is first traced to its owner; if the cast
    // finds no component, the reference must be the scene object itself.
    const Ref<Component> component = RefCast<Component>(taken);
    const Ref<SceneObject> instance = component ? component->GetObject() : RefCast<SceneObject>(taken);
    Log::Guarded("ResourceMgr", [&] { ObjectPoolMgr::Instance()->RemoveInstance(instance); });
}

Ref<SceneObject> ResourceMgr::LoadEquipItemModel(const Ref<SceneObject>& parent, const std::string& bundle,
                                                 const std::string& file) {
    const Ref<SceneObject> model =
        Take<SceneObject>(PoolObjType::ActorItemModel, AssetBundleType::ActorItemModel, file,
                          {.active = true, .parent = parent, .bundle = bundle});
    // Place resets scale and position but not rotation, so a turn left from an earlier use is
    // removed here.
    if (model) model->GetTransform().SetLocalRotation(Quaternion::identity);
    return model;
}

Ref<SceneObject> ResourceMgr::LoadRewardEffect(const Ref<SceneObject>& parent, const std::string& file) {
    // Active is left unset, so the effect keeps the state in which the pool hands it out, and the
    // caller has to see to its start.
    return Take<SceneObject>(PoolObjType::Effect, AssetBundleType::UI_Effect, file,
                             {.parent = parent, .stretched = true});
}

void ResourceMgr::UnloadEquipItemModel(const Ref<SceneObject>& model) { GiveBack(model); }
void ResourceMgr::UnloadEffect(const Ref<SceneObject>& effect) { GiveBack(effect); }
void ResourceMgr::UnloadAffect(const Ref<SceneObject>& effect) { GiveBack(effect); }
void ResourceMgr::UnloadExpeditionActorChange(const Ref<SceneObject>& change) { GiveBack(change); }

void ResourceMgr::UnloadUltimateSkillAction(const Ref<SceneObject>& action) {
    // Switched off before it goes back; the empty check is for this line, as GiveBack has its own.
    if (action) action->SetActive(false);
    GiveBack(action);
}

void ResourceMgr::UnloadStoryDialog(const Ref<SceneObject>& dialog) {
    if (dialog) dialog->SetActive(false);
    GiveBack(dialog);
}

Shared<PoolObjectData> ResourceMgr::IncDontDestroy(const Ref<SceneObject>& pooled) {
    return ObjectPoolMgr::IsQuitting() ? nullptr : ObjectPoolMgr::Instance()->IncDontDestroy(pooled);
}

// ---- Names ----

std::string ResourceMgr::GetActorInfluenceFilename(HitType type) {
    // Most types name their own file, as Miss gives "Influence_Miss". Reflection shares the file
    // of Normal, and Immortal_struck has a name that differs from its enum value, so both are
    // spelled out. A new HitType gives an empty name until it is listed here.
    switch (type) {
        case HitType::Reflection: return "Influence_Normal";
        case HitType::Immortal_struck: return "Influence_Immortal";
        case HitType::Miss:
        case HitType::Dodge:
        case HitType::Critical:
        case HitType::Normal:
        case HitType::Block:
        case HitType::Absorb:
        case HitType::Immune:
        case HitType::ImmuneForceMove:
        case HitType::ImmuneCC:
        case HitType::Heal: return "Influence_" + std::string(EnumName(type));
        default: return "";
    }
}

std::string ResourceMgr::GetTooltipUIFileName(TooltipType type) {
    // Rune and Item share one view. A new type must be added here, or it has no file.
    switch (type) {
        case TooltipType::Description: return "TooltipUI_Desc";
        case TooltipType::TitleDescription: return "TooltipUI_TitleDesc";
        case TooltipType::Actor: return "TooltipUI_Actor";
        case TooltipType::Rune:
        case TooltipType::Item: return "TooltipUI_Item";
        case TooltipType::ItemEquip: return "TooltipUI_ItemEquip";
        case TooltipType::Skill: return "TooltipUI_Skill";
        case TooltipType::SkillClose: return "TooltipUI_SkillClose";
        case TooltipType::SkillAffect: return "TooltipUI_SkillAffect";
        default: return "";
    }
}

// These names come with downloaded data and pick files.
bool ResourceMgr::IsvalidEffectName(const std::string& name) {
    // A name with either kind of slash is refused, so "fx/hit" fails and "hit" passes. "None"
    // stands for no effect and is matched with exactly this spelling.
    return !name.empty() && name != "None" && name.find_first_of("/\\") == std::string::npos;
}

bool ResourceMgr::IsValidUltiamteActionName(const std::string& name) { return IsvalidEffectName(name); }

// ---- Sound clips ----

EffectSoundClipData* ResourceMgr::FindEffectClip(const std::string& soundName) const {
    const auto found = _effectAudioClipDic.find(soundName);
    return found == _effectAudioClipDic.end() ? nullptr : found->second.Get();
}

EffectSoundClipData* ResourceMgr::LoadEffectClip(AssetBundleType bundleType, const std::string& soundName,
                                                 const std::string& actorBundle) {
    const AssetArgs args = {ResExtension::SOUND_EFFECT, actorBundle};
    const Ref<AudioClip> clip = LoadAsset<AudioClip>(bundleType, soundName, args);
    // A failure is not stored, so the next request for this name tries the bundle again.
    if (!clip) return nullptr;
    SoundDevice::Unpack(*clip);  // a battle loads them before it begins
    const auto data = MakeShared<EffectSoundClipData>();
    // Asked with the same arguments as the load, so that ClearEffectAudioClipByBundleName can
    // later match the bundle the clip came from.
    data->BundleName = AssetBundleMgr::Instance()->GetBundleName(bundleType, args);
    data->audioClip = clip;
    // Both counts start at zero; the callers raise the one they need.
    return _effectAudioClipDic.insert_or_assign(soundName, data).first->second.Get();
}

Ref<AudioClip> ResourceMgr::LoadEffectAudioClip(AssetBundleType soundBundleType, const std::string& soundName,
                                                const std::string& actorBundle) {
    EffectSoundClipData* data = FindEffectClip(soundName);
    if (data == nullptr) data = LoadEffectClip(soundBundleType, soundName, actorBundle);
    if (data == nullptr) return nullptr;
    // Counted on each successful request, whether the clip was cached or not, so each needs one
    // RemoveEffectAudioClipToPool.
    ++data->Ref;
    return data->audioClip;
}

void ResourceMgr::RemoveEffectAudioClipToPool(const std::string& soundName) {
    EffectSoundClipData* const data = FindEffectClip(soundName);
    // Only lowers the count. Even at zero the clip stays in the map, ready for reuse, until one of
    // the clears takes it.
    if (data != nullptr && --data->Ref < 0) Log::Info("audio clip ref cound not be minus  !!!: " + soundName);
}

void ResourceMgr::SetCacheEffectAudioClip(AssetBundleType soundBundleType, const std::string& soundName,
                                          const std::string& actorBundle, bool isDontDestroy, bool remove) {
    EffectSoundClipData* data = FindEffectClip(soundName);
    // A removal does not load a clip merely to let go of it.
    if (data == nullptr && !remove) data = LoadEffectClip(soundBundleType, soundName, actorBundle);
    // Holds add up: two preparations give 2, one removal leaves 1 and the clip still survives a
    // clear, the second brings it to 0. Without isDontDestroy the call just loads ahead and leaves
    // the count alone.
    if (data != nullptr && isDontDestroy) data->dontDestroy += remove ? -1 : 1;
}

// Unloads nothing itself; it lifts the holds, so that the next clear can take the clips.
void ResourceMgr::ClearEffectAudioCacheCount() {
    for (const auto& [name, data] : _effectAudioClipDic) data->dontDestroy = 0;
}

template <class Condition> void ResourceMgr::ClearEffectClipsIf(const Condition& isGoing) {
    std::erase_if(_effectAudioClipDic, [&](const auto& entry) {
        const EffectSoundClipData& data = *entry.second;
        // A hold outranks the condition, whatever the caller asks for.
        if (data.dontDestroy >= 1 || !isGoing(data)) return false;
        // The asset must be given back before the entry goes, as the map's reference is the one
        // used to unload it.
        UnloadAsset(data.audioClip);
        return true;
    });
}

void ResourceMgr::ClearEffectAudioClip() {
    // Ref is not consulted here, so clips still counted as in use go too.
    ClearEffectClipsIf([](const EffectSoundClipData&) { return true; });
}

void ResourceMgr::ClearEffectAudioClipByBundleName(const std::string& bundleName) {
    ClearEffectClipsIf(
        [&](const EffectSoundClipData& data) { return data.BundleName == bundleName && data.Ref == 0; });
}

Ref<AudioClip> ResourceMgr::LoadUIAudioClip(const std::string& soundName, bool isOgg) {
    // Creates an empty entry for a new name. The reference stays valid during the load, because
    // other insertions do not move a map's elements.
    Ref<AudioClip>& cached = _uiAudioClipDic[soundName];
    if (cached) return cached;  // else it is new, could not be had before, or went with its bundle
    cached = LoadAsset<AudioClip>(AssetBundleType::SoundUI, soundName,
                                  {isOgg ? ResExtension::BGM : ResExtension::SOUND_EFFECT});
    return cached;
}

void ResourceMgr::ClearUIAudioClip() {
    // Names whose load failed are in the map with an empty clip, and these are passed to
    // UnloadAsset as well.
    for (const auto& [name, clip] : _uiAudioClipDic) UnloadAsset(clip);
    _uiAudioClipDic.clear();
}
