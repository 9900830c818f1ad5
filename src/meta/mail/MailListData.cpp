/*
 * A mail is copied from the server's record, and its texts and rewards are worked out from the
 * design tables on each call. Its type picks the table row, and the row's category decides whether
 * it is a notice. A notice prefers the subject and contents it was sent with, while other mails
 * take their texts from keys built on the type.
 */
#include "meta/mail/MailListData.h"

#include "data/GameDB.h"
#include "data/tables/RewardTables.h"
#include "data/tables/ShopTables.h"
#include "meta/rewards/Rewards.h"
#include "net/packets/ServerRecords.h"
#include "ui/Localized.h"

// The whole object is replaced, so nothing of an earlier mail stays. The initializers have to
// follow the order in which the fields are declared.
void MailListData::SetData(const ServerDefMail& mail) {
    *this = {.mailID = mail.mailidx,
             .mailType = GDE_MailType(mail.mailType),
             .expireTime = mail.expireDate,
             .eRewardType = GDE_RewardType(mail.rewardType),
             .rewardID = mail.rewardID,
             .rewardCount = mail.rewardCount,
             .eRewardType2 = GDE_RewardType(mail.rewardType2),
             .rewardID2 = mail.rewardID2,
             .rewardCount2 = mail.rewardCount2,
             .eRewardType3 = GDE_RewardType(mail.rewardType3),
             .rewardID3 = mail.rewardID3,
             .rewardCount3 = mail.rewardCount3,
             .senderID = mail.senderuseridx,
             .param = mail.param,
             .contents = mail.contents,
             .subject = mail.subject};
}

DataRef<GDS_Mail> MailListData::Row() const { return GameDB::Instance()->FindMail(mailType); }

bool MailListData::IsNotice() const {
    const DataRef<GDS_Mail> row = Row();
    return row && row->MailCategoryType == GDE_MailCategoryType::Notice;
}

std::string MailListData::Title() const {
    if (IsNotice() && !subject.empty()) return subject;
    if (mailType != GDE_MailType::Mail_Package) return Localized(EnumText(mailType), {std::to_string(param)});
    // From the table: the shop's list may have dropped it since.
    const DataRef<GDS_Shop> product = GameDB::Instance()->FindShopItem(param);
    return Localized(EnumText(mailType), {Localized(product ? product->InName : "ui_mail_reward")});
}

std::string MailListData::Body() const {
    return IsNotice() && !contents.empty() ? contents
                                           : Localized(EnumText(mailType) + "_desc", {std::to_string(param)});
}

Shared<Rewards> MailListData::GetRewards() const {
    const Shared<Rewards> set = Rewards::GetRewards(RewardPopupType::Default, 0);
    // The first slot decides for all: when it is None, the second and third are not looked at, and
    // a package is not opened either.
    if (eRewardType == GDE_RewardType::None) return set;
    const auto add = [&](GDE_RewardType type, int32_t id, int32_t count) {
        // Empty slots are skipped, so a mail with the first and third filled gives two rewards.
        if (type != GDE_RewardType::None) set->AddRewardInfo(type, count, id, 0, 0, false, isRead());
    };
    // For a package, rewardID names the package, and its rows replace the mail's own rewards. When
    // none is found, the three slots are used instead.
    if (const auto package = mailType == GDE_MailType::Mail_Package
                                 ? GameDB::Instance()->FindShopPackageItem(rewardID)
                                 : nullptr) {
        for (const DataRef<GDS_ShopPackage>& row : *package)
            add(row->RewardType, row->RewardID, row->RewardCount);
        return set;
    }
    add(eRewardType, rewardID, rewardCount);
    add(eRewardType2, rewardID2, rewardCount2);
    add(eRewardType3, rewardID3, rewardCount3);
    return set;
}
