#include "screens/heroes/info/HeroInfoWindow_RuneInfo.h"

#include <algorithm>

#include "core/managers/GameMgr.h"
#include "data/GameDB.h"
#include "data/ProgramSkillScript.h"
#include "data/tables/ActorTables.h"
#include "engine/platform/Log.h"
#include "engine/space/Sprite.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "net/AwaitReply.h"
#include "net/QWNetworkMgr.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/HeroIndex.h"
#include "roster/items/RuneItem.h"
#include "roster/items/RuneItemMgr.h"
#include "screens/heroes/info/HeroInfoWindow.h"
#include "screens/heroes/info/HeroInfoWindow_RuneSlot.h"
#include "screens/heroes/info/HeroInfoWindow_SkillSlot.h"
#include "screens/heroes/info/TalentPopUI.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/boxes/MessageBoxMgr.h"
#include "ui/localize/LocalizeString.h"

DESCRIBE_COMPONENT(HeroInfoWindow_RuneInfo, Component,
                   FIELDS(targetWindow, curskillSlot, _UnEquipRune, skillResource, coolTime, _infoTitle,
                          _txtTitle, btnImg, applyImg, selectSprite, unSelectSprite, enableSprite,
                          disableSprite, equipRune, activeSkillChange, ultimateSkillChange,
                          _skillDeckChangeObj, upgradeSkillObj, upgradeinfObj, runeinfoObj, runeSlotObj,
                          upgradeSkillParent, upgradeinfoParent, runeinfoParent, runeSlotParent,
                          infomationBox, upgradeSkillInfoGroup, runeInfoGroup, infoButtonObj,
                          noneUpgradeSkillObj),
                   OPERATIONS(OnRuneEquip, OnSkillChange, OnOpenUpgradeSkillinfo, OnOpenRuneInfo))

template <class Slot> static void DestroyAll(std::vector<Ref<Slot>>& slots) {
    for (const Ref<Slot>& slot : std::exchange(slots, {})) {
        if (!slot) continue;
        slot->GetObject()->SetActive(false);
        Destroy(slot->GetObject());
    }
}

void HeroInfoWindow_RuneInfo::OnEnable() {
    Helper_UI::SetActive(runeSlotObj, false);
    Helper_UI::SetActive(upgradeSkillObj, false);
    Listen(HeroInfoWindow_RuneSlot::eventRuneindex, Bind<&HeroInfoWindow_RuneInfo::OnSelectRune>(this));
}

// ---- Filling and closing ----

void HeroInfoWindow_RuneInfo::init(const Shared<ActorData>& actordata, int32_t skillId,
                                   const SkillSlots& slotList, GDE_SkillType skillType, int32_t slotNum,
                                   bool) {
    CloseInfo();
    if (!actordata) return;
    _actorData = actordata;
    _skillid = skillId;
    _slotIdx = slotNum + 1;
    _curSkillType = skillType;
    _preRuneidx = CheckEquipRune();
    ShowUpgrades();
    ShowSkill();
    ShowRunes();

    const bool isUltimate = skillType == GDE_SkillType::Ultimate;
    if (isUltimate || skillType == GDE_SkillType::Active) {
        Helper_UI::SetKey(_txtTitle, isUltimate ? "ui_skillselect_ultimate"
                                                : "ui_skillselect_slot" + std::to_string(_slotIdx));
        (isUltimate ? ultimateSlotList : activeSlotList) = slotList;
        Helper_UI::SetActive(_skillDeckChangeObj, isUltimate);
    }
    _UnEquipRune->isUnEquip = true;
    _UnEquipRune->UnEquipDesc();
    Helper_UI::SetActive(equipRune, true);
    GameMgr::PushEscapeFunc(Bind<&HeroInfoWindow_RuneInfo::closeWindow>(this));
    PickWornRune();
    isInit = true;
}

void HeroInfoWindow_RuneInfo::Refresh() {
    const bool isUltimate = _curSkillType == GDE_SkillType::Ultimate;
    if (isUltimate || _curSkillType == GDE_SkillType::Active)
        init(_actorData, _skillid, isUltimate ? ultimateSlotList : activeSlotList, _curSkillType,
             _slotIdx - 1, false);
}

// Only those that the hero can have in his style.
void HeroInfoWindow_RuneInfo::ShowUpgrades() {
    const Shared<GameDB> tables = GameDB::Instance();
    int32_t position = 0;
    for (const DataRef<ProgramSkillScript>& upgrade : tables->FindUpgradeSkill(_skillid)) {
        ++position;
        const DataRef<GDS_Actor_Talent> talent = tables->FindActorTalentSkillID(upgrade->ID);
        if (!talent || (talent->SkillTalentType != _actorData->talent_type &&
                        talent->SkillTalentType != GDE_SkillTalentType::Basic))
            continue;
        const auto slot = Helper_UI::ShowCopy<HeroInfoWindow_SkillSlot>(upgradeSkillObj, upgradeSkillParent);
        slot->Init(position - 1, upgrade, SlotType::UpgradeInfo, nullptr, false, _actorData, nullptr);
        slot->SetRomeNumImage(position);
        Helper_UI::SetEnabled(slot->upgradeSkillNum, _curSkillType != GDE_SkillType::Ultimate);
        slot->SetGray(!slot->IsLearnedSkill());
        upgradeSkillSlotList.push_back(slot);
    }
    Helper_UI::SetActive(infoButtonObj, !upgradeSkillSlotList.empty());
    Helper_UI::SetActive(noneUpgradeSkillObj, upgradeSkillSlotList.empty());
}

