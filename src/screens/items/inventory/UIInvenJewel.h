#pragma once

#include <vector>

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Component.h"

class CUIJewelSlot;
class EquipItem;
class EquipJewelPopUp;
class JewelItem;
class UIItemDetail;
struct ReplyOutcome;

// The player's jewels by colour, to choose one for a socket. A detail panel opens it, and puts closeJewelInven
// on the back key before. Scenes place the template "JewelInven".
class UIInvenJewel : public Component {
    DESCRIBED_COMPONENT
public:
    using Rows = std::vector<Ref<CUIJewelSlot>>;

    void Init(Shared<EquipItem> parent, Ref<UIItemDetail> parentUI, int32_t slotidx);  // and shows it
    void Release();
    void RefreshJewelInfo();
    void CloseJewelPopUp();  // with the list, and the panels of the hero's tab
    void closeJewelInven();

    void OnClickJewelTab(Ref<CUIJewelSlot> tab);
    void OnProcessJewelTab(GDE_ItemJewelType type);
    void RefreshTab();
    Rows* GetTablJewelList(GDE_ItemJewelType type);  // null for what is no colour

    void OnEquipJwel(Shared<JewelItem> item);
    void OnOpenSmithyJewelTab();

    Ref<EquipJewelPopUp> equipjewelPopUp;

protected:
    void OnEnable() override;
    void OnDisable() override { closeJewelInven(); }

private:
    static constexpr GDE_ItemJewelType _defaultTapType = GDE_ItemJewelType::Ruby;

    void JewelTabActive(const Rows* activeList, GDE_ItemJewelType type);
    void RecvPacket(const ReplyOutcome& reply);

    Rows _jewelTabList;  // in the order of the colours
    Ref<CUIJewelSlot> tempSlot;
    Ref<SceneObject> _empty;

    Ref<UIItemDetail> _parentUI;
    Rows _allJewelList;  // the best first
    Rows _rubyList;
    Rows _EmeraldList;
    Rows _sapphireList;
    Rows _topazList;
    Shared<EquipItem> _parentItem;
    int32_t _jewelSlotidx = 0;
    GDE_ItemJewelType _currentTapType = _defaultTapType;  // stays from one opening to the next
};
