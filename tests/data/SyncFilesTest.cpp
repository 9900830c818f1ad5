#include <gtest/gtest.h>

#include "data/sync/ActorAnimSyncData.h"
#include "data/sync/AnimSyncIntegratedDataLoader.h"
#include "data/sync/ProjectileIntegratedDataLoader.h"
#include "data/tables/ActorTables.h"
#include "engine/platform/Log.h"
#include "support/SampleWorld.h"

namespace {

using Result = AnimSyncLoadResult;

// Writes files of any version.
struct OldWriter : BinaryWriter {
    explicit OldWriter(int32_t version) : version(version) { WriteInt32(version); }

    template <class Record> void WriteRecord(const Record& record) {
        BinaryWriter whole;
        size_t length = 0;
        std::span<const FieldSince> additions = Record::Additions();
        for (const FieldInfo& field : TypeOf<Record>().fields) {
            if (!additions.empty() && additions.front().field == field.name) {
                if (additions.front().version > version) break;
                additions = additions.subspan(1);
            }
            length++;
        }
        TypeInfo shortened = TypeOf<Record>();
        shortened.fields = shortened.fields.first(length);
        WriteVersionedRecord(*this, shortened, &record);
    }

    // Up to the size below which a file is refused.
    std::string Padded(size_t size) const {
        return bytes + std::string(size > bytes.size() ? size - bytes.size() : 0, '\0');
    }

    int32_t version;
};

AnimEventSaveInfo Event(std::string_view type, float time) {
    AnimEventSaveInfo event;
    event.sEventType = type;
    event.timeHit = time;
    return event;
}

class SyncFilesTest : public ::testing::Test {
protected:
    Result Load(const std::string& bytes) {
        world.animSyncs["model.bytes"] = bytes;
        return AnimSyncIntegratedDataLoader::LoadBinSyncData("model", syncs);
    }
    PROJECTILE_LOAD_RESULT LoadProjectile(const std::string& name, const std::string& bytes) {
        world.projectiles[name + ".bytes"] = bytes;
        return ProjectileIntegratedDataLoader::Load(name, projectile);
    }

    SampleWorld world;
    LogRecorder log;
    ActorAnimSyncData::Syncs syncs;
    DataRef<ProjectileData> projectile;
};

}  // namespace

TEST_F(SyncFilesTest, GoodAndDamagedAnimationFiles) {
    OldWriter newer(13), older(2), oldest(0), cut(12), endless(12);
    for (OldWriter* file : {&older, &cut, &endless}) {
        file->WriteInt32(file == &endless ? 2'000'000'000 : 1);
        file->WriteInt32(17);
        file->WriteString("\"swing\"");
        file->WriteInt32(ActorAnimSync::HashOf("SKILL_2"));
        file->WriteInt32(file == &older ? 2 : 3);
        file->WriteRecord(Event("HIT", 0.5f));
        file->WriteRecord(Event("hit", 0.7f));
    }
    oldest.WriteInt32(2);
    for (AnimEventSaveInfo event : {Event("HIT", 0.1f), Event("SOUND", 0.2f)}) {
        event.sAnimState = "ATTACK_1";
        oldest.WriteRecord(event);
    }

    const struct {
        const char* what;
        std::string bytes;
        Result result;
        size_t states;
    } cases[] = {
        {"one byte too small", std::string(63, '\0'), Result::Failed_Small_FileSize, 0},
        {"just large enough", std::string(64, '\0'), Result::Success, 0},
        {"too new", newer.Padded(64), Result::Failed_OverVersion, 0},
        {"version 2", older.bytes, Result::Success, 1},
        {"events that name their states", oldest.bytes, Result::Success, 1},
        {"ends among the events", cut.bytes, Result::Failed_Read_CrashFile, 1},
        {"more animations than bytes", endless.bytes, Result::Failed_Read_CrashFile, 1},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.what);
        syncs.clear();
        EXPECT_EQ(Load(test.bytes), test.result);
        EXPECT_EQ(syncs.size(), test.states);
    }
    EXPECT_EQ(AnimSyncIntegratedDataLoader::LoadBinSyncData("", syncs),
              Result::Failed_Invalid_Character_Name);
    EXPECT_EQ(AnimSyncIntegratedDataLoader::LoadBinSyncData("nobody", syncs), Result::NotFoundSyncFile);
    EXPECT_EQ(AnimSyncIntegratedDataLoader::LoadBinSyncData("../mark", syncs), Result::NotFoundSyncFile);
    EXPECT_EQ(AnimSyncIntegratedDataLoader::LoadBinSyncData("mark(Clone)", syncs), Result::Success);

    // What the cut file held until then is there; fields of later versions have their usual values.
    ASSERT_EQ(Load(older.bytes), Result::Success);
    const ActorAnimSync& sync = syncs.at(ANIM_STATE::SKILL_2).front();
    EXPECT_EQ(sync._aniFile, "swing");
    EXPECT_EQ(sync._eventInfoDic.at(ANIMEVENT_TYPE::HIT).size(), 1);
    const AnimEvent& unknown = sync._eventInfoDic.at(ANIMEVENT_TYPE::EFFECT).front();
    EXPECT_EQ(unknown.info.timeHit, 0.7f);
    EXPECT_EQ(unknown.info._scfx_fov_size, 46);
    EXPECT_EQ(unknown.info._fSoundVolume, 1);
}

