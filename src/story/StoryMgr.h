#pragma once

#include "core/SingletonComponent.h"
#include "data/DataRef.h"
#include "engine/Routine.h"
#include "story/CineType.h"

class BattleStage;
class Story_Dialog;
struct GDS_BattleChapter;
struct GDS_Story;

// Plays chains of story dialogues, one chain at a time.
class StoryMgr : public SingletonComponent<StoryMgr> {
    DESCRIBED_COMPONENT
public:
    // For the caller to run; ends when the first row is on show.
    Routine LoadStoryDialog(DataRef<GDS_Story> story, DataRef<GDS_BattleChapter> chapter,
                            Ref<BattleStage> stage, CineType cineType, int32_t personalMissionId,
                            bool enableSkip, float delayRelease);
    bool PlayChapterIntro(int32_t chapterId);  // false when none is due
    Routine FadeOutIn(DataRef<GDS_Story> story, float fadeOut, float hold, float fadeIn);
    bool IsRepeat();
    void Release();

    Ref<Story_Dialog> _curDialog;    // on the screen
    bool EndDialog = true;           // no chain is playing
    bool _bWaitIntroFadeIn = false;  // a loading page still covers the screen
    bool _bDoneChapterIntroFadeIn = false;
    bool _isLoadedDialog = false;  // a window was taken for the current chain
};
