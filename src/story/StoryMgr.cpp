#include "story/StoryMgr.h"

#include "assets/ResourceMgr.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "battle/flow/stages/BattleStage.h"
#include "core/storage/GameOption.h"
#include "data/GameDB.h"
#include "data/tables/BattleTables.h"
#include "data/tables/StoryTables.h"
#include "lobby/select/MapDataMgr.h"
#include "net/account/PlayerData.h"
#include "presentation/sound/SoundMgr.h"
#include "story/Story_Dialog.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(StoryMgr, SingletonComponent<StoryMgr>, FIELDS())

namespace {

constexpr const char* bossMusic = "BGM_BattleBoss";  // goes on through a story

}  // namespace

Routine StoryMgr::LoadStoryDialog(DataRef<GDS_Story> story, DataRef<GDS_BattleChapter> chapter,
                                  Ref<BattleStage> stage, CineType cineType, int32_t, bool enableSkip,
                                  float delayRelease) {
    if (_isLoadedDialog && _curDialog) _curDialog->Release();  // it would take this chain with it later
    _delayReleaseDialog = delayRelease;
    _enableSkip = enableSkip;
    _cineType = cineType;
    _bDoneChapterIntroFadeIn = false;
    const bool isDialog = story && story->StoryType == GDE_StoryType::Dialog;
    _curDialog = isDialog ? ResourceMgr::Instance()->LoadStoryDialog() : nullptr;
    _isLoadedDialog = static_cast<bool>(_curDialog);
    EndDialog = !_isLoadedDialog;
    if (!EndDialog) UIMgr::Instance()->MakeWayForStory();
    // On the window, so that it is shown also when the caller's routine is stopped. That routine in turn must
    // go on when the player's tap stops this one, which awaiting it would not do.
    const RoutineHandle firstRow =
        _curDialog ? _curDialog->StartRoutine(ShowChain(story, chapter, stage)) : nullptr;
    while (firstRow.IsRunning()) co_await NextFrame();
    co_await NextFrame();
}

Routine StoryMgr::ShowChain(DataRef<GDS_Story> story, DataRef<GDS_BattleChapter> chapter,
                            Ref<BattleStage> stage) {
    co_await EndOfFrame();
    ChangeMusic(*story, stage);
    _curDialog->LoadDialog(story, chapter, stage);
    co_await _curDialog->SetDialog();
}

void StoryMgr::ChangeMusic(const GDS_Story& story, const Ref<BattleStage>& stage) {
    const Ref<SoundMgr> sound = SoundMgr::Instance();
    _preBGMPath = sound->CurBGMPath();
    if (stage) isEndSector = stage->IsEndedSector();
    if (_preBGMPath == bossMusic) return;
    if (stage) _preBGMPath = BattleDataMgr::Instance()->GetBGMNameOfCurrentMap();
    if (!story.BGM.empty() && _preBGMPath != bossMusic) sound->PlayBGM(story.BGM, true, 1.5f, 1);
}

bool StoryMgr::IsRepeat() const {
    return _preBGMPath != "BGM_Victory03" && _preBGMPath != "BGM_Defeat01" &&
           _preBGMPath != "BGM_Victory01" && _preBGMPath != bossMusic;
}

void StoryMgr::Release() {
    if (IsRepeat() && !isEndSector && !_preBGMPath.empty())
        SoundMgr::Instance()->PlayBGM(_preBGMPath, true, 1, 1);
    _preBGMPath.clear();
    isEndSector = _bDoneChapterIntroFadeIn = _isLoadedDialog = false;
    EndDialog = true;
}

bool StoryMgr::IsSkipped(const GDS_Story& story, bool isMapCleared) {
    return !story.IsRepeatable && *DataStorage::GameOption::_Skip_seen_cinie &&
           (isMapCleared || PlayerData::instance()->IsInSeenCine(story.ID));
}

bool StoryMgr::PlayChapterIntro(int32_t chapterId) {
    const Shared<BattleHandle> battle = BattleDataMgr::Instance()->selectedBattleHandle();
    const Shared<MapDataMgr> maps = MapDataMgr::Instance();
    if (!battle || maps->GetMapIndex(chapterId, battle->curMapID()) != 0) return false;
    const DataRef<GDS_BattleChapter> chapter = GameDB::Instance()->FindBattleChapter(chapterId);
    const DataRef<GDS_Story> story =
        chapter ? GameDB::Instance()->GetStory(chapter->IntermissionStoryID) : nullptr;
    if (!story || IsSkipped(*story, maps->IsClearedMap(battle->curMapID()))) return false;
    if (story->StoryType == GDE_StoryType::Dialog) {
        StartRoutine(LoadStoryDialog(story, chapter, nullptr, CineType::None, 0, true, 0.4f));
        StartRoutine(FadeOutIn(story, 0.4f, 0.1f, 0.4f));
    }
    PlayerData::instance()->AddSeenCine(story->ID);
    return true;
}

Routine StoryMgr::FadeOutIn(DataRef<GDS_Story>, float fadeOut, float hold, float fadeIn) {
    while (!EndDialog) co_await NextFrame();
    UIMgr::Instance()->FadeInOut(fadeOut, hold, fadeIn, nullptr);
    co_await NextFrame();
}

DataRef<GDS_Story> StoryMgr::GetCurStory() const { return _curDialog ? _curDialog->GetCurStory() : nullptr; }

DataRef<GDS_BattleChapter> StoryMgr::Chpater() { return _curDialog ? _curDialog->chapter() : nullptr; }
