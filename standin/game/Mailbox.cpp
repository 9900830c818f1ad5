#include "Mailbox.h"

#include <stdexcept>

#include "Holdings.h"
#include "data/GameDB.h"
#include "data/tables/RewardTables.h"
#include "meta/mail/MailListData.h"

ServerDefMail& Mailbox::Send(GDE_MailType type, std::initializer_list<Gift> gifts, int32_t param) {
    Gift three[3] = {};
    if (gifts.size() > std::size(three)) throw std::length_error("too many gifts for one mail");
    std::ranges::copy(gifts, three);
    const DataRef<GDS_Mail> row = rules.tables.FindMail(type);
    const int32_t days = row ? row->ExpireDay : 0;
    return Add(player.mails) = {
               .mailidx = player.NewSerial(),
               .mailType = static_cast<uint8_t>(type),
               .rewardType = static_cast<uint8_t>(three[0].type),
               .rewardID = three[0].id,
               .rewardCount = three[0].count,
               .rewardType2 = static_cast<uint8_t>(three[1].type),
               .rewardID2 = three[1].id,
               .rewardCount2 = three[1].count,
               .rewardType3 = static_cast<uint8_t>(three[2].type),
               .rewardID3 = three[2].id,
               .rewardCount3 = three[2].count,
               .expireDate = days > 0 ? rules.Now() + days * GameRules::secondsPerDay : MailListData::never,
               .param = param};
}

ServerList<ServerDefMail> Mailbox::List() const {
    const auto mails = MakeShared<std::vector<Shared<ServerDefMail>>>(Entries(player.mails));
    std::erase_if(*mails,
                  [&](const auto& mail) { return mail->expireDate <= rules.Now() || IsRemoved(*mail); });
    return mails;
}

bool Mailbox::IsRemoved(const ServerDefMail& mail) const {
    const GameDB& tables = rules.tables;
    const auto type = GDE_RewardType(mail.rewardType);
    return !tables.FindMail(GDE_MailType(mail.mailType)) ||
           (type == GDE_RewardType::ShopPackage && !tables.FindShopPackageItem(mail.rewardID)) ||
           (type == GDE_RewardType::ItemEquip && !tables.FindItem(mail.rewardID));
}

void Mailbox::DropExpired() {
    if (player.mails)
        std::erase_if(*player.mails, [&](const auto& mail) { return mail->expireDate <= rules.Now(); });
}

bool Mailbox::IsNotice(const ServerDefMail& mail) const {
    const DataRef<GDS_Mail> row = rules.tables.FindMail(GDE_MailType(mail.mailType));
    return row && row->MailCategoryType == GDE_MailCategoryType::Notice;
}

bool Mailbox::IsAnyWaiting() const {
    return std::ranges::any_of(
        *List(), [&](const Shared<ServerDefMail>& mail) { return !IsNotice(*mail) || mail->param == 0; });
}
