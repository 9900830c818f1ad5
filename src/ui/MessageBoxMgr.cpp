#include "ui/MessageBoxMgr.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(MessageBoxMgr, SingletonComponent<MessageBoxMgr>, FIELDS())

Ref<MessageBox> MessageBoxMgr::ShowMessage_Default(const Answer&, const std::string&, const std::string&,
                                                   MessageButtonType, bool, const Answer&, const Labels&) {
    NotBuilt();
    return {};
}

Ref<MessageBox> MessageBoxMgr::ShowMessage_Desc(const Answer&, const std::string&, const std::string&,
                                                const std::string&, MessageButtonType, bool, const Answer&,
                                                const Labels&) {
    NotBuilt();
    return {};
}

Ref<MessageBox> MessageBoxMgr::ShowMessage_ItemIcon(const Answer&, const std::string&, const std::string&,
                                                    int32_t, int32_t, GDE_RewardType, int32_t,
                                                    const std::string&, uint64_t, MessageButtonType,
                                                    const Answer&, const Labels&) {
    NotBuilt();
    return {};
}

Ref<MessageBox> MessageBoxMgr::ShowMessage_SliderMaterial(const Answer&, const std::string&,
                                                          const std::string&, const Shared<MaterialItem>&,
                                                          const Answer&, MessageButtonType, const Labels&) {
    NotBuilt();
    return {};
}

Ref<MessageBox> MessageBoxMgr::ShowMessage_ActorSkillInfo(const Answer&, const Ref<ActorSlotUI>&,
                                                          ESlotBorderType, const std::string&, const Answer&,
                                                          MessageButtonType, const Labels&) {
    NotBuilt();
    return {};
}

Ref<MessageBox> MessageBoxMgr::ShowMessage_Rewards(const Answer&, const Shared<Rewards>&, const std::string&,
                                                   const std::string&, MessageButtonType, const Labels&) {
    NotBuilt();
    return {};
}

Ref<MessageBox> MessageBoxMgr::ShowMessage_EquipCheck(const Answer&, const std::vector<Shared<ActorData>>&,
                                                      const std::string&, const std::string&, const Answer&,
                                                      MessageButtonType, const Labels&) {
    NotBuilt();
    return {};
}

Ref<MessageBox> MessageBoxMgr::ShowMessage_DailyTicket(const Answer&, const std::string&, const std::string&,
                                                       const std::string&, int32_t, int32_t, int32_t, bool,
                                                       const Answer&, MessageButtonType, const Labels&) {
    NotBuilt();
    return {};
}

Ref<MessageBox> MessageBoxMgr::GetMessageBox(const Answer&, const Answer&, bool) {
    NotBuilt();
    return {};
}

Ref<MessageBox> MessageBoxMgr::GetMessageBox(const HeroAnswer&) {
    NotBuilt();
    return {};
}

Ref<SceneObject> MessageBoxMgr::LoadMsgBox() {
    NotBuilt();
    return {};
}

void MessageBoxMgr::UnloadMsgBox(const Ref<SceneObject>&) { NotBuilt(); }

void MessageBoxMgr::ClearTempMsgList() { NotBuilt(); }

void MessageBoxMgr::ShowPopup_SystemMsg(const std::string&, float) { NotBuilt(); }

void MessageBoxMgr::ShowSectorPopUp(const std::string&, int32_t) { NotBuilt(); }

void MessageBoxMgr::ShowLearnSkillPopUp(int32_t, const Shared<ActorData>&) { NotBuilt(); }

void MessageBoxMgr::ShowExploreStart() { NotBuilt(); }
