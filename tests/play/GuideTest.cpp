#include <algorithm>
#include <random>

#include "TutorialRun.h"
#include "data/ProgramItemScript.h"
#include "data/tables/AccountTables.h"
#include "data/tables/ActorTables.h"
#include "data/tables/BattleTables.h"
#include "data/tables/ItemTables.h"
#include "data/tables/MissionTables.h"
#include "data/tables/SmithyTables.h"
#include "engine/pilot/ScreenReader.h"
#include "engine/text/Format.h"
#include "game/Holdings.h"
#include "game/Talents.h"
#include "lobby/select/MapDataMgr.h"
#include "net/QWNetworkMgr.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "roster/heroes/TeamMgr.h"
#include "roster/items/EquipItem.h"
#include "rules/SmithyPrices.h"
#include "support/Asked.h"

// Ways to play on which somebody could come to a dead end. All of them must reach the guide's last step, with every
// seed: SEEDS=20 plays that many of each, and FIGHTS=1 tells how the fights went.
namespace {

using enum GDE_MissionType;
using Style = GDE_SkillTalentType;

// Who presses "Go".
struct GuideTest : TutorialRun, testing::WithParamInterface<int32_t> {
    void PlayToTheEnd() {
        rules.newAccounts = NewAccount::Taught;
        Enter();
        SetSeed(static_cast<uint32_t>(GetParam()));
        PlayUntilStep(0);
        if (Setting("FIGHTS", 0) != 0) PrintFights();
        // Most of it comes from fights, and there is as much again to reach.
        int32_t claims = 0;
        for (const auto& [id, step] : tables.DB_GuideMissionMgr.DataList) claims += step->Exp;
        EXPECT_LT(claims, account().exp / 2);
    }

    void PrintFights() {
        printf("kind place level minute hero%% team%% won\n");
        for (const FightNote& fight : fights)
            printf("%-14s %4d %3d %6.1f %4.0f %4.0f %s\n", EnumText(fight.kind).c_str(), fight.place,
                   fight.level, fight.minutes, fight.lowestHealth * 100, fight.lowestTeam * 100,
                   fight.isWon ? "won" : "lost");
        printf("ends on level %d\n", account().level);
    }

    int32_t Held(int32_t material) {
        const auto* const stack = Find(account().materiallist, &ServerDefItemMaterial::itemid, material);
        return stack != nullptr ? stack->count : 0;
    }
    bool IsOpen(GDE_ContentsType content) {
        return Find(account().unlockcontentlist, &ServerDefUnlockContent::id,
                    tables.FindContentsUnlock(content)->ID) != nullptr;
    }

    // The next map of the adventure, or the last one again.
    void FightOn(bool goesOn) {
        if (account().fatigue + tables.FindAccountExpScript(account().level)->FatigueLoss >=
            GameDB::FatigueBattleLimit)
            Rest();
        const bool isNext = goesOn && !MapDataMgr::Instance()->IsClearedMap(5);
        Tap({"Adventure"});
        ChooseMap(isNext ? 5 : 0);
    }

    void Rest() {
        rules.SetNow(rules.Now() + 10 * 3600);
        Restart();
        PlayUntil(IsLobbyBare);
    }
};

// Who takes the way through the hold and its menus.
struct WalkerTest : GuideTest {
    void WalkTo(const char* place, bool isOnTheLeft) {
        for (int32_t steps = 0; steps < 20 && !TapFirst({place}); ++steps)
            Play(isOnTheLeft ? "drag 400 500 700 500 0.2\nrun 0.5" : "drag 700 500 400 500 0.2\nrun 0.5");
    }
    void LookAt(int32_t hero) {
        Tap({"GlobalMenu", "Entries/Heroes"});
        while (ActorDataMgr::Instance()->SelectedActorData()->actorID() != hero) Tap({"NextHero"});
    }

