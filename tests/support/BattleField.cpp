#include "support/BattleField.h"

#include "assets/ShaderCacheMgr.h"
#include "battle/combat/projectiles/ProjectileMgr.h"
#include "battle/states/ActorFSM_Idle.h"
#include "core/managers/GameMgr.h"
#include "core/loading/LoadTaskMgr.h"
#include "core/pools/ObjectPoolMgr.h"
#include "data/GameDB.h"
#include "engine/text/Json.h"
#include "engine/Time.h"
#include "engine/walk/WalkGround.h"
#include "game/GameRules.h"
#include "net/QWNetworkMgr.h"
#include "net/packets/LoginPackets.h"
#include "presentation/effects/ScreenEffectMgr.h"
#include "presentation/sound/SoundMgr.h"
#include "roster/heroes/ActorDataMgr.h"
#include "roster/heroes/ActorData.h"
#include "support/GameData.h"
#include "ui/windows/UIMgr.h"
#include "ui/localize/LocalizeMgr.h"

namespace {

void LogIn() {
    GameRules server(*GameDB::Instance());
    const Player& player = server.AccountOf("phone");
    CS_AccountLogin request;
    request.userid = player.userid;
    request.userkey = player.userkey;
    const auto login = QWNetworkMgr::JsonToObject<SC_AccountLogin>(server.Answer(Json::Write(request)));
    std::string failure;
    if (!QWNetworkMgr::Instance()->LoadServerData(login, failure)) throw std::runtime_error(failure);
}

}  // namespace

BattleField::BattleField(uint64_t seed, const std::function<void(SampleWorld&)>& changeData) {
    if (changeData) changeData(sample);
    UsePackedWorld();
    *LoadTaskMgr::_isPassedDownloadBundle = true;
    LocalizeMgr::Instance()->Initialize();
    LocalizeMgr::Instance()->ChangeLocale(LanguageType::English, false, true);
    UIMgr::Instance()->Initialize();
    ObjectPoolMgr::Instance()->Initialize();
    ShaderCacheMgr::Instance()->Initialize();
    ScreenEffectMgr::Instance()->Initialize();
    SoundMgr::Instance()->Initialize();
    ProjectileMgr::Instance()->Initialize();
    GameMgr::Instance();
    LoadTaskMgr::Instance()->IsLoading = true;  // else it goes on to the logo
    Testing::RunFrame(Time::FixedStep());
    LoadTaskMgr::Instance()->IsLoading = false;
    LogIn();
    WalkGround::LoadFlat();
    Log::SetDebugBuild(true);
    NewFight(seed);
}

BattleField::~BattleField() { Testing::Reset(); }

void BattleField::NewFight(uint64_t seed) {
    if (stage) {
        for (const ActorType side : {ActorType::Player, ActorType::Enemy})
            for (const Ref<Actor>& unit : BattleStage::Actors(stage->GetActorList(side)))
                stage->RemoveActor(unit);
        ProjectileMgr::Instance()->ReleaseProjectileAll();
        DestroyNow(stage->GetObject());
    }
    stage = SceneObject::Create("Stage")->AddComponent<BattleStage>();
    stage->BeginFight(seed);
}

Ref<Actor> BattleField::AddHero(uint64_t serial, const Vector3& place) {
    const auto slot = static_cast<int32_t>(stage->GetActorList(ActorType::Player).size());
    BattleActorData data = BattleActorData::OfHero(*ActorDataMgr::Instance()->FindActor(serial), slot);
    data.spawnPos = place;
    data.spawnRot = Quaternion::LookRotation(Vector3::right);
    return Add(ActorType::Player, data);
}

Ref<Actor> BattleField::AddMonster(int32_t actorID, const Vector3& place, int32_t level, ActorFlag flag) {
    const Quaternion facing = Quaternion::LookRotation(Vector3::left);
    return Add(ActorType::Enemy,
               {.actorID = actorID, .actorLevel = level, .spawnPos = place, .spawnRot = facing}, flag);
}

Ref<Actor> BattleField::Add(ActorType side, const BattleActorData& data, ActorFlag flag) {
    return BattleStage::CreateActorInField(stage, side, data, ActorFSM_Idle::Instance(), flag);
}

void BattleField::RunSteps(int32_t count) { Testing::RunFrames(count, Time::FixedStep()); }

bool BattleField::RunUntil(const std::function<bool()>& isDone, float seconds) {
    for (; seconds > 0 && !isDone(); seconds -= frameSeconds) Testing::RunFrame(frameSeconds);
    return isDone();
}

bool BattleField::IsDecided() const {
    return stage->GetValidActorCount(ActorType::Player) == 0 ||
           stage->GetValidActorCount(ActorType::Enemy) == 0;
}

std::string BattleField::Errors() const {
    std::string errors;
    for (const LogRecorder::Line& line : log.lines)
        if (line.level == LogLevel::Error) errors += line.text + "\n";
    return errors;
}
