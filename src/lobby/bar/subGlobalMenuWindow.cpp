#include "lobby/bar/subGlobalMenuWindow.h"

#include "engine/ui/Image.h"
#include "meta/mail/NoticeMgr.h"
#include "roster/heroes/ActorDataMgr.h"
#include "ui/Helper_UI.h"

DESCRIBE_COMPONENT(subGlobalMenuWindow, SubWindow,
                   FIELDS(smithyNotice, missionNotice, guideNotice, mailNotice, heroNotice, exploreNotice))

Routine subGlobalMenuWindow::OnProcess_Open() {
    ListenWhileOpen(NoticeMgr::eventOnAddNotice, Bind<&subGlobalMenuWindow::OnAddNotice>(this));
    ListenWhileOpen(NoticeMgr::eventOnRemoveNotice, Bind<&subGlobalMenuWindow::OnRemoveNotice>(this));
    updateHasNotiMark();
    co_await NextFrame();
}

Routine subGlobalMenuWindow::OnProcess_Close() { co_await NextFrame(); }

void subGlobalMenuWindow::updateHasNotiMark() {
    const auto exists = [](NoticeType type) { return NoticeMgr::Instance()->isCompleteMissionType(type); };
    Helper_UI::SetEnabled(smithyNotice, exists(NoticeType::CompleteCraft));
    Helper_UI::SetEnabled(missionNotice, exists(NoticeType::AchieveClear) ||
                                             exists(NoticeType::MissionClear) ||
                                             exists(NoticeType::WeeklyMissionClear));
    Helper_UI::SetEnabled(mailNotice, exists(NoticeType::HaveMail));
    Helper_UI::SetEnabled(guideNotice, exists(NoticeType::GuideClear));
    Helper_UI::SetEnabled(heroNotice,
                          ActorDataMgr::Instance()->isHeroNotice(nullptr, false, false, false, false));
    Helper_UI::SetEnabled(exploreNotice, exists(NoticeType::ExploreComplete));
}
