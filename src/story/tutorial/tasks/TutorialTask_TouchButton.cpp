#include "story/tutorial/tasks/TutorialTask_TouchButton.h"

#include <algorithm>

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/hud/ActorSkillSlot.h"
#include "data/ProgramItemScript.h"
#include "engine/Time.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputSystem.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Mask.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "engine/world/Scene.h"
#include "lobby/select/AdventureRewardButton.h"
#include "meta/missions/MissionItem.h"
#include "net/AwaitReply.h"
#include "net/QWNetworkMgr.h"
#include "roster/display/CUIJewelSlot.h"
#include "roster/items/EquipItem.h"
#include "screens/heroes/widgets/ActorCardSlotUI.h"
#include "screens/items/equipment/UIEquipSlot.h"
#include "screens/items/equipment/UIInven.h"
#include "screens/items/equipment/UIInvenEquipItem.h"
#include "screens/items/smithy/SmithyCraftStatusSlot.h"
#include "story/tutorial/Helper_Tutorial.h"
#include "story/tutorial/TutorialMgr.h"
#include "story/tutorial/TutorialObjectFinder.h"
#include "story/tutorial/TutorialWindow.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/boxes/MessageBox.h"
#include "ui/widgets/Tweens.h"
#include "ui/windows/UIMgr.h"

namespace {

// In seconds. Who lacks what a button asks for cannot press it, and is not kept for long.
constexpr float searchPatience = 5, readyPatience = 2;
constexpr int32_t swordToTakeApart = 1;
constexpr std::string_view leftArrow = "Btn_LeftArrow";
constexpr int32_t tutorialWithoutUpgrade = 14, socketTutorial = 129, reinforceTutorial = 132;
constexpr std::string_view unlockedByTheirLesson[] = {"Btn_mode_weeklytask", "Btn_mode_tower",
                                                      "Btn_mode_kingstreasure", "Btn_Contents", "Story"};

// The first of them that is there and suits.
template <class Part, class Suits>
Ref<SceneObject> Choose(std::initializer_list<const char*> names, const Suits& suits) {
    for (const char* name : names) {
        const Ref<SceneObject> object = TutorialObjectFinder::FindTutorialObject(name);
        const Ref<Part> part = object ? object->GetComponent<Part>() : nullptr;
        if (part && suits(*part, name == *names.begin())) return object;
    }
    return nullptr;
}

// The first piece for the chest, or the sword that is to go. That one is the worst: who has many must see it first.
Ref<SceneObject> ChooseInventoryRow() {
    const Ref<UIInven> list = Scenes::FindComponent<UIInven>();
    const auto rows = Scenes::FindComponent<ScrollContent_UIInvenEquipItem>();
    if (!list || !rows || list->curEquipPartsList.empty()) return nullptr;
    const std::vector<Shared<EquipItem>>& pieces = list->curEquipPartsList;
    const auto wanted = pieces.front()->_script->ItemPartsType == GDE_ItemPartsType::Chest
                            ? pieces.begin()
                            : std::ranges::find(pieces, swordToTakeApart,
                                                [](const auto& piece) { return piece->_script->ID; });
    if (wanted == pieces.end()) return nullptr;
    const auto index = static_cast<int32_t>(wanted - pieces.begin());
    if (!rows->GetInstanceObject(index)) rows->SelectedItemIndex(index);
    return rows->GetInstanceObject(index);
}

Ref<SceneObject> ChooseEquipSlot() {
    const Ref<TutorialMgr> tutorials = TutorialMgr::Instance();
    return Choose<UIEquipSlot>({"Weapon", "armor", "helmet", "back", "neck", "ring_1", "ring_2"},
                               [&](const UIEquipSlot& slot, bool isWeapon) {
                                   if (!isWeapon && !slot.GetItemData()) return false;
                                   if (tutorials->curTutorialID() == reinforceTutorial)
                                       return slot.isMaxLevel();
                                   return !slot.isOpenSoket() ||
                                          (isWeapon && tutorials->IsCompletedTutorial(socketTutorial));
                               });
}

// The list begins with the best one, which a better piece deserves.
Ref<SceneObject> LeastJewelRow() {
    Ref<SceneObject> last;
    for (const Ref<CUIJewelSlot>& row : Scenes::FindComponents<CUIJewelSlot>())
        if (row->GetName().starts_with("JewelSlot_")) last = row->GetObject();
    if (last) last->GetComponentInParents<ScrollView>()->SetNormalizedPosition({});
    return last;
}

// What a finger on the target would press: the target itself, or else its first button.
Ref<SceneObject> ControlOf(const Ref<SceneObject>& target) {
    for (const Ref<Component>& part : target->GetComponents<Component>())
        if (dynamic_cast<PointerClickHandler*>(part.Get()) != nullptr) return target;
    const Ref<Button> button = target->GetComponentInChildren<Button>();
    return button ? button->GetObject() : target;
}

bool IsReady(const Ref<SceneObject>& target) {
    const Ref<Selectable> control = ControlOf(target)->GetComponent<Selectable>();
    return !control || control->CanInteract();
}

}  // namespace

