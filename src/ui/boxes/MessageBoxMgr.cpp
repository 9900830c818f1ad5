/*
 * Puts message boxes on the screen and starts the short popup lines. A ShowMessage function takes
 * a box from GetMessageBox, which has it loaded, switched on and given its answers; then it fills
 * the child for its kind and switches that on. A box that lacks the child falls back to the plain
 * one, so its answers stay in use. Boxes come from the object pool or, failing that, from a
 * built-in template. UnloadMsgBox takes them back, and switching them off there clears what they
 * held.
 */
#include "ui/boxes/MessageBoxMgr.h"

#include <algorithm>

#include "assets/ResExtension.h"
#include "assets/ResourceMgr.h"
#include "core/loading/LoadTaskMgr.h"
#include "core/pools/ObjectPoolMgr.h"
#include "engine/platform/Log.h"
#include "engine/scenefile/Template.h"
#include "ui/Localized.h"
#include "ui/boxes/MessageBox.h"
#include "ui/boxes/MessageBoxInfo.h"
#include "ui/boxes/MessageBox_ActorSkillInfo.h"
#include "ui/boxes/MessageBox_DailyTicket.h"
#include "ui/boxes/MessageBox_Default.h"
#include "ui/boxes/MessageBox_Desc.h"
#include "ui/boxes/MessageBox_Groups.h"
#include "ui/boxes/MessageBox_SliderMaterial.h"
#include "ui/boxes/MessageBox_Slot.h"
#include "ui/boxes/SystemMessage.h"
#include "ui/windows/PopupUI.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(MessageBoxMgr, SingletonComponent<MessageBoxMgr>, FIELDS())

// ---- Boxes by kind ----

// Also what the built-in box makes of every other kind.
static Ref<MessageBox> ShowPlain(const Ref<MessageBox>& box, const std::string& title,
                                 const std::string& desc, MessageButtonType buttons,
                                 const MessageBoxMgr::Labels& labels) {
    // A null box passes straight through, so the callers can hand over what GetMessageBox gave
    // them.
    if (!box || !box->messageDefault) return box;
    // The text goes in before the child is switched on, so it does not come up with an earlier
    // question.
    box->messageDefault->InitText(title, desc, buttons, labels.ok, labels.cancel, labels.third);
    box->messageDefault->GetObject()->SetActive(true);
    return box;
}

Ref<MessageBox> MessageBoxMgr::ShowMessage_Default(const Answer& result, const std::string& title,
                                                   const std::string& desc, MessageButtonType buttons,
                                                   bool isEscape, const Answer& third, const Labels& labels) {
    return ShowPlain(GetMessageBox(result, third, isEscape), title, desc, buttons, labels);
}

Ref<MessageBox> MessageBoxMgr::ShowMessage_Desc(const Answer& result, const std::string& title,
                                                const std::string& desc, const std::string& secondDesc,
                                                MessageButtonType buttons, bool isEscape, const Answer& third,
                                                const Labels& labels) {
    // The box is taken before its kind is checked, because the plain fallback uses the same box
    // and with it the answers and the back key that are set here.
    const Ref<MessageBox> box = GetMessageBox(result, third, isEscape);
    // The fallback has room for one description, so `secondDesc` is dropped.
    if (!box || !box->_messageBoxDesc) return ShowPlain(box, title, desc, buttons, labels);
    box->_messageBoxDesc->Init(title, desc, secondDesc, buttons, labels.ok, labels.cancel, labels.third);
    box->_messageBoxDesc->GetObject()->SetActive(true);
    return box;
}

Ref<MessageBox> MessageBoxMgr::ShowMessage_DailyTicket(const Answer& result, const std::string& title,
                                                       const std::string& desc, const std::string& secondDesc,
                                                       int32_t cost, int32_t have, int32_t buyCount,
                                                       bool isEnough, const Answer& third,
                                                       MessageButtonType buttons, const Labels& labels) {
    const Ref<MessageBox> box = GetMessageBox(result, third);
    // The plain box does not show the cost, the amount owned or the purchases left; buttons and
    // labels stay, so the answer means the same.
    if (!box || !box->_messageBoxDailyTicket) return ShowPlain(box, title, desc, buttons, labels);
    box->_messageBoxDailyTicket->InitText(title, desc, buttons, labels.ok, labels.cancel, labels.third);
    box->_messageBoxDailyTicket->InitBuyInfo(secondDesc, cost, have, buyCount, isEnough);
    box->_messageBoxDailyTicket->GetObject()->SetActive(true);
    return box;
}

