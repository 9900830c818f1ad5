/*
 * Steps through a window's help bubbles, showing one and hiding the one before. PrepareHelpList or
 * InitHelpList sets the list, each OnProcessHelpTooltip call advances idx through it, and Release
 * puts everything back. While a walk runs, Release is also the back key's handler and the top
 * bar's notices are stopped.
 */
#include "ui/tooltips/HelpTooltipMgr.h"

#include "core/managers/GameMgr.h"
#include "engine/ui/Image.h"
#include "lobby/bar/TopMenuBar.h"
#include "presentation/sound/SoundMgr.h"
#include "story/tutorial/TutorialMgr.h"
#include "ui/Helper_UI.h"
#include "ui/tooltips/HelpTooltip.h"
#include "ui/widgets/Tweens.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(HelpTooltipMgr, SingletonComponent<HelpTooltipMgr>, FIELDS())

void HelpTooltipMgr::InitHelpList(const std::vector<Ref<HelpTooltip>>& bubbles) {
    idx = 0;
    _helpTooltipList.clear();
    // In a tutorial the unlock state is ignored and only Lock bubbles drop out; otherwise those
    // already unlocked do.
    const bool isTutorial = TutorialMgr::Instance()->IsPlayingTutorial();
    for (const Ref<HelpTooltip>& bubble : bubbles)
        if (bubble && (isTutorial ? bubble->_type != GDE_HelpTooltipType::Lock : !bubble->isUnlock))
            _helpTooltipList.push_back(bubble);
}

void HelpTooltipMgr::PrepareHelpList(const std::vector<Ref<HelpTooltip>>& bubbles) {
    for (const Ref<HelpTooltip>& bubble : bubbles) {
        // Must run before InitHelpList, which filters by the _type and isUnlock that InitTooltip
        // sets.
        if (bubble) bubble->InitTooltip();
        Helper_UI::SetActive(bubble, false);
    }
    InitHelpList(bubbles);
}

void HelpTooltipMgr::OnProcessHelpTooltip() {
    const Ref<TopMenuBar> bar = UIMgr::Instance()->topMenu;
    if (!_eventObj && bar) _eventObj = bar->_eventObj;
    if (!_eventObj) return Release();
    // Done once per walk, so later presses do not push the handler a second time.
    if (!isStart) {
        isStart = true;
        GameMgr::PushEscapeFunc(Bind<&HelpTooltipMgr::Release>(this));
        if (bar) bar->StopNotice();
    }
    _eventObj->SetActive(true);
    // With three bubbles, presses one to three show indexes 0, 1 and 2, and the fourth ends the
    // walk. An empty list ends it on the first press.
    if (idx >= _helpTooltipList.size()) return Release();
    SoundMgr::Instance()->PlayUISound(UISoundType::Btn_Help_Tab);
    if (idx > 0) ShowBubble(_helpTooltipList[idx - 1], false);
    ShowBubble(_helpTooltipList[idx++], true);
}

void HelpTooltipMgr::Release() {
    // The list itself is kept, so the next press starts the same walk again from its first bubble.
    idx = 0;
    for (const Ref<HelpTooltip>& bubble : _helpTooltipList) ShowBubble(bubble, false);
    isStart = false;
    Helper_UI::SetActive(_eventObj, false);
    if (const Ref<TopMenuBar> bar = UIMgr::Instance()->topMenu) bar->ReStartNotice();
    GameMgr::PopEscapeFunc(Bind<&HelpTooltipMgr::Release>(this));
}

void HelpTooltipMgr::ShowBubble(const Ref<HelpTooltip>& bubble, bool on) {
    Helper_UI::SetActive(bubble, on);
    FocusTarget(bubble, on);
}

void HelpTooltipMgr::FocusTarget(const Ref<HelpTooltip>& bubble, bool isFocus) {
    if (!bubble || !bubble->targetRect) return;
    bubble->targetRect->SetEnabled(isFocus);
    if (!bubble->tween) bubble->tween = bubble->GetComponent<TweenColorCustom>();
    Helper_UI::SetEnabled(bubble->tween, isFocus);
}
