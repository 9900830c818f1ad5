#pragma once

#include <string>
#include <vector>

#include "core/managers/SingletonComponent.h"
#include "data/tables/DesignEnums.h"
#include "engine/text/Json.h"
#include "engine/world/Event.h"
#include "engine/world/Lasting.h"
#include "net/HeroState.h"
#include "net/NetTypes.h"
#include "net/QWtpCallback.h"
#include "net/ServerList.h"

class QWNetworkRequest;
struct CS_Base;
struct SC_AccountLogin;
struct ServerDefKillMission;
struct ServerDefTrophyAchieve;

// The only way to the game server. Requests leave strictly one at a time in the order in which they were
// queued. A session that ran out is renewed unnoticed, and what fails is tried again after a pause that
// grows; after five failures in a row the player decides. Each send operation fills its request and queues it
// with the handler of its reply; in client mode it does nothing.
class QWNetworkMgr : public SingletonComponent<QWNetworkMgr> {
    DESCRIBED_COMPONENT
public:
    static constexpr QWDeviceType deviceType = QWDeviceType::Android;

    // After each completed reply: its status and reason, the reply text, the transport code. Does not tell
    // which request it belongs to; the reply's handler has run before. Not for failures of the server (500).
    // Screens use AwaitReply instead.
    Event<int32_t, std::string, std::string, int32_t> eventRecvPacket;

    // Set in the scene: nothing is sent. Copied into the client mode at initialisation.
    bool _LocalMode = true;
    static bool IsClientMode() { return *_isClientMode; }

    // Queues it; it leaves in a later frame. The callback may be empty.
    template <class Packet> void SendRequest(const Shared<Packet>& param, const QWtpCallback& callback) {
        Queue(param, Packet::StaticType(), callback);
    }
    // While any request is unanswered, also behind the box that asks to reconnect. One whose handler runs is answered.
    static bool IsWaitingRecv() { return *_waitingRecv != 0; }
    static constexpr int32_t requestTimeout() { return 20000; }  // milliseconds
    std::string GetRequestUrl() const { return _curServerAddress; }
    void ResetServerAddress();  // and forgets the session
    void ShowProgress();
    void HideProgress();  // lifts the veil; the waiting ends only with the last reply
    bool IsValidSession() const { return false; }

    template <class Packet> static std::string ToJson(const Packet& request) { return Json::Write(request); }
    // Empty for an empty text and for null; throws JsonError for what is no such reply.
    template <class T> static Shared<T> JsonToObject(const std::string& text) {
        Shared<T> reply;
        if (!text.empty()) Json::Read(text, reply);
        return reply;
    }

    // ---- What the queue knows; requests change it as they succeed and fail ----

    static constexpr int32_t loginNone = 0, loginRenewing = 1, loginReady = 2;

    std::string sessionKey;  // empty: none. Never logged.
    int32_t m_LoginStatus = loginReady;
    int32_t m_ReconnectStatus = 0;  // 1 while the player is asked: nothing leaves
    static constexpr int32_t m_FailMaxCount = 5;
    static constexpr int32_t m_ProcessingMaxCount = 1;
    static constexpr int32_t m_ReconnectMaxCount = 3;
    Shared<QWNetworkRequest> m_LoginRequest;  // renews the session, past the queue
    std::vector<Shared<QWNetworkRequest>> m_RequestQueue;

    // A handler that takes the reply, as a QWtpCallback.
    template <auto Handler>
    void Receive(int32_t errorCode, std::string errorMsg, std::string param, std::string result);
    void OnEventRecvPacket(int32_t errorCode, const std::string& resultValue);
    void OnLoginCompleted(int32_t errorCode, std::string errorMsg, std::string param, std::string result);

    // ---- Login ----