Ref<MessageBox> MessageBoxMgr::ShowMessage_SliderMaterial(const Answer& result, const std::string& title,
                                                          const std::string& desc,
                                                          const Shared<MaterialItem>& item,
                                                          const Answer& third, MessageButtonType buttons,
                                                          const Labels& labels) {
    const Ref<MessageBox> box = GetMessageBox(result, third);
    if (!box || !box->_messageBoxSliderMaterial) return ShowPlain(box, title, desc, buttons, labels);
    box->_messageBoxSliderMaterial->InitText(title, desc, buttons, labels.ok, labels.cancel, labels.third);
    box->_messageBoxSliderMaterial->InitMaterial(item);
    box->_messageBoxSliderMaterial->GetObject()->SetActive(true);
    return box;
}

Ref<MessageBox> MessageBoxMgr::ShowMessage_ItemIcon(const Answer& result, const std::string& title,
                                                    const std::string& desc, int32_t itemId,
                                                    int32_t itemLevel, GDE_RewardType rewardType,
                                                    int32_t count, const std::string& itemNameKey,
                                                    uint64_t serial, MessageButtonType buttons,
                                                    const Answer& third, const Labels& labels) {
    const Ref<MessageBox> box = GetMessageBox(result, third);
    if (!box || !box->messageSlotIcon) return ShowPlain(box, title, desc, buttons, labels);
    // The braces fill the struct by position, in the member order of MessageBoxInfo_Item:
    // `itemLevel` is fifth, `count` sixth. The reward type has no member there and goes
    // separately.
    box->messageSlotIcon->InitItemSlot({title, desc, buttons, itemId, itemLevel, count, itemNameKey, serial},
                                       rewardType, labels.ok, labels.cancel, labels.third);
    box->messageSlotIcon->GetObject()->SetActive(true);
    return box;
}

Ref<MessageBox> MessageBoxMgr::ShowMessage_ActorSkillInfo(const Answer& result, const Ref<ActorSlotUI>& slot,
                                                          ESlotBorderType border, const std::string& titleKey,
                                                          const Answer& third, MessageButtonType buttons,
                                                          const Labels& labels) {
    const Ref<MessageBox> box = GetMessageBox(result, third);
    // This function gets a key, not a finished title. The plain box wants finished text, so the
    // key is localized here, while the kind's own Init below takes the key as it is.
    if (!box || !box->MessageActorSkilinfo) return ShowPlain(box, Localized(titleKey), {}, buttons, labels);
    box->MessageActorSkilinfo->Init({slot, titleKey, buttons, border}, labels.ok, labels.cancel,
                                    labels.third);
    box->MessageActorSkilinfo->GetObject()->SetActive(true);
    return box;
}

Ref<MessageBox> MessageBoxMgr::ShowMessage_Rewards(const Answer& result, const Shared<Rewards>& rewards,
                                                   const std::string& title, const std::string& desc,
                                                   MessageButtonType buttons, const Labels& labels) {
    const Ref<MessageBox> box = GetMessageBox(result, {});
    if (!box || !box->_messageBoxReward) return ShowPlain(box, title, desc, buttons, labels);
    box->_messageBoxReward->InitRewards(rewards, title, desc, buttons, labels.ok, labels.cancel,
                                        labels.third);
    box->_messageBoxReward->GetObject()->SetActive(true);
    return box;
}

Ref<MessageBox> MessageBoxMgr::ShowMessage_EquipCheck(const Answer& result,
                                                      const std::vector<Shared<ActorData>>& heroes,
                                                      const std::string& title, const std::string& desc,
                                                      const Answer& third, MessageButtonType buttons,
                                                      const Labels& labels) {
    const Ref<MessageBox> box = GetMessageBox(result, third);
    if (!box || !box->_messageBoxEquipCheck) return ShowPlain(box, title, desc, buttons, labels);
    box->_messageBoxEquipCheck->Init({title, desc, buttons, heroes}, labels.ok, labels.cancel, labels.third);
    box->_messageBoxEquipCheck->GetObject()->SetActive(true);
    return box;
}

// ---- Boxes from the pool ----

Ref<MessageBox> MessageBoxMgr::GetMessageBox(const Answer& result, const Answer& third, bool isEscape) {
    const Ref<SceneObject> object = LoadMsgBox();
    if (!object) return nullptr;
    // LoadMsgBox has checked that the component is there, so it is used without a test.
    const Ref<MessageBox> box = object->GetComponent<MessageBox>();
    // From here on the object must stay on until the answer: switching it off runs
    // MessageBox::OnDisable, which drops the answers and the escape function set below.
    object->SetActive(true);
    box->SetResultFunction(result, third);
    box->SetEscape(isEscape);
    return box;
}