TEST_F(SyncFilesTest, AnimationsOfAModelAreFoundByStateAndRune) {
    OldWriter file(12);
    file.WriteInt32(3);
    for (const auto& [id, state] : {std::pair{17, "SKILL_2"}, {217, "SKILL_2"}, {13, "no such state"}}) {
        file.WriteInt32(id);
        file.WriteString("");
        file.WriteInt32(ActorAnimSync::HashOf(state));
        file.WriteInt32(1);
        file.WriteRecord(Event("HIT", static_cast<float>(id)));
    }
    world.animSyncs["two_skills.bytes"] = file.bytes;
    GDS_Actor actor;
    actor.Bundle = "two_skills";
    const DataRef<ActorAnimSyncData> data = ActorAnimSyncData::LoadSyncData(DataRef<GDS_Actor>(&actor));

    EXPECT_EQ(data->GetNumAnimEvent(ANIM_STATE::SKILL_2, 217, ANIMEVENT_TYPE::HIT), 1);
    EXPECT_EQ(data->GetAnimSync(ANIM_STATE::SKILL_2, 117), nullptr);
    EXPECT_EQ(data->GetAnimSync(ANIM_STATE::IDLE, 13)->_animState, ANIM_STATE::IDLE);
    const std::vector<int32_t> wanted{217};
    std::vector<float> times;
    for (const DataRef<AnimEvent>& event : data->GetAllAnimEvents(&wanted))
        times.push_back(event->info.timeHit);
    EXPECT_EQ(times, (std::vector<float>{217, 13}));

    // Read once, and kept even when there is nothing to read.
    EXPECT_EQ(ActorAnimSyncData::LoadSyncData(DataRef<GDS_Actor>(&actor)), data);
    actor.Bundle = "missing";
    const DataRef<ActorAnimSyncData> missing = ActorAnimSyncData::LoadSyncData(DataRef<GDS_Actor>(&actor));
    EXPECT_TRUE(missing->_syncs.empty());
    world.animSyncs["missing.bytes"] = file.bytes;
    EXPECT_EQ(ActorAnimSyncData::LoadSyncData(DataRef<GDS_Actor>(&actor)), missing);
    EXPECT_EQ(ActorAnimSyncData::LoadSyncData(nullptr), nullptr);
}

TEST_F(SyncFilesTest, StatesAndSyncIds) {
    using enum ANIM_STATE;
    EXPECT_EQ(ActorAnimSync::HashOf("abc"), 96354);
    EXPECT_EQ(ActorAnimSync::GetAnimState(ActorAnimSync::HashOf("END")), IDLE);
    EXPECT_EQ(ActorAnimSync::GetAnimSyncID(SKILL_1, 2), 216);
    EXPECT_EQ(ActorAnimSync::GetAnimSyncID(ATTACK_1, 2), 13);
    const struct {
        GDE_SkillType type;
        int32_t aniID;
        ANIM_STATE state;
    } cases[] = {{GDE_SkillType::Active, 3, SKILL_3}, {GDE_SkillType::Active, 0, END},
                 {GDE_SkillType::Active, 11, IDLE},   {GDE_SkillType::Attack, 4, ATTACK_4},
                 {GDE_SkillType::Passive, 3, IDLE},   {GDE_SkillType::Passive, 0, IDLE}};
    for (const auto& test : cases)
        EXPECT_EQ(ActorAnimSync::GetSkillAnimState(test.type, test.aniID), test.state);
}

