#pragma once

#include "engine/world/Shared.h"
#include "engine/world/StaticEvent.h"
#include "ui/windows/MainWindow.h"

namespace engine {
class ScrollView;
}

class MailDetailWindow;
class MailListData;
class MailboxListItem;
class ScrollContent_MailboxListItem;
class ToggleGroupUI;
struct ReplyOutcome;

// The list of mails, or in its place the one that is open. It keeps nothing of its own: see MailDataMgr.
class MailBoxWindow : public MainWindow {
    DESCRIBED_COMPONENT
public:
    inline static StaticEvent<> eventUpdateMail;  // the open one has changed

    void OnClickMail(const Ref<MailboxListItem>& item);
    void OpenDetailPopUp(const Shared<MailListData>& mail);
    bool CloseDetailPopUp();  // false when none was open
    void OnClickBeforeMail() { Step(1); }
    void OnClickNextMail() { Step(-1); }
    void OnClickCloseWindow();

    void OnClickReward();  // claims the open mail, or marks a notice as read
    void OnClickMailRecvAll();
    void OnDeleteMail();
    static bool IsEquipItemReward(const Shared<MailListData>& mail);
    static bool CheckFullEquipInventory();  // and tells the player so

protected:
    WindowType GetWindowType() const override { return WindowType::mailbox; }
    void InitWindow() override;
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override;
    void OnEscapeProcess() override;
    void OnUpdate() override;

private:
    void OnClickToggle(int32_t prev, int32_t cur, Ref<ToggleGroupUI> group);
    void OnUpdateMailList();
    void OnScrollUpdateMailListItem(int32_t index, Ref<MailboxListItem> row);
    void OnNewMail();
    void OnNoneMail();
    void Step(int32_t by);
    void DoDeleteMail(uint64_t serial, bool ok);
    void RecvPacketMailRecv(const ReplyOutcome& reply);
    void RecvPacketMailRecvAll(const ReplyOutcome& reply);
    void RecvPacketMailDelete(const ReplyOutcome& reply);

    Ref<ToggleGroupUI> toggleGroup;
    Ref<SceneObject> textNoneMail;
    Ref<ScrollView> mailScrollRect;
    Ref<ScrollContent_MailboxListItem> _mailScrollContent;
    Ref<MailDetailWindow> _detailWindow;
    Ref<SceneObject> _listWindow;
    Ref<SceneObject> btnRecvAll;
    bool _hasExpired = false;  // found while the rows were filled
};