    void SendVersionCheck(const std::string& version);
    bool SendAccountConnect(const std::string& accesstoken, int32_t iPlatformLogin,
                            const std::string& fbsource, const std::string& adflag);
    void SendAccountLogin(const std::string& userid, const std::string& userkey, int32_t isguest);
    void SendAccountNickName(const std::string& nickname);
    void SendAccountLogout(bool force);
    // Fills every store from a login reply.
    void ProcessLogin(const Shared<SC_AccountLogin>& res);
    bool LoadServerData(const Shared<SC_AccountLogin>& res, std::string& errRegion);
    void OnUnusableReply();  // whose handler has thrown: the player logs in anew

    // ---- Heroes ----

    void SendHeroTalentLearn(int32_t heroidx, int32_t talent_id, int32_t talent_type);
    void SendHeroTalentChange(int32_t heroidx, int32_t talent_type);
    void SendHeroTalentReset(int32_t heroidx, int32_t talent_type);
    void SendHeroSkillDeck(int32_t heroidx, int32_t talent_type, int32_t skillslot, int32_t skillid);
    void SendHeroEquipItem(int32_t heroidx, int32_t presetslot, int32_t itemslottype, uint64_t itemidx);
    void SendHeroJewelEquip(uint64_t itemidx, int32_t jewelslot, uint64_t jewelidx);
    void SendHeroRuneEquip(int32_t heroidx, int32_t talent_type, int32_t runeslot, uint64_t runeidx);
    void SendHeroHelmetOff(int32_t heroidx, int32_t presetslot, bool show);
    void SendHeroTeam(GDE_MapType mapType, int32_t slot, int32_t heroidx1, int32_t heroidx2,
                      int32_t heroidx3);
    void SendTeamLeaderUpdate(int32_t presetslot, int32_t leaderslot);

    // ---- Items and smithy ----

    void SendHeroItemDisaaemble(const std::vector<uint64_t>& itemidxlist);
    void SendHeroEquipItemLock(uint64_t itemidx, bool lock);
    void SendEquipItemReinforce(uint64_t itemidx);
    void SendItemSocketing(uint64_t itemidx);
    void SenditemEnchantStart(uint64_t itemidx, int32_t enchanttype);
    void SenditemEnchantFinish(uint64_t itemidx, int32_t enchantindex);
    void SendItemCraftStart(int32_t slot, int32_t craftid, int32_t main_per1, int32_t main_per2,
                            int32_t main_per3);
    void SendItemCraftFinish(int32_t slot, int32_t craftid, int32_t mode);
    void SendItemCraftMaterialStart(int32_t craftid, int32_t multicraft);
    void SendCraftSlotUnlock();
    void SendRuneUpgrade(uint64_t runeidx);
    void SendItemUse(uint64_t idx, int32_t usecount, int32_t heroidx);
    void SendEquipInventoryExtend();

    // ---- Expeditions, stamina, the new day ----

    // False: not sent, because another answer is still awaited.
    bool SendExploreStart(int32_t id, int32_t npcid);
    bool SendExploreFinish(int32_t id, int32_t cancel, int32_t mode);
    bool SendExploreExtend();
    void SendFatigueRefresh();
    void SendDailyDungeonTicketRefresh();
    void SendBuyDailyTicket();
    bool SendDailyRefresh();  // false while another request is under way
    void SendDevRefresh(int32_t category);

    // ---- Missions and mail ----

    void SendMissionDailyRequest();
    void SendMissionDailyChange(int32_t missionId);
    void SendMissionDailyReward(int32_t missionId);
    void SendMissionDailyRewardAll(const std::vector<int32_t>& missionIds);
    void SendMissionWeeklyReward(int32_t missionId);
    void SendMissionWeeklyRewardAll(const std::vector<int32_t>& missionIds);
    void SendMissionPersonalReward(int32_t missionId);
    void SendGuideMissionReward(int32_t missionid);
    void SendAchieveReward(int32_t achieveId);
    void SendAchieveRewardAll(const std::vector<int32_t>& achieveIds);
    void SendMailList(uint64_t lastidx);
    void SendMailRecv(uint64_t mailidx);
    void SendMailRecvAll(const std::vector<uint64_t>& mailidxlist);
    void SendMailDelete(uint64_t mailidx);
    static bool IsRewardValueType(GDE_RewardType _reward_type);  // its value names a row
    static std::string GetDescText(GDE_RewardType _reward_type, int32_t _reward_value);  // of a mail's reward
    void CloseMissionClearWindow();
    void OnClickOK(bool ok);  // closes it, and lets the next popup come

