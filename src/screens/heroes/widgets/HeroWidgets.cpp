#include "screens/heroes/widgets/HeroWidgets.h"

#include "data/tables/ActorTables.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "roster/heroes/ActorDataList.h"
#include "screens/heroes/widgets/ActorGradeUI.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/widgets/ElementUI.h"
#include "ui/widgets/UIAssetIcon.h"

DESCRIBE_COMPONENT(GradeMinMax, Component,
                   FIELDS(titleText, minGrade, waveText, maxGrade, titleLocalKey, starIconWidth, interval))
DESCRIBE_COMPONENT(ScrollAlignUI, Component, FIELDS(actorScrollRect),
                   OPERATIONS(Init, OnAlignLevel, OnAlignCombatPower))
DESCRIBE_COMPONENT(EquipSlotUI, Component, FIELDS(element, gradeUI, txt_enhance_Lv, SelectImage),
                   OPERATIONS(OnClickSlot))
DESCRIBE_COMPONENT(PromoteConsumeActorSlot, Component, FIELDS(img_actor, txt_itemCount))

static Ref<RectTransform> RectOf(const Ref<Component>& part) {
    return part ? part->GetComponent<RectTransform>() : nullptr;
}

// ---- GradeMinMax ----

void GradeMinMax::Init(int32_t min_grade, int32_t max_grade) {
    float x = 0;
    const auto place = [&](const Ref<RectTransform>& rect, float width, float scale) {
        SetSize(width, rect);
        SetPosition(x, rect);
        x += width * scale + interval;
    };
    if (const Ref<RectTransform> rect = RectOf(titleText)) {
        titleText->SetText(Localized(titleLocalKey));
        x = rect->GetAnchoredPosition().x;
        place(rect, titleText->GetPreferredWidth(), 1);
    }
    if (const Ref<RectTransform> rect = RectOf(minGrade))
        place(rect, static_cast<float>(min_grade) * starIconWidth, rect->GetLocalScale().x);
    if (waveText) place(RectOf(waveText), waveText->GetPreferredWidth(), 1);
    place(RectOf(maxGrade), static_cast<float>(max_grade) * starIconWidth, 1);
}

void GradeMinMax::SetSize(float width, const Ref<RectTransform>& rect) {
    if (rect) rect->SetWidth(width);
}

void GradeMinMax::SetPosition(float x, const Ref<RectTransform>& rect) {
    if (rect) rect->SetAnchoredPosition({x, rect->GetAnchoredPosition().y});
}

// ---- ScrollAlignUI ----

void ScrollAlignUI::Init() {
    _scrollRectTranform = RectOf(actorScrollRect);
    if (!_scrollRectTranform) return;
    actorScrollContent = actorScrollRect->GetObject()->GetComponentInChildren<ScrollContent<>>(true);
    _scrollDefaultWidth = _scrollRectTranform->GetWidth();
    _scrollDefaultPosX = _scrollRectTranform->GetLocalPosition().x;
}

void ScrollAlignUI::OnAlignUISize(bool open, float width) {
    if (!_scrollRectTranform) return;
    const float room = open ? width : 0;
    Vector3 position = _scrollRectTranform->GetLocalPosition();
    position.x = _scrollDefaultPosX + room;
    _scrollRectTranform->SetLocalPosition(position);
    _scrollRectTranform->SetWidth(_scrollDefaultWidth - room);
}

void ScrollAlignUI::OnAlignLevel(bool reverse) {
    levelSort = reverse;
    Align(ActorDataAlignType::Level);
}

void ScrollAlignUI::OnAlignCombatPower(bool reverse) {
    combatSort = reverse;
    Align(ActorDataAlignType::Combat);
}

void ScrollAlignUI::Align(ActorDataAlignType order) {
    if (_actorDataList) _actorDataList->SetCurAlignType(order);
    if (actorScrollContent) actorScrollContent->TryListUpdate();
}

// ---- EquipSlotUI ----

void EquipSlotUI::SetElement(GDE_ActorElement type) {
    Helper_UI::SetActive(element, true);
    if (element) element->SetElement(type);
}

void EquipSlotUI::SetEnhanceLevel(int32_t level) {
    Helper_UI::SetText(txt_enhance_Lv, std::to_string(level));
}

void EquipSlotUI::Unequip() {
    Helper_UI::SetActive(element, false);
    Helper_UI::SetActive(txt_enhance_Lv, false);
    Helper_UI::SetActive(gradeUI, false);
}

void EquipSlotUI::SetClickImage(bool isOk) { Helper_UI::SetActive(SelectImage, isOk); }

// ---- PromoteConsumeActorSlot ----

void PromoteConsumeActorSlot::InitSlot(const DataRef<GDS_Actor>& definition) {
    consume_script = definition;
    if (!definition) return Clear();
    Helper_UI::Load_UIAssetIcon(img_actor, definition->IconPath);
    Helper_UI::SetActive(img_actor, true);
}

void PromoteConsumeActorSlot::Clear() {
    Helper_UI::SetActive(img_actor, false);
    Helper_UI::Unload_UIAssetIcon(img_actor);
    consume_actor_data = nullptr;
    SetCount(0);
}

void PromoteConsumeActorSlot::SetConsumeActorData(const Shared<ActorData>& hero) {
    consume_actor_data = hero;
    if (const Ref<Image> image =
            img_actor ? img_actor->GetObject()->GetComponentInChildren<Image>(true) : nullptr)
        image->SetColor(hero ? Color::white : Color{0.5f, 0.5f, 0.5f, 1});
}

void PromoteConsumeActorSlot::SetCount(int32_t count) { Helper_UI::WriteGoods(txt_itemCount, count); }