// The target may go or be replaced beneath its clone, as rows and popups are; then the search begins again. A box
// that answers a press says why it achieved nothing: there the lesson ends without another word.
Routine TutorialTask_TouchButton::OnProcess() {
    if (value.empty()) co_return Drop();
    _window->TouchBackGround->SetActive(true);
    for (float searched = 0, waited = 0; searched < searchPatience;) {
        co_await NextFrame();
        if (QWNetworkMgr::IsWaitingRecv() || (CurStage() && CurStage()->IsBossEntering())) continue;
        if (Scenes::FindComponent<MessageBox>() || waited >= readyPatience) co_return Drop();
        const Ref<SceneObject> target = FindTarget();
        if (!target || !IsReady(target)) {
            (target ? waited : searched) += Time::UnscaledDeltaTime();
            continue;
        }

        MakeTouchButton(target);
        while (_go && _go->IsActive() && IsReady(_go)) {
            FollowTexts();
            co_await NextFrame();
        }
        _window->DestroyObject();
        Block(true);
    }
    _window->TouchBackGround->SetActive(false);
    TutorialMgr::Instance()->PrintMsgBox_NotFoundObject(value);
}

void TutorialTask_TouchButton::End() { _window->TouchBackGround->SetActive(false); }

// Some names stand for whichever of their siblings suits the lesson.
Ref<SceneObject> TutorialTask_TouchButton::FindTarget() const {
    if (value == "UIInvenEquipItem_0") return ChooseInventoryRow();
    if (value == "JewelSlot_0") return LeastJewelRow();
    if (value == leftArrow) {  // whoever has dragged the yard to its end has only the other one
        const Ref<SceneObject> left = TutorialObjectFinder::FindTutorialObject(value);
        return left ? left : TutorialObjectFinder::FindTutorialObject("lobbyViewRightButton");
    }
    return value == "Weapon" ? ChooseEquipSlot() : TutorialObjectFinder::FindTutorialObject(value);
}

void TutorialTask_TouchButton::MakeTouchButton(const Ref<SceneObject>& target) {
    _go = target;
    PrepareTarget();
    _window->TouchBackGround->SetActive(false);
    _window->FindCanvas(target, false);
    _copy = Helper_Tutorial::Instantiate(target);
    _window->SetButtonObject(_copy);
    PairTexts();
    DressClone();
    _copy->AddComponent<Button>()->clicked.Add(Bind<&TutorialTask_TouchButton::OnTouch>(this));
}

void TutorialTask_TouchButton::PairTexts() {
    const auto real = _go->GetComponentsInChildren<Text>(true);
    const auto copied = _copy->GetComponentsInChildren<Text>(true);
    _texts.clear();
    for (size_t i = 0; i < std::min(real.size(), copied.size()); ++i)
        _texts.push_back({real[i], copied[i], copied[i]->GetText()});
}

// A countdown goes on beneath the clone.
void TutorialTask_TouchButton::FollowTexts() {
    for (auto& [real, copied, last] : _texts) {
        if (!real || !copied || real->GetText() == last) continue;
        last = real->GetText();
        copied->SetText(last);
    }
}

