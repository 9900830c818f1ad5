#include "data/GameDB.h"
#include "data/ProgramItemScript.h"
#include "data/tables/ActorTables.h"
#include "lobby/LobbyMgr.h"
#include "meta/mail/MailDataMgr.h"
#include "meta/missions/MissionMgr.h"
#include "meta/rewards/AutoPopupMgr.h"
#include "meta/rewards/RewardProcessor.h"
#include "net/account/AccountMgr.h"
#include "net/account/ContentsUnlockChecker.h"
#include "net/account/Helper_Account.h"
#include "net/packets/MissionPackets.h"
#include "net/requests/RewardSteps.h"
#include "net/requests/Send.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "roster/heroes/HeroIndex.h"
#include "screens/heroes/info/HeroInfoWindow.h"
#include "ui/Localized.h"
#include "ui/windows/UIMgr.h"

namespace {

template <class T> Shared<std::vector<T>> ListOf(const std::vector<T>& values) {
    return MakeShared<std::vector<T>>(values);
}

// A record that came with its long keys would lose its values.
template <class Record> const Shared<Record>& Converted(const Shared<Record>& record) {
    if (record && record->a != 0) record->Convert();
    return record;
}

GDE_ContentsType Unlock(const Shared<ServerDefUnlockContent>& content) {
    GDE_ContentsType type = GDE_ContentsType::None;
    if (content) ContentsUnlockChecker::Instance()->TryContentUnlock(content->id, type);
    return type;
}

template <class Reply> Shared<Rewards> TakeDailyRewards(const Reply& reply) {
    const Shared<Rewards> set = Rewards::GetRewards(RewardPopupType::Default, 0);
    if (reply.freegem > 0)
        RewardProcessor::Process_reward_Currency(GDE_RewardType::FreeGem, reply.freegem, set);
    if (reply.missiontoken > 0)
        RewardProcessor::Process_reward_Currency(GDE_RewardType::MissionToken, reply.missiontoken, set);
    TakeRewards(reply.rewardlist, set);
    return set;
}

void BeginMissionDay(int32_t resetCount, const ServerList<ServerDefMission>& missions) {
    MissionMgr::Instance()->ResetDailyMission(resetCount);
    for (const Shared<ServerDefMission>& mission : Entries(missions))
        MissionMgr::Instance()->AddDailyMission(Converted(mission));
}

void TakeMailRewards(const ServerList<ServerDefReward>& rewards) {
    if (rewards) TakeAndQueueRewards(rewards, Rewards::GetRewards(RewardPopupType::Mail, 0));
}

void UnlockTalents(const std::vector<Shared<ServerDefTalentUnlock>>& unlocks) {
    const Shared<ActorDataMgr> heroes = ActorDataMgr::Instance();
    for (const Shared<ServerDefTalentUnlock>& unlock : unlocks) {
        const Shared<ActorData> hero = heroes->FindActor(SerialOf(unlock->heroidx));
        if (!hero) continue;
        const GDE_SkillTalentType type{unlock->talent_unlock_type};
        hero->SetTalent_unlock_type(type);
        hero->LoadTalentPresetFromServer(
            type, MakeShared<ServerDefHeroTalentPreset>(ServerDefHeroTalentPreset{
                      .talenttype = ToInt(type), .ultimate_skill = unlock->ultimate_skillid}));
        hero->UpdateUnlockDefaultTalentList(type);
        hero->ChangeTalentPreset(hero->talent_type);
    }
    if (heroes->actorInfoWindow) heroes->actorInfoWindow->Refresh();
}

}  // namespace

void QWNetworkMgr::SendMissionDailyRequest() {
    Send<&QWNetworkMgr::OnRecvMissionDaily>(CS_MissionDailyRequest{});
}

void QWNetworkMgr::SendMissionDailyChange(int32_t missionId) {
    Send<&QWNetworkMgr::OnRecvMissionDailyChange>(CS_MissionDailyChange{.id = missionId});
}

void QWNetworkMgr::SendMissionDailyReward(int32_t missionId) {
    Send<&QWNetworkMgr::OnRecvMissionDailyReward>(CS_MissionDailyReward{.id = missionId});
}

void QWNetworkMgr::SendMissionDailyRewardAll(const std::vector<int32_t>& missionIds) {
    Send<&QWNetworkMgr::OnRecvMissionDailyRewardAll>(CS_MissionDailyRewardAll{.idlist = ListOf(missionIds)});
}

void QWNetworkMgr::SendMissionWeeklyReward(int32_t missionId) {
    Send<&QWNetworkMgr::OnRecvMissionDWeeklyReward>(CS_MissionWeeklyReward{.id = missionId});
}

