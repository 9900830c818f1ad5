#pragma once

#include <string>

#include "data/tables/DataRef.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Callback.h"
#include "engine/world/Component.h"
#include "engine/world/Shared.h"
#include "roster/heroes/ActorListTypes.h"
#include "ui/lists/ScrollContent.h"

namespace engine {
class Image;
class ScrollView;
class Text;
}  // namespace engine

class ActorData;
class ActorDataList;
class ActorGradeUI;
class ElementUI;
class UIAssetIcon;
struct GDS_Actor;

// Widgets that scenes place and wire by themselves.

// A range of grades in one line: title, stars, "~", stars. The stars are only sized, so their picture tiles.
class GradeMinMax : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(int32_t min_grade, int32_t max_grade);
    static void SetSize(float width, const Ref<RectTransform>& rect);
    static void SetPosition(float x, const Ref<RectTransform>& rect);

    Ref<Text> titleText;
    Ref<ActorGradeUI> minGrade;
    Ref<Text> waveText;
    Ref<ActorGradeUI> maxGrade;
    std::string titleLocalKey;
    float starIconWidth = 66;
    float interval = 5;
};

// The sort buttons of a list of heroes, which makes room when a panel opens on its left.
class ScrollAlignUI : public Component {
    DESCRIBED_COMPONENT
public:
    void Init();
    void SetActorDataList(const Shared<ActorDataList>& list) { _actorDataList = list; }
    void OnAlignUISize(bool open, float width);
    void OnAlignLevel(bool reverse);
    void OnAlignCombatPower(bool reverse);

    Ref<ScrollView> actorScrollRect;
    Ref<ScrollContent<>> actorScrollContent;
    bool levelSort = false;  // the direction that was chosen last
    bool combatSort = false;

private:
    void Align(ActorDataAlignType order);

    Ref<RectTransform> _scrollRectTranform;
    float _scrollDefaultWidth = 0;
    float _scrollDefaultPosX = 0;
    Shared<ActorDataList> _actorDataList;
};

class EquipSlotUI : public Component {
    DESCRIBED_COMPONENT
public:
    void SetElement(GDE_ActorElement type);
    void SetEnhanceLevel(int32_t level);
    void Unequip();
    void SetClickSlotEventFunc(const Callback<void(Ref<EquipSlotUI>)>& callback) {
        _notifyClickSlot = callback;
    }
    void OnClickSlot() { _notifyClickSlot(Ref<EquipSlotUI>(this)); }
    void SetClickImage(bool isOk);

    Ref<ElementUI> element;
    Ref<ActorGradeUI> gradeUI;
    Ref<Text> txt_enhance_Lv;
    Ref<Image> SelectImage;

private:
    Callback<void(Ref<EquipSlotUI>)> _notifyClickSlot;
};

// A hero that a promotion would use up; grey until the player has one.
class PromoteConsumeActorSlot : public Component {
    DESCRIBED_COMPONENT
public:
    void InitSlot(const DataRef<GDS_Actor>& definition);
    void Clear();
    void SetConsumeActorData(const Shared<ActorData>& hero);
    bool IsActivatedSlot() const { return consume_actor_data != nullptr; }
    void SetCount(int32_t count);

    Ref<UIAssetIcon> img_actor;
    Ref<Text> txt_itemCount;
    DataRef<GDS_Actor> consume_script;
    Shared<ActorData> consume_actor_data;
};
