#include "meta/options/Subwindow_GameReivew.h"

#include "core/Settings.h"
#include "core/storage/PlayInfo.h"
#include "engine/platform/Device.h"
#include "net/account/AccountMgr.h"

DESCRIBE_COMPONENT(Subwindow_GameReivew, SubWindow, FIELDS(),
                   OPERATIONS(Onclick_GameReview, OnClick_NextGameReview, OnClick_DontReivew))

void Subwindow_GameReivew::Onclick_GameReview() {
    Device::OpenPage(Settings::Get("storePage"));
    OnClick_DontReivew();
}

void Subwindow_GameReivew::OnClick_DontReivew() {
    DataStorage::PlayInfo::SaveReview(true);
    CloseWindow();
}

Routine Subwindow_GameReivew::OnProcess_Close() {
    AccountMgr::Instance()->IsReviewPopupOpen = true;
    co_return;
}
