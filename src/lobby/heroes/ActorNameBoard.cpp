#include "lobby/heroes/ActorNameBoard.h"

#include "data/tables/ActorTables.h"
#include "engine/ui/Text.h"
#include "engine/world/SceneObject.h"
#include "engine/world/Transform.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "screens/heroes/widgets/ActorClassUI.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/localize/AlignUI.h"
#include "ui/localize/LocalizeString.h"

DESCRIBE_COMPONENT(ActorNameBoard, Component, FIELDS(levelNameText, classUI, abilityText, posZ))

void ActorNameBoard::InitLocalInfo(const Ref<SceneObject>& parent, float scale, float height) {
    GetObject()->SetParent(parent, false);
    GetTransform().SetLocalScale(Vector3::one * scale);
    GetTransform().SetLocalPosition({0, height, posZ});
    GetTransform().SetLocalRotation(Quaternion::identity);
}

void ActorNameBoard::InitData(const DataRef<GDS_Actor>& row, int32_t, uint64_t, int32_t,
                              uint64_t heroSerial) {
    if (levelNameText) {
        levelNameText->SetText(Localized(row->InName));
        if (const auto align = GetComponent<AlignUI_IconText>())
            align->AlignIconText(levelNameText->GetPreferredWidth());
    }
    _hero = ActorDataMgr::Instance()->FindActor(heroSerial);
    _shownStyle = GDE_SkillTalentType::None;
    Helper_UI::SetActive(abilityText, false);
}

// He may learn another style while he stands there.
void ActorNameBoard::OnUpdate() {
    if (!classUI || !_hero || _hero->talent_type == _shownStyle) return;
    _shownStyle = _hero->talent_type;
    classUI->SetClassImage(_hero->actorClass(), _shownStyle, true);
}

void ActorNameBoard::SetAbility(GDE_AbilityType, float) {
    if (!abilityText) return;
    Helper_UI::SetActive(abilityText, true);
    abilityText->RefreshFont();
    abilityText->SetCustomText({});
}
