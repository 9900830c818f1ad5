#pragma once

#include <string>

#include "core/managers/SingletonComponent.h"
#include "data/tables/DataRef.h"
#include "engine/world/Routine.h"
#include "story/CineType.h"

class BattleStage;
class Story_Dialog;
struct GDS_BattleChapter;
struct GDS_Story;

// Plays chains of story dialogues, one chain at a time, and brings the music back afterwards. Callers wait
// for `EndDialog`; a chain that cannot be shown has ended.
class StoryMgr : public SingletonComponent<StoryMgr> {
    DESCRIBED_COMPONENT
public:
    // For the caller to run; ends when the first row is on show. With a chapter its name is shown first. The
    // stage goes on at the end of the chain, and the window goes `delayRelease` seconds after that.
    Routine LoadStoryDialog(DataRef<GDS_Story> story, DataRef<GDS_BattleChapter> chapter,
                            Ref<BattleStage> stage, CineType cineType, int32_t personalMissionId,
                            bool enableSkip, float delayRelease);
    // The player wants no story of a map twice. Who has cleared that has heard them, perhaps on another device.
    static bool IsSkipped(const GDS_Story& story, bool isMapCleared);
    bool PlayChapterIntro(int32_t chapterId);  // false when none is due before the selected map
    // At the chain's end.
    Routine FadeOutIn(DataRef<GDS_Story> story, float fadeOut, float hold, float fadeIn);
    bool MayOpenWindow() const { return EndDialog; }  // none that asks the player, or stops the clock
    bool IsRepeat() const;                            // the music from before is one to come back to
    void Release();                                   // the window has gone
    DataRef<GDS_Story> GetCurStory() const;
    DataRef<GDS_BattleChapter> Chpater();

    Ref<Story_Dialog> _curDialog;  // of the last chain
    CineType _cineType = CineType::None;
    bool _enableSkip = true;
    float _delayReleaseDialog = 0;
    bool EndDialog = true;           // no chain is playing
    bool isEndSector = false;        // the battle's music is over
    bool _bWaitIntroFadeIn = false;  // a loading page still covers the screen
    bool _bDoneChapterIntroFadeIn = false;
    bool _isLoadedDialog = false;  // a window was taken for the current chain

private:
    void ChangeMusic(const GDS_Story& story, const Ref<BattleStage>& stage);
    Routine ShowChain(DataRef<GDS_Story> story, DataRef<GDS_BattleChapter> chapter, Ref<BattleStage> stage);

    std::string _preBGMPath;
};
