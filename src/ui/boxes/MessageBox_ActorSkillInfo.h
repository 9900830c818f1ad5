#pragma once

#include <vector>

#include "ui/boxes/MessageBoxUI.h"
#include "ui/widgets/ESlotBorderType.h"

class ActorSlotUI;
class LocalizeString;
class SkillSlotUI;
struct MessageBoxInfo_ActorSkillInfo;

// An enemy with its health, its attack and the skills of its level; a tap on one of them describes it.
class MessageBox_ActorSkillInfo : public MessageBoxUI {
    DESCRIBED_COMPONENT
public:
    void Init(const MessageBoxInfo_ActorSkillInfo& info, const std::string& okKey = {},
              const std::string& cancelKey = {}, const std::string& thirdKey = {});
    void OnClickSkillSlot(const Ref<SkillSlotUI>& slot);

    Ref<ActorSlotUI> actorslot;
    Ref<SceneObject> parentTR;
    Ref<SceneObject> tempSkillObj;
    Ref<SceneObject> SkillDescObj;
    Ref<LocalizeString> hpText;
    Ref<LocalizeString> atkText;
    Ref<LocalizeString> skillTypeText;
    Ref<LocalizeString> skillNameText;
    Ref<LocalizeString> SkillDescText;
    std::vector<Ref<SkillSlotUI>> skillslotList;

private:
    void Clear();
    void SetInfo(const ActorSlotUI& shown, ESlotBorderType border);
    void AddSkill(int32_t skillID);
    void sortList();
};
