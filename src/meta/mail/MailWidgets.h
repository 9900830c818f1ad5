#pragma once

#include <string>

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Component.h"
#include "ui/lists/ScrollContent.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

class MailListData;
class RewardGroup;
class RewardItem;
class UIRemainedTime;

// What a row and the open mail have in common: its sign, kind, title and remaining time.
class MailHead : public Component {
    DESCRIBED_COMPONENT
public:
    const Shared<MailListData>& GetMail() const { return _mailData; }
    uint64_t GetMailID() const;  // 0 without one

protected:
    bool ShowHead();  // false for a mail of an unknown type

    Ref<Text> titleText;
    Ref<Text> txtMailType;
    Shared<MailListData> _mailData;

private:
    Ref<Image> imgMailTypeBG;
    Ref<Image> imgMailType;
    Ref<Image> imgMailTabType;
    Ref<UIRemainedTime> _remainedTime;
};

// A row of the mailbox, with the mail's first reward.
class MailboxListItem : public MailHead {
    DESCRIBED_COMPONENT
public:
    void Init(const Shared<MailListData>& mail);
    void SetReward(const Shared<MailListData>& mail);
    void OnClick();  // tells the mailbox above

private:
    Ref<RewardItem> rewardItem;
};

class ScrollContent_MailboxListItem : public ScrollContent<MailboxListItem> {
    DESCRIBED_COMPONENT
};

// The open mail. Its buttons call the mailbox.
class MailDetailWindow : public MailHead {
    DESCRIBED_COMPONENT
public:
    void OpenWindow(const Shared<MailListData>& mail, bool before, bool next);
    void CloseWindow();
    void OnUpdateMail();
    void SetReward(const Shared<MailListData>& mail);

protected:
    void OnEnable() override;

private:
    Ref<Text> contentText;
    Ref<RewardGroup> _groupReward;
    Ref<SceneObject> btnDown;
    Ref<SceneObject> btnUp;
    Ref<SceneObject> btnReceive;
    Ref<SceneObject> btnDelete;
};

// A row of what the last claim brought.
class GainListItem : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(const Shared<MailListData>& mail);
    void SetData(GDE_RewardType type, int32_t id, int32_t count);
    // `value` is the id of a piece or a hero, and the amount of anything else.
    static std::string GetDescText(GDE_RewardType type, int32_t value, int32_t count);

private:
    Ref<RewardItem> rewardItem;
    Ref<Text> descText;
};

class ScrollContent_GainListItem : public ScrollContent<GainListItem> {
    DESCRIBED_COMPONENT
};