void HeroInfoWindow_RuneInfo::ShowSkill() {
    const DataRef<ProgramSkillScript> skill = GameDB::Instance()->FindProgramSkill(_skillid);
    if (!skill) return;
    _script = skill;
    curskillSlot->Init(0, skill, SlotType::skillInfo, nullptr, false, _actorData,
                       _actorData->GetHasTalentActorSkillData(_skillid));
    Helper_UI::Write(coolTime, FormatNumber(skill->Cooltime, "G"));
    Helper_UI::Write(skillResource, std::to_string(skill->EnergyCost));
}

void HeroInfoWindow_RuneInfo::ShowRunes() {
    for (const DataRef<GDS_ItemRune>& design : GameDB::Instance()->FindRuneList(_skillid)) {
        const auto slot = Helper_UI::ShowCopy<HeroInfoWindow_RuneSlot>(runeSlotObj, runeSlotParent);
        slot->init(BestCopyOf(design), design);
        Helper_UI::SetActive(slot->runeBg, false);
        runeSlotList.push_back(slot);
    }
    RuneItemMgr::Instance()->SetIsNew(_skillid);
    if (targetWindow) targetWindow->UpdateArrowNotice();
}

// The highest; among equals the worn one.
Shared<RuneItem> HeroInfoWindow_RuneInfo::BestCopyOf(const DataRef<GDS_ItemRune>& design) const {
    Shared<RuneItem> best;
    if (design->ActorClassType != _actorData->actorClass()) return best;
    for (const Shared<RuneItem>& rune : RuneItemMgr::Instance()->GetRuneItems(RuneEnhanceTab::All)) {
        if (rune->_script != design) continue;
        const auto rank = [&](const RuneItem& copy) {
            return std::pair(copy._level, copy._serialID == _preRuneidx);
        };
        if (!best || rank(*rune) >= rank(*best)) best = rune;
    }
    return best;
}

void HeroInfoWindow_RuneInfo::CloseInfo() {
    if (const auto picked = std::exchange(_selectSlot, nullptr)) picked->EmptyRuneSlot();
    DestroyAll(upgradeSkillSlotList);
    DestroyAll(runeSlotList);
}

void HeroInfoWindow_RuneInfo::closeWindow() {
    isInit = false;
    ClearInfoWindow();
    EndSkillChange();
    GetObject()->SetActive(false);
    if (targetWindow) Helper_UI::SetActive(targetWindow->_talentPopUp, false);
    GameMgr::PopEscapeFunc(Bind<&HeroInfoWindow_RuneInfo::closeWindow>(this));
}

// ---- Picking and applying ----

uint64_t HeroInfoWindow_RuneInfo::CheckEquipRune() const {
    return RuneItemMgr::Instance()->CheckEquipRune(_actorData, _slotIdx);
}

// Or a better copy of it, which the player then has only to apply.
void HeroInfoWindow_RuneInfo::PickWornRune() {
    const Shared<RuneItem> worn = RuneItemMgr::Instance()->GetRuneItem(_preRuneidx);
    if (!worn) SetSelectRune(_UnEquipRune);
    for (const Ref<HeroInfoWindow_RuneSlot>& slot : runeSlotList)
        if (worn && slot->_runeItem && slot->_runeItem->_script == worn->_script) SetSelectRune(slot);
    if (!_selectSlot) Helper_UI::SetSprite(btnImg, unSelectSprite);
}

void HeroInfoWindow_RuneInfo::SetSelectRune(const Ref<HeroInfoWindow_RuneSlot>& slot) {
    _selectSlot = slot;
    _runeidx = slot->_runeItem ? slot->_runeItem->_serialID : 0;
    Helper_UI::SetActive(_UnEquipRune->runeBg, slot == _UnEquipRune);
    for (const Ref<HeroInfoWindow_RuneSlot>& each : runeSlotList)
        Helper_UI::SetActive(each->runeBg, each == slot);
    slot->SetSelectRune();
    Helper_UI::SetSprite(applyImg, _runeidx != _preRuneidx ? enableSprite : disableSprite);
    Helper_UI::SetSprite(btnImg, selectSprite);
}

