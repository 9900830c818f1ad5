#include "lobby/heroes/ActorAttributeUI.h"

#include "engine/space/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "engine/world/SceneObject.h"
#include "ui/Helper_UI.h"
#include "ui/localize/AlignUI.h"
#include "ui/localize/LocalizeString.h"

DESCRIBE_COMPONENT(ActorAttributeUI, Component,
                   FIELDS(ImageAttribute, ImageCheck, IconclassDefense, IconclassMelee, IconclassRange,
                          IconclassMagic, IconclassSupport, IconclassMaterial, IconelementFire,
                          IconelementWater, IconelementEarth))
DESCRIBE_COMPONENT(ActorAttributeGroup, Component,
                   FIELDS(TargetText, AlignUiIconText, ActorAttributeClass, ActorAttributeElement),
                   OPERATIONS(AllAttributeClear, OnChangCombatValue))

bool ActorAttributeUI::SetAttribute(GDE_ActorClass actorClass) {
    Clear();
    if (actorClass == GDE_ActorClass::None) return false;
    ShowIcon(GetClassSprite(actorClass), true);
    AttributeClass = actorClass;
    return true;
}

bool ActorAttributeUI::SetAttribute(GDE_ActorElement element) {
    Clear();
    if (element == GDE_ActorElement::None) return false;
    ShowIcon(GetClassSprite(element), true);
    AttributeElement = element;
    return true;
}

void ActorAttributeUI::Clear() {
    ShowIcon(nullptr, false);
    AttrtibuteCheckClear();
}

void ActorAttributeUI::ShowIcon(const Ref<Sprite>& icon, bool on) {
    if (ImageAttribute) ImageAttribute->SetSprite(icon);
    Helper_UI::SetActive(ImageAttribute, on);
}

Ref<Sprite> ActorAttributeUI::GetClassSprite(GDE_ActorClass actorClass) const {
    const Ref<Sprite> icons[] = {IconclassDefense, IconclassMelee,   IconclassRange,
                                 IconclassMagic,   IconclassSupport, IconclassMaterial};
    const auto index = static_cast<size_t>(actorClass);
    return index < std::size(icons) ? icons[index] : nullptr;
}

Ref<Sprite> ActorAttributeUI::GetClassSprite(GDE_ActorElement element) const {
    const Ref<Sprite> icons[] = {IconelementFire, IconelementWater, IconelementEarth};
    const auto index = static_cast<size_t>(element);
    return index < std::size(icons) ? icons[index] : nullptr;
}

bool ActorAttributeUI::GetCheckStage() const { return ImageCheck && ImageCheck->GetObject()->IsActiveSelf(); }

void ActorAttributeUI::SetAttributeCheck(bool on) { Helper_UI::SetActive(ImageCheck, on); }

void ActorAttributeGroup::SetCheckAttribute(GDE_ActorClass actorClass) {
    for (const Ref<ActorAttributeUI>& mark : ActorAttributeClass)
        if (mark->GetActorClass() == actorClass && !mark->GetCheckStage())
            return mark->SetAttributeCheck(true);
}

void ActorAttributeGroup::SetCheckAttribute(GDE_ActorElement element) {
    for (const Ref<ActorAttributeUI>& mark : ActorAttributeElement)
        if (mark->GetActorElement() == element && !mark->GetCheckStage())
            return mark->SetAttributeCheck(true);
}

void ActorAttributeGroup::AllAttributeClear() {
    for (const Ref<ActorAttributeUI>& mark : ActorAttributeClass) mark->AttrtibuteCheckClear();
    for (const Ref<ActorAttributeUI>& mark : ActorAttributeElement) mark->AttrtibuteCheckClear();
}

void ActorAttributeGroup::OnChangCombatValue() {
    AllAttributeClear();
    if (!AlignUiIconText || !TargetText) return;
    TargetText->RefreshFont();
    TargetText->SetLocaleKey("ui_explore_req_condition_classelement");
    const Ref<Text> caption = TargetText->localizeTarget;
    const float width = caption->GetPreferredWidth();
    caption->GetRect().SetSizeDelta({width, caption->GetPreferredHeight(width)});
    AlignUiIconText->AlignTextIcon(width + 40, 0);
}
