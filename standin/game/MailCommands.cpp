#include "Holdings.h"
#include "Mailbox.h"
#include "data/GameDB.h"
#include "data/tables/ShopTables.h"
#include "net/packets/MissionPackets.h"

namespace {

// Like the game, this looks at the room that was there before the claim.
void CheckRoom(Call& call, const ServerDefMail& mail) {
    for (const uint8_t type : {mail.rewardType, mail.rewardType2, mail.rewardType3})
        if (type == ToInt(GDE_RewardType::ItemEquip) && Holdings(call).IsInventoryFull())
            throw Refusal{"network_err_inventory"};
}

ServerDefMail* FindMail(Call& call, uint64_t serial) {
    return Find(Mailbox(call).List(), &ServerDefMail::mailidx, serial);
}

void Remove(Call& call, uint64_t serial) {
    std::erase_if(*call.player().mails, [=](const auto& mail) { return mail->mailidx == serial; });
}

// What he has no room for stays in the mail.
void Pay(Call& call, const Mailbox::Gift& gift, ServerList<ServerDefReward>& rewards) {
    if (gift.type != GDE_RewardType::ShopPackage) {
        const Shared<ServerDefReward> given = Holdings(call).GiveNew(gift.type, gift.id, gift.count);
        if (given && given->value < gift.count) throw Refusal{"network_err_amount"};
        return AddReward(rewards, given);
    }
    const auto rows = call.rules.tables.FindShopPackageItem(gift.id);
    if (!rows) return;  // an update has removed it
    for (const DataRef<GDS_ShopPackage>& row : *rows)
        Pay(call, {row->RewardType, row->RewardID, row->RewardCount}, rewards);
}

void Claim(Call& call, const ServerDefMail& mail, ServerList<ServerDefReward>& rewards) {
    Pay(call, {GDE_RewardType(mail.rewardType), mail.rewardID, mail.rewardCount}, rewards);
    Pay(call, {GDE_RewardType(mail.rewardType2), mail.rewardID2, mail.rewardCount2}, rewards);
    Pay(call, {GDE_RewardType(mail.rewardType3), mail.rewardID3, mail.rewardCount3}, rewards);
    Remove(call, mail.mailidx);
}

void MailList(Call& call, const CS_MailList& request, SC_MailList& reply) {
    Mailbox(call).DropExpired();
    reply.maillist = Mailbox(call).List();
    std::erase_if(*reply.maillist, [&](const auto& mail) { return mail->mailidx <= request.lastidx; });
}

void MailRecv(Call& call, const CS_MailRecv& request, SC_MailRecv& reply) {
    ServerDefMail* const mail = FindMail(call, request.mailidx);
    if (mail == nullptr) throw Refusal{"network_err_mail"};
    reply.mailidx = mail->mailidx;
    reply.noticeread = Mailbox(call).IsNotice(*mail);
    if (reply.noticeread) {
        mail->param = 1;
        return;
    }
    CheckRoom(call, *mail);
    Claim(call, *mail, reply.rewardlist);
}

void MailRecvAll(Call& call, const CS_MailRecvAll& request, SC_MailRecvAll& reply) {
    for (const uint64_t serial : Entries(request.mailidxlist))
        if (const ServerDefMail* const mail = FindMail(call, serial)) CheckRoom(call, *mail);
    reply.mailidxlist = MakeShared<std::vector<uint64_t>>();
    for (const uint64_t serial : Entries(request.mailidxlist)) {
        const ServerDefMail* const mail = FindMail(call, serial);
        if (mail == nullptr || Mailbox(call).IsNotice(*mail)) continue;
        Claim(call, *mail, reply.rewardlist);
        reply.mailidxlist->push_back(serial);
    }
}

void MailDelete(Call& call, const CS_MailDelete& request, SC_MailDelete& reply) {
    const ServerDefMail* const mail = FindMail(call, request.mailidx);
    if (mail == nullptr) throw Refusal{"network_err_mail"};
    if (!Mailbox(call).IsNotice(*mail) || mail->param == 0) throw Refusal{"network_err_mail_delete"};
    Remove(call, request.mailidx);
    reply.mailidx = request.mailidx;
}

const CommandTable mailCommands{
    Command::For<&MailList>(),
    Command::For<&MailRecv>(),
    Command::For<&MailRecvAll>(),
    Command::For<&MailDelete>(),
};

}  // namespace
