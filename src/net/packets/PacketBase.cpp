/*
 * Describes the two message headers once for all packets and shows a refused reply as a message
 * box, with the reason looked up as a text key.
 */
#include "net/packets/PacketBase.h"

#include "ui/Localized.h"
#include "ui/boxes/MessageBoxMgr.h"

DESCRIBE(CS_Base, cmd, noencrypt, sessionkey, devicetype, isguest, packetcode, version)
DESCRIBE(SC_Base, packet_status, packet_reason, packet_subreason)

void SC_Base::ErrorMsg(const Callback<void(bool)>& resultFunc) const {
    std::string text = "ERRCODE : " + Localized(packet_reason);
    // The subreason is appended as it came, without a lookup; if empty, it adds no second line.
    if (!packet_subreason.empty()) text += "\nReason : " + packet_subreason;
    MessageBoxMgr::Instance()->ShowMessage_Default(resultFunc, "Server Message", text);
}
