#pragma once

#include <vector>

#include "engine/world/StaticEvent.h"
#include "ui/windows/SubWindow.h"

namespace engine {
class Button;
}
class LocalizeString;
class UIEquipItem;
struct ReplyOutcome;

// Where every way of taking equipment apart ends: shows the pieces of EquipItemMgr's disassembly list, lets the
// player keep some of them, and asks the server for the rest.
class SubWindow_Disassemble : public SubWindow {
    DESCRIBED_COMPONENT
public:
    inline static StaticEvent<int32_t> eventRecvPacket;  // the status of the reply; the window is still open

    void RefreshCount();
    void OnClickDiassemble();  // asks first when a legendary piece or one of a set is among them
    void ProcessOnDisassemble(bool isOk);
    void OnCancel();
    void Release();  // closes it, and the inventory's detail panel

protected:
    SubWindowType GetWindowType() const override { return SubWindowType::dissassemble; }
    void InitWindow() override {}
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override;
    void OnEscapeProcess() override;

private:
    bool isHighGrade() const;
    void RecvPacketDisassemble(const ReplyOutcome& reply);

    Ref<UIEquipItem> _disassembleItem;  // to copy
    Ref<SceneObject> parentTr;
    Ref<LocalizeString> _desc;
    Ref<Button> btnOk_disassemble;

    Shared<std::vector<uint64_t>> itemidxlist;  // the manager's own, which the icons change
    std::vector<Ref<SceneObject>> itemObj;
};
