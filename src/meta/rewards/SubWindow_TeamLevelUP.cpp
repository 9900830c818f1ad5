#include "meta/rewards/SubWindow_TeamLevelUP.h"

#include "data/GameDB.h"
#include "data/tables/AccountTables.h"
#include "engine/ui/Text.h"
#include "net/account/AccountMgr.h"
#include "store/platform/QWLogger.h"
#include "ui/Helper_UI.h"
#include "ui/localize/LocalizeString.h"

DESCRIBE_COMPONENT(SubWindow_TeamLevelUP, SubWindow,
                   FIELDS(_txtLevel, _txtAcquiredSkillPoint, _content, _animDuration),
                   OPERATIONS(CloseLevelUpWindow))

void SubWindow_TeamLevelUP::Init() {
    const Shared<AccountMgr> account = AccountMgr::Instance();
    const int32_t level = account->accountLevel;
    Helper_UI::Write(_txtLevel, std::to_string(level));

    const int32_t first = std::min(account->_latestBeforeUILevel + 1, level);
    int32_t points = 0;
    for (int32_t gained = first; gained <= level; ++gained)
        if (const DataRef<GDS_AccountExp> row = GameDB::Instance()->FindAccountExpScript(gained))
            points += row->TalentPoint;
    account->_latestBeforeUILevel = level;
    account->SetAccountExp(account->accountExp());
    Helper_UI::SetKey(_txtAcquiredSkillPoint, "ui_teamlevel_up_reward_skillpoint_1",
                      {std::to_string(points)});
}

Routine SubWindow_TeamLevelUP::OnProcess_Open() {
    QWLogger::Instance()->LevelUp(AccountMgr::Instance()->accountLevel);
    Init();
    co_await WaitSeconds(0.25f);
    Helper_UI::SetActive(_content, true);
    co_await WaitSeconds(_animDuration);
    _isPlay = false;
}

Routine SubWindow_TeamLevelUP::OnProcess_Close() {
    _isPlay = true;
    Helper_UI::SetActive(_content, false);
    co_return;
}

void SubWindow_TeamLevelUP::CloseLevelUpWindow() {
    if (!_isPlay) CloseWindow();
}

void SubWindow_TeamLevelUP::OnEscapeProcess() {
    if (!_isPlay) SubWindow::OnEscapeProcess();
}
