/*
 * Declares four tooltip windows that differ in the record they accept and in how their height
 * follows the text. The base calls SetData to fill them and Align when they are shown at a size
 * other than the default. SetDesc and SetIcon of the first are public, so it can also be filled
 * piece by piece.
 */
#pragma once

#include <string>
#include <vector>

#include "data/tables/DesignEnums.h"
#include "ui/tooltips/TooltipUIBase.h"
#include "ui/windows/MenuIconType.h"

namespace engine {
class Button;
class Image;
class Sprite;
}  // namespace engine

class SpriteList;
class UIAssetIcon;

// The tooltips that are little more than a text, and grow with it.

// A currency or an ability.
class TooltipUI_Desc : public TooltipUIBase {
    DESCRIBED_COMPONENT
public:
    TooltipType GetTooltipType() const override { return TooltipType::Description; }
    void SetDesc(const std::string& nameKey, const std::string& desckey,
                 const std::vector<std::string>& params);
    // Does nothing unless both `button` and `icon` are set; a kind without a picture switches the
    // icon off.
    void SetIcon(CDE_MenuIcon kind, bool bshowRefButton);  // only what can be bought has the button
    // Null for None or when the sprite list is not set.
    Ref<Sprite> GetMenuIcon(GDE_RewardType type) const;

    Ref<LocalizeString> name;
    Ref<LocalizeString> desc;
    Ref<LocalizeString> buttonName;
    Ref<Button> button;
    Ref<Image> icon;
    Ref<SpriteList> _refRewardSprites;  // by reward type
    // A localization key, not the label itself.
    std::string _button_charge = "ui_btn_charge";
    // Added to the label height and again to the window height.
    float addHeight = 1;

protected:
    void SetData(const Ref<TooltipDataBase>& data) override;
    void Align() override;
};

// A title with either localized or ready-made text; the window ends BOTTOM_OFFSET below the text.
class TooltipUI_TitleDesc : public TooltipUIBase {
    DESCRIBED_COMPONENT
public:
    TooltipType GetTooltipType() const override { return TooltipType::TitleDescription; }

    Ref<LocalizeString> title;
    Ref<LocalizeString> desc;

protected:
    void SetData(const Ref<TooltipDataBase>& data) override;
    void Align() override;
};

// The one window here that overrides Clear, because its picture is loaded by path and unloaded on
// hiding.
class TooltipUI_Actor : public TooltipUIBase {
    DESCRIBED_COMPONENT
public:
    TooltipType GetTooltipType() const override { return TooltipType::Actor; }

    Ref<UIAssetIcon> actorImage;
    Ref<LocalizeString> actorName;
    Ref<LocalizeString> classType;
    Ref<LocalizeString> actorDesc;

protected:
    void SetData(const Ref<TooltipDataBase>& data) override;
    void Clear() override;
    void Align() override;
};

// The text comes from the key of the affect type, with a notice appended if it cannot be
// dispelled. The width is never changed.
class TooltipUI_SkillAffect : public TooltipUIBase {
    DESCRIBED_COMPONENT
public:
    TooltipType GetTooltipType() const override { return TooltipType::SkillAffect; }

    Ref<UIAssetIcon> iconImage;
    Ref<LocalizeString> skilldesc;
    Ref<SceneObject> dispellFrame;  // of one that cannot be dispelled

protected:
    void SetData(const Ref<TooltipDataBase>& data) override;
    void Align() override;
};
