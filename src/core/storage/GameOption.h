#pragma once

#include "core/storage/IDataStorage.h"
#include "core/storage/SelectTargetMode.h"
#include "engine/world/Lasting.h"
#include "engine/world/Object.h"
#include "ui/localize/LocalizeTypes.h"

namespace engine {
class Camera;
}

namespace DataStorage {

// The player's options. Each has a key, a value in memory that the game reads, a Load and a Save; some act on
// the engine at once. Low-spec mode and battery saving act at the next start.
class GameOption : public IDataStorage {
public:
    static constexpr const char* KEY_LANGUAGE = "option_language";
    static constexpr const char* KEY_SLEEP_TIMEOUT = "option_sleepTimeout";
    static constexpr const char* KEY_PUSH_NOTICE = "option_pushNotice";
    static constexpr const char* KEY_PUSH_BATTLE_NOTICE = "option_battleNotice";
    static constexpr const char* KEY_NORMAL_BOSS_SEQUENCE = "option_normalBossSequence";
    static constexpr const char* KEY_SPECIAL_BOSS_SEQUENCE = "option_specialBossSequence";
    static constexpr const char* KEY_SKILL_SEQUENCE = "option_skillSequence";
    static constexpr const char* KEY_LOW_SPEC_MODE = "option_lowSpecMode";
    static constexpr const char* KEY_HUD_HP_SHOW = "option_HUD_HP_Show";
    static constexpr const char* KEY_INFLUENCE_SHOW = "option_combat_text";
    static constexpr const char* KEY_COMBAT_SKILL_DIRECTION = "option_skill_direction";
    static constexpr const char* KEY_COMBAT_SKILL_ICON_SHOW = "option_combat_skill_effect_icon";
    static constexpr const char* KEY_COMBAT_SKILL_NAME_SHOW = "option_skill_name";
    static constexpr const char* KEY_COMBAT_SKILL_THIRD_TONE_SHOW = "option_skill_third_tone";
    static constexpr const char* KEY_HERO_SORT_BASIC = "HeroSort_Basic";
    static constexpr const char* KEY_HERO_SORT_GRADE = "HeroSort_Grade";
    static constexpr const char* KEY_BATTLE_TARGET_MODE = "battle_target_mode";
    static constexpr const char* KEY_SKIP_SEEN_CINE = "option_skip_seen_cinie";
    static constexpr const char* KEY_POSTEFFECT = "option_posteffect";
    static constexpr const char* KEY_POSTEFFECT_BLOOM = "option_posteffect_bloom";
    static constexpr const char* KEY_POSTEFFECT_COLORCORRECTION = "option_posteffect_colorcorrection";
    static constexpr const char* KEY_POSTEFFECT_VIGNETTING = "option_posteffect_vignetting";
    static constexpr const char* KEY_POSTEFFECT_CHROMATICABERRATION = "option_posteffect_chromaticaberration";
    static constexpr const char* KEY_SHADOW_PLAYER = "shadow_quality_player";
    static constexpr const char* KEY_SHADOW_MONSTER = "shadow_quality_monster";
    static constexpr const char* KEY_QUALITY_SETTING = "quality_setting";
    static constexpr const char* KEY_FRAME_RATE = "option_frame_rate";
    static constexpr const char* KEY_USE_AUTO_OPTION = "KEY_USE_AUTO_OPTION";
    static constexpr const char* KEY_BLOOM_THRESHOLD = "bloomthreshold";
    static constexpr const char* KEY_BLOOM_INTENSITY = "bloomintensity";
    static constexpr const char* KEY_CAMERA_SHAKE = "option_camera_shake";
    static constexpr const char* KEY_SHOW_KEYBOARD = "show_keyboard";
    static constexpr const char* KEY_HIDE_EQUIP_INVENTORY = "hide_equip_inventory";
    static constexpr const char* KEY_HALVO_QUALITY = "option_halvo_quality";
    static constexpr const char* KEY_BATTERY_SAVING_MODE = "option_batterySavingMode";
    static constexpr const char* KEY_HERO_FILTER_CLASS = "HeroFilter_Class";
    static constexpr const char* KEY_HERO_FILTER_ATTRIBUTE = "HeroFilter_Attribute";

