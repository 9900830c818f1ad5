/*
 * Declares the manager that puts up message boxes and the lines that fade. Each ShowMessage method
 * covers one kind of box: it takes the result callback, the texts, the data of that kind and the
 * buttons, and hands back a Ref to the box. GetMessageBox serves callers that need the bare box,
 * and LoadMsgBox and UnloadMsgBox deal in the scene objects beneath. Two things outlast a single
 * call: the popup for system messages and the list of temporary boxes.
 */
#pragma once

#include <string>
#include <vector>

#include "core/managers/SingletonComponent.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Callback.h"
#include "ui/boxes/MessageButtonType.h"
#include "ui/widgets/ESlotBorderType.h"

class ActorData;
class ActorSlotUI;
class MaterialItem;
class MessageBox;
class PopupUI;
struct Rewards;

// Asks and tells the player. Titles and descriptions are finished texts. The result callback gets true for
// OK, false for cancel and for the back key. A box that cannot be had shows nothing and never calls back.
class MessageBoxMgr : public SingletonComponent<MessageBoxMgr> {
    DESCRIBED_COMPONENT
public:
    using Answer = Callback<void(bool)>;
    using HeroAnswer = Callback<void(bool, Shared<ActorData>)>;

    // Text keys that replace the labels of OK, cancel and the third button; empty ones keep them.
    struct Labels {
        // This key goes to the OK label of all three button groups, so it holds whichever group is
        // shown.
        std::string ok;
        std::string cancel;
        // While this is empty, the third button bears the default OK label of the button type, as
        // MessageBoxUI::InitText falls back to it.
        std::string third;
    };

    // Here isEscape and the third callback follow the buttons. In several kinds below the third
    // callback stands before the buttons, so check the order when a call is moved from one kind to
    // another.
    Ref<MessageBox> ShowMessage_Default(const Answer& result, const std::string& title,
                                        const std::string& desc,
                                        MessageButtonType buttons = MessageButtonType::OK,
                                        bool isEscape = true, const Answer& third = {},
                                        const Labels& labels = {});
    Ref<MessageBox> ShowMessage_Desc(const Answer& result, const std::string& title, const std::string& desc,
                                     const std::string& secondDesc,
                                     MessageButtonType buttons = MessageButtonType::OK, bool isEscape = true,
                                     const Answer& third = {}, const Labels& labels = {});
    Ref<MessageBox> ShowMessage_ItemIcon(const Answer& result, const std::string& title,
                                         const std::string& desc, int32_t itemId, int32_t itemLevel,
                                         GDE_RewardType rewardType, int32_t count,
                                         const std::string& itemNameKey = {}, uint64_t serial = 0,
                                         MessageButtonType buttons = MessageButtonType::OK,
                                         const Answer& third = {}, const Labels& labels = {});
    // Unlike the other kinds, this one has OK and cancel as its default buttons.
    Ref<MessageBox> ShowMessage_SliderMaterial(const Answer& result, const std::string& title,
                                               const std::string& desc, const Shared<MaterialItem>& item,
                                               const Answer& third = {},
                                               MessageButtonType buttons = MessageButtonType::OK_CANCEL,
                                               const Labels& labels = {});
    // The title is a key here: MessageBox_ActorSkillInfo runs its title through Localized, while
    // the other boxes write theirs as it comes.
    Ref<MessageBox> ShowMessage_ActorSkillInfo(const Answer& result, const Ref<ActorSlotUI>& slot,
                                               ESlotBorderType border, const std::string& titleKey,
                                               const Answer& third = {},
                                               MessageButtonType buttons = MessageButtonType::OK,
                                               const Labels& labels = {});
    // There is no third callback to pass here, although Labels still has a key for a third button.
    Ref<MessageBox> ShowMessage_Rewards(const Answer& result, const Shared<Rewards>& rewards,
                                        const std::string& title, const std::string& desc,
                                        MessageButtonType buttons = MessageButtonType::OK,
                                        const Labels& labels = {});
    Ref<MessageBox> ShowMessage_EquipCheck(const Answer& result, const std::vector<Shared<ActorData>>& heroes,
                                           const std::string& title, const std::string& desc,
                                           const Answer& third = {},
                                           MessageButtonType buttons = MessageButtonType::OK,
                                           const Labels& labels = {});
    // The caller decides isEnough; MessageBox_DailyTicket does not compare the cost with what is
    // owned. The three numbers before it share one type, so swapped arguments would still compile.
    Ref<MessageBox> ShowMessage_DailyTicket(const Answer& result, const std::string& title,
                                            const std::string& desc, const std::string& secondDesc,
                                            int32_t cost, int32_t owned, int32_t purchasesLeft, bool isEnough,
                                            const Answer& third = {},
                                            MessageButtonType buttons = MessageButtonType::OK,
                                            const Labels& labels = {});

    // A box with its callbacks set and none of its kinds shown.
    Ref<MessageBox> GetMessageBox(const Answer& result, const Answer& third, bool isEscape = true);
    // Hands the chosen hero's data back along with the answer, and takes neither a third callback
    // nor isEscape.
    Ref<MessageBox> GetMessageBox(const HeroAnswer& result);
    Ref<SceneObject> LoadMsgBox();
    void UnloadMsgBox(const Ref<SceneObject>& box);
    // Empties the list and no more; UnloadMsgBox is not called for its entries.
    void ClearTempMsgList() { _tempMsgBoxList.clear(); }

    // Lines that fade by themselves.
    void ShowPopup_SystemMsg(const std::string& text, float duration = -1);
    void ShowSectorPopUp(const std::string& text, int32_t number = 0);
    void ShowLearnSkillPopUp(int32_t talentId, const Shared<ActorData>& hero);
    void ShowExploreStart();

    Ref<PopupUI> systemPopup;  // stays for the next message

private:
    Ref<SceneObject> LoadTempMsgBox();

    std::vector<Ref<SceneObject>> _tempMsgBoxList;  // before the bundles are there
};