    bool GoToPlace(const GDS_GuideMission& step) override {
        switch (step.MissionType) {
            case CompleteMap:
            case Map_Aventure:
                Tap({"Battles", "ToAdventure", step.MissionParam > 100 ? "Hard" : "Normal"});
                break;
            case Map_Daily: WalkTo("Cavern", true); break;
            case Map_Treasure: Tap({"Battles", "ToTreasure"}); break;
            case Map_Tower:
            case RuneLevelOver:
                WalkTo("Tower", false);
                Tap({"Btn_mode_tower"});
                break;
            case CraftComplete: Tap({"GlobalMenu", "Entries/Smithy", "TabEquipment"}); break;
            case Enchant: Tap({"GlobalMenu", "Entries/Smithy", "TabEnchant"}); break;
            case ExploreBegin: Tap({"GlobalMenu", "Entries/Expeditions"}); break;
            case LionSpec1TalentLevel:
            case LionSpec2TalentLevel: LookAt(GameDB::ActorID_Lion); break;
            case ScarletSpec1TalentLevel:
            case ScarletSpec2TalentLevel: LookAt(GameDB::ActorID_Scarlet); break;
            default: LookAt(GameDB::ActorID_Mark);
        }
        return true;
    }
};

// Who has won enough fights for level 15 before he first looks at the guide.
struct FighterTest : GuideTest {
    bool DoAsHeLikes(const GDS_GuideMission&) override {
        if (account().level >= 15) return false;
        FightOn(true);
        return true;
    }
};

// Who spends whatever he has before each step, and gets what he then lacks where the game says that it is found.
struct SpenderTest : GuideTest {
    template <class... Arguments>
    void Ask(void (QWNetworkMgr::*request)(Arguments...), std::type_identity_t<Arguments>... arguments) {
        (QWNetworkMgr::Instance().Get()->*request)(arguments...);
        UntilAnswered();
        Play("run 2 frames");
    }

    ServerDefItem* FindPiece(
        const std::function<bool(const ServerDefItem&, const ProgramItemScript&)>& suits) {
        for (const Shared<ServerDefItem>& item : Entries(account().itemlist))
            if (suits(*item, *tables.FindItem(item->itemid))) return item.Get();
        return nullptr;
    }
    bool IsWeaponInHand(const ServerDefItem& item) {
        return Find(account().presetlist, &ServerDefHeroPreset::weapon, item.itemidx) != nullptr;
    }

    // ---- Spending ----

    void SpendMaterials() {
        for (const auto& [id, recipe] : tables.DB_ItemCraftMaterialMgr.DataList) {
            const int32_t times = std::min({Held(recipe->Material1) / recipe->MaterialCount1,
                                            account().gold / recipe->Cost, recipe->MaxMultiCraft});
            if (recipe->ItemCraftType == GDE_ItemCraftType::Material && times > 0 &&
                account().level >= recipe->ReqLevel)
                Ask(&QWNetworkMgr::SendItemCraftMaterialStart, id, times);
        }
    }

    // He pays for offers and takes none.
    bool TryEnchant() {
        const auto suits = [&](const ServerDefItem& item, const ProgramItemScript& row) {
            const auto price = tables.FindItemEnchant(row.EnchantID);
            return price && item.primaryAbilityType != 0 && Held(107) >= price->MaterialCount1 &&
                   Held(price->MaterialID2) >= price->MaterialCount2 &&
                   account().gold >=
                       SmithyPrices::NextEnchant(*price, Holdings(player(), rules).AsShown(item));
        };
        const ServerDefItem* const piece = FindPiece(suits);
        if (piece != nullptr) Ask(&QWNetworkMgr::SenditemEnchantStart, piece->itemidx, 1);
        return piece != nullptr;
    }

    bool OpenSocket() {
        const auto suits = [&](const ServerDefItem& item, const ProgramItemScript& row) {
            const auto price = tables.FindSocketingItem(row.SocketingID);
            return price && item.jewelSlotCount == 0 && Held(price->MaterialID) >= price->MaterialCount &&
                   account().gold >= price->Cost;
        };
        const ServerDefItem* const piece = FindPiece(suits);
        if (piece != nullptr) Ask(&QWNetworkMgr::SendItemSocketing, piece->itemidx);
        return piece != nullptr;
    }

    bool TakeAllApart() {
        bool hasFound = false;
        while (const ServerDefItem* const piece =
                   FindPiece([&](const ServerDefItem& item, const auto&) { return !IsWeaponInHand(item); })) {
            Ask(&QWNetworkMgr::SendHeroItemDisaaemble, {piece->itemidx});
            hasFound = true;
        }
        return hasFound;
    }

    // In every style but the one that is asked for.
    void SpendTalentPoints(const GDS_GuideMission& step) {
        for (const Shared<ServerDefHero>& hero : *account().herolist)
            for (const Style style : {Style::Spec1, Style::Spec2, Style::Spec3})
                while (ToInt(style) <= hero->talent_unlock_type && !IsAskedFor(step, hero->heroid, style) &&
                       Learn(*hero, style)) {
                }
    }

