#include "lobby/subGlobalMenuWindow.h"

#include "engine/ui/Image.h"
#include "meta/NoticeMgr.h"
#include "roster/ActorDataMgr.h"

DESCRIBE_COMPONENT(subGlobalMenuWindow, SubWindow,
                   FIELDS(smithyNotice, missionNotice, guideNotice, mailNotice, heroNotice, exploreNotice))

Routine subGlobalMenuWindow::OnProcess_Open() {
    Listen(NoticeMgr::eventOnAddNotice, Bind<&subGlobalMenuWindow::OnAddNotice>(this));
    Listen(NoticeMgr::eventOnRemoveNotice, Bind<&subGlobalMenuWindow::OnRemoveNotice>(this));
    updateHasNotiMark();
    co_await NextFrame();
}

Routine subGlobalMenuWindow::OnProcess_Close() { co_await NextFrame(); }

void subGlobalMenuWindow::updateHasNotiMark() {
    const auto exists = [](NoticeType type) { return NoticeMgr::Instance()->isCompleteMissionType(type); };
    const auto mark = [](const Ref<Image>& image, bool on) {
        if (image) image->SetEnabled(on);
    };
    mark(smithyNotice, exists(NoticeType::CompleteCraft));
    mark(missionNotice, exists(NoticeType::AchieveClear) || exists(NoticeType::MissionClear) ||
                            exists(NoticeType::WeeklyMissionClear));
    mark(mailNotice, exists(NoticeType::HaveMail));
    mark(guideNotice, exists(NoticeType::GuideClear));
    mark(heroNotice, ActorDataMgr::Instance()->isHeroNotice(nullptr, false, false, false, false));
    mark(exploreNotice, exists(NoticeType::ExploreComplete));
}
