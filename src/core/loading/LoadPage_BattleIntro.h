#pragma once

#include <vector>

#include "core/loading/LoadPage.h"
#include "engine/world/Lasting.h"
#include "engine/world/StaticEvent.h"

// The page over the load of the prologue. Once the battle is ready it tells how the story began, two lines at
// a time, until the player skips it or goes on.
class LoadPage_BattleIntro : public LoadPage {
    DESCRIBED_COMPONENT
public:
    bool OpenLoadPage() override;
    void CloseLoadPage() override;

    Routine ShowPrologueTexts();
    void OnClickSkip();
    void SkipConfrim(bool isOk);
    void OnClickNext();

    inline static Lasting<bool> _mapDoneReady;  // the battle waits behind the page; set by its stage
    inline static StaticEvent<> _eventOnClosePrologue;

    Ref<SceneObject> _progressArea;
    std::vector<Ref<SceneObject>> _prologueTxts;
    float _showTextSpeed = 1;  // seconds from one text to the next
    Ref<SceneObject> _skipButton;
    Ref<SceneObject> _nextButton;
    Ref<SceneObject> _waitObj;

protected:
    void OnEnable() override;
    void OnDisable() override { TakeProgress(false); }

private:
    Routine OnProcess_Open();
    Routine OnProcess_Close();

    bool _bInShowPrologue = false;
    bool _bEndLoadingBattle = false;
    bool _bMoveToNext = false;  // the page may close
    bool _bSkip = false;
    bool _bCheckSkip = false;  // the player is being asked
};