    // ---- Battles ----

    void Send_MapPlayStart(GDE_MapType eMapType, int32_t mapId, int32_t sectorId, int32_t teamIdx,
                           const HeroStates& heroes, int32_t npchp, int32_t npcmp);
    void SendMapPlayContinue(GDE_MapType eMapType, int32_t mapId, int32_t sectorId, const HeroStates& heroes);
    void Send_MapPlayFinish(GDE_MapType eMapType, int32_t mapId, int32_t sectorId, QWPlayResult playResult,
                            int32_t playTime, int32_t clearLevel, const HeroStates& heroes,
                            const ServerList<ServerDefKillMission>& killlist, int32_t npchp, int32_t npcmp,
                            int32_t remainedHPRatio, const ServerList<ServerDefTrophyAchieve>& trophies);

    // ---- Shop and tutorial ----

    void SendBuyShopGambleItem(int32_t id);
    void SendBuyProduct(const std::string& productid, const std::string& paymentid,
                        const std::string& requestid, const std::string& signedrequest, int32_t isretry);
    void SendTutorialUpdate(int32_t id);
    void SendTutorialUpdate(const std::vector<int32_t>& idlist);

    // ---- Handlers of the replies ----
    // One that takes the reply runs when the server has accepted the request; a refusal is shown to the player
    // instead. Those with the four parameters of a QWtpCallback treat refusals in a way of their own.