    static std::pair<int32_t, Style> Asked(const GDS_GuideMission& step) {
        switch (step.MissionType) {
            case MarkSpec1TalentLevel: return {GameDB::ActorID_Mark, Style::Spec1};
            case MarkSpec2TalentLevel: return {GameDB::ActorID_Mark, Style::Spec2};
            case LionSpec1TalentLevel: return {GameDB::ActorID_Lion, Style::Spec1};
            case LionSpec2TalentLevel: return {GameDB::ActorID_Lion, Style::Spec2};
            case ScarletSpec1TalentLevel: return {GameDB::ActorID_Scarlet, Style::Spec1};
            case ScarletSpec2TalentLevel: return {GameDB::ActorID_Scarlet, Style::Spec2};
            default: return {};
        }
    }
    static bool IsAskedFor(const GDS_GuideMission& step, int32_t hero, Style style) {
        return Asked(step) == std::pair(hero, style);
    }

    // The next talent of that tree, from its root on; the master's when he has all others.
    bool Learn(const ServerDefHero& hero, Style style) {
        const int32_t level = StyleLevel(tables, hero, style);
        const auto price = tables.GetActorTalentPoint(style, level + 1);
        if (!price || hero.talent_point < price->ReqTalentPoint) return false;
        const auto talents =
            tables.GetActorClassTalentsByType(tables.FindActor(hero.heroid)->ActorClassType, style);
        const GDS_Actor_Talent& next = *talents->at(std::min<size_t>(static_cast<size_t>(level), 5));
        Ask(&QWNetworkMgr::SendHeroTalentLearn, hero.heroidx, next.ID, ToInt(style));
        return true;
    }

    void SpendGems() {
        while (account().diamond >= tables.FindContentsCost(GDE_ContentsCostType::EquipInventory, 0)->Cost)
            Ask(&QWNetworkMgr::SendEquipInventoryExtend);
    }

    void Spend(const GDS_GuideMission& step) {
        SpendGems();
        if (IsOpen(GDE_ContentsType::Craft)) SpendMaterials();
        if (IsOpen(GDE_ContentsType::Enchant))
            while (TryEnchant()) {
            }
        if (IsOpen(GDE_ContentsType::Jewel))
            while (OpenSocket()) {
            }
        if (IsOpen(GDE_ContentsType::Disassemble) && step.MissionType != Disassemble) TakeAllApart();
        if (IsOpen(GDE_ContentsType::Skill) && step.MissionType != LearnSkill) SpendTalentPoints(step);
    }

    // ---- The steps that ask for things ----

    bool DoCraft() {
        const GDS_ItemCraft& recipe = *tables.FindItemCraftReqLv(account().level);
        if (Held(recipe.RecipeID) < recipe.RecipeCount ||
            Held(recipe.MainMaterial1) < recipe.MainMaterialCount1 ||
            Held(recipe.MainMaterial2) < recipe.MainMaterialCount2 ||
            Held(recipe.MainMaterial3) < recipe.MainMaterialCount3)
            return false;
        Ask(&QWNetworkMgr::SendItemCraftStart, 1, recipe.ID, 0, 0, 0);
        Ask(&QWNetworkMgr::SendItemCraftFinish, 1, recipe.ID, 2);
        return true;
    }

    bool DoEnchant() {
        if (!TryEnchant()) return TakeAllApart();  // for the dust; the next fight brings a piece to use it on
        Ask(&QWNetworkMgr::SenditemEnchantFinish, player().offers.back().itemidx, 2);
        return true;
    }

    bool DoJewel() {
        const auto hasSocket = [](const ServerDefItem& item, const auto&) { return item.jewelSlotCount > 0; };
        if (Entries(account().jewellist).empty() || (!FindPiece(hasSocket) && !OpenSocket())) return false;
        Ask(&QWNetworkMgr::SendHeroJewelEquip, FindPiece(hasSocket)->itemidx, 1,
            account().jewellist->back()->jewelidx);
        return true;
    }

    bool HasPointsFor(const GDS_GuideMission& step) {
        const auto [id, style] = Asked(step);
        const ServerDefHero& hero = *Find(account().herolist, &ServerDefHero::heroid, id);
        int32_t price = 0;
        for (int32_t level = StyleLevel(tables, hero, style) + 1; level <= step.MissionParam; ++level)
            price += tables.GetActorTalentPoint(style, level)->ReqTalentPoint;
        return hero.talent_point >= price;
    }

