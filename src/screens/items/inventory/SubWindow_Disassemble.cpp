#include "screens/items/inventory/SubWindow_Disassemble.h"

#include <algorithm>

#include "data/GameDB.h"
#include "data/ProgramItemScript.h"
#include "engine/ui/Button.h"
#include "net/AwaitReply.h"
#include "net/QWNetworkMgr.h"
#include "roster/display/UIEquipItem.h"
#include "roster/items/EquipItem.h"
#include "roster/items/EquipItemMgr.h"
#include "ui/Helper_UI.h"
#include "ui/boxes/Helper_MsgBox.h"
#include "ui/localize/LocalizeString.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(SubWindow_Disassemble, SubWindow,
                   FIELDS(_disassembleItem, parentTr, _desc, btnOk_disassemble),
                   OPERATIONS(OnClickDiassemble, OnCancel))

Routine SubWindow_Disassemble::OnProcess_Open() {
    itemidxlist = EquipItemMgr::Instance()->GetDisassembleList();
    if (!itemidxlist) co_return;
    Helper_UI::SetActive(_disassembleItem, false);
    for (const uint64_t serial : *itemidxlist) {
        const Shared<EquipItem> piece = EquipItemMgr::Instance()->GetEquipItem(serial);
        if (!piece) continue;
        const Ref<UIEquipItem> icon =
            Helper_UI::ShowCopy<UIEquipItem>(_disassembleItem->GetObject(), parentTr);
        icon->GetObject()->name = "Piece_" + std::to_string(itemObj.size());
        icon->SetItem(piece, nullptr, true);
        itemObj.push_back(icon->GetObject());
    }
    RefreshCount();
    co_await NextFrame();
}

Routine SubWindow_Disassemble::OnProcess_Close() { co_await NextFrame(); }

// The lists behind it learn of the reply through this window.
void SubWindow_Disassemble::OnEscapeProcess() {
    if (!RefuseWhileWaiting()) SubWindow::OnEscapeProcess();
}

void SubWindow_Disassemble::OnCancel() {
    if (!RefuseWhileWaiting()) Release();
}

void SubWindow_Disassemble::RefreshCount() {
    if (!itemidxlist) return;
    Helper_UI::SetKey(_desc, "ui_disassemble_msg", {std::to_string(itemidxlist->size())});
    Helper_UI::SetInteractive(btnOk_disassemble, !itemidxlist->empty());
}

bool SubWindow_Disassemble::isHighGrade() const {
    return std::ranges::any_of(*itemidxlist, [](uint64_t serial) {
        const Shared<EquipItem> piece = EquipItemMgr::Instance()->GetEquipItem(serial);
        return piece && (piece->_script->ItemGradeType == GDE_ItemGradeType::Legendary ||
                         piece->_script->ItemGradeType == GDE_ItemGradeType::Set);
    });
}

void SubWindow_Disassemble::OnClickDiassemble() {
    itemidxlist = EquipItemMgr::Instance()->GetDisassembleList();
    if (!itemidxlist || itemidxlist->empty() || std::ssize(*itemidxlist) > GameDB::MaxMultiDisassembleCount)
        return;
    if (!isHighGrade()) return ProcessOnDisassemble(true);
    Helper_MsgBox::LocalizeDefault(Bind<&SubWindow_Disassemble::ProcessOnDisassemble>(this),
                                   "ui_warning_title", "ui_disassemble_upper_legendary_2",
                                   MessageButtonType::OK_CANCEL);
}

void SubWindow_Disassemble::ProcessOnDisassemble(bool isOk) {
    if (!isOk || !itemidxlist || RefuseWhileWaiting()) return;
    AwaitReply(
        *this, [&] { QWNetworkMgr::Instance()->SendHeroItemDisaaemble(*itemidxlist); },
        Bind<&SubWindow_Disassemble::RecvPacketDisassemble>(this));
}

void SubWindow_Disassemble::RecvPacketDisassemble(const ReplyOutcome& reply) {
    eventRecvPacket.Raise(reply.status);
    if (reply.IsAccepted()) Release();
}

void SubWindow_Disassemble::Release() {
    for (const Ref<SceneObject>& icon : std::exchange(itemObj, {})) DestroyNow(icon);
    EquipItemMgr::Instance()->UnloadDetail();
    UIMgr::Instance()->CloseRemoveSubWindow(SubWindowType::dissassemble);
}
