#pragma once

#include "GameRun.h"
#include "battle/actor/Actor.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "battle/flow/stages/BattleStage.h"
#include "engine/platform/Log.h"
#include "engine/text/Json.h"
#include "game/Mailbox.h"
#include "net/packets/BattlePackets.h"

// The whole game with a prepared player, for battles from the start request to the result. His heroes fight
// by themselves. A test fails when anything was logged as an error.
class BattleRun : public GameRun {
protected:
    BattleRun() { SkipTo(DayOfWeek::Sunday); }  // when every dungeon is open
    ~BattleRun() override { EXPECT_EQ(Errors(), ""); }

    void Enter();            // to the lobby
    void ComeBack();         // the same after the game was ended, wherever it was
    void LeaveOutLessons();  // of a new player who has logged in, on both sides
    void OpenAllMaps();      // on the server; the level is that of the highest floor

    // These end when the first sector plays.
    void Begin(int32_t mapID);
    void BeginFloor(int32_t floor);
    void BeginSelected(bool resume = false);

    void Until(const std::function<bool()>& isDone, float seconds = 600);  // throws when it does not come
    void UntilSectorPlays(int32_t index);
    BattleFinishType UntilMapIsOver();  // the server has answered
    void UntilAnswered();
    // By mail, above whatever is open. What announces them is read and closed.
    void ClaimLevelAnd(const Mailbox::Gift& gift);
    static void Kill(ActorType side);

    static BattleHandle& handle() { return *BattleDataMgr::Instance()->selectedBattleHandle(); }
    static Ref<BattleStage> stage() { return BattleDataMgr::Instance()->curBattleStage; }
    Player& player();  // as the server has him
    SC_AccountLogin& account() { return player().state; }
    std::string Errors();  // since the last call

    // That the server has got, in order.
    template <class Packet> std::vector<Packet> Requests() const {
        std::vector<Packet> found;
        for (const std::string& text : host->Requests())
            if (text.find('"' + Packet().cmd + '"') != std::string::npos)
                Json::Read(text, found.emplace_back());
        return found;
    }

    LogRecorder log;
    bool isImpatient = true;    // while waiting, the player skips stories
    bool showsResults = false;  // otherwise no window opens after a sector, and the next begins by itself

private:
    struct Listener : SharedSelf<Listener> {
        void OnFinishMap(BattleFinishType type) { result = type; }
        void OnDecided(BattleFinishType) {
            if (!showsResults && stage()) stage()->CurBattleUI = nullptr;
        }
        void OnFinishSector(BattleFinishType type, bool) { OnDecided(type); }

        bool showsResults = false;
        BattleFinishType result = BattleFinishType::None;
    };
    void Listen();

    Shared<Listener> listener = MakeShared<Listener>();
};