TEST_F(SyncFilesTest, GoodAndDamagedProjectileFiles) {
    ProjectileSaveInfo info;
    info.fFlySpeed = 9;
    info.sFlyType = "Bezier";
    info.copy_count = 2;
    info.vEffectOffsetScale = {3, 3, 3};
    info.vBezierCurveRate = {4, 4, 4};
    const auto file = [&](int32_t version) {
        OldWriter writer(version);
        writer.WriteRecord(info);
        return writer.bytes;
    };
    using enum PROJECTILE_LOAD_RESULT;
    const struct {
        const char* name;
        std::string bytes;
        PROJECTILE_LOAD_RESULT result;
        float speed;
        int32_t copies;
        float scale, curve;
    } cases[] = {
        {"small", std::string(31, '\0'), Failed_Small_FileSize, 5, 0, 1, 1},
        {"v1", file(1), Success, 9, 0, 1, 1},
        {"v6", file(6) + std::string(100, 'x'), Success, 9, 2, 1, 1},
        {"v7", file(7), Success, 9, 2, 3, 1},
        {"v11", file(11), Success, 9, 2, 3, 4},
        {"v12", OldWriter(12).Padded(200), Failed_OverVersion, 5, 0, 1, 1},
        {"cut", file(11).substr(0, 60), Failed_CrashBinary, 9, 0, 1, 1},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.name);
        EXPECT_EQ(LoadProjectile(test.name, test.bytes), test.result);
        EXPECT_EQ(projectile->info.fFlySpeed, test.speed);
        EXPECT_EQ(projectile->info.copy_count, test.copies);
        EXPECT_EQ(projectile->info.vEffectOffsetScale.x, test.scale);
        EXPECT_EQ(projectile->info.vBezierCurveRate.y, test.curve);
        EXPECT_EQ(projectile->eFlyType, PROJECTILE_FLY_TYPE::DIRECT);
        EXPECT_EQ(static_cast<bool>(ProjectileIntegratedDataLoader::GetProjData(test.name)),
                  test.result == Success);
    }
    EXPECT_EQ(ProjectileIntegratedDataLoader::Load("nothing", projectile), NotFoundProjectileFile);

    // A failure is not remembered; a kind that is there is not read or replaced again.
    LoadProjectile("small", "");
    const DataRef<ProjectileData> failed = projectile;
    EXPECT_EQ(LoadProjectile("small", file(11)), Success);
    EXPECT_EQ(failed->info.fFlySpeed, 5);
    EXPECT_EQ(LoadProjectile("small", ""), Success);
    ProjectileIntegratedDataLoader::AddProjData("small", ProjectileData());
    EXPECT_EQ(ProjectileIntegratedDataLoader::GetProjData("small")->info.fFlySpeed, 9);
}

// Names out of downloaded files become file names.
TEST_F(SyncFilesTest, NamesThatLeadElsewhereAreRefused) {
    ProjectileSaveInfo info;
    info.sHitEffectName = "../secret";
    info.sHitEffectName_second = "fine_01";
    OldWriter writer(11);
    writer.WriteRecord(info);
    EXPECT_EQ(LoadProjectile("thief", writer.bytes), PROJECTILE_LOAD_RESULT::Success);
    EXPECT_EQ(projectile->info.sHitEffectName, "");
    EXPECT_EQ(projectile->info.sHitEffectName_second, "fine_01");
    EXPECT_EQ(ProjectileIntegratedDataLoader::Load("a/b", projectile),
              PROJECTILE_LOAD_RESULT::NotFoundProjectileFile);
    EXPECT_TRUE(log.Contains("refused as a file name: ../secret"));
}

TEST_F(SyncFilesTest, NamesOfBonesAndEffects) {
    EXPECT_EQ(BoneType::TypeToEnum("x_Bip001_HeadTop_y"), BONE_TYPE::Bip001_HeadTop);
    EXPECT_EQ(EffectAttachType::TypeToEnum("TARGET_ONCE_POSITION"), EFFECT_ATTACH_TYPE::TARGET_ONCE_POSITION);
    EXPECT_EQ(EffectAttachType::TypeToEnum("ATTACH"), EFFECT_ATTACH_TYPE::ATTACH);
    EXPECT_EQ(SoundSyncBundleType::TypeToEnum("", "Voice", ""), SOUND_SYNC_BUNDLE_TYPE::Common);
    EXPECT_EQ(SoundSyncBundleType::TypeToEnum("a", "Voice", ""), SOUND_SYNC_BUNDLE_TYPE::Voice);
    Log::SetDebugBuild(true);
    EXPECT_EQ(EffectForwardType::TypeToEnum("nowhere"), EFFECT_FORWARD_TYPE::ACTOR);
    EXPECT_TRUE(log.Contains("failed EffectForwardType string to EFFECT_FORWARD_TYPE. used: nowhere"));
}
