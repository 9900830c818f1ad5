#pragma once

#include "lobby/bar/LobbyUI_Tooltip.h"

namespace engine {
class Text;
}

// How much of a currency or a material the player has. Each shows its value when it comes up, and follows it.

class LobbyUI_Counter : public LobbyUI_Tooltip {
    DESCRIBED_COMPONENT
public:
    Ref<Text> valueText;

protected:
    using Show = Callback<void(int32_t)>;

    // Both show the value at once, and after every change until the widget is disabled.
    void Follow(GDE_PriceType currency, const Show& show);
    void Follow(GDE_ItemMaterialType material, const Show& show);
    void WriteWhole(int32_t value);  // "1,234,567"
    void WriteGoods(int32_t value);  // "1,234K"
};

class LobbyUI_Diamond : public LobbyUI_Counter {
    DESCRIBED_COMPONENT
public:
    void SetDiamond(int32_t value) { WriteWhole(value); }

protected:
    void OnEnable() override {
        Follow(GDE_PriceType::Gem, Bind<&LobbyUI_Diamond::notifyChangedDiamond>(this));
    }
    void notifyChangedDiamond(int32_t value) { SetDiamond(value); }
};

class LobbyUI_GoldCoin : public LobbyUI_Counter {
    DESCRIBED_COMPONENT
public:
    void SetGoldCoin(int32_t value) { WriteWhole(value); }

protected:
    void OnEnable() override {
        Follow(GDE_PriceType::Gold, Bind<&LobbyUI_GoldCoin::notifyChangedGoldCoin>(this));
    }
    void notifyChangedGoldCoin(int32_t value) { SetGoldCoin(value); }
};

class LobbyUI_MissionToken : public LobbyUI_Counter {
    DESCRIBED_COMPONENT
protected:
    void OnEnable() override {
        Follow(GDE_PriceType::MissionToken, Bind<&LobbyUI_MissionToken::WriteWhole>(this));
    }
};

// Follows nothing: it shows what it is given.
class LobbyUI_GoldBar : public LobbyUI_Counter {
    DESCRIBED_COMPONENT
public:
    void SetGoldBar(int32_t value) { WriteGoods(value); }
    void UpdateGoldBar() {}
};

// Honour and valour are counted in gold.
class LobbyUI_Honor : public LobbyUI_Counter {
    DESCRIBED_COMPONENT
public:
    void SetHonor(int32_t value) { WriteGoods(value); }

protected:
    void OnEnable() override { Follow(GDE_PriceType::Gold, Bind<&LobbyUI_Honor::notifyChangedHonor>(this)); }
    void notifyChangedHonor(int32_t value) { SetHonor(value); }
};

class LobbyUI_ValorPoint : public LobbyUI_Counter {
    DESCRIBED_COMPONENT
public:
    void SetValorPoint(int32_t value);

    Ref<Text> valorPointText;

protected:
    void OnEnable() override {
        Follow(GDE_PriceType::Gold, Bind<&LobbyUI_ValorPoint::notifyChangedValorPoint>(this));
    }
    void notifyChangedValorPoint(int32_t value) { SetValorPoint(value); }
};

// Tickets for the tower.
class LobbyUI_NoxTower : public LobbyUI_Counter {
    DESCRIBED_COMPONENT
public:
    void SetValue(int32_t value) { WriteGoods(value); }

protected:
    void OnEnable() override {
        Follow(GDE_ItemMaterialType::TicketTower, Bind<&LobbyUI_NoxTower::notifyChange>(this));
    }
    void notifyChange(int32_t value) { SetValue(value); }
};

class LobbyUI_ResetTalent : public LobbyUI_Counter {
    DESCRIBED_COMPONENT
public:
    void SetResetTalent(int32_t value) { WriteGoods(value); }

protected:
    void OnEnable() override {
        Follow(GDE_ItemMaterialType::ResetTalent, Bind<&LobbyUI_ResetTalent::notifyChangedResetTalent>(this));
    }
    void notifyChangedResetTalent(int32_t value) { SetResetTalent(value); }
};

class LobbyUI_SkillBook : public LobbyUI_Counter {
    DESCRIBED_COMPONENT
public:
    void SetValue(int32_t value) { WriteGoods(value); }

protected:
    void OnEnable() override {
        Follow(GDE_ItemMaterialType::TalentPoint, Bind<&LobbyUI_SkillBook::notifyChange>(this));
    }
    void notifyChange(int32_t value) { SetValue(value); }
};

// The recipes for what the smithy makes at the account's level.
class LobbyUI_Recipe : public LobbyUI_Counter {
    DESCRIBED_COMPONENT
public:
    void UpdateRecipe();
    void SetRecipe(int32_t value) { WriteWhole(value); }

protected:
    void OnEnable() override;
    void notifyChangedRecipe(int32_t) { UpdateRecipe(); }
};
