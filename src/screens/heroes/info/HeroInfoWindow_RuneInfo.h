#pragma once

#include <string>
#include <vector>

#include "data/tables/DataRef.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Component.h"
#include "engine/world/Shared.h"

namespace engine {
class Image;
class Sprite;
class Text;
}  // namespace engine

class ActorData;
class HeroInfoWindow;
class HeroInfoWindow_RuneSlot;
class HeroInfoWindow_SkillSlot;
class LocalizeString;
class RuneItem;
struct GDS_ItemRune;
struct ProgramSkillScript;
struct ReplyOutcome;

// A skill of the hero's deck with its upgrades and its runes, of which the player picks one and applies it. Two
// more views open from it: the choice of another ultimate, in its place, and a box of explanations above it. It lies
// in the popup host of the hero's window.
class HeroInfoWindow_RuneInfo : public Component {
    DESCRIBED_COMPONENT
public:
    using SkillSlots = std::vector<Ref<HeroInfoWindow_SkillSlot>>;

    // `slotNum` is the place in the deck, from 0.
    void init(const Shared<ActorData>& actordata, int32_t skillId, const SkillSlots& slotList,
              GDE_SkillType skillType, int32_t slotNum, bool isDefault);
    void Refresh();
    void CloseInfo();    // empties it
    void closeWindow();  // with its other views and the host

    void OnSelectRune(Ref<HeroInfoWindow_RuneSlot> slot) { SetSelectRune(slot); }
    void SetSelectRune(const Ref<HeroInfoWindow_RuneSlot>& slot);
    void OnRuneEquip();
    uint64_t CheckEquipRune() const;  // the serial of the worn one; 0 for none

    void OnSkillChange();
    void CloseSkillChange();
    void OnOpenUpgradeSkillinfo();
    void OnOpenRuneInfo();
    void ClearInfoWindow();

    void InitEquipRune() {}
    void OnRuneChange() {}
    void ClearRuneSlot() {}

protected:
    void OnEnable() override;

private:
    void ShowUpgrades();
    void ShowSkill();
    void ShowRunes();
    void PickWornRune();
    Shared<RuneItem> BestCopyOf(const DataRef<GDS_ItemRune>& design) const;
    void EndSkillChange();
    void ShowInfoBox(const Ref<SceneObject>& group, const std::string& title);
    void RecvPacket(const ReplyOutcome& reply);

    Shared<ActorData> _actorData;
    int32_t _skillid = 0;
    DataRef<ProgramSkillScript> _script;
    GDE_SkillType _curSkillType{};
    int32_t _slotIdx = 0;      // from 1; 4 is the ultimate's
    uint64_t _runeidx = 0;     // picked
    uint64_t _preRuneidx = 0;  // worn
    Ref<HeroInfoWindow_RuneSlot> _selectSlot;
    bool isInit = false;
    SkillSlots activeSlotList, ultimateSlotList;
    SkillSlots upgradeSkillSlotList, upgradeinfoList;
    std::vector<Ref<HeroInfoWindow_RuneSlot>> runeSlotList, runeinfoList;

    Ref<HeroInfoWindow> targetWindow;
    Ref<HeroInfoWindow_SkillSlot> curskillSlot;
    Ref<HeroInfoWindow_RuneSlot> _UnEquipRune;
    Ref<Text> skillResource, coolTime, _infoTitle;
    Ref<LocalizeString> _txtTitle;
    Ref<Image> btnImg, applyImg;
    Ref<Sprite> selectSprite, unSelectSprite, enableSprite, disableSprite;
    Ref<SceneObject> equipRune, activeSkillChange, ultimateSkillChange, _skillDeckChangeObj;
    Ref<SceneObject> upgradeSkillObj, upgradeinfObj, runeinfoObj, runeSlotObj;  // to be copied
    Ref<SceneObject> upgradeSkillParent, upgradeinfoParent, runeinfoParent, runeSlotParent;
    Ref<SceneObject> infomationBox, upgradeSkillInfoGroup, runeInfoGroup, infoButtonObj, noneUpgradeSkillObj;
};
