#pragma once

#include <string>
#include <vector>

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "engine/math/Color32.h"
#include "engine/world/SceneObject.h"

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

class LocalizeString;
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
    // These leave the widget shown or hidden as it is. An empty key empties the label.
    static void SetKey(const Ref<LocalizeString>& label, const std::string& key,
                       const std::vector<std::string>& params = {});
    static void Write(const Ref<LocalizeString>& label, const std::string& text);
    static void Write(const Ref<Text>& label, const std::string& text);
    static void WriteGoods(const Ref<Text>& label, int32_t amount);  // shortened, in colour, when it is large
    static void SetColor(const Ref<LocalizeString>& label, const Color& color);
    static void SetEnabled(const Ref<Component>& component, bool on);
    static void CopyRecttransform(const Ref<RectTransform>& destination, const Ref<RectTransform>& source);

    // A shown copy of `model` below `parent`; empty when the model is missing or has no such component.
    template <class T> static Ref<T> ShowCopy(const Ref<SceneObject>& model, const Ref<SceneObject>& parent) {
        if (!model || !model->GetComponent<T>()) return nullptr;
        const Ref<SceneObject> copy = SceneObject::Copy(model, parent);
        copy->SetActive(true);
        return copy->GetComponent<T>();
    }
    // Shows the first hidden one of the list, or adds such a copy to it.
    template <class T>
    static Ref<T> ShowFreeOrCopy(std::vector<Ref<T>>& list, const Ref<SceneObject>& model,
                                 const Ref<SceneObject>& parent) {
        for (const Ref<T>& free : list) {
            if (!free || free->GetObject()->IsActiveSelf()) continue;
            free->GetObject()->SetActive(true);
            return free;
        }
        const Ref<T> copy = ShowCopy<T>(model, parent);
        if (copy) list.push_back(copy);
        return copy;
    }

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
