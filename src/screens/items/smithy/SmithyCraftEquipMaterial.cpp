#include "screens/items/smithy/SmithyCraftEquipMaterial.h"

#include "data/GameDB.h"
#include "engine/Time.h"
#include "engine/math/Math.h"
#include "engine/ui/Image.h"
#include "roster/display/StandardItemSlot.h"
#include "screens/items/smithy/Helper_Smithy.h"
#include "ui/Helper_UI.h"
#include "ui/localize/LocalizeString.h"

DESCRIBE_COMPONENT(SmithyCraftEquipMaterial, Component, FIELDS(itemSlot, _itemCount, userCount, _fillImg))

static constexpr float evenFill = 0.5f;

void SmithyCraftEquipMaterial::SetMaterialItem(int32_t itemid, int32_t needCount) {
    if (!GameDB::Instance()->FindMaterialItem(itemid)) return;
    _materialID = itemid;
    GetObject()->SetActive(true);
    UpdateNeedCount(needCount);
    if (itemSlot) itemSlot->InitRewardItem(GDE_RewardType::Material, itemid, 0, _userCount, 0);
}

void SmithyCraftEquipMaterial::UpdateNeedCount(int32_t _count) {
    _userCount = Helper_Smithy::Held(GDE_RewardType::Material, _materialID);
    Helper_UI::Write(userCount, std::to_string(_userCount));
    Helper_Smithy::ShowNeed(_itemCount, _count, _userCount < _count);
}

void SmithyCraftEquipMaterial::SetFillGauge(int32_t value) {
    if (!_fillImg) return;
    const int32_t add = GameDB::CraftAddPercent, remove = GameDB::CraftRemovePercent;
    const std::pair<int32_t, float> marks[] = {{GameDB::CraftMaxAddPercent, 1.0f},
                                               {add - remove, 0.875f},
                                               {add, 0.75f},
                                               {-remove, 0.625f},
                                               {0, evenFill},
                                               {remove, 0.375f},
                                               {GameDB::CraftMaxRemovePercent, 0.25f}};
    for (const auto& [percent, fill] : marks) {
        if (percent != value) continue;
        _motion.Stop();
        return StartRoutine(_motion, MoveGauge(fill));
    }
}

Routine SmithyCraftEquipMaterial::MoveGauge(float goal) {
    const float start = _fillImg->GetFill();
    const bool moves = Time::GetScale() > 0;
    for (float factor = 0; moves && factor < 1;) {
        factor += 2 * Time::UnscaledDeltaTime();
        _fillImg->SetFill(Math::Lerp(start, goal, factor));
        co_await NextFrame();
    }
}

void SmithyCraftEquipMaterial::Release() {
    _motion.Stop();
    if (_fillImg) _fillImg->SetFill(evenFill);
}
