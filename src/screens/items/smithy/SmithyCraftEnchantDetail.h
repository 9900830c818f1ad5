#pragma once

#include <optional>
#include <vector>

#include "core/Game.h"
#include "data/tables/DataRef.h"
#include "engine/world/Component.h"

namespace engine {
class Button;
class Image;
class Sprite;
class Text;
}  // namespace engine

class EquipItem;
class ItemAbilitySlotUI;
class LocalizeString;
class SmithyCraftEnchantInfo;
class SmithyCraftEnchantInven;
class SmithyCraftEquipMaterial;
class StandardItemSlot;
struct GDS_ItemEnchant;
struct ReplyOutcome;

// Enchants one piece in two steps: the player chooses an ability and pays, then picks one of those that the server
// offers in its place. An offer that is left is lost, and the piece keeps what it had. A piece that was enchanted
// before is bound to the same ability.
class SmithyCraftEnchantDetail : public Component {
    DESCRIBED_COMPONENT
public:
    // Shows nothing without an item.
    void SetDetailEnchant(Shared<EquipItem> item, Ref<SmithyCraftEnchantInven> inven);
    void CloseDetatil();

    void OnSelectAbility(const Ref<ItemAbilitySlotUI>& slot, int32_t enchatType);
    void OnEnchantStart();
    void OnConfirmSelectAbility(const Ref<ItemAbilitySlotUI>& slot, int32_t enchantIndex);
    void OnEnchantFinish();

    void OnOpenEnchantInfo();
    void infoClose();

private:
    enum class Step { Choose, Pay, Pick, Keep };
    struct Pick {
        uint64_t serial;
        int32_t index;
    };

    void OnEscapeProcess();
    void SetItemInfo();
    void ShowAbilities();
    void ShowPrice();
    void ShowView(bool isOffer);
    void ShowButton(const char* key, const Callback<void()>& tap, bool isAble);
    bool isAbleEnchant() const;
    bool isStartSelect() const { return _step == Step::Pay; }    // an ability is chosen
    bool isFinishSelect() const { return _step == Step::Keep; }  // one of the offer is picked
    bool Shows(uint64_t serial) const;

    void RecvPacketEnchantStart(uint64_t serial, const ReplyOutcome& reply);
    void SetSelectAbilList();
    Routine OnFinishEnchat();
    void SendPick();
    void RecvPacketEnchantFinish(uint64_t serial, const ReplyOutcome& reply);

    Ref<StandardItemSlot> _itemSlot;
    Ref<Text> itemNmae, itemGrade, itemLv;
    Ref<ItemAbilitySlotUI> _primarySlot;
    std::vector<Ref<ItemAbilitySlotUI>> _AbilityList;
    std::vector<Ref<ItemAbilitySlotUI>> _selectAbilityList;  // the offer
    std::vector<Ref<SmithyCraftEquipMaterial>> _materialList;
    Ref<Text> costText;
    Ref<Button> enchantBtn;
    Ref<Image> buttonImg;
    Ref<Sprite> ableSprite, disableSprite;
    Ref<LocalizeString> enchantBtnText;
    Ref<SceneObject> enchantStartObj, enchantFinishObj;  // the price; the offer
    Ref<SceneObject> enchantSelectAnim, enchantStartAnim, enchantFnishAnim;
    Ref<SmithyCraftEnchantInfo> _infoWindow;

    Ref<SmithyCraftEnchantInven> _inven;
    Shared<EquipItem> _item;
    DataRef<GDS_ItemEnchant> _script;
    int32_t cost = 0;
    bool isEnoughtMaterial = false;
    int32_t _enchantType = 0;            // 1: the primary ability; 2 to 4: the random ones
    int32_t _curSelectEnchantIndex = 0;  // in the offer, from 1
    Step _step = Step::Choose;
    std::optional<Pick> _confirmed;  // while the animation plays; the panel may show another piece by then
};
