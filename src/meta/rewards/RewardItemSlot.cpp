#include "meta/rewards/RewardItemSlot.h"

#include "assets/IconCacheMgr.h"
#include "data/GameDB.h"
#include "data/ProgramItemScript.h"
#include "data/tables/ActorTables.h"
#include "engine/space/Sprite.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "meta/rewards/RewardProcessor.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/widgets/SpriteLists.h"

DESCRIBE_COMPONENT(RewardItemSlot, Component, FIELDS(icon, amountText, priceSpriteList))
DESCRIBE_COMPONENT(RewardItemSlotGroup, Component, FIELDS(RewardItemSlots))

void RewardItemSlot::SetRewarditem(GDE_RewardType type, int32_t value, int32_t count) {
    const auto show = [this](const Ref<Sprite>& sprite, const std::string& text) {
        Helper_UI::SetSprite(icon, sprite);
        Helper_UI::SetText(amountText, text);
    };
    const Ref<IconCacheMgr> icons = IconCacheMgr::Instance();
    const GDE_PriceType price = RewardProcessor::GetPriceType(type);
    ClearReward();
    GetObject()->SetActive(true);
    if (price == GDE_PriceType::Gold || price == GDE_PriceType::Gem) {
        show(priceSpriteList ? priceSpriteList->GetSprite(ToInt(price)) : nullptr,
             FormatInteger(value, "N0"));
    } else if (type == GDE_RewardType::ItemEquip) {
        if (const DataRef<ProgramItemScript> item = GameDB::Instance()->FindItem(value))
            show(icons->Load(AssetBundleType::UI_Icon_Item, item->IconPath), std::to_string(count));
    } else if (type == GDE_RewardType::Actor) {
        if (const DataRef<GDS_Actor> hero = GameDB::Instance()->FindActor(value))
            show(icons->Load(AssetBundleType::UI_Icon_Actor, hero->IconPath), Localized(hero->InName));
    }
}

void RewardItemSlot::ClearReward() {
    Helper_UI::SetSprite(icon, nullptr);
    Helper_UI::Write(amountText, "");
    GetObject()->SetActive(false);
}

void RewardItemSlotGroup::SetRewarditem(GDE_RewardType type, int32_t index, int32_t value, int32_t count) {
    if (index >= 0 && index < std::ssize(RewardItemSlots))
        RewardItemSlots[static_cast<size_t>(index)]->SetRewarditem(type, value, count);
}

void RewardItemSlotGroup::ClearReward() {
    for (const Ref<RewardItemSlot>& slot : RewardItemSlots) slot->ClearReward();
}
