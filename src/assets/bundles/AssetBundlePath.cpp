#include "assets/bundles/AssetBundlePath.h"

#include <algorithm>
#include <iterator>

namespace {

template <class Type> struct Folder {
    Type type;
    const char* path;
};

constexpr Folder<AssetBundleSceneType> sceneFolders[] = {
    {AssetBundleSceneType::Login, AssetBundlePath::ASSET_BUNDLE_SCENE_LOGIN},
    {AssetBundleSceneType::Battle, "Scenes/Battle"},
    {AssetBundleSceneType::Common, "Scenes/Common"},
    {AssetBundleSceneType::LobbyAlways, "Scenes/LobbyAlways"},
    {AssetBundleSceneType::Lobby, "Scenes/Lobby"},
    {AssetBundleSceneType::Adventure, "Scenes/Adventure"},
    {AssetBundleSceneType::ActorInfo, "Scenes/ActorInfo"},
    {AssetBundleSceneType::Dictioonary, "Scenes/Dictionary"},
    {AssetBundleSceneType::Chat, "Scenes/Chat"},
    {AssetBundleSceneType::Guild, "Scenes/Guild"},
    {AssetBundleSceneType::Tutorial, "Scenes/Tutorial"},
    {AssetBundleSceneType::LightMapLevels, "Scenes/LightmapLevels/Scenario"},
    {AssetBundleSceneType::Level, AssetBundlePath::ChapterLevelPath},
};

constexpr Folder<AssetBundleType> folders[] = {
    {AssetBundleType::GameBinData, "GameBinData"},
    {AssetBundleType::Localize, "Localize"},
    {AssetBundleType::Font, "Font"},
    {AssetBundleType::AnimSyncData, "AnimSyncData"},
    {AssetBundleType::ProjectileInfoData, "ProjectileInfoData"},
    {AssetBundleType::ActorComponent, "ActorComponent"},
    {AssetBundleType::ActorModel, "ActorModel"},
    {AssetBundleType::ActorItemModel, "ActorItem"},
    {AssetBundleType::ActorAni, "ActorModel"},
    {AssetBundleType::Effects, "Effects"},
    {AssetBundleType::Effect_Affect, "Effect_Affect"},
    {AssetBundleType::Effect_Awake, "Effect_Awake"},
    {AssetBundleType::Projectiles, "Projectiles"},
    {AssetBundleType::SoundComponent, "Sounds/SoundComponent"},
    {AssetBundleType::SoundCommon, "Sounds/SoundCommon"},
    {AssetBundleType::SoundActor, "ActorModel"},
    {AssetBundleType::SoundUI, "Sounds/SoundUI"},
    {AssetBundleType::SoundVoice, "Sounds/SoundVoice"},
    {AssetBundleType::BGM, "BGM"},
    {AssetBundleType::ModelETC, "ModelETC"},
    {AssetBundleType::CartoonComponent, "CartoonComponent"},
    {AssetBundleType::Prologue, "Cartoon/Prologue"},
    {AssetBundleType::Cartoon0, "Cartoon/Cartoon0"},
    {AssetBundleType::Cartoon1, "Cartoon/Cartoon1"},
    {AssetBundleType::Cartoon2, "Cartoon/Cartoon2"},
    {AssetBundleType::Cartoon3, "Cartoon/Cartoon3"},
    {AssetBundleType::Cartoon4, "Cartoon/Cartoon4"},
    {AssetBundleType::Cartoon5, "Cartoon/Cartoon5"},
    {AssetBundleType::Cartoon6, "Cartoon/Cartoon6"},
    {AssetBundleType::Cartoon7, "Cartoon/Cartoon7"},
    {AssetBundleType::Cartoon8, "Cartoon/Cartoon8"},
    {AssetBundleType::Cartoon9, "Cartoon/Cartoon9"},
    {AssetBundleType::Cartoon10, "Cartoon/Cartoon10"},
    {AssetBundleType::Cartoon11, "Cartoon/Cartoon11"},
    {AssetBundleType::Cartoon12, "Cartoon/Cartoon12"},
    {AssetBundleType::Cartoon13, "Cartoon/Cartoon13"},
    {AssetBundleType::Cartoon14, "Cartoon/Cartoon14"},
    {AssetBundleType::Cartoon15, "Cartoon/Cartoon15"},
    {AssetBundleType::Cartoon16, "Cartoon/Cartoon16"},
    {AssetBundleType::Tutorial1, "Cartoon/Tutorial1"},
    {AssetBundleType::Tutorial2, "Cartoon/Tutorial2"},
    {AssetBundleType::Tutorial3, "Cartoon/Tutorial3"},
    {AssetBundleType::Charupdate1, "Cartoon/Charupdate1"},
    {AssetBundleType::UI_Tooltip, "UI/UI_Tooltip"},
    {AssetBundleType::UI_Battle, "UI/UI_Battle"},
    {AssetBundleType::UI_Chat, "UI/UI_Chat"},
    {AssetBundleType::UI_MsgBox, "UI/UI_MsgBox"},
    {AssetBundleType::UI_Battle_K5, AssetBundlePath::UI_BATTLE_K5},
    {AssetBundleType::UI_Battle_CDH, AssetBundlePath::UI_BATTLE_CDH},
    {AssetBundleType::UI_Dialog_BG, "UI/UI_Dialog_BG"},
    {AssetBundleType::UI_Effect, "UI/UI_Effect"},
    {AssetBundleType::UI_Icon_Actor, AssetBundlePath::UI_ICON_ACTOR},
    {AssetBundleType::UI_Icon_Skill, "UI/Icons/Skill"},
    {AssetBundleType::UI_Icon_Item, "UI/Icons/Item"},
    {AssetBundleType::UI_Icon_Rune, "UI/Icons/Rune"},
    {AssetBundleType::UI_Icon_Shop, "UI/Icons/Shop"},
    {AssetBundleType::UI_Icon_Star, "UI/Icons/Star"},
    {AssetBundleType::UI_Icon_Tutorial, "UI/Icons/Tutorial"},
    {AssetBundleType::UI_Icon_Condition, "UI/Icons/Condition"},
    {AssetBundleType::UI_Icon_SpecialDungeon, "UI/Icons/SpecialDungeon"},
    {AssetBundleType::UI_Icon_ETC, "UI/Icons/Etc"},
    {AssetBundleType::Env_Lobby, AssetBundlePath::ENV_LOBBY},
    {AssetBundleType::Env_PVP, "Environment/Env_PVP"},
    {AssetBundleType::Env_Raid, "Environment/Env_Raid"},
    {AssetBundleType::Env_Daily, "Environment/Env_Daily"},
    {AssetBundleType::Env_Expedition, "Environment/Env_Expedition"},
    {AssetBundleType::Env_Hero_Dungeon, "Environment/Env_Hero_Dungeon"},
    {AssetBundleType::Env_Event_Hero_Dungeon, "Environment/Env_Event_Hero_Dungeon"},
    {AssetBundleType::Env_GuildSiege, "Environment/Env_GuildSiege"},
    {AssetBundleType::Env_Scenario1_3, "Environment/Env_Scenario1_3"},
    {AssetBundleType::Env_Scenario4_6, "Environment/Env_Scenario4_6"},
    {AssetBundleType::Env_Scenario7_9, "Environment/Env_Scenario7_9"},
    {AssetBundleType::Env_Scenario10_12, "Environment/Env_Scenario10_12"},
    {AssetBundleType::Env_Scenario13_15, "Environment/Env_Scenario13_15"},
    {AssetBundleType::Env_Scenario16_18, "Environment/Env_Scenario16_18"},
    {AssetBundleType::Sequence, "Sequence"},
    {AssetBundleType::LoadPage, "LoadPage"},
    {AssetBundleType::TutorialData, "TutorialData"},
    {AssetBundleType::Env_Endlesstower, "Environment/Env_Endlesstower"},
    {AssetBundleType::CameraAction, "CameraAction"},
    {AssetBundleType::UltimateSkillAction, "UltimateSkillAction"},
    {AssetBundleType::Cinematic_Story_BG, "Cinematic/Cinematic_Story_BG"},
    {AssetBundleType::Cinematic_Story_Prefab, "Cinematic/Cinematic_Story_Prefab"},
    {AssetBundleType::UI_ChapterBanner, "UI/Icons/Banner"},
    {AssetBundleType::Shader, AssetBundlePath::SHADER_PATH},
};

template <class Type, size_t count> std::string Find(const Folder<Type> (&all)[count], Type type) {
    const auto* const found = std::find_if(
        std::begin(all), std::end(all), [type](const Folder<Type>& folder) { return folder.type == type; });
    return found == std::end(all) ? "" : found->path;
}

}  // namespace

std::string AssetBundlePath::GetPath(AssetBundleSceneType type) { return Find(sceneFolders, type); }
std::string AssetBundlePath::GetPath(AssetBundleType type) { return Find(folders, type); }