    static constexpr int32_t Default_QualitySetting = 2;
    static constexpr int32_t Default_Halvo_QualitySetting = 4;
    static constexpr int32_t Low_FrameRate = 15;
    static constexpr int32_t Middle_FrameRate = 30;
    static constexpr int32_t High_FrameRate = 60;
    static constexpr bool default_useAutoOption = false;

    // ---- The values in memory ----

    inline static Lasting<bool> isPushNotice{true};
    inline static Lasting<bool> isBattleFisnish_Vibrate;
    inline static Lasting<bool> isNormalBossSequence{true};
    inline static Lasting<bool> isSpecialBossSequence{true};  // bosses play their appearance
    inline static Lasting<bool> isSkillSequence{true};
    inline static Lasting<bool> isLowSpecMode;
    inline static Lasting<bool> isLowSpecMode_Fixed;  // with which this run started
    inline static Lasting<bool> isBatterySavingMode;
    inline static Lasting<bool> showHPBar{true};
    inline static Lasting<bool> useHUD_HPBarTimer;
    inline static Lasting<bool> useCombatText{true};
    inline static Lasting<bool> useSkillDirection{true};
    inline static Lasting<bool> useSkillIcon;
    inline static Lasting<bool> useSkillName{true};
    inline static Lasting<bool> useSkillThirdTone{true};
    inline static Lasting<bool> isBasicAlignSort;
    inline static Lasting<bool> isGradeAlignSort;
    inline static Lasting<SelectTargetMode> _BattleSelectTargetMode{SelectTargetMode::TargetOfMainActor};
    inline static Lasting<bool> _Skip_seen_cinie{true};
    inline static Lasting<bool> _posteffect{true};
    inline static Lasting<bool> _posteffect_bloom{true};
    inline static Lasting<bool> _posteffect_colorcorrection{true};
    inline static Lasting<bool> _posteffect_vignetting{true};
    inline static Lasting<bool> _posteffect_chromaticaberration{true};
    inline static Lasting<bool> _playerRealTimeShadow{true};
    inline static Lasting<bool> _monsterRealTimeShadow{true};
    inline static Lasting<int32_t> _halvoQualitySetting{Default_Halvo_QualitySetting};  // of the engine
    inline static Lasting<int32_t> _frameRate{High_FrameRate};
    inline static Lasting<bool> _useAutoOption{default_useAutoOption};
    inline static Lasting<float> _androidBloomThreshold{1.01f};
    inline static Lasting<float> _androidBloomIntensity{1.0f};
    inline static Lasting<bool> _Camera_shake{true};
    inline static Lasting<bool> _show_keyboard{true};
    inline static Lasting<bool> _hide_equip_inven;
    inline static Lasting<std::string> useHeroInfoClassFilter;
    inline static Lasting<std::string> useHeroInfoAttributeFilter;
    // Without a key:
    inline static Lasting<bool> _HideUI;  // of the battle
    inline static Lasting<bool> _EnableSpring{true};
    inline static Lasting<bool> _EnableOutline{true};

    // ---- Language, screen ----

    static ::LanguageType LanguageType();             // the device's until the player chose one
    static ::LanguageType LoadLanguage(bool _force);  // and switches to it
    static void SaveLanguage(::LanguageType language, bool notApply);
    static bool LoadSleepTimeOut();  // false: the screen never sleeps
    static void SaveSleepTimeOut(bool isOn);

    // ---- Notices and sequences ----

    static bool LoadPushNotice();
    static void SavePushNotice(bool isOn);
    static bool LoadBattleNotice();
    static void SaveBattleNotice(bool isOn);
    static bool LoadNormalBossSequence();
    static void SaveNormalBossSequence(bool isOn);
    static bool LoadSpecialBossSequence();
    static void SaveSpecialBossSequence(bool isOn);
    static bool LoadSkillSequence();
    static void SaveSkillSequence(bool isOn);
    static bool LoadSkipSeenCine();
    static void SaveSkipSeenCine(bool isOn);
    static bool LoadCameraShake();
    static void SaveCameraShake(bool isOn);