    void OnRecvAccountNickName(const struct SC_ChangeNickName& reply);
    void OnRecvBuyShopGambleItem(int32_t errorCode, std::string errorMsg, std::string param,
                                 std::string result);
    void OnRecvVersionCheck(const struct SC_VersionCheck& reply);
    void OnRecvConnect(int32_t errorCode, std::string errorMsg, std::string param, std::string result);
    void OnRecvCraftSlotUnlock(const struct SC_CraftSlotUnlock& reply);
    void OnRecvHeroItemDisasemble(const struct SC_HeroItemDisaaemble& reply);
    void OnRecvHeroEquipItemLock(const struct SC_HeroEquipItemLock& reply);
    void OnRecvEquipItemReinforce(const struct SC_EquipItemReinforce& reply);
    void OnRecvHeroHelmetOff(const struct SC_HelmetOff& reply);
    void OnRecvHeroEquipItem(const struct SC_HeroItemEquipPreset& reply);
    void OnRecvHeroRuneEquip(const struct SC_HeroRuneEquipPreset& reply);
    void OnRecvHeroJewelEquip(const struct SC_HeroJewelEquip& reply);
    void OnRecvHeroSkillDeck(const struct SC_HeroSkillDeck& reply);
    void OnRecvHeroTalentChange(const struct SC_HeroTalentChange& reply);
    void OnRecvHeroTalentLearn(const struct SC_HeroTalentLearn& reply);
    void OnRecvHeroTalentReset(const struct SC_HeroTalentReset& reply);
    void OnRecvHeroTeam(const struct SC_HeroTeam& reply);
    void OnRecvEquipInventoryExtend(const struct SC_InvenExtendCount& reply);
    void OnRecvItemCraftFinish(const struct SC_ItemCraftFinish& reply);
    void OnRecvItemCraftStart(const struct SC_ItemCraftStart& reply);
    void OnRecvItemEnchantFinish(const struct SC_ItemEnchantFinish& reply);
    void OnRecvItemEnchantStart(const struct SC_ItemEnchantStart& reply);
    void OnRecvItemCraftMaterialStart(const struct SC_ItemCraftMaterialStart& reply);
    void OnRecvItemSocketing(const struct SC_ItemSocketing& reply);
    void OnRecvItemUse(const struct SC_ItemUse& reply);
    void OnRecvAccountLogin(int32_t errorCode, std::string errorMsg, std::string param, std::string result);
    void OnRecvAccountLogout(int32_t errorCode, std::string errorMsg, std::string param, std::string result);
    void OnRecvMapPlayContinue(int32_t errorCode, std::string errorMsg, std::string param,
                               std::string result);
    void Recv_MapPlayFinish(int32_t errorCode, std::string errorMsg, std::string param, std::string result);
    void TestBattleResultFailUI(bool isOK);
    void Recv_MapPalyStart(int32_t errorCode, std::string errorMsg, std::string param, std::string result);
    void OnRecvMissionDaily(const struct SC_MissionDailyRequest& reply);
    void OnRecvBuyProduct(int32_t errorCode, std::string errorMsg, std::string param, std::string result);
    void OnRecvRuneUpgrade(const struct SC_RuneUpgrade& reply);
    void OnRecvTeamLeaderUpdate(const struct SC_TeamLeaderUpdate& reply);
    void OnRecvBuyDailyTicket(const struct SC_BuyDailyTicket& reply);
    void OnRecvDevRefresh(const struct SC_DevRefresh& reply);
    void OnRecvDailyRefresh(const struct SC_DailyRefresh& reply);
    void OnRecvDailyDungeonTicketRefresh(const struct SC_DailyDungeonTicketRefresh& reply);
    void OnRecvFatigueRefresh(const struct SC_FatigueRefresh& reply);
    void OnRecvExploreExtend(const struct SC_ExploreExtend& reply);
    void OnRecvExploreFinish(const struct SC_ExploreFinish& reply);
    void OnRecvExploreStart(int32_t errorCode, std::string errorMsg, std::string param, std::string result);
    void OnRecvMailDelete(const struct SC_MailDelete& reply);
    void OnRecvMailList(const struct SC_MailList& reply);
    void OnRecvMailRecv(const struct SC_MailRecv& reply);
    void OnRecvMailRecvAll(const struct SC_MailRecvAll& reply);
    void OnRecvAchieveReward(const struct SC_AchieveReward& reply);
    void OnRecvAchieveRewardAll(const struct SC_AchieveRewardAll& reply);
    void OnRecvMissionDailyChange(const struct SC_MissionDailyChange& reply);
    void OnRecvMissionDailyReward(const struct SC_MissionDailyReward& reply);
    void OnRecvMissionDailyRewardAll(const struct SC_MissionDailyRewardAll& reply);
    void OnRecvGuideMissionReward(const struct SC_GuideMissionReward& reply);
    void OnRecvMissionPersonReward(const struct SC_MissionPersonalReward& reply);
    void OnRecvMissionDWeeklyReward(const struct SC_MissionWeeklyReward& reply);
    void OnRecvMissionWeeklyRewardAll(const struct SC_MissionWeeklyRewardAll& reply);
    void OnRecvTutorialUpdate(const struct SC_TutorialUpdate& reply);

protected:
    bool InitInstance() override;
    void ReleaseInstance() override { *_waitingRecv = 0; }
    void OnUpdate() override { OnCheckQueue(); }

private:
    friend class QWNetworkRequest;

    // Queues the request with the handler of its reply, see net/requests/Send.h. Nothing in client mode.
    template <auto Handler, class Packet> void Send(Packet request);
    void Queue(const Shared<CS_Base>& param, const TypeInfo& type, const QWtpCallback& callback);
    void OnCheckQueue();
    void RenewSession();
    void SendNext();
    bool HasUnanswered() const;
    void OnRequestAnswered();
    bool IsPauseOver(int64_t units) const;  // of 0.1 ms

    inline static Lasting<bool> _isClientMode{true};
    inline static Lasting<int32_t> _waitingRecv;
    std::string _curServerAddress;
    int32_t m_FailCount = 0;       // in a row, over all requests
    int64_t m_FailTime = 0;        // of the last one, see Helper_Time::GetCurTick; 0: no pause
    int32_t m_ReconnectCount = 0;  // boxes since the last success
};