Ref<MessageBox> MessageBoxMgr::GetMessageBox(const HeroAnswer& result) {
    // The plain answer stays empty and the hero answer is put in afterwards. That one runs only if
    // a hero is also set with SetActorData, since OnClickBtn needs both.
    const Ref<MessageBox> box = GetMessageBox({}, {});
    if (box) box->SetResultFunction(result);
    return box;
}

Ref<SceneObject> MessageBoxMgr::LoadMsgBox() {
    Ref<SceneObject> box;
    // Until the download step is passed, the pool is not asked at all. The box is null then, just
    // as after a failed load, and both cases lead to LoadTempMsgBox.
    if (*LoadTaskMgr::_isPassedDownloadBundle)
        box = ObjectPoolMgr::Instance()->Load(PoolObjType::MsgBox, AssetBundleType::UI_MsgBox, "MessageBox",
                                              {ResExtension::PREFAB});
    if (box)
        ClearTempMsgList();
    else
        box = LoadTempMsgBox();
    if (box && box->GetComponent<MessageBox>()) {
        box->SetParent(nullptr, false);
        return box;
    }
    if (Log::IsDebugBuild()) Log::Error(box ? "invalid messageBox component" : "there is no message box");
    // Accepts null, so a missing object and one without the component can both go this way.
    UnloadMsgBox(box);
    return nullptr;
}

Ref<SceneObject> MessageBoxMgr::LoadTempMsgBox() {
    // Empty entries go first, because the search below looks into each one it visits.
    std::erase(_tempMsgBoxList, nullptr);
    // A box counts as free while its own object is off, which UnloadMsgBox sees to after an
    // answer. With one box still up, a second question finds none free and adds a second copy to
    // the list.
    const auto free = std::find_if(_tempMsgBoxList.begin(), _tempMsgBoxList.end(),
                                   [](const Ref<SceneObject>& box) { return !box->IsActiveSelf(); });
    // It is not marked as taken here: GetMessageBox has to switch it on before the next search,
    // which would otherwise find the same box.
    if (free != _tempMsgBoxList.end()) return *free;
    const Ref<Template> source =
        ResourceMgr::Instance()->LoadResource<Template>(ResourceType::UI, "MessageBoxTemp");
    if (!source) return nullptr;
    return _tempMsgBoxList.emplace_back(source->MakeCopy());
}

void MessageBoxMgr::UnloadMsgBox(const Ref<SceneObject>& box) {
    if (!box) return;
    // Off first, so that OnDisable empties the box before the pool can hand it out again.
    box->SetActive(false);
    ObjectPoolMgr::Instance()->RemoveInstance(box);
}

// ---- Lines that fade by themselves ----

void MessageBoxMgr::ShowPopup_SystemMsg(const std::string& text, float duration) {
    const Ref<SceneObject> canvas = UIMgr::Instance()->canvasTransform();
    // A scene change takes it back to the pool, which clears it away only later.
    if (!systemPopup || systemPopup->GetObject()->GetParent() != canvas)
        systemPopup = ResourceMgr::Instance()->LoadPopupUI(canvas);
    if (!systemPopup || !systemPopup->systemMsg) return;
    // The popup is kept between calls and may still hold the last message, so Refresh goes before
    // Init.
    systemPopup->systemMsg->Refresh();
    // The canvas may have gained children since the popup was loaded, so it is moved to the end of
    // them again.
    systemPopup->GetObject()->SetAsLastSibling();
    // The 0 is in the place where ShowSectorPopUp passes its number; a system message has none.
    systemPopup->systemMsg->Init(text, 0, duration);
}

void MessageBoxMgr::ShowSectorPopUp(const std::string& text, int32_t number) {
    const Ref<PopupUI> popup =
        ResourceMgr::Instance()->LoadSectorStartUI(UIMgr::Instance()->canvasTransform());
    if (!popup || !popup->systemMsg) return;
    popup->systemMsg->Refresh();  // a scene change may have cut its last text short
    popup->systemMsg->Init(text, number, -1);
}

void MessageBoxMgr::ShowLearnSkillPopUp(int32_t talentId, const Shared<ActorData>& hero) {
    const Ref<PopupUI> popup =
        ResourceMgr::Instance()->LoadLearnSkillUI(UIMgr::Instance()->canvasTransform());
    // Init is overloaded: here it gets an id and a hero instead of a finished text.
    if (popup && popup->systemMsg) popup->systemMsg->Init(talentId, hero);
}

void MessageBoxMgr::ShowExploreStart() {
    const Ref<PopupUI> popup =
        ResourceMgr::Instance()->LoadExploreStartUI(UIMgr::Instance()->canvasTransform());
    if (popup && popup->systemMsg) popup->systemMsg->Init();
}