void QWNetworkMgr::SendMissionWeeklyRewardAll(const std::vector<int32_t>& missionIds) {
    Send<&QWNetworkMgr::OnRecvMissionWeeklyRewardAll>(
        CS_MissionWeeklyRewardAll{.idlist = ListOf(missionIds)});
}

void QWNetworkMgr::SendMissionPersonalReward(int32_t missionId) {
    Send<&QWNetworkMgr::OnRecvMissionPersonReward>(CS_MissionPersonalReward{.id = missionId});
}

void QWNetworkMgr::SendGuideMissionReward(int32_t missionid) {
    Send<&QWNetworkMgr::OnRecvGuideMissionReward>(CS_GuideMissionReward{.id = missionid});
}

void QWNetworkMgr::SendAchieveReward(int32_t achieveId) {
    Send<&QWNetworkMgr::OnRecvAchieveReward>(CS_AchieveReward{.id = achieveId});
}

void QWNetworkMgr::SendAchieveRewardAll(const std::vector<int32_t>& achieveIds) {
    Send<&QWNetworkMgr::OnRecvAchieveRewardAll>(CS_AchieveRewardAll{.idlist = ListOf(achieveIds)});
}

void QWNetworkMgr::SendMailList(uint64_t lastidx) {
    Send<&QWNetworkMgr::OnRecvMailList>(CS_MailList{.lastidx = lastidx});
}
void QWNetworkMgr::SendMailRecv(uint64_t mailidx) {
    Send<&QWNetworkMgr::OnRecvMailRecv>(CS_MailRecv{.mailidx = mailidx});
}

void QWNetworkMgr::SendMailRecvAll(const std::vector<uint64_t>& mailidxlist) {
    Send<&QWNetworkMgr::OnRecvMailRecvAll>(CS_MailRecvAll{.mailidxlist = ListOf(mailidxlist)});
}

void QWNetworkMgr::SendMailDelete(uint64_t mailidx) {
    Send<&QWNetworkMgr::OnRecvMailDelete>(CS_MailDelete{.mailidx = mailidx});
}

// ---- Missions ----

void QWNetworkMgr::OnRecvAchieveReward(const SC_AchieveReward& reply) {
    Unlock(reply.newunlockcontent);
    if (reply.newachieve) MissionMgr::Instance()->AddAchieve(Converted(reply.newachieve), false);
    MissionMgr::Instance()->OnRecvAchieveReward(reply.id, TakeRewards(reply.rewardlist));
}

void QWNetworkMgr::OnRecvAchieveRewardAll(const SC_AchieveRewardAll& reply) {
    for (const Shared<ServerDefUnlockContent>& content : Entries(reply.newunlockcontent)) Unlock(content);
    for (const Shared<ServerDefAchieve>& achieve : Entries(reply.newachieve))
        MissionMgr::Instance()->AddAchieve(Converted(achieve), false);
    const Shared<Rewards> set = TakeRewards(reply.rewardlist);
    for (const int32_t id : Entries(reply.idlist)) MissionMgr::Instance()->OnRecvAchieveReward(id, set);
}

void QWNetworkMgr::OnRecvMissionDailyReward(const SC_MissionDailyReward& reply) {
    MissionMgr::Instance()->OnRecvDailyMissionReward(reply.id, TakeDailyRewards(reply));
}

void QWNetworkMgr::OnRecvMissionDailyRewardAll(const SC_MissionDailyRewardAll& reply) {
    const Shared<Rewards> set = TakeDailyRewards(reply);
    for (const int32_t id : Entries(reply.idlist)) MissionMgr::Instance()->OnRecvDailyMissionReward(id, set);
}

void QWNetworkMgr::OnRecvMissionDailyChange(const SC_MissionDailyChange& reply) {
    MissionMgr::Instance()->OnRecvChangeMission(reply.id, Converted(reply.dailymission),
                                                reply.dailymissionresetcount);
    MissionMgr::Instance()->OnDailyMissionChange();
}

void QWNetworkMgr::OnRecvMissionDaily(const SC_MissionDailyRequest& reply) {
    BeginMissionDay(reply.dailymissionresetcount, reply.dailymissionlist);
}

void QWNetworkMgr::OnRecvMissionDWeeklyReward(const SC_MissionWeeklyReward& reply) {
    MissionMgr::Instance()->OnRecvWeeklyMissionReward(reply.id, TakeRewards(reply.rewardlist));
    if (reply.newmission) MissionMgr::Instance()->AddWeeklyMission(Converted(reply.newmission));
}

void QWNetworkMgr::OnRecvMissionWeeklyRewardAll(const SC_MissionWeeklyRewardAll& reply) {
    const Shared<Rewards> set = TakeRewards(reply.rewardlist);
    for (const int32_t id : Entries(reply.idlist)) MissionMgr::Instance()->OnRecvWeeklyMissionReward(id, set);
    for (const Shared<ServerDefMission>& mission : Entries(reply.newmissionlist))
        MissionMgr::Instance()->AddWeeklyMission(Converted(mission));
}