    // ---- What battles show ----

    static bool LoadHPBarTimer();
    static void SaveHPBarTimer(bool isOn);
    static bool LoadCombatText();
    static void SaveCombatText(bool isOn);
    static bool LoadSkillDirection();
    static void SaveSkillDirection(bool isOn);
    static bool LoadCombatSkillEffectIcon();
    static void SaveCombatSkillEffectIcon(bool isOn);
    static bool LoadSkillName();
    static void SaveSkillName(bool isOn);
    static bool LoadSkillThirdTone();
    static void SaveSkillThirdTone(bool isOn);
    static bool LoadBattleSelectTargetMode();  // false when nothing is stored
    static void SaveBattleSelectTargetMode(SelectTargetMode mode);
    static bool LoadShowKeyboard();
    static void SaveShowKeyboard(bool isOn);

    // ---- Lists ----

    static bool LoadBasicSortAlign();
    static void SaveBaiscSortAlign(bool isOn);
    static bool LoadGradeSortAlign();
    static void SaveGradeSortAlign(bool isOn);
    static bool LoadHideEquipInven();
    static void SaveHideEquipInven(bool isOn);
    static std::string LoadHeroClassFilter();
    static void SaveHeroClassFilter(const std::string& filter);
    static std::string LoadHeroAttributeFilter();
    static void SaveHeroAttributeFilter(const std::string& filter);

    // ---- Post effects. Saving applies them to the main camera. ----

    static bool LoadPostEffect();
    static void SavePostEffect(bool isOn);
    static bool LoadPostEffectBloom();
    static void SavePostEffectBloom(bool isOn);
    static bool LoadPostEffectColorCorrection();
    static void SavePostEffectColorCorrection(bool isOn);
    static bool LoadPostEffectVignetting();
    static void SavePostEffectVignetting(bool isOn);
    static bool LoadPostEffectChromaticAberration();
    static void SavePostEffectChromaticAberration(bool isOn);
    static float LoadBloomThreshold();
    static void SaveBloomThreshold(float threshold);
    static float LoadbloomIntensity();
    static void SaveBloomIntensity(float intensity);
    static void ApplyPostEffects(Ref<Camera> camera = {});  // without one: the main camera
    static void ApplyForceBloom(bool useForce, bool isOn);  // else by the option

    // ---- Quality ----

    static void LoadRealtimeShadow();
    static void SavePlayerRealtimeShadow(bool isOn);
    static void SaveMonsterRealtimeShadow(bool isOn);
    static void CheckNoShadow();
    // 0 low, 1 middle, 2 high: sets post effects, engine quality, shadows and shaders together.
    static int32_t LoadQualitySetting();
    static void SaveQualitySetting(int32_t level);
    static int32_t LoadHalvoQualitySetting();
    static void SaveHalvoQualitySetting(int32_t level);
    static bool ApplyQualitySetting(int32_t level);
    static int32_t CheckNumQuality();
    static void ApplyQualityOptionByLobyyOrNot();
    static int32_t LoadFrameRate();
    static void SaveFrameRate(int32_t frame);

    // ---- At the next start ----

    static bool LoadLowSpecMode();
    static void SaveLowSpecMode(bool isOn);
    static void ReflashLowSpecMode();
    static bool LoadBatterySavingMode();
    static void SaveBatterySavingMode(bool isOn);
    static void ReflashBatterySavingMode();

    // ---- Lowers the quality once on a device that does not reach 20 frames a second ----

    static bool LoadUseAutoOption();
    static void SaveUseAutoOption(bool isOn);
    static void StartCountForAutoOption();
    static void CheckAutoOption();  // in every frame

    void Load() override;
    void Reset() override;

private:
    inline static Lasting<float> _startCountTime;
    inline static Lasting<int64_t> _startFrameCount;
};

}  // namespace DataStorage
