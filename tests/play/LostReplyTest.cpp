#include "BattleRun.h"
#include "Findings.h"
#include "core/loading/LoadScene.h"
#include "core/loading/LoadTaskMgr.h"
#include "engine/platform/Files.h"
#include "game/Holdings.h"
#include "lobby/LobbyMgr.h"
#include "net/QWNetworkMgr.h"

namespace {

// A reply is lost, and the server ends and starts again before the game repeats the request.
struct LostReply : BattleRun {
    LostReply() { RestartGameServer(); }

    // But for the replies themselves.
    std::string Saved() {
        Player saved;
        Json::Read(Files::ReadAnywhere(AccountFolder() + "/" + player().userid + ".json").value(), saved);
        saved.answers.clear();
        return Json::Write(saved);
    }
    void Lose(const std::function<void()>& send) {
        rules.Keep(player());
        const std::string before = Saved();
        host->Order({.kind = GameHost::Trouble::IsSilent, .isCarriedOut = true});
        send();
        Until([&] { return host->IsHolding(); });
        const std::string after = Saved();
        EXPECT_NE(after, before);
        RestartGameServer();
        UntilAnswered();
        EXPECT_EQ(Saved(), after);
    }

    uint64_t Spare(int32_t id) {
        for (const auto& item : *account().itemlist)
            if (item->itemid == id && item->heroidx == 0) return item->itemidx;
        return 0;
    }
    uint64_t Material(int32_t id) {
        return Find(account().materiallist, &ServerDefItemMaterial::itemid, id)->itemidx;
    }
};

}  // namespace

TEST_F(LostReply, WhateverIsSpentIsSpentOnceAndThePlayerSeesWhatHeGot) {
    Enter();
    const Ref<QWNetworkMgr> network = QWNetworkMgr::Instance();
    network->SendMailList(0);
    UntilAnswered();
    const uint64_t sword = account().presetlist->front()->weapon;
    const std::pair<const char*, std::function<void()>> cases[] = {
        {"gold", [&] { network->SendBuyProduct("11", "a key", "a key", "", 0); }},
        {"a gamble", [&] { network->SendBuyShopGambleItem(7); }},
        {"a ticket", [&] { network->SendBuyDailyTicket(); }},
        {"an expedition", [&] { network->SendExploreStart(1, 1); }},
        {"one more expedition", [&] { network->SendExploreExtend(); }},
        {"an expedition given up", [&] { network->SendExploreFinish(1, 1, 0); }},
        {"room", [&] { network->SendEquipInventoryExtend(); }},
        {"a piece taken apart", [&] { network->SendHeroItemDisaaemble({Spare(22001)}); }},
        {"a piece reinforced", [&] { network->SendEquipItemReinforce(Spare(21001)); }},
        {"a socket", [&] { network->SendItemSocketing(sword); }},
        {"a jewel", [&] { network->SendHeroJewelEquip(sword, 1, account().jewellist->front()->jewelidx); }},
        {"an enchantment", [&] { network->SenditemEnchantStart(sword, 2); }},
        {"its choice", [&] { network->SenditemEnchantFinish(sword, 2); }},
        {"bread", [&] { network->SendItemUse(Material(13), 1, 0); }},
        {"a book", [&] { network->SendItemUse(Material(3), 1, 1); }},
        {"a talent", [&] { network->SendHeroTalentLearn(1, 33, 2); }},
        {"talents forgotten", [&] { network->SendHeroTalentReset(1, 2); }},
        {"a craft", [&] { network->SendItemCraftStart(1, 2, 0, 0, 0); }},
        {"a craft done at once", [&] { network->SendItemCraftFinish(1, 2, 2); }},
        {"a place at the smithy", [&] { network->SendCraftSlotUnlock(); }},
        {"a synthesis", [&] { network->SendItemCraftMaterialStart(1, 1); }},
        {"a try at a rune", [&] { network->SendRuneUpgrade(account().runelist->front()->runeidx); }},
        {"another mission",
         [&] { network->SendMissionDailyChange(player().daily.dailymissionlist->front()->id); }},
        {"a mission's reward",
         [&] {
             Find(account().weeklymissionlist, &ServerDefMission::id, 1)->count = 10;
             network->SendMissionWeeklyReward(1);
         }},
        {"a mail", [&] { network->SendMailRecv(player().mails->back()->mailidx); }},
    };
    *account().runeupgrade = {.count = 1, .maplevel = 100};
    for (const auto& [what, send] : cases) {
        SCOPED_TRACE(what);
        Lose(send);
        EXPECT_EQ(DifferencesTo(player()), "");
    }
}

TEST_F(LostReply, ABattleIsPaidForAndRewardedOnce) {
    Enter();
    BattleDataMgr::Instance()->SetBattleTowerHandle(1, 602, {6021}, 0);
    Lose([] { handle().TryStartBattle(false, false); });  // takes a ticket
    const auto play = [] { return !LoadTaskMgr::Instance()->IsLoading && stage() && stage()->IsPlaying(); };
    Until(play);
    const auto win = [&] {
        Until([&] {
            if (play()) Kill(ActorType::Enemy);
            return QWNetworkMgr::IsWaitingRecv();
        });
    };
    while (account().currentbattle) Lose(win);
    LoadScene::GotoLobby();
    Until([] { return !stage() && LobbyMgr::IsInLobby() && !LoadTaskMgr::Instance()->IsLoading; });
    EXPECT_EQ(DifferencesTo(player()), "");

    showsResults = true;
    ComeBack();
    Begin(1);
    Kill(ActorType::Player);
    Play("wait window CombatLoseWindow\nrun 1");
    Lose([&] { Play("tap _btnOk"); });  // to fight on costs gems
    Play("wait no window CombatLoseWindow\nrun 3");
    EXPECT_TRUE(stage()->IsPlaying());
    EXPECT_EQ(DifferencesTo(player()), "");
}
