#pragma once

#include <initializer_list>

#include "Command.h"
#include "data/tables/DesignEnums.h"

// The mail of one player. It lies in his account until he claims or deletes it, or until it expires.
//
//     Mailbox(call).Send(GDE_MailType::Mail_Event_Push, {{GDE_RewardType::FreeGem, 0, 100}});
//     Mailbox(call).Send(GDE_MailType::Mail_Package, {{GDE_RewardType::ShopPackage, packageID, 1}}, productID);
class Mailbox {
public:
    struct Gift {
        GDE_RewardType type;
        int32_t id;
        int32_t count;
    };

    Mailbox(Player& player, GameRules& rules) : player(player), rules(rules) {}
    explicit Mailbox(Call& call) : Mailbox(call.player(), call.rules) {}

    // With three gifts at most. `param` is what its title or text names: the day, or the product.
    ServerDefMail& Send(GDE_MailType type, std::initializer_list<Gift> gifts, int32_t param = 0);

    // What the player sees. A mail whose kind or content an update has removed waits, unseen, until that is back.
    ServerList<ServerDefMail> List() const;
    void DropExpired();
    bool IsNotice(const ServerDefMail& mail) const;
    bool IsAnyWaiting() const;  // to be claimed or read

private:
    bool IsRemoved(const ServerDefMail& mail) const;

    Player& player;
    GameRules& rules;
};
