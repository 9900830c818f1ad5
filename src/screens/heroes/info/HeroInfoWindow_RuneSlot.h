#pragma once

#include <string>

#include "data/tables/DataRef.h"
#include "engine/world/Component.h"
#include "engine/world/Shared.h"
#include "engine/world/StaticEvent.h"

namespace engine {
class Image;
}

class LocalizeString;
class RuneItem;
class UI_RuneItem;
struct GDS_ItemRune;

// A rune for a skill: one that the player owns, or in grey one that he lacks, or the choice of none at all.
class HeroInfoWindow_RuneSlot : public Component {
    DESCRIBED_COMPONENT
public:
    // One that can be chosen was tapped.
    inline static StaticEvent<Ref<HeroInfoWindow_RuneSlot>> eventRuneindex;

    void init(const Shared<RuneItem>& rune, const DataRef<GDS_ItemRune>& script);  // one of the two is enough
    void EmptyRuneSlot();
    void InitSlot();
    void ShowRuneDesc();
    void UnEquipDesc();
    void MissingDesc();    // that the player lacks it
    void SetSelectRune();  // writes its texts anew
    void OnSelectRune();
    static std::string GetUpgradeDesc(const Shared<RuneItem>& rune);  // what it does on its level

    Shared<RuneItem> _runeItem;
    DataRef<GDS_ItemRune> _script;
    bool isUnEquip = false;
    Ref<Image> runeBg;  // marks the chosen one

private:
    void ShowName(const std::string& key);

    Ref<UI_RuneItem> runeSlot;
    Ref<Image> runeImage;  // instead of that; greyed by a GrayUI on this object
    Ref<LocalizeString> runeName, runeDesc;
};
