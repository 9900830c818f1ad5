#include "battle/hud/BattlePauseButton.h"

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/stages/BattleStage.h"
#include "engine/Time.h"
#include "engine/space/Sprite.h"
#include "engine/ui/Image.h"
#include "story/StoryMgr.h"
#include "story/tutorial/TutorialMgr.h"
#include "ui/Helper_UI.h"

DESCRIBE_COMPONENT(BattlePauseButton, Component,
                   FIELDS(playStateObjList, pauseStateObjList, buttonImage, pauseSprite, playSprite,
                          surrenderButton),
                   OPERATIONS(TogglePause, SetPause))

void BattlePauseButton::SetPause(bool is_pause) {
    if (std::exchange(_isPause, is_pause) == is_pause) return;
    SetVisible_PlayStateObject(!is_pause);
    SetVisible_PauseStateObject(is_pause);
    SetPauseImage(is_pause);
    Helper_UI::SetActive(surrenderButton, !TutorialMgr::Instance()->IsPlayingFirstTutorial());
    _pause = is_pause && CurStage() ? CurStage()->PauseClock() : nullptr;
    eventChangePause.Raise(is_pause);
}

void BattlePauseButton::SetVisible_PlayStateObject(bool visible) {
    for (const Ref<SceneObject>& object : playStateObjList) Helper_UI::SetActive(object, visible);
}

void BattlePauseButton::SetVisible_PauseStateObject(bool visible) {
    for (const Ref<SceneObject>& object : pauseStateObjList) Helper_UI::SetActive(object, visible);
}

void BattlePauseButton::SetPauseImage(bool is_pause) {
    Helper_UI::SetSprite(buttonImage, is_pause ? playSprite : pauseSprite);
}

// The stage lets the clock run as soon as there is no fight to come back to, and a story needs it.
void BattlePauseButton::OnUpdate() {
    if (_isPause && (Time::GetScale() > 0 || !StoryMgr::Instance()->MayOpenWindow())) SetPause(false);
}
