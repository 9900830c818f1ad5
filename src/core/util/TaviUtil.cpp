#include "core/util/TaviUtil.h"

#include <cmath>

#include "core/util/ExtendUtility.h"
#include "engine/math/Math.h"
#include "engine/platform/Files.h"
#include "engine/platform/Log.h"
#include "engine/text/Format.h"
#include "engine/world/Scene.h"
#include "meta/missions/MissionMgr.h"
#include "meta/rewards/RewardProcessor.h"
#include "meta/rewards/Rewards.h"
#include "net/account/ContentsUnlockChecker.h"
#include "net/packets/ServerRecords.h"
#include "roster/heroes/ActorDataMgr.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(TaviUtil, Component,
                   FIELDS(debugActor, debugskillid, showdmg, showSkillAreaEffect, showTargetSelectLog,
                          showProbRandLog, showKnockBackTime, debugBundle, _checkGameObjs, _pringDiffDic))

int32_t TaviUtil::GetCastingInt(float val) { return Math::ToInt(val + _float2IntEpsilon); }

uint64_t TaviUtil::getNextUniqueID() { return ActorDataMgr::Instance()->NewSerialID_ForClientOnly(); }

bool TaviUtil::VectorEquals(const Vector3& lhs, const Vector3& rhs, float epsilon) {
    return std::abs(lhs.x - rhs.x) <= epsilon && std::abs(lhs.y - rhs.y) <= epsilon &&
           std::abs(lhs.z - rhs.z) <= epsilon;
}

std::string TaviUtil::GetThousandCommaText(int32_t data) { return FormatInteger(data, "N0"); }

bool TaviUtil::IsShowDebugLog() {
    if (*_bNeedCheckShowLog) {
        *_bNeedCheckShowLog = false;
        *_bShowDebugLog = Files::Exists("dfile.bin");
    }
    return *_bShowDebugLog;
}

void TaviUtil::SetLayerRecursively(const Ref<SceneObject>& target, int32_t layer) {
    ExtendUtility::SetLayerRecursively(target, layer);
}

// ---- The developer's tool ----

void TaviUtil::OnStart() {
    *_instance = Ref<TaviUtil>(this);
    CopySwitches();
}

void TaviUtil::CopySwitches() {
    *_debugActorID = debugActor;
    *_debugskillid = debugskillid;
    *_showdmg = showdmg;
    *_showSkillAreaEffect = showSkillAreaEffect;
    *_showTargetSelectLog = showTargetSelectLog;
    *_showProbRandLog = showProbRandLog;
    *_showKnowckBackTime = showKnockBackTime;
}

void TaviUtil::OnUpdate() {
    CopySwitches();
    if (!_checkGameObjs) return;
    CheckGameObjs();
    _checkGameObjs = false;
}

void TaviUtil::CheckGameObjs() {
    std::map<std::string, int32_t> counts;
    for (const Scene* scene : Scenes::Loaded())
        for (const Ref<SceneObject>& root : scene->GetRoots()) {
            std::vector<Ref<SceneObject>> objects{root};
            for (size_t i = 0; i < objects.size(); ++i)
                for (const Ref<SceneObject>& child : objects[i]->GetChildren()) objects.push_back(child);
            FillDic(counts, objects);
        }
    if (!_dicGOs.empty() && _pringDiffDic)
        for (const auto& [name, count] : counts)
            if (const int32_t difference = count - _dicGOs[name]; difference > 0)
                Log::Info(FormatText("Diff GameObjs : {0} , diff {1}", name, difference));
    _dicGOs = std::move(counts);
}

void TaviUtil::FillDic(std::map<std::string, int32_t>& dic, const std::vector<Ref<SceneObject>>& objs) {
    for (const Ref<SceneObject>& object : objs) ++dic[object->name];
}

// ---- Rewards without a server ----

static ServerDefReward GetNewRewardItem() {
    ServerDefReward reward;
    reward.type = static_cast<int32_t>(GDE_RewardType::ItemEquip);
    reward.itemidx = TaviUtil::getNextUniqueID();
    reward.itemid = 201;
    reward.level = 3;
    return reward;
}

static Routine WaitForReply(float delay) {
    UIMgr::Instance()->OpenLoadingUI(true, 0);
    co_await WaitSeconds(delay);
    UIMgr::Instance()->OpenLoadingUI(false, 0);
}

static Shared<Rewards> ApplyRewards() {
    const Shared<Rewards> rewards = Rewards::GetRewards(RewardPopupType::Default, 0);
    RewardProcessor::Process_reward_Currency(GDE_RewardType::FreeGem, 111, rewards);
    RewardProcessor::Process_reward_Currency(GDE_RewardType::MissionToken, 222, rewards);
    ServerDefReward item = GetNewRewardItem();
    RewardProcessor::Process_reward(item, rewards, false, true);
    return rewards;
}

void TaviUtil::TestSendMissionDailyReward(int32_t id) { (*_instance)->StartRoutine(FakeRecvReward(id, 2)); }

void TaviUtil::TestSendGuideMissionReward(int32_t id) {
    (*_instance)->StartRoutine(FakeRecvGuideReward(id, 2));
}

Routine TaviUtil::FakeRecvReward(int32_t id, float delay) {
    co_await WaitForReply(delay);
    MissionMgr::Instance()->OnRecvDailyMissionReward(id, ApplyRewards());
}

Routine TaviUtil::FakeRecvGuideReward(int32_t id, float delay) {
    co_await WaitForReply(delay);
    const Shared<Rewards> rewards = ApplyRewards();
    ContentsUnlockChecker::Instance()->TryContentUnlock(2, rewards->UnlockContent);
    MissionMgr::Instance()->OnRecvGuideMissionReward(id, rewards);
    const Shared<ServerDefGuideMission> next = MakeShared<ServerDefGuideMission>();
    next->id = id + 1;
    MissionMgr::Instance()->UpdateGuideMission(next);
}