    bool DoTalents(const GDS_GuideMission& step) {
        const auto [id, style] = Asked(step);
        const ServerDefHero& hero = *Find(account().herolist, &ServerDefHero::heroid, id);
        while (StyleLevel(tables, hero, style) < step.MissionParam)
            if (!Learn(hero, style)) return false;
        return true;
    }

    // False for what is won in battle, or done in the lobby with nothing.
    bool DoAsHeLikes(const GDS_GuideMission& step) override {
        if (std::exchange(lastStep, step.ID) != step.ID) {
            Spend(step);
            return true;
        }
        bool isDone = false;
        switch (step.MissionType) {
            case CraftComplete: isDone = DoCraft(); break;
            case Enchant: isDone = DoEnchant(); break;
            case EquipJewel: isDone = DoJewel(); break;
            case ExploreBegin:
                if (account().gold >= tables.GetExplore(1)->CostGold) return false;
                break;
            default:
                if (Asked(step).first == 0) return false;
                isDone = DoTalents(step);
        }
        if (!isDone) FightOn(false);
        return true;
    }

    int32_t lastStep = 0;
};

// Who has no time for lessons. From the first start on he presses "Go" wherever it stands or closes what pops up, does
// steps before their lessons come, fights alone for a while and spends at once what he gets.
struct ImpatientTest : SpenderTest {
    bool AnswerPopup() override {
        if (TapFirst({"btnGuideClaim"})) return true;
        if (Rolls(4) || !TapFirst({"btnGuideGo"}))
            return TapFirst({"Panel/Close"}) || SpenderTest::AnswerPopup();
        const GDS_GuideMission& step = *tables.FindGuideMissionToID(GuideStep());
        if (lastStep != step.ID) DoAsHeLikes(step);
        do {
            Play("run 1.5");  // what he took apart is shown
        } while (TapFirst({"_confirmButton"}));
        const bool mayLackSomething = step.MissionType == Enchant || step.MissionType == EquipJewel ||
                                      (Asked(step).first != 0 && !HasPointsFor(step));
        if (!mayLackSomething && !Rolls(4)) DoStep(step);
        return true;
    }

    // What he cannot pay for.
    bool AnswerBox() override {
        if (!ScreenReader::FindTexts("lost its way").empty()) return false;
        return TapFirst({"Yes"});
    }

    bool DoAsHeLikes(const GDS_GuideMission& step) override {
        ServerDefTeam& team = *TeamMgr::Instance()->GetTeamInfo(TeamMgr::Instance()->GetCurTeamIndex());
        if (step.ID == 2 && team.heroidx2 != 0)
            mates = {std::exchange(team.heroidx2, 0), std::exchange(team.heroidx3, 0)};
        if (step.ID > 2 && lastStep != step.ID && Rolls(4)) std::tie(team.heroidx2, team.heroidx3) = mates;
        const bool canLearn = Asked(step).first != 0 && HasPointsFor(step);
        return (!canLearn || lastStep != step.ID) && SpenderTest::DoAsHeLikes(step);
    }

    bool Rolls(uint32_t sides) { return dice() % sides == 0; }

    std::mt19937 dice{static_cast<uint32_t>(GetParam())};
    std::pair<uint32_t, uint32_t> mates;
};

TEST_P(GuideTest, WhoAlwaysPressesGoReachesTheLastStep) { PlayToTheEnd(); }
TEST_P(WalkerTest, ReachesTheLastStep) { PlayToTheEnd(); }
TEST_P(FighterTest, ReachesTheLastStep) {
    winsAtOnce = true;
    PlayToTheEnd();
}
TEST_P(SpenderTest, ReachesTheLastStep) {
    winsAtOnce = true;
    PlayToTheEnd();
}

TEST_P(ImpatientTest, ReachesTheLastStep) {
    winsAtOnce = true;
    skipsLessons = GetParam() % 2 == 0;
    SetSeed(static_cast<uint32_t>(GetParam()));
    Install();
    PlayUntilStep(0);
    if (Setting("FIGHTS", 0) != 0) PrintFights();
}

const auto seeds = testing::Range(1, 1 + Setting("SEEDS", 2));
INSTANTIATE_TEST_SUITE_P(Seeds, GuideTest, seeds);
INSTANTIATE_TEST_SUITE_P(Seeds, WalkerTest, seeds);
INSTANTIATE_TEST_SUITE_P(Seeds, FighterTest, seeds);
INSTANTIATE_TEST_SUITE_P(Seeds, SpenderTest, seeds);
INSTANTIATE_TEST_SUITE_P(Seeds, ImpatientTest, seeds);

}  // namespace