void TutorialTask_TouchButton::PrepareTarget() {
    if (const Ref<AdventureRewardButton> buttons =
            _go->GetParent()->GetComponentInChildren<AdventureRewardButton>())
        buttons->SetTutorial(value == "btnLobby");
    if (param1 == "Lobby") {
        if (const Ref<MissionItem> row = _go->GetComponentInParents<MissionItem>()) row->IsGotoLobby = true;
    } else if (const Ref<ActorSkillSlot> skill = _go->GetComponent<ActorSkillSlot>()) {
        skill->ForceReadySkill();
    }
}

void TutorialTask_TouchButton::DressClone() {
    if (const Ref<Text> label = _copy->GetComponentInChildren<Text>();
        label && value == "btn_teamDeploy" && _copy->GetComponentInChildren<TweenColorCustom>())
        label->SetText(Localized("ui_hero_btn_quick_formation_c"));
    if (const Ref<Image> image = _copy->GetComponent<Image>(); image && value == leftArrow)
        image->SetColor(Color::white.WithAlpha(0));
    if (const Ref<SceneObject> shine =
            TutorialObjectFinder::FindTutorialObject("tutorial_auto_highlight", _copy)) {
        Helper_UI::SetEnabled(shine->GetComponent<Image>(), true);
        Helper_UI::SetEnabled(shine->GetComponent<TweenColorCustom>(), true);
    }
    Helper_UI::SetEnabled(_copy->GetComponent<Mask>(), false);
    Helper_UI::SetEnabled(_copy->GetComponent<LayoutGroup>(), false);  // it would line up arrow and frame too
    UnLockEffect();
    SelectEffect();
    _window->SetSelectArrow(_copy);
}

void TutorialTask_TouchButton::UnLockEffect() {
    if (std::ranges::count(unlockedByTheirLesson, _go->name) != 0)
        Helper_UI::SetActive(_copy->FindChild("Lock_effect"), true);
}

void TutorialTask_TouchButton::SelectEffect() {
    const Ref<SceneObject> own = _copy->FindChild("FX_target_select_tutorial");
    (own ? own : SceneObject::Copy(_window->SelectFrame, _copy))->SetActive(true);
}

// The server may refuse it when the entry has already gone on to words or to another button.
void TutorialTask_TouchButton::Press() {
    const Ref<TutorialMgr> tutorials = TutorialMgr::Instance();
    const auto dropWhenRefused = [tutorials,
                                  entry = tutorials->curTutorialData()](const ReplyOutcome& reply) {
        if (!reply.IsAccepted() && tutorials->curTutorialData() == entry) tutorials->EndTutorial();
    };
    AwaitReply(
        *tutorials, [this] { InputSystem::Click(ControlOf(_go)); }, Bind(tutorials, dropWhenRefused));
}

void TutorialTask_TouchButton::OnTouch() {
    // Until a window is there, some buttons do nothing.
    if (!_go || UIMgr::Instance()->IsWindowOnItsWay() || std::exchange(_isTouch, true)) return;
    if (const Ref<ActorCardSlotUI> card = _go->GetComponentInChildren<ActorCardSlotUI>())
        card->SetCheck(true);
    // Who has waited the craft out takes his piece with this press, and is not asked to hurry it.
    if (const Ref<SmithyCraftStatusSlot> craft = _go->GetComponent<SmithyCraftStatusSlot>();
        craft && craft->GetState() == SmithyCraftSlot::CraftState::Complete)
        _window->LeaveOutNextTask("btnOk_InstantSlot");
    if (const Ref<UIEquipSlot> piece = _go->GetComponent<UIEquipSlot>();
        piece && piece->isOpenSoket() && TutorialMgr::Instance()->curTutorialID() == socketTutorial)
        for (const char* const step : {"btnForge", "btnSocket", "btnOk_socket"})
            _window->LeaveOutNextTask(step);
    if (value != "Btn_Upgrade" || TutorialMgr::Instance()->curTutorialID() != tutorialWithoutUpgrade) Press();
    Scenes::FindComponent<MessageBox>() ? Drop() : Finish(_copy);
}