// The hero's window waits for the reply: it must follow even when this panel is closed meanwhile.
void HeroInfoWindow_RuneInfo::OnRuneEquip() {
    if (!_selectSlot) return MessageBoxMgr::Instance()->ShowPopup_SystemMsg("please Selected Rune");
    if (CheckEquipRune() == _runeidx) return Tell("ui_msg_no_change");
    if (RefuseWhileWaiting()) return;
    const auto heroidx = IndexOf(_actorData->actorSerialID());
    const int32_t style = ToInt(_actorData->talent_type);
    AwaitReply(
        *targetWindow,
        [&] { QWNetworkMgr::Instance()->SendHeroRuneEquip(heroidx, style, _slotIdx, _runeidx); },
        Bind<&HeroInfoWindow_RuneInfo::RecvPacket>(this));
}

void HeroInfoWindow_RuneInfo::RecvPacket(const ReplyOutcome& reply) {
    if (!reply.IsAccepted()) {
        if (Log::IsDebugBuild()) Tell(reply.reason);
        return;
    }
    if (IsActiveAndEnabled()) Refresh();
    targetWindow->SelectSkillRuneInfo();
    targetWindow->_UpdateHeroStatus();
}

// ---- Another ultimate ----

void HeroInfoWindow_RuneInfo::OnSkillChange() {
    GetObject()->SetActive(false);
    GameMgr::PushEscapeFunc(Bind<&HeroInfoWindow_RuneInfo::CloseSkillChange>(this));
    if (_curSkillType != GDE_SkillType::Ultimate) return;
    for (const Ref<HeroInfoWindow_SkillSlot>& slot : targetWindow->ultimateSkillList) {
        slot->CheckSelectSkill(slot->skillid == _skillid);
        if (slot->_skillscript && std::ranges::count(_actorData->skill_deck_array(), slot->_skillscript) > 0)
            slot->GetObject()->SetAsFirstSibling();
    }
    Helper_UI::SetActive(ultimateSkillChange, true);
}

void HeroInfoWindow_RuneInfo::CloseSkillChange() {
    if (!std::exchange(isInit, false)) return targetWindow->_talentPopUp->CloseUI();
    EndSkillChange();
    GetObject()->SetActive(true);
}

void HeroInfoWindow_RuneInfo::EndSkillChange() {
    Helper_UI::SetActive(activeSkillChange, false);
    Helper_UI::SetActive(ultimateSkillChange, false);
    GameMgr::PopEscapeFunc(Bind<&HeroInfoWindow_RuneInfo::CloseSkillChange>(this));
}

// ---- Explanations ----

void HeroInfoWindow_RuneInfo::OnOpenUpgradeSkillinfo() {
    ShowInfoBox(upgradeSkillInfoGroup, Localized(_script->InName) + " - " + Localized("Upgrade"));
    for (const Ref<HeroInfoWindow_SkillSlot>& upgrade : upgradeSkillSlotList) {
        const auto entry = Helper_UI::ShowCopy<HeroInfoWindow_SkillSlot>(upgradeinfObj, upgradeinfoParent);
        entry->Init(static_cast<int32_t>(upgradeinfoList.size()), upgrade->_skillscript,
                    SlotType::UpgradeInfo, nullptr, false, _actorData,
                    _actorData->GetHasTalentActorSkillData(upgrade->skillid));
        entry->SetGray(!entry->IsLearnedSkill());
        upgradeinfoList.push_back(entry);
    }
}

void HeroInfoWindow_RuneInfo::OnOpenRuneInfo() {
    ShowInfoBox(runeInfoGroup, Localized(_script->InName) + " - " + Localized("ui_skill_runes"));
    for (const Ref<HeroInfoWindow_RuneSlot>& slot : runeSlotList) {
        const auto entry = Helper_UI::ShowCopy<HeroInfoWindow_RuneSlot>(runeinfoObj, runeinfoParent);
        entry->init(slot->_runeItem, slot->_script);
        if (!slot->_runeItem) entry->MissingDesc();
        runeinfoList.push_back(entry);
    }
}

void HeroInfoWindow_RuneInfo::ShowInfoBox(const Ref<SceneObject>& group, const std::string& title) {
    ClearInfoWindow();
    Helper_UI::Write(_infoTitle, title);
    Helper_UI::SetActive(infomationBox, true);
    Helper_UI::SetActive(group, true);
    GameMgr::PushEscapeFunc(Bind<&HeroInfoWindow_RuneInfo::ClearInfoWindow>(this));
}

void HeroInfoWindow_RuneInfo::ClearInfoWindow() {
    DestroyAll(upgradeinfoList);
    DestroyAll(runeinfoList);
    for (const Ref<SceneObject>& part : {infomationBox, upgradeSkillInfoGroup, runeInfoGroup})
        Helper_UI::SetActive(part, false);
    GameMgr::PopEscapeFunc(Bind<&HeroInfoWindow_RuneInfo::ClearInfoWindow>(this));
}
