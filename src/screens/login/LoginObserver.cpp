#include "screens/login/LoginObserver.h"

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "core/loading/LoadTaskMgr.h"
#include "core/storage/Account.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(LoginObserver, Component, FIELDS())

void LoginObserver::OnCreate() { *_instance = Ref<LoginObserver>(this); }

void LoginObserver::OnEnable() {
    *_instance = Ref<LoginObserver>(this);
    ShowLoginUI();
}

void LoginObserver::OnDisable() {
    if (!UIMgr::IsQuitting()) UIMgr::Instance()->CloseWindow(WindowType::loginWindow);
}

void LoginObserver::ShowLoginUI() {
    DataStorage::Account::SaveFirstPlay();
    if (const Ref<LoginObserver> observer = *_instance)
        observer->StartRoutine(observer->ShowLogin());
    else
        UIMgr::Instance()->OpenWindow(WindowType::loginWindow);
}

Routine LoginObserver::ShowLogin() {
    while (LoadTaskMgr::Instance()->IsLoading) co_await NextFrame();
    UIMgr::Instance()->OpenWindow(WindowType::loginWindow);
}

bool LoginObserver::StartPrologue() {
    LoadTaskMgr::Instance()->StartRoutine(IntroScnee());
    return true;
}

Routine LoginObserver::IntroScnee() {
    while (LoadTaskMgr::Instance()->IsLoading) co_await NextFrame();
    co_await NextFrame();
    const Shared<BattleDataMgr> battles = BattleDataMgr::Instance();
    battles->SetBattleHandle(GDE_MapType::Intro, BattleIntroMapID, 0);
    battles->selectedBattleHandle()->DoStartBattle();
}
