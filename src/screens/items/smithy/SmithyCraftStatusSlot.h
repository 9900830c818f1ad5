#pragma once

#include "screens/items/smithy/SmithyCraftSlot.h"

class SmithyCarftInstant;
class SmithyCraftEquipSlot;
class SmithyCraftUnLockSlot;
struct ReplyOutcome;

// One place of the crafting queue: empty, at work, finished, or still to be bought. The queue makes it, and makes
// it anew whenever the tab opens.
class SmithyCraftStatusSlot : public SmithyCraftSlot {
    DESCRIBED_COMPONENT
public:
    CraftState GetState() const { return _state; }
    void SetState(CraftState state) { _state = state; }  // shows with the next UpdateCraftState
    void SetCraftStatusInfo(const DataRef<GDS_ItemCraft>& script);
    void UpdateCraftState();

    // ---- What a tap does, by the state ----

    void OnCraftButton();
    void OnOpenInstant();
    void OnOpenUnlockSlot();
    void OnRequestComplete();

    // ---- The answers of its dialogs ----

    void OnRequestInstantComplete();
    void OnUnLockSlotButton();

    uint8_t _craftslot = 0;  // from 1

protected:
    void OnUpdate() override;

private:
    void ShowLook(const Ref<Sprite>& state, const Ref<Sprite>& ground, const Ref<Sprite>& button,
                  const char* buttonKey, void (SmithyCraftStatusSlot::*tap)());
    void UpdateRemainTime();
    bool IsAble_isMaxInventory();  // there is room; otherwise it offers to make some
    void OnAnswerExpand(bool yes);
    void OnAnswerGotoInventory(bool yes);
    void SendFinish(bool isInstant);
    void RecvPacketFinish(const ReplyOutcome& reply);
    void RecvCraftSlotUnlock(const ReplyOutcome& reply);

    Ref<SmithyCraftEquipSlot> craftEquipSlot;
    Ref<SmithyCraftUnLockSlot> _unLockConfirm;
    Ref<SmithyCarftInstant> _instantConfirm;
    Ref<Image> stateImage;
    Ref<Sprite> emptySprite, craftingSprite, lockSprite, completeSprite;
    Ref<Image> stateBgImage;
    Ref<Sprite> waitBgSprite, craftingBgSprite, lockBgSprite;
    Ref<Image> btnImage;
    Ref<Sprite> emptyBtbSprite, craftingBtnSprite, lockBtnSprite, completBtnSprite;
    Ref<Image> costImg;
    Ref<LocalizeString> _txtCost;
    Ref<LocalizeString> _txtBtnState;
    Ref<LocalizeString> _txtSlotState;

    CraftState _state = CraftState::None;
    bool isAbleCraft = true;  // not while it counts down
    int32_t _finishtime = 0;
};
