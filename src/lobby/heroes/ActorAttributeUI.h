#pragma once

#include <vector>

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Component.h"

namespace engine {
class Image;
class Sprite;
}  // namespace engine

class AlignUI_IconText;
class LocalizeString;

// A class or an element that is asked for, with a check mark for when it is there.
class ActorAttributeUI : public Component {
    DESCRIBED_COMPONENT
public:
    // False for None, which leaves the mark empty.
    bool SetAttribute(GDE_ActorClass actorClass);
    bool SetAttribute(GDE_ActorElement element);
    void Clear();  // only its looks
    Ref<Sprite> GetClassSprite(GDE_ActorClass actorClass) const;
    Ref<Sprite> GetClassSprite(GDE_ActorElement element) const;
    GDE_ActorClass GetActorClass() const { return AttributeClass; }
    GDE_ActorElement GetActorElement() const { return AttributeElement; }

    bool GetCheckStage() const;
    void SetAttributeCheck(bool on);
    void AttrtibuteCheckClear() { SetAttributeCheck(false); }

    Ref<Image> ImageAttribute;
    Ref<Image> ImageCheck;
    Ref<Sprite> IconclassDefense, IconclassMelee, IconclassRange, IconclassMagic, IconclassSupport,
        IconclassMaterial;
    Ref<Sprite> IconelementFire, IconelementWater, IconelementEarth;

private:
    void ShowIcon(const Ref<Sprite>& icon, bool on);

    GDE_ActorClass AttributeClass = GDE_ActorClass::None;
    GDE_ActorElement AttributeElement = GDE_ActorElement::None;
};

// A row of such marks with a caption.
class ActorAttributeGroup : public Component {
    DESCRIBED_COMPONENT
public:
    // Ticks the first such mark that is not ticked yet.
    void SetCheckAttribute(GDE_ActorClass actorClass);
    void SetCheckAttribute(GDE_ActorElement element);
    void AllAttributeClear();
    void OnChangCombatValue();  // no ticks, and the caption

    Ref<LocalizeString> TargetText;
    Ref<AlignUI_IconText> AlignUiIconText;
    std::vector<Ref<ActorAttributeUI>> ActorAttributeClass;
    std::vector<Ref<ActorAttributeUI>> ActorAttributeElement;
};
