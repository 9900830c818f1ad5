#pragma once

#include <string>
#include <vector>

#include "data/tables/DesignEnums.h"
#include "ui/tooltips/TooltipUIBase.h"

class HeroInfoWindow_SkillSlot;
class ItemAbilitySlotUI;
class RuneItem;
class StandardItemSlot;

// A material, a jewel or a rune; each has a group of widgets of its own.
class TooltipUI_Item : public TooltipUIBase {
    DESCRIBED_COMPONENT
public:
    TooltipType GetTooltipType() const override { return TooltipType::Item; }
    static std::string GetUpgradeDesc(const Shared<RuneItem>& rune);  // what it gives at its level
    static std::string GetActorName(GDE_ActorClassType type);         // the key of that class's hero

    Ref<LocalizeString> itemName;
    Ref<SceneObject> materialContent;
    Ref<StandardItemSlot> materialItem;
    Ref<LocalizeString> _materialDesc;
    Ref<SceneObject> jewelContent;
    Ref<StandardItemSlot> jewelItem;
    std::vector<Ref<ItemAbilitySlotUI>> _itemAbilityArr;
    Ref<LocalizeString> _jewelDesc;
    Ref<SceneObject> runeContet;
    Ref<StandardItemSlot> runeitem;
    Ref<HeroInfoWindow_SkillSlot> runeTargetSkill;
    Ref<LocalizeString> _runeDesc;
    Ref<LocalizeString> runeOwner;
    Ref<LocalizeString> _skillDesc;
    Ref<RectTransform> _skillDescframe;

protected:
    void SetData(const Ref<TooltipDataBase>& data) override;

private:
    void ShowRune(const StandardItem& item);
};
