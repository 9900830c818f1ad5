#include <gtest/gtest.h>

#include "PackedContent.h"
#include "battle/combat/FireSoundInfo.h"
#include "core/loading/LoadTaskMgr.h"
#include "core/storage/Sound.h"
#include "data/GameDB.h"
#include "data/tables/SkillTables.h"
#include "engine/Testing.h"
#include "engine/Time.h"
#include "engine/sound/SoundDevice.h"
#include "pack/SoundMaker.h"
#include "presentation/sound/SoundMgr.h"
#include "support/SampleWorld.h"

namespace {

struct SoundTest : ::testing::Test {
    SoundTest() {
        const std::string ogg = MakeSoundOgg("ui_levelup_window");
        static const PackedContent packed({{"resources/BGM/BGM_Title.ogg", ogg},
                                           {"bundles/BGM/BGM_Lobby.ogg", ogg},
                                           {"bundles/BGM/BGM_Battle.ogg", ogg},
                                           {"bundles/BGM/BGM_Boss.ogg", ogg},
                                           {"bundles/Sounds/SoundCommon/hit.wav", MakeSound("hit")},
                                           {"bundles/Sounds/SoundUI/ui_error_msgbox.wav", MakeSound("click")},
                                           {"bundles/Sounds/SoundUI/ui_boss_ready.ogg", ogg}},
                                          {"bundles/Sounds/SoundComponent"});
        packed.Use();
        *LoadTaskMgr::_isPassedDownloadBundle = true;
        sounds = SoundMgr::Instance();
        sounds->SetBGMVolume(1);
        sounds->volume_Effect = sounds->volume_Game_Effect = 1;
    }

    // "BGM_Lobby 0.50", or what else is heard.
    static std::string Heard() {
        std::string all;
        for (const SoundDevice::Sound& sound : SoundDevice::Playing()) {
            char volume[16];
            snprintf(volume, sizeof(volume), " %.2f", static_cast<double>(sound.volume));
            all += (all.empty() ? "" : ", ") + sound.clip + volume;
        }
        return all;
    }