void QWNetworkMgr::OnRecvMissionPersonReward(const SC_MissionPersonalReward& reply) {
    const Ref<MissionMgr> missions = MissionMgr::Instance();
    missions->OnRecvPersonalMissionReward(reply.id, TakeRewards(reply.rewardlist));
    missions->OnMapPersonalStory();
    if (reply.newmission) missions->AddPersonalMission(Converted(reply.newmission));
}

void QWNetworkMgr::OnRecvGuideMissionReward(const SC_GuideMissionReward& reply) {
    const Ref<MissionMgr> missions = MissionMgr::Instance();
    const GDE_ContentsType unlocked = Unlock(reply.newunlockcontent);
    if (reply.rewardlist) {
        const Shared<Rewards> set = TakeRewards(reply.rewardlist);
        set->UnlockContent = unlocked;
        missions->OnRecvGuideMissionReward(reply.id, set);
    }
    if (reply.unlock_talent_list) UnlockTalents(*reply.unlock_talent_list);
    if (reply.newguidemission)
        missions->UpdateGuideMission(Converted(reply.newguidemission));
    else
        missions->LastGuideMissionComplete(nullptr);
    for (const Shared<ServerDefMission>& mission : Entries(reply.personalmissionlist)) Converted(mission);
    if (reply.personalmissionlist) missions->InitPersonalMissions(reply.personalmissionlist);
    if (reply.dailymissionlist) BeginMissionDay(reply.dailymissionresetcount, reply.dailymissionlist);
    if (reply.explorebonus) AccountMgr::Instance()->LoadExploreBonusList(reply.explorebonus);
}

void QWNetworkMgr::CloseMissionClearWindow() {
    if (UIMgr::Instance()->IsOpenSubWindowList(SubWindowType::missionClear))
        UIMgr::Instance()->CloseRemoveSubWindow(SubWindowType::missionClear);
}

void QWNetworkMgr::OnClickOK(bool ok) {
    if (!ok) return;
    CloseMissionClearWindow();
    if (LobbyMgr::Instance()->IsLoadedLobby() && AutoPopupMgr::Instance()->HasAutoPopupList(true))
        AutoPopupMgr::Instance()->OpenAutoPopupList();
}

// ---- Mail ----

void QWNetworkMgr::OnRecvMailList(const SC_MailList& reply) {
    MailDataMgr::Instance()->Recv_MainList(MakeShared<SC_MailList>(reply));
}

void QWNetworkMgr::OnRecvMailRecv(const SC_MailRecv& reply) {
    if (reply.noticeread)
        MailDataMgr::Instance()->NoticeReadMailData(reply.mailidx);
    else
        MailDataMgr::Instance()->RemoveMailData(reply.mailidx);
    TakeMailRewards(reply.rewardlist);
}

void QWNetworkMgr::OnRecvMailRecvAll(const SC_MailRecvAll& reply) {
    if (!reply.mailidxlist) return;
    MailDataMgr::Instance()->RemoveMailDataAll(*reply.mailidxlist);
    TakeMailRewards(reply.rewardlist);
}

void QWNetworkMgr::OnRecvMailDelete(const SC_MailDelete& reply) {
    MailDataMgr::Instance()->RemoveMailData(reply.mailidx);
}

bool QWNetworkMgr::IsRewardValueType(GDE_RewardType _reward_type) {
    return _reward_type == GDE_RewardType::Actor || _reward_type == GDE_RewardType::ItemEquip;
}

std::string QWNetworkMgr::GetDescText(GDE_RewardType _reward_type, int32_t _reward_value) {
    const std::string amount = Helper_Account::ConvertGoodsNumber(_reward_value);
    const auto oneOf = [&](const std::string& key, const auto& row, const std::string& unknown) {
        return Localized(key, {row ? Localized(row->InName) : unknown, "1"});
    };
    switch (_reward_type) {
        case GDE_RewardType::Gold: return Localized("ui_mail_gold", {amount});
        case GDE_RewardType::FreeGem:
        case GDE_RewardType::PaidGem: return Localized("ui_mail_gem", {amount});
        case GDE_RewardType::TeamExp: return Localized("ui_mail_teamexp", {amount});
        case GDE_RewardType::ItemEquip:
            return oneOf("ui_mail_item", GameDB::Instance()->FindItem(_reward_value), "Item");
        case GDE_RewardType::Actor:
            return oneOf("ui_mail_hero_card", GameDB::Instance()->FindActor(_reward_value), "Actor");
        default: return {};
    }
}
