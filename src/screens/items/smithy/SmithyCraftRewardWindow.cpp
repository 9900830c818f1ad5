#include "screens/items/smithy/SmithyCraftRewardWindow.h"

#include "core/managers/GameMgr.h"
#include "data/GameDB.h"
#include "data/ProgramItemScript.h"
#include "data/tables/RewardTables.h"
#include "engine/text/Format.h"
#include "roster/display/StandardItemSlot.h"
#include "ui/Helper_UI.h"
#include "ui/localize/LocalizeString.h"

DESCRIBE_COMPONENT(SmithyCraftRewardItems, Component,
                   FIELDS(gradeType, parentTr, tempSlot, _percent, _gradetype))
DESCRIBE_COMPONENT(SmithyCraftRewardWindow, Component, FIELDS(title, _items), OPERATIONS(CloseWindow))

void SmithyCraftRewardItems::InitItemList(const DataRows<GDS_RewardList>& rows, float sum, float totalProb) {
    Release();
    GetObject()->SetActive(!rows.empty());
    for (const DataRef<GDS_RewardList>& row : rows) {
        const Ref<StandardItemSlot> icon =
            Helper_UI::ShowCopy<StandardItemSlot>(tempSlot->GetObject(), parentTr);
        icon->InitRewardItem(GDE_RewardType::ItemEquip, row->Reward, 0, 0, 0);
        icon->SetRandomLevel(row->ItemLevelRangePlus, row->ItemLevelRangeMinus);
        slotObj.push_back(icon->GetObject());
    }
    Helper_UI::Write(_percent, FormatText("{0:N2}%", totalProb == 0 ? 0 : sum / totalProb * 100));
    const std::string grade = EnumText(gradeType);
    Helper_UI::Write(_gradetype,
                     LocalizeMgr::Instance()->GetItemColorLocalizeStr("ui_itemgrade_" + grade, grade));
}

void SmithyCraftRewardItems::Release() {
    for (const Ref<SceneObject>& icon : std::exchange(slotObj, {})) DestroyNow(icon);
}

void SmithyCraftRewardWindow::InitRewardWindow(const DataRows<GDS_RewardList>& rewardItems,
                                               const std::string& name) {
    int32_t total = 0;
    for (const Ref<SmithyCraftRewardItems>& grade : _items)
        total += GetTotalDropProb(grade->gradeType, rewardItems);
    for (const Ref<SmithyCraftRewardItems>& grade : _items)
        grade->InitItemList(GetItemGradeList(grade->gradeType, rewardItems),
                            static_cast<float>(GetTotalDropProb(grade->gradeType, rewardItems)),
                            static_cast<float>(total));
    Helper_UI::SetKey(title, name);
}

DataRows<GDS_RewardList> SmithyCraftRewardWindow::GetItemGradeList(
    GDE_ItemGradeType type, const DataRows<GDS_RewardList>& rewardItems) {
    DataRows<GDS_RewardList> rows;
    for (const DataRef<GDS_RewardList>& row : rewardItems) {
        if (row->RewardType != GDE_RewardType::ItemEquip) continue;
        const DataRef<ProgramItemScript> piece = GameDB::Instance()->FindItem(row->Reward);
        if (piece && piece->ItemGradeType == type) rows.push_back(row);
    }
    return rows;
}

int32_t SmithyCraftRewardWindow::GetTotalDropProb(GDE_ItemGradeType type,
                                                  const DataRows<GDS_RewardList>& rewardItems) {
    int32_t sum = 0;
    for (const DataRef<GDS_RewardList>& row : GetItemGradeList(type, rewardItems)) sum += row->DropProb;
    return sum;
}

void SmithyCraftRewardWindow::OpenWindow() {
    GetObject()->SetActive(true);
    GameMgr::PushEscapeFunc(Bind<&SmithyCraftRewardWindow::CloseWindow>(this));
}

void SmithyCraftRewardWindow::CloseWindow() {
    for (const Ref<SmithyCraftRewardItems>& grade : _items) grade->Release();
    GetObject()->SetActive(false);
    GameMgr::PopEscapeFunc(Bind<&SmithyCraftRewardWindow::CloseWindow>(this));
}