    TestWorld world;
    SampleWorld sample;
    Ref<SoundMgr> sounds;
};

TEST_F(SoundTest, MusicFadesFromOnePieceToTheNext) {
    sounds->PlayBGM("BGM_Lobby", true, 1, 0);
    EXPECT_EQ(Heard(), "BGM_Lobby 1.00");

    sounds->PlayBGM("BGM_Battle", true, 1, 1);
    Testing::RunSeconds(0.5f);
    EXPECT_EQ(sounds->CurBGMPath(), "BGM_Battle");
    sounds->PlayBGM("BGM_Boss", true, 1, 1);  // another one after all: the fade begins anew from here
    Testing::RunSeconds(0.5f);
    EXPECT_EQ(Heard().substr(0, 13), "BGM_Lobby 0.2");
    sounds->PlayBGM("BGM_Lobby", true, 1, 1);  // or rather not
    Testing::RunSeconds(0.5f);
    EXPECT_EQ(Heard().substr(0, 13), "BGM_Lobby 0.6");
    Testing::RunSeconds(2);
    EXPECT_EQ(Heard(), "BGM_Lobby 1.00");

    const Hold pause = Time::Pause();
    sounds->PlayBGM("BGM_Boss", true, 1, 1);
    Testing::RunSeconds(1.02f);
    EXPECT_EQ(sounds->CurBGMPath(), "BGM_Boss");
    Testing::RunFrames(20);
    sounds->SetBGMVolume(0.5f);
    Testing::RunFrames(1);
    EXPECT_EQ(Heard().substr(0, 12), "BGM_Boss 0.2");
    Testing::RunFrames(30);
    EXPECT_EQ(Heard(), "BGM_Boss 0.50");

    for (const auto& [id, row] : GameDB::Instance()->DB_SoundMgr.DataList)
        if (row->SoundType == GDE_SoundType::BGM) const_cast<GDS_Sound&>(*row).VolumePC = 0.5f;
    sounds->PlayBGM("BGM_Lobby", true, 0, 0);
    EXPECT_EQ(Heard(), "BGM_Lobby 0.25");
    sounds->SetBGMVolume(1);
    EXPECT_EQ(Heard(), "BGM_Lobby 0.50");

    sounds->StopBGM(1);
    EXPECT_EQ(sounds->CurBGMPath(), "");
    Testing::RunSeconds(1.1f);
    EXPECT_EQ(Heard(), "");
}

TEST_F(SoundTest, MutedMusicComesBackFromItsBeginning) {
    sounds->PlayBGM("BGM_Lobby", true, 0, 0);
    sounds->PlayBGM("BGM_Battle", true, 1, 0);
    sounds->SetBGMMute(true);
    Testing::RunSeconds(2);
    EXPECT_EQ(Heard(), "");
    sounds->SetBGMMute(false);
    EXPECT_EQ(Heard(), "BGM_Battle 1.00");
    sounds->SetBGMMute(true);
    sounds->PlayBGM("BGM_Boss", true, 0, 0);
    EXPECT_EQ(sounds->CurBGMPath(), "BGM_Boss");  // a story brings back what it finds here
    sounds->SetBGMMute(false);
    EXPECT_EQ(Heard(), "BGM_Boss 1.00");
}

TEST_F(SoundTest, MusicMayBeCachedWhileItPlays) {
    sounds->CacheBGM("BGM_Lobby");
    sounds->PlayBGM("BGM_Lobby", true, 0, 0);
    sounds->CacheBGM("BGM_Lobby");
    sounds->CacheBGM("BGM_Boss");
    EXPECT_EQ(Heard(), "BGM_Lobby 1.00");
    sounds->CacheBGM("BGM_Lobby");
    sounds->StopBGM(0);
    sounds->PlayBGM("BGM_Lobby", true, 0, 0);
    EXPECT_EQ(Heard(), "BGM_Lobby 1.00");
    sounds->PlayBGM("BGM_Nowhere", true, 0, 0);
    EXPECT_EQ(Heard(), "");

    sounds->PlayBGM_Intro();
    EXPECT_EQ(Heard(), "BGM_Title 1.00");
    EXPECT_EQ(sounds->CurBGMPath(), "");
}

TEST_F(SoundTest, SoundsPlayAtTheirVolumeAndGoBack) {
    sounds->PlayUISound(UISoundType::Disassemble_Start);
    sounds->PlayUISound(UISoundType::None);
    EXPECT_EQ(Heard(), "");
    sounds->volume_Effect = 0.5f;
    sounds->PlayUISound(UISoundType::MsgBox_Error);
    sounds->PlayUISound(UISoundType::Boss_Ready);
    EXPECT_EQ(Heard(), "ui_error_msgbox 0.50, ui_boss_ready 0.50");

    const auto hit = [](GDE_ActorGradeType grade) {
        return FireSoundInfo::GetInfo(AssetBundleType::SoundCommon, "hit", "", GDE_SoundType::Struck, grade,
                                      0.5f);
    };
    Testing::RunSeconds(10);
    EXPECT_EQ(Heard(), "");
    sounds->PlayEffect(hit(GDE_ActorGradeType::None));
    sounds->PlayEffect(hit(GDE_ActorGradeType::Boss));
    EXPECT_EQ(Heard(), "hit 0.50, hit 0.17");
    sounds->StopUISound();
    EXPECT_EQ(Heard(), "hit 0.50");
    sounds->StopUISound();  // it has gone back
    Testing::RunSeconds(10);
    EXPECT_EQ(Heard(), "");
    sounds->volume_Game_Effect = 0;
    sounds->PlayEffect(hit(GDE_ActorGradeType::None));
    EXPECT_EQ(Heard(), "");
}

}  // namespace
