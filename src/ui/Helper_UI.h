#pragma once

#include <string>

#include "core/Game.h"
#include "data/DesignEnums.h"
#include "engine/Object.h"
#include "engine/math/Color32.h"

namespace engine {
class Component;
class Graphic;
class Image;
class RectTransform;
class SceneObject;
class Selectable;
class Slider;
class Sprite;
class Text;
class Toggle;
}  // namespace engine

class UIAssetIcon;

// What every screen does with its widgets. Widgets that are missing are skipped, and one that is as it should be
// is left alone.
struct Helper_UI {
    static void SetActive(const Ref<SceneObject>& object, bool on);
    static void SetActive(const Ref<Component>& component, bool on);  // its object
    static bool IsActive(const Ref<SceneObject>& object);             // its own flag
    static void SetInteractive(const Ref<Selectable>& control, bool on);
    static bool IsInteractive(const Ref<Selectable>& control, bool otherwise);
    static void SetToggleOn(const Ref<Toggle>& toggle, bool on);
    static bool IsToggleOn(const Ref<Toggle>& toggle, bool otherwise);
    static void SetSliderValue(const Ref<Slider>& slider, float value);
    static void SetSprite(const Ref<Image>& image, const Ref<Sprite>& sprite);  // hides it without a sprite
    static void SetText(const Ref<Text>& label, const std::string& text);       // an empty text shows, too
    static void SetText(const Ref<Text>& label, std::nullptr_t);                // hides it
    static void CopyRecttransform(const Ref<RectTransform>& destination, const Ref<RectTransform>& source);

    static bool Load_UIAssetIcon(const Ref<Graphic>& graphic, const std::string& path);
    static bool Load_UIAssetIcon(const Ref<UIAssetIcon>& icon, const std::string& path);
    static void Unload_UIAssetIcon(const Ref<Graphic>& graphic);
    static void Unload_UIAssetIcon(const Ref<UIAssetIcon>& icon);

    static Color32 GetGradeColor(GDE_ItemGradeType grade);
    static Color32 GetEnableColor(bool isEnabled);
    static Ref<Sprite> GetAbilityIcon(GDE_AbilityType ability);  // of the few that have one

    // "1,200", or "800 / 1,200" while there is not enough.
    static std::string GetCostText(int32_t cur, int32_t need);

    struct CommonRewardInfo {
        bool IsActive = false;  // there is such a reward
        std::string InName;     // text key
        GDE_ItemGradeType itemGrade{};
    };
    static CommonRewardInfo GetRewardInfo(GDE_RewardType type, int32_t itemid);
    // Who speaks, by the picture; empty for an unknown one.
    static std::string GetNarrtorNameByPortraitName(const std::string& name);
};
