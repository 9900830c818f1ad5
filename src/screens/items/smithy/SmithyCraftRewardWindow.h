#pragma once

#include <string>
#include <vector>

#include "core/Game.h"
#include "data/tables/DataRef.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Component.h"

class LocalizeString;
class StandardItemSlot;
struct GDS_RewardList;

// One grade in the odds window: its chance and its pieces. It hides while a recipe yields none of them.
class SmithyCraftRewardItems : public Component {
    DESCRIBED_COMPONENT
public:
    // The rows are those of its grade.
    void InitItemList(const DataRows<GDS_RewardList>& rows, float sum, float totalProb);
    void Release();

    GDE_ItemGradeType gradeType{};

private:
    Ref<SceneObject> parentTr;
    Ref<StandardItemSlot> tempSlot;
    Ref<LocalizeString> _percent;
    Ref<LocalizeString> _gradetype;

    std::vector<Ref<SceneObject>> slotObj;
};

// What a recipe can yield, and how likely each grade is. The craft panel fills and opens it.
class SmithyCraftRewardWindow : public Component {
    DESCRIBED_COMPONENT
public:
    // `name` is a text key.
    void InitRewardWindow(const DataRows<GDS_RewardList>& rewardItems, const std::string& name);
    void OpenWindow();
    void CloseWindow();

private:
    static DataRows<GDS_RewardList> GetItemGradeList(GDE_ItemGradeType type,
                                                     const DataRows<GDS_RewardList>& rewardItems);
    static int32_t GetTotalDropProb(GDE_ItemGradeType type, const DataRows<GDS_RewardList>& rewardItems);

    Ref<LocalizeString> title;
    std::vector<Ref<SmithyCraftRewardItems>> _items;
};
